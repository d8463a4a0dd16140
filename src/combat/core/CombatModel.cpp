/*
 * Holds the state of one fight and answers questions about it from the join record, the fighters
 * and the static tables. SetJoinToCombatInfo has to come before AddPlayer, which reads the
 * player's side from the stored record. Sides, turns and spells are then worked out on demand from
 * the list of fighters, whose order matters because MyPlayer takes the first match. Item modifiers
 * lie in a separate map by user id, which AddPlayer and RemovePlayer keep in step with that list.
 */
#include "combat/core/CombatModel.h"

#include <algorithm>

#include "app/SceneAppManager.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/IArtifactDrop.h"
#include "session/managers/ICombatGemsAssetsPrefetch.h"
#include "ui/windows/PopupController.h"

using namespace protocol::combat;

namespace {

/// A larger field would fit on no screen.
constexpr uint32_t MAX_SIZE = 12;

// A size of 0 means that none was told. So 0 gives the default, 8 stays 8 and 20 is cut to 12.
uint32_t SizeOf(uint32_t told) {
  return told == 0 ? GameFieldGamesData::DEFAULT_SIZE : std::min(told, MAX_SIZE);
}

}  // namespace

CombatDependencies::~CombatDependencies() = default;

CombatEventData::~CombatEventData() = default;
std::string CombatEventData::AnimationAssetId() const { return AssetOf(*EventDic, EventDic->ANIMATION); }

// The two users are handed to the base in the opposite order. Both have the same type, so the
// compiler would not notice a mix-up.
CombatModel::CombatModel(Ref<CombatDependencies> dependencies, Ref<BackTime> awaitCombatBackTime,
                         Ref<UserData> loggedUser, Ref<UserData> user)
    : OwnedModel(std::move(user), std::move(loggedUser)),
      AwaitCombatBackTime(std::move(awaitCombatBackTime)),
      _dependencies(std::move(dependencies)) {}

CombatModel::~CombatModel() = default;

CombatStates CombatModel::GetState() const {
  // A running countdown outranks everything else, even a fight that already has its GameOver.
  if (AwaitCombatBackTime && AwaitCombatBackTime->Backtime() > 0) {
    return CombatStates::Await;
  }
  if (GameOver) {
    return CombatStates::Complete;
  }
  // Until it is joined the player may still be told why it can't be.
  return IsAwaitingJump || !_joinToCombatInfo ? CombatStates::Await : CombatStates::Process;
}

void CombatModel::SetJoinToCombatInfo(Shared<protocol::combat::JoinToCombatInfo> info) {
  // Setting the same record again does nothing, so fighters and spells aren't built twice. An
  // empty record is stored, but players, field and turn stay as they were.
  if (_joinToCombatInfo == info) {
    return;
  }
  _joinToCombatInfo = std::move(info);
  if (!_joinToCombatInfo) {
    return;
  }
  // A reference of its own keeps the record alive through the loops below, whatever the virtual
  // AddPlayer does. The member must already be set by now, because AddPlayer reads my_side from
  // it.
  const auto record = _joinToCombatInfo;
  const Dicts& dicts = _dependencies->DictProvider->D();
  FieldData.TypeGemSet = DictExt::GetGemsSetByCombatType(dicts, record->type());
  FieldData.Gems = DictExt::GetGameFiledGems(dicts, FieldData.TypeGemSet);
  FieldData.XSize = SizeOf(record->field().cols());
  FieldData.YSize = SizeOf(record->field().rows());
  for (const auto& player : ShareRecords(record, *record->mutable_players())) {
    AddPlayer(player);
  }
  // The join record tells the current turn in fields of its own. They are put into the form of a
  // turn event, so that IsMyTurn works before the first real switch.
  const auto turn = std::make_shared<ProtoSwitchTurnEvt>();
  turn->set_user_id(record->turn_user_id());
  turn->set_timeout(record->time_out());
  CurrentTurn = Shared<ProtoSwitchTurnEvt>(turn);
  _eventSpells.clear();
  for (const auto& spell : ShareRecords(record, *record->mutable_event_spells())) {
    _eventSpells.push_back(_dependencies->CombatSpellFactory->Create(dicts, spell));
  }
}

