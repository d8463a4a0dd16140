/*
 * Turns presses, moves, the wheel and keys into calls to handlers on objects and into named
 * actions. Each finger, and the mouse, has a record that Press begins, Move updates, and Release
 * or Cancel ends through Drop. Hover finds what is under it and must run before the targets are
 * chosen. Beside that, `_latest` and `_payment` remember where and when a press or its answer
 * came, so that a hurried second press doesn't land on something that has just appeared.
 */
#include "engine/ui/Input.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Control.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/QuickPresses.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selection.h"

namespace {

/// How far a finger may move before the press becomes a drag, in units of the interface.
constexpr float DRAG_DISTANCE = 12;
constexpr int32_t MOUSE = 0;
/// How long somebody who presses twice in a hurry may take, and how far the finger may stray, in such units.
/// Slow frames keep his presses waiting.
constexpr double SECOND_PRESS_SECONDS = 0.4;
constexpr int32_t SECOND_PRESS_FRAMES = 5;
/// So long after a press on a button its answer may bring something else to that place, which nobody has seen
/// yet.
constexpr double ANSWER_SECONDS = 2;
constexpr float SECOND_PRESS_DISTANCE = 20;

/// On any screen, as canvases are fitted to it.
float PixelsPerUnit() {
  const ScreenSize screen = Device::Get().Screen();
  const Vector2 usual = CanvasScaling().referenceSize;
  // The smaller ratio counts: if the reference is 1000 by 500 and the screen 2000 by 800, the
  // ratios are 2 and 1.6, so 12 units are 19.2 pixels.
  return std::min(static_cast<float>(screen.width) / usual.x, static_cast<float>(screen.height) / usual.y);
}

/// What takes a press on an object.
Ref<SceneObject> TakerOf(const Ref<SceneObject>& hit) {
  return NearestWith<IPointerDownHandler, IPointerClickHandler>(hit.Get());
}

/// None in the world.
Rect FaceOf(const Ref<SceneObject>& taker) {
  const auto canvas = taker ? Canvas::Of(*taker) : Ref<Canvas>();
  // The face is later compared with positions on the screen, so only an object on an overlay
  // canvas gives one.
  return canvas && canvas->Mode() == CanvasMode::OVERLAY ? taker->GetRect().WorldRect() : Rect();
}

bool IsQuick(const Ref<SceneObject>& taker) { return taker && taker->Get<QuickPresses>(); }

std::vector<Ref<SceneObject>> AndAbove(SceneObject* object) {
  std::vector<Ref<SceneObject>> objects;
  for (; object; object = object->Parent()) {
    objects.push_back(object);
  }
  return objects;
}

/// Whether these are the object and all above it.
bool AreAndAbove(const std::vector<Ref<SceneObject>>& objects, const SceneObject* object) {
  for (const auto& each : objects) {
    // If the chain ends before the list does, `object` is null and differs here, before its parent
    // is read.
    if (each != object) {
      return false;
    }
    object = object->Parent();
  }
  // Anything left above means that the list was too short.
  return !object;
}

bool Has(const std::vector<Ref<SceneObject>>& objects, const Ref<SceneObject>& object) {
  return std::find(objects.begin(), objects.end(), object) != objects.end();
}

/// What a press selects: the nearest control, or object that listens for the selection.
Ref<SceneObject> Selectable(SceneObject* object) {
  for (; object; object = object->Parent()) {
    if (!LiveHandlers<Control>(*object).empty() || !LiveHandlers<ISelectHandler>(*object).empty() ||
        !LiveHandlers<IDeselectHandler>(*object).empty()) {
      return object;
    }
  }
  return {};
}

}  // namespace

