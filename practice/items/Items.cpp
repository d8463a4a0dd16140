/*
 * Keeps the things of a player's world in one map by id, each with the place where it lies, and
 * lets the client know which slots have changed. Making, moving, changing or taking a thing leads
 * to `Touch`, which notes the slot under its owner and arranges for one `TellRest`. An answer may
 * fetch these notes earlier by `Tell`; what is left gets pushed, and after it the player's numbers
 * if he wears something else now. The free functions work out who may wear a thing, what clothes
 * add up to, and what others have on.
 */
#include "practice/items/Items.h"

#include <algorithm>
#include <cmath>

#include "practice/clans/Clan.h"
#include "practice/competition/Season.h"
#include "practice/liveops/Letters.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/SkillBonus.h"

using namespace protocol::consts;
namespace main = protocol::main;

namespace practice {
namespace {

/// The client keeps one object for each number, whoever owns it.
struct LastId {
  uint64_t value = 0;
};
const PlayerKept<LastId> LAST_ID("lastId", [](Fields& fields, LastId& last) {
  // Some may have been made since the server began.
  uint64_t value = last.value;
  // Reading puts the kept number into `value`, and the greater of both wins, or else an id could
  // be given out twice: with 40 kept and 55 reached since, the next is 56.
  fields("value", value);
  last.value = std::max(last.value, value);
});
const PlayerKept<Items> ITEMS("items");

/// The letter that says so.
constexpr uint32_t WORN_OUT = 28;

uint32_t SkillOf(const protocol::ArtifactInfo& info, int skill) {
  return static_cast<uint32_t>(info.skills().art_skills(skill));
}
void SetSkill(protocol::ArtifactInfo& info, int skill, uint32_t value) {
  info.mutable_skills()->set_art_skills(skill, value);
}

constexpr int NUMBERS = 18;

uint32_t FirstCarried(uint64_t owner) { return owner ? Items::FIRST_IN_CHEST : Items::FIRST_IN_BAG; }

/// A new one.
protocol::ArtifactInfo NewItem(GameServer& server, uint64_t id, uint32_t kind) {
  const auto& row = GetRow<protocol::dic::ArtikulDic>(server, kind);
  protocol::ArtifactInfo info;
  info.set_art_id(id);
  info.set_artikul_id(kind);
  auto& skills = *info.mutable_skills();
  skills.mutable_art_skills()->Add(row.art_skills().begin(), row.art_skills().end());
  // A row may list fewer skills than there are constants. Zeros fill it up, so that `SkillOf` can
  // read each by its index, and a missing stack limit means that it is no pile.
  skills.mutable_art_skills()->Resize(ArtSkillsConsts_ARRAYSIZE, 0);
  *skills.mutable_user_skills() = row.user_skills();
  skills.mutable_user_skills()->Resize(NUMBERS, 0);
  return info;
}

/// Who wears the first monster's wand, or has sold it, need not be led to it any more.
void ForgetWandHint(GameServer& server, const Item& item) {
  constexpr uint32_t WAND = 11;
  constexpr int32_t WAND_HINT = 942;
  if (item.info.artikul_id() == WAND) {
    ForgetHint(server, WAND_HINT);
  }
}

void SetResale(Item& item) {
  const uint32_t count = item.IsPile() ? item.Durability() : 1;
  item.info.mutable_sell_price()->set_money_game(
      ResalePrice(SkillOf(item.info, ART_SKILL_GAME_PRICE), count));
}

}  // namespace

// 400 is 100 hundredths times 4 for the quarter. Rounding comes after the count: five pieces at
// 1000 give 5000 / 400 = 12.5, so 12, while five single ones bring 2 each.
double ResalePrice(double price, uint32_t count) { return std::floor(price * count / 400); }

uint32_t Item::Durability() const { return SkillOf(info, ART_SKILL_CURRENT_DURABILITY); }
uint32_t Item::MaxDurability() const { return SkillOf(info, ART_SKILL_MAX_DURABILITY); }
bool Item::IsPile() const { return SkillOf(info, ART_SKILL_STACK_LIMIT) > 0; }

Items::Items(GameServer& server) : _server(server) {
  if (server.Remembered<Hero>().IsNewcomer()) {
    return;
  }
  struct Thing {
    uint32_t slot;
    uint32_t kind;
    uint32_t count;
  };
  // A kitchen sword, a bathrobe, a ring; then the bag, and the chest.
  constexpr Thing THINGS[] = {{1, 21, 1},  {3, 3, 1},    {4, 4, 1},    {57, 5, 6},  {58, 52, 5},
                              {59, 13, 1}, {60, 62, 1},  {67, 11, 1},  {68, 25, 1}, {69, 45, 1},
                              {70, 46, 1}, {71, 12, 20}, {72, 31, 20}, {73, 32, 20}};
  for (const auto& [slot, kind, count] : THINGS) {
    Make(kind, count, {Place::SLOT, slot});
  }
  // Her clan's golem has a warm heart.
  Make(61, 1, {Place::SLOT, 5, GOLEMS + FIRST_CLAN});
  // It has seen better days.
  SetDurability(Find({Place::SLOT, 1})->info.art_id(), 3);
  // One of her dolls is dressed already.
  Make(63, 1, {Place::SLOT, 1, DOLLS + 1});
  Make(64, 1, {Place::SLOT, 3, DOLLS + 1});
  // So is that of a clan mate.
  constexpr uint64_t MATE = 13;
  Make(64, 1, {Place::SLOT, 3, WearerOf(server, MATE, DOLLS + 1)});
  // `Make` and `SetDurability` have noted all these slots as changed. They are the state to begin
  // with and no news, so the notes go, and the telling that the first one arranged has nothing of
  // them to push.
  _changed.clear();
  _isWornChanged = false;
}

uint32_t Items::LastSlot(uint64_t owner) const {
  // The chest starts at 67, so it has twenty slots until more are bought.
  constexpr uint32_t FIRST_LAST = 86;
  const auto found = _lastSlots.find(owner);
  return found != _lastSlots.end() ? found->second : IsDoll(owner) ? LAST_WORN : FIRST_LAST;
}
void Items::AddSlots(uint32_t count, uint64_t owner) {
  const uint32_t last = LastSlot(owner);
  _lastSlots[owner] = last + count;
  // The new slots are empty, yet each is noted, so that the client learns of it: five more after
  // 86 note 87 to 91.
  for (uint32_t slot = last + 1; slot <= last + count; ++slot) {
    Touch({Place::SLOT, slot, owner});
  }
}

// The pointer leads into the map, whose entries stay put while others come and go. It holds until
// this item is taken or a kept game is read.
const Item* Items::Find(uint64_t id) const {
  const auto found = _byId.find(id);
  return found == _byId.end() ? nullptr : &found->second;
}
const Item* Items::Find(Place place) const {
  const auto found = std::ranges::find(_byId, place, [](const auto& entry) { return entry.second.place; });
  return found == _byId.end() ? nullptr : &found->second;
}

std::vector<const Item*> Items::All(Place::Kind kind, uint64_t owner) const {
  std::vector<const Item*> items;
  for (const auto& [id, item] : _byId) {
    if (item.place.kind == kind && item.place.owner == owner) {
      items.push_back(&item);
    }
  }
  // The map goes by rising id, thus by age, and a stable sort keeps that order among equals.
  // Callers get a list of their own, so they may take items away while they go through it.
  std::ranges::stable_sort(items, {}, [](const Item* item) { return item->place.slot; });
  return items;
}
std::vector<const Item*> Items::InDrop(uint32_t type) const {
  auto items = All(Place::DROP);
  std::erase_if(items, [type](const Item* item) { return item->place.slot != type; });
  return items;
}

std::vector<const Item*> Items::Worn(uint64_t owner) const {
  auto items = All(Place::SLOT, owner);
  std::erase_if(items, [](const Item* item) { return item->place.slot > LAST_WORN; });
  return items;
}

bool Items::HasRoom(uint32_t count, uint64_t owner) const {
  const uint32_t first = FirstCarried(owner);
  const auto carried = std::ranges::count_if(All(Place::SLOT, owner),
                                             [&](const Item* item) { return item->place.slot >= first; });
  // With 28 things in slots 57 to 86 two more fit, as 57 + 28 + 2 = 87, but not three. Space left
  // on piles isn't counted.
  return first + static_cast<uint32_t>(carried) + count <= LastSlot(owner) + 1;
}
uint32_t Items::FreeSlot(uint64_t owner) const {
  for (uint32_t slot = FirstCarried(owner); slot <= LastSlot(owner); ++slot) {
    if (!Find({Place::SLOT, slot, owner})) {
      return slot;
    }
  }
  // No slot has the number 0, so callers can test for it.
  return 0;
}

uint32_t Items::Count(uint32_t kind) const {
  uint32_t count = 0;
  for (const Item* item : All(Place::SLOT)) {
    if (item->info.artikul_id() == kind) {
      count += item->IsPile() ? item->Durability() : 1;
    }
  }
  return count;
}

// Doesn't ask whether the slot is free or the count within the pile's limit; that is up to the
// callers.
uint64_t Items::Make(uint32_t kind, uint32_t count, Place place) {
  const uint64_t id = ++_server.Remembered<LastId>(GameServer::EVERYBODY).value;
  Item& item = _byId[id];
  item.place = place;
  item.info = NewItem(_server, id, kind);
  if (item.IsPile()) {
    SetSkill(item.info, ART_SKILL_CURRENT_DURABILITY, count);
  }
  SetResale(item);
  Touch(place);
  return id;
}

std::pair<uint32_t, uint64_t> Items::FillPiles(uint32_t kind, uint32_t count, uint64_t owner) {
  uint64_t last = 0;
  for (auto& [id, item] : _byId) {
    const bool isCarried = item.place.kind == Place::SLOT && item.place.owner == owner;
    const uint32_t limit = SkillOf(item.info, ART_SKILL_STACK_LIMIT);
    // Piles are filled by rising id. With a limit of 20 and piles of 18 and 15, ten more go 2 to
    // the first and 5 to the second, and 3 are left. What doesn't stack has a limit of 0 and is
    // never below it.
    if (isCarried && item.info.artikul_id() == kind && item.Durability() < limit && count > 0) {
      const uint32_t added = std::min(count, limit - item.Durability());
      SetDurability(id, item.Durability() + added);
      count -= added;
      last = id;
    }
  }
  return {count, last};
}

uint64_t Items::Give(uint32_t kind, uint32_t count, Place place) {
  const auto& row = GetRow<protocol::dic::ArtikulDic>(_server, kind);
  const auto limit = static_cast<uint32_t>(
      row.art_skills_size() > ART_SKILL_STACK_LIMIT ? row.art_skills(ART_SKILL_STACK_LIMIT) : 0);
  const bool isAnySlot = place.kind == Place::SLOT && place.slot == 0;
  uint64_t last = 0;
  if (isAnySlot) {
    std::tie(count, last) = FillPiles(kind, count, place.owner);
  }
  while (count > 0) {
    // 45 with a limit of 20 become 20, 20 and 5; without a limit each thing is an item of its own.
    const uint32_t pile = limit > 0 ? std::min(count, limit) : 1;
    Place at = place;
    // Asked anew for each item, since the last one has filled its slot. What was given before the
    // room ran out stays given.
    if (isAnySlot && !(at.slot = FreeSlot(at.owner))) {
      return 0;
    }
    last = Make(kind, pile, at);
    count -= pile;
  }
  return last;
}

bool Items::Move(uint64_t id, Place place) {
  Item& item = Get(id);
  if (place.kind == Place::SLOT) {
    // A pile that lies in a slot already is left out, or `FillPiles` could find the pile itself
    // among those to fill up.
    if (place.slot == 0 && item.IsPile() && item.place.kind != Place::SLOT) {
      const uint32_t left = FillPiles(item.info.artikul_id(), item.Durability(), place.owner).first;
      if (left == 0) {
        Take(id);
        return true;
      }
      SetDurability(id, left);
    }
    if (place.slot == 0 && !(place.slot = FreeSlot(place.owner))) {
      return false;
    }
    // The other one goes to wherever this one comes from, even if that is no slot. It must do so
    // before `item.place` is overwritten.
    if (const Item* other = Find(place); other && other != &item) {
      Get(other->info.art_id()).place = item.place;
    }
  }
  Touch(item.place);
  item.place = place;
  Touch(place);
  if (place.kind == Place::SLOT && place.slot <= LAST_WORN) {
    ForgetWandHint(_server, item);
  }
  return true;
}

void Items::Take(uint64_t id, uint32_t count) {
  const Item& item = Get(id);
  // What isn't a pile goes as a whole, whatever the count. The default count is the highest there
  // is, so no pile exceeds it.
  if (item.IsPile() && item.Durability() > count) {
    SetDurability(id, item.Durability() - count);
    return;
  }
  ForgetWandHint(_server, item);
  // Copied, because `item` refers to the entry that is erased next.
  const Place place = item.place;
  _byId.erase(id);
  Touch(place);
}
void Items::TakeKind(uint32_t kind, uint32_t count) {
  for (const Item* item : All(Place::SLOT)) {
    if (item->info.artikul_id() == kind && count > 0) {
      // Goes by slots, so worn things are taken first. Five from piles of 3 and 4 leave 2 in the
      // second; if there are too few, all go and nothing is reported.
      const uint32_t taken = std::min(count, item->IsPile() ? item->Durability() : 1);
      Take(item->info.art_id(), taken);
      count -= taken;
    }
  }
}

// `change` must not take the item away, as its place is needed afterwards. The resale price isn't
// worked out again here, so set a pile's count by `SetDurability`.
void Items::Change(uint64_t id, const std::function<void(protocol::ArtifactInfo&)>& change) {
  Item& item = Get(id);
  change(item.info);
  Touch(item.place);
}
void Items::SetDurability(uint64_t id, uint32_t durability) {
  Item& item = Get(id);
  SetSkill(item.info, ART_SKILL_CURRENT_DURABILITY, durability);
  if (item.IsPile()) {
    SetResale(item);
  }
  Touch(item.place);
}
// No slot is noted, for `Tell` doesn't send this mark; `TellAll` does, where its message has a
// field for it.
void Items::SetFavorite(uint64_t id, bool isFavorite) { Get(id).isFavorite = isFavorite; }

// Throws on an unknown id where `Find` gives null, so `Move`, `Take` and `Change` stop before they
// alter anything.
Item& Items::Get(uint64_t id) {
  const auto found = _byId.find(id);
  return found != _byId.end() ? found->second
                              : throw std::runtime_error("There is no item " + std::to_string(id));
}

main::UserSkillsModifier Items::Numbers(uint64_t owner) const { return NumbersOf(Worn(owner)); }

main::UserSkillsModifier NumbersOf(const std::vector<const Item*>& worn) {
  std::vector<int32_t> sums(NUMBERS);
  for (const Item* item : worn) {
    const auto& numbers = item->info.skills().user_skills();
    for (int i = 0; i < numbers.size() && i < NUMBERS && item->Durability() > 0; ++i) {
      sums[static_cast<size_t>(i)] += protocol::UnpackSkillBonus(numbers[i]).amount;
    }
  }
  main::UserSkillsModifier modifier;
  modifier.mutable_absolute()->Add(sums.begin(), sums.end());
  return modifier;
}

bool CanWear(GameServer& server, const protocol::UserInfo& wearer, const Item& item, uint32_t slot) {
  const auto& kind = GetRow<protocol::dic::ArtikulDic>(server, item.info.artikul_id());
  const auto& type = GetRow<protocol::dic::ArtikulTypeDic>(server, kind.type_id());
  const bool isForGolems = kind.flags() & protocol::dic::ArtikulDic::GOLEM_ONLY;
  // This works both ways: golems can't wear what others do, nor others what is made for golems. A
  // kind whose `cult_id` is 0 is open to every cult.
  return isForGolems == IsGolem(wearer.user_id()) &&
         std::ranges::count(type.possible_slots(), static_cast<int>(slot)) > 0 &&
         SkillOf(item.info, ART_SKILL_MIN_LEVEL) <= wearer.level() &&
         (!kind.cult_id() || kind.cult_id() == static_cast<int>(wearer.cult_id()));
}

void ForgeAnew(GameServer& server, uint64_t id) {
  server.Remembered<Items>().Change(id, [&](protocol::ArtifactInfo& info) {
    const auto& kind = GetRow<protocol::dic::ArtikulDic>(server, info.artikul_id());
    const auto durability = static_cast<uint32_t>(kind.art_skills(0));
    SetSkill(info, ART_SKILL_MAX_DURABILITY, durability);
    SetSkill(info, ART_SKILL_CURRENT_DURABILITY, durability);
    for (int i = 0; i < kind.user_skills_size(); ++i) {
      if (const uint32_t usual = kind.user_skills(i)) {
        // Nothing is random: each forging goes one step round a circle. A usual 10 has 10 / 2 + 1
        // = 6 choices, 10 to 15; 12 becomes 13, and 15 goes back to 10, as (5 + 1) % 6 = 0. A
        // usual 1 still has two, 1 and 2.
        const uint32_t choices = std::max(usual / 2, 1u) + 1;
        const uint32_t before = info.skills().user_skills(i) - usual;
        info.mutable_skills()->set_user_skills(i, usual + (before + 1) % choices);
      }
    }
  });
}

std::vector<Item> ClothesOf(GameServer& server, uint64_t person) {
  struct Choice {
    uint32_t slot;
    std::vector<uint32_t> kinds;
  };
  static const std::vector<Choice> CHOICES{
      {1, {11, 21, 1, 22, 23}}, {2, {2, 24}}, {3, {3, 27}}, {4, {4, 28}}, {5, {29}}, {11, {45}}, {12, {46}}};
  std::vector<Item> clothes;
  if (IsGolem(person) || IsDoll(person)) {
    std::ranges::transform(server.Remembered<Items>().Worn(person), std::back_inserter(clothes),
                           [](const Item* item) { return *item; });
    return clothes;
  }
  // Far above those that the server counts up for the players' things.
  constexpr uint64_t FIRST_ID = uint64_t{1} << 40;
  const uint32_t level = Person(server, person).level();
  // The gaps follow from the person's number, so they are the same each time. Person 13 has
  // nothing in slot 5, as (91 + 5) % 4 = 0; slot 1 is exempt.
  for (const auto& [slot, kinds] : CHOICES) {
    // Now and then a place is empty.
    const bool isEmpty = slot != 1 && (person * 7 + slot) % 4 == 0;
    // Tried from the back: the last kind in the list that the level allows is worn. If there is
    // none, the place stays empty.
    for (auto kind = kinds.rbegin(); kind != kinds.rend() && !isEmpty; ++kind) {
      // Each person has 14 ids to himself, one for each number from 0 to 13, so slots of different
      // people never share one.
      Item item{NewItem(server, FIRST_ID + person * (Items::LAST_WORN + 1) + slot, *kind),
                {Place::SLOT, slot}};
      if (SkillOf(item.info, ART_SKILL_MIN_LEVEL) <= level) {
        clothes.push_back(std::move(item));
        break;
      }
    }
  }
  return clothes;
}

void Items::Keep(Fields& all) {
  // Whatever others offer they offer anew.
  auto kept = _byId;
  // This is a copy, so saving leaves the running offers alone. What lies in the player's own shop,
  // with owner 0, is kept.
  std::erase_if(kept, [](const auto& entry) {
    const Place& place = entry.second.place;
    return place.kind == Place::MARKET || place.kind == Place::AUCTION ||
           (place.kind == Place::OWN_SHOP && place.owner != 0);
  });
  all("byId", kept, [](Fields& fields, Item& item) {
    fields("info", item.info)("isFavorite", item.isFavorite);
    fields("kind", item.place.kind)("slot", item.place.slot)("owner", item.place.owner);
  })("lastSlots", _lastSlots);
  if (all.IsReading()) {
    // `CanWear` and `ForgeAnew` look up the row of an item's kind, so items without one are
    // dropped on reading.
    std::erase_if(kept, [&](const auto& entry) {
      return !FindRow<protocol::dic::ArtikulDic>(_server, entry.second.info.artikul_id());
    });
    _byId = std::move(kept);
  }
}

void Items::Wear() {
  for (const Item* item : Worn()) {
    if (item->Durability() > 0) {
      const uint32_t kind = item->info.artikul_id();
      // Asked before `SetDurability`, which changes the very item that the pointer leads to.
      // Things at 0 are skipped above, so the letter goes out just on the step from 1 to 0.
      const bool isLast = item->Durability() == 1;
      SetDurability(item->info.art_id(), item->Durability() - 1);
      if (isLast) {
        // It stays on and counts for nothing, which nobody sees.
        Post(_server, {.type = WORN_OUT, .numbers = {static_cast<double>(kind)}});
      }
    }
  }
}

void Items::Touch(Place place) {
  if (place.kind != Place::SLOT) {
    return;
  }
  // In a set a slot that changes twice is told once, with what lies in it by then.
  _changed[place.owner].insert(place.slot);
  _isWornChanged |= place.owner == 0 && place.slot <= LAST_WORN;
  // Only the first change arranges for a telling; those that follow join it.
  if (!std::exchange(_isTelling, true)) {
    _server.Later({}, [this] { TellRest(); });
  }
}

void Items::Tell(Slots& changes, uint64_t owner) {
  // Takes the notes away, so that `TellRest` doesn't repeat them; the player's numbers are still
  // pushed by it. A slot that is empty now goes out without an artifact.
  for (const uint32_t slot : std::exchange(_changed[owner], {})) {
    auto& told = *changes.Add();
    told.set_slot_id(slot);
    if (const Item* item = Find({Place::SLOT, slot, owner})) {
      *told.mutable_artifact() = item->info;
    }
  }
}

void Items::TellRest() {
  // From here on a new change arranges its own telling. If an answer calls this early, the one
  // already arranged finds only what came later.
  _isTelling = false;
  // `Tell` empties `_changed[owner]` meanwhile, but that entry exists already, so the map itself
  // keeps its shape during the loop.
  for (const auto& [owner, slots] : _changed) {
    if (owner == 0 && !slots.empty()) {
      main::ProtoInventoryChangedEvt news;
      Tell(*news.mutable_artifacts());
      _server.Push(MAIN, main::INVENTORY_CHANGED, news);
    } else if (IsGolem(owner) && !slots.empty()) {
      main::ProtoStackableChangesAns news;
      Tell(*news.mutable_changes(), owner);
      _server.Push(CLANS, protocol::clans::GOLEM_SLOTS_CHANGED, news);
    }
  }
  // Drops what no push has told, such as the slots of dolls.
  _changed.clear();
  if (std::exchange(_isWornChanged, false)) {
    main::ProtoSkillsChangedEvt news;
    *news.mutable_items() = Numbers();
    _server.Push(MAIN, main::SKILLS_CHANGED, news);
  }
}

}  // namespace practice
