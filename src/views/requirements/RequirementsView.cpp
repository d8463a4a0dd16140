/*
 * Rebuilds its rows from a provider and reports, a frame later, that they are ready. If the view
 * isn't live, it counts as ready at once, without the event.
 */
#include "views/requirements/RequirementsView.h"

COMPONENT(RequirementsView);

void RequirementsView::SetData(const Ref<AbstractInformationProvider>& data) {
  if (data == _data) {
    return;
  }
  _data = data;
  RemoveAll();
  if (!data) {
    return;
  }
  for (const auto& row : data->GetRows()) {
    if (const auto view = AddRow(row)) {
      view->SetData(row);
      view->SetTitleColor(row->Type == InformationRowTypes::TITLE ? _titleColor : _textColor);
      view->SetHorizontalAlignmentTitleText(_contentHorizontalTextAlignment);
      view->SetVerticalAlignmentTitleText(_contentVerticalTextAlignment);
      view->SetContainerAlign(_containerContentAlign);
    }
  }
  AwaitPlaces();
}

void RequirementsView::AwaitPlaces() {
  // One wait serves several changes of data within it.
  if (_delayedCallRoutine) {
    return;
  }
  if (IsLive()) {
    _delayedCallRoutine = StartRoutine(BeReadyLater());
  } else {
    _isReady = true;
  }
}

Task<> RequirementsView::BeReadyLater() {
  co_await NextFrame();
  // Cleared before the event, so that a listener that sets new data can start another wait.
  _delayedCallRoutine = nullptr;
  _isReady = true;
  ReadyEvent(*this);
}

void RequirementsView::OnDisable() {
  // It has ended with the view.
  if (std::exchange(_delayedCallRoutine, {})) {
    _isReady = true;
  }
}
