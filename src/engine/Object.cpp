#include "engine/Object.h"

#include "engine/ClassName.h"
#include "engine/scene/VainSearch.h"

namespace {

// An object that is being destroyed may still hand out references to itself; they must not free it again.
constexpr int32_t BEING_FREED = 1 << 30;

Object* newest = nullptr;

/// Who has just used an empty reference.
thread_local const void* user = nullptr;

}  // namespace

NullReference::NullReference()
    : std::logic_error("an empty reference was used" + TellVainSearch(std::exchange(user, nullptr))) {}

void ThrowNullReference() {
  user = __builtin_return_address(0);
  throw NullReference();
}

Object::Object() noexcept : Object(nullptr) {}

Object::Object(Object* counted) noexcept
    : _counted(counted ? counted : this), _before(newest), _after(nullptr) {
  if (newest) {
    newest->_after = this;
  }
  newest = this;
}

Object::~Object() {
  detail::WeakLink::ClearAll(this);
  (_after ? _after->_before : newest) = _before;
  if (_before) {
    _before->_after = _after;
  }
}

void Object::Free() {
  _count = BEING_FREED;
  // Its parts may ask for it while they end.
  detail::WeakLink::ClearAll(this);
  delete this;
}

std::map<std::string, int> LiveObjects() {
  std::map<std::string, int> counts;
  for (Object* object = newest; object; object = object->_before) {
    ++counts[ClassName(*object)];
  }
  return counts;
}

namespace detail {

WeakLink& WeakLink::operator=(const WeakLink& other) {
  if (this != &other) {
    Unlink();
    Link(other._counted);
  }
  return *this;
}

void WeakLink::ClearAll(Object* object) {
  while (object->_weak) {
    object->_weak->Unlink();
  }
}

void WeakLink::Link(Object* counted) {
  _counted = counted;
  if (!counted) {
    return;
  }
  _next = counted->_weak;
  _previous = &counted->_weak;
  if (_next) {
    _next->_previous = &_next;
  }
  counted->_weak = this;
}

void WeakLink::Unlink() {
  if (!_counted) {
    return;
  }
  *_previous = _next;
  if (_next) {
    _next->_previous = _previous;
  }
  _counted = nullptr;
  _next = nullptr;
  _previous = nullptr;
}

}  // namespace detail
