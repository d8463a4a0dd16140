#pragma once

#include <functional>
#include <map>
#include <vector>

#include "items/assistants/BaseAssistant.h"

/// One assistant for each row of the static data, as far as its kind is known.
class AssistantsListModel final : public AbstractModel {
 public:
  using Kinds = std::map<uint32_t, std::function<Ref<BaseAssistant>()>>;

  AssistantsListModel(const Kinds& availAssistants, const Dicts& dicts, Ref<UserData> user);
  ~AssistantsListModel() override;

  const std::vector<Ref<BaseAssistant>>& Assistants() const { return _assistants; }
  /// None if there is no such assistant.
  Ref<BaseAssistant> TryGetAssistant(uint32_t id) const;
  Ref<BaseAssistant> TryGetAssistantByAccount(uint32_t accountId) const;

 private:
  std::vector<Ref<BaseAssistant>> _assistants;
};
