#pragma once

#include "ui/windows/BaseDialogWindow.h"

namespace protocol::auth2 {
enum RegisterCmd_Result : int;
}

/// A name that is free, to be taken by a press.
class NickVariantItemRow final : public Component {
 public:
  Text& TextField() const { return *_textField; }

  Event<const std::string&> OnConfirmSelect;

  void Awake() override;

 private:
  void HandleConfirm() { OnConfirmSelect(_textField->GetText()); }

  Authored<Button> _confirmButton{"_confirmButton"};
  Authored<Text> _textField{"_textField"};
};

class ExistNickResolveWindowArgs final : public BaseDialogWindowArgs {
 public:
  std::string SourceNick;
  std::vector<std::string> NickVariants;
  Callback<void(const std::string&)> ResultCallback;
};

/// The server has refused a name, and offers others.
class ExistNickResolverWindow final : public BaseDialogWindow<ExistNickResolveWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/UserInfo/ExistNickResolverWindow";

  /// The callback gets the name that the player takes, if any, just before the window closes. The result
  /// tells why the first one won't do.
  static Ref<ExistNickResolverWindow> Show(const std::string& sourceNick, std::vector<std::string> variants,
                                           Callback<void(const std::string&)> callback,
                                           protocol::auth2::RegisterCmd_Result result);
  /// For a name that somebody else has.
  static Ref<ExistNickResolverWindow> Show(const std::string& sourceNick, std::vector<std::string> variants,
                                           Callback<void(const std::string&)> callback);

 private:
  void HandleDescription() override;
  void HandleContent() override;
  void HandleSelected(const std::string& nick);

  Template<NickVariantItemRow> _itemRowTemplate{"_itemRowTemplate"};
};
