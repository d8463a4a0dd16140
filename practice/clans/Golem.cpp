/*
 * Answers the client's requests about the clan golem's items, chest and shield. A handler first
 * settles whether the request is allowed, then lets the treasury pay where there is a price, and
 * only then changes the items or the shield. Pay gives back an error code, and 0 means that it is
 * paid and the change may follow. LedClan returns null unless the player may decide for the clan;
 * putting an item into the chest does without that check. The golem's things lie in the same Items
 * as the player's, told apart by the owner of their place.
 */
#include "practice/clans/Clan.h"
#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModServices.pb.h"

// The golem of the player's clan: what he wears and keeps, and his shield. Each member may give him
// something, all else is the head's. The treasury pays, and gets what is sold.

using namespace protocol::main;
using practice::Clan;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::LedClan;
using practice::Place;
using std::chrono::milliseconds;
namespace clans = protocol::clans;
namespace clanWar = protocol::clanWar;
namespace consts = protocol::consts;
namespace services = protocol::services;

namespace {

// Null means either that there is no golem or that the slot is empty. The check for a golem must
// come first: owner 0 stands for the player himself, so a search with golem 0 would find the
// player's own item in that slot.
const Item* InSlot(GameServer& server, uint32_t slot) {
  const uint64_t golem = practice::GolemOf(server);
  return golem ? server.Remembered<Items>().Find({Place::SLOT, slot, golem}) : nullptr;
}

void TellChest(GameServer& server, const clans::ProtoGetGolemArtifactsCmd& request,
               ProtoStackableChangesAns& answer) {
  server.Remembered<Items>().TellAll(*answer.mutable_changes(), request.golem_id());
}

void PutIntoChest(GameServer& server, const clans::ProtoPutUserItemToGolemCmd& request,
                  ProtoStackableChangesAns& answer) {
  auto& items = server.Remembered<Items>();
  const uint64_t golem = practice::GolemOf(server);
  const Item* item = items.Find(request.art_id());
  const Place place{Place::SLOT, request.slot_id(), golem};
  // Only chest slots that he already has will do, the last one included; what he wears can't be
  // changed this way.
  const bool isInChest = place.slot >= Items::FIRST_IN_CHEST && place.slot <= items.LastSlot(golem);
  const bool isOwn = item && item->place.kind == Place::SLOT && item->place.owner == 0;
  // The first refusal that fits is told: no golem or a slot outside the chest, then an item that
  // isn't in a slot of the player's own, then a slot that is taken. Nothing is swapped here, so
  // the slot must be empty.
  answer.set_error_code(!golem || !isInChest ? PERMISSION_DENIED
                        : !isOwn             ? ARTIFACT_NOT_FOUND
                        : items.Find(place)  ? EMPTY_SLOT_NOT_FOUND
                                             : SUCCESS);
  if (answer.error_code() == SUCCESS) {
    items.Move(request.art_id(), place);
    items.Tell(*answer.mutable_changes(), golem);
  }
}

// Slots below FIRST_IN_CHEST are worn, so the golem, as a person, must be able to wear the item
// there. From FIRST_IN_CHEST on anything may lie, as long as the slot isn't beyond the last one he
// has.
bool CanLie(GameServer& server, const Item& item, uint32_t slot) {
  const uint64_t golem = practice::GolemOf(server);
  return slot >= Items::FIRST_IN_CHEST
             ? slot <= server.Remembered<Items>().LastSlot(golem)
             : practice::CanWear(server, practice::Person(server, golem), item, slot);
}

void Swap(GameServer& server, const ProtoSwapSlotsCmd& request, ProtoStackableChangesAns& answer) {
  const Item* item = InSlot(server, request.from_slot_id());
  const Item* other = InSlot(server, request.to_slot_id());
  // Both directions are checked, since the other item ends up in the slot that the first one
  // leaves. If a worn item goes to a chest slot with something in it, that something must be
  // wearable in its stead. An empty target leaves other null, and only the first item has to fit.
  answer.set_error_code(!LedClan(server) ? PERMISSION_DENIED
                        : !item          ? ARTIFACT_NOT_FOUND
                        : !CanLie(server, *item, request.to_slot_id()) ||
                                (other && !CanLie(server, *other, request.from_slot_id()))
                            ? PERMISSION_DENIED
                            : SUCCESS);
  if (answer.error_code() == SUCCESS) {
    auto& items = server.Remembered<Items>();
    items.Move(item->info.art_id(), {Place::SLOT, request.to_slot_id(), item->place.owner});
    items.Tell(*answer.mutable_changes(), practice::GolemOf(server));
  }
}

void Sell(GameServer& server, const clans::ProtoSellGolemItemCmd& request, ProtoStackableChangesAns& answer) {
  Clan* clan = LedClan(server);
  const Item* item = InSlot(server, request.slot_id());
  answer.set_error_code(!clan ? PERMISSION_DENIED : !item ? ARTIFACT_NOT_FOUND : SUCCESS);
  if (answer.error_code() == SUCCESS) {
    auto& items = server.Remembered<Items>();
    // The price is read from the item, so the treasury gets it before the item is taken away.
    PayOut(clan->treasury, item->info.sell_price());
    items.Take(item->info.art_id());
    items.Tell(*answer.mutable_changes(), practice::GolemOf(server));
  }
}

void BuySlots(GameServer& server, const services::ProtoBuyGolemSlotsCmd& request,
              services::ProtoBuyGolemSlotsAns& answer) {
  auto& items = server.Remembered<Items>();
  const uint64_t golem = practice::GolemOf(server);
  const double most = practice::NumberParameter(server, "chest_pages_count") *
                      practice::NumberParameter(server, "slots_per_chest_page");
  const uint32_t last = items.LastSlot(golem);
  Clan* clan = LedClan(server);
  // The chest's slots run from FIRST_IN_CHEST to FIRST_IN_CHEST + most - 1. With 4 pages of 10
  // slots most is 40: a purchase that ends at FIRST_IN_CHEST + 39 passes, and one more slot is
  // refused.
  if (!clan || last + request.quantity() >= Items::FIRST_IN_CHEST + most) {
    answer.set_error_code(services::ProtoBuySlotsAns::SLOTS_NOT_ENOUGH);
    return;
  }
  answer.set_error_code(PayForService(server, clan->treasury,
                                      protocol::dic::ServiceOptionsDic::BUY_GOLEM_SLOT, request.quantity()));
  if (answer.error_code() == 0) {
    items.AddSlots(request.quantity(), golem);
    // The last slot was read before AddSlots, so this is the first of the new ones, however many
    // were bought.
    answer.set_slot_id(last + 1);
  }
}

// Repairs

void Repair(GameServer& server, const services::ProtoRepairGolemItemCmd& request,
            services::ProtoRepairItemAns& answer) {
  Clan* clan = LedClan(server);
  auto& items = server.Remembered<Items>();
  for (const uint32_t slot : request.slot_ids()) {
    // Without a led clan each slot counts as empty, so the loop passes over all of them and the
    // treasury is never touched.
    const Item* item = clan ? InSlot(server, slot) : nullptr;
    // Piles and items in full repair are skipped before Pay, so they cost nothing and don't appear
    // in the answer.
    if (!item || item->IsPile() || item->Durability() >= item->MaxDurability()) {
      continue;
    }
    const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id());
    // Each item is paid for by itself, at the full price of its kind: 9 of 10 left costs as much
    // to repair as 1 of 10. If the treasury can pay for two of three items, those two stay
    // repaired and are in the answer, and the third sets the error and ends the loop.
    answer.set_error_code(Pay(clan->treasury, kind.repair_price()));
    if (answer.error_code() != 0) {
      return;
    }
    items.SetDurability(item->info.art_id(), item->MaxDurability());
    *answer.add_artifacts_info() = item->info;
  }
}

