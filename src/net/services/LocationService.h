#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::consts {
enum LocationTypes : int;
}  // namespace protocol::consts
namespace protocol::location {
class ProtoGetLocationInfoAns;
}  // namespace protocol::location

/// Where players are.
class LocationService final : public AbstractService {
 public:
  LocationService();

  /// The id is that of the isle's owner, a player or a clan.
  Ref<AnswerToken<protocol::ProtoEmptyAns>> ChangeLocation(protocol::consts::LocationTypes type, uint64_t id);
  Ref<AnswerToken<protocol::location::ProtoGetLocationInfoAns>> GetLocationInfo(uint64_t userId);
};
