/*
 * Answers the client's requests about items: what he has, moving and wearing, piles, selling, more
 * slots, repairs, and what lies in drops. The handlers mostly look the item up, set an error code
 * if something forbids the request, and only then change Items, whose Tell writes the changes into
 * the answer. Where something costs money, the result of Pay is the error code, and the goods
 * follow only when it is 0. The script near the end binds the handlers to their commands.
 */
#include <algorithm>
#include <cmath>

#include "practice/combat/Fights.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "practice/liveops/LiveEvents.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::main;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using practice::Purse;
namespace consts = protocol::consts;
namespace services = protocol::services;

namespace {

const Item* InSlot(GameServer& server, uint32_t slot) {
  return server.Remembered<Items>().Find({Place::SLOT, slot});
}

void TellItems(GameServer& server, const ProtoGetUserArtifactsCmd& request,
               ProtoGetUserArtifactsAns& answer) {
  if (!practice::Hero::IsPlayer(request.user_id())) {
    for (const Item& item : practice::ClothesOf(server, request.user_id())) {
      auto& told = *answer.add_changes();
      told.set_slot_id(item.place.slot);
      *told.mutable_artifact() = item.info;
    }
    return;
  }
  // Done only when the player asks for his own items at the start, and before TellAll, so that the
  // packed loot is already in the answer.
  if (request.user_id() == server.Player() && server.Remembered<practice::Hero>().isStarting) {
    // A game that was closed at its victory has left the loot lying.
    server.Remembered<practice::Fights>().CloseResult();
    Pack(server, server.Remembered<Items>().InDrop(DEFAULT_DROP));
  }
  server.Remembered<Items>(request.user_id()).TellAll(*answer.mutable_changes());
}

// ---- Moving

/// Why the item can't go there, or 0.
int Refuse(GameServer& server, const Item& item, uint32_t slot) {
  if (slot == 0 || slot > server.Remembered<Items>().LastSlot()) {
    return PERMISSION_DENIED;
  }
  // Slots from FIRST_IN_BAG on take anything. The numbers between LAST_WORN and FIRST_IN_BAG are
  // refused, and the worn ones go on to CanWear.
  if (slot > Items::LAST_WORN) {
    return slot >= Items::FIRST_IN_BAG ? SUCCESS : PERMISSION_DENIED;
  }
  return practice::CanWear(server, server.Remembered<practice::Hero>().info, item, slot) ? SUCCESS
                                                                                         : PERMISSION_DENIED;
}

bool IsTwoHanded(GameServer& server, const Item* item) {
  return item && practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id()).type_id() ==
                     consts::ARTIKUL_TWO_HANDED;
}

/// Who takes something for both hands, or beside that, must free the other one. Returns its slot, or 0.
uint32_t HandToFree(GameServer& server, const Item& item, uint32_t slot) {
  constexpr uint32_t RIGHT = 1;
  constexpr uint32_t LEFT = 2;
  const uint32_t other = slot == RIGHT ? LEFT : slot == LEFT ? RIGHT : 0;
  const Item* held = other ? InSlot(server, other) : nullptr;
  // What is held can be the item itself, when it moves from one hand to the other; then there is
  // nothing to free.
  return held && held != &item && (IsTwoHanded(server, &item) || IsTwoHanded(server, held)) ? other : 0;
}

void Swap(GameServer& server, const ProtoSwapSlotsCmd& request, ProtoSwapSlotsAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* item = InSlot(server, request.from_slot_id());
  const Item* other = InSlot(server, request.to_slot_id());
  int code = server.Remembered<practice::Fights>().IsFighting() ? USER_IN_COMBAT
             : !item                                            ? ARTIFACT_NOT_FOUND
                                                                : Refuse(server, *item, request.to_slot_id());
  // The two change places, so the other one must be allowed where the first came from: a bag slot
  // takes it, a worn slot asks CanWear.
  if (code == SUCCESS && other) {
    code = Refuse(server, *other, request.from_slot_id());
  }
  const uint32_t hand = code == SUCCESS ? HandToFree(server, *item, request.to_slot_id()) : 0;
  // What leaves the other hand needs a free slot, and this is asked before anything moves.
  if (hand && !items.HasRoom(1)) {
    code = EMPTY_SLOT_NOT_FOUND;
  }
  answer.set_error_code(code);
  if (code != SUCCESS) {
    return;
  }
  // Pending changes go out first, so that the Tell below brings those of this swap and not older
  // ones.
  items.TellRest();
  items.Move(item->info.art_id(), {Place::SLOT, request.to_slot_id()});
  if (hand) {
    // The hand is neither source nor target of the move above, so what HandToFree saw is still
    // there. No slot is named; HasRoom made sure that one is free.
    items.Move(InSlot(server, hand)->info.art_id(), {});
  }
  google::protobuf::RepeatedPtrField<UserArtifact> changes;
  items.Tell(changes);
  for (const auto& change : changes) {
    auto& told = *answer.add_slots_diff();
    told.set_slot_id(change.slot_id());
    told.set_art_id(change.artifact().art_id());
  }
}

