/*
 * Makes the chat available to the game as a manager, and to the chat's own windows through its
 * model, events and controller. Those three belong to one feature that Start fills and End takes
 * down, so callers must test for null before using them.
 */
#pragma once

#include "clans/chat/ChatController.h"
#include "framework/app/Feature.h"
#include "session/managers/ChatManager.h"

namespace chat {

/// The chat of the running game, if its server has one.
class Chats final : public ChatManager {
 public:
  using ChatManager::ChatManager;

  // None without a chat.

  const Ref<ChatModel>& Model() const { return _feature.Model; }
  const Ref<ChatEvents>& Events() const { return _feature.Events; }
  const Ref<ChatController>& Controller() const { return _feature.Controller; }

  bool IsModerator() const override;
  bool IsFavorite(uint64_t userId) const override;
  void SetFavorite(uint64_t userId, bool isFavorite) override;
  void RunBanProcess(uint64_t userId) override;

 private:
  void Start() override;
  void End() override { _feature.End(); }
  void ShowBanWindow(int64_t index, const std::vector<Ref<UserData>>& users);
  void HandleMessage(Ref<ChatMessageItem> item);
  void HandlePrivateMessage(Ref<ChatMessageItem> item);

  // Owns the three parts as a unit. The accessors return references into it, so a caller that has
  // to outlast End should keep its own Ref.
  Feature<ChatModel, ChatEvents, ChatController> _feature;
};

}  // namespace chat
