/*
 * Runs the player's fight from payment to reward, while the Referee keeps the field and the rules.
 * Begin sets it up and Join starts its clock; then Act or ActForOther makes a move, Tell sends out
 * what came of it, and Pass hands over the turn and lets BeginTurn arm the next step. The steps
 * share one alarm, _nextStep, so arming a step replaces the one that was pending. A fight may also
 * be only watched until StepIn. End settles a finished fight and Terminate breaks one off, both
 * clearing the state through Cancel.
 */
#include "practice/combat/Fights.h"

#include <algorithm>
#include <limits>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModPartyCombat.pb.h"

using namespace protocol::combat;
namespace party = protocol::partycombat;
using std::chrono::milliseconds;

namespace practice {
namespace {

/// Whoever misses so many turns in a row has left.
constexpr int MISSED_TURNS = 3;
/// The letter that tells him so: the fight's result doesn't.
constexpr uint32_t FELL_ASLEEP = 29;
/// The first stones of a field spell need so long to burst.
constexpr milliseconds UNSEEN(300);
/// Whoever watches needs so long to come.
constexpr milliseconds SCENE(5000);

// Rounds up, so 0.2 milliseconds left count as 1, and zero means that the time has really come.
// TellHeld relies on that. A time in the past gives zero too.
milliseconds Until(WorldClock::time_point time) {
  return std::max(std::chrono::ceil<milliseconds>(time - WorldClock::now()), milliseconds(0));
}

}  // namespace

// The server gets only a weak pointer, so a new Set makes the older call find nothing and do
// nothing. While a call runs, its locked pointer keeps it alive, even if it arms or stops this
// same alarm, as End does when _nextStep has called it.
void Alarm::Set(GameServer& server, milliseconds delay, std::function<void()> call) {
  _call = std::make_shared<std::function<void()>>(std::move(call));
  server.Later(delay, [weak = std::weak_ptr(_call)] {
    if (const auto alive = weak.lock()) {
      (*alive)();
    }
  });
}

// Stretches the pauses that go with what is shown; turn time, thinking time and the limit of the
// whole fight are used without it.
milliseconds Fights::Paced(milliseconds time) {
  return std::chrono::duration_cast<milliseconds>(time * Rules().pace);
}

milliseconds Fights::TurnTime() {
  const bool knowsMana = _server.Remembered<Counters>().totals[Counters::MANA_HINT] != 0;
  return knowsMana ? Rules().turn : Rules().lessonTurn;
}

milliseconds Fights::Thought() {
  // Whoever has fallen only waits for the end.
  return _referee->HasLeft(_server.Player()) ? milliseconds(0) : Rules().thought;
}

// The parameters are worked out whenever the callback runs, not here: Begin occupies the player
// before it has stored _mode and _jump. The wait until the jump counts down and is 0 once he has
// joined.
bool Fights::Occupy(protocol::main::ClientStates state) {
  return _server.Remembered<Business>().Begin(state, [this] {
    std::vector<uint64_t> params{static_cast<uint64_t>(_isJoined ? 0 : Until(_jump).count()),
                                 static_cast<uint64_t>(_mode.type)};
    params.insert(params.end(), _mode.details.begin(), _mode.details.end());
    return params;
  });
}
// The exchange makes a second call harmless: Pass releases a fallen player, and Cancel calls this
// again when the fight ends.
void Fights::Release() {
  if (std::exchange(_isFighting, false)) {
    _server.Remembered<Business>().End(_mode.state);
  }
}

// Works on a copy and reads _mode, so Begin must store the mode first. A health set by the mode
// comes last and overrides both prepare and Toughen; 0 keeps the fighter's own.
Referee::Fighter Fights::Prepared(Referee::Fighter fighter) const {
  _mode.prepare(fighter);
  if (_mode.health) {
    for (const auto number : {Referee::MAX_HEALTH, Referee::HEALTH}) {
      fighter.info.mutable_user_skills(number)->set_absolute_value(_mode.health);
    }
  }
  return fighter;
}

// Returns 0, BUSY or the code of a failed payment. A watched fight, with another fighter in the
// player's place or with the player still to come, leaves him unoccupied until StepIn.
int Fights::Begin(FightMode mode, const protocol::ResourceSet& price, milliseconds wait) {
  const bool isWatched = mode.own || mode.comesFirst;
  if (_isFighting || (!isWatched && !Occupy(mode.state))) {
    return Business::BUSY;
  }
  // Paying comes after occupying, so a busy player loses nothing. _isFighting isn't set yet, so
  // Release would do nothing here and the occupation is ended directly.
  if (const int code = Pay(_server.Remembered<Purse>(), price)) {
    _server.Remembered<Business>().End(mode.state);
    return code;
  }
  // Must run while _mode is still the old one, because an unfinished fight is settled with it. It
  // also clears _price, which is why the new price is stored only afterwards.
  LookAway();
  CloseResult();
  // Loot of the last one that he hasn't taken yet.
  Pack(_server, _server.Remembered<Items>().InDrop(protocol::main::DEFAULT_DROP));
  _price = Sum(price, mode.paid);
  _isFighting = !isWatched;
  _mode = std::move(mode);
  const auto line = [this](const Referee::Fighter& first, const std::vector<Referee::Fighter>& others) {
    std::vector<Referee::Fighter> fighters{Prepared(first)};
    std::ranges::transform(others, std::back_inserter(fighters),
                           [this](const auto& fighter) { return Prepared(fighter); });
    return fighters;
  };
  // Each fight takes the next seed. The first side is the player, or whoever stands in for him,
  // with his mates; the second is the rival with his own.
  _referee.emplace(Rules().seed++,
                   line(_mode.own ? *_mode.own : FighterOf(_server, _server.Player()), _mode.mates),
                   line(_mode.rival, _mode.rivals));
  if (_mode.pointsLimit) {
    _referee->DropTheme(_mode.pointsLimit);
  }
  _isJoined = false;
  _missedTurns = 0;
  _rivalMoves = 0;
  _unseenUntil = {};
  _jump = WorldClock::now() + Paced(wait);
  if (!isWatched) {
    // Before the answer nobody would hear it.
    _nextStep.Set(_server, Paced(wait), [this] { _server.Push(_mode.service, JUMP_TO_COMBAT); });
  }
  return 0;
}

// Turns a watched fight into the player's own. Clearing own and comesFirst matters later too: End
// wears his items only if neither is set.
int Fights::StepIn() {
  if (!_referee || _referee->IsOver()) {
    return NO_SUCH_GAME;
  }
  if (!IsWatched() || !Occupy(_mode.state)) {
    return YOU_ARE_IN_BATTLE;
  }
  _isFighting = true;
  _mode.own.reset();
  // He has been in the referee since Begin, so only the turn has to start. The flag must be
  // cleared first, since BeginTurn does nothing while it stands.
  if (std::exchange(_mode.comesFirst, false)) {
    BeginTurn();
    return NO_ERRORS;
  }
  _referee->StepIn(Prepared(FighterOf(_server, _server.Player())));
  // His clock starts only if the turn is his and still open. Otherwise the step already pending
  // goes on and leads to the next turn.
  if (_referee->Turn() == _server.Player() && !_referee->HasMoved()) {
    BeginTurn();
  }
  return NO_ERRORS;
}

// Leaves a fight that the player isn't in. One that he only watched is dropped without a result;
// one that goes on after he has fallen is played to its end at once, so that End still settles it.
void Fights::LookAway() {
  if (!_referee || _isFighting) {
    return;
  }
  if (IsWatched()) {
    Cancel();
    return;
  }
  // Nobody looks on: their moves need no time.
  while (!_referee->IsOver()) {
    // A move and its pass alternate until the fight is over; the pass gets no turn time, as no
    // clock runs here.
    if (_referee->HasMoved()) {
      _referee->Pass({});
    } else {
      _referee->Act(_referee->Choose(_mode.looks));
    }
  }
  // Nor is a result shown.
  _isJoined = false;
  End(_referee->IsWon());
}

// The first call starts the time limit and the first turn. A later one, from a client that comes
// back, restarts neither and only catches up with what is pending.
void Fights::Join(ProtoJoinToCombatAns& answer) {
  if (!_referee) {
    answer.set_error_code(NO_SUCH_GAME);
    return;
  }
  if (!_isJoined) {
    _isJoined = true;
    if (_mode.time > milliseconds(0)) {
      _fightEnd = WorldClock::now() + _mode.time;
      _timeOut.Set(_server, _mode.time, [this] { End(false); });
    }
    BeginTurn();
    // BeginTurn may have armed a step just now; this one replaces it and gives the scene its time.
    if (_mode.own) {
      // Nothing tells when he sees them.
      _nextStep.Set(_server, Paced(SCENE), [this] { ActForOther(); });
    }
  } else {
    // What he has missed stands in the answer. A move that nobody watches any more needs no time.
    _held.clear();
    if (_referee->IsOver()) {
      _nextStep.Set(_server, Paced(milliseconds(1000)), [this] { End(_referee->IsWon()); });
    } else if (_referee->HasMoved()) {
      // Runs before the answer is filled, so the answer already shows the next turn and its time.
      Pass();
    }
  }
  *answer.mutable_answer() = _referee->Join(Until(_turnEnd));
  answer.mutable_answer()->set_type(_mode.type);
  // The player hasn't stepped in yet, so his side is taken out of the answer and nobody is named
  // as being on turn.
  if (_mode.comesFirst) {
    auto& players = *answer.mutable_answer()->mutable_players();
    const auto isOwn = [&](const auto& player) { return player.user_side() == answer.answer().my_side(); };
    players.erase(std::remove_if(players.begin(), players.end(), isOwn), players.end());
    answer.mutable_answer()->clear_turn_user_id();
  }
  for (auto& player : *answer.mutable_answer()->mutable_players()) {
    // He may have risen since it began, and what stands here is his newest record.
    if (Hero::IsPlayer(player.user_info().user_id())) {
      *player.mutable_user_info() = Person(_server, player.user_info().user_id());
    }
  }
  if (_mode.service == protocol::consts::PARTY_COMBAT) {
    // They stay on the screen.
    for (const auto& fighter : _referee->Fallen()) {
      *answer.mutable_answer()->add_players() = fighter.info;
    }
  }
  for (const auto& points : _referee->AllPoints()) {
    _server.PushBehind(_mode.service, THEME_SCORE_CHANGED, points);
  }
  // A client that comes back is told what remains: 20 seconds into a fight of 60 it gets 40,000.
  if (_mode.time > milliseconds(0)) {
    answer.mutable_answer()->set_global_time_out(static_cast<uint64_t>(Until(_fightEnd).count()));
  }
}

// Checks and makes the player's own move. A refused one changes nothing here: the missed turns,
// the elixirs and the clock are touched only after the referee has accepted it.
int Fights::Act(const Referee::Action& action) {
  if (!_referee) {
    return NO_SUCH_GAME;
  }
  // He may mean stones that have gone.
  if (!_isJoined || (action.id() == SWAP_STONES && WorldClock::now() < _unseenUntil)) {
    return WRONG_TURN;
  }
  const int code = _referee->Act(action, _server.Player());
  if (code == NO_ERRORS) {
    if (action.id() == USE_SPELL && _referee->HasChangedField()) {
      _unseenUntil = WorldClock::now() + Paced(UNSEEN);
    }
    _missedTurns = 0;
    if (action.spellkey().artikul_id()) {
      _server.Remembered<Items>().TakeKind(action.spellkey().artikul_id(), 1);
    }
    // A spell may leave his move open. Then the alarm set by BeginTurn keeps running, and casting
    // doesn't lengthen his turn.
    if (_referee->HasMoved()) {
      // His time is no longer running.
      _nextStep.Stop();
    }
    // Put off so that this call can return its code before the news goes out.
    _server.Later({}, [this] { Tell(); });
  }
  return code;
}

// Sends what a move has caused and arms what follows once it has been shown. If the player is on
// turn and may still move, nothing is armed and his running clock stays.
void Fights::Tell() {
  // What an earlier spell still holds back has older numbers.
  for (const auto& news : std::exchange(_held, {})) {
    Push(news.push, *news.message);
  }
  // Act puts this call off, so the fight may have ended in between.
  if (!_referee) {
    return;
  }
  _held = _referee->TakeNews();
  _heldSince = WorldClock::now();
  const milliseconds shown = Paced(_referee->ShownAfter());
  // The end is checked first, so that a move which decides the fight isn't followed by another
  // turn.
  if (_referee->IsOver()) {
    _nextStep.Set(_server, shown, [this] { End(_referee->IsWon()); });
  } else if (_referee->HasMoved()) {
    _nextStep.Set(_server, shown, [this] { Pass(); });
  } else if (_referee->Turn() != _server.Player()) {
    _nextStep.Set(_server, shown + Thought(), [this] { ActForOther(); });
  }
  TellHeld();
}

// Sends the news at the front that is due and sets an alarm for the next. With a pace of 1, news
// at 0, 0 and 400 goes out as two at once and one after 400 milliseconds. The list must be in
// order of time, since one that isn't due holds back all behind it.
void Fights::TellHeld() {
  const auto due = [this](const Referee::News& news) {
    return Until(_heldSince + Paced(news.at)) == milliseconds(0);
  };
  const auto later = std::ranges::find_if_not(_held, due);
  const std::vector<Referee::News> now(_held.begin(), later);
  _held.erase(_held.begin(), later);
  for (const auto& news : now) {
    Push(news.push, *news.message);
  }
  if (!_held.empty()) {
    _nextNews.Set(_server, Until(_heldSince + Paced(_held.front().at)), [this] { TellHeld(); });
  }
}

// Closes the turn and opens the next. News still held goes out now, before that of the new turn,
// so that older numbers never overwrite newer ones; the news alarm has nothing left to do.
void Fights::Pass() {
  _referee->Pass(TurnTime());
  if (_referee->HasLeft(_server.Player())) {
    // He only watches from now on: a restart leads to the world.
    Release();
  }
  BeginTurn();
  _nextNews.Stop();
  for (const auto& news : _referee->TakeNews()) {
    _held.push_back(news);
  }
  for (const auto& news : std::exchange(_held, {})) {
    Push(news.push, *news.message);
  }
}

// Arms Miss for the player or ActForOther for anybody else. In a scripted fight, or while the
// player is still to come, no clock runs at all.
void Fights::BeginTurn() {
  if (_mode.isScripted || _mode.comesFirst) {
    return;
  }
  const milliseconds time = TurnTime();
  _turnEnd = WorldClock::now() + time;
  if (_referee->Turn() == _server.Player()) {
    _nextStep.Set(_server, time, [this] { Miss(); });
    // Behind the news of the turn.
    _server.Later({}, [this] { PointAtMana(); });
  } else {
    _nextStep.Set(_server, Thought(), [this] { ActForOther(); });
  }
}

// Hints at a move for mana as long as the MANA_HINT counter is zero, which is also how long
// TurnTime grants the lesson turn. It is called late, so it checks again that the fight and the
// move are still open. A player with no spells, or with elixirs only, gets no hint, as all_of is
// true for an empty list.
void Fights::PointAtMana() {
  if (!_referee || _referee->HasMoved() || _server.Remembered<Counters>().totals[Counters::MANA_HINT] != 0) {
    return;
  }
  const auto* player = _referee->Find(_server.Player());
  const auto isElixir = [](const Referee::Spell& spell) { return spell.told.spell_key().artikul_id() != 0; };
  if (!player || std::ranges::all_of(player->spells, isElixir)) {
    return;
  }
  if (const auto hint = _referee->FindMana()) {
    Push(DISPLAY_HINT, *hint);
  }
}

// The first miss only passes the turn, the second brings the warning and the third takes all his
// health. An accepted move sets the count back to 0. If friends remain, Pass goes on and releases
// him.
void Fights::Miss() {
  if (++_missedTurns == MISSED_TURNS) {
    // His friends go on without him.
    _referee->Set(0, Referee::HEALTH, 0);
    Post(_server, {.type = FELL_ASLEEP});
  } else if (_missedTurns == MISSED_TURNS - 1) {
    SayForRival("Asleep? One more, and I win.");
  }
  if (_referee->IsOver()) {
    End(false);
  } else {
    Pass();
  }
}

void Fights::ActForOther() {
  const Referee::Action action = _referee->Choose(_mode.looks);
  // The swap is told before it is made, so that it reaches the client ahead of its results, which
  // Tell sends.
  if (action.id() == SWAP_STONES) {
    ProtoPlayerActionEvt news;
    news.set_user_id(_referee->Turn());
    news.set_action_id(action.id());
    *news.mutable_src() = action.src();
    *news.mutable_dst() = action.dst();
    Push(PLAYERS_ACTION, news);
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
  // His warning to a sleeper stays.
  if (_referee->Turn() == _referee->Rival().Id() && !_missedTurns &&
      std::ranges::count(WHEN, ++_rivalMoves)) {
    SayForRival(WORDS[(_referee->Rival().Id() + _rivalMoves) % WORDS.size()]);
  }
}

void Fights::SayForRival(const std::string& words) {
  ProtoChatEvt news;
  news.set_user_id(_referee->Rival().Id());
  news.set_msg(Translated(_server, words));
  Push(CHAT_EVENT, news);
}

// Settles the fight in a fixed order. The rival, the points and the mode are taken out before they
// are cleared, and Cancel runs before the mode is moved, since it still needs the state in it. The
// mode's callbacks then work on a fight that is already closed.
void Fights::End(bool isWin) {
  Referee::Fighter rival = *_referee->Find(_mode.rival.Id());
  if (isWin) {
    // Also if only an order says so.
    rival.info.mutable_user_skills(Referee::HEALTH)->set_absolute_value(0);
  }
  const auto last = _referee->Rival().info;
  _points = _referee->Points(_server.Player());
  // Cancel leaves this flag and the points alone, so both outlast the fight.
  _isResultOpen = _isJoined;
  Cancel();
  const FightMode mode = std::move(_mode);
  mode.leave(rival);
  if (!mode.own && !mode.comesFirst) {
    _server.Remembered<Items>().Wear();
  }
  // The result counts up from what the purse holds then.
  const PlayerProfit profit = mode.end(isWin);
  // A mode with its own way to tell the end replaces the usual message, and is called even if the
  // player never joined.
  if (mode.tellEnd) {
    mode.tellEnd(isWin);
  } else if (_isResultOpen) {
    PushEnd(isWin, last.user_info().user_id(), last.user_type(), profit);
  }
  mode.after(isWin);
}

// Drops the fight without result or refund; whoever wants to pay back must do it before, as the
// prices are cleared here. Clearing them also keeps a finished fight from being refunded after a
// restart.
void Fights::Cancel() {
  _nextNews.Stop();
  _nextStep.Stop();
  _timeOut.Stop();
  _held.clear();
  _referee.reset();
  _price.Clear();
  _mode.clanPrice.Clear();
  Release();
}
// Each price is emptied as it is paid out, so a second call gives nothing more. The clan's part
// goes to its treasury, and only if the player has a clan.
void Fights::PayBack() {
  PayOut(_server.Remembered<Purse>(), std::exchange(_price, {}));
  if (Clan* clan = OwnClan(_server)) {
    PayOut(clan->treasury, std::exchange(_mode.clanPrice, {}));
  }
}
void Fights::Terminate(TerminateReason reason) {
  // Only a fight that he never joined is refunded.
  if (!_isJoined) {
    PayBack();
  }
  Cancel();
  ProtoCombatTerminatedEvt news;
  news.set_reason(reason);
  Push(COMBAT_TERMINATED, news);
}

// Party combat has messages of its own for changed fields and skills, with a list inside, so these
// are wrapped as a list of one. The casts aren't checked: the push number must match the type of
// the message. Chat is dropped there, so the rival's words go unheard.
void Fights::Push(int push, const google::protobuf::Message& message) {
  if (_mode.service != protocol::consts::PARTY_COMBAT) {
    _server.Push(_mode.service, push, message);
    return;
  }
  switch (push) {
    case FIELD_CHANGED: {
      const auto& change = static_cast<const ProtoFieldChangedEvt&>(message);
      party::ProtoFieldChangedEvt news;
      auto& info = *news.add_info();
      info.set_type(change.type());
      *info.mutable_points() = change.points();
      _server.Push(_mode.service, push, news);
      break;
    }
    case SKILL_CHANGED: {
      const auto& change = static_cast<const ProtoSkillsChangedEvt&>(message);
      party::ProtoSkillsChangedEvt news;
      auto& info = *news.add_player_skills();
      info.set_user_id(change.user_id());
      *info.mutable_skills() = change.skills();
      _server.Push(_mode.service, push, news);
      break;
    }
    case CHAT_EVENT:
    case PLAYER_REMOVED:
      // Nobody talks there, and who has fallen stays on the screen.
      break;
    default:
      _server.Push(_mode.service, push, message);
  }
}

void Fights::PushEnd(bool isWin, uint64_t rival, UserTypes type, const PlayerProfit& profit) {
  // Both messages share these setters but name the profit differently; if constexpr compiles only
  // the branch that fits the type.
  const auto push = [&](auto news) {
    news.set_my_id(_server.Player());
    news.set_opponent_id(rival);
    news.set_opponent_type(type);
    news.set_is_win(isWin);
    if constexpr (std::is_same_v<decltype(news), party::ProtoCombatCompleteEvt>) {
      *news.mutable_player_profit() = profit;
    } else {
      *news.mutable_drop() = profit;
    }
    Announce(_server, _mode.service, COMBAT_COMPLETE, news);
  };
  if (_mode.service == protocol::consts::PARTY_COMBAT) {
    push(party::ProtoCombatCompleteEvt());
  } else {
    push(ProtoCombatCompleteEvt());
  }
}

// Must come before Begin, which copies the rival into the referee. Only a newcomer's wins are
// counted; the huge number for others is cut to 10 in ToughnessOf and so gives full toughness.
void MatchRival(GameServer& server, FightMode& mode) {
  const uint32_t level = mode.rival.info.user_info().level();
  // Lumi has won hundreds before anybody counted.
  const int64_t victories = server.Remembered<Hero>().IsNewcomer()
                                ? server.Remembered<Counters>().totals[Counters::WINS]
                                : std::numeric_limits<int64_t>::max();
  const Toughness toughness = ToughnessOf(victories, LevelsAbove(server, level), level);
  Toughen(mode.rival, toughness);
  mode.looks = toughness.looks;
}

// Also counts a win, so it belongs to won fights only. The WINS counter is the one that MatchRival
// reads, so a newcomer's rivals get harder with it.
void Reward(GameServer& server, const PlayerProfit& profit) {
  constexpr int32_t WINS_TODAY = 901;
  Earn(server.Remembered<Purse>(), profit.resources());
  Learn(server, static_cast<uint64_t>(profit.experience()));
  EarnRatings(server, profit.rating_points());
  Count(server, WINS_TODAY);
  Count(server, Counters::WINS);
}

bool HasBattleAccount(GameServer& server) {
  constexpr uint32_t BATTLE_ACCOUNT = 1;
  return server.Remembered<Accounts>().Has(BATTLE_ACCOUNT);
}

// With 10 points for the same level and 4 for each level of difference, a rival 2 levels above
// gives 18, and a factor of 2 makes it 36. A lower one gives a flat number, however far below he
// is. The profit must hold no rating points yet, because the swap at the end goes by place.
void AddRating(GameServer& server, int levelsAbove, PlayerProfit& profit, int kind) {
  // So many of the ratings are told of.
  constexpr int RATINGS = 11;
  using protocol::dic::PointsForMonsterDic;
  const auto& tables = Content(server).Tables();
  const auto pointsOf = [&](PointsForMonsterDic::HzTypes type, int index) {
    const auto row = std::ranges::find(tables.points_for_monsters(), type, &PointsForMonsterDic::hz_id);
    // A missing row or one that is too short counts as 0 points.
    return row == tables.points_for_monsters().end() || index >= row->points_size() ? 0 : row->points(index);
  };
  const bool isDouble = HasBattleAccount(server) && tables.battle_account_coefs_size();
  const uint64_t factor = isDouble ? tables.battle_account_coefs(0).rating() : 1;
  for (int index = 0; index < RATINGS; ++index) {
    const uint64_t points = levelsAbove < 0 ? pointsOf(PointsForMonsterDic::LOWER_LEVEL, index)
                                            : pointsOf(PointsForMonsterDic::SAME_LEVEL, index) +
                                                  static_cast<uint64_t>(levelsAbove) *
                                                      pointsOf(PointsForMonsterDic::DIFF_LEVEL, index);
    profit.add_rating_points(factor * points);
  }
  // The tables know monsters only.
  profit.mutable_rating_points()->SwapElements(protocol::rating::HUNTER - 1, kind - 1);
}

// Positive if the other is higher. Both levels are made signed first, as level 3 against 5 must
// give -2 and not wrap around.
int LevelsAbove(GameServer& server, uint32_t level) {
  return static_cast<int>(level) - static_cast<int>(server.Remembered<Hero>().info.level());
}

// Only the prices are kept, not the fight itself. After a restart they are therefore paid back,
// once the reading is done; a fight that ended has left them empty.
void Fights::Keep(Fields& fields) {
  fields("price", _price)("clanPrice", _mode.clanPrice);
  if (fields.IsReading()) {
    // The fight broke off with the server.
    _server.Later({}, [this] { PayBack(); });
  }
}

namespace {
const PlayerKept<Fights> FIGHTS("fights");
// Only the seed is kept, so fights after a restart go on with the next one and don't repeat
// earlier ones.
const PlayerKept<FightRules> RULES("fightRules",
                                   [](Fields& fields, FightRules& rules) { fields("seed", rules.seed); });
}  // namespace

}  // namespace practice
