/*
 * Drives whole fights through a scripted service: a test pushes server events or answers a pending
 * request, then checks what the mediator showed, what the service was asked and what the screen
 * was told to play. A fight goes from the request through the wait, the call, the scene and the
 * join to the field, and leaves by its end or early. Changes of the field are played on game time,
 * so tests advance the engine before they compare the played list. The notices are shared by the
 * whole process, so the fixture puts them back after each test.
 */
#include "framework/bus/CombatScope.h"
#include "framework/EventBus.h"
#include "net/PlayerNotices.h"
#include "tests/combat/Deserter.h"
#include "tests/combat/ScriptedFight.h"

using namespace protocol::combat;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// What a screen would be told to play.
struct Screen : Object {
  // Writes a change as its type and then its cells as "x,y:stone", or a swap as its two places. An
  // item with neither, like the end of the fight, leaves only the name of its type.
  void Play(const Ref<CombatFieldChangesConvItem>& item) {
    std::string text = FieldChangedTypes_Name(item->ChangeType);
    if (item->Change) {
      for (const auto& cell : item->Change->Points()) {
        text += " " + std::to_string(cell.coordinate().x()) + "," + std::to_string(cell.coordinate().y()) +
                ":" + std::to_string(cell.stone_id());
      }
    } else if (item->Swap) {
      text += " " + std::to_string(item->Swap->src().x()) + "," + std::to_string(item->Swap->src().y()) +
              " " + std::to_string(item->Swap->dst().x()) + "," + std::to_string(item->Swap->dst().y());
    }
    played.push_back(text);
  }
  std::vector<std::string> played;
};

class Fight : public ScriptedFight {
 protected:
  // A copy, taken before the test's body can put its own hooks in.
  const PlayerNotices noticesBefore = PlayerNotices::Get();
  ~Fight() override { PlayerNotices::Get() = noticesBefore; }

  /// A push, if somebody listens.
  template <class Message>
  void Push(Event<Shared<Message>> ICombatService::*event, const std::string& text = "") {
    (static_cast<ICombatService&>(*service).*event)(Record<Message>(text));
  }
  void PushTurn(int userId) {
    Push(&ICombatService::SwitchTurnEvent, "timeout: 30000 user_id: " + std::to_string(userId));
  }
  // Has to be called before the event in question: what was played earlier isn't told again. Each
  // call subscribes anew, so a test that calls it in a loop must also unsubscribe.
  void Watch() { combat->Controller()->Events()->CombatGameEvents += {screen, &Screen::Play}; }
  // Tells whether the manager still has a current combat, which is how the tests see that a fight
  // was left.
  bool IsThere() const { return static_cast<bool>(game->Get<CombatManager>()->CurrentCombat()); }

  Ref<Screen> screen = Make<Screen>();
};

TEST_F(Fight, IsAskedForAwaitedShownAndJoined) {
  EXPECT_TRUE(NewCombat()->TryRun());
  const auto mediator = combat->Mediator();
  ScriptedCombatService::Reply(service->request, "time_out: 3000");
  EXPECT_EQ(combat->GetState(), CombatStates::Await);
  EXPECT_THAT(mediator->shown, ElementsAre("wait"));
  Push(&ICombatService::JumpToCombatEvent);
  // The call may arrive twice, yet the scene must be shown once.
  Push(&ICombatService::JumpToCombatEvent);
  EXPECT_THAT(mediator->shown, ElementsAre("wait", "scene"));
  Watch();
  // The join is sent only after the view has reported that it is ready, so there is no join to
  // answer before this line.
  combat->Controller()->NotifyShowViewProcessComplete();
  ScriptedCombatService::Reply(service->join, "answer { " + JOINED + " }");
  EXPECT_THAT(mediator->shown, ElementsAre("wait", "scene", "field"));
  EXPECT_EQ(combat->GetState(), CombatStates::Process) << "called before the countdown was over";
  EXPECT_FALSE(combat->Controller()->IsFieldOpen()) << "stones still fall";
  test.Advance(3);
  // The stones of the join's answer come to the screen as one ADD, and the field stays shut until
  // that has been played.
  EXPECT_THAT(screen->played, ElementsAre("ADD 0,0:1 0,1:3 1,0:4 1,1:5"));
  EXPECT_TRUE(combat->Controller()->IsFieldOpen());
  EXPECT_EQ(combat->GetState(), CombatStates::Process);
  EXPECT_THAT(service->asked, ElementsAre("request", "join"));
}

