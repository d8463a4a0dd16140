/*
 * Turns the fields of remembered objects into JSON and back with one set of calls, and holds the
 * list of classes that can be kept. A registration finds its entry there by type and gives it a
 * name; later a `Fields` wraps one JSON node, and `Exchange` writes the value to it or reads it,
 * depending on the direction. A field that can't be read is logged and counted instead of ending
 * the whole read, and whoever reads the file takes the count afterwards.
 */
#include "practice/server/Keeping.h"

#include <algorithm>
#include <atomic>
#include <nlohmann/json.hpp>

#include "engine/ClassName.h"
#include "engine/Log.h"
#include "protocol/Wire.h"

using nlohmann::json;
using std::chrono::milliseconds;

namespace practice {
namespace {

// Each server has a thread of its own.
std::atomic<int> faultCount = 0;

}  // namespace

// A static inside the function, so that registrations find the list ready in whatever order the
// program's files start. A deque, because `ClassOf` holds references to entries while more are
// appended.
std::deque<RememberedClass>& detail::AllClasses() {
  static std::deque<RememberedClass> classes;
  return classes;
}
RememberedClass& detail::AddClass(const std::type_info& type) {
  // Each program and library asks for itself. Only those without a name outside of their file may be two.
  const std::string name = ClassName(type);
  const auto known = std::ranges::find(AllClasses(), name, &RememberedClass::type);
  if (known != AllClasses().end() && name.find("(anonymous") == name.npos) {
    return *known;
  }
  return AllClasses().emplace_back(RememberedClass{.type = name});
}

void detail::SetName(RememberedClass& known, const char* name) {
  if (std::ranges::find(AllClasses(), name, &RememberedClass::name) != AllClasses().end()) {
    throw std::logic_error(std::string("Two classes are kept as '") + name + "'");
  }
  known.name = name;
}

std::vector<std::string> KeptByNobody() {
  std::vector<std::string> names;
  for (const auto& known : detail::AllClasses()) {
    if (known.name.empty() && !known.isForgotten) {
      names.push_back(known.type);
    }
  }
  return names;
}

void Fields::Field(const char* name, const std::function<void(Fields& place)>& exchange) {
  if (!_isReading) {
    Fields place(server, _place[name], false, _now);
    exchange(place);
    return;
  }
  const auto found = _place.find(name);
  if (found == _place.end()) {
    return;
  }
  try {
    // Each field has its own `try`, so one that fails doesn't cost its neighbours.
    Fields place(server, *found, true, _now);
    exchange(place);
  } catch (const std::exception& error) {
    Report(std::string("'") + name + "' of the kept game can't be read: " + error.what());
  }
}

void Fields::Report(const std::string& fault) {
  Log::Error("Practice server: " + fault);
  ++faultCount;
}
int detail::TakeFaultCount() { return faultCount.exchange(0); }

size_t Fields::Count() const { return _place.size(); }
Fields Fields::At(size_t index) { return {server, _place.at(index), true, _now}; }
// The first call turns a null node into an array. An empty list stays null, and null counts as
// size 0 when it is read.
Fields Fields::Add() { return {server, _place.emplace_back(), false, _now}; }

template <class T>
void Fields::Value(T& value) {
  if (_isReading) {
    _place.get_to(value);
  } else {
    _place = value;
  }
}
void Fields::Exchange(int64_t& number) { Value(number); }
void Fields::Exchange(uint64_t& number) { Value(number); }
void Fields::Exchange(double& number) { Value(number); }

void Fields::Exchange(std::string& text) {
  // As bytes: a text that isn't valid would spoil the whole file.
  if (_isReading) {
    const auto& bytes = _place.get_binary();
    text.assign(bytes.begin(), bytes.end());
  } else {
    _place = json::binary({text.begin(), text.end()});
  }
}

void Fields::Exchange(google::protobuf::Message& message) {
  std::string bytes = _isReading ? std::string() : protocol::WriteMessage(message);
  Exchange(bytes);
  if (_isReading && !protocol::ReadMessage(bytes, message)) {
    throw std::runtime_error("it is no " + message.GetTypeName());
  }
}

void Fields::Exchange(WorldClock::time_point& moment) {
  if (_isReading ? _place.is_null() : moment == WorldClock::time_point()) {
    // Not set yet.
    moment = {};
    return;
  }
  // Stored as `_now` plus the distance from the clock, since `_now` may be ahead of the clock when
  // reading. Written at 1000 for a moment 500 ms ahead, it is 1500; read at 1200, the moment lies
  // 300 ms ahead.
  int64_t millis = _now + std::chrono::round<milliseconds>(moment - WorldClock::now()).count();
  Value(millis);
  if (_isReading) {
    moment = WorldClock::now() + milliseconds(millis - _now);
  }
}

void Fields::Exchange(Timer& timer, std::function<void()> call) {
  if (!_isReading) {
    // A timer that is off leaves the node null, which reading takes as off again.
    if (timer.IsOn()) {
      _place = _now + static_cast<int64_t>(timer.Left());
    }
    return;
  }
  timer = {};
  if (!_place.is_null()) {
    // Negative if the timer ran out while the server was away: an end of 1500 read at 2000 gives
    // -500.
    const milliseconds left(_place.get<int64_t>() - _now);
    timer = server.After(
        left, call ? std::move(call) : [] {});
  }
}

}  // namespace practice
