#pragma once

#include "engine/ui/Text.h"
#include "session/school/SchoolSpellData.h"
#include "views/price/Price.h"

/// What a spell does at one of its levels, and what a use costs: `<SpellLevel field="_level"/>`.
class SpellDescriptionGroup final : public Component {
 public:
  /// At the level that it has. The title's text has a place for it, "$(value)$".
  void Init(const SpellData& spell, const char* titleKey, const Ref<Payer>& payer);
  /// At the next one, which must be there.
  void InitNext(const SchoolSpellData& spell, const Ref<Payer>& payer);

 private:
  void ShowPrices(const protocol::ResourceSet& cost, int64_t manaPrice, const Ref<Payer>& payer);

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Price> _price{"_price"};
  Authored<PriceItemRenderer> _manaPrice{"_manaPrice"};
};
