#pragma once

#include <functional>
#include <vector>

#include "framework/app/IGame.h"

namespace protocol::combat {
enum CombatTypes : int;
}
namespace protocol::main {
enum ClientStates : int;
class ProtoGetClientStateAns;
}  // namespace protocol::main

/// How the game takes up what the player was doing when he left. Each feature fills in its state, in its own
/// source:
///
///     const bool IS_KNOWN = ClientStateHandlers::Add(PORTAL_COMBAT, 1, [](auto& game, auto& params) {
///       RunOrLeave(Make<PortalCombat>(game, Make<BackTime>(params[0] / 1000.0f)));
///     });
///
/// It isn't called with fewer parameters than it names. One for a fight finds that no other is left, but for
/// a cup's round that waits unseen: if this is that round, it leaves that one first.
class ClientStateHandlers {
 public:
  using Params = std::vector<uint64_t>;
  using Handler = std::function<void(const Ref<IGame>&, const Params&)>;

  static bool Add(protocol::main::ClientStates state, size_t paramCount, Handler handler);
  /// For the state `COMBAT`, whose second parameter tells the kind of fight; the first is the countdown in
  /// milliseconds.
  static bool AddFight(protocol::combat::CombatTypes kind, Handler handler);

  /// A state that nobody knows is logged.
  static void Handle(const Ref<IGame>& game, const protocol::main::ProtoGetClientStateAns& state);
};
