#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/tables/DictWrappers.h"

class BackTime;
class UserData;
namespace protocol::dic {
class SaleMarkersDic;
}
namespace protocol::main {
class MedalInfo;
}

namespace aprs {

class AprData;
class AprDicGroup;

/// Something that stands for a look in a shop, so that it may have a discount.
class IAprDataDiscountProvider {
 public:
  virtual bool HasDiscount() const = 0;
  virtual Ref<AprData> GetAprData() = 0;

 protected:
  ~IAprDataDiscountProvider() = default;
};

/// A look as a player has it: which of its medals are his, and how he appears with the highest. Without any
/// it is the look that he would get first.
class AprData final : public Object, public IAprDataDiscountProvider {
 public:
  using MedalInfo = Shared<const protocol::main::MedalInfo>;

  static Ref<AprData> Create(Ref<AprDicGroup> aprDicGroup, Ref<UserData> user, Ref<UserData> loggedUser,
                             const IDictProvider& dictionaries);
  AprData(Ref<AprDicGroup> aprDicGroup, Ref<UserData> user, Ref<UserData> loggedUser);
  ~AprData() override;

  const Ref<aprs::AprDicGroup>& AprDicGroup() const { return _aprDicGroup; }
  /// Whose look it is; the one who plays, for the own looks.
  const Ref<UserData>& User() const { return _user; }
  const Ref<UserData>& LoggedUser() const { return _loggedUser; }
  bool IsOwn() const { return _user == _loggedUser; }

  /// The player's medals, by their ranks.
  const std::map<uint32_t, MedalInfo>& MedalInfos() const { return _medalInfos; }
  bool IsAprAchieved() const { return !_medalInfos.empty(); }
  const Ref<MedalDicWrapper>& CurrentMedal() const { return _currentMedal; }
  /// None if no picture suits the player.
  const Ref<AprDicWrapper>& CurrentApr() const { return _currentApr; }
  /// Until the last medal ends; none if it stays.
  const Ref<BackTime>& Backtime() const { return _backtime; }
  /// How large the discount is in a shop's words; may be none.
  const Row<protocol::dic::SaleMarkersDic>& SaleMarkersDic() const { return _saleMarkersDic; }
  std::string Title() const;
  /// In lower case, to be searched.
  const std::string& FilterTitle() const;

  bool HasDiscount() const override;
  Ref<AprData> GetAprData() override { return this; }
  /// With these medals of the player.
  bool IsAvailToBuy(const std::vector<Shared<protocol::main::MedalInfo>>& medals) const;

  void AddMedalInfo(MedalInfo medalInfo, const IDictProvider& dictionaries);
  void RemoveMedalById(uint32_t medalId, const IDictProvider& dictionaries);
  /// The player has another cult or gender.
  void ValidateState(const IDictProvider& dictionaries);
  void InvalidateSaleMarkerInfo(const IDictProvider& dictionaries);

  /// How the medal lets this player appear; none if it doesn't change that, or nothing suits.
  static Ref<AprDicWrapper> GetAppropriateApr(uint32_t medalId, const UserData& user,
                                              const IDictProvider& dictionaries);
  static Ref<AprDicWrapper> GetAppropriateApr(const protocol::dic::MedalDic& medal, const UserData& user,
                                              const IDictProvider& dictionaries);
  static bool IsAppropriateApr(const protocol::dic::AprDic& apr, const UserData& user);

  /// The medal before and the new one.
  Event<const Ref<MedalDicWrapper>&, const Ref<MedalDicWrapper>&> CurrentMedalChangedEvent;

 private:
  const Ref<aprs::AprDicGroup> _aprDicGroup;
  const Ref<UserData> _user;
  const Ref<UserData> _loggedUser;
  std::map<uint32_t, MedalInfo> _medalInfos;
  Ref<MedalDicWrapper> _currentMedal;
  Ref<AprDicWrapper> _currentApr;
  Ref<BackTime> _backtime;
  Row<protocol::dic::SaleMarkersDic> _saleMarkersDic;
  mutable std::string _filterTitle;
};

}  // namespace aprs
