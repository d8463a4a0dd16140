/*
 * Holds the framework's text, number, time, colour, query and token helpers to literal expected
 * values, with edge cases in the same tables as the plain ones. Tests that read the clock or count
 * logged messages make a TestEngine first. Its clock stands at 1767323045 Unix seconds until a
 * test advances it, and the date and token tests build their numbers on that moment. Refused input
 * shows in different ways: some helpers throw, some log and give back the text or an empty result,
 * some answer with a mark such as dashes.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <map>

#include "engine/testing/TestEngine.h"
#include "engine/text/Format.h"
#include "engine/text/Pattern.h"
#include "framework/ColorUtil.h"
#include "framework/JWT.h"
#include "framework/locale/Culture.h"
#include "framework/MathUtils.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "framework/text/UriQuery.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr double INFINITE = std::numeric_limits<double>::infinity();

TEST(StringUtils, ShortNumbers) {
  // A vector of pairs, unlike the maps further down: NaN compares false with everything and would
  // break the ordering std::map needs of its keys. Digits are cut, not rounded, so 999999 gives
  // 999K. 4350 is there because 4.35 has no exact binary form: 4.35 * 100 comes out just under
  // 435, and a bare cut would give 4.34K.
  for (const auto& [value, text] : std::vector<std::pair<double, std::string>>{
           {0, "0"},         {0.05, "0.05"},     {-0.001, "0"},   {0.123, "0.12"},     {1.5, "1.5"},
           {123.0, "123"},   {999, "999"},       {1000, "1K"},    {1234, "1.23K"},     {12345, "12.3K"},
           {123456, "123K"}, {999999, "999K"},   {1e6, "1M"},     {-1500, "-1.5K"},    {1e12 - 1, "999B"},
           {1e12, "1T"},     {1234e12, "1234T"}, {INFINITE, "∞"}, {std::nan(""), "0"}, {4350, "4.35K"},
           {1e9, "1B"}}) {
    EXPECT_EQ(StringUtils::GetShortNumberString(value), text);
  }
  // With the flag set the decimals go: 1.23K becomes 1K.
  EXPECT_EQ(StringUtils::GetShortNumberString(1234, true), "1K");
  EXPECT_EQ(StringUtils::GetShortNumberString(1e12 - 1, true), "999B");
  // This variant shortens from 100000 on and cuts to whole units, so 1.5e6 is 1M. Below that it
  // rounds: -5.5 gives -6.
  for (const auto& [value, text] : std::map<double, std::string>{
           {99999, "99999"}, {100000, "100K"}, {1.5e6, "1M"}, {2.5e9, "2B"}, {-5.5, "-6"}}) {
    EXPECT_EQ(StringUtils::GetShortNumberString2(value), text);
  }
}

TEST(StringUtils, NumbersForPlayers) {
  EXPECT_EQ(StringUtils::GetNumberStringWithSpaces(1234567.5), "1\u00A0234\u00A0568");
  EXPECT_EQ(StringUtils::GetNumberStringWithSpaces(0), "0");
  // A value that rounds to zero must lose its minus sign.
  EXPECT_EQ(StringUtils::GetNumberStringWithSpaces(-0.4), "0");
  EXPECT_EQ(StringUtils::GetNumberStringWithSpaces(-1000), "-1\u00A0000");
  // The two sides differ in form: the left one is written out, the right one shortened.
  EXPECT_EQ(StringUtils::GetBarValueString(12345, 200000), "12\u00A0345/200K");
  // Joined so that one string checks three calls: 4 has a numeral, while 0 and 7 give "?".
  EXPECT_EQ(StringUtils::GetRomanNumber(0) + StringUtils::GetRomanNumber(4) + StringUtils::GetRomanNumber(7),
            "?IV?");
}

TEST(StringUtils, Patterns) {
  // Letters outside ASCII are allowed, but the domain needs a dot and no blank may occur.
  for (const auto& [address, isGood] : std::map<std::string, bool>{
           {"иван.п-1@почта.рф", true}, {"a@b.co.uk", true}, {"a@b", false}, {"a b@c.de", false}}) {
    EXPECT_EQ(StringUtils::EMAIL_REGEXP.IsMatch(address), isGood) << address;
  }
  // The first tag has a blank in its name and is passed over; group 1 is the name without the
  // marks around it.
  EXPECT_EQ(StringUtils::TAG_REGEXP.Find("x $(a b)$ $(some-KEY_1)$")->groups[1], "some-KEY_1");
}

TEST(StringExt, FillsTags) {
  // A key without a value, here c, leaves its tag standing, and a value without a tag is ignored.
  EXPECT_EQ(StringExt::Replacer("$(a)$ and $(a)$, $(c)$", {{"a", "x"}, {"b", "y"}}), "x and x, $(c)$");
  // Values are put in once and not searched again, so the $(b)$ that a brings along stays as it
  // is.
  EXPECT_EQ(StringExt::Replacer("$(a)$", {{"a", "<$(b)$>"}, {"b", "$(b)$"}}), "<$(b)$>");
  EXPECT_EQ(StringExt::Replacer("$(a)$", std::map<std::string, std::string>{{"a", "1"}}), "1");
}

TEST(StringExt, ShowsATextThatCannotBeFilled) {
  TestEngine engine;
  EXPECT_EQ(StringExt::Format("{0} of {1}", {1, "many"}), "1 of many");
  EXPECT_THAT(engine.log, IsEmpty());
  // An index beyond the arguments, a brace left open, and a stray brace with a name for an index.
  // Each template comes back whole and adds one entry to the log, hence 3 below.
  for (const char* broken : {"{0} {2}", "{0", "0} {x}"}) {
    EXPECT_EQ(StringExt::Format(broken, {1}), broken);
  }
  EXPECT_EQ(engine.log.size(), 3u);
}

TEST(StringExt, ChoosesTheWordForANumber) {
  // The last two digits decide first, then the last one: 21 takes a and 22 takes b, but 11, 111
  // and 112 take c. Fractions are cut, so 2.5 counts as 2, and the sign is ignored, so -3 counts
  // as 3.
  for (const auto& [number, form] : std::map<double, std::string>{{0, "c"},
                                                                  {1, "a"},
                                                                  {1.1, "a"},
                                                                  {2, "b"},
                                                                  {2.5, "b"},
                                                                  {4, "b"},
                                                                  {5, "c"},
                                                                  {11, "c"},
                                                                  {20, "c"},
                                                                  {21, "a"},
                                                                  {22, "b"},
                                                                  {25, "c"},
                                                                  {101, "a"},
                                                                  {111, "c"},
                                                                  {112, "c"},
                                                                  {-3, "b"}}) {
    EXPECT_EQ(StringExt::GetDeclension("a,b,c", number), form) << number;
  }
  // With fewer than three forms the last one given serves for 5.
  EXPECT_EQ(StringExt::GetDeclension("one", 5), "one");
  EXPECT_EQ(StringExt::GetDeclension("one,more", 5), "more");
}

TEST(TimeUtils, Countdowns) {
  TestEngine engine;
  // 90000 s are 25 hours, and this format wraps at a day, so 01 is left. Format below keeps the
  // day: 1d 1h.
  EXPECT_EQ(TimeUtils::TimerFormat(90000), "01:00:00");
  EXPECT_EQ(TimeUtils::TimerFormat(-61), "00:01:01");
  EXPECT_EQ(TimeUtils::TimerFormat(std::nan("")), "00:00:00");
  EXPECT_EQ(TimeUtils::Format(90000), "1d 1h");
  EXPECT_EQ(TimeUtils::Format(3600), "1:00:00");
  EXPECT_EQ(TimeUtils::Format(3599), "59:59");
  // Too long a time and NaN give dashes here, whereas TimerFormat turns NaN into zeros.
  EXPECT_EQ(TimeUtils::Format(1e12), "--:--:--");
  EXPECT_EQ(TimeUtils::Format(std::nan("")), "--:--:--");
}

TEST(TimeUtils, Dates) {
  TestEngine engine;
  // Pins local time to UTC, so that the expected hours don't depend on the machine. The setting
  // lasts for the whole process.
  setenv("TZ", "UTC", 1);
  Culture::Provider()->SetLanguage(SystemLanguage::Russian);
  EXPECT_EQ(TimeUtils::DateFormat(1767323045), "02.01.2026");
  // DateTimeFormat takes milliseconds, DateFormat seconds; the digit separator marks off the 999
  // ms.
  EXPECT_EQ(TimeUtils::DateTimeFormat(1767323045'999), "02 января 2026, 03:04");
  EXPECT_EQ(TimeUtils::DateFormat(0, TimeUtils::TIMER_FORMAT_24), "00:00:00");
  EXPECT_THROW(TimeUtils::DateFormat(std::numeric_limits<int64_t>::max()), std::out_of_range);
  EXPECT_EQ(TimeUtils::UnixTimestamp(), 1767323045);
}

TEST(ColorUtil, TakesTheLowerBits) {
  Color color = CLEAR;
  // Only the lower 24 bits count: 0x33 is 51, and 51 / 255 = 0.2. The AA on top is dropped, and
  // alpha ends at 1.
  ColorUtil::SetRGB(color, 0xAA3300FF);
  EXPECT_EQ(color, (Color{0.2f, 0, 1, 1}));
}

TEST(MathUtils, RefusesAZeroDivisor) {
  EXPECT_EQ(MathUtils::SaferDivide(7u, 2u), 3u);
  EXPECT_EQ(MathUtils::SaferDivide(7.0f, 2), 3.5f);
  // Plain floating division would give infinity here, and integer division by zero is undefined;
  // both must throw instead.
  EXPECT_THROW(MathUtils::SaferDivide(1.0, 0.0), std::domain_error);
  EXPECT_THROW(MathUtils::SaferDivide(1u, 0u), std::domain_error);
  // Both results are remainders that are not negative: -7 = -3 * 3 + 2 and 7 = -2 * -3 + 1.
  EXPECT_EQ(MathUtils::GetNearestMultiple(-7, 3), 2);
  EXPECT_EQ(MathUtils::GetNearestMultiple(7, -3), 1);
}

TEST(UriQuery, PutsTogetherAndTakesApart) {
  // The empty part between the two & is dropped, b gains an "=", and c is split at its first "="
  // only. The blank in the new value is not escaped.
  EXPECT_EQ(UriQuery("a=1&&b&c=2=3").Add("d", "x y").ToString(), "a=1&b=&c=2=3&d=x y");
  EXPECT_THAT(UriQuery::ToDictionary("a=1&b"), ElementsAre(Pair("a", "1"), Pair("b", "")));
  TestEngine engine;
  // A repeated key voids the whole query, so x is missing too, and one message is logged.
  EXPECT_THAT(UriQuery::ToDictionary("endpoint=a&x=1&endpoint=b"), IsEmpty());
  EXPECT_EQ(engine.log.size(), 1u);
}

TEST(JWT, ReadsTheClaims) {
  TestEngine engine;
  // {"alg":"none"} and {"iat":1767322045,"exp":1767323046,"sub":"кот?>"}, whose letters need both special
  // digits of the alphabet.
  const std::string header = "eyJhbGciOiJub25lIn0";
  // Neither part has the "=" padding its length would need in plain Base64. JWT leaves it off, so
  // the reader must cope without.
  const std::string payload = "eyJpYXQiOjE3NjczMjIwNDUsImV4cCI6MTc2NzMyMzA0Niwic3ViIjoi0LrQvtGCPz4ifQ";
  // Three parts are required, but the third may be any word, or empty as in the last case below.
  const auto jwt = JWT::TryParse(header + "." + payload + ".any");
  ASSERT_TRUE(jwt);
  EXPECT_EQ(jwt->Content().sub, "кот?>");
  // 1767323046 - 1767322045 = 1001 s, which ToString below shows as 00:16:41.
  EXPECT_EQ(jwt->Duration(), 1001);
  EXPECT_FALSE(jwt->IsExpired());
  // The clock was one second short of exp. At exp itself the token already counts as expired.
  engine.Advance(1);
  EXPECT_EQ(jwt->GetBackTime(), 0);
  EXPECT_TRUE(jwt->IsExpired());
  EXPECT_THAT(jwt->ToString(), testing::HasSubstr("\nDURATION: 00:16:41\nBACKTIME: !EXPIRED!\n"));
  // No parts, a part too few, five digits, which is no possible Base64 length, then a header and a
  // payload that hold no JSON, and an empty payload.
  for (const std::string& bad : {std::string(), header + "." + payload, header + ".AAAAA.x",
                                 "AAAA." + payload + ".x", header + ".AAAA.x", header + "..x"}) {
    EXPECT_FALSE(JWT::TryParse(bad)) << bad;
  }
  // {}
  const auto empty = JWT::TryParse(header + ".e30.");
  // Without an exp claim a token is expired from the start.
  EXPECT_TRUE(empty && empty->IsExpired() && empty->Content().sub.empty());
}

TEST(CryptoUtils, DigestsAscii) {
  EXPECT_EQ(CryptoUtils::CreateMD5(""), "D41D8CD98F00B204E9800998ECF8427E");
  // Letters outside ASCII become "?" before hashing, one for each UTF-16 unit rather than each
  // byte: ж gives one, 🔥, a surrogate pair, gives two.
  EXPECT_EQ(CryptoUtils::CreateMD5("aжb🔥"), CryptoUtils::CreateMD5("a?b??"));
}

}  // namespace
