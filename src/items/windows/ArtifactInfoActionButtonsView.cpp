/*
 * Builds a button for each action that an item's menu offers, apart from the one for information,
 * and lays them out in two staggered rows. `SetArtifactView` rebuilds the whole set each time; a
 * press is passed to the menu element behind the button.
 */
#include "items/windows/ArtifactInfoActionButtonsView.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "ui/controls/ScrollWithButtons.h"
#include "ui/elements/IArtifactView.h"

using protocol::dic::ArtikulMenuActionDic;

namespace {

// The buttons stand in two rows, each between two of the other one. Ten have room without scrolling.
constexpr float STEP = 50;
constexpr float MARGIN = 44;
constexpr float ROWS[] = {-60, -170};

}  // namespace

void ArtifactInfoActionButtonsView::SetArtifactView(Ref<IArtifactView> view) {
  // The list must be empty before the loop below, which takes each button's place from its size.
  for (const auto& button : std::exchange(_buttons, {})) {
    button->GetObject().Destroy();
  }
  _artifactView = std::move(view);
  auto elements = ItemMenu::GetElements(_artifactView->Args().CustomActions, *_artifactView);
  // It is told already.
  std::erase_if(elements,
                [](const auto& element) { return element->ActionId() == ArtikulMenuActionDic::INFO_ACTION; });
  // Stable, so elements with equal positions keep the order in which the menu gave them.
  std::ranges::stable_sort(elements, {}, &AbstractArtifactContextMenuElement::Position);

  const auto steps = static_cast<float>(elements.size()) - 1;
  // Ten buttons span nine steps: 9 * 50 + 2 * 44 = 538.
  _container->GetRect().Style().width = steps * STEP + 2 * MARGIN;
  _container->GetRect().MarkForRebuild();
  for (const auto& element : elements) {
    const size_t index = _buttons.size();
    const auto button = TemplateFor(*element).Make(_container.Get());
    button->GetRect().SetAnchors({0, 1}, {0, 1});
    // The first three buttons stand at 44, 94 and 144 across, in the upper, lower and upper row,
    // so neighbours in a row are 100 apart.
    button->GetRect().SetAnchoredPosition({static_cast<float>(index) * STEP + MARGIN, ROWS[index % 2]});
    button->SetElement(element, *_artifactView);
    button->SetButtonBehaviour(true);
    button->SelectEvent += {this, &ArtifactInfoActionButtonsView::Press};
    _buttons.push_back(button);
  }
  _scrollWithButtons->Invalidate();
}

const Template<ArtifactContextMenuElement>& ArtifactInfoActionButtonsView::TemplateFor(
    const AbstractArtifactContextMenuElement& element) const {
  switch (element.ActionId()) {
    case ArtikulMenuActionDic::EQUIP_ACTION:
    case ArtikulMenuActionDic::EQUIP_FROM_DROP:
      return _doTemplate;
    case ArtikulMenuActionDic::DISMANTLE_ACTION:
    case ArtikulMenuActionDic::DISMANTLE_ALL_ACTION:
    case ArtikulMenuActionDic::DISMANTLE_AND_SELL_ACTION:
      return _leaveTemplate;
    default:
      return _buttonTemplate;
  }
}

// The action may lead back to `SetArtifactView`, which destroys the buttons and replaces the view.
// The local references keep the view and the element alive until the press is over.
void ArtifactInfoActionButtonsView::Press(ArtifactContextMenuElement& button) {
  const Ref<IArtifactView> view = _artifactView;
  const Ref<AbstractArtifactContextMenuElement> element = button.Element();
  element->Press(*view);
}

COMPONENT(ArtifactInfoActionButtonsView);
