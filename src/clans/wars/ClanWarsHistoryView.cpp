/*
 * Shows the finished wars of the player's clan as a list with a box of details for the chosen one.
 * The mediator asks its controller for history, and the controller's events bring it back here to
 * read the model's last page, so no answer is handled in this code directly. The first page
 * replaces the list and picks its first war; later pages are only appended. The box and the
 * buttons depend on the one selected row, and without it they do nothing.
 */
#include "clans/wars/ClanWarsHistoryView.h"

#include "clans/wars/ClanWarsManager.h"
#include "data/cost/Money.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/ClanErrors.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/managers/ClansManager.h"
#include "ui/states/ButtonWithCost.h"

COMPONENT(ClanWarHistoryListElement);
COMPONENT(ClanWarsHistoryScrollView);
COMPONENT(ClanWarsHistoryInfoBox);
COMPONENT(ClanWarsHistoryView);

using GameLocalization::GetValue;

// The row of static data may be empty; picture and title are then blanked, so that a row which
// showed another war before keeps nothing of it. Clan names are escaped, or markup characters in a
// name would be read as formatting.
void ClanWarHistoryListElement::ApplyArgs() {
  const auto& args = *Args();
  const auto& result = args.ClanWarResultDic;
  _result->SetAssetId(result ? ClanWarResultDicExt::GetBannerAssetId(*result) : "");
  _resultTitle->SetText(result ? ClanWarResultDicExt::GetTitle(*result) : "");
  _myClan->SetText(EscapeMarkup(args.MyClanTitle));
  _enemyClan->SetText(EscapeMarkup(args.WarRecord->opponent_clan_name()));
}

void ClanWarsHistoryInfoBox::Init(const std::string& honorAssetId) {
  _enemyHonor->SetTitle(GetValue("CLANS/CLAN_WARS/ENEMY_HONOUR"));
  _enemyHonor->SetIconAssetId(honorAssetId);
  _honorDelta->SetTitle(GetValue("CLANS/CLAN_WARS/HONOUR_WON"));
  _honorDelta->SetIconAssetId(honorAssetId);
}

// Writes or hides each part anew, because the same box serves one war after another and would
// otherwise show remains of the last one.
void ClanWarsHistoryInfoBox::UpdateHistory(const ClanWarHistoryListElementArgs& args) {
  const auto& war = *args.WarRecord;
  const auto& result = args.ClanWarResultDic;
  _result->SetAssetId(result ? ClanWarResultDicExt::GetBannerAssetId(*result) : "");
  // Without a static row only a space and the date of the war are left.
  _title->SetText((result ? ClanWarResultDicExt::GetTitle(*result) : "") + " " +
                  TimeUtils::DateTimeFormat(war.war_date()));
  // The enemy's name is put in place of clanTitle in the localized text, again escaped.
  _description->SetText(result ? StringExt::Replacer(ClanWarResultDicExt::GetDescription(*result),
                                                     {{"clanTitle", EscapeMarkup(war.opponent_clan_name())}})
                               : "");
  // The whole row goes away if the war changed no resources.
  const auto balance = Money::FromResourceSet(war.balance_delta());
  _balanceRow->SetActive(!balance.IsEmpty());
  _balance->Init({}, balance);
  _enemyHonor->SetValue(war.opponent_honor_rating());
  const int32_t delta = war.honor_rating_delta();
  // Only a gain gets its sign here: 35 is shown with a plus in front, while 0 and losses get
  // nothing added.
  _honorDelta->SetTextValue((delta > 0 ? "+" : "") + StringUtils::GetNumberStringWithSpaces(delta));
  _zigguratLevel->SetText(StringExt::Replacer(GetValue("CLANS/CLAN_WARS/ZIGGURAT_LEVEL"),
                                              {{"level", std::to_string(war.opponent_ziggurat_level())}}));
  // A negative code means that war can't be declared on this enemy again. The mediator's ShowWar
  // tests the same field the other way round, so the refusal and the war button don't appear
  // together; change both conditions at once.
  _refusal->GetObject().SetActive(war.war_declaration_error() < 0);
  if (war.war_declaration_error() < 0) {
    const auto text = ExpectedClanWarErrors::GetClanWarErrorLocalization(war.war_declaration_error());
    // A code without a known text gives an empty line instead of failing.
    _refusal->SetText("<color=#F34822>" + text.value_or("") + "</color>");
  }
}

ClanWarsHistoryViewMediator::ClanWarsHistoryViewMediator(Ref<ClanWarsHistoryModel> model,
                                                         Ref<ClanWarsHistoryEvents> events,
                                                         Ref<ClanWarsHistoryController> controller,
                                                         std::string honorAssetId)
    : TabMediator(std::move(model), std::move(events), std::move(controller)),
      _honorAssetId(std::move(honorAssetId)) {}

