/*
 * Shows a horde as a row of monsters with details of the chosen one, and leads the player into the
 * fight or out of the window. A request for the horde goes from the view through the mediator to
 * the controller; once the model is filled, the mediator has the row built anew and selects the
 * monster whose turn it is. Each selection refreshes the whole panel. Before the first fight the
 * equipment is checked, and once the horde is under way the window's close and back buttons ask
 * before leaving.
 */
#include "world/monsters/HordeView.h"

#include "combat/arena/ArenaCombat.h"
#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicBossExt.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "world/monsters/HordeDialogs.h"

using GameLocalization::GetValue;

COMPONENT(world::HordeMonsterAprView);
COMPONENT(world::HordeView);

namespace world {

namespace {

constexpr float SLIDE_DURATION = 0.35f;

void InitPrice(const ButtonWithCost& button, const Ref<Payer>& payer, const BattleAccount::Price& price) {
  // A missing price counts as an empty sum.
  button.Price().Init(payer, price ? Money::FromResourceSet(*price) : Money());
}

}  // namespace

// The row

void HordeMonsterAprView::Init(const HordeMonsterData& data, int32_t index, bool isDefeated) {
  // The row starts unselected; the mediator picks one after all are made.
  _data = data;
  _index = index;
  _aprView->SetAchieved(!isDefeated);
  _aprView->SetData(data.MonsterData->Apr());
  _aprView->ClickEvent += {this, &HordeMonsterAprView::HandleClicked};
  _defeatedImage->SetActive(isDefeated);
  SetSelected(false);
}

void HordeMonsterAprView::SetSelected(bool isSelected) {
  // Exactly one of the two is active: the clickable portrait or the picture for the chosen one.
  _aprView->GetObject().SetActive(!isSelected);
  _selectedImage->SetActive(isSelected);
}

// The panel

void HordeView::InitMasterWindowStatus(const Ref<IWindowWithCloseBackButtons>& masterWindow,
                                       const Ref<IMonsterSource>& monsterSource) {
  // Window and source are taken anew at each call, but model, controller and mediator are made
  // once and then kept.
  _masterWindow = masterWindow;
  _monsterSource = monsterSource;
  if (_controller) {
    return;
  }
  const auto game = Game::Instance();
  const auto model = Make<HordeModel>(game, game->Get<UserManager>()->User());
  const auto events = Make<HordeEvents>();
  _controller = Make<HordeController>(model, events);
  _mediator = Make<HordeViewMediator>(Ref<HordeView>(this), model, events, _controller);
  _controller->Run();
}

void HordeView::OnDestroy() {
  _monsterSource = nullptr;
  // Both fields are emptied before what they held is ended, and the mediator goes before the
  // controller it works with.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
}

// Builds the row from nothing and returns it, since the view keeps just the arrows. Rows returned
// by an earlier call are destroyed here and must not be used again.
std::vector<Ref<HordeMonsterAprView>> HordeView::Init(const HordeModel& model) {
  _content->DestroyChildren();
  _arrows.clear();
  std::vector<Ref<HordeMonsterAprView>> row;
  for (const auto& monster : model.Monsters) {
    // An arrow goes before each monster but the first, so 4 monsters get 3 arrows and arrow i
    // stands between monsters i and i + 1.
    if (!row.empty()) {
      _arrows.push_back(_separatorArrowTemplate.Make(_content.Get()));
    }
    const auto index = static_cast<int32_t>(row.size());
    row.push_back(_monsterAprTemplate.Make(_content.Get()));
    row.back()->Init(monster, index, index < model.CurrentMonsterIndex);
  }
  return row;
}

// Reads everything from the model and the chosen row, so it can be called again for the same
// monster when prices may have changed.
void HordeView::UpdateInfo(const HordeModel& model, HordeMonsterAprView& chosen) {
  const MonsterData& monster = *chosen.Data().MonsterData;
  const auto& game = model.Game();
  const UserData& user = *model.User();
  _windowTitle->SetText(HordeDicExt::GetTitle(*model.Dic));
  _description->SetText(HordeDicExt::GetDescription(*model.Dic));
  _monsterTitle->SetText(monster.Title());
  _levelCounter->SetLevel(monster.Level());
  _monsterDifficulty->SetText(GetValue("MONSTER_DIFFICULTY_KEY/DIFFICULTY") + " " +
                              GetValue(monster.GetDifficultyLocaleKey(user)));
  _gameAssetView->SetAssetId(AprDicExt::Get1024AssetId(*monster.Apr()->Data()));
  // Grey means beaten: those before the current index.
  _gameAssetView->SetGrayscale(chosen.Index() < model.CurrentMonsterIndex ? 1.0f : 0.0f);
  _rewards->SetRewards(monster.GetRewards(user, model.Dictionaries())).Render();

  const auto payer = game->Get<UserManager>()->Payer();
  const auto& account = game->Get<AccountsManager>()->Model()->BattleAccount;
  InitPrice(*_attackButton, payer, account->GetMonsterAttackCost(chosen.Data().HordeMonsterDic));
  InitPrice(*_kickButton, payer, account->GetMonsterKickCost(monster.MonsterDic()));
  // Beaten and later monsters can be looked at but not attacked.
  _attackButton->GetObject().SetActive(chosen.Index() == model.CurrentMonsterIndex);
  // Kicking is offered just on the first monster, and no longer once one has been beaten.
  _kickButton->GetObject().SetActive(!model.IsUnderWay() && chosen.Index() == 0);

  for (int32_t i = 0; i < static_cast<int32_t>(_arrows.size()); ++i) {
    // Hides the arrows on both sides of the chosen one. With 4 monsters and index 2, arrows 1 and
    // 2 vanish and arrow 0 stays.
    _arrows[i]->SetActive(i != chosen.Index() && i + 1 != chosen.Index());
  }
  RectTransform& row = _content->GetRect();
  // Selecting and hiding has changed the layout, so it is rebuilt before the chosen one's place is
  // measured.
  row.RebuildNow();
  // A slide still running from the last choice would pull the same row elsewhere.
  _sliding.Kill();
  // The row moves against the offset of the chosen one: a centre at 150 within the row sends it to
  // -150.
  _sliding =
      Tween::AnchoredMoveX(row, -row.FromScreen(chosen.GetRect().WorldRect().Center()).x, SLIDE_DURATION);
}

// What happens

void HordeViewMediator::SetupView(const Ref<HordeView>& view) {
  Listen(Events(), &HordeEvents::HordeInfoRequestedEvent, {this, &HordeViewMediator::HandleHordeInfo});
  Listen(Events(), &HordeEvents::StopRequestEvent, {this, &HordeViewMediator::OpenWayOut});
  Listen(Events(), &HordeEvents::HordeExitedEvent, {this, &HordeViewMediator::HandleExited});
  Listen(view, &HordeView::RequestHordeInfoEvent, {this, &HordeViewMediator::HandleHordeInfoRequest});
  Listen(Ref<Button>(&view->AttackButton()), &Button::ClickedEvent, {this, &HordeViewMediator::HandleAttack});
  Listen(Model()->Game()->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &HordeViewMediator::HandleAccountChanged});
}

