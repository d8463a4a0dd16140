/*
 * Shows the golem's portrait and his shield in the building's window. OnShow draws both once, and
 * the isle's state event then redraws the shield alone.
 */
#include "clans/golem/GolemWindow.h"

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/clans/CloseWithOwnClan.h"

COMPONENT(GolemWindow);

GolemWindowArgs::GolemWindowArgs(Ref<world::ClanIsle> isle, Ref<UserData> golem)
    : BaseClanBuildingWindowArgs(std::move(isle), protocol::consts::BUILDING_GOLEM),
      GolemUserData(std::move(golem)) {}
GolemWindowArgs::~GolemWindowArgs() = default;

void GolemWindow::OnShow(GolemWindowArgs& args) {
  BaseBuildingWindow::OnShow(args);
  // The appearance may be missing, so it is tested before its data is read.
  const auto& apr = args.GolemUserData->Apr();
  _avatar->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
  Listen(args.Isle->Events(), &world::ClanIsleEvents::GolemStateChangedEvent,
         {this, &GolemWindow::ShowShield});
  // The event tells of changes only, so the present state is drawn by hand.
  ShowShield();
  CloseWithOwnClan(*this);
}

void GolemWindow::ShowShield() {
  const auto& isle = WindowArgs()->Isle->Model();
  _bubble->SetActive(isle && isle->GolemHasShield());
}
