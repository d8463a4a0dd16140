/*
 * Holds what the server has told about quick tournaments in the form in which the windows read it:
 * the sorted list, the player's record and the values derived from that. The list has to be filled
 * before a record is set, since the current kind is looked up in it.
 */
#include "competition/tournaments/BlitzTournamentModel.h"

#include <algorithm>

#include "competition/tournaments/RoundText.h"
#include "data/player/UserData.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModBlitzTournament.pb.h"

using namespace protocol::blitz_tournaments;

namespace {

constexpr const char* LOCALIZATION_BLITZ_TOURNAMENT = "BLITZ/BLITZ_TOURNAMENT";
constexpr const char* LOCALIZATION_TOURNAMENT_ROUND = "BLITZ/TOURNAMENT_ROUND";

}  // namespace

BlitzTournamentModel::BlitzTournamentModel(Ref<UserData> user)
    : AbstractModel(std::move(user)),
      TabBarData{Make<TabBarItemData<>>(GameLocalization::GetValue(LOCALIZATION_BLITZ_TOURNAMENT))} {}
BlitzTournamentModel::~BlitzTournamentModel() = default;

void BlitzTournamentModel::PopulateTournaments(const ProtoGetTournamentListAns& answer, const Dicts& dicts) {
  BlitzTournaments.clear();
  for (const auto& item : answer.tournaments()) {
    // An entry from which no data can be made is left out.
    if (const auto tournament = BlitzTournamentData::Create(item, dicts)) {
      BlitzTournaments.push_back(tournament);
    }
  }
  // Equal orders keep the server's sequence: 2, 1, 2 becomes 1, then the first 2, then the second.
  std::ranges::stable_sort(BlitzTournaments, {},
                           [](const auto& tournament) { return tournament->Dic->sort_order(); });
}

void BlitzTournamentModel::SetTournamentInfo(Shared<Info> info) {
  _info = std::move(info);
  TournamentState = _info ? _info->current_state() : UNKNOWN_TOURNAMENT_STATE;
  InQueue = _info && _info->user_state() == Info::IN_QUEUE;
  // State and queue flag are reset by now, but the current kind stays, so a result page can still
  // show its title and rewards.
  if (!_info) {
    return;
  }
  SetBackTime(_info->next_state_time());
  const uint32_t typeId = _info->type_id();
  // Type 0 or the same type keeps the kind. After type 3, a 0 leaves 3 in place, while a 5 that
  // the list lacks leaves none.
  if (typeId != 0 && (!_currentTournament || _currentTournament->TypeId() != typeId)) {
    const auto found = std::ranges::find(BlitzTournaments, typeId, &BlitzTournamentData::TypeId);
    _currentTournament = found == BlitzTournaments.end() ? Ref<BlitzTournamentData>() : *found;
  }
}

void BlitzTournamentModel::SetBackTime(uint32_t milliseconds) {
  // Converted before the division, so fractions survive: 2500 gives 2.5 seconds. Each call makes a
  // new object, and whoever holds the old one has to fetch it again.
  _nextStateBackTime = Make<BackTime>(static_cast<float>(milliseconds) / 1000);
}

std::string BlitzTournamentModel::GetCurrentRoundLocalization(uint32_t currentRound) {
  return RoundText(currentRound, LOCALIZATION_BLITZ_TOURNAMENT, LOCALIZATION_TOURNAMENT_ROUND);
}
