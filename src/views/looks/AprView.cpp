/*
 * Draws the picture of a look and works out its colour, background, ribbon, discount mark and
 * tooltip. New data comes in through `HandleDataChanged`, while hovering and `SetAchieved` only
 * change a flag and then recompute the colour in `ValidateGrayScale`. The mark and the tooltip
 * need the player's own record of the look, which comes from the grid cell if there is one and
 * otherwise from the model of `AprsManager`. The small view shares the lookup and the tooltip but
 * has no such states.
 */
#include "views/looks/AprView.h"

#include "data/rows/DicCollectionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/looks/AprsModel.h"
#include "session/managers/AprsManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "ui/IGuideTarget.h"
#include "views/looks/AprGridView.h"
#include "views/tooltips/ToolTipValues.h"

using aprs::AprData;

namespace {

/// The player's own look that shows this picture; empty if no medal brings it.
Ref<AprData> Find(uint32_t aprId) {
  const auto model = Game::Instance()->Get<AprsManager>()->Model();
  return model ? model->TryGetAprDataByAprId(aprId) : Ref<AprData>();
}

// Turns an empty lookup into an exception that names the id, so that callers can use the result
// without a test.
Ref<AprData> Found(Ref<AprData> data, uint32_t aprId) {
  if (!data) {
    throw std::runtime_error("AprData not Found AprId: " + std::to_string(aprId));
  }
  return data;
}

// `data` must not be empty, since its users and its current medal are read at once; both callers
// pass it through `Found` first.
Ref<BaseToolTipData> ToolTipOf(const Ref<AprData>& data) {
  return Make<ToolTipData<AprToolTipVO>>(
      "Prefabs/UI/ToolTip/AprToolTipView",
      AprToolTipVO{data, Make<RequirementsInfoProvider>(data->User(), data->LoggedUser(),
                                                        data->CurrentMedal()->Data()->restrictions())});
}

}  // namespace

void AprView::SetAchieved(bool isAchieved) {
  _isAchieved = isAchieved;
  ValidateGrayScale();
  // May be called before there is data: the flag is kept, but the mark has to wait because its
  // lookup reads `Data()->Id()`.
  if (Data()) {
    // A discount is of no use to its owner.
    HandleDiscountWidget();
  }
}

void AprView::SetIsPointerOver(bool isOver) {
  // `std::exchange` returns the old value, so a repeated enter or exit changes nothing and redraws
  // nothing.
  if (std::exchange(_isPointerOver, isOver) != isOver) {
    ValidateGrayScale();
  }
}

void AprView::SetAprGridView(AprGridView* view) {
  _aprGridView = view;
  if (_toolTip) {
    // A null `view` converts to false and so turns the tooltip off.
    _toolTip->SetEnabled(view);
  }
}

void AprView::OnDisable() {
  AbstractDataRenderer::OnDisable();
  // Forgets the finger, so that a view switched off beneath it does not come back coloured.
  SetIsPointerOver(false);
}

void AprView::StartListenEvents(const Ref<AprDicWrapper>& apr) {
  ListenToData(apr, &AprDicWrapper::DataChangedEvent, {this, &AprView::HandleDiscountWidget});
}

void AprView::ValidateGrayScale() {
  const bool isIndividual = Data() && AprDicExt::IsIndividual(*Data()->Data());
  const bool isSpecial = Data() && AprDicExt::IsSpecial(*Data()->Data());
  // A common look that is not achieved gets greyscale 1 and the grey background; a finger on it
  // brings 0 and the default one. An individual look is gold even if not achieved, and gold wins
  // if it is special too.
  const bool isColoured = _isPointerOver || _isAchieved || isIndividual || isSpecial;
  SetGrayscale(isColoured ? 0 : 1);
  GetRect().SetLook(isIndividual  ? *_bgGoldSprite
                    : isSpecial   ? *_bgSilverSprite
                    : !isColoured ? *_bgGreySprite
                                  : *_bgDefaultSprite);
}

void AprView::HandleDataChanged() {
  if (Data()) {
    const auto& row = *Data()->Data();
    if (_ribbon) {
      // Without a collection the rank is null and the ribbon's asset is emptied, so a reused view
      // does not keep the ribbon of the look before.
      const auto rank = row.collection_id()
                            ? DictExt::GetCollectionRankInfoDic(Game::Instance()->Get<IDictProvider>()->D(),
                                                                row.collection_rank())
                            : nullptr;
      _ribbon->SetAssetId(rank ? CollectionRankInfoDicExt::GetAvatarRibbonAssetId(*rank) : "");
    }
    if (const auto target = Get<IGuideTarget>()) {
      target->GetComponent().SetEnabled(target->CheckParams({row.apr_id()}));
    }
    HandleDiscountWidget();
  }
  // Runs without data too: the picture is then emptied, and the background is chosen as for a
  // common look.
  SetAsset(Data());
  ValidateGrayScale();
}

void AprView::SetAsset(const Ref<AprDicWrapper>& apr) {
  _gameAssetView->SetAssetId(!apr            ? ""
                             : *_use128Asset ? AprDicExt::Get128AssetId(*apr->Data())
                                             : AprDicExt::Get256AssetId(*apr->Data()));
}

void AprView::HandleDiscountWidget() {
  if (const auto widget = Get<IAprDiscountWidget>()) {
    widget->SetData(TryGetAprData());
  }
}

Ref<AprData> AprView::TryGetAprData() const {
  // Holds the weakly kept cell for the length of the call. A cell that is gone or has no data
  // leads to the search in the model, which needs `Data()` to be set.
  const Ref<AprGridView> cell = _aprGridView;
  return cell && cell->Data() ? cell->Data() : Find(Data()->Id());
}
Ref<AprData> AprView::GetAprData() const { return Found(TryGetAprData(), Data()->Id()); }

Ref<BaseToolTipData> AprView::GetData() { return ToolTipOf(GetAprData()); }

void AprView::OnPointerClick(PointerData&) {
  // `ClickMode` leaves the press to the subscribers, even without data; modes other than these two
  // ignore it.
  if (_mode == InteractiveBehavior::ClickMode) {
    ClickEvent(*this);
  } else if (_mode == InteractiveBehavior::Default && Data()) {
    Game::Instance()->Get<AprsManager>()->ShowOwnAprInfoWindow(Data()->Data());
  }
}

void AprViewSmall::HandleDataChanged() {
  _gameAssetView->SetAssetId(Data() ? AprDicExt::Get128AssetId(*Data()->Data()) : "");
}
Ref<BaseToolTipData> AprViewSmall::GetData() { return ToolTipOf(Found(Find(Data()->Id()), Data()->Id())); }

COMPONENT(AprView);
COMPONENT(AprViewSmall);
