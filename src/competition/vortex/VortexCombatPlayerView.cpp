/*
 * Draws one mage's panel and drives his figure on the squad's stage. Init binds the player and
 * looks up what the bars need; after that the update methods read the current state from the same
 * shared player, so the model has to change before they are called. Health also decides the grey
 * look of face and figure, and whether a hit ends in a fall. The figure exists only if a stage was
 * set before Init, and without it the panel works alone. The small tooltip views and the coloured
 * bar used by the panel are here too.
 */
#include "competition/vortex/VortexCombatPlayerView.h"

#include "combat/panels/CombatLongEffectToolTipView.h"
#include "combat/panels/FighterFigure.h"
#include "combat/panels/SkillsInfo.h"
#include "competition/vortex/SquadStage.h"
#include "competition/vortex/VortexCombatModel.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/FillBar.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "ui/tooltips/TextToolTip.h"
#include "views/players/LevelView.h"

using enum UserSkillsIndexes;

COMPONENT(vortex::LongEffect);
COMPONENT(vortex::CombatLongEffectToolTipView);
COMPONENT(UserSkillsListToolTipView);
COMPONENT(VortexCombatProgressBar);
COMPONENT(VortexCombatPlayerView);

namespace {

constexpr float GLOW_SECONDS = 0.6f;

std::string ToolTipOf(const Row<protocol::dic::UserSkillDic>& row) {
  // Without a row the bare placeholder remains, so ShowBar still turns it into plain numbers such
  // as "30/120".
  return row ? UserSkillDicExt::GetToolTipFormattedTitleWhitValue(*row) : "$(value)$";
}

}  // namespace

// What lies on him, and what he can do

namespace vortex {

void LongEffect::SetEffects(std::vector<Ref<EffectData>> effects) {
  _effects = std::move(effects);
  // Three effects read as "3x".
  _count->SetText(std::to_string(_effects.size()) + "x");
}

Ref<BaseToolTipData> LongEffect::GetData() {
  return Make<ToolTipData<std::vector<Ref<EffectData>>>>(CombatLongEffectToolTipView::TOOL_TIP_ID, _effects);
}

void CombatLongEffectToolTipView::HandleDataChanged() {
  for (size_t i = 0; i < Data().size(); ++i) {
    const auto row = _template.Make(_root.Get());
    row->SetData(Data()[i]);
    // Rows with an odd index, the second, fourth and so on, get the background look; the others
    // get an empty one.
    row->GetRect().SetLook(i % 2 == 1 ? *_backgroundLook : "");
  }
}

}  // namespace vortex

void UserSkillsListToolTipView::HandleDataChanged() {
  _skillsInfo->Dictionaries = Game::Instance()->Get<IDictProvider>()->D();
  _skillsInfo->Player = Data();
  // What is shown by now is filled by this, the rest when it wakes.
  _skillsInfo->OnEnable();
}

void VortexCombatProgressBar::SetStoneType(protocol::combat::StonesTypes stone) {
  // The two lookups are independent. A stone without a fill leaves the bar's fill as it was, while
  // a stone without a sprite hides the icon and clears its picture.
  const std::string* fill = _fills.Find(stone);
  const Ref<Sprite>* icon = _icons.Find(stone);
  if (fill) {
    _topBar->SetFill(*fill);
  }
  if (_icon) {
    _icon->GetObject().SetActive(icon);
    _icon->SetSprite(icon ? *icon : Ref<Sprite>());
  }
}

// The panel

void VortexCombatPlayerView::Init(const Ref<CombatPlayer>& player, const Ref<IGameAudio>&,
                                  const Dicts& dicts) {
  const auto rowOf = [&](UserSkillsIndexes skill) {
    // Ids in the dictionary are one higher than the enum values: the skill with value 0 is looked
    // up under id 1.
    return DictExt::GetUserSkillDic(dicts, static_cast<int32_t>(skill) + 1);
  };
  _currentHealUserSkillDic = rowOf(CURRENT_HEALTH_SKILL);
  _currentManaUserSkillDic = rowOf(CURRENT_MANA_SKILL);
  // Has to come before the bars, effects and turn are drawn, since all of them read _player.
  SetPlayer(player);
  const auto& user = player->PlayerInfo()->user_info();
  const auto apr = DictExt::GetApr(dicts, user.apr_id());
  _title->SetText(EscapeMarkup(user.nick()));
  _apr->SetAssetId(apr ? AprDicExt::GetImageIsleAssetId(*apr) : "");
  _manaByTypeBar->SetStoneType(player->PlayerInfo()->stone_type());
  if (_stage) {
    _figure = _stage->Add(apr ? AprDicExt::Get1024CombatAssetId(*apr) : "");
    // A mage who has already fallen when the panel is built lies down at once, without waiting for
    // a hit.
    if (player->CurrentHealth() <= 0) {
      _figure->Play(FighterMove::LOSE);
    }
  }
  ShowBars();
  UpdateLongEffects();
  UpdateTurn();
  _isInit = true;
}

void VortexCombatPlayerView::UpdateTurn() {
  _turnMarker->SetActive(_player->IsTurn);
  // His own marker gives way to the turn marker, so at most one of the two is lit.
  _myPlayerMarker->SetActive(_player->IsMyPlayer && !_player->IsTurn);
  if (_player->IsTurn) {
    StepForward();
  }
}

