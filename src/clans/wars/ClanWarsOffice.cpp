/*
 * Supplies the clan office with lists of clans to fight, the leagues to filter by, and the shares
 * of the season's bank. A question about clans goes out page by page: the controller remembers it,
 * the model holds only the last page, and events tell whether that page starts a list or continues
 * it. Each first question and each switch to the own war raises a counter, and answers carrying an
 * older number are dropped. The own war is shown through the same list and event as the clans.
 */
#include "clans/wars/ClanWarsOffice.h"

#include <algorithm>

#include "clans/office/ClanOfficeData.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/users/ClanInfoExt.h"
#include "net/services/ClanWarsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModRating.pb.h"

using GameLocalization::GetValue;
using protocol::clanWar::ProtoGetSeasonBankDistributionAns;
using protocol::clanWar::ProtoRequestClanPolicyAns;
using protocol::clanWar::ProtoRequestClanPolicyCmd;

ClanWarsOfficeModel::ClanWarsOfficeModel(Ref<UserData> user, Ref<::ClanWarsModel> wars)
    : AbstractModel(std::move(user)), _wars(std::move(wars)) {
  if (const auto honor = DictExt::GetClanRatingKindDic(Dict(), protocol::rating::HONOR)) {
    _honorAssetId = ClanRatingKindDicExt::GetIcon32AssetId(*honor);
  }
  std::vector<Row<protocol::dic::ClanLeagueDic>> leagues;
  for (const auto& league : Dict()->clan_leagues()) {
    leagues.push_back(PartOf(Dict(), league));
  }
  // Puts the leagues in order of their ids, whatever their order in the table; the filter entries
  // built below follow it.
  std::ranges::stable_sort(leagues, {}, [](const auto& league) { return league->league_id(); });
  for (const auto& league : leagues) {
    _subRatingsData.push_back({.IconAssetId = ClanLeagueDicExt::GetIconAssetId(*league),
                               .Label = ClanLeagueDicExt::GetTitle(*league),
                               .Data = league});
  }
}
ClanWarsOfficeModel::~ClanWarsOfficeModel() = default;

std::vector<FilterListElement::FilterData> ClanWarsOfficeModel::GetFilterDatas() {
  return {{.Title = GetValue("CLANS/CLAN_WARS/ALL_CLANS"), .Data = ClanPolicyFilter::ALL},
          {.Title = GetValue("CLANS/CLAN_WARS/CLAN_WARS"), .Data = ClanPolicyFilter::CLAN_WARS},
          {.Title = GetValue("CLANS/CLAN_WARS/CAN_ATTACK"), .Data = ClanPolicyFilter::CAN_ATTACK}};
}

// Replaces the last page instead of adding to it, since the views append pages themselves and
// RequestPolitics continues from its last row. The clan record and price handed to each row share
// ownership of the answer, so they outlive the token that brought it.
void ClanWarsOfficeModel::AddClansList(const Shared<ProtoRequestClanPolicyAns>& answer) {
  _lastPage.clear();
  for (const auto& clan : ShareRecords(answer, *answer->mutable_clans_list())) {
    const auto row = Make<ClanPolicyListElementArgs>();
    row->ClanData =
        world::ClanData::Create(Shared<protocol::ClanInfo>(clan, clan->mutable_clan_info()), Dict());
    row->Position = static_cast<int32_t>(clan->clan_info().league_info().place_number());
    row->ExtraClanInfo = std::make_shared<ClanPolicy>(
        ClanPolicy{.AttackPrice = Shared<protocol::ResourceSet>(clan, clan->mutable_war_declaration_cost()),
                   .WarDeclarationError = clan->war_declaration_error(),
                   .WarWinRatingDelta = clan->war_win_rating_delta()});
    _lastPage.push_back(row);
  }
}

// Wraps the enemy in an answer made up here, so that its row is built exactly like those from the
// server. Without a war the list is empty.
void ClanWarsOfficeModel::CreateWarsList() {
  const auto list = std::make_shared<ProtoRequestClanPolicyAns>();
  if (const auto enemy = _wars->EnemyClan()) {
    *list->add_clans_list()->mutable_clan_info() = *enemy;
  }
  AddClansList(list);
  for (const auto& clan : _lastPage) {
    // AddClansList has given the row a price, although an empty one, because mutable access
    // creates the field. Null marks that there is nothing to pay for a war already under way.
    clan->ExtraClanInfo->AttackPrice = nullptr;
  }
}

// The reference to a found share holds only until the next SetBankDistribution, which empties the
// map; copy it to keep it. An unknown pair yields the shared empty message, which stays valid.
const protocol::ResourceSet& ClanWarsOfficeModel::GetBankDistribution(uint32_t leagueId,
                                                                      uint32_t lowerBound) const {
  const auto found = _banks.find({leagueId, lowerBound});
  return found == _banks.end() ? protocol::ResourceSet::default_instance() : found->second;
}

void ClanWarsOfficeModel::SetBankDistribution(const ProtoGetSeasonBankDistributionAns& answer) {
  _banks.clear();
  for (const auto& bank : answer.bank_distribution()) {
    // A share is found by its exact lower bound, not by a place within the range: if one is stored
    // for league 2 from place 4, asking for place 5 finds nothing. A repeated pair overwrites the
    // earlier one.
    _banks[{bank.league_id(), bank.lower_place_bound()}] = bank.bank_part();
  }
}

