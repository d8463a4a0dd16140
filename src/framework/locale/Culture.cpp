/*
 * Chooses the language of the client and turns it into a culture. A language that the player has
 * chosen comes first, then the locale from the launch variables, then the device's. Initialization
 * has to run once to bring in the first two; before that, the provider in the engine's single
 * Current object follows the device.
 */
#include "framework/locale/Culture.h"

#include <strings.h>

#include <map>
#include <stdexcept>
#include <string>

#include "engine/Engine.h"
#include "engine/EnumNames.h"
#include "framework/config/PlatformConfigurationProvider.h"
#include "framework/Debug.h"

namespace {

class Current final : public Object {
 public:
  Ref<BaseCultureProvider> provider = Make<BaseCultureProvider>(SystemLanguage::Unknown);
  bool isInitialized = false;
};

Current& GetCurrent() { return Engine::Get().Single<Current>(); }

SystemLanguage ParseLanguage(const std::string& name) {
  // Relies on Unknown being the last value and on the others counting up from 0 without gaps.
  for (int i = 0; i < static_cast<int>(SystemLanguage::Unknown); ++i) {
    const auto language = static_cast<SystemLanguage>(i);
    const std::string_view known = EnumName(language);
    // The sizes are compared first because strncasecmp looks only at the given length and would
    // take a mere beginning for a match.
    if (known.size() == name.size() && !strncasecmp(known.data(), name.data(), name.size())) {
      return language;
    }
  }
  return SystemLanguage::Unknown;
}

SystemLanguage ReadLanguage(std::string_view locale) {
  try {
    // Without its region a culture's name is that of the language.
    return ParseLanguage(CultureInfo(CultureInfo(locale).TwoLetterName()).EnglishName());
  } catch (const std::invalid_argument& fault) {
    // A malformed locale isn't fatal: the result is Unknown, and the choice falls to the next
    // source.
    Debug::LogWarning("The locale is ignored: {0}", fault.what());
    return SystemLanguage::Unknown;
  }
}

SystemLanguage LanguageOf(std::string_view locale) {
  // Every date that a player sees asks for the device's, and reading it takes longer than writing the date.
  static std::map<std::string, SystemLanguage, std::less<>> known;
  auto found = known.find(locale);
  if (found == known.end()) {
    // Failures are stored, too, so a bad locale is parsed and warned of only once.
    found = known.emplace(locale, ReadLanguage(locale)).first;
  }
  return found->second;
}

SystemLanguage ChooseLanguage(std::string_view locale) {
  const std::string explicitLanguage = Preferences::Get().GetText(CultureProvider::EXPLICIT_LANGUAGE_KEY);
  const SystemLanguage language = ParseLanguage(explicitLanguage);
  // Unknown may remain if nothing is stored and the locale is empty or not recognised. GetCulture
  // then asks the device.
  return language == SystemLanguage::Unknown && !locale.empty() ? LanguageOf(locale) : language;
}

}  // namespace

CultureInfo BaseCultureProvider::GetCulture() const {
  // Unknown is resolved at each call and not stored, so the provider keeps following the device's
  // language.
  const SystemLanguage language =
      _language == SystemLanguage::Unknown ? LanguageOf(Device::Get().Language()) : _language;
  return CultureInfo::OfLanguage(EnumName(language)).value_or(CultureInfo::Current());
}

CultureProvider::CultureProvider(std::string_view locale) : BaseCultureProvider(ChooseLanguage(locale)) {}

void CultureProvider::SetLanguage(SystemLanguage language) {
  if (language == Language()) {
    return;
  }
  Preferences& preferences = Preferences::Get();
  // Unknown withdraws the player's choice. Without the key, the next start goes by the launch
  // locale or the device again.
  if (language == SystemLanguage::Unknown) {
    preferences.Delete(EXPLICIT_LANGUAGE_KEY);
  } else {
    // Stored by name, which is what ParseLanguage reads back at the next start.
    preferences.SetText(EXPLICIT_LANGUAGE_KEY, EnumName(language));
  }
  BaseCultureProvider::SetLanguage(language);
  preferences.Save();
}

Task<> Culture::Initialization() {
  if (GetCurrent().isInitialized) {
    throw std::logic_error("Culture Already Initialized");
  }
  // A provider of its own, needed just for the locale, so the culture doesn't depend on the
  // application's configuration being ready.
  const auto configuration = Make<PlatformConfigurationProvider>();
  co_await configuration->Run();
  GetCurrent().provider = Make<CultureProvider>(configuration->LaunchAppVars().locale);
  // Set last: if reading the configuration throws, Initialization can be called again.
  GetCurrent().isInitialized = true;
}

// Initialization puts another provider in place, so one fetched earlier is no longer the current
// one.
Ref<BaseCultureProvider> Culture::Provider() { return GetCurrent().provider; }
