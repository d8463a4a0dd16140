#pragma once

#include "framework/AbstractViewMediator.h"
#include "framework/time/DelayedCall.h"
#include "items/craft/CraftWindow.h"

class CraftViewMediator final
    : public AbstractCozyViewMediator<CraftModel, CraftEvents, CraftController, CraftWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void Dispose() override;

 private:
  void SetupView(const Ref<CraftWindow>& view) override;
  void ShowTab();
  bool ShowsRecipes() const;

  // Recipes

  void ShowRecipes();
  bool IsWanted(const CraftSchemeData& scheme) const;
  bool IsAffordable(const CraftSchemeData& scheme) const;
  void SelectRecipe(const Ref<CraftRecipeListElementArgs>& recipe);
  void HandleRecipeClicked(Ref<CraftRecipeListElementArgs> recipe) { SelectRecipe(recipe); }
  void ShowRecipe();
  void Craft();
  /// Several at once are for those with a workshop account.
  void ChooseQuantity(uint32_t schemeId);
  void ConfirmStart(uint32_t quantity, uint32_t schemeId);
  void DeleteScheme();
  /// Recipes that the player has and hasn't learnt yet.
  void ShowSchemeChest();

  // Places

  void HandleSlots();
  void SelectSlot(CraftSlotListElement& slot);
  void ShowSlot();
  void FilterSlots();
  /// The player's time with a place has run out since the server told of it.
  void TellExpired();
  void OfferSlot(uint32_t slotId, uint32_t schemeId);
  void RentSlot();
  void SpeedUp();
  void CancelWork();
  void Take();
  void SellAll();
  void AwaitNextChange();
  void Refresh();

  void ShowMastery();
  void TellMaxLevel();

  Ref<CraftRecipeListElementArgs> _selectedArgs;
  uint32_t _selectedSchemeId = 0;
  std::vector<Ref<CraftSlotListElement>> _slots;
  size_t _selectedSlotIndex = 0;
  Ref<BackTime::DelayedCall> _nextChange;
};
