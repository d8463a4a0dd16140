#pragma once

#include "combat/panels/CombatUserBalance.h"
#include "data/tables/Row.h"
#include "engine/ui/Button.h"
#include "views/rows/TitleIconValueBackground.h"

class CombatPlayer;

/// A skill of a fighter.
class CombatSkillItemRenderer final : public TitleIconValueBackground {
 public:
  /// The second one is a percentage; none if it isn't a number.
  void SetValues(int64_t absoluteValue, double relativeValue);
  /// Behind the absolute one.
  void SetRelativeValue(double relativeValue);
};

/// What a fighter can do beside health and mana, and what he can pay. Of a legendary opponent it tells
/// nothing.
class SkillsInfo final : public Component {
 public:
  void UpdateInfo();
  void UpdateBalance();
  /// True if the skills are hidden.
  bool TryShowLegendStub();
  Button& CloseButton() const { return *_closeButton; }

  void OnEnable() override;
  void OnDestroy() override;

  /// Given by the fighter's plate.
  Dicts Dictionaries;
  Ref<CombatPlayer> Player;

 private:
  Authored<SceneObject> _content{"_content"};
  Template<CombatSkillItemRenderer> _skillTemplate{"_skillTemplate"};
  Authored<CombatUserBalance> _balance{"_balance", Field::MAY_MISS};
  Authored<Button> _closeButton{"_closeButton"};
  Authored<SceneObject> _legendaryUserStub{"_legendaryUserStub"};
  std::vector<Ref<CombatSkillItemRenderer>> _currentItems;
};
