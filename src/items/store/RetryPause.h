#pragma once

#include <algorithm>
#include <utility>

namespace bank {

/// The seconds before a request is sent again: each time twice as many, up to a minute.
class RetryPause {
 public:
  double Next() { return std::exchange(_next, std::min(_next * 2, 60.0)); }

 private:
  double _next = 1;
};

}  // namespace bank
