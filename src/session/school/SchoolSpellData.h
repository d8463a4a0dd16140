#pragma once

#include "data/spells/SpellData.h"
#include "engine/Shared.h"

class BackTime;
namespace protocol {
class ResourceSet;
class ShortSpellInfo;
}  // namespace protocol

namespace school {

/// A spell as a mage school has it: the level that its owner has reached, and what the next one brings and
/// takes. The clans' magic tower overrides what learning costs.
class SchoolSpellData : public SpellData {
 public:
  /// The record is held: when a level has been learnt, the school changes it in place. `balance` pays.
  SchoolSpellData(Shared<protocol::ShortSpellInfo> shortSpellInfo, const Dicts& dicts,
                  Ref<IBalanceSource> balance = {});
  ~SchoolSpellData() override;

  const Shared<protocol::ShortSpellInfo>& ShortSpellInfo() const { return _shortSpellInfo; }
  /// 0 before it has been learnt.
  uint32_t Level() const override;
  std::string IconAssetId() const;
  bool IsMaxLevel() const { return !SpellNextLevelDic; }

  // Countdowns: read in seconds, of which one that has begun counts as whole; set in milliseconds.

  uint32_t BackTime() const;
  void SetBackTime(uint32_t milliseconds);
  uint32_t ActionBacktime() const;
  void SetActionBacktime(uint32_t milliseconds);
  bool IsLearning() const { return BackTime() != 0; }

  // Of the next level; there is none at the highest.

  Row<protocol::dic::SpellLevelDic> SpellNextLevelDic;
  Skills SpellSkillsNext;
  std::vector<Ref<EffectData>> EffectsNextLevel;
  protocol::ResourceSet PriceOfUseNext() const;
  int64_t ManaPriceOfUseNext() const;
  /// Of learning it.
  virtual protocol::ResourceSet LearnPrice() const;
  /// What the static data's price is multiplied by.
  virtual double PriceCoef() const;

 protected:
  const Dicts& Dictionaries() const { return _dicts; }

 private:
  Dicts _dicts;
  Shared<protocol::ShortSpellInfo> _shortSpellInfo;
  Ref<::BackTime> _backTime;
  Ref<::BackTime> _actionBackTime;
};

}  // namespace school

using school::SchoolSpellData;