void VortexCombatPlayerView::StepForward() {
  if (_figure) {
    _stage->StepForward(_figure);
  }
}

void VortexCombatPlayerView::UpdateUserSkill(UserSkillsIndexes skill) {
  if (skill == CURRENT_HEALTH_SKILL) {
    ShowHealth();
    // Only a positive delta is shown from here. The number for a blow comes from Play, together
    // with the HIT move.
    if (_figure && _player->LastHealthDelta > 0) {
      _figure->ShowHealthDelta(_player->LastHealthDelta);
    }
  } else if (skill == CURRENT_MANA_SKILL) {
    ShowMana();
  } else if (skill == CURRENT_MANA_BOOST_SKILL) {
    ShowManaBoost();
  }
}

void VortexCombatPlayerView::ShowBars() {
  ShowHealth();
  ShowMana();
  ShowManaBoost();
}
void VortexCombatPlayerView::ShowHealth() {
  ShowBar(*_healBar, ToolTipOf(_currentHealUserSkillDic), _player->CurrentHealth(), _player->TotalHealth());
  // Worked out anew on each call and applied without a fade, so a mage whose health rises above 0
  // again loses the grey look.
  ShowDeathState(_player->CurrentHealth() > 0 ? 0 : 1, 0);
}
void VortexCombatPlayerView::ShowMana() const {
  ShowBar(*_manaByTypeBar, ToolTipOf(_currentManaUserSkillDic), _player->CurrentMana(), _player->TotalMana());
}
void VortexCombatPlayerView::ShowManaBoost() const {
  ShowBar(*_commonManaBar, GameLocalization::GetValue("TOOL_TIP/SKILLS/MANA_BOOST"),
          _player->CurrentManaBoost(), _player->TotalManaBoost());
}

void VortexCombatPlayerView::ShowBar(ProgressBarWithText& bar, const std::string& toolTip, int64_t current,
                                     int64_t total) const {
  // The tooltip gets the numbers in any case; the text on the bar depends on SkillsNumbersEnabled.
  // With 30 of 120 the tooltip has "30/120" and the bar stands at 0.25. A total of 0 gives an
  // empty bar instead of a division by zero.
  const std::string value = std::to_string(current) + "/" + std::to_string(total);
  bar.ToolTip().SetText(StringExt::Replacer(toolTip, {{"value", value}}));
  const auto now = static_cast<double>(current);
  bar.SetText(_player->SkillsNumbersEnabled ? StringUtils::GetBarValueString(now, static_cast<double>(total))
                                            : "");
  bar.SetValue(total == 0 ? 0 : static_cast<float>(current) / static_cast<float>(total));
}

void VortexCombatPlayerView::UpdateLongEffects() {
  _longEffect->GetObject().SetActive(!_player->CurrentLongEffects.empty());
  _longEffect->SetEffects(_player->CurrentLongEffects);
}

void VortexCombatPlayerView::ShowDeathState(float grayscale, float duration) {
  // Stops a fade that may still be running, or two tweens would pull the grey value in different
  // directions. The marker below switches at once, whatever the duration.
  Tween::KillAll(*_apr);
  Tween::To(_apr, &Graphic::Grey, &Graphic::SetGrey, grayscale, duration);
  _deathStateMarker->SetActive(grayscale > 0);
  if (_figure) {
    _figure->SetGrayscale(grayscale, duration);
  }
}

Ref<LevelView> VortexCombatPlayerView::TryGetLevel() const { return {}; }

void VortexCombatPlayerView::SetSelect(bool value) {
  // The pulse never ends by itself, so it is stopped here both when the glow goes off and before a
  // new one starts. A stopped pulse can leave the alpha anywhere between 0 and 1, hence the reset
  // to 1 before the next.
  Tween::KillAll(*_glow);
  _glow->GetObject().SetActive(value);
  if (value) {
    _glow->SetAlpha(1);
    Tween::Alpha(_glow, 0, GLOW_SECONDS).Ease(Ease::IN_CIRC).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
  }
}

void VortexCombatPlayerView::Play(FighterMove move) {
  if (!_figure) {
    return;
  }
  const bool isHit = move == FighterMove::HIT;
  // Whoever acts or is hit comes to the front; for WIN and LOSE the figure keeps its place.
  if (isHit || move == FighterMove::CAST || move == FighterMove::STRIKE) {
    StepForward();
  }
  // A HIT that leaves no health is played as LOSE, so the player's health must be up to date
  // before this call. With 5 health left the figure plays HIT, with 0 it plays LOSE and the stage
  // makes way. The lost health is shown in both cases.
  const bool falls = isHit && _player->CurrentHealth() <= 0;
  _figure->Play(falls ? FighterMove::LOSE : move);
  if (falls) {
    _stage->MakeWay();
  }
  if (isHit) {
    _figure->ShowHealthDelta(_player->LastHealthDelta);
  }
}

Ref<BaseToolTipData> VortexCombatPlayerView::GetData() {
  return Make<ToolTipData<Ref<CombatPlayer>>>(UserSkillsListToolTipView::TOOL_TIP_ID, _player);
}

void VortexCombatPlayerView::OnDestroy() {
  // The field is emptied before the animation is stopped, so nothing that runs during Stop or
  // Dispose can find it here again.
  if (const auto animation = std::exchange(_combatAnimation, {})) {
    animation->Stop();
    animation->Dispose();
  }
  _player = {};
  _stage = {};
  _figure = {};
}
