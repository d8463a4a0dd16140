#pragma once

#include "framework/app/GameManager.h"
#include "framework/UpperCall.h"
#include "session/season/WorldAxisModel.h"

class WorldAxisController;

/// What the folders above show and do of the season.
struct SeasonCalls {
  static SeasonCalls& Get();

  UpperCall<void(Ref<ColossusBattleData>)> ShowColossusInfoWindow{"SeasonCalls::ShowColossusInfoWindow"};
  UpperCall<void()> ShowWorldAxisWindow{"SeasonCalls::ShowWorldAxisWindow"};
  UpperCall<void(uint64_t memberId)> ShowClanEquipmentWindow{"SeasonCalls::ShowClanEquipmentWindow"};
  /// Disposed with the game. Without one there are no fights for colossi.
  UpperCall<Ref<IColossusCombatLauncher>(Ref<IGame>)> MakeCombatLauncher{"SeasonCalls::MakeCombatLauncher",
                                                                         {}};
};

/// The season in which clans fight for the colossi.
class WorldAxisManager final : public GameManager {
 public:
  using GameManager::GameManager;
  ~WorldAxisManager() override;

  /// None before the start. The sky starts earlier: who looks from there waits for `ScheduleChangedEvent`.
  const Ref<WorldAxisModel>& Model() const { return _model; }
  const Ref<WorldAxisController>& Controller() const { return _controller; }
  /// Always there.
  const Ref<WorldAxisEvents>& Events() const { return _events; }

  void ShowColossusInfoWindow(Ref<ColossusBattleData> battle);
  void ShowWorldAxisWindow();
  /// Where the head takes the clan's equipment off this member; 0: off whoever he chooses.
  void ShowClanEquipmentWindow(uint64_t memberId);

 private:
  void Start() override;
  void End() override;

  Ref<WorldAxisModel> _model;
  Ref<WorldAxisController> _controller;
  const Ref<WorldAxisEvents> _events = Make<WorldAxisEvents>();
};
