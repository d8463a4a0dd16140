/*
 * Shows a row's remaining time, in warning colours when it runs short. A new `BackTime` leads to
 * the virtual `ShowTime`: the base paints once, while the dynamic view starts a routine that
 * repeats the base's painting each second until the time is over.
 */
#include "views/info/TimeRowViews.h"

#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"

COMPONENT(BackTimeRowView);
COMPONENT(BacktimeRowViewDynamic);

void BackTimeRowView::HandleDataChanged() {
  TitleRowView::HandleDataChanged();
  TitleField().GetObject().SetActive(Data() && !Data()->Title.empty());
  const auto row = As<BackTimeRow>(Data());
  SetBacktime(row ? row->BackTime : Ref<::BackTime>());
}

void BackTimeRowView::SetBacktime(const Ref<::BackTime>& value) {
  if (value != _backtime) {
    _backtime = value;
    ShowTime();
  }
}

void BackTimeRowView::ShowTime() {
  const float left = _backtime ? _backtime->Backtime() : 0;
  _timeField->SetText(left > 0 ? TimeUtils::Format(left) : GameLocalization::GetValue("TIME_IS_OVER"));
  const auto row = As<BackTimeRow>(Data());
  // With a `MinThreshold` of 60, 61 seconds left look idle and 60 warn. A time set without a row
  // has no threshold and never warns.
  const bool isWarning = row && left <= row->MinThreshold;
  SetTitleColor(isWarning ? _warnTitleColor : _idleTitleColor);
  _timeField->SetColor(isWarning ? _warnColor : _idleColor);
}

void BacktimeRowViewDynamic::ShowTime() {
  if (const auto before = std::exchange(_routine, {})) {
    before->Stop();
  }
  if (Backtime()) {
    _routine = Routine::Start(Refresh(Weak<BacktimeRowViewDynamic>(this)));
  }
}

// Like other countdowns it goes on while it is hidden, and doesn't keep the view alive.
Task<> BacktimeRowViewDynamic::Refresh(Weak<BacktimeRowViewDynamic> view) {
  while (view && view->Backtime()) {
    // Read before painting, so that the loop ends only after a painting that already shows the
    // time as over.
    const bool isOver = view->Backtime()->Backtime() <= 0;
    // Named with its class on purpose: the virtual call would stop this routine and start another.
    view->BackTimeRowView::ShowTime();
    if (isOver) {
      break;
    }
    co_await Seconds(1);
  }
}

void BacktimeRowViewDynamic::OnDestroy() {
  if (_routine) {
    _routine->Stop();
  }
}
