/*
 * Loads the clan's past wars page by page and keeps them as rows for a list. The controller asks
 * for the wars after the last known id, and the model appends the answer to all rows and keeps it
 * apart as the last page. The id sent with a request is bound to its handler, which uses it to
 * tell a first page from a next one and to drop an answer that comes too late.
 */
#include "clans/wars/ClanWarsHistory.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/Debug.h"
#include "net/services/ClanWarsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanWar.pb.h"

using protocol::clanWar::ProtoGetWarsHistoryAns;

uint32_t ClanWarsHistoryModel::LastWarId() const {
  // Zero stands for an empty list, and as a request it means the first page.
  return _all.empty() ? 0 : _all.back()->WarRecord->war_id();
}

void ClanWarsHistoryModel::AddHistoryList(const Shared<ProtoGetWarsHistoryAns>& answer, bool isFirst) {
  if (isFirst) {
    _all.clear();
  }
  _lastPage.clear();
  const auto clan = User()->ClanData;
  for (const auto& war : ShareRecords(answer, *answer->mutable_wars())) {
    const auto row = Make<ClanWarHistoryListElementArgs>();
    row->MyClanTitle = clan ? clan->ClanInfo()->title() : "";
    row->WarRecord = war;
    // A result that the dictionary doesn't know leaves this field null; the row is still added,
    // with a warning in the log, so its readers have to check it.
    for (const auto& result : Dict->clan_war_results()) {
      if (result.result_id() == war->result()) {
        row->ClanWarResultDic = PartOf(Dict, result);
        break;
      }
    }
    if (!row->ClanWarResultDic) {
      Debug::LogWarning("There is no result {0} of a clan war.", war->result());
    }
    _lastPage.push_back(row);
    // Both lists hold the same row, so a change made through one is seen in the other.
    _all.push_back(row);
  }
}

ClanWarsHistoryController::ClanWarsHistoryController(Ref<ClanWarsHistoryModel> model,
                                                     Ref<ClanWarsHistoryEvents> events,
                                                     Ref<ClanWarsEvents> wars)
    : AbstractController(std::move(model), std::move(events)),
      _wars(std::move(wars)),
      _service(ServiceFactory::GetService<ClanWarsService>()) {}

void ClanWarsHistoryController::HandleRun() {
  Listen(_wars, &ClanWarsEvents::ClanWarDeclaredEvent, {this, &ClanWarsHistoryController::HandleWarDeclared});
}

void ClanWarsHistoryController::RequestFirstWarsHistory() {
  AddRequestToken(_service->GetWarsHistory(LINES_COUNT, 0))
      ->AddResultHandler({this, &ClanWarsHistoryController::HandleHistory, 0u});
}
void ClanWarsHistoryController::RequestWarsHistory() {
  // With nothing loaded this is 0, and the answer is then treated as a first page.
  const uint32_t last = Model()->LastWarId();
  AddRequestToken(_service->GetWarsHistory(LINES_COUNT, last))
      ->AddResultHandler({this, &ClanWarsHistoryController::HandleHistory, last});
}

void ClanWarsHistoryController::HandleHistory(AnswerToken<ProtoGetWarsHistoryAns>& token,
                                              uint32_t previousWarId) {
  if (!previousWarId) {
    Model()->AddHistoryList(token.Result(), true);
    Events()->FirstHistoryRequestedEvent();
  } else if (previousWarId == Model()->LastWarId()) {
    Model()->AddHistoryList(token.Result(), false);
    Events()->HistoryRequestedEvent();
  }
}

void ClanWarsHistoryController::HandleWarDeclared() {
  // Marks the loaded rows on the spot instead of asking for them again: with a war of its own the
  // clan can't declare another. The event follows, so listeners read the new error.
  for (const auto& war : Model()->All()) {
    war->WarRecord->set_war_declaration_error(protocol::clanWar::YOUR_CLAN_IN_WAR);
  }
  Events()->ClanWarDeclaredEvent();
}
