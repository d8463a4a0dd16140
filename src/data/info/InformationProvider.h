#pragma once

#include "data/info/InformationRows.h"

/// Prepares the rows that tell of an item, a requirement or a price. A view asks again each time it shows
/// them.
///
///     InformationRows ItemInfoProvider::GetRows() const {
///       InformationRows rows;
///       AddGroup(rows, "Skills", MakeSkillRows());
///       return rows;
///     }
class AbstractInformationProvider : public Object {
 public:
  explicit AbstractInformationProvider(Ref<UserData> loggedUser);
  ~AbstractInformationProvider() override;

  virtual InformationRows GetRows() const = 0;

  /// Who plays on this device.
  const Ref<UserData>& LoggedUser() const { return _loggedUser; }

  /// Behind each group with a title comes a separator. Small boxes go without.
  bool HasSeparators = true;

 protected:
  /// Nothing if the group has no rows. Without a title it gets no separator either.
  void AddGroup(InformationRows& rows, const std::optional<std::string>& title,
                const InformationRows& group) const;
  static void Add(InformationRows& rows, const InformationRows& others) {
    rows.insert(rows.end(), others.begin(), others.end());
  }

 private:
  Ref<UserData> _loggedUser;
};

/// Tells of what belongs to a player, who may be another one.
class AbstractUserInformationProvider : public AbstractInformationProvider {
 public:
  AbstractUserInformationProvider(Ref<UserData> user, Ref<UserData> loggedUser);
  ~AbstractUserInformationProvider() override;

  const Ref<UserData>& User() const { return _user; }

 private:
  Ref<UserData> _user;
};
