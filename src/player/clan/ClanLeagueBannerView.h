#pragma once

#include "engine/scene/Authored.h"
#include "ui/assets/GameImage.h"

namespace world {
class ClanData;
}

/// The banner of a clan's league, with a sign of the clan's cult.
class ClanLeagueBannerView final : public Component {
 public:
  const Ref<world::ClanData>& ClanData() const { return _clanData; }
  void SetClanData(const Ref<world::ClanData>& value);

 private:
  Authored<GameImage> _bg{"_bg"};
  Authored<GameImage> _icon{"_icon"};
  Authored<GameRawImage> _decor{"_decor"};
  Ref<world::ClanData> _clanData;
};
