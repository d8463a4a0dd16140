/*
 * Declares four tooltips, for a medal, a look, a marker and a collection, and two small components
 * that pair a picture with its text. Each tooltip derives from BaseToolTip with the value type it
 * shows, names its prefab in TOOL_TIP_ID and overrides HandleDataChanged to fill its parts. The
 * value types come from ToolTipValues.h, so a field added there shows up only once the matching
 * HandleDataChanged reads it.
 */
#pragma once

#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/collections/CollectionView.h"
#include "views/looks/AprView.h"
#include "views/medals/MedalView.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RewardsRender.h"
#include "views/tooltips/ToolTipValues.h"

// What medals, looks and collections bring, and how to get them.

/// A medal with its name beside it, on the banner of its rank.
class MedalViewWhitTitle final : public Component {
 public:
  void SetData(const Ref<MedalDicWrapper>& medal);
  void SetTitle(const std::string& title) { _title->SetText(title); }
  void SetSubTitle(const std::string& subTitle) { _subtitle->SetText(subTitle); }
  void SetMedalRankDic(const Row<protocol::dic::MedalRanks>& rank);

 private:
  Authored<MedalView> _medalView{"_medalView"};
  Authored<Text> _title{"_title"};
  Authored<Text> _subtitle{"_subtitle"};
  Authored<GameRawImage> _background{"_background"};
};

// Its value also carries a rank row and a Lifetime, which AprToolTipVO lacks, so the two tooltips
// can't share a value although their lower parts match.
class MedalToolTipView final : public BaseToolTip<MedalToolTipVO> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/MedalToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<MedalViewWhitTitle> _medalView{"_medalView"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Text> _durationLabel{"_durationLabel"};
};

/// A look with its name beside it.
class AprViewWhitTitle final : public Component {
 public:
  // Passes on the picture alone; the title has its own setter, so whoever fills the view calls
  // both.
  void SetData(const Ref<AprDicWrapper>& apr) { _aprView->SetData(apr); }
  void SetTitle(const std::string& title) { _title->SetText(title); }

  void Awake() override;

 private:
  Authored<AprViewSmall> _aprView{"_aprView"};
  Authored<Text> _title{"_title"};
  // No public method takes a text for it, unlike in MedalViewWhitTitle, so the tooltip that holds
  // this view can't fill it.
  Authored<Text> _subTitle{"_subTitle"};
};

class AprToolTipView final : public BaseToolTip<AprToolTipVO> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/AprToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<AprViewWhitTitle> _aprView{"_aprView"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Text> _durationLabel{"_durationLabel"};
};

/// A mark that a player has got, and what its medal brings.
class MarkerTooltipView final : public BaseToolTip<AprMarkerToolTipVO> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/MarkerTooltipView";

 private:
  void HandleDataChanged() override;

  // A plain text and no picture: the value brings a ready Title string beside the medal's row.
  Authored<Text> _title{"_title"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
};

// Has no requirements and no duration; its value brings the collection, a user and a rank that is
// 0 unless it is set.
class CollectionToolTipView final : public BaseToolTip<CollectionToolTipVO> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/CollectionToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<CollectionView> _collectionView{"_collectionView"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
};
