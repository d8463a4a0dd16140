#pragma once

#include "engine/scene/AuthoredRecords.h"
#include "engine/scene/Templates.h"
#include "engine/Task.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

class GameFieldComponent;
namespace protocol::combat {
enum StonesTypes : int;
}

/// One kind of stone with what it is worth.
class StoneValuesWidgetRowView final : public Component {
 public:
  Image& StoneImg() const { return *_stoneImg; }
  Image& SkillImg() const { return *_skillImg; }
  Text& ValueField() const { return *_valueField; }

 private:
  Authored<Image> _stoneImg{"_stoneImg"};
  Authored<Image> _skillImg{"_skillImg"};
  Authored<Text> _valueField{"_valueField"};
};

/// Tells what a burst stone gives to its side or takes from the other one.
class StoneValuesWidgetView final : public Component {
 public:
  void Start() override;

 private:
  struct StoneSkillSpriteConfig {
    Authored<protocol::combat::StonesTypes> StonesType{"_stonesType"};
    Authored<Ref<Sprite>> SkillSprite{"_skillSprite"};
    /// Its place among a fighter's skills.
    Authored<int> Skillndex{"_skillndex"};
  };

  Task<> ShowRows();

  Template<StoneValuesWidgetRowView> _rowTemplate{"_rowTemplate"};
  Authored<SceneObject> _owner{"_owner"};
  /// It stands elsewhere in the scene.
  Authored<GameFieldComponent> _gameField{"_gameField", Field::MAY_MISS};
  AuthoredRecords<StoneSkillSpriteConfig> _stoneSkillSpriteConfigs{"_stoneSkillSpriteConfigs"};
};
