#pragma once

#include "data/player/UserSettings.h"
#include "framework/app/GameManager.h"
#include "framework/OpToken.h"

namespace protocol::main {
class ProtoInitCompleteAns;
class ProtoStackableChangesAns;
}  // namespace protocol::main

/// Tells the server that the player's data is there, and gets the player's settings for it.
class InitCompleteManager final : public GameManager, public IUserSettings, public IRequestOwner {
 public:
  using GameManager::GameManager;

  Ref<UserSettings> Settings() const override { return _settings; }
  void CommitSettings() override;

 private:
  void Start() override;
  void End() override;
  void HandleInitComplete(AnswerToken<protocol::main::ProtoInitCompleteAns>& token);
  void Save();
  void HandleSaved(AnswerToken<protocol::main::ProtoStackableChangesAns>& token);
  void RequestsDropped() override {}
  void LoggedInAgain() override;

  Ref<AnswerToken<protocol::main::ProtoInitCompleteAns>> _request;
  /// The last one that the server hasn't confirmed.
  Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> _save;
  /// All is on until the server has told.
  Ref<UserSettings> _settings = Make<UserSettings>();
};