// ---- Piles

void Merge(GameServer& server, const ProtoMergeAllStackableItemsCmd& request,
           ProtoStackableChangesAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* pile = InSlot(server, request.slot_id());
  if (!pile) {
    answer.set_error_code(ARTIFACT_NOT_FOUND);
    return;
  }
  if (!pile->IsPile()) {
    answer.set_error_code(CANT_MERGE);
    return;
  }
  const uint64_t id = pile->info.art_id();
  const auto limit = static_cast<uint32_t>(pile->info.skills().art_skills(consts::ART_SKILL_STACK_LIMIT));
  for (const Item* other : items.All(Place::SLOT)) {
    // Never more than the pile lacks or the other holds: with a limit of 100 and 70 in the pile,
    // others of 20 and 40 give 20 and then 10, and 30 stay behind. The pile's size is read anew
    // each round.
    const uint32_t moved = std::min(limit - pile->Durability(), other->Durability());
    if (other != pile && other->info.artikul_id() == pile->info.artikul_id() && moved > 0) {
      items.SetDurability(id, pile->Durability() + moved);
      items.Take(other->info.art_id(), moved);
    }
  }
  items.Tell(*answer.mutable_changes());
}

void Split(GameServer& server, const ProtoSplitStackableItemsCmd& request, ProtoStackableChangesAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* pile = InSlot(server, request.slot_id());
  // The tests stop at the first that fails, and the null test must lead. At least one piece stays
  // and one goes: a pile of 10 gives from 1 to 9.
  const int code = !pile                                      ? ARTIFACT_NOT_FOUND
                   : !pile->IsPile()                          ? CANT_SPLIT
                   : request.quantity() == 0                  ? STACK_TOO_SMALL
                   : pile->Durability() <= request.quantity() ? STACK_TOO_SMALL
                   : !items.HasRoom(1)                        ? EMPTY_SLOT_NOT_FOUND
                                                              : SUCCESS;
  answer.set_error_code(code);
  if (code == SUCCESS) {
    // The pile survives this, as less than its size is taken, so its kind can still be read for
    // the new one.
    items.Take(pile->info.art_id(), request.quantity());
    items.Give(pile->info.artikul_id(), request.quantity(), {Place::SLOT, items.FreeSlot()});
    items.Tell(*answer.mutable_changes());
  }
}

// ---- Selling and buying

/// Pays for a whole pile what it is worth.
void SellAll(GameServer& server, const std::vector<const Item*>& sold) {
  for (const Item* item : sold) {
    // Paid before the item is taken, since the price is read from the item.
    PayOut(server.Remembered<Purse>(), item->info.sell_price());
    server.Remembered<Items>().Take(item->info.art_id());
  }
}

void Sell(GameServer& server, const ProtoSellArtifactCmd& request, protocol::ProtoDefaultAns& answer) {
  const Item* item = InSlot(server, request.slot_id());
  if (!item) {
    answer.set_error_code(ARTIFACT_NOT_FOUND);
    return;
  }
  SellAll(server, {item});
}

