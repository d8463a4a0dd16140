/*
 * Declares a layer that keeps marker views by picture and a mediator that places them from an
 * isle's model. GetView makes a view when its picture is first asked for, and HideAll only
 * switches views off, so the map grows but doesn't shrink.
 */
#pragma once

#include <map>

#include "engine/scene/Authored.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "world/isles/UserIslePart.h"

namespace world {

/// Markers of premium accounts on an isle, one for each picture.
class IsleAccountMarkersLayerView final : public Component, public UserIslePart {
 public:
  /// Made on the first call.
  GameAssetViewSpriteRenderer& GetView(const std::string& assetId);
  void HideAll();

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;

  Template<GameAssetViewSpriteRenderer> _accountMarker{"_accountMarker"};
  // Keyed by asset id: two markers with the same picture share one view, and the later one sets
  // its position.
  std::map<std::string, Ref<GameAssetViewSpriteRenderer>> _views;
};

class IsleAccountMarkersViewMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController,
                                      IsleAccountMarkersLayerView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleAccountMarkersLayerView>& view) override;
  void ResetView(const Ref<IsleAccountMarkersLayerView>& view) override { view->HideAll(); }
  void Redraw();
};

}  // namespace world
