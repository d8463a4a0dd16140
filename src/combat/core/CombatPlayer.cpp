/*
 * Builds a fighter from the record the fight sends and keeps his skills current. OnMade does the
 * building once: it reads the skills, makes and sorts the spells with the items behind them, and
 * looks for a pet among the slots. After that only SetPlayerSkills changes the values, replacing
 * both sets at once and noting the differences. Health, mana and the pet's health are all read
 * from the absolute set.
 */
#include "combat/core/CombatPlayer.h"

#include <algorithm>

#include "combat/core/CombatDependencies.h"
#include "data/caches/CacheManager.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"

using enum UserSkillsIndexes;

namespace {

/// What stands in bars or in no place at all.
constexpr UserSkillsIndexes NOT_LISTED[] = {
    EXTRA_HEALTH_CURRENT_SKILL, MAX_HEALTH_SKILL,       MAX_MANA_SKILL,
    CURRENT_HEALTH_SKILL,       CURRENT_MANA_SKILL,     STUN_SKILL,
    BLOCK_SPELL_SKILL,          EXTRA_HEALTH_MAX_SKILL, TOTAL_MANA_BOOST_SKILL,
    CURRENT_MANA_BOOST_SKILL,
};

/// The item behind an elixir, of which the fight tells only how much is left.
Ref<ArtifactData> MakeElixir(const protocol::combat::SpellCombat& spell,
                             const CombatDependencies& dependencies, const Ref<UserData>& owner) {
  // An id of 0 means that no item stands behind the spell. An id without a row in the static data
  // is treated the same way.
  const uint32_t artikulId = spell.spell_key().artikul_id();
  if (artikulId == 0) {
    return {};
  }
  const auto row = DictExt::GetArtikul(dependencies.DictProvider->D(), artikulId);
  if (!row) {
    return {};
  }
  const auto info = std::make_shared<protocol::ArtifactInfo>();
  info->set_artikul_id(artikulId);
  auto& skills = *info->mutable_skills();
  // Setting a value by index needs an entry that exists, so the list is filled with zeros to its
  // full length first.
  skills.mutable_art_skills()->Resize(protocol::consts::ArtSkillsConsts_ARRAYSIZE, 0);
  skills.set_art_skills(protocol::consts::ART_SKILL_CURRENT_DURABILITY, spell.cast_count());
  skills.mutable_user_skills()->Assign(row->user_skills().begin(), row->user_skills().end());
  const auto elixir = ArtifactData::Create(Shared<protocol::ArtifactInfo>(info), dependencies.LoggedUser,
                                           *dependencies.DictProvider);
  // The item is created with the logged-in user, yet it may belong to any fighter, so its owner is
  // set separately.
  elixir->OwnerUser = owner;
  return elixir;
}

}  // namespace

CombatPlayer::CombatPlayer(Shared<protocol::combat::PlayerInfo> playerInfo, Ref<UserData> user,
                           Ref<CombatDependencies> dependencies)
    : _playerInfo(std::move(playerInfo)), _user(std::move(user)), _dependencies(std::move(dependencies)) {}

CombatPlayer::~CombatPlayer() = default;

