/*
 * Fills a fight's spell button with the data of an elixir: the artifact row gives the icon and the
 * backdrop, the button's data gives the count. The second version also decides whether the button
 * is seen at all.
 */
#include "combat/core/CombatSpellData.h"
#include "combat/panels/CombatSpellButton.h"
#include "data/items/ArtifactData.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicItems.pb.h"

COMPONENT(CombatElixirButton);
COMPONENT(CombatElixirButtonV2);

void CombatElixirButton::HandleDataChanged() {
  CombatSpellButton::HandleDataChanged();
  const auto row = Data() && Data()->Artifact() ? Data()->Artifact()->ArtikulDic() : nullptr;
  if (!row) {
    return;
  }
  std::string substrate = ArtikulDicExt::GetBgSubstrateAssetId(*row);
  // The row's own backdrop goes first, then that of its quality; if neither exists, the image gets
  // an empty id.
  if (substrate.empty()) {
    const Dicts& dicts = Game::Instance()->Get<IDictProvider>()->D();
    const auto quality = DictExt::GetItemQuality(dicts, row->quality_id());
    substrate = quality ? ItemQualityDicExt::GetBgSubstrateAssetId(*quality) : "";
  }
  _artifactQualityImage->SetAssetId(substrate);
  UpdateCount();
}

void CombatElixirButton::LoadImage() {
  // Data must be there when this runs; only a missing artifact, row or icon is tolerated, and then
  // the image is left alone.
  const auto row = Data()->Artifact() ? Data()->Artifact()->ArtikulDic() : nullptr;
  if (const std::string icon = row ? ArtikulDicExt::GetIconAssetId(*row) : ""; !icon.empty()) {
    Icon().SetAssetId(icon);
  }
}

void CombatElixirButton::HandleEnabledChanged() {
  CombatSpellButton::HandleEnabledChanged();
  _artifactQualityImage->SetGrayscale(IsUsable() ? 0 : 1);
}

void CombatElixirButton::UpdateCount() {
  if (Data() && Data()->Artifact()) {
    _countTextField->SetText(std::to_string(Data()->Count));
  }
}

void CombatElixirButtonV2::HandleDataChanged() {
  GetObject().SetActive(Data() && Data()->SpellCombatInfo());
  CombatElixirButton::HandleDataChanged();
}

void CombatElixirButtonV2::UpdateCount() {
  CombatElixirButton::UpdateCount();
  if (Data() && Data()->Artifact()) {
    // A count of 0 hides the button and 1 or more shows it, whatever the spell info said before.
    GetObject().SetActive(Data()->Count >= 1);
  }
}
