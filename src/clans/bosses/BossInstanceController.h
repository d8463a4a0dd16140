#pragma once

#include "clans/bosses/BossInstanceEvents.h"
#include "clans/bosses/BossInstanceModel.h"
#include "engine/Task.h"
#include "framework/AbstractController.h"

class BossService;
namespace protocol::boss {
class ActiveTeamArchivedEvt;
class BuyLicenseAns;
class CreateTeamAns;
class DefaultAns;
class DistributeRewardsCmd_UserReward;
class GetCaptainTeamListAns;
class GetMercenariesAns;
class GetPlaceAns;
class GetRatingAns;
class GetTeamInfoAns;
class GetTeamRewardsAns;
class InviteMercenaryAns;
class MercenaryInvitesEvt;
class MercenaryTeamsEvt;
class TeamTimeoutEvt;
}  // namespace protocol::boss

namespace boss {

/// Asks the server about one boss, and hears what is said about him.
class BossInstanceController final : public AbstractController<BossInstanceModel, BossInstanceEvents> {
 public:
  using UserRewards = std::vector<Shared<protocol::boss::DistributeRewardsCmd_UserReward>>;

  BossInstanceController(Ref<BossInstanceModel> model, Ref<BossInstanceEvents> events);

  // The player's own team.

  /// Until his team and his place are known; the team is made if he has none. Whoever waits may stop: then
  /// it never comes to its end. A lost line only makes it longer.
  Task<> PrepareTeam();
  /// His place among the captains, and how many they are.
  Ref<OpToken<>> GetPlace();
  /// `PossibleAssistantsReceivedEvent` answers.
  void RequestPossibleMercenaries();
  // Each is followed by one of the three events that carry the user's id.
  void InviteAssistant(uint64_t userId);
  void KickAssistant(uint64_t userId);
  /// `MyTeamsInfoChangedEvent` answers for his own teams; those of others are dropped.
  void GetCaptainTeamList(uint64_t captainId);

  // Those of other captains.

  // `CaptainInvitesChangedEvent` follows if the server agrees.

  Ref<OpToken<>> AcceptInvite(uint64_t captainId);
  Ref<OpToken<>> RefuseInvite(uint64_t captainId);
  /// `LicenceCountChangedEvent` answers. To be awaited by the purse, which pays.
  Ref<AnswerToken<protocol::boss::BuyLicenseAns>> BuyLicence();
  /// `TeamInfoReceivedEvent` answers.
  void GetActiveTeamInfo(uint64_t captainId);
  /// `CaptainTeamsReceivedEvent` answers.
  void GetCaptainTeams(uint64_t captainId);
  /// `RatingReceivedEvent` answers.
  void GetRating();

  // The rewards.

  /// `TeamAndRewardsDataReceivedEvent` answers.
  void GetTeamInfoAndRewards(uint64_t teamId);
  /// `MyTeamsInfoChangedEvent` follows. Refused, nothing does: ask for that team again.
  Ref<AnswerToken<protocol::boss::DefaultAns>> DistributeRewards(uint64_t teamId, const UserRewards& rewards);

 private:
  void HandleRun() override;
  void HandleLoggedInAgain() override;

  bool CanCreateTeam() const;
  Ref<OpToken<>> CreateTeam();
  void SetTeam(const Shared<protocol::boss::TeamInfo>& record);

  void HandlePossibleMercenaries(AnswerToken<protocol::boss::GetMercenariesAns>& token);
  void HandleTeamCreated(AnswerToken<protocol::boss::CreateTeamAns>& token);
  void HandlePlace(AnswerToken<protocol::boss::GetPlaceAns>& token);
  void HandleInvited(AnswerToken<protocol::boss::InviteMercenaryAns>& token, uint64_t userId);
  void HandleKicked(AnswerToken<protocol::boss::DefaultAns>& token, uint64_t userId);
  void HandleCaptainTeamList(AnswerToken<protocol::boss::GetCaptainTeamListAns>& token, uint64_t captainId);
  void HandleInviteAccepted(AnswerToken<protocol::boss::DefaultAns>& token, Ref<BossInstanceModel> model,
                            uint64_t captainId);
  void HandleInviteRefused(AnswerToken<protocol::boss::DefaultAns>& token);
  void HandleLicenceBought(AnswerToken<protocol::boss::BuyLicenseAns>& token);
  void HandleActiveTeamInfo(AnswerToken<protocol::boss::GetTeamInfoAns>& token);
  void HandleCaptainTeams(AnswerToken<protocol::boss::GetCaptainTeamListAns>& token, uint64_t captainId);
  void HandleRating(AnswerToken<protocol::boss::GetRatingAns>& token);
  void HandleTeamInfo(AnswerToken<protocol::boss::GetTeamInfoAns>& token, uint64_t teamId);
  void HandleTeamRewards(AnswerToken<protocol::boss::GetTeamRewardsAns>& token,
                         Shared<protocol::boss::GetTeamInfoAns> team);
  void HandleDistributed(AnswerToken<protocol::boss::DefaultAns>& token, uint64_t teamId);

  void HandleInstanceState(const Shared<protocol::boss::InstanceState>& news);
  void HandleTeamInfoChanged(const Shared<protocol::boss::TeamInfo>& news);
  void HandleMercenaryTeams(const Shared<protocol::boss::MercenaryTeamsEvt>& news);
  void HandleMercenaryInvites(const Shared<protocol::boss::MercenaryInvitesEvt>& news);
  void HandleTeamArchived(const Shared<protocol::boss::ActiveTeamArchivedEvt>& news);
  void HandleTeamTimeout(const Shared<protocol::boss::TeamTimeoutEvt>& news);

  Ref<TeamData> MakeTeam(const Shared<protocol::boss::GetTeamInfoAns>& answer) const;

  Ref<BossService> _bossService;
  /// Whose invitation or dismissal is still to be answered.
  std::vector<uint64_t> _awaited;
};

}  // namespace boss
