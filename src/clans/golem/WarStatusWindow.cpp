/*
 * Runs the window that shows how things stand between the player's clan and a golem's, either as a
 * war or as a truce. Show opens it for one golem model, OnShow gives it to a master mediator, and
 * that one disposes the current status mediator and asks MakeStatusMediator for a new one each
 * time the war, the season, the golem or the isle's information changes. The two views only set
 * texts and switch objects on and off; which state and texts they get is decided outside them.
 */
#include "clans/golem/WarStatusWindow.h"

#include "clans/fight/ClanCombat.h"
#include "clans/golem/StatusMediators.h"
#include "clans/wars/ClanWarsManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/isles/ClanBuildingData.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(WarStatusView);
COMPONENT(TruceStatusView);
COMPONENT(WarStatusWindow);

// At war

void WarStatusView::SetStatusKey(std::string_view key) { _statusTitle->SetText(GetValue(key)); }
void WarStatusView::SetActionButtonKey(std::string_view key) {
  _actionButton->GetBelow<Text>()->SetText(GetValue(key));
}
void WarStatusView::SetDefendersAndAttackers(uint32_t defenders, uint32_t attackers) {
  _defenders->SetText(std::to_string(defenders));
  _attackers->SetText(std::to_string(attackers));
}

// At peace

void TruceStatusView::Awake() {
  // Without a game the icon stays as it is; with one but no row for HONOR, the asset id is
  // cleared.
  if (const auto game = Game::Instance()) {
    const auto row = DictExt::GetClanRatingKindDic(game->Get<IDictProvider>()->D(), protocol::consts::HONOR);
    _honorIcon->SetAssetId(row ? ClanRatingKindDicExt::GetIcon32AssetId(*row) : "");
  }
}

// The three parts hidden here come back only through their own setters, each of which activates
// what it fills. A case that leaves out a setter thus leaves that part hidden.
void TruceStatusView::PrepareView() {
  _statusDescription->GetObject().SetActive(false);
  _statusAnnotation->GetObject().SetActive(false);
  _backtimeGroup->SetActive(false);
}

void TruceStatusView::SetHonor(int32_t honor) { _honor->SetText(std::to_string(honor)); }
void TruceStatusView::SetStatusDescriptionKey(std::string_view key) {
  _statusDescription->SetText(GetValue(key));
  _statusDescription->GetObject().SetActive(true);
}
void TruceStatusView::SetStatusAnnotationKey(std::string_view key) { SetStatusAnnotationText(GetValue(key)); }
void TruceStatusView::SetStatusAnnotationText(const std::string& text) {
  _statusAnnotation->SetText(text);
  _statusAnnotation->GetObject().SetActive(true);
}
void TruceStatusView::SetBacktime(const Ref<BackTime>& backtime) {
  _backtimeView->SetBackTime(backtime);
  _backtimeGroup->SetActive(true);
}

// Hiding comes before the base class handles the change, so nothing optional from the former state
// stays on screen. Set the state first and call the setters after it, or their parts are hidden
// again.
void TruceStatusView::HandleCurrentStateChanged(State fromState, State toState) {
  PrepareView();
  ComponentWithStates::HandleCurrentStateChanged(fromState, toState);
}

// The window

void WarStatusWindow::Show(const Ref<::GolemModel>& golem) {
  IApp::Instance().PopupController().Show<WarStatusWindow>(Make<WarStatusWindowArgs>(golem));
}

void WarStatusWindow::OnShow(WarStatusWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& apr = args.GolemModel->GolemUserData()->Apr();
  _avatar->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
  // The window shows one isle's golem and has no use once that isle is disposed.
  Listen(args.GolemModel->ClanIsle()->Events(), &world::ClanIsleEvents::DisposeEvent,
         [this] { Close(WindowCloseReason::outside); });
  const auto wars = Game::Instance()->Get<ClanWarsManager>();
  Own(Make<WarStatusViewMasterMediator>(wars->Model(), wars->Events(), wars->Controller(), args.GolemModel))
      ->SetView(this);
  CloseWithOwnClan(*this);
}

// Exactly one of the two views is active after this call, whichever was before.
void WarStatusWindow::ShowWar(bool isWar) {
  _warStatusView->GetObject().SetActive(isWar);
  _truceStatusView->GetObject().SetActive(!isWar);
}

WarStatusViewMasterMediator::WarStatusViewMasterMediator(Ref<ClanWarsModel> model, Ref<ClanWarsEvents> events,
                                                         Ref<ClanWarsController> controller,
                                                         Ref<GolemModel> golem)
    : AbstractCozyViewMediator(std::move(model), std::move(events), std::move(controller)),
      _golem(std::move(golem)) {}
WarStatusViewMasterMediator::~WarStatusViewMasterMediator() = default;

void WarStatusViewMasterMediator::SetupView(const Ref<WarStatusWindow>& view) {
  using Mediator = WarStatusViewMasterMediator;
  const auto& isle = _golem->ClanIsle();
  Listen(Events(), &ClanWarsEvents::WarStateChangedEvent, {this, &Mediator::UpdateState});
  Listen(Events(), &ClanWarsEvents::SeasonChangedEvent, {this, &Mediator::UpdateState});
  Listen(isle->Events(), &world::ClanIsleEvents::GolemStateChangedEvent, {this, &Mediator::UpdateState});
  Listen(isle->Events(), &world::ClanIsleEvents::IsleInformationChangedEvent, {this, &Mediator::UpdateState});
  Listen(view->WarStatusView().CombatButton(), &Button::ClickedEvent, {this, &Mediator::HandleCombat});
  // The events above tell only of later changes, so the first filling is done by hand.
  UpdateState();
  if (const auto building = isle->Model()->GolemBuildingData()) {
    view->TitleGroup().SetTitle(building->Title());
    view->TitleGroup().SetLevel(building->Level());
  }
}

void WarStatusViewMasterMediator::ResetView(const Ref<WarStatusWindow>&) {
  // The field is emptied before Dispose runs, so a call that comes back here meanwhile finds null
  // and does nothing.
  if (const auto current = std::exchange(_currentMediator, {})) {
    current->Dispose();
  }
}

void WarStatusViewMasterMediator::UpdateState() {
  // The old mediator goes before the new one is made, so two of them never answer the same
  // buttons. Without an isle model none is made, and the window keeps what it showed last.
  ResetView(View());
  // The player may have flown away.
  if (const auto& isle = _golem->ClanIsle()->Model()) {
    View()->ShowShield(isle->GolemHasShield());
    _currentMediator = golem::MakeStatusMediator(View(), _golem, Controller());
  }
}

void WarStatusViewMasterMediator::HandleCombat() {
  // The windows close only if view mode has begun; otherwise this one stays open.
  if (ClanCombat::TryRunViewMode(Game::Instance())) {
    IApp::Instance().PopupController().CloseAllForce();
  }
}
