#include "combat/scene/AbstractCombatView.h"

#include <stdexcept>

GameFieldComponent& AbstractCombatView::GameField() const {
  throw std::logic_error("AbstractCombatView::GameField is still to come");
}
ITurnStatePointer& AbstractCombatView::TurnStatePointer() const {
  throw std::logic_error("AbstractCombatView::TurnStatePointer is still to come");
}
SceneObject& AbstractCombatView::ScreenAnimationContainer() const {
  throw std::logic_error("AbstractCombatView::ScreenAnimationContainer is still to come");
}
CombatEventsToast& AbstractCombatView::EventsToast() const {
  throw std::logic_error("AbstractCombatView::EventsToast is still to come");
}
CombatGameOverView& AbstractCombatView::GameOverView() const {
  throw std::logic_error("AbstractCombatView::GameOverView is still to come");
}
ICombatSpellDisplay& AbstractCombatView::SpellsDisplay() const {
  throw std::logic_error("AbstractCombatView::SpellsDisplay is still to come");
}
Ref<CombatSpellButton> AbstractCombatView::AddSpell(const Ref<CombatSpellData>&) { return {}; }
void AbstractCombatView::ResetSpells() {}
const std::vector<Ref<CombatSpellButton>>& AbstractCombatView::Spells() const {
  throw std::logic_error("AbstractCombatView::Spells is still to come");
}
Ref<CombatSpellButton> AbstractCombatView::GetSpell(const Ref<CombatSpellData>&) const { return {}; }
Ref<ICombatPLayerView> AbstractCombatView::GetPlayer(const Ref<CombatPlayer>&) const { return {}; }
Ref<ICombatAnimationContent> AbstractCombatView::TryGetVFX(const std::vector<Ref<StoneComponent>>&,
                                                           bool) const {
  return {};
}
void AbstractCombatView::SetVFXThemeSkin(const Ref<Sprite>&, const Ref<Sprite>&) {}
void AbstractCombatView::HideHint() {}
void AbstractCombatView::ShowGameOver(const Ref<CombatModel>&, const Ref<GameOverData>&, GameOverShown) {}
ICombatPLayerView& OneOnOneCombatView::LeftPlayerView() const {
  throw std::logic_error("OneOnOneCombatView::LeftPlayerView is still to come");
}
ICombatPLayerView& OneOnOneCombatView::RightPlayerView() const {
  throw std::logic_error("OneOnOneCombatView::RightPlayerView is still to come");
}
ICombatSpellDisplay& OneOnOneCombatView::ElixirDisplay() const {
  throw std::logic_error("OneOnOneCombatView::ElixirDisplay is still to come");
}
::SkillsInfoVisibilityHandler& OneOnOneCombatView::SkillsInfoVisibilityHandler() const {
  throw std::logic_error("OneOnOneCombatView::SkillsInfoVisibilityHandler is still to come");
}
StartCombatBuilder& OneOnOneCombatView::StartupUITweenBuilder() const {
  throw std::logic_error("OneOnOneCombatView::StartupUITweenBuilder is still to come");
}
PlayerChatBubble& OneOnOneCombatView::LeftPlayerChat() const {
  throw std::logic_error("OneOnOneCombatView::LeftPlayerChat is still to come");
}
PlayerChatBubble& OneOnOneCombatView::RightPlayerChat() const {
  throw std::logic_error("OneOnOneCombatView::RightPlayerChat is still to come");
}
Ref<CombatSpellButton> OneOnOneCombatView::AddElixir(const Ref<CombatSpellData>&) { return {}; }
Ref<ICombatPLayerView> OneOnOneCombatView::GetPlayer(const Ref<CombatPlayer>&) const { return {}; }
void OneOnOneCombatView::ShowGameOver(const Ref<CombatModel>&, const Ref<GameOverData>&, GameOverShown) {}
