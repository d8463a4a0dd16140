// Other captains, in whose teams the player helps against the boss.

#include <algorithm>
#include <istream>
#include <stdexcept>

#include "practice/clans/Boss.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"

using namespace protocol::boss;
using practice::Boss;
using practice::BossOf;
using practice::GameServer;
using protocol::consts::BOSS;

namespace {

void TellRating(GameServer& server, const GetRatingCmd& request, GetRatingAns& answer) {
  for (const auto& row : practice::TellBossRating(server)) {
    // The player's own row belongs to his present boss only. If that is number 4 and the client
    // asks for 3, the other captains are listed without him.
    if (request.instance_id() == BossOf(server).id || row.captain_id() != server.Player()) {
      *answer.add_captains_rating() = row;
    }
  }
}

void TellActiveTeam(GameServer& server, const GetActiveTeamInfoCmd& request, GetTeamInfoAns& answer) {
  const auto rating = practice::TellBossRating(server);
  const auto row = std::ranges::find(rating, request.captain_id(), &CaptainRating::captain_id);
  // The rating decides who has a team to show. A captain who isn't in it gets the error, with
  // neither team nor rating filled in.
  if (row == rating.end()) {
    answer.set_error_code(TEAM_NOT_FOUND);
    return;
  }
  *answer.mutable_team_info() = practice::TellTeamOf(server, request.captain_id());
  *answer.mutable_captain_rating() = *row;
}

void Accept(GameServer& server, const AcceptInvitationCmd& request, DefaultAns& answer) {
  Boss& boss = BossOf(server);
  // The checks come before any change, so a refusal costs no licence and leaves the invitation
  // open.
  answer.set_error_code(!boss.IsAlive()                                    ? INVALID_INSTANCE_STATE
                        : !boss.invitations.contains(request.captain_id()) ? TEAM_NOT_FOUND
                        : !boss.licences                                   ? MERCENARY_NOT_HAS_LICENSE
                                                                           : NO_ERRORS);
  if (answer.error_code() == NO_ERRORS) {
    // With 1 licence this leaves 0, and the next captain can't be joined until one is bought. As
    // the invitation goes too, accepting it twice gives TEAM_NOT_FOUND and doesn't cost a second
    // licence. The news comes last, to tell the state after all these changes.
    --boss.licences;
    boss.invitations.erase(request.captain_id());
    practice::JoinBossTeam(server, request.captain_id());
    practice::TellBossInvitations(server);
    practice::TellBossService(server);
  }
}

void Refuse(GameServer& server, const RefuseInvitationCmd& request, DefaultAns&) {
  // Erasing an unknown captain does nothing, and the client gets the list anyway. No licence is
  // spent.
  BossOf(server).invitations.erase(request.captain_id());
  practice::TellBossInvitations(server);
}

void SellLicence(GameServer& server, BuyLicenseAns& answer) {
  Boss& boss = BossOf(server);
  const auto& type = practice::GetRow<protocol::dic::BossTypeDic>(server, boss.type);
  // The limit is checked before the payment, so nobody pays for a licence he can't hold.
  if (boss.licences >= type.max_license_count()) {
    answer.set_error_code(LICENSE_PAYMENT_ERROR);
  } else {
    answer.set_ext_error_code(Pay(server.Remembered<practice::Purse>(), type.license_price()));
    // The comparison adds 1 if the payment went through and 0 if it failed.
    boss.licences += answer.ext_error_code() == 0;
  }
  // The count is told in every case, also after a refusal.
  answer.set_license_count(boss.licences);
}

const practice::PlayerScript CAPTAINS([](GameServer& server) {
  server.On(BOSS, GET_RATING, TellRating);
  server.On(BOSS, GET_ACTIVE_TEAM_INFO, TellActiveTeam);
  server.On(BOSS, ACCEPT_INVITATION, Accept);
  server.On(BOSS, REFUSE_INVITATION, Refuse);
  server.On(BOSS, BUY_LICENSE, SellLicence);
});

const practice::PlayerOrder INVITE("invite",
                                   "ID: a captain wants the player's help against the boss, like 31",
                                   [](GameServer& server, std::istream& words) {
                                     uint64_t id = 0;
                                     // An id that is no captain's is refused before an invitation
                                     // is made. The player still has to accept it, and that is
                                     // what costs him a licence.
                                     if (!(words >> id) || !practice::IsBossCaptain(id)) {
                                       throw std::runtime_error("invite wants a captain like 31");
                                     }
                                     practice::InviteToBossTeam(server, id);
                                   });

}  // namespace
