#pragma once

#include <map>
#include <unordered_map>

#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "items/market/MarketLots.h"
#include "ui/GameTable.h"

class ArtifactCache;
class BackTime;
class IGame;
namespace bank {
class BankModel;
}
namespace protocol::dic {
class MarketOptionsDic;
}
namespace protocol::shop {
class ProtoGetMarketArtifactsAns;
class UserArtifactWithMarketBacktimer;
}  // namespace protocol::shop

class MarketEvents final : public AbstractMVCEvents {
 public:
  /// What players sell is known; again after a lost line.
  Event<> MarketArtifactsRequestedEvent;
  /// `ExtraArtifactsResult` is another list.
  Event<> ExtraArtifactsRequestedEvent;
  /// The guild may sell other things now.
  Event<> MarketLotsChangedEvent;
  /// Players have put up the first ones; the others are gone.
  Event<const MarketLotList&, const MarketLotList&> ArtifactsListChangedEvent;
};

/// What the market sells while its window is open: lots of players, which the server tells, and those of the
/// mages' guild, which are offers of the bank.
class MarketModel final : public AbstractModel {
 public:
  using Record = Shared<protocol::shop::UserArtifactWithMarketBacktimer>;
  /// The kinds of filters that belong to the market.
  static constexpr uint32_t FilterType = 4;

  /// Without a bank the guild sells nothing.
  MarketModel(Ref<UserData> user, Ref<ArtifactCache> artifacts, Ref<bank::BankModel> bank, Ref<IGame> game);
  ~MarketModel() override;
  void Dispose() override;

  // ---- Lots of players, by their titles.

  const MarketLotList& UserLots() const { return _userLots; }
  /// None if it isn't on sale.
  MarketLot FindUserLot(uint64_t artifactId) const;
  /// Takes the place of all that were there.
  void PopulateMarketArtifacts(const Shared<protocol::shop::ProtoGetMarketArtifactsAns>& answer);
  /// Returns those that are new.
  MarketLotList AddArtifacts(const std::vector<Record>& records);
  /// Returns those that were there.
  template <class Ids>
  MarketLotList RemoveArtifacts(const Ids& artifactIds) {
    return RemoveArtifacts(std::vector<uint64_t>(artifactIds.begin(), artifactIds.end()));
  }
  MarketLotList RemoveArtifacts(const std::vector<uint64_t>& artifactIds);

  // ---- Lots of the guild. Some come and go by the clock.

  const MarketLotList& MarketOptions() const { return _marketOptions; }
  /// When they do, by the server's answer.
  void ScheduleOptions(const protocol::shop::ProtoGetMarketArtifactsAns& answer);
  void RemoveExpiredElements();
  void AddScheduledElements();
  /// When the next one goes or comes; empty if none will.
  Ref<BackTime> NextEnd() const;
  Ref<BackTime> NextStart() const;

  // ---- What is shown beside a lot. Each call makes another list, but a seller's is kept.

  using SharedLots = Shared<const MarketLotList>;
  const SharedLots& ExtraArtifactsResult() const { return _extraArtifactsResult; }
  bool ContainsInCache(uint64_t artifactId) const { return _cachedOtherArtifacts.contains(artifactId); }
  void EnableArtifactsFromCache(uint64_t artifactId);
  /// The seller of `artifactId` also sells these.
  template <class Ids>
  void CacheOtherArtifacts(uint64_t artifactId, const Ids& others) {
    CacheOtherArtifacts(artifactId, std::vector<uint64_t>(others.begin(), others.end()));
  }
  void CacheOtherArtifacts(uint64_t artifactId, std::vector<uint64_t> others);
  /// Items of the same type.
  void GetSimilarArtifacts(const MarketLotData& target, const MarketLotList& candidates);
  /// Those that make a set with it, else those of the same type.
  void GetOptionsLots(const MarketLotData& target, const MarketLotList& candidates);
  /// Any few.
  void GetRandomOptionsArtifacts(const MarketLotList& candidates);

 private:
  struct MarketOptionWithBacktime {
    uint32_t OptionId = 0;
    Ref<BackTime> StartBackTime;
    Ref<BackTime> EndBackTime;
  };

  /// A new lot, or the one that is there already with its newer record.
  std::pair<MarketLot, bool> TakeRecord(const Record& record);
  MarketLot MakeOption(const Row<protocol::dic::MarketOptionsDic>& row);
  void RemoveOption(uint32_t optionId);
  Shared<const MarketKindName> NameOf(const ArtifactData& artifact);

  Ref<IGame> _game;
  Ref<ArtifactCache> _artifacts;
  Ref<bank::BankModel> _bank;
  const int32_t _maxSimilarItemsCount;
  /// A market has thousands of items, but only some hundred kinds.
  std::unordered_map<uint32_t, Shared<const MarketKindName>> _names;
  MarketLotList _userLots;
  std::unordered_map<uint64_t, MarketLot> _userLotsById;
  MarketLotList _marketOptions;
  // The next one is the last.
  std::vector<MarketOptionWithBacktime> _removeStackSorted;
  std::vector<MarketOptionWithBacktime> _addStackSorted;
  SharedLots _extraArtifactsResult;
  /// All lots of a seller share one list.
  std::unordered_map<uint64_t, Shared<MarketLotList>> _cachedOtherArtifacts;
};
