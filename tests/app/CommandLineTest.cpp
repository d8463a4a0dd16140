/*
 * Feeds argument lists, without a program name in front, to the command line parser, and checks
 * the fields it fills or the text of the error it throws.
 */
#include <gmock/gmock.h>

#include <vector>

#include "app/CommandLine.h"

namespace {

using testing::HasSubstr;
using Arguments = std::vector<const char*>;

TEST(CommandLineTest, ReadsEverySwitch) {
  // "--offscreen" stands here twice, so a repeated switch is no error. The file name with a space
  // is one argument and stays whole.
  const auto line = CommandLine::Parse(Arguments{
      "--size", "800x600", "--offscreen", "--for", "2.5", "--screenshot", "a b.png", "--trust", "c.pem",
      "--times", "--offscreen", "--config", "d.json", "--hand", "5", "--link", "isles://connect.app"});
  EXPECT_TRUE(line.isOffscreen);
  EXPECT_EQ(line.width, 800);
  EXPECT_EQ(line.height, 600);
  EXPECT_EQ(line.seconds, 2.5);
  EXPECT_EQ(line.screenshot, "a b.png");
  EXPECT_EQ(line.trusted, "c.pem");
  EXPECT_EQ(line.configuration, "d.json");
  EXPECT_TRUE(line.isTimed);
  EXPECT_EQ(line.hand, 5);
  EXPECT_EQ(line.link, "isles://connect.app");
}

TEST(CommandLineTest, WithoutSwitchesRunsInAWindowUntilClosed) {
  const auto line = CommandLine::Parse({});
  EXPECT_FALSE(line.isOffscreen);
  // The missing value, rather than zero, stands for a run without a time limit.
  EXPECT_FALSE(line.seconds.has_value());
  EXPECT_EQ(line.screenshot, "");
}

TEST(CommandLineTest, NamesWhatIsWrong) {
  // Each message is a fragment that must occur in the error: the quoted argument that is wrong, or
  // the switch that lacks its value. "99999999999" doesn't fit 32 bits, and "nan" must be refused
  // although common number parsers accept it.
  const struct {
    Arguments arguments;
    const char* message;
  } cases[] = {
      {{"--fast"}, "\"--fast\""},
      {{"file"}, "\"file\""},
      {{"--size"}, "--size needs"},
      {{"--size", "800"}, "\"800\""},
      {{"--size", "800x"}, "\"800x\""},
      {{"--size", "0x600"}, "\"0x600\""},
      {{"--size", "800x600x2"}, "\"800x600x2\""},
      {{"--size", "99999999999x1"}, "\"99999999999x1\""},
      {{"--for", "-1"}, "\"-1\""},
      {{"--for", "5s"}, "\"5s\""},
      {{"--for", "nan"}, "\"nan\""},
      {{"--offscreen", "--screenshot"}, "--screenshot needs"},
  };
  for (const auto& [arguments, message] : cases) {
    try {
      CommandLine::Parse(arguments);
      // Records the failure without leaving the loop, so the remaining cases still run.
      ADD_FAILURE() << "no error that says " << message;
    } catch (const UsageError& error) {
      EXPECT_THAT(error.what(), HasSubstr(message));
    }
  }
}

}  // namespace
