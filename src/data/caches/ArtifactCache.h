#pragma once

#include <unordered_map>

#include "engine/Shared.h"

class ArtifactData;
class IDictProvider;
class UserData;
namespace protocol {
class ArtifactInfo;
}

/// All items that the client knows, one object for each.
class ArtifactCache final : public Object {
 public:
  ArtifactCache(Ref<UserData> loggedUser, Ref<IDictProvider> dictProvider);
  ~ArtifactCache() override;

  /// The item's object, with the newer record and owner.
  Ref<ArtifactData> GetArtifact(const Shared<protocol::ArtifactInfo>& artifactInfo, Ref<UserData> ownerUser);
  void Dispose() override;

 private:
  Ref<UserData> _loggedUser;
  Ref<IDictProvider> _dictProvider;
  std::unordered_map<uint64_t, Ref<ArtifactData>> _allArtifacts;
};