void HordeViewMediator::HandleHordeInfoRequest(uint32_t mainMonsterId) {
  // Both fields are set before the request: `IsCave` is sent with it, and a main monster other
  // than 0 lets the controller ask again after a new login.
  Model()->MainMonsterId = mainMonsterId;
  // A source whose owner id is 0 counts as a cave.
  Model()->IsCave = View()->MonsterSource()->OwnerId() == 0;
  Controller()->GetHordeInfo();
}

// Runs on `StopRequestEvent`, whether or not a horde could be shown, so a failed request doesn't
// keep the player in the window.
void HordeViewMediator::OpenWayOut() {
  if (const auto window = View()->MasterWindow()) {
    window->GetCloseButton().SetInteractable(true);
    window->GetBackButton().SetInteractable(true);
  }
}

void HordeViewMediator::HandleHordeInfo() {
  const auto view = View();
  // `Init` destroys the old rows, so the old choice is dropped first; otherwise `Select` would
  // touch a row that is gone.
  _selectedView = nullptr;
  view->GetObject().SetActive(true);
  const auto row = view->Init(*Model());
  for (const auto& monster : row) {
    monster->SelectedEvent += {this, &HordeViewMediator::Select};
  }
  // The index is valid because this event follows just a successful `PopulateHordeMonsters`.
  Select(*row[static_cast<size_t>(Model()->CurrentMonsterIndex)]);
  view->AllowClose = !Model()->IsUnderWay();
  if (Model()->IsUnderWay()) {
    const auto window = view->MasterWindow();
    for (Button* button : {&window->GetCloseButton(), &window->GetBackButton()}) {
      // The handlers already there are removed, so a click asks first. It also keeps a repeated
      // answer from adding `AskToLeave` twice.
      button->ClickedEvent.Clear();
      button->ClickedEvent += {this, &HordeViewMediator::AskToLeave};
    }
  }
}

