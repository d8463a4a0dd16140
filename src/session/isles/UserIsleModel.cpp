/*
 * Turns the server's answer about an isle into the buildings, monster, clan data and account
 * markers that the rest of the game reads. SetIsleInformation has to come first, because the
 * setters write into the message it holds. A spent licence, a found diamond isle or a new monster
 * is put back into that message, so it stays the current state and not merely the last answer.
 * Markers are handled apart: one method takes them from the message, the other from the accounts.
 */
#include "session/isles/UserIsleModel.h"

#include <algorithm>
#include <utility>

#include "data/clans/ClanData.h"
#include "data/monsters/MonsterData.h"
#include "data/tables/DictExt.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModWorld.pb.h"
#include "protocol/Wire.h"
#include "session/accounts/AccountDataDecorator.h"
#include "session/isles/UserBuildingData.h"

using protocol::dic::AccountDic;
using protocol::world::ProtoGetUserIsleInfoAns;

namespace world {

// The owner is copied here and not moved, because the same argument list also reads its id, and
// the order in which arguments are evaluated isn't fixed.
UserIsleModel::UserIsleModel(Ref<UserData> owner, Ref<UserData> loggedUser,
                             std::vector<Ref<AccountDataDecorator>> accounts, Ref<IDictProvider> dictProvider,
                             Ref<IGame> game)
    : BaseIsleModel(owner, std::move(loggedUser), owner->UserId(), std::move(dictProvider), std::move(game)),
      _accounts(std::move(accounts)) {}

UserIsleModel::~UserIsleModel() = default;

void UserIsleModel::Dispose() {
  BaseIsleModel::Dispose();
  _information = nullptr;
  _isleInfoDic = nullptr;
  _backClanData = nullptr;
  _monster = nullptr;
  _accounts.clear();
  _markers.clear();
}

void UserIsleModel::SetIsleInformation(Shared<Information> information) {
  // The old message has to outlive the swap: the monster in it is compared with the new one
  // further down.
  const Shared<Information> before = std::exchange(_information, std::move(information));
  if (!_information) {
    return;
  }
  _isleInfoDic = DictExt::GetIsleInfoDicByIsleId(Dictionaries(), _information->isle_id());
  Buildings.clear();
  for (auto& record : *_information->mutable_buildings()) {
    // Points at one record but shares ownership of the whole message, so the record can't vanish
    // while this pointer is held.
    const Shared<protocol::UserBuildingInfo> info(_information, &record);
    // Keyed by type: of two records with the same type, the later one stays.
    Buildings[record.building_info().type()] = UserBuildingData::Create(info, Dictionaries());
  }
  // An answer without a clan's isle leaves the clan data of an earlier answer in place.
  if (_information->has_back_clan_isle_info()) {
    const Shared<protocol::ClanInfo> clan(_information, _information->mutable_back_clan_isle_info());
    _backClanData = ClanData::Create(clan, Dictionaries());
  }
  // Told of again, as after a lost line, it is still the same one to whoever has fought it.
  const bool isSameMonster =
      before && _monster && _monster->HasMonster() &&
      protocol::SameMessage(before->monster_info(), _information->monster_info()) &&
      _monster->MonsterDic() == DictExt::GetMonsterDic(Dictionaries(), before->monster_info().monster_id());
  // SetMonster keeps the message up to date, so the comparison is with the latest monster, not
  // with the one first told of. The table row counts too: if the tables now give another row for
  // the same id, the monster is made anew.
  if (!isSameMonster) {
    SetMonster(_information->has_monster_info() ? &_information->monster_info() : nullptr);
  }
}

Ref<MonsterData> UserIsleModel::Monster() const { return _monster; }

void UserIsleModel::SetMonster(const protocol::world::MonsterInfo* monster) {
  if (!monster) {
    // Message and _monster are emptied together, so that they agree on there being none.
    _information->clear_monster_info();
    _monster = nullptr;
    return;
  }
  // SetIsleInformation passes the message's own record, which needs no copy onto itself; a monster
  // from elsewhere is copied in.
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
  // Adds one bit and keeps the rest: an isle already marked as a diamond isle stays one.
  _information->set_flags(_information->flags() | ProtoGetUserIsleInfoAns::LICENCE_SPENT);
}

bool UserIsleModel::IsDiamondIsle() const {
  return _information && _information->flags() & ProtoGetUserIsleInfoAns::DIAMOND_ISLE;
}

void UserIsleModel::SetDiamondIsle() {
  _information->set_flags(_information->flags() | ProtoGetUserIsleInfoAns::DIAMOND_ISLE);
}

protocol::consts::Resources UserIsleModel::IsleBonusResourceType() const {
  // The diamond flag outranks the resource named in the message, which itself stays unchanged.
  if (IsDiamondIsle()) {
    return protocol::consts::DIAMONDS;
  }
  return _information ? _information->resource_id() : protocol::consts::Resources{};
}

double UserIsleModel::BuildingCancelRecoilCoeff() const {
  return DictExt::GetDoubleParameter(Dictionaries(), "building_cancel_recoil");
}

// Markers of accounts

void UserIsleModel::AddAccountMarker(const Ref<AccountDataDecorator>& account) {
  // Without a row for this kind of isle there is no known place, so no marker is added.
  if (_isleInfoDic) {
    // The battle account stands at the arena's place, an account with any other id at the shop's.
    const auto& info = account->Id() == AccountDic::BATTLE_ACCOUNT ? _isleInfoDic->arena_marker_info()
                                                                   : _isleInfoDic->shop_marker_info();
    _markers.push_back({account, {float(info.position().x()), float(info.position().y())}});
  }
}

void UserIsleModel::ResetAccountMarkers() {
  _markers.clear();
  for (const auto& account : _accounts) {
    if (account->Id() == AccountDic::BATTLE_ACCOUNT ? _information->show_arena_marker()
                                                    : _information->show_shop_marker()) {
      AddAccountMarker(account);
    }
  }
}

bool UserIsleModel::UpdateAccountMarkers() {
  bool hasChanged = false;
  for (const auto& account : _accounts) {
    const auto marker = std::ranges::find(_markers, account, &UserIsleAccountMarkerData::Account);
    const bool hasMarker = marker != _markers.end();
    // Equal means there is nothing to do: marker and account are both there, or both missing.
    if (hasMarker == bool(User()->Accounts()->TryGetAccount(account->Id()))) {
      continue;
    }
    if (hasMarker) {
      // Erasing makes iterators into the list invalid, which is why each round searches for its
      // marker afresh.
      _markers.erase(marker);
    } else {
      AddAccountMarker(account);
    }
    hasChanged = true;
  }
  return hasChanged;
}

}  // namespace world
