/*
 * Lets a player turn materials, money and learnt recipes into items that take time to make. Start
 * checks and takes all of these and sets a timer on a free place; Finish, called by that timer or
 * by SpeedUp, puts the items there and adds experience. Nobody reports when items are taken, so
 * Tidy finds out by asking Items, and has to run before the goods of a place are trusted.
 * TellSlots describes the open places, and requests that change one answer with its list.
 */
#include <algorithm>
#include <cmath>
#include <istream>
#include <set>
#include <stdexcept>

#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/items/Recipes.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"

// Things are made from recipes, each in a place of the workshop, and lie there until somebody takes them.

using namespace protocol::craft;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using protocol::dic::CraftSchemeDic;
using protocol::dic::RequirementDic;
namespace consts = protocol::consts;

namespace {

constexpr int REQUIREMENTS_ARE_NOT_MET = -1000;
constexpr uint32_t WORKSHOP_ACCOUNT = 3;

// A place is busy while work has time left, full while goods has ids, and otherwise free. Scheme,
// quantity and duration keep their old values when it becomes free, so they count only in the
// first two states. The goods are ids of things in Items, which owns them.
struct Workplace {
  practice::Timer rent;
  practice::Timer work;
  uint32_t scheme = 0;
  uint32_t quantity = 0;
  uint64_t duration = 0;
  std::set<uint64_t> goods;
};

// A newcomer begins with no experience, anybody else with 40.
struct Workshop {
  explicit Workshop(GameServer& server)
      : experience(server.Remembered<practice::Hero>().IsNewcomer() ? 0 : 40) {}

