/*
 * Joins a fight's scene to its model: it hands itself over at the start, gives spells their
 * buttons, finds the view of a fighter and shows the result. Clicks on the buttons it has filled
 * are passed on through `OnSpellClick`. The base class shows the result at once, while the fight
 * of two first darkens the field and goes on in `HandleShaded` when that tween is done.
 */
#include "combat/scene/AbstractCombatView.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "app/SceneAppManager.h"
#include "combat/core/CombatModel.h"
#include "combat/core/IManageCombat.h"
#include "combat/field/StoneDestroyVFX.h"
#include "combat/panels/SkillsInfoVisibilityHandler.h"
#include "engine/ui/Image.h"
#include "framework/Debug.h"
#include "ui/windows/WindowRehearsal.h"

namespace {

constexpr float PREPARE_SECONDS = 4;
constexpr float SHADE_ALPHA = 0.7f;
constexpr float SHADE_SECONDS = 0.7f;
constexpr float DEATH_SECONDS = 1.2f;
constexpr float CLOCK_LEAVES_SECONDS = 0.4f;

/// All that ends the fight comes in one frame: it is made ready while the first turns are played.
Task<> PrepareResult() {
  co_await Seconds(PREPARE_SECONDS);
  co_await RehearseWindows({"Templates/Fights/FightResult"});
}

}  // namespace

ITurnStatePointer& AbstractCombatView::TurnStatePointer() const { return *_turnStatePointer; }

void AbstractCombatView::Start() {
  StartRoutine(PrepareResult());
  const SceneObject* scene = &GetObject();
  // Climbs to the object right below the topmost one, whose name is taken as the scene's. From
  // Root/Arena/Panel/View it stops at Arena.
  while (scene->Parent() && scene->Parent()->Parent()) {
    scene = scene->Parent();
  }
  const auto name = detail::FromText<Scenes>::Read(scene->Name());
  const auto* combat = name ? SceneAppManager::Instance().TryGetSceneArgs<Ref<ICombat>>(*name) : nullptr;
  // A name that is no scene, missing arguments or a fight that doesn't manage views all end here
  // quietly, with nothing handed over.
  if (const auto manager = combat ? As<IManageCombat>(*combat) : Ref<IManageCombat>()) {
    manager->SetView(Ref<AbstractCombatView>(this));
  }
}

Ref<CombatSpellButton> AbstractCombatView::AddSpell(const Ref<CombatSpellData>& spell) {
  return AddSpell(spell, SpellsDisplay());
}

Ref<CombatSpellButton> AbstractCombatView::AddSpell(const Ref<CombatSpellData>& spell,
                                                    const ICombatSpellDisplay& display) {
  const auto button = display.GetNexButton();
  if (!button) {
    Debug::LogWarning("There is no place for a spell's button");
    return {};
  }
  // `ResetSpells` takes this handler off again. As buttons are reused, a handler left behind would
  // report one click twice.
  button->OnClickEvent += {this, &AbstractCombatView::HandleSpellClicked};
  button->SetData(spell);
  _buttons.push_back(button);
  return button;
}

void AbstractCombatView::ResetSpells() {
  for (const auto& button : std::exchange(_buttons, {})) {
    button->OnClickEvent -= {this, &AbstractCombatView::HandleSpellClicked};
  }
  SpellsDisplay().Reset();
}

Ref<CombatSpellButton> AbstractCombatView::GetSpell(const Ref<CombatSpellData>& spell) const {
  const auto found =
      std::ranges::find_if(_buttons, [&](const auto& button) { return button->Data() == spell; });
  if (found != _buttons.end()) {
    return *found;
  }
  // The fallback means that a result isn't proof that the spell has a button; compare its `Data`
  // if that matters.
  return _buttons.empty() ? Ref<CombatSpellButton>() : _buttons.front();
}

// Knows no fighters itself and always throws; subclasses search their own views first and come
// here when they find nobody.
Ref<ICombatPLayerView> AbstractCombatView::GetPlayer(const Ref<CombatPlayer>& player) const {
  if (!player) {
    throw std::invalid_argument("Player is Null");
  }
  throw std::invalid_argument(fmt::format("Player Not Found {}", player->UserId()));
}

Ref<ICombatPLayerView> AbstractCombatView::TryGetPlayer(const Ref<CombatPlayer>& player) const {
  try {
    // No player at all is answered with none and without a warning; only a failed search is
    // logged.
    return player ? GetPlayer(player) : Ref<ICombatPLayerView>();
  } catch (const std::exception& exception) {
    Debug::LogWarning("{0}", exception.what());
    return {};
  }
}

