/*
 * Holds the state of both slot machines, the daily visit and the storage, and turns server answers
 * into it. A visit answer goes through PopulateModel, which fills the daily rewards and adds the
 * winning combinations for the player's level. Later answers reach the setters for free attempts,
 * jackpots and stored artifacts. Those setters raise none of the SmallGamesEvents, so telling the
 * views is left to the caller; DailyRewardsInfo raises its own event.
 */
#include "liveops/smallgames/SmallGamesModel.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/Format.h"
#include "framework/app/IGame.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"

using namespace protocol::small_games;

// The days

void SmallGamesModel::DailyRewardsInfo::Init(Shared<Visit> registerVisitAns) {
  // Stored first, because the records below are taken from the member and share the answer's
  // ownership.
  _registerVisitAns = std::move(registerVisitAns);
  _dailyRewards = ShareRecords(_registerVisitAns, *_registerVisitAns->mutable_daily_rewards());
  DailyRewardsStatusChangedEvent();
}

SmallGamesModel::DailyRewardsInfo::VisitStatus SmallGamesModel::DailyRewardsInfo::Status() const {
  // Before the first answer the bonus counts as taken, so none is offered too early.
  return _registerVisitAns ? _registerVisitAns->status() : ProtoRegisterVisitAns::BONUS_ALREADY_TAKEN;
}
void SmallGamesModel::DailyRewardsInfo::SetStatus(VisitStatus value) {
  // Needs an answer from Init. It writes into that answer, so RegisterVisitAns() shows the new
  // status too.
  _registerVisitAns->set_status(value);
  DailyRewardsStatusChangedEvent();
}
bool SmallGamesModel::DailyRewardsInfo::CanTakeAdditional() const {
  return _registerVisitAns && _registerVisitAns->can_take_additional();
}

Shared<SmallGamesModel::DailyRewardsInfo::DailyReward> SmallGamesModel::DailyRewardsInfo::TodaysReward()
    const {
  const uint32_t day = _registerVisitAns ? _registerVisitAns->day_number() : 0;
  // Days count from 1: day 1 is element 0. With 7 rewards, day 7 gives element 6, while 0 and 8
  // give none.
  return day >= 1 && day <= _dailyRewards.size() ? _dailyRewards[day - 1] : nullptr;
}

// The machines

SmallGamesModel::SmallGamesModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), CurrentSlotMachineType(DIAMOND_MACHINE), _game(std::move(game)) {
  const Dicts dicts = _game->Get<IDictProvider>()->D();
  // A row's place in the table picks the machine, so the first row must be the diamond machine's,
  // as Machine() expects. The smaller size keeps surplus rows out and leaves Dic empty for absent
  // ones.
  for (int i = 0; i < std::min<int>(dicts->slot_machine_size(), _machines.size()); ++i) {
    _machines[static_cast<size_t>(i)].Dic = PartOf(dicts, dicts->slot_machine(i));
  }
}
SmallGamesModel::~SmallGamesModel() = default;

void SmallGamesModel::Dispose() {
  AbstractModel::Dispose();
  ArtifactsWithSortOrders.clear();
  for (SlotMachine& machine : _machines) {
    machine.WinCombinations.clear();
  }
}

SmallGamesModel::SlotMachine& SmallGamesModel::Machine(SlotMachineType type) {
  // Any type other than DIAMOND_MACHINE lands on the second machine.
  return _machines[type == DIAMOND_MACHINE ? 0 : 1];
}

MoneyType SmallGamesModel::CurrencyOf(SlotMachineType type) {
  return type == DIAMOND_MACHINE ? MoneyType::DIAMONDS : MoneyType::ONYXES;
}

uint32_t SmallGamesModel::TotalFreeAttempts() const {
  return _machines[0].FreeAttempts + _machines[1].FreeAttempts;
}

void SmallGamesModel::PopulateModel(const Shared<DailyRewardsInfo::Visit>& visit) {
  HasDrop = visit->slot_machine_has_drop();
  DailyRewards->Init(visit);
  const Dicts dicts = _game->Get<IDictProvider>()->D();
  for (const auto& row : dicts->slot_machine_combinations()) {
    // Both ends belong to the range: a row for levels 5 to 10 is kept at 5 and at 10.
    if (row.min_level() > User()->Level() || row.max_level() < User()->Level()) {
      continue;
    }
    auto& known = Machine(row.machine_id()).WinCombinations;
    // A later visit replaces a known combination by its id instead of adding it twice.
    const auto same = std::ranges::find(
        known, row.combination_id(), [](const auto& combination) { return combination->combination_id(); });
    if (same == known.end()) {
      known.push_back(PartOf(dicts, row));
    } else {
      *same = PartOf(dicts, row);
    }
  }
}

void SmallGamesModel::SetFreeAttempts(const FreeAttemptsInfo& freeAttempts, SlotMachineType type) {
  SlotMachine& machine = Machine(type);
  machine.FreeAttempts = freeAttempts.free_attempts();
  machine.RemainTime = freeAttempts.remain_time();
  // Milliseconds become seconds: 90000 gives 90. This countdown runs on, while RemainTime keeps
  // the told value until the next call.
  machine.FreeSpinBacktime->SetBacktime(static_cast<float>(freeAttempts.remain_time()) / 1000);
}

void SmallGamesModel::SetJackpot(const protocol::ResourceSet& jackpot, SlotMachineType type) {
  const MoneyType currency = CurrencyOf(type);
  Machine(type).Jackpot =
      Money::FromResource(currency, ResourceSetExt::GetValue(jackpot, ToResource(currency)));
}

void SmallGamesModel::SetLastJackpot(const Shared<ProtoGetLastJackpotInfoAns>& answer, SlotMachineType type) {
  if (!answer->has_user_info()) {
    return;
  }
  const MoneyType currency = CurrencyOf(type);
  // Points into the answer and shares its ownership, so the user record stays alive without a
  // copy.
  const Shared<protocol::UserInfo> winner(answer, answer->mutable_user_info());
  Machine(type).LastJackpot = {
      .Nickname = winner->nick(),
      .Resources =
          Money::FromResource(currency, ResourceSetExt::GetValue(answer->jackpot(), ToResource(currency))),
      .User = _game->Get<CacheManager>()->UsersBasic()->GetData(winner),
      .DateString = FormatDate(static_cast<int64_t>(answer->time()), "dd.MM.yyyy"),
  };
}

// The storage

void SmallGamesModel::SetLastDrop(const std::vector<Ref<ArtifactData>>& artifacts) {
  // Counts everything, also what no tab takes, so HasDrop can be true while the list below is
  // empty.
  HasDrop = !artifacts.empty();
  ArtifactsWithSortOrders.clear();
  const auto& filters = _game->Get<InventoryManager>()->Model()->GetAllArtikulTypeFilters();
  for (const auto& artifact : artifacts) {
    // The first tab that knows the artifact's type decides its sort order.
    const auto filter = std::ranges::find_if(filters, [&](const Ref<InventoryMetaFilterData>& tab) {
      return tab->ArtikulFilterById.contains(artifact->TypeId());
    });
    if (filter != filters.end()) {
      ArtifactsWithSortOrders.push_back({(*filter)->SortOrder(), artifact});
    }
  }
}
