/*
 * Keeps the state of the player's cave, that is its monster, the last find and the price of a
 * search, and carries out searching, kicking and attacking. Search answers and cave news from the
 * server become a monster and an optional reward, pass through one function that fills the model,
 * and only then is the change announced. A monster found by a search stays unconfirmed until news
 * with the same id arrives. Searches and kicks are entered as pending when sent, which holds back
 * a repeat until the answer or the timeout.
 */
#include "world/cave/CaveModel.h"

#include <algorithm>

#include "combat/arena/ArenaCombat.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/bus/CombatScope.h"
#include "framework/Collections.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/cost/ResourceRewardsUtils.h"
#include "framework/EventBus.h"
#include "net/errors/WorldErrors.h"
#include "net/services/CaveService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/WorldService.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCave.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/audio/IGameAudio.h"
#include "session/isles/WorldModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/AudioManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"

using namespace protocol::consts;
using ExpectedErrorsHandler::HandleErrorChain;
using protocol::world::ProtoKickMonsterAns;

namespace world {

namespace {

/// After these seconds a search or a kick may be sent again, whatever became of the last one.
constexpr float COMMANDS_TIMEOUT = 3;
// Keys of the pending commands. Each kind is held back only by itself, so a waiting search does
// not stop a kick.
enum Commands { SEARCH_CAVE, KICK_MONSTER };

constexpr uint32_t CAVE_RATING_KIND = 5;
constexpr int32_t COMMON_EXPERIENCE = 1;

/// Whom an answer or the news name; none if nobody is there.
template <class Info>
Ref<MonsterData> MonsterOf(const CaveModel& model, const Info& info) {
  if (!info.monster_id()) {
    return {};
  }
  const auto& artikuls = info.artikul_stack_sizes();
  const auto monster = MonsterData::Create(info.monster_id(), {artikuls.begin(), artikuls.end()},
                                           *model.Game()->Get<IDictProvider>());
  // A result without HasMonster() is dropped, so callers can read MonsterDic() from whatever is
  // not null.
  return monster->HasMonster() ? monster : Ref<MonsterData>();
}

}  // namespace

// Resources are tried first, then rating points, then experience; other kinds give an empty
// reward. A resource or experience without its dictionary row is empty as well, while rating
// points keep their amount even then.
RewardInCave RewardInCave::Create(const protocol::RewardInfo& reward, const Dicts& dicts) {
  const auto type = static_cast<RewardTypes>(reward.reward_id());
  if (const auto resource = ResourceRewardsUtils::GetResources(type)) {
    const auto row = DictExt::GetResourcesDic(dicts, static_cast<uint32_t>(*resource));
    // The first parameter is converted before the fraction is cut off by the cast below: a result
    // of 12.7 is shown as 12.
    const double amount =
        MoneyUtils::CalculateResource(*resource, static_cast<double>(ValueAt(reward.params(), 0)), false);
    return row ? RewardInCave{ResourcesDicExt::GetIcon256AssetId(*row), ResourcesDicExt::GetTitle(*row),
                              static_cast<int32_t>(amount)}
               : RewardInCave();
  }
  if (type == RATING_POINTS) {
    const auto row = DictExt::GetUserRatingKindDic(dicts, CAVE_RATING_KIND);
    // Rating points carry their amount in the fifth parameter, index 4, not in the first as the
    // other kinds do, and they get no title.
    return {row ? UserRatingKindDicExt::GetIcon256AssetId(*row) : "", "",
            static_cast<int32_t>(ValueAt(reward.params(), 4))};
  }
  if (type == EXP_REWARD) {
    const auto row = DictExt::GetExperienceDic(dicts, COMMON_EXPERIENCE);
    return row ? RewardInCave{ExperienceDicExt::GetIcon256AssetId(*row), ExperienceDicExt::GetTitle(*row),
                              static_cast<int32_t>(ValueAt(reward.params(), 0))}
               : RewardInCave();
  }
  return {};
}

CaveModel::CaveModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}

CaveModel::~CaveModel() = default;

const Dicts& CaveModel::Dictionaries() const { return _game->Get<IDictProvider>()->D(); }

