/*
 * Looks texts up in a table that holds, for each key, one column per language, and switches which
 * column is read. The table is filled from the JSON files when Terms is constructed; later rows
 * overwrite single cells of the present column. A change of language or of texts ends in
 * TellChanged, which sets the templates' translator and then raises the event. The language has to
 * be chosen before rows are taken over, since they go to whichever column is current.
 */
#include "framework/locale/GameLocalization.h"

#include <algorithm>
#include <array>
#include <map>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/Engine.h"
#include "engine/scene/Templates.h"
#include "engine/text/CultureInfo.h"
#include "framework/Debug.h"
#include "protocol/DicAssets.pb.h"

namespace {

// The values index both LANGUAGE_NAMES and the columns of Terms, so the order here and there must
// agree. A new language goes before LANGUAGE_COUNT.
enum Language { ENGLISH, RUSSIAN, LANGUAGE_COUNT };
constexpr std::array<const char*, LANGUAGE_COUNT> LANGUAGE_NAMES = {"English", "Russian"};

/// Whose speakers get the Russian texts.
constexpr std::string_view CYRILLIC_LANGUAGE_CODES[] = {"ru", "be", "kk", "hy", "az", "ky", "uz",
                                                        "tg", "tt", "ro", "tk", "ka", "uk"};

/// The texts of all languages, beginning with those that the client ships with.
class Terms final : public Object {
 public:
  Terms() {
    for (size_t i = 0; i < LANGUAGE_NAMES.size(); ++i) {
      const std::string file = std::string("texts/") + LANGUAGE_NAMES[i] + ".json";
      // Parsing doesn't throw here: a missing or malformed file gives a value that is no object,
      // so this language is skipped and the others still load.
      const auto root = nlohmann::json::parse(Assets::Get().Read(file).value_or(""), nullptr, false);
      if (!root.is_object()) {
        Debug::LogError("The texts in {0} can't be read", file);
        continue;
      }
      for (const auto& [key, text] : root.items()) {
        if (text.is_string()) {
          // The first text of a key creates all its columns, so a key found in one file alone has
          // an empty text in the other language.
          _terms[key][i] = text.get<std::string>();
        }
      }
    }
  }

  // Null means that no language knows the key; an empty text means that the present one lacks it.
  // TryGetValue treats both alike.
  const std::string* Find(std::string_view key) const {
    const auto term = _terms.find(key);
    return term == _terms.end() ? nullptr : &term->second[language];
  }
  /// Whether it was another text before.
  bool Set(const std::string& key, const std::string& text) {
    // A new key starts out empty, so an empty text for it counts as no change.
    return std::exchange(_terms[key][language], text) != text;
  }

  Language language = ENGLISH;
  Event<> changedEvent;

 private:
  std::map<std::string, std::array<std::string, LANGUAGE_COUNT>, std::less<>> _terms;
};

Terms& GetTerms() { return Engine::Get().Single<Terms>(); }

void TellChanged() {
  // Templates keep the texts that they were read with.
  Templates::Get().SetTranslator([](const std::string& key) { return GameLocalization::GetValue(key); });
  GetTerms().changedEvent();
}

}  // namespace

std::string GameLocalization::GetValue(std::string_view key) {
  std::string text;
  return TryGetValue(key, text) ? text : std::string(key);
}

// `text` is overwritten also on failure. The engine is asked for first because the terms live in
// it.
bool GameLocalization::TryGetValue(std::string_view key, std::string& text) {
  const std::string* found = Engine::IsThere() ? GetTerms().Find(key) : nullptr;
  text = found ? *found : std::string();
  return !text.empty();
}

bool GameLocalization::IsCyrillic(const CultureInfo& culture) {
  return std::ranges::find(CYRILLIC_LANGUAGE_CODES, culture.TwoLetterName()) !=
         std::end(CYRILLIC_LANGUAGE_CODES);
}

// Column and culture are both set before TellChanged, so listeners that fetch texts or format
// numbers already find the new ones.
void GameLocalization::SetLocalizationLanguage(const CultureInfo& culture) {
  const bool isCyrillic = IsCyrillic(culture);
  Debug::Log("GameLocalization: CultureInfo: {0}, TwoLetterISOLanguageName: {1}, isCyrillic: {2}",
             culture.Name(), culture.TwoLetterName(), isCyrillic ? "True" : "False");
  GetTerms().language = isCyrillic ? RUSSIAN : ENGLISH;
  CultureInfo::SetCurrent(culture);
  Debug::Log("GameLocalization: @SetLocalizationLanguage: {0}", CurrentLanguage());
  TellChanged();
}

std::string GameLocalization::CurrentLanguage() { return LANGUAGE_NAMES[GetTerms().language]; }

void GameLocalization::UpdateLocalization(
    const google::protobuf::RepeatedPtrField<protocol::dic::UIStringDic>& rows) {
  bool isChanged = false;
  for (const auto& row : rows) {
    // `|=` doesn't short-circuit, so each row is stored even after a change was found, and one
    // event serves the whole batch. An empty value clears the text, and GetValue then gives the
    // key.
    isChanged |= GetTerms().Set(row.key(), row.value());
  }
  // They come with each login: the templates would be read again, the main screen's in its first frame.
  if (isChanged) {
    TellChanged();
  }
}

Event<>& GameLocalization::ChangedEvent() { return GetTerms().changedEvent; }
