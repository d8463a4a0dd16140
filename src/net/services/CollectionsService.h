/*
 * Declares the requests for reading, improving and buying collections. The answer types stay
 * incomplete here, so code that reads an answer's fields must include ModCollections.pb.h itself.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol::collections {
class ProtoBuyUserCollectionAns;
class ProtoGetUserCollectionsAns;
class ProtoImproveUserCollectionAns;
}  // namespace protocol::collections

/// The players' collections.
class CollectionsService final : public AbstractService {
 public:
  CollectionsService();

  // The id is a 64-bit user id, while the calls below take a 32-bit collection id.
  Ref<AnswerToken<protocol::collections::ProtoGetUserCollectionsAns>> GetUserCollections(uint64_t userId);
  Ref<AnswerToken<protocol::collections::ProtoImproveUserCollectionAns>> ImproveUserCollection(
      uint32_t collectionId);
  Ref<AnswerToken<protocol::collections::ProtoBuyUserCollectionAns>> BuyUserCollection(uint32_t collectionId);
};
