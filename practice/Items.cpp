/*
 * Keeps things by their slots, starting with a fixed set unless the hero is a newcomer, and pushes
 * each change to the client. Put fills a slot from a dictionary row. Use and Wear lower the
 * durability, which is also the count of a pile, and report the slots through Tell. Numbers adds
 * up what worn things give, and Wear pushes that sum only when something has just worn out.
 */
#include "practice/Items.h"

#include <algorithm>

#include "practice/World.h"
#include "protocol/DicItems.pb.h"
#include "protocol/SkillBonus.h"

using namespace protocol::consts;
namespace main = protocol::main;

namespace practice {
namespace {

double Durability(const protocol::ArtifactInfo& item) {
  return item.skills().art_skills(ART_SKILL_CURRENT_DURABILITY);
}
void SetDurability(protocol::ArtifactInfo& item, double durability) {
  item.mutable_skills()->set_art_skills(ART_SKILL_CURRENT_DURABILITY, durability);
}

}  // namespace

Items::Items(GameServer& server) : _server(server) {
  if (server.Remembered<Hero>().IsNewcomer()) {
    return;
  }
  struct Thing {
    uint32_t slot;
    uint32_t kind;
    uint32_t count;
  };
  // A kitchen sword that has seen better days, a bathrobe, a ring; then the bag, and the chest.
  constexpr Thing THINGS[] = {{1, 21, 3},   {3, 3, 40},   {4, 4, 40},   {57, 5, 6},   {58, 52, 5},
                              {59, 13, 1},  {67, 11, 40}, {68, 25, 40}, {69, 45, 40}, {70, 46, 40},
                              {71, 12, 20}, {72, 31, 20}, {73, 32, 20}};
  for (const auto& [slot, kind, count] : THINGS) {
    Put(slot, kind, count);
  }
}

// Expects a free slot, since `Add` appends to the skills of an item that is already there.
void Items::Put(uint32_t slot, uint32_t kind, uint32_t count) {
  const auto& row = GetRow<protocol::dic::ArtikulDic>(_server, kind);
  protocol::ArtifactInfo& item = _bySlot[slot];
  item.set_art_id(++_lastId);
  item.set_artikul_id(kind);
  auto& skills = *item.mutable_skills();
  skills.mutable_art_skills()->Add(row.art_skills().begin(), row.art_skills().end());
  // Pads with zeros up to the full count, so that the durability's index exists when SetDurability
  // writes to it; the setter doesn't grow the list.
  skills.mutable_art_skills()->Resize(ArtSkillsConsts_ARRAYSIZE, 0);
  *skills.mutable_user_skills() = row.user_skills();
  SetDurability(item, count);
}

main::UserSkillsModifier Items::Numbers() const {
  std::vector<int32_t> sums(OwnNumbers(1).size());
  for (const auto& [slot, item] : _bySlot) {
    const auto& numbers = item.skills().user_skills();
    if (slot > LAST_WORN || Durability(item) <= 0) {
      continue;
    }
    // Stops at the shorter of the two lists. Amounts at the same index add up: 3 from one thing
    // and 2 from another make 5.
    for (int i = 0; i < numbers.size() && i < static_cast<int>(sums.size()); ++i) {
      sums[i] += protocol::UnpackSkillBonus(numbers[i]).amount;
    }
  }
  main::UserSkillsModifier modifier;
  modifier.mutable_absolute()->Add(sums.begin(), sums.end());
  return modifier;
}

void Items::Use(uint32_t kind) {
  const auto found =
      std::ranges::find_if(_bySlot, [kind](const auto& place) { return place.second.artikul_id() == kind; });
  if (found == _bySlot.end()) {
    return;
  }
  // Copied, because `erase` invalidates `found` and the slot still has to be told. A count of 1
  // drops to 0, the entry goes, and Tell reports the slot without an artifact.
  const uint32_t slot = found->first;
  SetDurability(found->second, Durability(found->second) - 1);
  if (Durability(found->second) <= 0) {
    _bySlot.erase(found);
  }
  Tell({slot});
}

void Items::Wear() {
  std::vector<uint32_t> changed;
  bool isWornOut = false;
  for (auto& [slot, item] : _bySlot) {
    // Unlike in Use, a thing at 0 stays in its slot. It is skipped from then on, so the drop from
    // 1 to 0 sets `isWornOut` just once.
    if (slot <= LAST_WORN && Durability(item) > 0) {
      SetDurability(item, Durability(item) - 1);
      isWornOut |= Durability(item) <= 0;
      changed.push_back(slot);
    }
  }
  Tell(changed);
  if (isWornOut) {
    main::ProtoSkillsChangedEvt news;
    *news.mutable_items() = Numbers();
    _server.Push(MAIN, main::SKILLS_CHANGED, news);
  }
}

void Items::Tell(const std::vector<uint32_t>& slots) {
  if (slots.empty()) {
    return;
  }
  main::ProtoInventoryChangedEvt news;
  for (const uint32_t slot : slots) {
    auto& told = *news.add_artifacts();
    told.set_slot_id(slot);
    if (const auto found = _bySlot.find(slot); found != _bySlot.end()) {
      *told.mutable_artifact() = found->second;
    }
  }
  _server.Push(MAIN, main::INVENTORY_CHANGED, news);
}

}  // namespace practice
