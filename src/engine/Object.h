#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

class Object;

namespace detail {
class WeakLink;
}

/// Thrown when an empty reference is used. The loop catches it at the callback that caused it.
class NullReference : public std::logic_error {
 public:
  NullReference();
};

[[noreturn]] void ThrowNullReference();

/// The base of everything that lives by counted references, on the main thread only.
///
/// An object made by `Make` lives as long as a `Ref` points to it. `Dispose` ends its work, not its life: it
/// may come twice, and from inside the object's own calls. Constructors and destructors call nothing virtual;
/// what needs the finished object happens in `OnMade`.
class Object {
 public:
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  virtual void Dispose() {}

  /// The object whose count keeps this one alive: itself, or the scene object of a component.
  Object* Counted() const { return _counted; }

  void Retain() { ++_count; }
  void Release() {
    if (--_count == 0) {
      Free();
    }
  }
  int32_t RefCount() const { return _counted->_count; }

 protected:
  Object() noexcept;
  /// A part of `counted`: it shares that object's count and is deleted by it.
  explicit Object(Object* counted) noexcept;
  virtual ~Object();

  /// Runs once, after the most derived constructor.
  virtual void OnMade() {}

 private:
  friend class detail::WeakLink;
  template <class T, class... Args>
  friend auto Make(Args&&... args);

  void Free();

  // Starts at 1, owned by Make, so that constructors may hand out `this`.
  int32_t _count = 1;
  Object* _counted;
  detail::WeakLink* _weak = nullptr;
  // All live objects form a ring, so that a test can tell which ones a closed window left behind.
  Object* _before;
  Object* _after;

  friend std::map<std::string, int> LiveObjects();
};

namespace detail {

/// The counted object behind any pointer, also behind one to an interface that knows nothing of `Object`.
template <class T>
Object* CountedOf(T* value) {
  if (!value) {
    return nullptr;
  }
  if constexpr (std::derived_from<T, Object>) {
    return value->Counted();
  } else {
    auto* object = dynamic_cast<const Object*>(value);
    return object ? object->Counted() : nullptr;
  }
}

}  // namespace detail

/// A counted reference to a `T`: a class derived from `Object`, or an interface that such a class implements.
/// Using an empty one throws `NullReference`. `T` may be incomplete where a `Ref` is only stored or passed
/// on.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(U* value) : _value(value), _counted(detail::CountedOf(value)) {
    Retain();
  }
  Ref(const Ref& other) : _value(other._value), _counted(other._counted) { Retain(); }
  Ref(Ref&& other) noexcept
      : _value(std::exchange(other._value, nullptr)), _counted(std::exchange(other._counted, nullptr)) {}
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
      : _value(other.Get()), _counted(other.CountedObject()) {
    Retain();
  }
  ~Ref() {
    if (_counted) {
      _counted->Release();
    }
  }

  Ref& operator=(Ref other) noexcept {
    std::swap(_value, other._value);
    std::swap(_counted, other._counted);
    return *this;
  }

  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!_value) [[unlikely]] {
      ThrowNullReference();
    }
    return *_value;
  }
  explicit operator bool() const { return _value; }
  T* Get() const { return _value; }
  Object* CountedObject() const { return _counted; }

  /// Takes over the count that the caller holds.
  static Ref Adopt(T* value) {
    Ref ref;
    ref._value = value;
    ref._counted = detail::CountedOf(value);
    return ref;
  }

  template <class U>
  friend bool operator==(const Ref& a, const Ref<U>& b) {
    return a.Get() == b.Get();
  }
  friend bool operator==(const Ref& a, const T* b) { return a._value == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a._value; }

 private:
  void Retain() {
    if (_counted) {
      _counted->Retain();
    }
  }

  T* _value = nullptr;
  Object* _counted = nullptr;
};

template <class T>
struct std::hash<Ref<T>> {
  size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.Get()); }
};

/// Casts to a derived class or to another interface; empty if the object isn't one.
template <class T, class U>
Ref<T> As(const Ref<U>& ref) {
  return Ref<T>(dynamic_cast<T*>(ref.Get()));
}

namespace detail {

/// An entry in the list of weak references that an object keeps and clears when it goes.
class WeakLink {
 public:
  WeakLink() = default;
  explicit WeakLink(Object* counted) { Link(counted); }
  WeakLink(const WeakLink& other) : WeakLink(other._counted) {}
  WeakLink& operator=(const WeakLink& other);
  ~WeakLink() { Unlink(); }

  Object* Counted() const { return _counted; }
  static void ClearAll(Object* object);

 private:
  void Link(Object* counted);
  void Unlink();

  Object* _counted = nullptr;
  WeakLink* _next = nullptr;
  WeakLink** _previous = nullptr;
};

}  // namespace detail

/// A reference that doesn't keep its object alive and reads none once it is gone.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(T* value) : _value(value), _link(detail::CountedOf(value)) {}
  template <class U>
  requires std::convertible_to<U*, T*> Weak(const Ref<U>& ref)
      : _value(ref.Get()), _link(ref.CountedObject()) {}

  T* Get() const { return _link.Counted() ? _value : nullptr; }
  T* operator->() const {
    T* value = Get();
    if (!value) [[unlikely]] {
      ThrowNullReference();
    }
    return value;
  }
  explicit operator bool() const { return Get(); }
  operator Ref<T>() const { return Lock(); }
  Ref<T> Lock() const { return Ref<T>(Get()); }

 private:
  T* _value = nullptr;
  detail::WeakLink _link;
};

/// Constructs a `T`, then calls its `OnMade`.
template <class T, class... Args>
auto Make(Args&&... args) {
  auto ref = Ref<T>::Adopt(new T(std::forward<Args>(args)...));
  static_cast<Object*>(ref.Get())->OnMade();
  return ref;
}

/// How many objects of each class are alive, for tests that look for leaks.
std::map<std::string, int> LiveObjects();
