/*
 * Draws the materials that a collection rank takes, one view for each. `SetRequirements` rebuilds
 * the views only when the sequence of kinds has changed, then passes every material to the view at
 * the same index. Each view unpacks its own alternative of the variant, so the template picked by
 * `TemplateOf` has to fit the kind. Held amounts and prices appear only when the viewer is the
 * owner.
 */
#include "items/collections/CollectionRequirementsDisplay.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "items/market/MarketArtukulInfoPopupWindow.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/MedalsManager.h"
#include "session/user/UserManager.h"

namespace {

// Views are reused, so visibility is set both ways on each call. A medal without a price shows
// none even when `isShown` is true.
void ShowPrice(Price& view, const protocol::dic::MedalDic& medal, bool isShown) {
  const auto price = Money::FromResourceSet(medal.price());
  view.GetObject().SetActive(isShown && !price.IsEmpty());
  if (isShown) {
    view.Init(Game::Instance()->Get<UserManager>()->Payer(), price);
  }
}

}  // namespace

void CollectionArtikulView::Init(const CollectionMaterial& material, const Ref<UserData>&, bool sameUser) {
  const auto& artikul = std::get<ArtikulMaterial>(material);
  _view->SetData(artikul.Artikul);
  // With nothing required, the stack size stays as `SetData` left it.
  if (artikul.Required != 0) {
    _view->SetStackSizeExternal(static_cast<int32_t>(artikul.Required));
  }
  // One piece is enough for color, even if more are required. For a visitor the item is always
  // gray.
  _view->SetGrayscale(sameUser && artikul.Have != 0 ? 0 : 1);
  const auto row = Make<ValueRow>("", std::to_string(artikul.Have));
  row->IsValid = artikul.IsValid();
  _valueRow->SetData(row);
  _valueRow->SetTitleColor(WHITE);
  _valueRow->GetObject().SetActive(sameUser);
  // One flag drives both the market mark and the popup, so the two can't disagree. An item that is
  // already sufficient opens the plain info popup.
  const bool isToBeBought = artikul.IsOnMarket && !artikul.IsValid();
  _marketIndicator->SetActive(isToBeBought);
  _view->InfoWindowId =
      isToBeBought ? MarketArtukulInfoPopupWindow::WINDOW_ID : ArtikulInfoPopupWindow::WINDOW_ID;
}

void CollectionMedalView::Awake() {
  CollectionMaterialView::Awake();
  _view->SetMode(InteractiveBehavior::ClickMode);
  // Subscribed here and not in `Init`, which runs again whenever the view is reused and would add
  // the handler once more.
  _view->ClickEvent += {this, &CollectionMedalView::HandleClicked};
}

void CollectionMedalView::Init(const CollectionMaterial& material, const Ref<UserData>& user, bool sameUser) {
  const auto& medal = std::get<MedalMaterial>(material);
  _medalData = medal.MedalData;
  _user = user;
  const bool isOnOffer = sameUser && medal.BuyableMedal();
  const auto discounts = Game::Instance()->Get<DiscountsManager>()->DiscountsProvider();
  _view->SetData(medal.Medal);
  // Looks through the medals of the owner, not of the viewer, so visitors see the mark too.
  _view->SetAchieved(std::ranges::any_of(
      user->Medals, [&](const auto& held) { return held->medal_id() == medal.Medal->Id(); }));
  // A coefficient of 1 is the full price; 0.8, for example, turns the sale mark on, but only while
  // the price itself is on offer.
  _view->SetSaleEnabled(isOnOffer && discounts->TryGetDiscountCoeff(protocol::consts::MEDALS) < 1);
  ShowPrice(*_price, *medal.Medal->Data(), isOnOffer);
}

void CollectionMedalView::HandleClicked() {
  const auto game = Game::Instance();
  const auto medals = game->Get<MedalsManager>();
  // The player's own medal is opened by its id alone. For another player the medal data kept by
  // `Init` is needed, and without it a click does nothing.
  if (game->Get<UserManager>()->User() == _user) {
    medals->ShowOwnMedalInfoWindow(_view->Data()->Id());
  } else if (_medalData) {
    medals->ShowMedalInfoWindow(_medalData, _view->MedalDic()->rank_id(), _user);
  }
}

void CollectionAprView::Init(const CollectionMaterial& material, const Ref<UserData>&, bool sameUser) {
  const auto& apr = std::get<AprMaterial>(material);
  _view->SetData(apr.Apr);
  _view->SetAchieved(sameUser && apr.Achieved);
  ShowPrice(*_price, *apr.Medal, sameUser && !apr.Achieved);
}

const Template<CollectionMaterialView>& CollectionRequirementsDisplay::TemplateOf(
    const CollectionMaterial& material) const {
  // The last branch takes whatever is left. A new kind of material needs a branch of its own, or
  // it would reach `CollectionAprView`, where `std::get` throws.
  return std::holds_alternative<ArtikulMaterial>(material) ? _collectionArtikulViewTemplate
         : std::holds_alternative<MedalMaterial>(material) ? _collectionMedalViewTemplate
                                                           : _collectionAprViewTemplate;
}

void CollectionRequirementsDisplay::SetRequirements(CollectionMaterials materials, const Ref<UserData>& user,
                                                    bool sameUser) {
  // Only the kinds and their order count, not the amounts: an artikul and a medal followed by
  // another artikul and medal keep their views, while a medal and an artikul get new ones.
  if (!std::ranges::equal(materials, _materials, {}, &CollectionMaterial::index,
                          &CollectionMaterial::index)) {
    for (const auto& view : std::exchange(_instances, {})) {
      view->GetObject().Destroy();
    }
    for (const auto& material : materials) {
      _instances.push_back(TemplateOf(material).Make(_contentParent.Get()));
    }
  }
  _materials = std::move(materials);
  // The lists are equally long here: either the kinds matched one for one, or a view was just made
  // for each material.
  for (size_t i = 0; i < _materials.size(); ++i) {
    _instances[i]->Init(_materials[i], user, sameUser);
  }
}

COMPONENT_INTERFACE(CollectionMaterialView);
COMPONENT(CollectionArtikulView);
COMPONENT(CollectionMedalView);
COMPONENT(CollectionAprView);
COMPONENT(CollectionRequirementsDisplay);
