/*
 * Binds a film offer to one quest at a time. Init ends the former offer, keeps the quest only if
 * it is of the ad type and its placement exists, and then follows its changes to hide once it is
 * completed.
 */
#include "liveops/ads/DailyQuestsAdView.h"

#include "liveops/ads/DailyQuestsAdPlacement.h"
#include "liveops/quests/IQuest.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"

using ads::DailyQuestsAdPlacementManager;
using quests::IQuest;

void DailyQuestsAdView::Init(const Ref<IQuest>& quest) {
  // Setting the same quest again leaves its running offer alone. A null quest passes on, so that
  // the old offer ends and the view hides.
  if (_quest && _quest == quest) {
    return;
  }
  EndOffer();
  const auto placement =
      quest && quest->Type() == IQuest::QuestType::Ad
          ? ads::AdPlacements::Find<DailyQuestsAdPlacementManager>(protocol::services::DAILY_QUESTS)
          : Ref<DailyQuestsAdPlacementManager>();
  _quest = placement ? quest : Ref<IQuest>();
  ShowQuest();
  if (placement) {
    ShowAvailable(false);
    BeginOffer(placement, 0);
    ListenToData(quest, &IQuest::QuestChangedEvent, {this, &DailyQuestsAdView::ShowQuest});
  }
}

void DailyQuestsAdView::ShowQuest() { GetObject().SetActive(_quest && !_quest->IsCompleted); }

COMPONENT(DailyQuestsAdView);
