#pragma once

#include <filesystem>
#include <string>

namespace practice {

/// A key and a certificate of its own for this machine's "localhost", new each time. The key stays in memory;
/// the certificate lies in a file for clients to trust, which goes with this object.
class Identity {
 public:
  /// Without a name the file is a temporary one.
  explicit Identity(std::filesystem::path file = {});
  ~Identity();
  Identity(const Identity&) = delete;
  Identity& operator=(const Identity&) = delete;

  const std::filesystem::path& File() const { return _file; }
  const std::string& Certificate() const { return _certificate; }
  const std::string& Key() const { return _key; }

 private:
  std::filesystem::path _file;
  std::string _certificate;
  std::string _key;
};

}  // namespace practice