/// For slots beyond this highest one.
protocol::ResourceSet SlotPrice(GameServer& server, uint32_t highest, uint32_t quantity) {
  // The text has one character before its numbers, which substr drops, and stod stops at the first
  // thing that is no number: "[5,7]" gives 5. A text without a number throws.
  const auto amount = [&](std::string_view name) {
    // The first one of a list: only crystals are asked for.
    return std::stod(practice::Parameter(server, name).substr(1));
  };
  // Counted in doubles, so a low slot gives a negative number, which max turns into 0 and thereby
  // into the start price. With a first number of 100, a highest slot of 103 gives 5.
  const double above =
      std::max(0.0, highest + 2 - practice::NumberParameter(server, "slot_price_step_first_number"));
  // A step that has begun counts in full: 5 above with a step of 10 make ceil(0.5), so 1.
  const double steps = std::ceil(above / practice::NumberParameter(server, "slot_price_step"));
  protocol::ResourceSet price;
  // One price holds for the whole purchase, even if it reaches into the next step: with a start of
  // 10, a modifier of 5 and 1 step, 3 slots cost 45.
  price.set_money_game(quantity *
                       (amount("slot_price_start_value") + steps * amount("slot_price_per_step_modifier")));
  return price;
}

void BuySlots(GameServer& server, const services::ProtoBuySlotsCmd& request,
              services::ProtoBuySlotsAns& answer) {
  auto& items = server.Remembered<Items>();
  const double most = practice::NumberParameter(server, "chest_pages_count") *
                      practice::NumberParameter(server, "slots_per_chest_page");
  // The last number allowed is one below the sum: with 2 pages of 50, that is FIRST_IN_CHEST + 99.
  if (items.LastSlot() + request.quantity() >= Items::FIRST_IN_CHEST + most) {
    answer.set_error_code(services::ProtoBuySlotsAns::SLOTS_NOT_ENOUGH);
    return;
  }
  answer.set_error_code(
      Pay(server.Remembered<Purse>(), SlotPrice(server, items.LastSlot(), request.quantity())));
  if (answer.error_code() == 0) {
    items.AddSlots(request.quantity());
    items.Tell(*answer.mutable_changes());
  }
}

// ---- Repairs

/// Cheaper with a fighter's account.
protocol::ResourceSet PriceFor(GameServer& server, const protocol::ResourceSet& usual,
                               const protocol::ResourceSet& battle) {
  constexpr uint32_t BATTLE_ACCOUNT = 1;
  return server.Remembered<practice::Accounts>().Has(BATTLE_ACCOUNT) ? battle : usual;
}

void Repair(GameServer& server, const services::ProtoRepairItemCmd& request,
            services::ProtoRepairItemAns& answer) {
  auto& items = server.Remembered<Items>();
  protocol::ResourceSet price;
  std::vector<const Item*> worn;
  for (const uint32_t slot : request.slot_ids()) {
    const Item* item = InSlot(server, slot);
    // A pile's durability is its size, not wear, so piles are left out. Empty slots and whole
    // items are passed over without an error.
    if (item && !item->IsPile() && item->Durability() < item->MaxDurability()) {
      const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id());
      price = practice::Sum(price, PriceFor(server, kind.repair_price(), kind.repair_battle_price()));
      worn.push_back(item);
    }
  }
  // One payment covers the whole list: either each collected item is repaired or none is.
  answer.set_error_code(Pay(server.Remembered<Purse>(), price));
  for (const Item* item : answer.error_code() == 0 ? worn : std::vector<const Item*>()) {
    items.SetDurability(item->info.art_id(), item->MaxDurability());
    *answer.add_artifacts_info() = item->info;
  }
}

void Reforge(GameServer& server, const services::ProtoReforgeItemCmd& request,
             services::ProtoReforgeItemAns& answer) {
  const Item* item = InSlot(server, request.slot_id());
  if (!item) {
    answer.set_error_code(ARTIFACT_NOT_FOUND);
    return;
  }
  const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id());
  answer.set_error_code(
      Pay(server.Remembered<Purse>(), PriceFor(server, kind.regen_price(), kind.regen_battle_price())));
  if (answer.error_code() == 0) {
    // The item is read again through the same pointer after this, so it must stay in Items while
    // it is forged.
    practice::ForgeAnew(server, item->info.art_id());
    answer.set_new_slot_id(request.slot_id());
    *answer.mutable_artifact_info() = item->info;
  }
}

// ---- What lies in drops

void TellDrop(GameServer& server, const ProtoGetLastDropCmd& request, ProtoGetLastDropAns& answer) {
  for (const Item* item : server.Remembered<Items>().InDrop(request.drop_id())) {
    *answer.add_artifacts() = item->info;
  }
}

