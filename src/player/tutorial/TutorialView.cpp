/*
 * Moves the figures and podiums of the first session's scene and lets the player switch the music.
 * TutorialView hands itself to the tutorial manager when it starts; from then on the mediator
 * calls its parts. PodiumTweens and the figure's animation act only when told to, while the music
 * toggle works by itself.
 */
#include "player/tutorial/TutorialView.h"

#include "combat/tutorial/TutorialCombatView.h"
#include "data/player/UserSettings.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "player/registration/RegistrationView.h"
#include "session/audio/AudioController.h"
#include "session/managers/AudioManager.h"
#include "session/managers/ITutorialManager.h"
#include "ui/elements/Buttons.h"
#include "ui/guide/GraphicPointerView.h"
#include "ui/guide/MessageBubbleView.h"
#include "ui/guide/ShapePointer.h"

COMPONENT(PodiumTweens);
COMPONENT(TutorialGameLeftPlayerAnimation);
COMPONENT(TutorialAdditionalView);
COMPONENT(TutorialView);

namespace {

constexpr float PODIUM_SECONDS = 1;

}  // namespace

void PodiumTweens::PlayFirst() {
  // The podiums end at -362 and 362. PlaySecond widens this to 435, and PlayThird comes back to
  // 362.
  Part(362);
  Tween::Alpha(_leftSprite, 1, PODIUM_SECONDS);
  Tween::Alpha(_rightSprite, 1, PODIUM_SECONDS);
}

void PodiumTweens::Part(float distance) {
  Tween::LocalMoveX(_leftTransform, -distance, PODIUM_SECONDS);
  Tween::LocalMoveX(_rightTransform, distance, PODIUM_SECONDS);
}

void PodiumTweens::Scale(float scale) {
  Tween::Scale(_leftTransform, scale, PODIUM_SECONDS).Ease(Ease::OUT_QUAD);
  Tween::Scale(_rightTransform, scale, PODIUM_SECONDS).Ease(Ease::OUT_QUAD);
}

void TutorialGameLeftPlayerAnimation::Awake() {
  if (const auto view = Get<GameAssetViewSpriteRenderer>()) {
    Listen(view->GameAnimationView(), &GameAnimationView::AnimationCompleteEvent,
           {this, &TutorialGameLeftPlayerAnimation::HandleComplete});
  }
}

void TutorialGameLeftPlayerAnimation::Play(const std::string& change, std::string then) {
  if (const auto view = Get<GameAssetViewSpriteRenderer>()) {
    // Set before the animation starts, since HandleComplete reads it. The change is played without
    // a loop so that it comes to an end: ToBattle plays "idle_to_battle" once, then "battle" over
    // and over.
    _next = std::move(then);
    view->GameAnimationView().SetLoop(false);
    view->GameAnimationView().PlayAnimation(change);
  }
}

void TutorialGameLeftPlayerAnimation::HandleComplete() {
  if (!_next.empty()) {
    auto& figure = Get<GameAssetViewSpriteRenderer>()->GameAnimationView();
    figure.SetLoop(true);
    // Taking the name out leaves `_next` empty, so later completions of the looping animation do
    // not start it again.
    figure.PlayAnimation(std::exchange(_next, {}));
  }
}

void TutorialAdditionalView::Start() {
  const auto manager = ::Game::Find<AudioManager>();
  _audio = manager ? manager->Controller() : Ref<AudioController>();
  if (_audio) {
    // Selected means that the music is on.
    _muteToggle->SetSelected(_audio->Model()->UserSettings->Settings()->MusicEnabled);
    Listen(_muteToggle, &ToggleButton::ClickEvent, {this, &TutorialAdditionalView::HandleClicked});
  }
}

void TutorialAdditionalView::HandleClicked() {
  _muteToggle->SetSelected(!_muteToggle->Selected());
  _audio->SetMusicEnabled(_muteToggle->Selected());
}

void TutorialView::Start() {
  // Without a tutorial manager the scene stays as it is, and no mediator takes it over.
  if (const auto tutorial = ::Game::Find<ITutorialManager>()) {
    tutorial->SetView(Ref<Component>(this));
  }
}
