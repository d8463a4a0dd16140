/*
 * Writes an item's texts, quality and properties into the common page, all drawn from the kind of
 * item that the provider names. Parts that have nothing to show are emptied or hidden, since the
 * same page can be filled again and must not keep older content.
 */
#include "items/windows/ItemPage.h"

#include "data/rows/DicItemsExt.h"
#include "protocol/DicItems.pb.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/Links.h"
#include "views/info/ArtifactInformationBox.h"

void ItemPage::Show(const Ref<ArtifactInfoProvider>& provider) {
  const ArtikulData& artikul = *provider->Artikul();
  const std::string description = artikul.Description();
  _titleLabel->SetText(artikul.Title());
  const auto quality = artikul.ArtikulQuality();
  _qualityLabel->SetText(quality ? ItemQualityDicExt::GetTitle(*quality) : "");
  if (_qualityBigBgLoader) {
    _qualityBigBgLoader->SetAssetId(artikul.BigBgSubstrateAssetId());
  }
  _descriptionGroup->SetActive(!description.empty());
  _descriptionLabel->SetText(description);
  // The reset comes before the new provider is set, as the view may still hold the one from the
  // last call.
  _propertiesView->ResetInfo();
  _propertiesView->SetInfoProvider(provider);
  _wiki->SetData(artikul.ArtikulId());
}

COMPONENT(ItemPage);