TEST_F(Fight, ThatIsResumedAsksForNoNewOne) {
  // With a back time of 0 there is nothing to wait for: the scene is shown without a request and
  // without a call.
  NewCombat(Make<BackTime>(0.0f))->TryRun();
  EXPECT_THAT(combat->Mediator()->shown, ElementsAre("scene"));
  EXPECT_THAT(service->asked, IsEmpty());
}

TEST_F(Fight, HearsOnlyItsOwnCall) {
  const auto waiting = NewCombat(Make<BackTime>(60.0f));
  waiting->TryRun();
  NewCombat(Make<BackTime>(3.0f))->TryRun();
  // One call arrives while two combats wait, with back times of 60 and 3. Only the second may take
  // it; the first must go on waiting.
  Push(&ICombatService::JumpToCombatEvent);
  EXPECT_THAT(waiting->Mediator()->shown, ElementsAre("wait"));
  EXPECT_THAT(combat->Mediator()->shown, ElementsAre("wait", "scene"));
}

TEST_F(Fight, OfACupWaitsUnseenForItsOwnCall) {
  const auto combats = game->Get<CombatManager>();
  const auto round = Make<ScriptedRound>(game, user, service, users);
  const auto call = [&] { Push(&ICombatService::JumpToCombatEvent); };
  const auto end = [&] { Push(&ICombatService::CombatTerminatedEvent); };
  // Announced while the arena searches, whose call and end are not its own.
  NewCombat()->TryRun();
  ScriptedCombatService::Reply(service->request, "time_out: 3000");
  round->TryRun();
  // The round has been run, but the fight that the arena searches for stays the current one and
  // gets the next call.
  EXPECT_EQ(combats->CurrentCombat(), combat);
  call();
  EXPECT_THAT(combat->Mediator()->shown, ElementsAre("wait", "scene"));
  end();
  EXPECT_EQ(combats->CurrentCombat(), round);
  // The round is current now but still unseen, so there is a current combat and no shown one.
  EXPECT_FALSE(combats->ShownCombat());

  // Called while another one is fought, it is lost to the player.
  Join();
  call();
  EXPECT_EQ(combat->GetState(), CombatStates::Process);
  // The call must neither end the running fight nor show the round's scene over it.
  EXPECT_THAT(round->Mediator()->shown, IsEmpty());

  // One that only shows its end gives way.
  Push(&ICombatService::CombatCompleteEvent, "is_win: true opponent_id: 2");
  call();
  // The completed fight is removed by the call, which leaves the round as the only combat and the
  // one on show.
  EXPECT_EQ(combats->Combats().size(), 1);
  EXPECT_EQ(combats->ShownCombat(), round);
  EXPECT_THAT(round->Mediator()->shown, ElementsAre("scene"));
  end();
  EXPECT_FALSE(IsThere()) << "its own end";
}

TEST_F(Fight, IsWatchedOnWhenTheLastOfASideHasLeft) {
  Join();
  // The player's own fighter is gone from the model, so every event below must be handled without
  // one.
  combat->Model()->RemovePlayer(1);
  PushTurn(2);
  Push(&ICombatService::PlayersActionEvent, "user_id: 2 action_id: SWAP_STONES src {} dst { y: 1 }");
  Push(&ICombatService::CooldownChangedEvent);
  Push(&ICombatService::CombatCompleteEvent, "opponent_id: 2");
  test.Advance(1);
  EXPECT_EQ(combat->GetState(), CombatStates::Complete);
  EXPECT_THAT(Faults(), IsEmpty());
}

