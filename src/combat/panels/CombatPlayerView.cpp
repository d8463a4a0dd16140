/*
 * Shows one fighter of a combat: name, level, rank, health and mana bars, pet and lasting effects.
 * Init stores the tables and skill rows that the drawing needs and then sets the player; later
 * calls redraw single parts from that same player. Avatar, face and pet are optional and checked
 * before use. Most of the drawing reads the player unchecked, so one has to be set first.
 */
#include "combat/panels/CombatPlayerView.h"

#include "combat/core/CombatPlayer.h"
#include "combat/panels/FighterFigure.h"
#include "combat/panels/LongEffect.h"
#include "combat/panels/LongEffectsView.h"
#include "combat/panels/NickBarCultFiller.h"
#include "combat/panels/PetView.h"
#include "combat/panels/SkillsInfo.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "ui/tooltips/TextToolTip.h"
#include "views/players/LevelView.h"

using enum UserSkillsIndexes;

COMPONENT_INTERFACE(ICombatPLayerView);
COMPONENT(CombatPlayerView);

void CombatPlayerView::Init(const Ref<CombatPlayer>& player, const Ref<IGameAudio>& audio,
                            const Dicts& dicts) {
  _gameAudio = audio;
  _dicts = dicts;
  _skillsInfo->Dictionaries = dicts;
  const auto rowOf = [&](UserSkillsIndexes skill) {
    // The enum's values lie one below the ids in the table: value 0 asks for row 1.
    return DictExt::GetUserSkillDic(dicts, static_cast<int32_t>(skill) + 1);
  };
  _currentHealUserSkillDic = rowOf(CURRENT_HEALTH_SKILL);
  _currentManaUserSkillDic = rowOf(CURRENT_MANA_SKILL);
  // Has to come before SetPlayer, which hands the pet its data.
  if (_pet) {
    _pet->CurrentHealUserSkillDic = _currentHealUserSkillDic;
  }
  SetPlayer(player);
  _isInit = true;
}

void CombatPlayerView::SetPlayer(const Ref<CombatPlayer>& player) {
  for (const auto& object : _sceneObjectsForActivate.All()) {
    object->SetActive(player != nullptr);
  }
  // The same player again isn't redrawn, though the objects above are switched each time. With no
  // player the old texts remain.
  if (player != _player) {
    _player = player;
    _skillsInfo->Player = player;
    if (player) {
      ShowPlayer();
    }
  }
}

void CombatPlayerView::SetSelect(bool value) {
  _select = value;
  for (const auto& mark : _turnMarks.All()) {
    mark->SetActive(value);
  }
}

void CombatPlayerView::ShowPlayer() {
  const auto& user = _player->PlayerInfo()->user_info();
  // A nick is free text, so it is escaped lest the text field read parts of it as markup.
  _nickField->SetText(EscapeMarkup(user.nick()));
  _cultFiller->SetCultDic(_player->CultDic);
  _level->SetValue(_player->Level());
  _rank->SetRank(_player->Rank());
  ShowMana();
  ShowHealth();
  const auto apr = DictExt::GetApr(_dicts, user.apr_id());
  if (_avatar) {
    _avatar->SetAssetId(apr ? AprDicExt::Get1024CombatAssetId(*apr) : "");
  }
  if (_face) {
    _face->SetAssetId(apr ? AprDicExt::GetImageIsleAssetId(*apr) : "");
  }
  if (_pet) {
    _pet->SetVisible(_player->Pet() != nullptr);
    _pet->SetData(_player->Pet());
  }
}

void CombatPlayerView::UpdateUserSkill(UserSkillsIndexes skill) {
  if (skill == CURRENT_MANA_SKILL) {
    ShowMana();
  } else if (skill == CURRENT_HEALTH_SKILL) {
    ShowHealth();
    // Only a gain is shown here; Play shows the change that goes with a hit.
    if (_avatar && _player->LastHealthDelta > 0) {
      _avatar->ShowHealthDelta(_player->LastHealthDelta);
    }
  } else {
    _skillsInfo->UpdateInfo();
  }
}

