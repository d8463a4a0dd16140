/*
 * Offers its object to the guide while it is live, has an id and its content is ready, and raises
 * `ResolveEvent` once the player has used it. Enabling, a first id and arriving content all lead
 * to `Register`, while disabling takes the target out. `Awake` picks a single source for the use:
 * a provider, else a button, else the bare click.
 */
#include "ui/guide/GuideTargetView.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "framework/screen/BoundsExt.h"
#include "ui/assets/GameAssetView.h"
#include "ui/guide/GuideTargetCard.h"
#include "ui/guide/GuideTargets.h"

namespace {

// The projected place has its middle in x and y, so half the size comes off to get the corner:
// middle 100 and width 40 start at 80. Without a camera the rect is empty.
Rect Seen(const Rect& rect, const Ref<Camera>& camera, float z) {
  if (!camera) {
    return {};
  }
  const Rect place = BoundsExt::ToRect(rect, z, *camera);
  return {place.x - place.width / 2, place.y - place.height / 2, place.width, place.height};
}

}  // namespace

void GuideTargetView::Awake() {
  // A press on a button that is off, or that can't be paid, does nothing.
  if (const auto provider = Get<IGuideTargetResolveEventProvider>()) {
    Listen(provider, &IGuideTargetResolveEventProvider::ResolveEvent,
           {this, &GuideTargetView::HandleProvided});
    // Keeps `OnPointerClick` quiet, else one press would resolve the target twice.
    _isTold = true;
  } else if (const auto button = Get<Button>()) {
    Listen(button, &Button::ClickedEvent, {this, &GuideTargetView::HandleButtonClicked});
    _isTold = true;
  }
}

void GuideTargetView::OnPointerClick(PointerData&) {
  if (!_isTold) {
    ResolveEvent(*this);
  }
}

void GuideTargetView::SetId(std::string_view id) {
  if (id == *_id) {
    return;
  }
  const bool wasNamed = !_id->empty();
  _id = std::string(id);
  // A new name needs no second entry, since the list holds the target and not its id.
  if (!wasNamed && IsLive()) {
    Register();
  }
}

void GuideTargetView::OnEnable() { Register(); }

void GuideTargetView::OnDisable() { GuideTargets::Get().Remove(this); }

void GuideTargetView::Register() {
  // Also stops content that arrives after the object was disabled.
  if (!IsLive() || _id->empty()) {
    return;
  }
  const auto content = Get<IAsyncLoadableContent>();
  if (content) {
    // Taken off first, so that repeated calls leave one subscription at most.
    content->ReadyEvent -= {this, &GuideTargetView::HandleContentReady};
  }
  if (!content || content->IsReady()) {
    GuideTargets::Get().Add(this);
  } else {
    content->ReadyEvent += {this, &GuideTargetView::HandleContentReady};
  }
}

Rect GuideTargetView::ScreenRect() const {
  if (const auto provider = Get<IBoundsProvider>()) {
    return Seen(provider->Bounds(), Camera::Main(), GetObject().Position().z);
  }
  const Rect rect = GetRect().WorldRect();
  const Ref<Canvas> canvas = Canvas::Of(GetObject());
  // An overlay canvas has its world rect in screen pixels already; other modes go through the
  // canvas's own camera.
  return !canvas || canvas->Mode() == CanvasMode::OVERLAY
             ? rect
             : Seen(rect, canvas->GetCamera(), canvas->GetObject().Position().z);
}

Rect GuideTargetView::LitRect() const {
  const auto card = Get<GuideTargetCard>();
  return card ? card->ScreenRect() : ScreenRect();
}

bool GuideTargetView::CheckParams(std::vector<int64_t> values) {
  // Stored before the guide is asked, so `Matches` goes by these numbers even if the answer is no.
  _params = std::move(values);
  return GuideTargets::Get().IsWanted(Id(), *_params);
}

bool GuideTargetView::Matches(const std::vector<int64_t>& wanted) const {
  return !_params || GuideTargets::Matches(wanted, *_params);
}

COMPONENT(GuideTargetView);
