/*
 * Checks the conveyor that hands out queued items on game time, then what the combat model tells
 * about skills, spells, turns and rewards. The conveyor tests write each hand-out down with its
 * time, so that one list of strings proves both order and timing. The fighter tests join a
 * scripted fight and then replace skills by position or read the model; where a test needs its own
 * dictionaries, it changes them before it joins.
 */
#include "combat/core/Conveyor.h"
#include "data/items/ArtifactData.h"
#include "data/skills/Skills.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/combat/ScriptedFight.h"

using namespace protocol::combat;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The conveyor.

/// Notes when each item is handed out.
class Belt : public testing::Test {
 protected:
  struct Item : ConveyorItem {
    std::string name;
  };
  struct Log : Object {
    void Execute(const Ref<ConveyorItem>& item) {
      Note(As<Item>(item)->name);
      // The callback is taken out before it runs, so it fires for one item only, even if it plays
      // the conveyor and Execute is entered again from within.
      if (const auto call = std::exchange(during, {})) {
        call();
      }
    }
    void Complete() { Note("end"); }
    void Note(const std::string& what) {
      // Game time in hundredths of a second, so a hand-out at 0.6 s reads "swap 60". Rounding
      // hides the small errors of the float sums.
      notes.push_back(what + " " + std::to_string(std::lround(Time::Game() * 100)));
    }
    std::vector<std::string> notes;
    /// Inside of the next one.
    std::function<void()> during;
  };

  ~Belt() override { conveyor->Dispose(); }

  void Add(const std::string& name, float delay, float duration) {
    const auto item = Make<Item>();
    item->name = name;
    item->Delay = delay;
    item->Duration = duration;
    conveyor->Append(item);
  }

  // The order of these members counts: the engine is made first and destroyed last, and the log
  // must exist before the conveyor's callbacks are bound to it.
  TestEngine test;
  Ref<Log> log = Make<Log>();
  Ref<Conveyor> conveyor = Make<Conveyor>(Callback<void(const Ref<ConveyorItem>&)>(log, &Log::Execute),
                                          Callback<void()>(log, &Log::Complete));
};

TEST_F(Belt, HandsOutOneAfterTheOther) {
  Add("add", 0.2f, 0.4f);
  Add("swap", 0, 0.15f);
  Add("over", 0, 0);
  conveyor->Play();
  test.Advance(2);
  // The delay runs before a hand-out and the duration after it: 0.2, then 0.2 + 0.4 = 0.6, then
  // 0.6 + 0.15 = 0.75. The last item lasts 0, so the end comes at the same time.
  EXPECT_THAT(log->notes, ElementsAre("add 20", "swap 60", "over 75", "end 75"));
  EXPECT_TRUE(conveyor->IsIdle());
}

TEST_F(Belt, AnItemStoppedInItsDelayComesAgainAndOneThatWasHandedOutDoesNot) {
  Add("first", 0.2f, 0.4f);
  Add("second", 0, 0.1f);
  conveyor->Play();
  test.Advance(0.1);
  // At 0.1 the first item is still within its delay of 0.2, so it stays in the queue.
  conveyor->Stop();
  test.Advance(1);
  EXPECT_THAT(log->notes, IsEmpty());
  conveyor->Play();
  test.Advance(0.3);
  conveyor->Stop();
  conveyor->Play();
  test.Advance(1);
  // The second Play comes at 1.1 and the delay starts anew, which gives 1.3. The stop at 1.4 falls
  // into the duration of the first item; the next Play drops what is left of it and hands out the
  // second item at once, which ends at 1.5.
  EXPECT_THAT(log->notes, ElementsAre("first 130", "second 140", "end 150"));
}

TEST_F(Belt, WaitsWhileItIsPausedFromWithin) {
  log->during = [&] { conveyor->Pause(); };
  Add("destroy", 0.5f, -1);
  Add("next", 0, 0);
  conveyor->Play();
  test.Advance(1);
  // With a negative duration the delay of 0.5 doesn't count either: the item is handed out at 0.
  EXPECT_THAT(log->notes, ElementsAre("destroy 0"));
  EXPECT_FALSE(conveyor->IsIdle());
  conveyor->Play();
  // Play hands out the rest before it returns, as no time is advanced between it and this check.
  EXPECT_THAT(log->notes, ElementsAre("destroy 0", "next 100", "end 100"));
}

