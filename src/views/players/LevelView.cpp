/*
 * Shows a player's level with a bar of experience, and in a separate view the picture of a rank.
 * The bar may be missing from a template; its setters then draw nothing.
 */
#include "views/players/LevelView.h"

COMPONENT(LevelView);
COMPONENT(RankView);

void LevelView::SetValue(uint32_t level) {
  _valueField->GetObject().SetActive(level != 0);
  if (level != 0) {
    _valueField->SetText(std::to_string(level));
  }
}

void LevelView::SetExperienceProgress(float progress) {
  if (_expIndicator) {
    _expIndicator->SetFillAmount(progress);
  }
}

void LevelView::SetIsPremiumExp(bool isPremium) {
  // The sprite is touched only when the flag changes, so a first call with false leaves the one
  // from the template.
  if (std::exchange(_isPremiumExp, isPremium) != isPremium && _expIndicator) {
    _expIndicator->SetSprite(isPremium ? _premiumExp : _defaultExp);
  }
}

void RankView::SetRank(uint32_t rank) {
  for (size_t i = 0; i < _rankImages.Count(); ++i) {
    // A rank that no record names hides all the pictures.
    _rankImages[i].Image->SetActive(static_cast<uint32_t>(*_rankImages[i].Rank) == rank);
  }
}
