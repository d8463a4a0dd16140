#pragma once

#include <optional>
#include <string>

#include "data/skills/Skills.h"
#include "data/tables/DictWrappers.h"

class BackTime;
class CollectionData;
class MonsterData;
class RequirementsInfoProvider;
class UserData;
namespace aprs {
class AprData;
}
namespace protocol::dic {
class MedalRanks;
class UserSkillDic;
}  // namespace protocol::dic

// What the richer tooltips show. Whoever offers one fills it in.

struct AprToolTipVO {
  Ref<aprs::AprData> AprData;
  Ref<::RequirementsInfoProvider> RequirementsInfoProvider;
};

struct AprMarkerToolTipVO {
  Row<protocol::dic::MedalDic> Medal;
  std::string Title;
};

struct MedalToolTipVO {
  Ref<MedalDicWrapper> MedalDic;
  Row<protocol::dic::MedalRanks> MedalRankDic;
  Ref<::RequirementsInfoProvider> RequirementsInfoProvider;
  Ref<BackTime> Lifetime;
};

struct CollectionToolTipVO {
  Ref<CollectionData> Collection;
  Ref<UserData> User;
  uint32_t Rank = 0;
};

struct SkillToolTipInUserInfoVO {
  Row<protocol::dic::UserSkillDic> SkillDic;
  Ref<UserData> User;
  std::optional<::SkillData> SkillData;
};

/// What is told of a monster.
class AbstractMonsterToolTipVO : public Object {
 public:
  AbstractMonsterToolTipVO(Ref<MonsterData> monster, Ref<UserData> loggedUser);
  ~AbstractMonsterToolTipVO() override;

  virtual uint32_t GetLevel() const;
  virtual std::string GetTitle() const;
  virtual std::string GetDescription() const;
  virtual std::string GetDifficultyLocaleKey() const;

 protected:
  const Ref<MonsterData>& Monster() const { return _monster; }

 private:
  Ref<MonsterData> _monster;
  Ref<UserData> _loggedUser;
};

/// On its isle the first of a horde speaks for all of it.
class IslandMonsterToolTipVO final : public AbstractMonsterToolTipVO {
 public:
  using AbstractMonsterToolTipVO::AbstractMonsterToolTipVO;
  std::string GetTitle() const override;
  std::string GetDescription() const override;
};

/// A boss is a kind of his own, whoever asks.
class IslandBossMonsterToolTipVO final : public AbstractMonsterToolTipVO {
 public:
  using AbstractMonsterToolTipVO::AbstractMonsterToolTipVO;
  std::string GetDifficultyLocaleKey() const override { return "BOSS"; }
};
