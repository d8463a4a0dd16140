/*
 * Holds the state of one profile and answers questions about prices, experience and available
 * looks. For the own player the constructor collects the cults, genders and starting looks from
 * the dictionaries; a guest gets none of them. The look index built there is what GetAvaliableApr
 * searches later.
 */
#include "player/profile/UserInfoModel.h"

#include <algorithm>

#include "data/player/LegendaryUsers.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "protocol/Dic.pb.h"
#include "session/inventory/InventoryBaseModel.h"
#include "session/user/UserModel.h"

using protocol::dic::ServiceOptionsDic;

namespace {

Money PriceOf(const IGame& game, ServiceOptionsDic::ServiceTypes service) {
  // A service without a row in the dictionary yields a default Money.
  const auto row = DictExt::GetServiceOptionDic(game.Get<IDictProvider>()->D(), service);
  return row ? Money::FromResourceSet(row->base_option().resources()) : Money();
}

}  // namespace

UserInfoModel::UserInfoModel(const Ref<UserData>& user, Ref<::UserModel> userModel, Ref<IGame> game)
    : OwnedModel(user, userModel->User()), _userModel(std::move(userModel)), _game(std::move(game)) {
  if (IsGuest()) {
    return;
  }
  const auto provider = _game->Get<IDictProvider>();
  const Dicts dicts = provider->D();
  for (const auto cultId : _userModel->AvailableCults()) {
    if (const auto cult = DictExt::GetCult(dicts, static_cast<uint32_t>(cultId))) {
      AvaliableCults.push_back(cult);
    }
  }
  for (const auto& gender : dicts->genders()) {
    AvaliableGenders.push_back(PartOf(dicts, gender));
  }
  for (const auto& row : dicts->registration_aprs()) {
    const auto apr = provider->WrappersStorage()->AprDicStorage->GetWrapper(row.apr_id());
    // A row with gender 1 and cult 3 lands under [1][3]. If a second row has the same pair,
    // emplace keeps the first.
    _avaliableAprsByGender[apr->Data()->gender()].emplace(apr->Data()->cult_id(), apr);
  }
}

UserInfoModel::~UserInfoModel() = default;

void UserInfoModel::Dispose() {
  AvaliableCults.clear();
  AvaliableGenders.clear();
  _avaliableAprsByGender.clear();
  CurrentSelectedApr = nullptr;
  InventoryUserModel = nullptr;
  // After this the prices and the experience can't be asked for any more, as they read these two.
  _userModel = nullptr;
  _game = nullptr;
  OwnedModel::Dispose();
}

bool UserInfoModel::IsLegendary() const {
  // The own player doesn't count as legendary here, even if the list has him.
  return IsGuest() && LegendaryUsers::Has(*User(), _game->Get<IDictProvider>()->D());
}

Money UserInfoModel::PriceOfChangeNick() const { return PriceOf(*_game, ServiceOptionsDic::CHANGE_NICK); }
Money UserInfoModel::PriceOfChangeGenderAndCult() const {
  return PriceOf(*_game, ServiceOptionsDic::CHANGE_CULT);
}

float UserInfoModel::ExperienceProgress() const { return IsGuest() ? 0 : _userModel->ExperienceProgress(); }

std::optional<int64_t> UserInfoModel::TryGetExpRemainOnNextLevel() const {
  if (IsGuest()) {
    return 0;
  }
  const auto next = _userModel->NextUserLevelDic();
  if (!next) {
    return std::nullopt;
  }
  // With 500 to reach and 450 gained, 50 remain; with 620 gained, the result is 0 and not -120.
  // The cast keeps the subtraction signed.
  return std::max<int64_t>(0, static_cast<int64_t>(next->exp_to_achive()) - User()->Experience());
}

Ref<AprDicWrapper> UserInfoModel::GetAvaliableApr(uint32_t gender, uint32_t cult) const {
  const auto aprs = _avaliableAprsByGender.find(gender);
  if (aprs == _avaliableAprsByGender.end()) {
    return {};
  }
  const auto apr = aprs->second.find(cult);
  return apr == aprs->second.end() ? Ref<AprDicWrapper>() : apr->second;
}
