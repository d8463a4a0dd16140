#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ResourceSet;
}  // namespace protocol
namespace protocol::auchan {
class ProtoBuyAuchanItemAns;
class ProtoGetAuchanItemsInfoAns;
}  // namespace protocol::auchan

/// The store of items at a discount.
class AuchanService final : public AbstractService {
 public:
  AuchanService();

  Ref<AnswerToken<protocol::auchan::ProtoGetAuchanItemsInfoAns>> GetAuchanItemsInfo();
  Ref<AnswerToken<protocol::auchan::ProtoBuyAuchanItemAns>> BuyAuchanItem(
      uint64_t artifactId, int32_t slotId, const protocol::ResourceSet& sellPrice);
};
