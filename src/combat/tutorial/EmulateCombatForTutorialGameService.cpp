/*
 * Plays a fixed fight of five moves behind the interface of the combat service. Join requests go
 * to the real server, and its join answer is rewritten with a set field before the caller gets it.
 * From then on PlayerAction compares swaps with the story, and a right one starts a routine that
 * sends the events of that move and of the reply. The index of the next move and the skills of
 * both fighters carry the state from round to round. While a round runs, no swap is expected.
 */
#include "combat/tutorial/EmulateCombatForTutorialGameService.h"

#include <algorithm>
#include <array>
#include <limits>

#include "data/skills/Skills.h"
#include "protocol/Common.pb.h"
#include "protocol/ModCombat.pb.h"
#include "ui/guide/TutorialStepsConveyor.h"

using namespace protocol::combat;

namespace {

constexpr int32_t TURN_TIMEOUT = std::numeric_limits<int32_t>::max();
// Negative like the error codes that HandleJoined looks for.
constexpr int32_t WRONG_MOVE = std::numeric_limits<int32_t>::min();
constexpr int HEALTH = static_cast<int>(UserSkillsIndexes::CURRENT_HEALTH_SKILL);

// How long the player has to see what has happened, in seconds.
constexpr float AFTER_OWN_MOVE = 1;
// Comes on top of the wait after the player's move, so the reply follows 3.5 seconds after that
// move was told.
constexpr float BEFORE_REPLY = 2.5f;
constexpr float AFTER_REPLY = 1.5f;

// Rows and columns alike. The cell at column c and row r is entry c * SIZE + r of the field below:
// column 3, row 4 is entry 22, a SKULL.
constexpr int SIZE = 6;
/// Column by column, each from the bottom up. No line of three is in it.
constexpr std::array<StonesTypes, SIZE* SIZE> FIRST_FIELD = {GREEN,  RED,   SKULL,  CROSS,  SKULL,  GREEN,  //
                                                             RED,    SKULL, YELLOW, SKULL,  RED,    CROSS,  //
                                                             YELLOW, CROSS, YELLOW, RED,    RED,    GREEN,  //
                                                             RED,    SKULL, SKULL,  GREEN,  SKULL,  CROSS,  //
                                                             SKULL,  CROSS, GREEN,  GREEN,  YELLOW, RED,    //
                                                             GREEN,  SKULL, SKULL,  YELLOW, GREEN,  SKULL};

enum class Health { HALVED, RAISED, GONE };

// The cell is where the stone comes to rest, after those left in the column have dropped. When
// rows 1 to 3 vanish, the new ones lie in rows 3 to 5.
struct Stone {
  FieldCell cell;
  StonesTypes type;
};

/// The swap lines up three stones, and three others fall into the column above.
struct Move {
  // The cells must fit the field as the earlier moves have left it, since nothing here computes
  // the field or checks for a line.
  EmulateCombatForTutorialGameService::Swap swap;
  std::array<FieldCell, 3> destroyed;
  std::array<Stone, 3> added;
  bool changesMe;
  Health health;
};

/// The player and the other one by turns.
constexpr std::array STORY = {Move{{{3, 4}, {3, 3}},
                                   {{{3, 1}, {3, 2}, {3, 3}}},
                                   {{{{3, 3}, CROSS}, {{3, 4}, SKULL}, {{3, 5}, CROSS}}},
                                   false,
                                   Health::HALVED},
                              Move{{{0, 3}, {1, 3}},
                                   {{{0, 2}, {0, 3}, {0, 4}}},
                                   {{{{0, 3}, CROSS}, {{0, 4}, GREEN}, {{0, 5}, CROSS}}},
                                   true,
                                   Health::HALVED},
                              Move{{{3, 4}, {3, 5}},
                                   {{{3, 2}, {3, 3}, {3, 4}}},
                                   {{{{3, 3}, CROSS}, {{3, 4}, SKULL}, {{3, 5}, SKULL}}},
                                   true,
                                   Health::RAISED},
                              Move{{{4, 0}, {5, 0}},
                                   {{{5, 2}, {5, 1}, {5, 0}}},
                                   {{{{5, 3}, RED}, {{5, 4}, YELLOW}, {{5, 5}, GREEN}}},
                                   true,
                                   Health::HALVED},
                              Move{{{3, 2}, {3, 3}},
                                   {{{3, 3}, {3, 4}, {3, 5}}},
                                   {{{{3, 3}, RED}, {{3, 4}, YELLOW}, {{3, 5}, GREEN}}},
                                   false,
                                   Health::GONE}};

// Moves 0, 2 and 4 are the player's. The story needs an odd number of moves: PlayRound takes them
// in pairs and looks for the end only at the player's move.
bool IsMine(size_t move) { return move % 2 == 0; }

void Write(FieldCell cell, protocol::Point& point) {
  point.set_x(cell.col);
  point.set_y(cell.row);
}
// A missing point matches no cell.
bool IsAt(const Shared<protocol::Point>& point, FieldCell cell) {
  return point && point->x() == cell.col && point->y() == cell.row;
}

// Whole numbers, with halves rounded up: a health of 100 that is halved, raised and halved again
// goes to 50, 75 and 38. Halving never brings 1 down to 0; only GONE ends a fight.
int32_t Changed(int32_t health, Health change) {
  switch (change) {
    case Health::HALVED:
      return health - health / 2;
    case Health::RAISED:
      return health + health / 2;
    default:
      return 0;
  }
}

}  // namespace

