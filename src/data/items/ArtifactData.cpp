#include "data/items/ArtifactData.h"

#include "data/player/UserData.h"
#include "protocol/Common.pb.h"

ArtifactData::~ArtifactData() = default;

Ref<ArtifactData> ArtifactData::Create(Shared<protocol::ArtifactInfo> artifactInfo, Ref<UserData> loggedUser,
                                       const IDictProvider& provider) {
  auto artifact = Make<ArtifactData>();
  artifact->LoggedUser = std::move(loggedUser);
  artifact->_artikul = provider.WrappersStorage()->ArtikulDicStorage->GetWrapper(artifactInfo->artikul_id());
  artifact->SetArtifactInfo(std::move(artifactInfo));
  return artifact;
}

uint64_t ArtifactData::ArtifactId() const { return _artifactInfo->art_id(); }

void ArtifactData::SetArtifactInfo(Shared<protocol::ArtifactInfo> value) {
  _artifactInfo = std::move(value);
  ArtifactInfoChangedEvent();
}
