#pragma once

#include <string>

#include "data/medals/MedalDicGroup.h"

class BackTime;
namespace protocol::main {
class MedalInfo;
}

/// A medal as one player has it: which of its ranks, and until when.
class MedalData final : public Object {
 public:
  using Infos = std::map<uint32_t, Shared<protocol::main::MedalInfo>>;

  /// Not held yet. The group has a rank.
  static Ref<MedalData> Create(Ref<::MedalDicGroup> medalDicGroup);
  /// An empty place of a list: without a group.
  static Ref<MedalData> CreateEmpty();

  MedalData();
  ~MedalData() override;

  const Ref<::MedalDicGroup>& MedalDicGroup() const { return _medalDicGroup; }
  /// Those held, by rank.
  const Infos& MedalInfos() const { return _medalInfos; }
  bool IsMedalAchieved(uint32_t rankId) const { return _medalInfos.contains(rankId); }

  /// The highest one held; 0 without any.
  uint32_t CurrentRank() const { return _currentRank; }
  /// The one to get now; 0 if the last one is held.
  uint32_t NextRank() const { return _nextRank; }
  Ref<MedalDicWrapper> FirstRankMedal() const;
  // None if there is no such rank.
  Ref<MedalDicWrapper> CurrentMedal() const;
  Ref<MedalDicWrapper> NextMedal() const;

  /// What is left of the medal that came last; none if that one stays.
  const Ref<BackTime>& Backtime() const { return _backtime; }
  uint32_t SortOrder() const;
  /// The titles of all ranks, for searches.
  std::string FilterTitles() const;

  // ---- For the model.

  void AddMedalInfo(Shared<protocol::main::MedalInfo> medalInfo);
  void RemoveMedalById(uint32_t medalId);

 private:
  void ValidateState();

  Ref<::MedalDicGroup> _medalDicGroup;
  Infos _medalInfos;
  uint32_t _currentRank = 0;
  uint32_t _nextRank = 0;
  Ref<BackTime> _backtime;
};
