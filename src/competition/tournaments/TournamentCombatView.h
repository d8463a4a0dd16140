#pragma once

#include "combat/scene/AbstractCombatView.h"

/// A gladiators' fight, with what a viewer has in place of the controls.
class TournamentCombatView final : public OneOnOneCombatView {
 public:
  SceneObject& Blocker() const { return *_blocker; }
  Button& CloseButton() const { return *_closeButton; }
  /// Whose turn it can be.
  void SetTurnNames(const std::string& own, const std::string& other);

 private:
  Authored<SceneObject> _blocker{"_blocker"};
  Authored<Button> _closeButton{"_closeButton"};
  AuthoredList<Text> _ownTurnNames{"_ownTurnNames"};
  AuthoredList<Text> _otherTurnNames{"_otherTurnNames"};
};