EmulateCombatForTutorialGameService::EmulateCombatForTutorialGameService(Ref<ICombatService> server,
                                                                         Ref<TutorialStepsConveyor> steps,
                                                                         uint64_t myUserId)
    : _server(std::move(server)), _steps(std::move(steps)), _myUserId(myUserId) {}

EmulateCombatForTutorialGameService::~EmulateCombatForTutorialGameService() = default;

void EmulateCombatForTutorialGameService::OnMade() {
  _subscriptions.Listen(_server, &ICombatService::JumpToCombatEvent,
                        {this, &EmulateCombatForTutorialGameService::HandleJump});
}

// The running round is stopped as well, so no event or story step follows. A second call finds
// nothing left to stop.
void EmulateCombatForTutorialGameService::Dispose() {
  _subscriptions.Clear();
  if (const auto playing = std::exchange(_playing, {})) {
    playing->Stop();
  }
}

Ref<AnswerToken<ProtoRequestCombatAns>> EmulateCombatForTutorialGameService::PutJoinRequest(
    ProtoRequestCombatCmd_ArenaCombatTypes arenaCombatType, CombatTypes combatType) {
  return _server->PutJoinRequest(arenaCombatType, combatType);
}

Ref<OpToken<>> EmulateCombatForTutorialGameService::JoinToCombat() {
  // The first to hear the answer.
  return As<AnswerToken<ProtoJoinToCombatAns>>(_server->JoinToCombat())
      ->AddResultHandler({this, &EmulateCombatForTutorialGameService::HandleJoined});
}

// Changes the answer in place: the fighters stay as the server sent them, while the field and the
// time limit become those of the story. The skills of both are copied as the starting point for
// later changes.
void EmulateCombatForTutorialGameService::HandleJoined(AnswerToken<ProtoJoinToCombatAns>& token) {
  ProtoJoinToCombatAns& answer = *token.Result();
  if (answer.error_code() < 0 || !answer.has_answer()) {
    return;  // the fight tells of it
  }
  JoinToCombatInfo& info = *answer.mutable_answer();
  info.set_time_out(TURN_TIMEOUT);
  auto& field = *info.mutable_field();
  field.set_rows(SIZE);
  field.set_cols(SIZE);
  field.mutable_stones()->Assign(FIRST_FIELD.begin(), FIRST_FIELD.end());
  for (const PlayerInfo& player : info.players()) {
    // Without an entry for health the player is passed over, because TellHealth reaches for that
    // index unchecked.
    if (player.user_skills_size() <= HEALTH) {
      continue;
    }
    const auto skills = std::make_shared<Skills>();
    skills->set_user_id(player.user_info().user_id());
    *skills->mutable_skills() = player.user_skills();
    (skills->user_id() == _myUserId ? _mySkills : _opponentSkills) = Shared<Skills>(skills);
  }
  // PlayRound uses the skills of both sides without asking, so a join that lacks one of them is
  // turned into a failed one.
  if (!_mySkills || !_opponentSkills) {
    answer.set_error_code(TECHNICAL);
  }
}

// Null before a successful join, during a round and after the last move. Otherwise it points into
// the constant story, so it stays valid, but it names the next swap only until a round begins.
const EmulateCombatForTutorialGameService::Swap* EmulateCombatForTutorialGameService::ExpectedSwap() const {
  return _mySkills && !_isPlaying && _move < STORY.size() ? &STORY[_move].swap : nullptr;
}

