/*
 * Follows a log line from the logger to its targets and checks that secrets are masked. ZukLogger
 * composes a line with time and level and hands it to the targets whose mask includes that level;
 * memory and file targets also give their content back. Lines records what arrives and can call
 * back into the test, which lets the tests provoke failures and nested logging. The Debug test
 * runs in a process of its own, because its log file is opened once per process.
 */
#include <gmock/gmock.h>

#include <iostream>
#include <sstream>
#include <thread>

#include "engine/testing/TestEngine.h"
#include "framework/Debug.h"
#include "framework/log/Secrets.h"
#include "framework/log/ZukLogger.h"

using testing::ElementsAre;
using testing::MatchesRegex;

namespace {

// Keeps what follows the first space, which cuts off the time and level, as that prefix contains
// no space. The callback runs after the line is stored, so a line counts as received even when the
// callback throws.
struct Lines final : ILogTargetString {
  void WriteString(LogTypes, std::string_view line) override {
    lines.emplace_back(line.substr(line.find(' ') + 1));
    if (heard) {
      heard();
    }
  }
  std::vector<std::string> lines;
  std::function<void()> heard;
};

class LogTest : public testing::Test {
 protected:
  // Each call acts as a new start of the program on the same two files.
  std::shared_ptr<FileLogTarget> OpenFile() const {
    return std::make_shared<FileLogTarget>(folder.path / "log.txt", folder.path / "log-previous.txt");
  }

  // Declared before the logger, so it outlives the logger and the targets held there.
  TemporaryFolder folder;
  ZukLogger logger;
  std::shared_ptr<Lines> all = std::make_shared<Lines>();
};

TEST_F(LogTest, ComposesLinesForTheTargetsOfTheirLevel) {
  auto errors = std::make_shared<Lines>();
  auto memory = std::make_shared<MemLogTarget>();
  logger.AddLogTarget(all, LogTypes::All);
  logger.AddLogTarget(errors, LogTypes::Error);
  logger.AddLogTarget(memory, LogTypes::Warning | LogTypes::Error);
  // LogInfo takes its text as it is, so the braces stay; Log fills placeholders by position, which
  // turns "{1} of {0}" into "two of 3".
  logger.LogInfo("braces {0} stay");
  logger.Log(LogTypes::Error, "{1} of {0}", 3, "two");
  EXPECT_THAT(all->lines, ElementsAre("braces {0} stay", "two of 3"));
  EXPECT_THAT(errors->lines, ElementsAre("two of 3"));
  EXPECT_THAT(
      logger.GetContent()[0].Content,
      MatchesRegex("\\[[0-9]{4}-[0-9]{2}-[0-9]{2}T[0-9:]{8}\\.[0-9]{7}[+-][0-9:]{5}\\]\\[E\\] two of 3\n"));
}

TEST_F(LogTest, KeepsThisRunAndTheLast) {
  for (const char* line : {"first", "second", "third"}) {
    auto file = OpenFile();
    file->WriteString(LogTypes::Info, line);
    // Reading in the middle of a run must not stop later writes, hence the second line after it.
    file->GetContent();
    file->WriteString(LogTypes::Info, "more");
  }
  // The fourth start moves the third run to the previous file and begins an empty one. The first
  // two runs are gone, since one older file is kept.
  auto content = OpenFile()->GetContent();
  ASSERT_EQ(content.size(), 2u);
  EXPECT_EQ(content[0].Title, "log.txt");
  EXPECT_EQ(content[0].Content, "");
  EXPECT_EQ(content[1].Title, "log-previous.txt");
  EXPECT_EQ(content[1].Content, "third\nmore\n");
}

TEST_F(LogTest, NeverFails) {
  // The folder "no" doesn't exist, so this target can't open its file, and the next one throws on
  // each line. The good target is added last and hears the line only if both failures are
  // contained.
  logger.AddLogTarget(
      std::make_shared<FileLogTarget>(folder.path / "no" / "log.txt", folder.path / "no" / "old.txt"),
      LogTypes::All);
  auto failing = std::make_shared<Lines>();
  failing->heard = [] { throw std::runtime_error("full"); };
  logger.AddLogTarget(failing, LogTypes::All);
  logger.AddLogTarget(all, LogTypes::All);
  logger.LogInfo("still there");
  EXPECT_THAT(all->lines, ElementsAre("still there"));
}

TEST_F(LogTest, ATargetMayLog) {
  all->heard = [this] {
    all->heard = nullptr;
    logger.LogInfo("inner");
  };
  auto after = std::make_shared<Lines>();
  logger.AddLogTarget(all, LogTypes::All);
  logger.AddLogTarget(after, LogTypes::All);
  logger.LogInfo("outer");
  // The inner line passes through both targets while the outer one is still at the first, so the
  // second target hears them in reverse. A lock that can't be taken twice by one thread would hang
  // here.
  EXPECT_THAT(after->lines, ElementsAre("inner", "outer"));
}

TEST_F(LogTest, LinesOfManyThreadsStayWhole) {
  auto memory = std::make_shared<MemLogTarget>();
  logger.AddLogTarget(memory, LogTypes::All);
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([this] {
      for (int line = 0; line < 50; ++line) {
        logger.Log(LogTypes::Info, "begin {0} end", line);
      }
    });
  }
  for (auto& thread : threads) {
    thread.join();
  }
  // Four threads with 50 lines each make 200. The pattern must fit the entire line, so two mixed
  // lines would fail; the order between threads is left open.
  std::istringstream lines(memory->GetContent()[0].Content);
  int count = 0;
  for (std::string line; std::getline(lines, line); ++count) {
    ASSERT_THAT(line, MatchesRegex("\\[.*\\]\\[I\\] begin [0-9]+ end"));
  }
  EXPECT_EQ(count, 200);
}

