/*
 * Describes a kind of item from the static tables. Fill looks up the rows for its type, quality,
 * requirements and spells once, and the getters then read those rows. Missing kind, type and
 * quality rows are replaced by blank ones, so the getters use them without a check. Parameters are
 * the exception: they are fetched anew through the provider, which may be gone by then.
 */
#include "data/items/ArtikulData.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicSettings.pb.h"

using namespace protocol::consts;
using Kind = protocol::dic::ArtikulDic;
using Type = protocol::dic::ArtikulTypeDic;

namespace {

Ref<SpellData> MakeSpell(const Dicts& dicts, uint32_t spellId, uint32_t level) {
  auto spell = Make<SpellData>(dicts, spellId, level);
  // A spell without a row is logged and dropped, so callers have to expect null.
  if (!spell->SpellDic) {
    DictExt::LogGetWarning(spellId, "Spells");
    return nullptr;
  }
  return spell;
}

/// The row, or one without anything in it, so that an item of an unknown kind can be shown with all others.
template <class T>
const Row<T>& OrBlank(const Row<T>& row) {
  // The pointer shares ownership with an empty owner: it points at the message's static default
  // instance and never deletes it. There is one blank for each row type.
  static const Row<T> blank(std::shared_ptr<void>(), &T::default_instance());
  // This may be a reference to the argument itself. If that is a temporary, copy the result within
  // the same statement, as Fill does.
  return row ? row : blank;
}

}  // namespace

ArtikulData::~ArtikulData() = default;

void ArtikulData::Fill(Ref<ArtikulDicWrapper> artikul, const IDictProvider& provider) {
  _provider = &provider;
  // Has to be set before ArtikulDic() is called below, which reads through it.
  _artikul = std::move(artikul);
  const Dicts& dicts = provider.D();
  const Kind& row = *ArtikulDic();
  _typeDic = OrBlank(DictExt::GetArtikulType(dicts, row.type_id()));
  _quality = OrBlank(DictExt::GetItemQuality(dicts, row.quality_id()));
  // Without dismantle info, both requirements stay as they are.
  if (const auto info = DictExt::GetDismantleInfoDic(dicts, row.artikul_id())) {
    _requirements = DictExt::GetRequirementDic(dicts, info->requirement_id());
    _targetRequirements = DictExt::GetRequirementDic(dicts, info->target_requirement_id());
  }
  // An id of 0 means no spell. This spell has no level of its own and takes the quality's id:
  // quality 3 gives level 3.
  if (row.spell_id()) {
    _spell = MakeSpell(dicts, static_cast<uint32_t>(row.spell_id()), row.quality_id());
  }
  // These carry their own levels. They are appended, so Fill expects an object that it hasn't
  // filled before.
  for (const auto& info : row.spells()) {
    if (auto spell = MakeSpell(dicts, info.spell_id(), info.level())) {
      _spells.push_back(std::move(spell));
    }
  }
}

Dicts ArtikulData::CurrentDicts() const {
  const IDictProvider* provider = _provider.Get();
  // Without a provider the result is empty; callers test it before they look anything up.
  return provider ? provider->D() : Dicts();
}

const Row<Kind>& ArtikulData::ArtikulDic() const { return OrBlank(_artikul->Data()); }
uint32_t ArtikulData::ArtikulId() const { return ArtikulDic()->artikul_id(); }
uint32_t ArtikulData::TypeId() const { return ArtikulDic()->type_id(); }
std::string ArtikulData::Title() const { return ArtikulDicExt::GetTitle(*ArtikulDic()); }

std::string ArtikulData::Description() const {
  // The spells go along because the text is based on them as well as on the row.
  return SpellTexts::SpellsBasedDescription(ArtikulDicExt::GetDescription(*ArtikulDic()),
                                            AllAttachedSpells());
}

std::vector<Ref<SpellData>> ArtikulData::AllAttachedSpells() const {
  // A copy, so the own list stays unchanged. The single spell comes last, after those of the list.
  std::vector<Ref<SpellData>> spells = _spells;
  if (_spell) {
    spells.push_back(_spell);
  }
  return spells;
}

