/*
 * Shows the battle pass of an event: its icon, its title and a line on whether the player owns it.
 * Init does all of this in one go and keeps no state, so it has to run again when the inventory or
 * the offers change. A click is only passed on through ButtonClickedEvent; the listener decides
 * what opens.
 */
#include "liveops/events/BattlePassGroupView.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/rows/DicItemsExt.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicItems.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"

namespace liveevents {

namespace {

/// One of the same set will do.
bool HasPass(const InventoryManager& inventory, const protocol::dic::ArtikulDic& pass) {
  // A pass with sets 4 and 9 counts as owned through another pass of set 9. One without sets is
  // matched by nothing.
  return std::ranges::any_of(inventory.Model()->Artifacts(), [&](const auto& artifact) {
    const auto& row = *artifact->ArtikulDic();
    return row.type_id() == BattlePassGroupView::BATTLE_PASS_TYPE_ID &&
           std::ranges::find_first_of(row.set_id(), pass.set_id()) != row.set_id().end();
  });
}

}  // namespace

void BattlePassGroupView::Awake() { _button->ClickedEvent += {this, &BattlePassGroupView::HandleClicked}; }

void BattlePassGroupView::Init(const InventoryManager& inventory, const Ref<ArtikulDicWrapper>& pass,
                               bool isOnSale) {
  // Data() must not be null here; FindBattlePass returns only passes that have a row.
  const auto& row = *pass->Data();
  const bool isOwned = HasPass(inventory, row);
  _icon->SetAssetId(ArtikulDicExt::GetIconAssetId(row));
  _title->SetText(ArtikulDicExt::GetTitle(row));
  _text->SetText(GameLocalization::GetValue(isOwned ? "GD_EVENTS/HAVE_BATTLE_PASS_ANNOTATION"
                                                    : "GD_EVENTS/NO_BATTLE_PASS_ANNOTATION"));
  _button->GetObject().SetActive(!isOwned && isOnSale);
}

}  // namespace liveevents

COMPONENT(liveevents::BattlePassGroupView);
