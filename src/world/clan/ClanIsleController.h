#pragma once

#include "engine/motion/Tween.h"
#include "framework/time/DelayedCall.h"
#include "session/isles/BaseIsleController.h"
#include "world/clan/ClanIsleModel.h"

class ClanIsleService;
class ClansManager;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::clanIsle {
class ProtoAccelerateBuildingAns;
class ProtoBuildingAcceleratedEvt;
class ProtoBuildingCanceledEvt;
class ProtoBuildingFinishedEvt;
class ProtoBuildingStartedEvt;
class ProtoGetIsleInfoAns;
class ProtoGolemStateChangedEvt;
class ProtoStartBuildingAns;
}  // namespace protocol::clanIsle
namespace protocol::clans {
class ProtoClanLeaderChangedEvt;
}

namespace world {

/// Keeps a clan's isle as the server tells, and builds on it for the treasury's money.
class ClanIsleController final : public BaseIsleController<ClanIsleModel, ClanIsleEvents> {
 public:
  ClanIsleController(Ref<ClanIsleModel> model, Ref<ClanIsleEvents> events);
  ~ClanIsleController() override;

  /// The server has told of the isle anew.
  void SetIsleInformation(Shared<ClanIsleModel::Information> information);

  // Work on a building, which changes once the server tells of it. What the treasury lacks the player is
  // asked to put in, and nothing is sent. While one payment is under way, no other is sent.

  void StartBuild(uint32_t buildingType);
  void AccelerateBuild(uint32_t buildingType);
  void CancelBuild(uint32_t buildingType);
  /// What the clan owes; the isle is told anew once it is paid.
  void RepayCreditDebt();

  /// Asks for all of the isle.
  void RequestInformation();
  /// Asks for the golem and the clan's record anew, and leaves the buildings as they are.
  void RequestClan();
  /// Has the world go to this isle, which loads it anew.
  void RequestClanIsle();

  void Dispose() override;

 private:
  using IsleToken = AnswerToken<protocol::clanIsle::ProtoGetIsleInfoAns>;

  void HandleRun() override;
  void HandleStop() override;
  void HandleLoggedInAgain() override;

  Ref<ClansManager> Clans() const;
  /// The player stands here, or flies here.
  bool IsCurrent() const;
  /// The clan, its head and its golem, but not the buildings.
  void Renew(const Shared<ClanIsleModel::Information>& information);
  void RequestIsle(const IsleToken::Handler& handler);
  void HandleIsleAnew(IsleToken& token);
  void HandleClan(IsleToken& token);
  void HandleLeaderChanged(const Shared<protocol::clans::ProtoClanLeaderChangedEvt>& news);
  /// The player may rename his clan while he stands on its isle.
  void HandleOwnClanChanged();

  /// Empty unless the player is here, since the news name no clan, and the isle has the building.
  Ref<BaseBuildingData> BuildingOf(uint32_t type) const;
  void SetTimer(uint32_t type, uint64_t milliseconds);

  void HandleStartAnswer(AnswerToken<protocol::clanIsle::ProtoStartBuildingAns>& token,
                         const Ref<BaseBuildingData>& building);
  void HandleAccelerateAnswer(AnswerToken<protocol::clanIsle::ProtoAccelerateBuildingAns>& token);
  void HandleCancelAnswer(AnswerToken<protocol::ProtoDefaultAns>& token);
  void HandleDebtRepaid(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<ClansManager>& clans);

  void HandleGolemStateChanged(const Shared<protocol::clanIsle::ProtoGolemStateChangedEvt>& news);
  void WaitForGolem();
  void HandleGolemRecovered();
  void HandleBuildingStarted(const Shared<protocol::clanIsle::ProtoBuildingStartedEvt>& news);
  void HandleBuildingAccelerated(const Shared<protocol::clanIsle::ProtoBuildingAcceleratedEvt>& news);
  void HandleBuildingCanceled(const Shared<protocol::clanIsle::ProtoBuildingCanceledEvt>& news);
  void HandleBuildingFinished(const Shared<protocol::clanIsle::ProtoBuildingFinishedEvt>& news);

  Ref<ClanIsleService> _clanIsleService;
  Ref<BackTime::DelayedCall> _golemRecovery;
  /// A ziggurat that stands for the first time changes all of the isle.
  Tween _reload;
};

}  // namespace world
