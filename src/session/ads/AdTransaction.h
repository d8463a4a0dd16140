#pragma once

#include <string>

#include "engine/Shared.h"

namespace protocol::services {
enum AdPlacement : int;
enum AdSource : int;
class CreateAdPlacementTxCmd_Ans;
}  // namespace protocol::services

namespace ads {

/// One film, from the player's wish to its end.
class AdTransaction final : public Object {
 public:
  AdTransaction(protocol::services::AdSource source, protocol::services::AdPlacement placement,
                uint32_t optionId)
      : Source(source), ADPlacement(placement), OptionId(optionId) {}
  ~AdTransaction() override;

  const protocol::services::AdSource Source;
  const protocol::services::AdPlacement ADPlacement;
  /// The bank's option that it pays for, or 0.
  const uint32_t OptionId;
  /// The server's answer; empty until it has come.
  Shared<const protocol::services::CreateAdPlacementTxCmd_Ans> Payload;

  /// "" as long as there is no answer.
  std::string TransactionId() const;
  std::string ToString() const;
};

}  // namespace ads
