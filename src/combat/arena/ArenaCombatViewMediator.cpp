/*
 * Shows what is particular to an arena fight: the text while waiting, the crystals won flying into
 * the purse, and where the player goes afterwards. WayBack and NextCombat both tell the kinds of
 * fight apart by the search type; an unknown one stands for a monster or for a fight taken up
 * without its request. They return callbacks that hold the game and the request themselves, so
 * these don't need the mediator when they run.
 */
#include "combat/arena/ArenaCombatViewMediator.h"

#include "combat/arena/ArenaCombat.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Rounding.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/state/ClientStateManager.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;
using protocol::combat::ProtoRequestCombatCmd;

namespace {

/// The result has shown itself by then.
constexpr float REWARD_DELAY = 0.8f;

void OpenOwnBuilding(const world::WorldModel& world, uint64_t userId, uint32_t type) {
  // Without an isle of this user in the world nothing opens.
  if (const auto isle = world.GetUserIsle(userId)) {
    isle->TryOpenBuildingByType(type);
  }
}

/// Whether another one of its horde comes after it.
bool HasFollower(const Dicts& dicts, const MonsterData& monster) {
  const auto row = DictExt::GetHordeMonsterDic(dicts, monster.MonsterDic()->monster_id());
  if (!row) {
    return false;
  }
  const auto horde = DictExt::GetHordeMonstersByMainMonsterIdSorted(dicts, row->main_monster_id());
  // Compares with the last of the sorted horde: with 11, 12 and 13, monster 12 has a follower and
  // 13 has none.
  return !horde.empty() && horde.back()->monster_id() != row->monster_id();
}

void ResolveMonsterOrigin(const Ref<IGame>& game, uint64_t userId,
                          const Ref<arena::AttackRequestedMonster>& monster) {
  const auto world = game->Get<WorldManager>()->Model();
  // Comes before the check of the world: a fight that was taken up without its request knows no
  // origin, so the client state is asked for instead.
  if (!monster) {
    game->Get<ClientStateManager>()->RequestClientState();
  } else if (!world) {
    return;
  } else if (monster->FromCave()) {
    OpenOwnBuilding(*world, userId, protocol::consts::BUILDING_CAVE);
  } else if (const auto isle = world->CurrentUserIsle();
             isle && HasFollower(game->Get<IDictProvider>()->D(), *monster->Monster())) {
    isle->ShowMonsterWindow();
  }
}

void ReturnToArena(const Ref<IGame>& game, uint64_t userId) {
  const auto world = game->Get<WorldManager>()->Model();
  const auto isle = world ? world->CurrentUserIsle() : Ref<world::UserIsle>();
  // Only if the player is on his own isle, so that nobody is pulled away from an isle he is
  // visiting.
  if (isle && isle->Id() == userId) {
    OpenOwnBuilding(*world, userId, protocol::consts::BUILDING_ARENA);
  }
}

void TellThatMonsterFlewAway() {
  const auto args = Make<AlertArgs>();
  args->Title = GetValue("MONSTER_WINDOW/FLEW_AWAY_TITLE");
  args->Description = GetValue("MONSTER_WINDOW/FLEW_AWAY_DESCRIPTION");
  Alert::Show(args);
}

}  // namespace

Ref<CombatWaitingWindowComponent> ArenaCombatViewMediator::ShowAwaitCombatWindow(
    const Ref<BackTime>& backTime) {
  const auto window = ModeMediator::ShowAwaitCombatWindow(backTime);
  window->SetTitle(GetValue("DUEL/OPPONENT_SEARCH"));
  switch (Model()->RequestedArena->RequestedCombatType) {
    case ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT:
      window->SetDescription(GetValue("AWAIT_COMBAT/ARENA/LEVEL_EQUAL_DESCRIPTION"));
      break;
    case ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT:
      window->SetDescription(GetValue("AWAIT_COMBAT/ARENA/POWER_EQUAL_DESCRIPTION"));
      break;
    // A fight taken up without its type gets an empty description.
    default:
      window->SetDescription("");
  }
  return window;
}