TEST_F(Belt, IsNotDoubledByAnAnimationThatEndsInsideItsOwnCall) {
  log->during = [&] {
    conveyor->Pause();
    conveyor->Play();
  };
  Add("destroy", 0, -1);
  Add("add", 0, 0.4f);
  Add("add again", 0, 0.4f);
  conveyor->Play();
  test.Advance(2);
  // If both the Play from within and the run that made the call went on, the queue would be worked
  // through twice at a time and "add again" could come before 40.
  EXPECT_THAT(log->notes, ElementsAre("destroy 0", "add 0", "add again 40", "end 80"));
}

// The fighters and what they cast.

class FightState : public ScriptedFight {
 protected:
  Ref<CombatPlayer> Me() const { return combat->Model()->MyPlayer(); }
  /// Health, most mana and so on, by position.
  static void SetSkills(CombatPlayer& player, const std::vector<int32_t>& values) {
    // The position in the list is the skill: 1 and 2 are the most health and mana, 3 and 4 the
    // current ones, and 12 is the stun. Relative values stay 0.
    PlayerInfo info;
    for (const int32_t value : values) {
      info.add_user_skills()->set_absolute_value(value);
    }
    player.SetPlayerSkills(info.user_skills());
  }
};

TEST_F(FightState, NotesWhatAChangeOfSkillsBrings) {
  Join();
  EXPECT_EQ(Me()->LastHealthDelta, 0);
  SetSkills(*Me(), {0, 100, 40, 20, 25, 5, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 3});
  // Position 3 now holds 20 and position 4 holds 25, so the fighter joined with 90 health and 20
  // mana.
  EXPECT_EQ(Me()->LastHealthDelta, -70);
  EXPECT_EQ(Me()->LastManaDelta, 5);
  EXPECT_EQ(Me()->TotalHealthDelta, 0);
  // Health, mana and the stun at position 12 are left out of this list, though they aren't 0.
  EXPECT_THAT(Me()->FiltredAbsoluteSkillsIndexes(), ElementsAre(5, 17));
  EXPECT_TRUE(Me()->HasStunned());
  SetSkills(*Me(), {0, 100});
  EXPECT_EQ(Me()->CurrentMana(), 0) << "positions that the server leaves out read 0";
}

TEST_F(FightState, TellsWhetherASpellCanBeCast) {
  dicts->Change(R"(
      spells { spell_id: 11 type: 1 } spells { spell_id: 12 type: 1 flags: 32 } spell_levels { spell_id: 11 level: 1 }
      spell_levels { spell_id: 12 level: 1 })");
  Join();
  const auto spell = Me()->TryGetSpell(*Record<protocol::SpellKey>("spell_id: 11"));
  const auto unblockable = Me()->TryGetSpell(*Record<protocol::SpellKey>("spell_id: 12"));
  EXPECT_FALSE(spell->CanUse()) << "nobody knows the player's balance";
  // Even an empty set makes the balance known, and that is enough for a spell that costs no
  // resources.
  user->SetMoney({});
  EXPECT_TRUE(spell->CanUse());

  SetSkills(*Me(), {0, 100, 40, 90, 19});
  EXPECT_FALSE(spell->CanUse()) << "it takes 20 mana";
  // Mana is enough again, but position 12 stuns the player. Only spell 12, which differs by its
  // flags of 32, can still be cast.
  SetSkills(*Me(), {0, 100, 40, 90, 20, 0, 0, 0, 0, 0, 0, 0, 1});
  EXPECT_FALSE(spell->CanUse());
  EXPECT_TRUE(unblockable->CanUse());
  SetSkills(*Me(), {0, 100, 40, 90, 20});

  std::vector<bool> ready;
  for (const uint32_t cooldown : {2, 0, 0}) {
    spell->SetCooldown(cooldown);
    EXPECT_EQ(spell->CanUse(), cooldown == 0);
    ready.push_back(spell->ExitFromCooldownFlag());
  }
  // The flag is raised only by the step from 2 to 0, not by a cooldown that was 0 before.
  EXPECT_THAT(ready, ElementsAre(false, true, false));
  spell->Enabled = false;
  EXPECT_FALSE(spell->CanUse());
}

