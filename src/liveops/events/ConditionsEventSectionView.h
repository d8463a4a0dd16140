#pragma once

#include "engine/ui/Text.h"
#include "liveops/events/EventRewards.h"
#include "liveops/events/GdEventsController.h"
#include "ui/tabs/TabPages.h"
#include "views/requirements/RequirementsView.h"

namespace liveevents {

/// Who may take part in an event.
class ConditionsEventSectionView final : public Component {
 public:
  GameImage& Art() const { return *_art; }
  Text& Description() const { return *_description; }
  /// Says that the event doesn't run.
  SceneObject& Placeholder() const { return *_placeholder; }
  EventRewards& Rewards() const { return *_rewards; }
  RequirementsView& Requirements() const { return *_requirements; }

 private:
  Authored<GameImage> _art{"_art"};
  Authored<Text> _description{"_description"};
  Authored<SceneObject> _placeholder{"_placeholder"};
  Authored<EventRewards> _rewards{"_rewardsOwner"};
  Authored<RequirementsView> _requirements{"_requirements"};
};

class ExecuteConditionsViewMediator final
    : public TabMediator<GdEventsModel, GdEventsEvents, GdEventsController, ConditionsEventSectionView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ConditionsEventSectionView>& view) override;
  /// They may change, and the event may begin or end meanwhile.
  void ShowConditions();
  void HandleRewards(const Ref<GdEventData>& evt);
};

}  // namespace liveevents
