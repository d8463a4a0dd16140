/*
 * Shows the player's cave and passes what the player does there to a controller. Showing the
 * window makes a model, events and a controller, with a mediator between them: events make it
 * redraw from the model, and button presses go back as orders. One handler picks the look from the
 * model, which is a horde, a single monster, or the search with or without a find. The way out is
 * locked at setup and opens when the state turns out harmless or the request for it has ended.
 */
#include "world/cave/CaveWindow.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/audio/IGameAudio.h"
#include "session/isles/IsleOpeners.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/AudioManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(world::CaveWindow);

namespace world {

namespace {

constexpr float FADE_DURATION = 0.3f;

// The opener is registered while this constant is initialized, so no other code has to call for
// it. The lambda captures nothing, since the isle comes as its argument each time.
const bool IS_KNOWN = IsleOpeners::Add(protocol::consts::BUILDING_CAVE, [](const Ref<UserIsle>& isle) {
  IApp::Instance().PopupController().Show<CaveWindow>(
      Make<CaveWindowArgs>(isle, protocol::consts::BUILDING_CAVE));
});

}  // namespace

void CaveWindow::OnShow(CaveWindowArgs& args) {
  BaseBuildingWindow::OnShow(args);
  // The picture, the monster's panel and the search parts start hidden, because the model is still
  // empty. HandleCaveStateChanged() later shows those that fit.
  _resouceImage->GetObject().SetActive(false);
  _monsterInfoView->GetObject().SetActive(false);
  SetActive(false);
  const auto game = Game::Instance();
  const auto model = Make<CaveModel>(game, game->Get<UserManager>()->User());
  const auto events = Make<CaveEvents>();
  const auto controller = Own(Make<CaveController>(model, events));
  Own(Make<CaveWindowMediator>(Ref<CaveWindow>(this), model, events, controller));
  // Runs last, so that the mediator is already there for events the controller raises while
  // starting.
  controller->Run();
}

// The horde view has the say here, apart from the two buttons that the mediator locks.
bool CaveWindow::CheckForClose() { return _hordeView->MayBeLeft(); }

void CaveWindow::SetResourceImageAssetId(const std::string& assetId) {
  _resouceImage->SetAssetId(assetId);
  _resouceImage->GetObject().SetActive(!assetId.empty());
  _resourceLight->SetActive(!assetId.empty());
  // A fade cut short would leave the picture half transparent, and the next one would swing back
  // only to that value. So the old tween is ended and alpha set to 1 first; two passes of 0.3 s
  // then go from 1 to 0 and back to 1, 0.6 s in all.
  _fade.Kill();
  _resouceImage->SetAlpha(1);
  _fade = Tween::Alpha(_resouceImage, 0, FADE_DURATION).Loops(2, LoopKind::BACK_AND_FORTH);
}

void CaveWindow::SetResourceText(const std::string& text, const std::string& name) {
  // Each label hides when its string is empty, so a call with the text alone also removes the name
  // of an earlier find.
  _tip->GetObject().SetActive(!text.empty());
  _tip->SetText(text);
  _resourceName->GetObject().SetActive(!name.empty());
  _resourceName->SetText(name);
}

void CaveWindow::SetResourceAmount(int32_t amount) {
  _resourceAmountBG->SetActive(amount > 0);
  _resourceAmount->SetText(std::to_string(amount));
}

void CaveWindow::SetActive(bool isActive) {
  for (const auto& part : _windowComponents.All()) {
    part->SetActive(isActive);
  }
}

// What it shows and does

void CaveWindowMediator::SetupView(const Ref<CaveWindow>& view) {
  Listen(Events(), &CaveEvents::CaveStateChangedEvent, {this, &CaveWindowMediator::HandleCaveStateChanged});
  Listen(Events(), &CaveEvents::MonsterStatusChangedEvent,
         {this, &CaveWindowMediator::HandleMonsterStatusChanged});
  Listen(Events(), &CaveEvents::SearchPriceChangedEvent, {this, &CaveWindowMediator::DrawPrices});
  Listen(Events(), &CaveEvents::StopRequestEvent, {this, &CaveWindowMediator::HandleInfoRequestEnded});
  Listen(Events(), &CaveEvents::DeinitEvent, {this, &CaveWindowMediator::HandleDeinit});
  // Both kick buttons share a handler, since KickMonster() takes no target.
  const std::pair<Button*, void (CaveWindowMediator::*)()> buttons[] = {
      {&view->SearchButton(), &CaveWindowMediator::HandleSearch},
      {&view->ChestButton(), &CaveWindowMediator::HandleChest},
      {&view->MonsterInfoView().AttackButton(), &CaveWindowMediator::HandleAttack},
      {&view->MonsterInfoView().KickButton(), &CaveWindowMediator::HandleKick},
      {&view->HordeView().KickButton(), &CaveWindowMediator::HandleKick},
  };
  for (const auto& [button, handler] : buttons) {
    Listen(Ref<Button>(button), &Button::ClickedEvent, {this, handler});
  }
  view->HordeView().InitMasterWindowStatus(view, Model());
  // HandleInfoRequestEnded() unlocks it even when the contents couldn't be learned, so a failed
  // request doesn't keep the player in.
  SetWayOutOpen(false);
}

/// It stays shut until it is known what is in the cave: a horde has a say in it.
void CaveWindowMediator::SetWayOutOpen(bool isOpen) {
  View()->CloseButton().SetInteractable(isOpen);
  View()->BackButton().SetInteractable(isOpen);
}

void CaveWindowMediator::HandleCaveStateChanged() {
  const auto view = View();
  const auto monster = Model()->Monster();
  const bool isHorde = Model()->IsHorde;
  // The search parts are switched together first, and DrawRewards() hides single ones with nothing
  // to show afterwards. In the other order this switch could bring them back.
  view->SetActive(!monster);
  view->MonsterInfoView().GetObject().SetActive(monster && !isHorde);
  view->Wiki().GetObject().SetActive(bool(monster));
  if (monster) {
    view->Wiki().SetData(monster->MonsterDic()->monster_id());
  }
  // The model must hold a monster whenever IsHorde is set, as its id is read without a test.
  if (isHorde) {
    SetWayOutOpen(false);
    view->HordeView().SetMainMonsterId(monster->MonsterDic()->monster_id());
    return;
  }
  view->HordeView().GetObject().SetActive(false);
  SetWayOutOpen(true);
  if (monster) {
    DrawMonster();
  } else {
    DrawRewards();
  }
}

void CaveWindowMediator::DrawMonster() {
  View()->MonsterInfoView().SetMonster(*Model()->Monster(), *Model()->User(), Model()->Dictionaries());
  DrawPrices();
  HandleMonsterStatusChanged();
}

void CaveWindowMediator::HandleMonsterStatusChanged() {
  const MonsterInfoView& panel = View()->MonsterInfoView();
  // Also called at the end of DrawMonster(), so a monster that was confirmed before it was drawn
  // gets its buttons too.
  panel.AttackButton().GetObject().SetActive(Model()->MonsterStatusConfirmed);
  panel.KickButton().GetObject().SetActive(Model()->MonsterStatusConfirmed);
}

void CaveWindowMediator::DrawRewards() {
  const auto view = View();
  if (!Model()->Reward) {
    view->SetResourceAmount(0);
    view->SetResourceImageAssetId("");
    view->SetResourceText(GetValue("CAVE/FINDING_TIP"));
  } else {
    const RewardInCave& reward = *Model()->Reward;
    view->SetResourceText(GetValue("CAVE/FOUND_RESOURCE"), reward.Name);
    view->SetResourceImageAssetId(reward.ImageAssetId);
    view->SetResourceAmount(reward.Amount);
    // Without game audio the find is simply shown in silence.
    if (const auto audio = Model()->Game()->Get<AudioManager>()->GameAudio()) {
      audio->PlaySound(Sounds::CAVE_SEARCH_ITEM);
    }
  }
  DrawPrices();
}

void CaveWindowMediator::DrawPrices() {
  const auto& game = Model()->Game();
  const auto payer = game->Get<UserManager>()->Payer();
  View()->SearchButton().Price().Init(payer, Model()->SearchPrice);
  // The search price is renewed in any case, the monster's prices only while there is one.
  if (const auto monster = Model()->Monster()) {
    View()->MonsterInfoView().SetPrices(*monster, *game->Get<AccountsManager>()->Model()->BattleAccount,
                                        payer);
  }
}

void CaveWindowMediator::HandleKick() {
  Controller()->KickMonster();
  // The sound goes with the press and doesn't wait for the server's answer.
  if (const auto audio = Model()->Game()->Get<AudioManager>()->GameAudio()) {
    audio->PlaySound(Sounds::MONSTER_KICK);
  }
}

void CaveWindowMediator::HandleDeinit() { IApp::Instance().PopupController().CloseAllForce(); }

}  // namespace world
