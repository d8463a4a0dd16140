/*
 * Runs the shops of all isles over one store of items, where a thing on a shelf is an item whose
 * place names the shop's owner and a slot, with owner 0 for the player himself. Others' shelves
 * are filled when somebody first looks at them, and buying there moves the item into the player's
 * slot. What he puts up himself gets a timer for a customer, which sells it unless he takes it
 * back before. Slots are numbered one way for the client and another way in the store, so requests
 * and answers are converted at the border.
 */
#include <algorithm>
#include <array>

#include "practice/combat/Fights.h"
#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModShop.pb.h"

// Every isle may have a shop. The player's customers come a minute after he has put something up.

using namespace protocol::shop;
using namespace std::chrono_literals;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using practice::Purse;
using protocol::consts::SHOP;
namespace consts = protocol::consts;

namespace {

constexpr uint32_t TRADE_ACCOUNT = 5;
/// Places of a trade account are kept with numbers of their own: the client counts them behind the others,
/// whose number grows with the building.
constexpr uint32_t FIRST_EXTRA = 1000;

struct Trade {
  /// On their way to the player's shop, by the items.
  std::map<uint64_t, practice::Timer> customers;
  /// Owners whose shelves have been filled.
  std::set<uint64_t> stocked;
};

uint64_t OwnId(GameServer& server) { return server.Remembered<practice::Hero>().info.user_id(); }
/// As items name them.
uint64_t Owner(GameServer& server, uint64_t id) { return id == OwnId(server) ? 0 : id; }

// Without a row for the building's level this gives the empty default: no places and no tax.
const protocol::dic::ShopLevelDic& Level(GameServer& server, uint64_t owner) {
  const auto& shop = practice::Building(server, owner, consts::BUILDING_SHOP).building_info();
  const auto* row = practice::FindRow<protocol::dic::ShopLevelDic>(server, shop.level());
  return row ? *row : protocol::dic::ShopLevelDic::default_instance();
}

// For others it is made up from the id, so the same owner gives the same answer each time: even
// ids have an account, odd ones don't.
bool HasAccount(GameServer& server, uint64_t owner) {
  return owner == OwnId(server) ? server.Remembered<practice::Accounts>().Has(TRADE_ACCOUNT) : owner % 2 == 0;
}

/// A place as the client counts it, and as it is kept; 0 for none.
uint32_t Told(GameServer& server, uint64_t owner, uint32_t slot) {
  return slot < FIRST_EXTRA ? slot : slot - FIRST_EXTRA + Level(server, owner).items_count() + 1;
}
// The reverse of `Told`. With 6 open places and 2 extra ones, 6 stays 6, 7 becomes 1000, 8 becomes
// 1001, and 9 gives 0. It doesn't ask whether he has the account that the extra ones need;
// `RefuseToSell` does.
uint32_t Kept(GameServer& server, uint64_t owner, uint32_t told) {
  const uint32_t open = Level(server, owner).items_count();
  const auto extra = static_cast<uint32_t>(practice::NumberParameter(server, "market_extra_slots_num"));
  return told <= open ? told : told <= open + extra ? told - open - 1 + FIRST_EXTRA : 0;
}

/// As if it were new, for each of a pile. Items name a hundredth of a crystal.
protocol::ResourceSet PriceOf(const Item& item) {
  // Whole crystals only: 1250 hundredths make 12, and anything below 100 makes 0, which
  // `RefuseToSell` turns down as too low. For a pile, the durability is the number of pieces.
  const auto each = static_cast<uint32_t>(item.info.skills().art_skills(consts::ART_SKILL_GAME_PRICE)) / 100;
  protocol::ResourceSet price;
  price.set_money_game(each * (item.IsPile() ? item.Durability() : 1));
  return price;
}

void Tell(GameServer& server, uint64_t owner, const Item& item, UserArtifactWithPrice& place) {
  place.mutable_artifact()->set_slot_id(Told(server, owner, item.place.slot));
  *place.mutable_artifact()->mutable_artifact() = item.info;
  *place.mutable_price() = PriceOf(item);
}

// Fills a shop with goods that follow from its owner's id. Owner 10 wants 3 + 10 % 3 = 4 things;
// his slots 1 to 4 take entries 3 to 6 of the list, so twenty of kind 12 come first and nine of
// kind 31 last. A shop with fewer places gets fewer.
void Stock(GameServer& server, uint64_t owner) {
  struct Goods {
    uint32_t kind;
    uint32_t count;
  };
  constexpr std::array GOODS{Goods{26, 1}, Goods{5, 3}, Goods{28, 1}, Goods{12, 20},
                             Goods{2, 1},  Goods{4, 1}, Goods{31, 9}, Goods{27, 1}};
  // The own shop is left to the player. `insert` tells whether the owner is new here, so a shelf
  // that has been bought empty isn't filled again at the next look.
  if (owner == OwnId(server) || !server.Remembered<Trade>().stocked.insert(owner).second) {
    return;
  }
  const uint32_t count = std::min<uint32_t>(Level(server, owner).items_count(), 3 + owner % 3);
  for (uint32_t slot = 1; slot <= count; ++slot) {
    const auto& [kind, pile] = GOODS[(owner + slot) % GOODS.size()];
    server.Remembered<Items>().Give(kind, pile, {Place::OWN_SHOP, slot, owner});
  }
}

void TellShop(GameServer& server, const ProtoGetShopItemsInfoCmd& request, ProtoGetShopItemsInfoAns& answer) {
  const uint64_t owner = request.owner_id();
  // Before the items are listed, or the first look at a shop would find it empty.
  Stock(server, owner);
  answer.set_user_has_market_account(HasAccount(server, owner));
  for (const Item* item : server.Remembered<Items>().All(Place::OWN_SHOP, Owner(server, owner))) {
    Tell(server, owner, *item, *answer.add_artifacts());
  }
}

// ---- The player's own

/// What lies in this place of it now.
void TellPlace(GameServer& server, uint32_t slot) {
  ProtoArtifactMovedEvt news;
  news.set_owner_id(OwnId(server));
  auto& place = *news.mutable_artifact_info();
  if (const Item* item = server.Remembered<Items>().Find({Place::OWN_SHOP, slot})) {
    Tell(server, news.owner_id(), *item, place);
  } else {
    place.mutable_artifact()->set_slot_id(Told(server, news.owner_id(), slot));
  }
  server.PushBehind(SHOP, ARTIFACT_MOVED, news);
}

// Reached when a customer's time is up or by the "customer" order. The entry in `customers` goes
// in either case, even if the item no longer exists, so that no second sale of it waits.
void Sell(GameServer& server, uint64_t id) {
  auto& items = server.Remembered<Items>();
  server.Remembered<Trade>().customers.erase(id);
  const Item* item = items.Find(id);
  if (!item) {
    // A kind that is gone since the game was last played.
    return;
  }
  // The tax is in percent: at 10 he gets 0.9 of the price, 90 for a thing worth 100.
  const double tax = Level(server, OwnId(server)).shop_tax_rate() / 100.0;
  // Has to come before `Take`, as the price is read from the item that is then removed.
  PayOut(server.Remembered<Purse>(), practice::Share(PriceOf(*item), 1 - tax));
  items.Take(id);
  ProtoArtifactBuyedEvt news;
  news.set_user_id(practice::NextOwner(OwnId(server)));
  news.set_art_id(id);
  server.Push(SHOP, ARTIFACT_BUYED, news);
}

/// Others fill their shelves anew.
const practice::PlayerKept<Trade> KEPT("trade", [](practice::Fields& fields, Trade& trade) {
  // Only the customers are kept. Each of them ends in `Sell` after a reload, too.
  fields("customers", trade.customers, [&server = fields.server](uint64_t id) { Sell(server, id); });
});

const practice::PlayerOrder CUSTOMER("customer", ": somebody buys the first thing in the player's shop",
                                     [](GameServer& server, std::istream&) {
                                       const auto goods = server.Remembered<Items>().All(Place::OWN_SHOP);
                                       if (!goods.empty()) {
                                         Sell(server, goods.front()->info.art_id());
                                       }
                                     });

// The first check that fails gives the reason. An item has to be there before its kind is looked
// up, and `slot` is a number of the store, where 0 means that the client named a place the shop
// doesn't have; that is answered like an occupied one.
int RefuseToSell(GameServer& server, const Item* item, uint32_t slot) {
  using Answer = ProtoMoveArtifactFromUser2ShopAns;
  if (server.Remembered<practice::Fights>().IsFighting()) {
    return Answer::USER_IN_COMBAT;
  }
  if (!item || item->place.kind != Place::SLOT) {
    return Answer::ARTIFACT_NOT_FOUND_IN_USER_SLOT;
  }
  const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id());
  return kind.flags() & protocol::dic::ArtikulDic::NO_SELL           ? Answer::ARTIKUL_IS_NOT_FOR_SALE_
         : item->Durability() == 0                                   ? Answer::ARTIFACT_NOT_ENOUGH_DURABILITY
         : PriceOf(*item).money_game() == 0                          ? Answer::TOO_LOW_PRICE
         : slot >= FIRST_EXTRA && !HasAccount(server, OwnId(server)) ? Answer::NO_MARKET_ACCOUNT
         : !slot || server.Remembered<Items>().Find({Place::OWN_SHOP, slot})
             ? Answer::SLOT_OF_SHOP_IS_NOT_EMPTY
             : Answer::ALL_OK;
}

