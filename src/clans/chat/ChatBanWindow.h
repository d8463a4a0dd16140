/*
 * Declares the ban window together with the data, the row and the list that it shows. The window
 * gets the player and the controller through its arguments, the list draws one row per article,
 * and the clicked article is kept until the moderator confirms.
 */
#pragma once

#include "clans/chat/ChatController.h"
#include "engine/ui/Text.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/players/UserView.h"

namespace protocol::dic {
class ChatBanDic;
}

namespace chat {

/// A reason for a ban, which also tells how long it lasts.
class ChatBanArticleData final : public SelectableListElementArgs<> {
 public:
  explicit ChatBanArticleData(Row<protocol::dic::ChatBanDic> row) : BanDic(std::move(row)) {}

  const ::Row<protocol::dic::ChatBanDic> BanDic;
};

// ApplyArgs writes the title of the ban into the row, and Select switches the row between the two
// looks named below.
class ChatBanItemRenderer final : public SelectableListElement<ChatBanArticleData> {
  void ApplyArgs() override;
  void Select(bool isSelected) override;

  Authored<Text> _titleTextFaild{"_titleTextFaild"};
  Authored<std::string> _defaultLook{"_defaultLook", "card"};
  Authored<std::string> _selectedLook{"_selectedLook", "cardSelected"};
};

class ChatBanListAdapter final : public ScrollGenericBase<RowViewsHolder<ChatBanItemRenderer>> {};

class ChatBanWindowArgs final : public BaseWindowArgs {
 public:
  ChatBanWindowArgs(Ref<UserData> user, Ref<ChatController> controller)
      : User(std::move(user)), Controller(std::move(controller)) {}

  // The window doesn't copy these two: its handlers read them through WindowArgs() whenever they
  // run.
  const Ref<UserData> User;
  const Ref<ChatController> Controller;
};

/// A moderator silences somebody: for what, and so for how long.
class ChatBanWindow final : public WindowWhitCloseButton<ChatBanWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Chat/ChatBanWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(ChatBanWindowArgs& args) override;
  void HandleSelected(Ref<ChatBanArticleData> article);
  void HandleConfirmed();

  /// All that belongs to the chosen reason.
  Authored<SceneObject> _descriptionContainer{"_descriptionContainer"};
  Authored<players::UserView> _face{"_face"};
  Authored<Text> _level{"_level"};
  Authored<Text> _description{"_description"};
  Authored<Button> _confirmButton{"_confirmButton"};
  Authored<ChatBanListAdapter> _list{"_list"};
  // The article of the last click. HandleSelected writes it and HandleConfirmed takes the ban id
  // from it.
  Ref<ChatBanArticleData> _selected;
};

}  // namespace chat
