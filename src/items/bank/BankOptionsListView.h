#pragma once

#include "engine/ui/ScrollArea.h"
#include "items/bank/BankOptionView.h"
#include "session/bank/BankModel.h"

/// The offers of one tab. Those that can't be bought now are left out.
class BankOptionsListView final : public Component {
 public:
  using Options = bank::BankModel::Options;

  void Init(Ref<bank::IOptionValidator> optionValidator) { _optionValidator = std::move(optionValidator); }

  const Options& Data() const { return _data; }
  void SetData(Options data);

  /// In shares of what there is to scroll, from the upper left: 0 is the beginning.
  Vector2 ScrollPosition() const;
  void SetScrollPosition(Vector2 position);

  // Of its cards.

  Event<BankOptionView&> BuyButtonClickedEvent;
  Event<BankOptionView&> FaqButtonClickedEvent;

 private:
  bool IsShown(const bank::BankOptionData& option) const;
  BankOptionView& Card(size_t index);
  void HandleBuy(BankOptionView& card) { BuyButtonClickedEvent(card); }
  void HandleFaq(BankOptionView& card) { FaqButtonClickedEvent(card); }

  Authored<SceneObject> _container{"_container"};
  Authored<ScrollArea> _scrollRect{"_scrollRect"};
  Template<BankOptionView> _bankOptionViewTemplate{"_bankOptionViewTemplate"};
  /// Told in place of cards.
  Authored<SceneObject> _notice{"_notice", Field::MAY_MISS};
  Ref<bank::IOptionValidator> _optionValidator;
  Options _data;
  /// The first ones show the offers; the others wait, hidden.
  std::vector<Ref<BankOptionView>> _cards;
};
