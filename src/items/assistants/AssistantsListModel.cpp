/*
 * Makes the assistants from the static rows and finds them by assistant or account id. The
 * factories come from outside, so the list itself doesn't depend on a concrete kind.
 */
#include "items/assistants/AssistantsListModel.h"

#include <algorithm>

#include "protocol/Dic.pb.h"

using protocol::dic::AssistantsDic;

namespace {

// Takes the getter as a member pointer, so that both lookups share one search. It reads the row of
// every assistant it passes, so Dic must be set by then.
Ref<BaseAssistant> Find(const std::vector<Ref<BaseAssistant>>& assistants,
                        uint32_t (AssistantsDic::*field)() const, uint32_t value) {
  const auto found = std::ranges::find_if(
      assistants, [&](const auto& assistant) { return ((*assistant->Dic).*field)() == value; });
  return found == assistants.end() ? Ref<BaseAssistant>() : *found;
}

}  // namespace

AssistantsListModel::AssistantsListModel(const Kinds& availAssistants, const Dicts& dicts, Ref<UserData> user)
    : AbstractModel(std::move(user)) {
  for (const AssistantsDic& row : dicts->assistants()) {
    const auto kind = availAssistants.find(row.assistant_id());
    // Rows of an unknown kind are left out, and of two rows with the same id the first wins.
    if (kind != availAssistants.end() && !TryGetAssistant(row.assistant_id())) {
      _assistants.push_back(kind->second());
      // Set at once, because the check for the next row already reads it.
      _assistants.back()->Dic = PartOf(dicts, row);
    }
  }
}
AssistantsListModel::~AssistantsListModel() = default;

Ref<BaseAssistant> AssistantsListModel::TryGetAssistant(uint32_t id) const {
  return Find(_assistants, &AssistantsDic::assistant_id, id);
}
Ref<BaseAssistant> AssistantsListModel::TryGetAssistantByAccount(uint32_t accountId) const {
  return Find(_assistants, &AssistantsDic::account_id, accountId);
}