TEST_F(Fight, IsLeftIfItCanNotBeJoined) {
  std::vector<std::string> toasts;
  // The hook writes to a local of this test, so it must not outlive the test for long; the
  // fixture's destructor takes it out.
  PlayerNotices::Get().ShowToast = [&](ToastTheme, const std::string& text) { toasts.push_back(text); };
  const char* const answers[] = {
      "error_code: -100",       // refused
      "",                       // no fight in it
      "answer { my_side: 7 }",  // nobody of the player's own
  };
  for (const char* answer : answers) {
    NewCombat()->TryRun();
    ScriptedCombatService::Reply(service->request);
    combat->Controller()->NotifyShowViewProcessComplete();
    // An answer may make the join throw. That is accepted here, as long as the fight has been
    // left.
    try {
      ScriptedCombatService::Reply(service->join, answer);
    } catch (const std::runtime_error&) {
    }
    EXPECT_FALSE(IsThere()) << answer;
  }
  // Three answers but two toasts: one of the failures is left without a word to the player.
  EXPECT_EQ(toasts.size(), 2);
}

TEST_F(Fight, PlaysSwapsOnceAndTakesRefusedOnesBack) {
  Join();
  Watch();
  const auto controller = combat->Controller();
  controller->Swap(0, 0, 1, 0);
  EXPECT_FALSE(controller->IsFieldOpen());
  ScriptedCombatService::Reply(service->action, "error_code: -3");
  test.Advance(0.1);
  // At 0.1 s the swap itself is still being played, so the refusal waits behind it. By 0.4 s it
  // has been undone by the same swap with its ends exchanged.
  EXPECT_THAT(screen->played, ElementsAre("SWAP 0,0 1,0"));
  test.Advance(0.3);
  EXPECT_THAT(screen->played, ElementsAre("SWAP 0,0 1,0", "SWAP 1,0 0,0"));
  EXPECT_TRUE(controller->IsFieldOpen());

  controller->Swap(0, 0, 0, 1);
  ScriptedCombatService::Reply(service->action);
  // An empty src reads as 0,0 and the missing x of dst as 0, so this is the swap from 0,0 to 0,1
  // that was just made.
  Push(&ICombatService::PlayersActionEvent, "user_id: 1 action_id: SWAP_STONES src {} dst { y: 1 }");
  test.Advance(1);
  // Two entries from the refused swap and one from this one. The server's echo for user 1 adds
  // none.
  EXPECT_EQ(screen->played.size(), 3) << "one's own swap comes back from the server";
  EXPECT_FALSE(controller->IsFieldOpen()) << "each turn has one swap";
  PushTurn(2);
  Push(&ICombatService::PlayersActionEvent, "user_id: 2 action_id: SWAP_STONES src {} dst { y: 1 }");
  test.Advance(1);
  // The other fighter's swap was not played in advance, so the server's word for it is what shows
  // it.
  EXPECT_EQ(screen->played.size(), 4);
  EXPECT_FALSE(controller->IsFieldOpen());
  // Neither time nor the other's swap opens the field again, only the player's next turn.
  PushTurn(1);
  EXPECT_TRUE(controller->IsFieldOpen());
  EXPECT_THAT(service->asked, testing::Contains("swap 0,0 1,0"));
}

TEST_F(Fight, TakesASwapBackBeforeItShowsWhatHasHappenedWithoutIt) {
  Join();
  Watch();
  combat->Controller()->Swap(0, 0, 1, 0);
  // The turn was over by then, and the answer has got stuck behind the other one's.
  PushTurn(2);
  Push(&ICombatService::PlayersActionEvent, "user_id: 2 action_id: SWAP_STONES src {} dst { y: 1 }");
  Push(&ICombatService::FieldChangedEvent, "type: ADD");
  ScriptedCombatService::Reply(service->action, "error_code: -30");
  test.Advance(2);
  // The refusal arrives last but must be shown before the other's swap, or that swap would be
  // played on a field where the stones still lie in the wrong places. The ADD has no points, hence
  // the bare name.
  EXPECT_THAT(screen->played, ElementsAre("SWAP 0,0 1,0", "SWAP 1,0 0,0", "SWAP 0,0 0,1", "ADD"));
}

