#include "data/player/LegendaryUsers.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/users/UserDataExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"

namespace {

/// The tables keep the rows alive.
class UserRows final : public IUserRows {
 public:
  explicit UserRows(const Dicts& dicts) : _dicts(dicts) {}

  const protocol::dic::AprDic* FindApr(uint32_t aprId) const override {
    return DictExt::GetApr(_dicts, aprId).get();
  }
  const protocol::dic::MedalDic* FindMedal(uint32_t medalId) const override {
    return DictExt::GetMedalDic(_dicts, medalId).get();
  }
  const protocol::dic::IsleInfoDic* FindIsle(uint32_t isleId) const override {
    return DictExt::GetIsleInfoDicByIsleId(_dicts, isleId).get();
  }
  const protocol::dic::IsleInfoDic* FindIsleOfUser(uint64_t userId) const override {
    return DictExt::GetIsleInfoDicByUserId(_dicts, userId).get();
  }
  double IndividualMedalsCategoryId() const override {
    return DictExt::GetIntParameter(_dicts, "individual_medals_category_id");
  }

 private:
  const Dicts& _dicts;
};

std::vector<uint32_t> MedalsOf(const UserData& user) {
  std::vector<uint32_t> medalIds;
  for (const auto& medal : user.Medals) {
    medalIds.push_back(medal->medal_id());
  }
  return medalIds;
}

}  // namespace

bool LegendaryUsers::Has(const UserData& user, const Dicts& dicts) {
  return UserDataExt::IsLegendaryUser(*user.UserInfo(), MedalsOf(user), UserRows(dicts));
}

bool LegendaryUsers::MayHide(const UserData& user, const Dicts& dicts) {
  const auto medalIds = MedalsOf(user);
  const UserRows rows(dicts);
  return UserDataExt::TryGetIndividualMedal(medalIds, rows) ||
         UserDataExt::TryGetIsleForHideUserContent(*user.UserInfo(), medalIds, rows);
}