/// A finger that is down, or the mouse.
struct Input::Finger final : Object {
  PointerData data;
  /// The object under it and all above, which have been told that it came.
  std::vector<Ref<SceneObject>> entered;
  // Gets the click at the release, if the finger is still over it. A drag or ForgetPress empties
  // it.
  Ref<SceneObject> clickTarget;
  // Set before `isDragging`, so Move can use it without asking.
  Ref<SceneObject> dragTarget;
  /// What will be clicked shows that it is pressed, though something on it has got the press.
  Ref<SceneObject> pressedBelow;
  bool isDown = false;
};

Input::Input() = default;
Input::~Input() = default;

// Makes a record for an id that has none, so callers always get one; a new one isn't down.
Ref<Input::Finger> Input::FingerOf(int32_t id) {
  for (const auto& finger : _fingers) {
    if (finger->data.id == id) {
      return finger;
    }
  }
  auto finger = Make<Finger>();
  finger->data.id = id;
  _fingers.push_back(finger);
  return finger;
}

void Input::Hover(Finger& finger) {
  Canvases::Get().Update();
  PointerData& data = finger.data;
  data.hoveredObject = Canvases::Get().Hit(data.position);
  if (AreAndAbove(finger.entered, data.hoveredObject.Get())) {
    return;
  }
  const auto now = AndAbove(data.hoveredObject.Get());
  // Stored before any handler runs, so one that leads back here compares with the new chain. Only
  // differences are told: from one child to another of the same parent, the first hears the exit,
  // then the second the enter, and the parent nothing.
  const auto before = std::exchange(finger.entered, now);
  for (const auto& object : before) {
    if (!Has(now, object)) {
      TellHandlers(*object, &IPointerExitHandler::OnPointerExit, data);
    }
  }
  for (const auto& object : now) {
    if (!Has(before, object)) {
      TellHandlers(*object, &IPointerEnterHandler::OnPointerEnter, data);
    }
  }
}

void Input::Update() {
  // By index and with a reference of its own, as handlers may add or remove fingers meanwhile.
  for (size_t i = 0; i < _fingers.size(); ++i) {
    const Ref<Finger> finger = _fingers[i];
    Hover(*finger);
  }
  // After a press on a control, watches what would take a press at the same place. When that
  // changes, the time of `_latest` begins again, so a second press is measured from the change and
  // not from the first press.
  if (Time::SinceStart() - _pressedAt < ANSWER_SECONDS) {
    const auto there = TakerOf(Canvases::Get().Hit(_latest.place));
    // Who still holds on sees it come.
    if (there != _there.Lock() && !IsPressed()) {
      _latest.Begin();
    }
    // Stored also while something is held, so that a change which came then isn't counted after
    // the release.
    _there = there;
  }
}

void Input::Press(Vector2 position, int32_t id) {
  const Ref<Finger> finger = FingerOf(id);
  if (finger->isDown) {
    Cancel(id);
  }
  PointerData& data = finger->data;
  finger->isDown = true;
  _position = data.position = data.pressPosition = position;
  data.delta = {};
  Start("Press");

  // The action may have closed what was there.
  Hover(*finger);
  const Ref<SceneObject> under = data.hoveredObject;
  data.isEligibleForClick = true;
  data.isDragging = false;
  data.clickedObject = {};
  // Must be asked before `_latest` is renewed below, as it compares with the press before.
  const bool isSecond = IsSecondPress(position);
  if (!isSecond) {
    Selection::Get().Select(Selectable(under.Get()).Get(), &data);
  }
  for (const auto& object : AndAbove(under.Get())) {
    TellHandlers(*object, &IDragHandler::OnPotentialDrag, data);
  }
  // A second press renews the window that caught it and gets no targets, so neither a press
  // handler nor a click follows.
  if (isSecond) {
    (_payment.IsRepeatedAt(position) ? _payment : _latest).Begin();
    data.pressedObject = finger->clickTarget = {};
    return;
  }
  const auto taker = TakerOf(under);
  // Who presses on while a button is deaf still means the button.
  if (taker || !_latest.IsRepeatedAt(position)) {
    _latest.place = position;
    _latest.Begin();
    // The negative time switches the watch in Update off: even at time 0 the difference is 2,
    // which is not less than 2.
    _pressedAt = taker && taker->Get<Control>() ? _latest.time : -ANSWER_SECONDS;
    // They begin alike, but `_taker` stays what was pressed while `_there` follows what Update
    // finds.
    _taker = _there = taker;
    _takerFace = FaceOf(taker);
    _isQuick = IsQuick(taker);
  }
  // The two may differ, as when something with a press handler lies on a button that takes the
  // click.
  data.pressedObject = NearestWith<IPointerDownHandler>(under.Get());
  finger->clickTarget = NearestWith<IPointerClickHandler>(under.Get());
  if (data.pressedObject) {
    const Ref<SceneObject> pressed = data.pressedObject;
    TellHandlers(*pressed, &IPointerDownHandler::OnPointerDown, data);
    // The handler just called may have led to ForgetPress, which empties the pressed object; then
    // what lies below mustn't show a press either.
    if (finger->clickTarget && finger->clickTarget != pressed && data.pressedObject == pressed) {
      finger->pressedBelow = finger->clickTarget;
      TellHandlers(*finger->clickTarget, &Control::OnPointerDown, data);
    }
  } else {
    // Without a press handler the click target counts as pressed, and BeginDrag begins its search
    // there.
    data.pressedObject = finger->clickTarget;
  }
}

