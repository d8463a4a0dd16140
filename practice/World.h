#pragma once

#include <google/protobuf/message.h>

#include <map>
#include <set>
#include <string_view>
#include <vector>

#include "practice/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModWorld.pb.h"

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
/// A row by what its message has under 1, and for some tables under 2: `FindRow<dic::MonsterDic>(server,
/// 101)`, `FindRow<dic::UserBuildingLevelDic>(server, type, level)`. Null if there is none.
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
  uint64_t experience = 0;
  uint32_t licences = 1;
  /// Where he is: 0 on nobody's isle.
  uint64_t isle = 0;
};

/// Anybody's whole record, the player's own included. Answers take it from here: an incomplete one wipes his
/// nick.
protocol::UserInfo Person(GameServer& server, uint64_t id);
/// A fighter's own 18 numbers at this level, by position.
std::vector<uint32_t> OwnNumbers(uint32_t level);

// ---- Money.

/// What somebody pays from: `server.Remembered<Purse>()` is the player's. Another one says in a class of its
/// own how much it holds and whom it tells.
class Purse {
 public:
  explicit Purse(GameServer& server);
  virtual ~Purse() = default;

  /// What is in it by now, since energy grows.
  const protocol::ResourceSet& Amounts();
  /// Sets what isn't negative and tells it.
  void Set(const protocol::NullableResourceSet& amounts);

  /// Until the next energy, in ms; 0 if there is enough.
  uint32_t UntilEnergy();
  virtual uint32_t MaxEnergy() const;
  virtual protocol::ResourceSet Limits() const;

 protected:
  /// Negative: has stayed as it was.
  virtual void Tell(const protocol::NullableResourceSet& changes);

  GameServer& _server;

 private:
  protocol::ResourceSet _amounts;
  std::chrono::steady_clock::time_point _nextEnergy;
};

/// With every amount set.
protocol::NullableResourceSet AsNews(const protocol::ResourceSet& amounts);
/// Rounded down.
protocol::ResourceSet Share(const protocol::ResourceSet& amounts, double share);
/// Takes the price, or refuses and takes nothing. Returns the answer's `error_code`.
int Pay(Purse& purse, const protocol::ResourceSet& price);
/// For one of the `service_options`, by its `ServiceTypes`.
int PayForService(GameServer& server, int service);
/// Diamonds shorten work that takes `left`; who has too few buys as much time as they pay. Returns the answer's
/// `error_code`.
int PayForTime(GameServer& server, std::chrono::milliseconds& left);
/// As much as there is room for.
void Earn(Purse& purse, const protocol::ResourceSet& amounts);

/// How often the player has bought each option, whatever he has paid with.
struct Purchases {
  std::map<uint32_t, uint32_t> counts;
};

/// Premium accounts by their type: 1 fights, 3 workshop, 5 trade.
struct Accounts {
  struct Account {
    uint32_t id = 0;
    Timer end;
  };
  bool Has(uint32_t type) const;
  std::map<uint32_t, Account> byType;
};
/// From now on the player has this account for so long.
void SetAccount(GameServer& server, uint32_t id, std::chrono::milliseconds left);
/// It begins, or lasts longer, as far as it may.
void Prolong(GameServer& server, uint32_t id, std::chrono::milliseconds time);

// ---- What the player has done.

/// Counters by the numbers of their `triggers`. Quests, goals, hints and events read nothing else.
struct Counters {
  explicit Counters(GameServer& server);
  std::map<int32_t, int64_t> totals;
};
/// Adds to a counter and tells it.
void Count(GameServer& server, int32_t trigger, int64_t count = 1);
/// Whether his counters are where a row of `requirements` wants them. Its price is paid by `Pay`.
bool Meets(GameServer& server, uint32_t requirement);
/// Experience, with the levels that it brings.
void Learn(GameServer& server, uint64_t experience);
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

// ---- Isles.

using IsleInfo = protocol::world::ProtoGetUserIsleInfoAns::IsleInformation;

/// Somebody's isle as the player has left it: whoever picks a fruit empties its place here.
struct IsleRecord {
  IsleInfo info;
  /// Work on buildings, by their type.
  std::map<uint32_t, Timer> work;
};
IsleRecord& RecordOfIsle(GameServer& server, uint64_t owner);
/// As it is told, with all the time that is left.
IsleInfo Isle(GameServer& server, uint64_t owner);
protocol::UserBuildingInfo& Building(GameServer& server, uint64_t owner, uint32_t type);
/// The chain of isles leads from each one to the same next.
uint64_t NextOwner(uint64_t owner);

/// The horde.
inline constexpr uint32_t GARDEN_PARTY = 110;

/// Where monsters sit: on the cloud beside an isle, or in the player's cave, whose owner is 0.
struct Lair {
  /// 0: nobody. Of a horde its first.
  uint32_t monster = 0;
  /// How many of the horde have gone.
  size_t beaten = 0;
  Timer absence;
};
Lair& LairOf(GameServer& server, uint64_t owner);
/// A horde in its order; a single monster alone.
std::vector<uint32_t> HordeOf(GameServer& server, uint32_t monster);
/// Who is to be fought there now; 0: nobody.
uint32_t Opponent(GameServer& server, uint64_t owner);
/// He is beaten: after him comes the next one of his horde, or nobody for a while.
void Beat(GameServer& server, uint64_t owner);
/// Those of its horde who have gone are back.
void LeaveHorde(GameServer& server, uint64_t owner);
/// The whole lair is left, and for so long nobody comes.
void DriveAway(GameServer& server, uint64_t owner, std::chrono::milliseconds absence);
/// How a monster is told wherever one is named.
protocol::world::MonsterInfo TellMonster(uint32_t monster);
protocol::world::MonsterInfo TellLair(GameServer& server, uint64_t owner);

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
