#pragma once

#include <stdexcept>
#include <string>

/// Why a window can't be opened. Nothing has changed then.
class NotFoundWindowKey : public std::runtime_error {
 public:
  NotFoundWindowKey(const std::string& text, std::string windowId)
      : std::runtime_error(text), _windowId(std::move(windowId)) {}
  const std::string& WindowId() const { return _windowId; }

 private:
  std::string _windowId;
};

/// There is no such template.
class NotFoundWindowObject : public NotFoundWindowKey {
  using NotFoundWindowKey::NotFoundWindowKey;
};
/// The template is no window.
class NotFoundWindowScript : public NotFoundWindowObject {
  using NotFoundWindowObject::NotFoundWindowObject;
};
/// The template is a window of another class.
class IncorrectWindowTypeFound : public NotFoundWindowScript {
  using NotFoundWindowScript::NotFoundWindowScript;
};
