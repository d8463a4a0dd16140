#include "player/menu/ExternalLinksView.h"

#include "data/rows/DicInterfaceExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "player/menu/OptionsMenuLinks.h"
#include "protocol/DicInterface.pb.h"
#include "ui/assets/GameImage.h"

COMPONENT(ExternalLinkButtonView);
COMPONENT(ExternalLinksView);

namespace {

const bool IS_IN_THE_MENU = MenuSections::Add(SelectedTab::undefined, "Prefabs/UI/Menu/ExternalLinks");

}  // namespace

void ExternalLinkButtonView::Start() {
  Listen(Get<Button>(), &Button::ClickedEvent, {this, &ExternalLinkButtonView::HandleClick});
}

void ExternalLinkButtonView::SetData(Row<protocol::dic::OptionsMenuButton> data) {
  _data = std::move(data);
  _title->SetText(OptionsMenuButtonExt::GetTitle(*_data));
  _gameImageLoader->SetAssetId(OptionsMenuButtonExt::GetIcon(*_data));
}

void ExternalLinksView::Awake() {
  // Without a game the template is only looked at.
  if (const auto game = Game::Instance()) {
    for (const auto& link : OptionsMenuLinks::WithoutTab(game->Get<IDictProvider>()->D())) {
      const auto button = _buttonTemplate.Make(_buttonsContainer.Get());
      button->SetData(link);
      button->onClick += {this, &ExternalLinksView::OnButtonClick};
    }
  }
}
