/*
 * Bans the player by a typed order and lifts the ban for a price. Both share the player's `Ban`:
 * the order fills it in and announces it, and the payoff takes its price from there and clears it.
 * A ban exists as long as its moderator has a nick, so the order must always set one.
 */
#include <stdexcept>

#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using practice::WorldClock;
using protocol::services::ProtoPayoffBanAns;

namespace {

/// None without a moderator.
struct Ban {
  protocol::auth::BanInfo info;
};
const practice::PlayerForgets<Ban> FORGOTTEN;

void PayOff(GameServer& server, ProtoPayoffBanAns& answer) {
  auto& ban = server.Remembered<Ban>().info;
  if (ban.moderator_nick().empty()) {
    answer.set_error_code(ProtoPayoffBanAns::NO_BAN_FOUND);
    return;
  }
  // The result of the payment is the answer's code. Only 0 clears the ban; a refused payment
  // leaves it as it was, to be tried again.
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), ban.payoff_price()));
  if (answer.error_code() == 0) {
    ban.Clear();
  }
}

const practice::PlayerScript BANS([](GameServer& server) {
  server.On(protocol::consts::SERVICE, protocol::services::PAYOFF_BAN, PayOff);
});

void BanPlayer(GameServer& server, std::istream& words) {
  uint32_t price = 0;
  // Read before anything is changed, so a missing or unreadable price leaves the present state
  // alone.
  if (!(words >> price)) {
    throw std::runtime_error("ban wants its price, like 20");
  }
  auto& ban = server.Remembered<Ban>().info;
  ban.set_ban_status(protocol::auth::BanInfo::BAN_IS_ACTIVE);
  ban.set_moderator_nick(Translated(server, "Owl"));
  // A point in time, in milliseconds: now and 86,400,000 more.
  ban.set_expiration_date(static_cast<uint64_t>(WorldClock::UtcMillis()) + 24 * 60 * 60 * 1000);
  ban.mutable_payoff_price()->set_money_real(price);
  protocol::auth::ProtoBanStatusChangedEvt news;
  *news.mutable_new_ban_info() = ban;
  Announce(server, protocol::consts::AUTH, protocol::auth::BAN_STATUS_CHANGED, news);
}
const practice::PlayerOrder BAN("ban", "DIAMONDS: a moderator bans the player for a day, or until he pays",
                                BanPlayer);

}  // namespace
