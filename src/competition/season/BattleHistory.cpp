/*
 * Reads the battle history page by page and loads the fighters of a single battle on demand. The
 * controller sends the requests and notes which page and battle it still waits for; answers that
 * no longer fit are dropped. The others go into the model first and are then announced by an
 * event, so listeners find the new data in place. Page 0 begins the list anew, later pages extend
 * it.
 */
#include "competition/season/BattleHistory.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/managers/ClansManager.h"
#include "ui/toasts/ToastController.h"

using namespace protocol::colossus;
using protocol::dic::ColossusRatingDic;

namespace {

// Built once per model and shared by its battles through one pointer.
auto VisibleScores(const Dicts& dicts) {
  std::vector<Row<ColossusRatingDic>> rows;
  for (const auto& row : dicts->colossus_battle_history_scores()) {
    if (row.visible()) {
      rows.push_back(PartOf(dicts, row));
    }
  }
  return std::make_shared<const std::vector<Row<ColossusRatingDic>>>(std::move(rows));
}

std::string CultOf(const protocol::ClanShortInfo& clan) {
  return Game::Instance()->Get<ClansManager>()->GetClanCultAssetId(clan.clan_cult_id(), clan.clan_flags());
}

}  // namespace

BattleHistoryListElementArgs::Outcome BattleHistoryListElementArgs::GetOutcome() const {
  const uint64_t own = User->ClanId();
  // Ids that aren't set read as 0, so without this check a player without a clan could match a
  // battle with a side left empty.
  if (!own) {
    return Outcome::NEUTRAL;
  }
  return own == Battle->clan_winner().clan_info().clan_id()  ? Outcome::WIN
         : own == Battle->clan_loser().clan_info().clan_id() ? Outcome::LOSE
                                                             : Outcome::NEUTRAL;
}

