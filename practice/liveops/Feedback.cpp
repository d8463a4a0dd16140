/*
 * Answers the letters that players write to the support and keeps two counters about asking them
 * for a rating. A letter comes as a form through the content server and is answered with a code,
 * which depends on its log and its words unless an order has set another one beforehand. That
 * prepared answer lies in a record shared by all players and is used up by the next letter. One
 * counter follows whether the player is on his own isle, the other goes up when he has responded
 * to the question.
 */
#include <algorithm>

#include "engine/io/Compression.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSocial.pb.h"

using practice::GameServer;

namespace {

/// The support, which reads what players write.
struct Support {
  /// In place of its own.
  std::string nextAnswer;
};
const practice::PlayerForgets<Support> SUPPORT;

Support& Office(GameServer& server) { return server.Remembered<Support>(GameServer::EVERYBODY); }

// A field that is absent and one that is empty look alike to the caller: both give an empty
// string.
std::string FieldOf(const practice::ContentServer::Form& form, const std::string& name) {
  const auto found = std::ranges::find(form, name, [](const auto& field) { return field.first; });
  return found == form.end() ? std::string() : found->second;
}

/// Without its log a letter helps nobody.
std::string AnswerLetter(const practice::ContentServer::Form& form) {
  constexpr const char* NO_LOG = "-1";
  constexpr const char* NO_WORDS = "-2";
  const auto packed = FromBase64(FieldOf(form, "zip"));
  const auto logs = packed ? Unzip(*packed) : std::nullopt;
  // Text that isn't Base64, an archive that can't be unpacked and one with nothing but empty files
  // all end here. The log is checked before the words, so a letter that lacks both gets -1.
  if (!logs || std::ranges::none_of(*logs, [](const auto& file) { return !file.bytes.empty(); })) {
    return NO_LOG;
  }
  return FieldOf(form, "description").empty() || FieldOf(form, "theme").empty() ? NO_WORDS : "0";
}

const practice::ServerOrder ANSWER("support", "-3: how the next letter to the support is answered",
                                   [](GameServer& server, std::istream& words) {
                                     words >> Office(server).nextAnswer;
                                   });

/// Elsewhere nobody is asked how he likes the game.
const practice::PlayerArrival ARRIVAL([](GameServer& server, int type, uint64_t id) {
  constexpr int32_t AT_HOME = 923;
  const bool isHome = type == protocol::consts::USER_ISLE && id == server.Player();
  const int64_t before = server.Remembered<practice::Counters>().totals[AT_HOME];
  // The counter serves as a flag of 0 or 1, and Count adds to it. Coming home adds 1 - 0, leaving
  // adds 0 - 1, and going from one foreign place to another changes nothing.
  if (before != isHome) {
    practice::Count(server, AT_HOME, isHome - before);
  }
});

const practice::PlayerScript FEEDBACK([](GameServer& server) {
  // Whoever was asked once isn't asked again, whatever he has said.
  server.On(protocol::consts::SOCIAL, protocol::social::ON_RATE_US,
            [](GameServer& server, protocol::ProtoDefaultAns&) { practice::Count(server, 921); });
  practice::Content(server).OnForm("feedback", [&server](const auto& form) {
    std::string answer;
    // Reading and emptying happen in one step, so an order holds for a single letter. It wins over
    // AnswerLetter even when that letter has no log.
    server.Do([&] { answer = std::exchange(Office(server).nextAnswer, {}); });
    return answer.empty() ? AnswerLetter(form) : answer;
  });
});

}  // namespace
