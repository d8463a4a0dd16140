#pragma once

#include "data/tables/DictWrappers.h"

class UserData;
namespace protocol {
class ArtifactInfo;
}

/// An item that somebody owns. One object serves all places that show it.
class ArtifactData final : public Object {
 public:
  /// The record is held, not copied. `loggedUser`: who plays on this device.
  static Ref<ArtifactData> Create(Shared<protocol::ArtifactInfo> artifactInfo, Ref<UserData> loggedUser,
                                  const IDictProvider& provider);
  ~ArtifactData() override;

  uint64_t ArtifactId() const;
  /// What kind of item it is.
  const Ref<ArtikulDicWrapper>& Artikul() const { return _artikul; }

  const Shared<protocol::ArtifactInfo>& ArtifactInfo() const { return _artifactInfo; }
  void SetArtifactInfo(Shared<protocol::ArtifactInfo> value);

  Ref<UserData> LoggedUser;
  Ref<UserData> OwnerUser;

  Event<> ArtifactInfoChangedEvent;

 private:
  Ref<ArtikulDicWrapper> _artikul;
  Shared<protocol::ArtifactInfo> _artifactInfo;
};
