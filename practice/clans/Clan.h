#pragma once

#include <map>
#include <string>
#include <vector>

#include "practice/competition/Ratings.h"
#include "practice/player/Purse.h"
#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"

/// Clans: that of the player, which lives as long as the game, and all others, which are worked out from
/// their ids.
namespace practice {

/// What the player's clan pays from. All of it is told, since a treasury's news know no "has stayed".
class Treasury final : public Purse {
 public:
  using Purse::Purse;

  /// No energy grows in it.
  uint32_t MaxEnergy() const override;
  /// As the ziggurat says.
  protocol::ResourceSet Limits() const override;

 private:
  void Tell(const protocol::NullableResourceSet& changes) override;
};

/// A building or a spell: what it is, and the work on its next level.
struct Work {
  uint32_t level = 0;
  Timer timer;
};

struct Clan {
  /// Its title is as somebody has typed it, or English. Whoever changes `members` calls `CountMembers`.
  protocol::ClanInfo info;
  std::string motto;
  /// For members.
  uint32_t places = 0;
  /// The first one is the head.
  std::vector<uint64_t> members;
  /// Who would like to join. The same three ask whoever leads the player's clan.
  std::vector<uint64_t> asking;
  Treasury treasury;
  /// What it owes.
  protocol::ResourceSet debt;
  /// In the ratings of clans.
  PointsByDay points;
  /// By their `ClanBuildingTypes`.
  std::map<uint32_t, Work> buildings;
  /// By their ids.
  std::map<uint32_t, Work> spells;
  /// Those that were cast, for as long as they last.
  std::map<uint32_t, Timer> casts;
  /// Under which the golem sleeps.
  Timer shield;

  uint64_t Id() const { return info.clan_id(); }
  uint64_t Head() const { return members.empty() ? 0 : members.front(); }
  uint32_t Level(uint32_t building) const;
  void CountMembers();
  /// `kind`: one of the `ClanRatingTypes`.
  void EarnRating(int kind, int64_t points);
  void Keep(Fields& fields);
};

/// The clan of the player. Null: he has none. What runs later looks for it anew: he may have left.
Clan* OwnClan(GameServer& server);
/// Any other, always the same for its id.
Clan MakeClan(GameServer& server, uint64_t id);
inline constexpr uint64_t FIRST_CLAN = 1001;
inline constexpr uint64_t LAST_CLAN = 1640;
/// Those that players found have numbers from here on, up to 599 999.
inline constexpr uint64_t FIRST_FOUNDED = 500'000;
/// Whether there is such a clan: those from the first to the last, and the player's own.
bool IsClan(GameServer& server, uint64_t id);

/// He belongs to it from now on, with the places of its members as they stand there, and is told.
void Join(GameServer& server, Clan clan);
/// He has left his clan, or `kicker` has sent him away; he is told.
void Leave(GameServer& server, uint64_t kicker = 0);

/// 0: none.
uint64_t ClanIdOf(GameServer& server, uint64_t user);
/// 0: it isn't built yet.
uint32_t ClanBuildingLevel(GameServer& server, uint64_t clan, uint32_t building);
/// The clan's record as it is told, with its name in the player's language.
protocol::ClanInfo TellClan(GameServer& server, uint64_t id);
/// As players' records name it.
protocol::ClanShortInfo ShortClan(GameServer& server, uint64_t id);

using ClanIsleInfo = protocol::clanIsle::ProtoGetIsleInfoAns::ClanIsleInformation;
/// What 15/1 answers, for every clan.
ClanIsleInfo ClanIsle(GameServer& server, uint64_t id);
/// The player stands on the isle of his clan. News of its buildings name no clan, so elsewhere they would
/// change another one's.
bool IsOnOwnClanIsle(GameServer& server);

/// The work on the next level is done.
void FinishClanBuilding(GameServer& server, uint32_t type);
void FinishClanSpell(GameServer& server, uint32_t spell);
/// What was cast is over.
void ExpireClanSpell(GameServer& server, uint32_t spell);
/// Spells with their levels that his clan's tower lends this user in fights.
std::map<uint32_t, uint32_t> LentSpells(GameServer& server, uint64_t user);

/// Whether this premium account is one of those that a clan has.
bool IsClanAccount(GameServer& server, uint32_t account);
/// Which one the player's clan has now; 0: none.
uint32_t ClanAccount(GameServer& server);

/// For what the clan's head does: null unless the player leads one.
Clan* LedClan(GameServer& server);
/// The treasury pays, unless the clan is in debt. Returns the answer's `error_code`.
int Pay(Clan& clan, const protocol::ResourceSet& price);
/// What a gift adds to the treasury: a war takes its share.
protocol::ResourceSet LeftByWar(GameServer& server, protocol::ResourceSet gift);
/// How long the golem of the player's clan still sleeps.
void TellShield(GameServer& server);
/// For so many ms nobody can attack him: he is under his shield, or under a spell that hides him.
uint64_t ProtectionOf(GameServer& server, const Clan& clan);
/// He is protected from now on: a battle that has just begun waits, unless the player fights in it.
void PutOffBattle(GameServer& server);

}  // namespace practice