// _dicts is declared before _validRatings and so is initialised first, which VisibleScores relies
// on.
HistoryModel::HistoryModel(Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _dicts(Game::Instance()->Get<IDictProvider>()->D()),
      _validRatings(VisibleScores(_dicts)) {}
HistoryModel::~HistoryModel() = default;

// Has no entry for all colossi; GetFirstHistory takes 0 for that.
std::vector<FilterListElement::FilterData> HistoryModel::ColossusFilters() const {
  std::vector<FilterListElement::FilterData> filters;
  for (const auto& row : _dicts->colossus()) {
    filters.push_back({.Title = ColossusDicExt::GetTitle(row),
                       .Data = row.colossus_id(),
                       .AssetId = ColossusDicExt::GetIconFilter(row)});
  }
  return filters;
}

void HistoryModel::CreateBattlesList(const Shared<ProtoGetColossusBattlesAns>& answer) {
  _battles.clear();
  AddBattles(answer);
}

void HistoryModel::AddBattles(const Shared<ProtoGetColossusBattlesAns>& answer) {
  // Holds just this answer's battles, so a view can append them without rebuilding the rest.
  _lastRequestedBattles.clear();
  for (const auto& battle : ShareRecords(answer, *answer->mutable_battle_list())) {
    const auto args = Make<BattleHistoryListElementArgs>();
    args->ColossusDic = DictExt::GetColossusDic(_dicts, battle->colossus_id());
    // A battle whose colossus isn't in the tables is left out: ten records with one unknown add
    // nine.
    if (!args->ColossusDic) {
      Debug::LogWarning("HistoryModel: a battle for the unknown colossus {0}", battle->colossus_id());
      continue;
    }
    args->Battle = battle;
    args->WinnerClanCultAssetId = CultOf(battle->clan_winner().clan_info());
    args->LoserClanCultAssetId = CultOf(battle->clan_loser().clan_info());
    args->ValidRatings = _validRatings;
    args->User = User();
    _lastRequestedBattles.push_back(args);
  }
  _battles.insert(_battles.end(), _lastRequestedBattles.begin(), _lastRequestedBattles.end());
  // Taken even if every battle was skipped, so reading can go on behind such a page.
  _nextPageNumber = answer->next_page_number();
}

void HistoryModel::PopulateParticipants(const Shared<ProtoGetColossusBattleInfoAns>& answer,
                                        const Ref<BattleHistoryListElementArgs>& battle) {
  // Replaces the whole record, which also empties both squads of the battle opened before.
  _currentBattleInfo = {.Battle = battle, .MaxPlayers = _dicts->colossus_slots_info_size()};
  for (const auto& fighter : ShareRecords(answer, *answer->mutable_participants())) {
    const auto doll = DictExt::GetDollInfoDic(_dicts, fighter->doll_id());
    // A killer id other than 0 means dead; an unknown doll gives stone type 0.
    Participant participant{fighter, fighter->killer_id() != 0,
                            static_cast<protocol::combat::StonesTypes>(doll ? doll->stone_id() : 0)};
    // Fighters of neither clan are left out of both squads.
    if (fighter->clan_id() == battle->Battle->clan_winner().clan_info().clan_id()) {
      _currentBattleInfo.WinSquad.push_back(std::move(participant));
    } else if (fighter->clan_id() == battle->Battle->clan_loser().clan_info().clan_id()) {
      _currentBattleInfo.LoseSquad.push_back(std::move(participant));
    }
  }
}

HistoryController::HistoryController(Ref<HistoryModel> model, Ref<HistoryEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()) {}
HistoryController::~HistoryController() = default;

// Sends again what is still unanswered. A page and a battle may both be under way, so they are
// checked separately.
void HistoryController::HandleLoggedInAgain() {
  if (_isAwaiting) {
    Request(_page);
  }
  if (_opened) {
    GetBattleInfo(_opened);
  }
}

void HistoryController::GetFirstHistory(uint32_t colossusId, bool clanBattles) {
  Request({0, colossusId, clanBattles});
}
void HistoryController::GetHistory() {
  // Behind the first page of another list comes none of the old one's.
  if (!_isAwaiting) {
    Request({Model()->NextPageNumber(), _page.ColossusId, _page.ClanBattles});
  }
}

void HistoryController::Request(const Page& page) {
  // Noted before sending, as HandleBattles compares the answer's page with it.
  _page = page;
  _isAwaiting = true;
  AddRequestToken(_service->GetColossusBattles(page.Number, page.ColossusId, page.ClanBattles))
      ->AddResultHandler({this, &HistoryController::HandleBattles, page});
}

void HistoryController::HandleBattles(AnswerToken<ProtoGetColossusBattlesAns>& token, const Page& page) {
  if (!_isAwaiting || page != _page) {
    // Another list has been chosen meanwhile.
    return;
  }
  // A page asked for twice, as after a new login, is taken once: the first answer clears the flag
  // and the second stops above.
  _isAwaiting = false;
  if (page.Number == 0) {
    Model()->CreateBattlesList(token.Result());
    Events()->FirstHistoryRequestedEvent();
  } else {
    Model()->AddBattles(token.Result());
    Events()->HistoryRequestedEvent();
  }
}

void HistoryController::GetBattleInfo(const Ref<BattleHistoryListElementArgs>& battle) {
  // Opening another battle replaces this, and the earlier answer is then ignored.
  _opened = battle;
  AddRequestToken(_service->GetColossusBattleInfo(battle->Battle->battle_id()))
      ->AddResultHandler({this, &HistoryController::HandleBattleInfo, battle});
}

void HistoryController::HandleBattleInfo(AnswerToken<ProtoGetColossusBattleInfoAns>& token,
                                         const Ref<BattleHistoryListElementArgs>& battle) {
  if (_opened != battle) {
    return;
  }
  // Cleared on refusal too, so a later login doesn't ask again.
  _opened = nullptr;
  const auto answer = token.Result();
  // Only negative codes refuse: -3 shows "Error: -3" and leaves the model as it was, while 0 goes
  // on.
  if (answer->error_code() < 0) {
    IApp::Instance().ToastController().Show(ToastTheme::Error,
                                            "Error: " + std::to_string(answer->error_code()));
    Events()->BattleInfoRefusedEvent();
  } else {
    Model()->PopulateParticipants(answer, battle);
    Events()->BattleInfoRequestedEvent();
  }
}
