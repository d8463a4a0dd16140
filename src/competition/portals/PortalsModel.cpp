/*
 * Holds the latest portal, player, stage and monster messages and derives from them the table
 * rows, countdowns and monster data that the views read. The setters raise no events; the
 * controller does that after calling them. Order matters: the portal comes before the player and
 * the stage, because a change of portal clears both and the stage's rows are looked up by the
 * portal's id. UpdateMonster has to follow each change of the player's info.
 */
#include "competition/portals/PortalsModel.h"

#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "data/rows/PortalStages.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModPortal.pb.h"

using namespace protocol::portal;
using protocol::ResourceSet;

namespace {

Ref<BackTime> CountdownOf(uint64_t milliseconds) {
  // Converted before the division to keep the fraction: 1500 milliseconds become 1.5 seconds, not
  // 1.
  return Make<BackTime>(static_cast<float>(milliseconds) / 1000);
}

}  // namespace

// The monster is created from the member _info, since the parameter is empty after the move. This
// works only while _info is declared before _monster, as members are initialized in the order of
// their declaration.
PortalMonsterData::PortalMonsterData(Shared<PortalMonsterInfo> info, uint32_t dropChance,
                                     const IDictProvider& provider)
    : _info(std::move(info)),
      _monster(MonsterData::Create(_info->monster_id(), {}, provider)),
      _dropChance(dropChance) {}
PortalMonsterData::~PortalMonsterData() = default;

Shared<const ResourceSet> PortalMonsterData::AttackCost() const {
  // Shares ownership of the whole message, so the cost stays valid even after the model has taken
  // another monster. None means that there is no attack to pay for.
  return _info->has_attack_cost() ? Shared<const ResourceSet>(_info, &_info->attack_cost())
                                  : Shared<const ResourceSet>();
}

std::vector<RewardData> PortalMonsterData::GetRewards(const UserData& user, const Dicts& dicts) const {
  auto rewards = _monster->GetFame(user, dicts);
  // The chance of the portal's currency goes after the fame rewards, with the drop chance as its
  // only parameter.
  RewardInfoDecorator chance(protocol::consts::PORTAL_CURRENCY_REWARD);
  chance.Params = {_dropChance};
  rewards.emplace_back(std::move(chance));
  return rewards;
}

// Pools and countdowns start out empty or at zero rather than null, so they can be read before any
// answer has come.
PortalsModel::PortalsModel(Ref<UserData> user, Ref<IGame> game)
    : AbstractModel(std::move(user)),
      CurrentBetPool(std::make_shared<ResourceSet>()),
      CurrentJackpot(std::make_shared<ResourceSet>()),
      _game(std::move(game)),
      _stageBackTime(CountdownOf(0)),
      _portalBackTime(CountdownOf(0)),
      _entryPointBackTime(CountdownOf(0)) {}
PortalsModel::~PortalsModel() = default;

Dicts PortalsModel::Dict() const { return _game->Get<IDictProvider>()->D(); }

void PortalsModel::SetPortalInfo(Shared<protocol::portal::PortalInfo> info) {
  // The same portal keeps player and stage: a refresh from id 3 to id 3 changes neither, while 3
  // to 4, or to none, clears both.
  if (!info || !_portalInfo || info->portal_id() != _portalInfo->portal_id()) {
    _userInfo = nullptr;
    _stageInfo = nullptr;
  }
  _portalInfo = std::move(info);
  // When the portal goes, its row stays, so texts and icons can still be read from it. A row is
  // therefore no proof that a portal is open.
  if (_portalInfo) {
    _portalDic = PortalDicExt::GetPortalDic(Dict(), _portalInfo->portal_id());
  }
}

std::string PortalsModel::CurrencyIcon() const {
  return _portalDic ? PortalDicExt::GetCurrencyIcon32(*_portalDic) : "";
}
std::string PortalsModel::NotAvailBanner() const {
  return _portalDic ? PortalDicExt::GetAssetId(*_portalDic, _portalDic->NOT_AVAIL_BANNER) : "";
}

void PortalsModel::SetUserInfo(Shared<PortalUserInfo> info) { _userInfo = std::move(info); }

uint64_t PortalsModel::Balance() const { return _userInfo ? _userInfo->balance() : 0; }

