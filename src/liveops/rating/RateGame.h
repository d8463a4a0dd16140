#pragma once

#include "framework/AbstractController.h"
#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "session/popups/PopupScheduleManager.h"

class SocialService;
namespace protocol {
class ProtoDefaultAns;
}

/// Whether the player is asked how he likes the game.
class RateGameModel final : public AbstractModel {
 public:
  RateGameModel(Ref<IGame> game, Ref<UserData> user);
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  bool IsFeatureAvailable() const { return RequirementId != 0; }
  bool IsPositive(uint32_t rate) const { return int64_t{rate} >= RatePositiveBound; }

  /// So many stars are praise.
  const int32_t RatePositiveBound;
  /// What he has to have done before he is asked; 0: nobody is asked.
  const uint32_t RequirementId;

 private:
  Ref<IGame> _game;
};

class RateGameEvents final : public AbstractMVCEvents {
 public:
  /// The server has taken the stars.
  Event<uint32_t> RateGameEvent;
};

class RateGameController final : public AbstractController<RateGameModel, RateGameEvents> {
 public:
  RateGameController(Ref<RateGameModel> model, Ref<RateGameEvents> events);

  void RateGame(uint32_t rate);
  /// He doesn't want to say.
  void RegisterCloseButtonClicked();

 private:
  void HandleRun() override;
  void HandleStop() override;
  bool IsNeedToShowRateGameWindow() const;
  void ShowRateGameWindow();
  void HandleRated(AnswerToken<protocol::ProtoDefaultAns>& token, uint32_t rate);

  const Ref<SocialService> _service;
  Ref<PopupScheduleManager::Args> _schedule;
};

class RateGameManager final : public GameManager {
 public:
  using GameManager::GameManager;

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<RateGameModel, RateGameEvents, RateGameController> _feature;
};