CaveController::CaveController(Ref<CaveModel> model, Ref<CaveEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _caveService(ServiceFactory::GetService<CaveService>()),
      _commandsRepository(Make<CommandsRepository>(COMMANDS_TIMEOUT)) {}

CaveController::~CaveController() = default;

// The price of a search depends on the cave's level and on the battle account, so changes of both
// lead to ValidateSearchPrice(). The call at the end sets the first price, since the events tell
// only of later changes.
void CaveController::HandleRun() {
  Listen(_caveService, &CaveService::NewMonsterInCave, {this, &CaveController::HandleNewMonsterInCave});
  Listen(Model()->Game()->Get<WorldManager>()->Model()->OwnUserIsle->Events(),
         &BaseIsleEvents::BuildingStateChangedEvent, {this, &CaveController::HandleBuildingStateChanged});
  Listen(Model()->Game()->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &CaveController::ValidateSearchPrice});
  ValidateSearchPrice();
}

// Initialization is completed by OnCaveInfoAns(), once the answer is there, not by this call.
void CaveController::RequestFirstData() {
  AddBusyRequestToken(_caveService->GetCaveInfo())->AddResultHandler({this, &CaveController::OnCaveInfoAns});
}

// Dropped requests bring no answers that would take their commands out again, so the pending ones
// are discarded with them.
void CaveController::HandleRequestsDropped() { _commandsRepository->Dispose(); }

void CaveController::HandleBuildingStateChanged(uint32_t buildingTypeId) {
  if (buildingTypeId == BUILDING_CAVE) {
    ValidateSearchPrice();
  }
}

// The own isle's cave level selects a row, and the account turns that row into a price. If either
// step yields nothing, SearchPrice becomes an empty Money. The event is raised even when the price
// is the same as before.
void CaveController::ValidateSearchPrice() {
  const auto& game = Model()->Game();
  const uint32_t level =
      game->Get<WorldManager>()->Model()->OwnUserIsle->Model()->GetBuildingLevel(BUILDING_CAVE);
  const auto row = DictExt::GetCaveLevel(Model()->Dictionaries(), level);
  const auto price = row ? game->Get<AccountsManager>()->Model()->BattleAccount->GetCaveVisitPrice(row)
                         : BattleAccount::Price();
  Model()->SearchPrice = price ? Money::FromResourceSet(*price) : Money();
  Events()->SearchPriceChangedEvent();
}

void CaveController::RequestSearchCave() {
  // Fails while an earlier search is pending, so a second press sends nothing.
  if (_commandsRepository->TryAdd(SEARCH_CAVE)) {
    AddRequestToken(Model()->Game()->Get<UserManager>()->Payer()->Await(_caveService->SearchCave()))
        ->AddResultHandler({this, &CaveController::OnSearchCaveAns});
  }
}

void CaveController::OnSearchCaveAns(AnswerToken<protocol::cave::ProtoSearchCaveAns>& token) {
  // Taken out before the answer is judged, so that a failed search can be repeated at once.
  _commandsRepository->Remove(SEARCH_CAVE);
  const auto& answer = *token.Result();
  // When an error was handled, the cave stays as it was. Otherwise the first reward, if there is
  // one, goes along, and the monster counts as unconfirmed.
  if (!HandleErrorChain(answer.error_code(), ExpectedCaveErrors())) {
    HandleCaveState(MonsterOf(*Model(), answer),
                    answer.rewards().empty()
                        ? std::optional<RewardInCave>()
                        : RewardInCave::Create(answer.rewards(0), Model()->Dictionaries()),
                    false);
  }
}

void CaveController::OnCaveInfoAns(AnswerToken<protocol::cave::ProtoGetCaveInfoAns>& token) {
  // The state is filled in before initialization completes, so whoever waits for that finds it
  // ready.
  OnGetCaveInfo(*token.Result());
  CompleteInit();
}

// Serves both the first answer and later news. What it brings counts as confirmed and carries no
// reward, so the last find is cleared.
void CaveController::OnGetCaveInfo(const protocol::cave::ProtoGetCaveInfoAns& info) {
  HandleCaveState(MonsterOf(*Model(), info), {}, true);
}

void CaveController::HandleNewMonsterInCave(const Shared<protocol::cave::ProtoGetCaveInfoAns>& info) {
  // While 7 is awaited, news of 7 only confirms the monster already shown, and news of 9 replaces
  // the whole state. An awaited id of 0 means none, so news of an empty cave is never taken for a
  // confirmation.
  if (_waitingConfirmationMonsterId && info->monster_id() == _waitingConfirmationMonsterId) {
    _waitingConfirmationMonsterId = 0;
    Model()->MonsterStatusConfirmed = true;
    Events()->MonsterStatusChangedEvent();
  } else {
    OnGetCaveInfo(*info);
  }
}

