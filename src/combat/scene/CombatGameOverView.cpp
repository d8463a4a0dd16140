/*
 * Fills the result of a fight and times its parts: the sign of victory or defeat comes first, the
 * rewards follow card by card. Show drives it all from the arguments it stores. MakeRoom has to
 * run before DealCards, as it sets the delay that the cards add to their own. The two buttons only
 * raise events with this view; whoever listens decides what follows.
 */
#include "combat/scene/CombatGameOverView.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "resources/animated/InIdleOutSkeletalAnimation.h"
#include "session/user/UserManager.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/layout/FitHeight.h"
#include "ui/states/ButtonWithCost.h"
#include "views/rewards/RewardsRender.h"

namespace {

/// The title has come by then; one card follows the other.
constexpr float CARDS_DELAY = 0.25f;
constexpr float CARD_STEP = 0.08f;

/// Where the rewards begin and how high they may be, below the large sign and below one that has stepped
/// back.
struct Room {
  // Positive means downward: MakeRoom negates it for the anchored position.
  float top;
  float height;
  float signScale;
};
constexpr Room USUAL_ROOM{330, 298, 1};
// Against the usual room the rewards begin 134 higher (330 - 196) and may be 120 taller (418 -
// 298).
constexpr Room LOOT_ROOM{196, 418, 0.56f};
/// So long the victory has the stage to itself.
constexpr float SIGN_DELAY = 0.9f;
// The sign rests after 0.9 + 0.35 = 1.25 seconds, while the first card starts at 0.9 + 0.25 =
// 1.15: the two overlap a little.
constexpr float SIGN_MOVES = 0.35f;

}  // namespace

void CombatGameOverView::Awake() {
  Listen(_closeButton, &Button::ClickedEvent, {this, &CombatGameOverView::HandleCloseClicked});
  Listen(_runCombatButton, &Button::ClickedEvent, {this, &CombatGameOverView::HandleRunCombatClicked});
}

void CombatGameOverView::Show(CombatGameOverViewArgs args) {
  _args = std::move(args);
  GetObject().SetActive(true);
  CreateResultAnimation(*_args.GameOverData, *_animationContainer);
  const auto rewards = _args.GameOverData->PlayerProfit.ToRewards();
  // One reward with custom parameters is enough to count as loot.
  const bool hasLoot =
      std::ranges::any_of(rewards, [](const auto& reward) { return reward.CustomParams.has_value(); });
  MakeRoom(hasLoot);
  const auto& cost = _args.NextCombatCost;
  // An offer of a next fight alone still needs the default state, even if nothing was won.
  SetCurrentState(rewards.empty() && !cost ? CombatGameOverViewStates::EMPTY
                                           : CombatGameOverViewStates::DEFAULT);
  _rewardsBox->GetObject().SetActive(!rewards.empty());
  if (!rewards.empty()) {
    _rewardsBox->SetRewards(rewards).Render();
    // Needs the rendered cards: it looks for them below the box.
    DealCards();
  }
  _runCombatButton->GetObject().SetActive(cost != nullptr);
  if (cost) {
    _runCombatButton->Price().Init(Game::Instance()->Get<UserManager>()->Payer(),
                                   Money::FromResourceSet(*cost));
  }
  // Else the buttons would stand where the cards come.
  GetRect().RebuildNow();
}

Ref<InIdleOutSkeletalAnimation> CombatGameOverView::CreateResultAnimation(const GameOverData& gameOver,
                                                                          SceneObject& parent) {
  const auto animation = (gameOver.IsWin ? _winAnimation : _loseAnimation).Make(&parent);
  animation->TextLabel->SetText(GameLocalization::GetTranslation(gameOver.IsWin ? "WIN" : "LOSE"));
  animation->StartAnimation();
  return animation;
}

void CombatGameOverView::MakeRoom(bool forLoot) {
  const Room& room = forLoot ? LOOT_ROOM : USUAL_ROOM;
  _rewardsDelay = forLoot ? SIGN_DELAY : 0;
  _outcome->GetRect().SetAnchoredPosition({0, -room.top});
  _rewardsFrame->SetMaxHeight(room.height);
  // A sign still shrinking from an earlier call would otherwise go on changing the scale that is
  // reset here.
  Tween::KillAll(*_animationContainer);
  _animationContainer->SetLocalScale(1);
  if (forLoot) {
    Tween::Scale(*_animationContainer, room.signScale, SIGN_MOVES).Ease(Ease::IN_OUT_QUAD).Delay(SIGN_DELAY);
  }
}

// Without loot the cards start at 0.25, 0.33, 0.41 seconds and so on; with loot at 1.15, 1.23,
// 1.31.
void CombatGameOverView::DealCards() {
  float delay = _rewardsDelay + CARDS_DELAY;
  size_t index = 0;
  for (const auto& card : _rewardsBox->GetObject().AllBelow<IconValueRender>()) {
    if (!_cardLooks->empty()) {
      // The looks repeat: of three, the fourth card gets the first again. The check for none also
      // keeps the remainder from dividing by zero.
      card->GetRect().SetLook(_cardLooks->at(index++ % _cardLooks->size()));
    }
    // Keeps the card out of sight until its own delay is over.
    card->GetObject().SetLocalScale(0);
    Tween::Scale(card, 1, 0.3f).Ease(Ease::OUT_BACK).Delay(delay);
    delay += CARD_STEP;
  }
}

void CombatGameOverView::HandleCloseClicked() { CloseRequestEvent(Ref<CombatGameOverView>(this)); }

void CombatGameOverView::HandleRunCombatClicked() {
  if (!_isNextRequested && !NextCombatRequestEvent.IsEmpty()) {
    // Held back, the player may press again.
    _isNextRequested = true;
    // The flag is already set while the listeners run, so a press during the call does nothing. An
    // answer of true clears it again, false keeps the button spent.
    _isNextRequested = !NextCombatRequestEvent(Ref<CombatGameOverView>(this));
  }
}

COMPONENT(CombatGameOverView);
