/*
 * Ties one colossus to the season, loads the rating of clans for him and starts fights with him.
 * HandleRun first listens for clan news and then asks for the rating and the party; the rating
 * arrives later, goes into the model and is then announced. The selected party lives in the
 * season's model, which others share, so dropping it here is announced through the season's events
 * and not through this controller's own.
 */
#include "competition/season/ColossusInfo.h"

#include <algorithm>

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "net/services/ClansService.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModColossus.pb.h"
#include "session/season/WorldAxisController.h"

using protocol::colossus::ProtoGetColossusRatingAns;

namespace {

/// The season's own record, which follows the schedule, if it has one.
Ref<ColossusBattleData> Find(const WorldAxisModel& season, const Ref<ColossusBattleData>& battle) {
  // Matched by id and not by pointer, since the battle handed in may be another record of the same
  // colossus. Without a match that record is kept.
  const auto found =
      std::ranges::find(season.ColossusBattles, battle->ColossusId(), &ColossusBattleData::ColossusId);
  return found == season.ColossusBattles.end() ? battle : *found;
}

}  // namespace

// The order of the fields matters: the base reads season before it is moved from, then _season is
// filled, and Find can use it because _battle is declared after it.
ColossusInfoModel::ColossusInfoModel(Ref<WorldAxisModel> season, const Ref<ColossusBattleData>& battle)
    : AbstractModel(season->User()), _season(std::move(season)), _battle(Find(*_season, battle)) {}
ColossusInfoModel::~ColossusInfoModel() = default;

bool ColossusInfoModel::IsMyColossus() const {
  // A battle without clan data has no holder, and the test comes first because ClanId is read
  // through that data.
  return _battle->ClanData() && _battle->ClanData()->ClanId() == User()->ClanId();
}

protocol::ResourceSet ColossusInfoModel::FightPrice() const {
  return IsMyColossus() ? _season->DefencePrice() : _season->AttackPrice();
}

ColossusInfoController::ColossusInfoController(Ref<ColossusInfoModel> model, Ref<ColossusInfoEvents> events,
                                               Ref<WorldAxisController> season,
                                               Ref<WorldAxisEvents> seasonEvents)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()),
      _season(std::move(season)),
      _seasonEvents(std::move(seasonEvents)) {}
ColossusInfoController::~ColossusInfoController() = default;

void ColossusInfoController::HandleRun() {
  const auto clans = ServiceFactory::GetService<ClansService>();
  Listen(clans, &ClansService::UserLeftClanEvent, {this, &ColossusInfoController::HandleUserLeftClan});
  Listen(clans, &ClansService::ClanUnregisteredEvent, {this, &ColossusInfoController::ForgetParty});
  RequestAll();
}

void ColossusInfoController::RequestAll() {
  AddRequestToken(_service->GetColossusRating(Model()->Battle()->ColossusId()))
      ->AddResultHandler({this, &ColossusInfoController::HandleRating});
  _season->GetPartyInfo();
}

void ColossusInfoController::HandleRating(AnswerToken<ProtoGetColossusRatingAns>& token) {
  const auto model = Model();
  // Replaced whole, and before the event, because listeners take the rating from the model.
  model->Rating = ReadColossusRating(*token.Result(), *model->User(), model->Season()->Dict());
  Events()->ColossusRatingRequestedEvent();
}

void ColossusInfoController::HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news) {
  // His clan's window may have closed this one by now.
  if (news->user_id() == _season->Model()->User()->UserId()) {
    ForgetParty();
  }
}

void ColossusInfoController::ForgetParty() {
  // Cleared before the event, as listeners read SelectedParty again to redraw.
  _season->Model()->SelectedParty = {};
  _seasonEvents->PartyChangedEvent();
}

bool ColossusInfoController::TryRunCombat() {
  const auto& launcher = Model()->Season()->CombatLauncher();
  // False without a launcher; otherwise the launcher's own answer is passed on.
  return launcher && launcher->TryRun(Model()->Battle()->ColossusDic());
}
