/*
 * Gives the rest of the game its access to the clan's wars: the war under way, prices, and the
 * dialog that declares a new one. Start builds model, events and controller on top of
 * ClansManager's model; if that is lacking, the feature stays unbuilt and the manager still
 * reports ready. Declaring war runs from a check of the season through a confirmation to the
 * controller.
 */
#include "clans/wars/ClanWarsManager.h"

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/text/Format.h"
#include "framework/app/GameManagers.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/managers/ClansManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;
using protocol::ResourceSet;

namespace {

// Registers the manager during static initialization; the constant exists only to have that call
// run.
const bool IS_KNOWN = GameManagers::Add<IClanWars, ClanWarsManager>("ClanWarsManager");

}  // namespace

void ClanWarsManager::Start() {
  const auto clans = Game()->Get<ClansManager>();
  // Reporting ready at once keeps a game without clan data from waiting for an InitEvent that
  // wouldn't come.
  if (!clans || !clans->Model()) {
    ReportReady();
    return;
  }
  _feature.Build(
      Make<ClanWarsModel>(Game()->Get<UserManager>()->User(), Game()->Get<IDictProvider>(), clans->Model()),
      clans);
  // Has to precede Run, so that an InitEvent raised while Run is still at work counts as well.
  ReadyAt(_feature.Events, &ClanWarsEvents::InitEvent);
  _feature.Controller->Run();
}

// May be asked before the feature is built, hence the check; WarsDisabled and the price methods do
// without it and need the model.
Shared<ClanWarsManager::ActiveWar> ClanWarsManager::TryGetActiveWar() const {
  return Model() ? Model()->TryGetActiveWar() : Shared<ActiveWar>();
}
void ClanWarsManager::RequestUpdateActiveWar() {
  if (Controller()) {
    Controller()->RequestUpdateActiveWar();
  }
}

bool ClanWarsManager::WarsDisabled() const {
  return DictExt::GetBoolParameter(Model()->Dict(), "wars_disabled");
}

ResourceSet ClanWarsManager::GetPayOffCost() const {
  const auto war = Model()->WarInfo();
  return war ? war->payoff_cost() : ResourceSet();
}

ResourceSet ClanWarsManager::GetGolemRestorePriceByLevel(uint32_t level, float secondsLeft) const {
  const auto row = DictExt::GetClanBuildingLevel(Model()->Dict(), protocol::consts::BUILDING_GOLEM, level);
  // A row with a restoration time of 0 is turned away too, since the time is the divisor below.
  if (!row || !row->war_restoration_time()) {
    return {};
  }
  ResourceSet price = row->war_restoration_cost();
  // The table's time is in milliseconds, secondsLeft in seconds. With a time of 3600000 and 900
  // seconds left the factor is 900 / 3600 = 0.25, so a cost of 10 becomes 2.5 and is rounded up to
  // 3.
  ResourceSetExt::Multiply(price, secondsLeft / (row->war_restoration_time() / 1000.0));
  return ResourceSetExt::Ceil(price);
}

void ClanWarsManager::ShowDeclareWarDialogWindow(uint64_t clanId, const ResourceSet& cost,
                                                 int32_t ratingPoints, const std::string& clanName) {
  // Between seasons there is no countdown, and one that has run out counts the same. The player
  // then gets a notice instead of the question, and nothing is sent.
  const auto& season = Model()->CurrentSeasonBacktime();
  if (!season || season->Backtime() <= 0) {
    DialogWindow::Show(GetValue("CLANS/CLAN_WARS/TRUCE_SEASON_END"),
                       GetValue("CLANS/CLAN_WARS/ERRORS/OFF_SEASON_NOW"));
    return;
  }
  // The league's row may be empty; the reward then names no resources but still the rating points.
  const auto league = Model()->CurrenSeasonLeagueDic();
  const std::string reward =
      Compose("{0}<br>{1}: +{2}",
              {ResourceSetExt::ToLocaleString(league ? league->war_contribution_amount() : ResourceSet()),
               GetValue("BOSS/RATING_STATE"), ratingPoints});
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CLANS/CLAN_WARS/CONFIRM_DECLARE_WAR_TITLE");
  args->Description =
      StringExt::Replacer(GetValue("CLANS/CLAN_WARS/CONFIRM_DECLARE_WAR_DESCRIPTION"),
                          {{"cost", ResourceSetExt::ToLocaleString(cost)}, {"reward", reward}});
  args->Buttons = {{.Label = GetValue("BOSS/ATTACK"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = {this, &ClanWarsManager::DeclareWar, clanId,
                                       Money::FromResourceSet(cost), clanName}},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

// The button can be pressed long after the dialog was opened, so the controller is checked again
// here.
void ClanWarsManager::DeclareWar(uint64_t clanId, const Money& cost, const std::string& clanName) {
  if (Controller()) {
    Controller()->DeclareWar(clanId, ResourceSet(cost), clanName);
  }
}

void ClanWarsManager::ShowDeclareWarDialogWindow(
    const protocol::clanWar::ProtoGetWarsHistoryAns_WarHistoryRecord& war) {
  ShowDeclareWarDialogWindow(war.opponent_clan_id(), war.war_declaration_cost(), war.war_win_rating_delta(),
                             war.opponent_clan_name());
}
