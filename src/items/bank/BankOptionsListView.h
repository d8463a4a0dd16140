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
  /// Something can be bought again that was left out.
  bool LacksOffers() const;

  /// In shares of what there is to scroll, from the upper left: 0 is the beginning.
  Vector2 ScrollPosition() const;
  void SetScrollPosition(Vector2 position);

  // Of its cards.

  Event<BankOptionView&> BuyButtonClickedEvent;
  Event<BankOptionView&> FaqButtonClickedEvent;

 private:
  using Cards = std::vector<Ref<BankOptionView>>;

  bool IsShown(const bank::BankOptionData& option) const;
  void ShowCards(Cards& cards, const Template<BankOptionView>& cardTemplate, SceneObject& container,
                 const Options& options);
  void HandleBuy(BankOptionView& card) { BuyButtonClickedEvent(card); }
  void HandleFaq(BankOptionView& card) { FaqButtonClickedEvent(card); }

  Authored<SceneObject> _container{"_container"};
  Authored<ScrollArea> _scrollRect{"_scrollRect"};
  Template<BankOptionView> _bankOptionViewTemplate{"_bankOptionViewTemplate"};
  // For up to so many offers, which need no scrolling.

  Authored<SceneObject> _largeContainer{"_largeContainer"};
  Template<BankOptionView> _largeOptionViewTemplate{"_largeOptionViewTemplate"};
  Authored<int> _largeUpTo{"_largeUpTo", 4};
  /// Told in place of cards.
  Authored<SceneObject> _notice{"_notice"};
  Ref<bank::IOptionValidator> _optionValidator;
  Options _data;
  size_t _shownCount = 0;
  // The first ones show the offers; the others wait, hidden.

  Cards _cards;
  Cards _largeCards;
};
