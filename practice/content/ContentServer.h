#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

namespace protocol::dic {
class Dictionaries;
}

namespace practice {

class Identity;

/// Serves what the client downloads, over HTTPS on a port of loopback: the static data from "practice/data",
/// pictures and sounds, and the boot service's answer.
class ContentServer {
 public:
  static constexpr const char* DATA_PATH = "dictionaries/";
  /// The language of a client's texts by its culture, like "ru-RU": "English" or "Russian".
  static std::string LanguageOf(const std::string& culture);
  using Form = std::multimap<std::string, std::string>;

  /// `root`: the project's folder. `gameServer`: the address that the boot service gives out. Port 0: a free
  /// one.
  ContentServer(const std::filesystem::path& root, std::string gameServer, uint16_t port = 0,
                std::shared_ptr<const Identity> identity = {});
  ~ContentServer();

  /// Ends with "/".
  std::string Uri() const;
  const std::filesystem::path& Certificate() const;

  /// Of the newest static data in this language. It changes with them, since clients keep what they have once
  /// loaded.
  std::string DataName(const std::string& language = "English") const;
  /// A text of the tables or of the server's own; as it is if the language has no other for it.
  std::string Translated(const std::string& text, const std::string& language) const;
  /// In English. They belong to whoever changes them, which is the game server's thread where there is one.
  const protocol::dic::Dictionaries& Tables() const;
  /// Offers new data that differ in whatever `change` does to them.
  void Change(const std::function<void(protocol::dic::Dictionaries&)>& change);
  /// The same for a parameter.
  void SetParameter(const std::string& name, const std::string& value);
  /// What the client posts to this path, such as "receipt", is answered by a JSON text, on a thread of its
  /// own. What is no form comes as one field without a name, and unpacked.
  void OnForm(const std::string& path, std::function<std::string(const Form& form)> answer);
  /// The same for what a client fetches from there. The token is the one that it shows; a text that begins
  /// with
  /// "<" is a page.
  void OnQuery(const std::string& path,
               std::function<std::string(const Form& query, const std::string& token)> answer);
  /// What the client uploads to this path, unpacked, is answered by a status, such as 200. It shows its
  /// token.
  void OnUpload(const std::string& path,
                std::function<int(const std::string& bytes, const std::string& token)> answer);
  /// What such a form is answered; "" if nobody does.
  std::string AnswerForm(const std::string& path, const Form& form) const;
  /// The next download of static data breaks off in the middle.
  void SpoilNext();

 private:
  struct State;
  const std::unique_ptr<State> _state;
};

}  // namespace practice
