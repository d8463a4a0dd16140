/*
 * Plays whole fights with the client's combat code against the practice server, with no screen.
 * The fixture lends the client what it needs, Play drives the client's controller from joining to
 * the end, and Choose asks the server's referee which move comes next. Server state is reached
 * through server.Do, while the client's side is moved on by stepping the test engine. The second
 * test sets its fight up on the server before the client joins and follows the turn order by the
 * service's events.
 */
#include "framework/EventBus.h"
#include "net/services/CombatService.h"
#include "practice/combat/Fights.h"
#include "tests/combat/ScriptedFight.h"
#include "tests/net/PracticeGame.h"

using namespace protocol::combat;
using practice::Fights;
using practice::GameServer;
using practice::Referee;

namespace {

/// The client's fight without a screen, against the practice game.
class PracticeFight : public PracticeGame {
 protected:
  PracticeFight() {
    server.Do([&] {
      auto& rules = server.Remembered<practice::FightRules>(GameServer::EVERYBODY);
      rules.pace = 0;
      rules.thought = std::chrono::milliseconds(0);
    });
    game->Add<CombatManager>(Make<CombatManager>(game));
    // The client gets the server's own tables as text, so both sides know the same spells.
    game->Add<IDictProvider>(Make<GivenDicts>(content.Tables().DebugString()));
    game->Add<IUserSettings>(Make<UserSettingsStub>());
    // Without a purse no spell is ever enabled.
    user->SetMoney(protocol::ResourceSet());
  }
  ~PracticeFight() override {
    // Leaving has to take the combat out of the manager, or this loop would not end. The game goes
    // last because the manager is reached through it.
    while (const auto left = game->Get<CombatManager>()->CurrentCombat()) {
      left->Leave();
    }
    Game::SetInstance({});
  }

  /// The client joins, and the player does what the referee would, until it is over.
  void Play(const Ref<ScriptedCombat>& combat) {
    // A failed ASSERT leaves only Play, so the expectations after the call in the test still run.
    ASSERT_TRUE(combat->TryRun());
    const auto controller = combat->Controller();
    const auto model = combat->Model();
    const auto shown = [&] { return combat->Mediator()->shown; };
    ASSERT_TRUE(test.RunFastUntil([&] { return std::ranges::count(shown(), "scene") == 1; }));
    controller->NotifyShowViewProcessComplete();
    // GameOver is part of the wait because the fight may end while the field is closed. If neither
    // comes, the loop ends too, and the assertion below it reports the stalled fight.
    while (test.RunFastUntil([&] { return controller->IsFieldOpen() || model->GameOver; }) &&
           !model->GameOver) {
      const auto action = Choose();
      // The news of the end may still be on their way.
      test.StepFrame();
      const auto spell = model->MyPlayer()->TryGetSpell(action.spellkey());
      if (spell) {
        // The client allows whatever the server does.
        EXPECT_TRUE(spell->CanUse());
        controller->SpellCalled({.Spell = spell,
                                 .srcX = static_cast<int32_t>(action.src().x()),
                                 .srcY = static_cast<int32_t>(action.src().y())});
        // Waits until the client itself shows the cooldown, so the next round does not start on a
        // state from before the cast.
        ASSERT_TRUE(test.RunFastUntil([&] { return spell->Cooldown() != 0; }));
        ++casts;
      } else if (action.id() == SWAP_STONES) {
        controller->Swap(static_cast<int32_t>(action.src().x()), static_cast<int32_t>(action.src().y()),
                         static_cast<int32_t>(action.dst().x()), static_cast<int32_t>(action.dst().y()));
        ++swaps;
      }
    }
    ASSERT_TRUE(model->GameOver);
    EXPECT_EQ(model->GameOver->LoosePlayer->CurrentHealth(), 0);
  }

  /// What the player would do next, by the referee's own choice.
  Referee::Action Choose() {
    Referee::Action action;
    server.Do([&] {
      // The action stays as it was made when there is no fight, when it is not LUMI's turn or when
      // she has already moved.
      const auto referee = server.Remembered<Fights>().Current();
      if (referee && referee->Turn() == practice::Hero::LUMI && !referee->HasMoved()) {
        action = referee->Choose(6);
      }
    });
    return action;
  }

  int swaps = 0;
  int casts = 0;
  Ref<EventBus> bus = Make<EventBus>();
  Ref<SmallGame> game = SmallGame::Run();
  Ref<ScriptedUsers> users = Make<ScriptedUsers>();
  Ref<UserData> user = users->GetData(Record<protocol::UserInfo>("user_id: 1"));
};

TEST_F(PracticeFight, IsPlayedToItsEnd) {
  Play(Make<ScriptedCombat>(game, user, Ref<ICombatService>(Get<CombatService>()), users));
  EXPECT_GT(swaps, 3);
  EXPECT_GT(casts, 0);
}

TEST_F(PracticeFight, IsPlayedByThreeAgainstThree) {
  using Row = std::vector<uint64_t>;
  // The front of each row is the one who may act. The rival made of monster 101 is expected under
  // the id 1000101.
  std::array<Row, 2> rows{Row{practice::Hero::LUMI, 11, 12}, Row{1000101, 13, 14}};
  server.Do([&] {
    practice::FightMode mode;
    mode.rival = practice::FighterOfMonster(server, 101);
    mode.mates = {practice::FighterOf(server, 11), practice::FighterOf(server, 12)};
    mode.rivals = {practice::FighterOf(server, 13), practice::FighterOf(server, 14)};
    mode.health = 60;
    ASSERT_EQ(server.Remembered<Fights>().Begin(std::move(mode), {}, std::chrono::milliseconds(0)), 0);
  });
  // The client turns its rows by this news, and shows the first ones.
  const auto service = Get<CombatService>();
  std::set<uint64_t> seen;
  service->SwitchTurnEvent += [&](const auto& push) {
    for (Row& row : rows) {
      // A new round moves both fronts to the back: LUMI, 11, 12 becomes 11, 12, LUMI. Within a
      // round the rows stay as they are.
      std::ranges::rotate(row, row.begin() + (push->is_round_changed() ? 1 : 0));
    }
  };
  service->PlayerRemovedEvent += [&](const auto& push) {
    for (Row& row : rows) {
      std::erase(row, push->user_id());
    }
  };
  service->PlayersActionEvent += [&](const auto& push) {
    seen.insert(push->user_id());
    EXPECT_TRUE(rows[0].front() == push->user_id() || rows[1].front() == push->user_id());
  };
  Play(Make<ScriptedCombat>(game, user, Ref<ICombatService>(service), users, Make<BackTime>(0.0f)));
  EXPECT_GT(swaps, 1);
  EXPECT_EQ(seen.size(), 5u) << "all but the player";
  EXPECT_EQ(std::min(rows[0].size(), rows[1].size()), 1u) << "the last one stays until the result";
}

}  // namespace