void PutIn(GameServer& server, const ProtoMoveArtifactFromUser2ShopCmd& request,
           ProtoMoveArtifactFromUser2ShopAns& answer) {
  auto& items = server.Remembered<Items>();
  const uint64_t id = request.art_id();
  const uint32_t slot = Kept(server, OwnId(server), request.dest_slot_id());
  answer.set_error_code(RefuseToSell(server, items.Find(id), slot));
  if (answer.error_code() == 0) {
    items.Move(id, {Place::OWN_SHOP, slot});
    items.Tell(*answer.mutable_changes());
    // After the move, since it looks up what lies in the place now.
    TellPlace(server, slot);
    // The customer is bound to the item and not to the place. `TakeBack` has to remove him, or the
    // thing would be sold out of the player's own slot a minute later.
    server.Remembered<Trade>().customers[id] = server.After(60s, [&server, id] { Sell(server, id); });
  }
}

void TakeBack(GameServer& server, const ProtoMoveArtifactFromShop2UserCmd& request,
              ProtoMoveArtifactFromShop2UserAns& answer) {
  using Answer = ProtoMoveArtifactFromShop2UserAns;
  auto& items = server.Remembered<Items>();
  const Item* item = items.Find(request.art_id());
  // An owner of 0 means his own shop; things on others' shelves can't be taken this way.
  const bool isThere = item && item->place.kind == Place::OWN_SHOP && item->place.owner == 0;
  answer.set_error_code(server.Remembered<practice::Fights>().IsFighting() ? Answer::USER_IN_COMBAT
                        : !isThere                                         ? Answer::ARTIFACT_NOT_FOUND
                        : items.Find({Place::SLOT, request.dest_slot_id()})
                            ? Answer::SLOT_OF_SHOP_IS_NOT_EMPTY
                            : Answer::ALL_OK);
  if (answer.error_code() == 0) {
    // Read before the move, which gives the item another place; `TellPlace` then needs the one it
    // left.
    const uint32_t slot = item->place.slot;
    server.Remembered<Trade>().customers.erase(request.art_id());
    items.Move(request.art_id(), {Place::SLOT, request.dest_slot_id()});
    items.Tell(*answer.mutable_changes());
    TellPlace(server, slot);
  }
}

