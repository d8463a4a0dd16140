/*
 * Turns a typed line into a call on the game server. Obey takes the first word and looks for it in
 * ORDERS; the row's function gets the same stream and reads on from where the name ended. Names of
 * modules, commands and pushes are looked up in the protocol's enums. What can't be found is
 * thrown as a runtime_error whose text is meant for whoever typed the line.
 */
#include "practice/Console.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "practice/GameServer.h"
#include "practice/ReadText.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/Modules.h"

namespace practice {
namespace {

/// The words behind the first.
using Words = std::istringstream;

// Takes the enum value's name, not its number. `names` may be null, and then no word fits; a
// missing word fails in the same way, as ''.
int ReadNumber(Words& words, const google::protobuf::EnumDescriptor* names) {
  std::string word;
  words >> word;
  const auto* member = names ? names->FindValueByName(word) : nullptr;
  if (!member) {
    throw std::runtime_error("Nothing is called '" + word + "'");
  }
  return member->number();
}

int ReadModule(Words& words) { return ReadNumber(words, protocol::consts::Services_descriptor()); }

std::string Rest(Words& words) {
  std::string text;
  std::getline(words, text);
  return text;
}

void Answer(GameServer& server, Words& words) {
  // The module has to be read first: its number chooses the enum in which the next word is looked
  // up.
  const int module = ReadModule(words);
  const int command = ReadNumber(words, protocol::FindCommands(module));
  server.On(module, command, Rest(words));
}

void Push(GameServer& server, Words& words) {
  const int module = ReadModule(words);
  const int push = ReadNumber(words, protocol::FindPushes(module));
  const auto* type = protocol::FindPushMessage(module, push);
  // A push without a message type goes out bare, and whatever else stands in the line is ignored.
  if (!type) {
    server.Push(module, push);
    return;
  }
  const std::unique_ptr<google::protobuf::Message> message(type->New());
  // The text is read before anything is sent, so an exception here leaves the client without a
  // half-filled message.
  ReadText(Rest(words), protocol::PushName(module, push), *message);
  server.Push(module, push, *message);
}

void Delay(GameServer& server, Words& words) {
  int milliseconds = 0;
  // If no number follows, the stream leaves 0 here, which means no delay.
  words >> milliseconds;
  server.SetFaults({.delay = std::chrono::milliseconds(milliseconds)});
}

void Disconnect(GameServer& server, Words& words) {
  server.Disconnect(ReadNumber(words, protocol::system::DisconnectCode_descriptor()));
}

void Heal(GameServer& server, Words&) {
  // A default set of faults stands for none; the other two calls deal with what "hold" and
  // "refuse" have left behind.
  server.SetFaults({});
  server.Release();
  server.Accept();
}

struct Order {
  std::string_view name;
  std::string_view rest;
  void (*obey)(GameServer& server, Words& words);
};

// The functions are plain pointers, so a lambda in this table can't capture anything.
constexpr Order ORDERS[] = {
    {"answer", "MODULE COMMAND FIELDS: from now on", Answer},
    {"push", "MODULE PUSH FIELDS: to the client", Push},
    {"cut", ": the line ends", [](GameServer& server, Words&) { server.Cut(); }},
    {"reset", ": the line breaks", [](GameServer& server, Words&) { server.Reset(); }},
    {"disconnect", "CODE: the server sends the client away", Disconnect},
    {"rubbish", ": the client is sent what makes no sense",
     [](GameServer& server, Words&) { server.SendRaw("rubbish!"); }},
    {"refuse", ": no new lines until \"heal\"", [](GameServer& server, Words&) { server.Refuse(); }},
    {"mute", ": new lines are taken, and hear nothing",
     [](GameServer& server, Words&) { server.SetFaults({.isMute = true}); }},
    {"hold", ": no more answers", [](GameServer& server, Words&) { server.SetFaults({.isHolding = true}); }},
    {"delay", "MILLISECONDS: answers come later", Delay},
    {"heal", ": all is well again, and what was held is answered", Heal},
};

std::string Usage() {
  std::string text = "There are these orders:";
  for (const Order& order : ORDERS) {
    // A `rest` that starts with ":" has no arguments and follows the name at once, as in "cut: the
    // line ends"; others get a space, as in "delay MILLISECONDS: ...".
    text.append("\n  ").append(order.name).append(order.rest.starts_with(':') ? "" : " ").append(order.rest);
  }
  return text;
}

}  // namespace

void Obey(GameServer& server, const std::string& line) {
  Words words(line);
  std::string name;
  words >> name;
  const auto* order =
      std::find_if(std::begin(ORDERS), std::end(ORDERS), [&](const Order& row) { return row.name == name; });
  // An empty line ends here too, since no order has an empty name.
  if (order == std::end(ORDERS)) {
    throw std::runtime_error(Usage());
  }
  order->obey(server, words);
}

}  // namespace practice
