/*
 * Plays fights on a Referee with known seeds and checks the error code an action gets, the news it
 * causes and the state it leaves. A test builds fighters and spells, sends actions written as
 * protobuf text through Act, ends turns with Pass and reads the outcome through Join, Field and
 * TakeNews. TakeNews also empties the queue, so a test calls it to drop earlier news before it
 * looks at later ones. Tests that name exact stones rest on seed 14, so another order of random
 * draws in Referee changes their expected values. The last test replays the news on a second field
 * and compares both after each action.
 */
#include <gmock/gmock.h>

#include "practice/combat/Referee.h"
#include "practice/server/ReadText.h"

using namespace protocol::combat;
using practice::Referee;
using practice::StoneField;
using std::chrono::milliseconds;
using testing::ElementsAre;

namespace {

constexpr uint64_t PLAYER = 1;
constexpr uint64_t DRAGON = 1000101;

Referee::Fighter MakeFighter(uint64_t id, int health) {
  Referee::Fighter fighter;
  fighter.info.mutable_user_info()->set_user_id(id);
  // A number's place is its skill index, so the order must agree with constants such as
  // Referee::HEALTH. Health stands twice: in the first test place 1 keeps the whole 110 while
  // place 3 falls to 80. All 18 places are added here because mutable_user_skills, which tests use
  // later, needs an index that already exists.
  for (const int number : {0, health, 40, health, 0, 10, 4, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}) {
    fighter.info.add_user_skills()->set_absolute_value(number);
  }
  return fighter;
}

// Place 0 of the skills is the mana price and place 3 the rounds of rest, so MakeSpell(1, 20, 3)
// costs 20 and rests for three. The spell has no effect until a test sets its damage, healing or
// cells.
Referee::Spell MakeSpell(uint32_t id, uint32_t price, uint32_t rest) {
  Referee::Spell spell;
  spell.told.mutable_spell_key()->set_spell_id(id);
  for (const uint32_t skill : {price, 0u, 0u, rest}) {
    spell.told.add_skills(skill);
  }
  return spell;
}

Referee::Action Read(const std::string& text) {
  Referee::Action action;
  practice::ReadText(text, "the test's action", action);
  return action;
}

/// From the top row down.
std::string Draw(const StoneField& field) {
  // A stone's enum value picks its letter, so this string must keep the order of the enum.
  constexpr const char* LETTERS = ".RYGSC";
  std::string rows;
  for (int y = StoneField::SIZE - 1; y >= 0; --y) {
    for (int x = 0; x < StoneField::SIZE; ++x) {
      rows += LETTERS[field.At({x, y})];
    }
    // Row 0 comes last and gets no space after it, so the text has no trailing blank.
    rows += y ? " " : "";
  }
  return rows;
}

// One line holds the time in milliseconds, the event's name and the message, as in "0 SWITCH_TURN
// user_id: 2". Protobuf leaves out fields that are zero, so "coordinate { y: 4 }" means x 0, and
// "skills { }" is a skill of 0.
std::vector<std::string> Tell(std::vector<Referee::News> all) {
  std::vector<std::string> told;
  for (const auto& news : all) {
    told.push_back(std::to_string(news.at.count()) + " " + CombatEvents_Name(news.push) + " " +
                   news.message->ShortDebugString());
  }
  return told;
}

// The side is an index into the players of Join, where the player's whole team comes first. With
// two against two, 0 and 1 are the player and his friend, 2 and 3 their rivals.
int Health(const Referee& referee, int side) {
  return referee.Join({}).players(side).user_skills(Referee::HEALTH).absolute_value();
}
int Mana(const Referee& referee, int side) {
  return referee.Join({}).players(side).user_skills(Referee::MANA).absolute_value();
}

TEST(RefereeTest, TellsAMoveAndWhatFollowsFromIt) {
  Referee referee(14, MakeFighter(PLAYER, 120), MakeFighter(DRAGON, 110));
  ASSERT_EQ(Draw(referee.Field()), "GSGRYC SRSCGR CGGRSR CGRSGY SCRGSY RGYYSG");
  // The skull from the top row comes down between two others, so row 4 becomes SSSCGR and bursts.
  // The stones above fall and new ones fill the top, which puts three green stones into column 2
  // at y 3 to 5, and these burst as a second wave.
  ASSERT_EQ(referee.Act(Read("id: SWAP_STONES src { x: 1 y: 4 } dst { x: 1 y: 5 }")), NO_ERRORS);
  EXPECT_EQ(Draw(referee.Field()), "YCRRYC GRRCGR CGSRSR CGRSGY SCRGSY RGYYSG");
  EXPECT_EQ(referee.ShownAfter(), milliseconds(2850));
  // Taken before Pass, so that the times of the move and the SWITCH_TURN that follows it stay in
  // two separate batches.
  auto told = Tell(referee.TakeNews());
  referee.Pass(milliseconds(30000));
  std::ranges::copy(Tell(referee.TakeNews()), std::back_inserter(told));

  const std::string field = " FIELD_CHANGED type: ";
  const std::string rest =
      "} skills { } skills { absolute_value: 10 } skills { absolute_value: 4 } "
      "skills { absolute_value: 2 }";
  std::string nothing;
  // Places 8 to 17 are zero for both fighters and are still sent, since a skill is known only by
  // its place.
  for (int i = 8; i < 18; ++i) {
    nothing += " skills { }";
  }
  EXPECT_THAT(
      told,
      ElementsAre("0" + field +
                      "DESTROY points { coordinate { y: 4 } } points { coordinate { x: 1 y: 4 } } "
                      "points { coordinate { x: 2 y: 4 } } user_id: 1",
                  "0" + field +
                      "ADD points { coordinate { y: 5 } stone_id: YELLOW } "
                      "points { coordinate { x: 1 y: 5 } stone_id: CROSS } "
                      "points { coordinate { x: 2 y: 5 } stone_id: GREEN } user_id: 1",
                  "550 SKILL_CHANGED user_id: 1000101 skills { } skills { absolute_value: 110 } "
                  "skills { absolute_value: 40 } skills { absolute_value: 80 " +
                      rest + nothing,
                  "1250" + field +
                      "DESTROY points { coordinate { x: 2 y: 3 } } points { coordinate { x: 2 y: 4 } } "
                      "points { coordinate { x: 2 y: 5 } } user_id: 1",
                  "1250" + field +
                      "ADD points { coordinate { x: 2 y: 3 } stone_id: SKULL } "
                      "points { coordinate { x: 2 y: 4 } stone_id: RED } "
                      "points { coordinate { x: 2 y: 5 } stone_id: RED } user_id: 1",
                  "1800 SKILL_CHANGED user_id: 1 skills { } skills { absolute_value: 120 } "
                  "skills { absolute_value: 40 } skills { absolute_value: 120 } skills { absolute_value: 6 } "
                  "skills { absolute_value: 10 } skills { absolute_value: 4 } skills { absolute_value: 2 }" +
                      nothing,
                  "0 SWITCH_TURN user_id: 1000101 timeout: 30000"));
}

TEST(RefereeTest, RefusesWhatIsNoMove) {
  Referee referee(14, MakeFighter(PLAYER, 120), MakeFighter(DRAGON, 110));
  const std::string before = Draw(referee.Field());
  // The first swap is between neighbours and fails only because no three stones line up. The last
  // has neighbouring coordinates too, so the bounds must be checked before any cell is read.
  for (const char* action : {
           "id: SWAP_STONES src { x: 0 y: 0 } dst { x: 1 y: 0 }",          // no line
           "id: SWAP_STONES src { x: 1 y: 4 } dst { x: 1 y: 4 }",          // with itself
           "id: SWAP_STONES src { x: 1 y: 5 } dst { x: 3 y: 4 }",          // no neighbour
           "id: SWAP_STONES src { x: 5 y: 5 } dst { x: 6 y: 5 }",          // beyond the field
           "id: SWAP_STONES src { x: 2000000000 } dst { x: 2000000001 }",  // far beyond it
       }) {
    EXPECT_EQ(referee.Act(Read(action)), WRONG_SWAP) << action;
  }
  EXPECT_EQ(referee.Act(Read("id: USE_SPELL spellKey { spell_id: 1 }")), CANT_APPLY_SPELL);
  EXPECT_EQ(Draw(referee.Field()), before);
  // A refused action must leave no trace, neither on the field nor in the news.
  EXPECT_TRUE(referee.TakeNews().empty());
  referee.Act(Read("id: SWAP_STONES src { x: 1 y: 4 } dst { x: 1 y: 5 }"));
  EXPECT_EQ(referee.Act(referee.Choose(9)), WRONG_TURN) << "each turn has one swap";
}

// Follows one priced spell and one with a single use through casting, refusal and rest, in one
// fight whose steps build on each other.
TEST(RefereeTest, LetsSpellsCostManaRestAndEnd) {
  auto fighter = MakeFighter(PLAYER, 120);
  fighter.info.mutable_user_skills(Referee::MANA)->set_absolute_value(40);
  fighter.info.mutable_user_skills(Referee::HEALTH)->set_absolute_value(100);
  auto bolt = MakeSpell(1, 20, 3);
  bolt.damage = 15;
  auto elixir = MakeSpell(3, 0, 0);
  elixir.healing = 12;
  // The spell key has two parts here, and the action that drinks the elixir names both.
  elixir.told.mutable_spell_key()->set_artikul_id(5);
  elixir.told.set_cast_count(1);
  fighter.spells = {bolt, elixir};
  Referee referee(14, fighter, MakeFighter(DRAGON, 110));

  const auto cast = Read("id: USE_SPELL spellKey { spell_id: 1 }");
  const auto drink = Read("id: USE_SPELL spellKey { spell_id: 3 artikul_id: 5 }");
  EXPECT_EQ(referee.Act(cast), NO_ERRORS);
  EXPECT_EQ(Health(referee, 1), 95);
  EXPECT_EQ(Mana(referee, 0), 20);
  // He has 20 mana left, exactly the price, so only the rest can be the reason for the refusal.
  EXPECT_EQ(referee.Act(cast), CANT_APPLY_SPELL) << "it rests";
  referee.Set(0, Referee::HEALTH, 120);
  // This refusal must not use up the single cast, because the same action has to succeed two lines
  // below.
  EXPECT_EQ(referee.Act(drink), CANT_APPLY_SPELL) << "he is well";
  referee.Set(0, Referee::HEALTH, 100);
  EXPECT_EQ(referee.Act(drink), NO_ERRORS);
  EXPECT_EQ(Health(referee, 0), 112);
  // At 112 of 120 he could still be healed, so what stops him is the cast count.
  EXPECT_EQ(referee.Act(drink), CANT_APPLY_SPELL) << "the flask is empty";
  // The rest counts down once per round, and a round of two fighters takes two passes. The value
  // reads 3, 2 and 1, and then the entry disappears from the list.
  for (int turn = 3; turn > 0; --turn) {
    EXPECT_EQ(referee.Join({}).cooldowns().items(0).value(), turn);
    referee.Pass({});
    referee.Pass({});
  }
  EXPECT_EQ(referee.Join({}).cooldowns().items_size(), 0);
  EXPECT_EQ(referee.Act(cast), NO_ERRORS);
  // Now both reasons hold: the spell rests again and the last 20 mana are spent.
  EXPECT_EQ(referee.Act(cast), CANT_APPLY_SPELL);
}

TEST(RefereeTest, ASwapTakesAtMostHalfOfTheWholeHealthButNotOfABoss) {
  auto giant = MakeFighter(PLAYER, 120);
  giant.info.mutable_user_skills(Referee::DAMAGE)->set_absolute_value(100);
  auto dragon = MakeFighter(DRAGON, 110);
  // The order matters: the first pass has an ordinary dragon, who keeps 55 of 110 however hard the
  // blow, and the flag set at the end of the body makes him a boss for the second.
  for (const int left : {55, 0}) {
    Referee referee(14, giant, dragon);
    ASSERT_EQ(referee.Act(Read("id: SWAP_STONES src { x: 1 y: 4 } dst { x: 1 y: 5 }")), NO_ERRORS);
    EXPECT_EQ(Health(referee, 1), left);
    dragon.isBoss = true;
  }
}

/// Many stones at once bring another turn, but not to whoever has won by them.
TEST(RefereeTest, NobodyGoesOnAfterTheLastBlow) {
  // Plays one strong move and tells whether the fight is over and whether exactly one COMBAT_EVENT
  // came with it. The same seed can be played twice with different health, which makes the two
  // outcomes comparable.
  const auto promisesMore = [](uint32_t seed, int health) {
    Referee referee(seed, MakeFighter(PLAYER, 120), MakeFighter(DRAGON, 1000));
    referee.Set(1, Referee::HEALTH, health);
    // Drops whatever was queued before the move, so that only its own news are counted.
    referee.TakeNews();
    referee.Act(referee.Choose(99));
    const auto news = referee.TakeNews();
    return std::pair(referee.IsOver(),
                     std::ranges::count(news, int{COMBAT_EVENT}, &Referee::News::push) == 1);
  };
  int found = 0;
  for (uint32_t seed = 0; seed < 200; ++seed) {
    // A seed counts only if the move earns another turn against a healthy rival and also kills one
    // with 1 health. Other seeds say nothing about the rule.
    if (promisesMore(seed, 1000) == std::pair(false, true) && promisesMore(seed, 1).first) {
      ++found;
      EXPECT_FALSE(promisesMore(seed, 1).second) << "seed " << seed;
    }
  }
  // Without this the test would pass even if no seed ever reached the check above.
  EXPECT_GT(found, 0);
}

TEST(RefereeTest, PointsAtManaOnlyWhereNoSkullsFollow) {
  int hints = 0;
  for (uint32_t seed = 0; seed < 100; ++seed) {
    Referee referee(seed, MakeFighter(PLAYER, 120), MakeFighter(DRAGON, 110));
    const auto hint = referee.FindMana();
    if (!hint) {
      continue;
    }
    ++hints;
    Referee::Action swap;
    swap.set_id(SWAP_STONES);
    *swap.mutable_src() = hint->src();
    *swap.mutable_dst() = hint->dst();
    ASSERT_EQ(referee.Act(swap), NO_ERRORS);
    EXPECT_GT(Mana(referee, 0), 0);
    for (const auto move : referee.Field().Moves()) {
      // The swap is tried on a copy, so each move starts from the same field.
      StoneField next = referee.Field();
      next.TrySwap(move);
      EXPECT_TRUE(std::ranges::none_of(next.Lines(), [&](auto cell) { return next.At(cell) == SKULL; }));
    }
  }
  // Seeds without a hint are skipped, so this makes sure that enough of them were really tested.
  EXPECT_GT(hints, 20);
}

// In a fight of two against two the player may cast during his friend's turn, but neither swap for
// him nor act in a rival's turn.
TEST(RefereeTest, LetsThePlayerHelpHisFriends) {
  constexpr uint64_t FRIEND = 2;
  constexpr uint64_t TROLL = 1000102;
  auto player = MakeFighter(PLAYER, 120);
  auto bolt = MakeSpell(1, 0, 2);
  bolt.damage = 50;
  player.spells = {bolt};
  Referee referee(14, {player, MakeFighter(FRIEND, 120)}, {MakeFighter(DRAGON, 110), MakeFighter(TROLL, 50)});
  const auto cast = Read("id: USE_SPELL spellKey { spell_id: 1 }");
  const auto swap = Read("id: SWAP_STONES src { x: 1 y: 4 } dst { x: 1 y: 5 }");
  referee.Pass({});
  EXPECT_EQ(referee.Turn(), DRAGON);
  EXPECT_EQ(referee.Act(cast, PLAYER), WRONG_TURN);
  referee.Pass({});
  EXPECT_EQ(referee.Turn(), FRIEND) << "a new round, in which the next ones fight";
  EXPECT_EQ(referee.Act(swap, PLAYER), WRONG_TURN);
  // No target is named, so the bolt hits the troll, who faces the friend in this round. Its 50
  // damage takes all his 50 health: the limit of half the health holds for swaps, not for spells.
  EXPECT_EQ(referee.Act(cast, PLAYER), NO_ERRORS);
  EXPECT_FALSE(referee.IsOver());
  referee.TakeNews();
  // The friend has not swapped yet, so this pass does not take his turn away. It does announce the
  // fallen troll and lowers the bolt's rest from 2 to 1.
  referee.Pass({});
  EXPECT_EQ(referee.Turn(), FRIEND) << "he still has his swap";
  EXPECT_THAT(Tell(referee.TakeNews()),
              ElementsAre("0 SWITCH_TURN user_id: 2", "0 PLAYER_REMOVED user_id: 1000102",
                          "0 COOL_DOWN_CHANGED items { spell_key { spell_id: 1 } value: 1 }"));
  EXPECT_EQ(referee.Rival().Id(), DRAGON);
}

TEST(RefereeTest, AimsSpellsAtWhomTheyName) {
  constexpr uint64_t FRIEND = 2;
  constexpr uint64_t TROLL = 1000102;
  auto player = MakeFighter(PLAYER, 120);
  // With no price and no rest, the spells can be cast again and again within one turn.
  auto bolt = MakeSpell(1, 0, 0);
  bolt.damage = 50;
  auto help = MakeSpell(2, 0, 0);
  help.healing = 30;
  player.spells = {bolt, help};
  Referee referee(14, {player, MakeFighter(FRIEND, 120)}, {MakeFighter(DRAGON, 110), MakeFighter(TROLL, 50)});
  const auto cast = [&](int spell, uint64_t target) {
    return referee.Act(Read("id: USE_SPELL spellKey { spell_id: " + std::to_string(spell) +
                            " } targetUserId: " + std::to_string(target)));
  };
  // Damage cannot be aimed at a friend, nor healing at a rival.
  EXPECT_EQ(cast(1, FRIEND), CANT_APPLY_SPELL);
  EXPECT_EQ(cast(2, DRAGON), CANT_APPLY_SPELL);
  EXPECT_EQ(cast(2, FRIEND), NO_ERRORS);
  EXPECT_EQ(cast(1, TROLL), NO_ERRORS);
  EXPECT_EQ(Health(referee, 2), 110) << "whoever stands opposite";
  EXPECT_EQ(Health(referee, 3), 0);
  EXPECT_EQ(cast(1, TROLL), NO_ERRORS) << "he has fallen, and can still be chosen";
  EXPECT_EQ(Health(referee, 2), 60) << "whoever stands in his place";
}

// The same swap is played with two colours. A green fighter gets 18 mana from three green stones,
// where the first test's fighter, with no colour set, gets 6. A yellow one gets no mana, but a
// boost of 3.
TEST(RefereeTest, FillsManaAndBoostByTheFightersColour) {
  const auto swap = Read("id: SWAP_STONES src { x: 1 y: 4 } dst { x: 1 y: 5 }");
  const auto gain = [&](StonesTypes colour) {
    auto player = MakeFighter(PLAYER, 120);
    player.info.set_stone_type(colour);
    player.info.mutable_user_skills(Referee::MAX_BOOST)->set_absolute_value(20);
    Referee referee(14, player, MakeFighter(DRAGON, 110));
    EXPECT_EQ(referee.Act(swap), NO_ERRORS);
    return std::pair(Mana(referee, 0),
                     referee.Join({}).players(0).user_skills(Referee::BOOST).absolute_value());
  };
  // Three green stones burst.
  EXPECT_EQ(gain(GREEN), std::pair(18, 0));
  EXPECT_EQ(gain(YELLOW), std::pair(0, 3));
}

/// What the client makes of the news: it takes stones away, lets the rest fall and adds new ones to free
/// cells.
class ShownField {
 public:
  explicit ShownField(const GameField& field) {
    for (int i = 0; i < field.stones_size(); ++i) {
      // Stones come column by column, each from the bottom up, so with six to a column stone 8
      // lies at x 1, y 2.
      _columns[i / StoneField::SIZE].push_back(field.stones(i));
    }
  }
  // Must be called before the move's news are shown, because they begin with the burst and do not
  // mention the swap itself.
  void Swap(const protocol::Point& a, const protocol::Point& b) {
    std::swap(_columns.at(a.x()).at(a.y()), _columns.at(b.x()).at(b.y()));
  }
  void Show(const ProtoFieldChangedEvt& news) {
    if (news.type() == CLEAR) {
      _columns = {};
    }
    for (const auto& point : news.points()) {
      auto& column = _columns.at(point.coordinate().x());
      if (news.type() == DESTROY) {
        // Only marked here and removed after the loop. Erasing at once would shift the stones
        // above, and the next points, say y 4 and 5 after y 3, would hit the wrong ones.
        column.at(point.coordinate().y()) = EMPTY;
      } else if (news.type() == ADD) {
        // From below, each on top of the others.
        ASSERT_EQ(column.size(), point.coordinate().y());
        column.push_back(point.stone_id());
      }
    }
    for (auto& column : _columns) {
      std::erase(column, EMPTY);
    }
  }
  bool Equals(const StoneField& field) const {
    return std::ranges::all_of(StoneField::All(), [&](StoneField::Cell cell) {
      const auto& column = _columns[cell.x];
      // The size is compared first, since a column still short of stones must not be read at a
      // higher row.
      return column.size() == StoneField::SIZE && column[cell.y] == field.At(cell);
    });
  }

