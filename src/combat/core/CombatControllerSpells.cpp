/*
 * Handles spells from selection to effect: the player's choice and cast go out to the server, and
 * its answers and pushes update spells, cooldowns, skills and lasting effects in the model. The
 * model is changed first and the event raised afterwards, so listeners read the new state. Records
 * that name an unknown player, spell or effect are skipped rather than treated as errors. Effects
 * are built from a table row joined with the values the server sent.
 */
#include <algorithm>

#include "combat/core/CombatController.h"
#include "combat/core/FieldChange.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/Debug.h"
#include "protocol/DicItems.pb.h"
#include "protocol/LogText.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol::combat;

namespace {

// Gives none if the tables lack the effect, and callers must check for that. The level record is
// taken by value, so it can be completed with the id and then kept by the effect.
Ref<EffectData> MakeEffect(const Dicts& dicts, uint32_t effectId, protocol::dic::EffectLevelDic level) {
  auto row = DictExt::GetEffect(dicts, effectId);
  if (!row) {
    return {};
  }
  level.set_effect_id(effectId);
  return Make<EffectData>(std::move(row),
                          std::make_shared<const protocol::dic::EffectLevelDic>(std::move(level)));
}

}  // namespace

void CombatController::SelectSpell(const Ref<CombatSpellData>& spell) {
  const Ref<CombatSpellData> before = Model()->CurrentSelectedSpell;
  const Ref<CombatSpellData> now = spell == before ? Ref<CombatSpellData>() : spell;
  // Equal only when none was selected and none is asked for. Choosing the selected spell A again
  // gives `before` A and `now` none, which clears A's mark and raises the event.
  if (now == before) {
    return;
  }
  Model()->CurrentSelectedSpell = now;
  if (before) {
    before->Selected = false;
  }
  if (now) {
    now->Selected = true;
  }
  Events()->SelectedSpellChanged(before, now);
}

void CombatController::SpellCalled(const SpellTarget& target) {
  const Ref<CombatSpellData> spell = target.Spell;
  // The mark stays until the answer arrives, so one spell has at most one request under way.
  if (std::exchange(spell->IsAwaited, true)) {
    // A quick second press is no second elixir.
    SelectSpell({});
    return;
  }
  std::vector<uint64_t> ids;
  for (const auto& player : target.Players) {
    ids.push_back(player->UserId());
  }
  // Closes the field before the selection is dropped below, which until then kept it closed.
  // `AddFieldChange` opens it again, or a refusal does.
  if (spell->IsFieldBehaviorType()) {
    Model()->IsAwaitFieldSpell = true;
  }
  const auto& info = spell->SpellCombatInfo();
  AddRequestToken(_service->PlayerAction(USE_SPELL, PointAt(target.srcX, target.srcY), {},
                                         Shared<protocol::SpellKey>(info, info->mutable_spell_key()), ids))
      ->AddResultHandler({this, &CombatController::HandleSpellAnswer, spell});
  SelectSpell({});
}

void CombatController::HandleSpellAnswer(AnswerToken<protocol::ProtoDefaultAns>& token,
                                         const Ref<CombatSpellData>& spell) {
  spell->IsAwaited = false;
  // A refused spell costs nothing: count and use flag stay as they were. After success a field
  // spell keeps waiting, since its field change is still to be shown.
  if (token.Result()->error_code() < 0) {
    if (spell->IsFieldBehaviorType()) {
      Model()->IsAwaitFieldSpell = false;
    }
    return;
  }
  // Only spells that come from an artifact are used up.
  if (spell->Artifact()) {
    --spell->Count;
  }
  spell->UseFlag = true;
  Events()->SpellUsed(spell);
}

void CombatController::HandleSpellApplied(const Shared<ProtoSpellAppliedEvt>& message) {
  const auto caster = Model()->TryGetPlayer(message->owner_user_id());
  if (!caster) {
    return;
  }
  // The caster's own spells come first, then the event spells. The second warning is only a note,
  // and the spell is still reported.
  auto spell = caster->TryGetSpell(message->spell_key());
  if (!spell) {
    spell = Model()->TryGetEventSpell(message->spell_key());
    const std::string key = protocol::LogText(message->spell_key());
    if (!spell) {
      Debug::LogWarning("ProtoSpellAppliedEvt ALL SKIP: {0}", key);
      return;
    }
    Debug::LogWarning("ProtoSpellAppliedEvt Player SKIP: {0}", key);
  }
  CombatPlayers targets;
  for (const uint64_t id : message->targets_user_ids()) {
    // Unknown targets are left out, and the event is raised even if none remains.
    if (const auto target = Model()->TryGetPlayer(id)) {
      targets.push_back(target);
    }
  }
  Events()->SpellApplied(caster, spell, targets);
}

