#pragma once

#include "engine/ui/Text.h"
#include "ui/assets/GameAssetView.h"

class Button;
class SkillsInfoView;
class UserData;
class UserNickCultLevelExpView;

/// A player whom one can go on as, as he looks, with a button for it and one that tells what he can do.
class AccountLinkerUserView final : public Component {
 public:
  const Ref<UserData>& User() const { return _user; }
  void SetUser(Ref<UserData> user);
  void SetInteractable(bool isInteractable);

  Event<const Ref<UserData>&> OnSelectEvent;

  void Start() override;

 private:
  void HandleSelect() { OnSelectEvent(_user); }
  void SwitchSkills();

  Authored<Text> _nickField{"_nickField", Field::MAY_MISS};
  Authored<Text> _selectTitle{"_selectTitle", Field::MAY_MISS};
  Authored<UserNickCultLevelExpView> _levelView{"_levelView"};
  Authored<GameAssetViewRawImage> _aprView{"_aprView"};
  Authored<Button> _selectButton{"_selectButton", Field::MAY_MISS};
  Authored<Button> _faqButton{"_faqButton", Field::MAY_MISS};
  Authored<SkillsInfoView> _skillsView{"_skillsView", Field::MAY_MISS};
  /// Behind the skills.
  Authored<SceneObject> _skillsPanel{"_skillsPanel", Field::MAY_MISS};
  Ref<UserData> _user;
};
