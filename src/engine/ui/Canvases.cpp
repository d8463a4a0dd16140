/*
 * Runs the canvases through a frame: Update fits and lays them out, Paint draws the overlay ones,
 * and Hit looks for the object under a point. Painting and hit tests walk the same tree in
 * opposite directions, so that what is drawn last is hit first; a change to one order needs the
 * same change in the other. Canvas enters and removes itself in the shared list while it is
 * switched on and off. Time left over for it in a painting goes to copies of things that will be
 * shown later.
 */
#include "engine/ui/Canvases.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/scene/GuardedOnce.h"
#include "engine/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Collider.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Picture.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/ShapeMask.h"
#include "engine/ui/Text.h"

namespace {

/// Of a frame, in seconds, for what isn't seen yet.
constexpr double EXPECTED_SHARE = 0.002;

// Its own flag is enough, since Paint never goes below a hidden object.
bool IsShown(const RectTransform& rect) { return rect.GetObject().IsActiveSelf(); }

// Used for painting and for hits alike, so that both find an object in the same place.
Affine LocalMap(const SceneObject& object) {
  return Affine::Of(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
}

/// Also what waits hidden for its moment, or for its state.
void ShowAll(SceneObject& object) {
  object.SetActive(true);
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    ShowAll(object.Child(i));
  }
}

/// Several looks lie on top of each other.
template <class Action>
void ForEachLook(std::string_view names, const Action& action) {
  while (!names.empty()) {
    // From "a b" the first turn takes "a" and removes two characters, the second takes "b" and
    // leaves nothing. Unknown names are passed over.
    const size_t end = std::min(names.find(' '), names.size());
    if (const Look* look = Looks::Get().Find(names.substr(0, end))) {
      action(*look);
    }
    names.remove_prefix(std::min(end + 1, names.size()));
  }
}

/// Whether a point of the box isn't cut off by its round corners.
bool IsWithin(const Rect& box, float radius, Vector2 point) {
  radius = std::min({radius, box.width / 2, box.height / 2});
  const Vector2 middle = box.Center();
  // How far it lies beyond the straight part of each edge.
  const Vector2 beyond{std::abs(point.x - middle.x) - box.width / 2 + radius,
                       std::abs(point.y - middle.y) - box.height / 2 + radius};
  // Counts on a point inside the box, as beside a straight edge it looks no further. In a box of
  // 100 by 40 with a radius of 10, a point 48 and 18 from the middle is {8, 8} beyond; its length
  // of 11.3 exceeds 10, so the corner cuts it off.
  return beyond.x <= 0 || beyond.y <= 0 || beyond.Length() <= radius;
}

bool HasLookAt(const RectTransform& rect, Vector2 point) {
  bool has = false;
  ForEachLook(rect.Style().look,
              [&](const Look& look) { has = has || IsWithin(rect.LocalRect(), look.radius, point); });
  return has;
}

bool HandlesPointer(const SceneObject& object) {
  for (const Component* component : object.Components()) {
    if (component->IsLive() && (dynamic_cast<const IPointerDownHandler*>(component) ||
                                dynamic_cast<const IPointerUpHandler*>(component) ||
                                dynamic_cast<const IPointerClickHandler*>(component) ||
                                dynamic_cast<const IPointerEnterHandler*>(component) ||
                                dynamic_cast<const IPointerExitHandler*>(component) ||
                                dynamic_cast<const IDragHandler*>(component))) {
      return true;
    }
  }
  return false;
}

// One filter that refuses is enough, be it on the object itself or anywhere above it.
bool IsAllowed(const SceneObject& object, Vector2 screenPoint) {
  for (const SceneObject* at = &object; at; at = at->Parent()) {
    for (const auto& filter : LiveHandlers<IHitFilter>(*at)) {
      if (!filter->IsHitAllowed(screenPoint)) {
        return false;
      }
    }
  }
  return true;
}

}  // namespace

void Canvases::LayOut() {
  _isUpdating = true;
  // By index, as a canvas enabled meanwhile makes the list grow, which could invalidate iterators.
  for (size_t i = 0; i < _canvases.size(); ++i) {
    const Ref<Canvas> canvas = _canvases[i];
    GuardedOnce(*canvas, [&] {
      // Comes first because a new size marks the rectangle for the layout that follows.
      canvas->Fit();
      if (canvas->GetRect()._needsLayout) {
        Layout::Run(canvas->GetRect());
      }
    });
  }
  _isUpdating = false;
}

