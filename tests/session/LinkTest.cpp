/*
 * Gives texts to Link::Parse and checks the scheme, host, path and arguments that come out, which
 * texts are refused, and when two links count as the same.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "session/links/Link.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

TEST(Link, IsReadInItsParts) {
  TestEngine test;
  struct Case {
    const char* text;
    const char* scheme;
    const char* host;
    const char* path;
    bool isIntoTheGame;
  };
  // Scheme and host come out in small letters. A path loses its escapes, so %20 is a blank. User,
  // port and whatever follows the hash go into none of these parts. A zenthrania link with a host,
  // such as Connect.App, isn't into the game.
  for (const auto& [text, scheme, host, path, isIntoTheGame] : std::initializer_list<Case>{
           {"zenthrania:/home/bank?option_type=Diamond", "zenthrania", "", "/home/bank", true},
           {"ZENTHRANIA:/clan%20home#top", "zenthrania", "", "/clan home", true},
           {"zenthrania:?tutorial_id=12", "zenthrania", "", "", true},
           {"zenthrania:///idle", "zenthrania", "", "/idle", true},
           {"zenthrania://Connect.App?endpoint=x", "zenthrania", "connect.app", "", false},
           {"HTTPS://user@Isles.example:8443/a?b=1&b=2", "https", "isles.example", "/a", false},
           {"http://[::1]:80/", "http", "[::1]", "/", false}}) {
    const auto link = Link::Parse(text);
    ASSERT_TRUE(link) << text;
    EXPECT_EQ(link->Scheme, scheme) << text;
    EXPECT_EQ(link->Host, host) << text;
    EXPECT_EQ(link->Path, path) << text;
    EXPECT_EQ(link->IsIntoTheGame(), isIntoTheGame) << text;
  }
  // The first equals sign parts name and value, so z gets b=c.
  EXPECT_THAT(Link::Parse("zenthrania:/a?x=1&y=&z=b=c#x=2")->Args,
              ElementsAre(Pair("x", "1"), Pair("y", ""), Pair("z", "b=c")));
  // A scheme has to be there and can't begin with a digit. A name given twice spoils the
  // zenthrania link, though the https one above is read with b twice.
  for (const char* text : {"", "home/bank", "/home", ":/home", "1a:/home", "zenthrania:/a?x=1&x=2"}) {
    EXPECT_FALSE(Link::Parse(text)) << text;
  }
}

TEST(Link, LeadsToTheSamePlaceWhateverFollowsTheHash) {
  const auto link = *Link::Parse("zenthrania:/bank?a=1#x");
  EXPECT_TRUE(link.IsSameAs(*Link::Parse("Zenthrania:/bank?a=1")));
  EXPECT_FALSE(link.IsSameAs(*Link::Parse("zenthrania:/bank?a=2#x")));
  EXPECT_FALSE(link.IsSameAs(*Link::Parse("zenthrania:/Bank?a=1#x")));
}

}  // namespace
