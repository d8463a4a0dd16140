#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"

namespace practice {

/// Where an item is. Slots are free or hold one item; all other places hold as many as you like.
struct Place {
  /// Kept games know them by their numbers.
  enum Kind { SLOT = 0, DROP = 1, OWN_SHOP = 2, ASSISTANT = 3, MARKET = 4, AUCTION = 5, LETTER = 6 };

  Kind kind = SLOT;
  /// Of a drop its `DropTypes`. A slot's 0 means whichever is free, in the bag first.
  uint32_t slot = 0;
  /// 0 is the player. His clan's golem and its dolls have slots with the same numbers. Of a letter its id.
  uint64_t owner = 0;

  auto operator<=>(const Place&) const = default;
};

struct Item {
  protocol::ArtifactInfo info;
  Place place;
  bool isFavorite = false;

  /// How worn it is; of a pile, how many there are.
  uint32_t Durability() const;
  uint32_t MaxDurability() const;
  bool IsPile() const;
};

/// What a dealer gives for so many of a kind: a quarter of the price, which rows keep in hundredths of a
/// crystal.
double ResalePrice(double price, uint32_t count);

/// All things of the player's world, each in one place: `server.Remembered<Items>()`. No other file keeps
/// one.
///
/// Whoever gives, takes or moves one says no more than that: changed slots are told behind the answer, and so
/// are the numbers of who wears them. An answer that lists `changes` takes them by `Tell`. Only an answer
/// tells those of a doll.
///
///     if (!items.HasRoom(1)) return answer.set_error_code(...);    // refuse first
///     answer.set_error_code(Pay(purse, price));
///     items.Give(kind, 1);
///     items.Tell(*answer.mutable_changes());
class Items {
 public:
  explicit Items(GameServer& server);

  // Worn things have the lowest slots; the bag has ten, all others are the chest's. A golem has no bag, a
  // doll only what it wears. Whatever takes an `owner` means the player without one.
  static constexpr uint32_t LAST_WORN = 13;
  static constexpr uint32_t FIRST_IN_BAG = 57;
  static constexpr uint32_t FIRST_IN_CHEST = 67;
  /// The highest one: more can be bought.
  uint32_t LastSlot(uint64_t owner = 0) const;
  void AddSlots(uint32_t count, uint64_t owner = 0);

  const Item* Find(uint64_t id) const;
  const Item* Find(Place place) const;
  /// By their slots, and in one place the oldest first.
  std::vector<const Item*> All(Place::Kind kind, uint64_t owner = 0) const;
  std::vector<const Item*> InDrop(uint32_t type) const;
  std::vector<const Item*> Worn(uint64_t owner = 0) const;
  /// Whether so many slots of bag and chest are free.
  bool HasRoom(uint32_t count, uint64_t owner = 0) const;
  /// The lowest of them, or 0.
  uint32_t FreeSlot(uint64_t owner = 0) const;
  /// How many the player carries or wears.
  uint32_t Count(uint32_t kind) const;

  /// New ones. What makes piles fills up those that are there already, then begins others. Returns the last
  /// one's id, or 0 if there is no room for it.
  uint64_t Give(uint32_t kind, uint32_t count, Place place = {});
  /// False if there is no room. What lies in that slot already changes places with it. On the way to any slot
  /// a pile fills up the others of its kind, as far as they have room, and may be gone then.
  bool Move(uint64_t id, Place place);
  /// Takes an item out of the world, or `count` of a pile; without a number the whole pile.
  void Take(uint64_t id, uint32_t count = ~0u);
  /// Takes `count` things of a kind, from whichever slots the player carries them in.
  void TakeKind(uint32_t kind, uint32_t count);
  /// Durability, skills, modifiers: `items.Change(id, [](protocol::ArtifactInfo& info) {...})`.
  void Change(uint64_t id, const std::function<void(protocol::ArtifactInfo&)>& change);
  /// An item's durability; for a pile that is how many it has, and so what it is worth.
  void SetDurability(uint64_t id, uint32_t durability);
  void SetFavorite(uint64_t id, bool isFavorite);

  using Slots = google::protobuf::RepeatedPtrField<protocol::main::UserArtifact>;
  /// Puts the changed slots into an answer, which has told them then.
  void Tell(Slots& changes, uint64_t owner = 0);
  /// Whatever lies in slots. The last one says how many there are.
  template <class AllSlots>
  void TellAll(AllSlots& slots, uint64_t owner = 0) const;
  /// Pushes what hasn't been told yet. An answer that names items by their numbers alone needs that first.
  void TellRest();

  /// What all that is worn adds to its owner's 18 numbers.
  protocol::main::UserSkillsModifier Numbers(uint64_t owner = 0) const;
  void Keep(Fields& fields);

  /// A fight takes one from each worn thing's durability.
  void Wear();

 private:
  Item& Get(uint64_t id);
  uint64_t Make(uint32_t kind, uint32_t count, Place place);
  /// Puts things on the piles that somebody carries. Returns how many are left, and which pile was the last.
  std::pair<uint32_t, uint64_t> FillPiles(uint32_t kind, uint32_t count, uint64_t owner);
  void Touch(Place place);

  GameServer& _server;
  std::map<uint64_t, Item> _byId;
  /// Of those who have bought some.
  std::map<uint64_t, uint32_t> _lastSlots;
  /// By their owners, not told yet.
  std::map<uint64_t, std::set<uint32_t>> _changed;
  bool _isWornChanged = false;
  bool _isTelling = false;
};

template <class AllSlots>
void Items::TellAll(AllSlots& slots, uint64_t owner) const {
  for (const Item* item : All(Place::SLOT, owner)) {
    auto& told = *slots.Add();
    told.set_slot_id(item->place.slot);
    *told.mutable_artifact() = item->info;
    if constexpr (requires { told.favorite(); }) {
      told.set_favorite(item->isFavorite);
    }
  }
  if (slots.empty() || slots.rbegin()->slot_id() < LastSlot(owner)) {
    slots.Add()->set_slot_id(LastSlot(owner));
  }
}

/// Whether he can wear it in this place.
bool CanWear(GameServer& server, const protocol::UserInfo& wearer, const Item& item, uint32_t slot);
/// It is whole again, and each of its powers comes out anew: up to half more than its kind has.
void ForgeAnew(GameServer& server, uint64_t id);

/// What somebody wears who isn't a player, in the order of its slots. Mages always wear the same, which suits
/// their level; golems and dolls what they were given.
std::vector<Item> ClothesOf(GameServer& server, uint64_t person);
/// What these add together to the 18 numbers of who wears them. Nothing, once they are worn out.
protocol::main::UserSkillsModifier NumbersOf(const std::vector<const Item*>& worn);

}  // namespace practice
