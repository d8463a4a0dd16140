#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/Event.h"
#include "engine/scene/AuthoredField.h"
#include "engine/scene/Operation.h"

namespace detail {

/// A call that a template has wired to an event: an operation of a component of the same template.
struct Wire {
  Target target;
  const Operation* operation;
  std::shared_ptr<const void> constant;

  /// `values` are the event's arguments. Nothing happens once the target is gone.
  void Call(const void* const* values) const;
};

}  // namespace detail

/// An event that templates can wire to operations, beside the handlers that code adds:
///
///     AuthoredEvent<bool> ChangedEvent{"changed"};
///
///     <Switch changed="#list.SetFiltered"/>       an operation of the object that is named "list" in this
///     file <Button clicked="Close"/>                   the nearest one here or above that has a `Close`
///     <Button clicked="#a.SetActive(true); #b.SetActive(false)"/>   several, each with a constant
///
/// An operation takes as many of the event's arguments as it has parameters, or the constant. What is wired
/// is called first, is copied with the component, and stays when code clears the event.
template <class... Args>
class AuthoredEvent final : public detail::EventOf<void(Args...)>, public detail::AuthoredBase {
  using Handlers = detail::EventOf<void(Args...)>;

 public:
  explicit AuthoredEvent(std::string_view name) : AuthoredBase(detail::FieldKind::EVENT, name, true) {}

  void Clear() override {
    if (_wires.empty()) {
      this->ClearAll();
    } else {
      this->Change().resize(_wires.size());
    }
  }

  void End() override {
    _wires.clear();
    this->ClearAll();
  }

  bool Wire(SceneObject& target, const detail::Operation& operation, const std::string* constant) override {
    const bool fits = constant ? operation.parameters.size() == 1
                               : operation.Takes({&typeid(typename detail::Carried<Args>::Type)...});
    detail::Wire wire{detail::Target::Find(operation.componentClass, target), &operation,
                      constant ? operation.readConstant(*constant) : nullptr};
    if (!fits || (constant && !wire.constant)) {
      return false;
    }
    Add(std::move(wire));
    return true;
  }
  std::string Wanted() const override { return "an operation"; }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap& map) override {
    for (const detail::Wire& wire : static_cast<const AuthoredEvent&>(original)._wires) {
      Add({wire.target.In(map, wire.operation->componentClass), wire.operation, wire.constant});
    }
  }

 private:
  void Add(detail::Wire wire) {
    auto& handlers = this->Change();
    const typename Handlers::Handler call = [wire](Args... args) {
      const std::tuple<typename detail::Carried<Args>::Type...> carried(args...);
      std::apply(
          [&](const auto&... values) {
            const std::array<const void*, sizeof...(Args) + 1> pointers{&values...};
            wire.Call(pointers.data());
          },
          carried);
    };
    handlers.insert(handlers.begin() + static_cast<std::ptrdiff_t>(_wires.size()), call);
    _wires.push_back(std::move(wire));
  }

  std::vector<detail::Wire> _wires;
};
