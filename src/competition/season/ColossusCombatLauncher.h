#pragma once

#include "engine/Shared.h"
#include "engine/Subscriptions.h"
#include "session/season/WorldAxisModel.h"

class BackTime;
class IGame;
class PartyCombatService;
namespace protocol::combat {
class ProtoJumpToCombatEvt;
}

/// Begins the fights for colossi: those that the player asks for, and those to which the server calls him.
class ColossusCombatLauncher final : public IColossusCombatLauncher {
 public:
  using Colossus = Row<protocol::dic::ColossusDic>;

  explicit ColossusCombatLauncher(Ref<IGame> game);
  ~ColossusCombatLauncher() override;
  void Dispose() override;

  bool TryRun(const Colossus& colossus) override;
  /// One that the server runs already.
  bool Resume(Ref<BackTime> await, const Colossus& colossus);
  /// A fight for a colossus has been left: the server may have called to the next one meanwhile.
  void NotifyAboutStop();

 private:
  using Jump = protocol::combat::ProtoJumpToCombatEvt;

  void OnMade() override;
  void HandleJumpToCombat(const Shared<Jump>& jump);
  void ForgetJump() { _jump = nullptr; }
  bool RunNew(const Colossus& colossus);

  Ref<IGame> _game;
  const Ref<PartyCombatService> _service;
  Subscriptions _subscriptions;
  /// Could not be followed at once.
  Shared<Jump> _jump;
};
