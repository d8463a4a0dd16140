/*
 * Keeps the text of a countdown up to date with a routine that draws at once and then every
 * second. SetBackTime replaces both the countdown and its routine, while SetCustomStaticText stops
 * only the routine and leaves the countdown bound. The text reaches the screen through
 * RenderValue, which each kind of view implements for its own text.
 */
#include "ui/progress/BacktimeView.h"

#include "engine/draw/WorldText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/text/TimeUtils.h"

void AbstractBacktimeView::SetBackTime(Ref<::BackTime> backTime) {
  _backTime = std::move(backTime);
  StopRefreshing();
  if (_backTime) {
    _displayBackTimeRoutine = Routine::Start(Refresh(Weak<AbstractBacktimeView>(this)));
  }
}

void AbstractBacktimeView::StopRefreshing() {
  if (auto routine = std::exchange(_displayBackTimeRoutine, {})) {
    routine->Stop();
  }
}

// Not the component's own routine, which would end with its object's activity; nor does it keep the view
// alive.
Task<> AbstractBacktimeView::Refresh(Weak<AbstractBacktimeView> view) {
  // Tested again after each wait, since the view may be gone by then.
  while (view && view->_backTime) {
    view->Display(*view->_backTime);
    co_await Seconds(1);
  }
}

void AbstractBacktimeView::Display(const ::BackTime& backTime) {
  const float seconds = backTime.Backtime();
  RenderValue(FormatBackTimeCallback ? FormatBackTimeCallback(seconds) : TimeUtils::Format(seconds));
}

void AbstractBacktimeView::SetCustomStaticText(const std::string& text) {
  StopRefreshing();
  RenderValue(text);
}

void BacktimeView::RenderValue(const std::string& text) { _text->SetText(text); }

void BacktimeViewUi::RenderValue(const std::string& text) { _text->SetText(text); }

void BacktimeViewUiFill::RenderValue(const std::string& text) {
  BacktimeViewUi::RenderValue(text);
  // A static text can be rendered while no countdown is bound; the fill then stays as it was.
  if (BackTime()) {
    // With an OriginTime of 60 and 15 seconds left the share is 0.25, or 0.75 when reversed. An
    // OriginTime of zero counts as nothing left, which avoids the division.
    const float left = OriginTime ? BackTime()->Backtime() / static_cast<float>(OriginTime) : 0;
    _fill->SetFillAmount(_reverse ? 1 - left : left);
  }
}

COMPONENT_INTERFACE(AbstractBacktimeView);
COMPONENT(BacktimeView);
COMPONENT(BacktimeViewUi);
COMPONENT(BacktimeViewUiFill);
