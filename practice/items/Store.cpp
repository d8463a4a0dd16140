// Purchases for real money. The store itself stands in the client: it takes the money and hands out a
// receipt, which the client brings here, together with what the server had prepared for the purchase.

#include <fmt/chrono.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <thread>

#include "practice/content/ContentServer.h"
#include "practice/items/Endless.h"
#include "practice/items/Payments.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::services;
using nlohmann::json;
using practice::GameServer;
using practice::WorldClock;
using namespace std::chrono_literals;

namespace {

/// What becomes of a receipt.
enum Verdict { PAID = 0, REFUSED = 1 };

/// Everybody's.
struct Payments {
  /// By the text that the client keeps for the receipt.
  std::map<std::string, practice::PreparedPurchase> prepared;
  // The latest purchase prepared for anybody, not for one player; the webbank order pays for it.
  std::string lastPrepared;
  // Order numbers of the receipts that have been accepted. Judge looks here to know a receipt that
  // is brought again.
  std::set<std::string> orders;
  /// Whatever the receipts say.
  bool areAllRefused = false;
  /// They wait, longer than the client does.
  bool areHeld = false;
  /// They are judged, yet the answers get lost.
  bool areUnheard = false;
};
// The three switches for the fate of receipts are not among the fields; only purchases and orders
// are.
const practice::PlayerKept<Payments> KEPT("payments", [](practice::Fields& all, Payments& payments) {
  all("prepared", payments.prepared, [](practice::Fields& fields, practice::PreparedPurchase& purchase) {
    fields("player", purchase.player)("option", purchase.option)("order", purchase.order);
  });
  all("lastPrepared", payments.lastPrepared)("orders", payments.orders);
});

Payments& All(GameServer& server) { return server.Remembered<Payments>(GameServer::EVERYBODY); }

/// Null if nobody sells it for real money.
const protocol::dic::BaseOption* FindOption(GameServer& server, uint32_t id) {
  // Goes through four tables and takes the first row that fits. The test for external_money is
  // what lets CheckOption read its first entry without asking again. The result points into the
  // tables and is no copy.
  const auto& tables = practice::Content(server).Tables();
  const auto isIt = [&](const protocol::dic::BaseOption& option) {
    return option.option_id() == id && !option.external_money().empty();
  };
  for (const auto& row : tables.diamond_options()) {
    if (isIt(row.payment_option().base_option())) {
      return &row.payment_option().base_option();
    }
  }
  for (const auto& row : tables.endless__payment_options_list_options()) {
    if (isIt(row.base_option())) {
      return &row.base_option();
    }
  }
  for (const auto& row : tables.market_options()) {
    if (isIt(row.base_option())) {
      return &row.base_option();
    }
  }
  for (const auto& row : tables.account_options()) {
    if (isIt(row.base_option())) {
      return &row.base_option();
    }
  }
  return nullptr;
}

/// It holds a moment and a number of its own: receipts are matched by the first, purchases by the whole text.
std::string PayloadFor(uint32_t option, size_t number) {
  // One reading of the clock serves both parts of the time: 5123 ms gives 5 whole seconds and the
  // rest 123, written as 00:00:05.123Z. Two readings could fall on either side of a full second
  // and not belong together.
  const int64_t now = WorldClock::UtcMillis();
  return json{{"json_payload",
               {{{"option_id", option},
                 {"timestamp_value", fmt::format("{:%FT%T}.{:03}Z", fmt::gmtime(now / 1000), now % 1000)}}}},
              {"purchase", number}}
      .dump();
}

void Prepare(GameServer& server, const ProtoGetPaymentDataCmd& request, ProtoGetPaymentDataAns& answer) {
  if (request.options().empty()) {
    answer.set_error_code(ProtoGetPaymentDataAns::OPTIONS_ARE_EMPTY);
    return;
  }
  const OptionEntry& wanted = request.options(0);
  // 0 means that the option exists and has the price the client named. With another code the
  // client gets no payload and nothing is stored. Only the first option of the request counts.
  answer.set_error_code(practice::CheckOption(server, wanted));
  if (answer.error_code() == 0) {
    auto& payments = All(server);
    // Entries are not removed from the map, paid or not, so its size plus one is a new number each
    // time. Two purchases of one option within the same millisecond still get different texts, and
    // the second doesn't replace the first.
    payments.lastPrepared = PayloadFor(wanted.option_id(), payments.prepared.size() + 1);
    // The empty last field is the order: as long as it is empty, the purchase has not been paid
    // for. Judge and PayOnPage both rely on that.
    payments.prepared[payments.lastPrepared] = {server.Player(), wanted, {}};
    answer.set_json_payload(payments.lastPrepared);
  }
}

/// Whoever asked for the purchase gets it, once, whoever brings the receipt.
Verdict Judge(GameServer& server, const json& purchase, const std::string& payload) {
  auto& payments = All(server);
  // Stands before the look at known orders, so while it is on even a receipt that was accepted
  // earlier is refused.
  if (payments.areAllRefused) {
    return REFUSED;
  }
  const std::string order = purchase.at("orderId");
  // A receipt that was accepted before is confirmed again but delivers nothing. So a client that
  // missed the first answer can bring it once more.
  if (payments.orders.contains(order)) {
    return PAID;
  }
  auto* prepared = practice::FindPrepared(server, payload);
  // Refused if nobody prepared this payload, if it has been paid for already, by another order or
  // on the bank's page, or if the receipt is for something else: option 151 needs the productId
  // "151".
  if (!prepared || !prepared->order.empty() ||
      purchase.at("productId") != std::to_string(prepared->option.option_id())) {
    return REFUSED;
  }
  // Two marks for two questions: the set keeps one order from paying for a second purchase, and
  // the purchase's own order keeps a second receipt from paying for it again.
  payments.orders.insert(order);
  prepared->order = order;
  // Deliver gives to the player for whom the server is acting at the moment, so DoFor turns to the
  // one who had the purchase prepared.
  server.DoFor(prepared->player, [&] { practice::Deliver(server, prepared->option); });
  return PAID;
}

// Copies the flag out of Do, so that AnswerReceipt can sleep between two looks without staying
// inside it.
bool AreHeld(GameServer& server) {
  bool areHeld = false;
  server.Do([&] { areHeld = All(server).areHeld; });
  return areHeld;
}

std::string AnswerReceipt(GameServer& server, const practice::ContentServer::Form& form) {
  // Looks every 50 ms and goes on as soon as receipts are no longer held. After 12 seconds the
  // receipt is judged even if they still are.
  const auto end = WorldClock::now() + 12s;
  while (AreHeld(server) && WorldClock::now() < end) {
    std::this_thread::sleep_for(50ms);
  }
  const auto field = [&](const char* name) {
    const auto found = form.find(name);
    return found == form.end() ? std::string() : found->second;
  };
  // Stays REFUSED if a part of the receipt can't be parsed; the reason then goes into the message.
  Verdict verdict = REFUSED;
  std::string message;
  try {
    // The receipt is JSON within JSON: its Payload is a text that has to be parsed again, and the
    // "json" in that is once more a text, which holds orderId and productId.
    const std::string signedPart = json::parse(field("receipt")).at("Payload");
    const std::string purchase = json::parse(signedPart).at("json");
    server.Do([&] { verdict = Judge(server, json::parse(purchase), field("dev_payload")); });
  } catch (const json::exception& error) {
    message = error.what();
  }
  // Asked only after the judgement: the purchase has been delivered by then, and just the answer
  // stays empty. The same receipt brought again meets the known order in Judge.
  bool isUnheard = false;
  server.Do([&] { isUnheard = All(server).areUnheard; });
  return isUnheard ? std::string() : json{{"error_code", verdict}, {"error_msg", message}}.dump();
}

const practice::PlayerScript STORE([](GameServer& server) {
  server.On(protocol::consts::SERVICE, GET_PAYMENT_DATA, Prepare);
  practice::Content(server).OnForm("receipt",
                                   [&server](const auto& form) { return AnswerReceipt(server, form); });
});

const practice::ServerOrder RECEIPTS("receipts",
                                     "held|refused|unheard|judged: what becomes of them from now on",
                                     [](GameServer& server, std::istream& words) {
                                       std::string fate;
                                       words >> fate;
                                       // Sets all three switches each time, so one fate replaces
                                       // another. "judged", like any word that isn't one of the
                                       // other three, turns them all off.
                                       All(server).areHeld = fate == "held";
                                       All(server).areAllRefused = fate == "refused";
                                       All(server).areUnheard = fate == "unheard";
                                     });

}  // namespace

