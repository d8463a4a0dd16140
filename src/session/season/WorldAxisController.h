#pragma once

#include <set>

#include "engine/motion/Tween.h"
#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"
#include "session/season/WorldAxisModel.h"

class ClansEvents;
class ColossusService;
namespace protocol::colossus {
class ProtoGetAvailDollsAns;
class ProtoGetColossusInfoAns;
class ProtoGetPartyInfoAns;
class ProtoGetScheduleAns;
class ProtoSlotsChanged;
}  // namespace protocol::colossus
namespace protocol::main {
class ProtoInventoryChangedEvt;
}

/// Keeps the season as the server tells it, and dresses the player's dolls out of his clan's golem's chest.
class WorldAxisController final : public AbstractController<WorldAxisModel, WorldAxisEvents> {
 public:
  WorldAxisController(Ref<WorldAxisModel> model, Ref<WorldAxisEvents> events, Ref<ClansEvents> clansEvents);
  ~WorldAxisController() override;

  /// The server's clock may be a little behind: whoever asks again at the end of a countdown that came
  /// shorter would ask without a pause.
  static constexpr float LEAST_SECONDS_UNTIL_REFRESH = 1;

  void GetSchedule();
  void GetAvaliableDolls();
  /// In which squad the player is.
  void GetPartyInfo();
  /// Whose shields hold how long.
  void ApplyInfo(const Shared<protocol::colossus::ProtoGetColossusInfoAns>& news);

  /// In which class the player fights. If it is refused, he keeps the old one.
  void SelectDoll(const WorldAxisModel::Doll& doll);
  /// Onto the doll that he is dressing, to the place that he has pressed.
  void FromGolemToDoll(uint64_t artifactId);
  /// Off that doll, into the golem's chest. If that is full, the clan's head is offered another place.
  void FromDollToGolem(uint64_t artifactId, uint32_t fromSlotId);

 private:
  using ChangesToken = AnswerToken<protocol::main::ProtoStackableChangesAns>;

  void HandleRun() override;
  void RequestFirstData() override;
  void HandleStop() override;
  void HandleRequestsDropped() override { _onTheirWay.clear(); }

  void HandleSchedule(AnswerToken<protocol::colossus::ProtoGetScheduleAns>& token);
  void ApplySchedule(const Shared<protocol::colossus::ProtoGetScheduleAns>& schedule);
  void HandleDolls(AnswerToken<protocol::colossus::ProtoGetAvailDollsAns>& token);
  void HandleDollSelected(AnswerToken<protocol::colossus::ProtoSlotsChanged>& token,
                          const WorldAxisModel::Doll& doll);
  void HandleParties(AnswerToken<protocol::colossus::ProtoGetPartyInfoAns>& token);
  void HandleInventoryChanged(const Shared<protocol::main::ProtoInventoryChangedEvt>& news);
  void HandleDressed(ChangesToken& token, uint64_t artifactId, uint64_t dollId);
  Task<> TakeOff(uint64_t artifactId, uint64_t dollId, uint32_t fromSlotId);

  const Ref<ClansEvents> _clansEvents;
  const Ref<ColossusService> _service;
  /// Asks again when the season begins or ends.
  Tween _refresh;
  /// Items that change places, by their ids.
  std::set<uint64_t> _onTheirWay;
};
