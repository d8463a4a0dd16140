#pragma once

#include "views/ads/AdOfferView.h"

namespace quests {
class IQuest;
}

/// Offers the film that finishes a quest, until the quest is done.
class DailyQuestsAdView final : public AdWatchView {
 public:
  /// Hides for a quest that no film finishes, and where no films are offered.
  void Init(const Ref<quests::IQuest>& quest);

 private:
  void ShowQuest();

  Ref<quests::IQuest> _quest;
};
