/*
 * Glides to a row and works out the choice from whichever row stands second in sight. TurnTo
 * starts the glide and notes its target, Update follows it frame by frame, and Select moves the
 * highlight and decides whether listeners hear of it.
 */
#include "ui/controls/ValuePickerScrollSpinner.h"

#include "ui/controls/ValuePickerItem.h"

namespace {

constexpr float TURN_SECONDS = 0.3f;

class ValuePickerScrollViewHolder final : public ListHolder {
 public:
  ValuePickerItem& Item() const { return *_item; }

 private:
  void CollectViews() override { _item = Root().Get<ValuePickerItem>(); }

  Ref<ValuePickerItem> _item;
};

ValuePickerItem& ItemOf(ListHolder& holder) {
  return static_cast<ValuePickerScrollViewHolder&>(holder).Item();
}

}  // namespace

// Row 0 has no row before it, so the last one comes to the start: with 4 rows, 0 scrolls to 3 and
// 2 scrolls to 1.
bool ValuePickerScrollSpinner::TurnTo(int index) {
  // The row before it comes to the start, so that it stands second.
  if (!SmoothScrollTo(index > 0 ? index - 1 : ItemCount() - 1, TURN_SECONDS)) {
    return false;
  }
  // Set only after the glide was accepted, so that a refused call leaves the target of the running
  // one alone.
  _wantedIndex = index;
  return true;
}

void ValuePickerScrollSpinner::Update() {
  // Its last step counts too: only then the rows stand in their places.
  const bool wasGliding = IsSmoothScrolling();
  ScrollList::Update();
  if (wasGliding && VisibleHolders().size() > 1) {
    if (const int index = VisibleHolders()[1]->ItemIndex(); index != _currentSelectedIndex) {
      Select(index);
    }
  }
  // Cleared after Select, which still needs the target in the last step of the glide.
  if (!IsSmoothScrolling()) {
    _wantedIndex = -1;
  }
}

void ValuePickerScrollSpinner::Select(int index) {
  _currentSelectedIndex = index;
  for (const auto& holder : VisibleHolders()) {
    ItemOf(*holder).SetSelected(holder->ItemIndex() == index);
  }
  // Rows passed on the way light up without an event: turning from 1 to 4 reports only 4. With no
  // target, as after a drag, each newly chosen row is reported.
  if (_wantedIndex == -1 || _wantedIndex == index) {
    CurrentSelectedIndexChangedEvent(index);
  }
}

Ref<ListHolder> ValuePickerScrollSpinner::CreateViewsHolder(int index) {
  auto holder = Make<ValuePickerScrollViewHolder>();
  holder->Init(RowTemplate(), Content(), index);
  return holder;
}

void ValuePickerScrollSpinner::UpdateViewsHolder(ListHolder& holder) {
  ItemOf(holder).SetText(_data[holder.ItemIndex()]);
  // Select reaches only the holders in sight at that moment; a row that is filled later gets its
  // look here.
  ItemOf(holder).SetSelected(holder.ItemIndex() == _currentSelectedIndex);
}

COMPONENT(ValuePickerScrollSpinner);
