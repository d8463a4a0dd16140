/*
 * Declares the horde's window and the mediator that ties it to an isle. The window holds only the
 * horde panel and a wiki link; the mediator handles kicking and the monster's disappearance.
 */
#pragma once

#include "ui/elements/Links.h"
#include "world/monsters/HordeView.h"
#include "world/monsters/IsleMonsterInfoWindow2.h"

namespace world {

/// Opened by a press on the first monster of a horde that has settled beside an isle.
class IsleMonsterInfoWindow final : public ClosableBaseWindow<AttackMonsterWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/IsleMonster/IsleMonsterInfoWindow";

  WikiUriRouter& Wiki() const { return *_wiki; }
  ::world::HordeView& HordeView() const { return *_hordeView; }
  // The panel's flag decides, so a monster that vanishes from the isle does not close the window
  // while the panel still forbids it.
  bool CheckForClose() override { return _hordeView->AllowClose; }

 protected:
  void OnShow(AttackMonsterWindowArgs& args) override;

 private:
  // Qualified, since the method of the same name hides the type within this class.
  Authored<::world::HordeView> _hordeView{"_hordeView"};
  Authored<WikiUriRouter> _wiki{"_wiki"};
};

class IsleMonsterInfoWindowMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController,
                                      IsleMonsterInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleMonsterInfoWindow>& view) override;
  void HandleKick();
  void HandleMonsterChanged(MonsterChangeReason reason);
};

}  // namespace world
