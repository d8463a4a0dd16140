/*
 * Reads the program's own sources and text files and searches them with patterns for mistakes that
 * a compiler lets pass. Sources() loads the folder once and the tests share the result, while
 * PlaceOf turns a match into a path and line for the message. Paths are relative, so the tests
 * have to run from the folder that holds src, assets and practice.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "engine/io/WholeFile.h"
#include "engine/text/Pattern.h"

namespace {

/// The sources of the client, by their paths, without what comments tell.
const std::map<std::string, std::string>& Sources() {
  static const auto sources = [] {
    // Takes out lines that are nothing but a comment; one behind code stays. The line break is
    // kept, so the line numbers of PlaceOf still fit the file.
    const Pattern comment(R"((?m)^[ \t]*//.*$)");
    std::map<std::string, std::string> read;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
      if (entry.path().extension() == ".h" || entry.path().extension() == ".cpp") {
        read[entry.path().string()] =
            comment.Replace(WholeFile::Read(entry.path()).value_or(""), [](auto&) { return ""; });
      }
    }
    return read;
  }();
  return sources;
}

std::string PlaceOf(const std::string& path, size_t at) {
  const std::string& text = Sources().at(path);
  return path + ":" +
         std::to_string(1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n'));
}

/// Whether a source that speaks of the owner also has the words.
bool IsAnywhere(std::string_view owner, const Pattern& words) {
  // Owner and words need only stand in the same source, not near each other.
  return std::ranges::any_of(Sources(), [&](const auto& source) {
    return source.second.find(owner) != std::string::npos && words.IsMatch(source.second);
  });
}

/// A lambda has no owner whom a lost connection could be told to, so what waits for the answer waits for
/// ever.
TEST(Sources, TokenHandlersAreMethodsOfTheirOwners) {
  // Finds a bracket that opens the first argument, or the second after one in braces. The bracket
  // in prices[0] stands inside an argument and does not count, as the three samples below confirm.
  const Pattern lambda(R"(\bAdd(Result|Fault)?Handlers?\(\s*(\{[^{}]*\},\s*)?\[)");
  EXPECT_TRUE(lambda.IsMatch("token->AddResultHandler([this](auto&) {});"));
  EXPECT_TRUE(lambda.IsMatch("token->AddHandlers({this, &Shop::HandleBought}, [] {});"));
  EXPECT_FALSE(lambda.IsMatch("token->AddResultHandler({this, &Shop::HandleBought, prices[0]});"));
  for (const auto& [path, text] : Sources()) {
    for (const auto& match : lambda.FindAll(text)) {
      ADD_FAILURE() << PlaceOf(path, match.begin) << ": give the request a method of its owner";
    }
  }
}

/// The last one would win, and the order of the libraries says which that is.
TEST(Sources, NoPlaceIsFilledInTwice) {
  const struct {
    const char* what;
    Pattern place;
  } kinds[] = {
      {"manager of the game", Pattern(R"rx(\bGameManagers::Add<[^;]*?>\(\s*"([^"]+)")rx")},
      {"manager of the application", Pattern(R"rx(\bAppParts::AddManager<[^;]*?>\(\s*"([^"]+)")rx")},
      {"place on an isle", Pattern(R"(\bIsleOpeners::Add\(\s*(?:\w+::)*(\w+))")},
      {"state of the player", Pattern(R"(\bClientStateHandlers::Add\(\s*(?:\w+::)*(\w+))")},
      {"fight taken up again", Pattern(R"(\bClientStateHandlers::AddFight\(\s*(?:\w+::)*(\w+))")},
      {"call", Pattern(R"(\b(\w+::Get\(\)\.\w+)\s*=\s)")},
  };
  for (const auto& [what, place] : kinds) {
    // Made afresh for each kind, so the same name may stand in two kinds.
    std::map<std::string, std::string> places;
    for (const auto& [path, text] : Sources()) {
      for (const auto& match : place.FindAll(text)) {
        const auto [first, isNew] =
            places.try_emplace(std::string(match.groups[1]), PlaceOf(path, match.begin));
        EXPECT_TRUE(isNew) << "The " << what << " " << first->first << " is filled in by " << first->second
                           << " and by " << PlaceOf(path, match.begin);
      }
    }
    // Finding nothing would mean that the pattern no longer fits the sources and the check above
    // passes idly.
    EXPECT_FALSE(places.empty()) << what;
  }
}

/// Two branches that change a text leave both lines behind.
TEST(Sources, NoTextStandsTwice) {
  // A key counts when it is the first thing on its line; escaped quotes do not end it.
  const Pattern entry(R"rx((?m)^\s*("(?:[^"\\]|\\.)*")\s*:)rx");
  for (const char* path :
       {"assets/texts/English.json", "assets/texts/Russian.json", "practice/data/Russian.json"}) {
    const std::string text = WholeFile::Read(path).value_or("");
    // The keys point into text, which therefore has to outlive them.
    std::set<std::string_view> keys;
    for (const auto& match : entry.FindAll(text)) {
      EXPECT_TRUE(keys.insert(match.groups[1]).second) << path << " has two lines for " << match.groups[1];
    }
    // Also catches a file that could not be read, as its text is then empty.
    EXPECT_FALSE(keys.empty()) << path;
  }
}

/// Prints what is still open between the folders: calls that nobody does, and events that nobody raises.
TEST(Sources, Undone) {
  const Pattern call(R"rx(\bUpperCall<[^;]*?(\w+)\{\s*"(\w+)::(\w+)")rx");
  // Virtual methods with a body count as calls to be done, except those whose body starts by
  // returning a name with a leading underscore.
  const Pattern managerCall(R"(\bvirtual\s[^;{}]*?(\w+)\([^;{}]*\)(?: const)? \{(?! return _))");
  const Pattern event(R"(\bBusEvent<[^;]*?(\w+)\{this\};)");
  int calls = 0;
  int events = 0;
  for (const auto& [path, text] : Sources()) {
    for (const auto& match : call.FindAll(text)) {
      const std::string name(match.groups[1]);
      // The member and the name in its string are written separately and can drift apart.
      EXPECT_EQ(name, match.groups[3]) << PlaceOf(path, match.begin) << ": the log would name another call";
      if (!IsAnywhere(match.groups[2], Pattern("\\." + name + "\\s*=\\s"))) {
        std::printf("Nobody does %s::%s\n", std::string(match.groups[2]).c_str(), name.c_str());
        ++calls;
      }
    }
    // The owner is taken from the file name: an event in Shop.h is looked for as one of Shop.
    const std::string scope = std::filesystem::path(path).stem().string();
    if (path.starts_with("src/session/managers/")) {
      for (const auto& match : managerCall.FindAll(text)) {
        const std::string name(match.groups[1]);
        if (!IsAnywhere(scope, Pattern("\\b" + name + "\\([^;{}]*\\)( const)? (override|final)"))) {
          std::printf("Nobody does %s::%s\n", scope.c_str(), name.c_str());
          ++calls;
        }
      }
    }
    for (const auto& match : event.FindAll(text)) {
      const std::string name(match.groups[1]);
      // An event counts as raised when it is published, named in raiseOn, or handed on as an
      // argument after an arrow.
      if (!IsAnywhere(scope, Pattern(name + "\\s*\\.Publish\\(|raiseOn\\([^;]*::" + name + "\\)|->" + name +
                                     "[,)]"))) {
        std::printf("Nobody raises %s::%s\n", scope.c_str(), name.c_str());
        ++events;
      }
    }
  }
  // What is open is printed and does not fail the test; a wrong name in a call does.
  std::printf("%d calls and %d events are still open.\n", calls, events);
}

}  // namespace
