#pragma once

#include <string>

#include "practice/server/GameServer.h"
#include "protocol/ModServices.pb.h"

/// Purchases for real money, whoever takes it: the store that stands in the client, or the game's own bank.
namespace practice {

/// A purchase that the server has prepared, and that perhaps nobody ever pays.
struct PreparedPurchase {
  uint64_t player = 0;
  protocol::services::OptionEntry option;
  /// With which it was paid.
  std::string order;
};
/// By the text that the client was given for it. Null if it is none of the server's.
PreparedPurchase* FindPrepared(GameServer& server, const std::string& payload);
/// The text that was given out last.
const std::string& LastPrepared(GameServer& server);
/// Why it can't be bought for real money at this price, as `ProtoGetPaymentDataAns` has it; 0 if it can.
int CheckOption(GameServer& server, const protocol::services::OptionEntry& option);
/// The present player has paid for it.
void Deliver(GameServer& server, const protocol::services::OptionEntry& option);
/// Gives what is sold under this number, whatever pays for it.
void GiveOption(GameServer& server, uint32_t option);

/// Whether players may pay in the game's own bank, too. Who does has linked his account.
bool IsWebBankOpen(GameServer& server);

}  // namespace practice
