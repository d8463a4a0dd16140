/*
 * Loads a practice game from one CBOR file and writes it back whole. The document is an object
 * with the time of writing and, under each player's number, one object for each class name. `Read`
 * goes through the known classes and lets their registrations fill the server's objects; `Write`
 * runs the same registrations the other way for the objects it is given. `Read` has to come first,
 * as `Write` replaces the file. A failed write is logged, followed by another attempt and told to
 * the player.
 */
#include "practice/server/KeptGame.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/io/WholeFile.h"
#include "engine/Log.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"

using nlohmann::json;

namespace practice {
namespace {

/// When the file was written, beside the players.
constexpr const char* WRITTEN = "written";

/// Strangers begin anew each time, and before a login nobody plays.
bool IsKept(uint64_t player) { return player != 0 && player != Hero::STRANGER; }

std::string Joined(const std::vector<std::string>& names) {
  std::string text;
  for (const std::string& name : names) {
    text += (text.empty() ? "" : ", ") + name;
  }
  return text;
}

}  // namespace

KeptGame::KeptGame(GameServer& server, std::filesystem::path file, std::function<void(bool isKept)> tell)
    : _server(server), _file(std::move(file)), _tell(std::move(tell)) {
  if (const auto unkept = KeptByNobody(); !unkept.empty()) {
    Log::Error("Practice server: these need a PlayerKept or PlayerForgets: " + Joined(unkept));
  }
}

void KeptGame::Read() {
  const auto bytes = WholeFile::Read(_file);
  if (!bytes) {
    // Only a file that is certainly absent means a new game. One that exists, or whose existence
    // can't be determined, ends in the exception.
    if (std::error_code fault; std::filesystem::exists(_file, fault) || fault) {
      throw std::runtime_error("The kept game can't be read: " + _file.string());
    }
    return;
  }
  // The last argument turns exceptions off: broken bytes give a discarded value, which is no
  // object and so ends in the branch below.
  json players = json::from_cbor(*bytes, true, false);
  if (!players.is_object()) {
    Log::Error("Practice server: the kept game can't be read and begins anew");
    SetAside();
    return;
  }
  // Whoever has put the clock back since goes on as if no time had passed.
  const int64_t now = std::max(WorldClock::UtcMillis(), players.value(WRITTEN, int64_t{0}));
  // Otherwise the loop would take the time for a player.
  players.erase(WRITTEN);
  for (auto& [id, objects] : players.items()) {
    const uint64_t player = std::strtoull(id.c_str(), nullptr, 10);
    _server.DoFor(player, [&] {
      for (const RememberedClass& known : detail::AllClasses()) {
        const auto place = objects.find(known.name);
        if (known.name.empty() || place == objects.end()) {
          continue;
        }
        Fields fields(_server, *place, true, now);
        try {
          known.keep(fields, known.get(_server, player));
        } catch (const std::exception& error) {
          Fields::Report("'" + known.name + "' was not read whole: " + error.what());
        }
      }
    });
  }
  // Faults in single fields are caught inside `Fields`, so this count is the only sign here that
  // something was lost.
  if (detail::TakeFaultCount() > 0) {
    SetAside();
  }
}

void KeptGame::SetAside() const {
  // The next answer would write over it.
  const std::string aside = _file.string() + ".unread";
  std::error_code ignored;
  std::filesystem::copy_file(_file, aside, std::filesystem::copy_options::overwrite_existing, ignored);
  Log::Warning("Practice server: the old game is kept as " + aside);
}

void KeptGame::Write(const Objects& objects) {
  const int64_t now = WorldClock::UtcMillis();
  json players{{WRITTEN, now}};
  for (const auto& [owner, object] : objects) {
    const auto& [player, known] = owner;
    if (!object || known->name.empty() || !IsKept(player)) {
      continue;
    }
    json& place = players[std::to_string(player)][known->name] = json::object();
    Fields fields(_server, place, false, now);
    _server.DoFor(player, [&, known = known, object = object.get()] { known->keep(fields, object); });
  }
  const auto bytes = json::to_cbor(players);
  Report(WholeFile::Write(_file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()},
                          WholeFile::Flush::NO));
}

void KeptGame::Report(const std::string& fault) {
  // A success clears `_fault`, so the same fault is logged again if it returns after one.
  if (!fault.empty() && fault != _fault) {
    Log::Error("Practice server: the game can't be kept: " + fault);
  }
  _fault = fault;
  // `exchange` gives the old value, so only the first failure schedules an attempt; the flag falls
  // when that call runs, and the next failure can schedule another.
  if (!fault.empty() && !std::exchange(_isTryingAgain, true)) {
    // What is put off is followed by the next attempt.
    _server.Later(std::chrono::seconds(1), [this] { _isTryingAgain = false; });
  }
  // True in two cases: a fault he hasn't been told of, and a success after he was told of one. The
  // first fault finds `false == false`, sets `_isTold` and leads to `_tell(false)`.
  if (_tell && IsKept(_server.Player()) && _isTold == fault.empty()) {
    _isTold = !_isTold;
    // What it changes is kept, too.
    _server.Later({}, [this] { _tell(!_isTold); });
  }
}

}  // namespace practice
