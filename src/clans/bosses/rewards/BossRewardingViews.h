#pragma once

#include <optional>

#include "clans/bosses/BossRecords.h"
#include "clans/bosses/teams/BossTeamView.h"
#include "engine/ui/Button.h"

class AbstractRewardsRender;

namespace boss {

using BossReward = Shared<TeamAndRewardsData::BossRewardInfo>;

/// A place for one of a beaten boss's rewards.
class AbstractBossRewardingSlotView : public Component {
 public:
  const BossReward& BossRewardInfo() const { return _bossRewardInfo; }
  /// None leaves it empty.
  virtual void SetBossRewardInfo(const BossReward& value);
  bool Interactable() const { return _interactable; }

  void Awake() override;

 protected:
  virtual void SetInteractable(bool value);
  virtual void HandleClick() = 0;
  void ShowSelected(bool isSelected) { _greenSelectedImage->SetActive(isSelected); }

 private:
  Authored<AbstractRewardsRender> _rewardsRender{"_rewardsRender"};
  /// Lies over the reward, which else explains itself when pressed.
  Authored<ComponentPointerClickHandler> _clickHandler{"_clickHandler"};
  Authored<SceneObject> _greenSelectedImage{"_greenSelectedImage"};
  BossReward _bossRewardInfo;
  bool _interactable = false;
};

/// That of a helper. It can be pressed as long as it is empty and the player may share.
class BossRewardingAssistantSlotView final : public AbstractBossRewardingSlotView {
 public:
  void SetBossRewardInfo(const BossReward& value) override;
  void SetEditable(bool value);
  /// 0: nobody has it.
  uint64_t OwnerId() const { return _ownerId; }
  void SetOwnerId(uint64_t value);
  void SetSelected(bool value) { ShowSelected(value); }

  Event<BossRewardingAssistantSlotView&> ClickEvent;

 private:
  void SetInteractable(bool value) override;
  void HandleClick() override { ClickEvent(*this); }
  void ValidateInteractable();

  Authored<SceneObject> _plusIcon{"_plusIcon"};
  uint64_t _ownerId = 0;
  bool _editable = false;
};

/// One that is still on the captain's side.
class BossRewardingCaptainSlotView final : public AbstractBossRewardingSlotView {
 public:
  /// A helper waits for a reward.
  void SetInteractable(bool value) override;

  Event<BossRewardingCaptainSlotView&> ClickEvent;

 private:
  void HandleClick() override { ClickEvent(*this); }
};

class BossRewardingCaptainView final : public Component {
 public:
  void SetTeamData(const TeamData& value);
  void SetTitle(const std::string& text) { _rewardsContainerTitle->SetText(text); }
  void SetCaptainRewards(const std::vector<BossReward>& rewards);
  const std::vector<Ref<BossRewardingCaptainSlotView>>& CaptainSlots() const { return _captainSlots; }
  void SetSelectionMode(bool value);

  Event<BossRewardingCaptainSlotView&> CaptainRewardClickEvent;

 private:
  void HandleClicked(BossRewardingCaptainSlotView& slot) { CaptainRewardClickEvent(slot); }

  Authored<SceneObject> _rewardingSlotsContainer{"_rewardingSlotsContainer"};
  Authored<Text> _rewardsContainerTitle{"_rewardsContainerTitle"};
  Authored<Text> _nickLabel{"_nickLabel"};
  Authored<BossTeamCaptainView> _captainView{"_captainView"};
  Template<BossRewardingCaptainSlotView> _rewardingSlotTemplate{"_rewardingSlotTemplate"};
  std::vector<Ref<BossRewardingCaptainSlotView>> _captainSlots;
  bool _selectionMode = false;
};

class BossRewardingAssistantsView final : public Component {
 public:
  void SetTeamData(const TeamData& value);
  void SetEditable(bool value);
  /// Each to the helper whose it is.
  void SetAssistantRewards(const std::vector<BossReward>& rewards);
  std::vector<Ref<BossRewardingAssistantSlotView>> AssistantSlots() const { return _assistantSlots.All(); }
  /// None if nobody has it.
  Ref<BossRewardingAssistantSlotView> GetSlotById(uint64_t ownerId) const;
  /// Without an id none is selected.
  void SelectSlot(std::optional<uint64_t> ownerId);
  const Ref<BossRewardingAssistantSlotView>& SelectedSlot() const { return _selectedRewardingAssistantSlot; }

  /// By a press; then there may be none.
  Event<> SelectedAssistantSlotChangedEvent;

  void Awake() override;
  void OnDestroy() override { _selectedRewardingAssistantSlot = nullptr; }

 private:
  void HandleClicked(BossRewardingAssistantSlotView& slot);

  AuthoredList<BossTeamAssistantView> _assistantViews{"_assistantViews"};
  /// Each belongs to the helper of the same place.
  AuthoredList<BossRewardingAssistantSlotView> _assistantSlots{"_assistantSlots"};
  Authored<Text> _totalSkillBonusLabel{"_totalSkillBonusLabel"};
  Authored<SkillIconValue> _totalSkillBonus{"_totalSkillBonus"};
  Ref<BossRewardingAssistantSlotView> _selectedRewardingAssistantSlot;
};

}  // namespace boss
