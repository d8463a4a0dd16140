/*
 * Declares the golem building's window and its arguments. The arguments fix the building type and
 * carry the isle and the golem's user data, which the window reads when shown; the isle also
 * serves later updates of the shield.
 */
#pragma once

#include "ui/assets/GameAssetView.h"
#include "world/clan/ClanBuildingInfoView.h"

class GolemWindowArgs final : public world::BaseClanBuildingWindowArgs {
 public:
  GolemWindowArgs(Ref<world::ClanIsle> isle, Ref<UserData> golem);
  ~GolemWindowArgs() override;

  const Ref<UserData> GolemUserData;
};

/// Where the golem is raised.
class GolemWindow final : public world::BaseBuildingWindow<GolemWindowArgs, world::ClanBuildingInfoView> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Buildings/GolemWindow";

 private:
  void OnShow(GolemWindowArgs& args) override;
  void ShowShield();

  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<SceneObject> _bubble{"_bubble"};
};
