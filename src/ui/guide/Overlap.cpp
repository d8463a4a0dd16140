/*
 * Colours the shade by its state and passes on clicks only while it is transparent. A change to
 * `UNKNOWN` leaves the colour as it was.
 */
#include "ui/guide/Overlap.h"

#include "framework/Debug.h"

void Overlap::HandleCurrentStateChanged(OverlapType fromState, OverlapType toState) {
  ComponentWithStates::HandleCurrentStateChanged(fromState, toState);
  if (toState != OverlapType::UNKNOWN) {
    _image->SetColor(toState == OverlapType::TRANSPARENT ? _transparentColor : _blackShadeColor);
  }
}

void Overlap::OnPointerClick(PointerData&) {
  if (CurrentState() == OverlapType::TRANSPARENT) {
    Debug::Log("Handle Click TutorialOverlap {0}", EnumName(CurrentState()));
    ClickEvent();
  }
}

COMPONENT(Overlap);
