// Takes the records in which the game tells about itself.

#include <algorithm>
#include <cstdio>
#include <istream>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"

using nlohmann::json;
using practice::GameServer;

namespace {

// One set for the whole server, shared by the uploads and both orders.
struct Records {
  /// As they came, the oldest first.
  std::vector<std::string> lines;
  // Tokens stay in here after `status` is back at 200, so a refused one has to be replaced by the
  // client.
  std::set<std::string> refusedTokens;
  /// How uploads are answered.
  int status = 200;
};
const practice::PlayerForgets<Records> FORGOTTEN;
Records& All(GameServer& server) { return server.Remembered<Records>(GameServer::EVERYBODY); }

std::string NameOf(const std::string& line) {
  // Parsed without exceptions: a line that isn't a JSON object has an empty name, which no typed
  // word can match.
  const json record = json::parse(line, nullptr, false);
  return record.is_object() ? record.value("event_name", "") : "";
}

/// What the client sends again, since it never heard the answer, is there already.
void Add(Records& records, const std::string& text) {
  // Taken before the loop, so only lines of earlier uploads are dropped; equal lines within one
  // upload are all added.
  const std::set<std::string> known(records.lines.begin(), records.lines.end());
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    // Cuts from the first carriage return on, so that lines compare equal whichever line ends they
    // came with.
    line.erase(std::find(line.begin(), line.end(), '\r'), line.end());
    if (!known.contains(line)) {
      records.lines.push_back(line);
    }
  }
}

// After "uploads 403" the token "a" is refused and `status` returns to 200: "a" is refused again,
// while "b" is taken. Other codes, like 503, last until the next order. Only an upload answered by
// 200 is added.
int Take(Records& records, const std::string& text, const std::string& token) {
  if (records.status == 403) {
    records.refusedTokens.insert(token);
    records.status = 200;
  }
  const int status = token.empty() || records.refusedTokens.contains(token) ? 403 : records.status;
  if (status == 200) {
    Add(records, text);
  }
  return status;
}

const practice::PlayerScript ANSWERS([](GameServer& server) {
  practice::Content(server).OnUpload("analytics/report", [&server](const auto& text, const auto& token) {
    int status = 0;
    // `status` is read right afterwards, so the work has to be finished when `Do` returns.
    server.Do([&] { status = Take(All(server), text, token); });
    return status;
  });
  // For those who have no account yet.
  practice::Content(server).OnQuery("analytics/token", [](const auto& query, const auto&) {
    return query.contains("device_id") ? "stranger" : "";
  });
});

/// Those that have come in this order.
void Tell(GameServer& server, std::istream& words) {
  const auto& lines = All(server).lines;
  auto from = lines.begin();
  for (std::string name; words >> name;) {
    const auto isIt = [&](const std::string& line) { return NameOf(line) == name; };
    // Searches behind the last match, so other records may lie in between. With records a, b, c
    // the words "a c" pass and "c a" are refused; a name given twice needs two records.
    const auto found = std::find_if(from, lines.end(), isIt);
    if (found == lines.end()) {
      throw std::runtime_error("No record tells of " + name + (from == lines.begin() ? "" : " by then"));
    }
    std::fprintf(stderr, "%s\n", found->c_str());
    from = found + 1;
  }
}

const practice::ServerOrder UPLOADS(
    "uploads", "STATUS: how the client's records are answered, 200 again for well; 403 refuses one token",
    [](GameServer& server, std::istream& words) { words >> All(server).status; });
const practice::ServerOrder TOLD(
    "told",
    "NAMES: prints records of the client with these names; refused unless they have come in this order",
    Tell);

}  // namespace
