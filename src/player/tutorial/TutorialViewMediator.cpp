/*
 * Plays the script of the first session on its view. SetupView shows the fighters, gives the
 * conveyor a list of values for each kind of action and starts the first step after a delay. From
 * then on presses, the combat button, the fight's events and the end of the registration call
 * GotoNextState, and the conveyor runs the actions of the step. During the fight a shade with
 * holes covers the screen; `_holes` and `_calmAt` tell where it is open and when it may appear.
 */
#include "player/tutorial/TutorialViewMediator.h"

#include <algorithm>

#include "combat/tutorial/TutorialCombatView.h"
#include "data/player/UserData.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Image.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "player/registration/RegistrationView.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModWorld.pb.h"
#include "resources/animated/InIdleOutSkeletalAnimation.h"
#include "session/audio/AudioController.h"
#include "session/managers/AudioManager.h"
#include "ui/guide/GraphicPointerView.h"
#include "ui/guide/MessageBubbleView.h"
#include "ui/guide/ShapePointer.h"
#include "ui/guide/TutorialStepsConveyor.h"

namespace {

constexpr float BEFORE_FIRST_STEP = 1;
constexpr float BEFORE_FIRST_MOVE = 0.5f;
constexpr float SHADE_SECONDS = 1.8f;
constexpr float FADE_SECONDS = 0.25f;
/// Lighter than for other hints: who learns the field has to see all of it.
constexpr float FIGHT_SHADE = 0.4f;
/// From the first stone that bursts until the blow has been seen.
constexpr float BLOW_SECONDS = 2;
/// During the fight the owl speaks so much lower, where no stone is hidden.
constexpr float BELOW_FIELD = 46;

// One bubble for each step with Dialogue, in the script's order: "1" and "2" belong to start_game,
// the five LEFT ones to first_battle 2 to 6, and "6" to first_battle_win 2.
std::vector<MessageBubbleViewArgs> Bubbles() {
  const auto bubble = [](const char* key, MessageBubbleState state, float x, float y) {
    return MessageBubbleViewArgs{
        .State = state,
        .Text = GameLocalization::GetTranslation(std::string("TUTORIAL/BUBLE_DIALOGUE_") + key),
        .NormalizedX = x,
        .NormalizedY = y};
  };
  using enum MessageBubbleState;
  std::vector<MessageBubbleViewArgs> bubbles = {
      bubble("1", DEFAULT, 0.96860284f, 0.8871795f), bubble("2", DEFAULT, 0.043956045f, 0.8871795f),
      bubble("3", LEFT, 0.5f, 0.9145299f),           bubble("3_1", LEFT, 0.5f, 0.9145299f),
      bubble("4", LEFT, 0.5f, 0.9145299f),           bubble("4_1", LEFT, 0.5f, 0.9145299f),
      bubble("5", LEFT, 0.5f, 0.9145299f),           bubble("6", DEFAULT, 0.038674034f, 0.8717949f)};
  // Chosen by index, these are "3" and "3_1"; a bubble inserted before them would shift the size
  // to the wrong ones.
  bubbles[2].Size = bubbles[3].Size = Vector2{556, 135};
  return bubbles;
}

std::vector<GraphicPointerViewArgs> Pointers() {
  using enum GraphicPointerAnimation;
  // Seven entries for the seven steps with Pointer: three for start_game, the three swipes for
  // first_battle 2, 4 and 6, and the last for first_battle_win 2.
  return {{click, {470, -265}},     {click, {-170, -245}}, {click, {50, -32}}, {swipe_down, {-10, 260}},
          {swipe_down, {-10, 360}}, {swipe_up, {-10, 80}}, {click, {0, 0}}};
}

/// The column where the player moves, and the plate on which he sees what comes of it.
std::vector<std::vector<Hole>> Overlaps(const std::vector<Ref<Sprite>>& sprites) {
  // Each hole has a sprite, a position and a size. `at` throws if the scene has fewer than two
  // sprites.
  const Hole first{sprites.at(0), {45, 98}, {181, 630}};
  const Hole column{sprites.at(0), {45, 170}, {181, 630}};
  const Hole own{sprites.at(1), {-456, 295}, {725, 215}};
  const Hole opponent{sprites.at(1), {456, 295}, {725, 215}};
  // For first_battle 2 to 6. The column is open in steps 2, 4 and 6, where the pointer shows a
  // move; steps 3 and 5 show only the player's own plate.
  return {{first, opponent}, {own}, {column, own}, {own}, {column, opponent}};
}

/// On a larger screen the plates stand further out, and on a higher one the sky above the field shows.
std::vector<Hole> OnScreen(std::vector<Hole> holes, Vector2 size) {
  constexpr Vector2 USUAL_SIZE{1280, 720};
  constexpr float FIELD_TOP = 300;
  // Half of what the screen has beyond the usual size, and zero on smaller ones: 1600 by 900 gives
  // 160 and 90.
  const Vector2 more{std::max(size.x - USUAL_SIZE.x, 0.0f) / 2, std::max(size.y - USUAL_SIZE.y, 0.0f) / 2};
  for (Hole& hole : holes) {
    const float top = hole.Position.y + hole.Size.y / 2;
    // Wide holes are plates, tall ones columns. With 160 and 90 more, the plate at -456, 295 moves
    // to -616, 385.
    if (hole.Size.x > hole.Size.y) {
      hole.Position += {hole.Position.x < 0 ? -more.x : more.x, more.y};
    } else if (more.y > 0 && top > FIELD_TOP) {
      // Cuts the top and leaves the bottom in place. The first column reaches from -217 to 413; it
      // loses 113, becomes 517 high and moves from 98 to 41.5, so that it still begins at -217.
      hole.Size.y -= top - FIELD_TOP;
      hole.Position.y -= (top - FIELD_TOP) / 2;
    }
  }
  return holes;
}

}  // namespace

