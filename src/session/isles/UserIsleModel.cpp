#include "session/isles/UserIsleModel.h"

#include "data/clans/ClanData.h"
#include "data/monsters/MonsterData.h"
#include "data/tables/DictExt.h"
#include "protocol/ModWorld.pb.h"
#include "session/isles/UserBuildingData.h"

using protocol::world::ProtoGetUserIsleInfoAns;

namespace world {

UserIsleModel::UserIsleModel(Ref<UserData> owner, Ref<UserData> loggedUser, Ref<IDictProvider> dictProvider,
                             Ref<IGame> game)
    : BaseIsleModel(owner, owner->UserId(), std::move(dictProvider), std::move(game)),
      _loggedUser(std::move(loggedUser)) {}

UserIsleModel::~UserIsleModel() = default;

void UserIsleModel::Dispose() {
  BaseIsleModel::Dispose();
  _loggedUser = nullptr;
  _information = nullptr;
  _isleInfoDic = nullptr;
  _backClanData = nullptr;
  _monster = nullptr;
}

void UserIsleModel::SetIsleInformation(Shared<Information> information) {
  _information = std::move(information);
  if (!_information) {
    return;
  }
  _isleInfoDic = DictExt::GetIsleInfoDicByIsleId(Dictionaries(), _information->isle_id());
  Buildings.clear();
  for (auto& record : *_information->mutable_buildings()) {
    const Shared<protocol::UserBuildingInfo> info(_information, &record);
    Buildings[record.building_info().type()] = UserBuildingData::Create(info, Dictionaries());
  }
  if (_information->has_back_clan_isle_info()) {
    const Shared<protocol::ClanInfo> clan(_information, _information->mutable_back_clan_isle_info());
    _backClanData = ClanData::Create(clan, Dictionaries());
  }
  SetMonster(_information->has_monster_info() ? &_information->monster_info() : nullptr);
}

Ref<MonsterData> UserIsleModel::Monster() const { return _monster; }

void UserIsleModel::SetMonster(const protocol::world::MonsterInfo* monster) {
  if (!monster) {
    _information->clear_monster_info();
    _monster = nullptr;
    return;
  }
  if (monster != &_information->monster_info()) {
    *_information->mutable_monster_info() = *monster;
  }
  _isHorde = bool(DictExt::TryGetHordeDic(Dictionaries(), monster->monster_id()));
  _monster = MonsterData::Create(*monster, *DictProvider());
}

bool UserIsleModel::IsLicenceSpent() const {
  return _information && _information->flags() & ProtoGetUserIsleInfoAns::LICENCE_SPENT;
}

void UserIsleModel::SetLicenceSpent() {
  _information->set_flags(_information->flags() | ProtoGetUserIsleInfoAns::LICENCE_SPENT);
}

bool UserIsleModel::IsDiamondIsle() const {
  return _information && _information->flags() & ProtoGetUserIsleInfoAns::DIAMOND_ISLE;
}

void UserIsleModel::SetDiamondIsle() {
  _information->set_flags(_information->flags() | ProtoGetUserIsleInfoAns::DIAMOND_ISLE);
}

protocol::consts::Resources UserIsleModel::IsleBonusResourceType() const {
  if (IsDiamondIsle()) {
    return protocol::consts::DIAMONDS;
  }
  return _information ? _information->resource_id() : protocol::consts::Resources{};
}

double UserIsleModel::BuildingCancelRecoilCoeff() const {
  return DictExt::GetDoubleParameter(Dictionaries(), "building_cancel_recoil");
}

}  // namespace world
