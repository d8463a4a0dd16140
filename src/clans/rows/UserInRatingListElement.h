#pragma once

#include "ui/lists/SelectableListElement.h"
#include "views/players/PlayerRow.h"

class UserInRatingListElement;

/// A player with his place and points in a rating.
class UserInRatingListElementArgs : public SelectableListElementArgs<UserInRatingListElement> {
 public:
  Ref<::UserData> UserData;
  uint64_t Rating = 0;
  /// In the whole list, from 1 on.
  int32_t Place = 0;
  /// Whoever plays.
  bool MyPlayer = false;
};

class UserInRatingListElement : public SelectableListElement<UserInRatingListElementArgs> {
 public:
  PlayerRow& Player() const { return *_player; }

 protected:
  void ApplyArgs() override;

 private:
  Authored<PlayerRow> _player{"_player"};
};
