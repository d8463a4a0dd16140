/*
 * Answers the requests to dismantle an item that lies in a slot or in a drop, and to restore one
 * that is worn down to nothing. Both ways of dismantling meet in TakeApart, which finds the item's
 * row, counts the slots its parts lack, takes the item and then turns the row's rewards into
 * schemes, money or new items. The refusals come before the first change, so a refused request
 * takes and gives nothing. For a pile, durability is the number of pieces in it.
 */
#include <algorithm>
#include <istream>

#include "practice/items/Items.h"
#include "practice/items/Recipes.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModServices.pb.h"

// Items fall apart, are taken apart, and are put together again.

using namespace protocol::craft;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using practice::Purse;
using protocol::RewardInfo;
namespace consts = protocol::consts;
namespace services = protocol::services;

namespace {

// The message carries the new total, not what was added: with 3 remembered and 2 learnt it says 5.
void Learn(GameServer& server, uint32_t scheme, uint32_t quantity) {
  UserScheme news;
  news.set_scheme_id(scheme);
  news.set_quantity(server.Remembered<practice::Recipes>().byScheme[scheme] += quantity);
  server.Push(consts::CRAFT, CRAFT_SCHEME_CHANGED, news);
}

uint32_t Param(const RewardInfo& reward, int index) { return static_cast<uint32_t>(reward.params(index)); }

/// Whether these parts find room on the piles that are there.
bool FitsOnPiles(Items& items, const RewardInfo& reward) {
  // One pile must take the whole part: with a limit of 100, a pile of 95 has room for 5 but not
  // for 6.
  return std::ranges::any_of(items.All(Place::SLOT), [&](const Item* item) {
    const auto limit = item->info.skills().art_skills(consts::ART_SKILL_STACK_LIMIT);
    return item->info.artikul_id() == Param(reward, 0) && item->Durability() + Param(reward, 1) <= limit;
  });
}

/// How many slots the parts lack, once the item has left its own.
uint32_t MissingSlots(Items& items, const protocol::dic::ArtikulDismantleInfoDic& row, bool freesSlot) {
  uint32_t needed = 0;
  for (const auto& reward : row.rewards()) {
    needed += reward.reward_id() == consts::STACKABLE_ARTIFACT_REWARD && !FitsOnPiles(items, reward) ? 1 : 0;
  }
  needed -= std::min(needed, freesSlot ? 1u : 0u);
  uint32_t found = 0;
  // HasRoom only says yes or no to a number, so the free slots are counted upwards: with 3 needed
  // and 2 free the loop ends at 2, and 1 is missing.
  while (found < needed && items.HasRoom(found + 1)) {
    ++found;
  }
  return needed - found;
}

/// A dealer takes the parts at once.
void SellPart(GameServer& server, const RewardInfo& reward) {
  const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, Param(reward, 0));
  protocol::ResourceSet price;
  price.set_money_game(
      practice::ResalePrice(kind.art_skills(consts::ART_SKILL_GAME_PRICE), Param(reward, 1)));
  PayOut(server.Remembered<Purse>(), price);
}

template <class Request, class Answer>
void TakeApart(GameServer& server, const Item* item, const Request& request, Answer& answer) {
  constexpr int SLOTS_ARE_MISSING = -1000;
  auto& items = server.Remembered<Items>();
  const auto* row =
      item ? practice::FindRow<protocol::dic::ArtikulDismantleInfoDic>(server, item->info.artikul_id())
           : nullptr;
  if (!row) {
    answer.set_error_code(ProtoDismantleArtifactAns::SLOT_IS_EMPTY);
    return;
  }
  // From a pile of 20 this is 20 with whole_stack and 1 without; anything that is no pile counts
  // as 1.
  const uint32_t count = request.whole_stack() && item->IsPile() ? item->Durability() : 1;
  const bool isLast = !item->IsPile() || item->Durability() == count;
  // Parts that are sold need no room. A slot comes free only if the last piece goes and it lay in
  // a slot, not in a drop.
  const uint32_t missing =
      request.sell_drop() ? 0 : MissingSlots(items, *row, isLast && item->place.kind == Place::SLOT);
  if (missing > 0) {
    // The code carries the number of missing slots: 2 missing give -1002.
    answer.set_error_code(SLOTS_ARE_MISSING - static_cast<int>(missing));
    return;
  }
  // The item goes before its parts come, since MissingSlots has already counted its slot as free.
  // Below this, item is not touched again, for it may be gone.
  items.Take(item->info.art_id(), count);
  std::vector<std::pair<uint32_t, uint32_t>> parts;
  // Each reward is a copy, because its count is multiplied here and the row in the tables must
  // stay as it is.
  for (RewardInfo reward : row->rewards()) {
    reward.set_params(1, reward.params(1) * count);
    if (reward.reward_id() == consts::ADD_SCHEMES) {
      Learn(server, Param(reward, 0), Param(reward, 1));
    } else if (request.sell_drop()) {
      SellPart(server, reward);
    } else {
      parts.emplace_back(Param(reward, 0), Param(reward, 1));
    }
    *answer.add_rewards() = reward;
  }
  GiveItems(server, parts);
}

