#pragma once

#include "data/skills/Skills.h"
#include "data/tables/Row.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Authored.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

/// How a value stands beside the other one's: the positions in all lists of looks and marks below.
enum class ComparedMark { LESS, EQUAL, GREATER };

/// One skill of two players.
class SkillCompareRow final : public Component {
 public:
  void Init(const std::string& iconAssetId, const std::string& title, int64_t leftValue, int64_t rightValue);
  /// Every second row has a ground.
  void SetIndex(int32_t index);

 private:
  void ShowSide(Image& status, Text& text, int64_t value, int64_t other);

  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _title{"_title"};
  Authored<Text> _leftValue{"_leftValue"};
  Authored<Text> _rightValue{"_rightValue"};
  Authored<Image> _leftStatus{"_leftStatus"};
  Authored<Image> _rightStatus{"_rightStatus"};
  Authored<std::vector<Ref<Sprite>>> _marks{"_marks"};
  Authored<std::vector<Color>> _colors{"_colors"};
  Authored<std::string> _lighBg{"_lighBg"};
};

/// Two bars that share their place by the players' strength.
class SkillsComparerPowerBars final : public Component {
 public:
  void Init(float leftValue, float rightValue);

 private:
  void ShowSide(SceneObject& bar, Image& icon, float value, float other);

  Authored<SceneObject> _leftBar{"_leftBar"};
  Authored<SceneObject> _rightBar{"_rightBar"};
  Authored<Image> _leftIcon{"_leftIcon"};
  Authored<Image> _rightIcon{"_rightIcon"};
  /// Who is stronger, in words.
  Authored<Text> _verdict{"_verdict"};
  Authored<std::vector<Ref<Sprite>>> _marks{"_marks"};
  /// Looks of the bars.
  Authored<std::vector<std::string>> _looks{"_looks"};
  Authored<std::vector<std::string>> _verdicts{"_verdicts"};
  Authored<float> _minBarSize{"_minBarSize"};
  Authored<float> _maxBarSize{"_maxBarSize"};
};

/// The player's skills beside another one's.
class SkillsComparer final : public Component {
 public:
  void Init(const SkillCollection& leftSkills, const SkillCollection& rightSkills, const Dicts& dicts);

 private:
  Template<SkillCompareRow> _rowTemplate{"_rowTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<SkillsComparerPowerBars> _powerBars{"_powerBars"};
};