Ref<CombatPlayer> CombatModel::TryGetPlayer(uint64_t userId) const {
  const auto found = std::ranges::find(_players, userId, [](const auto& player) { return player->UserId(); });
  return found == _players.end() ? Ref<CombatPlayer>() : *found;
}

// Where several fighters share the side, this is the one who has been in the list longest.
Ref<CombatPlayer> CombatModel::MyPlayer() const {
  if (!_joinToCombatInfo) {
    return {};
  }
  const auto found = std::ranges::find(_players, _joinToCombatInfo->my_side(),
                                       [](const auto& player) { return player->Side(); });
  return found == _players.end() ? Ref<CombatPlayer>() : *found;
}

std::vector<Ref<CombatSpellData>> CombatModel::MySpells() const {
  const auto player = MyPlayer();
  return player ? player->Spells() : std::vector<Ref<CombatSpellData>>();
}

Ref<CombatPlayer> CombatModel::CreatePlayer(const Shared<PlayerInfo>& playerInfo) {
  const auto user = _dependencies->UserCache->GetData(
      Shared<protocol::UserInfo>(playerInfo, playerInfo->mutable_user_info()));
  return _dependencies->CombatPlayerFactory->Create(playerInfo, user, _dependencies);
}

Ref<CombatPlayer> CombatModel::AddPlayer(const Shared<PlayerInfo>& playerInfo) {
  const auto player = CreatePlayer(playerInfo);
  // A fighter who is sent again replaces his former self and moves to the end: 5, 7, 9 becomes 7,
  // 9, 5 when 5 returns. This also drops his old modifiers, which would otherwise pile up.
  RemovePlayer(player->UserId());
  _players.push_back(player);
  player->LoggedUserSide = _joinToCombatInfo->my_side();
  if (const uint32_t cultId = playerInfo->user_info().cult_id()) {
    player->CultDic = DictExt::GetCult(_dependencies->DictProvider->D(), cultId);
  }
  // Needs the fighter's spells, which were filled in when he was made.
  AddArtifactModifiers(*player);
  return player;
}

Ref<CombatPlayer> CombatModel::RemovePlayer(uint64_t userId) {
  const auto player = TryGetPlayer(userId);
  // For an unknown id the reference is empty and matches nobody in the list, so nothing is removed
  // and the caller gets none.
  std::erase(_players, player);
  _artifactModifiers.erase(userId);
  return player;
}

void CombatModel::AddArtifactModifiers(const CombatPlayer& player) {
  Modifiers& modifiers = _artifactModifiers[player.UserId()];
  for (const ModifierData& modifier : ModifierData::ParseModifiers(_dependencies->DictProvider->D(),
                                                                   player.PlayerInfo()->spell_modifiers())) {
    // A modifier counts only if the fighter has its spell. Two modifiers for spell 7, effect 2 end
    // up in one list of two; one for a spell he lacks is dropped. If several of his spells share
    // the id, each gets the modifier, but the map takes it once.
    bool isOwn = false;
    for (const auto& spell : player.Spells()) {
      if (spell->Id() == modifier.SpellId()) {
        spell->ModificatorsFromActiveArtifacts.push_back(modifier);
        isOwn = true;
      }
    }
    if (isOwn) {
      modifiers[{modifier.SpellId(), modifier.EffectId()}].push_back(modifier);
    }
  }
}

const std::vector<ModifierData>& CombatModel::ArtifactModifiers(uint64_t userId, uint32_t spellId,
                                                                uint32_t effectId) const {
  // The result is a reference, so the empty answer needs an object that outlives the call. A list
  // that was found is good only until its fighter is removed or added again.
  static const std::vector<ModifierData> NONE;
  const auto ofUser = _artifactModifiers.find(userId);
  if (ofUser == _artifactModifiers.end()) {
    return NONE;
  }
  const auto found = ofUser->second.find({spellId, effectId});
  return found == ofUser->second.end() ? NONE : found->second;
}

