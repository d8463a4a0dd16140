/*
 * Declares the pair of requests for notification groups; there are no events, so changes are
 * learned from answers alone.
 */
#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol::notifier {
class GetGroupsCmd_Ans;
class GroupSettings;
}  // namespace protocol::notifier

/// Which groups of notifications the player wants.
class NotifierService final : public AbstractService {
 public:
  NotifierService();

  Ref<AnswerToken<protocol::notifier::GetGroupsCmd_Ans>> GetGroups();
  // Answered like `GetGroups`, so the same code can read the groups after an update.
  Ref<AnswerToken<protocol::notifier::GetGroupsCmd_Ans>> UpdateGroups(
      const std::vector<Shared<protocol::notifier::GroupSettings>>& groupSettings);
};
