#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <utility>

#include "practice/server/GameServer.h"

namespace practice {

/// The file that a practice game lasts in. It belongs to the server's thread.
class KeptGame {
 public:
  /// By player and class.
  using Objects = std::map<std::pair<uint64_t, const RememberedClass*>, std::shared_ptr<void>>;

  /// Throws if somebody else has the file.
  KeptGame(GameServer& server, std::filesystem::path file);
  ~KeptGame();
  KeptGame(const KeptGame&) = delete;

  void Read();
  void Write(const Objects& objects);

 private:
  void SetAside() const;

  GameServer& _server;
  const std::filesystem::path _file;
  int _lock = -1;
  /// What it says is reported once.
  std::string _fault;
};

}  // namespace practice
