/*
 * Checks the own analytics from a single record up to its delivery. Records become lines of JSON,
 * LogBuilder collects and corrects these lines, StoredLog keeps them compressed on the device, and
 * ZukAnalytics uploads them. The upload tests run a whole game with scripted HTTP answers and note
 * which records and which token each upload brought. What isn't delivered has to stay in the log,
 * and what is delivered must not be sent again.
 */
#include "analytics/own/ZukAnalytics.h"
#include "engine/io/Compression.h"
#include "engine/io/WholeFile.h"
#include "tests/session/WholeGame.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

ZukAnalyticsData Record(std::string name) {
  ZukAnalyticsData record;
  record.EventName = std::move(name);
  return record;
}

TEST(ZukAnalyticsData, IsALineOfJson) {
  ZukAnalyticsData record = Record("say \"hi\"");
  record.Version = "1.2.3";
  record.Build = Build::google;
  // Day, user_ts, device_id and ab_cohort are null until they are set, while unset numbers are 0.
  // Quotes in the name are escaped.
  EXPECT_EQ(
      record.ToJson(),
      R"({"day":null,"user_id":0,"user_level":0,"event_name":"say \"hi\"","event_ts":0,"version":"1.2.3",)"
      R"("user_ts":null,"device_id":null,"is_temp_user":false,"build":"google","ab_cohort":null,"params":{}})");
  const auto inner =
      std::make_shared<const EventProperties>(EventProperties{{"b", EnumProperty{"LOCAL", 2}}});
  // Nested properties become an object, a named enum its name and an unset value null.
  record.Params = {
      {"a", 1.5f}, {"in", inner}, {"none", EventProperty()}, {"odd", EnumProperty{"", 9}}, {"y", true}};
  EXPECT_THAT(record.ToJson(),
              HasSubstr(R"("params":{"a":1.5,"in":{"b":"LOCAL"},"none":null,"odd":9,"y":true}})"));
}

TEST(ZukAnalyticsData, VersionTellsTheBuild) {
  // The letters behind the plus decide, up to a following dash, so 1.2.3+rs-x counts as rs.
  // Development wins over every suffix. There are two fallbacks: a version without a suffix is
  // undefined, while a text that is no version, such as none, gives google.
  const std::tuple<const char*, bool, Build> CASES[] = {
      {"1.2.3+gp", false, Build::google},     {"1.2.3-beta+ag", false, Build::huawei},
      {"v1.2.3+ns", false, Build::nashstore}, {"1.2.3", false, Build::undefined},
      {"1.2.3", true, Build::debug_android},  {"none", false, Build::google},
      {"1.2.3+rs-x", false, Build::rustore},  {"1.2.3+rs-x", true, Build::debug_android},
  };
  for (const auto& [version, isDevelopment, build] : CASES) {
    EXPECT_EQ(GetBuild(version, isDevelopment), build) << version;
  }
}

TEST(LogBuilder, KeepsTheOrderAndForgetsTheOldest) {
  TestEngine engine;
  // These two lines aren't JSON, which passes because lines are checked on development devices
  // only.
  LogBuilder log("{1}\r\n{2}");
  log.AddLine(Record("a"));
  // Reaches the records that are already there: a gets user_id 5, while b comes later and keeps 0.
  log.Correct([](auto& record) { record.UserId = 5; });
  log.AddLine(Record("b"));
  // Ends the correcting for later lines too: c is added after it, and the 6 doesn't reach it.
  log.Settle();
  log.AddLine(Record("c"));
  log.Correct([](auto& record) { record.UserId = 6; });
  ASSERT_EQ(log.Count(), 5u);
  EXPECT_THAT(log.Extract(), StartsWith("{1}\r\n{2}\r\n{\"day\":null,\"user_id\":5"));
  // Drops {1}, {2} and a from the front. The Extract before it has removed nothing.
  log.Forget(3);
  EXPECT_EQ(log.Extract(), Record("b").ToJson() + "\r\n" + Record("c").ToJson());
}

