#pragma once

#include <deque>
#include <optional>

#include "framework/time/DelayedCall.h"
#include "session/isles/BaseIsleController.h"
#include "session/isles/UserIsleModel.h"

class WorldService;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::dic {
class RequirementDic;
}
namespace protocol::tree {
class ProtoGetBonusAns;
}
namespace protocol::world {
class ProtoAccelerateBuildingAns;
class ProtoAnimationStartedEvt;
class ProtoBuildingAcceleratedEvt;
class ProtoBuildingCanceledEvt;
class ProtoBuildingFinishedEvt;
class ProtoBuildingStartedEvt;
class ProtoIsleMonsterFlewAwayEvt;
class ProtoStartBuildingAns;
class ProtoUserIsleBuildingViewChangedEvt;
class ProtoUserIsleDecorationAddedEvt;
class ProtoUserIsleDecorationRemovedEvt;
}  // namespace protocol::world

namespace world {

/// Keeps a player's isle as the server tells, builds on it and gathers what grows there.
class UserIsleController final : public BaseIsleController<UserIsleModel, UserIsleEvents> {
 public:
  UserIsleController(Ref<UserIsleModel> model, Ref<UserIsleEvents> events);
  ~UserIsleController() override;

  /// The server has told of the isle anew.
  void SetIsleInformation(Shared<UserIsleModel::Information> information);

  // Work on a building, which changes once the server tells of it.

  /// While one start is on its way, no other is sent.
  void StartBuild(uint32_t buildingType);
  /// False if there is no work to be shortened.
  bool TryAccelerateBuild(uint32_t buildingType);
  void CancelBuild(uint32_t buildingType);
  /// What comes back if the work is cancelled; nothing without a price.
  protocol::ResourceSet GetCancelImproveMoneyBack(uint32_t buildingType) const;

  /// One after the other, by their places from 1. The first on an isle takes a licence.
  void CollectAllBonuses(const std::vector<uint32_t>& places);

  void Dispose() override;

 private:
  struct Collection {
    std::deque<uint32_t> Places;
    bool HasSpentLicence = false;
  };

  void HandleRun() override;
  void HandleRequestsDropped() override;

  /// Empty if the news are of another isle, or the isle has no such building.
  template <class News>
  Ref<BaseBuildingData> BuildingOf(const News& news, uint32_t type) const;
  template <class News>
  bool IsMeant(const News& news) const;

  /// What the next level takes, with the price that the player is shown.
  Shared<protocol::dic::RequirementDic> RequirementsToBuild(uint32_t buildingType) const;
  void HandleStartAnswer(AnswerToken<protocol::world::ProtoStartBuildingAns>& token, uint32_t buildingType);
  void HandleAccelerateAnswer(AnswerToken<protocol::world::ProtoAccelerateBuildingAns>& token);
  void HandleCancelAnswer(AnswerToken<protocol::ProtoDefaultAns>& token, uint32_t buildingType);
  void HandleBuildingStarted(const Shared<protocol::world::ProtoBuildingStartedEvt>& news);
  void HandleBuildingAccelerated(const Shared<protocol::world::ProtoBuildingAcceleratedEvt>& news);
  void HandleBuildingCanceled(const Shared<protocol::world::ProtoBuildingCanceledEvt>& news);
  void HandleBuildingFinished(const Shared<protocol::world::ProtoBuildingFinishedEvt>& news);
  void HandleViewChanged(const Shared<protocol::world::ProtoUserIsleBuildingViewChangedEvt>& news);

  void HandleDecorationAdded(const Shared<protocol::world::ProtoUserIsleDecorationAddedEvt>& news);
  void HandleDecorationRemoved(const Shared<protocol::world::ProtoUserIsleDecorationRemovedEvt>& news);
  void HandleAnimationStarted(const Shared<protocol::world::ProtoAnimationStartedEvt>& news);
  void HandleAccountsChanged();

  void HandleMonsterChanged(uint64_t ownerId, MonsterChangeReason reason);
  void HandleMonstersFlewAway();
  /// An empty place is asked for its next monster in time.
  void WaitForMonster();
  void RequestMonster();

  void CollectNextBonus();
  void HandleBonus(AnswerToken<protocol::tree::ProtoGetBonusAns>& token, uint32_t place);
  void HandleDiamondIsle();
  void SpendLicence();

  Ref<WorldService> _worldService;
  Ref<BackTime::DelayedCall> _nextMonster;
  bool _isStartingBuild = false;
  /// Stays when all of it is done: what has been picked isn't picked again.
  std::optional<Collection> _collection;
};

}  // namespace world
