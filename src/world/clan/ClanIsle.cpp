/*
 * Puts a clan's isle together and decides which of its buildings may open a window. The
 * constructor's arguments are kept until OnMade() builds the model, events and controller from
 * them. A request to open a building first passes the isle's own rules and then looks for an
 * opener in a table shared by all clan isles.
 */
#include "world/clan/ClanIsle.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/managers/DiscountsManager.h"
#include "world/clan/ClanIsleOpeners.h"

using protocol::consts::ClanBuildingTypes;

std::map<int, ClanIsleOpeners::Opener>& ClanIsleOpeners::All() {
  // Made at first use, so Add() also works while globals elsewhere are being initialized, in
  // whatever order.
  static std::map<int, Opener> openers;
  return openers;
}

bool ClanIsleOpeners::Add(ClanBuildingTypes type, Opener opener) {
  // A second opener for a type replaces the first. The result is always true, which lets a
  // constant's initializer make the call.
  All()[type] = std::move(opener);
  return true;
}

bool ClanIsleOpeners::Open(ClanBuildingTypes type, const Ref<world::ClanIsle>& isle) {
  const auto found = All().find(type);
  if (found == All().end()) {
    Debug::Log("{0} of a clan's isle isn't built yet", protocol::consts::ClanBuildingTypes_Name(type));
    return false;
  }
  found->second(isle);
  return true;
}

namespace world {

ClanIsle::ClanIsle(Ref<ClanData> clanData, Ref<UserData> loggedUser, Ref<IGame> game)
    : IsleOf(clanData->ClanId()),
      _clanData(std::move(clanData)),
      _loggedUser(std::move(loggedUser)),
      _game(std::move(game)) {}

ClanIsle::~ClanIsle() = default;

void ClanIsle::OnMade() {
  // Exchanging empties the members, so the isle itself holds on to none of them afterwards.
  const auto game = std::exchange(_game, {});
  const auto events = Make<ClanIsleEvents>();
  const auto model = Make<ClanIsleModel>(std::exchange(_loggedUser, {}), std::exchange(_clanData, {}),
                                         game->Get<IDictProvider>(), game);
  model->DiscountHandler = game->Get<DiscountsManager>();
  Build(model, events, Make<ClanIsleController>(model, events));
}

protocol::consts::LocationTypes ClanIsle::LocationType() const { return protocol::consts::CLAN_ISLE; }

bool ClanIsle::TryOpenBuildingByType(uint32_t type) {
  if (IsDisposed() || !Model()->GetBuilding(type)) {
    return false;
  }
  switch (type) {
    case protocol::consts::BUILDING_ZIGGURAT:
      break;
    case protocol::consts::BUILDING_MAGIC_TOWER:
      if (!Model()->IsOwn() || !Model()->TryGetConstructedBuilding(type)) {
        return false;
      }
      break;
    case protocol::consts::BUILDING_GOLEM:
      if (!Model()->TryGetConstructedBuilding(type)) {
        return false;
      }
      break;
    default:
      // A type without a rule above stays shut even if it has an opener.
      return false;
  }
  return ClanIsleOpeners::Open(static_cast<ClanBuildingTypes>(type), this);
}

void ClanIsle::Dispose() {
  Debug::Log("World2: dispose isle {0}", Id());
  IsleOf::Dispose();
}

}  // namespace world
