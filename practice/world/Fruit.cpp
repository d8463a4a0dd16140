/*
 * Lets the player pick fruit from isles, his own or others', and pays him for it. A pick works on
 * the kept record of the isle: its flags say whether a licence has been spent there and whether
 * its fruit gives diamonds, and a picked place becomes 0. Licences are counted in the player's
 * Hero; they are bought for real money and filled up on a new day. What a fruit gives goes into
 * his Purse.
 */
#include <algorithm>

#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModTree.pb.h"

using namespace protocol::tree;
using practice::GameServer;
using practice::Hero;
using practice::Purse;
using protocol::consts::TREE;
using protocol::world::ProtoGetUserIsleInfoAns;

namespace {

constexpr int32_t FRUIT_TODAY = 902;

/// What a fruit gives is one of three amounts, as the isle has it.
protocol::ResourceSet TakeOne(const protocol::ResourceSet& fruit, const practice::IsleInfo& isle) {
  protocol::ResourceSet taken;
  // The flag goes before the isle's own resource, so a lucky isle of energy gives diamonds too.
  if (isle.flags() & ProtoGetUserIsleInfoAns::DIAMOND_ISLE) {
    taken.set_money_real(fruit.money_real());
  } else if (isle.resource_id() == protocol::consts::ENERGY) {
    taken.set_energy(fruit.energy());
  } else {
    taken.set_money_game(fruit.money_game());
  }
  return taken;
}

/// Now and then the first fruit turns all others on its isle into diamonds. Not on a newcomer's own: his
/// first hour is the same for everybody, whatever number he has.
bool IsLucky(uint64_t owner) { return owner < Hero::FIRST_NEWCOMER && owner % 13 == 0; }

void Pick(GameServer& server, const ProtoGetBonusCmd& request, ProtoGetBonusAns& answer) {
  auto& isle = practice::RecordOfIsle(server, request.owner_id()).info;
  // Requests count places from 1: bonus 1 is place 0, and bonus 0 becomes -1 and is passed over.
  const auto place = static_cast<int>(request.bonus_id()) - 1;
  // An error would end the whole collection.
  if (place < 0 || place >= isle.bonus_ids_size() || !isle.bonus_ids(place)) {
    return;
  }
  // One licence opens the whole isle. The flag stays until the fruit is renewed, so further picks
  // there cost none.
  if (!(isle.flags() & ProtoGetUserIsleInfoAns::LICENCE_SPENT)) {
    auto& licences = server.Remembered<Hero>().licences;
    if (!licences) {
      answer.set_error_code(ProtoGetBonusAns::USER_NEED_REGEN);
      return;
    }
    --licences;
    isle.set_flags(isle.flags() | ProtoGetUserIsleInfoAns::LICENCE_SPENT);
    if (IsLucky(request.owner_id())) {
      isle.set_flags(isle.flags() | ProtoGetUserIsleInfoAns::DIAMOND_ISLE);
      // The fruit stays on its place: this request only opens the isle, and the next one for the
      // same place gives diamonds.
      answer.set_error_code(ProtoGetBonusAns::LUCKY_ISLE);
      return;
    }
  }
  // The row is found by the id in the place, so this must come before the place is emptied.
  const auto& fruit = practice::GetRow<protocol::dic::TreeBonusTypeDic>(server, isle.bonus_ids(place));
  isle.set_bonus_ids(place, 0);
  Earn(server.Remembered<Purse>(), TakeOne(fruit.resources(), isle));
  practice::Count(server, FRUIT_TODAY);
}

void BuyLicence(GameServer& server, ProtoBuyLicenseAns& answer) {
  protocol::ResourceSet price;
  price.set_money_real(practice::NumberParameter(server, "tree_license_price_real"));
  const int code = Pay(server.Remembered<Purse>(), price);
  auto& licences = server.Remembered<Hero>().licences;
  // On success the error code carries the new number of licences: with 2 before, the answer is 3.
  answer.set_error_code(code ? code : static_cast<int>(++licences));
}

const practice::PlayerScript FRUIT([](GameServer& server) {
  server.On(TREE, GET_BONUS, Pick);
  server.On(TREE, BUY_LICENSE, BuyLicence);
});

const practice::PlayerDay NEW_LICENCES([](GameServer& server) {
  auto& hero = server.Remembered<Hero>();
  const auto& tree = Building(server, hero.info.user_id(), protocol::consts::BUILDING_TREE);
  // Fills up to the tree's level and takes nothing away: at level 2, 0 licences become 2, but 5
  // stay 5.
  hero.licences = std::max(hero.licences, tree.building_info().level());
  server.Push(TREE, REGEN_TREE);
});

}  // namespace
