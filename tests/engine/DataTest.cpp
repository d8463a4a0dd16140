/*
 * Checks the JSON and compression helpers by round trips and by inputs they must refuse. A type
 * describes its members once, in Fields, which serves both writing and reading; the order of the
 * calls there is the order in the text. Refusals come back as false or an empty result, not as
 * exceptions.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/io/Compression.h"
#include "engine/io/Json.h"

namespace {

// The gap before 3 shows that the value is written, not the position.
enum class Kind { NONE, GOOD = 3 };

struct Part {
  int64_t id = 0;
  void Fields(JsonFields& json) { json("id", id); }
};

struct Record {
  std::string name = "default";
  std::optional<std::string> note;
  uint32_t count = 7;
  double share = 0;
  bool isOn = true;
  Kind kind = Kind::NONE;
  std::vector<Part> parts;

  void Fields(JsonFields& json) {
    json("Name", name);
    json("Note", note);
    json("Count", count);
    json("Share", share);
    json("isOn", isOn);
    json("kind", kind);
    json("parts", parts);
  }
};

TEST(Json, WritesMembersInTheirOrderWithoutBlanks) {
  // `note` is left empty and becomes null, while `count` keeps its default 7. Letters outside
  // ASCII and the slash are written unescaped.
  Record record{.name = "Ё\"\n/", .share = 0.1, .kind = Kind::GOOD, .parts = {{1}, {-2}}};
  const std::string text =
      R"({"Name":"Ё\"\n/","Note":null,"Count":7,"Share":0.1,"isOn":true,"kind":3,"parts":[{"id":1},{"id":-2}]})";
  EXPECT_EQ(ToJson(record), text);
  Record read;
  EXPECT_TRUE(FromJson(text, read));
  EXPECT_EQ(ToJson(read), text);
  EXPECT_EQ(ToJson(std::vector<Part>{}), "[]");
}

// Unknown members are skipped, and 4294967295 still fits into 32 bits while 4294967296 doesn't.
// Several bad texts start with a valid Name: it must not reach the record when a later member
// fails.
TEST(Json, MissingMembersKeepTheirValueAndUnreadableTextsChangeNothing) {
  Record record;
  EXPECT_TRUE(FromJson(R"({"other": {}, "Note": "a", "Count": 4294967295})", record));
  EXPECT_EQ(record.name, "default");
  EXPECT_EQ(record.note, "a");
  EXPECT_EQ(record.count, 4294967295);
  const std::string before = ToJson(record);
  for (const char* bad :
       {"", "{", "[]", "5", R"({"Name":"x","Count":-1})", R"({"Name":"x","Count":4294967296})",
        R"({"Name":"x","isOn":1})", R"({"Name":"x","parts":[1]})", R"({"Name":5})"}) {
    EXPECT_FALSE(FromJson(bad, record)) << bad;
    EXPECT_EQ(ToJson(record), before);
  }
}

// The input is 100,002 bytes long and contains a zero byte, so nothing may treat it as a C string.
// Cutting off the two bytes of the zlib header or the last byte of the checksum makes it
// unreadable. The second argument limits the unpacked size: the exact size passes, one less fails.
TEST(Compression, EachKindTakesOnlyItsOwn) {
  const std::string bytes = std::string(100'000, 'a') + std::string("\0b", 2);
  const std::string zlib = DeflateZlib(bytes);
  const std::string gzip = Gzip(bytes);
  EXPECT_LT(zlib.size(), 1000);
  EXPECT_EQ(InflateZlib(zlib), bytes);
  EXPECT_EQ(Gunzip(gzip), bytes);
  EXPECT_FALSE(InflateZlib(gzip));
  EXPECT_FALSE(Gunzip(zlib));
  EXPECT_FALSE(InflateZlib(std::string_view(zlib).substr(2)));
  EXPECT_FALSE(InflateZlib(std::string_view(zlib).substr(0, zlib.size() - 1)));
  EXPECT_FALSE(InflateZlib(""));
  EXPECT_EQ(InflateZlib(zlib, bytes.size()), bytes);
  EXPECT_FALSE(InflateZlib(zlib, bytes.size() - 1));
}

TEST(Compression, Base64) {
  for (const char* text : {"", "a", "ab", "abc", "\xFF\xFE\xFD\xFC"}) {
    EXPECT_EQ(FromBase64(ToBase64(text)), text);
  }
  // FB FF splits into the six-bit groups 62, 63 and 60, hence "+", "/" and "8", with one "=" to
  // fill up. The URL alphabet with "-" and "_" is refused below, as is missing or misplaced
  // padding.
  EXPECT_EQ(ToBase64("\xFB\xFF"), "+/8=");
  for (const char* bad : {"a", "ab", "ab-_", "a===", "====", "a=bc"}) {
    EXPECT_FALSE(FromBase64(bad)) << bad;
  }
}

TEST(Compression, ZipHoldsItsEntries) {
  const std::string archive = Zip({{"log.txt", std::string(10'000, 'x')}, {"лог.txt", "y"}}, 3);
  // These four bytes open the header of an entry in a zip file.
  EXPECT_TRUE(archive.starts_with("PK\x03\x04"));
  EXPECT_LT(archive.size(), 1000);
  EXPECT_NE(archive.find("лог.txt"), archive.npos);
}

}  // namespace
