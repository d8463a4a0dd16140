#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "data/skills/ModifierData.h"
#include "engine/Geometry.h"

class ArtikulData;
class BackTime;
class IBalanceSource;
class UserData;
namespace protocol {
class ResourceSet;
namespace dic {
class ClanLeagueDic;
class MedalDic;
class SpellDic;
}  // namespace dic
}  // namespace protocol

/// A view has a template for each.
enum class InformationRowTypes { TITLE, VALUE_ROW, BACKTIME_ROW, DESCRIPTION_ROW, MODIFIER, COLLECTION_ROW };

/// A row of what tooltips, information boxes and lists of requirements tell, one below the other. This one is
/// a title; the others add to it.
class CommonRow : public Object {
 public:
  explicit CommonRow(std::string title, InformationRowTypes type = InformationRowTypes::TITLE)
      : Title(std::move(title)), Type(type) {}

  std::string Title;
  const InformationRowTypes Type;
};

/// An empty entry is a separator.
using InformationRows = std::vector<Ref<CommonRow>>;

/// A label with its value: a text, or a price.
class ValueRow : public CommonRow {
 public:
  explicit ValueRow(std::string title = {}, std::string value = {});
  ~ValueRow() override;

  /// Whether the condition is met that the row tells; none if it tells none.
  std::optional<bool> IsValid;
  std::string IconAssetId;
  std::string Value;
  Color ValueColor = WHITE;
  Shared<const protocol::ResourceSet> Price;
  int64_t ManaPrice = 0;
  Ref<UserData> User;
  /// What the price is compared with.
  Ref<IBalanceSource> BalanceSource;
};

class BackTimeRow final : public CommonRow {
 public:
  BackTimeRow(std::string title, Ref<::BackTime> backTime, float minThreshold);
  ~BackTimeRow() override;

  Ref<::BackTime> BackTime;
  /// With so many seconds left, or fewer, it warns.
  float MinThreshold;
};

class DescriptionRow final : public CommonRow {
 public:
  explicit DescriptionRow(std::string title, ::Color color = WHITE)
      : CommonRow(std::move(title), InformationRowTypes::DESCRIPTION_ROW), Color(color) {}

  ::Color Color;
};

/// A change of skills, under the name of what it comes from.
class ModifierRow final : public CommonRow {
 public:
  /// What isn't its source is left out.
  static Ref<ModifierRow> Create(ModifierData mod, Row<protocol::dic::SpellDic> spellDic,
                                 Ref<ArtikulData> artikul = {}, Row<protocol::dic::MedalDic> medalDic = {},
                                 Row<protocol::dic::ClanLeagueDic> clanLeagueDic = {});
  ModifierRow(std::string title, ModifierData mod);
  ~ModifierRow() override;

  ModifierData Modifier;
  Row<protocol::dic::SpellDic> SpellDic;
  Ref<ArtikulData> Artikul;
  Row<protocol::dic::MedalDic> MedalDic;
  Row<protocol::dic::ClanLeagueDic> ClanLeagueDic;
};

class CollectionRow final : public CommonRow {
 public:
  /// Ids of collections with their ranks.
  using Ranks = std::vector<std::pair<uint32_t, uint32_t>>;

  CollectionRow(Ranks collectionsWithRank, Ref<UserData> user);
  ~CollectionRow() override;

  Ranks CollectionsWithRank;
  Ref<UserData> User;
};
