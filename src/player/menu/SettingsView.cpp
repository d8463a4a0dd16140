/*
 * Runs the menu's settings section: the language choice and three animation switches. A switch is
 * written to the user's settings and committed at once, while a language only waits behind a note
 * and an alert. It is applied when the menu disposes the section's work, that is on a change of
 * tab or on closing, and then the game restarts.
 */
#include "player/menu/SettingsView.h"

#include "data/player/UserSettings.h"
#include "engine/Task.h"
#include "engine/ui/Toggle.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"
#include "player/menu/MenuSections.h"
#include "session/login/GameRestart.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

COMPONENT(LanguageSectionView);
COMPONENT(SettingsView);

namespace {

/// Ends with the settings.
class LanguageChange final : public Object {
 public:
  explicit LanguageChange(Ref<LanguageSectionView> section) : _section(std::move(section)) {}
  // The menu disposes this before it destroys the section, so the toggles can still be read.
  void Dispose() override { _section->Apply(); }

 private:
  const Ref<LanguageSectionView> _section;
};

// Initialised for its side effect: `Add` registers the section before any menu looks for it, and
// the value itself is not used.
const bool IS_IN_THE_MENU =
    MenuSections::Add(SelectedTab::menu_settings, "Prefabs/UI/Menu/Settings", [](SceneObject& section) {
      return Make<LanguageChange>(&section.Get<SettingsView>()->LanguageSection());
    });

/// Not at once: whoever closes the menu is still at it.
Task<> StartAnew() {
  co_await NextFrame();
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::unknown);
  co_await NextFrame();
  // Asked for only after both waits, since the game may have ended in the meantime; then there is
  // nothing to restart.
  if (const auto game = Game::Instance()) {
    IApp::Instance().GameRestart()->Restart(game);
  }
}

}  // namespace

void LanguageSectionView::Awake() {
  // A language that was never chosen here came from outside, like the device's.
  const SystemLanguage language = Culture::Provider()->Language();
  // Any language other than English and Russian shows as the default toggle.
  const auto& toggle = language == SystemLanguage::English   ? _enToggle
                       : language == SystemLanguage::Russian ? _ruToggle
                                                             : _defaultToggle;
  toggle->SetIsOnSilently(true);
  // Taken from the toggles and not from `Culture`, so that later comparisons are of like with
  // like. On a French device this is `Unknown`, which still equals the untouched choice, and
  // nothing restarts.
  _before = Chosen();
}

void LanguageSectionView::Start() {
  for (const auto* toggle : {&_defaultToggle, &_enToggle, &_ruToggle}) {
    Listen(*toggle, &Toggle::ChangedEvent, {this, &LanguageSectionView::HandleToggled});
  }
}

SystemLanguage LanguageSectionView::Chosen() const {
  return _enToggle->IsOn()   ? SystemLanguage::English
         : _ruToggle->IsOn() ? SystemLanguage::Russian
                             : SystemLanguage::Unknown;
}

void LanguageSectionView::HandleToggled(bool isOn) {
  // Goes away again when the player returns to the language that was set before.
  _note->SetActive(Chosen() != _before);
  // The toggle that goes off may report too; `isOn` keeps it from raising a second alert for the
  // same choice.
  if (isOn && Chosen() != _before) {
    const auto args = Make<AlertArgs>();
    args->Title = GameLocalization::GetValue("SETTINGS_WINDOW/LANGUAGE/TITLE");
    args->Description = GameLocalization::GetValue("SETTINGS_WINDOW/LANGUAGE/WARNING");
    Alert::Show(args);
  }
}

void LanguageSectionView::Apply() {
  const SystemLanguage language = Chosen();
  // The exchange makes the new choice the one to compare with. From English to Russian it returns
  // English and the change goes ahead; a second call returns Russian and does nothing.
  if (language != std::exchange(_before, language)) {
    const auto provider = Culture::Provider();
    provider->SetLanguage(language);
    GameLocalization::SetLocalizationLanguage(provider->GetCulture());
    Routine::Start(StartAnew());
  }
}

void SettingsView::Start() {
  if (const auto settings = Game::Find<IUserSettings>()) {
    const auto& values = *settings->Settings();
    // Set silently, because showing a stored value is not a change by the player and must not lead
    // to a commit.
    _combatAnimationsEnabled->SetIsOnSilently(values.CombatAnimationsEnabled);
    _combatSpellAnimationsEnabled->SetIsOnSilently(values.CombatSpellAnimationsEnabled);
    _worldMovementAnimationsEnabled->SetIsOnSilently(values.WorldMovementAnimationsEnabled);
  }
  for (const auto* toggle :
       {&_combatAnimationsEnabled, &_combatSpellAnimationsEnabled, &_worldMovementAnimationsEnabled}) {
    Listen(*toggle, &Toggle::ChangedEvent, {this, &SettingsView::HandleToggled});
  }
}

void SettingsView::HandleToggled() {
  if (const auto settings = Game::Find<IUserSettings>()) {
    auto& values = *settings->Settings();
    // All three are written whichever was pressed, so one handler serves them all. Without
    // settings the press is not kept anywhere.
    values.CombatAnimationsEnabled = _combatAnimationsEnabled->IsOn();
    values.CombatSpellAnimationsEnabled = _combatSpellAnimationsEnabled->IsOn();
    values.WorldMovementAnimationsEnabled = _worldMovementAnimationsEnabled->IsOn();
    settings->CommitSettings();
  }
}
