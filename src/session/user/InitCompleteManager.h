#pragma once

#include "data/player/UserSettings.h"
#include "framework/app/GameManager.h"
#include "framework/OpToken.h"

namespace protocol::main {
class ProtoInitCompleteAns;
}

/// Tells the server that the player's data is there, and gets the player's settings for it.
class InitCompleteManager final : public GameManager, public IUserSettings {
 public:
  using GameManager::GameManager;

  Ref<UserSettings> Settings() const override { return _settings; }
  void CommitSettings() override;

 private:
  void Start() override;
  void End() override;
  void HandleInitComplete(AnswerToken<protocol::main::ProtoInitCompleteAns>& token);

  Ref<AnswerToken<protocol::main::ProtoInitCompleteAns>> _request;
  /// All is on until the server has told.
  Ref<UserSettings> _settings = Make<UserSettings>();
};