// Monster and reward exclude each other: a reward is kept only if nobody was found. An unconfirmed
// monster 7 makes 7 the awaited id, while a confirmed state or an empty cave sets it to 0. The
// event comes last because its listeners may read any of these fields.
void CaveController::HandleCaveState(const Ref<MonsterData>& monster, std::optional<RewardInCave> reward,
                                     bool isConfirmed) {
  const auto model = Model();
  const uint32_t monsterId = monster ? monster->MonsterDic()->monster_id() : 0;
  model->SetMonster(monster);
  model->IsHorde = monster && DictExt::TryGetHordeDic(model->Dictionaries(), monsterId);
  model->MonsterStatusConfirmed = monster && isConfirmed;
  model->Reward = monster ? std::nullopt : std::move(reward);
  _waitingConfirmationMonsterId = isConfirmed ? 0 : monsterId;
  Events()->CaveStateChangedEvent();
}

void CaveController::AttackMonster() {
  // The cave is left only if the fight was really started; otherwise nothing changes.
  if (ArenaCombat::TryRun(Model()->Game(), Make<arena::AttackRequestedMonster>(Model()))) {
    Events()->DeinitEvent();
  }
}

void CaveController::KickMonster() {
  const auto monster = Model()->Monster();
  // The monster is tested first, so that a kick in an empty cave leaves no pending command behind
  // to block the next one.
  if (monster && _commandsRepository->TryAdd(KICK_MONSTER)) {
    const auto service = ServiceFactory::GetService<WorldService>();
    AddRequestToken(Model()->Game()->Get<UserManager>()->Payer()->Await(
                        service->KickMonster(Model()->OwnerId(), monster->MonsterDic()->monster_id())))
        ->AddResultHandler({this, &CaveController::HandleKicked});
  }
}

void CaveController::HandleKicked(AnswerToken<ProtoKickMonsterAns>& token) {
  _commandsRepository->Remove(KICK_MONSTER);
  const int32_t code = token.Result()->error_code();
  HandleErrorChain(code, ExpectedKickMonsterErrors());
  // Negative codes are failures and leave the monster where it is. MONSTER_NOT_FOUND is the
  // exception: the server has no such monster any more, so it is removed here too.
  if (code < 0 && code != ProtoKickMonsterAns::MONSTER_NOT_FOUND) {
    return;
  }
  // Held on to before the model is emptied, because the event at the end still has to name it.
  const auto monster = Model()->Monster();
  Model()->SetMonster({});
  Model()->IsHorde = false;
  if (const auto audio = Model()->Game()->Get<AudioManager>()->GameAudio()) {
    audio->PlaySound(Sounds::MONSTER_KICK);
  }
  Events()->CaveStateChangedEvent();
  // Only a kick that succeeded is published. After MONSTER_NOT_FOUND the cave is emptied just the
  // same, but no KickMonsterEvent follows.
  if (monster && code >= 0) {
    EventBus::Instance().CombatScope->KickMonsterEvent.Publish(
        [&](auto& args) { args.MonsterData = monster; });
  }
}

void CaveController::OpenInventory() {
  using protocol::dic::ArtikulMenuActionDic;
  // Gathers the types of all filters marked for the cave. A type named by two filters is listed
  // twice, which does not change the outcome of the lookup below.
  std::vector<uint32_t> types;
  for (const auto& filter : DictExt::GetArtikulTypeFiltersByFilterType(
           Model()->Dictionaries(), protocol::dic::ArtikulTypeFilters::SHOW_IN_CAVE)) {
    types.insert(types.end(), filter->artikul_types().begin(), filter->artikul_types().end());
  }
  ChestWindowOptions options;
  options.CustomActions = {ArtikulMenuActionDic::DISMANTLE_ACTION, ArtikulMenuActionDic::INFO_ACTION};
  // Both actions are offered, but only dismantling is listed as closing the window.
  options.CloseWindowActions = {ArtikulMenuActionDic::DISMANTLE_ACTION};
  // The list is moved into the lambda, which may be called long after this method has returned; a
  // reference to the local would dangle by then.
  options.CustomFilter = [types = std::move(types)](const ArtifactData& artifact) {
    return std::ranges::find(types, artifact.TypeId()) != types.end();
  };
  Model()->Game()->Get<InventoryManager>()->ShowChestWindow(std::move(options));
}

}  // namespace world
