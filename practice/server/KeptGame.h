#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "practice/server/GameServer.h"

namespace practice {

/// The file that a practice game lasts in, and no other server's meanwhile. It belongs to the server's
/// thread.
class KeptGame {
 public:
  /// By player and class.
  using Objects = std::map<std::pair<uint64_t, const RememberedClass*>, std::shared_ptr<void>>;

  /// `tell` is called for the player once his game can't be kept, and once it can again.
  KeptGame(GameServer& server, std::filesystem::path file, std::function<void(bool isKept)> tell);
  KeptGame(const KeptGame&) = delete;

  /// Throws if there is a game that can't be read: the next answer would write over it.
  void Read();
  /// What fails is tried again each second: there may be room on the disk by then.
  void Write(const Objects& objects);

 private:
  void SetAside() const;
  void Report(const std::string& fault);

  GameServer& _server;
  const std::filesystem::path _file;
  const std::function<void(bool isKept)> _tell;
  /// What it says is reported once.
  std::string _fault;
  bool _isTold = false;
  bool _isTryingAgain = false;
};

}  // namespace practice
