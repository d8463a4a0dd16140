/*
 * Shows the kinds of clan a player can found, his own cult or the whole hand, as buttons that can
 * be marked as selected. A click is passed on with the element itself, and the selection is left
 * to whoever listens.
 */
#include "clans/office/ClanTypeListElement.h"

#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Button.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(ClanTypeListElement);
COMPONENT(FractionClanTypeListElement);

void ClanTypeListElement::Awake() {
  // Needs a Button on the same object.
  Get<Button>()->ClickedEvent += {this, &ClanTypeListElement::HandleClicked};
}

void ClanTypeListElement::SetSelected(bool selected) {
  for (const auto& marker : _selectedMarkers.All()) {
    marker->SetActive(selected);
  }
}

void ClanTypeListElement::Init(const protocol::dic::CultDic& cult) {
  Show(CultDicExt::GetTitle(cult), CultDicExt::GetIcon64AssetId(cult));
}

void ClanTypeListElement::Show(const std::string& name, const std::string& assetId) {
  _name->SetText(name);
  _image->SetAssetId(assetId);
}

void FractionClanTypeListElement::Init(const Row<protocol::dic::ClanCultDic>& fraction,
                                       const std::vector<Row<protocol::dic::CultDic>>& cults) {
  // Without a fraction the texts are emptied, so those of an earlier call do not remain.
  Show(fraction ? ClanCultDicExt::GetTitle(*fraction) : "",
       fraction ? ClanCultDicExt::GetIcon64AssetId(*fraction) : "");
  const auto images = _cults.All();
  // The number of images is fixed by the layout. With 4 images and 3 cults the last image is
  // emptied; with 5 cults the fifth is not shown.
  for (size_t i = 0; i < images.size(); ++i) {
    images[i]->SetAssetId(i < cults.size() ? CultDicExt::GetIcon64AssetId(*cults[i]) : "");
  }
}

void FractionClanTypeListElement::Init(const ClansManager& clans, const protocol::dic::CultDic& cult) {
  const auto fraction = clans.GetFractionByCult(cult);
  // The cults are looked up by the fraction's id, so without a fraction an empty list stands in
  // for them.
  Init(fraction, fraction ? clans.GetCultsByClan(fraction->clan_cult_id())
                          : std::vector<Row<protocol::dic::CultDic>>());
}
