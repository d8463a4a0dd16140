/*
 * Builds the colossus window and keeps it up to date. OnShow creates the models, controllers,
 * window mediator and three tab pages, and runs the info controller last. From then on season,
 * party and clan events lead to ShowStatus and ShowParty, which work out the whole picture from
 * the models again instead of changing parts of it. The rating page redraws itself on its own
 * event, and clicks go to the controller or to the clans manager.
 */
#include "competition/season/ColossusInfoWindow.h"

#include "competition/season/ColossusCombatRewards.h"
#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldAxisManager.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using State = ColossusBattleData::State;

COMPONENT(ColossusDescription);
COMPONENT(ColossusInfoWindow);

namespace {

// The bool is just a means to run the assignment while static objects are initialised; after that,
// SeasonCalls can open the window without its callers knowing this class.
const bool IS_OPENED(SeasonCalls::Get().ShowColossusInfoWindow = [](const Ref<ColossusBattleData>& battle) {
  IApp::Instance().PopupController().Show<ColossusInfoWindow>(Make<ColossusInfoWindowArgs>(battle));
});

/// In the colour of its sign.
std::string GetColoredValue(double value) {
  // So 5 turns green, -5 turns red, and 0 keeps the colour of the text around it.
  const std::string text = ToText(value);
  return value > 0   ? "<color=#49CB4E>" + text + "</color>"
         : value < 0 ? "<color=#FF7A7A>" + text + "</color>"
                     : text;
}

Ref<ClansManager> Clans() { return Game::Instance()->Get<ClansManager>(); }

}  // namespace

// The pages

void ColossusDescription::Init(const protocol::dic::ColossusDic& colossus, const Dicts& dicts) {
  const ColossusCombatRewards rewards(dicts);
  // Puts the coloured number in place of the placeholder called name in the localized text.
  const auto show = [](Text& text, const char* key, const char* name, double value) {
    text.SetText(StringExt::Replacer(GetValue(key), {{name, GetColoredValue(value)}}));
  };
  _title->SetText(ColossusDicExt::GetTitle(colossus));
  _description->SetText(ColossusDicExt::GetDescription(colossus));
  show(*_conquestPoints, "WORLD_AXIS/INFO/CONQUEST_POINTS", "points", rewards.ColossusScore());
  show(*_winColossusShards, "WORLD_AXIS/INFO/COLOSSUS_SHARDS", "amount",
       rewards.GetResources().colossus_fragments());
  // Negated so that what is taken away reads as a loss: 3 becomes -3 and is painted red. The text
  // key is the same as for the gain, so inside the text the number alone tells them apart.
  show(*_loseColossusShards, "WORLD_AXIS/INFO/COLOSSUS_SHARDS", "amount",
       -rewards.CombatWinTakeOff().colossus_fragments());
}

void ColossusDescriptionViewMediator::SetupView(const Ref<ColossusDescription>& view) {
  // Filled once, with nothing to listen to, because it all comes from the dictionaries.
  view->Init(Model()->Colossus(), Model()->Season()->Dict());
}

void ColossusRatingViewMediator::SetupView(const Ref<ClansRanking>& view) {
  Listen(Events(), &ColossusInfoEvents::ColossusRatingRequestedEvent,
         {this, &ColossusRatingViewMediator::ShowRating});
  Listen(view, &ClansRanking::onClick, {this, &ColossusRatingViewMediator::HandleRowClicked});
  // The rating may have come before this page was set up, and its event won't be repeated; so draw
  // what is there now.
  ShowRating();
}

void ColossusRatingViewMediator::ShowRating() {
  const auto& rating = Model()->Rating;
  // There are three cases: no rating yet, which isn't taken for a missing clan; a rating without
  // Own, which means the player has no clan; and a rating with Own.
  View()->ShowNoClan(rating && !rating->Own);
  if (rating) {
    View()->SetRows(rating->Rows);
    // Own is null for a player without a clan, so the row must accept null.
    View()->SetMyRow(rating->Own);
  } else {
    View()->AwaitRows();
  }
}

