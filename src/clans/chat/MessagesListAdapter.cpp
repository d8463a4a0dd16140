/*
 * Shows the messages of a room as scrolling rows and reports what the player does with them.
 * AddItem and RemoveItem merely queue changes; Update applies a frame's worth at once, removals
 * first, and scrolls down if the player was at the end or wrote something. Rows are filled through
 * UpdateViewsHolder, and their events pass through the adapter to whoever listens to it. SetItems
 * replaces everything, including changes still queued.
 */
#include "clans/chat/MessagesListAdapter.h"

#include <algorithm>

#include "engine/text/ParseNumber.h"
#include "protocol/ModChat.pb.h"
#include "views/players/UserMenu.h"

COMPONENT(chat::MessageItemRenderer);
COMPONENT(chat::MessagesListAdapter);

namespace chat {
namespace {

constexpr float SCROLL_SECONDS = 0.2f;

class MessageViewHolder final : public ListHolder {
 public:
  Ref<MessageItemRenderer> ItemRenderer;

 private:
  void CollectViews() override { ItemRenderer = Root().Get<MessageItemRenderer>(); }
};

}  // namespace

void MessageItemRenderer::Awake() {
  _deleteButton->ClickedEvent += {this, &MessageItemRenderer::HandleDeleted};
  _textFieldLinkHandler->LinkClickEvent += {this, &MessageItemRenderer::HandleLink};
  _face->MakeContext = {this, &MessageItemRenderer::MakeMenuContext};
}

void MessageItemRenderer::OnDestroy() {
  MakeContext = {};
  _data = nullptr;
}

void MessageItemRenderer::SetData(Ref<ChatMessageItem> data) {
  _data = std::move(data);
  Render();
}

void MessageItemRenderer::Render() {
  auto& message = _data->MessageData->UserMessage();
  // May be null, which the condition for the delete button allows for.
  const Ref<ChatRoomData> room = _data->Room;
  const auto& speaker = message.Sender ? message.Sender->User : Ref<UserData>();
  _face->SetUserData(speaker);
  // A message without a sender or without the sender's user data shows no face.
  _face->GetObject().SetActive(static_cast<bool>(speaker));
  _bubble->GetRect().SetLook(message.IsOwn() ? *_ownLook : *_look);
  _textField->SetText(message.GetText(MessageDrawTarget::DEFAULT));
  _timestampTextField->SetText(message.TimeString());
  // Deleting takes a message with an id, a user who is a moderator and the right to moderate in
  // this very room; if one is lacking, the button is hidden.
  _deleteButton->GetObject().SetActive(message.Id != 0 && message.ChatUser &&
                                       message.ChatUser->IsModerator() && room &&
                                       room->HasRight(protocol::chat::RoomRight::MODERATE));
  // Being drawn counts as being viewed. The event comes again with each Render until IsViewed is
  // set, so listeners must bear repetition.
  if (!_data->IsViewed) {
    MessageHasBeenViewedEvent(_data);
  }
}

void MessageItemRenderer::HandleLink(TextLinkHandler&, const std::string& linkId) {
  // Links carry a user id as text. What is not a number becomes 0 and is ignored, like 0 itself.
  const uint64_t userId = ParseNumber<uint64_t>(linkId).value_or(0);
  if (userId == 0) {
    return;
  }
  const auto& message = _data->MessageData->UserMessage();
  // Only the sender and the addressee can be matched; either may be null, and a link to anybody
  // else does nothing.
  for (const auto& visitor : {message.Sender, message.Addressee}) {
    if (visitor && visitor->UserId() == userId) {
      ClickOnUserNickEvent(visitor, _data);
      return;
    }
  }
}

Ref<UserMenuContext> MessageItemRenderer::MakeMenuContext() {
  return MakeContext(_data->MessageData->UserMessage().Sender, _data);
}

void MessagesListAdapter::SetItems(ChatMessageItems items) {
  // Queued changes belong to the old items and would otherwise be applied to the new ones in the
  // next Update.
  _added.clear();
  _removed.clear();
  _data.ResetItems(std::move(items));
  SetNormalizedPosition(0);
  ShowNotice();
}

void MessagesListAdapter::AddItem(const Ref<ChatMessageItem>& item) { _added.push_back(item); }

void MessagesListAdapter::RemoveItem(const Ref<ChatMessageItem>& item) {
  // An item that comes and goes before the next Update is just taken out of the queue and never
  // reaches the list.
  const auto found = std::ranges::find(_added, item);
  if (found != _added.end()) {
    _added.erase(found);
  } else {
    _removed.push_back(item);
  }
}

void MessagesListAdapter::TakeNews() {
  if (_added.empty() && _removed.empty()) {
    return;
  }
  const auto isOwn = [](const auto& item) { return item->MessageData->UserMessage().IsOwn(); };
  // Decided before the list changes: once new rows are inserted, the last one is not in sight yet
  // and IsAtEnd would answer differently. The player's own message scrolls down even from further
  // up.
  const bool isFollowed = !_added.empty() && (IsAtEnd() || std::ranges::any_of(_added, isOwn));
  TakeRemoved();
  const auto added = std::exchange(_added, {});
  _data.InsertItemsAtEnd({added.begin(), added.end()});
  ShowNotice();
  if (isFollowed) {
    StartRoutine(ScrollToEnd());
  }
}

// Removes neighbours in one step. With A B C D in the list and B C queued, first is at 1 and end
// at 3, so RemoveItems(1, 2) is called once. Queued as C B, they take two calls with the same
// result.
void MessagesListAdapter::TakeRemoved() {
  const auto removed = std::exchange(_removed, {});
  for (auto item = removed.begin(); item != removed.end();) {
    // Searched anew in each round, because a removal shifts the items.
    const auto first = std::find(_data.begin(), _data.end(), *item);
    auto end = first;
    while (item != removed.end() && end != _data.end() && *end == *item) {
      ++end;
      ++item;
    }
    if (first == end) {
      // The item is not in the list; without this step the loop would never end.
      ++item;
    } else {
      _data.RemoveItems(static_cast<int>(first - _data.begin()), static_cast<int>(end - first), Anchor::VIEW);
    }
  }
}

void MessagesListAdapter::Update() {
  // Comes before the base class's update, which thus works with the new items in the same frame.
  TakeNews();
  ScrollList::Update();
}

void MessagesListAdapter::OnInitialized() { SetNormalizedPosition(0); }

Task<> MessagesListAdapter::ScrollToEnd() {
  co_await NextFrame();
  // The count is read after the wait, so the target is whatever item is last by then.
  SmoothScrollTo(ItemCount() - 1, SCROLL_SECONDS, 1, 1, true);
}

void MessagesListAdapter::ShowNotice() {
  if (_emptyNotice) {
    _emptyNotice->SetActive(ItemCount() == 0);
  }
}

void MessagesListAdapter::UpdateItem(const Ref<ChatMessageItem>& item) {
  // Only rows in sight need drawing; others read the item when UpdateViewsHolder gives it to them.
  for (const auto& holder : VisibleHolders()) {
    const auto& row = static_cast<MessageViewHolder&>(*holder).ItemRenderer;
    if (row->Data() == item) {
      row->Render();
    }
  }
}

void MessagesListAdapter::OnEnable() {
  ScrollList::OnEnable();
  // The exchange also clears the flag, so the position is restored once for each time the list was
  // covered at its end.
  if (std::exchange(_isCoveredAtEnd, false)) {
    SetNormalizedPosition(0);
  }
}

void MessagesListAdapter::OnDisable() {
  // Asked before the base class is disabled, while the list is still in the state the player saw.
  _isCoveredAtEnd = IsAtEnd();
  ScrollList::OnDisable();
}

void MessagesListAdapter::OnViewResized() {
  if (IsAtEnd() && IsLive()) {
    StartRoutine(ScrollToEnd());
  }
}

Ref<ListHolder> MessagesListAdapter::CreateViewsHolder(int index) {
  const auto holder = Make<MessageViewHolder>();
  holder->Init(RowTemplate(), Content(), index);
  const auto& row = holder->ItemRenderer;
  row->MessageHasBeenViewedEvent += {this, &MessagesListAdapter::HandleViewed};
  row->DeleteMessageEvent += {this, &MessagesListAdapter::HandleDeleted};
  row->ClickOnUserNickEvent += {this, &MessagesListAdapter::HandleNick};
  // Copied when the row is made, so a MakeContext assigned later does not reach existing rows.
  row->MakeContext = MakeContext;
  return holder;
}

void MessagesListAdapter::UpdateViewsHolder(ListHolder& holder) {
  static_cast<MessageViewHolder&>(holder).ItemRenderer->SetData(_data[holder.ItemIndex()]);
}

void MessagesListAdapter::OnDestroy() {
  ScrollList::OnDestroy();
  MakeContext = {};
  _added.clear();
  _removed.clear();
  _data.ResetItems({});
}

}  // namespace chat
