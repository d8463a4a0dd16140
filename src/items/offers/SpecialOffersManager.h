#pragma once

#include "framework/app/GameManager.h"
#include "items/offers/SpecialOffers.h"

enum class WindowOpenReasonSource;

/// Offers for this player alone. Their window comes by itself, from time to time.
class SpecialOffersManager final : public GameManager {
 public:
  using GameManager::GameManager;

  const Ref<SpecialOffersModel>& Model() const { return _model; }
  const Ref<SpecialOffersEvents>& Events() const { return _events; }
  const Ref<SpecialOffersController>& Controller() const { return _controller; }

  void ShowSpecialOffersWindow(WindowOpenReasonSource source);
  /// The endless list takes their place.
  bool AreHidden() const;

 private:
  void Start() override;
  void End() override;
  void ScheduleWindow();

  Ref<SpecialOffersModel> _model;
  Ref<SpecialOffersEvents> _events;
  Ref<SpecialOffersController> _controller;
};