void CombatPlayerView::ShowHealth() const {
  ShowBar(*_healBar, _currentHealUserSkillDic.get(), _player->CurrentHealth(), _player->TotalHealth());
}

void CombatPlayerView::ShowMana() const {
  ShowBar(*_manaBar, _currentManaUserSkillDic.get(), _player->CurrentMana(), _player->TotalMana());
}

void CombatPlayerView::ShowBar(ProgressBarWithText& bar, const protocol::dic::UserSkillDic* row,
                               int64_t current, int64_t total) const {
  const std::string value = std::to_string(current) + "/" + std::to_string(total);
  // The tooltip has the exact pair, such as "350/500", set into the skill's title, or the bare
  // pair if the row is missing.
  bar.ToolTip().SetText(
      row ? StringExt::Replacer(UserSkillDicExt::GetToolTipFormattedTitleWhitValue(*row), {{"value", value}})
          : value);
  const auto now = static_cast<double>(current);
  bar.SetText(_skillPbTextFormat == SkillPbTextFormat::SHORTLY
                  ? StringUtils::GetNumberStringWithSpaces(now)
                  : StringUtils::GetBarValueString(now, static_cast<double>(total)));
  // 350 of 500 fills the bar to 0.7; a total of 0 gives an empty bar instead of a division by
  // zero.
  bar.SetValue(total == 0 ? 0 : static_cast<float>(current) / static_cast<float>(total));
}

void CombatPlayerView::UpdateBalance() { _skillsInfo->UpdateBalance(); }

void CombatPlayerView::UpdateLongEffects() {
  if (!_longEffectPool) {
    _longEffectPool =
        Make<SceneObjectPool<LongEffect>>(_longEffectTemplate, _longEffectsView->LongEffectContainer());
  }
  // The list is emptied before the loop, and all icons go back before new ones are taken, so the
  // pool can hand the same ones out again.
  for (const auto& icon : std::exchange(_currentLongEffects, {})) {
    icon->GetObject().SetActive(false);
    _longEffectPool->Release(icon);
  }
  // The choice yields a copy of the player's list, or an empty one without a player, and it lives
  // as long as the loop.
  for (const auto& effect : _player ? _player->CurrentLongEffects : std::vector<Ref<EffectData>>()) {
    const auto icon = _longEffectPool->Get();
    icon->SetData(effect);
    // The pool hands them out in an order of its own.
    icon->GetObject().SetAsLastSibling();
    icon->GetObject().SetActive(true);
    _currentLongEffects.push_back(icon);
  }
  // Sounds at each refresh that leaves at least one icon, whether or not an effect is new.
  if (!_currentLongEffects.empty() && _gameAudio) {
    _gameAudio->PlaySound(Sounds::SHOW_SPELL_EFFECT);
  }
  _longEffectsView->ValidateControlsEnabled(static_cast<int32_t>(_currentLongEffects.size()));
  _longEffectsView->GetObject().SetActive(!_currentLongEffects.empty());
}

void CombatPlayerView::ShowDeathState(float grayscale, float duration) {
  if (_avatar) {
    _avatar->SetGrayscale(grayscale, duration);
  }
}

Ref<LevelView> CombatPlayerView::TryGetLevel() const { return _level; }
Ref<IPetView> CombatPlayerView::TryGetPet() const { return Ref<IPetView>(_pet.Get()); }

void CombatPlayerView::Play(FighterMove move) {
  if (!_avatar) {
    return;
  }
  _avatar->Play(move);
  if (move == FighterMove::HIT) {
    // The player's last change is read here, so it must be up to date before the hit is played.
    _avatar->ShowHealthDelta(_player->LastHealthDelta);
  }
}

void CombatPlayerView::OnDestroy() {
  // Pool and icons are dropped together; no icon is released one by one, since nothing will take
  // it again.
  _longEffectPool = {};
  _currentLongEffects.clear();
  _gameAudio = {};
  _player = {};
  _currentHealUserSkillDic = {};
  _currentManaUserSkillDic = {};
}
