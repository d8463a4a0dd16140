#pragma once

#include <array>
#include <optional>
#include <vector>

#include "data/cost/Money.h"
#include "data/tables/Row.h"
#include "engine/Shared.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/time/BackTime.h"

class ArtifactData;
class IGame;
namespace protocol::dic {
class SlotMachineDic;
class WinCombinationDic;
}  // namespace protocol::dic
namespace protocol::small_games {
enum ProtoRegisterVisitAns_RegisterVisitStatus : int;
enum SlotMachineType : int;
class FreeAttemptsInfo;
class ProtoGetLastJackpotInfoAns;
class ProtoLaunchWheelsAns;
class ProtoRegisterVisitAns;
class ProtoRegisterVisitAns_DailyRewards;
}  // namespace protocol::small_games

/// The two slot machines, what was won on them and waits to be taken, and the rewards for daily visits.
class SmallGamesModel final : public AbstractModel {
 public:
  using SlotMachineType = protocol::small_games::SlotMachineType;
  using Spin = protocol::small_games::ProtoLaunchWheelsAns;

  /// A series of days, each with its reward. Nothing waits until the server has told of the visit.
  class DailyRewardsInfo final : public Object {
   public:
    using Visit = protocol::small_games::ProtoRegisterVisitAns;
    using VisitStatus = protocol::small_games::ProtoRegisterVisitAns_RegisterVisitStatus;
    using DailyReward = protocol::small_games::ProtoRegisterVisitAns_DailyRewards;

    void Init(Shared<Visit> registerVisitAns);
    /// None before the first answer.
    const Shared<Visit>& RegisterVisitAns() const { return _registerVisitAns; }

    VisitStatus Status() const;
    void SetStatus(VisitStatus value);
    bool CanTakeAdditional() const;
    /// One for each day; they are the answer's own.
    const std::vector<Shared<DailyReward>>& DailyRewards() const { return _dailyRewards; }
    /// None if the series has no such day.
    Shared<DailyReward> TodaysReward() const;

    /// Also if it stays the same.
    Event<> DailyRewardsStatusChangedEvent;

   private:
    Shared<Visit> _registerVisitAns;
    std::vector<Shared<DailyReward>> _dailyRewards;
  };

  /// Who has emptied a machine last.
  struct JackpotInfo {
    std::string Nickname;
    Money Resources;
    Ref<UserData> User;
    std::string DateString;
  };

  struct SlotMachine {
    /// Empty if the static data lacks it.
    Row<protocol::dic::SlotMachineDic> Dic;
    uint32_t FreeAttempts = 0;
    /// Milliseconds to the next free one, as the server has told; 0 while there are some.
    uint32_t RemainTime = 0;
    Ref<BackTime> FreeSpinBacktime = Make<BackTime>(0.0f);
    /// How many spins the player bought at once.
    uint32_t LastScrollCount = 1;
    /// None until it was asked for.
    std::optional<Money> Jackpot;
    std::optional<JackpotInfo> LastJackpot;
    /// Those of the player's level, and of all levels that he has had since the game began.
    std::vector<Row<protocol::dic::WinCombinationDic>> WinCombinations;
  };

  struct StoredArtifact {
    /// Of its tab in the chest.
    int32_t SortOrder;
    Ref<ArtifactData> Artifact;
  };

  SmallGamesModel(Ref<IGame> game, Ref<UserData> user);
  ~SmallGamesModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  const Ref<DailyRewardsInfo> DailyRewards = Make<DailyRewardsInfo>();

  // ---- The machines

  /// That the player looks at, or looked at last.
  SlotMachineType CurrentSlotMachineType;
  SlotMachine& Machine(SlotMachineType type);
  SlotMachine& CurrentMachine() { return Machine(CurrentSlotMachineType); }
  static MoneyType CurrencyOf(SlotMachineType type);
  uint32_t TotalFreeAttempts() const;

  void PopulateModel(const Shared<DailyRewardsInfo::Visit>& visit);
  void SetFreeAttempts(const protocol::small_games::FreeAttemptsInfo& freeAttempts, SlotMachineType type);
  void SetJackpot(const protocol::ResourceSet& jackpot, SlotMachineType type);
  /// Without a winner nothing changes.
  void SetLastJackpot(const Shared<protocol::small_games::ProtoGetLastJackpotInfoAns>& answer,
                      SlotMachineType type);
  /// None before the first one.
  Shared<const Spin> WheelResult;

  // ---- What was won and waits in the storage

  bool HasDrop = false;
  /// In the server's order, without what no tab of the chest shows.
  std::vector<StoredArtifact> ArtifactsWithSortOrders;
  void SetLastDrop(const std::vector<Ref<ArtifactData>>& artifacts);
  /// As it was announced last.
  int32_t RewardNotificationsCount = -1;

 private:
  Ref<IGame> _game;
  std::array<SlotMachine, 2> _machines;
};

class SmallGamesEvents final : public AbstractMVCEvents {
 public:
  using SlotMachineType = protocol::small_games::SlotMachineType;

  Event<> VisitRegisteredEvent;
  Event<SlotMachineType> LastJackpotRequestedEvent;
  Event<SlotMachineType> JackpotRequestedEvent;
  /// False if the machine hasn't turned: the server refused, or its answer was lost.
  Event<SlotMachineType, bool> WheelResultReceivedEvent;
  /// They are known, also if nobody had to ask.
  Event<> FreeAttemptsRequestedEvent;
  Event<> LastDropRequestedEvent;
  /// Something may have been taken out of the storage.
  Event<> StorageChangedEvent;
  Event<> DailyBonusTakenEvent;
  Event<> CanTakeAdditionalChangedEvent;
  /// Another number of things waits in the storage.
  Event<int32_t> RewardSlotMachineNotificationsCountChangedEvent;
  /// Of both machines together; also if it stays the same.
  Event<int32_t> FreeAttemptsCountChanged;
};
