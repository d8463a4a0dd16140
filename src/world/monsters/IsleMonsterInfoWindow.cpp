/*
 * Runs the window for a horde beside an isle. Its mediator gives the first monster's id to the
 * wiki link and to the horde panel, which asks for the rest itself. From then on the window
 * follows two events: it closes when another isle becomes the current one, and when the monster is
 * gone, provided the panel allows closing.
 */
#include "world/monsters/IsleMonsterInfoWindow.h"

#include "data/monsters/MonsterData.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/managers/WorldManager.h"

COMPONENT(world::IsleMonsterInfoWindow);

namespace world {

void IsleMonsterInfoWindow::OnShow(AttackMonsterWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& isle = args.Isle;
  Own(Make<IsleMonsterInfoWindowMediator>(Ref<IsleMonsterInfoWindow>(this), isle->Model(), isle->Events(),
                                          isle->Controller()));
  Listen(Game::Instance()->Get<WorldManager>()->Events(), &WorldControllerEvents::CurrentIsleChangedEvent,
         [this](uint64_t) { CloseIfLeft(*this, WindowArgs()->Isle); });
}

void IsleMonsterInfoWindowMediator::SetupView(const Ref<IsleMonsterInfoWindow>& view) {
  Listen(Events(), &UserIsleEvents::MonsterChangedEvent,
         {this, &IsleMonsterInfoWindowMediator::HandleMonsterChanged});
  HordeView& horde = view->HordeView();
  Listen(Ref<Button>(&horde.KickButton()), &Button::ClickedEvent,
         {this, &IsleMonsterInfoWindowMediator::HandleKick});
  // The panel must know its window and monster source first, as SetMainMonsterId sends its request
  // at once.
  horde.InitMasterWindowStatus(view, Model());
  // Relies on a monster being there, which the isle's opener checks before it picks this window.
  const uint32_t monsterId = Model()->Monster()->MonsterDic()->monster_id();
  view->Wiki().SetData(monsterId);
  horde.SetMainMonsterId(monsterId);
}

void IsleMonsterInfoWindowMediator::HandleKick() { KickMonster(*Model()->Game()); }

void IsleMonsterInfoWindowMediator::HandleMonsterChanged(MonsterChangeReason reason) {
  const auto view = View();
  const auto monster = Model()->Monster();
  // The place may wait for its next one.
  if (!(monster && monster->HasMonster()) && view->CheckForClose()) {
    // Any other reason closes the window without a message.
    if (reason == MonsterChangeReason::FLEW_AWAY) {
      TellThatMonsterFlewAway();
    }
    view->Close(WindowCloseReason::unknown);
  }
}

}  // namespace world
