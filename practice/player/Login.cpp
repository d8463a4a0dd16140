/*
 * Decides who is at the other end and lets him in: by token or linked account, by registering, or
 * as a stranger who tries a first fight. Each way in goes through `LetIn`, which has to come
 * before the code that asks for the present player's `Hero`. A newcomer's id is computed from his
 * account, and his nick and look are set at his first entry. The names in use are shared by all in
 * `Newcomers`, which registering and renaming both update.
 */
#include <algorithm>
#include <functional>
#include <sstream>
#include <stdexcept>

#include "practice/clans/Talk.h"
#include "practice/combat/Fights.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Payments.h"
#include "practice/liveops/LiveEvents.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/player/Signins.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModTutorial.pb.h"

using namespace protocol::auth2;
using practice::GameServer;
using practice::Hero;

namespace {

/// What a newcomer's token begins with; his look and nick follow, so that a later server knows him again.
constexpr std::string_view NEWCOMER = "newcomer/";
/// With which Lumi's device logs in.
constexpr std::string_view LUMIS = "any";

// Look 3 and nick Nimbus give "newcomer/3/Nimbus", which `LogIn` takes apart again.
std::string TokenOf(const Hero& hero) {
  return std::string(NEWCOMER) + std::to_string(hero.info.apr_id()) + "/" + hero.info.nick();
}

template <class Answer>
void LetIn(GameServer& server, uint64_t player, const std::string& culture, Answer& answer) {
  // He hears of no change before he has asked for everything.
  server.DoFor(player, [&] { practice::BeginEvents(server); });
  // `Remembered` without an id means the player of the session, so the hero below is the right one
  // only after this line.
  answer.set_session_id(server.LogIn(player));
  auto& hero = server.Remembered<Hero>();
  hero.language = practice::ContentServer::LanguageOf(culture);
  hero.isStarting = true;
  answer.set_user_id(player);
  answer.set_cdn_path(Content(server).Uri());
  answer.set_dic_path(practice::ContentServer::DATA_PATH);
  answer.set_dic_name(DataName(server));
  // Logging in, registering and the first fight have different answers; those without this field
  // skip it when compiled.
  if constexpr (requires { answer.payvora_avail(); }) {
    answer.set_payvora_avail(practice::IsWebBankOpen(server));
  }
  // The first day begins.
  practice::UntilTomorrow(server);
}

/// Who has which name, among those who have registered.
struct Newcomers {
  std::map<std::string, uint64_t> byNick;
};
// Kept with the game, so that names stay taken when a later server goes on with it.
const practice::PlayerKept<Newcomers> KEPT("newcomers", [](practice::Fields& fields, Newcomers& newcomers) {
  fields("byNick", newcomers.byNick);
});
Newcomers& AllNewcomers(GameServer& server) { return server.Remembered<Newcomers>(GameServer::EVERYBODY); }

// Provider 2 and its user "abc" give "2/abc", so equal ids of two platforms remain two accounts.
template <class Request>
std::string AccountOf(const Request& request) {
  return std::to_string(request.provider()) + "/" + request.provider_user_id();
}

/// The same device is the same player, and so is the same account of a platform, which has players of its
/// own.
template <class Request>
uint64_t NewcomerOf(const Request& request) {
  // The remainder keeps the id at or above `FIRST_NEWCOMER` and below `STRANGER`. If these were
  // 1000 and 1500, a hash of 7312 would give 1000 + 312 = 1312.
  return Hero::FIRST_NEWCOMER +
         std::hash<std::string>()(AccountOf(request)) % (Hero::STRANGER - Hero::FIRST_NEWCOMER);
}

/// Nick and look are his from the first time on.
template <class Request, class Answer>
void LetNewcomerIn(GameServer& server, const Request& request, uint32_t look, const std::string& nick,
                   Answer& answer) {
  const auto& row = practice::GetRow<protocol::dic::AprDic>(server, look);
  LetIn(server, NewcomerOf(request), request.language(), answer);
  auto& info = server.Remembered<Hero>().info;
  // An empty nick means that he was never here, or that this server doesn't know him yet.
  // Otherwise the nick and look passed in are ignored, so an old token doesn't undo a later change
  // of name.
  if (info.nick().empty()) {
    AllNewcomers(server).byNick.emplace(nick, info.user_id());
    info.set_nick(nick);
    info.set_apr_id(look);
    info.set_gender(row.gender());
    info.set_cult_id(row.cult_id());
  }
}

// Asks by id, since the newcomer may not be logged in yet.
bool IsRegistered(GameServer& server, uint64_t newcomer) {
  return !server.Remembered<Hero>(newcomer).info.nick().empty();
}

void LogIn(GameServer& server, const LoginCmd& request, LoginCmd::Ans& answer) {
  const std::string& token = request.token();
  // In "newcomer/3/Nimbus" the search starts at 9 and finds the slash at 10: the number is read
  // from 9 and stops there, and the nick begins at 11. Without a second slash this is `npos`, and
  // the token is treated like any other.
  const size_t nick = token.starts_with(NEWCOMER) ? token.find('/', NEWCOMER.size()) : token.npos;
  const bool isOfDevice = request.provider() == ZENTHRA_QUICK;
  if (nick != token.npos) {
    LetNewcomerIn(server, request,
                  static_cast<uint32_t>(std::strtoul(token.c_str() + NEWCOMER.size(), nullptr, 10)),
                  token.substr(nick + 1), answer);
  } else if (isOfDevice && token == LUMIS) {
    LetIn(server, Hero::LUMI, request.language(), answer);
  } else if (const uint64_t player = isOfDevice ? practice::PlayerOfToken(server, token)
                                                : PlayerOfAccount(server, AccountOf(request))) {
    LetIn(server, player, request.language(), answer);
  } else {
    // No session has begun here, so the client has to register.
    answer.set_result(LoginCmd::USER_NOT_FOUND);
  }
  // Only after a successful login does the session belong to this player, whose `OtherSelves` is
  // meant.
  if (answer.result() == LoginCmd::OK && isOfDevice) {
    server.Remembered<practice::OtherSelves>().account.clear();
  }
}

size_t LengthOf(std::string_view text) {
  // Counts characters rather than bytes, by leaving out the bytes that continue one in UTF-8
  // (10xxxxxx): "Zoé" has four bytes and the length 3.
  return static_cast<size_t>(std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; }));
}
bool IsValid(std::string_view nick) {
  // The slash is also what separates the parts of a newcomer's token.
  return LengthOf(nick) >= 3 && LengthOf(nick) <= 16 && nick.find_first_of("<>/\"") == nick.npos;
}
bool IsFree(GameServer& server, const std::string& nick) {
  // Compares exactly, so names that differ in case are different names.
  if (AllNewcomers(server).byNick.contains(nick)) {
    return false;
  }
  // Among so many neighbours every name comes up.
  for (uint64_t id = 1; id < 200; ++id) {
    if (Person(server, id).nick() == nick) {
      return false;
    }
  }
  return true;
}

