#pragma once

/// Whoever waits for the game server's answers: controllers by their base, and anything else that implements
/// this.
///
/// When the line is lost, the requests under way are dropped and their handlers stay silent. Once all of them
/// are dropped, each object that had a handler on one is told, once for all its requests, on a later turn of
/// the loop. It is told again when the player is logged in anew; then it may ask for what it still misses.
class IRequestOwner {
 public:
  virtual void RequestsDropped() = 0;
  virtual void LoggedInAgain() {}
  /// A wait for one request, which is also told if that is disposed: else it would never end.
  virtual bool IsWait() const { return false; }

 protected:
  ~IRequestOwner() = default;
};

namespace RequestOwners {

/// For tokens: a request of this owner was dropped.
void NoteDropped(IRequestOwner* owner);

/// For controllers: tells the owner of each login but the first, until it is gone.
void TellOfLogins(IRequestOwner* owner);

/// For the login manager, after each login and before it makes a game: tells those whose requests had been
/// dropped, and whoever wants to know.
void TellLoggedIn();

}  // namespace RequestOwners
