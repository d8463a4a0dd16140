#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Toggle;
enum class SystemLanguage;

/// The choice of the game's language. Whoever shows it applies the choice when the player has left it.
class LanguageSectionView final : public Component {
 public:
  void Awake() override;
  void Start() override;

  /// Restarts the game if another language was chosen.
  void Apply();

 private:
  /// `Unknown` is the device's.
  SystemLanguage Chosen() const;
  void HandleToggled(bool isOn);

  Authored<Toggle> _defaultToggle{"_defaultToggle"};
  Authored<Toggle> _enToggle{"_enToggle"};
  Authored<Toggle> _ruToggle{"_ruToggle"};
  /// Seen while another language waits.
  Authored<SceneObject> _note{"_note"};
  SystemLanguage _before{};
};

/// The menu's section of settings. Each switch is kept by the server at once.
class SettingsView final : public Component {
 public:
  LanguageSectionView& LanguageSection() const { return *_languageSection; }

  void Start() override;

 private:
  void HandleToggled();

  Authored<Toggle> _combatAnimationsEnabled{"_combatAnimationsEnabled"};
  Authored<Toggle> _combatSpellAnimationsEnabled{"_combatSpellAnimationsEnabled"};
  Authored<Toggle> _worldMovementAnimationsEnabled{"_worldMovementAnimationsEnabled"};
  Authored<LanguageSectionView> _languageSection{"_languageSection"};
};
