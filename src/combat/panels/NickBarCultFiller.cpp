/*
 * Dresses the nick bar in the icon and the two backgrounds of a cult, or in neutral pictures
 * looked up by name in the dictionaries if there is no cult. All three pictures are set either
 * way, so nothing of a former cult stays behind.
 */
#include "combat/panels/NickBarCultFiller.h"

#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(NickBarCultFiller);

void NickBarCultFiller::SetCultDic(Row<protocol::dic::CultDic> value) {
  _cultDic = std::move(value);
  // Tests the field, since `value` has been moved from.
  if (_cultDic) {
    _icon->SetAssetId(CultDicExt::GetIcon38x34AssetId(*_cultDic));
    _iconBackground->SetAssetId(CultDicExt::GetBgforIconAssetId(*_cultDic));
    _nickbackground->SetAssetId(CultDicExt::GetNickBarBgAssetId(*_cultDic));
    return;
  }
  const Dicts& dicts = Game::Instance()->Get<IDictProvider>()->D();
  _icon->SetAssetId(DictExt::GetUIResourceAssetId(dicts, "NO_CULTS_ICON2"));
  _iconBackground->SetAssetId(DictExt::GetUIResourceAssetId(dicts, "NO_CULTS_BG2"));
  _nickbackground->SetAssetId(DictExt::GetUIResourceAssetId(dicts, "NO_CULTS_NICK_BG_BG"));
}