void Register(GameServer& server, const RegisterCmd& request, RegisterCmd::Ans& answer) {
  // 0 if nobody is logged in on this session; then the request is about a newcomer.
  const uint64_t playing = practice::Playing(server);
  if (playing && request.provider() != ZENTHRA_QUICK) {
    // He stays who he is, and has one more way in.
    practice::LinkAccount(server, AccountOf(request), playing);
    LetIn(server, playing, request.language(), answer);
    answer.set_token(request.token());
    return;
  }
  // Who asks again has not heard the answer.
  if (IsRegistered(server, NewcomerOf(request))) {
    // Comes before the checks of the nick, because his own would be found taken when he asks a
    // second time. He gets the token of the hero as remembered, whatever nick this request has.
    LetNewcomerIn(server, request, request.apr_id(), request.nick(), answer);
    answer.set_token(TokenOf(server.Remembered<Hero>()));
  } else if (!IsValid(request.nick())) {
    answer.set_result(RegisterCmd::INVALID_NICK);
  } else if (!IsFree(server, request.nick())) {
    answer.set_result(RegisterCmd::NICK_ALREADY_EXISTS);
  } else {
    LetNewcomerIn(server, request, request.apr_id(), request.nick(), answer);
    answer.set_token(TokenOf(server.Remembered<Hero>()));
  }
  // An account of a platform is linked to the new player, so that `LogIn` finds him by it; a
  // device comes back with its token instead.
  if (answer.result() == RegisterCmd::OK && request.provider() != ZENTHRA_QUICK) {
    practice::LinkAccount(server, AccountOf(request), answer.user_id());
  }
}

struct Suggestions {
  size_t count = 0;
};
const practice::PlayerForgets<Suggestions> SUGGESTIONS;

