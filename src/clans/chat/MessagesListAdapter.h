#pragma once

#include <deque>

#include "clans/chat/ChatData.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListStore.h"
#include "engine/ui/Text.h"
#include "ui/elements/Links.h"
#include "views/players/UserView.h"

namespace chat {

/// A line of the chat: who says it, what and when.
class MessageItemRenderer final : public Component {
 public:
  const Ref<ChatMessageItem>& Data() const { return _data; }
  void SetData(Ref<ChatMessageItem> data);
  /// Shows the same one anew.
  void Render();

  /// It is seen for the first time.
  Event<Ref<ChatMessageItem>> MessageHasBeenViewedEvent;
  Event<Ref<ChatMessageItem>> DeleteMessageEvent;
  Event<Ref<ChatVisitorData>, Ref<ChatMessageItem>> ClickOnUserNickEvent;
  /// For a press on the face.
  MakeChatMenuContext MakeContext;

  void Awake() override;
  void OnDestroy() override;

 private:
  void HandleDeleted() { DeleteMessageEvent(_data); }
  void HandleLink(TextLinkHandler& handler, const std::string& linkId);
  Ref<UserMenuContext> MakeMenuContext();

  Authored<players::UserView> _face{"_face"};
  Authored<SceneObject> _bubble{"_bubble"};
  Authored<Text> _textField{"_textField"};
  Authored<TextLinkHandler> _textFieldLinkHandler{"_textFieldLinkHandler"};
  Authored<Text> _timestampTextField{"_timestampTextField"};
  /// For moderators.
  Authored<Button> _deleteButton{"_deleteButton"};
  Authored<std::string> _look{"_look", "bubble"};
  Authored<std::string> _ownLook{"_ownLook", "bubbleOwn"};
  Ref<ChatMessageItem> _data;
};

/// What is said in the current room. It stays at its end while new lines come, unless the player reads
/// further up.
class MessagesListAdapter final : public ScrollList {
 public:
  /// Others, from the last line on.
  void SetItems(ChatMessageItems items);

  // All that comes and goes in a frame is shown at once.

  void AddItem(const Ref<ChatMessageItem>& item);
  void RemoveItem(const Ref<ChatMessageItem>& item);
  /// Its words have changed.
  void UpdateItem(const Ref<ChatMessageItem>& item);

  // From the rows.

  Event<Ref<ChatMessageItem>> MessageHasBeenViewedEvent;
  Event<Ref<ChatMessageItem>> MessageDeleteRequestEvent;
  Event<Ref<ChatVisitorData>, Ref<ChatMessageItem>> ClickOnVisitorEvent;
  /// For presses on faces; before the first item.
  MakeChatMenuContext MakeContext;

  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override;
  void UpdateViewsHolder(ListHolder& holder) override;
  void OnViewResized() override;
  /// Items set before had no room yet in which to be scrolled.
  void OnInitialized() override;

  void HandleViewed(Ref<ChatMessageItem> item) { MessageHasBeenViewedEvent(item); }
  void HandleDeleted(Ref<ChatMessageItem> item) { MessageDeleteRequestEvent(item); }
  void HandleNick(Ref<ChatVisitorData> visitor, Ref<ChatMessageItem> item) {
    ClickOnVisitorEvent(visitor, item);
  }
  /// The end is in sight, or the list is on its way there.
  bool IsAtEnd() const { return ItemCount() == 0 || HolderOf(ItemCount() - 1) || IsSmoothScrolling(); }
  Task<> ScrollToEnd();
  void TakeNews();
  void TakeRemoved();
  void ShowNotice();

  Authored<SceneObject> _emptyNotice{"_emptyNotice", Field::MAY_MISS};
  ListStore<Ref<ChatMessageItem>> _data{*this};
  std::deque<Ref<ChatMessageItem>> _added;
  ChatMessageItems _removed;
  /// Another window covered it while it was at its end.
  bool _isCoveredAtEnd = false;
};

}  // namespace chat
