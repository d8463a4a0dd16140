/*
 * Decides which items pass the player's filters. `Follow` takes shared records from the panel, so
 * later changes in them count without another call. An item must pass every enabled filter; before
 * `Follow` there are none, and everything passes.
 */
#include "views/items/ArtifactFilters.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "engine/text/CultureInfo.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "ui/filters/FiltersView.h"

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

bool ArtifactFilters::Keeps(const FilterInfo& filter, const ArtifactData& artifact) const {
  using enum FilterInfo::FilterType;
  if (!filter.Enabled) {
    return true;
  }
  if (filter.Type == Skill) {
    const auto& skills = artifact.ArtifactInfo()->skills().user_skills();
    // One of the chosen skills is enough: with 3 and 7 chosen, an item having only 7 passes. An
    // enabled filter with no skill chosen keeps nothing.
    return std::ranges::any_of(std::get<std::vector<int>>(filter.Data),
                               [&](int index) { return ValueAt(skills, index) != 0; });
  }
  if (filter.Type == Title) {
    return HasInTitle(std::get<std::string>(filter.Data), artifact);
  }
  const int32_t level = artifact.MinLevel();
  // A negative level means no demand and is tested first, as the cast would turn -1 into a huge
  // number. Level 10 may wear an item from level 10, not from 11.
  return level < 0 || artifact.LoggedUser->Level() >= static_cast<uint32_t>(level);
}

bool ArtifactFilters::HasInTitle(const std::string& text, const ArtifactData& artifact) const {
  if (text != _text) {
    _text = text;
    _kindsWithText.clear();
  }
  // The false is only a placeholder: a new kind gets its real answer below, a known kind skips the
  // search. This relies on items of one `ArtikulId` sharing their title.
  const auto [kind, isNew] = _kindsWithText.emplace(artifact.ArtikulId(), false);
  if (isNew) {
    const std::string wanted = CultureInfo::Current().ToLower(text);
    kind->second = artifact.TitleToLower().find(wanted) != std::string::npos;
  }
  return kind->second;
}