/// On a quick line the server tells what a swap has done before it answers.
TEST_F(Fight, ShowsASwapOnceWhateverComesBeforeItsAnswer) {
  // An empty coordinate reads as 0,0 and the missing stone as 0.
  const std::string burst = "DESTROY 0,0:0";
  // In the first case the news is the player's own and the swap is accepted, so nothing is undone.
  // In the second the refusal comes after it, so the undoing follows the burst. In the third the
  // news is the other fighter's: the swap is taken back before the burst and played again once it
  // is accepted.
  struct {
    const char* news;
    const char* answer;
    std::vector<std::string> played;
  } const cases[] = {
      {"user_id: 1 type: DESTROY points { coordinate {} }", "", {"SWAP 0,0 1,0", burst}},
      // An own spell's stones that fell last.
      {"user_id: 1 type: DESTROY points { coordinate {} }",
       "error_code: -3",
       {"SWAP 0,0 1,0", burst, "SWAP 1,0 0,0"}},
      {"user_id: 2 type: DESTROY points { coordinate {} }",
       "",
       {"SWAP 0,0 1,0", "SWAP 1,0 0,0", burst, "SWAP 0,0 1,0"}},
  };
  Join();
  for (const auto& [news, answer, played] : cases) {
    SCOPED_TRACE(news);
    screen->played.clear();
    // All cases share one fight, so the screen is subscribed here and unsubscribed at the end of
    // each round; otherwise the second case would note everything twice.
    Watch();
    combat->Controller()->Swap(0, 0, 1, 0);
    Push(&ICombatService::FieldChangedEvent, news);
    ScriptedCombatService::Reply(service->action, answer);
    test.Advance(2);
    EXPECT_EQ(screen->played, played);
    combat->Controller()->Events()->CombatGameEvents -= {screen, &Screen::Play};
  }
}

TEST_F(Fight, CastsASpellOnceForAQuickSecondPress) {
  Join();
  const auto spell = combat->Model()->MyPlayer()->Spells().back();
  // Counts the very text that the scripted service notes for this cast: spell 11, no chosen cell
  // and no target.
  const auto casts = [&] { return std::ranges::count(service->asked, "cast 11 at 0,0 on 0"); };
  for (int i = 0; i < 2; ++i) {
    combat->Controller()->SpellCalled({.Spell = spell});
  }
  // The second press comes before the answer to the first and must not reach the server.
  EXPECT_EQ(casts(), 1);
  ScriptedCombatService::Reply(service->action, "error_code: -10");
  // The refusal ends the wait, so the same spell may be asked for again.
  combat->Controller()->SpellCalled({.Spell = spell});
  EXPECT_EQ(casts(), 2);
}

TEST_F(Fight, ShutsTheFieldUntilASpellHasChangedIt) {
  Join();
  const auto controller = combat->Controller();
  const auto spell = combat->Model()->MyPlayer()->Spells().front();
  ASSERT_TRUE(spell->IsFieldBehaviorType());
  // Selecting shuts the field, and casting takes the selection back but keeps the field shut until
  // the server has answered. The callers check what each answer leads to.
  const auto cast = [&](const std::string& answer) {
    controller->SelectSpell(spell);
    EXPECT_TRUE(spell->Selected);
    EXPECT_FALSE(controller->IsFieldOpen());
    controller->SpellCalled({.Spell = spell, .srcX = 1, .srcY = 0});
    EXPECT_FALSE(spell->Selected);
    EXPECT_FALSE(controller->IsFieldOpen());
    ScriptedCombatService::Reply(service->action, answer);
  };
  // A refused cast changes no stones, so the field opens at once and the spell isn't marked as
  // used.
  cast("error_code: -10");
  EXPECT_TRUE(controller->IsFieldOpen());
  EXPECT_FALSE(spell->UseFlag);
  // An accepted cast keeps the field shut, since the change of the field that it causes is still
  // to come.
  cast("");
  EXPECT_TRUE(spell->UseFlag);
  EXPECT_FALSE(controller->IsFieldOpen());
  // A spell of another kind changes nothing about that, nor does its refusal.
  controller->SpellCalled({.Spell = combat->Model()->MyPlayer()->Spells().back()});
  EXPECT_FALSE(controller->IsFieldOpen());
  ScriptedCombatService::Reply(service->action, "error_code: -10");
  EXPECT_FALSE(controller->IsFieldOpen());
  // This is the change that the field has been waiting for.
  Push(&ICombatService::FieldChangedEvent, "type: DESTROY points { coordinate {} }");
  EXPECT_TRUE(controller->IsFieldOpen());
  EXPECT_EQ(std::ranges::count(service->asked, "cast 12 at 1,0 on 0"), 2);
  controller->SelectSpell(spell);
  controller->SelectSpell(spell);
  EXPECT_FALSE(spell->Selected) << "the second press takes it back";
}