void PortalsModel::SetPortalStageInfo(Shared<protocol::portal::PortalStageInfo> info) {
  _stageInfo = std::move(info);
  if (!_stageInfo) {
    return;
  }
  // A stage is looked up within its portal, so without one the rows stay as they were.
  if (_portalInfo) {
    const uint32_t portal = _portalInfo->portal_id();
    _stageDic = PortalDicExt::GetPortalStageDic(Dict(), _stageInfo->stage_id(), portal);
    _prevStageDic = PortalDicExt::GetPrevPortalStageDic(Dict(), _stageInfo->stage_id(), portal);
  }
  const auto& seal = _stageInfo->seal();
  // The seal's state decides which countdowns are renewed. With 90000 milliseconds left, PAUSE
  // sets the stage's to 90 seconds, and FINAL sets both the portal's and the stage's by falling
  // through. TURNED_OFF leaves both alone.
  switch (seal.state()) {
    case PortalSeal::TURNED_OFF:
      break;
    case PortalSeal::FINAL:
      _portalBackTime = CountdownOf(seal.backtimer());
      [[fallthrough]];
    case PortalSeal::PAUSE:
      _stageBackTime = CountdownOf(seal.backtimer());
      break;
    default:
      Debug::LogWarning("Unknown state of a portal's seal: {0}", static_cast<int>(seal.state()));
  }
}

// Gives -1 as long as the portal or the stage is unknown, so check it before using it as an index.
int PortalsModel::StageIndex() const {
  return _portalInfo && _stageInfo
             ? PortalDicExt::GetPortalStageIndex(Dict(), _stageInfo->stage_id(), _portalInfo->portal_id())
             : -1;
}

bool PortalsModel::IsStageOpen() const {
  return _stageInfo && _stageInfo->seal().state() == PortalSeal::TURNED_OFF;
}

bool PortalsModel::IsLastSeal() const {
  return _stageInfo && _stageInfo->seal().state() == PortalSeal::FINAL;
}

// After the countdown has run out, a paused stage is neither awaited nor open until the server
// sends a new state.
bool PortalsModel::IsStageAwaited() const {
  // It may open before the countdown has run out here.
  return _stageInfo && _stageInfo->seal().state() == PortalSeal::PAUSE && _stageBackTime->Backtime() > 0;
}

bool PortalsModel::IsCombatAvailable() const {
  // The player can fight only if his own stage is the one the portal is at now.
  return _userInfo && _stageInfo && _userInfo->stage_id() == _stageInfo->stage_id();
}

void PortalsModel::SetMonsterInfo(Shared<PortalMonsterInfo> info) {
  _monsterInfo = std::move(info);
  UpdateMonster();
}

// Builds a new object each time, because the drop chance is fixed when it is made; one already
// handed out keeps its old chance. A monster id of 0 gives none, and without the player's info the
// chance is 0.
void PortalsModel::UpdateMonster() {
  _monster = _monsterInfo && _monsterInfo->monster_id()
                 ? Make<PortalMonsterData>(_monsterInfo, _userInfo ? _userInfo->drop_chance() : 0,
                                           *_game->Get<IDictProvider>())
                 : Ref<PortalMonsterData>();
}

void PortalsModel::SetEntryPointBackTime(uint64_t milliseconds) {
  _entryPointBackTime = CountdownOf(milliseconds);
}

std::vector<Ref<TabBarItemData<>>> PortalsModel::GetTabBarItemData() {
  std::vector<Ref<TabBarItemData<>>> tabs;
  // The order here is the order of the tabs. Each tab carries its target's value as id, so moving
  // a line doesn't change where the tab leads.
  const std::pair<const char*, PortalsTargets> titles[] = {
      {"PORTALS/LEADERBOARD", PortalsTargets::Rating},
      {"PORTALS/TOTALIZATOR", PortalsTargets::Totalizator},
      {"PORTALS/MY_BETS", PortalsTargets::MyBets},
      {"PORTALS/SHOP", PortalsTargets::Shop}};
  for (const auto& [key, target] : titles) {
    tabs.push_back(Make<TabBarItemData<>>(GameLocalization::GetValue(key), static_cast<uint32_t>(target)));
  }
  return tabs;
}
