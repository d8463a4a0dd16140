/*
 * Shows the chat on the main screen and moves its latest lines. The view's Awake makes a mediator,
 * which listens to the chat's events, sets the view's state from the model and hands texts to the
 * carousel while the view is expanded. The carousel keeps texts waiting, lines displayed and lines
 * leaving in separate lists, and HandleQueue moves them on step by step, each step scheduling the
 * next until nothing is left to do. Line objects come from a pool and go back to it through
 * Release.
 */
#include "clans/chat/ChatMiniView.h"

#include <algorithm>

#include "clans/chat/Chats.h"
#include "clans/chat/ChatWindow.h"
#include "data/rows/DicEventsExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "protocol/DicEvents.pb.h"

COMPONENT(chat::ChatMiniMessageRenderer);
COMPONENT(chat::ChatMiniMessagesCarousel);
COMPONENT(chat::ChatMiniView);

namespace chat {
namespace {

/// So many lines on their way out at once.
constexpr size_t FLOOD = 10;

}  // namespace

// ---- The lines.

void ChatMiniMessagesCarousel::AddMessage(const std::string& text) {
  // The text always joins the queue first; below FLOOD a step is made at once. At FLOOD only the
  // newest _maxCount texts are kept: with 3 waiting and a maximum of 3, a fourth pushes out the
  // oldest. They are let in later by the steps already scheduled.
  _awaitMessages.push_back(text);
  if (_leavingMessages.size() < FLOOD) {
    HandleQueue();
  } else if (std::ssize(_awaitMessages) > _maxCount) {
    // Nobody could read them: those that leave make room for the last ones.
    _awaitMessages.pop_front();
  }
}

// The pool is made when the first line is needed. A line may have been used before and been
// switched off by Release, so it is switched on again.
ChatMiniMessagesCarousel::Line ChatMiniMessagesCarousel::TakeLine() {
  if (!_messagesPool) {
    _messagesPool = Make<SceneObjectPool<ChatMiniMessageRenderer>>(_messageTemplate, *_messagesContainer);
  }
  const Line line = _messagesPool->Get();
  line->GetObject().SetActive(true);
  return line;
}

// One step does one of two things: if more than _maxCount lines are displayed, the surplus leaves
// at the top, otherwise waiting texts come in below. With a maximum of 3, 3 displayed and 1
// waiting, the first step shows a fourth line, the next sends the oldest away and moves the rest
// up, and the one after finds nothing and ends the chain. An inactive object gets a duration of 0.
void ChatMiniMessagesCarousel::HandleQueue() {
  const float duration = GetObject().IsActive() ? *_moveDuration : 0;
  const auto extra = static_cast<std::ptrdiff_t>(_displayedMessages.size()) - _maxCount;
  // Earlier movements of the line are killed first, or two tweens would pull it to different
  // places.
  const auto slide = [&](const Line& line, Vector2 to) {
    Tween::KillAll(line->GetObject());
    return Tween::AnchoredMove(line, to, duration);
  };
  // Places go downwards from 0: with a template 20 high, index 2 lies at y = -40. The index is
  // made a float before the minus, since size_t has no negative values.
  const auto placeOf = [&](size_t index) {
    return Vector2{0, -static_cast<float>(index) * _messageTemplate.Original()->GetRect().Style().height};
  };
  if (extra > 0) {
    const auto first = _displayedMessages.begin();
    for (const Line& line : std::vector<Line>(first, first + extra)) {
      // Entered before the slide starts, because Release, called at the slide's end, takes the
      // line out of this list.
      _leavingMessages.push_back(line);
      slide(line, *_destroyPoint).OnComplete({this, &ChatMiniMessagesCarousel::Release, line});
    }
    _displayedMessages.erase(first, first + extra);
    for (size_t i = 0; i < _displayedMessages.size(); ++i) {
      slide(_displayedMessages[i], placeOf(i));
    }
  } else if (!_awaitMessages.empty()) {
    for (int i = 0; i < _maxCount && !_awaitMessages.empty(); ++i) {
      const Line line = TakeLine();
      // The size before the line is added is its index, so it lands just below the last one.
      const Vector2 place = placeOf(_displayedMessages.size());
      line->SetText(_awaitMessages.front());
      _awaitMessages.pop_front();
      line->GetRect().SetAnchoredPosition(place + *_spawnPoint);
      slide(line, place);
      _displayedMessages.push_back(line);
    }
  } else {
    return;
  }
  // AddMessage can start a step while others are pending, so several calls may run side by side.
  // Ended ones are dropped here to keep the list short.
  std::erase_if(_batches, [](const Tween& batch) { return !batch.IsRunning(); });
  _batches.push_back(DelayedCall(duration, {this, &ChatMiniMessagesCarousel::HandleQueue}));
}

void ChatMiniMessagesCarousel::ForgetBatches() {
  for (const Tween& batch : std::exchange(_batches, {})) {
    batch.Kill();
  }
}

// Takes the line out of _leavingMessages only; whoever releases a displayed line has to remove it
// from _displayedMessages himself.
void ChatMiniMessagesCarousel::Release(const Line& line) {
  Tween::KillAll(line->GetObject());
  std::erase(_leavingMessages, line);
  line->GetObject().SetActive(false);
  _messagesPool->Release(line);
}

void ChatMiniMessagesCarousel::Clear() {
  ForgetBatches();
  _awaitMessages.clear();
  for (const Line& line : std::exchange(_displayedMessages, {})) {
    Release(line);
  }
  // Runs over a copy, since Release erases from _leavingMessages during the loop.
  for (const Line& line : std::vector<Line>(_leavingMessages)) {
    Release(line);
  }
}

// Unlike Clear, this returns no lines to the pool, because the pool is given up as well.
void ChatMiniMessagesCarousel::OnDestroy() {
  ForgetBatches();
  _displayedMessages.clear();
  _leavingMessages.clear();
  _messagesPool = nullptr;
}

// ---- The view.

void ChatMiniView::Awake() {
  // Without a chat or its controller no mediator is made, and the view stays marked as not
  // available.
  const auto chats = Game::Find<Chats>();
  if (!chats || !chats->Controller()) {
    SetCurrentState(MiniChatViewStates::NOT_AVAILABLE);
    return;
  }
  _mediator = Make<ChatMiniViewMediator>(this, chats->Model(), chats->Events(), chats->Controller());
}

void ChatMiniView::OnDestroy() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void ChatMiniViewMediator::SetupView(const Ref<ChatMiniView>& view) {
  using Self = ChatMiniViewMediator;
  const auto events = Events();
  Listen(events, &ChatEvents::NoJoinedRoomsEvent, {this, &Self::ShowState});
  Listen(events, &ChatEvents::SwitchMiniChatViewEvent, {this, &Self::ShowAll});
  Listen(events, &ChatEvents::CurrentRoomChangedEvent, {this, &Self::ShowRoom});
  Listen(events, &ChatEvents::CurrentRoomReadyEvent, {this, &Self::ShowAll});
  Listen(events, &ChatEvents::MessageReceivedEvent, {this, &Self::HandleMessage});
  Listen(events, &ChatEvents::NotViewedMessageCountChangedEvent, {this, &Self::ShowNotViewed});
  Listen(view, &ChatMiniView::ClickEvent, {this, &Self::ShowChat});
  // Events tell only of later changes, so what is already there is shown once by hand.
  ShowRoom();
}

void ChatMiniViewMediator::ResetView(const Ref<ChatMiniView>&) {
  // The reference is weak: the window may be gone by now, and then there is nothing to close.
  if (const Ref<ChatWindow> window = _chatWindow) {
    window->Close(WindowCloseReason::button);
  }
}

void ChatMiniViewMediator::ShowState() {
  const bool isOpen = Model()->CurrentMiniChatViewState == MiniChatButtonStates::EXPAND;
  // A missing room outweighs the stored choice between expanded and rolled up.
  View()->SetCurrentState(!Model()->CurrentRoom ? MiniChatViewStates::NOT_AVAILABLE
                          : isOpen              ? MiniChatViewStates::EXPAND
                                                : MiniChatViewStates::ROLLED_UP);
}

void ChatMiniViewMediator::ShowRoom() {
  ShowState();
  if (const auto room = Model()->CurrentRoom) {
    View()->CurrentRoomTitle().SetText(
        CultureInfo::Current().ToUpper(ChatRoomDicExt::GetTitle(*room->RoomDic)));
    ShowAll();
  }
}

void ChatMiniViewMediator::ShowAll() {
  // The state comes first, because ShowLastMessages and HandleMessage ask the view for it.
  ShowState();
  ShowNotViewed(Controller()->GetNotViewedMessageCount());
  ShowLastMessages();
}

void ChatMiniViewMediator::ShowNotViewed(const NotViewedMessagesInfoData& counts) {
  View()->NotViewedMessages().SetValue(counts.TotalCount);
}

void ChatMiniViewMediator::ShowLastMessages() {
  ChatMiniMessagesCarousel& lines = View()->Messages();
  // Cleared in any state, so a rolled up view keeps no old lines.
  lines.Clear();
  if (View()->CurrentState() != MiniChatViewStates::EXPAND) {
    return;
  }
  const auto messages = Controller()->GetCurrentRoomMessages();
  // The smaller number keeps the iterator within the list: with a maximum of 3, 50 messages give
  // the last 3 and 2 messages give both. They are added oldest first, so the newest ends up
  // lowest.
  const auto count = std::min<std::ptrdiff_t>(lines.MAXCount(), std::ssize(messages));
  for (const auto& item : std::vector(messages.end() - count, messages.end())) {
    HandleMessage(item);
  }
}

void ChatMiniViewMediator::HandleMessage(Ref<ChatMessageItem> item) {
  // Lines that arrive while the view isn't expanded are skipped here; ShowLastMessages fetches the
  // latest ones when it expands. For a complaint, the text is that of the message complained
  // about.
  if (View()->CurrentState() == MiniChatViewStates::EXPAND) {
    View()->Messages().AddMessage(item->MessageData->UserMessage().GetText(MessageDrawTarget::MINI));
  }
}

void ChatMiniViewMediator::ShowChat() {
  if (View()->CurrentState() != MiniChatViewStates::NOT_AVAILABLE) {
    _chatWindow = ChatWindow::Show();
  }
}

}  // namespace chat
