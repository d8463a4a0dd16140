#include "combat/field/GameFieldComponent.h"

#include <stdexcept>

#include "protocol/ModCombat.pb.h"

void StoneSkinProvider::SetAtlas(Ref<SpriteAtlas>) {}
void StoneSkinProvider::AddColor(protocol::combat::StonesTypes, Color) {}
int32_t StoneComponent::Col() const { return {}; }
int32_t StoneComponent::Row() const { return {}; }
protocol::combat::StonesTypes StoneComponent::StoneType() const { return {}; }
void GameFieldComponent::InitField(const GameFieldGamesData&, const Ref<UserSettings>&, float) {}
StoneSkinProvider& GameFieldComponent::StoneSkin() const {
  throw std::logic_error("GameFieldComponent::StoneSkin is still to come");
}
::SpellFieldFigure& GameFieldComponent::SpellFieldFigure() const {
  throw std::logic_error("GameFieldComponent::SpellFieldFigure is still to come");
}
uint32_t GameFieldComponent::ColNum() const { return {}; }
uint32_t GameFieldComponent::RowNum() const { return {}; }
Ref<StoneComponent> GameFieldComponent::TryGetStoneComponentByCoords(int32_t, int32_t) const { return {}; }
void GameFieldComponent::ShowAddStones(const Cells&, float) {}
void GameFieldComponent::ShowAddStonesFromCenter(const Cells&, float) {}
Task<> GameFieldComponent::ShowDestroyStones(std::vector<Ref<StoneComponent>>, float, float) { co_return; }
void GameFieldComponent::ShowSwapStones(int32_t, int32_t, int32_t, int32_t, float) {}
void GameFieldComponent::ShowClearFieldToCenter(float) {}
void GameFieldComponent::ShowEndAnimation(const GameOverData&) {}
void GameFieldComponent::HideHint() {}
bool GameFieldComponent::IsInteractive() const { return {}; }
void GameFieldComponent::SetIsInteractive(bool) {}
void GameFieldComponent::StopHandlePlayerInput() {}
void GameFieldComponent::SetFieldBlackoutVisible(bool) {}
void GameFieldComponent::SetEnableFollowFieldEffectFigureOnPointer(bool) {}
