#include "items/bank/BankOptionsListView.h"

#include "engine/ui/RectTransform.h"
#include "framework/Debug.h"

void BankOptionsListView::SetData(Options data) {
  _data = std::move(data);
  size_t shown = 0;
  for (const auto& option : _data) {
    if (IsShown(*option)) {
      BankOptionView& card = Card(shown++);
      card.GetObject().SetActive(true);
      card.SetData(Make<BankOptionViewArgs>(option));
    }
  }
  for (size_t i = shown; i < _cards.size(); ++i) {
    _cards[i]->GetObject().SetActive(false);
    _cards[i]->SetData({});
  }
  if (_notice) {
    _notice->SetActive(shown == 0);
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

BankOptionView& BankOptionsListView::Card(size_t index) {
  if (index == _cards.size()) {
    const auto card = _bankOptionViewTemplate.Make(&*_container);
    card->BuyButtonClickEvent += {this, &BankOptionsListView::HandleBuy};
    card->FaqButtonClickEvent += {this, &BankOptionsListView::HandleFaq};
    _cards.push_back(card);
  }
  return *_cards[index];
}

Vector2 BankOptionsListView::ScrollPosition() const {
  const Vector2 position = _scrollRect->NormalizedPosition();
  return {position.x, 1 - position.y};
}

void BankOptionsListView::SetScrollPosition(Vector2 position) {
  // What has just been filled in counts, too.
  _scrollRect->GetRect().RebuildNow();
  _scrollRect->SetNormalizedPosition({position.x, 1 - position.y});
}

COMPONENT(BankOptionsListView);