void ArenaCombatViewMediator::HandleGameOverShown(const GameOverViewRef& gameOverView) {
  ModeMediator::HandleGameOverShown(gameOverView);
  const auto flight = gameOverView->GetObject().GetBelow<RewardToBalanceTweener>();
  const auto& profit = Model()->GameOver->PlayerProfit.Data;
  const auto money = Model()->LoggedUser()->Money();
  // Without the flight, the profit or the balance the result stays as the base has shown it.
  if (flight && profit && money) {
    using protocol::consts::CRYSTALS;
    // The purse holds the gain already.
    const double gain = ResourceSetExt::GetValue(profit->resources(), CRYSTALS);
    flight->Ballance().Icon().SetAssetId(Payer::UsualIcon(MoneyType::CRYSTALS));
    // Starts from the balance before the fight: with 120 crystals now and 50 won it shows 70, and
    // 50 are sent flying. If 30 were left of the 50, the difference would be -20, and 0 is shown.
    flight->Ballance().SetValue(std::max(0.0, ResourceSetExt::GetValue(*money, CRYSTALS) - gain));
    flight->Play(ToWhole<int64_t>(gain), gameOverView->RewardsDelay() + REWARD_DELAY);
    _purse = &flight->Ballance();
    // Later changes are added to the purse one by one, as its value was set once above and doesn't
    // follow the balance by itself.
    Listen(Model()->LoggedUser(), &UserData::BalanceChangedEvent,
           {this, &ArenaCombatViewMediator::HandleBalanceChanged});
  }
}

/// The player may sell his spoils while he sees what he has won.
void ArenaCombatViewMediator::HandleBalanceChanged(const protocol::ResourceSet&,
                                                   const protocol::ResourceSet& gain) {
  constexpr float DURATION = 0.6f;
  const double crystals = ResourceSetExt::GetValue(gain, protocol::consts::CRYSTALS);
  // The purse is held weakly and may be gone with the result window. Changes in other resources
  // alone leave it as it is.
  if (const Ref purse = _purse.Lock(); purse && crystals != 0) {
    purse->Add(crystals, DURATION);
  }
}

Callback<void()> ArenaCombatViewMediator::WayBack() {
  const auto game = Dependencies()->Game;
  const uint64_t userId = Model()->User()->UserId();
  const auto arena = Model()->RequestedArena;
  // Checked first, because a monster fight also has a search object, with its default values.
  if (arena->RequestedCombatType == ProtoRequestCombatCmd::UNKNOWN_ARENA_COMBAT) {
    return
        [game, userId, monster = Model()->RequestedMonster] { ResolveMonsterOrigin(game, userId, monster); };
  }
  if (arena->FromArena) {
    return [game, userId] { ReturnToArena(game, userId); };
  }
  // A search begun elsewhere has no place of its own to return to.
  return {};
}

Callback<void()> ArenaCombatViewMediator::NextCombat() {
  const auto game = Dependencies()->Game;
  const auto arena = Model()->RequestedArena;
  if (arena->RequestedCombatType != ProtoRequestCombatCmd::UNKNOWN_ARENA_COMBAT) {
    // Keeps the type and the origin, so the next fight leads back to the same place. No `await` is
    // given, so it is paid for anew.
    return [game, arena] { ArenaCombat::TryRun(game, arena->RequestedCombatType, arena->FromArena); };
  }
  const auto monster = Model()->RequestedMonster;
  // Also the answer when the request was lost and no monster is known. One that has been replaced
  // in its place counts as gone.
  if (!monster || !monster->IsMonsterExist()) {
    return TellThatMonsterFlewAway;
  }
  return [game, monster] { ArenaCombat::TryRun(game, monster); };
}
