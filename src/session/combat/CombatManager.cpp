/*
 * Keeps the list of fights in two parts: the first `_unseen` entries wait unseen, and the others
 * follow with the latest last. Each change of the list has to keep that count right, since
 * `ShownCombat` compares it with the size. The file also hooks the current fight up to the dev
 * menu and to the check that holds toasts back.
 */
#include "session/combat/CombatManager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Log.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/GameTable.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<CombatManager>("CombatManager");

void StopAndDispose(const Ref<ICombat>& combat) {
  if (combat->IsRun()) {
    combat->Stop();
  }
  combat->Dispose();
}

Ref<ICombat> CurrentCombat() {
  const auto manager = ::Game::Find<CombatManager>();
  return manager ? manager->CurrentCombat() : Ref<ICombat>();
}

void LeaveCurrentCombat() {
  if (const auto combat = CurrentCombat()) {
    combat->Leave();
  }
}

/// Toasts would lie over the field.
std::optional<std::string> GetToastRefusal() {
  const auto combat = CurrentCombat();
  return combat && combat->GetState() == CombatStates::Process ? std::optional("CombatState: Process")
                                                               : std::nullopt;
}

// The values serve only to make the assignments run during static initialization. No game need
// exist then, so the hooked functions look the manager up at each call and accept that there is
// none.
const bool ARE_DONE[] = {
    bool(DevMenuCalls::Get().StopCurrentCombat = LeaveCurrentCombat),
    bool(GameTable::Get().GetToastRefusal = GetToastRefusal),
};

}  // namespace

bool CombatManager::TryRemove(const ICombat& combat) {
  const auto found = std::ranges::find(_combats, &combat, &Ref<ICombat>::Get);
  if (found == _combats.end()) {
    return false;
  }
  // `combat` may refer to an object that the list alone holds; this reference keeps it alive past
  // the erase.
  const Ref<ICombat> alive = *found;
  // Removing an entry of the unseen part shortens that part: with `_unseen` 2, taking out index 1
  // leaves 1.
  if (static_cast<size_t>(found - _combats.begin()) < _unseen) {
    --_unseen;
  }
  _combats.erase(found);
  return true;
}

// Moves the fight to the end of the unseen part and keeps the order of the others: A | B C D with
// `_unseen` 1 becomes A D | B C with 2 when D is put behind. One that already waits, or isn't in
// the list, changes nothing.
void CombatManager::PutBehind(const ICombat& combat) {
  const auto behind = _combats.begin() + static_cast<std::ptrdiff_t>(_unseen);
  const auto found = std::find(behind, _combats.end(), &combat);
  if (found != _combats.end()) {
    std::rotate(behind, found, found + 1);
    ++_unseen;
  }
}

void CombatManager::StopCurrentCombat() {
  const Ref<ICombat> combat = CurrentCombat();
  if (!combat) {
    throw std::logic_error("Current Combat Not Exist");
  }
  StopAndDispose(combat);
}

void CombatManager::End() {
  // They leave the list while they end.
  for (const auto& combat : std::vector(_combats)) {
    Guarded([&] { StopAndDispose(combat); });
  }
  // The list is already empty when the old references are released, so a destructor that asks for
  // it finds no fight.
  std::exchange(_combats, {});
  _unseen = 0;
}
