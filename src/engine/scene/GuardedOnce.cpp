/*
 * Logs a component's fault unless the same text has been logged for it before.
 */
#include "engine/scene/GuardedOnce.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Log.h"

void detail::TellOnce(const Component& component, const std::exception_ptr& fault) {
  struct Told {
    Weak<const Component> component;
    std::string fault;
  };
  static std::vector<Told> all;
  // Entries of components that are gone are dropped, so the list doesn't grow with them.
  std::erase_if(all, [](const Told& told) { return !told.component; });
  const std::string text = Log::Describe(fault);
  if (std::none_of(all.begin(), all.end(), [&](const Told& told) {
        return told.component.Get() == &component && told.fault == text;
      })) {
    all.push_back({&component, text});
    Log::Exception(fault);
  }
}
