#pragma once

#include <deque>

#include "clans/chat/ChatController.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "framework/pools/SceneObjectPool.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/states/ComponentWithStates.h"

namespace chat {

class ChatMiniViewMediator;
class ChatWindow;

class ChatMiniMessageRenderer final : public Component {
 public:
  void SetText(const std::string& text) { _textField->SetText(text); }

 private:
  Authored<Text> _textField{"_textField"};
};

/// The latest lines: new ones slide in below, old ones leave at the top.
class ChatMiniMessagesCarousel final : public Component {
 public:
  int MAXCount() const { return _maxCount; }
  void AddMessage(const std::string& text);
  void Clear();

  void OnDestroy() override;

 private:
  using Line = Ref<ChatMiniMessageRenderer>;

  /// Makes room, or lets in what waits. Where all lines move to follows from their order at this moment.
  void HandleQueue();
  void ForgetBatches();
  void Release(const Line& line);
  Line TakeLine();

  Authored<SceneObject> _messagesContainer{"_messagesContainer"};
  /// As high as a line's place.
  Template<ChatMiniMessageRenderer> _messageTemplate{"_messageTemplate"};
  Authored<int> _maxCount{"_maxCount", 3};
  /// From its place: where a line comes from, and where it goes.
  Authored<Vector2> _spawnPoint{"_spawnPoint", Vector2{0, -26}};
  Authored<Vector2> _destroyPoint{"_destroyPoint", Vector2{0, 26}};
  Authored<float> _moveDuration{"_moveDuration", 0.4f};
  Ref<SceneObjectPool<ChatMiniMessageRenderer>> _messagesPool;
  std::vector<Line> _displayedMessages;
  std::vector<Line> _leavingMessages;
  std::deque<std::string> _awaitMessages;
  /// Of lines that are under way; each one that ends makes the next step.
  std::vector<Tween> _batches;
};

/// The chat on the main screen: the room and how much is new in all of them, or the latest lines.
class ChatMiniView final : public ComponentWithStates<MiniChatViewStates>, public IPointerClickHandler {
 public:
  CounterAutoHide& NotViewedMessages() const { return *_notViewedMessages; }
  Text& CurrentRoomTitle() const { return *_currentRoomTitle; }
  ChatMiniMessagesCarousel& Messages() const { return *_messages; }

  Event<> ClickEvent;

  void Awake() override;
  void OnDestroy() override;
  void OnPointerClick(PointerData&) override { ClickEvent(); }

 private:
  Authored<CounterAutoHide> _notViewedMessages{"_notViewedMessages"};
  Authored<Text> _currentRoomTitle{"_currentRoomTitle"};
  Authored<ChatMiniMessagesCarousel> _messages{"_messages"};
  Ref<ChatMiniViewMediator> _mediator;
};

class ChatMiniViewMediator final
    : public AbstractCozyViewMediator<ChatModel, ChatEvents, ChatController, ChatMiniView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ChatMiniView>& view) override;
  void ResetView(const Ref<ChatMiniView>& view) override;

  void ShowState();
  void ShowRoom();
  void ShowNotViewed(const NotViewedMessagesInfoData& counts);
  void ShowLastMessages();
  void ShowAll();
  void HandleMessage(Ref<ChatMessageItem> item);
  void ShowChat();

  /// That which it has opened.
  Weak<ChatWindow> _chatWindow;
};

}  // namespace chat
