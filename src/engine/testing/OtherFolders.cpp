/*
 * Tells whether exactly one class is declared under a name, by counting the COMPONENT( lines of
 * the .cpp files under src at the first question and keeping the counts.
 */
#include "engine/testing/OtherFolders.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

namespace {

/// How many classes each name stands for: "chat.ChatWindow", and "ChatWindow" too.
std::map<std::string, int, std::less<>> CountNames() {
  constexpr std::string_view BEGIN = "COMPONENT(";
  std::map<std::string, int, std::less<>> names;
  std::error_code error;
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src", error)) {
    if (entry.path().extension() != ".cpp") {
      continue;
    }
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      if (!line.starts_with(BEGIN)) {
        continue;
      }
      std::string name = line.substr(BEGIN.size(), line.find(')') - BEGIN.size());
      for (size_t at; (at = name.find("::")) != name.npos;) {
        name.replace(at, 2, ".");
      }
      // COMPONENT(chat::ChatWindow) counts here for "chat.ChatWindow" and below for "ChatWindow".
      ++names[name];
      if (const size_t point = name.rfind('.'); point != name.npos) {
        ++names[name.substr(point + 1)];
      }
    }
  }
  return names;
}

}  // namespace

bool IsInSources(std::string_view componentClass) {
  static const auto names = CountNames();
  const auto found = names.find(componentClass);
  // A short name that two namespaces share has a count of 2 and is refused, while each full name
  // still has 1.
  return found != names.end() && found->second == 1;
}
