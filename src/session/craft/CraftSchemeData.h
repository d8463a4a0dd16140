#pragma once

#include "data/tables/Row.h"
#include "engine/Object.h"

class ArtikulData;
class IDictProvider;
namespace protocol::craft {
class UserScheme;
}
namespace protocol::dic {
class CraftSchemeDic;
class RequirementDic;
}  // namespace protocol::dic

/// A recipe that the player owns, as often as its record says.
class CraftSchemeData final : public Object {
 public:
  /// What the static data tells of a recipe.
  class CraftSchemeInfo final : public Object {
   public:
    CraftSchemeInfo(const IDictProvider& provider, uint32_t schemeId);
    ~CraftSchemeInfo() override;

    /// Empty for an unknown recipe, as is all else then.
    const Row<protocol::dic::CraftSchemeDic> Dic;
    /// What it takes; may be empty.
    Row<protocol::dic::RequirementDic> Requirements;
    /// What it makes.
    Ref<ArtikulData> Artikul;
    /// How many at once; 0 if the recipe doesn't say.
    uint32_t Quantity = 0;
  };

  CraftSchemeData(Shared<const protocol::craft::UserScheme> scheme, Ref<CraftSchemeInfo> info);
  ~CraftSchemeData() override;

  uint32_t SchemeId() const;
  /// For a search, in the player's language.
  std::string TitleToLower() const;

  const Shared<const protocol::craft::UserScheme> Scheme;
  const Ref<CraftSchemeInfo> Info;
};
