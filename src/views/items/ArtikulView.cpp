/*
 * Draws the card of an item kind and answers presses on it. New data sets the icon, the ground and
 * the look in HandleDataChanged, while the number takes a second path: a change only raises
 * _stackSizeChanged, and CommitProperties writes the label later. A press opens the info window
 * or, where the card has nothing to tell, travels up to the nearest parent that handles clicks.
 */
#include "views/items/ArtikulView.h"

#include "data/rows/DicItemsExt.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/DicItems.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "views/tooltips/ItemToolTipView.h"

namespace {

/// What the looks of the qualities end with, the plainest first.
constexpr const char* COLORS[] = {"-grey", "-green", "-blue", "-violet", "-gold", "-red"};

}  // namespace

std::string LookOfQuality(const std::string& ground, const ArtikulData& artikul) {
  const auto quality = artikul.ArtikulQuality();
  // Without a quality the id is 0, which the clamp lifts to 1, so the item looks grey. Id 5 takes
  // index 4 and turns "item" into "item-gold"; an id above 6 stays red.
  const uint32_t id = quality ? quality->quality_id() : 0;
  return ground + COLORS[std::clamp<uint32_t>(id, 1, std::size(COLORS)) - 1];
}

void ArtikulView::SetStackSizeExternal(std::optional<int32_t> count) {
  _stackSizeExternal = count;
  _stackSizeChanged = true;
  InvalidateProperties();
}

void ArtikulView::SetGrayscale(float value) {
  _icon->SetGrayscale(value);
  if (_qualityBg) {
    _qualityBg->SetGrayscale(value);
  }
}

void ArtikulView::HandleDataChanged() {
  const auto& artikul = Data();
  if (_toolTip) {
    _toolTip->SetEnabled(static_cast<bool>(artikul));
  }
  // A card that never had data keeps the picture that it was given otherwise.
  if (!std::exchange(_hasShownData, static_cast<bool>(artikul)) && !artikul) {
    return;
  }
  const auto row = artikul ? artikul->ArtikulDic() : nullptr;
  // From here on null data clears what the previous item left, because the early return above is
  // taken only if the last call had no data either.
  _icon->SetAssetId(row ? ArtikulDicExt::GetIconAssetId(*row) : "");
  const auto quality = artikul ? artikul->ArtikulQuality() : nullptr;
  if (_qualityBg) {
    std::string substrate = row ? ArtikulDicExt::GetBgSubstrateAssetId(*row) : "";
    if (substrate.empty() && quality) {
      substrate = ItemQualityDicExt::GetBgSubstrateAssetId(*quality);
    }
    _qualityBg->SetAssetId(substrate);
  }
  GetRect().SetLook(artikul ? LookOfQuality(*_ground, *artikul) : "cellEmpty");
}

void ArtikulView::CommitProperties() {
  AbstractDataRenderer::CommitProperties();
  // Reading the flag also clears it, so several changes before one commit write the label once.
  if (std::exchange(_stackSizeChanged, false)) {
    RenderStackSize();
  }
}

void ArtikulView::RenderStackSize() {
  const int32_t own = Data() && Data()->IsStackable() ? Data()->CurrentDurability() : 0;
  // An outside count wins even at 0: an item with 5 of its own then hides its number. Only an
  // empty optional falls back to the durability, which counts for stackable items alone.
  const int32_t count = _stackSizeExternal.value_or(own);
  _stackLabel->SetText(std::to_string(count));
  _stackOwner->SetActive(count > 0);
}

void ArtikulView::OnPointerClick(PointerData& data) {
  // There is nothing to tell about a mere picture.
  if (Interactable && Data()) {
    const auto args = Make<ArtikulInfoPopupWindowArgs>();
    args->ArtikulView = this;
    IApp::Instance().PopupController().Show(InfoWindowId, args);
  } else {
    PassOn(*this, data);
  }
}

void PassOn(const Component& card, PointerData& data) {
  // The search starts at the parent, since the card is a click handler too and would otherwise
  // find itself again.
  if (const auto above = NearestWith<IPointerClickHandler>(card.GetObject().Parent())) {
    TellHandlers(*above, &IPointerClickHandler::OnPointerClick, data);
  }
}

Ref<BaseToolTipData> ArtikulView::GetData() {
  const auto user = Game::Instance()->Get<UserManager>()->User();
  return Make<ToolTipData<Ref<ArtifactInfoProvider>>>(ItemToolTipView::TOOL_TIP_ID,
                                                      Make<ToolTipArtifactInfoProvider>(user, user, Data()));
}

COMPONENT(ArtikulView);
