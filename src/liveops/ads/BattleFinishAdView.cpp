/*
 * Puts a card with a film offer into the result of a fight. The entry makes the card when it is
 * enabled and destroys it when it is disabled. The card shows the first dropped item, begins the
 * offer with the fight's data, and removes itself once the placement reports that the drop is
 * gone.
 */
#include "liveops/ads/BattleFinishAdView.h"

#include "combat/scene/CombatGameOverView.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "liveops/ads/BattleFinishAdPlacement.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "views/items/ArtikulView.h"

using ads::BattleFinishAdPlacementEvents;
using ads::BattleFinishAdPlacementManager;

void BattleFinishAdView::Init(const Ref<GameOverData>& gameOver) {
  // Hidden first, so the early return below leaves no half-filled card on screen.
  GetObject().SetActive(false);
  const auto placement =
      ads::AdPlacements::Find<BattleFinishAdPlacementManager>(protocol::services::BATTLE_FINISH_REWARD);
  const auto& profit = gameOver->PlayerProfit.Data;
  if (!placement || !profit || profit->drop_items().empty()) {
    return;
  }
  const auto& first = profit->drop_items(0);
  const auto artikul =
      ArtikulData::Create<ArtikulDataCustom>(first.artikul_id(), *Game::Find<IDictProvider>());
  constexpr int DURABILITY = 1;
  // DURABILITY is an index, so the list must be longer than it: with one entry, 1 > 1 fails and
  // the item keeps the durability it was created with; with two, the second entry is used.
  if (first.skills().art_skills_size() > DURABILITY) {
    artikul->SetCurrentDurability(static_cast<int32_t>(first.skills().art_skills(DURABILITY)));
  }
  _artikulView->SetData(artikul);
  BeginOffer(placement, 0, gameOver);
  ListenToData(placement->Events(), &BattleFinishAdPlacementEvents::DropRemovedEvent,
               {this, &BattleFinishAdView::HandleDropRemoved});
}

void BattleFinishAdView::HandleDropRemoved() {
  Debug::Log("BattleFinishAdViewMediator @DropRemovedEvent, destroy view game object, video not available");
  GetObject().Destroy();
}

void BattleFinishAdEntryView::OnEnable() {
  const auto result = GetAbove<CombatGameOverView>();
  if (result && result->Args().GameOverData) {
    _shown = _view.Make(&GetObject());
    _shown->Init(result->Args().GameOverData);
  }
}

void BattleFinishAdEntryView::OnDisable() {
  // The card may already have destroyed itself in HandleDropRemoved, hence IsAlive. Emptying
  // `_shown` first makes a repeated call do nothing.
  if (const auto shown = std::exchange(_shown, {}); shown && shown->IsAlive()) {
    shown->GetObject().Destroy();
  }
}

COMPONENT(BattleFinishAdView);
COMPONENT(BattleFinishAdEntryView);
