/*
 * Holds the model, events and controller of the battles window together with the mediator of the
 * button that leads to it.
 */
#pragma once

#include "combat/battles/BattlesEntryPointViewMediator.h"
#include "framework/app/Feature.h"
#include "session/managers/BattlesManager.h"

class Battles final : public BattlesManager {
 public:
  using BattlesManager::BattlesManager;

  /* These three hand out what the feature holds, so they are of use only between Start and End. */
  const Ref<BattlesModel>& Model() const { return _feature.Model; }
  const Ref<BattlesEvents>& Events() const { return _feature.Events; }
  const Ref<BattlesController>& Controller() const { return _feature.Controller; }

  void SetView(const Ref<IndexButtonBasic>& combatButton) override;

 private:
  void Start() override;
  void End() override;

  Feature<BattlesModel, BattlesEvents, BattlesController> _feature;
  Ref<BattlesEntryPointViewMediator> _entryPoint;
};
