#pragma once

#include <functional>

#include "framework/app/GameManager.h"
#include "session/medals/MedalsController.h"

/// The player's medals. None of its objects is there without a player, as in the tutorial.
class MedalsManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual const Ref<::MedalDicGroupStorage>& MedalDicGroupStorage() const { return _groups; }
  const Ref<MedalsModel>& Model() const { return _model; }
  const Ref<MedalsEvents>& Events() const { return _events; }
  const Ref<MedalsController>& Controller() const { return _controller; }

  /// All medals of the player, or those that the filter lets through.
  virtual void ShowMedalsWindow(std::function<bool(const MedalData&)> = {}) { NotBuilt(__func__); }
  /// All medals of somebody.
  virtual void ShowMedalsWindow(const Ref<UserData>& /*owner*/) { NotBuilt(__func__); }
  virtual void ShowMedalInfoWindow(Ref<MedalData>, uint32_t /*rankId*/, Ref<MedalsController>) {
    NotBuilt(__func__);
  }
  /// Of somebody's medal.
  virtual void ShowMedalInfoWindow(Ref<MedalData>, uint32_t /*rankId*/, Ref<UserData> /*owner*/) {
    NotBuilt(__func__);
  }
  /// Of the player's own.
  void ShowOwnMedalInfoWindow(uint32_t medalId);

 protected:
  void Start() override;
  void End() override;

 private:
  Ref<::MedalDicGroupStorage> _groups;
  Ref<MedalsModel> _model;
  Ref<MedalsEvents> _events;
  Ref<MedalsController> _controller;
};
