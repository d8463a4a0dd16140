#pragma once

#include <google/protobuf/repeated_field.h>

#include "engine/Object.h"

class Component;
class IUserInfoWrapper;
class OneOnOneCombatView;
class UserData;
namespace protocol::world {
class ProtoGetUserIsleInfoAns_IsleInformation;
}

/// A stranger's first session, for the other managers of its game and for the views of its scene:
/// `game->Get<ITutorialManager>()`. A game with an account has none.
class ITutorialManager {
 public:
  using Isles = google::protobuf::RepeatedPtrField<protocol::world::ProtoGetUserIsleInfoAns_IsleInformation>;

  /// The scene's view hands itself over when it starts. Throws if it is another one.
  virtual void SetView(const Ref<Component>& view) = 0;
  virtual void SetCombatView(const Ref<OneOnOneCombatView>& view) = 0;

  /// None before `CreateUser`.
  virtual Ref<UserData> GetUser() const = 0;
  /// On the first one sits the opponent. None if the server has refused the session.
  virtual const Isles& GetIsles() const = 0;
  /// Makes the player of what the server has told of him.
  virtual void CreateUser(IUserInfoWrapper& cache) = 0;

  /// Without a line it can't go on: nobody logs in here, so that it would have to begin anew.
  virtual bool NeedsServer() const = 0;

 protected:
  ~ITutorialManager() = default;
};
