/*
 * Holds what is known of the season and answers questions about it from its own fields and the
 * static tables. It sends no requests; texts and prices are looked up at each call, so they follow
 * SeasonActive and the dictionaries.
 */
#include "session/season/WorldAxisModel.h"

#include <algorithm>

#include "data/clans/ClanData.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"

WorldAxisModel::WorldAxisModel(Ref<IColossusCombatLauncher> launcher, Ref<UserData> user,
                               Ref<IDictProvider> dictionaries)
    : AbstractModel(std::move(user)),
      _launcher(std::move(launcher)),
      _dictionaries(std::move(dictionaries)) {}
WorldAxisModel::~WorldAxisModel() = default;

void WorldAxisModel::Dispose() {
  // From here on CombatLauncher() gives none.
  _launcher = nullptr;
  AbstractModel::Dispose();
}

std::string WorldAxisModel::SeasonStatusText() const {
  // Goes with SeasonBacktime, which leads to the end of an active season and otherwise to the
  // beginning.
  return GameLocalization::GetTranslation(SeasonActive ? "WORLD_AXIS/SEASON_END_TIME"
                                                       : "WORLD_AXIS/SEASON_START_TIME");
}

Ref<ColossusBattleData> WorldAxisModel::FindBattleOfClan(uint64_t clanId) const {
  const auto found = std::ranges::find_if(ColossusBattles, [clanId](const auto& battle) {
    // A colossus that nobody holds has no clan data, so that is tested before the id.
    return battle->ClanData() && battle->ClanData()->ClanId() == clanId;
  });
  return found == ColossusBattles.end() ? Ref<ColossusBattleData>() : *found;
}

protocol::ResourceSet WorldAxisModel::AttackPrice() const {
  return DictExt::GetResourceSetParameter(Dict(), "colossus_attack_price");
}
protocol::ResourceSet WorldAxisModel::DefencePrice() const {
  return DictExt::GetResourceSetParameter(Dict(), "colossus_defence_price");
}
