/*
 * Shows an event's title and the time it has left, with another look when little remains. Init
 * stores the event and its strings and hands the time to the timer, whose formatting callback
 * leads back into ValidateState. Thus the ticking of the timer also keeps title, look and
 * visibility up to date.
 */
#include "liveops/events/BackTimeView.h"

#include "engine/ui/RectTransform.h"
#include "framework/text/TimeUtils.h"
#include "liveops/events/GdEventData.h"

namespace liveevents {

void BackTimeView::Awake() { _timer->FormatBackTimeCallback = {this, &BackTimeView::FormatBackTime}; }

void BackTimeView::Init(const Ref<GdEventData>& evt, const liveevents::TimerStrings& strings) {
  _timerStrings = strings;
  _data = evt;
  _timer->SetBackTime(_data ? _data->BackTime : Ref<BackTime>());
  ValidateState();
}

void BackTimeView::Init(const Ref<GdEventData>& evt) { Init(evt, evt->Category()->TimerStrings()); }

void BackTimeView::OnEnable() {
  if (_data) {
    _timer->SetBackTime(_data->BackTime);
  }
}
// The timer lets go of its time while the view is off; OnEnable gives it back from `_data`.
void BackTimeView::OnDisable() { _timer->SetBackTime({}); }
void BackTimeView::OnDestroy() {
  _data = nullptr;
  _timer->FormatBackTimeCallback = {};
}

std::string BackTimeView::FormatBackTime(float secondsLeft) {
  ValidateState();
  return TimeUtils::Format(secondsLeft);
}

void BackTimeView::ValidateState() {
  const auto category = _data ? _data->Category() : Ref<AbstractGdEventCatData>();
  if (!category) {
    GetObject().SetActive(false);
    return;
  }
  const float left = _data->BackTime->Backtime();
  const std::string title = category->GetBackTimeTitle(*_data, _timerStrings);
  // The offset is in milliseconds, the time left in seconds: an offset of 3600000 becomes 3600, so
  // 3000 seconds left gives the warning look and 4000 the usual one.
  GetRect().SetLook(left <= TimeUtils::MsToSec(category->TimeOffsetProvider().Offset()) ? *_warnLook
                                                                                        : *_look);
  _title->SetText(title);
  _title->GetObject().SetActive(!title.empty());
  _timer->GetObject().SetActive(left > 0 && category->IsBackTimeAvail(*_data));
  // A title alone keeps the view visible after the time has run out; just the timer goes.
  GetObject().SetActive(!title.empty() || left > 0);
}

}  // namespace liveevents

COMPONENT(liveevents::BackTimeView);