void Canvases::Update() {
  // The flag is set only within LayOut, so a handler of BeforeRenderEvent can still call Update.
  if (_isUpdating) {
    return;
  }
  LayOut();
  if (_newTexts.empty()) {
    return;
  }
  // The list is emptied before anyone is told: texts that change in the handlers gather in a new
  // one for the next Update.
  for (const auto& text : std::exchange(_newTexts, {})) {
    text->_awaitsRendering = false;
    if (text->IsLive() && text->IsAlive()) {
      Guarded([&] { text->BeforeRenderEvent(); });
    }
  }
  // Who was told may have changed the sizes once more.
  LayOut();
}

void Canvases::Paint(Painter& painter) {
  // Cleared at the start, so that a change made during the painting asks for another one.
  _needsPainting = false;
  const auto isBelow = [](const Canvas* a, const Canvas* b) { return a->SortingOrder() < b->SortingOrder(); };
  _paintOrder.clear();
  for (Canvas* canvas : _canvases) {
    if (canvas->Mode() == CanvasMode::OVERLAY) {
      // Behind those of equal order, so among equals the one enabled later is painted on top.
      // HitOverlay matches this with its ">=".
      _paintOrder.insert(std::upper_bound(_paintOrder.begin(), _paintOrder.end(), canvas, isBelow), canvas);
    }
  }
  for (const Canvas* canvas : _paintOrder) {
    GuardedOnce(*canvas, [&] { Paint(canvas->GetRect(), painter); });
  }
  const double begin = Time::SinceStart();
  // The time is checked only between steps, and a step is one text or the rest of a copy. One slow
  // step can therefore exceed the share, but at least one is done in each painting while something
  // waits.
  while (!_expected.empty() && Time::SinceStart() - begin < EXPECTED_SHARE) {
    Painter::Saved saved(painter);
    painter.ExpectAll();
    painter.Transform(_expected.front().toScreen);
    if (auto& texts = _expected.front().texts; !texts.empty()) {
      const Ref<Text> text = std::move(texts.back());
      texts.pop_back();
      painter.DrawText(text->Layout(), {});
    } else {
      const Expected each = std::move(_expected.front());
      _expected.pop_front();
      Paint(each.copy->GetRect(), painter);
    }
  }
  // What is left over needs another painting to go on.
  _needsPainting = _needsPainting || !_expected.empty();
}

void Canvases::Expect(const Ref<SceneObject>& copy, const Canvas& canvas, Vector2 size) {
  // What else draws itself does so only while it is live.
  for (const auto& graphic : copy->AllBelow<Graphic>(true)) {
    if (dynamic_cast<const Image*>(graphic.Get()) || dynamic_cast<const Picture*>(graphic.Get()) ||
        dynamic_cast<const Text*>(graphic.Get())) {
      // The copy never wakes, so its graphics are entered here for Paint to find them.
      graphic->GetRect()._graphics.push_back(graphic.Get());
    }
  }
  ShowAll(*copy);
  // The size must stand before the layout, and the layout before any text is drawn from it.
  copy->GetRect()._size = size;
  Layout::Run(copy->GetRect());
  _expected.push_back({copy, canvas.GetObject().ToWorld(), copy->AllBelow<Text>(true)});
  MarkForPainting();
}

void Canvases::Paint(RectTransform& rect, Painter& painter) {
  const BoxStyle& style = rect._style;
  const DrawEffect& effect = rect._effect;
  const float alpha = style.alpha * effect.alpha;
  // Ends the whole branch: children of a hidden or fully transparent object aren't visited.
  if (!IsShown(rect) || alpha <= 0) {
    return;
  }
  const SceneObject& object = rect.GetObject();
  const Rect box = rect.LocalRect();
  Painter::Saved saved(painter);
  painter.Transform(LocalMap(object));
  if (effect.scale != 1) {
    // Keeps the middle in place: with a scale of 1.1 and a middle at 50, the shift is -5, and 50 *
    // 1.1 - 5 is 50 again.
    const Vector2 middle = box.Center() * (1 - effect.scale);
    painter.Transform({effect.scale, 0, 0, effect.scale, middle.x, middle.y});
  }
  if (alpha < 1) {
    painter.Fade(alpha);
  }
  if (effect.light != 1) {
    painter.Tint({effect.light, effect.light, effect.light, 1});
  }
  if (effect.grey > 0) {
    painter.Grey(effect.grey);
  }
  const Ref<ShapeMask> mask = rect._mask;
  if (mask) {
    mask->Begin(painter);
  }
  // A mask's shape paints neither looks nor graphics nor children here.
  if (!rect._isMaskShape) {
    // Drawn before the clip is set, so the object's own clipping doesn't cut its looks.
    ForEachLook(style.look, [&](const Look& look) { painter.DrawBox(look, box); });
    if (style.clips) {
      painter.Clip(Rect::Between(box.Min() - rect._reachLow, box.Max() + rect._reachHigh), style.softness);
    }
    // Only a clipping object may be skipped when its box is out of sight; without clipping,
    // children can stick out of the box and still be visible.
    if (!style.clips || painter.IsVisible(box)) {
      for (size_t i = 0; i < rect._graphics.size(); ++i) {
        rect._graphics[i]->Paint(painter);
      }
      bool hasRaised = false;
      for (size_t i = 0; i < object.ChildCount(); ++i) {
        RectTransform& child = object.Child(i).GetRect();
        hasRaised |= child._style.isRaised;
        if (!child._style.isRaised) {
          Paint(child, painter);
        }
      }
      // Raised children come after all their siblings, and the second pass is spared if there are
      // none.
      for (size_t i = 0; hasRaised && i < object.ChildCount(); ++i) {
        if (RectTransform& child = object.Child(i).GetRect(); child._style.isRaised) {
          Paint(child, painter);
        }
      }
    }
  }
  if (mask) {
    mask->End(painter);
  }
}

