#pragma once

#include "clans/rows/ClanListElement.h"
#include "clans/rows/UserInRatingListElement.h"
#include "views/players/CultViews.h"

// Rows of players and clans are those of the clans' folder: they decorate their places by themselves.

class CultInRatingListElement;

/// A cult with its place and points in a rating.
class CultInRatingListElementArgs final : public SelectableListElementArgs<CultInRatingListElement> {
 public:
  /// Empty for a cult that the static data lacks.
  ::Row<protocol::dic::CultDic> CultDic;
  int64_t Rating = 0;
  /// From 1 on.
  int32_t Place = 0;
  /// That of whoever plays.
  bool MyCult = false;
};

class CultInRatingListElement final : public SelectableListElement<CultInRatingListElementArgs> {
 protected:
  void ApplyArgs() override;

 private:
  Authored<PlaceDecor> _placeDecor{"_placeDecor"};
  Authored<CultView> _cultIcon{"_cultIcon"};
  Authored<Text> _title{"_title"};
  Authored<Text> _rating{"_rating"};
};

/// Whoever plays, below a ranking: "100+" if he has no place or one beyond the hundredth.
class MyUserInRatingListElement final : public UserInRatingListElement {
  void ApplyArgs() override;
};

/// The player's clan, below a ranking: "100+" if it has no place.
class MyClanInRatingListElement final : public ClanInRatingListElement {
  void ApplyArgs() override;
};
