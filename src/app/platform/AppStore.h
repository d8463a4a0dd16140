#pragma once

/// The store that the client comes from.
namespace AppStore {

/// Shows the client's own page there, in the player's browser.
void OpenAppPage();

}  // namespace AppStore