// Listeners come first and the request last, so that the answer finds the view fully prepared.
// Until then the state is the unknown one and no war is chosen.
void ClanWarsHistoryViewMediator::SetupView(const Ref<ClanWarsHistoryView>& view) {
  using Mediator = ClanWarsHistoryViewMediator;
  Listen(Events(), &ClanWarsHistoryEvents::FirstHistoryRequestedEvent, {this, &Mediator::ShowFirst});
  Listen(Events(), &ClanWarsHistoryEvents::HistoryRequestedEvent, {this, &Mediator::ShowNext});
  Listen(Events(), &ClanWarsHistoryEvents::ClanWarDeclaredEvent, {this, &Mediator::ShowWar});
  Listen(view->List(), &ClanWarsHistoryScrollView::onClick, {this, &Mediator::SelectRow});
  Listen(view->List(), &ClanWarsHistoryScrollView::MoreItemsAfterNeededEvent,
         {Controller(), &ClanWarsHistoryController::RequestWarsHistory});
  Listen(view->InfoBox().WarButton(), &Button::ClickedEvent, {this, &Mediator::DeclareWar});
  Listen(view->InfoButton(), &Button::ClickedEvent, {this, &Mediator::ShowEnemy});
  Listen(view->MembersButton(), &Button::ClickedEvent, {this, &Mediator::ShowEnemysMembers});
  view->InfoBox().Init(_honorAssetId);
  view->SetCurrentState(ClanWarsHistoryState::UNKNOWN_STATE);
  // Clears a selection left from before; ShowWar and the button handlers return at once while
  // there is none.
  SelectRow({});
  Controller()->RequestFirstWarsHistory();
}

void ClanWarsHistoryViewMediator::ShowFirst() {
  const auto& wars = Model()->LastPage();
  // A full page of 100 lines means that there may be more, so asking at the end of the list stays
  // on. With 40 lines the history is at its end. If it has exactly 100 wars, one more request is
  // made, and an empty page then switches it off.
  View()->List().ActivateRequestBounds(wars.size() == ClanWarsHistoryController::LINES_COUNT, false);
  View()->List().SetItems(wars);
  View()->SetCurrentState(wars.empty() ? ClanWarsHistoryState::NO_HISTORY : ClanWarsHistoryState::COMMON);
  // An empty history passes an empty reference, which unselects the old war.
  SelectRow(wars.empty() ? Ref<ClanWarHistoryListElementArgs>() : wars.front());
}

void ClanWarsHistoryViewMediator::ShowNext() {
  const auto& wars = Model()->LastPage();
  // Judged anew for each page, so the first page that isn't full ends the requests. The selection
  // stays as it is, since rows are only added behind it.
  View()->List().ActivateRequestBounds(wars.size() == ClanWarsHistoryController::LINES_COUNT, false);
  View()->List().AddItems(wars, true);
}

// The mark lives in the row's arguments, so the old row has to lose it before _selected is
// overwritten. Choosing the same war twice unmarks and marks it, and it ends up selected.
void ClanWarsHistoryViewMediator::SelectRow(const Ref<ClanWarHistoryListElementArgs>& war) {
  if (_selected) {
    _selected->SetSelected(false);
  }
  _selected = war;
  if (war) {
    war->SetSelected(true);
    ShowWar();
  }
}

// Also runs when a war has been declared, without a new selection, to show the chosen record's
// changed refusal and button. Only the head of the clan gets the button.
void ClanWarsHistoryViewMediator::ShowWar() {
  if (_selected) {
    View()->InfoBox().UpdateHistory(*_selected);
    View()->InfoBox().WarButton().GetObject().SetActive(Model()->User()->IsClanHead() &&
                                                        _selected->WarRecord->war_declaration_error() >= 0);
  }
}

// Only opens the question; the war itself is declared by ClanWarsManager once the player agrees.
void ClanWarsHistoryViewMediator::DeclareWar() {
  if (_selected) {
    Game::Instance()->Get<ClanWarsManager>()->ShowDeclareWarDialogWindow(*_selected->WarRecord);
  }
}

void ClanWarsHistoryViewMediator::ShowEnemy() {
  if (_selected) {
    Game::Instance()->Get<ClansManager>()->ShowClanInfoWindow(_selected->WarRecord->opponent_clan_id(),
                                                              ClansManager::Tab::INFO);
  }
}
void ClanWarsHistoryViewMediator::ShowEnemysMembers() {
  if (_selected) {
    Game::Instance()->Get<ClansManager>()->ShowClanInfoWindow(_selected->WarRecord->opponent_clan_id(),
                                                              ClansManager::Tab::MEMBERS);
  }
}