SceneObject* Canvases::Hit(SceneObject& object, Vector2 point, Vector2 screenPoint, bool isDeaf) {
  const Affine map = LocalMap(object);
  // A map with the determinant 0, as from a scale of 0, has no inverse, and nothing of the object
  // can be seen.
  if (!object.IsActiveSelf() || map.a * map.d - map.b * map.c == 0) {
    return nullptr;
  }
  RectTransform& rect = object.GetRect();
  // From the parent's units into the object's own. The children get this point, while
  // `screenPoint` stays as it is for the filters.
  point = map.Inverse()(point);
  const bool isInside = rect.LocalRect().Contains(point);
  if (rect._style.clips && !isInside) {
    return nullptr;
  }
  if (const CanvasGroup* group = rect._canvasGroup) {
    // Being deaf doesn't end the search, since a group further down that takes hits and ignores
    // its parents can hear again. A group that takes no hits makes its branch deaf in either case.
    isDeaf = !group->TakesHits() || (isDeaf && !group->IgnoresParents());
  }
  // The reverse of Paint: raised children first, and in each pass the last child before the first.
  for (const bool isRaised : {true, false}) {
    for (size_t i = object.ChildCount(); i-- > 0;) {
      SceneObject& child = object.Child(i);
      if (child.GetRect()._style.isRaised == isRaised) {
        if (SceneObject* hit = Hit(child, point, screenPoint, isDeaf)) {
          return hit;
        }
      }
    }
  }
  const auto takesHits = [](const Graphic* graphic) { return graphic->TakesHits(); };
  // Without a look or a graphic that takes hits, a live pointer handler makes the whole rectangle
  // catch the pointer.
  const bool takes =
      isInside && !isDeaf &&
      ((!rect._isMaskShape && HasLookAt(rect, point)) ||
       std::any_of(rect._graphics.begin(), rect._graphics.end(), takesHits) || HandlesPointer(object));
  // If a filter refuses, the caller goes on with the siblings behind and then with the parent.
  return takes && IsAllowed(object, screenPoint) ? &object : nullptr;
}

Ref<SceneObject> Canvases::HitOverlay(Vector2 screenPoint) const {
  SceneObject* hit = nullptr;
  int order = 0;
  for (const Canvas* canvas : _canvases) {
    // Canvases below the best hit so far needn't be searched.
    if (canvas->Mode() == CanvasMode::OVERLAY && (!hit || canvas->SortingOrder() >= order)) {
      if (SceneObject* found = Hit(canvas->GetObject(), screenPoint, screenPoint, false)) {
        hit = found;
        order = canvas->SortingOrder();
      }
    }
  }
  return hit;
}

Ref<SceneObject> Canvases::Hit(Vector2 screenPoint) const {
  if (auto hit = HitOverlay(screenPoint)) {
    return hit;
  }
  if (auto hit = Collider::Hit(screenPoint)) {
    return hit;
  }
  SceneObject* hit = nullptr;
  for (const Canvas* canvas : _canvases) {
    const Ref<Camera> camera = canvas->Mode() != CanvasMode::OVERLAY ? canvas->GetCamera() : Ref<Camera>();
    if (camera) {
      if (const auto view = camera->ViewOf(canvas->GetObject().Position().z)) {
        // The view belongs to the depth at which the canvas stands; its inverse takes the screen
        // point to that plane in the world.
        SceneObject* found = Hit(canvas->GetObject(), view->Inverse()(screenPoint), screenPoint, false);
        hit = found ? found : hit;
      }
    }
  }
  return hit;
}