void Dismantle(GameServer& server, const ProtoDismantleArtifactCmd& request,
               ProtoDismantleArtifactAns& answer) {
  auto& items = server.Remembered<Items>();
  TakeApart(server, items.Find({Place::SLOT, request.slot_id(), request.owner_id()}), request, answer);
  items.Tell(*answer.mutable_slots());
}

void DismantleFromDrop(GameServer& server, const ProtoDismantleArtifactFromDropCmd& request,
                       ProtoDismantleArtifactFromDropAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* item = items.Find(request.drop_artifact_id());
  // An id may also belong to something in a slot; passing null makes TakeApart refuse it.
  TakeApart(server, item && item->place.kind == Place::DROP ? item : nullptr, request, answer);
  // Looked up anew, because TakeApart may have removed it; what is left of a pile goes into the
  // answer.
  if (const Item* rest = items.Find(request.drop_artifact_id())) {
    *answer.mutable_slot()->mutable_artifact() = rest->info;
  }
}

void Restore(GameServer& server, const services::ProtoRestoreUserItemCmd& request,
             services::ProtoRestoreUserItemAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* item = items.Find({Place::SLOT, request.slot_id()});
  // Restoring is for items at 0; one with any durability left gets the same answer as an empty
  // slot.
  if (!item || item->Durability() > 0) {
    answer.set_error_code(protocol::main::ARTIFACT_NOT_FOUND);
    return;
  }
  const auto& kind = practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id());
  answer.set_error_code(Pay(server.Remembered<Purse>(), kind.restore_price()));
  if (answer.error_code() == 0) {
    items.SetDurability(item->info.art_id(), item->MaxDurability());
    *answer.mutable_artifact_info() = item->info;
  }
}

const practice::PlayerScript DISMANTLING([](GameServer& server) {
  server.On(consts::CRAFT, DISMANTLE_ARTIFACT, Dismantle);
  server.On(consts::CRAFT, DISMANTLE_ARTIFACT_FROM_DROP, DismantleFromDrop);
  server.On(consts::SERVICE, services::RESTORE_USER_ITEM, Restore);
});

// A word left out stays 0, so the slot alone wears the item down to 0, which is what Restore asks
// for.
const practice::PlayerOrder WEAR("wear", " 57 0: so much is left of what lies in this slot, or of the pile",
                                 [](GameServer& server, std::istream& words) {
                                   uint32_t slot = 0;
                                   uint32_t left = 0;
                                   words >> slot >> left;
                                   auto& items = server.Remembered<Items>();
                                   if (const Item* item = items.Find({Place::SLOT, slot})) {
                                     items.SetDurability(item->info.art_id(), left);
                                   }
                                 });
const practice::PlayerOrder LOSE("lose", " 57: what lies in this slot is gone",
                                 [](GameServer& server, std::istream& words) {
                                   uint32_t slot = 0;
                                   words >> slot;
                                   auto& items = server.Remembered<Items>();
                                   if (const Item* item = items.Find({Place::SLOT, slot})) {
                                     items.Take(item->info.art_id());
                                   }
                                 });

}  // namespace
