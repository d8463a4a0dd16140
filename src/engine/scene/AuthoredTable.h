/*
 * Keeps pairs of key and value in a vector and looks them up by a linear search, so the first of
 * two equal keys wins. The general form holds weak targets and gains one entry with each
 * successful SetObject. The form for value types parses a whole attribute in SetText and replaces
 * all its entries at once. Both count as optional fields, so a key may have no entry and callers
 * of Find must expect null.
 */
#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/scene/Authored.h"

/// One value for each key, as a rule for each member of an enum:
///
///     AuthoredTable<State, Ref<Sprite>> _sprites{"_sprites"};   sprites="LOCKED:lock|OPEN:key"
///     AuthoredTable<State, Picture> _icons{"_icons"};           <Picture field="_icons.LOCKED"/>
///
/// `Find` gives a pointer to the first entry with the key, or none.
template <class K, class T>
class AuthoredTable final : public detail::AuthoredBase {
 public:
  explicit AuthoredTable(std::string_view name) : AuthoredBase(detail::FieldKind::OBJECT, name, true) {}

  T* Find(const K& key) const {
    for (const auto& [entryKey, target] : _entries) {
      if (entryKey == key) {
        // Null too if the entry's object is gone; a later entry with the same key isn't tried.
        return static_cast<T*>(target.Get());
      }
    }
    return nullptr;
  }

  bool SetObject(SceneObject& object, std::string_view text) override {
    auto key = detail::FromText<K>::Read(text);
    auto target = detail::Target::Find(detail::TargetClass<T>(), object);
    if (!key || !target) {
      return false;
    }
    _entries.emplace_back(std::move(*key), std::move(target));
    return true;
  }
  std::string Wanted() const override {
    return detail::WantedObject(detail::TargetClass<T>()) + " with a key (field=\"" + std::string(Name()) +
           ".KEY\"), which is " + detail::Wanted<K>() + ",";
  }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap& map) override {
    // The copied targets still point into the original, so each is then mapped to its counterpart
    // in the copy.
    _entries = static_cast<const AuthoredTable&>(original)._entries;
    for (auto& [key, target] : _entries) {
      target = target.In(map, detail::TargetClass<T>());
    }
  }

 private:
  std::vector<std::pair<K, detail::Target>> _entries;
};

template <class K, class T>
requires detail::AuthoredValue<T>
class AuthoredTable<K, T> final : public detail::AuthoredBase {
 public:
  explicit AuthoredTable(std::string_view name) : AuthoredBase(detail::FieldKind::VALUE, name, true) {}

  const T* Find(const K& key) const {
    for (const auto& [entryKey, value] : _entries) {
      if (entryKey == key) {
        return &value;
      }
    }
    return nullptr;
  }
  const std::vector<std::pair<K, T>>& Entries() const { return _entries; }

  bool SetText(std::string_view text) override {
    // Collected apart, so that a bad entry leaves the old table as it was. Empty text skips the
    // loop and clears the table.
    std::vector<std::pair<K, T>> entries;
    while (!text.empty()) {
      const std::string_view entry = text.substr(0, text.find('|'));
      // Only the first colon splits; further ones belong to the value.
      const size_t colon = entry.find(':');
      auto key = detail::FromText<K>::Read(entry.substr(0, colon));
      auto value = detail::FromText<T>::Read(colon == entry.npos ? entry : entry.substr(colon + 1));
      if (colon == entry.npos || !key || !value) {
        return false;
      }
      entries.emplace_back(std::move(*key), std::move(*value));
      // Drops the entry and its bar; the last entry may have none, hence the limit. "A:1|B:2"
      // loses 4 of its 7 characters, then the remaining 3.
      text.remove_prefix(std::min(entry.size() + 1, text.size()));
    }
    _entries = std::move(entries);
    return true;
  }
  std::string Wanted() const override {
    return "a table like \"KEY:value|KEY:value\", whose keys are " + detail::Wanted<K>() + ",";
  }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap&) override {
    _entries = static_cast<const AuthoredTable&>(original)._entries;
  }

 private:
  std::vector<std::pair<K, T>> _entries;
};
