/*
 * Checks which texts and which culture a player gets. Game texts come from the built-in language
 * files, are overlaid with rows from the static data and reach the screens through Templates; two
 * tests compare the files with each other and with the templates. The culture tests follow the
 * choice from a stored language through the locale to the device. Preferences, assets and the
 * current language are shared state, so the tests create a TestEngine before they rely on them.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/text/Pattern.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicAssets.pb.h"

namespace {

using Rows = google::protobuf::RepeatedPtrField<protocol::dic::UIStringDic>;

void Add(Rows& rows, const std::string& key, const std::string& value) {
  auto* row = rows.Add();
  row->set_key(key);
  row->set_value(value);
}

// A missing file or a value that isn't text throws here, which fails the calling test.
std::map<std::string, std::string> ReadTexts(const std::string& language) {
  return nlohmann::json::parse(Assets::Get().Read("texts/" + language + ".json").value())
      .get<std::map<std::string, std::string>>();
}

TEST(GameLocalization, AnswersWithTheKeyWithoutATextOrAnEngine) {
  // Has to come before the engine is created: with no texts loaded, the key itself is the answer.
  EXPECT_EQ(GameLocalization::GetValue("CANCEL"), "CANCEL");
  TestEngine engine;
  std::string text = "old";
  EXPECT_FALSE(GameLocalization::TryGetValue("NO/SUCH/KEY", text));
  // A failed lookup empties the output, so the old content isn't mistaken for a translation.
  EXPECT_EQ(text, "");
  EXPECT_EQ(GameLocalization::GetValue("NO/SUCH/KEY"), "NO/SUCH/KEY");
  EXPECT_EQ(GameLocalization::GetValue("CANCEL"), "Cancel");
}

TEST(GameLocalization, ChoosesRussianForSpeakersOfManyLanguages) {
  TestEngine engine;
  for (const auto& [culture, language] : std::map<std::string, std::string>{
           {"kk-KZ", "Russian"}, {"de-DE", "English"}, {"uk-UA", "Russian"}, {"en-GB", "English"}}) {
    GameLocalization::SetLocalizationLanguage(CultureInfo(culture));
    EXPECT_EQ(GameLocalization::CurrentLanguage(), language) << culture;
  }
}

TEST(GameLocalization, TemplatesFollowTheLanguageAndTheStaticData) {
  TestEngine engine;
  int changes = 0;
  GameLocalization::ChangedEvent() += [&] { ++changes; };
  GameLocalization::SetLocalizationLanguage(CultureInfo("ru-RU"));
  EXPECT_EQ(Templates::Get().Translate("@CANCEL"), "Отмена");

  // The rows cover three cases: one replaces a built-in text, a key given twice takes its last
  // value, and an empty value must not show as an empty text.
  Rows rows;
  Add(rows, "CANCEL", "Назад");
  Add(rows, "NEW/KEY", "первый");
  Add(rows, "NEW/KEY", "второй");
  Add(rows, "OK", "");
  GameLocalization::UpdateLocalization(rows);
  EXPECT_EQ(Templates::Get().Translate("@CANCEL"), "Назад");
  EXPECT_EQ(GameLocalization::GetValue("NEW/KEY"), "второй");
  EXPECT_EQ(GameLocalization::GetValue("OK"), "OK");
  // One change came from setting the language, the other from the rows.
  EXPECT_EQ(changes, 2);

  // Holding the reference keeps the object alive, so a rebuilt one couldn't take its address and
  // pass as the same.
  const Ref<SceneObject> original = Templates::Get().FindObject("Prefabs/UI/MainScreen");
  rows.DeleteSubrange(1, 1);
  GameLocalization::UpdateLocalization(rows);
  EXPECT_EQ(Templates::Get().FindObject("Prefabs/UI/MainScreen"), original)
      << "the next login reads it again";

  GameLocalization::SetLocalizationLanguage(CultureInfo("en-US"));
  EXPECT_EQ(GameLocalization::GetValue("CANCEL"), "Cancel");
  // Choosing a language again drops the rows of the static data, so a key known only from them
  // answers with itself.
  EXPECT_EQ(GameLocalization::GetValue("NEW/KEY"), "NEW/KEY");
}

TEST(Texts, AreCompleteInBothLanguages) {
  TestEngine engine;
  const auto english = ReadTexts("English");
  const auto russian = ReadTexts("Russian");
  // Matches names such as $(nick)$ and numbers such as {0}. Both languages must use the same set
  // of them, though order and number of uses may differ.
  const Pattern placeholder(R"(\$\(\w+\)\$|\{\d+\})");
  for (const auto& [key, text] : english) {
    ASSERT_TRUE(russian.contains(key)) << key;
    EXPECT_NE(text, "") << key;
    EXPECT_NE(russian.at(key), "") << key;
    const auto placeholders = [&](const std::string& in) {
      // Number forms repeat them.
      std::set<std::string> found;
      for (const auto& match : placeholder.FindAll(in)) {
        found.emplace(match.groups[0]);
      }
      return found;
    };
    EXPECT_EQ(placeholders(text), placeholders(russian.at(key))) << key;
  }
  // Every English key was found in Russian above, so equal sizes rule out extra Russian keys.
  EXPECT_EQ(russian.size(), english.size());
}

TEST(Texts, HaveEveryKeyOfTheTemplates) {
  TestEngine engine;
  const auto texts = ReadTexts("English");
  const Pattern key(R"_("@([^"]+)")_");
  // Collects the gaps of all templates, so that one failure lists each path and key.
  std::string missing;
  for (const std::string& path : Templates::Get().Paths()) {
    const std::string xml = Assets::Get().Read(path + ".xml").value_or("");
    for (const auto& match : key.FindAll(xml)) {
      if (!texts.contains(std::string(match.groups[1]))) {
        missing += path + ": " + std::string(match.groups[1]) + "\n";
      }
    }
  }
  EXPECT_EQ(missing, "");
}

TEST(Culture, ResolvesTheLanguage) {
  struct Case {
    const char* stored;
    const char* locale;
    SystemLanguage language;
    const char* culture;
  };
  // A stored name wins over the locale in any letter case, and an unknown one such as "Klingon" is
  // passed over. Without a usable locale the device's de-AT leads to de-DE while the language
  // stays Unknown. Simplified Chinese is recognised as a language but gets the culture en-US.
  const Case cases[] = {
      {"", "", SystemLanguage::Unknown, "de-DE"},
      {"russian", "pt-BR", SystemLanguage::Russian, "ru-RU"},
      {"", "pt-BR", SystemLanguage::Portuguese, "pt-BR"},
      {"Klingon", "uk", SystemLanguage::Ukrainian, "uk-UA"},
      {"", "not a locale", SystemLanguage::Unknown, "de-DE"},
      {"ChineseSimplified", "", SystemLanguage::ChineseSimplified, "en-US"},
  };
  for (const Case& at : cases) {
    // A new engine for each case keeps a stored language from reaching the next one.
    TestEngine engine;
    engine.device.language = "de-AT";
    if (*at.stored) {
      Preferences::Get().SetText(CultureProvider::EXPLICIT_LANGUAGE_KEY, at.stored);
    }
    const auto provider = Make<CultureProvider>(at.locale);
    EXPECT_EQ(provider->Language(), at.language) << at.stored << at.locale;
    EXPECT_EQ(provider->GetCulture().Name(), at.culture) << at.stored << at.locale;
  }
}

TEST(Culture, KeepsThePlayersChoice) {
  TestEngine engine;
  EXPECT_EQ(Culture::Provider()->GetCulture().Name(), "en-US");
  Routine::Start(Culture::Initialization());
  Culture::Provider()->SetLanguage(SystemLanguage::Polish);
  // A new provider without a locale finds Polish, so the choice was saved and not just held in
  // memory.
  EXPECT_EQ(Make<CultureProvider>("")->Language(), SystemLanguage::Polish);
  // Unknown withdraws the choice by removing the stored key.
  Culture::Provider()->SetLanguage(SystemLanguage::Unknown);
  EXPECT_FALSE(Preferences::Get().Has(CultureProvider::EXPLICIT_LANGUAGE_KEY));

  // A second initialization is reported in the log and doesn't throw.
  Routine::Start(Culture::Initialization());
  EXPECT_THAT(engine.log.back().text, testing::HasSubstr("Culture Already Initialized"));
}

}  // namespace
