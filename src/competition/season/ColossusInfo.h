/*
 * Holds the state of one colossus for the player and the controller that fills it from the
 * services. The model combines the season with the battle for him and derives from both who holds
 * him and what a fight costs. The controller writes the rating into the model and raises its
 * event, while news of the party goes out through the season's events, which it passes on to
 * views.
 */
#pragma once

#include <optional>

#include "competition/season/ColossusRating.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"
#include "session/season/WorldAxisModel.h"

class ColossusService;
class WorldAxisController;
namespace protocol::clans {
class ProtoUserLeftClanEvt;
}

/// A colossus, and what the player's clan has to do with him.
class ColossusInfoModel final : public AbstractModel {
 public:
  ColossusInfoModel(Ref<WorldAxisModel> season, const Ref<ColossusBattleData>& battle);
  ~ColossusInfoModel() override;

  const Ref<WorldAxisModel>& Season() const { return _season; }
  const Ref<ColossusBattleData>& Battle() const { return _battle; }
  // The battle must have its dictionary row, which is dereferenced without a test.
  const protocol::dic::ColossusDic& Colossus() const { return *_battle->ColossusDic(); }
  /// The player's clan holds him.
  bool IsMyColossus() const;
  /// What the clan pays for a fight.
  protocol::ResourceSet FightPrice() const;

  /// None until it has come.
  std::optional<ColossusRating> Rating;

 private:
  // Must stay above _battle, whose initial value is looked up in it.
  const Ref<WorldAxisModel> _season;
  const Ref<ColossusBattleData> _battle;
};

class ColossusInfoEvents final : public AbstractMVCEvents {
 public:
  // Raised for each rating that arrives, also for one asked for again after a new login.
  Event<> ColossusRatingRequestedEvent;
};

class ColossusInfoController final : public AbstractController<ColossusInfoModel, ColossusInfoEvents> {
 public:
  ColossusInfoController(Ref<ColossusInfoModel> model, Ref<ColossusInfoEvents> events,
                         Ref<WorldAxisController> season, Ref<WorldAxisEvents> seasonEvents);
  ~ColossusInfoController() override;

  /// Of the season.
  const Ref<WorldAxisEvents>& SeasonEvents() const { return _seasonEvents; }
  bool TryRunCombat();

 private:
  void HandleRun() override;
  // Sends the requests again but adds no listeners: those belong to HandleRun and would otherwise
  // be called twice.
  void HandleLoggedInAgain() override { RequestAll(); }
  void RequestAll();
  void HandleRating(AnswerToken<protocol::colossus::ProtoGetColossusRatingAns>& token);
  void HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news);
  // Serves both the player's own leaving and the end of the clan.
  void ForgetParty();

  const Ref<ColossusService> _service;
  const Ref<WorldAxisController> _season;
  const Ref<WorldAxisEvents> _seasonEvents;
};
