#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

namespace practice {

class Identity;

/// Serves what the client downloads, over HTTPS on a port of loopback: the static data from "practice/data",
/// pictures and sounds, and the boot service's answer.
class ContentServer {
 public:
  static constexpr const char* DATA_PATH = "dictionaries/";

  /// `root`: the project's folder. `gameServer`: the address that the boot service gives out. Port 0: a free
  /// one.
  ContentServer(const std::filesystem::path& root, std::string gameServer, uint16_t port = 0,
                std::shared_ptr<const Identity> identity = {});
  ~ContentServer();

  /// Ends with "/".
  std::string Uri() const;
  /// Of the static data. It changes with them, since clients keep what they have once loaded.
  const std::string& DataName() const;
  const std::filesystem::path& Certificate() const;

 private:
  struct State;
  const std::unique_ptr<State> _state;
};

}  // namespace practice
