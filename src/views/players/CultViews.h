#pragma once

#include "data/tables/Row.h"
#include "engine/scene/Authored.h"
#include "ui/assets/GameImage.h"

namespace protocol::dic {
class ClanCultDic;
class CultDic;
}  // namespace protocol::dic

/// A cult's sign.
class CultView : public Component {
 public:
  const Row<protocol::dic::CultDic>& CultDic() const { return _cultDic; }
  /// None leaves the sign that is there.
  void SetCultDic(Row<protocol::dic::CultDic> value);
  void SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }

 protected:
  virtual void HandleCultDicChanged();

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Row<protocol::dic::CultDic> _cultDic;
};

class CultWhitBackground final : public CultView {
 public:
  void SetBackgroundAssetId(const std::string& assetId);

 private:
  void HandleCultDicChanged() override;

  Authored<GameRawImage> _background{"_background", Field::MAY_MISS};
};

/// The sign on its own ground, for the bar with a player's nick.
class CultView2 final : public Component {
 public:
  const Row<protocol::dic::CultDic>& CultDic() const { return _cultDic; }
  /// None leaves the sign that is there.
  void SetCultDic(Row<protocol::dic::CultDic> value);
  void SetIconAssetId(const std::string& assetId) { _image->SetAssetId(assetId); }

 private:
  Authored<GameRawImage> _image{"_image"};
  Row<protocol::dic::CultDic> _cultDic;
};

/// The cult of a player or of a clan, whichever was set last.
class ClanCultWithBackground final : public Component {
 public:
  const Row<protocol::dic::CultDic>& CultDic() const { return _cultDic; }
  void SetCultDic(Row<protocol::dic::CultDic> value);
  const Row<protocol::dic::ClanCultDic>& ClanCultDic() const { return _clanCultDic; }
  void SetClanCultDic(Row<protocol::dic::ClanCultDic> value);
  void SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }
  void SetBackgroundAssetId(const std::string& assetId) { _background->SetAssetId(assetId); }

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<GameRawImage> _background{"_background"};
  Row<protocol::dic::CultDic> _cultDic;
  Row<protocol::dic::ClanCultDic> _clanCultDic;
};
