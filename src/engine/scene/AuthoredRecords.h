#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/Authored.h"
#include "engine/UnderConstruction.h"

namespace detail {

/// A record with the fields that announced themselves when it was made, as those of a component do.
template <class R>
struct RecordEntry {
  RecordEntry() { std::swap(collected, UnderConstruction::Now()); }

  void CopyFrom(const RecordEntry& original, const CopyMap& map) {
    AuthoredBase* target = collected.fields;
    for (auto* field = original.collected.fields; field; field = field->Next(), target = target->Next()) {
      target->CopyFrom(*field, map);
    }
  }

  UnderConstruction collected =
      std::exchange(UnderConstruction::Now(), {reinterpret_cast<const char*>(&record), sizeof(R)});
  R record;
};

}  // namespace detail

/// A plain struct with authored fields of its own, as one field of a component. Inside the element, fields
/// bind to the record first; its children take their place in the tree as if it weren't there:
///
///     struct IconLabel {
///       Authored<Picture> Icon{"icon"};
///       Authored<Text> Label{"label"};
///     };
///     AuthoredRecord<IconLabel> _attack{"_attack"};
///
///     <Record field="_attack"><Picture field="icon"/><Text field="label"/></Record>
template <class R>
class AuthoredRecord final : public detail::AuthoredBase {
 public:
  explicit AuthoredRecord(std::string_view name, Field field = Field::REQUIRED)
      : AuthoredBase(detail::FieldKind::RECORDS, name, field == Field::MAY_MISS) {}

  const R& operator*() const { return _entry.record; }
  const R* operator->() const { return &_entry.record; }
  R* operator->() { return &_entry.record; }

  AuthoredBase* AddRecord() override {
    MarkSet();
    return _entry.collected.fields;
  }
  std::string Wanted() const override { return "a <Record> element"; }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap& map) override {
    _entry.CopyFrom(static_cast<const AuthoredRecord&>(original)._entry, map);
    CopyMark(original);
  }

 private:
  detail::RecordEntry<R> _entry;
};

/// Any number of records, in the order of their elements:
///
///     AuthoredRecords<Effect> _effects{"_effects"};
///
///     <Record field="_effects" id="3"><Picture field="icon" picture="flame"/></Record>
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
    _entries.push_back(std::make_unique<detail::RecordEntry<R>>());
    return _entries.back()->collected.fields;
  }
  std::string Wanted() const override { return "a <Record> element"; }
  void CopyFrom(const AuthoredBase& original, const detail::CopyMap& map) override {
    _entries.clear();
    for (const auto& entry : static_cast<const AuthoredRecords&>(original)._entries) {
      AddRecord();
      _entries.back()->CopyFrom(*entry, map);
    }
  }

 private:
  std::vector<std::unique_ptr<detail::RecordEntry<R>>> _entries;
};
