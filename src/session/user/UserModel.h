#pragma once

#include <vector>

#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class BackTime;
class IDictProvider;
class LocalProps;
class UserCacheBasicInfo;
namespace protocol {
class ResourceSet;
}
namespace protocol::auth {
class BanInfo;
}
namespace protocol::balance {
class ProtoGetEnergyRegenStatusAns;
}
namespace protocol::consts {
enum Cults : int;
}
namespace protocol::craft {
class UserProfession;
}
namespace protocol::dic {
class UserLevelDic;
}

/// How energy comes back: a share of the maximum after each interval.
struct EnergyRegeneration {
  uint32_t IntervalMillis = 0;
  /// 0.05 is 5 %.
  double Share = 0;
};

/// When energy comes back, as of its latest change.
class EnergyRegenStatus final : public Object {
 public:
  /// `backtimer`: the milliseconds until the next step.
  EnergyRegenStatus(double energy, uint32_t maxEnergy, uint32_t backtimer, const EnergyRegeneration& rules);
  ~EnergyRegenStatus() override;

  uint32_t MaxEnergy() const { return _maxEnergy; }
  /// Until the next step; run out if there is none to come.
  const Ref<BackTime>& EnergyRecoveryBacktime() const { return _nextStep; }
  /// Until all energy is back.
  const Ref<BackTime>& FullEnergyRecoveryBacktime() const { return _full; }

 private:
  uint32_t _maxEnergy;
  Ref<BackTime> _nextStep;
  Ref<BackTime> _full;
};

/// What is known only of the player on this device; the rest stands in `User()`.
class UserModel final : public AbstractModel {
 public:
  UserModel(Ref<IDictProvider> dictionaries, Ref<UserCacheBasicInfo> userCache, Ref<LocalProps> localProps,
            const EnergyRegeneration& regeneration, Ref<UserData> user);
  ~UserModel() override;

  const Ref<IDictProvider>& Dictionaries() const { return _dictionaries; }
  const Ref<UserCacheBasicInfo>& UserCache() const { return _userCache; }
  const Ref<::LocalProps>& LocalProps() const { return _localProps; }

  const EnergyRegeneration& Regeneration() const { return _regeneration; }
  /// How much energy one step brings.
  double EnergyRecoveryStep() const;
  /// Never empty.
  const Ref<EnergyRegenStatus>& CurrentEnergyRegenStatus() const { return _energyRegenStatus; }
  void SetEnergyRegenStatus(Ref<EnergyRegenStatus> value) { _energyRegenStatus = std::move(value); }

  int32_t PremiumExpMinLevel() const;
  protocol::ResourceSet TreeLicencePrice() const;
  /// Empty on the highest level.
  Row<protocol::dic::UserLevelDic> NextUserLevelDic() const;
  /// Of all experience that the next level takes, up to 1.
  float ExperienceProgress() const;
  /// Those that the player may choose: a clan narrows them.
  std::vector<protocol::consts::Cults> AvailableCults() const;

  /// Empty without one.
  Shared<const protocol::craft::UserProfession> Profession;
  /// Empty if the player isn't banned.
  Shared<const protocol::auth::BanInfo> BanInfo;
  /// The clan that the player has asked to join, 0 if there is none.
  uint64_t RequestedClanId = 0;

 private:
  Ref<IDictProvider> _dictionaries;
  Ref<UserCacheBasicInfo> _userCache;
  Ref<::LocalProps> _localProps;
  EnergyRegeneration _regeneration;
  Ref<EnergyRegenStatus> _energyRegenStatus;
};

class UserEvents final : public AbstractMVCEvents {
 public:
  /// The server has told the player's experience, licences and accounts anew.
  Event<> UserInfoUpdateCompleteEvent;
  Event<> BuyTreeLicenceSuccessEvent;
  Event<> EnergyRegenStatusChangedEvent;
};
