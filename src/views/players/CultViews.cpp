/*
 * Shows the sign of a cult, and in some views the ground behind it, from a row of static data.
 * Each row setter compares the new row with the stored one and returns if they are equal;
 * otherwise it stores it and asks the Ext helpers for the asset ids. An empty row is stored too
 * but leaves the pictures as they are, so hiding the view is up to its owner.
 */
#include "views/players/CultViews.h"

#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(CultView);
COMPONENT(CultWhitBackground);
COMPONENT(CultView2);
COMPONENT(ClanCultWithBackground);

void CultView::SetCultDic(Row<protocol::dic::CultDic> value) {
  if (value != _cultDic) {
    _cultDic = std::move(value);
    HandleCultDicChanged();
  }
}

// Runs after the new row is stored, so an override can read it through CultDic().
void CultView::HandleCultDicChanged() {
  if (_cultDic) {
    SetIconAssetId(CultDicExt::GetIcon64AssetId(*_cultDic));
  }
}

void CultWhitBackground::SetBackgroundAssetId(const std::string& assetId) {
  if (_background) {
    _background->SetAssetId(assetId);
  }
}

void CultWhitBackground::HandleCultDicChanged() {
  // The base sets the icon; without this call only the ground would change.
  CultView::HandleCultDicChanged();
  if (CultDic()) {
    SetBackgroundAssetId(CultDicExt::GetCultBgAssetId(*CultDic()));
  }
}

void CultView2::SetCultDic(Row<protocol::dic::CultDic> value) {
  if (value != _cultDic) {
    _cultDic = std::move(value);
    if (_cultDic) {
      SetIconAssetId(CultDicExt::GetIconWhitBgForNickBarAssetId(*_cultDic));
    }
  }
}

void ClanCultWithBackground::SetCultDic(Row<protocol::dic::CultDic> value) {
  if (value == _cultDic) {
    return;
  }
  // Only one of the two rows is kept. If the clan's row stayed, then after clan A, player's cult B
  // and clan A again the last call would find A unchanged and return, leaving the pictures of B.
  _clanCultDic = {};
  _cultDic = std::move(value);
  if (_cultDic) {
    SetIconAssetId(CultDicExt::GetIcon64AssetId(*_cultDic));
    SetBackgroundAssetId(CultDicExt::GetCultBgAssetId(*_cultDic));
  }
}

void ClanCultWithBackground::SetClanCultDic(Row<protocol::dic::ClanCultDic> value) {
  if (value == _clanCultDic) {
    return;
  }
  _cultDic = {};
  _clanCultDic = std::move(value);
  if (_clanCultDic) {
    SetIconAssetId(ClanCultDicExt::GetIcon64AssetId(*_clanCultDic));
    SetBackgroundAssetId(ClanCultDicExt::GetClanCultBgAssetId(*_clanCultDic));
  }
}
