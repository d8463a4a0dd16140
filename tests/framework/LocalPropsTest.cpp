/*
 * Checks a small property store that is kept as one JSON text in the preferences. Changes are made
 * in memory and written by Commit; a second LocalProps with the same key then loads them, which
 * plays the part of a restart. Damaged entries are counted through the engine's log, so the
 * fixture's engine has to exist before a store is loaded.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "framework/LocalProps.h"

namespace {

using Scopes = LocalProps::Scopes;
using Names = LocalProps::Names;

class LocalPropsTest : public testing::Test {
 protected:
  /// What a restarted client finds.
  Ref<LocalProps> Stored(std::string_view text) {
    Preferences::Get().SetText("Props", text);
    return Make<LocalProps>("Props")->Load();
  }

  TestEngine engine;
  std::string text;
  int64_t number = 0;
};

TEST_F(LocalPropsTest, KeepsEntriesInOrderAcrossRestarts) {
  auto props = Make<LocalProps>("Props")->Load();
  // Setting a name again replaces its value in place: 12 takes over from 11 and the entry stays
  // first.
  props->SetProp(Scopes::User, Names::ReceivedNewUserLevelForNotify, 11)
      ->SetProp(Scopes::User, Names::IsShowNYWindy, "1", "2.0")
      ->SetProp(Scopes::User, Names::ReceivedNewUserLevelForNotify, 12)
      ->Commit();
  EXPECT_EQ(Preferences::Get().GetText("Props"),
            R"([{"Scope":"User","Name":"ReceivedNewUserLevelForNotify","Version":"1.0","Value":"12"},)"
            R"({"Scope":"User","Name":"IsShowNYWindy","Version":"2.0","Value":"1"}])");
  auto restarted = Make<LocalProps>("Props")->Load();
  EXPECT_TRUE(restarted->TryGetProp(Scopes::User, Names::ReceivedNewUserLevelForNotify, number));
  EXPECT_EQ(number, 12);
  // A lookup asks for version "1.0" unless told otherwise, so the entry stored as "2.0" isn't
  // found.
  EXPECT_FALSE(restarted->TryGetProp(Scopes::User, Names::IsShowNYWindy, text));
  EXPECT_TRUE(restarted->TryGetProp(Scopes::User, Names::IsShowNYWindy, text, "2.0"));
  restarted->Remove(Scopes::User, "none")->Reset()->Commit();
  EXPECT_EQ(Preferences::Get().GetText("Props"), "[]");
}

TEST_F(LocalPropsTest, ReportsDamagedEntriesAndGivesTheirDefaults) {
  auto props = Stored(R"([{"Scope":"User","Name":"a","Version":"1.0","Value":{}},7,)"
                      R"({"Scope":"User","Name":"b","Version":"1.0","Value":"1x"},)"
                      R"({"Scope":"User","Name":"c","Version":"1.0","Value":"7"}])");
  // One report is for the object used as a value, one for the bare 7. The text "1x" loads without
  // complaint and fails only when read as a number.
  EXPECT_EQ(engine.log.size(), 2u);
  props->GetOrCreate("User", "a", text);
  EXPECT_EQ(text, "");
  props->GetOrCreate("User", "b", number);
  EXPECT_EQ(number, 0);
  EXPECT_EQ(engine.log.size(), 3u);
  props->GetOrCreate("User", "c", number);
  EXPECT_EQ(number, 7);
  EXPECT_TRUE(props->TryGetProp("User", "b", text));
  // The failed read above stored its default, so "1x" has been replaced by "0".
  EXPECT_EQ(text, "0");
  // Text that isn't a JSON array gives an empty store and a single report, even when it isn't
  // valid UTF-8.
  for (const char* broken : {"{", "{}", "null", "\xff"}) {
    engine.log.clear();
    EXPECT_EQ(Stored(broken)->ToString(), "[]");
    EXPECT_EQ(engine.log.size(), 1u) << broken;
  }
}

}  // namespace