void TutorialViewMediator::OnMade() {
  AbstractCozyViewMediator::OnMade();
  // Appended before there is a view, so the callback asks for it only when it runs.
  Controller()->Conveyor()->Append<int>(StepActionType::StartCombat, {0},
                                        [this](int) { View()->PodiumTweens().PlaySecond(); });
}

void TutorialViewMediator::SetupView(const Ref<TutorialView>& view) {
  if (const auto manager = Model()->Game->Get<AudioManager>()) {
    manager->Controller()->SetSoundFXEnabled(false);
    manager->Controller()->PlayMusic(PlayLists::ARENA_COMBAT_THEME);
  }
  // Without a story no listener is attached and no step prepared, and ShowFighters, which needs an
  // isle, is not reached.
  if (!Model()->HasStory()) {
    ShowState(TutorialViewStates::REGISTARTION);
    return;
  }
  Listen(view->RegistrationView(), &RegistrationView::OnRegistrationComplete,
         {this, &TutorialViewMediator::GotoNextState});
  Listen(view->ClickHandler(), &ComponentPointerClickHandler::OnClickEvent,
         {this, &TutorialViewMediator::GotoNextState});
  Listen(view->StartCombatButton(), &Button::ClickedEvent,
         {this, &TutorialViewMediator::HandleStartCombatClicked});
  Listen(Events(), &TutorialEvents::RequestPrepareCombatViewEvent,
         {this, &TutorialViewMediator::HandleCombatView});
  Listen(Events(), &TutorialEvents::RequestPrepareGuideViewEvent,
         {this, &TutorialViewMediator::HandleGuideView});
  Listen(Events(), &TutorialEvents::CombatCompleteEvent, {this, &TutorialViewMediator::HandleCombatComplete});
  Listen(view->CombatView().GameField(), &GameFieldComponent::OnStoneDestroyed,
         {this, &TutorialViewMediator::LiftShade});
  view->CombatOverlap().GetRect().SizeChangedEvent += {this, &TutorialViewMediator::PlaceHoles};
  ShowFighters();
  PrepareSteps();
  _delay = DelayedCall(BEFORE_FIRST_STEP, {this, &TutorialViewMediator::Begin}).RealTime().Link(*view);
}

