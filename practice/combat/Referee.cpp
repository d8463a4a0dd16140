/*
 * Plays a fight between two rows of fighters on one stone field and records what happens as news,
 * timed from the move. Act checks a command and hands it to Swap or Cast; where stones burst,
 * Settle repeats burst and refill until no line is left. Numbers change through Add, which marks
 * the fighter until TellNumbers has told of him. A swap closes the turn, a spell leaves it open
 * unless the opponent falls. Whoever runs the fight takes the news and then calls Pass, which
 * removes the fallen and opens the next turn.
 */
#include "practice/combat/Referee.h"

#include <algorithm>
#include <limits>

#include "protocol/Consts.pb.h"

namespace practice {
namespace {

using Cell = StoneField::Cell;
using protocol::combat::ProtoFieldChangedEvt;
using std::chrono::milliseconds;
namespace combat = protocol::combat;

// What the client needs to show things: it queues changes of the field only, all else appears when it comes.
/// Stones burst, fall, and new ones follow.
constexpr milliseconds WAVE(1250);
/// They are dragged, they burst, and the fighter's blow lands.
constexpr milliseconds BLOW(550);
/// Nobody drags the stones of a spell.
constexpr milliseconds CAST_BLOW(400);
/// The last stone lies a little later than a wave.
constexpr milliseconds REST(350);
constexpr milliseconds NEW_FIELD(1100);
/// Until a spell's effect lands. Some are quick.
constexpr milliseconds SPELL(1000);
constexpr milliseconds QUICK_SPELL(800);
constexpr std::array<uint32_t, 3> QUICK_SPELLS{11, 14, 16};

/// So many of a kind at once, and it is one's turn again.
constexpr int MANY = 5;

void Write(Cell cell, protocol::Point& point) {
  point.set_x(cell.x);
  point.set_y(cell.y);
}
Cell Read(const protocol::Point& point) { return {static_cast<int>(point.x()), static_cast<int>(point.y())}; }

bool IsSameKey(const protocol::SpellKey& a, const protocol::SpellKey& b) {
  return a.spell_id() == b.spell_id() && a.artikul_id() == b.artikul_id();
}

// Skills are found by their place in the list. A list too short for one gives 0: no price, or no
// cooldown.
uint32_t SkillOf(const Referee::Spell& spell, protocol::consts::SpellSkillsConsts which) {
  return which < spell.told.skills_size() ? spell.told.skills(which) : 0;
}

}  // namespace

// The order of the members in the class matters here: the chance is seeded before the field draws
// from it, and the rows are filled before the player's id is read from the first of them. Neither
// row may be empty.
Referee::Referee(uint32_t seed, std::vector<Fighter> own, std::vector<Fighter> others)
    : _chance(seed),
      _field(_chance),
      _sides{std::move(own), std::move(others)},
      _player(_sides[0].front().Id()) {
  for (uint32_t side = 0; side < _sides.size(); ++side) {
    for (Fighter& fighter : _sides[side]) {
      fighter.info.set_user_side(side + 1);
    }
  }
}
Referee::Referee(uint32_t seed, Fighter first, Fighter second)
    : Referee(seed, std::vector{std::move(first)}, std::vector{std::move(second)}) {}

void Referee::DropTheme(uint64_t limit) {
  _pointsLimit = limit;
  // Replaces the whole field without any news, so it has to happen before somebody joins and sees
  // the old one.
  _field = StoneField(_chance, true);
}

uint64_t Referee::Points(uint64_t id) const {
  const auto points = _points.find(id);
  return points == _points.end() ? 0 : points->second;
}

std::vector<combat::ProtoThemeScoreChangedEvt> Referee::AllPoints() const {
  std::vector<combat::ProtoThemeScoreChangedEvt> all;
  for (const auto& [id, points] : _points) {
    all.emplace_back().set_user_id(id);
    all.back().set_event_score(points);
  }
  return all;
}

int Referee::Act(const Action& action, uint64_t id) {
  auto& side = _sides[_turn];
  // Only the row that has the turn is searched, so somebody of the other side or who has left is
  // refused just like a late move.
  const auto fighter = std::ranges::find(side, id, &Fighter::Id);
  if (_hasMoved || IsOver() || fighter == side.end()) {
    return combat::WRONG_TURN;
  }
  switch (action.id()) {
    case combat::SWAP_STONES:
      return id == Turn() ? Swap(action) : combat::WRONG_TURN;
    case combat::USE_SPELL:
      return Cast(action, *fighter);
    default:
      return combat::COMMON_ERROR;
  }
}

int Referee::Swap(const Action& action) {
  if (!_field.TrySwap({Read(action.src()), Read(action.dst())})) {
    return combat::WRONG_SWAP;
  }
  _hasMoved = true;
  // A budget for the whole move, which Score uses up wave by wave. With a maximum of 100 it is 50:
  // a first blow of 40 leaves 10, and a second of 30 takes only those 10.
  _blow = Other().isBoss ? std::numeric_limits<int>::max() : Number(Other(), MAX_HEALTH) / 2;
  Settle(Actor(), _field.Lines(), false);
  return combat::NO_ERRORS;
}

bool Referee::CanCast(const Fighter& caster, const Spell& spell, Cell aim) const {
  const auto price = [&](protocol::consts::SpellSkillsConsts which) {
    return static_cast<int>(SkillOf(spell, which));
  };
  const bool isElixir = spell.told.spell_key().artikul_id() != 0;
  return !spell.rest && price(protocol::consts::SKILL_MANA_PRICE) <= Number(caster, MANA) &&
         price(protocol::consts::SKILL_BOOST_MANA_PRICE) <= Number(caster, BOOST) &&
         (!isElixir || spell.told.cast_count() > 0) && (spell.cells.empty() || StoneField::IsInside(aim));
}

void Referee::Pay(Fighter& caster, Spell& spell) {
  Add(caster, MANA, -static_cast<int>(SkillOf(spell, protocol::consts::SKILL_MANA_PRICE)));
  Add(caster, BOOST, -static_cast<int>(SkillOf(spell, protocol::consts::SKILL_BOOST_MANA_PRICE)));
  // Told at once, before the effect changes more numbers; otherwise the price would show only when
  // the spell lands.
  TellNumbers({});
  // Pass counts this down whenever the caster's side gets the turn, an extra one included. After a
  // cooldown of 2 it is 1 in the next turn and 0 in the one after, when the spell is ready again.
  // With 0 it can be cast twice in one turn.
  spell.rest = SkillOf(spell, protocol::consts::SKILL_COOLDOWN);
  if (spell.told.spell_key().artikul_id()) {
    spell.told.set_cast_count(spell.told.cast_count() - 1);
  }
}

int Referee::Cast(const Action& action, Fighter& caster) {
  const auto spell = std::ranges::find_if(
      caster.spells, [&](const Spell& each) { return IsSameKey(each.told.spell_key(), action.spellkey()); });
  const Cell aim = Read(action.src());
  if (spell == caster.spells.end() || !CanCast(caster, *spell, aim)) {
    return combat::CANT_APPLY_SPELL;
  }
  Fighter* target = TargetOf(action, *spell, caster);
  if (!target || IsWasted(*spell, *target)) {
    return combat::CANT_APPLY_SPELL;
  }
  // Whatever can refuse the spell stands above this line, so a refused cast costs nothing.
  Pay(caster, *spell);

  const auto applied = std::make_shared<combat::ProtoSpellAppliedEvt>();
  applied->set_owner_user_id(caster.Id());
  *applied->mutable_spell_key() = spell->told.spell_key();
  applied->add_targets_user_ids(target->Id());
  Tell({}, combat::SPELL_APPLIED, applied);
  if (caster.Id() == _player) {
    // Nobody is told of the others'.
    TellRests();
  }

  // With damage, the healing goes to the caster, in full even if the target had less health left
  // than the damage. Without damage it goes to the target.
  if (spell->damage) {
    Add(*target, HEALTH, -spell->damage);
    Add(caster, HEALTH, spell->healing);
  } else {
    Add(*target, HEALTH, spell->healing);
  }
  if (spell->cells.empty()) {
    const bool isQuick = std::ranges::count(QUICK_SPELLS, spell->told.spell_key().spell_id()) != 0;
    const milliseconds landed = isQuick ? QUICK_SPELL : SPELL;
    TellNumbers(landed);
    // The bars need their time, else the end comes before somebody's last health has gone.
    _shownAfter = landed + REST;
    EndTurnOfFallen();
    return combat::NO_ERRORS;
  }
  // Skulls that a spell bursts hit without the limit that a swap has.
  _blow = std::numeric_limits<int>::max();
  std::vector<Cell> burst;
  for (const Cell offset : spell->cells) {
    const Cell cell{aim.x + offset.x, aim.y + offset.y};
    if (StoneField::IsInside(cell)) {
      burst.push_back(cell);
    }
  }
  Settle(caster, std::move(burst), true);
  EndTurnOfFallen();
  return combat::NO_ERRORS;
}

Referee::Fighter* Referee::TargetOf(const Action& action, const Spell& spell, Fighter& caster) {
  if (action.targetuserid().empty()) {
    return spell.damage ? &Other() : &caster;
  }
  const uint32_t side = spell.damage ? 1 - _turn : _turn;
  const Fighter* aim = Find(action.targetuserid(0));
  if (!aim || aim->info.user_side() != side + 1) {
    return nullptr;
  }
  if (Number(*aim, HEALTH) > 0) {
    // Find gives a const fighter and looks among the fallen, too. Whoever has health is still in
    // his row, so this search finds him.
    return &*std::ranges::find(_sides[side], aim->Id(), &Fighter::Id);
  }
  // The fallen can still be chosen. It meets who stands in his place.
  return spell.damage ? &Other() : &Actor();
}

// Only an elixir that does nothing but heal can be wasted. An ordinary spell may be cast at full
// health, and damage or burst stones are of use anyway.
bool Referee::IsWasted(const Spell& spell, const Fighter& target) const {
  const bool isElixir = spell.told.spell_key().artikul_id() != 0;
  return isElixir && spell.healing && !spell.damage && spell.cells.empty() &&
         Number(target, HEALTH) == Number(target, MAX_HEALTH);
}

// A spell leaves the turn open, but the fallen one would still stand opposite until Pass takes him
// out. So the turn is closed as after a swap, and `_isAgain` makes Pass give it back to the same
// side without a new round.
void Referee::EndTurnOfFallen() {
  if (Number(Other(), HEALTH) <= 0) {
    // The next one takes his place, and whoever has the turn begins it anew.
    _hasMoved = _isAgain = true;
  }
}

void Referee::Settle(Fighter& actor, std::vector<Cell> burst, bool isCast) {
  const auto tellField = [&](milliseconds at, combat::FieldChangedTypes type,
                             const std::vector<Cell>& cells) {
    // ADD reads the stones from the field as it is now, so it must be told after the field has
    // changed.
    const auto news = std::make_shared<ProtoFieldChangedEvt>();
    news->set_type(type);
    news->set_user_id(actor.Id());
    for (const Cell cell : cells) {
      auto& point = *news->add_points();
      Write(cell, *point.mutable_coordinate());
      if (type == combat::ADD) {
        point.set_stone_id(_field.At(cell));
      }
    }
    Tell(at, combat::FIELD_CHANGED, news);
  };
  // Start of the present wave: 0, 1250, 2500 and so on. The second blow of a swap lands at 1250 +
  // 550 = 1800 ms, that of a spell at 1650. After three waves all has been shown at 3750 + 350 =
  // 4100 ms.
  milliseconds begin{0};
  /// When the actor is told that he goes on.
  std::optional<milliseconds> again;
  for (; !burst.empty(); burst = _field.Lines()) {
    // After a spell the field opens again as soon as nothing more is known to come: so all of it comes at
    // once.
    const milliseconds told = isCast ? milliseconds(0) : begin;
    tellField(told, combat::DESTROY, burst);
    const uint64_t pointsBefore = Points(actor.Id());
    // Must come before the burst, since it counts the stones that still lie in these cells.
    Score(actor, burst);
    tellField(told, combat::ADD, _field.Burst(burst, _chance));
    const milliseconds blow = begin + (isCast ? CAST_BLOW : BLOW);
    TellNumbers(blow);
    // Once the limit is reached, further stones change nothing, and no news goes out.
    if (const uint64_t points = Points(actor.Id()); points != pointsBefore) {
      const auto news = std::make_shared<combat::ProtoThemeScoreChangedEvt>();
      news->set_user_id(actor.Id());
      news->set_event_score(points);
      Tell(blow, combat::THEME_SCORE_CHANGED, news);
    }
    if (_isAgain && !isCast && !again) {
      again = blow;
    }
    begin += WAVE;
  }
  // Nobody needs another turn after the last blow.
  if (again && !IsOver()) {
    const auto news = std::make_shared<combat::ProtoCombatEventsEvt>();
    auto& event = *news->add_events();
    event.set_event_id(combat::PLUS_FIVE_TURN);
    event.set_user_id(actor.Id());
    Tell(*again, combat::COMBAT_EVENT, news);
  }
  // Without a possible swap the next fighter would be stuck, and Choose needs at least one to pick
  // from.
  if (_field.Moves(1).empty()) {
    _field.Draw(_chance);
    const milliseconds told = isCast ? milliseconds(0) : begin;
    tellField(told, combat::CLEAR, {});
    tellField(told, combat::ADD, StoneField::All());
    begin += NEW_FIELD;
  }
  _shownAfter = begin + REST;
}

void Referee::Score(Fighter& fighter, const std::vector<Cell>& burst) {
  std::array<int, combat::StonesTypes_ARRAYSIZE> counts{};
  for (const Cell cell : burst) {
    ++counts[_field.At(cell)];
  }
  const int coloured = counts[combat::RED] + counts[combat::YELLOW] + counts[combat::GREEN];
  // With a MANA_REGAIN of 2, three stones of his own colour bring 3 * 3 * 2 = 18 mana and no
  // boost, three of another colour 3 boost and no mana. Without a `stone_type`, 0, any three
  // coloured ones bring 3 * 2 = 6 mana.
  if (const auto own = fighter.info.stone_type()) {
    // As much as all three colours bring by chance.
    Add(fighter, MANA, 3 * counts[own] * Number(fighter, MANA_REGAIN));
    Add(fighter, BOOST, coloured - counts[own]);
  } else {
    Add(fighter, MANA, coloured * Number(fighter, MANA_REGAIN));
  }
  if (const int theme = counts[combat::THEME]) {
    uint64_t& points = _points[fighter.Id()];
    points = std::min(_pointsLimit, points + static_cast<uint64_t>(theme));
  }
  Add(fighter, HEALTH, counts[combat::CROSS] * Number(fighter, HEALING));
  const int blow = std::min(counts[combat::SKULL] * Number(fighter, DAMAGE), _blow);
  _blow -= blow;
  Add(Other(), HEALTH, -blow);
  // Counts the whole wave, not one line: two separate lines of three red stones make 6 and are
  // enough. While a spell is scored `_hasMoved` is still false, so its stones bring no extra turn.
  _isAgain |= _hasMoved && std::ranges::max(counts) >= MANY;
}

Referee::Action Referee::Choose(int looks) {
  const Fighter& fighter = Actor();
  const int missing = Number(fighter, MAX_HEALTH) - Number(fighter, HEALTH);
  Action action;
  // The first spell that he can pay for is taken, not the best. Pure healing waits until none of
  // it would be lost: a spell that heals 30 isn't cast at 80 of 100 health.
  for (const Spell& spell : fighter.spells) {
    const int price = static_cast<int>(SkillOf(spell, protocol::consts::SKILL_MANA_PRICE));
    const int boost = static_cast<int>(SkillOf(spell, protocol::consts::SKILL_BOOST_MANA_PRICE));
    if (!spell.rest && price <= Number(fighter, MANA) && boost <= Number(fighter, BOOST) &&
        (spell.damage || !spell.cells.empty() || missing >= spell.healing)) {
      action.set_id(combat::USE_SPELL);
      *action.mutable_spellkey() = spell.told.spell_key();
      // Never at the rim, where a field spell would lose half of its stones.
      const auto aim = [this] { return 1 + static_cast<int>(_chance(StoneField::SIZE - 2)); };
      const int x = aim();
      Write({x, aim()}, *action.mutable_src());
      return action;
    }
  }
  const auto moves = _field.Moves();
  int best = 0;
  StoneField::Swap choice = moves.front();
  for (int look = 0; look < looks; ++look) {
    const auto move = moves[_chance(moves.size())];
    StoneField trial = _field;
    trial.TrySwap(move);
    int worth = 0;
    // Only the lines of the swap itself count, not what falls afterwards. Three skulls are worth
    // 9, three crosses 6 if he is hurt and 3 if not, four coloured stones 4. At equal worth the
    // earlier look stays, and without any looks the first swap is taken.
    for (const Cell cell : trial.Lines()) {
      const auto stone = trial.At(cell);
      worth += stone == combat::SKULL ? 3 : stone == combat::CROSS && missing ? 2 : 1;
    }
    if (worth > best) {
      best = worth;
      choice = move;
    }
  }
  action.set_id(combat::SWAP_STONES);
  Write(choice.from, *action.mutable_src());
  Write(choice.to, *action.mutable_dst());
  return action;
}

// Plays a copy of the field to its end with a copy of the chance, so the fight itself isn't
// touched. It must draw in the same order as Settle, bursts first and then perhaps a new field;
// another draw in Settle would make the foreseen stones wrong.
bool Referee::LaysSkullsOpen(StoneField field) const {
  // The very stones that will fall.
  Chance chance = _chance;
  for (auto burst = field.Lines(); !burst.empty(); burst = field.Lines()) {
    field.Burst(burst, chance);
  }
  if (field.Moves(1).empty()) {
    field.Draw(chance);
  }
  return std::ranges::any_of(field.Moves(), [&](StoneField::Swap move) {
    StoneField next = field;
    next.TrySwap(move);
    return std::ranges::any_of(next.Lines(), [&](Cell cell) { return next.At(cell) == combat::SKULL; });
  });
}

std::optional<combat::ProtoShowHintEvt> Referee::FindMana() const {
  for (auto move : _field.Moves()) {
    StoneField trial = _field;
    trial.TrySwap(move);
    const auto line = trial.Lines();
    const bool isColoured = std::ranges::all_of(line, [&](Cell cell) {
      const auto stone = trial.At(cell);
      return stone == combat::RED || stone == combat::YELLOW || stone == combat::GREEN;
    });
    if (!isColoured || LaysSkullsOpen(trial)) {
      continue;
    }
    // The hint should drag a stone to where it completes the line. If only `from` lies in the
    // line, the stone comes from the other end, and the two change places.
    if (!std::ranges::count(line, move.to)) {
      std::swap(move.from, move.to);
    }
    combat::ProtoShowHintEvt hint;
    Write(move.from, *hint.mutable_src());
    Write(move.to, *hint.mutable_dst());
    for (const Cell cell : line) {
      Write(cell, *hint.add_changed_points());
    }
    return hint;
  }
  return {};
}

// Needs somebody standing on both sides: the rows are turned, and the first of the row with the
// turn is read after the fallen have gone.
void Referee::Pass(milliseconds time) {
  const bool isNewRound = !_isAgain && _turn == 1;
  _turn = _isAgain ? _turn : 1 - _turn;
  _isAgain = false;
  _hasMoved = false;
  std::vector<uint64_t> fallen;
  for (auto& side : _sides) {
    if (isNewRound) {
      // Before the fallen are erased: if A of A, B, C has fallen, the row becomes B, C, A and then
      // B, C. Erased first, B would be turned to the end without having fought.
      std::ranges::rotate(side, side.begin() + 1);
    }
    std::erase_if(side, [&](Fighter& fighter) {
      const bool hasFallen = Number(fighter, HEALTH) <= 0;
      if (hasFallen) {
        fallen.push_back(fighter.Id());
        _fallen.push_back(std::move(fighter));
      }
      return hasFallen;
    });
  }
  const auto news = std::make_shared<combat::ProtoSwitchTurnEvt>();
  news->set_user_id(Turn());
  news->set_timeout(static_cast<int32_t>(time.count()));
  news->set_is_round_changed(isNewRound);
  Tell({}, combat::SWITCH_TURN, news);
  for (const uint64_t id : fallen) {
    // Behind it: the client turns its rows with everybody who was there, too.
    const auto left = std::make_shared<protocol::ProtoDefaultUserCmd>();
    left->set_user_id(id);
    Tell({}, combat::PLAYER_REMOVED, left);
  }
  bool hasRested = false;
  // Spells of those who wait in this row recover as well, but only the player's are told.
  for (Fighter& fighter : _sides[_turn]) {
    for (Spell& spell : fighter.spells) {
      if (spell.rest) {
        --spell.rest;
        hasRested |= fighter.Id() == _player;
      }
    }
  }
  if (hasRested) {
    TellRests();
  }
}

void Referee::Set(int side, Numbers which, int amount) {
  Fighter& fighter = side == 0 ? Own() : _sides[1].front();
  Add(fighter, which, amount - Number(fighter, which));
  TellNumbers({});
}
void Referee::Teach(Spell spell) { Own().spells.push_back(std::move(spell)); }

void Referee::StepIn(Fighter player) {
  auto& side = _sides[0];
  std::erase_if(side, [this](const Fighter& fighter) { return fighter.Id() == _player; });
  _player = player.Id();
  player.info.set_user_side(1);
  // If his side's turn is over, the next round turns the row.
  const size_t place = _turn == 0 && !_hasMoved ? 0 : 1;
  // Behind the first he comes to the front when the row turns: B, P becomes P, B. At the front he
  // would be sent to the end. The minimum is for a row left empty because the watched fighter was
  // alone in it.
  side.insert(side.begin() + static_cast<std::ptrdiff_t>(std::min(place, side.size())), std::move(player));
}

bool Referee::HasChangedField() const {
  return std::ranges::count(_news, combat::FIELD_CHANGED, &News::push) != 0;
}
bool Referee::IsStanding(int side) const {
  return std::ranges::any_of(_sides[side], [this](const Fighter& each) { return Number(each, HEALTH) > 0; });
}
Referee::Fighter& Referee::Own() {
  const auto own = std::ranges::find(_sides[0], _player, &Fighter::Id);
  return own == _sides[0].end() ? _sides[0].front() : *own;
}
// The pointer holds only until Pass or StepIn, which move fighters between and within the rows.
const Referee::Fighter* Referee::Find(uint64_t id) const {
  for (const auto* fighters : {&_sides[0], &_sides[1], &_fallen}) {
    if (const auto found = std::ranges::find(*fighters, id, &Fighter::Id); found != fighters->end()) {
      return &*found;
    }
  }
  return nullptr;
}
bool Referee::HasLeft(uint64_t id) const { return std::ranges::count(_fallen, id, &Fighter::Id) != 0; }

combat::JoinToCombatInfo Referee::Join(milliseconds left) const {
  combat::JoinToCombatInfo info;
  info.set_time_out(static_cast<int32_t>(left.count()));
  info.set_turn_user_id(Turn());
  info.set_my_side(1);
  info.set_my_user_id(_player);
  info.mutable_field()->set_rows(StoneField::SIZE);
  info.mutable_field()->set_cols(StoneField::SIZE);
  // Stones are sent without coordinates, so their order alone says where each one lies.
  for (const Cell cell : StoneField::All()) {
    info.mutable_field()->add_stones(_field.At(cell));
  }
  for (const auto& side : _sides) {
    for (const Fighter& fighter : side) {
      auto& player = *info.add_players();
      player = fighter.info;
      for (const Spell& spell : fighter.spells) {
        *player.add_spells() = spell.told;
      }
    }
  }
  *info.mutable_cooldowns() = Rests();
  return info;
}

combat::ProtoSpellCoolDownChangedEvt Referee::Rests() const {
  combat::ProtoSpellCoolDownChangedEvt rests;
  // Not null: the player is in his row or, once he has left it, among the fallen.
  const Fighter* player = Find(_player);
  for (const Spell& spell : player->spells) {
    if (spell.rest) {
      auto& rest = *rests.add_items();
      *rest.mutable_spell_key() = spell.told.spell_key();
      rest.set_value(spell.rest);
    }
  }
  return rests;
}

std::vector<Referee::News> Referee::TakeNews() {
  // Stable, because news of the same time must stay in the order in which it was told: DESTROY or
  // CLEAR before the ADD that fills the cells.
  std::ranges::stable_sort(_news, {}, &News::at);
  return std::exchange(_news, {});
}

int Referee::Number(const Fighter& fighter, Numbers which) const {
  return which < fighter.info.user_skills_size() ? fighter.info.user_skills(which).absolute_value() : 0;
}
void Referee::Add(Fighter& fighter, Numbers which, int amount) {
  const int most = Number(fighter, which == MANA ? MAX_MANA : which == BOOST ? MAX_BOOST : MAX_HEALTH);
  const int number = std::clamp(Number(fighter, which) + amount, 0, most);
  // Also guards short lists: a fighter without boost has a maximum of 0, stays at 0, and his
  // missing entry isn't touched.
  if (number != Number(fighter, which)) {
    _changed.insert(fighter.Id());
    fighter.info.mutable_user_skills(which)->set_absolute_value(number);
  }
}

void Referee::TellNumbers(milliseconds at) {
  for (const auto& side : _sides) {
    for (const Fighter& fighter : side) {
      // Several changes since the last call become one message with all his numbers, and asking
      // clears the mark.
      if (_changed.erase(fighter.Id())) {
        const auto news = std::make_shared<combat::ProtoSkillsChangedEvt>();
        news->set_user_id(fighter.Id());
        *news->mutable_skills() = fighter.info.user_skills();
        Tell(at, combat::SKILL_CHANGED, news);
      }
    }
  }
}

void Referee::TellRests() {
  Tell({}, combat::COOL_DOWN_CHANGED, std::make_shared<combat::ProtoSpellCoolDownChangedEvt>(Rests()));
}

void Referee::Tell(milliseconds at, combat::CombatEvents push,
                   std::shared_ptr<const google::protobuf::Message> message) {
  _news.push_back({at, push, std::move(message)});
}

}  // namespace practice
