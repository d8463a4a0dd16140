#pragma once

#include "data/tables/Row.h"
#include "engine/scene/Authored.h"
#include "ui/assets/GameImage.h"

namespace protocol::dic {
class CultDic;
}

/// Fills the bar with a fighter's nick in the colours of the cult.
class NickBarCultFiller final : public Component {
 public:
  const Row<protocol::dic::CultDic>& CultDic() const { return _cultDic; }
  /// None has colours of its own.
  void SetCultDic(Row<protocol::dic::CultDic> value);

 private:
  Authored<GameRawImage> _iconBackground{"_iconBackground"};
  Authored<GameRawImage> _nickbackground{"_nickbackground"};
  Authored<GameRawImage> _icon{"_icon"};
  Row<protocol::dic::CultDic> _cultDic;
};
