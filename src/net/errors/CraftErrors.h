#pragma once

#include "engine/Callback.h"
#include "engine/Shared.h"
#include "net/errors/ExpectedErrorsHandler.h"

class UserData;
namespace protocol::dic {
class RequirementDic;
}
namespace protocol::services {
class ProtoChangeAprAns;
}

// Refusals about what a player must be or have: crafting, learning, building, a new look or nick.

/// The player doesn't meet the requirements: shows what is missing.
class ExpectedRequirementsErrors : public ExpectedDefaultError {
 public:
  /// The requirement may be none.
  ExpectedRequirementsErrors(Ref<UserData> user, Shared<const protocol::dic::RequirementDic> requirement)
      : _user(std::move(user)), _requirement(std::move(requirement)) {}
  bool Handle(int32_t errorCode) const override;

 protected:
  void Show() const;

  const Ref<UserData> _user;
  const Shared<const protocol::dic::RequirementDic> _requirement;
};

/// The same for the one whom the action is aimed at.
class ExpectedTargetRequirementsErrors final : public ExpectedRequirementsErrors {
 public:
  using ExpectedRequirementsErrors::ExpectedRequirementsErrors;
  bool Handle(int32_t errorCode) const override;
};

/// Learning spells.
class ExpectedSchoolErrors final : public ExpectedRequirementsErrors {
 public:
  using ExpectedRequirementsErrors::ExpectedRequirementsErrors;
  bool Handle(int32_t errorCode) const override;
};

/// Taking items apart. The player may have to make room first.
class ExpectedCraftErrors final : public TabledErrors {
 public:
  /// The callback sends the same request again.
  explicit ExpectedCraftErrors(Callback<void()> repeat);
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _repeat;
};

class ExpectedStartCraftErrors final : public TabledErrors {
 public:
  ExpectedStartCraftErrors();
};

class ExpectedOpenCraftSlotErrors final : public TabledErrors {
 public:
  ExpectedOpenCraftSlotErrors();
};

class ExpectedChangeAprErrors final : public TabledErrors {
 public:
  explicit ExpectedChangeAprErrors(Shared<const protocol::services::ProtoChangeAprAns> answer);
  bool Handle(int32_t errorCode) const override;

 private:
  const Shared<const protocol::services::ProtoChangeAprAns> _answer;
};

class ExpectedChangeNickErrors final : public ExpectedDefaultError {
 public:
  /// The callback asks the server for free nicks like the one that was refused.
  explicit ExpectedChangeNickErrors(Callback<void()> suggestNickVariants)
      : _suggestNickVariants(std::move(suggestNickVariants)) {}
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _suggestNickVariants;
};
