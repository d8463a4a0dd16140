#pragma once

#include <cstdint>
#include <string_view>

/// Keys that mean more than the text they type.
enum class Key : uint8_t {
  NONE,
  ENTER,
  TAB,
  ESCAPE,
  BACKSPACE,
  DELETE,
  LEFT,
  RIGHT,
  UP,
  DOWN,
  HOME,
  END,
  PAGE_UP,
  PAGE_DOWN,
  A,
  C,
  V,
  X,
  OTHER
};

struct KeyPress {
  Key key = Key::NONE;
  bool isShift = false;
  bool isControl = false;
};

/// Hears of the keys while its object is selected.
class IKeyHandler {
 public:
  virtual void OnText(std::string_view text) = 0;
  virtual void OnKey(const KeyPress& key) = 0;

 protected:
  ~IKeyHandler() = default;
};
