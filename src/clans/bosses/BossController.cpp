/*
 * Keeps the model of the bosses in step with the server and runs the paid actions against them and
 * their minions. Lists and news pass through SetInstance, which updates a known boss or adds a new
 * one, and listeners learn of it by events. A fight is opened locally first, then the request goes
 * out through the payer, and a refusal can make the answer's handler leave the fight. Such answers
 * may come after disposal, so their handlers carry what they need as arguments and test IsDisposed
 * before using the controller's own events.
 */
#include "clans/bosses/BossController.h"

#include "clans/bosses/Bosses.h"
#include "data/cost/Payer.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/BossScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/BossService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModBoss.pb.h"
#include "session/combat/ICombat.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using namespace protocol::boss;
using ExpectedErrorsHandler::HandleErrorChain;

namespace boss {
namespace {

/// What costs something may be refused by the purse, by the boss, or by both: each tells the player.
struct Refusal {
  // Both chains run in the initializers, whatever the first one finds. Joined by a
  // short-circuiting "or", a refusal by the purse would hide the one by the boss.
  template <class Answer>
  explicit Refusal(const Answer& answer)
      : isByPurse(HandleErrorChain(answer.ext_error_code(), ExpectedBillingErrors())),
        isByBoss(HandleErrorChain(answer.error_code(), ExpectedBossErrors())) {}
  explicit operator bool() const { return isByPurse || isByBoss; }