// Null for an unknown payload. The pointer leads into the map itself, so callers mark the purchase
// as paid through it; it stays valid while further purchases are added.
practice::PreparedPurchase* practice::FindPrepared(GameServer& server, const std::string& payload) {
  auto& prepared = All(server).prepared;
  const auto found = prepared.find(payload);
  return found == prepared.end() ? nullptr : &found->second;
}

// Empty until a purchase has been prepared. The reference follows the stored text, which the next
// Prepare changes.
const std::string& practice::LastPrepared(GameServer& server) { return All(server).lastPrepared; }

// 0 if the option can be bought at this price, otherwise an error of ProtoGetPaymentDataAns. The
// price has to equal the first one in the table; nothing is rounded. Draw uses this too, to check
// what the client says.
int practice::CheckOption(GameServer& server, const OptionEntry& option) {
  const auto* found = FindOption(server, option.option_id());
  if (!found) {
    return ProtoGetPaymentDataAns::OPTION_NOT_FOUND;
  }
  return found->external_money(0).external_money() == option.external_money()
             ? 0
             : ProtoGetPaymentDataAns::INCORRECT_EXTERNAL_MONEY;
}

// Neither asks for payment nor notes it: callers have to settle that first and to act for the
// right player, since a second call gives everything a second time.
void practice::Deliver(GameServer& server, const OptionEntry& option) {
  if (IsEndlessCard(server, option.option_id())) {
    GiveEndlessCard(server, option.option_id());
  } else {
    GiveOption(server, option.option_id());
  }
  RefPayEvt news;
  *news.mutable_option() = option;
  // Counts up before it tells, so the number includes this purchase.
  news.mutable_info()->set_count(++server.Remembered<Purchases>().counts[option.option_id()]);
  server.Push(protocol::consts::SERVICE, REF_PAY, news);
}
