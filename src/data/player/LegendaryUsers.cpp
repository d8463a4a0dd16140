/*
 * Answers two questions about a player by handing his record, his medal ids and a lookup into the
 * static tables to the rules in `UserDataExt`. `UserRows` is that lookup: it turns owning rows
 * into the plain pointers that the rules take. It lives for one call, and so do the pointers it
 * gave out.
 */
#include "data/player/LegendaryUsers.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/users/UserDataExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"

namespace {

/// It keeps the rows that it has given out: one that stands for a missing row is in no table.
class UserRows final : public IUserRows {
 public:
  explicit UserRows(const Dicts& dicts) : _dicts(dicts) {}

  const protocol::dic::AprDic* FindApr(uint32_t aprId) const override {
    return Keep(DictExt::GetApr(_dicts, aprId));
  }
  const protocol::dic::MedalDic* FindMedal(uint32_t medalId) const override {
    return Keep(DictExt::GetMedalDic(_dicts, medalId));
  }
  const protocol::dic::IsleInfoDic* FindIsle(uint32_t isleId) const override {
    return Keep(DictExt::GetIsleInfoDicByIsleId(_dicts, isleId));
  }
  const protocol::dic::IsleInfoDic* FindIsleOfUser(uint64_t userId) const override {
    return Keep(DictExt::GetIsleInfoDicByUserId(_dicts, userId));
  }
  double IndividualMedalsCategoryId() const override {
    return DictExt::GetIntParameter(_dicts, "individual_medals_category_id");
  }

 private:
  // Shares ownership of the row before giving out its pointer, which would otherwise dangle once
  // the caller's temporary row is gone.
  template <class T>
  const T* Keep(const Row<T>& row) const {
    _kept.push_back(row);
    return row.get();
  }

  const Dicts& _dicts;
  // Mutable because the lookups are const; `void` lets rows of different tables share one list.
  mutable std::vector<std::shared_ptr<const void>> _kept;
};

// Every entry of `Medals` is dereferenced, so none may be null.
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
  // The isle is looked for only if no medal was found. Both searches use the same `rows`.
  return UserDataExt::TryGetIndividualMedal(medalIds, rows) ||
         UserDataExt::TryGetIsleForHideUserContent(*user.UserInfo(), medalIds, rows);
}
