/*
 * Shows the items of a drop as cards and lets them leave when they are taken or sold. Init makes
 * the view known to the drop manager, and SetArtifacts then adds the cards and may deal them out
 * with a delay. Remove and RemoveAll take a card out of _currentArtifacts before its flight
 * begins, so that list holds only what can still be chosen. After each such change the worth on
 * the buttons is renewed, and once the list is empty the buttons hide and the owning RewardsRender
 * gets its completion event.
 */
#include "views/rewards/ArtifactRewardRender.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicItemsExt.h"
#include "engine/motion/Motions.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "resources/animated/AnimationTarget.h"
#include "session/managers/ArtifactDropManager.h"
#include "ui/IGuideTarget.h"
#include "views/price/Price.h"
#include "views/rewards/RewardsRender.h"

namespace {

/// The pointer doesn't touch what flies past below it, else a new item would lose its mark on the way.
void MakeDeaf(const ArtifactView& card) {
  SceneObject& object = card.GetObject();
  const auto group = object.Get<CanvasGroup>();
  (group ? group : object.Add<CanvasGroup>())->SetTakesHits(false);
}

Task<> FlyAway(Ref<ArtifactView> card, Ref<IAnimationProvider> provider) {
  MakeDeaf(*card);
  // It may not even have arrived.
  Tween::KillAll(card->GetObject());
  // Without a provider, or when it starts no animation, there is no duration to wait for and the
  // card is destroyed at once.
  const auto duration = provider ? provider->TryStartAnimation(card->GetObject()) : std::nullopt;
  if (duration) {
    co_await Seconds(*duration);
  }
  card->GetObject().Destroy();
}

// Items without a quality count as 0 and so are dealt first.
uint32_t QualityOf(const ArtifactData& artifact) {
  const auto quality = artifact.ArtikulQuality();
  return quality ? quality->quality_id() : 0;
}

}  // namespace

void TakeSellAllButtonsView::ShowWorth(const std::vector<Ref<ArtifactView>>& cards) {
  if (!_worth) {
    return;
  }
  protocol::ResourceSet worth;
  for (const auto& card : cards) {
    ResourceSetExt::Add(worth, card->Artifact()->SellPrice());
  }
  // Hidden when the sum is zero, so that no price of nothing is shown.
  _worth->GetObject().SetActive(!ResourceSetExt::IsZero(worth));
  _worth->Init({}, Money::FromResourceSet(worth));
}

void ArtifactRewardRender::Init(RewardsRender& render, const RewardData& reward) {
  _render = &render;
  _reward = reward;
  if (_buttons) {
    // There is nothing to take or sell until SetArtifacts brings cards.
    _buttons->GetObject().SetActive(false);
  }
  if (const auto drops = Game::Find<ArtifactDropManager>()) {
    drops->AddView(this);
  }
}

void ArtifactRewardRender::OnDestroy() {
  // Only Init sets _render, so a view that was never initialized has nothing to take back from the
  // manager.
  if (const auto drops = Game::Find<ArtifactDropManager>(); drops && _render.Get()) {
    drops->RemoveView(this);
  }
  _currentArtifacts.clear();
}

void ArtifactRewardRender::SetArtifacts(const std::vector<Ref<ArtifactData>>& artifacts) {
  for (const auto& artifact : artifacts) {
    const auto card = _artifactTemplate.Make(_cards.Get());
    // Each new card goes to the front, so A, B, C stand as C, B, A in the row while
    // _currentArtifacts keeps A, B, C. RemoveAll relies on this reversal.
    card->GetObject().SetAsFirstSibling();
    card->SetData(artifact);
    // Only the card of the first artifact serves as a target for the guide.
    if (const auto target = card->GuideTarget(); target && artifact == artifacts.front()) {
      target->GetComponent().SetEnabled(true);
    }
    _currentArtifacts.push_back(card);
  }
  if (_buttons) {
    _buttons->GetObject().SetActive(!_currentArtifacts.empty());
    _buttons->ShowWorth(_currentArtifacts);
  }
  if (*_dealDelay >= 0) {
    Deal();
  }
}

void ArtifactRewardRender::Deal() {
  constexpr float STEP = 0.22f;
  constexpr float DURATION = 0.35f;
  // Sorts a copy, since the order of _currentArtifacts has to go on matching the row.
  auto cards = _currentArtifacts;
  std::ranges::stable_sort(cards, {}, [](const auto& card) { return QualityOf(*card->Artifact()); });
  // With a delay of 0.5 and qualities 3, 1, 2, the card of quality 1 starts at 0.5 s, that of 2 at
  // 0.72 s and that of 3 at 0.94 s. A step is shorter than the growth, so neighbours overlap.
  float delay = *_dealDelay;
  for (const auto& card : cards) {
    // Set at once and not by the tween, so that a card is invisible while it waits for its turn.
    card->GetObject().SetLocalScale(0);
    Tween::Scale(card, 1, DURATION).Ease(Ease::OUT_BACK).Delay(delay).OnStart([card] {
      if (const auto motions = card->Get<Motions>()) {
        motions->Trigger("Deal");
      }
    });
    delay += STEP;
  }
}

void ArtifactRewardRender::Remove(const Ref<ArtifactData>& artifact,
                                  const Ref<IAnimationProvider>& provider) {
  const auto found = std::ranges::find(_currentArtifacts, artifact, &ArtifactView::Artifact);
  if (found != _currentArtifacts.end()) {
    // Keeps the card alive beyond the erase, which makes the iterator invalid.
    const Ref<ArtifactView> card = *found;
    _currentArtifacts.erase(found);
    Routine::Start(FlyAway(card, provider));
    HandleCardsChanged();
  }
}

void ArtifactRewardRender::RemoveAll(const Ref<IAnimationProvider>& provider) {
  // All at once, because the later cards lie there for a while before their own flight.
  for (const auto& card : _currentArtifacts) {
    MakeDeaf(*card);
  }
  Routine::Start(FlyAllAway(this, provider));
}

// Not its own routine, which ends when another window covers it: what is taken would still lie there.
Task<> ArtifactRewardRender::FlyAllAway(Ref<ArtifactRewardRender> render, Ref<IAnimationProvider> provider) {
  // Single ones may be taken meanwhile.
  while (!render->_currentArtifacts.empty()) {
    // The back of the list is the front of the row.
    const Ref<ArtifactView> card = render->_currentArtifacts.back();
    render->_currentArtifacts.pop_back();
    // Comes before the flight, so the completion event is raised while the last card is still on
    // its way.
    render->HandleCardsChanged();
    co_await FlyAway(card, provider);
  }
}

void ArtifactRewardRender::HandleCardsChanged() {
  if (!_currentArtifacts.empty()) {
    if (_buttons) {
      _buttons->ShowWorth(_currentArtifacts);
    }
    return;
  }
  if (_buttons) {
    _buttons->GetObject().SetActive(false);
  }
  // The list may be gone by the time the last card leaves.
  if (const auto render = _render.Lock()) {
    render->DropProcessCompleteEvent();
  }
}

COMPONENT(TakeSellAllButtonsView);
COMPONENT(ArtifactRewardRender);