TEST_F(FightState, CountsElixirsAndPutsSpellsOfCultsLast) {
  dicts->Change(R"(
      spells { spell_id: 11 sort_order: 5 } spells { spell_id: 12 sort_order: 1 } spells { spell_id: 13 cult_id: 2 }
      artikuls { artikul_id: 7 spell_id: 12 })");
  Join(R"(players { user_info { user_id: 3 } user_side: 1
                    spells { spell_key { spell_id: 13 } } spells { spell_key { spell_id: 99 } }
                    spells { spell_key { spell_id: 11 } }
                    spells { spell_key { spell_id: 12 artikul_id: 7 } cast_count: 3 } })");
  std::vector<std::pair<uint32_t, int32_t>> spells;
  for (const auto& spell : combat->Model()->TryGetPlayer(3)->Spells()) {
    spells.emplace_back(spell->Id(), spell->Count);
  }
  // Spell 12 has sort order 1 and goes before 11 with 5. Spell 13 has none, which reads 0, yet
  // goes last because of its cult. Spell 99 isn't in the dictionary and is dropped.
  EXPECT_THAT(spells, ElementsAre(std::pair(12u, 3), std::pair(11u, CombatSpellData::UNLIMITED),
                                  std::pair(13u, CombatSpellData::UNLIMITED)));
}

TEST_F(FightState, KeepsAllThatItemsDoToOneEffect) {
  dicts->Change(R"(
      spells { spell_id: 11 } spells { spell_id: 12 }
      modifiers { modifier_id: 1 spell_id: 12 effect_id: 7 user_skills: 5 }
      modifiers { modifier_id: 2 spell_id: 12 effect_id: 7 user_skills: 2147483653 })");
  Join(R"(players { user_info { user_id: 3 } user_side: 2
                    spells { spell_key { spell_id: 11 } } spells { spell_key { spell_id: 12 } }
                    spell_modifiers { modifier_id: 1 artikul_id: 4 } spell_modifiers { modifier_id: 2 artikul_id: 5 } })");
  // Both modifiers aim at effect 7 of spell 12, and the second must not replace the first. Its
  // user_skills is 2^31 + 5, too large for a signed 32-bit number.
  EXPECT_EQ(combat->Model()->ArtifactModifiers(3, 12, 7).size(), 2);
  EXPECT_THAT(combat->Model()->ArtifactModifiers(3, 11, 7), IsEmpty());
  // Asking for a player who isn't in the fight gives an empty list, not a failure.
  EXPECT_THAT(combat->Model()->ArtifactModifiers(9, 12, 7), IsEmpty());
}

TEST_F(FightState, KnowsWhoseTurnItIs) {
  Join("players { user_info { user_id: 3 } user_side: 1 }");
  const auto model = combat->Model();
  // Player 1 is the one who plays, 3 stands on the same side and 2 on the other. The id 0 belongs
  // to nobody.
  EXPECT_EQ(model->GetTurnState(1), MY_TURN);
  EXPECT_EQ(model->GetTurnState(3), LEFT_PLAYER);
  EXPECT_EQ(model->GetTurnState(2), RIGHT_PLAYER);
  EXPECT_EQ(model->GetTurnState(0), NO_TURN);
}

TEST(PlayerProfit, BecomesRewardsInAFixedOrder) {
  const auto rewards = [](const std::string& profit) {
    std::vector<std::pair<uint32_t, std::vector<int64_t>>> ids;
    for (const RewardData& reward :
         PlayerProfitData{Record<protocol::combat::PlayerProfit>(profit)}.ToRewards()) {
      ids.emplace_back(reward.RewardId(), reward.RewardInfo()->Params);
    }
    return ids;
  };
  using Params = std::vector<int64_t>;
  using namespace protocol::consts;
  // Empty resources and rating points that are all 0 give no reward, while drop_items gives one
  // without parameters merely by being there. Experience comes first although it is written last.
  EXPECT_THAT(rewards("resources {} rating_points: [0, 0] drop_items {} experience: 120"),
              ElementsAre(std::pair<uint32_t, Params>(EXP_REWARD, {120}),
                          std::pair<uint32_t, Params>(ARTIFACTS_REWARD, {})));
  // One rating above 0 keeps the whole list, zeros included, so that each value stays at its
  // position.
  EXPECT_THAT(rewards("rating_points: [0, 15, 0] premium_exp: 5"),
              ElementsAre(std::pair<uint32_t, Params>(PREMIUM_EXP_REWARD, {5}),
                          std::pair<uint32_t, Params>(RATING_POINTS, {0, 15, 0})));
  EXPECT_THAT(rewards(""), IsEmpty());
}

}  // namespace
