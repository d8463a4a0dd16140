#pragma once

#include "engine/Object.h"
#include "session/isles/IIsle.h"

namespace world {

/// A component somewhere in an isle's template that shows something of the isle: buildings, a monster, a
/// portal. The isle's object finds it by itself.
///
/// What has no place in the template's own file yet fills its slot, a file of its own in
/// assets/Templates/Isle: `<Object with="IsleMonsterView">...</Object>` in IsleMonster.xml.
class IIslePart {
 public:
  /// Each isle that is shown is hidden again before the next one; the object is reused.
  virtual void ShowIsle(const Ref<IIsle>& isle) = 0;
  virtual void HideIsle() = 0;

 protected:
  ~IIslePart() = default;
};

}  // namespace world