void ColossusRatingViewMediator::HandleRowClicked(const Ref<ClanInRatingListElementArgs>& row) {
  Clans()->ShowClanInfoPopupWindow(row->ClanData);
}

// The window

void ColossusInfoWindow::OnShow(ColossusInfoWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto season = Game::Instance()->Get<WorldAxisManager>();
  const auto model = Make<ColossusInfoModel>(season->Model(), args.Battle);
  // Own ties the controllers, mediator and pages to the window, which created them.
  const auto controller = Own(Make<ColossusInfoController>(model, Make<ColossusInfoEvents>(),
                                                           season->Controller(), season->Events()));
  // Built on the same info model as the window, so both agree on who holds the colossus.
  const auto treasury = Own(
      Make<ColossusTreasuryController>(Make<ColossusTreasuryModel>(model), Make<ColossusTreasuryEvents>()));
  Own(Make<ColossusInfoViewMediator>(this, model, controller->Events(), controller));
  const auto pages = Own(Make<TabPages>());
  // The ids given here must appear again in the tab list below, since they join a tab to its page.
  pages->Add<ColossusRatingViewMediator>(ColossusInfoWindowArgs::RATING, _ratingTable, controller);
  pages->Add<ColossusDescriptionViewMediator>(ColossusInfoWindowArgs::DESCRIPTION, _colossusDescription,
                                              controller);
  pages->Add<ColossusTreasuryViewMediator>(ColossusInfoWindowArgs::TREASURY, _treasuryTab, treasury);
  pages->Init(
      _tabBar,
      {Make<TabBarItemData<>>(GetValue("WORLD_AXIS/INFO/COLOSSUS_RATING"), ColossusInfoWindowArgs::RATING),
       Make<TabBarItemData<>>(GetValue("WORLD_AXIS/INFO/COLOSSUS_DESCRIPTION"),
                              ColossusInfoWindowArgs::DESCRIPTION),
       Make<TabBarItemData<>>(GetValue("WORLD_AXIS/INFO/TREASURY"), ColossusInfoWindowArgs::TREASURY)},
      args.TabToOpen);
  // Last, when the mediator and the pages have been made, so that its requests and events find
  // them in place.
  controller->Run();
}

void ColossusInfoWindow::Init(const protocol::dic::ColossusDic& colossus) {
  _title->SetText(ColossusDicExt::GetTitle(colossus));
  _bigAvatar->SetAssetId(ColossusDicExt::GetIcon1024(colossus));
}

void ColossusInfoWindow::ShowStatus(const ColossusBattleData& battle) {
  // Without a valid battle the timer is hidden and the status becomes the text for a neutral
  // colossus.
  _backtimeView->GetObject().SetActive(battle.IsValid());
  _backtimeView->SetBackTime(battle.Backtime());
  _battleStatus->SetText(battle.IsValid() ? battle.BattleStatusLabel()
                                          : GetValue("WORLD_AXIS/ISLE/NEUTRAL_COLOSSUS_TOOLTIP"));
}

void ColossusInfoWindow::ShowAction(Action action) {
  // All three buttons are compared with the same action, so at most one is visible, and NONE hides
  // them all.
  _createClanButton->GetObject().SetActive(action == Action::CREATE_CLAN);
  _joinSquadButton->GetObject().SetActive(action == Action::JOIN_SQUAD);
  _attackButton->GetObject().SetActive(action == Action::ATTACK);
}

void ColossusInfoWindow::ShowSquad(const std::string& squad, const std::string& dollClass) {
  _partyRow->SetText(squad);
  _classRow->SetText(dollClass);
  // Both rows depend on the squad alone: a squad whose player has no class yet still shows the
  // class row.
  _partyRow->GetObject().SetActive(!squad.empty());
  _classRow->GetObject().SetActive(!squad.empty());
}

// What the player can do

