/*
 * Keeps which ranks of one medal a player holds and derives the current and the next rank from
 * them. AddMedalInfo and RemoveMedalById change the held ranks and then call ValidateState, which
 * sets both numbers. The medal getters look these numbers up in the group, so they need an object
 * made by Create.
 */
#include "data/medals/MedalData.h"

#include <algorithm>

#include "data/rows/DicPlayerExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"

MedalData::MedalData() = default;
MedalData::~MedalData() = default;

Ref<MedalData> MedalData::Create(Ref<::MedalDicGroup> medalDicGroup) {
  const auto medal = Make<MedalData>();
  medal->_medalDicGroup = std::move(medalDicGroup);
  medal->ValidateState();
  return medal;
}
// ValidateState is left out because it reads the group, which is null here; both ranks stay 0.
Ref<MedalData> MedalData::CreateEmpty() { return Make<MedalData>(); }

Ref<MedalDicWrapper> MedalData::FirstRankMedal() const {
  return _medalDicGroup->GetMedalDicByRank(_medalDicGroup->FirstRank());
}
Ref<MedalDicWrapper> MedalData::CurrentMedal() const {
  return _medalDicGroup->GetMedalDicByRank(_currentRank);
}
Ref<MedalDicWrapper> MedalData::NextMedal() const { return _medalDicGroup->GetMedalDicByRank(_nextRank); }

uint32_t MedalData::SortOrder() const {
  const auto row = FirstRankMedal()->Data();
  return row ? row->sort_order() : 0;
}

std::string MedalData::FilterTitles() const {
  std::string titles;
  for (const auto& [rank, medal] : _medalDicGroup->MedalsByRank()) {
    titles += medal->Data() ? MedalDicExt::GetTitle(*medal->Data()) : "";
  }
  return CultureInfo::Current().ToLower(titles);
}

void MedalData::AddMedalInfo(Shared<protocol::main::MedalInfo> medalInfo) {
  constexpr float MILLIS = 1000;
  // Rank and timer have to be read before medalInfo is moved into the map. The timer comes in
  // milliseconds: 1500 becomes 1.5 seconds, and 0 means no timer at all.
  const uint32_t rank = _medalDicGroup->GetRank(medalInfo->medal_id());
  const uint64_t left = medalInfo->backtimer();
  _backtime = left ? Make<BackTime>(static_cast<float>(left) / MILLIS) : Ref<BackTime>();
  _medalInfos[rank] = std::move(medalInfo);
  ValidateState();
}

void MedalData::RemoveMedalById(uint32_t medalId) {
  const auto held = std::ranges::find_if(
      _medalInfos, [&](const auto& entry) { return entry.second->medal_id() == medalId; });
  if (held != _medalInfos.end()) {
    _medalInfos.erase(held);
    _backtime = nullptr;
  } else {
    Debug::LogError(
        "MedalData: can't remove medal with id {0} from MedalData, there are no such medal in "
        "MedalInfos",
        medalId);
  }
  ValidateState();
}

void MedalData::ValidateState() {
  const auto& ranks = _medalDicGroup->MedalsByRank();
  _currentRank = _medalInfos.empty() ? 0 : _medalInfos.rbegin()->first;
  // Takes the first rank above the highest one held, so gaps below are ignored: with 1 and 3 held
  // out of 1 to 4 the next is 4.
  const auto next = ranks.upper_bound(_currentRank);
  _nextRank = next == ranks.end() ? 0 : next->first;
}
