#pragma once

#include "clans/chat/Chats.h"
#include "engine/ui/Button.h"

/// The way to a duel with the owner of the isle that is looked at, if he may be attacked.
class DuelButtonOnMainScreen final : public Component {
 public:
  void Start() override;

 private:
  void ValidateDuelButton();
  void HandleClicked();
  /// Of the isle; none elsewhere.
  Ref<UserData> CurrentUser() const;

  Authored<Button> _duelButton{"_duelButton"};
  Ref<chat::Chats> _chats;
};
