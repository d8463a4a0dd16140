/*
 * Holds the tournaments as the server last listed them and derives the player's part in them.
 * PopulateTournaments replaces the whole list; later state messages change the Info records of the
 * listed objects in place, so whoever holds such an object sees the new state. The player's
 * standing is kept in two ways: PlayerStatus repeats what the server says, while the status text
 * is worked out from the stake and the minimum. Both lookups and updates go by the tournament's
 * type id, and CurrentTournamentType links them to the window's selection.
 */
#include "competition/tournaments/TournamentsModel.h"

#include <algorithm>

#include "competition/tournaments/RoundText.h"
#include "data/caches/CacheManager.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/isles/BaseBuildingData.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"

using namespace protocol::tournaments;

namespace {

constexpr const char* LOCALIZATION_GLADIATORS_TOURNAMENT = "TOURNAMENTS/GLADIATORS_TOURNAMENT";

// Zero is tested first, so an empty stake gives NOBODY even if the minimum is zero too. With a
// minimum of 50, a stake of 0 gives NOBODY, 20 gives VIEWER and 50 gives GLADIATOR.
UserTNMStatus StatusByStake(const TournamentInfo& info) {
  return ResourceSetExt::IsZero(info.current_bet())                               ? NOBODY
         : ResourceSetExt::GreaterOrEqual(info.current_bet(), info.minimal_bet()) ? GLADIATOR
                                                                                  : VIEWER;
}

}  // namespace

TournamentsModel::TournamentsModel(Ref<UserData> user, Ref<IGame> game)
    : AbstractModel(std::move(user)),
      TabBarData{Make<TabBarItemData<>>(GameLocalization::GetValue(LOCALIZATION_GLADIATORS_TOURNAMENT))},
      _game(std::move(game)) {}
TournamentsModel::~TournamentsModel() = default;

// Dict, ArenaLevel and PopulateTournaments all go through _game, so they must not be called after
// this.
void TournamentsModel::Dispose() {
  AbstractModel::Dispose();
  _game = nullptr;
}

const Dicts& TournamentsModel::Dict() const { return _game->Get<IDictProvider>()->D(); }

Ref<TournamentData> TournamentsModel::TournamentByType(uint32_t typeId) const {
  const auto found = std::ranges::find(_tournaments, typeId, &TournamentData::TypeId);
  return found == _tournaments.end() ? Ref<TournamentData>() : *found;
}

void TournamentsModel::PopulateTournaments(const Shared<ProtoGetTournamentListAns>& answer,
                                           const TournamentInfo* active) {
  const auto users = _game->Get<CacheManager>()->UsersBasic();
  _tournaments.clear();
  for (const auto& info : ShareRecords(answer, *answer->mutable_tournament_list())) {
    // A record from which no tournament can be created is left out, so the list may be shorter
    // than the answer.
    if (const auto tournament = TournamentData::Create(info, Dict(), *users)) {
      _tournaments.push_back(tournament);
    }
  }
  const uint32_t arenaLevel = ArenaLevel();
  // Level 0 stands for no arena; the table isn't asked then, and the coefficient becomes 0.
  const auto arena = arenaLevel == 0 ? nullptr : DictExt::GetArenaLevelDic(Dict(), arenaLevel);
  PrizeCoef = arena ? arena->tournament_prize_coef() : 0;
  PlayerStatus = active ? active->state_info().my_status() : NOBODY;
  // Without an active tournament the old type id stays, which lets the window select the same
  // entry again after a reload.
  if (active) {
    CurrentTournamentType = active->type_id();
  }
}

// A world that isn't there, a missing own isle and an isle without an arena all give 0.
uint32_t TournamentsModel::ArenaLevel() const {
  const auto world = _game->Get<WorldManager>()->Model();
  const auto isle = world ? world->OwnUserIsle : Ref<world::UserIsle>();
  if (!isle) {
    return 0;
  }
  const auto& buildings = isle->Model()->Buildings;
  const auto arena = buildings.find(protocol::consts::BUILDING_ARENA);
  return arena == buildings.end() ? 0 : arena->second->Level();
}

void TournamentsModel::SetStateInfo(const ProtoStateChangedEvt& message) {
  if (const auto tournament = TournamentByType(message.tnm_type())) {
    TournamentInfo& info = *tournament->Info;
    *info.mutable_state_info() = message.state_info();
    // Reads the state just copied, so the copy has to come first. When stakes are collected, the
    // own stake starts empty and the minimum starts from the table's start bet.
    if (info.state_info().current_state() == COLLECT_BETS) {
      info.mutable_current_bet()->Clear();
      *info.mutable_minimal_bet() = tournament->Dic->start_bet();
    }
  }
  // Stands outside the lookup above, so the status follows the message even if the tournament
  // isn't in the list.
  if (message.tnm_type() == CurrentTournamentType) {
    PlayerStatus = message.state_info().my_status();
  }
}

void TournamentsModel::UpdateOwnStatus(TournamentInfo& info) {
  if (info.state_info().current_state() == COLLECT_BETS) {
    info.mutable_state_info()->set_my_status(StatusByStake(info));
  }
}

// The result points into `state` and must not be used after that is changed or destroyed.
const Fighter* TournamentsModel::FindOwn(const StateInfo& state) const {
  const uint64_t userId = User()->UserId();
  const auto own = std::ranges::find_if(
      state.fighters(), [&](const Fighter& fighter) { return fighter.user_info().user_id() == userId; });
  return own == state.fighters().end() ? nullptr : &*own;
}

void TournamentsModel::PopulateHistory(Shared<TournamentHistory> history, uint32_t typeId) {
  _history = std::move(history);
  _historyTournamentTypeId = typeId;
}

std::string TournamentsModel::GetPlayerStatusLocalization(uint32_t typeId) const {
  const auto tournament = TournamentByType(typeId);
  // A tournament that isn't listed counts as NOBODY. The server's my_status plays no part here.
  switch (tournament ? StatusByStake(*tournament->Info) : NOBODY) {
    case GLADIATOR:
      return GameLocalization::GetValue("TOURNAMENTS/GLADIATOR");
    case VIEWER:
      return GameLocalization::GetValue("TOURNAMENTS/VIEWER");
    default:
      return GameLocalization::GetValue("TOURNAMENTS/NOBODY");
  }
}

std::string TournamentsModel::GetCurrentRoundLocalization(uint32_t round) {
  return RoundText(round, LOCALIZATION_GLADIATORS_TOURNAMENT, "TOURNAMENTS/TOURNAMENT_ROUND");
}
