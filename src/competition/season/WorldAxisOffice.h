#pragma once

#include <map>

#include "competition/season/ColossusRating.h"
#include "engine/motion/Tween.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

class ColossusService;
class WorldAxisController;
class WorldAxisEvents;
class WorldAxisModel;

/// What the office of the season shows beyond the season itself.
class WorldAxisOfficeModel final : public AbstractModel {
 public:
  explicit WorldAxisOfficeModel(Ref<WorldAxisModel> season);
  ~WorldAxisOfficeModel() override;

  const Ref<WorldAxisModel>& Season() const { return _season; }
  /// None before the answer has come.
  const ColossusRating* GetRating(uint32_t colossusId) const;
  void AddRating(uint32_t colossusId, ColossusRating rating) { _ratings[colossusId] = std::move(rating); }

 private:
  const Ref<WorldAxisModel> _season;
  std::map<uint32_t, ColossusRating> _ratings;
};

class WorldAxisOfficeEvents final : public AbstractMVCEvents {
 public:
  /// The season, a battle or a shield.
  Event<> ScheduleChangedEvent;
  /// The rating of a colossus is in the model now.
  Event<> ColossusRatingRequestedEvent;
};

/// Keeps the schedule fresh while somebody looks at it.
class WorldAxisOfficeController final
    : public AbstractController<WorldAxisOfficeModel, WorldAxisOfficeEvents> {
 public:
  WorldAxisOfficeController(Ref<WorldAxisOfficeModel> model, Ref<WorldAxisOfficeEvents> events,
                            Ref<WorldAxisController> season, Ref<WorldAxisEvents> seasonEvents);
  ~WorldAxisOfficeController() override;

  void GetColossusRating(uint32_t colossusId);
  /// Closes all windows and flies to the colossi.
  void GoToWorldAxis();

 private:
  void HandleRun() override;
  void HandleStop() override { _refresh.Kill(); }
  void HandleScheduleChanged();
  void UpdateSchedule();
  void HandleRating(AnswerToken<protocol::colossus::ProtoGetColossusRatingAns>& token, uint32_t colossusId);

  const Ref<ColossusService> _service;
  const Ref<WorldAxisController> _season;
  const Ref<WorldAxisEvents> _seasonEvents;
  /// Asks again when the next battle begins or ends.
  Tween _refresh;
};