void TutorialViewMediator::ResetView(const Ref<TutorialView>&) {
  // Otherwise Begin, the step after the guide's pause or a fade could still run for a view that
  // has been taken away.
  _delay.Kill();
  _shading.Kill();
}

void TutorialViewMediator::ShowFighters() {
  const Dicts& dicts = Model()->Game->Get<IDictProvider>()->D();
  const auto view = View();
  if (const auto row = DictExt::GetTutorialUIPointerDic(dicts, TutorialModel::PointerId)) {
    view->PointerView().SetGraphicPointer(AssetOrNone(TutorialUIPointerDicExt::GetView, *row));
  }
  if (const auto apr = Model()->User()->Apr()) {
    view->LeftPlayer().SetAssetId(AprDicExt::Get1024CombatAssetId(*apr->Data()));
  }
  // Only the first isle counts. If the monster or its row is not found, the right figure is left
  // as it is.
  const auto monster =
      DictExt::GetMonsterDic(dicts, Model()->IsleAns->isle_data(0).monster_info().monster_id());
  if (const auto apr = monster ? DictExt::GetApr(dicts, monster->apr_id()) : Row<protocol::dic::AprDic>()) {
    view->RightPlayer().SetAssetId(AprDicExt::Get1024CombatAssetId(*apr));
  }
  view->PodiumTweens().PlayFirst();
}

void TutorialViewMediator::PrepareSteps() {
  const auto view = View();
  const auto steps = Controller()->Conveyor();
  steps->Append<MessageBubbleViewArgs>(
      StepActionType::Dialogue, Bubbles(),
      [view](const auto& args) {
        view->MessageBubble().GetObject().SetActive(true);
        view->MessageBubble().Init(args);
        // Only the bubbles of the fight are LEFT, so the others keep the place that Init gives
        // them.
        if (args.State == MessageBubbleState::LEFT) {
          view->MessageBubble().GetRect().SetAnchoredPosition({0, -BELOW_FIELD});
        }
      },
      [view] { view->MessageBubble().GetObject().SetActive(false); });
  steps->Append<GraphicPointerViewArgs>(
      StepActionType::Pointer, Pointers(),
      [view](const auto& args) {
        view->PointerView().Init(args);
        view->PointerView().GetObject().SetActive(true);
      },
      [view] { view->PointerView().GetObject().SetActive(false); });
  using enum TutorialViewStates;
  // In turn for start_game 3, first_battle 1, first_battle_win 2 and user_profile_basic 1.
  steps->Append<TutorialViewStates>(StepActionType::ChangeLayout,
                                    {SHOW_COMBAT_BUTTON, START_COMBAT, GO_TO_REGISTARTION, REGISTARTION},
                                    [this](TutorialViewStates state) { ShowState(state); });
  // The podiums have their plain size when the fight starts and grow to 1.22 after the win.
  steps->Append<float>(StepActionType::Scale, {1, 1.22f},
                       [view](float scale) { view->PodiumTweens().Scale(scale); });
  steps->Append<std::vector<Hole>>(
      StepActionType::CombatOverlap, Overlaps(view->OverlapSprites()),
      [this](const auto& holes) { Shade(holes); },
      [this, view] {
        // A fade that is still waiting would otherwise go on changing the shade after it is
        // hidden.
        _shading.Kill();
        view->CombatOverlap().Hide();
      });
}

void TutorialViewMediator::Shade(const std::vector<Hole>& holes) {
  const float alpha = FIGHT_SHADE;
  // Time left until the last blow has been seen. If a stone burst at second 10, `_calmAt` is 12; a
  // step at 10.5 waits 1.5 seconds with a clear shade and then fades it in.
  const auto wait = static_cast<float>(_calmAt - Time::Game());
  ShapePointer& overlap = View()->CombatOverlap();
  _holes = holes;
  overlap.GetObject().SetActive(true);
  // The overlay has just been activated, and its size is read in the next line, so the layout has
  // to be brought up to date first.
  Canvases::Get().Update();
  overlap.Show(OnScreen(_holes, overlap.GetRect().Size()), wait > 0 ? 0 : alpha);
  if (wait > 0) {
    _shading = FadeShade(0, alpha).Delay(wait);
  }
}

