#pragma once

#include <vector>

#include "engine/Shared.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class IGame;
namespace protocol::tutorial {
class ProtoGetTutorialUserInfoAns;
}
namespace protocol::world {
class ProtoGetUserIsleInfoAns;
}

/// A stranger's first session: who he is meanwhile, and whom he meets.
class TutorialModel final : public AbstractModel {
 public:
  /// The hand's row in the static data.
  static constexpr uint32_t PointerId = 3;

  explicit TutorialModel(Ref<IGame> game) : AbstractModel({}), Game(std::move(game)) {}
  ~TutorialModel() override;
  void Dispose() override;

  using AbstractModel::SetUser;
  /// The script: the codes of its steps.
  static std::vector<int32_t> GetActionsSequence();
  /// Somebody to play, and somebody to fight. Else there is nothing to tell, and he registers at once.
  bool HasStory() const;

  Ref<IGame> Game;
  // What the server has told; none if it has refused the session.
  Shared<protocol::tutorial::ProtoGetTutorialUserInfoAns> UserAns;
  Shared<protocol::world::ProtoGetUserIsleInfoAns> IsleAns;
};

class TutorialEvents final : public AbstractMVCEvents {
 public:
  /// The fight is to be seen now.
  Event<> RequestPrepareCombatViewEvent;
  /// The stones are there, and need to be explained.
  Event<> RequestPrepareGuideViewEvent;
  /// The player has won, and seen it.
  Event<> CombatCompleteEvent;
};
