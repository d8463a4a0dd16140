#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Event.h"
#include "engine/Service.h"
#include "engine/ui/KeyHandler.h"
#include "engine/ui/PointerData.h"

/// Something the player does, by name: "Press" is the finger or the mouse button. Whoever needs it switches
/// it on; it is silent until then.
class InputAction final : public Object {
 public:
  explicit InputAction(std::string_view name) : _name(name) {}

  const std::string& Name() const { return _name; }
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

  Event<InputAction&> StartedEvent;
  Event<InputAction&> PerformedEvent;
  Event<InputAction&> CanceledEvent;

 private:
  friend class Input;

  std::string _name;
  bool _isEnabled = false;
};

/// The one door for everything that fingers, mouse and keys do. The window's events and tests come in here
/// alike; positions are in pixels of the screen from its lower left.
///
/// A press first raises the action "Press", then reaches the canvas or, where that isn't hit, the world.
///
/// Two quick presses mean one thing. If the first one has changed what stands there, the second may begin a
/// drag and does nothing else, and whoever goes on hammering gets nothing until he pauses.
class Input final : public Service<Input> {
 public:
  Input();
  ~Input();

  // What happens.

  void Press(Vector2 position, int32_t id = 0);
  void Move(Vector2 position, int32_t id = 0);
  void Release(int32_t id = 0);
  /// The finger is gone without a release, as when the system takes over: nothing is clicked.
  void Cancel(int32_t id = 0);
  void Wheel(float x, float y);
  void Type(std::string_view text);
  void PressKey(const KeyPress& key);
  void ReleaseKey(const KeyPress& key);

  /// Whatever is pressed here or below isn't clicked any more, since it means something else now. A drag goes
  /// on.
  void ForgetPress(const SceneObject& object);

  /// The latest press has begun a payment: for a moment its button and its place take no other one, whatever
  /// stands there.
  void CatchSecondPress();
  /// The payment has ended, and nobody has seen yet what the same button would do now.
  void CatchSecondPressAgain();

  /// Looks again at what is under the pointers, since the picture has changed under them.
  void Update();

  // What is.

  /// Where the mouse or the latest finger is.
  Vector2 PointerPosition() const { return _position; }
  bool IsPressed() const;
  bool IsShiftHeld() const { return _isShiftHeld; }
  struct Touch {
    int32_t id;
    Vector2 position;
  };
  /// The fingers that are down.
  std::vector<Touch> Touches() const;

  /// The same object for a name each time.
  InputAction& Action(std::string_view name);
  /// Lets a key start the action; twice is once.
  void Bind(Key key, std::string_view action);

  /// Whether a press there would be the second one, which does nothing.
  bool IsSecondPress(Vector2 position) const;
  /// Whether anything of an overlay canvas takes hits there.
  bool IsOverCanvas(Vector2 position) const;

 private:
  struct Finger;
  /// Where a first press came, and since when a second one may follow.
  struct FirstPress {
    void Begin();
    bool IsRepeatedAt(Vector2 position) const;

    Vector2 place;
    /// Of a button that pays: there, too.
    Rect face;
    double time = -1;
    int32_t frame = -100;
  };

  /// What comes to the latest press's place from now on has been moved there by the player himself.
  void ExpectNoAnswer();
  Ref<Finger> FingerOf(int32_t id);
  void Hover(Finger& finger);
  void BeginDrag(Finger& finger);
  void LiftUp(Finger& finger);
  void Drop(Finger& finger, bool clicks);
  void Start(std::string_view action);
  void End(std::string_view action);

  std::vector<Ref<Finger>> _fingers;
  std::map<std::string, Ref<InputAction>, std::less<>> _actions;
  std::multimap<Key, std::string> _bindings;
  Vector2 _position;
  FirstPress _latest;
  double _pressedAt = -100;
  /// What took it, and what would take it now.
  Weak<SceneObject> _taker, _there;
  /// Where the taker stood on the screen: lists use their rows for something else.
  Rect _takerFace;
  bool _isQuick = false;
  /// The one that pays.
  FirstPress _payment;
  bool _isShiftHeld = false;
};