TEST_F(Fight, EndsWhenAllHasBeenPlayedAndIsToldOnce) {
  int finished = 0;
  // The handler counts into a local, so it is taken off the bus again before the test returns.
  const auto count = Callback<void(const CombatScope::CombatFinishedEventArgs&)>([&](const auto& args) {
    ++finished;
    EXPECT_TRUE(args.IsWin);
    EXPECT_EQ(args.OpponentId, 2);
  });
  bus->CombatScope->CombatFinishedEvent += count;
  Join();
  Watch();
  Push(&ICombatService::FieldChangedEvent, "type: ADD");
  Push(&ICombatService::CombatCompleteEvent, "is_win: true opponent_id: 2 drop { experience: 5 }");
  // The repeated end is only logged and must not queue a second GAME_OVER.
  Push(&ICombatService::CombatCompleteEvent, "is_win: true opponent_id: 2 drop { experience: 5 }");
  EXPECT_TRUE(HasLogged("GAME_OVER_EXIST_IN_QUEUE"));
  // The state changes as soon as the message comes, while the finished event waits until ADD and
  // GAME_OVER have been played.
  EXPECT_EQ(combat->GetState(), CombatStates::Complete);
  EXPECT_EQ(combat->Model()->GameOver->LoosePlayer->UserId(), 2);
  test.Advance(1);
  EXPECT_THAT(screen->played, ElementsAre("ADD", "GAME_OVER"));
  EXPECT_EQ(finished, 1);
  bus->CombatScope->CombatFinishedEvent -= count;

  combat->Leave();
  combat->Leave();
  // Leaving twice must confirm the rewards once.
  EXPECT_EQ(std::ranges::count(service->asked, "rewards"), 1);
}

TEST_F(Fight, ThatNeverEndedConfirmsNoRewards) {
  Join();
  combat->Leave();
  // Without an end from the server there are no rewards to confirm, so leaving adds nothing to the
  // list.
  EXPECT_THAT(service->asked, ElementsAre("request", "join"));
}