void HordeViewMediator::Select(HordeMonsterAprView& chosen) {
  if (_selectedView) {
    // The old choice is reset before the new one is set, so choosing the same monster again leaves
    // it selected.
    _selectedView->SetSelected(false);
  }
  _selectedView = Ref<HordeMonsterAprView>(&chosen);
  chosen.SetSelected(true);
  View()->UpdateInfo(*Model(), chosen);
}

void HordeViewMediator::HandleAccountChanged() {
  // Selecting the same row again works out the prices for the changed account. The copy is needed
  // because `Select` assigns to `_selectedView` while it still uses the row.
  if (const auto selected = _selectedView) {
    Select(*selected);
  }
}

void HordeViewMediator::HandleAttack() {
  // When something is wrong with the equipment, a window has been opened instead and the attack
  // ends here.
  if (!CheckEquipment()) {
    return;
  }
  const auto view = View();
  const auto& monster = Model()->Monsters[static_cast<size_t>(Model()->CurrentMonsterIndex)];
  // The window closes just if the fight was started; otherwise the player stays with the horde.
  if (ArenaCombat::TryRun(Model()->Game(),
                          Make<AttackRequestedHordeMonster>(view->MonsterSource(), monster))) {
    view->MasterWindow()->CloseWindow(WindowCloseReason::button);
  }
}

// True if the fight may begin. Once the horde is under way, with a battle account or without an
// inventory, nothing is checked.
bool HordeViewMediator::CheckEquipment() {
  const auto inventory = Model()->Game()->Get<InventoryManager>()->Model();
  const bool isCovered =
      bool(Model()->User()->Accounts()->TryGetAccount(protocol::dic::AccountDic::BATTLE_ACCOUNT));
  if (Model()->IsUnderWay() || isCovered || !inventory) {
    return true;
  }
  // Here the first monster is still ahead, so the equipment is measured against the full number of
  // fights.
  const auto length = static_cast<int32_t>(Model()->Monsters.size());
  const auto broken = inventory->GetArtifactsToRepairForHorde(length);
  const auto unfit = inventory->GetArtifactsToTakeoffForHorde(length);
  // Repair comes first. The unfit artifacts are bound to its callback, so their warning follows
  // after the repair button instead of both windows opening at once.
  if (!broken.empty()) {
    ConfirmRepairUserArtifactWindow::Show(broken, {this, &HordeViewMediator::RepairAndGoOn, unfit});
  } else if (!unfit.empty()) {
    ConfirmChangeUserEquipmentWindow::Show(unfit);
  }
  return broken.empty() && unfit.empty();
}

// Starts no fight by itself: the player has to attack again, and then `CheckEquipment` looks anew.
void HordeViewMediator::RepairAndGoOn(const std::vector<Ref<ArtifactData>>& broken,
                                      const std::vector<Ref<ArtifactData>>& unfit) {
  Routine::Start(Game::Instance()->Get<InventoryManager>()->Controller()->RepairArtifact(broken));
  if (!unfit.empty()) {
    ConfirmChangeUserEquipmentWindow::Show(unfit);
  }
}

void HordeViewMediator::AskToLeave() {
  const auto view = View();
  // It may have vanished meanwhile, or another one have come: there is nothing to lose.
  const auto monster = view->MonsterSource()->Monster();
  // Leaves without a question if the view allows it or the source no longer has a monster.
  if (view->MayBeLeft() || !monster || !monster->HasMonster()) {
    view->MasterWindow()->CloseWindow(WindowCloseReason::button);
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("ATTENTION");
  args->Description = GetValue("HORDE/EXIT_HORDE_WARNING");
  args->Buttons = {
      {.Label = DialogWindow::YES_LABEL(), .ButtonCallback = {this, &HordeViewMediator::HandleLeave}},
      {.Label = DialogWindow::NO_LABEL()}};
  DialogWindow::Show(args);
}

void HordeViewMediator::HandleExited() {
  // The window may be gone by the time the exit is reported.
  if (const auto window = View()->MasterWindow()) {
    window->CloseWindow(WindowCloseReason::unknown);
  }
}

}  // namespace world
