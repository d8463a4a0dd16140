#pragma once

#include "engine/scene/Authored.h"
#include "engine/Task.h"

class ICombat;
class Motions;

/// Clouds that hide how the scene of a fight takes the place of others, and how these come back. Windows stay
/// above them.
class FightCover final : public Component {
 public:
  /// The clouds close, and scenes that are asked for from now on wait for that. They part by themselves when
  /// those are there, and `fight` was joined or left. `isAtOnce`: a window has hidden the scene so far, so
  /// that nobody sees them come.
  static void Close(const Ref<ICombat>& fight, bool isAtOnce = false);
  /// Calls when the clouds begin to part; at once if there are none.
  static void WhenParting(const Callback<void()>& call);
  /// Calls when nothing hides the scene any more, and it has built itself up.
  static void WhenParted(const Callback<void()>& call);

 private:
  enum class State : uint8_t { PARTING, CLOSING, CLOSED };

  Task<> CoverAndPart();

  Authored<Motions> _clouds{"_clouds"};
  /// Keeps the player from pressing what he doesn't see.
  Authored<SceneObject> _lid{"_lid"};
  Ref<ICombat> _fight;
  State _state = State::PARTING;
  bool _isAtOnce = false;
  Event<> _partingEvent;
  Event<> _partedEvent;
};