void CombatPlayer::OnMade() {
  // Moved out of the member, so the fighter doesn't hold the dependencies beyond this step. A
  // second call would find them empty.
  const auto dependencies = std::exchange(_dependencies, {});
  SetPlayerSkills(_playerInfo->user_skills());
  for (const auto& record : ShareRecords(_playerInfo, *_playerInfo->mutable_spells())) {
    const auto spell = dependencies->CombatSpellFactory->Create(dependencies->DictProvider->D(), record);
    // Spells unknown to the static data are left out, so whoever goes through Spells() can count
    // on a SpellDic.
    if (!spell->SpellDic) {
      continue;
    }
    spell->SpellSkills = Skills::ParseSkills(record->skills());
    spell->Player = Ref<CombatPlayer>(this);
    spell->Balance = _user;
    spell->SetArtifact(MakeElixir(*record, *dependencies, _user));
    _spells.push_back(spell);
  }
  // Being stable, the sort leaves spells that compare equal in the order of the record.
  std::ranges::stable_sort(_spells,
                           [](const auto& a, const auto& b) { return SpellData::SortSpells(*a, *b) < 0; });

  const auto caches = dependencies->Game->Get<CacheManager>();
  for (auto& slot : *_playerInfo->mutable_slots()) {
    // The first item with a bot_id becomes the pet, and later slots are not looked at. Without the
    // caches there is no pet.
    if (_pet || !caches) {
      break;
    }
    const auto artifact = caches->Artifacts()->GetArtifact(
        Shared<protocol::ArtifactInfo>(_playerInfo, slot.mutable_artifact()), _user);
    if (artifact && artifact->ArtikulDic() && artifact->ArtikulDic()->bot_id() != 0) {
      // The pet links back only weakly; otherwise fighter and pet would keep each other alive.
      _pet = Make<PetData>(artifact, Ref<CombatPlayer>(this));
    }
  }
}

uint64_t CombatPlayer::UserId() const { return _playerInfo->user_info().user_id(); }
uint32_t CombatPlayer::Level() const { return _playerInfo->user_info().level(); }
uint32_t CombatPlayer::Rank() const { return _playerInfo->user_info().rank_id(); }
uint32_t CombatPlayer::Side() const { return _playerInfo->user_side(); }

Ref<CombatSpellData> CombatPlayer::TryGetSpell(const protocol::SpellKey& key) const {
  const auto found = std::ranges::find_if(_spells, [&](const auto& spell) { return spell->HasKey(key); });
  return found == _spells.end() ? Ref<CombatSpellData>() : *found;
}

void CombatPlayer::SetPlayerSkills(const PlayerSkills& skills) {
  Skills absolute;
  Skills releative;
  for (const auto& skill : skills) {
    // The message carries no ids: a skill's place in the list is its id, taken from the count so
    // far. The third entry gets 2.
    absolute.AddSkill({absolute.Count(), skill.absolute_value()});
    releative.AddSkill({releative.Count(), skill.relative_value()});
  }
  // The first set has nothing to be compared with. Without this check, a starting health of 500
  // would show up as a gain of 500.
  if (_absoluteSkills.Count() > 0) {
    const auto note = [&](UserSkillsIndexes skill, int64_t& delta) {
      if (const Skill* now = absolute.Find(static_cast<int32_t>(skill))) {
        // New minus old, so a loss is negative: 500 falling to 380 gives -120. A skill that the
        // new set lacks leaves its delta as it was.
        delta = now->Value - Value(skill);
      }
    };
    note(EXTRA_HEALTH_CURRENT_SKILL, LastExtraHealthDelta);
    note(MAX_HEALTH_SKILL, TotalHealthDelta);
    note(MAX_MANA_SKILL, TotalManaDelta);
    note(CURRENT_HEALTH_SKILL, LastHealthDelta);
    note(CURRENT_MANA_SKILL, LastManaDelta);
  }
  // Only now may the old values go, since the differences above read them through Value().
  _absoluteSkills = std::move(absolute);
  _releativeSkills = std::move(releative);
}

std::vector<int32_t> CombatPlayer::FiltredAbsoluteSkillsIndexes() const {
  std::vector<int32_t> ids;
  for (const auto& [id, skill] : _absoluteSkills) {
    // Skills whose bonus amounts to nothing are left out along with those in NOT_LISTED, so the
    // result may be empty.
    if (skill.Bonus().amount != 0 &&
        std::ranges::find(NOT_LISTED, static_cast<UserSkillsIndexes>(id)) == std::end(NOT_LISTED)) {
      ids.push_back(id);
    }
  }
  return ids;
}

PetData::~PetData() = default;
std::string PetData::Title() const { return _artifact->Title(); }
