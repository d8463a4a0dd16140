/*
 * Keeps texts and whole numbers in a map that one JSON file mirrors. The constructor loads the
 * file, getters and setters touch the map alone, and Save writes the whole map anew. _isFailing
 * carries the outcome of the last Save to the next one and to the destructor.
 */
#include "engine/io/Preferences.h"

#include <nlohmann/json.hpp>

#include "engine/io/WholeFile.h"
#include "engine/Log.h"

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  if (!_file.empty()) {
    Load();
  }
}

Preferences::~Preferences() {
  // Tries again only after a failed Save; other changes that were never saved are dropped.
  if (_isFailing) {
    Guarded([this] { Save(); });
  }
}

void Preferences::Load() {
  std::error_code error;
  if (!std::filesystem::exists(_file, error)) {
    return;
  }
  const auto json = nlohmann::json::parse(WholeFile::Read(_file).value_or(""), nullptr, false);
  if (!json.is_object()) {
    SetAside();
    return;
  }
  // Values of other kinds are skipped, so the next Save leaves them out of the file.
  for (const auto& [key, value] : json.items()) {
    if (value.is_string()) {
      _values[key] = value.get<std::string>();
    } else if (value.is_number_integer()) {
      _values[key] = value.get<int32_t>();
    }
  }
}

void Preferences::SetAside() {
  // Kept for whoever wants to rescue something; the next save would overwrite it.
  std::error_code error;
  // Replaces an earlier .damaged file. The error code keeps a failed rename from throwing out of
  // the constructor.
  std::filesystem::rename(_file, _file.string() + ".damaged", error);
  Log::Warning("The preferences can't be read and start empty; the damaged file " +
               (error ? "can't be set aside: " + error.message() : "was set aside"));
}

std::string Preferences::GetText(std::string_view key, std::string_view missing) const {
  const auto found = _values.find(key);
  const auto* text = found == _values.end() ? nullptr : std::get_if<std::string>(&found->second);
  return text ? *text : std::string(missing);
}

int32_t Preferences::GetInt(std::string_view key, int32_t missing) const {
  const auto found = _values.find(key);
  const auto* number = found == _values.end() ? nullptr : std::get_if<int32_t>(&found->second);
  return number ? *number : missing;
}

bool Preferences::Has(std::string_view key) const { return _values.contains(key); }
void Preferences::SetText(std::string_view key, std::string_view value) {
  _values.insert_or_assign(std::string(key), std::string(value));
}
void Preferences::SetInt(std::string_view key, int32_t value) {
  _values.insert_or_assign(std::string(key), value);
}
void Preferences::Delete(std::string_view key) {
  if (const auto found = _values.find(key); found != _values.end()) {
    _values.erase(found);
  }
}

void Preferences::Save() {
  if (_file.empty()) {
    return;
  }
  // An empty map must still give an object: a plain json value would be saved as null, which Load
  // sets aside as damaged.
  nlohmann::json json = nlohmann::json::object();
  for (const auto& [key, value] : _values) {
    std::visit([&](const auto& held) { json[key] = held; }, value);
  }
  // What isn't UTF-8 is repaired rather than refused: one odd text must not cost the others.
  const std::string text = json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
  const std::string fault = WholeFile::Write(_file, text);
  if (!fault.empty() && !_isFailing) {
    Log::Error("The preferences can't be saved: " + fault);
  }
  // Set after the test above, so that a second failure in a row stays silent and a success lets
  // the next one be logged.
  _isFailing = !fault.empty();
}