void ColossusInfoViewMediator::SetupView(const Ref<ColossusInfoWindow>& view) {
  using Mediator = ColossusInfoViewMediator;
  // The season's events, not the window's own: schedule and party change there, possibly through
  // other windows.
  const auto& season = Controller()->SeasonEvents();
  Listen(season, &WorldAxisEvents::ScheduleChangedEvent, {this, &Mediator::HandleScheduleChanged});
  Listen(season, &WorldAxisEvents::PartyChangedEvent, {this, &Mediator::ShowParty});
  Listen(Clans()->Events(), &ClansEvents::UserClanStatusChangedEvent, {this, &Mediator::ShowParty});
  Listen(view->AttackButton(), &Button::ClickedEvent, {this, &Mediator::Attack});
  Listen(view->JoinSquadButton(), &Button::ClickedEvent,
         {this, &Mediator::OpenClan, ClansManager::Tab::SQUAD});
  Listen(view->SquadButton(), &IndexButtonBasic::ClickEvent,
         {this, &Mediator::OpenClan, ClansManager::Tab::SQUAD});
  Listen(view->ClassButton(), &IndexButtonBasic::ClickEvent,
         {this, &Mediator::OpenClan, ClansManager::Tab::CLASS});
  Listen(view->CreateClanButton(), &Button::ClickedEvent, {Clans(), &ClansManager::ShowClanOfficeWindow});
  view->Init(Model()->Colossus());
  // Draws the first state by the same path as later changes, without waiting for an event.
  HandleScheduleChanged();
}

void ColossusInfoViewMediator::HandleScheduleChanged() {
  View()->ShowStatus(*Model()->Battle());
  // The schedule also decides who holds the colossus and whether there is a battle, so price,
  // label and button have to follow it.
  ShowParty();
}

void ColossusInfoViewMediator::ShowParty() {
  using Action = ColossusInfoWindow::Action;
  const auto& season = Model()->Season();
  const auto& party = season->SelectedParty;
  // The conditions are asked in this order: without a clan the player is offered to create one,
  // even if a party is still selected; with a clan but no party, to join a squad; with both, to
  // attack, provided the battle's state is known.
  const bool hasClan = static_cast<bool>(Model()->User()->ClanData);
  const bool isBattle = Model()->Battle()->ColossusState() != State::UNKNOWN_STATE;
  // Price and label both rest on IsMyColossus, so the holder sees the defence price beside the
  // word for defence. They are set even while the button is hidden.
  View()->AttackButton().Price().Init(Clans()->Payer(), Money::FromResourceSet(Model()->FightPrice()));
  View()->SetAttackLabel(
      GetValue(Model()->IsMyColossus() ? "WORLD_AXIS/SCHEDULE/DEFENCE" : "WORLD_AXIS/SCHEDULE/ATTACK"));
  View()->ShowAction(!hasClan   ? Action::CREATE_CLAN
                     : !party   ? Action::JOIN_SQUAD
                     : isBattle ? Action::ATTACK
                                : Action::NONE);
  if (!hasClan || !party) {
    // Empty texts hide both rows, which may still show a party the player has since lost.
    View()->ShowSquad("", "");
    return;
  }
  const auto& doll = season->SelectedDoll;
  View()->ShowSquad(StringExt::Replacer(GetValue("WORLD_AXIS/INFO/YOUR_SQUAD"),
                                        {{"squad", PartyInfoDicExt::GetTitle(*party)}}),
                    StringExt::Replacer(GetValue("WORLD_AXIS/INFO/YOUR_CLASS"),
                                        {{"class", doll ? DollInfoDicExt::GetTitle(*doll) : ""}}));
}

// The result is dropped; the window does nothing more whether or not the fight starts.
void ColossusInfoViewMediator::Attack() { Controller()->TryRunCombat(); }

void ColossusInfoViewMediator::OpenClan(ClansManager::Tab tab) {
  // Asked at the moment of the click. Without a clan there is no tab to open, so each of these
  // buttons leads to the clan office instead.
  if (Model()->User()->ClanData) {
    Clans()->ShowClanInfoWindow(Model()->User()->ClanId(), tab);
  } else {
    Clans()->ShowClanOfficeWindow();
  }
}
