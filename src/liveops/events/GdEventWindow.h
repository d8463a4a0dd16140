/*
 * Declares the window of one event and the args that tie it to that event. The window holds the
 * three sections, and the mediators made on show fill them.
 */
#pragma once

#include "liveops/events/BackTimeView.h"
#include "liveops/events/ConditionsEventSectionView.h"
#include "liveops/events/DescriptionEventSectionView.h"
#include "liveops/events/MilestonesEventSectionView.h"
#include "ui/tabs/TabPages.h"
#include "ui/windows/ClosableBaseWindow.h"

namespace liveevents {

/// For the model's current event.
class GdEventWindowArgs final : public BaseWindowArgs {
 public:
  explicit GdEventWindowArgs(Ref<GdEventsController> controller);

  // Must stay declared ahead of `Evt`, which is initialised through this member after the
  // parameter has been moved from.
  const Ref<GdEventsController> Controller;
  // Taken once, so it still names this window's event when the model's `CurrentEvent` has moved
  // on.
  const Ref<GdEventData> Evt;
};

/// All about one event: its story, its milestones, its rules.
class GdEventWindow final : public ClosableBaseWindow<GdEventWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/GdEvents/GdEventWindow";

 private:
  void OnShow(GdEventWindowArgs& args) override;
  void OnClose() override;
  void ShowTime();

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<Text> _title{"_title"};
  Authored<GameImage> _icon{"_icon"};
  Authored<BackTimeView> _timer{"_timer"};
  Authored<DescriptionEventSectionView> _descriptionSection{"_descriptionSection"};
  Authored<MilestonesEventSectionView> _milestonesSection{"_milestonesSection"};
  Authored<ConditionsEventSectionView> _conditionsSection{"_conditionsSection"};
};

}  // namespace liveevents
