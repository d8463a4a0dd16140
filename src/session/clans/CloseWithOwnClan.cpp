/*
 * Ties a window to the clan id that the player has when it is shown. A watch object remembers that
 * id, compares it at each `UserClanStatusChangedEvent` and stops listening when the window closes.
 */
#include "session/clans/CloseWithOwnClan.h"

#include "framework/app/Game.h"
#include "session/managers/ClansManager.h"

namespace {

/// Lives as long as the window's `onClose` names it.
class OwnClanWatch final : public Object {
 public:
  OwnClanWatch(BaseWindow<>& window, Ref<ClansManager> clans)
      : _window(&window), _clans(std::move(clans)), _clanId(_clans->OwnClanId()) {}

  void HandleClosed() {
    _clans->Events()->UserClanStatusChangedEvent -= {this, &OwnClanWatch::HandleChanged};
  }

 private:
  void OnMade() override {
    _clans->Events()->UserClanStatusChangedEvent += {this, &OwnClanWatch::HandleChanged};
  }
  void HandleChanged() {
    const auto window = _window.Lock();
    // The event also comes for a new clan name, which must not close the window.
    if (window && _clans->OwnClanId() != _clanId) {
      window->Close(WindowCloseReason::outside);
    }
  }

  // Weak, since the window's `onClose` holds this object and a strong reference would make a
  // cycle.
  Weak<BaseWindow<>> _window;
  Ref<ClansManager> _clans;
  uint64_t _clanId;
};

}  // namespace

void CloseWithOwnClan(BaseWindow<>& window) {
  // Tests show windows without a game.
  if (const auto clans = Game::Find<ClansManager>()) {
    window.onClose += {Make<OwnClanWatch>(window, clans), &OwnClanWatch::HandleClosed};
  }
}
