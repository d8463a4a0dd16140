#pragma once

#include "engine/scene/Authored.h"

class SkillsInfo;

/// Opens and closes all panels with skills together.
class SkillsInfoVisibilityHandler final : public Component {
 public:
  void OpenAll();
  void CloseAll();
  /// Without an event.
  void SetVisible(bool isVisible);

  Event<bool> SkillVisibleChangedEvent;

  void Awake() override;

 private:
  AuthoredList<SkillsInfo> _skillsInfo{"_skillsInfo"};
};
