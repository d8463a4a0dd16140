/*
 * Carries out typed orders on the running server. Obey takes the first word of a line, finds the
 * order of that name in one list, and lets it read the remaining words itself. The list begins
 * with the orders here, and others join through PlayerOrder and ServerOrder objects. Modules,
 * commands and pushes are typed by the names that their protobuf enums have. What can't be
 * understood is thrown as an error whose text says what could have been typed.
 */
#include "practice/server/Console.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <algorithm>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "practice/Player.h"
#include "practice/server/GameServer.h"
#include "practice/server/ReadText.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/Modules.h"

namespace practice {
namespace {

/// The names that begin like the word, or all of them.
std::string Likely(const google::protobuf::EnumDescriptor& names, const std::string& word) {
  std::string likely;
  std::string all;
  for (int i = 0; i < names.value_count(); ++i) {
    const std::string& name = names.value(i)->name();
    all += " " + name;
    // How many letters the two have in common from the start. Three are enough: "GET_UZER" shares
    // five with GET_USER_BALANCE, but also four with every other name in GET_.
    const auto same = static_cast<size_t>(std::ranges::mismatch(name, word).in1 - name.begin());
    if (same >= 3 || same == name.size()) {
      likely += " " + name;
    }
  }
  // If nothing is similar, the whole list helps more than an empty one.
  return likely.empty() ? all : likely;
}

int ReadNumber(std::istream& words, const google::protobuf::EnumDescriptor* names) {
  std::string word;
  words >> word;
  const auto* member = names ? names->FindValueByName(word) : nullptr;
  // Also reached with an empty word, when the line ends too early, and without names, when the
  // module has none to offer.
  if (!member) {
    throw std::runtime_error("Nothing is called '" + word + "'" +
                             (names ? "; there is" + Likely(*names, word) : ""));
  }
  return member->number();
}

int ReadModule(std::istream& words) { return ReadNumber(words, protocol::consts::Services_descriptor()); }

std::string Rest(std::istream& words) {
  std::string text;
  std::getline(words, text);
  // Begins with the space that stood after the last word read.
  return text;
}

void Answer(GameServer& server, std::istream& words) {
  const int module = ReadModule(words);
  // The module has to be known first, because each has its own names for commands.
  const int command = ReadNumber(words, protocol::FindCommands(module));
  server.OnForNow(module, command, Rest(words));
}

void LoseAnswer(GameServer& server, std::istream& words) {
  // Read in a statement of its own. Within one call the order of the arguments isn't fixed, and
  // the command's name could be taken for the module.
  const int module = ReadModule(words);
  server.LoseAnswer(module, ReadNumber(words, protocol::FindCommands(module)));
}

void LoseCommand(GameServer& server, std::istream& words) {
  const int module = ReadModule(words);
  server.LoseCommand(module, ReadNumber(words, protocol::FindCommands(module)));
}

void CheckPlayer(GameServer& server) {
  if (!server.Player()) {
    throw std::runtime_error("Nobody has logged in yet");
  }
}

void Push(GameServer& server, std::istream& words) {
  const int module = ReadModule(words);
  const int push = ReadNumber(words, protocol::FindPushes(module));
  const auto* type = protocol::FindPushMessage(module, push);
  bool isHeard = false;
  // A push without a message type has no fields, and whatever was typed after its name is ignored.
  if (type) {
    const std::unique_ptr<google::protobuf::Message> message(type->New());
    ReadText(Rest(words), protocol::PushName(module, push), *message);
    isHeard = server.Push(module, push, *message);
  } else {
    isHeard = server.Push(module, push);
  }
  // Checked only afterwards, to explain why nobody heard it. If a player has logged in, an unheard
  // push is no error.
  if (!isHeard) {
    CheckPlayer(server);
  }
}

void Delay(GameServer& server, std::istream& words) {
  int milliseconds = 0;
  // Without a readable number this stays 0, which means no delay.
  words >> milliseconds;
  server.SetFaults({.delay = std::chrono::milliseconds(milliseconds)});
}

void Disconnect(GameServer& server, std::istream& words) {
  server.Disconnect(ReadNumber(words, protocol::system::DisconnectCode_descriptor()));
}

struct Order {
  std::string_view name;
  std::string_view rest;
  PlayerOrder::Obey obey;
  // False for the orders below and for a ServerOrder: they work before anybody has logged in.
  bool needsPlayer = false;
};

// A description that starts with a colon belongs to an order without arguments; Usage then puts no
// space after the name.
constexpr Order OWN[] = {
    {"answer", "MODULE COMMAND FIELDS: from now on, until \"heal\"", Answer},
    {"unheard", "MODULE COMMAND: the next one is carried out, and the line ends before its answer",
     LoseAnswer},
    {"unsaid", "MODULE COMMAND: the next one never arrives, since the line ends before it", LoseCommand},
    {"push", "MODULE PUSH FIELDS: to the client", Push},
    {"cut", ": the line ends", [](GameServer& server, std::istream&) { server.Cut(); }},
    {"reset", ": the line breaks", [](GameServer& server, std::istream&) { server.Reset(); }},
    {"disconnect", "CODE: the server sends the client away", Disconnect},
    {"rubbish", ": the client is sent what makes no sense",
     [](GameServer& server, std::istream&) { server.SendRaw("rubbish!"); }},
    {"refuse", ": no new lines until \"heal\"", [](GameServer& server, std::istream&) { server.Refuse(); }},
    {"mute", ": new lines are taken, and hear nothing",
     [](GameServer& server, std::istream&) { server.SetFaults({.isMute = true}); }},
    {"hold", ": no more answers",
     [](GameServer& server, std::istream&) { server.SetFaults({.isHolding = true}); }},
    {"delay", "MILLISECONDS: answers come later", Delay},
    {"heal", ": all is well again, and what was held is answered",
     [](GameServer& server, std::istream&) { server.Heal(); }},
};

std::vector<Order>& Orders() {
  // Made at the first call. The orders of other files register while the program starts, in no
  // fixed order among the files, and a plain global list might not exist yet.
  static std::vector<Order> orders(std::begin(OWN), std::end(OWN));
  return orders;
}

std::string Usage() {
  std::string text = "There are these orders:";
  for (const Order& order : Orders()) {
    text.append("\n  ").append(order.name).append(order.rest.starts_with(':') ? "" : " ").append(order.rest);
  }
  return text;
}

}  // namespace

PlayerOrder::PlayerOrder(std::string_view name, std::string_view rest, Obey obey) {
  // The name and the text are only views, so they must last as long as the program, as literals
  // do.
  Orders().push_back({name, rest, obey, true});
}
ServerOrder::ServerOrder(std::string_view name, std::string_view rest, PlayerOrder::Obey obey) {
  Orders().push_back({name, rest, obey});
}

void Obey(GameServer& server, const std::string& line) {
  std::istringstream words(line);
  std::string name;
  words >> name;
  // The whole name must match. If two orders share a name, the one that was added first is obeyed.
  // An empty line matches nothing and brings up the usage.
  const auto order = std::ranges::find(Orders(), name, &Order::name);
  if (order == Orders().end()) {
    throw std::runtime_error(Usage());
  }
  // The function refers to local variables, so it has to be finished before Obey returns.
  server.Do([&] {
    if (order->needsPlayer) {
      CheckPlayer(server);
    }
    order->obey(server, words);
  });
}

}  // namespace practice
