#pragma once

#include <chrono>
#include <functional>
#include <map>

#include "practice/server/GameServer.h"
#include "practice/server/WorldClock.h"
#include "protocol/Common.pb.h"

/// Money, and what it buys for a while.
namespace practice {

/// What somebody pays from: `server.Remembered<Purse>()` is the player's. Another one says in a class of its
/// own how much it holds and whom it tells.
class Purse {
 public:
  /// What the player begins with.
  explicit Purse(GameServer& server);
  Purse(GameServer& server, protocol::ResourceSet amounts);
  virtual ~Purse() = default;

  /// What is in it by now, since energy grows.
  const protocol::ResourceSet& Amounts();
  /// Sets what isn't negative and tells it.
  void Set(const protocol::NullableResourceSet& amounts);

  /// Until the next energy, in ms; 0 if there is enough.
  uint32_t UntilEnergy();
  virtual uint32_t MaxEnergy() const;
  virtual protocol::ResourceSet Limits() const;

  void Keep(Fields& fields);

 protected:
  /// Negative: has stayed as it was.
  virtual void Tell(const protocol::NullableResourceSet& changes);

  GameServer& _server;

 private:
  protocol::ResourceSet _amounts;
  WorldClock::time_point _nextEnergy;
};

/// With every amount set.
protocol::NullableResourceSet AsNews(const protocol::ResourceSet& amounts);
/// What isn't set is nothing.
protocol::ResourceSet AsAmounts(const protocol::NullableResourceSet& news);
/// Of the static data, such as "place_price".
protocol::ResourceSet AmountsParameter(GameServer& server, std::string_view name);
protocol::ResourceSet Sum(const protocol::ResourceSet& one, const protocol::ResourceSet& other);
/// Rounded down.
protocol::ResourceSet Share(const protocol::ResourceSet& amounts, double share);
/// Takes the price, or refuses and takes nothing. Returns the answer's `error_code`.
int Pay(Purse& purse, const protocol::ResourceSet& price);
/// For one of the `service_options`, by its `ServiceTypes`.
int PayForService(GameServer& server, int service);
/// From any purse, and so many times.
int PayForService(GameServer& server, Purse& purse, int service, uint32_t count);
/// Diamonds shorten the work that `timer` times; who has too few buys as much time as they pay. `rate`: how
/// many milliseconds a diamond buys. `finish` ends the work, at once if nothing is left of it, but behind the
/// news that the caller pushes behind its answer. Returns the answer's `error_code`.
int Hurry(GameServer& server, Purse& purse, double rate, Timer& timer, std::function<void()> finish);
/// What is won: as much as there is room for.
void Earn(Purse& purse, const protocol::ResourceSet& amounts);
/// What has been paid for, is paid back or was got for a thing: all of it, whatever the purse has room for.
void PayOut(Purse& purse, const protocol::ResourceSet& amounts);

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
  bool HasAny() const;
  std::map<uint32_t, Account> byType;
};
/// From now on the player has this account for so long.
void SetAccount(GameServer& server, uint32_t id, std::chrono::milliseconds left);
/// It begins, or lasts longer, as far as it may.
void Prolong(GameServer& server, uint32_t id, std::chrono::milliseconds time);

}  // namespace practice
