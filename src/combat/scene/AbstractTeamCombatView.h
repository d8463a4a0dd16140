#pragma once

#include "combat/scene/AbstractCombatView.h"

/// The scene of a fight of many, who come and go while it runs. The mode makes their panels.
template <class TeamPlayer>
class AbstractTeamCombatView : public AbstractCombatView {
 public:
  virtual Ref<ICombatPLayerView> AddPlayer(const Ref<TeamPlayer>& player) { return CreatePlayerView(player); }
  virtual void RemovePlayer(const Ref<TeamPlayer>&) {}

  const AuthoredList<SceneObject>& HideInstantElements() const { return _hideInstantElements; }
  const AuthoredList<SceneObject>& DestroyInstantElements() const { return _destroyInstantElements; }

 protected:
  /// Stands on the side of the player.
  virtual Ref<ICombatPLayerView> CreatePlayerView(const Ref<TeamPlayer>& player) = 0;

  /// For the mode's own use.
  std::vector<Ref<ICombatPLayerView>> _players;

 private:
  AuthoredList<SceneObject> _hideInstantElements{"_hideInstantElements"};
  AuthoredList<SceneObject> _destroyInstantElements{"_destroyInstantElements"};
};
