/*
 * Narrows the offers of a tab to those that can be bought now and lays them out on large cards or
 * on scrolling ones. SetData keeps the full list together with the number shown, so that
 * LacksOffers can run the same filter later and tell whether more offers pass. The filter asks the
 * validator about each offer, so Init has to come before the first offers.
 */
#include "items/bank/BankOptionsListView.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "framework/Debug.h"

void BankOptionsListView::SetData(Options data) {
  _data = std::move(data);
  Options shown;
  std::ranges::copy_if(_data, std::back_inserter(shown),
                       [this](const auto& option) { return IsShown(*option); });
  _shownCount = shown.size();
  // With a limit of 4, three offers go to the large cards and five to the scrolling ones. The
  // layout that is not in use gets an empty list, which hides its cards.
  const bool areLarge = shown.size() <= static_cast<size_t>(*_largeUpTo);
  ShowCards(_cards, _bankOptionViewTemplate, *_container, areLarge ? Options() : shown);
  ShowCards(_largeCards, _largeOptionViewTemplate, *_largeContainer, areLarge ? shown : Options());
  _notice->SetActive(shown.empty());
}

bool BankOptionsListView::LacksOffers() const {
  const auto count = std::ranges::count_if(_data, [this](const auto& option) { return IsShown(*option); });
  return static_cast<size_t>(count) > _shownCount;
}

void BankOptionsListView::ShowCards(Cards& cards, const Template<BankOptionView>& cardTemplate,
                                    SceneObject& container, const Options& options) {
  // Cards are kept for reuse, so the handlers are attached once for each card, when it is made.
  while (cards.size() < options.size()) {
    const auto card = cardTemplate.Make(&container);
    card->BuyButtonClickEvent += {this, &BankOptionsListView::HandleBuy};
    card->FaqButtonClickEvent += {this, &BankOptionsListView::HandleFaq};
    cards.push_back(card);
  }
  for (size_t i = 0; i < cards.size(); ++i) {
    const bool isShown = i < options.size();
    cards[i]->GetObject().SetActive(isShown);
    // A spare card gets null arguments, so it no longer refers to the offer it showed before.
    cards[i]->SetData(isShown ? Make<BankOptionViewArgs>(options[i]) : Ref<BankOptionViewArgs>());
  }
}

bool BankOptionsListView::IsShown(const bank::BankOptionData& option) const {
  if (!_optionValidator->IsOptionValid(option)) {
    return false;
  }
  if (!option.IsValid()) {
    Debug::Log(
        "BankOptionsListView: skip option {0} because it is not valid now, single time sell: {1} was "
        "purchased {2}",
        option.OptionIdString(), option.SingleTimeSell, option.WasPurchasedThisSession);
    return false;
  }
  return true;
}

Vector2 BankOptionsListView::ScrollPosition() const {
  const Vector2 position = _scrollRect->NormalizedPosition();
  // The scroll area has its beginning at y = 1, so 0.75 there is 0.25 here. SetScrollPosition
  // turns it back in the same way.
  return {position.x, 1 - position.y};
}

void BankOptionsListView::SetScrollPosition(Vector2 position) {
  // What has just been filled in counts, too.
  _scrollRect->GetRect().RebuildNow();
  _scrollRect->SetNormalizedPosition({position.x, 1 - position.y});
}

COMPONENT(BankOptionsListView);