TEST(LogBuilder, DevelopersLearnOfDamagedLines) {
  TestEngine engine;
  // The middle line breaks off. An ordinary device counts it unchecked, which makes 3.
  const char* damaged = "{\"a\":1}\r\n{\"b\":\r\n{}";
  EXPECT_EQ(LogBuilder(damaged).Count(), 3u);
  engine.device.isDevelopment = true;
  // The blank line is neither counted nor reported, which leaves 2.
  EXPECT_EQ(LogBuilder("{\"a\":1}\r\n\r\n{}").Count(), 2u);
  EXPECT_TRUE(engine.log.empty());
  EXPECT_EQ(LogBuilder(damaged).Extract(), "");
  ASSERT_EQ(engine.log.size(), 1u);
  EXPECT_THAT(engine.log[0].text, HasSubstr("Data corrupted: {\"b\":"));
}

TEST(StoredLog, SurvivesWhateverTheDeviceDoes) {
  TestEngine engine;
  const auto file = engine.folder.path / "log";
  StoredLog log(file);
  EXPECT_EQ(log.Read(), "");
  // The number orders the writes: 1 after 2 leaves the file alone, yet still returns its own text
  // compressed.
  log.Write(2, "new");
  EXPECT_EQ(log.Write(1, "old"), Gzip("old"));  // a worker that came too late
  EXPECT_EQ(StoredLog(file).Read(), "new");

  // Twelve bytes keep the whole gzip header of ten, so the second case fails in its data. A file
  // that can't be unpacked is deleted by the reading.
  for (const std::string& damaged :
       {std::string("rubbish"), Gzip("cut off").substr(0, 12), std::string(1 << 20, 'x')}) {
    WholeFile::Write(file, damaged);
    EXPECT_EQ(StoredLog(file).Read(), "");
    EXPECT_FALSE(std::filesystem::exists(file));
  }

  // Nothing can be written below a file.
  WholeFile::Write(file, "");
  StoredLog full(file / "log");
  // The compressed text is returned even though storing it fails.
  EXPECT_EQ(full.Write(1, "text"), Gzip("text"));
}

TEST(ZukAnalytics, WithoutABackEndTheRecordsStayOnTheDevice) {
  TestEngine engine;
  const auto client = Make<ZukAnalytics>();
  client->LogEvent(Record("a"));
  engine.Advance(200);
  client->LogEvent(Record("b"));
  engine.RunUntil([&] { return Files::Get().Exists("zuk_analytics.log"); });
  engine.Advance(1);
  EXPECT_TRUE(engine.http.sent.empty());
  EXPECT_EQ(engine.log.size(), 1u);  // said once
  client->LogEvent(Record("c"));
  // Quitting has to write before it returns, as the file is read right after it.
  engine.engine.QuittingEvent();
  EXPECT_THAT(StoredLog(Files::Get().PathOf("zuk_analytics.log")).Read(), HasSubstr("\"c\""));
}

/// A game with the addresses that the client ships with.
class UploadTest : public WholeGame {
 protected:
  UploadTest() {
    Files::Get().Delete("cfg.txt");
    // The old script is copied into others before the new one replaces it, so it can go on
    // answering everything else. It is set before Start, so that the requests of the start already
    // meet it.
    test.http.script = [this, others = test.http.script](const HttpMessage& message) {
      if (message.url.find("/boot") != std::string::npos) {
        return std::optional(
            ScriptedHttp::Ok(R"({"endpoint":")" + server.Uri() + R"(","server":"practice"})"));
      }
      return message.url.ends_with("/analytics/report") ? Take(message) : others(message);
    };
    Start();
    EXPECT_TRUE(GetsIntoGame());
    // What the start itself has told isn't meant here.
    Log("start");
    LookAway(1);
    uploads.clear();
    tokens.clear();
  }