TEST(Debug, WritesToTheDataFolder) {
  // The log opens its file once in a process, and other tests log too.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  // Runs in the child process of the death test. The content goes to std::cerr because EXPECT_EXIT
  // matches its pattern against that stream, and _Exit ends the child without running destructors.
  // The closing marker shows that nothing follows the last line.
  const auto writeAndShow = [] {
    TestEngine engine;
    Debug::Log("plain {}");
    Debug::LogWarning("{0} of {1}", 1, "two");
    Debug::LogException(std::runtime_error("broken"));
    const auto content = Debug::GetContent();
    std::cerr << "<" << content[0].Title << ">" << content[0].Content << "<end>";
    std::_Exit(0);
  };
  EXPECT_EXIT(writeAndShow(), testing::ExitedWithCode(0),
              "<log.txt>.*\\[I\\] plain \\{\\}\n.*\\[W\\] 1 of two\n.*\\[E\\] Exception: broken\n<end>");
}

TEST(Secrets, AreMaskedBehindTheirNames) {
  // A value ends at "&" in a query, at a comma in plain text and at the closing quote in JSON,
  // where an escaped quote doesn't end it. Names must match as a whole: "Sid" is masked, "inside"
  // and "tokens" are not. A double colon doesn't introduce a value, and an empty value gets no
  // mask.
  const std::pair<std::string, std::string> cases[] = {
      {"GET /boot?user=5&id_token=abc.def&v=1", "GET /boot?user=5&id_token=***&v=1"},
      {R"({"password" : "a\"b c", "nick": "Ann"})", R"({"password" : ***, "nick": "Ann"})"},
      {R"(body: "{\"token\":\"abc\",\"v\":1}")", R"(body: "{\"token\":***,\"v\":1}")"},
      {"OpToken::Cancel failed", "OpToken::Cancel failed"},
      {"Cmd Index: 4 Sid: 77ab SrvId: 2", "Cmd Index: 4 Sid: *** SrvId: 2"},
      {"Authorization: Bearer abc.def", "Authorization: Bearer ***"},
      {"e-mail: ann@example.com, session-id=8", "e-mail: ***, session-id=***"},
      {"token=", "token="},
      {"inside: 5 error_code: -3 tokens: 4", "inside: 5 error_code: -3 tokens: 4"},
      {"time 12:30:10, index=4", "time 12:30:10, index=4"},
  };
  // Taken by copy, since MaskSecrets changes the text in place and the cases are const.
  for (auto [text, masked] : cases) {
    MaskSecrets(text, 0);
    EXPECT_EQ(text, masked);
  }
}

}  // namespace
