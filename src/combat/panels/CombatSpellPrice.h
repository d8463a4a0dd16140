#pragma once

#include <map>

#include "engine/scene/Authored.h"

class CombatSpellData;
class PriceItemRenderer;
namespace protocol::consts {
enum Resources : int;
}

/// What one cast costs, resources before mana; what its owner lacks is marked. A free spell hides it. In a
/// squad the mana comes from stones of the owner's colour, whose sign it bears, and a boost may be due, too.
class CombatSpellPrice final : public Component {
 public:
  void SetSpell(const Ref<CombatSpellData>& spell);
  void UpdateUserBalanceChanged();
  /// The owner's mana has changed.
  void ValidateManaPrice();

 private:
  Template<PriceItemRenderer> _priceItemRendererTemplate{"_priceItemRendererTemplate"};
  Ref<CombatSpellData> _spell;
  std::map<protocol::consts::Resources, Ref<PriceItemRenderer>> _pricesViews;
  Ref<PriceItemRenderer> _manaPriceRender;
  Ref<PriceItemRenderer> _manaBoostPriceRender;
};
