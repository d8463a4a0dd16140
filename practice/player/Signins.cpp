/*
 * Decides which player somebody is let in as, by a platform's account or by a token that a device
 * got for a short code. One device asks for a code, another enters it and receives a token, and
 * PlayerOfToken later finds the first device's player by that token's digest. Accounts, tokens and
 * codes are remembered for everybody, because the two devices are different players. Each player's
 * OtherSelves say whom he may go on as; ChooseSelf checks against them and makes the account lead
 * to the chosen one.
 */
#include "practice/player/Signins.h"

#include <fmt/format.h>
#include <openssl/evp.h>

#include <algorithm>
#include <random>

#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol::auth2;
using namespace std::chrono_literals;
using practice::GameServer;
using practice::Hero;
using practice::OtherSelves;
using practice::Signins;
using practice::WorldClock;

namespace {

constexpr auto CODE_TIME = 10min;
/// Without what looks alike.
constexpr std::string_view LETTERS = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

const practice::PlayerKept<Signins> SIGNINS("signins", [](practice::Fields& fields, Signins& signins) {
  fields("accounts", signins.accounts)("tokens", signins.tokens);
});
const practice::PlayerKept<OtherSelves> SELVES("otherSelves",
                                               [](practice::Fields& fields, OtherSelves& selves) {
                                                 fields("ids", selves.ids)("account", selves.account);
                                               });

/// Codes that somebody may enter. They are short, so they last only minutes.
struct Codes {
  struct Code {
    // Who asked for the code, and whom the token will lead to.
    uint64_t player = 0;
    practice::Timer end;
    /// Who has entered it, and what he got. He gets it again if the answer was lost; for others it is used
    /// up.
    uint64_t taker = 0;
    OTPTokenGenCmd::Ans answer{};
  };
  std::map<std::string, Code> all;
  /// What the next one will be, if a story wants to know it.
  std::string next;
};
const practice::PlayerForgets<Codes> CODES;

Signins& All(GameServer& server) { return server.Remembered<Signins>(GameServer::EVERYBODY); }
Codes& AllCodes(GameServer& server) { return server.Remembered<Codes>(GameServer::EVERYBODY); }

// There are 32 letters, a divisor of the number of values the random device can give, so each
// letter is equally likely.
std::string RandomLetters(int count) {
  std::random_device random;
  std::string text;
  for (int i = 0; i < count; ++i) {
    text += LETTERS[random() % LETTERS.size()];
  }
  return text;
}

// Only the SHA-256 of a token is kept, as 64 hex digits. The token itself can't be read back from
// what is stored, so it has to be handed out when it is made.
std::string DigestOf(const std::string& token) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr);
  return fmt::format("{:02x}", fmt::join(digest, digest + size, ""));
}

/// However somebody types it.
std::string Plain(std::string code) {
  // Takes out the space that GiveCode puts in the middle, and dashes too: "abc 23d" becomes
  // "ABC23D", the form in which codes are stored.
  std::erase_if(code, [](char letter) { return !std::isalnum(static_cast<unsigned char>(letter)); });
  std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return code;
}

void GiveCode(GameServer& server, OTPCodeGetCmd::Ans& answer) {
  auto& codes = AllCodes(server);
  const uint64_t player = server.Player();
  // Only the newest is good.
  std::erase_if(codes.all, [&](const auto& entry) { return entry.second.player == player; });
  // The exchange empties the ordered code, so it is given once and the next one is random again.
  const std::string code = codes.next.empty() ? RandomLetters(6) : std::exchange(codes.next, {});
  // When the time is over the entry goes, and with it the stored answer: after that even the one
  // who took the code is told INVALID.
  codes.all[code] = {.player = player,
                     .end = server.After(CODE_TIME, [&codes, code] { codes.all.erase(code); })};
  answer.set_code(code.substr(0, 3) + " " + code.substr(3));
  answer.set_expiration_ts(static_cast<uint64_t>(WorldClock::UtcMillis() + CODE_TIME / 1ms));
}

