/*
 * Holds a live event with its milestones and works out the player's progress from his trigger
 * counters. The milestone list is built at the first GetMilestones and kept until ResetMilestones,
 * together with the selection. Progress isn't stored: percentage, state and the summary row all go
 * back to GetProgress of a single milestone. At program start the file also registers functions in
 * EventSources that read titles, ids and texts from these types.
 */
#include "liveops/events/GdEventData.h"

#include <algorithm>
#include <cmath>

#include "data/info/InformationRows.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/bus/EventSources.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "liveops/events/GdEventCategories.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"

namespace liveevents {

// _id is declared before _gameEventDic, so the id is read before the row is moved away. Swapping
// the two members would break that.
GdEventData::GdEventData(Row<protocol::dic::GameEventDic> gameEventDic,
                         Ref<liveevents::RewardProvider> rewards, Ref<UserData> user)
    : BackTime(Make<::BackTime>(0)),
      _id(gameEventDic->event_id()),
      _gameEventDic(std::move(gameEventDic)),
      _rewards(std::move(rewards)),
      _user(std::move(user)) {}
GdEventData::~GdEventData() = default;

// The row and the rewards stay, so title and id can still be read. Progress of a milestone with
// restrictions can't, since it needs the user.
void GdEventData::Dispose() {
  ResetMilestones();
  _category = nullptr;
  _user = nullptr;
}

bool GdEventData::IsActive() const { return _gameEventDic->active(); }
std::string GdEventData::Title() const { return GameEventExt::GetTitle(*_gameEventDic); }

const std::vector<Ref<MilestoneData>>& GdEventData::GetMilestones() {
  // A row set later doesn't touch a list already built; ResetMilestones has to come first for the
  // new milestones to appear.
  if (_milestones.empty() && !_gameEventDic->milestones().empty()) {
    for (const auto& row : _gameEventDic->milestones()) {
      _milestones.push_back(Make<MilestoneData>(this, PartOf(_gameEventDic, row)));
    }
    SetSelectedMileStone(_milestones.front());
  }
  return _milestones;
}

void GdEventData::ResetMilestones() {
  _milestones.clear();
  _selectedMilestone = nullptr;
}

void GdEventData::SetSelectedMileStone(const Ref<MilestoneData>& milestone) {
  // The old flag is cleared before the new one is set, so selecting the same milestone again
  // leaves it selected. Null just deselects.
  if (_selectedMilestone) {
    _selectedMilestone->Selected = false;
  }
  _selectedMilestone = milestone;
  if (_selectedMilestone) {
    _selectedMilestone->Selected = true;
  }
}

float GdEventData::GetProgress(const Milestone& milestone) const {
  int64_t total = 0;
  int64_t reached = 0;
  for (const auto& restriction : milestone.restrictions()) {
    total += restriction.lower_bound();
    // Each counter is capped at its bound, so that excess in one can't make up for another. Bounds
    // 10 and 30 with counters 50 and 15 give 10 + 15 of 40, that is 0.625.
    reached += std::min(restriction.lower_bound(),
                        _user->Triggers()->TryGetValue(restriction.trigger_id())->value());
  }
  // A milestone that asks for nothing is complete, which also avoids dividing by zero.
  return total == 0 ? 1 : static_cast<float>(reached) / static_cast<float>(total);
}

float GdEventData::GetRoundedPercentage(const Milestone& milestone) const {
  const float percentage = GetProgress(milestone) * 100;
  // Rounding to the nearest would turn 99.6 into 100 and 0.2 into 0. Here they become 99 and 1,
  // while exact 0 and 100 stay.
  return percentage > 99  ? std::floor(percentage)
         : percentage < 1 ? std::ceil(percentage)
                          : std::nearbyint(percentage);
}

MilestoneProgressState GdEventData::GetProgressState(const MilestoneData& milestone) const {
  using enum MilestoneProgressState;
  // Without the flag the counters are ignored, so even a finished milestone reads as UNKNOWN.
  const float progress = IsActive() ? GetProgress(*milestone.MilestoneDic()) : 0;
  return progress <= 0 ? UNKNOWN : progress < 1 ? IN_PROGRESS : COMPLETE;
}

Ref<ValueRow> GdEventData::GetProgress() const {
  const auto& milestones = _gameEventDic->milestones();
  const auto completed = std::ranges::count_if(
      milestones, [this](const Milestone& milestone) { return GetProgress(milestone) >= 1; });
  const auto row = Make<ValueRow>(GameLocalization::GetValue("GD_EVENTS/EVENT/TABS/MILESTONE_LABEL"));
  // An event without milestones counts as complete, with 0 of 0. Unlike the state above, this
  // count doesn't depend on the event running.
  row->IsValid = completed >= milestones.size();
  row->Value = StringExt::Replacer(
      GameLocalization::GetValue("GD_EVENTS/EVENT/PROGRESS_ROW"),
      {{"current", std::to_string(completed)}, {"total", std::to_string(milestones.size())}});
  return row;
}

namespace {

// The constant exists for its initializer: the comma expression makes the assignments in turn
// while static objects are set up, and the last one is converted to bool.
const bool IS_DONE((
    EventSources::Get().EventTitle = [](const GdEventData& evt) { return evt.Title(); },
    EventSources::Get().EventId = [](const GdEventData& evt) { return evt.Id(); },
    EventSources::Get().MilestoneTitle =
        [](const MilestoneData& milestone) { return MilestoneExt::GetTitle(*milestone.MilestoneDic()); },
    EventSources::Get().ActivityText =
        [](const GameActivityData& activity) { return GameActivityDicExt::GetTextOnWidget(*activity.Dict); },
    EventSources::Get().ActivityUri = [](const GameActivityData& activity) { return activity.Uri(); }));

}  // namespace

}  // namespace liveevents
