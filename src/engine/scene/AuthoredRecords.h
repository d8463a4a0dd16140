#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/Authored.h"
#include "engine/UnderConstruction.h"

/// A list of records, each a plain struct with authored fields of its own:
///
///     struct Effect {
///       Authored<int> Id{"id"};
///       Authored<Picture> Icon{"icon"};
///     };
///     AuthoredRecords<Effect> _effects{"_effects"};
///
///     <Record field="_effects" id="3"><Picture field="icon" picture="flame"/></Record>
///
/// What stands inside a `Record` element takes its place in the tree as if the element weren't there.
template <class R>
class AuthoredRecords final : public detail::AuthoredBase {
 public:
  explicit AuthoredRecords(std::string_view name) : AuthoredBase(detail::FieldKind::RECORDS, name, true) {}

  size_t Count() const { return _entries.size(); }
  const R& operator[](size_t index) const { return _entries[index]->record; }
  /// The first record that meets the condition, or none.
  template <class F>
  const R* Find(F condition) const {
    for (const auto& entry : _entries) {
      if (condition(std::as_const(entry->record))) {
        return &entry->record;
      }
    }
    return nullptr;
  }

  AuthoredBase* AddRecord() override {
    _entries.push_back(std::make_unique<Entry>());
    return _entries.back()->collected.fields;
  }
  std::string Wanted() const override { return "a <Record> element"; }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap& map) override {
    _entries.clear();
    for (const auto& entry : static_cast<const AuthoredRecords&>(original)._entries) {
      AuthoredBase* target = AddRecord();
      for (auto* field = entry->collected.fields; field; field = field->Next(), target = target->Next()) {
        target->CopyFrom(*field, map);
      }
    }
  }

 private:
  struct Entry {
    Entry() { std::swap(collected, detail::UnderConstruction::Now()); }

    // The record's fields are collected as those of a component are.
    detail::UnderConstruction collected =
        std::exchange(detail::UnderConstruction::Now(), {reinterpret_cast<const char*>(&record), sizeof(R)});
    R record;
  };

  std::vector<std::unique_ptr<Entry>> _entries;
};