void Reforge(GameServer& server, const services::ProtoReforgeGolemItemCmd& request,
             services::ProtoReforgeItemAns& answer) {
  Clan* clan = LedClan(server);
  const Item* item = InSlot(server, request.slot_id());
  if (!clan || !item) {
    answer.set_error_code(ARTIFACT_NOT_FOUND);
    return;
  }
  const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id());
  answer.set_error_code(Pay(clan->treasury, kind.regen_price()));
  if (answer.error_code() == 0) {
    // The item found before is read again after this to fill the answer, so the item has to be
    // changed where it lies and not replaced by another.
    practice::ForgeAnew(server, item->info.art_id());
    answer.set_new_slot_id(request.slot_id());
    *answer.mutable_artifact_info() = item->info;
  }
}

// His shield

void RaiseShield(GameServer& server, protocol::ProtoDefaultAns& answer) {
  Clan* clan = LedClan(server);
  // A shield that still has time left can't be raised again or prolonged.
  if (!clan || clan->shield.Left()) {
    answer.set_error_code(clanWar::GOLEM_NOT_RECOVERY);
    return;
  }
  answer.set_error_code(Pay(clan->treasury, practice::ClanIsle(server, clan->Id()).take_golem_out_cost()));
  if (answer.error_code() == 0) {
    const auto time = static_cast<int64_t>(practice::NumberParameter(server, "take_golem_out_duration"));
    // The shield is a timer: it is up as long as Left isn't zero. The client is told twice, once
    // through Later for the start and once when the time has run out.
    clan->shield = server.After(milliseconds(time), [&server] { practice::TellShield(server); });
    server.Later({}, [&server] { practice::TellShield(server); });
    practice::PutOffBattle(server);
  }
}

