/*
 * Declares the view of a player's isle, its buildings and the mediator between view and model. The
 * view makes its mediator when an isle is shown and also supplies the tooltip about the owner,
 * while the mediator answers clicks and decides which buildings react.
 */
#pragma once

#include "protocol/Consts.pb.h"
#include "world/isles/BaseIsleViewMediator.h"
#include "world/isles/UserIslePart.h"

class UserManager;

namespace world {

class UserIsleBuildingView final : public BaseIsleBuildingView {
 public:
  uint32_t Type() const override { return static_cast<uint32_t>(_type.Get()); }

 private:
  Authored<protocol::consts::UserBuildingTypes> _type{"_type"};
};

/// A player's isle. A long press on another's tells whose it is.
class UserIsleView final : public BaseIsleView, public UserIslePart, public IToolTipDataProvider {
 public:
  Ref<BaseToolTipData> GetData() override;

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;

  // Set in `MakeMediator` and read by `GetData`; empty until an isle has been shown.
  Ref<UserData> _owner;
};

class UserIsleViewMediator final
    : public BaseIsleViewMediator<UserIsleModel, UserIsleEvents, UserIsleController, UserIsleView> {
 public:
  using BaseIsleViewMediator::BaseIsleViewMediator;

 private:
  void SetupView(const Ref<UserIsleView>& view) override;
  void HandleClickBg() override;
  void HandleBuildingClick(uint32_t type) override;
  std::string GetBgAssetId() const override;
  void ValidateBuildingAvailability() override;
  void HandleMoveComplete();
};

}  // namespace world
