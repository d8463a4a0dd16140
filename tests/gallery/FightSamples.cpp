/*
 * Shows the panels of a fight with two fighters read from text, in a state that the scene's fields
 * choose. Start first wires the practice world into the shared dependencies, since AddPlayer
 * builds each fighter from them. It then hands out the own fighter's spells to the buttons and
 * adds the lasting effects. Tooltips, skills, a blow and the end of the fight follow on request,
 * and they rely on the players, buttons and effects set up before them.
 */
#include "combat/core/CombatDependencies.h"
#include "combat/panels/CombatSpellButton.h"
#include "combat/panels/ICombatPLayerView.h"
#include "combat/panels/ICombatSpellDisplay.h"
#include "combat/panels/LongEffect.h"
#include "combat/panels/SkillsInfoVisibilityHandler.h"
#include "combat/panels/SpellFieldFigure.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "practice/server/ReadText.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// The panels of a fight of two, with real fighters.
class FightPanelsSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    _dependencies->Game = _practice->game;
    _dependencies->DictProvider = _practice->dicts;
    _dependencies->CombatSpellFactory = Make<CombatSpellDataFactoryOf<>>();
    _leftPlayerView->Init(AddPlayer(_left), {}, _practice->dicts->D());
    _rightPlayerView->Init(AddPlayer(_right), {}, _practice->dicts->D());
    const Ref<CombatPlayer> own = _leftPlayerView->Player();
    _leftPlayerView->SetSelect(true);
    _spells->SetCount(10);
    _elixirs->SetCount(4);
    for (const auto& spell : own->Spells()) {
      // Spells that come from an artifact all count as id 0, so a _selected or _resting of 0 would
      // match every one of them, while the default of -1 leaves ordinary ids alone.
      const int id = spell->Artifact() ? 0 : static_cast<int>(spell->Id());
      // The state is complete before the spell is handed to its button, so the button is filled
      // with the final values.
      spell->Enabled = true;
      spell->Selected = id == _selected;
      spell->SetCooldown(id == _resting ? 2 : 0);
      (spell->Artifact() ? _elixirs : _spells)->GetNexButton()->SetData(spell);
      if (spell->Selected) {
        // The aiming figure is switched on for a selected spell; if several match, the last one
        // stays in it.
        _aim->GetObject().SetActive(true);
        _aim->SetSpell(spell);
      }
    }
    AddEffects(*_leftPlayerView, *_leftEffects);
    AddEffects(*_rightPlayerView, *_rightEffects);
    // Both tooltips hang on this one check, so a scene that sets _spellTip has to set _effectTip
    // as well. Each explains the second of its kind, so at least two spell buttons and two effects
    // must be there with their data, which is why this follows AddEffects.
    if (_spellTip) {
      const auto buttons = GetObject().AllBelow<CombatSpellButton>();
      buttons[1]->GetData()->CreateContent(*_spellTip);
      GetObject().AllBelow<LongEffect>()[1]->GetData()->CreateContent(*_effectTip);
    }
    if (_showsSkills) {
      _skills->OpenAll();
    }
    if (_hit > 0) {
      _leftPlayerView->Play(FighterMove::STRIKE);
      // The loss is stored as a negative change before the move is played: a _hit of 120 becomes
      // -120.
      _rightPlayerView->Player()->LastHealthDelta = -_hit;
      _rightPlayerView->Play(FighterMove::HIT);
    }
    // Runs after the blow, so when both are asked for, the winning and losing moves are played
    // last.
    if (_isOver) {
      _leftPlayerView->Play(FighterMove::WIN);
      _rightPlayerView->Play(FighterMove::LOSE);
      _rightPlayerView->ShowDeathState(1, 0.5f);
    }
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  // Parses the text into a player record, then makes the user and the fighter from that same
  // record. It needs _practice and the game, tables and spell factory in _dependencies to be set
  // already.
  Ref<CombatPlayer> AddPlayer(const std::string& text) {
    const auto info = std::make_shared<protocol::combat::PlayerInfo>();
    practice::ReadText(text, "a sample's fighter", *info);
    // This pointer shares ownership of the whole player record while pointing at the user part
    // inside it, so the part stays valid as long as the user holds it.
    const auto user =
        UserData::Create(Shared<protocol::UserInfo>(info, info->mutable_user_info()), *_practice->dicts);
    protocol::ResourceSet money;
    money.set_money_game(148000);
    money.set_money_real(1250);
    money.set_energy(86);
    user->SetMoney(money);
    // Both fighters share one dependencies object, and this field is replaced before each is
    // constructed, so a fighter finds his own user there while he is being made.
    _dependencies->LoggedUser = user;
    const auto player = Make<CombatPlayer>(info, user, _dependencies);
    player->CultDic = user->CultDic();
    return player;
  }

  // Gives a fighter one effect for each id and refreshes the view once at the end, when the list
  // is complete.
  void AddEffects(ICombatPLayerView& view, const std::vector<int>& ids) const {
    for (const int id : ids) {
      const Dicts& dicts = _practice->dicts->D();
      // A fresh record, so the table's own row is left as it is. Skills are copied from the row of
      // level 1 if there is one and stay empty otherwise; the level is set to 3 either way.
      const auto levelDic = std::make_shared<protocol::dic::EffectLevelDic>();
      if (const auto row = DictExt::GetEffectLevelDic(dicts, static_cast<uint32_t>(id), 1)) {
        *levelDic->mutable_user_skills() = row->user_skills();
      }
      levelDic->set_level(3);
      const int count = static_cast<int>(view.Player()->CurrentLongEffects.size()) + 1;
      // No duration in milliseconds, and up to five at once.
      levelDic->mutable_effect_skills()->Add(0);
      levelDic->mutable_effect_skills()->Add(0);
      levelDic->mutable_effect_skills()->Add(5);
      const auto effect = Make<EffectData>(DictExt::GetEffect(dicts, static_cast<uint32_t>(id)), levelDic);
      // Turns and stacks vary with the position, so that the panel shows different numbers. The
      // first five effects get 2, 3, 4, 1 and 2 turns, and the second and fifth are stacked twice.
      effect->LeftTurns = static_cast<uint32_t>(count % 4 + 1);
      effect->CurrentStackSize = count % 3 == 2 ? 2 : 1;
      view.Player()->CurrentLongEffects.push_back(effect);
    }
    view.UpdateLongEffects();
  }

  Authored<ICombatPLayerView> _leftPlayerView{"leftPlayerView"};
  Authored<ICombatPLayerView> _rightPlayerView{"rightPlayerView"};
  Authored<ICombatSpellDisplay> _spells{"_spells"};
  Authored<ICombatSpellDisplay> _elixirs{"_elixirs"};
  Authored<SkillsInfoVisibilityHandler> _skills{"_skillsInfoVisibilityHandler"};
  Authored<SpellFieldFigure> _aim{"_spellfieldFigure"};
  /// Where the tooltips of the chosen spell and of an effect are shown.
  Authored<SceneObject> _spellTip{"_spellTip", Field::MAY_MISS};
  Authored<SceneObject> _effectTip{"_effectTip", Field::MAY_MISS};
  /// As the server tells of them.
  Authored<std::string> _left{"_left"};
  Authored<std::string> _right{"_right"};
  /// Ids.
  Authored<std::vector<int>> _leftEffects{"_leftEffects"};
  Authored<std::vector<int>> _rightEffects{"_rightEffects"};
  /// Ids of spells.
  Authored<int> _selected{"_selected", -1};
  Authored<int> _resting{"_resting", -1};
  // Health the right fighter loses; 0 leaves the blow out.
  Authored<int> _hit{"_hit", 0};
  Authored<bool> _showsSkills{"_showsSkills", false};
  Authored<bool> _isOver{"_isOver", false};
  std::optional<PracticeGame> _practice;
  Ref<CombatDependencies> _dependencies = Make<CombatDependencies>();
};

}  // namespace samples

COMPONENT(samples::FightPanelsSample);
