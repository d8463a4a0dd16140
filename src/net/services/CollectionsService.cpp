/*
 * Sends collection requests: a method picks a command, hands it with its arguments to the
 * inherited Request, and returns the token for the answer type given as template argument.
 */
#include "net/services/CollectionsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCollections.pb.h"

using namespace protocol;
using namespace protocol::collections;

CollectionsService::CollectionsService() : AbstractService(consts::COLLECTIONS) {}

Ref<AnswerToken<ProtoGetUserCollectionsAns>> CollectionsService::GetUserCollections(uint64_t userId) {
  return Request<ProtoGetUserCollectionsAns>(GET_USER_COLLECTIONS, userId);
}

Ref<AnswerToken<ProtoImproveUserCollectionAns>> CollectionsService::ImproveUserCollection(
    uint32_t collectionId) {
  // No user id goes along here or in BuyUserCollection, unlike in GetUserCollections.
  return Request<ProtoImproveUserCollectionAns>(IMPROVE_USER_COLLECTION, collectionId);
}

Ref<AnswerToken<ProtoBuyUserCollectionAns>> CollectionsService::BuyUserCollection(uint32_t collectionId) {
  return Request<ProtoBuyUserCollectionAns>(BUY_USER_COLLECTION, collectionId);
}