void DropShield(GameServer& server, protocol::ProtoDefaultAns& answer) {
  Clan* clan = LedClan(server);
  if (!clan || !clan->shield.Left()) {
    answer.set_error_code(clanWar::GOLEM_NOT_BUILD);
    return;
  }
  const auto& level = practice::GetRow<protocol::dic::ClanBuildingLevelDic>(
      server, consts::BUILDING_GOLEM, clan->Level(consts::BUILDING_GOLEM));
  protocol::ResourceSet price;
  // The price falls with the time that is left, and is rounded up to whole money. With a cost of
  // 100 and a restoration time of 1000, 250 left costs 25, and 251 left gives 25.1 and so costs
  // 26.
  price.set_money_game(std::ceil(level.war_restoration_cost().money_game() *
                                 static_cast<double>(clan->shield.Left()) / level.war_restoration_time()));
  answer.set_error_code(Pay(clan->treasury, price));
  if (answer.error_code() == 0) {
    // Only now may the timer be emptied, because the price above depends on what it had left.
    clan->shield = {};
    server.Later({}, [&server] { practice::TellShield(server); });
  }
}

// The requests come from three modules, and each handler's parameters must fit the messages of its
// request. The two for the shield take no request, since the player's clan is all they need.
const practice::PlayerScript GOLEM([](GameServer& server) {
  server.On(consts::CLANS, clans::GET_GOLEM_SLOTS_INFO, TellChest);
  server.On(consts::CLANS, clans::PUT_USER_ITEM_TO_GOLEM, PutIntoChest);
  server.On(consts::CLANS, clans::SWAP_GOLEM_SLOTS, Swap);
  server.On(consts::CLANS, clans::SELL_GOLEM_ITEM, Sell);
  server.On(consts::SERVICE, services::BUY_GOLEM_SLOTS, BuySlots);
  server.On(consts::SERVICE, services::REPAIR_GOLEM_ITEM, Repair);
  server.On(consts::SERVICE, services::REFORGE_GOLEM_ITEM, Reforge);
  server.On(consts::CLAN_WARS, clanWar::TAKE_OUT_GOLEM, RaiseShield);
  server.On(consts::CLAN_WARS, clanWar::REPAIR_GOLEM, DropShield);
});

}  // namespace
