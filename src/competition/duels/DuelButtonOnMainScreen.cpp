/*
 * Shows a button only while the chat's model lists the owner of the isle in view as a vulnerable
 * visitor, and opens the duel window for him on a click. Changes of visitor, room and isle all
 * lead to the same check, which reads the current models anew, so the events may come in any
 * order.
 */
#include "competition/duels/DuelButtonOnMainScreen.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/DuelManager.h"
#include "session/managers/WorldManager.h"

COMPONENT(DuelButtonOnMainScreen);

void DuelButtonOnMainScreen::Start() {
  using Self = DuelButtonOnMainScreen;
  _duelButton->ClickedEvent += {this, &Self::HandleClicked};
  _chats = As<chat::Chats>(Game::Find<ChatManager>());
  const auto world = Game::Find<WorldManager>();
  // Without these nothing is listened to, and the button stays as the one check at the end of
  // Start leaves it.
  if (_chats && world && world->Events()) {
    Listen(_chats->Events(), &chat::ChatEvents::UserUpdatedEvent, {this, &Self::ValidateDuelButton});
    Listen(_chats->Events(), &chat::ChatEvents::CurrentRoomChangedEvent, {this, &Self::ValidateDuelButton});
    Listen(_chats->Events(), &chat::ChatEvents::CurrentRoomReadyEvent, {this, &Self::ValidateDuelButton});
    Listen(world->Events(), &world::WorldControllerEvents::CurrentIsleChangedEvent,
           {this, &Self::ValidateDuelButton});
  }
  ValidateDuelButton();
}

Ref<UserData> DuelButtonOnMainScreen::CurrentUser() const {
  const auto world = Game::Find<WorldManager>();
  const auto isle = world && world->Model() ? world->Model()->CurrentUserIsle() : Ref<world::UserIsle>();
  return isle ? isle->Model()->User() : Ref<UserData>();
}

void DuelButtonOnMainScreen::ValidateDuelButton() {
  const auto owner = CurrentUser();
  const auto visitor = owner && _chats && _chats->Model() ? _chats->Model()->TryGetVisitor(owner->UserId())
                                                          : Ref<chat::ChatVisitorData>();
  _duelButton->GetObject().SetActive(visitor && visitor->IsVulnerable);
}

void DuelButtonOnMainScreen::HandleClicked() {
  // The owner is looked up at the click, not remembered from the last check; without one the click
  // does nothing.
  if (const auto owner = CurrentUser()) {
    Game::Instance()->Get<DuelManager>()->ShowDuelWindow(owner);
  }
}
