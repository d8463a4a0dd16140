/*
 * Shows the rewards of a beaten boss in slots, on the captain's side and on the assistants' side,
 * and passes presses on as events. The captain's slots are made from a template for every new
 * list, while the assistants' slots stay and are tied to a user id. SetTeamData therefore has to
 * run before SetAssistantRewards, which looks slots up by that id. The two views don't know each
 * other: whoever listens to SelectedAssistantSlotChangedEvent must pass the selection on through
 * SetSelectionMode.
 */
#include "clans/bosses/rewards/BossRewardingViews.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/Collections.h"
#include "framework/Debug.h"
#include "protocol/ModBoss.pb.h"
#include "views/rewards/AbstractRewardsRender.h"

COMPONENT(boss::BossRewardingAssistantSlotView);
COMPONENT(boss::BossRewardingCaptainSlotView);
COMPONENT(boss::BossRewardingCaptainView);
COMPONENT(boss::BossRewardingAssistantsView);

namespace boss {

// A place

void AbstractBossRewardingSlotView::Awake() {
  Listen(_clickHandler, &ComponentPointerClickHandler::OnClickEvent,
         {this, &AbstractBossRewardingSlotView::HandleClick});
}

void AbstractBossRewardingSlotView::SetBossRewardInfo(const BossReward& value) {
  _bossRewardInfo = value;
  _rewardsRender->SetRewards(value ? std::vector{RewardInfoExt::ToRewardData(value->reward())}
                                   : std::vector<RewardData>());
  _rewardsRender->Render();
}

void AbstractBossRewardingSlotView::SetInteractable(bool value) {
  _interactable = value;
  _clickHandler->GetObject().SetActive(value);
}

void BossRewardingAssistantSlotView::SetBossRewardInfo(const BossReward& value) {
  AbstractBossRewardingSlotView::SetBossRewardInfo(value);
  // Runs after the base has stored the reward, because the check reads BossRewardInfo().
  ValidateInteractable();
}

void BossRewardingAssistantSlotView::SetEditable(bool value) {
  _editable = value;
  ValidateInteractable();
}

void BossRewardingAssistantSlotView::SetOwnerId(uint64_t value) {
  _ownerId = value;
  ValidateInteractable();
}

// Called by each of the three setters, so they may come in any order. An owned, editable, empty
// slot can be pressed; once a reward lands in it, the press and the plus icon go away.
void BossRewardingAssistantSlotView::ValidateInteractable() {
  SetInteractable(_editable && !BossRewardInfo() && _ownerId != 0);
}

void BossRewardingAssistantSlotView::SetInteractable(bool value) {
  AbstractBossRewardingSlotView::SetInteractable(value);
  _plusIcon->SetActive(value);
}

void BossRewardingCaptainSlotView::SetInteractable(bool value) {
  AbstractBossRewardingSlotView::SetInteractable(value);
  ShowSelected(value && BossRewardInfo());
}

// The captain's side

void BossRewardingCaptainView::SetTeamData(const TeamData& value) {
  _captainView->SetCaptainData(value.Captain());
  // The nick is the player's own text, so markup in it must not take effect in the label.
  _nickLabel->SetText(EscapeMarkup(value.Captain()->UserData()->Nick()));
}

void BossRewardingCaptainView::SetCaptainRewards(const std::vector<BossReward>& rewards) {
  // The list is emptied before the loop, so the member never holds slots that are being destroyed.
  for (const auto& slot : std::exchange(_captainSlots, {})) {
    slot->GetObject().Destroy();
  }
  for (const auto& reward : rewards) {
    const auto slot = _rewardingSlotTemplate.Make(_rewardingSlotsContainer.Get());
    slot->ClickEvent += {this, &BossRewardingCaptainView::HandleClicked};
    slot->SetBossRewardInfo(reward);
    _captainSlots.push_back(slot);
  }
  // New slots start out not interactable; this gives them the mode that is already on.
  SetSelectionMode(_selectionMode);
}

void BossRewardingCaptainView::SetSelectionMode(bool value) {
  _selectionMode = value;
  for (const auto& slot : _captainSlots) {
    slot->SetInteractable(value);
  }
}

// The helpers' side

void BossRewardingAssistantsView::Awake() {
  for (const auto& slot : AssistantSlots()) {
    Listen(slot, &BossRewardingAssistantSlotView::ClickEvent,
           {this, &BossRewardingAssistantsView::HandleClicked});
  }
}

void BossRewardingAssistantsView::SetTeamData(const TeamData& value) {
  const auto& assistants = value.Assistants();
  if (assistants.size() > _assistantViews.Count()) {
    Debug::LogError(
        "BossRewardingView: @TeamInfoData len of mercenaries array is greater then num of visual items");
  }
  // Runs over the views, not the assistants: with 3 views and 2 assistants the third slot gets
  // owner 0 and can't be pressed, and with 4 assistants the last is left out. There must be at
  // least as many slots as views.
  for (size_t i = 0; i < _assistantViews.Count(); ++i) {
    const auto assistant = ValueAt(assistants, static_cast<int64_t>(i));
    _assistantViews[i]->SetAssistantData(assistant);
    _assistantSlots[i]->SetOwnerId(assistant ? assistant->UserId() : 0);
  }
  _totalSkillBonus->ShowTotal(value.TotalSkillBonus(), *_totalSkillBonusLabel);
}

void BossRewardingAssistantsView::SetEditable(bool value) {
  for (const auto& slot : AssistantSlots()) {
    slot->SetEditable(value);
  }
}

Ref<BossRewardingAssistantSlotView> BossRewardingAssistantsView::GetSlotById(uint64_t ownerId) const {
  const auto slots = AssistantSlots();
  const auto found = std::ranges::find(slots, ownerId, [](const auto& slot) { return slot->OwnerId(); });
  return found == slots.end() ? Ref<BossRewardingAssistantSlotView>() : *found;
}

void BossRewardingAssistantsView::SetAssistantRewards(const std::vector<BossReward>& rewards) {
  // Emptied first, so that no reward of an earlier list remains. A reward whose user has no slot
  // is skipped below.
  for (const auto& slot : AssistantSlots()) {
    slot->SetBossRewardInfo({});
  }
  for (const auto& reward : rewards) {
    if (const auto slot = GetSlotById(reward->user_id())) {
      slot->SetBossRewardInfo(reward);
    }
  }
}

// Raises no event, so a caller from code has to bring the captain's side in line itself.
void BossRewardingAssistantsView::SelectSlot(std::optional<uint64_t> ownerId) {
  _selectedRewardingAssistantSlot = nullptr;
  for (const auto& slot : AssistantSlots()) {
    const bool isSelected = ownerId && slot->OwnerId() == *ownerId;
    slot->SetSelected(isSelected);
    if (isSelected) {
      _selectedRewardingAssistantSlot = slot;
    }
  }
}

void BossRewardingAssistantsView::HandleClicked(BossRewardingAssistantSlotView& slot) {
  // A press on the selected slot deselects it. The event follows the change, so listeners read the
  // new SelectedSlot().
  SelectSlot(_selectedRewardingAssistantSlot.Get() == &slot ? std::optional<uint64_t>() : slot.OwnerId());
  SelectedAssistantSlotChangedEvent();
}

}  // namespace boss
