#include "engine/GameWindow.h"

#include <SDL.h>

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/Engine.h"
#include "engine/text/Pattern.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Input.h"

namespace {

/// Whether keys mean orders now, not letters. Some systems report the key for a letter's third meaning as
/// Ctrl and Alt together.
bool IsControl(int modifiers) {
  return (modifiers & (KMOD_CTRL | KMOD_GUI)) != 0 && (modifiers & KMOD_ALT) == 0;
}

/// Keyboards without Latin letters have the orders at the same places as one that has them.
SDL_Keycode LatinCodeOf(const SDL_Keysym& symbol) {
  constexpr SDL_Keycode FIRST_OTHER_LETTER = 0x250;
  if (symbol.sym < FIRST_OTHER_LETTER || (symbol.sym & SDLK_SCANCODE_MASK) != 0) {
    return symbol.sym;
  }
  switch (symbol.scancode) {
    case SDL_SCANCODE_A:
      return SDLK_a;
    case SDL_SCANCODE_C:
      return SDLK_c;
    case SDL_SCANCODE_V:
      return SDLK_v;
    case SDL_SCANCODE_X:
      return SDLK_x;
    default:
      return symbol.sym;
  }
}

KeyPress KeyOf(const SDL_Keysym& symbol) {
  static constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
      {SDLK_RETURN, Key::ENTER},
      {SDLK_KP_ENTER, Key::ENTER},
      {SDLK_TAB, Key::TAB},
      {SDLK_ESCAPE, Key::ESCAPE},
      {SDLK_AC_BACK, Key::ESCAPE},
      {SDLK_BACKSPACE, Key::BACKSPACE},
      {SDLK_DELETE, Key::DELETE},
      {SDLK_LEFT, Key::LEFT},
      {SDLK_RIGHT, Key::RIGHT},
      {SDLK_UP, Key::UP},
      {SDLK_DOWN, Key::DOWN},
      {SDLK_HOME, Key::HOME},
      {SDLK_END, Key::END},
      {SDLK_PAGEUP, Key::PAGE_UP},
      {SDLK_PAGEDOWN, Key::PAGE_DOWN},
      {SDLK_a, Key::A},
      {SDLK_c, Key::C},
      {SDLK_v, Key::V},
      {SDLK_x, Key::X},
  };
  KeyPress press{Key::OTHER, (symbol.mod & KMOD_SHIFT) != 0, IsControl(symbol.mod)};
  const SDL_Keycode pressed = LatinCodeOf(symbol);
  for (const auto& [code, key] : KEYS) {
    press.key = code == pressed ? key : press.key;
  }
  return press;
}

constexpr int32_t MOUSE = 0;
/// The mouse is one, too.
int32_t FingerOf(SDL_FingerID id) { return static_cast<int32_t>(id & 0x3fffffff) + 1; }

/// Who is no longer down.
std::optional<int32_t> ReleasedBy(const SDL_Event& event) {
  if (event.type == SDL_FINGERUP) {
    return FingerOf(event.tfinger.fingerId);
  }
  const bool isMouse = event.type == SDL_MOUSEBUTTONUP && event.button.which != SDL_TOUCH_MOUSEID &&
                       event.button.button == SDL_BUTTON_LEFT;
  return isMouse ? std::optional(MOUSE) : std::nullopt;
}

/// The next event stays in the queue with SDL_PEEKEVENT.
bool NextEvent(SDL_Event& event, SDL_eventaction action) {
  return SDL_PeepEvents(&event, 1, action, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1;
}

/// Links for the game come this way on phones; elsewhere the player drops them on the window, like any other
/// text.
void TakeDropped(char* dropped) {
  const std::string text = dropped ? dropped : "";
  SDL_free(dropped);
  static const Pattern link(R"(^[a-zA-Z][a-zA-Z0-9+.-]*:/\S*$)");
  if (link.IsMatch(text)) {
    Device::Get().LinkOpenedEvent(text);
  }
}

void TakeWindowEvent(int kind, Engine& engine, Surface& surface) {
  switch (kind) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      engine.FocusChangedEvent(true);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      // The releases of what is pressed go elsewhere.
      for (const Input::Touch& touch : Input::Get().Touches()) {
        Input::Get().Cancel(touch.id);
      }
      engine.FocusChangedEvent(false);
      break;
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_EXPOSED:
      surface.Redraw();
      break;
  }
}

}  // namespace

GameWindow::GameWindow(Engine& engine, Surface::Kind kind, int width, int height, const std::string& title)
    : _engine(engine), _surface(kind, width, height, title) {
  engine.On(Phase::INPUT, [this] { TakeEvents(); });
  engine.On(Phase::DRAWING, [this] { Draw(); });
}

void GameWindow::TakeEvents() {
  Input& input = Input::Get();
  const Vector2 size = _surface.Size();
  // The window may count in points that are several pixels wide; ours begin at the lower left.
  const auto ofMouse = [&](int x, int y) {
    const float scale = _surface.PixelsPerPoint();
    return Vector2{static_cast<float>(x) * scale, size.y - static_cast<float>(y) * scale};
  };
  const auto ofFinger = [&](const SDL_TouchFingerEvent& touch) {
    return Vector2{touch.x * size.x, (1 - touch.y) * size.y};
  };
  std::vector<int32_t> pressed;
  SDL_PumpEvents();
  for (SDL_Event event; NextEvent(event, SDL_PEEKEVENT);) {
    const auto released = ReleasedBy(event);
    if (released && std::ranges::count(pressed, *released)) {
      // However quick the finger, a press lasts a frame. This and all that follows waits for the next one.
      break;
    }
    NextEvent(event, SDL_GETEVENT);
    if (released) {
      input.Release(*released);
      continue;
    }
    switch (event.type) {
      case SDL_QUIT:
        _engine.Quit();
        break;
      case SDL_WINDOWEVENT:
        TakeWindowEvent(event.window.event, _engine, _surface);
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID) {
          input.Move(ofMouse(event.motion.x, event.motion.y));
        }
        break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
          input.Press(ofMouse(event.button.x, event.button.y));
          pressed.push_back(MOUSE);
        }
        break;
      case SDL_MOUSEWHEEL:
        input.Wheel(event.wheel.preciseX, event.wheel.preciseY);
        break;
      case SDL_FINGERDOWN:
        input.Press(ofFinger(event.tfinger), FingerOf(event.tfinger.fingerId));
        pressed.push_back(FingerOf(event.tfinger.fingerId));
        break;
      case SDL_FINGERMOTION:
        input.Move(ofFinger(event.tfinger), FingerOf(event.tfinger.fingerId));
        break;
      case SDL_DROPFILE:
      case SDL_DROPTEXT:
        TakeDropped(event.drop.file);
        break;
      case SDL_TEXTINPUT:
        if (!_isControlHeld) {
          input.Type(event.text.text);
        }
        break;
      case SDL_KEYDOWN:
        _isControlHeld = IsControl(event.key.keysym.mod);
        input.PressKey(KeyOf(event.key.keysym));
        break;
      case SDL_KEYUP:
        _isControlHeld = IsControl(event.key.keysym.mod);
        input.ReleaseKey(KeyOf(event.key.keysym));
        break;
    }
  }
}

void GameWindow::Draw() {
  // The world moves without telling; a canvas tells.
  if (!Canvases::NeedsPainting() && !_surface.WantsFrame() && !Camera::Main()) {
    return;
  }
  _surface.Draw([](Painter& painter) {
    PaintWorld(painter);
    Canvases::Get().Paint(painter);
  });
}
