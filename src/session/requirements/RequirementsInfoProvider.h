#pragma once

#include <google/protobuf/repeated_field.h>

#include <optional>

#include "data/info/InformationProvider.h"

namespace protocol {
class RestrictionInfo;
class RewardInfo;
}  // namespace protocol

/// A price as a row of its own.
class CostRequirementsInfoProvider final : public AbstractInformationProvider {
 public:
  CostRequirementsInfoProvider(Ref<IBalanceSource> balanceSource, Ref<UserData> loggedUser,
                               const protocol::ResourceSet& cost);
  ~CostRequirementsInfoProvider() override;

  InformationRows GetRows() const override;

  /// "" for the usual one, none for no title.
  std::optional<std::string> CostTitle = "";

 private:
  Ref<IBalanceSource> _balanceSource;
  Shared<const protocol::ResourceSet> _cost;
};

/// What a requirement asks of a player, with what whoever plays has of it.
class RequirementsInfoProvider : public AbstractUserInformationProvider {
 public:
  using Restrictions = google::protobuf::RepeatedPtrField<protocol::RestrictionInfo>;
  using Materials = google::protobuf::RepeatedPtrField<protocol::RewardInfo>;

  /// For the requirements of whom an item is used on.
  static constexpr const char* TARGET_RESTRICTIONS = "REQUIREMENTS/TARGET_RESTRICTIONS";

  RequirementsInfoProvider(Ref<UserData> user, Ref<UserData> loggedUser, Restrictions restrictions,
                           Materials materials = {}, Ref<CostRequirementsInfoProvider> costProvider = {});
  ~RequirementsInfoProvider() override;

  InformationRows GetRows() const override;

  // "" for the usual one, none for no title.

  std::optional<std::string> RestrictionsTitle = "";
  std::optional<std::string> MaterialsTitle = "";

 private:
  InformationRows GetRestrictionRows() const;
  InformationRows GetMaterialRows() const;
  void AddItem(uint32_t artikulId, uint32_t needed, InformationRows& rows) const;
  void AddMedal(uint32_t medalId, InformationRows& rows) const;

  Restrictions _restrictions;
  Materials _materials;
  Ref<CostRequirementsInfoProvider> _costProvider;
};

/// The same under a title for all of it.
class RequirementsInfoProviderWhitCommonTitle final : public RequirementsInfoProvider {
 public:
  using RequirementsInfoProvider::RequirementsInfoProvider;

  InformationRows GetRows() const override;

  std::string Title = "CUSTOM_ADM_TEXT";
};
