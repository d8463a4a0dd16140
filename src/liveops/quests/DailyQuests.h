/*
 * Declares the manager that owns the feature's model, events and controller together with the
 * mediator of the main screen's button.
 */
#pragma once

#include "framework/app/Feature.h"
#include "liveops/quests/DailyQuestsController.h"
#include "session/managers/DailyQuestsManager.h"

class DailyQuestsEnterPointViewMediator;

/// The body of `DailyQuestsManager`: daily quests and goals.
class DailyQuests final : public DailyQuestsManager {
 public:
  using DailyQuestsManager::DailyQuestsManager;
  // Defined in the .cpp, where the mediator declared above is a complete type.
  ~DailyQuests() override;

  const Ref<DailyQuestsModel>& Model() const { return _feature.Model; }
  const Ref<DailyQuestEvents>& Events() const { return _feature.Events; }
  const Ref<DailyQuestsController>& Controller() const { return _feature.Controller; }

  void SetView(const Ref<UserInterfaceView>& view) override;
  void ShowDailyQuestsWindow(uint32_t categoryId) override;
  void ShowDailyQuestInfoWindow(const Ref<quests::IQuest>& quest);

 private:
  void Start() override;
  void End() override;

  Feature<DailyQuestsModel, DailyQuestEvents, DailyQuestsController> _feature;
  // Set from Start to End only; SetView ignores views outside that time.
  Ref<DailyQuestsEnterPointViewMediator> _enterPoint;
};
