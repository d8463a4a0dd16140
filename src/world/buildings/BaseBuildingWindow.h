#pragma once

#include "ui/windows/ClosableBaseWindow.h"
#include "world/buildings/BuildingInfoView.h"

namespace world {

/// Opens a window about one of an isle's buildings.
template <class TIsle>
class BaseIsleBuildingWindowArgs : public BaseWindowArgs {
 public:
  BaseIsleBuildingWindowArgs(Ref<TIsle> isle, uint32_t buildingTypeId)
      : Isle(std::move(isle)), BuildingTypeId(buildingTypeId) {}

  const Ref<TIsle> Isle;
  const uint32_t BuildingTypeId;
};

/// On a player's isle.
class BaseBuildingWindowArgs : public BaseIsleBuildingWindowArgs<UserIsle> {
 public:
  using BaseIsleBuildingWindowArgs::BaseIsleBuildingWindowArgs;
};

/// A building's own window, with the panel that raises it: `<BuildingPanel/>`.
template <class TArgs, class TInfoView = BuildingInfoView>
class BaseBuildingWindow : public ClosableBaseWindow<TArgs> {
 protected:
  using ClosableBaseWindow<TArgs>::OnShow;

  void OnShow(TArgs& args) override {
    ClosableBaseWindow<TArgs>::OnShow(args);
    this->Listen(args.Isle->Events(), &BaseIsleEvents::DisposeEvent,
                 [this] { this->Close(WindowCloseReason::outside); });
    this->template Own<TInfoView>(_buildingInfoView)->Init(args.Isle, args.BuildingTypeId);
  }

 private:
  Authored<TInfoView> _buildingInfoView{"_buildingInfoView"};
};

}  // namespace world
