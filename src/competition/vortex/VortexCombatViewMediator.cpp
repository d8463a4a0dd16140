/*
 * Ties the model of a squad fight to its scene. When the fight starts it builds a panel for each
 * player and listens to its clicks; afterwards events of the model are passed on to the panels
 * they concern. Choosing a spell lights up the panels it can be aimed at, and a click on one of
 * those sends the spell to the controller. Most handlers also call the base, and whether that
 * happens before or after their own work matters. A panel may be missing for a player, so lookups
 * after the start are checked.
 */
#include "competition/vortex/VortexCombatViewMediator.h"

#include <algorithm>

#include "combat/animations/CombatAnimation.h"
#include "competition/vortex/VortexCombat.h"
#include "competition/vortex/VortexCombatPlayerView.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Toggle.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;
using enum UserSkillsIndexes;

namespace {

constexpr int32_t SORTING_ORDER = 100;

}  // namespace

// From the wait to the field

Ref<CombatWaitingWindowComponent> VortexCombatViewMediator::ShowAwaitCombatWindow(
    const Ref<BackTime>& backTime) {
  const auto window = ModeMediator::ShowAwaitCombatWindow(backTime);
  const auto text = Model()->GetAwaitText();
  window->SetTitle(text.Title);
  window->SetDescription(text.Description);
  return window;
}

void VortexCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  // The cast to a reference throws if another kind of view is passed in.
  Toggle& numbers = dynamic_cast<VortexCombatView&>(*view).ShowHideSkillsNumbersButton();
  // Set silently, so that bringing the switch in line with the model doesn't count as a click by
  // the user.
  numbers.SetIsOnSilently(Model()->SkillNumbersOnBarsEnabled);
  Listen(numbers, &Toggle::ChangedEvent, {this, &VortexCombatViewMediator::HandleClickShowHideSkillsNumbers});
  ModeMediator::SetupView(view);
}

void VortexCombatViewMediator::HandleInitEvent() {
  const auto view = View();
  const Dicts dicts = Dependencies()->DictProvider->D();
  for (const auto& player : Model()->Players()) {
    // The order counts: AddPlayer yields a panel that already has its stage, Init then binds the
    // player and puts up the figure, and clicks are listened to last.
    const auto panel = As<VortexCombatPlayerView>(view->AddPlayer(As<VortexCombatPlayer>(player)));
    panel->Init(player, Dependencies()->Audio, dicts);
    panel->SetCombatAnimation(Make<CombatAnimation>(
        AnimationCounter(), Ref<SceneObject>(&panel->AnimationParent()), SORTING_ORDER));
    Listen(panel, &VortexCombatPlayerView::ClickedEvent,
           {this, &VortexCombatViewMediator::HandleClickOnPlayer});
  }
  // The base goes on only when all the panels stand.
  ModeMediator::HandleInitEvent();
}

void VortexCombatViewMediator::AddGameProcessEventsHandlers() {
  Listen(Events(), &CombatEvents::SwitchTurn, {this, &VortexCombatViewMediator::HandleTurn});
  ModeMediator::AddGameProcessEventsHandlers();
}

void VortexCombatViewMediator::HandleTerminate(protocol::combat::TerminateReason reason) {
  // A cancelled search for opponents gets a message of its own and doesn't reach the base. The
  // other reasons are handled there.
  if (reason != protocol::combat::MATHCMAKING_CANCEL) {
    ModeMediator::HandleTerminate(reason);
    return;
  }
  const auto args = Make<AlertArgs>();
  args->Description = GetValue("VORTEX/COMBAT/TERMINATED/MATHCMAKING_CANCEL_REASON");
  Alert::Show(args);
}

// The squads

void VortexCombatViewMediator::HandleTurn() {
  // All panels are refreshed, not just the one whose turn begins, because the marker must also go
  // out on the one before.
  for (const auto& player : Model()->Players()) {
    if (const auto panel = View()->PanelOf(player)) {
      panel->UpdateTurn();
    }
  }
}