void CombatController::HandleCooldownChanged(const Shared<ProtoSpellCoolDownChangedEvt>& message) {
  Events()->CooldownChanged(HandleCoolDowns(*message));
}

// The message counts as the complete list: a spell it does not name is ready again. With spells A
// and B and an item of 2 for A alone, A gets 2 and B gets 0. Without an own player the result is
// empty.
std::vector<Ref<CombatSpellData>> CombatController::HandleCoolDowns(
    const ProtoSpellCoolDownChangedEvt& cooldowns) {
  const auto player = Model()->MyPlayer();
  const auto spells = player ? player->Spells() : std::vector<Ref<CombatSpellData>>();
  for (const auto& spell : spells) {
    const auto found = std::ranges::find_if(
        cooldowns.items(), [&](const auto& item) { return spell->HasKey(item.spell_key()); });
    spell->SetCooldown(found == cooldowns.items().end() ? 0 : found->value());
  }
  return spells;
}

void CombatController::HandleSkillsChanged(const Shared<ProtoSkillsChangedEvt>& message) {
  SetSkillsChanges({message});
}

// Takes several changes at once so that listeners get one event for all the players concerned, and
// none if no player was found.
void CombatController::SetSkillsChanges(const SkillsChanges& changes) {
  const Dicts& dicts = Model()->Dependencies()->DictProvider->D();
  CombatPlayers players;
  for (const auto& change : changes) {
    const auto player = Model()->TryGetPlayer(change->user_id());
    if (!player) {
      continue;
    }
    player->SetPlayerSkills(change->skills());
    for (const auto& changed : change->spells_changed()) {
      const auto spell = player->TryGetSpell(changed.spell_key());
      if (!spell) {
        continue;
      }
      // The effects are replaced, not merged, so an effect the message leaves out is gone from the
      // spell.
      spell->Effects.clear();
      for (const auto& info : changed.effects()) {
        // The level and the caster's scaler come from the table for the spell's level, the skills
        // from the message. Without a row the first two keep their defaults, and the effect is
        // still made.
        const auto row = DictExt::GetEffectLevelDic(dicts, info.effect_id(), spell->Level());
        protocol::dic::EffectLevelDic level;
        if (row) {
          level.set_level(row->level());
          *level.mutable_caster_skills_scaler() = row->caster_skills_scaler();
        }
        level.mutable_effect_skills()->Assign(info.effect_skills().begin(), info.effect_skills().end());
        *level.mutable_user_skills() = info.user_skills();
        if (const auto effect = MakeEffect(dicts, info.effect_id(), std::move(level))) {
          spell->Effects.push_back(effect);
        }
      }
    }
    players.push_back(player);
  }
  if (!players.empty()) {
    Events()->UserSkillsChanged(players);
  }
}

void CombatController::HandleEffectsChanged(const Shared<ProtoEffectsChangedEvt>& message) {
  // An unknown player raises no event, as `HandleEffects` then returns none.
  if (const auto player = HandleEffects(*message)) {
    Events()->EffectsChanged({player});
  }
}

Ref<CombatPlayer> CombatController::HandleEffects(const ProtoEffectsChangedEvt& message) {
  const auto player = Model()->TryGetPlayer(message.user_id());
  if (!player) {
    return {};
  }
  // The message holds the whole list, so an empty one removes all lasting effects of this player.
  player->CurrentLongEffects.clear();
  for (const auto& item : message.items()) {
    protocol::dic::EffectLevelDic level;
    level.set_level(static_cast<uint32_t>(item.level()));
    *level.mutable_effect_skills() = item.effect_skills();
    *level.mutable_user_skills() = item.total_caster_modifiers();
    const auto effect = MakeEffect(Model()->Dependencies()->DictProvider->D(), item.id(), std::move(level));
    if (!effect) {
      continue;
    }
    effect->LeftTurns = item.left_turns();
    // Scaled down by 1000: a `left_time` of 30000 is set as 30.
    effect->SetTimeLeft(item.left_time() / 1000);
    // The owner is the player who carries the effect, not the one who cast it, and the modifiers
    // below are looked up by the same id.
    effect->OwnerUserId = player->UserId();
    effect->CurrentStackSize = item.stack_size();
    effect->Mods = Model()->ArtifactModifiers(player->UserId(), item.spellkey().spell_id(), item.id());
    player->CurrentLongEffects.push_back(effect);
  }
  return player;
}
