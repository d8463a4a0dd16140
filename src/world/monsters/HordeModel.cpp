/*
 * Keeps the state of a horde and exchanges it with the server. The controller asks for the horde,
 * the model checks the answer against the dictionaries and takes it over whole or not at all, and
 * an event tells listeners just after a success. The attack request at the end carries one member
 * of the horde into the arena along with its price.
 */
#include "world/monsters/HordeModel.h"

#include <limits>

#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "net/services/ServiceFactory.h"
#include "net/services/WorldService.h"
#include "protocol/Common.pb.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/ModWorld.pb.h"

namespace world {

namespace {

/// What somebody leaves who hasn't been reached yet: nobody knows.
protocol::ArtikulStackSize UnknownLoot() {
  protocol::ArtikulStackSize loot;
  // The largest value in both fields marks the loot as unknown; it is no real id or amount.
  loot.set_artikul_id(std::numeric_limits<uint32_t>::max());
  loot.set_stack_size(std::numeric_limits<uint32_t>::max());
  return loot;
}

}  // namespace

HordeModel::HordeModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}

HordeModel::~HordeModel() = default;

const Dicts& HordeModel::Dictionaries() const { return _game->Get<IDictProvider>()->D(); }

// The answer names the monsters reached so far, the dictionary all of them in order. If it names 3
// of 5, the first 3 are made from the answer, the last 2 from their rows with unknown loot, and
// the current index becomes 2.
bool HordeModel::PopulateHordeMonsters(const protocol::world::ProtoGetHordeInfoAns& answer) {
  const int reached = answer.monsters_info_size();
  // The first monster named stands for the horde. The stored id serves just for the messages when
  // the answer names none, as that case is refused below.
  const uint32_t mainMonsterId = reached ? answer.monsters_info(0).monster_id() : MainMonsterId;
  const auto rows = DictExt::GetHordeMonstersByMainMonsterIdSorted(Dictionaries(), mainMonsterId);
  const auto dic = DictExt::TryGetHordeDic(Dictionaries(), mainMonsterId);
  if (!dic) {
    Debug::LogError("HordeDic {0} NOT FOUND!!!", mainMonsterId);
    return false;
  }
  // At least one monster must be reached and no more than the dictionary has. This keeps `reached
  // - 1` a valid index into `Monsters`.
  if (!reached || reached > static_cast<int>(rows.size())) {
    Debug::LogError("Of the {0} monsters of horde {1} the server names {2}", rows.size(), mainMonsterId,
                    reached);
    return false;
  }
  // Collected apart from the model, so that a monster found unknown halfway leaves the old state
  // untouched.
  std::vector<HordeMonsterData> monsters;
  const IDictProvider& provider = *_game->Get<IDictProvider>();
  for (const auto& row : rows) {
    const int index = static_cast<int>(monsters.size());
    monsters.push_back({index < reached ? MonsterData::Create(answer.monsters_info(index), provider)
                                        : MonsterData::Create(static_cast<uint32_t>(row->monster_id()),
                                                              {UnknownLoot()}, provider),
                        row});
    if (!monsters.back().MonsterData->HasMonster()) {
      Debug::LogError("Nobody knows monster {0} of horde {1}", index, mainMonsterId);
      return false;
    }
  }
  // From here on nothing can be refused, so the fields change together.
  MainMonsterId = mainMonsterId;
  Dic = dic;
  CurrentMonsterIndex = reached - 1;
  Monsters = std::move(monsters);
  return true;
}

HordeController::HordeController(Ref<HordeModel> model, Ref<HordeEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<WorldService>()) {}

HordeController::~HordeController() = default;

void HordeController::GetHordeInfo() {
  // The request carries just `IsCave`, so that must be set before the call.
  AddBusyRequestToken(_service->GetHordeInfo(Model()->IsCave))
      ->AddResultHandler({this, &HordeController::HandleHordeInfo});
}

void HordeController::HandleLoggedInAgain() {
  // A main monster of 0 means that no horde has been asked for yet, and there is nothing to
  // refresh.
  if (Model()->MainMonsterId) {
    GetHordeInfo();
  }
}

void HordeController::HandleHordeInfo(AnswerToken<protocol::world::ProtoGetHordeInfoAns>& token) {
  if (Model()->PopulateHordeMonsters(*token.Result())) {
    Events()->HordeInfoRequestedEvent();
  }
}

void HordeController::ExitHorde() {
  AddRequestToken(_service->ExitHorde(Model()->IsCave))
      ->AddResultHandler({this, &HordeController::HandleExit});
}

AttackRequestedHordeMonster::AttackRequestedHordeMonster(Ref<IMonsterSource> source,
                                                         HordeMonsterData hordMonster)
    : AttackRequestedMonster(std::move(source)), _hordMonster(std::move(hordMonster)) {}

AttackRequestedHordeMonster::~AttackRequestedHordeMonster() = default;

AttackRequestedHordeMonster::Price AttackRequestedHordeMonster::GetStartMonsterAttackCost(
    const BattleAccount&) const {
  // The price lies inside the row, so the row is passed along with the pointer to it. The account
  // plays no part.
  const auto& row = _hordMonster.HordeMonsterDic;
  return Price(row, &row->attack_price());
}

}  // namespace world
