#include "items/windows/ItemPage.h"

#include "protocol/DicItems.pb.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/Links.h"
#include "views/info/ArtifactInformationBox.h"

void ItemPage::Show(const Ref<ArtifactInfoProvider>& provider) {
  const ArtikulData& artikul = *provider->Artikul();
  const std::string background = artikul.BigBgSubstrateAssetId();
  _titleLabel->SetText(artikul.Title());
  _qualityBigBgLoader->GetObject().SetActive(!background.empty());
  _qualityBigBgLoader->SetAssetId(background);
  _descriptionGroup->SetActive(!artikul.ArtikulDic()->description().empty());
  _descriptionLabel->SetText(artikul.Description());
  _propertiesView->ResetInfo();
  _propertiesView->SetInfoProvider(provider);
  _wiki->SetData(artikul.ArtikulId());
}

COMPONENT(ItemPage);