// ---- Others'

void Buy(GameServer& server, const ProtoBuyArtifactCmd& request, ProtoBuyArtifactAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* item = items.Find(request.art_id());
  const bool isThere = item && item->place.kind == Place::OWN_SHOP && item->place.owner == request.owner_id();
  if (!isThere || items.Find({Place::SLOT, request.dest_slot_id()})) {
    answer.set_error_code(ProtoBuyArtifactAns::ARTIFACT_NOT_FOUND_INMARKET);
    return;
  }
  *answer.mutable_price() = PriceOf(*item);
  // The price in the answer is the one charged, and it stays there even if he can't pay.
  answer.set_error_code(Pay(server.Remembered<Purse>(), answer.price()));
  if (answer.error_code() == 0) {
    items.Move(request.art_id(), {Place::SLOT, request.dest_slot_id()});
    items.Tell(*answer.mutable_changes());
    ProtoArtifactBuyedEvt news;
    news.set_user_id(OwnId(server));
    news.set_art_id(request.art_id());
    server.PushBehind(SHOP, ARTIFACT_BUYED, news);
  }
}

const practice::PlayerScript SHOPS([](GameServer& server) {
  server.On(SHOP, GET_SHOP_ITEMS_INFO, TellShop);
  server.On(SHOP, MOVE_ARTIFACT_FROM_USER_TO_SHOP, PutIn);
  server.On(SHOP, MOVE_ARTIFACT_FROM_SHOP_TO_USER, TakeBack);
  server.On(SHOP, BUY_ARTIFACT, Buy);
});

}  // namespace
