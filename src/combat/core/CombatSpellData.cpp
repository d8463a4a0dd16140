/*
 * Answers what a button needs to know about one spell: whether it can be cast now, how it is aimed
 * and what it is called. Each answer is worked out anew from the dictionary row, the server's
 * record, the owner's present state and the count and cooldown kept here. Row, record, item and
 * owner may each be missing, and the queries then fall back to a default.
 */
#include "combat/core/CombatSpellData.h"

#include "combat/core/CombatPlayer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"

using protocol::dic::SpellDic;

namespace {

// A spell without a row has no flag set, so it counts as visible, as blockable and as not
// friendly.
bool HasFlag(const CombatSpellData& spell, SpellDic::SpellFlags flag) {
  return spell.SpellDic && (spell.SpellDic->flags() & flag) != 0;
}

bool HasType(const CombatSpellData& spell, protocol::combat::SpellBehaviorTypes type) {
  return spell.SpellDic && static_cast<int>(spell.SpellDic->type()) == type;
}

}  // namespace

// The base class is built first and still reads the record, which is moved into its member only
// afterwards. The record must not be null.
CombatSpellData::CombatSpellData(const Dicts& dicts, Shared<protocol::combat::SpellCombat> spellCombatInfo)
    : SpellData(dicts, spellCombatInfo->spell_key().spell_id(), spellCombatInfo->level()),
      _spellCombatInfo(std::move(spellCombatInfo)) {}

CombatSpellData::~CombatSpellData() = default;

bool CombatSpellData::HasKey(const protocol::SpellKey& key) const {
  return _spellCombatInfo && _spellCombatInfo->spell_key().spell_id() == key.spell_id() &&
         _spellCombatInfo->spell_key().artikul_id() == key.artikul_id();
}

uint32_t CombatSpellData::Level() const { return _spellCombatInfo ? _spellCombatInfo->level() : 0; }

bool CombatSpellData::CanUse() const {
  const Ref<CombatPlayer> player = Player;
  if (!player || !player->User() || !player->User()->Money()) {
    return false;
  }
  // A price of 0 passes whatever is available, even a negative amount. A price of 30 needs at
  // least 30.
  const auto covers = [](int64_t available, int64_t price) { return price == 0 || available >= price; };
  return ResourceSetExt::GreaterOrEqual(*player->User()->Money(), PriceOfUse()) &&
         covers(player->CurrentMana(), ManaPriceOfUse()) &&
         covers(player->CurrentManaBoost(), ManaBoostPriceOfUse()) && _cooldown == 0 &&
         !IsBlockedByUserSkill() && Count >= 1 && Enabled;
}

bool CombatSpellData::IsUnblockable() const { return HasFlag(*this, SpellDic::UNBLOCKABLE); }

// A spell without an owner is never blocked, and the unblockable flag outweighs both a stun and a
// spell block.
bool CombatSpellData::IsBlockedByUserSkill() const {
  const Ref<CombatPlayer> player = Player;
  return player && (player->HasStunned() || player->HasSpellBlocked()) && !IsUnblockable();
}

bool CombatSpellData::Visible() const { return !HasFlag(*this, SpellDic::INVISIBLE); }
bool CombatSpellData::IsForceEffect() const { return HasType(*this, protocol::combat::FORCE_TYPE); }
bool CombatSpellData::IsFieldBehaviorType() const { return HasType(*this, protocol::combat::FIELD_TYPE); }
bool CombatSpellData::IsUserBehaviorType() const { return HasType(*this, protocol::combat::USER_TYPE); }
bool CombatSpellData::IsFriendlyTarget() const { return HasFlag(*this, SpellDic::FRIENDLY); }

// The item's title goes before that of the row, so an elixir is called what its item is called.
std::string CombatSpellData::Title() const {
  return _artifact ? _artifact->Title() : SpellDic ? SpellDicExt::GetTitle(*SpellDic) : "";
}

std::string CombatSpellData::Description() const {
  const Ref<CombatPlayer> player = Player;
  return SpellDic ? SpellTexts::CombatSpellDescription(SpellDicExt::GetDescription(*SpellDic), *this,
                                                       player ? player->AbsoluteSkills() : Skills())
                  : "";
}

std::string CombatSpellData::AnimationAssetId() const {
  return SpellDic ? SpellDicExt::GetAnimationAssetId(*SpellDic) : "";
}

// Taking the item away leaves `Count` as it was; it does not go back to `UNLIMITED`.
void CombatSpellData::SetArtifact(Ref<ArtifactData> artifact) {
  _artifact = std::move(artifact);
  if (_artifact) {
    Count = _artifact->CurrentDurability();
  }
}

void CombatSpellData::SetCooldown(uint32_t cooldown) {
  // Has to be worked out before `_cooldown` is overwritten. Going from 2 to 0 sets the flag, while
  // 3 to 2 or 0 to 0 clears it.
  _exitFromCooldownFlag = cooldown == 0 && _cooldown != 0;
  _cooldown = cooldown;
}
