/*
 * Turns cards on a scrolling list and treats the largest visible one as selected. Update finds
 * that card every frame, marks it and raises the selection event when it has changed. SetCards
 * swaps the cards while trying to keep the selected option in the middle. A hold after a purchase
 * keeps all cards unselected for a second, and Update ends it.
 */
#include "items/offers/SpecialOfferPicker.h"

#include <algorithm>

#include "engine/Time.h"

namespace {

constexpr float TURN_SECONDS = 0.3f;
constexpr float MIDDLE = 0.5f;
constexpr float SECONDS_TO_LOOK = 1;
/// Fewer can't go round.
constexpr size_t LOOPS_FROM = 4;

class BankOptionPickerScrollViewHolder final : public ListHolder {
 public:
  BankOptionListElement& BankOption() const { return *_bankOption; }

 private:
  void CollectViews() override { _bankOption = Root().Get<BankOptionListElement>(); }

  Ref<BankOptionListElement> _bankOption;
};

BankOptionListElement& CardOf(ListHolder& holder) {
  return static_cast<BankOptionPickerScrollViewHolder&>(holder).BankOption();
}

}  // namespace

void SpecialOfferPicker::SetCards(std::vector<Card> cards) {
  const auto optionOf = [](const Card& card) { return card->ViewArgs->BankOptionData; };
  // Compared by option, because the args are made anew for each call. If the options are the same,
  // the list is refilled without scrolling, and the player's place is kept.
  const bool areSame = std::ranges::equal(_cards, cards, {}, optionOf, optionOf);
  // The index may be left over from a longer list or still be -1, so it is checked before use.
  const auto selected = _currentSelectedIndex >= 0 && _currentSelectedIndex < _cards.Count()
                            ? optionOf(_cards[_currentSelectedIndex])
                            : Ref<bank::BankOptionData>();
  const bool loops = cards.size() >= LOOPS_FROM;
  SetLoops(loops);
  SetPadding(loops ? 0 : *_sidePadding, loops ? 0 : *_sidePadding, *_topPadding, *_topPadding);
  // Must be looked up before the cards are moved away. If B was selected among A, B, C and A is
  // gone, B is found at 0; an option that has vanished also leads to 0.
  const auto place = std::ranges::find(cards, selected, optionOf);
  const auto index = place == cards.end() ? 0 : place - cards.begin();
  _cards.ResetItems(std::move(cards));
  if (!areSame && _cards.Count() > 0) {
    // Makes the next Update see a change and announce the selection, even if the index turns out
    // the same.
    _currentSelectedIndex = -1;
    Init();
    ScrollList::ScrollTo(static_cast<int>(index), MIDDLE, MIDDLE);
  }
}

void SpecialOfferPicker::ScrollTo(const Card& card) {
  const auto found = std::find(_cards.begin(), _cards.end(), card);
  if (found != _cards.end()) {
    SmoothScrollTo(static_cast<int>(found - _cards.begin()), TURN_SECONDS, MIDDLE, MIDDLE, true);
  }
}

void SpecialOfferPicker::Update() {
  ScrollList::Update();
  if (_isBuyingHeld && Time::SinceStart() >= _wakesFrom) {
    _isBuyingHeld = false;
    ShowSelected();
  }
  const auto& shown = VisibleHolders();
  if (shown.empty()) {
    return;
  }
  // The nearer to the middle, the larger.
  const auto largest = std::ranges::max_element(
      shown.rbegin(), shown.rend(), {}, [](const auto& holder) { return holder->Root().LocalScale().y; });
  if ((*largest)->ItemIndex() != _currentSelectedIndex) {
    SelectItem((*largest)->ItemIndex());
  }
}

void SpecialOfferPicker::SelectItem(int index) {
  _currentSelectedIndex = index;
  ShowSelected();
  SelectionChangedEvent(_cards[index]);
}

void SpecialOfferPicker::ShowSelected() {
  for (const auto& holder : VisibleHolders()) {
    CardOf(*holder).SetSelected(!_isBuyingHeld && holder->ItemIndex() == _currentSelectedIndex);
  }
}

void SpecialOfferPicker::HoldBuying() {
  // A second call during the hold starts the second afresh.
  _isBuyingHeld = true;
  _wakesFrom = Time::SinceStart() + SECONDS_TO_LOOK;
  ShowSelected();
}

void SpecialOfferPicker::OnDestroy() {
  ScrollList::OnDestroy();
  // They call the window that they stand in.
  _cards.ResetItems({});
}

Ref<ListHolder> SpecialOfferPicker::CreateViewsHolder(int index) {
  const auto holder = Make<BankOptionPickerScrollViewHolder>();
  holder->Init(RowTemplate(), Content(), index);
  return holder;
}

void SpecialOfferPicker::UpdateViewsHolder(ListHolder& holder) {
  CardOf(holder).Init(_cards[holder.ItemIndex()]);
  // Applied here as well, so that a card scrolled into view during the hold doesn't look selected.
  CardOf(holder).SetSelected(!_isBuyingHeld && holder.ItemIndex() == _currentSelectedIndex);
}

COMPONENT(SpecialOfferPicker);
