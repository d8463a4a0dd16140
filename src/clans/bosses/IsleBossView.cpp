/*
 * Shows a boss beside the isle where the player is, or the countdown to one who was called.
 * IsleBossContainer decides in Check which of the two stands there, and runs it again whenever the
 * flight ends, the boss or the request changes, or his state does. The boss's view only knows how
 * to look; its mediator listens to the model and tells it what to show. A fall takes two steps:
 * ShowFallen starts the move, and HandleMoveCompleted swaps the figure for the treasure.
 */
#include "clans/bosses/IsleBossView.h"

#include "clans/bosses/Bosses.h"
#include "clans/bosses/IslandBossMonsterToolTipView.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/config/UIResourceConsts.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/audio/PlaySound.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/WorldManager.h"

COMPONENT(boss::IsleBossView);
COMPONENT(boss::IsleBossCreateRequestView);
COMPONENT(boss::IsleBossContainer);

namespace boss {

// The boss

void IsleBossView::Awake() {
  // Whoever presses him or his hoard means the place where he sits.
  _figure->SetInteractable(false);
  _treasure->SetInteractable(false);
  Listen(_figure->GameAnimationView(), &GameAnimationView::AnimationCompleteEvent,
         {this, &IsleBossView::HandleMoveCompleted});
}

void IsleBossView::Init(const Ref<boss::BossInstance>& instance) {
  constexpr float HEIGHT = 420;
  constexpr float DURATION = 0.9f;
  _instance = instance;
  _mediator = Make<IsleBossViewMediator>(Ref<IsleBossView>(this), instance->Model(), instance->Events(),
                                         instance->Controller());
  // The authored position is where he ends. If that is y = 50, he starts at 470 and comes down in
  // 0.9 seconds, going slightly past his place before he settles, as OUT_BACK does.
  const Vector3 rest = _body->LocalPosition();
  _body->SetLocalPosition(rest + Vector3{0, HEIGHT, 0});
  _arrival = Tween::LocalMove(_body, rest, DURATION).Ease(Ease::OUT_BACK);
}

void IsleBossView::OnDestroy() {
  // The tween moves _body, so it must not outlive this view.
  _arrival.Kill();
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
  _instance = nullptr;
}

void IsleBossView::ShowAlive(const std::string& figureAssetId) {
  // Should he come back in the midst of a fall, the end of the running move then leads to "idle"
  // and not to the treasure.
  _isFalling = false;
  _progressBar->GetObject().SetActive(true);
  _treasure->GetObject().SetActive(false);
  _figure->GetObject().SetActive(true);
  _figure->SetAssetId(figureAssetId);
}

void IsleBossView::ShowFallen(const std::string& treasureAssetId) {
  _treasure->SetAssetId(treasureAssetId);
  _progressBar->GetObject().SetActive(false);
  // Later news of the fallen one change only the countdown.
  _isFalling = !_figure->AssetId().empty() && _figure->GetObject().IsActiveSelf();
  // The flag holds only if a figure was set and is still visible. Otherwise, as for a boss already
  // dead when the player arrives, no move is played and the treasure appears at once.
  if (_isFalling) {
    Play("lose");
    PlaySound(Sounds::BOSS_FALL);
  } else {
    _treasure->GetObject().SetActive(true);
  }
}

// Without the loop the move ends, and HandleMoveCompleted can go on from there, with "idle" or
// with the treasure.
void IsleBossView::Play(const char* move) {
  auto& view = _figure->GameAnimationView();
  view.SetLoop(false);
  view.PlayAnimation(move);
}

void IsleBossView::HandleMoveCompleted() {
  if (_isFalling) {
    _figure->GetObject().SetActive(false);
    _treasure->GetObject().SetActive(true);
  } else {
    auto& view = _figure->GameAnimationView();
    view.SetLoop(true);
    view.PlayAnimation("idle");
  }
}

Ref<BaseToolTipData> IsleBossView::GetData() {
  return Make<ToolTipData<Ref<BossInstanceModel>>>(IslandBossMonsterToolTipView::TOOL_TIP_ID,
                                                   _instance->Model());
}

void IsleBossViewMediator::SetupView(const Ref<IsleBossView>& view) {
  using Self = IsleBossViewMediator;
  Listen(Events(), &BossInstanceEvents::InstanceStateChangedEvent, {this, &Self::ShowState});
  Listen(Events(), &BossInstanceEvents::HealthChangedEvent, {this, &Self::HandleHealthChanged});
  Listen(view, &IsleBossView::ClickEvent, {this, &Self::HandleClicked});
  ShowState();
  // Also sets _shownHealth, with which the next change is compared.
  ShowHealth();
}

void IsleBossViewMediator::ShowState() {
  const auto view = View();
  // A boss who has gone leaves the view untouched; the container hears the same event and takes
  // the view away.
  if (!Model()->IsThere()) {
    return;
  }
  view->BacktimeView().SetBackTime(Model()->NextPhaseBacktime());
  if (Model()->IsDead()) {
    view->ShowFallen(
        DictExt::GetUIResourceAssetId(Model()->DictProvider()->D(), UIResourceConsts::BOSS_PLACEHOLDER));
  } else {
    const auto& apr = Model()->BossInfo()->AprDic;
    view->ShowAlive(apr ? AprDicExt::GetAnimationAssetId(*apr) : "");
  }
}

void IsleBossViewMediator::ShowHealth() {
  _shownHealth = Model()->CurrentHealth();
  View()->HealthBar().SetValue(Model()->CurrentHealthPercent());
  View()->HealthLabel().SetText(Model()->HealthBarValue());
}

void IsleBossViewMediator::HandleHealthChanged() {
  // Only a loss counts as a hit: from 500 to 450 he flinches, from 450 to 480 just the bar moves.
  // The comparison must come before ShowHealth, which overwrites the old value.
  if (Model()->CurrentHealth() < _shownHealth) {
    View()->Play("hit");
  }
  ShowHealth();
}

void IsleBossViewMediator::HandleClicked() {
  // A guest, or anyone once the boss is dead, has no captain's tab; the window then opens on its
  // first one.
  Game::Instance()->Get<Bosses>()->ShowBossWindow(Model()->Id(), BossWindowState::CAPTAIN_STATE);
}

// His place

void IsleBossContainer::ShowIsle(const Ref<world::IIsle>& isle) {
  const auto bosses = Game::Find<Bosses>();
  const auto world = Game::Find<WorldManager>();
  if (!bosses || !world || isle->IsDisposed()) {
    return;
  }
  _isle = isle;
  const auto listen = [this](const auto& source, auto event) {
    _subscriptions.Listen(source, event, {this, &IsleBossContainer::Check});
  };
  // Only at the end of the flight is the player there.
  listen(world->WorldEngineEvents(), &world::WorldEngineEvents::MoveCompleteEvent);
  listen(bosses->Events(), &BossEvents::CurrentBossInstanceChangedEvent);
  listen(bosses->Events(), &BossEvents::CurrentCreateRequestChangedEvent);
  // The player may be here already, with no event to follow, so the first look is taken at once.
  Check();
}

void IsleBossContainer::HideIsle() {
  _subscriptions.Clear();
  _stateSubscription.Clear();
  _isle = nullptr;
  Clear();
}

Ref<BossInstance> IsleBossContainer::FindBoss() const {
  const auto& model = Game::Instance()->Get<Bosses>()->Model();
  const auto instance = model ? model->CurrentInstance() : Ref<BossInstance>();
  if (!instance || !instance->Model()->IsThere()) {
    return {};
  }
  const auto& location = instance->Model()->InstanceInfo()->location();
  // Type and id must both match. _isle is read without a check here, since Check returns early
  // when there is none.
  const bool isHere = location.type() == _isle->LocationType() && location.id() == _isle->Id();
  return isHere ? instance : Ref<BossInstance>();
}

void IsleBossContainer::Check() {
  if (!_isle || _isle->IsDisposed() || !_isle->IsCurrentIsle()) {
    return;
  }
  const auto& model = Game::Instance()->Get<Bosses>()->Model();
  // A boss who is present goes before a request, even if one is still stored.
  if (const auto instance = FindBoss()) {
    ShowBoss(instance);
  } else if (model && model->CurrentCreateRequest) {
    ShowRequest(model->CurrentCreateRequest);
  } else {
    Clear();
  }
  // He may leave while the player looks on, or come back. His view hears of it first.
  _stateSubscription.Clear();
  // Listens to the current boss even if FindBoss refused him, or his return would go unnoticed.
  // The subscription is renewed on each run because the current boss may be another by now, and
  // clearing it first keeps one event from running Check several times.
  if (const auto instance = model ? model->CurrentInstance() : Ref<BossInstance>()) {
    _stateSubscription.Listen(instance->Events(), &BossInstanceEvents::InstanceStateChangedEvent,
                              {this, &IsleBossContainer::Check});
  }
}

void IsleBossContainer::ShowBoss(const Ref<BossInstance>& instance) {
  // Check also runs on each change of his state. Without this return the view would be made anew
  // every time: he would drop from above again, and his fall would never be seen.
  if (_boss && _boss->BossInstance() == instance) {
    return;
  }
  Clear();
  _boss = _bossTemplate.Make(*this);
  _boss->Init(instance);
}

void IsleBossContainer::ShowRequest(const Ref<BossCreateRequestData>& request) {
  Clear();
  _request = _requestTemplate.Make(*this);
  _request->Init(*request);
}

void IsleBossContainer::Clear() {
  // The field is emptied before the object is destroyed, so it never points to a view on its way
  // out.
  if (const auto view = std::exchange(_boss, {})) {
    view->GetObject().Destroy();
  }
  if (const auto view = std::exchange(_request, {})) {
    view->GetObject().Destroy();
  }
}

}  // namespace boss
