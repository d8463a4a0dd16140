#pragma once

#include <string_view>

#include "engine/Object.h"
#include "engine/Task.h"
#include "engine/text/CultureInfo.h"

/// The languages that a device can have. The player's own choice is stored by these names.
enum class SystemLanguage {
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  ChineseSimplified,
  ChineseTraditional,
  Hindi,
  Unknown
};

/// Tells in which culture the client reports and writes dates. This one follows the language it was given.
class BaseCultureProvider : public Object {
 public:
  explicit BaseCultureProvider(SystemLanguage language) : _language(language) {}

  SystemLanguage Language() const { return _language; }
  virtual void SetLanguage(SystemLanguage language) { _language = language; }
  /// With an unknown language the device's.
  CultureInfo GetCulture() const;

 private:
  SystemLanguage _language;
};

/// Follows the player's own choice, which it stores, else the locale that the client was started with, else
/// the device.
class CultureProvider final : public BaseCultureProvider {
 public:
  static constexpr const char* EXPLICIT_LANGUAGE_KEY = "exp_language";

  /// The locale is an IETF tag, "pt-BR", or empty.
  explicit CultureProvider(std::string_view locale);

  void SetLanguage(SystemLanguage language) override;
};

/// The culture of the running client.
class Culture {
 public:
  /// Reads the configuration and makes the provider; once, when the client starts.
  static Task<> Initialization();
  /// Before the initialisation one that follows the device.
  static Ref<BaseCultureProvider> Provider();
};
