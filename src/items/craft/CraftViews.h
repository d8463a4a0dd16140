#pragma once

#include "session/craft/CraftModel.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/states/ComponentWithStates.h"

class ArtifactData;
class ArtikulView;
class BacktimeViewUi;
class RequirementsView;
class RewardStorageScrollView;
class Text;
class WorkView;

class CraftRecipeListElement;

class CraftRecipeListElementArgs final : public SelectableListElementArgs<CraftRecipeListElement> {
 public:
  Ref<CraftSchemeData> CraftData;
};

class CraftRecipeListElement final : public SelectableListElement<CraftRecipeListElementArgs> {
  void ApplyArgs() override;

  Authored<Text> _title{"_title"};
  Authored<ArtikulView> _artikulView{"_artikulView"};
};

class CraftRecipesScrollView final : public ScrollGenericBase<RowViewsHolder<CraftRecipeListElement>> {};

/// A place where things are made.
class CraftSlotListElement final : public Component {
 public:
  enum class State { INACTIVE, EMPTY, FILLED };

  /// `info` is empty for a closed place, `scheme` for one where nothing is made.
  void Show(const CraftModel& model, const CraftModel::SlotRow& row);
  void Select(bool isSelected) { _selectedImage->SetActive(isSelected); }

  const CraftModel::SlotRow& Dic() const { return _dic; }
  /// Empty for a closed place.
  const CraftModel::SlotInfo& SlotInfo() const { return _slotInfo; }
  /// What is made there, or waits to be taken; else empty.
  const Ref<CraftModel::CraftSchemeInfo>& SchemeInfo() const { return _schemeInfo; }
  State CurrentState() const;
  /// Only an account opens it.
  bool ManufactureSlot() const { return _manufactureSlot; }

  Event<CraftSlotListElement&> SelectedEvent;

  void Awake() override;

 private:
  void HandleClicked() { SelectedEvent(*this); }

  Authored<Button> _button{"_button"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<ArtikulView> _artikulView{"_artikulView"};
  Authored<SceneObject> _closed{"_closed"};
  Authored<SceneObject> _free{"_free"};
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  Authored<BacktimeViewUi> _timer{"_timer"};
  CraftModel::SlotRow _dic;
  CraftModel::SlotInfo _slotInfo;
  Ref<CraftModel::CraftSchemeInfo> _schemeInfo;
  bool _manufactureSlot = false;
};

enum class CraftInfoBoxState {
  UNKNOWN_STATE,
  EMPTY_SLOT_INFO,
  INACTIVE_SLOT_INFO,
  CRAFT_SLOT_INFO,
  RECIPE_INFO,
  CRAFT_COMPLETED,
};

/// All about the chosen recipe or place, and what can be done with it.
class CraftInfoBox final : public ComponentWithStates<CraftInfoBoxState> {
 public:
  void UpdateInfo(const Ref<UserData>& user, const CraftSchemeData& scheme, bool hasMaterials,
                  bool isAffordable);
  /// `goods` wait to be taken.
  void UpdateInfo(const CraftModel& model, const CraftSlotListElement& slot,
                  std::vector<Ref<ArtifactData>> goods);

  Button& CraftButton() const { return *_craftButton; }
  Button& DeleteButton() const { return *_deleteButton; }
  Button& TakeButton() const { return *_takeButton; }
  Button& SellAllButton() const { return *_sellAllButton; }
  ButtonWithCost& RentButton() const { return *_rentButton; }
  WorkView& Work() const { return *_work; }

 private:
  void ShowItem(const CraftModel::CraftSchemeInfo& scheme, uint32_t quantity, uint64_t duration,
                uint64_t experience);
  void ShowPlace(const CraftSlotListElement& slot);
  /// Seconds until the place closes; 0 if it stays open, or is closed.
  void ShowRentLeft(float seconds);

  Authored<ArtikulView> _artikulView{"_artikulView"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _duration{"_duration"};
  Authored<Text> _experience{"_experience"};
  Authored<RequirementsView> _requirements{"_requirements"};
  Authored<Text> _enough{"_enough"};
  Authored<Text> _short{"_short"};
  Authored<Button> _craftButton{"_craftButton"};
  Authored<Button> _deleteButton{"_deleteButton"};
  Authored<WorkView> _work{"_work"};
  Authored<RewardStorageScrollView> _goods{"_goods"};
  Authored<Button> _takeButton{"_takeButton"};
  Authored<Button> _sellAllButton{"_sellAllButton"};
  Authored<Text> _placeTitle{"_placeTitle"};
  Authored<Text> _placeDescription{"_placeDescription"};
  Authored<ButtonWithCost> _rentButton{"_rentButton"};
  Authored<BacktimeViewUi> _rentLeft{"_rentLeft"};
  /// Leads to the account that opens the place.
  Authored<SceneObject> _accountBanner{"_accountBanner"};
};
