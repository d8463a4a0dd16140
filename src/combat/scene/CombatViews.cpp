#include "combat/scene/CombatViews.h"

#include <stdexcept>

void CombatEventsToast::SetText(std::string) {}
void CombatEventsToast::Show() {}
void CombatEventsToast::Hide() {}
void CombatEventsToast::Play() {}
float CombatEventsToast::Duration() const { return {}; }
void PlayerChatBubble::AddText(std::string) {}
void PlayerChatBubble::Stop() {}
void StartCombatBuilder::Play() {}
void StartCombatBuilder::Rollback() {}
void CombatWaitingWindowComponent::SetTitle(std::string) {}
void CombatWaitingWindowComponent::SetDescription(std::string) {}
void CombatWaitingWindowComponent::HideWaitingWindow() {}
void CombatWaitingWindowComponent::OnShow(CombatWaitingWindowArgs&) {}
void CombatWaitingWindowComponent::OnClose() {}
void CombatGameOverView::Show(CombatGameOverViewArgs) {}
void CombatGameOverView::Hide() {}
const CombatGameOverViewArgs& CombatGameOverView::Args() const {
  throw std::logic_error("CombatGameOverView::Args is still to come");
}
IndexButtonBasic& CombatGameOverView::ChestButton() const {
  throw std::logic_error("CombatGameOverView::ChestButton is still to come");
}
