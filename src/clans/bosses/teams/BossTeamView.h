#pragma once

#include "clans/bosses/BossInfo.h"
#include "clans/bosses/SkillIconValue.h"
#include "clans/bosses/teams/TeamData.h"
#include "engine/ui/Text.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/LevelCounter.h"
#include "ui/progress/BacktimeView.h"

namespace boss {

/// A captain's face. A press opens his menu.
class BossTeamCaptainView final : public Component {
 public:
  const Ref<TeamCaptainData>& CaptainData() const { return _captainData; }
  void SetCaptainData(const Ref<TeamCaptainData>& value);

  void Awake() override;

 private:
  void HandleClicked(PointerData& data);

  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<LevelCounter> _levelCounter{"_levelCounter", Field::MAY_MISS};
  Authored<ComponentPointerClickHandler> _clickHandler{"_clickHandler"};
  Ref<TeamCaptainData> _captainData;
};

/// A helper's place in a team, or a free one.
class BossTeamAssistantView final : public Component {
 public:
  const Ref<TeamAssistantData>& AssistantData() const { return _assistantData; }
  /// None: the place is free.
  void SetAssistantData(const Ref<TeamAssistantData>& value);

  /// Of a free place; where the template disables the menu, of each. With nobody for a free one.
  Event<Ref<TeamAssistantData>> ClickEvent;

  void Awake() override;

 private:
  void ShowBonuses();
  void HandleClicked(PointerData& data);

  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<LevelCounter> _levelCounter{"_levelCounter", Field::MAY_MISS};
  Authored<ComponentPointerClickHandler> _clickHandler{"_clickHandler"};
  Authored<SkillIconValue> _skillBonusView{"_skillBonusView"};
  Authored<SimpleIconValue> _cultBonusView{"_cultBonusView"};
  /// He was asked, and hasn't answered yet.
  Authored<SceneObject> _timeIcon{"_timeIcon"};
  Authored<SceneObject> _backtimeGroup{"_backtimeGroup"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  // One of the two is seen.
  Authored<SceneObject> _takenPlace{"_takenPlace"};
  Authored<SceneObject> _freePlace{"_freePlace", Field::MAY_MISS};
  Authored<bool> _disableContextMenu{"_disableContextMenu", false};
  Ref<TeamAssistantData> _assistantData;
};

/// A captain's team, and what it is worth against this boss.
class BossTeamView final : public Component {
 public:
  const Ref<TeamData>& TeamInfoData() const { return _teamInfoData; }
  /// To be set again when the team has changed. None leaves the captain alone.
  void SetTeamInfoData(const Ref<TeamData>& value);
  /// Tells which cult is strongest here.
  void SetBossInfo(const BossInfo& value);

  Event<Ref<TeamAssistantData>> AssistantClickedEvent;

  void Awake() override;

 private:
  void ShowAssistants(const std::vector<Ref<TeamAssistantData>>& assistants);
  void ShowTitle();
  void HandleAssistantClicked(Ref<TeamAssistantData> assistant) { AssistantClickedEvent(assistant); }

  AuthoredList<BossTeamAssistantView> _assistantViews{"_assistantViews"};
  Authored<BossTeamCaptainView> _captainView{"_captainView"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<SceneObject> _backtimeGroup{"_backtimeGroup"};
  Authored<Text> _totalSkillBonusLabel{"_totalSkillBonusLabel"};
  Authored<SkillIconValue> _totalSkillBonus{"_totalSkillBonus"};
  Authored<Text> _title{"_title"};
  Authored<Text> _dominateCultTitle{"_dominateCultTitle"};
  Authored<GameRawImage> _dominateCultIcon{"_dominateCultIcon"};
  Authored<SceneObject> _dominateCultContainer{"_dominateCultContainer"};
  Ref<TeamData> _teamInfoData;
};

}  // namespace boss
