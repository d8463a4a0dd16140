#pragma once

#include <string>
#include <string_view>

#include "engine/Object.h"

class JsonFields;

/// What the player has switched on. The server keeps it.
class UserSettings : public Object {
 public:
  bool SoundEnabled = true;
  bool MusicEnabled = true;
  bool CombatAnimationsEnabled = true;
  bool CombatSpellAnimationsEnabled = true;
  bool WorldMovementAnimationsEnabled = true;

  virtual bool GuideEnabled() const { return true; }

  /// As the server keeps it.
  std::string ToString() const;
  /// What a text can't tell is on.
  void Read(std::string_view text);
};

class TutorialUserSettings final : public UserSettings {
 public:
  bool GuideEnabled() const override { return false; }
};

/// The settings of a running game: `game->Get<IUserSettings>()`.
class IUserSettings {
 public:
  /// To be changed in place and committed. All is on until the server has told them, near the end of the
  /// start.
  virtual Ref<UserSettings> Settings() const = 0;
  /// Stores them, and tells everybody of the change.
  virtual void CommitSettings() = 0;

 protected:
  ~IUserSettings() = default;
};

/// All is on, for games that store nothing.
class UserSettingsStub final : public Object, public IUserSettings {
 public:
  Ref<UserSettings> Settings() const override { return _settings; }
  void CommitSettings() override {}

 private:
  Ref<UserSettings> _settings = Make<TutorialUserSettings>();
};
