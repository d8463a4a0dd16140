#pragma once

#include <map>
#include <set>
#include <string>

#include "practice/server/GameServer.h"

namespace practice {

class Fields;

/// A platform's account: whom it leads to, and all who have signed in with it.
struct PlatformAccount {
  void Keep(Fields& fields);

  uint64_t player = 0;
  std::set<uint64_t> all;
};

/// Of everybody: by which accounts one is let in.
struct Signins {
  /// By provider and the id there.
  std::map<std::string, PlatformAccount> accounts;
  /// What devices got for a code, as digests.
  std::map<std::string, uint64_t> tokens;
};

/// What a player is beside himself.
struct OtherSelves {
  /// Other players of the same person, whom he may go on as.
  std::set<uint64_t> ids;
  /// The platform's account by which he was let in last; empty if his device did it.
  std::string account;
};

/// Who is let in by a platform's account; 0: nobody has it. Whoever plays already stays himself, and finds
/// the account's others among his selves.
uint64_t PlayerOfAccount(GameServer& server, const std::string& account);
/// From now on it leads to this player.
void LinkAccount(GameServer& server, const std::string& account, uint64_t player);
bool HasAccount(GameServer& server, uint64_t player);
/// By what came with a code; 0: nobody.
uint64_t PlayerOfToken(GameServer& server, const std::string& token);
/// Who plays on the line that asks; 0 if nobody has an account there yet.
uint64_t Playing(GameServer& server);

}  // namespace practice