ClanWarsOfficeController::ClanWarsOfficeController(Ref<ClanWarsOfficeModel> model,
                                                   Ref<ClanWarsOfficeEvents> events,
                                                   Ref<::ClanWarsController> wars,
                                                   Ref<::ClanInfoController> clan)
    : AbstractController(std::move(model), std::move(events)),
      _wars(std::move(wars)),
      _clan(std::move(clan)),
      _service(ServiceFactory::GetService<ClanWarsService>()) {}
ClanWarsOfficeController::~ClanWarsOfficeController() = default;

void ClanWarsOfficeController::HandleRun() {
  // Listening comes before the check, and the check covers a clan controller that was ready
  // earlier and whose event has already passed.
  Listen(_clan->Events(), &ClanInfoEvents::InitEvent, {this, &ClanWarsOfficeController::HandleClanTold});
  if (_clan->IsInit()) {
    HandleClanTold();
  }
}

void ClanWarsOfficeController::HandleClanTold() {
  // The clan's data must be in the model before InitEvent, as listeners may read it right away.
  Model()->ClanData = _clan->Model()->ClanOfficeData()->ClanData;
  SetIsInit(true);
  Events()->InitEvent();
}

void ClanWarsOfficeController::HandleLoggedInAgain() {
  if (_question) {
    // Asks for the first page again, as the list starts over. The copy keeps the argument apart
    // from _question, which is assigned from it. After ShowWars there is no question, and only the
    // bank is requested.
    RequestFirstPolitics(Question(*_question));
  }
  GetSeasonBankDistribution();
}

// Politics

ProtoRequestClanPolicyCmd ClanWarsOfficeController::Ask() const {
  // Needs _question to be set. CAN_ATTACK sets only the first flag and CLAN_WARS only the second;
  // ALL leaves both false.
  ProtoRequestClanPolicyCmd request;
  request.set_league_id(_question->LeagueId);
  request.set_title(_question->Title);
  request.set_ready_for_war_only(_question->Filter == ClanPolicyFilter::CAN_ATTACK);
  request.set_blitz_war_only(_question->Filter == ClanPolicyFilter::CLAN_WARS);
  request.set_lines_count(LINES_COUNT);
  return request;
}

void ClanWarsOfficeController::RequestFirstPolitics(const Question& question) {
  _question = question;
  // The raised number travels with the handler. If question 3 is still open when 4 is asked, the
  // answer to 3 arrives with 3, differs from 4 and is ignored.
  AddRequestToken(_service->RequestPolitics(Ask()))
      ->AddResultHandler({this, &ClanWarsOfficeController::HandleFirstPolitics, ++_questions});
}

void ClanWarsOfficeController::HandleFirstPolitics(AnswerToken<ProtoRequestClanPolicyAns>& token,
                                                   int question) {
  if (question == _questions) {
    Model()->AddClansList(token.Result());
    Events()->FirstPoliticsRequestedEvent();
  }
}

void ClanWarsOfficeController::RequestPolitics() {
  // An empty last page means that the list has ended or not yet begun, and there is no row to
  // continue from.
  if (!_question || Model()->LastPage().empty()) {
    return;
  }
  // The last clan shown marks where the next page starts, by its id and its honour rating
  // together.
  const auto& last = *Model()->LastPage().back()->ClanData->ClanInfo();
  auto request = Ask();
  request.set_blitz_war_only(false);
  request.set_previous_clan_id(last.clan_id());
  request.set_previous_honor_rating(ClanInfoExt::GetHonorRating(last));
  // Passes the number without raising it, because a further page belongs to the same question; a
  // new first question makes it stale.
  AddRequestToken(_service->RequestPolitics(request))
      ->AddResultHandler({this, &ClanWarsOfficeController::HandlePolitics, _questions});
}

// The check also protects the cursor: a late page of an old question would replace the last page,
// and the next request would continue from the wrong clan.
void ClanWarsOfficeController::HandlePolitics(AnswerToken<ProtoRequestClanPolicyAns>& token, int question) {
  if (question == _questions) {
    Model()->AddClansList(token.Result());
    Events()->PoliticsAddedEvent();
  }
}

void ClanWarsOfficeController::ShowWars() {
  // Forgetting the question stops further pages and the repeat after a new login; raising the
  // number drops answers still on their way, which would otherwise overwrite the own war.
  _question.reset();
  ++_questions;
  Model()->CreateWarsList();
  Events()->FirstPoliticsRequestedEvent();
}

// The season

void ClanWarsOfficeController::GetSeasonBankDistribution() {
  // Carries no question number, because the shares don't depend on the filter; each answer
  // replaces the whole table.
  AddRequestToken(_service->GetSeasonBankDistribution())
      ->AddResultHandler({this, &ClanWarsOfficeController::HandleBank});
}
void ClanWarsOfficeController::HandleBank(AnswerToken<ProtoGetSeasonBankDistributionAns>& token) {
  Model()->SetBankDistribution(*token.Result());
  Events()->BankDistributionChangedEvent();
}