template <class Answer>
void TakeFromDrop(GameServer& server, const std::vector<const Item*>& taken, uint32_t slot, Answer& answer) {
  auto& items = server.Remembered<Items>();
  // A named slot must be empty and allowed, and takes a single item; the size is tested before
  // front() is read. Slot 0 means any free slots, and three items need room for three.
  const bool hasRoom =
      slot ? !InSlot(server, slot) && taken.size() == 1 && Refuse(server, *taken.front(), slot) == SUCCESS
           : items.HasRoom(static_cast<uint32_t>(taken.size()));
  if (!hasRoom) {
    answer.set_error_code(EMPTY_SLOT_NOT_FOUND);
    return;
  }
  for (const Item* item : taken) {
    items.Move(item->info.art_id(), {Place::SLOT, slot});
  }
  items.Tell(*answer.mutable_changes());
  // Among them may be the pass of the festival, which pays for lanterns lit before it.
  server.Later({}, [&server] { PayMilestones(server); });
}

// Ids that are unknown or belong to things outside a drop are left out without an error, so these
// requests can't move or sell what lies in a slot.
std::vector<const Item*> Dropped(GameServer& server, const google::protobuf::RepeatedField<uint64_t>& ids) {
  std::vector<const Item*> items;
  for (const uint64_t id : ids) {
    const Item* item = server.Remembered<Items>().Find(id);
    if (item && item->place.kind == Place::DROP) {
      items.push_back(item);
    }
  }
  return items;
}

const practice::PlayerScript ITEMS([](GameServer& server) {
  using consts::MAIN;
  server.On(MAIN, GET_USER_ARTIFACTS, TellItems);
  server.On(MAIN, SWAP_SLOTS, Swap);
  server.On(MAIN, MERGE_ALL_STACKABLE_ITEMS, Merge);
  server.On(MAIN, SPLIT_STACKABLE_ITEMS, Split);
  server.On(MAIN, SELL_ARTIFACT, Sell);
  server.On(MAIN, CHANGE_FAVORITE_ARTIFACT,
            [](GameServer& server, const ProtoChangeFavoriteArtifactCmd& request, protocol::ProtoEmptyAns&) {
              server.Remembered<Items>().SetFavorite(request.artifact_id(), request.favorite());
            });
  server.On(consts::SERVICE, services::BUY_USER_SLOTS, BuySlots);
  server.On(consts::SERVICE, services::REPAIR_USER_ITEM, Repair);
  server.On(consts::SERVICE, services::REFORGE_USER_ITEM, Reforge);

  server.On(MAIN, GET_LAST_DROP, TellDrop);
  server.On(MAIN, TAKE_ALL_DROP,
            [](GameServer& server, const ProtoTakeAllArtifactsFromDropCmd& request,
               ProtoTakeAllArtifactsFromDropAns& answer) {
              TakeFromDrop(server, server.Remembered<Items>().InDrop(request.drop_id()), 0, answer);
            });
  server.On(
      MAIN, TAKE_ARTIFACT_FROM_DROP,
      [](GameServer& server, const ProtoTakeArtifactFromDropCmd& request, ProtoStackableChangesAns& answer) {
        TakeFromDrop(server, Dropped(server, request.artifact_ids()), request.start_slot_id(), answer);
      });
  server.On(MAIN, SELL_ALL_FROM_DROP,
            [](GameServer& server, const ProtoSellAllFromDropCmd& request, protocol::ProtoEmptyAns&) {
              SellAll(server, server.Remembered<Items>().InDrop(request.drop_id()));
            });
  server.On(MAIN, SELL_ARTIFACT_FROM_DROP,
            [](GameServer& server, const ProtoSellArtifactFromDropCmd& request, protocol::ProtoEmptyAns&) {
              SellAll(server, Dropped(server, request.drop_artifact_ids()));
            });
});

const practice::PlayerOrder FILL("fill", ": storm feathers come into every free slot",
                                 [](GameServer& server, std::istream&) {
                                   constexpr uint32_t FEATHER = 12;
                                   auto& items = server.Remembered<Items>();
                                   // FreeSlot gives 0 when nothing is free, which ends the loop;
                                   // so each Give must fill the slot it names.
                                   while (const uint32_t slot = items.FreeSlot()) {
                                     items.Give(FEATHER, 1, {Place::SLOT, slot});
                                   }
                                 });

}  // namespace
