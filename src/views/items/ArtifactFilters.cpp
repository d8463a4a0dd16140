#include "views/items/ArtifactFilters.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "engine/text/CultureInfo.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "ui/filters/FiltersView.h"

namespace {

bool Keeps(const FilterInfo& filter, const ArtifactData& artifact) {
  using enum FilterInfo::FilterType;
  if (!filter.Enabled) {
    return true;
  }
  if (filter.Type == Skill) {
    const auto& skills = artifact.ArtifactInfo()->skills().user_skills();
    return std::ranges::any_of(std::get<std::vector<int>>(filter.Data),
                               [&](int index) { return ValueAt(skills, index) != 0; });
  }
  if (filter.Type == Title) {
    const std::string wanted = CultureInfo::Current().ToLower(std::get<std::string>(filter.Data));
    return artifact.TitleToLower().find(wanted) != std::string::npos;
  }
  const int32_t level = artifact.MinLevel();
  return level < 0 || artifact.LoggedUser->Level() >= static_cast<uint32_t>(level);
}

}  // namespace

void ArtifactFilters::Follow(const FiltersView& panel) {
  _filters.clear();
  for (const FilterType type : _types) {
    _filters.push_back(panel.FiltersInfoDictionary().at(type));
  }
}

bool ArtifactFilters::IsAnyEnabled() const {
  return std::ranges::any_of(_filters, [](const auto& filter) { return filter->Enabled; });
}

bool ArtifactFilters::Keep(const ArtifactData& artifact) const {
  return std::ranges::all_of(_filters, [&](const auto& filter) { return Keeps(*filter, artifact); });
}