TEST_F(Fight, CanBeLeftInsideEachOfItsEvents) {
  // Up to the last event that is raised.
  int raised = 1;
  for (int moment = 0; moment < raised; ++moment) {
    SCOPED_TRACE(moment);
    const auto deserter = Make<Deserter>();
    deserter->moment = moment;
    NewCombat();
    deserter->combat = combat;
    // Subscribes the same listener to every event it is given, whatever their argument types, so
    // that one count runs through all of them.
    const auto listen = [&](auto... events) { ((*events += {deserter, &Deserter::Hear}), ...); };
    combat->TryRun();
    const auto controller = combat->Controller();
    // Looked up at each use, because the player and the spells exist only after the join.
    const auto spell = [&] { return combat->Model()->MyPlayer()->Spells().front(); };
    ::CombatEvents& all = *controller->Events();
    listen(&all.InitEvent, &all.CombatTerminatedEvent, &all.StartAwaitCombat, &all.FinishAwaitCombat,
           &all.CombatGameEvents, &all.CombatGameEventsFinish, &all.SkillsWorkedEvents,
           &all.RequestPrepareView, &all.SwitchTurn, &all.DisplayHintEvent, &all.SwapStonesRequest,
           &all.CooldownChanged, &all.SpellUsed, &all.SpellApplied, &all.SelectedSpellChanged,
           &all.EffectsChanged, &all.UserSkillsChanged, &all.UserBalanceChanged, &all.ChatEvent);
    // The order is that of a real fight, and each step relies on the ones before it, as an answer
    // needs the request that was made. The amount of energy differs from run to run because the
    // user stays the same for all of them. The last step ends a fight that was never left on the
    // way.
    const std::function<void()> steps[] = {
        [&] { ScriptedCombatService::Reply(service->request, "time_out: 3000"); },
        [&] { Push(&ICombatService::JumpToCombatEvent); },
        [&] { controller->NotifyShowViewProcessComplete(); },
        [&] { ScriptedCombatService::Reply(service->join, "answer { " + JOINED + " }"); },
        [&] { test.Advance(1); },
        [&] { controller->Swap(0, 0, 1, 0); },
        [&] { ScriptedCombatService::Reply(service->action, "error_code: -3"); },
        [&] { controller->SelectSpell(spell()); },
        [&] { controller->SpellCalled({.Spell = spell()}); },
        [&] { ScriptedCombatService::Reply(service->action); },
        [&] { Push(&ICombatService::SpellAppliedEvent, "owner_user_id: 1 spell_key { spell_id: 12 }"); },
        [&] { Push(&ICombatService::CooldownChangedEvent); },
        [&] { Push(&ICombatService::EffectsChangedEvent, "user_id: 1"); },
        [&] { Push(&ICombatService::SkillsChangedEvent, "user_id: 1"); },
        [&] { Push(&ICombatService::CombatEventsEvent); },
        [&] { Push(&ICombatService::ShowHintEvent); },
        [&] { Push(&ICombatService::ChatEventEvent, "user_id: 2 msg: \"Hi\""); },
        [&] { user->SetMoney(*Record<protocol::ResourceSet>("energy: " + std::to_string(moment + 1))); },
        [&] { PushTurn(2); },
        [&] { test.Advance(1); },
        [&] { Push(&ICombatService::CombatCompleteEvent, "opponent_id: 2"); },
        [&] { Push(&ICombatService::CombatTerminatedEvent); },
    };
    for (const auto& step : steps) {
      // Once the listener has left the fight, the remaining steps have nothing to act on.
      if (!IsThere()) {
        break;
      }
      step();
    }
    EXPECT_FALSE(IsThere());
    // What the server still says of it is nobody's business any more.
    const int heard = deserter->count;
    Push(&ICombatService::CombatTerminatedEvent);
    Push(&ICombatService::JumpToCombatEvent);
    PushTurn(1);
    test.Advance(1);
    EXPECT_EQ(deserter->count, heard);
    raised = std::max(raised, heard + (heard > moment ? 1 : 0));
    // The listener, the fixture and the answer that the service still holds can each keep the
    // fight alive. They let go here, so that what remains is the local controller.
    deserter->combat = nullptr;
    combat = nullptr;
    service->action = nullptr;
    // The loop's own reference is the last.
    EXPECT_EQ(LiveObjects()["ScriptedController"], 1);
  }
  // Guards the loop itself: if events stopped being raised early on, it would end after a few runs
  // and prove little.
  EXPECT_GT(raised, 20);
  EXPECT_THAT(Faults(), IsEmpty());
}

TEST_F(Fight, LeavesNothingBehind) {
  Join();
  combat->Leave();
  combat = nullptr;
  // The service keeps the callbacks of the requests it was sent, and these may hold the fight, so
  // they are dropped before counting.
  service->join = nullptr;
  service->request = nullptr;
  // Gives work that was put off a chance to run and release what it holds.
  test.Advance(1);
  const auto left = LiveObjects();
  for (const char* name : {"ScriptedCombat", "CombatModel", "CombatPlayer", "CombatEvents",
                           "ScriptedController", "ScriptedMediator", "Conveyor"}) {
    EXPECT_FALSE(left.contains(name)) << name;
  }
}

}  // namespace
