/*
 * Checks how numbers, dates and time spans are written, what a culture knows about names, order
 * and case, and how patterns match and replace. Most tests hold a value and a pattern against the
 * exact text expected from them. Cultures are passed in openly, so the results don't hang on the
 * settings of the machine. Broken format patterns have to throw FormatError, and unknown cultures
 * or broken regular expressions std::invalid_argument.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Format.h"
#include "engine/text/Pattern.h"

namespace {

using testing::ElementsAre;

// Made on the first call and kept until the program ends, so the reference stays valid in all
// tests.
const CultureInfo& Us() {
  static const CultureInfo us("en-US");
  return us;
}
const CultureInfo& Russian() {
  static const CultureInfo russian("ru-RU");
  return russian;
}

TEST(Format, NumbersByPattern) {
  // With a no-break space as separator it shows that the comma in "#,0" only asks for groups,
  // while the sign between them comes from the culture.
  const CultureInfo spaced = CultureInfo::Invariant().WithGroupSeparator("\u00A0");
  // Halves are rounded away from zero: 2.5 gives 3 and -999.5 gives -1000. What rounds to zero
  // loses its minus. As a double 1.005 lies slightly below its written value, yet 1.01 is
  // expected, so rounding has to go by the decimal digits.
  const struct {
    FormatValue value;
    const char* pattern;
    const char* text;
  } cases[] = {
      {1234567.5, "#,0", "1\u00A0234\u00A0568"},
      {0, "#,0", "0"},
      {-999.5, "#,0", "-1\u00A0000"},
      {-0.4, "#,0", "0"},
      {2.5, "0", "3"},
      {1.005, "0.##", "1.01"},
      {1.5f, "0.##", "1.5"},
      {3, "0.##", "3"},
      {7, "00", "07"},
      {-7, "00", "-07"},
      {0.25, "F4", "0.2500"},
      {0.05, "0.0", "0.1"},
      {9.996, "0.00", "10.00"},
      {18446744073709551615u, "#,0", "18\u00A0446\u00A0744\u00A0073\u00A0709\u00A0551\u00A0615"},
      {1234.5, "'<'0'>'", "<1235>"},
  };
  for (const auto& [value, pattern, text] : cases) {
    EXPECT_EQ(ToText(value, pattern, spaced), text) << pattern;
  }
}

TEST(Format, NumbersInTheGeneralForm) {
  // A double shows at most 15 digits, which turns 0.30000000000000004 into 0.3, and a float shows
  // 7. Exponents begin at 1E+15 for large numbers, while 0.00012 is still written out.
  const std::pair<FormatValue, const char*> cases[] = {
      {0.1 + 0.2, "0.3"},
      {0.1f, "0.1"},
      {1.23456789f, "1.234568"},
      {100000000000000.0, "100000000000000"},
      {1e15, "1E+15"},
      {-1.5e-7, "-1.5E-07"},
      {0.00012, "0.00012"},
      {-0.0, "0"},
      {INT64_MIN, "-9223372036854775808"},
      {true, "True"},
      {"text", "text"},
  };
  for (const auto& [value, text] : cases) {
    EXPECT_EQ(ToText(value, {}, Us()), text);
  }
  EXPECT_EQ(ToText(-1234.5, {}, Russian()), "-1234,5");
}

TEST(Format, ComposedTexts) {
  // Doubled braces stand for one brace, so "{{{0}}}" is a brace, the value 5 and a brace.
  EXPECT_EQ(Compose("{1}: {0:00}, {{{0}}}", {5, "a"}, Us()), "a: 05, {5}");
  // Two values are given, so the index 2 is already out of range.
  for (const char* bad : {"{", "}", "{2}", "{x}", "{0", "{0;00}", "{0:Q2}"}) {
    EXPECT_THROW(Compose(bad, {1, 2}, Us()), FormatError) << bad;
  }
}

TEST(Format, Dates) {
  // Milliseconds since 1970: 2 January 2026, 03:04:05.678 in UTC.
  const int64_t moment = 1767323045678;
  const auto utc = [&](const char* pattern, const CultureInfo& culture) {
    return FormatDate(moment, pattern, culture, Zone::UTC);
  };
  EXPECT_EQ(utc("dd MMMM yyyy, HH:mm", Russian()), "02 января 2026, 03:04");
  EXPECT_EQ(utc("dd MMMM yyyy, HH:mm", Us()), "02 January 2026, 03:04");
  EXPECT_EQ(utc("yyyy-MM-dd'T'HH':'mm", Us()), "2026-01-02T03:04");
  EXPECT_EQ(utc("yyyyMMddHH", CultureInfo::Invariant()), "2026010203");
  EXPECT_EQ(utc("", Us()), "1/2/2026 3:04:05 AM");
  EXPECT_EQ(utc("", Russian()), "02.01.2026 03:04:05");
  EXPECT_EQ(utc("d", Us()), "1/2/2026") << "the culture's short date";
  EXPECT_EQ(utc("d", Russian()), "02.01.2026");
  EXPECT_EQ(utc("", CultureInfo::Invariant()), "01/02/2026 03:04:05");
}

TEST(Format, Spans) {
  const int64_t hour = 3'600'000;
  // "hh" is the hour within the day: 25 hours leave 01, and the day is lost unless the pattern
  // asks for it. The sign is lost in the same way, while the form without a pattern keeps both.
  EXPECT_EQ(FormatSpan(25 * hour, "hh':'mm':'ss"), "01:00:00");
  EXPECT_EQ(FormatSpan(-61'000, "hh':'mm':'ss"), "00:01:01");
  EXPECT_EQ(FormatSpan(49 * hour, "%d' d 'h' h'"), "2 d 1 h");
  EXPECT_EQ(FormatSpan(-49 * hour), "-2.01:00:00");
  EXPECT_EQ(FormatSpan(90'000), "00:01:30");
  // What a missing translation looks like.
  EXPECT_THROW(FormatSpan(hour, "TIMER_FORMAT_DAYS"), FormatError);
}

TEST(Culture, IsFoundByTagAndByLanguage) {
  EXPECT_EQ(CultureInfo::OfLanguage("Russian")->Name(), "ru-RU");
  EXPECT_EQ(CultureInfo::OfLanguage("english")->Name(), "en-US");
  // A language name that isn't known gives an empty result and doesn't throw, unlike a bad tag.
  EXPECT_FALSE(CultureInfo::OfLanguage("ChineseSimplified"));
  EXPECT_EQ(CultureInfo("pt-BR").TwoLetterName(), "pt");
  EXPECT_EQ(CultureInfo("pt").EnglishName(), "Portuguese");
  EXPECT_THROW(CultureInfo("no such!"), std::invalid_argument);
  EXPECT_THROW(CultureInfo(""), std::invalid_argument);
}

TEST(Culture, OrdersAndCasesTexts) {
  std::vector<std::string> names{"яма", "Ёлка", "zebra", "Apple", "ель", "apple", "Жук"};
  std::sort(names.begin(), names.end(),
            [](const auto& a, const auto& b) { return Russian().Compare(a, b) < 0; });
  // In Russian order Cyrillic comes before Latin, Ё counts as Е, and a small letter goes before
  // its capital where nothing else differs.
  EXPECT_THAT(names, ElementsAre("Ёлка", "ель", "Жук", "яма", "apple", "Apple", "zebra"));
  EXPECT_EQ(Russian().ToUpper("Ёж straße"), "ЁЖ STRASSE");
  EXPECT_EQ(CultureInfo("tr").ToLower("I"), "ı");
  EXPECT_EQ(CultureInfo::Invariant().ToLower("I"), "i");
}

TEST(Pattern, KnowsAllAlphabets) {
  EXPECT_TRUE(Pattern("^\\w+$").IsMatch("Ёжик"));
  EXPECT_FALSE(Pattern("^\\w+$").IsMatch("a b"));
  EXPECT_TRUE(Pattern("ЁЖ", Pattern::Case::IGNORED).IsMatch("ёж"));
  EXPECT_THROW(Pattern("("), std::invalid_argument);
  // The second group is optional and is empty where it took no part: "$(a)$" becomes "a-" and
  // "$(bc)$x" becomes "bc+".
  const Pattern tag("\\$\\(([a-z]+)\\)\\$(x)?");
  EXPECT_EQ(tag.Replace("я$(a)$ $(bc)$x.",
                        [](const auto& match) {
                          return std::string(match.groups[1]) + (match.groups[2].empty() ? "-" : "+");
                        }),
            "яa- bc+.");
  // Empty matches count too: one before я, then "xx", then one at the end.
  EXPECT_EQ(Pattern("x*").Replace("яxx", [](const auto&) { return "_"; }), "_я__");
  // Would take longer than the game lasts.
  EXPECT_FALSE(Pattern("^(a+)+$").IsMatch(std::string(5000, 'a') + "b"));
}

}  // namespace
