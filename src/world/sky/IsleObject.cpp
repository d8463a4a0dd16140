/*
 * Binds a pooled scene object to one isle at a time: `Show` places it and tells the parts below
 * it, `Reset` lets the parts go again.
 */
#include "world/sky/IsleObject.h"

#include "engine/Log.h"
#include "framework/Debug.h"
#include "world/sky/IIslePart.h"

COMPONENT(world::IsleObject);
COMPONENT_INTERFACE(world::IIslePart);

namespace world {

// The isle it already shows returns early, so the new place is then ignored.
void IsleObject::Show(const Ref<IIsle>& isle, Vector3 place) {
  if (_isle == isle) {
    return;
  }
  Reset();
  _isle = isle;
  GetObject().SetPosition(place);
  GetObject().SetName("Isle_" + std::to_string(isle->Id()));
  GetObject().SetActive(true);
  for (const auto& part : GetObject().AllBelow<IIslePart>(true)) {
    // One that fails leaves the others whole.
    Guarded([&] { part->ShowIsle(isle); });
  }
}

void IsleObject::SetLit(bool isLit) {
  if (_lights) {
    _lights->SetActive(isLit);
  }
}

void IsleObject::Reset() {
  if (!_isle) {
    return;
  }
  Debug::Log("World2: Reset isle {0}", _isle->Id());
  // Emptied before the parts are told, so a nested `Reset` finds nothing to do.
  _isle = nullptr;
  for (const auto& part : GetObject().AllBelow<IIslePart>(true)) {
    Guarded([&] { part->HideIsle(); });
  }
}

void IsleObject::OnDestroy() { Reset(); }

}  // namespace world
