/*
 * Draws the tab in which a clan buys what a colossus offers. A scroll list holds the priced
 * options, with the balance, a chest grid and the buttons beside it, and a ColossusTreasuryState
 * tells which situation the whole view is in. The view merely hands out its parts; the mediator,
 * which remembers the selected option, connects them with the model, the events and the
 * controller.
 */
#pragma once

#include "competition/season/ColossusTreasury.h"
#include "items/chest/InventoryGridView.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

class Price;
class Text;

/// Something that a colossus offers, and how many there are.
class TreasuryOptionListElement final : public SelectableListElement<TreasuryOptionListElementArgs> {
  void ApplyArgs() override;

  // Each Authored field carries its own name as a string key. Renaming the field alone leaves the
  // key as it was.
  Authored<ArtifactView> _artifactView{"_artifactView"};
  Authored<Text> _title{"_title"};
  Authored<Price> _price{"_price"};
  Authored<Text> _avaliableText{"_avaliableText"};
};

class TreasuryOptionsScrollView final : public ScrollGenericBase<RowViewsHolder<TreasuryOptionListElement>> {
};

// Zero is kept for no state at all, so a value-initialised state matches none of the real ones.
enum class ColossusTreasuryState { UNKNOWN_STATE = 0, ALL_OK = 1, NO_CLAN = 2, NO_GOLEM = 3 };

class ColossusTreasuryView final : public ComponentWithStates<ColossusTreasuryState> {
 public:
  // The accessors are const and still hand out mutable widgets, so holding a const view doesn't
  // keep a caller from changing what it shows.
  TreasuryOptionsScrollView& Options() const { return *_scrollView; }
  /// What the clan's golem has already.
  ::InventoryGridView& InventoryGridView() const { return *_inventoryGridView; }
  void ShowChest(std::vector<ArtifactCategoryData> categories);
  Price& TreasuryBalance() const { return *_treasuryBalance; }
  Button& BuyButton() const { return *_buyButton; }
  Button& CreateClanButton() const { return *_createClanButton; }
  Button& ToTreasuryButton() const { return *_toTreasuryButton; }

 private:
  Authored<TreasuryOptionsScrollView> _scrollView{"_scrollView"};
  // The leading :: is needed, because the accessor of the same name hides the type within this
  // class.
  Authored<::InventoryGridView> _inventoryGridView{"_inventoryGridView"};
  Authored<SceneObject> _emptyChest{"_emptyChest"};
  Authored<Price> _treasuryBalance{"_treasuryBalance"};
  Authored<Button> _buyButton{"_buyButton"};
  Authored<Button> _createClanButton{"_createClanButton"};
  Authored<Button> _toTreasuryButton{"_toTreasuryButton"};
};

class ColossusTreasuryViewMediator final
    : public TabMediator<ColossusTreasuryModel, ColossusTreasuryEvents, ColossusTreasuryController,
                         ColossusTreasuryView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ColossusTreasuryView>& view) override;
  void ShowOptions();
  void ShowBalance();
  void ShowChest();
  void ShowState();
  void Select(const Ref<TreasuryOptionListElementArgs>& option);
  void Buy();
  void OpenTreasury();

  // Kept by the mediator and not by the view or the model.
  Ref<TreasuryOptionListElementArgs> _selected;
};