void Input::FirstPress::Begin() {
  time = Time::SinceStart();
  frame = Time::Frame();
}

bool Input::FirstPress::IsRepeatedAt(Vector2 position) const {
  const bool isThere =
      face.Contains(position) || (position - place).Length() <= SECOND_PRESS_DISTANCE * PixelsPerUnit();
  // Either limit is enough. At 20 frames a second, 5 frames last 0.25 seconds and the 0.4 seconds
  // decide; at 5 frames a second they last a whole second and the frames decide.
  return isThere &&
         (Time::SinceStart() - time < SECOND_PRESS_SECONDS || Time::Frame() - frame < SECOND_PRESS_FRAMES);
}

// Covers the whole face of what was pressed, not just the surroundings of the finger.
// CatchSecondPressAgain renews the time alone and keeps place and face.
void Input::CatchSecondPress() {
  _payment.place = _latest.place;
  _payment.face = _takerFace;
  CatchSecondPressAgain();
}

void Input::CatchSecondPressAgain() {
  _payment.Begin();
  // Goes through a copy, as ForgetPress calls handlers that may change the list.
  for (const auto& finger : std::vector<Ref<Finger>>(_fingers)) {
    // It came down before the answer, and would lift off from what has come since.
    if (finger->isDown && finger->clickTarget && _payment.IsRepeatedAt(finger->data.pressPosition)) {
      ForgetPress(*finger->clickTarget);
    }
  }
}

void Input::ExpectNoAnswer() { _pressedAt = -ANSWER_SECONDS; }

// Near a payment any press counts as second. Near the latest press it does only if the object
// pressed then would take a press neither here nor at the first place. If a window has covered
// button A, the press is caught; if A is still there and the finger lands on its neighbour B, it
// isn't. Nor is it when both the old and the new taker have QuickPresses.
bool Input::IsSecondPress(Vector2 position) const {
  if (_payment.IsRepeatedAt(position)) {
    return true;
  }
  if (!_latest.IsRepeatedAt(position)) {
    return false;
  }
  const auto taker = TakerOf(Canvases::Get().Hit(position));
  // Who has missed what he meant may correct himself, as long as nothing has changed.
  return taker != _taker.Lock() && TakerOf(Canvases::Get().Hit(_latest.place)) != _taker.Lock() &&
         !(_isQuick && IsQuick(taker));
}

