/*
 * Works out how one player appears with one group of medals. Medals that come or go change a map
 * ordered by rank, and ValidateState then derives the current medal, its picture and a fresh
 * search title from that map. The sale marker depends on the prices instead and is worked out
 * separately. Whoever listens to CurrentMedalChangedEvent hears of it only when the current medal
 * is really another one.
 */
#include "session/looks/AprData.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/MedalAprs.h"
#include "data/tables/DictExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/looks/AprDicGroup.h"
#include "session/managers/DiscountsManager.h"

namespace aprs {

Ref<AprData> AprData::Create(Ref<aprs::AprDicGroup> aprDicGroup, Ref<UserData> user, Ref<UserData> loggedUser,
                             const IDictProvider& dictionaries) {
  auto data = Make<AprData>(std::move(aprDicGroup), std::move(user), std::move(loggedUser));
  // The order matters: the sale marker is read from the current medal, which is empty until
  // ValidateState has chosen one.
  data->ValidateState(dictionaries);
  data->InvalidateSaleMarkerInfo(dictionaries);
  return data;
}

AprData::AprData(Ref<aprs::AprDicGroup> aprDicGroup, Ref<UserData> user, Ref<UserData> loggedUser)
    : _aprDicGroup(std::move(aprDicGroup)), _user(std::move(user)), _loggedUser(std::move(loggedUser)) {}
AprData::~AprData() = default;

std::string AprData::Title() const { return MedalDicExt::GetTitle(*_currentMedal->Data()); }

// Made at the first question and kept until ValidateState clears it, since another medal may have
// another title.
const std::string& AprData::FilterTitle() const {
  if (_filterTitle.empty()) {
    _filterTitle = CultureInfo::Current().ToLower(Title());
  }
  return _filterTitle;
}

bool AprData::HasDiscount() const {
  return DiscountsManager::AllowShowDiscounts(*_user) && !IsAprAchieved() &&
         MedalDicExt::IsSetDiscount(*_currentMedal->Data());
}

// A look without a suitable picture, an individual one or one with a price of zero can't be
// bought. A medal in the list whose timestamp is 0 doesn't stand in the way of buying it.
bool AprData::IsAvailToBuy(const std::vector<Shared<protocol::main::MedalInfo>>& medals) const {
  const auto& medal = *_currentMedal->Data();
  if (!_currentApr || AprDicExt::IsIndividual(*_currentApr->Data()) ||
      ResourceSetExt::IsZero(medal.price())) {
    return false;
  }
  const auto owned =
      std::ranges::find(medals, medal.medal_id(), [](const auto& info) { return info->medal_id(); });
  return owned == medals.end() || !(*owned)->timestamp();
}

void AprData::AddMedalInfo(MedalInfo medalInfo, const IDictProvider& dictionaries) {
  // This throws for a medal of another group, before anything here has changed.
  const auto& medal = _aprDicGroup->GetMedalDicById(medalInfo->medal_id());
  const uint64_t milliseconds = medalInfo->backtimer();
  // The server counts in milliseconds and BackTime is given seconds: 90000 becomes 90. With 0
  // there is no countdown.
  _backtime = milliseconds ? Make<BackTime>(static_cast<float>(milliseconds) / 1000) : Ref<BackTime>();
  // The rank is the key, so newer information on the same medal takes the place of the old.
  _medalInfos[medal->Data()->collection_rank()] = std::move(medalInfo);
  ValidateState(dictionaries);
}

void AprData::RemoveMedalById(uint32_t medalId, const IDictProvider& dictionaries) {
  // The map is ordered by rank, so an id has to be searched for among the values.
  const auto found =
      std::ranges::find(_medalInfos, medalId, [](const auto& entry) { return entry.second->medal_id(); });
  if (found == _medalInfos.end()) {
    Debug::LogError(
        "AprData: can't remove medal with id {0} from AprData, there are no such medal in MedalInfos",
        medalId);
  } else {
    _medalInfos.erase(found);
    _backtime = nullptr;
  }
  ValidateState(dictionaries);
}

void AprData::ValidateState(const IDictProvider& dictionaries) {
  // The last entry has the highest rank: with ranks 1 and 3 the player appears with 3. Without
  // medals the group's lowest rank is taken, which needs a group that isn't empty.
  const Ref<MedalDicWrapper> medal =
      _medalInfos.empty() ? _aprDicGroup->MedalsByCollectionRank().begin()->second
                          : _aprDicGroup->GetMedalDicById(_medalInfos.rbegin()->second->medal_id());
  _currentApr = GetAppropriateApr(*medal->Data(), *_user, dictionaries);
  _filterTitle.clear();
  // The picture and the title are brought up to date and the new medal is stored before the event,
  // so listeners find the new state. At the first call the medal before is empty.
  if (const auto before = std::exchange(_currentMedal, medal); before != medal) {
    CurrentMedalChangedEvent(before, medal);
  }
}

void AprData::InvalidateSaleMarkerInfo(const IDictProvider& dictionaries) {
  const double coefficient = _currentMedal->Data()->price_coeff();
  const auto& markers = dictionaries.D()->quest_medals_sale_markers();
  const auto found = std::ranges::find_if(markers, [&](const auto& marker) {
    // The lower bound is left out and the upper one belongs to the range. With rows from 0 to 0.5
    // and from 0.5 to 1, a coefficient of 0.5 finds the first row only.
    return marker.lower_coef() < coefficient && coefficient <= marker.upper_coef();
  });
  _saleMarkersDic = found == markers.end() ? nullptr : PartOf(dictionaries.D(), *found);
}

Ref<AprDicWrapper> AprData::GetAppropriateApr(uint32_t medalId, const UserData& user,
                                              const IDictProvider& dictionaries) {
  const auto medal = DictExt::GetMedalDic(dictionaries.D(), medalId);
  return medal ? GetAppropriateApr(*medal, user, dictionaries) : Ref<AprDicWrapper>();
}

Ref<AprDicWrapper> AprData::GetAppropriateApr(const protocol::dic::MedalDic& medal, const UserData& user,
                                              const IDictProvider& dictionaries) {
  // A medal without such a reward gives no picture, because the loop below then doesn't run.
  const auto* reward = RewardInfoExt::GetRewardInfoByType(medal.rewards(), protocol::consts::VIEWS_REWARD);
  for (int i = 0; reward && i < reward->params_size(); ++i) {
    auto apr = dictionaries.WrappersStorage()->AprDicStorage->GetWrapper(reward->params(i));
    // A single picture is taken whoever the player is. Among several the first that suits wins: if
    // the first is for cult 2 and the second for cult 3 and either gender, a player of cult 3 gets
    // the second.
    if (reward->params_size() == 1 || IsAppropriateApr(*apr->Data(), user)) {
      return apr;
    }
  }
  return {};
}

bool AprData::IsAppropriateApr(const protocol::dic::AprDic& apr, const UserData& user) {
  const auto gender = static_cast<uint32_t>(apr.gender());
  // A cult or gender of 0 in the row suits everybody; otherwise both must match the player's.
  return (!apr.cult_id() || apr.cult_id() == user.CultId()) && (!gender || gender == user.Gender());
}

}  // namespace aprs
