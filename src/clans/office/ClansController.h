#pragma once

#include <set>

#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"
#include "session/clans/ClansEvents.h"
#include "session/clans/ClansModel.h"

class ClanIsleService;
class ClansService;
class IGame;
namespace protocol::chat {
class ProtoUserInfoChangedEvt;
}
namespace protocol::clanIsle {
class ProtoGetIsleInfoAns;
}
namespace protocol::clans {
class ProtoClanLeaderChangedEvt;
class ProtoGetClanTreasuryAns;
class ProtoGetOwnClanInfoAns;
class ProtoGetShortClansInfoAns;
class ProtoKickMemberAns;
class ProtoTreasuryChangedEvt;
class ProtoUnregisterClanAns;
class ProtoUserLeftClanEvt;
}  // namespace protocol::clans
namespace world {
class ClanData;
}

/// Keeps the player's own clan true, from answers and news, and does what changes who belongs to it.
class ClansController final : public AbstractController<ClansModel, ClansEvents> {
 public:
  /// The game is that whose world and managers it follows.
  ClansController(Ref<ClansModel> model, Ref<ClansEvents> events, Ref<IGame> game);

  /// The player has just got a clan: asks which.
  void AssignNewClanToUser();
  /// Behind the model's: asks whether he has another one.
  void DissociateClanFromUser();
  /// Nobody is told of the answer.
  void UpdateClanTreasury();

  /// Does nothing while the same one is already being sent away.
  void KickMember(const Ref<UserData>& member);
  bool IsKicking(const UserData& member) const;
  void LeaveClan();
  void DisbandClan(const Ref<world::ClanData>& clan);

 private:
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleRequestsDropped() override;
  void HandleLoggedInAgain() override;

  void RequestOwnClan();
  void HandleOwnClan(AnswerToken<protocol::clans::ProtoGetOwnClanInfoAns>& token);
  void BindClan();
  void HandleIsle(AnswerToken<protocol::clanIsle::ProtoGetIsleInfoAns>& token, uint64_t clanId);
  void AssignClanIsleToUser(const Shared<ClansModel::IsleInformation>& info);
  void HandleShortClan(AnswerToken<protocol::clans::ProtoGetShortClansInfoAns>& token, uint64_t clanId);
  void HandleTreasury(AnswerToken<protocol::clans::ProtoGetClanTreasuryAns>& token, uint64_t clanId);
  void HandleUpdatedTreasury(AnswerToken<protocol::clans::ProtoGetClanTreasuryAns>& token, uint64_t clanId);
  void TellInit();
  /// What has become of the player, by its text's key.
  void Tell(std::string_view key, const std::string& clan) const;

  void HandleTreasuryChanged(const Shared<protocol::clans::ProtoTreasuryChangedEvt>& news);
  void HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news);
  void HandleLeaderChanged(const Shared<protocol::clans::ProtoClanLeaderChangedEvt>& news);
  void HandleUserInfoChanged(const Shared<protocol::chat::ProtoUserInfoChangedEvt>& news);
  void HandleTriggersChanged();

  void HandleMemberKicked(AnswerToken<protocol::clans::ProtoKickMemberAns>& token, uint64_t memberId);
  void HandleClanLeft(AnswerToken<protocol::clans::ProtoKickMemberAns>& token,
                      const Ref<world::ClanData>& clan);
  void HandleClanDisbanded(AnswerToken<protocol::clans::ProtoUnregisterClanAns>& token,
                           const Ref<world::ClanData>& clan);

  Ref<IGame> _game;
  Ref<ClansService> _clansService;
  Ref<ClanIsleService> _isleService;
  /// Which clan it is, is being asked: nobody asks twice.
  bool _isAsking = false;
  /// He has founded it or was taken in, and hasn't been told yet.
  bool _isNewcomer = false;
  /// Who is being sent away, by their ids.
  std::set<uint64_t> _kicked;
};
