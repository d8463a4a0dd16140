#pragma once

#include <vector>

#include "framework/AbstractMVCEvents.h"

namespace boss {

class BossCaptainRatingData;
class TeamAndRewardsData;
class TeamData;
class TeamRewardData;

/// What happens to one boss, and around him.
class BossInstanceEvents final : public AbstractMVCEvents {
 public:
  /// The line was lost: whatever a view has asked for and doesn't show yet has to be asked for again.
  Event<> LoggedInAgainEvent;
  Event<> InstanceStateChangedEvent;
  Event<> HealthChangedEvent;
  /// The player's own team: it has changed, or it is gone.
  Event<> TeamInfoChangedEvent;
  /// Whom he could ask, by their ids.
  Event<const std::vector<uint64_t>&> PossibleAssistantsReceivedEvent;
  // With the one who was asked or sent away; the third if that was refused, or the answer was lost.
  Event<uint64_t> AssistantInvitedEvent;
  Event<uint64_t> AssistantKickedEvent;
  Event<uint64_t> AssistantInviteOrKickErrorEvent;
  Event<> CaptainInvitesChangedEvent;
  Event<> MyTeamsInfoChangedEvent;
  Event<> LicenceCountChangedEvent;
  /// A captain's present team.
  Event<const Ref<TeamData>&> TeamInfoReceivedEvent;
  /// With the captain's id.
  Event<uint64_t, const std::vector<Ref<TeamRewardData>>&> CaptainTeamsReceivedEvent;
  Event<const std::vector<Ref<BossCaptainRatingData>>&> RatingReceivedEvent;
  Event<const Ref<TeamAndRewardsData>&> TeamAndRewardsDataReceivedEvent;
};

}  // namespace boss
