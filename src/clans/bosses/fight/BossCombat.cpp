/*
 * Puts together two kinds of fight, one with a boss and one with his minion, on top of the common
 * combat classes. Each InitMVC hands MakeParts the controller, view mediator and scene of its
 * kind, with their dependencies and services. The controllers change how a fight is requested and
 * called off, and the mediators change sounds, windows and the way home. The boss fight also
 * brings a factory that ties its spells to the team's assistants.
 */
#include "clans/bosses/fight/BossCombat.h"

#include <algorithm>

#include "clans/bosses/Bosses.h"
#include "combat/core/MakeParts.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "net/services/BossService.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModBoss.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;

namespace boss {
namespace {

// The boss fight uses it as it is; the minion fight adds a way to be called off.
class BossCombatController : public CombatController {
 public:
  using CombatController::CombatController;

 private:
  /// Somebody else asks for it, and pays.
  void RequestFight() override { StartAwaitJumpToCombatEvent(); }
};

class BossMinionCombatController final : public BossCombatController {
 public:
  BossMinionCombatController(Ref<CombatModel> model, Ref<::CombatEvents> events, Ref<ICombatService> service,
                             Ref<BossService> bossService)
      : BossCombatController(std::move(model), std::move(events), std::move(service)),
        _bossService(std::move(bossService)) {}

 private:
  void HandleRun() override {
    // Subscribed before the base runs, so a cancellation that comes while the fight starts isn't
    // missed.
    Listen(_bossService, &BossService::MinionAttackServerCancelationEvent,
           {this, &BossMinionCombatController::HandleCanceled});
    BossCombatController::HandleRun();
  }
  void HandleCanceled() {
    Debug::Log("BossMinionCombatController: BossServiceOnMinionAttackServerCancelationEvent");
    Leave();
  }

  Ref<BossService> _bossService;
};

/// Its end has no jingle.
class QuietCombatViewMediator : public OneOnOneCombatViewMediator {
 public:
  using OneOnOneCombatViewMediator::OneOnOneCombatViewMediator;

 private:
  void PlayResultSound() override {}
};

class BossCombatViewMediator final : public QuietCombatViewMediator {
 public:
  using QuietCombatViewMediator::QuietCombatViewMediator;

 private:
  void HandleUserSkillsChangedEvent(const CombatEvents::Players& players) override {
    QuietCombatViewMediator::HandleUserSkillsChangedEvent(players);
    const auto me = Model()->MyPlayer();
    // The count checks that the player is among those changed. Otherwise a loss from an earlier
    // change could sound again when only the opponent is named. Healing and a delta of 0 stay
    // silent.
    if (me && me->LastHealthDelta < 0 && std::ranges::count(players, me)) {
      PlaySound(Sounds::BOSS_BLOW);
    }
  }
  void HandleGameOver() override {
    // Stands in for the muted result sound, and only for a win; a defeat ends in silence here.
    if (Model()->GameOver->IsWin) {
      PlaySound(Sounds::BOSS_FALL);
    }
    QuietCombatViewMediator::HandleGameOver();
  }
  void HandleTerminate(protocol::combat::TerminateReason reason) override {
    QuietCombatViewMediator::HandleTerminate(reason);
    if (reason == protocol::combat::BOSS_KICKED) {
      // Others have beaten him meanwhile.
      DialogWindow::Show(GetValue("BOSS/RATING/TITLE_DEAD"),
                         GetValue("BOSS/LIST/STATE_DESC/DEAD_PARTICIPATED"));
    }
  }
};

class BossMinionCombatViewMediator final : public QuietCombatViewMediator {
 public:
  using QuietCombatViewMediator::QuietCombatViewMediator;

 private:
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override {
    const auto window = QuietCombatViewMediator::ShowAwaitCombatWindow(backTime);
    // There may be no current minion when the window opens; the title is then blank.
    const auto minion = Dependencies()->Game->Get<Bosses>()->Model()->CurrentMinion;
    window->SetTitle(minion ? minion->Title() : "");
    window->SetDescription(GetValue("BOSS/MINION/COMES"));
    return window;
  }
  /// The player flies home behind the result, where one sees it.
  Callback<void()> WayBack() override {
    return {Dependencies()->Game->Get<WorldManager>(), &WorldManager::GoHome};
  }
};

// Finds a spell's helpers in two steps: the spell's id leads to the cult spell of this boss, and
// that one's CultId to the assistants in the instance.
class BossCombatSpellDataFactory final : public Object, public ICombatSpellDataFactory {
 public:
  explicit BossCombatSpellDataFactory(Ref<BossInstanceModel> instance) : _instance(std::move(instance)) {}

  Ref<CombatSpellData> Create(const Dicts& dicts,
                              const Shared<protocol::combat::SpellCombat>& spellCombatInfo) override {
    const auto spell = Make<BossCombatSpellData>(dicts, spellCombatInfo);
    // Without an instance, or for a spell that isn't among the boss's cult spells, Assistants
    // stays empty. The spell is still a BossCombatSpellData, which the tooltip relies on.
    if (_instance) {
      const auto& cultSpells = _instance->BossInfo()->CultSpells;
      const auto found =
          std::ranges::find(cultSpells, spellCombatInfo->spell_key().spell_id(), &BossCultSpellData::SpellId);
      if (found != cultSpells.end()) {
        spell->Assistants = _instance->GetAssistantsByCultId(found->CultId());
      }
    }
    return spell;
  }

 private:
  const Ref<BossInstanceModel> _instance;
};

}  // namespace

// `user` is passed on twice and so isn't moved: a move into one argument could leave the other
// empty.
BossCombat::BossCombat(Ref<IGame> game, Ref<BossInstanceModel> instance, Ref<UserData> user,
                       Ref<BackTime> await)
    : AbstractCombat(std::move(game), user, user, std::move(await)), _instance(std::move(instance)) {}

void BossCombat::InitMVC() {
  MakeParts<CombatModel, ::CombatEvents, BossCombatController, BossCombatViewMediator>(
      {{Scenes::BossCombatScene}}, MakeDependencies({}, Make<BossCombatSpellDataFactory>(_instance)),
      ServiceFactory::GetService<CombatService>());
}

BossMinionCombat::BossMinionCombat(Ref<IGame> game, Ref<UserData> user, Ref<BackTime> await)
    : AbstractCombat(std::move(game), user, user, std::move(await)) {}

// The events belong to the controller, so whoever wants to listen must wait until InitMVC has made
// one.
Ref<::CombatEvents> BossMinionCombat::Events() const {
  return Controller() ? Controller()->Events() : Ref<::CombatEvents>();
}

// The boss service comes behind the usual combat service because it is the last parameter of
// BossMinionCombatController, which listens to it for the cancellation.
void BossMinionCombat::InitMVC() {
  MakeParts<CombatModel, ::CombatEvents, BossMinionCombatController, BossMinionCombatViewMediator>(
      {{Scenes::BossMinionCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>(),
      ServiceFactory::GetService<BossService>());
}

}  // namespace boss
