// The game's own bank: the player has an account there, and a page on which he pays for what that lacks.

#include <fmt/format.h>

#include <cmath>
#include <istream>
#include <nlohmann/json.hpp>

#include "practice/content/ContentServer.h"
#include "practice/items/Payments.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModTokenator.pb.h"

using namespace protocol::services;
using nlohmann::json;
using practice::ContentServer;
using practice::GameServer;

namespace {

constexpr uint32_t TOKEN_SECONDS = 3600;

// One for everybody, while the accounts are each player's own. The tokens are only counted, to
// make the next one differ from the last.
struct WebBank {
  bool isOpen = false;
  uint32_t tokens = 0;
};
const practice::PlayerForgets<WebBank> FORGOTTEN;
WebBank& Bank(GameServer& server) { return server.Remembered<WebBank>(GameServer::EVERYBODY); }

/// The player's, in cents.
struct Account {
  // A new account begins with 5.00.
  int64_t balance = 500;
};
const practice::PlayerKept<Account> KEPT("webAccount", [](practice::Fields& fields, Account& account) {
  fields("balance", account.balance);
});

// Rounds, since 19.99 times 100 can come out a hair below 1999 in floating point, and cutting that
// off would make 1998 cents of it.
int64_t PriceOf(const OptionEntry& option) { return std::llround(option.external_money() * 100); }

// Draw and PayOnPage both change the balance through this, so that the client hears of it. The
// news is in cents, 500, where AnswerAccount gives 5.0.
void SetBalance(GameServer& server, int64_t balance) {
  server.Remembered<Account>().balance = balance;
  protocol::balance::ProtoBalanceChangedEvt news;
  news.set_current_value(static_cast<double>(balance));
  server.Push(protocol::consts::BALANCE, protocol::balance::MONEY_CHANGED, news);
}

/// The account pays for it, if there is enough in it.
bool Draw(GameServer& server, const json& wanted) {
  OptionEntry option;
  option.set_option_id(wanted.at("service_id"));
  option.set_external_money(wanted.at("other_price"));
  option.set_currency_code(wanted.at("currency_code"));
  // With 500 cents, a price of 4.99 leaves 1 and goes through; 9.99 would leave -499 and is
  // refused. The price comes from the client, so CheckOption compares it with the table's. Both
  // tests come before any change, so a refusal leaves the account as it was.
  const int64_t left = server.Remembered<Account>().balance - PriceOf(option);
  if (left < 0 || practice::CheckOption(server, option) != 0) {
    return false;
  }
  SetBalance(server, left);
  Deliver(server, option);
  return true;
}

/// He has paid what his account lacked. Once, however often he presses the button.
bool PayOnPage(GameServer& server, const std::string& payload) {
  auto* purchase = practice::FindPrepared(server, payload);
  // The order is the same mark that Judge sets for a receipt, so a purchase is paid for either in
  // the store or here, not both.
  if (!purchase || !purchase->order.empty()) {
    return false;
  }
  // Any text that isn't empty would do as the mark. It is set before the delivery, and from then
  // on Judge refuses receipts for this purchase.
  purchase->order = "page";
  // The page knows only the payload, not who is paying, so the player comes from the prepared
  // purchase.
  server.DoFor(purchase->player, [&] {
    // The account gives what it has and the page covers the rest: 500 cents and a price of 19.99
    // would make -1499, so 0 remains. With a price of 3.00, 200 remain.
    SetBalance(server,
               std::max<int64_t>(server.Remembered<Account>().balance - PriceOf(purchase->option), 0));
    Deliver(server, purchase->option);
  });
  return true;
}

// What the client asks

std::string FieldOf(const ContentServer::Form& form, const char* name) {
  const auto found = form.find(name);
  return found == form.end() ? std::string() : found->second;
}

std::string AnswerAccount(GameServer& server, const ContentServer::Form& query, const std::string& token) {
  // The token begins with the player's number, and strtoull stops at the dot: "12.3" gives 12. A
  // text that doesn't begin with a number gives 0, which stands for nobody.
  const uint64_t player = std::strtoull(token.c_str(), nullptr, 10);
  if (!player) {
    return json{{"error_code", -1}, {"message", "Nobody has this token"}}.dump();
  }
  std::string answer;
  server.DoFor(player, [&] {
    if (FieldOf(query, "action") == "drawmoney") {
      // Parsing without exceptions turns broken text into a value that is no array, so the answer
      // is a Result of false. The checks stand before Draw because it needs a first option;
      // further ones are ignored.
      const json options = json::parse(FieldOf(query, "payload"), nullptr, false);
      answer = json{{"Result", options.is_array() && !options.empty() && Draw(server, options[0])}}.dump();
    } else {
      const double balance = static_cast<double>(server.Remembered<Account>().balance) / 100;
      answer = json{{"error_code", 0}, {"currency", "USD"}, {"balance", balance}}.dump();
    }
  });
  return answer;
}

// The payload is JSON, full of double quotes, and stands in a quoted attribute of the page, which
// the first of them would end. The browser turns the escapes back when it posts the form, so
// FindPrepared gets the very text it was stored under. Going character by character keeps the
// ampersands added here from being escaped again.
std::string Escaped(const std::string& text) {
  std::string escaped;
  for (const char c : text) {
    escaped += c == '"' ? "&quot;" : c == '<' ? "&lt;" : c == '&' ? "&amp;" : std::string(1, c);
  }
  return escaped;
}

std::string Page(const std::string& content) {
  return "<!doctype html><meta name=viewport content='width=device-width'><title>Game bank</title>"
         "<style>body{background:#2b2a6e;color:#fff;font:22px sans-serif;text-align:center;padding:12vh 5vw}"
         "button{background:#39c97a;color:#fff;border:0;border-radius:14px;font:inherit;padding:14px 48px}"
         "</style><h1>Game bank</h1>" +
         content;
}

// Changes nothing on the server. Amount and currency come from the query and are merely shown;
// PayOnPage reckons with the price of the prepared purchase.
std::string ShowPage(const ContentServer::Form& query) {
  const json purchase = json::parse(FieldOf(query, "purchase"), nullptr, false);
  if (!purchase.is_object()) {
    return Page("<p>There is nothing to pay for.");
  }
  return Page(
      fmt::format("<p>This is for practice: no money is taken.<p>To be paid: {:.2f} {}"
                  "<form method=post action=/bank><input type=hidden name=custom "
                  "value=\"{}\"><button>Pay</button></form>",
                  purchase.value("amount", 0.0), Escaped(purchase.value("currency", "")),
                  Escaped(FieldOf(query, "custom"))));
}

std::string AnswerPage(GameServer& server, const ContentServer::Form& form) {
  bool isPaid = false;
  // The result is carried out of Do to choose the text. A second press of the button finds the
  // order filled and gets the other one.
  server.Do([&] { isPaid = PayOnPage(server, FieldOf(form, "custom")); });
  return Page(isPaid ? "<p>Thank you! What you have bought awaits you in the game."
                     : "<p>This has been paid for already.");
}

const practice::PlayerScript WEB_BANK([](GameServer& server) {
  server.On(protocol::consts::TOKENATOR, protocol::tokenator::GEN_ID_TOKEN,
            [](GameServer& server, const protocol::tokenator::GenIDTokenCmd&,
               protocol::tokenator::GenIDTokenCmd::Ans& answer) {
              // Behind the player's number, so that each is another one.
              answer.set_id_token(fmt::format("{}.{}", server.Player(), ++Bank(server).tokens));
              answer.set_expires_in(TOKEN_SECONDS);
            });
  ContentServer& content = practice::Content(server);
  content.OnQuery("account", [&server](const auto& query, const std::string& token) {
    return AnswerAccount(server, query, token);
  });
  // The same name serves twice: the query shows the page, and its button posts the form back to
  // it.
  content.OnQuery("bank", [](const auto& query, const std::string&) { return ShowPage(query); });
  content.OnForm("bank", [&server](const auto& form) { return AnswerPage(server, form); });
});

const practice::ServerOrder ORDER("webbank",
                                  "open|paid: from the next login on players choose where they pay; or: "
                                  "the last purchase is paid for on the bank's page",
                                  [](GameServer& server, std::istream& words) {
                                    std::string what;
                                    words >> what;
                                    // "paid" takes the same way as the button on the page, for the
                                    // latest purchase of anybody. It fails if none was prepared or
                                    // if that one has been paid for, and then throws just as an
                                    // unknown word does.
                                    if (what == "open") {
                                      Bank(server).isOpen = true;
                                    } else if (what != "paid" ||
                                               !PayOnPage(server, practice::LastPrepared(server))) {
                                      throw std::runtime_error(
                                          "webbank wants open, or paid after a purchase");
                                    }
                                  });

}  // namespace

bool practice::IsWebBankOpen(GameServer& server) { return Bank(server).isOpen; }