Ref<AnswerToken<protocol::ProtoDefaultAns>> EmulateCombatForTutorialGameService::PlayerAction(
    PlayerActionTypes, const Shared<protocol::Point>& src, const Shared<protocol::Point>& dst,
    const Shared<protocol::SpellKey>&, const std::vector<uint64_t>&) {
  const Swap* expected = ExpectedSwap();
  // The two cells may come in either order, as dragging one stone onto the other or back makes the
  // same swap.
  const bool isRight = expected && ((IsAt(src, expected->From) && IsAt(dst, expected->To)) ||
                                    (IsAt(src, expected->To) && IsAt(dst, expected->From)));
  const auto answer = std::make_shared<protocol::ProtoDefaultAns>();
  if (isRight) {
    // Set before the routine starts, so that another swap is refused from this moment on.
    _isPlaying = true;
    _playing = Routine::Start(PlayRound());
  } else {
    // The story stays where it is, and the player can try again.
    answer->set_error_code(WRONG_MOVE);
  }
  const auto token = Make<AnswerToken<protocol::ProtoDefaultAns>>();
  token->Run();
  token->Complete(Shared<protocol::ProtoDefaultAns>(answer));
  return token;
}

// The server is not asked; the caller gets a token that is already cancelled.
Ref<AnswerToken<protocol::ProtoEmptyAns>> EmulateCombatForTutorialGameService::RewardsGot() {
  const auto token = Make<AnswerToken<protocol::ProtoEmptyAns>>();
  token->Cancel();
  return token;
}

// One round takes two moves of the story, the player's and the reply, or just the last one. The
// Tell methods read the current move, so the index may go up only after all of them have run.
Task<> EmulateCombatForTutorialGameService::PlayRound() {
  // The answer comes first.
  co_await NextFrame();
  const bool isLast = _move + 1 == STORY.size();
  TellField();
  TellHealth();
  TellTurn(isLast ? _myUserId : _opponentSkills->user_id());
  ++_move;
  co_await Seconds(AFTER_OWN_MOVE);
  // The story's step goes on while the round still runs, so ExpectedSwap gives null here.
  _steps->Continue();
  if (isLast) {
    const auto end = std::make_shared<ProtoCombatCompleteEvt>();
    end->set_my_id(_myUserId);
    end->set_opponent_id(_opponentSkills->user_id());
    end->set_is_win(true);
    CombatCompleteEvent(Shared<ProtoCombatCompleteEvt>(end));
    // The round stays marked as running, and the index is past the end: no further swap is taken.
    co_return;
  }
  co_await Seconds(BEFORE_REPLY);
  const auto reply = std::make_shared<ProtoPlayerActionEvt>();
  reply->set_user_id(_opponentSkills->user_id());
  reply->set_action_id(SWAP_STONES);
  Write(STORY[_move].swap.From, *reply->mutable_src());
  Write(STORY[_move].swap.To, *reply->mutable_dst());
  // The swap is told before its effects, so that listeners hear of the two stones trading places
  // before three of them vanish.
  PlayersActionEvent(Shared<ProtoPlayerActionEvt>(reply));
  TellField();
  TellTurn(_myUserId);
  TellHealth();
  ++_move;
  co_await Seconds(AFTER_REPLY);
  // Cleared before the story goes on, so that its next step already finds the swap to ask for.
  _isPlaying = false;
  _steps->Continue();
}

// Sends two events in a fixed order: the stones that vanish, then those that fill the gap. Only
// the player's own moves name a user.
void EmulateCombatForTutorialGameService::TellField() {
  const auto destroyed = std::make_shared<ProtoFieldChangedEvt>();
  destroyed->set_type(DESTROY);
  if (IsMine(_move)) {
    destroyed->set_user_id(_myUserId);
  }
  for (const FieldCell cell : STORY[_move].destroyed) {
    Write(cell, *destroyed->add_points()->mutable_coordinate());
  }
  const auto added = std::make_shared<ProtoFieldChangedEvt>();
  added->set_type(ADD);
  for (const Stone& stone : STORY[_move].added) {
    auto& point = *added->add_points();
    point.set_stone_id(stone.type);
    Write(stone.cell, *point.mutable_coordinate());
  }
  FieldChangedEvent(Shared<ProtoFieldChangedEvt>(destroyed));
  FieldChangedEvent(Shared<ProtoFieldChangedEvt>(added));
}

void EmulateCombatForTutorialGameService::TellHealth() {
  Shared<Skills>& skills = STORY[_move].changesMe ? _mySkills : _opponentSkills;
  // A copy is changed, not the message sent last time, which listeners may still hold. The copy
  // then replaces the stored one, so the next change builds on it.
  const auto changed = std::make_shared<Skills>(*skills);
  auto& health = *changed->mutable_skills(HEALTH);
  health.set_absolute_value(Changed(health.absolute_value(), STORY[_move].health));
  skills = Shared<Skills>(changed);
  SkillsChangedEvent(skills);
}

void EmulateCombatForTutorialGameService::TellTurn(uint64_t userId) {
  const auto turn = std::make_shared<ProtoSwitchTurnEvt>();
  turn->set_user_id(userId);
  turn->set_timeout(TURN_TIMEOUT);
  SwitchTurnEvent(Shared<ProtoSwitchTurnEvt>(turn));
}