/// Other ones each time, since the player may ask until he likes one.
void SuggestNicks(GameServer& server, const GetPossibleNicksCmd& request, GetPossibleNicksCmd::Ans& answer) {
  constexpr const char* NAMES[] = {"Nimbus", "Elowen", "Bramble", "Juniper", "Osric", "Saffron",
                                   "Pippin", "Morwen", "Thistle", "Corvin",  "Wisp",  "Hazel",
                                   "Fennel", "Isolde", "Quill",   "Marrow",  "Tansy", "Rook"};
  constexpr const char* ENDS[] = {"", " the Bold", " of Dawn", " II", "ello", "ix"};
  constexpr int VARIANTS = 3;
  // Seven characters and the longest English ending, " the Bold" with nine, make exactly the
  // sixteen that `IsValid` allows.
  const bool isUsable = IsValid(request.nick()) && LengthOf(request.nick()) <= 7;
  const practice::ContentServer& content = Content(server);
  const std::string language = content.LanguageOf(request.language());
  std::string wanted = request.nick();
  if (!isUsable) {
    const size_t next = server.Remembered<Suggestions>().count++;
    // The count goes through the 18 names and begins again: 0 gives Nimbus, 17 Rook, 18 Nimbus.
    wanted = content.Translated(NAMES[next % std::size(NAMES)], language);
  }
  // The empty ending comes first, so a free name is offered unchanged. If "Wisp" is taken, the
  // three are "Wisp the Bold", "Wisp of Dawn" and "Wisp II", as far as those are free.
  for (const char* end : ENDS) {
    const std::string nick = wanted + content.Translated(end, language);
    if (answer.variants_size() < VARIANTS && IsFree(server, nick)) {
      answer.add_variants(nick);
    }
  }
}

void ChangeNick(GameServer& server, const protocol::services::ProtoChangeNickCmd& request,
                protocol::services::ProtoChangeNickAns& answer) {
  // A nick that breaks the rules gets the same code as a taken one. Both are found out before the
  // payment, so a refused nick costs nothing.
  if (!IsValid(request.new_nick()) || !IsFree(server, request.new_nick())) {
    answer.set_error_code(protocol::services::ProtoChangeNickAns::NICK_ALREADY_EXISTS);
    return;
  }
  answer.set_error_code(practice::PayForService(server, protocol::dic::ServiceOptionsDic::CHANGE_NICK));
  if (answer.error_code() == 0) {
    auto& info = server.Remembered<Hero>().info;
    auto& nicks = AllNewcomers(server).byNick;
    // Frees the old name while `info` still has it; after `set_nick` it could no longer be found.
    // For a player who isn't in the map this removes nothing.
    nicks.erase(info.nick());
    nicks.emplace(request.new_nick(), info.user_id());
    info.set_nick(request.new_nick());
    practice::TellSpeaker(server, info.user_id());
  }
}

/// Whether strangers play a first fight before they register.
struct FirstSession {
  // One switch for the whole server, remembered under `EVERYBODY`.
  bool isOn = true;
};
const practice::PlayerForgets<FirstSession> FIRST_SESSION;

/// Who plays it has no account: he begins anew each time.
void BeginFirstSession(GameServer& server, const protocol::tutorial::ProtoStartTutorialCmd& request,
                       protocol::tutorial::ProtoStartTutorialAns& answer) {
  // Has to come first: the hero and the fights below are those of the session, and would otherwise
  // be someone else's.
  LetIn(server, Hero::STRANGER, request.language(), answer);
  server.Remembered<Hero>().info.set_nick(Translated(server, "You"));
  // All strangers share one id, so a fight from an earlier visit may still be going on.
  server.Remembered<practice::Fights>().Cancel();
  if (!server.Remembered<FirstSession>(GameServer::EVERYBODY).isOn) {
    answer.set_error_code(protocol::tutorial::ProtoStartTutorialAns::TUTORIAL_DISABLED);
  }
}

const practice::ServerOrder TUTORIAL("tutorial", "on|off: whether strangers play a first fight",
                                     [](GameServer& server, std::istream& words) {
                                       std::string state;
                                       words >> state;
                                       // Checked before the switch is touched, so a mistyped word
                                       // changes nothing.
                                       if (state != "on" && state != "off") {
                                         throw std::runtime_error("tutorial wants on or off");
                                       }
                                       server.Remembered<FirstSession>(GameServer::EVERYBODY).isOn =
                                           state == "on";
                                     });

const practice::PlayerScript LOGIN_ANSWERS([](GameServer& server) {
  using protocol::consts::AUTH2;
  server.On(AUTH2, LOGIN, LogIn);
  server.On(AUTH2, REGISTER, Register);
  server.On(AUTH2, GET_POSSIBLE_NICKS, SuggestNicks);
  server.On(protocol::consts::SERVICE, protocol::services::CHANGE_NICK, ChangeNick);
  server.On(protocol::consts::TUTORIAL, protocol::tutorial::START_TUTORIAL, BeginFirstSession);
});

}  // namespace
