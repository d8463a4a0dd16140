/*
 * Joins an isle's model to its view. The model's events redraw the ground and the buildings, while
 * presses on the view go to handlers that a derived class supplies. SetupView subscribes, draws
 * everything once and then settles what can be pressed; ResetView empties the buildings and the
 * ground again. Both kinds of press are dropped once the model is disposed.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "session/isles/BaseIsleModel.h"
#include "world/isles/BaseIsleView.h"

namespace world {

/// Shows an isle's ground and buildings, and tells the isle's own kind of what is pressed.
template <class M, class E, class C, class V>
class BaseIsleViewMediator : public AbstractCozyViewMediator<M, E, C, V> {
 public:
  using AbstractCozyViewMediator<M, E, C, V>::AbstractCozyViewMediator;

 protected:
  virtual void HandleClickBg() = 0;
  virtual void HandleBuildingClick(uint32_t type) = 0;
  /// "" if the isle has none.
  virtual std::string GetBgAssetId() const = 0;
  /// Which buildings can be pressed.
  virtual void ValidateBuildingAvailability() = 0;
  /// Whether a press on the isle as a whole means something.
  virtual bool GetBgInteractable() const { return !this->Model()->IsCurrentIsle; }

  // ValidateBuildingAvailability comes last, so that a derived class has the final word on single
  // buildings after the setting for the whole isle.
  virtual void HandleIsCurrentChanged() {
    this->View()->SetInteractable(GetBgInteractable());
    this->View()->SetToolTipEnabled(!this->Model()->IsCurrentIsle);
    ValidateBuildingAvailability();
  }
  virtual void RenderIsle() {
    this->View()->BgSprite().SetAssetId(GetBgAssetId());
    // A building the model has no data for is skipped and keeps what it showed. ShowBuilding has
    // no such check and passes on whatever the model returns.
    for (const auto& [type, view] : this->View()->BuildingViews()) {
      if (const auto building = this->Model()->GetBuilding(type)) {
        view->SetBuildingData(building);
      }
    }
  }
  void ShowBuilding(uint32_t type) {
    // BuildingViews returns a new map on each call, so one copy is held: the found iterator and
    // the end it is compared with must belong to the same map.
    const auto views = this->View()->BuildingViews();
    if (const auto view = views.find(type); view != views.end()) {
      view->second->SetBuildingData(this->Model()->GetBuilding(type));
    }
  }

  void SetupView(const Ref<V>& view) override {
    const auto events = this->Events();
    this->Listen(events, &BaseIsleEvents::BuildingStateChangedEvent,
                 {this, &BaseIsleViewMediator::ShowBuilding});
    this->Listen(events, &BaseIsleEvents::IsCurrentChangedEvent,
                 {this, &BaseIsleViewMediator::HandleIsCurrentChanged});
    this->Listen(events, &BaseIsleEvents::IsleInformationChangedEvent,
                 {this, &BaseIsleViewMediator::RenderIsle});
    RenderIsle();
    for (const auto& [type, building] : view->BuildingViews()) {
      this->Listen(building, &BaseIsleBuildingView::ClickedEvent,
                   {this, &BaseIsleViewMediator::HandleBuildingPressed});
    }
    this->Listen(view, &BaseIsleView::OnClickEvent, {this, &BaseIsleViewMediator::HandleBgPressed});
    // The event tells only of later changes, so the present state is applied once by hand.
    HandleIsCurrentChanged();
  }
  void ResetView(const Ref<V>& view) override {
    for (const auto& [type, building] : view->BuildingViews()) {
      building->SetBuildingData({});
    }
    view->BgSprite().SetAssetId("");
  }

 private:
  // An isle that is over may still be seen.

  void HandleBuildingPressed(uint32_t type) {
    if (!this->Model()->IsDisposed()) {
      HandleBuildingClick(type);
    }
  }
  void HandleBgPressed() {
    if (!this->Model()->IsDisposed()) {
      HandleClickBg();
    }
  }
};

}  // namespace world
