#include "practice/server/KeptGame.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <nlohmann/json.hpp>
#include <thread>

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

KeptGame::KeptGame(GameServer& server, std::filesystem::path file) : _server(server), _file(std::move(file)) {
  using namespace std::chrono_literals;
  if (const auto unkept = KeptByNobody(); !unkept.empty()) {
    Log::Error("Practice server: these need a PlayerKept or PlayerForgets: " + Joined(unkept));
  }
  std::error_code ignored;
  std::filesystem::create_directories(_file.parent_path(), ignored);
  _lock = open((_file.string() + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  // A server that has been killed with its game may need a moment to end.
  for (int i = 0; flock(_lock, LOCK_EX | LOCK_NB) != 0; ++i) {
    if (i == 40) {
      close(_lock);
      throw std::runtime_error("another game is being played in " + _file.string());
    }
    std::this_thread::sleep_for(50ms);
  }
}
KeptGame::~KeptGame() { close(_lock); }

void KeptGame::Read() {
  const auto bytes = WholeFile::Read(_file);
  if (!bytes) {
    return;
  }
  json players = json::from_cbor(*bytes, true, false);
  if (!players.is_object()) {
    Log::Error("Practice server: the kept game can't be read and begins anew");
    SetAside();
    return;
  }
  // Whoever has put the clock back since goes on as if no time had passed.
  const int64_t now = std::max(WorldClock::UtcMillis(), players.value(WRITTEN, int64_t{0}));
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
  std::string fault;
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
  fault = WholeFile::Write(_file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()},
                           WholeFile::Flush::NO);
  if (!fault.empty() && fault != _fault) {
    Log::Error("Practice server: the game can't be kept: " + fault);
  }
  _fault = fault;
}

}  // namespace practice
