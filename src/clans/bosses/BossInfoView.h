#pragma once

#include "clans/bosses/fight/BossAttackOptionView.h"
#include "engine/motion/Tween.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/Links.h"
#include "ui/lists/TitleWithLevel.h"
#include "ui/progress/BacktimeView.h"
#include "ui/progress/ProgressBar.h"
#include "views/info/InfoBoxes.h"

namespace boss {

class BossInstanceModel;

/// What a boss can do, and whom he fears.
class BossSkillInfoView final : public SkillsInfoView {
 public:
  void SetDescription(const std::string& text) { _descLabel->SetText(text); }
  void SetDominateCultDescription(const std::string& text) { _dominateCultLabel->SetText(text); }

 private:
  Authored<Text> _descLabel{"_descLabel"};
  Authored<Text> _dominateCultLabel{"_dominateCultLabel"};
};

/// A boss as his window shows him.
class BossInfoView final : public Component {
 public:
  /// All but the ways to attack him.
  void Show(const BossInstanceModel& model);
  void ShowHealth(const BossInstanceModel& model);

  /// A block for each.
  void SetAttackOptions(const std::vector<Ref<BossAttackOption>>& options);
  /// Only a living one can be attacked.
  void ShowAttackable(const BossInstanceModel& model);
  /// In the order of the options.
  const std::vector<Ref<BossAttackOptionView>>& AttackOptionViews() const { return _attackOptionViews; }

  Event<const Ref<BossAttackOption>&, const Ref<BossAttackOptionVariant>&> AttackButtonClickEvent;

  void Awake() override;

 private:
  void ShowDominateCult(const Row<protocol::dic::CultDic>& cult);
  void SwitchSkills() { _skillsInfoView->SwitchVisible(); }
  void HandleAttack(const Ref<BossAttackOption>& option, const Ref<BossAttackOptionVariant>& variant) {
    AttackButtonClickEvent(option, variant);
  }

  Authored<TitleWithLevel> _titleWithLevel{"_titleWithLevel"};
  Authored<ProgressBar> _progressBar{"_progressBar"};
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  /// Opens and closes the box with his skills.
  Authored<Button> _infoButton{"_infoButton"};
  Authored<BossSkillInfoView> _skillsInfoView{"_skillsInfoView"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<GameRawImage> _dominateCultIcon{"_dominateCultIcon"};
  Authored<Text> _healthLabel{"_healthLabel"};
  Authored<WikiUriRouter> _wiki{"_wiki"};
  Authored<SceneObject> _attackOptionContainer{"_attackOptionContainer", Field::MAY_MISS};
  Template<BossAttackOptionView> _attackOptionTemplate{"_attackOptionTemplate", Field::MAY_MISS};
  std::vector<Ref<BossAttackOptionView>> _attackOptionViews;
  uint64_t _shownHealth = 0;
  Tween _hit;
};

}  // namespace boss
