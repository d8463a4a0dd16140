/*
 * Turns what the server tells of tournaments into data objects for the rest of the program, joined
 * with their static rows. Both `Create` methods look the row up first and give an empty reference
 * without it, so a finished object has its `Dic` and `TypeId` can read it unchecked. The rewards
 * and the bet's currency are worked out once, at creation, while the status text is looked up anew
 * at each call from the state that `Info` then holds.
 */
#include "data/contests/TournamentData.h"

#include "data/caches/UserCacheBasicInfo.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModTournaments.pb.h"

using namespace protocol::tournaments;

namespace {

// Both betting states share one text. A state that isn't listed gives an empty key.
const char* StateKey(TournamentStates state) {
  switch (state) {
    case COLLECT_BETS:
    case DO_BETS:
      return "TOURNAMENTS/COLLECT_BETS";
    case BATTLE:
      return "TOURNAMENTS/BATTLE";
    case WAITING:
      return "TOURNAMENTS/WAITING";
    case FINISHED:
      return "TOURNAMENTS/FINISHED";
    case CANCELED:
      return "TOURNAMENTS/CANCELED";
    default:
      return "";
  }
}

}  // namespace

TournamentData::TournamentData() = default;
TournamentData::~TournamentData() = default;

Ref<TournamentData> TournamentData::Create(Shared<TournamentInfo> tournament, const Dicts& dicts,
                                           IUserInfoWrapper& users) {
  const auto row = DictExt::GetTournamentDic(dicts, tournament->type_id());
  if (!row) {
    return {};
  }
  const auto data = Make<TournamentData>();
  data->Dic = row;
  // Asked first because the `mutable_` getters below would create the missing messages, and a
  // winner would appear where there is none.
  if (tournament->has_previous_winner_info()) {
    auto& winner = *tournament->mutable_previous_winner_info()->mutable_user_info()->mutable_user_info();
    // Points at the user inside the message but shares ownership of the whole message, so nothing
    // is copied. This has to come before `tournament` is moved into `Info`.
    data->PreviousWinnerData = users.GetData(Shared<protocol::UserInfo>(tournament, &winner));
  }
  data->WinnerRewards = RewardInfoExt::ToRewardDataArray(row->winner_rewards());
  const auto resources = ResourceSetExt::GetNonZeroResourcesesIds(row->start_bet());
  // A bet is taken to be in one currency: with several, the first in the order of resource ids
  // counts.
  data->BetResource = resources.empty() ? protocol::consts::UNKNOWN_RESOURCE : resources[0];
  data->Info = std::move(tournament);
  return data;
}

uint32_t TournamentData::TypeId() const { return Dic->type(); }

std::string TournamentData::GetTournamentStatusLocalization() const {
  return GameLocalization::GetValue(StateKey(Info->state_info().current_state()));
}

BlitzTournamentData::BlitzTournamentData() = default;
BlitzTournamentData::~BlitzTournamentData() = default;

Ref<BlitzTournamentData> BlitzTournamentData::Create(
    const protocol::blitz_tournaments::ProtoGetTournamentListAns_TournamentListItem& item,
    const Dicts& dicts) {
  const auto row = DictExt::GetBlitzTournamentsDic(dicts, item.type_id());
  if (!row) {
    return {};
  }
  const auto data = Make<BlitzTournamentData>();
  data->Dic = row;
  data->Rewards = RewardInfoExt::ToRewardDataArray(item.rewards());
  return data;
}

uint32_t BlitzTournamentData::TypeId() const { return Dic->type_id(); }