  bool isByPurse;
  bool isByBoss;
};

}  // namespace

BossController::BossController(Ref<BossModel> model, Ref<BossEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _bossService(ServiceFactory::GetService<BossService>()) {}

void BossController::HandleRun() {
  using Self = BossController;
  Listen(_bossService, &BossService::InstanceInfoEvent, {this, &Self::HandleInstanceInfo});
  Listen(_bossService, &BossService::MonsterHealthChangedEvent, {this, &Self::HandleMonsterHealth});
  Listen(_bossService, &BossService::CreateRequestEvent, {this, &Self::HandleCreateRequest});
  Listen(_bossService, &BossService::MinionAttackEvent, {this, &Self::HandleMinionAttack});
  Listen(_bossService, &BossService::MinionAttackServerCancelationEvent, {this, &Self::HandleMinionCanceled});
  Listen(Model()->Game()->Get<WorldManager>()->Events(),
         &world::WorldControllerEvents::CurrentIsleChangedEvent, {this, &Self::HandleCurrentIsleChanged});
}

void BossController::RequestFirstData() {
  // The initialization is complete only when this is answered. After a new login the same request
  // is made again.
  AddRequestToken(_bossService->ReadyToListen())->AddResultHandler({this, &BossController::HandleReady});
}

void BossController::HandleLoggedInAgain() {
  // The server names the bosses only to those who listen, and whatever has changed meanwhile is lost.
  if (IsInit()) {
    RequestFirstData();
  }
  Events()->LoggedInAgainEvent();
}

void BossController::HandleReady() { CompleteInit(); }

void BossController::Dispose() {
  if (const auto model = Model()) {
    // Goes over a copy, because removing a boss while walking the model's own map could invalidate
    // the iterator. The base is disposed of last, as the model is still needed here.
    for (const auto& [id, instance] : std::map(model->Storage())) {
      model->RemoveBoss(instance);
    }
  }
  AbstractController::Dispose();
}

// Which bosses there are

Ref<BossInstance> BossController::SetInstance(const Shared<InstanceInfo>& info) {
  // A known boss is updated in place, so references to him and the subscriptions below stay valid.
  if (const auto known = Model()->GetBoss(info->id())) {
    known->SetInstanceInfo(info);
    return known;
  }
  const auto instance = Model()->AddBoss(info);
  // Subscribed only when a boss is added; doing it at each update would multiply the
  // notifications.
  if (instance) {
    Listen(instance->Events(), &BossInstanceEvents::CaptainInvitesChangedEvent,
           {this, &BossController::TellNotifications});
    Listen(instance->Events(), &BossInstanceEvents::MyTeamsInfoChangedEvent,
           {this, &BossController::TellNotifications});
  }
  return instance;
}

void BossController::TellNotifications() { Events()->TotalNotificationNumChangedEvent(); }

void BossController::GetInstanceList() {
  _bossService->GetInstanceList()->AddResultHandler({this, &BossController::HandleInstanceList});
}

void BossController::HandleInstanceList(AnswerToken<GetInstanceListAns>& token) {
  // The answer may come after disposal, when there is no model left to fill.
  if (IsDisposed()) {
    return;
  }
  const auto answer = token.Result();
  std::vector<Ref<BossInstance>> instances;
  for (const auto& info : ShareRecords(answer, *answer->mutable_instances())) {
    // Bosses for whom no instance can be made are left out of the event. Those whom the answer
    // doesn't name aren't removed from the model here.
    if (const auto instance = SetInstance(info)) {
      instances.push_back(instance);
    }
  }
  Events()->InstanceListChangedEvent(instances);
}

void BossController::HandleInstanceInfo(const Shared<InstanceInfoEvt>& news) {
  // The record is a part of the message, so it is passed on with the message as its owner.
  const auto instance = SetInstance(Shared<InstanceInfo>(news, news->mutable_instance_info()));
  if (!instance) {
    return;
  }
  const auto& location = news->instance_info().location();
  const auto isle = Model()->Game()->Get<WorldManager>()->Model()->CurrentIsle();
  // Type and id must both match: id 7 of one location type is another place than id 7 of a second
  // type.
  if (isle && isle->LocationType() == location.type() && isle->Id() == location.id()) {
    Model()->CurrentInstanceId = instance->Model()->Id();
    if (instance->Model()->IsThere()) {
      // Whoever was called is here: else he would still be awaited once this one has gone.
      Model()->CurrentCreateRequest = nullptr;
    }
    Events()->CurrentBossInstanceChangedEvent(Model()->CurrentInstanceId);
  }
  // Tested after the event, since a listener may have disposed of this controller in the meantime.
  if (!IsDisposed()) {
    instance->Controller()->GetCaptainTeamList(Model()->User()->UserId());
  }
}

void BossController::HandleMonsterHealth(const Shared<MonsterHealthEvt>& news) {
  if (const auto instance = Model()->CurrentInstance()) {
    instance->SetCurrentHealth(news->current_health());
  } else {
    Debug::LogWarning(
        "BossController: @BossServiceOnMonsterHealthChangedEvent event received but there is no current "
        "monster");
  }
}

void BossController::HandleCreateRequest(const Shared<CreateRequestEvt>& news) {
  // A new call replaces the earlier one; they aren't queued.
  Model()->CurrentCreateRequest =
      BossCreateRequestData::Create(*news, *Model()->Game()->Get<IDictProvider>());
  Events()->CurrentCreateRequestChangedEvent();
}

void BossController::HandleCurrentIsleChanged() {
  // A call belongs to the isle where it was made, so it is dropped on every change. The event is
  // raised even if there was none.
  Model()->CurrentCreateRequest = nullptr;
  Events()->CurrentCreateRequestChangedEvent();
}

// Fights

void BossController::BeginBattle(int64_t optionId, int32_t variantId) {
  const auto game = Model()->Game();
  const auto payer = game->Get<UserManager>()->Payer();
  // Tested before the fight is opened, so that a second press during a payment neither opens
  // another fight nor sends another request.
  if (payer->IsPaying()) {
    return;
  }
  const auto instance = CurrentInstanceModel();
  // It waits behind the window until the server calls.
  if (const auto combat = game->Get<Bosses>()->TryRunBossCombat(instance, {})) {
    // Sent only if the fight could be opened. The boss, the choice and the fight travel with the
    // handler, because the model may name another boss by the time the answer comes.
    payer->Await(_bossService->BeginBattle(optionId, variantId))
        ->AddResultHandler(
            {this, &BossController::HandleBattle, instance, std::pair(optionId, variantId), combat});
  }
}

void BossController::HandleBattle(AnswerToken<BeginBattleAns>& token, Ref<BossInstanceModel> instance,
                                  std::pair<int64_t, int32_t> attack, Ref<ICombat> combat) {
  // The fight was opened before the server agreed, so a refusal has to close it, even after
  // disposal.
  if (Refusal(*token.Result())) {
    combat->Leave();
    return;
  }
  // Needs only the arguments and the global bus, so it is published even if this controller has
  // been disposed of.
  EventBus::Instance().BossScope->AttackBossEvent.Publish([&](auto& args) {
    args.BossInstanceModel = instance;
    args.OptionId = attack.first;
    args.VariantId = attack.second;
  });
  if (!IsDisposed()) {
    IApp::Instance().PopupController().CloseAllForce();
  }
}

Ref<BossInstanceModel> BossController::CurrentInstanceModel() const {
  // Empty without a model, as after disposal, and also when there is no current boss. Callers pass
  // an empty result on.
  const auto instance = Model() ? Model()->CurrentInstance() : Ref<BossInstance>();
  return instance ? instance->Model() : Ref<BossInstanceModel>();
}

void BossController::HandleMinionAttack(const Shared<MinionAttackEvt>& news) {
  HandleExternalMinionAttack(*news);
}

void BossController::HandleExternalMinionAttack(const MinionAttackEvt& attack) {
  const auto game = Model()->Game();
  // The server counts in milliseconds and BackTime in seconds: 30,000 becomes 30.
  const auto backTime = Make<BackTime>(TimeUtils::MsToSec(attack.backtimer()));
  const auto minion = MonsterData::Create(attack.monster_info(), *game->Get<IDictProvider>());
  if (!minion->HasMonster()) {
    // His window couldn't be shown, and behind it the player would wait for ever.
    return;
  }
  // Stored before the fight is tried, so he stays the current minion even if none could be opened.
  // PayoffMinion takes him from here.
  Model()->CurrentMinion = minion;
  const auto bosses = game->Get<Bosses>();
  const auto combat = bosses->TryRunBossMinionCombat(backTime);
  if (!combat) {
    return;
  }
  bosses->ShowBossMinionWindow(combat, minion, backTime);
  EventBus::Instance().BossScope->MinionAttackEvent.Publish([&](auto& args) {
    args.BossInstanceModel = CurrentInstanceModel();
    args.MonsterData = minion;
  });
}

void BossController::AttackMinion(const Ref<ICombat>& combat) {
  const auto payer = Model()->Game()->Get<UserManager>()->Payer();
  if (!payer->IsPaying()) {
    payer->Await(_bossService->MinionJumpToCombat())
        ->AddResultHandler({this, &BossController::HandleMinionAttacked, combat});
  }
}

void BossController::HandleMinionAttacked(AnswerToken<MinionJumpToCombatAns>& token, Ref<ICombat> combat) {
  const Refusal refusal(*token.Result());
  // A refusal by the boss while the fight still waits ends it. A refusal by the purse alone, or
  // one by the boss after the state has moved on, matches neither branch and changes nothing.
  // Without a refusal only the success is told.
  if (refusal.isByBoss && combat->GetState() == CombatStates::Await) {
    combat->Leave();
    if (!IsDisposed()) {
      Events()->MinionCanceledEvent();
    }
  } else if (!refusal && !IsDisposed()) {
    Events()->MinionSuccessAttackEvent();
  }
  // Whoever can't pay is still attacked when the time is up, and a fight that has begun meanwhile goes on.
}

void BossController::PayoffMinion(const Ref<ICombat>& combat) {
  const auto payer = Model()->Game()->Get<UserManager>()->Payer();
  if (!payer->IsPaying()) {
    // The boss and the minion are taken now, since the model may hold others, or be gone, when the
    // answer comes.
    payer->Await(_bossService->MinionAttackCancel())
        ->AddResultHandler({this, &BossController::HandleMinionPaidOff, combat, CurrentInstanceModel(),
                            Model()->CurrentMinion});
  }
}

void BossController::HandleMinionPaidOff(AnswerToken<MinionAttackCancelAns>& token, Ref<ICombat> combat,
                                         Ref<BossInstanceModel> instance, Ref<MonsterData> minion) {
  // After a refusal the fight is left as it is, and the minion still waits.
  if (Refusal(*token.Result())) {
    return;
  }
  // The fight was handed in by the caller and doesn't depend on this controller, so it is left
  // even after disposal.
  combat->Leave();
  if (!IsDisposed()) {
    Events()->MinionSuccessPayoffEvent();
  }
  // There may have been no current minion when the payment was sent; then nobody is reported as
  // driven off.
  if (minion) {
    EventBus::Instance().BossScope->MinionKickedEvent.Publish([&](auto& args) {
      args.BossInstanceModel = instance;
      args.MonsterData = minion;
    });
  }
}

void BossController::HandleMinionCanceled(const Shared<MinionAttackServerCancelationEvt>&) {
  Debug::Log("BossInstanceController: BossServiceOnMinionAttackServerCancelationEvent");
  // The same event as after a refusal by the boss in HandleMinionAttacked, so listeners can't tell
  // the two apart.
  Events()->MinionCanceledEvent();
}

}  // namespace boss