void VortexCombatViewMediator::HandleUserSkillsChangedEvent(const CombatEvents::Players& players) {
  ModeMediator::HandleUserSkillsChangedEvent(players);
  for (const auto& player : players) {
    // The delta was left by SetPlayerSkills. A gain of 15 plays the sound and redraws the boost
    // bar, a loss of 20 only redraws it, and 0 does neither.
    const int64_t gain = As<VortexCombatPlayer>(player)->LastManaBoostDelta;
    if (gain > 0) {
      PlaySound(Sounds::ADD_MANA);
    }
    if (const auto panel = gain != 0 ? View()->PanelOf(player) : Ref<VortexCombatPlayerView>()) {
      panel->UpdateUserSkill(CURRENT_MANA_BOOST_SKILL);
    }
  }
}

void VortexCombatViewMediator::HandleClickShowHideSkillsNumbers(bool isOn) {
  for (const auto& player : Model()->Players()) {
    // The flag is set even for a player without a panel; the bars read it when they are drawn, so
    // it has to change before ShowBars.
    player->SkillsNumbersEnabled = isOn;
    if (const auto panel = View()->PanelOf(player)) {
      panel->ShowBars();
    }
  }
}

// A spell for a mage

void VortexCombatViewMediator::HandleSelectedSpell(const Ref<CombatSpellData>& spell) {
  const uint32_t mySide = Model()->JoinToCombatInfo()->my_side();
  const auto isTarget = [&](const CombatPlayer& player) {
    // A spell fits when its kind of target and the player's side agree. For a friendly spell the
    // own squad lights up (true == true), for a hostile one the opponents (false == false). With
    // no spell chosen nobody is a target, which also puts out the glow of the last choice.
    return spell && spell->IsUserBehaviorType() && spell->IsFriendlyTarget() == (player.Side() == mySide);
  };
  for (const auto& player : Model()->Players()) {
    if (const auto panel = View()->PanelOf(player)) {
      panel->SetSelect(isTarget(*player));
    }
  }
  ModeMediator::HandleSelectedSpell(spell);
}

void VortexCombatViewMediator::HandleClickOnPlayer(VortexCombatPlayerView& panel) {
  // Only a glowing panel can be a target, so a click without a fitting spell does nothing. The
  // spell is read from the model at the moment of the click.
  if (panel.Select()) {
    Controller()->SpellCalled({.Spell = Model()->CurrentSelectedSpell, .Players = {panel.Player()}});
  }
}

void VortexCombatViewMediator::HandleSpellAppliedEvent(const Ref<CombatPlayer>& owner,
                                                       const Ref<CombatSpellData>& spell,
                                                       const CombatEvents::Players& targets) {
  ModeMediator::HandleSpellAppliedEvent(owner, spell, targets);
  const std::string asset =
      spell->SpellDic ? SpellDicExt::GetAnimationOnAvatarCanvasAssetId(*spell->SpellDic) : "";
  // Both steps may come up empty: the spell may name no asset, or the asset may have no path.
  // Either way nothing is played on the panels.
  const std::string path = asset.empty() ? "" : Dependencies()->AssetProvider->GetAssetPath(asset);
  if (path.empty()) {
    return;
  }
  for (const auto& target : targets) {
    if (const auto panel = View()->PanelOf(target)) {
      // Each panel has its own animation, so a spell with three targets is played three times,
      // once on each face.
      panel->CombatAnimation()->Append(path, false);
      Debug::Log("Anim: spellId:{0} url: {1} targetPlayers.Count: {2} Player:{3}", spell->Id(), path,
                 targets.size(), panel->GetObject().Name());
    }
  }
}

// The end

void VortexCombatViewMediator::HandleGameOver() {
  // Done before the base shows the end, so that these parts of the scene don't stay visible beside
  // it. Some are only switched off, the others are destroyed for good.
  for (const auto& element : View()->HideInstantElements().All()) {
    element->SetActive(false);
  }
  for (const auto& element : View()->DestroyInstantElements().All()) {
    element->Destroy();
  }
  ModeMediator::HandleGameOver();
}

Callback<void()> VortexCombatViewMediator::NextCombat() {
  // Captures the game and not the mediator, so the callback can still run after this fight has
  // been taken down.
  return [game = Dependencies()->Game] { VortexCombat::TryRunNew(game); };
}