  std::optional<HttpAnswer> Take(const HttpMessage& message) {
    std::string names;
    const std::string text = Gunzip(message.body).value_or("damaged");
    for (const char* name : {"one", "two", "three"}) {
      names += text.find("\"event_name\":\"" + std::string(name) + "\"") == text.npos
                   ? ""
                   : name + std::string(" ");
    }
    uploads.push_back(names);
    // Takes the second header for the token, so the order of the headers matters here.
    tokens.push_back(message.headers.at(1).second);
    if (isHolding) {
      // Without an answer the request stays open until a test calls Answer.
      return std::nullopt;
    }
    // A status set by a test serves for one answer, after which it is 200 again.
    return ScriptedHttp::Ok("", std::exchange(status, 200));
  }
  static void Log(const char* name) { ZukAnalytics::Instance().LogEvent(Record(name)); }
  /// The player looks away, which sends what there is.
  void LookAway(size_t expected) {
    // The expected number counts all uploads since the constructor cleared them, repeated ones
    // included. The short advance at the end lets the last answer be handled.
    test.Advance(61);
    test.engine.FocusChangedEvent(false);
    EXPECT_TRUE(test.RunUntil([&] { return uploads.size() >= expected; }));
    test.Advance(0.1);
  }

  std::vector<std::string> uploads;
  std::vector<std::string> tokens;
  int status = 200;
  bool isHolding = false;
};

TEST_F(UploadTest, EachRecordIsDeliveredOnce) {
  Log("one");
  isHolding = true;
  LookAway(1);
  // Logged while the upload of one is still open, so it has to wait and goes out together with
  // three.
  Log("two");
  test.engine.FocusChangedEvent(false);  // is only written
  isHolding = false;
  test.http.Answer(ScriptedHttp::Ok(""));
  test.Advance(0.1);
  LookAway(1);
  Log("three");
  LookAway(2);
  EXPECT_THAT(uploads, ElementsAre("one ", "two three "));
  EXPECT_TRUE(test.RunUntil([] { return !Files::Get().Exists("zuk_analytics.log"); }));
}

TEST_F(UploadTest, RefusalsAreAnsweredAsTheyAreMeant) {
  Log("one");
  // After 403 the same record goes again under another token, so this one look away brings two
  // uploads.
  status = 403;
  LookAway(2);
  EXPECT_THAT(uploads, ElementsAre("one ", "one "));
  EXPECT_NE(tokens[0], tokens[1]);
  Log("two");
  // After 503 the records are kept, so two goes again along with three. After 400 they are given
  // up, and the last upload holds one alone.
  status = 503;
  LookAway(3);
  Log("three");
  status = 400;
  LookAway(4);
  EXPECT_THAT(uploads.back(), "two three ");
  Log("one");
  LookAway(5);
  EXPECT_EQ(uploads.back(), "one ");
}

TEST_F(UploadTest, ALateTokenHoldsRecordsBack) {
  const auto isWarned = [&] {
    return std::ranges::any_of(test.log, [](const auto& entry) {
      return entry.text.find("token not received by next data send.") != std::string::npos;
    });
  };
  Log("one");
  status = 403;  // so that it asks for another token
  test.Advance(61);
  test.engine.FocusChangedEvent(false);
  // The condition itself logs two on every turn until the warning comes. The repeats don't show,
  // since Take notes a name once for each upload.
  EXPECT_TRUE(test.RunUntil([&] {
    Log("two");
    test.engine.FocusChangedEvent(false);
    return isWarned();
  }));
  EXPECT_TRUE(test.RunUntil([&] { return uploads.size() == 2; }));
  test.Advance(0.1);
  Log("three");
  LookAway(3);
  EXPECT_THAT(uploads, ElementsAre("one ", "one ", "two three "));
}

TEST_F(UploadTest, TheNextStartSendsWhatIsLeft) {
  Log("one");
  test.engine.QuittingEvent();
  // Disposed of so that the focus event is answered by next alone, which finds one in the file and
  // sends it with its own record.
  ZukAnalytics::Instance().Dispose();
  const auto next = Make<ZukAnalytics>();
  next->LogEvent(Record("two"));
  LookAway(1);
  EXPECT_THAT(uploads, ElementsAre("one two "));
  next->Dispose();
}

}  // namespace