// If my side holds me as 10 and a mate as 11, then 10 gives MY_TURN and 11 gives LEFT_PLAYER. An
// opponent gives RIGHT_PLAYER, as does a nonzero id that nobody in the list has, and 0 gives
// NO_TURN.
TurnStates CombatModel::GetTurnState(uint64_t userId) const {
  const auto player = TryGetPlayer(userId);
  if (player && player->Side() == _joinToCombatInfo->my_side()) {
    return player == MyPlayer() ? MY_TURN : LEFT_PLAYER;
  }
  return userId != 0 ? RIGHT_PLAYER : NO_TURN;
}

bool CombatModel::IsMyTurn() const { return CurrentTurn && GetTurnState(CurrentTurn->user_id()) == MY_TURN; }

bool CombatModel::GetSpellsEnabled(uint64_t userId) const {
  const auto player = MyPlayer();
  return player && player->UserId() == userId;
}

Ref<CombatSpellData> CombatModel::TryGetEventSpell(const protocol::SpellKey& key) const {
  const auto found =
      std::ranges::find_if(_eventSpells, [&](const auto& spell) { return spell->HasKey(key); });
  return found == _eventSpells.end() ? Ref<CombatSpellData>() : *found;
}

Ref<CombatEventData> CombatModel::GetCombatEvent(int32_t eventId) {
  // The table is read on first use rather than in the constructor, where the virtual
  // CreateCombatEventData would not yet reach a derived class. If two rows share an id, emplace
  // keeps the first.
  if (_eventDatas.empty()) {
    const Dicts& dicts = _dependencies->DictProvider->D();
    for (const auto& row : dicts->combat_events()) {
      _eventDatas.emplace(row.event_id(), CreateCombatEventData(PartOf(dicts, row)));
    }
  }
  const auto found = _eventDatas.find(eventId);
  return found == _eventDatas.end() ? Ref<CombatEventData>() : found->second;
}

Ref<CombatEventData> CombatModel::CreateCombatEventData(Row<protocol::dic::CombatEventDic> row) {
  return Make<CombatEventData>(std::move(row));
}

Row<protocol::dic::GameFieldGemSetsDic> CombatModel::GetGameFieldGemSetDic() const {
  const Dicts& dicts = _dependencies->DictProvider->D();
  // The last row of this kind of fight counts, where the field's own data takes the first.
  const protocol::dic::CombatTypeGemSetsDic* ofType = nullptr;
  for (const auto& row : dicts->combat_gem_sets()) {
    // The table numbers the kinds of fight one higher than the join record does: type 2 matches
    // the row with combat_type 3.
    if (_joinToCombatInfo && static_cast<int>(row.combat_type()) == _joinToCombatInfo->type() + 1) {
      ofType = &row;
    }
  }
  const auto& sets = dicts->game_field_gems();
  auto found = sets.end();
  if (ofType) {
    found = std::ranges::find(sets, ofType->set_id(), [](const auto& row) { return row.set_id(); });
  }
  // Reached when no fight is joined, when its kind has no row, or when that row names a set that
  // doesn't exist. Without a default set either, the result is an empty row.
  if (found == sets.end()) {
    found = std::ranges::find_if(sets, [](const auto& row) { return row.is_default(); });
  }
  return found == sets.end() ? Row<protocol::dic::GameFieldGemSetsDic>() : PartOf(dicts, *found);
}

PlayLists CombatModel::GetPlayList() const { return PlayLists::ARENA_COMBAT_THEME; }

std::vector<Ref<CombatPlayer>> TeamCombatModel::GetTeamPlayersContains(uint32_t side) const {
  std::vector<Ref<CombatPlayer>> team;
  std::ranges::copy_if(Players(), std::back_inserter(team),
                       [&](const auto& player) { return player->Side() == side; });
  return team;
}

// Everyone who isn't on the given side, in order of arrival, however many sides they belong to.
std::vector<Ref<CombatPlayer>> TeamCombatModel::GetTeamPlayersNotContains(uint32_t side) const {
  std::vector<Ref<CombatPlayer>> others;
  std::ranges::copy_if(Players(), std::back_inserter(others),
                       [&](const auto& player) { return player->Side() != side; });
  return others;
}
