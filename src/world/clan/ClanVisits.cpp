#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "engine/Time.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Consts.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/FeatureWindows.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "world/clan/ClanIsle.h"

// Doors that lead to a building of the own clan's isle from wherever the player is.

namespace world {
namespace {

constexpr double LONGEST_FLIGHT_SECONDS = 30;

/// Empty unless the camera has come to rest on the clan's isle.
Ref<ClanIsle> Reached(const Ref<WorldManager>& world, uint64_t clanId) {
  const auto model = world->Model();
  const auto isle =
      model && !model->IsMovingOnWorldLevel ? As<ClanIsle>(model->CurrentIsle()) : Ref<ClanIsle>();
  return isle && isle->Id() == clanId && isle->IsCurrentIsle() ? isle : Ref<ClanIsle>();
}

/// Whoever has gone elsewhere meanwhile isn't surprised by a window when he comes by later.
Task<> OpenOnArrival(Ref<WorldManager> world, uint64_t clanId, uint32_t building) {
  const double end = Time::SinceStart() + LONGEST_FLIGHT_SECONDS;
  co_await Until([&] { return Reached(world, clanId) || Time::SinceStart() > end; });
  if (const auto isle = Reached(world, clanId)) {
    isle->TryOpenBuildingByType(building);
  }
}

template <protocol::consts::ClanBuildingTypes BUILDING>
void Visit(const Ref<UserData>& user) {
  if (!user->ClanData) {
    const auto args = Make<AlertArgs>();
    args->Description = GameLocalization::GetValue("RATINGS/NO_CLAN_ANNOTATION");
    Alert::Show(args);
    return;
  }
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::unknown);
  const auto world = Game::Instance()->Get<WorldManager>();
  const uint64_t clanId = user->ClanData->ClanId();
  if (const auto isle = Reached(world, clanId)) {
    isle->TryOpenBuildingByType(BUILDING);
    return;
  }
  world->GoToClanIsleById(clanId);
  Routine::Start(OpenOnArrival(world, clanId, BUILDING));
}

const bool ARE_DONE[] = {
    bool(FeatureWindows::Get().ShowClanIsleBuildings = Visit<protocol::consts::BUILDING_ZIGGURAT>),
    bool(FeatureWindows::Get().ShowClanSpells = Visit<protocol::consts::BUILDING_MAGIC_TOWER>),
};

}  // namespace
}  // namespace world
