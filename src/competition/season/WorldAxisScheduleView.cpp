/*
 * Shows the season's battles as a list, with details, rating and a way to take part for the chosen
 * one. Refresh rebuilds the list whenever the schedule changes and selects its first battle.
 * Select marks the row, shows the battle and whatever rating is stored, then asks for a fresh one;
 * the answer comes back as an event that leads to ShowRating again. The participation texts follow
 * the player's clan status.
 */
#include "competition/season/WorldAxisScheduleView.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldAxisManager.h"
#include "ui/assets/GameAssetView.h"
#include "ui/progress/BacktimeView.h"

using GameLocalization::GetValue;

COMPONENT(ColossusBattleListElement);
COMPONENT(ColossusBattleList);
COMPONENT(WorldAxisScheduleView);

void ColossusBattleListElement::ApplyArgs() {
  const auto& battle = *Args()->ColossusData;
  const State state = battle.ColossusState();
  const auto& colossus = *battle.ColossusDic();
  _title->SetText(ColossusDicExt::GetTitle(colossus));
  _icon->SetAssetId(ColossusDicExt::GetIcon256(colossus));
  const auto& holder = battle.ClanData();
  // A colossus that nobody holds has no clan data: its icon is hidden and the title falls back to
  // the neutral text.
  _clanCultIcon->GetObject().SetActive(static_cast<bool>(holder));
  _clanCultIcon->SetAssetId(holder ? holder->GetClanCultIconAssetId() : "");
  // Escaped so that markup characters in a clan's title appear as plain text and do not change the
  // label's look.
  _clanTitle->SetText(holder ? EscapeMarkup(holder->ClanInfo()->title())
                             : GetValue("WORLD_AXIS/ISLE/NEUTRAL_COLOSSUS_TOOLTIP"));
  if (const auto* look = _bgByState.Find(state)) {
    _bg->GetRect().SetLook(*look);
  }
  // Find gives null for a state without an entry, and that null hides the icon as well.
  const auto* icon = _swordsIconByState.Find(state);
  _stateIcon->GetObject().SetActive(icon);
  if (icon) {
    _stateIcon->SetSprite(*icon);
  }
  // The unknown state has no label of its own to show here, so the battle's status label stands in
  // for it.
  _stateText->SetText(state == State::UNKNOWN_STATE ? battle.BattleStatusLabel() : battle.StateLabel());
  _backtime->SetBackTime(battle.Backtime());
}

void WorldAxisScheduleView::ShowBattle(const ColossusBattleData& battle) {
  const auto& colossus = *battle.ColossusDic();
  _backtime->SetBackTime(battle.Backtime());
  // Puts the colossus's title in place of the "colossus" key in the localized phrase.
  _colossusBattleHeader->SetText(StringExt::Replacer(GetValue("WORLD_AXIS/SCHEDULE/BATTLE_FOR_COLOSSUS"),
                                                     {{"colossus", ColossusDicExt::GetTitle(colossus)}}));
  _colossusAvatar->SetAssetId(ColossusDicExt::GetIcon1024(colossus));
}

void WorldAxisScheduleView::ShowParticipation(const std::string& description, const std::string& button) {
  _participationDescription->SetText(description);
  _redButtonLabel->SetText(button);
}

void WorldAxisScheduleViewMediator::SetupView(const Ref<WorldAxisScheduleView>& view) {
  using Mediator = WorldAxisScheduleViewMediator;
  Listen(Events(), &WorldAxisOfficeEvents::ScheduleChangedEvent, {this, &Mediator::Refresh});
  Listen(Events(), &WorldAxisOfficeEvents::ColossusRatingRequestedEvent, {this, &Mediator::ShowRating});
  Listen(Game::Instance()->Get<ClansManager>()->Events(), &ClansEvents::UserClanStatusChangedEvent,
         {this, &Mediator::ShowParticipation});
  Listen(view->Battles(), &ColossusBattleList::onClick, {this, &Mediator::Select});
  Listen(view->RedButton(), &Button::ClickedEvent, {this, &Mediator::TakePart});
  Listen(view->ColossusInfoButton(), &Button::ClickedEvent, {this, &Mediator::ShowColossus});
  Listen(view->ToWorldAxisButton(), &Button::ClickedEvent,
         {Controller(), &WorldAxisOfficeController::GoToWorldAxis});
  // Listeners hear only later changes, so what the model already holds is drawn here.
  Refresh();
}

void WorldAxisScheduleViewMediator::Refresh() {
  ShowParticipation();
  GenericListArgs<ColossusBattleListElementArgs> battles;
  for (const auto& battle : Model()->Season()->ColossusBattles) {
    // Each refresh makes new arguments, so the mark of the earlier choice is not carried over and
    // a battle has to be selected again.
    battles.list.push_back(Make<ColossusBattleListElementArgs>(battle));
  }
  View()->Battles().Init(battles);
  if (!battles.list.empty()) {
    Select(battles.list.front());
  }
}

void WorldAxisScheduleViewMediator::ShowParticipation() {
  // TakePart makes the same check on a press. The two must agree, or the button's label would
  // promise something other than what it opens.
  if (Model()->User()->ClanData) {
    View()->ShowParticipation(GetValue("WORLD_AXIS/SCHEDULE/NO_SQUAD_DESCRIPTION"),
                              GetValue("WORLD_AXIS/SCHEDULE/ENTER_SQUAD"));
  } else {
    View()->ShowParticipation(GetValue("WORLD_AXIS/SCHEDULE/NO_CLAN_DESCRIPTION"),
                              GetValue("CLANS/OFFICE/CREATE_CLAN"));
  }
}

void WorldAxisScheduleViewMediator::Select(const Ref<ColossusBattleListElementArgs>& battle) {
  // The old mark is cleared before the new one is set, so pressing the chosen row again leaves it
  // selected.
  if (_selected) {
    _selected->SetSelected(false);
  }
  _selected = battle;
  battle->SetSelected(true);
  View()->ShowBattle(*battle->ColossusData);
  // Shows a rating stored earlier, or an empty one, while the request below is under way. Without
  // this the table would keep the previous colossus's rating until the answer.
  ShowRating();
  Controller()->GetColossusRating(battle->ColossusData->ColossusId());
}

void WorldAxisScheduleViewMediator::ShowRating() {
  // Looks up the colossus chosen now and not the one just answered. If 3 is chosen, then 5, a late
  // answer for 3 is stored under 3 while the table still shows 5.
  const auto* rating = _selected ? Model()->GetRating(_selected->ColossusData->ColossusId()) : nullptr;
  View()->ShowRating(rating ? *rating : ColossusRating());
}

void WorldAxisScheduleViewMediator::TakePart() {
  const auto clans = Game::Instance()->Get<ClansManager>();
  if (Model()->User()->ClanData) {
    // Members of a clan go to its squad tab; everybody else goes to the clan office.
    clans->ShowClanInfoWindow(Model()->User()->ClanId(), ClansManager::Tab::SQUAD);
  } else {
    clans->ShowClanOfficeWindow();
  }
}

void WorldAxisScheduleViewMediator::ShowColossus() {
  if (_selected) {
    Game::Instance()->Get<WorldAxisManager>()->ShowColossusInfoWindow(_selected->ColossusData);
  }
}
