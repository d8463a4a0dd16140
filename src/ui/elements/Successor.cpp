/*
 * Switches off the hits of its CanvasGroup, and lets Update switch them on again 0.4 seconds after
 * the latest Begin.
 */
#include "ui/elements/Successor.h"

#include "engine/ui/CanvasGroup.h"

void Successor::Begin() {
  _secondPress.Expect();
  Get<CanvasGroup>()->SetTakesHits(false);
}

void Successor::Update() {
  const auto group = Get<CanvasGroup>();
  if (!group->TakesHits() && !_secondPress.IsExpected()) {
    group->SetTakesHits(true);
  }
}

COMPONENT(Successor);