  std::map<uint32_t, Workplace> places;
  uint64_t experience;
};

// Creates an empty place for a number not seen before, so the result can be used without a check:
// for an unknown slot, SpeedUp and Cancel just find no work. The reference stays valid while other
// places are added.
Workplace& PlaceOf(GameServer& server, uint32_t slot) { return server.Remembered<Workshop>().places[slot]; }

/// The place with the highest number.
bool IsAccounts(GameServer& server, const protocol::dic::CraftSlotDic& row) {
  const auto& rows = practice::Content(server).Tables().craft_slots();
  // Of places 1, 2 and 3 only 3 qualifies, since no other number is higher. A new row with a
  // higher number in the table would take over this role.
  return std::ranges::none_of(rows, [&](const auto& other) { return other.slot_id() > row.slot_id(); });
}

/// Until it closes; 0 for one that doesn't, or is closed.
uint64_t TimeLeft(GameServer& server, const protocol::dic::CraftSlotDic& row) {
  if (!IsAccounts(server, row)) {
    return PlaceOf(server, row.slot_id()).rent.Left();
  }
  // This place has no rent that counts: it closes when the player's account of that type ends, and
  // is closed if he has none.
  const auto& accounts = server.Remembered<practice::Accounts>().byType;
  const auto account = accounts.find(WORKSHOP_ACCOUNT);
  return account == accounts.end() ? 0 : account->second.end.Left();
}

/// What asks for something is for rent, all others but the account's are free.
bool IsOpen(GameServer& server, const protocol::dic::CraftSlotDic& row) {
  // Work and goods keep a place open after its rent or the account has run out, so that what was
  // begun can be finished and taken. Goods that are long gone would do so too, which is why
  // TellSlots and FindFreePlace tidy first.
  const Workplace& place = PlaceOf(server, row.slot_id());
  return place.work.Left() || !place.goods.empty() || TimeLeft(server, row) ||
         (!IsAccounts(server, row) && !row.requirement_id());
}

/// Forgets what has been taken or sold.
void Tidy(GameServer& server, Workplace& place) {
  // An id goes if its item no longer exists or has moved from DROP to another place, such as the
  // bag.
  std::erase_if(place.goods, [&](uint64_t id) {
    const Item* item = server.Remembered<Items>().Find(id);
    return !item || item->place.kind != Place::DROP;
  });
}

void TellSlots(GameServer& server, google::protobuf::RepeatedPtrField<UserCraftSlotInfo>& slots) {
  for (const auto& row : practice::Content(server).Tables().craft_slots()) {
    Workplace& place = PlaceOf(server, row.slot_id());
    // Has to come before IsOpen, which looks at the goods, and before the loop below, which uses
    // what Find returns without a check: after this, each id left belongs to an existing item.
    Tidy(server, place);
    if (!IsOpen(server, row)) {
      continue;
    }
    UserCraftSlotInfo& slot = *slots.Add();
    slot.set_slot_id(row.slot_id());
    slot.set_expiration_time(TimeLeft(server, row));
    slot.set_craft_time_remain(place.work.Left());
    // A free place still remembers its last scheme, and the client is not to see that as work.
    if (place.work.Left() || !place.goods.empty()) {
      slot.set_scheme_id(place.scheme);
      slot.set_quantity(place.quantity);
      slot.set_craft_time(place.duration);
    }
    for (const uint64_t id : place.goods) {
      *slot.add_artifacts_info() = server.Remembered<Items>().Find(id)->info;
    }
  }
}

// Needs a place whose scheme is in the tables; Start and the kept timer see to that.
void Finish(GameServer& server, uint32_t slot) {
  Workplace& place = PlaceOf(server, slot);
  const auto& scheme = practice::GetRow<CraftSchemeDic>(server, place.scheme);
  // Only the first parameter of the first reward decides what is made.
  const auto kind = static_cast<uint32_t>(scheme.rewards(0).params(0));
  // Gives the items one at a time, so each has an id of its own: a quantity of 3 leaves three
  // goods, which can be taken separately.
  for (uint32_t i = 0; i < place.quantity; ++i) {
    place.goods.insert(server.Remembered<Items>().Give(kind, 1, {Place::DROP, protocol::main::MULTIDROP}));
  }
  // After SpeedUp the timer still has time left, and without this the place would go on looking
  // busy although its goods are ready.
  place.work = {};
  server.Remembered<Workshop>().experience += scheme.experience() * place.quantity;
  // An open workshop asks by itself now, also for what has been learnt by it, unless it hears the news
  // before.
  server.Later(std::chrono::seconds(1), [&server] {
    ProtoCraftSlotsChangedEvt news;
    TellSlots(server, *news.mutable_slots());
    server.Push(consts::CRAFT, CRAFT_SLOTS_CHANGED, news);
  });
}

const practice::PlayerKept<Workshop> KEPT("workshop", [](practice::Fields& all, Workshop& workshop) {
  all("experience", workshop.experience);
  all("places", workshop.places, [](practice::Fields& fields, uint32_t slot, Workplace& place) {
    // The scheme has to be read before the work, because the test below depends on it.
    fields("scheme", place.scheme)("quantity", place.quantity)("duration", place.duration);
    fields("rent", place.rent)("goods", place.goods);
    // Work whose recipe is no longer in the tables is left out, since Finish couldn't tell what to
    // make. Otherwise the timer gets the same action as in Start.
    if (practice::FindRow<CraftSchemeDic>(fields.server, place.scheme)) {
      fields("work", place.work, [&server = fields.server, slot] { Finish(server, slot); });
    }
  });
});
const practice::PlayerKept<practice::Recipes> RECIPES("recipes", [](practice::Fields& fields,
                                                                    practice::Recipes& recipes) {
  fields("byScheme", recipes.byScheme).Check<CraftSchemeDic>(recipes.byScheme);
});

/// What a requirement takes from the bag, so many times.
template <class Call>
bool EachMaterial(const RequirementDic& requirement, uint32_t times, Call call) {
  // The parameters are pairs of kind and count: 5, 2, 7, 1 with times 3 calls for 6 of kind 5 and
  // 3 of kind 7. A last one without a partner is skipped. The walk ends at the first call that
  // returns false; with no materials the result is true.
  for (const auto& material : requirement.materials()) {
    for (int i = 0; i + 1 < material.params_size(); i += 2) {
      if (!call(static_cast<uint32_t>(material.params(i)),
                static_cast<uint32_t>(material.params(i + 1)) * times)) {
        return false;
      }
    }
  }
  return true;
}

/// 0 if there is none.
uint32_t FindFreePlace(GameServer& server) {
  for (const auto& row : practice::Content(server).Tables().craft_slots()) {
    Workplace& place = PlaceOf(server, row.slot_id());
    Tidy(server, place);
    // The first one in the order of the table wins. Goods that still lie there block a place just
    // as work does.
    if (IsOpen(server, row) && !place.work.Left() && place.goods.empty()) {
      return row.slot_id();
    }
  }
  return 0;
}

int Start(GameServer& server, uint32_t schemeId, uint32_t quantity) {
  // A reference, so that the subtraction below changes the stored number. Looking up an unknown
  // recipe leaves an entry of 0, which GET_USER_SCHEMES skips.
  uint32_t& known = server.Remembered<practice::Recipes>().byScheme[schemeId];
  const auto* scheme = practice::FindRow<CraftSchemeDic>(server, schemeId);
  if (!scheme || known == 0) {
    return ProtoStartCraftAns::SCHEME_NOT_FOUND;
  }
  // Each item made uses up one recipe: with 5 known, a quantity of 3 leaves 2, and 6 is refused.
  if (quantity == 0 || quantity > known) {
    return ProtoStartCraftAns::SCHEMES_NOT_ENOUGH;
  }
  const uint32_t free = FindFreePlace(server);
  if (!free) {
    return ProtoStartCraftAns::HAS_NOT_EMPTY_SLOTS;
  }
  auto& items = server.Remembered<Items>();
  const auto& requirement = practice::GetRow<RequirementDic>(server, scheme->requirement_id());
  const auto has = [&](uint32_t kind, uint32_t count) { return items.Count(kind) >= count; };
  // Only asks, with the same walk over the materials that takes them further down. Nothing has
  // been taken so far, so each of these returns leaves the player as he was.
  if (!practice::Meets(server, scheme->requirement_id()) || !EachMaterial(requirement, quantity, has)) {
    return REQUIREMENTS_ARE_NOT_MET;
  }
  // The last step that can fail, and the first that takes something. Placed earlier, a later
  // refusal would cost the player his money; placed after the materials, a lack of money would
  // cost him those.
  if (const int error =
          Pay(server.Remembered<practice::Purse>(), practice::Share(requirement.price(), quantity))) {
    return error;
  }
  // Returns true each time so that the walk reaches all the materials.
  EachMaterial(requirement, quantity, [&](uint32_t kind, uint32_t count) {
    items.TakeKind(kind, count);
    return true;
  });
  known -= quantity;
  UserScheme news;
  news.set_scheme_id(schemeId);
  news.set_quantity(known);
  server.Push(consts::CRAFT, CRAFT_SCHEME_CHANGED, news);
  Workplace& place = PlaceOf(server, free);
  place.scheme = schemeId;
  place.quantity = quantity;
  // Widened before it is multiplied, so that a long recipe made many times doesn't overflow 32
  // bits.
  place.duration = static_cast<uint64_t>(scheme->duration()) * quantity;
  // The timer holds the number of the place, and Finish looks the place up again when the time has
  // come.
  place.work =
      server.After(std::chrono::milliseconds(place.duration), [&server, free] { Finish(server, free); });
  return 0;
}

int Rent(GameServer& server, uint32_t slot) {
  for (const auto& row : practice::Content(server).Tables().craft_slots()) {
    // A place that asks for nothing is not for rent, so it ends as SLOT_NOT_FOUND, like an unknown
    // number.
    if (row.slot_id() != slot || !row.requirement_id()) {
      continue;
    }
    // Before the payment, so nobody pays for a place he has. It also means that a running rent
    // can't be prolonged.
    if (IsOpen(server, row)) {
      return ProtoOpenCraftSlotAns::ALREADY_OPENED;
    }
    const auto& price = practice::GetRow<RequirementDic>(server, row.requirement_id()).price();
    if (const int error = Pay(server.Remembered<practice::Purse>(), price)) {
      return error;
    }
    // Nothing has to happen when the rent ends: TimeLeft reads the timer and finds 0.
    PlaceOf(server, slot).rent = server.After(std::chrono::milliseconds(row.ttl()), [] {});
    return 0;
  }
  return ProtoOpenCraftSlotAns::SLOT_NOT_FOUND;
}

int SpeedUp(GameServer& server, uint32_t slot) {
  Workplace& place = PlaceOf(server, slot);
  if (!place.work.Left()) {
    return ProtoSpeedupCraftAns::SLOT_IS_EMPTY;
  }
  protocol::ResourceSet price;
  // Rounds down and adds one, so the price is at least 1. If the rate were 60000, 1 left would
  // cost 1, 60000 would cost 2, and so would 90000.
  price.set_money_real(
      std::floor(static_cast<double>(place.work.Left()) / practice::NumberParameter(server, "speedup_rate")) +
      1);
  const int error = Pay(server.Remembered<practice::Purse>(), price);
  // Finishes the work only if it has been paid for; an error leaves the timer running.
  if (error == 0) {
    Finish(server, slot);
  }
  return error;
}

int Cancel(GameServer& server, uint32_t slot) {
  Workplace& place = PlaceOf(server, slot);
  // Only running work can be cancelled; once the goods are there, it is too late.
  if (!place.work.Left()) {
    return ProtoCancelCraftAns::SLOT_NOT_FOUND;
  }
  const auto& scheme = practice::GetRow<CraftSchemeDic>(server, place.scheme);
  const auto& price = practice::GetRow<RequirementDic>(server, scheme.requirement_id()).price();
  PayOut(server.Remembered<practice::Purse>(),
         practice::Share(price, practice::NumberParameter(server, "undo_factor")));
  // Start chose a place without goods, so with the work gone it is free again at once.
  place.work = {};
  return 0;
}

const practice::PlayerOrder MASTERY("mastery", "1000: what the player has learnt by working",
                                    [](GameServer& server, std::istream& words) {
                                      if (!(words >> server.Remembered<Workshop>().experience)) {
                                        throw std::runtime_error("mastery wants a number");
                                      }
                                    });

const practice::PlayerScript WORKSHOP([](GameServer& server) {
  server.On(consts::CRAFT, GET_USER_PROFESSIONS,
            [](GameServer& game, const ProtoGetUserProfessionsCmd&, ProtoGetUserProfessionsAns& answer) {
              const auto& row = practice::GetRow<protocol::dic::ProfessionDic>(game, 1);
              auto& profession = *answer.add_professions();
              profession.set_profession_id(1);
              profession.set_experience(game.Remembered<Workshop>().experience);
              // The last level that fits wins, which relies on the table listing them in rising
              // order. With levels at 0, 30 and 100, an experience of 40 sets the first, then the
              // second, and stops short of the third.
              for (const auto& level : row.levels()) {
                if (level.experience() <= profession.experience()) {
                  profession.set_level(level.level());
                }
              }
            });
  server.On(consts::CRAFT, GET_USER_CRAFT_SLOTS_INFO,
            [](GameServer& game, const ProtoGetUserCraftSlotsInfoCmd&,
               ProtoGetUserCraftSlotsInfoAns& answer) { TellSlots(game, *answer.mutable_slots()); });
  server.On(consts::CRAFT, GET_USER_SCHEMES,
            [](GameServer& game, const ProtoGetUserSchemesCmd&, ProtoGetUserSchemesAns& answer) {
              for (const auto& [id, quantity] : game.Remembered<practice::Recipes>().byScheme) {
                // Recipes that have been used up stay in the map with 0.
                if (quantity > 0) {
                  auto& scheme = *answer.add_schemes();
                  scheme.set_scheme_id(id);
                  scheme.set_quantity(quantity);
                }
              }
            });
  server.On(consts::CRAFT, START_CRAFT,
            [](GameServer& game, const ProtoStartCraftCmd& request, ProtoStartCraftAns& answer) {
              // Start comes before TellSlots so that the answer shows the new work. The places are
              // told after an error as well.
              answer.set_error_code(Start(game, request.scheme_id(), request.quantity()));
              TellSlots(game, *answer.mutable_slots());
            });
  server.On(consts::CRAFT, OPEN_CRAFT_SLOT,
            [](GameServer& game, const ProtoOpenCraftSlotCmd& request, ProtoOpenCraftSlotAns& answer) {
              answer.set_error_code(Rent(game, request.craft_slot_id()));
              TellSlots(game, *answer.mutable_slots());
            });
  server.On(consts::CRAFT, SPEEDUP_CRAFT,
            [](GameServer& game, const ProtoSpeedupCraftCmd& request, ProtoSpeedupCraftAns& answer) {
              answer.set_error_code(SpeedUp(game, request.craft_slot_id()));
              TellSlots(game, *answer.mutable_slots());
            });
  server.On(consts::CRAFT, CANCEL_CRAFT,
            [](GameServer& game, const ProtoCancelCraftCmd& request, ProtoCancelCraftAns& answer) {
              answer.set_error_code(Cancel(game, request.craft_slot_id()));
              TellSlots(game, *answer.mutable_slots());
            });
  server.On(consts::CRAFT, REMOVE_USER_SCHEME,
            [](GameServer& game, const ProtoRemoveUserSchemeCmd& request, protocol::ProtoDefaultAns& answer) {
              for (const auto& [slot, place] : game.Remembered<Workshop>().places) {
                // Without asking for the time left, a recipe would stay locked by a place that
                // merely remembers it from earlier work.
                if (place.work.Left() && place.scheme == request.scheme_id()) {
                  answer.set_error_code(CRAFT_IS_ACTIVE);
                  return;
                }
              }
              game.Remembered<practice::Recipes>().byScheme.erase(request.scheme_id());
            });
});

}  // namespace
