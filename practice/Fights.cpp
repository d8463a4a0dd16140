/*
 * Leads the player's one fight from its price to its result. Begin pays and sets up the Referee,
 * who knows the rules; Join starts the first turn. Each move, by Act or ActForRival, goes to the
 * Referee, and Tell then fetches the news, pushes them at the pace at which the client shows them,
 * and plans what follows: Pass, another move of the rival, or End. Two alarms drive this:
 * _nextNews for what is still held back, _nextStep for the fight itself. Setting one replaces its
 * earlier call, so there is one next step at most.
 */
#include "practice/Fights.h"

#include <algorithm>
#include <cmath>

#include "practice/Items.h"
#include "practice/Medals.h"
#include "practice/Purse.h"
#include "practice/Spells.h"
#include "practice/World.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/SkillBonus.h"

using namespace protocol::combat;
using protocol::main::COMBAT;
using std::chrono::milliseconds;
using std::chrono::steady_clock;

namespace practice {
namespace {

/// Whoever misses so many turns in a row has left.
constexpr int MISSED_TURNS = 3;
/// The first stones of a field spell need so long to burst.
constexpr milliseconds UNSEEN(300);
/// Monsters have numbers of their own among all fighters.
constexpr uint64_t FIRST_MONSTER = 1'000'000;

// Rounded up, so that 0 means the time has really come: with 0.4 ms left it is still 1 ms. What
// has passed gives 0, too.
milliseconds Until(steady_clock::time_point time) {
  return std::max(std::chrono::ceil<milliseconds>(time - steady_clock::now()), milliseconds(0));
}

Referee::Spell SpellOf(GameServer& server, uint32_t id, uint32_t level) {
  using protocol::dic::EffectLevelDic;
  const auto& row = GetRow<protocol::dic::SpellDic>(server, id);
  Referee::Spell spell;
  spell.told.mutable_spell_key()->set_spell_id(id);
  spell.told.set_level(level);
  for (const int64_t skill : GetRow<protocol::dic::SpellLevelDic>(server, id, level).spell_skills()) {
    spell.told.add_skills(static_cast<uint32_t>(skill));
  }
  for (const auto& cell : row.template_()) {
    spell.cells.push_back({static_cast<int>(cell.x()), static_cast<int>(cell.y())});
  }
  // An effect's change of health counts as damage if it is negative and as healing otherwise.
  // Effects of -7, -2 and 3 make 9 damage and 3 healing.
  for (const uint32_t effect : row.effects()) {
    const auto& numbers = GetRow<EffectLevelDic>(server, effect, level).user_skills();
    const int health = protocol::UnpackSkillBonus(numbers.at(Referee::HEALTH)).amount;
    (health < 0 ? spell.damage : spell.healing) += std::abs(health);
  }
  return spell;
}

/// If it is one: its spell costs no mana.
void AddElixir(GameServer& server, const protocol::ArtifactInfo& item, Referee::Fighter& fighter) {
  const auto& row = GetRow<protocol::dic::ArtikulDic>(server, item.artikul_id());
  if (row.type_id() != protocol::consts::ARTIKUL_ELIXIR) {
    return;
  }
  // The elixir's quality serves as the level of its spell.
  Referee::Spell spell = SpellOf(server, static_cast<uint32_t>(row.spell_id()), row.quality_id());
  spell.told.mutable_spell_key()->set_artikul_id(row.artikul_id());
  // This has to follow SpellOf, which has filled in the skills with the usual price.
  spell.told.set_skills(protocol::consts::SKILL_MANA_PRICE, 0);
  // What is left of the item's durability is how often it can be drunk in this fight.
  spell.told.set_cast_count(
      static_cast<int32_t>(item.skills().art_skills(protocol::consts::ART_SKILL_CURRENT_DURABILITY)));
  fighter.spells.push_back(std::move(spell));
}

void SetNumbers(const std::vector<uint32_t>& numbers, Referee::Fighter& fighter) {
  for (const uint32_t number : numbers) {
    fighter.info.add_user_skills()->set_absolute_value(static_cast<int32_t>(number));
  }
}

}  // namespace

// The numbers start from the player's strength, or from the level of anybody else. The player adds
// his items, medals and elixirs; golems and dolls add the things that the player's Items count for
// them; all others keep the bare numbers.
Referee::Fighter FighterOf(GameServer& server, uint64_t id) {
  Referee::Fighter fighter;
  auto& info = *fighter.info.mutable_user_info();
  info = Person(server, id);
  fighter.info.set_user_type(Hero::IsPlayer(id) ? PLAYER : BOT);
  auto numbers = OwnNumbers(Hero::IsPlayer(id) ? server.Remembered<Hero>(id).Strength() : info.level());
  for (const auto& [spell, level] : SpellsOf(server, id)) {
    // A spell at level 0 isn't taken along.
    if (level) {
      fighter.spells.push_back(SpellOf(server, spell, level));
    }
  }
  if (Hero::IsPlayer(id)) {
    const auto& items = server.Remembered<Items>(id);
    for (const auto& added : {items.Numbers(), server.Remembered<Medals>(id).Numbers()}) {
      std::ranges::transform(numbers, added.absolute(), numbers.begin(), std::plus());
    }
    // Only after all the sums, since things can raise the maximum: he starts with full health.
    numbers[Referee::HEALTH] = numbers[Referee::MAX_HEALTH];
    for (const Item* item : items.All(Place::SLOT)) {
      AddElixir(server, item->info, fighter);
    }
  } else if (IsGolem(id) || IsDoll(id)) {
    std::ranges::transform(numbers, server.Remembered<Items>().Numbers(id).absolute(), numbers.begin(),
                           std::plus());
    numbers[Referee::HEALTH] = numbers[Referee::MAX_HEALTH];
  }
  SetNumbers(numbers, fighter);
  return fighter;
}

Referee::Fighter FighterOfMonster(GameServer& server, uint32_t monster) {
  constexpr uint32_t SPELL_LEVEL = 5;
  const auto& row = GetRow<protocol::dic::MonsterDic>(server, monster);
  Referee::Fighter fighter;
  fighter.info.set_user_type(MONSTER);
  auto& info = *fighter.info.mutable_user_info();
  info.set_user_id(FIRST_MONSTER + monster);
  info.set_level(row.level());
  info.set_apr_id(row.apr_id());
  info.set_cult_id(row.cult_id());
  for (const auto& text : row.messages()) {
    if (text.content_string_id() == protocol::dic::MonsterDic::TITLE) {
      info.set_nick(Translated(server, text.message()));
    }
  }
  // He has 5 health less than a player of his level.
  auto numbers = OwnNumbers(row.level());
  // Read from the right: health loses 5 first, and the maximum then gets the same value, so he
  // starts unhurt.
  numbers[Referee::MAX_HEALTH] = numbers[Referee::HEALTH] -= 5;
  SetNumbers(numbers, fighter);
  if (row.level() >= SPELL_LEVEL) {
    fighter.spells = {SpellOf(server, 1, 1)};
  }
  return fighter;
}

void Alarm::Set(GameServer& server, milliseconds delay, std::function<void()> call) {
  _call = std::make_shared<std::function<void()>>(std::move(call));
  // The server's call can't be taken back, so it holds the function only weakly: after Stop or
  // another Set it finds nothing and does nothing. While it runs, `alive` keeps the function,
  // which may well set its own alarm anew, as a missed turn does.
  server.Later(delay, [weak = std::weak_ptr(_call)] {
    if (const auto alive = weak.lock()) {
      (*alive)();
    }
  });
}

milliseconds Fights::Paced(milliseconds time) {
  return std::chrono::duration_cast<milliseconds>(time * Rules().pace);
}

int Fights::Begin(FightMode mode, const protocol::ResourceSet& price, milliseconds wait) {
  auto& business = _server.Remembered<Business>();
  // The fight is entered as his business before he pays: whoever is busy loses nothing, and
  // whoever can't pay is set free again below.
  const bool isFree = business.Begin(COMBAT, [this] {
    std::vector<uint64_t> params{static_cast<uint64_t>(_isJoined ? 0 : Until(_jump).count()),
                                 static_cast<uint64_t>(_mode.type)};
    params.insert(params.end(), _mode.details.begin(), _mode.details.end());
    return params;
  });
  if (!isFree) {
    return Business::BUSY;
  }
  if (const int code = Pay(_server.Remembered<Purse>(), price)) {
    business.End(COMBAT);
    return code;
  }
  _mode = std::move(mode);
  // Each fight uses up one seed: the first has 14, the next one 15. The same seed can thus be set
  // again to repeat a fight. The rival is read from _mode, which must be filled by now.
  _referee.emplace(Rules().seed++, FighterOf(_server, _server.Player()), _mode.rival);
  _isJoined = false;
  _missedTurns = 0;
  _rivalMoves = 0;
  _unseenUntil = {};
  _jump = steady_clock::now() + Paced(wait);
  // Before the answer nobody would hear it.
  _nextStep.Set(_server, Paced(wait), [this] { _server.Push(protocol::consts::STONE_GAME, JUMP_TO_COMBAT); });
  return 0;
}

void Fights::Join(ProtoJoinToCombatAns& answer) {
  if (!_referee) {
    answer.set_error_code(NO_SUCH_GAME);
    return;
  }
  // The first turn starts when the client arrives, not when the fight is made. A later Join finds
  // the fight running and leaves its clock alone, unless a move was still being shown.
  if (!_isJoined) {
    _isJoined = true;
    BeginTurn();
  } else {
    // What he has missed stands in the answer. A move that nobody watches any more needs no time.
    _held.clear();
    // Tell had planned the end for when everything has been shown. This replaces that alarm with a
    // short wait, so that the answer arrives before the result.
    if (_referee->IsOver()) {
      _nextStep.Set(_server, Paced(milliseconds(1000)), [this] { End(_referee->IsWonBy(_server.Player())); });
    } else if (_referee->HasMoved()) {
      Pass();
    }
  }
  *answer.mutable_answer() = _referee->Join(Until(_turnEnd));
  answer.mutable_answer()->set_type(_mode.type);
}

int Fights::Act(const Referee::Action& action) {
  if (!_referee) {
    return NO_SUCH_GAME;
  }
  if (!_isJoined || _referee->Turn() != _server.Player()) {
    return WRONG_TURN;
  }
  if (action.id() == SWAP_STONES && steady_clock::now() < _unseenUntil) {
    // He means stones that have gone.
    return WRONG_TURN;
  }
  const int code = _referee->Act(action);
  if (code == NO_ERRORS) {
    // For the next 300 ms, times the pace, a swap is refused as WRONG_TURN; spells are not held up
    // by this.
    if (action.id() == USE_SPELL && _referee->HasChangedField()) {
      _unseenUntil = steady_clock::now() + Paced(UNSEEN);
    }
    // Anything he does with success counts, even a spell that leaves him his turn.
    _missedTurns = 0;
    if (action.spellkey().artikul_id()) {
      _server.Remembered<Items>().TakeKind(action.spellkey().artikul_id(), 1);
    }
    if (_referee->HasMoved()) {
      // His time is no longer running.
      _nextStep.Stop();
    }
    // Put off, so that this function has returned its code for the answer before the news go out.
    _server.Later({}, [this] { Tell(); });
  }
  return code;
}

void Fights::Tell() {
  // What an earlier spell still holds back has older numbers.
  for (const auto& news : std::exchange(_held, {})) {
    _server.Push(protocol::consts::STONE_GAME, news.push, *news.message);
  }
  if (!_referee) {
    return;
  }
  _held = _referee->TakeNews();
  _heldSince = steady_clock::now();
  const milliseconds shown = Paced(_referee->ShownAfter());
  // Three cases plan a step. If it is the player's turn and he hasn't moved yet, none does, and
  // the alarm for his missed turn runs on.
  if (_referee->IsOver()) {
    _nextStep.Set(_server, shown, [this] { End(_referee->IsWonBy(_server.Player())); });
  } else if (_referee->HasMoved()) {
    _nextStep.Set(_server, shown, [this] { Pass(); });
  } else if (_referee->Turn() != _server.Player()) {
    // The rival has cast a spell and still has his move, so he thinks again once it has been
    // shown.
    _nextStep.Set(_server, shown + Rules().thought, [this] { ActForRival(); });
  }
  TellHeld();
}

void Fights::TellHeld() {
  const auto due = [this](const Referee::News& news) {
    return Until(_heldSince + Paced(news.at)) == milliseconds(0);
  };
  // Counts on the news being in order of `at`: the search stops at the first that isn't due. With
  // times of 0, 0 and 400 at pace 1, two go out now and the third 400 ms later.
  const auto later = std::ranges::find_if_not(_held, due);
  const std::vector<Referee::News> now(_held.begin(), later);
  _held.erase(_held.begin(), later);
  for (const auto& news : now) {
    _server.Push(protocol::consts::STONE_GAME, news.push, *news.message);
  }
  if (!_held.empty()) {
    _nextNews.Set(_server, Until(_heldSince + Paced(_held.front().at)), [this] { TellHeld(); });
  }
}

// The turn goes to the other one. Nothing is held back any longer: what was still waiting goes out
// first, then the news of the new turn, so the client gets them in the order in which they
// happened.
void Fights::Pass() {
  _referee->Pass(Rules().turn);
  BeginTurn();
  _nextNews.Stop();
  for (const auto& news : _referee->TakeNews()) {
    _held.push_back(news);
  }
  for (const auto& news : std::exchange(_held, {})) {
    _server.Push(protocol::consts::STONE_GAME, news.push, *news.message);
  }
}

void Fights::BeginTurn() {
  // No clock and no rival's moves here: the client plays both sides, and the fight stays until End
  // or Cancel is called from outside.
  if (_mode.isScripted) {
    return;
  }
  _turnEnd = steady_clock::now() + Rules().turn;
  if (_referee->Turn() == _server.Player()) {
    _nextStep.Set(_server, Rules().turn, [this] { Miss(); });
  } else {
    _nextStep.Set(_server, Rules().thought, [this] { ActForRival(); });
  }
}

void Fights::Miss() {
  // The first two misses in a row only pass the turn on; the third loses the fight.
  if (++_missedTurns == MISSED_TURNS) {
    End(false);
  } else {
    Pass();
  }
}

void Fights::ActForRival() {
  const Referee::Action action = _referee->Choose(Rules().looks);
  if (action.id() == SWAP_STONES) {
    // Only a swap is announced here, and before the Referee carries it out: the client hears of
    // the move first and of its effects from Tell.
    ProtoPlayerActionEvt news;
    news.set_user_id(_referee->Turn());
    news.set_action_id(action.id());
    *news.mutable_src() = action.src();
    *news.mutable_dst() = action.dst();
    _server.Push(protocol::consts::STONE_GAME, PLAYERS_ACTION, news);
  }
  _referee->Act(action);
  Tease();
  Tell();
}

void Fights::Tease() {
  constexpr std::array<const char*, 6> WORDS{
      "Is that your best hat?",       "My aunt swaps faster.",   "Take your time. I brought tea.",
      "Oops. Was that your eyebrow?", "I could do this asleep.", "Don't look at me, look at the skulls."};
  constexpr std::array WHEN{2, 6};
  // He speaks at his second and his sixth action, spells included.
  if (std::ranges::count(WHEN, ++_rivalMoves)) {
    ProtoChatEvt news;
    news.set_user_id(_referee->Rival().Id());
    // The id makes rivals differ. For 1'000'003 the second action gives (1'000'003 + 2) % 6 = 3,
    // the sixth gives 1. The two are 4 apart, so nobody says the same thing twice in a fight.
    news.set_msg(Translated(_server, WORDS[(_referee->Rival().Id() + _rivalMoves) % WORDS.size()]));
    _server.Push(protocol::consts::STONE_GAME, CHAT_EVENT, news);
  }
}

// Needs a running fight. All that the result tells of the rival is read first, since Cancel drops
// the Referee.
void Fights::End(bool isWin) {
  ProtoCombatCompleteEvt news;
  news.set_my_id(_server.Player());
  news.set_opponent_id(_referee->Rival().Id());
  news.set_opponent_type(_referee->Rival().info.user_type());
  news.set_is_win(isWin);
  // Taken out of the member, because `after` may begin the next fight, which fills _mode anew
  // while this one's functions are still in use. Cancel has freed the player for it by then.
  const FightMode mode = std::move(_mode);
  Cancel();
  _server.Remembered<Items>().Wear();
  // The result counts up from what the purse holds then.
  *news.mutable_drop() = mode.end(isWin);
  _server.Push(protocol::consts::STONE_GAME, COMBAT_COMPLETE, news);
  mode.after(isWin);
}

// The alarms are stopped along with the Referee, since their calls would reach for him. The price
// isn't paid back.
void Fights::Cancel() {
  _nextNews.Stop();
  _nextStep.Stop();
  _held.clear();
  _referee.reset();
  _server.Remembered<Business>().End(COMBAT);
}

}  // namespace practice
