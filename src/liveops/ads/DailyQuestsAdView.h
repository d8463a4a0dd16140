#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Button;
namespace quests {
class IQuest;
}

/// Offers the film that finishes a quest, until the quest is done.
class DailyQuestsAdView final : public Component {
 public:
  /// The first quest of this kind counts; for all others, and where no films are offered, it does nothing.
  void Init(const Ref<quests::IQuest>& quest);

  Button& WatchButton() const { return *_watchButton; }
  /// Seen while there is no film.
  SceneObject& LoadingGroup() const { return *_loadingGroup; }

  void OnDestroy() override;

 private:
  Authored<Button> _watchButton{"_watchButton"};
  Authored<SceneObject> _loadingGroup{"_loadingGroup"};
  Ref<Object> _mediator;
};