void Input::Move(Vector2 position, int32_t id) {
  const Ref<Finger> finger = FingerOf(id);
  PointerData& data = finger->data;
  // Needs the old position, which the next line overwrites.
  data.delta = position - data.position;
  _position = data.position = position;
  Hover(*finger);
  if (!finger->isDown) {
    return;
  }
  if (!data.isDragging && (data.position - data.pressPosition).Length() > DRAG_DISTANCE * PixelsPerUnit()) {
    BeginDrag(*finger);
  }
  // No else branch: the move that begins a drag also gives its first OnDrag.
  if (data.isDragging) {
    TellHandlers(*finger->dragTarget, &IDragHandler::OnDrag, data);
  }
}

void Input::BeginDrag(Finger& finger) {
  PointerData& data = finger.data;
  // Goes up from what is pressed, or else hovered, until a handler takes the drag; one that
  // refuses leaves it to those above.
  for (SceneObject* at = data.pressedObject ? data.pressedObject.Get() : data.hoveredObject.Get(); at;
       at = at->Parent()) {
    const auto handlers = LiveHandlers<IDragHandler>(*at);
    if (std::any_of(handlers.begin(), handlers.end(),
                    [&](const auto& handler) { return handler->TakesDrag(data); })) {
      finger.dragTarget = at;
      break;
    }
  }
  if (!finger.dragTarget) {
    // Thumbs begin a little sideways: the next move may go another way.
    return;
  }
  data.isDragging = true;
  ExpectNoAnswer();
  if (finger.dragTarget != data.pressedObject) {
    // The press was the start of a pull at something larger.
    data.isEligibleForClick = false;
    LiftUp(finger);
  }
  // No click follows a drag, even if the pressed object itself took it.
  finger.clickTarget = {};
  TellHandlers(*finger.dragTarget, &IDragHandler::OnBeginDrag, data);
}

void Input::LiftUp(Finger& finger) {
  // Emptied before the handler runs, so a call that comes back here can't lift the same press
  // twice.
  if (const Ref<SceneObject> pressed = std::exchange(finger.data.pressedObject, {})) {
    TellHandlers(*pressed, &IPointerUpHandler::OnPointerUp, finger.data);
  }
  if (const Ref<SceneObject> below = std::exchange(finger.pressedBelow, {})) {
    TellHandlers(*below, &Control::OnPointerUp, finger.data);
  }
}

void Input::Drop(Finger& finger, bool clicks) {
  PointerData& data = finger.data;
  finger.isDown = false;
  data.isEligibleForClick = data.isEligibleForClick && clicks;
  // The click below depends on what is under the finger now, so this comes first.
  Hover(finger);
  LiftUp(finger);
  // Read only after LiftUp, so a ForgetPress from an OnPointerUp handler still stops the click.
  const Ref<SceneObject> target = std::exchange(finger.clickTarget, {});
  // Handlers may have destroyed the target since the press. The release must also be over it:
  // pressed on a button and let go beside it, nothing is clicked.
  if (data.isEligibleForClick && target && target->IsAlive() &&
      NearestWith<IPointerClickHandler>(data.hoveredObject.Get()) == target) {
    data.clickedObject = target;
    TellHandlers(*target, &IPointerClickHandler::OnPointerClick, data);
  }
  if (const Ref<SceneObject> dragged = std::exchange(finger.dragTarget, {})) {
    TellHandlers(*dragged, &IDragHandler::OnEndDrag, data);
  }
  data.isEligibleForClick = data.isDragging = false;
  data.clickedObject = {};
  if (data.id != MOUSE) {
    // A finger that is lifted is nowhere.
    for (const auto& object : std::exchange(finger.entered, {})) {
      TellHandlers(*object, &IPointerExitHandler::OnPointerExit, data);
    }
    // Release and Cancel hold a reference of their own, so the record outlives its place in the
    // list.
    std::erase(_fingers, &finger);
  }
}

void Input::Release(int32_t id) {
  const Ref<Finger> finger = FingerOf(id);
  if (finger->isDown) {
    End("Press");
    Drop(*finger, true);
  }
}

void Input::Cancel(int32_t id) {
  const Ref<Finger> finger = FingerOf(id);
  if (finger->isDown) {
    End("Press");
    Drop(*finger, false);
  }
}

