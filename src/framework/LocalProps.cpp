/*
 * Keeps a list of small texts in memory and moves it as one JSON array to and from a single text
 * in `Preferences`. `Load` fills the list, the getters and setters work on it through `Find`, and
 * `Commit` writes it back whole and saves. Numbers are kept as texts too, so the overloads for
 * `int64_t` only convert around the same entries.
 */
#include "framework/LocalProps.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/text/ParseNumber.h"
#include "framework/Debug.h"

// These keys are the stored format: under a changed key, values saved earlier would no longer be
// found.
void LocalProps::Data::Fields(JsonFields& json) {
  json("Scope", Scope);
  json("Name", Name);
  json("Version", Version);
  json("Value", Value);
}

Ref<LocalProps> LocalProps::Load() {
  const std::string text = Preferences::Get().GetText(_storageName);
  // Without exceptions, a broken text gives a discarded value, which is no array either and ends
  // in the branch below.
  const auto entries = nlohmann::json::parse(text, nullptr, false);
  if (!entries.is_array()) {
    if (!text.empty()) {
      Debug::LogWarning("The local properties \"{0}\" can't be read", _storageName);
    }
    return this;
  }
  for (const auto& entry : entries) {
    Data data;
    // Each entry is decoded on its own, so that a damaged one doesn't cost the others.
    if (entry.is_object() && FromJson(entry.dump(), data)) {
      // Goes behind what is there already. `Find` takes the first match, so an entry set before
      // loading hides the stored one.
      _data.push_back(std::move(data));
    } else {
      Debug::LogWarning("A local property of \"{0}\" can't be read", _storageName);
    }
  }
  return this;
}

Ref<LocalProps> LocalProps::Commit() {
  Preferences::Get().SetText(_storageName, ToString());
  Preferences::Get().Save();
  return this;
}

std::string LocalProps::ToString() const { return ToJson(_data); }

// The pointer leads into `_data` and holds only until an entry is added or removed. With the
// default version "1.0", an empty `version` finds the entry saved as "1.0".
const LocalProps::Data* LocalProps::Find(std::string_view scope, std::string_view name,
                                         std::string_view version) const {
  const auto data = std::ranges::find_if(_data, [&](const Data& entry) {
    return entry.Scope == scope && entry.Name == name &&
           entry.Version == (version.empty() ? _defaultVersion : version);
  });
  return data == _data.end() ? nullptr : &*data;
}

bool LocalProps::TryGetProp(std::string_view scope, std::string_view name, std::string& value,
                            std::string_view version) const {
  const Data* data = Find(scope, name, version);
  value = data ? data->Value : std::string();
  return data;
}

bool LocalProps::TryGetProp(std::string_view scope, std::string_view name, int64_t& value,
                            std::string_view version) const {
  value = 0;
  const Data* data = Find(scope, name, version);
  if (!data) {
    return false;
  }
  const auto number = ParseNumber<int64_t>(data->Value);
  if (!number) {
    Debug::LogWarning("The local property {0} of \"{1}\" is no number", name, _storageName);
    return false;
  }
  value = *number;
  return true;
}

Ref<LocalProps> LocalProps::SetProp(std::string_view scope, std::string_view name, std::string_view value,
                                    std::string_view version) {
  if (const Data* data = Find(scope, name, version)) {
    _data[static_cast<size_t>(data - _data.data())].Value = value;
  } else {
    _data.push_back({std::string(scope), std::string(name),
                     std::string(version.empty() ? _defaultVersion : version), std::string(value)});
  }
  return this;
}

Ref<LocalProps> LocalProps::SetProp(std::string_view scope, std::string_view name, int64_t value,
                                    std::string_view version) {
  return SetProp(scope, name, std::to_string(value), version);
}

void LocalProps::GetOrCreate(std::string_view scope, std::string_view name, std::string& value,
                             std::string_view version) {
  // `TryGetProp` has already emptied `value` by then, so what the caller passed in is no default.
  if (!TryGetProp(scope, name, value, version)) {
    SetProp(scope, name, value, version);
  }
}

void LocalProps::GetOrCreate(std::string_view scope, std::string_view name, int64_t& value,
                             std::string_view version) {
  // A text such as "abc" counts as missing here and is overwritten with "0".
  if (!TryGetProp(scope, name, value, version)) {
    SetProp(scope, name, value, version);
  }
}

Ref<LocalProps> LocalProps::Remove(std::string_view scope, std::string_view name, std::string_view version) {
  if (const Data* data = Find(scope, name, version)) {
    _data.erase(_data.begin() + (data - _data.data()));
  }
  return this;
}

Ref<LocalProps> LocalProps::Reset() {
  _data.clear();
  return this;
}
