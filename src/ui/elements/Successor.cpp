#include "ui/elements/Successor.h"

#include "engine/Time.h"
#include "engine/ui/CanvasGroup.h"

namespace {

constexpr double SECOND_PRESS_SECONDS = 0.4;

}  // namespace

void Successor::Begin() {
  _since = Time::SinceStart();
  Get<CanvasGroup>()->SetTakesHits(false);
}

void Successor::Update() {
  const auto group = Get<CanvasGroup>();
  if (!group->TakesHits() && Time::SinceStart() - _since >= SECOND_PRESS_SECONDS) {
    group->SetTakesHits(true);
  }
}

COMPONENT(Successor);
