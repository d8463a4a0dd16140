#pragma once

#include "ui/windows/BaseWindowArgs.h"

namespace protocol::dic {
enum RatingKindTypeDic_RatingKindType : int;
}

/// Which of all ratings the window shows first.
class RatingWindowArgs final : public BaseWindowArgs {
 public:
  /// One of the players' `UserRatingTypes`; 0: the first that is shown.
  explicit RatingWindowArgs(uint32_t kindId = 0);

  /// Players, clans or cults.
  protocol::dic::RatingKindTypeDic_RatingKindType KindType;
  uint32_t KindId;
};