 private:
  // Each column runs from the bottom up, so a stone's place in it is its y, and erasing one lets
  // the rest fall by itself.
  std::array<std::vector<StonesTypes>, StoneField::SIZE> _columns;
};

TEST(RefereeTest, KeepsBothFieldsAlikeInAnyFight) {
  auto bolt = MakeSpell(1, 20, 3);
  bolt.damage = 15;
  auto whirlwind = MakeSpell(2, 15, 3);
  // Nine offsets, from -1 to 1 both ways, make a square of three by three cells.
  for (int x = -1; x <= 1; ++x) {
    for (int y = -1; y <= 1; ++y) {
      whirlwind.cells.push_back({x, y});
    }
  }
  constexpr int FIGHTS = 400;
  int turns = 0;
  int wins = 0;
  int again = 0;
  for (int seed = 0; seed < FIGHTS; ++seed) {
    auto player = MakeFighter(PLAYER, 120);
    player.spells = {bolt, whirlwind};
    auto dragon = MakeFighter(DRAGON, 110);
    dragon.spells = {bolt};
    Referee referee(static_cast<uint32_t>(seed), std::move(player), std::move(dragon));
    ShownField shown(referee.Join({}).field());
    ASSERT_TRUE(shown.Equals(referee.Field()));
    while (!referee.IsOver()) {
      const auto action = referee.Choose(referee.Turn() == PLAYER ? 6 : 4);
      ASSERT_EQ(referee.Act(action), NO_ERRORS);
      if (action.id() == SWAP_STONES) {
        shown.Swap(action.src(), action.dst());
      }
      // This also picks up news left over from the Pass of the round before, as nothing takes them
      // earlier.
      for (const auto& news : referee.TakeNews()) {
        if (news.push == FIELD_CHANGED) {
          // The cast is valid only because the push type has just been checked.
          shown.Show(static_cast<const ProtoFieldChangedEvt&>(*news.message));
        }
      }
      ASSERT_TRUE(shown.Equals(referee.Field())) << "seed " << seed;
      // After each action the field must be settled: no line left to burst, and at least one move
      // for whoever is next.
      ASSERT_TRUE(referee.Field().Lines().empty()) << "seed " << seed;
      ASSERT_FALSE(referee.Field().Moves(1).empty()) << "seed " << seed;
      // A spell does not end the turn, so the loop lets the same fighter choose again until he has
      // swapped.
      if (referee.HasMoved() && !referee.IsOver()) {
        const uint64_t before = referee.Turn();
        referee.Pass({});
        again += referee.Turn() == before;
        ++turns;
      }
    }
    wins += referee.IsWon();
  }
  // Fights that are worth playing: short, mostly won, sometimes with another turn.
  EXPECT_NEAR(static_cast<double>(turns) / FIGHTS, 13, 3);
  EXPECT_NEAR(100.0 * wins / FIGHTS, 85, 10);
  EXPECT_NEAR(100.0 * again / turns, 8, 4);
}

}  // namespace
