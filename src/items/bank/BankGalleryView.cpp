/*
 * Keeps a list of banners with a button for each, scrolls to the chosen one and moves on by itself
 * after a pause. Adding and removing both end in HandlePagesChanged, which lays out the buttons,
 * selects again and restarts the pause. The scroll position is computed from a banner's place in
 * the list.
 */
#include "items/bank/BankGalleryView.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

namespace {

constexpr float MARKER_SECONDS = 0.2f;
constexpr float SCROLL_SECONDS = 0.5f;

}  // namespace

void BankGalleryView::AddElement(SceneObject& banner) {
  banner.SetParent(&*_container, SceneObject::Keep::LOCAL);
  banner.SetActive(true);
  const auto button = _bankGalleryButtonTemplate.Make(&*_buttonsContainer);
  button->ClickedEvent += {this, &BankGalleryView::HandleClicked, Ref<SceneObject>(&banner)};
  _pages.push_back({&banner, button});
  HandlePagesChanged();
}

void BankGalleryView::RemoveElement(SceneObject& banner) {
  const auto page = std::ranges::find(_pages, &banner, [](const Page& entry) { return entry.Banner.Get(); });
  if (page != _pages.end()) {
    page->ShowButton->GetObject().Destroy();
    page->Banner->Destroy();
    _pages.erase(page);
    HandlePagesChanged();
  }
}

void BankGalleryView::HandlePagesChanged() {
  _selectedButtonImage->SetAsLastSibling();
  _buttonsContainer->SetActive(_pages.size() > 1);
  // The buttons must have their places before SelectByIndex reads the position to which the marker
  // moves.
  GetRect().RebuildNow();
  SelectByIndex(_currentSelectedIndex);
  RestartDemo();
}

void BankGalleryView::SelectByIndex(int index) {
  const int last = static_cast<int>(_pages.size()) - 1;
  // With no pages last is -1; the inner max keeps the upper bound of the clamp from falling below
  // the lower one.
  _currentSelectedIndex = std::clamp(index, 0, std::max(last, 0));
  _tweenContainer.StopAllTweens();
  // One page or none leaves nowhere to scroll, and returning here also keeps the division below
  // from having a zero divisor.
  if (last <= 0) {
    _scrollRect->SetHorizontalPosition(0);
    return;
  }
  const auto& button = *_pages[static_cast<size_t>(_currentSelectedIndex)].ShowButton;
  _tweenContainer.AddTween(
      Tween::LocalMove(*_selectedButtonImage, button.GetObject().LocalPosition(), MARKER_SECONDS)
          .Ease(Ease::OUT_QUAD));
  // Runs from 0 to 1: with five pages last is 4, so index 1 scrolls to 0.25 and index 4 to 1.
  const float position = static_cast<float>(_currentSelectedIndex) / static_cast<float>(last);
  _tweenContainer.AddTween(Tween::To(*_scrollRect, &ScrollArea::HorizontalPosition,
                                     &ScrollArea::SetHorizontalPosition, position, SCROLL_SECONDS)
                               .Ease(Ease::OUT_QUAD));
}

void BankGalleryView::HandleClicked(const Ref<SceneObject>& banner) {
  const auto page = std::ranges::find(_pages, banner, &Page::Banner);
  SelectByIndex(static_cast<int>(page - _pages.begin()));
  // The pause starts anew, so the banner that was clicked stays for the full delay.
  RestartDemo();
}

void BankGalleryView::RestartDemo() {
  StopRoutines();
  if (_pages.size() > 1) {
    StartRoutine(ShowInTurn());
  }
}

Task<> BankGalleryView::ShowInTurn() {
  for (;;) {
    co_await Seconds(_demoModeDelay);
    // The remainder leads from the last page to the first: with three pages, 2 is followed by 0.
    SelectByIndex((_currentSelectedIndex + 1) % static_cast<int>(_pages.size()));
  }
}

COMPONENT(BankGalleryView);
