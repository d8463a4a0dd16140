#pragma once

#include "engine/ui/ListStore.h"
#include "items/bank/BankOptionListElement.h"

/// Cards of offers that turn past. The one in the middle is selected.
class SpecialOfferPicker final : public ScrollList {
 public:
  using Card = Ref<BankOptionListElementArgs>;

  /// The selected option stays where it is, if it is still among them.
  void SetCards(std::vector<Card> cards);
  /// Turns to it.
  void ScrollTo(const Card& card);
  /// All cards are pale until the player has seen which took the place of the last.
  void HoldBuying();

  /// Another card stands in the middle.
  Event<const Card&> SelectionChangedEvent;

  void Update() override;
  void OnDestroy() override;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override;
  void UpdateViewsHolder(ListHolder& holder) override;
  void SelectItem(int index);
  void ShowSelected();

  ListStore<Card> _cards{*this};
  int _currentSelectedIndex = -1;
  bool _isBuyingHeld = false;
  double _wakesFrom = 0;
  /// Beside and above the cards, as the template has it.
  Authored<float> _sidePadding{"_sidePadding", 0};
  Authored<float> _topPadding{"_topPadding", 0};
};
