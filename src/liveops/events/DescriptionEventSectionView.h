#pragma once

#include <set>
#include <vector>

#include "liveops/events/BattlePassGroupView.h"
#include "liveops/events/EventRewards.h"
#include "liveops/events/GdEventsController.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/tabs/TabPages.h"

namespace liveevents {

/// What an event is about, and what only it brings.
class DescriptionEventSectionView final : public Component {
 public:
  Text& Description() const { return *_description; }
  GameImage& Art() const { return *_art; }
  /// Stands large in the picture.
  GameImage& Emblem() const { return *_emblem; }
  EventRewards& Rewards() const { return *_rewards; }
  IndexButtonBasic& AprsButton() const { return *_aprsButton; }
  IndexButtonBasic& MedalsButton() const { return *_medalsButton; }
  IndexButtonBasic& CollectionsButton() const { return *_collectionsButton; }
  IndexButtonBasic& ItemsButton() const { return *_itemsButton; }
  liveevents::BattlePassGroupView& BattlePassGroupView() const { return *_battlePassGroupView; }

 private:
  Authored<Text> _description{"_description"};
  Authored<GameImage> _art{"_art"};
  Authored<GameImage> _emblem{"_emblem"};
  Authored<EventRewards> _rewards{"_rewardsOwner"};
  Authored<IndexButtonBasic> _aprsButton{"_aprsButton"};
  Authored<IndexButtonBasic> _medalsButton{"_medalsButton"};
  Authored<IndexButtonBasic> _collectionsButton{"_collectionsButton"};
  Authored<IndexButtonBasic> _itemsButton{"_itemsButton"};
  Authored<liveevents::BattlePassGroupView> _battlePassGroupView{"_battlePassGroupView"};
};

class DescriptionViewMediator final
    : public TabMediator<GdEventsModel, GdEventsEvents, GdEventsController, DescriptionEventSectionView> {
 public:
  using TabMediator::TabMediator;

 private:
  using Ids = std::set<uint32_t>;

  void SetupView(const Ref<DescriptionEventSectionView>& view) override;
  void HandleRewards(const Ref<GdEventData>& evt);

  void HandleBattlePass();
  /// None if the event has none.
  Ref<ArtikulDicWrapper> FindBattlePass() const;
  /// What the bank sells it by, now.
  std::vector<uint32_t> BattlePassOptions() const;
  void ShowBattlePassOptions();

  /// What all milestones bring of one kind. If that is nothing, the player is told.
  template <class F>
  Ids TryGetContentFromMilestones(F getIds) const;
  void ShowAprs();
  void ShowMedals();
  void ShowCollections();
  void ShowItems();
};

}  // namespace liveevents
