#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "practice/GameServer.h"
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
  /// 0 is the player, another one his clan's golem, whose slots have the same numbers. Of a letter its id.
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
/// are the numbers of who wears them. An answer that lists `changes` takes them by `Tell`.
///
///     if (!items.HasRoom(1)) return answer.set_error_code(...);    // refuse first
///     answer.set_error_code(Pay(purse, price));
///     items.Give(kind, 1);
///     items.Tell(*answer.mutable_changes());
class Items {
 public:
  explicit Items(GameServer& server);

  // Worn things have the lowest slots; the bag has ten, all others are the chest's.
  static constexpr uint32_t LAST_WORN = 13;
  static constexpr uint32_t FIRST_IN_BAG = 57;
  static constexpr uint32_t FIRST_IN_CHEST = 67;
  /// The player's highest one: he may buy more.
  uint32_t LastSlot() const { return _lastSlot; }
  void AddSlots(uint32_t count);

  const Item* Find(uint64_t id) const;
  const Item* Find(Place place) const;
  /// By their slots, and in one place the oldest first.
  std::vector<const Item*> All(Place::Kind kind, uint64_t owner = 0) const;
  std::vector<const Item*> InDrop(uint32_t type) const;
  /// Whether so many slots of bag and chest are free.
  bool HasRoom(uint32_t count) const;
  /// The lowest of them, or 0.
  uint32_t FreeSlot() const;
  /// How many the player carries or wears.
  uint32_t Count(uint32_t kind) const;

  /// New ones. What makes piles fills up those that are there already, then begins others. Returns the last
  /// one's id, or 0 if there is no room for it.
  uint64_t Give(uint32_t kind, uint32_t count, Place place = {});
  /// False if there is no room. What lies in that slot already changes places with it.
  bool Move(uint64_t id, Place place);
  /// Out of the world; of a pile so many, the whole item without a number.
  void Take(uint64_t id, uint32_t count = ~0u);
  /// So many of a kind, from wherever he carries them.
  void TakeKind(uint32_t kind, uint32_t count);
  /// Durability, skills, modifiers: `items.Change(id, [](protocol::ArtifactInfo& info) {...})`.
  void Change(uint64_t id, const std::function<void(protocol::ArtifactInfo&)>& change);
  /// Or how many a pile has, and so what it is worth.
  void SetDurability(uint64_t id, uint32_t durability);
  void SetFavorite(uint64_t id, bool isFavorite);

  /// Puts the player's changed slots into an answer, which has told them then.
  void Tell(google::protobuf::RepeatedPtrField<protocol::main::UserArtifact>& changes);
  /// Pushes what hasn't been told yet. An answer that names items by their numbers alone needs that first.
  void TellRest();

  /// What all that is worn adds to its owner's 18 numbers.
  protocol::main::UserSkillsModifier Numbers() const;
  void Keep(Fields& fields);

  /// A fight takes one from each worn thing's durability.
  void Wear();

 private:
  Item& Get(uint64_t id);
  uint64_t Make(uint32_t kind, uint32_t count, Place place);
  void Touch(Place place);

  GameServer& _server;
  std::map<uint64_t, Item> _byId;
  uint32_t _lastSlot = 86;
  /// The player's, not told yet.
  std::set<uint32_t> _changed;
  bool _isWornChanged = false;
  bool _isTelling = false;
};

/// What somebody wears who isn't a player, always the same, in the order of its slots. It suits his level.
std::vector<Item> ClothesOf(GameServer& server, uint64_t person);
/// What these add together to the 18 numbers of who wears them. Nothing, once they are worn out.
protocol::main::UserSkillsModifier NumbersOf(const std::vector<const Item*>& worn);

}  // namespace practice
