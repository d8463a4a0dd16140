#pragma once

#include "engine/ui/Text.h"
#include "liveops/events/GdEventCategories.h"
#include "ui/progress/BacktimeView.h"

namespace liveevents {

/// How long an event still runs, or when it begins. Shortly before that it says "soon".
class BackTimeView final : public Component {
 public:
  /// None hides it.
  void Init(const Ref<GdEventData>& evt, const liveevents::TimerStrings& strings);
  /// With the captions of the event's category.
  void Init(const Ref<GdEventData>& evt);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  std::string FormatBackTime(float secondsLeft);
  void ValidateState();

  Authored<Text> _title{"_title"};
  Authored<BacktimeViewUi> _timer{"_timer"};
  Authored<std::string> _look{"_usualLook", "pill"};
  /// From the offset of its category on.
  Authored<std::string> _warnLook{"_warnLook", "pillWarn"};
  liveevents::TimerStrings _timerStrings;
  Ref<GdEventData> _data;
};

}  // namespace liveevents