std::string ArtikulData::PossibleSlotsString() const {
  // Slots 1, 4 and 7 give "1,4,7"; no slots give an empty string.
  return fmt::format("{}", fmt::join(_typeDic->possible_slots(), ","));
}

// One common bit is enough: a mask of several flags is true as soon as one of them is set.
bool ArtikulData::HasFlag(uint32_t flag) const { return ArtikulDic()->flags() & flag; }
bool ArtikulData::HasTypeFlag(uint32_t flag) const { return _typeDic->flags() & flag; }

bool ArtikulData::IsEquipment() const { return _typeDic->possible_slots_size() > 0; }
bool ArtikulData::IsGolemItem() const { return HasFlag(Kind::GOLEM_ONLY); }
bool ArtikulData::IsDollItem() const { return HasFlag(Kind::DOLL_ITEM); }
bool ArtikulData::IsEternal() const { return HasFlag(Kind::ETERNAL); }
// This flag and NO_REPAIR forbid, so a row with flags of 0 is both sellable and repairable.
bool ArtikulData::IsSellable() const { return !HasFlag(Kind::NO_SELL); }
bool ArtikulData::IsRepairable() const { return !HasFlag(Kind::NO_REPAIR); }
bool ArtikulData::IsDismantleManufactureAssistant() const { return HasFlag(Kind::DISMANTLE_MANUFACTURE); }
bool ArtikulData::IsDismantable() const { return HasTypeFlag(Type::DISMANTABLE); }
bool ArtikulData::ShowDismantleAlert() const { return HasTypeFlag(Type::SHOW_DISMANTLE_ALERT); }
bool ArtikulData::IsDismantableOnClanIsle() const { return HasTypeFlag(Type::DISMANTABLE_ON_CLAN_ISLE); }
bool ArtikulData::IsDismantableInGolemSlot() const { return HasTypeFlag(Type::DISMANTABLE_IN_GOLEM_SLOT); }

// The kind's own values, as whole numbers. ArtifactData overrides the stack limit and both
// durabilities with those of its record.
uint64_t ArtikulData::KindSkill(int skill) const { return ValueAt(ArtikulDic()->art_skills(), skill); }

uint64_t ArtikulData::LifeDuration() const { return KindSkill(ART_SKILL_LIFE_DURATION); }
int32_t ArtikulData::StackLimit() const { return static_cast<int32_t>(KindSkill(ART_SKILL_STACK_LIMIT)); }
int32_t ArtikulData::CurrentDurability() const {
  return static_cast<int32_t>(KindSkill(ART_SKILL_CURRENT_DURABILITY));
}
int32_t ArtikulData::MaxDurability() const {
  return static_cast<int32_t>(KindSkill(ART_SKILL_MAX_DURABILITY));
}

int32_t ArtikulData::MinDurability() const {
  const Dicts dicts = CurrentDicts();
  // The critical value is capped by the maximum: a parameter of 10 gives 10 for a maximum of 100,
  // but 5 for a maximum of 5. MaxDurability() is virtual, so an owned item is measured by its
  // record. Without tables it is 0.
  return dicts ? std::min(DictExt::GetIntParameter(dicts, "critical_durab"), MaxDurability()) : 0;
}

std::string ArtikulData::BigBgSubstrateAssetId() const {
  const std::string own = ArtikulDicExt::GetBigBgSubstrateAssetId(*ArtikulDic());
  // The item's own picture goes first; the quality's stands in when it names none.
  return own.empty() ? ItemQualityDicExt::GetBigBgSubstrateAssetId(*_quality) : own;
}

std::string ArtikulData::MiddleBgSubstrateAssetId() const {
  const std::string own = ArtikulDicExt::GetMiddleBgSubstrateAssetId(*ArtikulDic());
  return own.empty() ? ItemQualityDicExt::GetMiddleBgSubstrateAssetId(*_quality) : own;
}
