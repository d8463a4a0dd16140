/*
 * Puts together the lists of rows that a view shows: a provider holds its users, and AddGroup
 * joins groups into one list.
 */
#include "data/info/InformationProvider.h"

#include "data/player/UserData.h"

AbstractInformationProvider::AbstractInformationProvider(Ref<UserData> loggedUser)
    : _loggedUser(std::move(loggedUser)) {}
AbstractInformationProvider::~AbstractInformationProvider() = default;

void AbstractInformationProvider::AddGroup(InformationRows& rows, const std::optional<std::string>& title,
                                           const InformationRows& group) const {
  if (title && !group.empty()) {
    rows.push_back(Make<CommonRow>(*title));
  }
  Add(rows, group);
  // "Skills" with two rows adds four entries: the title, both rows and an empty Ref, which is the
  // separator.
  if (title && !group.empty() && HasSeparators) {
    rows.emplace_back();
  }
}

AbstractUserInformationProvider::AbstractUserInformationProvider(Ref<UserData> user, Ref<UserData> loggedUser)
    : AbstractInformationProvider(std::move(loggedUser)), _user(std::move(user)) {}
AbstractUserInformationProvider::~AbstractUserInformationProvider() = default;