// Takes back presses on the object or anything beneath it. The finger stays down but won't click,
// and a drag that has begun keeps its pressed object.
void Input::ForgetPress(const SceneObject& object) {
  const auto isIn = [&](const Ref<SceneObject>& target) {
    const SceneObject* at = target.Get();
    while (at && at != &object) {
      at = at->Parent();
    }
    return at != nullptr;
  };
  for (const auto& finger : std::vector<Ref<Finger>>(_fingers)) {
    if (isIn(finger->clickTarget)) {
      finger->clickTarget = {};
      finger->data.isEligibleForClick = false;
    }
    if (!finger->data.isDragging && isIn(finger->data.pressedObject)) {
      LiftUp(*finger);
    }
  }
}

void Input::Wheel(float x, float y) {
  const Ref<Finger> mouse = FingerOf(MOUSE);
  Hover(*mouse);
  if (const auto target = NearestWith<IWheelHandler>(mouse->data.hoveredObject.Get())) {
    // What the wheel brings to this place is no answer to the last press, so Update stops watching
    // for one.
    ExpectNoAnswer();
    TellHandlers(*target, &IWheelHandler::OnWheel, mouse->data, x, y);
  }
}

void Input::Type(std::string_view text) {
  if (const auto target = Selection::Get().Current()) {
    TellHandlers(*target, &IKeyHandler::OnText, text);
  }
}

void Input::PressKey(const KeyPress& key) {
  _isShiftHeld = key.isShift;
  // A key may have several actions, and all of them start before the selected object hears of the
  // key.
  for (auto [binding, end] = _bindings.equal_range(key.key); binding != end; ++binding) {
    Start(binding->second);
  }
  if (const auto target = Selection::Get().Current()) {
    TellHandlers(*target, &IKeyHandler::OnKey, key);
  }
}

void Input::ReleaseKey(const KeyPress& key) {
  _isShiftHeld = key.isShift;
  for (auto [binding, end] = _bindings.equal_range(key.key); binding != end; ++binding) {
    End(binding->second);
  }
}

void Input::Start(std::string_view name) {
  InputAction& action = Action(name);
  if (action.IsEnabled()) {
    // Separate guards, so a fault in the first event doesn't hold back the second.
    Guarded([&] { action.StartedEvent(action); });
    Guarded([&] { action.PerformedEvent(action); });
  }
}

void Input::End(std::string_view name) {
  InputAction& action = Action(name);
  if (action.IsEnabled()) {
    Guarded([&] { action.CanceledEvent(action); });
  }
}

bool Input::IsPressed() const {
  return std::any_of(_fingers.begin(), _fingers.end(), [](const auto& finger) { return finger->isDown; });
}

std::vector<Input::Touch> Input::Touches() const {
  // The mouse is among them while it is pressed, with the id 0.
  std::vector<Touch> touches;
  for (const auto& finger : _fingers) {
    if (finger->isDown) {
      touches.push_back({finger->data.id, finger->data.position});
    }
  }
  return touches;
}

// Makes the action at the first mention of its name, so it can be fetched before or after a key is
// bound to it.
InputAction& Input::Action(std::string_view name) {
  auto found = _actions.find(name);
  if (found == _actions.end()) {
    found = _actions.emplace(std::string(name), Make<InputAction>(name)).first;
  }
  return *found->second;
}

void Input::Bind(Key key, std::string_view action) {
  const auto [begin, end] = _bindings.equal_range(key);
  // The same pair bound twice would start the action twice for one key press.
  if (std::none_of(begin, end, [&](const auto& binding) { return binding.second == action; })) {
    _bindings.emplace(key, action);
  }
}

bool Input::IsOverCanvas(Vector2 position) const {
  Canvases::Get().Update();
  // Asks for the given position and leaves the records of the fingers as they are.
  return static_cast<bool>(Canvases::Get().HitOverlay(position));
}

COMPONENT(QuickPresses);
