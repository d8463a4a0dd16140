/*
 * Implements the game's animation interface on the FigurePlayer of the same object.
 * FigureAnimation does the playing and turns the player's CompletedEvent into CompleteEvent for
 * plays that aren't looped. The world variant passes order and colour to the Renderer and takes
 * clicks through a Collider. The canvas variant works on a FigureGraphic instead.
 */
#include "resources/animations/FigureAnimation.h"

#include "engine/motion/FigureGraphic.h"
#include "engine/motion/FigureRenderer.h"
#include "engine/ui/Collider.h"

namespace {

constexpr Vector2 CLICK_AREA{200, 200};

// Null without a figure. A figure must hold at least one animation, as front() needs a list that
// isn't empty.
const Figure::Animation* FirstOf(const FigurePlayer& player) {
  return player.GetFigure() ? &player.GetFigure()->Animations().front() : nullptr;
}

}  // namespace

FigurePlayer& FigureAnimation::Player() const { return *Get<FigurePlayer>(); }

void FigureAnimation::Play(bool loop) {
  if (const auto* first = FirstOf(Player())) {
    // The class name in the call switches off virtual dispatch. GameVectorAnimation overrides the
    // named Play to call Play(bool), so a virtual call would recurse without end.
    FigureAnimation::Play(first->name, loop);
  }
}

void FigureAnimation::Play(std::string_view state, bool loop) {
  FigurePlayer& player = Player();
  // A looped play takes back the notice that an earlier one still owes.
  player.CompletedEvent -= {this, &FigureAnimation::HandleCompleted};
  // Since the handler was removed just before, it is subscribed once at most, however many plays
  // follow one another.
  if (!loop) {
    player.CompletedEvent += {this, &FigureAnimation::HandleCompleted};
  }
  player.Play(state, loop);
}

void FigureAnimation::Stop() { Player().Stop(); }
void FigureAnimation::Pause() { Player().Pause(); }

void FigureAnimation::HandleCompleted() {
  // Unsubscribes before the event is raised. A listener may start the next single play from inside
  // CompleteEvent, and removing the handler afterwards would take away that play's notice.
  Player().CompletedEvent -= {this, &FigureAnimation::HandleCompleted};
  CompleteEvent(*this);
}

std::string GameSkeletalAnimation::GetFirstAnimationName() const {
  const auto* first = FirstOf(Player());
  return first ? first->name : std::string();
}
float GameSkeletalAnimation::GetFirstAnimationDuration() const {
  const auto* first = FirstOf(Player());
  return first ? first->Length() : 0;
}

// The flag is kept even if the object has no collider to switch.
void GameSkeletalAnimation::SetInteractable(bool interactable) {
  _interactable = interactable;
  if (auto collider = Get<Collider>()) {
    collider->SetEnabled(interactable);
  }
}

int GameSkeletalAnimation::SortingLayerId() const { return Get<Renderer>()->SortingLayerId(); }
void GameSkeletalAnimation::SetSortingLayerId(int id) { Get<Renderer>()->SetSortingLayerId(id); }
int GameSkeletalAnimation::SortingOrder() const { return Get<Renderer>()->SortingOrder(); }
void GameSkeletalAnimation::SetSortingOrder(int order) { Get<Renderer>()->SetSortingOrder(order); }
void GameSkeletalAnimation::SetGrayscale(float value) {
  Get<Renderer>()->Properties().Set("_GrayscaleAmount", value);
}
void GameSkeletalAnimation::SetAlpha(float value) {
  // Replaces the whole property with white at the given alpha, so another tint set under "_Color"
  // doesn't survive.
  Get<Renderer>()->Properties().Set("_Color", WHITE.WithAlpha(value));
}

void GameSkeletalAnimation::OnPointerClick(PointerData&) { ClickEvent(*this); }

void GameVectorAnimation::Awake() {
  // A collider that the object already has keeps its own size.
  if (!Get<Collider>()) {
    GetObject().Add<BoxCollider>()->SetSize(CLICK_AREA);
  }
}

bool GameSkeletalUiAnimation::Interactable() const { return Get<FigureGraphic>()->TakesHits(); }
void GameSkeletalUiAnimation::SetInteractable(bool interactable) {
  Get<FigureGraphic>()->SetTakesHits(interactable);
}
void GameSkeletalUiAnimation::SetGrayscale(float value) { Get<FigureGraphic>()->SetGrey(value); }
void GameSkeletalUiAnimation::SetAlpha(float value) { Get<FigureGraphic>()->SetAlpha(value); }
Rect GameSkeletalUiAnimation::Bounds() const { return GetRect().LocalRect(); }

COMPONENT_INTERFACE(IGameAnimation);
COMPONENT(GameSkeletalAnimation);
COMPONENT(AvatarAnimation);
COMPONENT(SpellAnimation);
COMPONENT(GameVectorAnimation);
COMPONENT(MonsterAnimation);
COMPONENT(GameSkeletalUiAnimation);
