/*
 * Puts a purchase into one line of text, failure fields included even if it hasn't failed.
 */
#include "session/bank/PurchaseDto.h"

#include <fmt/format.h>

namespace bank {

std::string PurchaseDto::ToString() const {
  return fmt::format("Product: {}, IsFailed: {}, FailureReason: {}, FailureReasonCode: {}", Product.Id,
                     IsFailed ? "True" : "False", FailureReason, FailureReasonCode);
}

}  // namespace bank
