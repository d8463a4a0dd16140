/*
 * Keeps one ArtifactData for each artifact id, so that asking again gives the same object, brought
 * up to the latest info and owner.
 */
#include "data/caches/ArtifactCache.h"

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "protocol/Common.pb.h"

ArtifactCache::ArtifactCache(Ref<UserData> loggedUser, Ref<IDictProvider> dictProvider)
    : _loggedUser(std::move(loggedUser)), _dictProvider(std::move(dictProvider)) {}

ArtifactCache::~ArtifactCache() = default;

Ref<ArtifactData> ArtifactCache::GetArtifact(const Shared<protocol::ArtifactInfo>& artifactInfo,
                                             Ref<UserData> ownerUser) {
  // A new id gets an empty entry here, and the reference lets the code below fill it in place.
  Ref<ArtifactData>& artifact = _allArtifacts[artifactInfo->art_id()];
  if (artifact) {
    artifact->SetArtifactInfo(artifactInfo);
  } else {
    artifact = ArtifactData::Create(artifactInfo, _loggedUser, *_dictProvider);
  }
  artifact->OwnerUser = std::move(ownerUser);
  return artifact;
}

void ArtifactCache::Dispose() { _allArtifacts.clear(); }