void TutorialViewMediator::PlaceHoles() {
  if (const auto view = View()) {
    ShapePointer& overlap = view->CombatOverlap();
    // Computed anew from the unadjusted `_holes`, so that repeated changes of size do not add up.
    overlap.Place(OnScreen(_holes, overlap.GetRect().Size()));
  }
}

Tween::Setup TutorialViewMediator::FadeShade(float from, float to) {
  return Tween::Number(View(), from, to, FADE_SECONDS, [view = View()](float alpha) {
    view->CombatOverlap().Overlap().SetShadeAlpha(alpha);
  });
}

void TutorialViewMediator::LiftShade() {
  // Noted even when no shade is up, because the next step's Shade has to wait for the blow as
  // well. Each further stone moves the time on.
  _calmAt = Time::Game() + BLOW_SECONDS;
  const auto view = View();
  if (!view->CombatOverlap().GetObject().IsActive()) {
    return;
  }
  if (view->PointerView().GetObject().IsActive()) {
    // He has done what he was told.
    view->PointerView().GetObject().SetActive(false);
    // Steps 3 and 5 of the fight have no pointer; their text stays, as it tells of the result and
    // asks for no move.
    view->MessageBubble().GetObject().SetActive(false);
  }
  // Stops a fade-in that is still waiting or running, or both would set the same alpha.
  _shading.Kill();
  _shading = FadeShade(FIGHT_SHADE, 0);
}

void TutorialViewMediator::ShowState(TutorialViewStates state) {
  if (state == TutorialViewStates::REGISTARTION) {
    // It closes the line at once.
    Controller()->NotifyRegistration();
  }
  // Comes after the notice, so NeedsServer is already false when the registration appears.
  View()->SetCurrentState(state);
}

void TutorialViewMediator::Begin() {
  // Earlier presses would skip the greeting.
  View()->ClickHandler().GetObject().SetActive(true);
  Controller()->NotifyViewReady();
}

void TutorialViewMediator::HandleStartCombatClicked() {
  // The figure may lack the animation; the script goes on all the same.
  if (const auto figure = View()->LeftPlayer().Get<TutorialGameLeftPlayerAnimation>()) {
    figure->ToBattle();
  }
  GotoNextState();
}

void TutorialViewMediator::HandleCombatView() { View()->CombatView().GetObject().SetActive(true); }

void TutorialViewMediator::HandleGuideView() {
  // The fight has been set up in first_battle 1, and after this pause the script goes on to the
  // first explained move.
  _delay =
      DelayedCall(BEFORE_FIRST_MOVE, {this, &TutorialViewMediator::GotoNextState}).RealTime().Link(*View());
}

void TutorialViewMediator::HandleCombatComplete() {
  const auto view = View();
  if (const auto figure = view->LeftPlayer().Get<TutorialGameLeftPlayerAnimation>()) {
    figure->ToIdle();
  }
  view->PodiumTweens().PlayThird();
  if (const auto result = view->CombatView().ResultAnimation()) {
    result->FinishAnimation();
  }
  // The podiums need one second and the shade 1.8, so the figures are back in place before
  // HandleShadeGone continues the script.
  Tween::Alpha(view->CombatView().BackShadeSprite(), 0, SHADE_SECONDS)
      .Ease(Ease::IN_BACK)
      .OnComplete({this, &TutorialViewMediator::HandleShadeGone});
}

void TutorialViewMediator::HandleShadeGone() {
  // The scene may have ended with it.
  if (const auto view = View()) {
    // The combat view is put away before the next step changes the layout.
    view->CombatView().GetObject().SetActive(false);
    GotoNextState();
  }
}
