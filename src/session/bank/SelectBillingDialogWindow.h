#pragma once

#include "framework/BillingProviderId.h"
#include "ui/windows/BaseDialogWindow.h"

class GameAssetViewRawImage;
class IGame;

namespace bank {

class BankOptionData;

class SelectBillingDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  /// One way to pay: the key of its button's label, and of the picture in the static data.
  struct Config {
    BillingProviderId Id;
    std::string ButtonLabelLocaleKey;
    std::string UIResourceKey;
  };
  using SelectCallback = Callback<void(BillingProviderId, const Ref<BankOptionData>&)>;

  SelectBillingDialogWindowArgs(Ref<IGame> game, Ref<BankOptionData> option, std::vector<Config> configs,
                                SelectCallback callback);
  ~SelectBillingDialogWindowArgs() override;

  const Ref<IGame> Game;
  const Ref<BankOptionData> Option;
  const std::vector<Config> Configs;
  const SelectCallback Callback;
};

/// Asks where the player wants to pay for an option.
class SelectBillingDialogWindow final : public BaseDialogWindow<SelectBillingDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Bank/SelectBillingDialogWindow";

  static Ref<SelectBillingDialogWindow> Show(const Ref<IGame>& game, const Ref<BankOptionData>& option,
                                             std::vector<SelectBillingDialogWindowArgs::Config> configs,
                                             SelectBillingDialogWindowArgs::SelectCallback callback);

 private:
  void HandleContent() override;

  Authored<SceneObject> _billingImages{"_billingImages"};
  Template<GameAssetViewRawImage> _imageTemplate{"_imageTemplate"};
};

}  // namespace bank
