#pragma once

#include <memory>
#include <string>

#include "data/tables/DictWrappers.h"
#include "practice/server/ReadText.h"
#include "protocol/Dic.pb.h"

/// Static data of a few rows, in text form:
/// `const auto dicts = Make<GivenDicts>("artikuls { artikul_id: 5 title: \"Sword\" }");`
class GivenDicts final : public Object, public IDictProvider {
 public:
  explicit GivenDicts(const std::string& rows) : _dicts(Read(rows)) {}

  static Dicts Read(const std::string& rows) {
    const auto tables = std::make_shared<protocol::dic::Dictionaries>();
    practice::ReadText(rows, "the test's rows", *tables);
    return tables;
  }

  const Dicts& D() const override { return _dicts; }
  const Ref<DictWrappersStorage>& WrappersStorage() const override { return _wrappers; }

  /// A newer file.
  void Change(const std::string& rows) {
    _dicts = Read(rows);
    ChangedEvent();
  }

 private:
  Dicts _dicts;
  Ref<DictWrappersStorage> _wrappers = Make<DictWrappersStorage>(*this);
};