Ref<ICombatAnimationContent> AbstractCombatView::TryGetVFX(const std::vector<Ref<StoneComponent>>& stones,
                                                           bool isMyTurn) const {
  return _stoneDestroyVFX ? _stoneDestroyVFX->TryGetVFX(stones, isMyTurn) : Ref<ICombatAnimationContent>();
}

void AbstractCombatView::SetVFXThemeSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow) {
  if (_stoneDestroyVFX) {
    _stoneDestroyVFX->SetThemeSkin(skin, glow);
  }
}

void AbstractCombatView::HideHint() { GameField().HideHint(); }

void AbstractCombatView::ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                                      GameOverShown shown) {
  GameField().ShowEndAnimation(*gameOver);
  const auto view = ShowGameOverView(gameOver, model);
  if (shown) {
    shown(view);
  }
}

Ref<CombatGameOverView> AbstractCombatView::ShowGameOverView(const Ref<GameOverData>& gameOver,
                                                             const Ref<CombatModel>& model) {
  // Needs a result view in the scene, though the field may be missing in modes that never come
  // here.
  GameOverView().Show({.GameOverData = gameOver, .User = model->User()});
  return Ref<CombatGameOverView>(&GameOverView());
}

Ref<CombatSpellButton> OneOnOneCombatView::AddElixir(const Ref<CombatSpellData>& spell) {
  return AbstractCombatView::AddSpell(spell, ElixirDisplay());
}

Ref<ICombatPLayerView> OneOnOneCombatView::GetPlayer(const Ref<CombatPlayer>& player) const {
  for (ICombatPLayerView* view : {&LeftPlayerView(), &RightPlayerView()}) {
    // The test for a player keeps a null from matching a view that has no fighter yet; it goes on
    // to the base class, which throws.
    if (player && view->Player() == player) {
      return Ref<ICombatPLayerView>(view);
    }
  }
  return AbstractCombatView::GetPlayer(player);
}

Ref<CombatGameOverView> OneOnOneCombatView::ShowGameOverView(const Ref<GameOverData>& gameOver,
                                                             const Ref<CombatModel>& model) {
  GameOverView().Show(
      {.GameOverData = gameOver, .User = model->User(), .NextCombatCost = model->GetNextCombatCost()});
  return Ref<CombatGameOverView>(&GameOverView());
}

void OneOnOneCombatView::ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                                      GameOverShown shown) {
  // Starts clear before it is switched on, so the shade of an earlier result doesn't flash up.
  _backShade->SetColor(_backShade->GetColor().WithAlpha(0));
  _backShade->GetObject().SetActive(true);
  Tween::Alpha(_backShade, SHADE_ALPHA, SHADE_SECONDS)
      .Ease(Ease::IN_BACK)
      .OnComplete([this, model, gameOver, shown] { HandleShaded(model, gameOver, shown); });
}

void OneOnOneCombatView::HandleShaded(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                                      const GameOverShown& shown) {
  // `shown` runs the caller's code, and the steps after it still use this view, so a reference is
  // held until the end.
  const Ref<OneOnOneCombatView> alive(this);
  for (const auto& element : _hideInstantElements.All()) {
    element->SetActive(false);
  }
  for (ICombatSpellDisplay* display : {&SpellsDisplay(), &ElixirDisplay()}) {
    // The interface gives no scene object, so each display has to be a `Component` as well.
    As<Component>(Ref<ICombatSpellDisplay>(display))->GetObject().SetActive(false);
  }
  GameField().ShowEndAnimation(*gameOver);
  for (const auto& player : model->Players()) {
    if (const auto view = TryGetPlayer(player)) {
      // Whoever isn't the loser plays the win, so with no loser set all the fighters shown do.
      view->Play(player == gameOver->LoosePlayer ? FighterMove::LOSE : FighterMove::WIN);
    }
  }
  const auto view = ShowGameOverView(gameOver, model);
  if (shown) {
    shown(view);
  }
  // The loser can stand on either side, so this may also be the player himself.
  if (const auto loser = TryGetPlayer(gameOver->LoosePlayer)) {
    ShowOpponentDeath(*loser);
  }
  // The clock shrinks to nothing in 0.4 seconds rather than vanishing with the elements above.
  Tween::Scale(As<Component>(Ref<ITurnStatePointer>(&TurnStatePointer())), 0, CLOCK_LEAVES_SECONDS);
}

void OneOnOneCombatView::ShowOpponentDeath(ICombatPLayerView& player) {
  player.ShowDeathState(1, DEATH_SECONDS);
}

COMPONENT(OneOnOneCombatView);
