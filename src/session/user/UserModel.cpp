/*
 * Works out what can be derived from the player's record and the static data: when energy returns,
 * prices, progress and the cults open to him. The model looks these up at each call instead of
 * storing them. EnergyRegenStatus is the exception, a snapshot that is replaced as a whole when
 * energy changes.
 */
#include "session/user/UserModel.h"

#include <algorithm>
#include <cmath>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/LocalProps.h"
#include "framework/MathUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"

using namespace protocol::consts;

EnergyRegenStatus::EnergyRegenStatus(double energy, uint32_t maxEnergy, uint32_t backtimer,
                                     const EnergyRegeneration& rules)
    : _maxEnergy(maxEnergy) {
  const double step = maxEnergy * rules.Share;
  double next = 0;
  double full = 0;
  // Nothing comes back if a step brings nothing.
  if (energy < maxEnergy && step > 0 && backtimer) {
    // With energy 50 of 100, a share of 0.05, an interval of 60000 and a backtimer of 20000, a
    // step brings 5. After the next one 45 are left, which is 9 more steps, so full is 20000 + 9 *
    // 60000 = 560000.
    next = backtimer;
    // The cap keeps the last step from overshooting: at 98 of 100 nothing is left, and full equals
    // next.
    const double left = maxEnergy - std::min(energy + step, double{static_cast<double>(maxEnergy)});
    // A part of a step still takes a whole interval, so 12 left at 5 a step counts as 3.
    full = next + std::ceil(left / step) * rules.IntervalMillis;
  }
  _nextStep = Make<BackTime>(static_cast<float>(next / 1000));
  _full = Make<BackTime>(static_cast<float>(full / 1000));
}

EnergyRegenStatus::~EnergyRegenStatus() = default;

// Starts with a status of zeros, so that there is one to read before the server has told any;
// EnergyRecoveryStep() is 0 until then.
UserModel::UserModel(Ref<IDictProvider> dictionaries, Ref<UserCacheBasicInfo> userCache,
                     Ref<::LocalProps> localProps, const EnergyRegeneration& regeneration, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _dictionaries(std::move(dictionaries)),
      _userCache(std::move(userCache)),
      _localProps(std::move(localProps)),
      _regeneration(regeneration),
      _energyRegenStatus(Make<EnergyRegenStatus>(0, 0, 0, regeneration)) {}

UserModel::~UserModel() = default;

double UserModel::EnergyRecoveryStep() const { return _regeneration.Share * _energyRegenStatus->MaxEnergy(); }

int32_t UserModel::PremiumExpMinLevel() const {
  return DictExt::GetIntParameter(_dictionaries->D(), "premium_exp_min_level");
}

protocol::ResourceSet UserModel::TreeLicencePrice() const {
  protocol::ResourceSet price;
  price.set_money_real(DictExt::GetDoubleParameter(_dictionaries->D(), "tree_license_price_real"));
  return price;
}

Row<protocol::dic::UserLevelDic> UserModel::NextUserLevelDic() const {
  return DictExt::GetUserLevelDic(_dictionaries->D(), User()->Level() + 1);
}

// With 300 of 1200 it gives 0.25. Without a next level, or with one that costs nothing, the bar is
// full.
float UserModel::ExperienceProgress() const {
  const auto next = NextUserLevelDic();
  return next && next->exp_to_achive() != 0
             ? MathUtils::SaferDivide(static_cast<float>(User()->Experience()),
                                      static_cast<float>(next->exp_to_achive()))
             : 1;
}

std::vector<Cults> UserModel::AvailableCults() const {
  static const std::vector<Cults> right = {VALOUR, JOY, LOVE};
  static const std::vector<Cults> left = {HATE, FEAR, SUFFERING};
  const auto clan = User()->ClanData;
  if (!clan) {
    return {VALOUR, JOY, LOVE, HATE, FEAR, SUFFERING};
  }
  // The first flag stands for a clan of all cults of its side.
  const auto& info = *clan->ClanInfo();
  // Relies on the order of the enum: the cults of the right side must not come after LOVE, those
  // of the left must.
  if (info.flags() & 1) {
    return info.cult_id() > LOVE ? left : right;
  }
  return {static_cast<Cults>(info.cult_id())};
}