void TakeCode(GameServer& server, const OTPTokenGenCmd& request, OTPTokenGenCmd::Ans& answer) {
  auto& codes = AllCodes(server).all;
  const auto found = codes.find(Plain(request.code()));
  // An unknown code and one that another player has used get the same answer.
  if (found == codes.end() || (found->second.taker && found->second.taker != server.Player())) {
    answer.set_result(OTPTokenGenCmd::INVALID);
    return;
  }
  Codes::Code& code = found->second;
  // Only the first entry makes a token. If the same player asks again, this is skipped and he gets
  // the same token, not a second one.
  if (!code.taker) {
    code.taker = server.Player();
    const std::string token = RandomLetters(32);
    All(server).tokens[DigestOf(token)] = code.player;
    code.answer.set_provider(ZENTHRA_QUICK);
    code.answer.set_provider_user_id("player-" + std::to_string(code.player));
    code.answer.set_token(token);
    // The taker may now go on as the player who gave the code, and as nobody else from before. The
    // erase matters if somebody enters his own code.
    auto& others = server.Remembered<OtherSelves>().ids;
    others = {code.player};
    others.erase(code.taker);
  }
  answer = code.answer;
}

void ChooseSelf(GameServer& server, const protocol::main::ProtoSetUserIdCmd& request,
                protocol::ProtoDefaultAns& answer) {
  const auto& selves = server.Remembered<OtherSelves>();
  // One may stay who one is or become one of one's other selves; any other number is refused.
  if (request.user_id() != server.Player() && !selves.ids.contains(request.user_id())) {
    answer.set_error_code(-1);
  } else if (!selves.account.empty()) {
    LinkAccount(server, selves.account, request.user_id());
  }
}

const practice::ServerOrder CODE("code", "LETTERS: the next code for another device",
                                 [](GameServer& server, std::istream& words) {
                                   std::string code;
                                   std::getline(words, code);
                                   AllCodes(server).next = Plain(code);
                                 });

const practice::PlayerScript SIGNINS_ANSWERS([](GameServer& server) {
  server.On(protocol::consts::AUTH2, OTP_CODE_GET, GiveCode);
  server.On(protocol::consts::AUTH2, OTP_TOKEN_GEN, TakeCode);
  server.On(protocol::consts::MAIN, protocol::main::SET_USER_ID, ChooseSelf);
});

}  // namespace

void practice::PlatformAccount::Keep(Fields& fields) { fields("player", player)("all", all); }

uint64_t practice::Playing(GameServer& server) {
  const uint64_t player = server.Player();
  // The stranger counts as nobody, so that his number is never linked to an account.
  return Hero::IsPlayer(player) && player != Hero::STRANGER ? player : 0;
}

void practice::LinkAccount(GameServer& server, const std::string& account, uint64_t player) {
  auto& linked = All(server).accounts[account];
  linked.player = player;
  // Those whom the account led to before stay in the set, and can be chosen again.
  linked.all.insert(player);
}

uint64_t practice::PlayerOfAccount(GameServer& server, const std::string& account) {
  // Looked up with find, since the index operator would create an account that leads to player 0.
  const auto found = All(server).accounts.find(account);
  if (found == All(server).accounts.end()) {
    return 0;
  }
  // Must come before the player is read below. The link changes the same entry that found points
  // to, so whoever plays already is the one returned.
  if (const uint64_t playing = Playing(server)) {
    LinkAccount(server, account, playing);
  }
  const uint64_t player = found->second.player;
  auto& selves = server.Remembered<OtherSelves>(player);
  selves.account = account;
  // All of the account but himself: if 5 and 8 have used it and 5 is let in, his other self is 8.
  selves.ids = found->second.all;
  selves.ids.erase(player);
  return player;
}

bool practice::HasAccount(GameServer& server, uint64_t player) {
  // Also true for a player whom the account no longer leads to, as long as he has once signed in
  // with it.
  return std::ranges::any_of(All(server).accounts,
                             [&](const auto& entry) { return entry.second.all.contains(player); });
}

uint64_t practice::PlayerOfToken(GameServer& server, const std::string& token) {
  const auto& tokens = All(server).tokens;
  const auto found = tokens.find(DigestOf(token));
  return found == tokens.end() ? 0 : found->second;
}
