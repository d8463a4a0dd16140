#pragma once

#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "views/players/PlayerRow.h"

/// A member of a clan, with the points by which the list is ordered now.
class ClanMemberListElementArgs final : public SelectableListElementArgs<> {
 public:
  /// Takes over what the member has in this rating and period, and returns it. What his record lacks is 0.
  uint64_t SelectUserRating(uint32_t kindId, uint32_t periodId);

  Ref<::UserData> UserData;
  // By rating: that of the kind k stands at k - 1.
  std::vector<uint64_t> TodayRating;
  std::vector<uint64_t> YesterdayRating;
  bool IsHead = false;
  /// Whoever plays.
  bool IsMy = false;

  uint64_t Rating = 0;
  /// From 1 on.
  uint32_t Place = 0;
  /// The rating's sign.
  std::string RatingIconAssetId;
};

/// A row of the list, or a step of those on which the best three stand.
class ClanMemberListElement final : public SelectableListElement<ClanMemberListElementArgs> {
  void ApplyArgs() override;

  Authored<PlayerRow> _player{"_player"};
  /// Marks the clan's head.
  Authored<SceneObject> _ribbon{"_ribbon"};
  /// Lies below the row of whoever plays.
  Authored<SceneObject> _ownBackground{"_ownBackground", Field::MAY_MISS};
};

class ClanMembersScrollView final : public ScrollGenericBase<RowViewsHolder<ClanMemberListElement>> {};
