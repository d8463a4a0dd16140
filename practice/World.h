#pragma once

#include <google/protobuf/message.h>

#include <map>
#include <set>
#include <string_view>
#include <vector>

#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"

/// The rules that all features of the practice game share. They belong to the server's thread: to handlers,
/// to what these put off, and to typed orders. What is said of "the player" holds for the present one.
namespace practice {

class ContentServer;

// ---- The static data, as the client has them.

/// Who serves them, since the two were connected.
ContentServer& Content(GameServer& server);
void Connect(GameServer& server, ContentServer& content);
/// The name under which the player finds them, in his language.
std::string DataName(GameServer& server);
/// After a change of them: the client fetches the new ones.
void TellNewData(GameServer& server);
/// What the server itself says, in the player's language, if "data/Russian.json" has it.
std::string Translated(GameServer& server, const std::string& text);
/// A row by what its message has under 1, or that one's own first field, and for some tables under 2:
/// `FindRow<dic::MonsterDic>(server, 101)`, `FindRow<dic::UserBuildingLevelDic>(server, type, level)`. Null
/// if there is none.
template <class Row>
const Row* FindRow(GameServer& server, uint64_t key, uint64_t second = 0);
/// For a row that must be there; throws if not, which ends the line.
template <class Row>
const Row& GetRow(GameServer& server, uint64_t key, uint64_t second = 0);
std::string Parameter(GameServer& server, std::string_view name);
double NumberParameter(GameServer& server, std::string_view name);

// ---- Who is who.

/// The player himself.
struct Hero {
  explicit Hero(GameServer& server);
  static constexpr uint64_t LUMI = 1;
  /// Newcomers have numbers from here on, everybody else smaller ones.
  static constexpr uint64_t FIRST_NEWCOMER = 1'000'000'000;
  /// Whoever has no account yet, and plays the first fight.
  static constexpr uint64_t STRANGER = 2'000'000'000;
  static bool IsPlayer(uint64_t id) { return id == LUMI || id >= FIRST_NEWCOMER; }
  /// Somebody who began as a stranger: he has nothing yet.
  bool IsNewcomer() const { return info.user_id() != LUMI; }
  /// The level that his numbers in a fight come from. For his one fight a stranger is strong.
  uint32_t Strength() const { return info.user_id() == STRANGER ? 12 : info.level(); }

  protocol::UserInfo info;
  /// Of his client's texts: "English" or "Russian".
  std::string language = "English";
  /// Until INIT_COMPLETE, which comes last when a game begins; after a lost line a running one says it first.
  bool isStarting = false;
  uint64_t experience = 0;
  uint32_t licences = 1;
  /// Where he is: 0 on nobody's isle.
  uint64_t isle = 0;
};

/// The golem of clan 1001 is 2001001.
inline constexpr uint64_t GOLEMS = 2'000'000;
/// Dolls have higher numbers, and rows in `dolls_info`.
inline constexpr uint64_t DOLLS = 3'000'000;
inline bool IsGolem(uint64_t id) { return id > GOLEMS && id < DOLLS; }
inline bool IsDoll(uint64_t id) { return id > DOLLS && id < Hero::FIRST_NEWCOMER; }
/// That of the player's clan; 0: none.
uint64_t GolemOf(GameServer& server);

/// Anybody's whole record, the player's own included. Answers take it from here: an incomplete one wipes his
/// nick.
protocol::UserInfo Person(GameServer& server, uint64_t id);
/// A fighter's own 18 numbers at this level, by position.
std::vector<uint32_t> OwnNumbers(uint32_t level);

// ---- What the player has done.

/// Counters by the numbers of their `triggers`. Quests, goals, hints and events read nothing else.
struct Counters {
  explicit Counters(GameServer& server);
  static constexpr int32_t WINS = 911;
  static constexpr int32_t GIFTS_SENT = 912;
  /// The same since the festival has begun.
  static constexpr int32_t FESTIVAL_WINS = 914;
  static constexpr int32_t FESTIVAL_GIFTS = 915;
  static constexpr int32_t SCHOOL_LEVEL = 922;
  /// The last of the hints: he has been shown what spells cost.
  static constexpr int32_t MANA_HINT = 947;
  std::map<int32_t, int64_t> totals;
};
/// Adds to a counter and tells it.
void Count(GameServer& server, int32_t trigger, int64_t count = 1);
/// He has found the way by himself: the hint that ends with this counter need not come any more.
void ForgetHint(GameServer& server, int32_t hint);
/// Whether his counters are where these want them, as quests, medals and milestones do.
bool Meets(GameServer& server, const google::protobuf::RepeatedPtrField<protocol::RestrictionInfo>& wanted);
/// The same for a row of `requirements`. Its price is paid by `Pay`.
bool Meets(GameServer& server, uint32_t requirement);
/// Experience, with the levels that it brings.
void Learn(GameServer& server, uint64_t experience);
/// Points in the common ratings, in their order.
void EarnRatings(GameServer& server, const google::protobuf::RepeatedField<uint64_t>& points);
/// The next level, whatever his experience says.
void Rise(GameServer& server);

/// What he is busy with, the latest last: to that the client returns after a lost line.
class Business {
 public:
  using Params = std::function<std::vector<uint64_t>()>;
  /// False if it has to wait: answer with `BUSY` then.
  bool Begin(protocol::main::ClientStates state, Params params);
  void End(protocol::main::ClientStates state);
  protocol::main::ProtoGetClientStateAns Tell() const;
  static constexpr int BUSY = -10000;

 private:
  std::vector<std::pair<protocol::main::ClientStates, Params>> _all;
};

/// For news without which something hangs: if he isn't there to hear them, they follow his next
/// INIT_COMPLETE.
void Announce(GameServer& server, int module, int push, const google::protobuf::Message& message);
void TellMissed(GameServer& server);

namespace detail {

const google::protobuf::Message* FindRow(GameServer& server, const google::protobuf::Descriptor& type,
                                         uint64_t key, uint64_t second);
[[noreturn]] void ThrowMissing(const google::protobuf::Descriptor& type, uint64_t key);

}  // namespace detail

template <class Row>
const Row* FindRow(GameServer& server, uint64_t key, uint64_t second) {
  return static_cast<const Row*>(detail::FindRow(server, *Row::descriptor(), key, second));
}
template <class Row>
const Row& GetRow(GameServer& server, uint64_t key, uint64_t second) {
  const Row* row = FindRow<Row>(server, key, second);
  return row ? *row : (detail::ThrowMissing(*Row::descriptor(), key), *row);
}

}  // namespace practice
