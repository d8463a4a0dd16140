/*
 * Holds the views of the milestone tab and the mediator that drives them. The views know nothing
 * of the model: they are given data through their setters and pass presses on through events that
 * carry the pressed object itself. The section view gathers the parts behind accessors, which the
 * mediator uses to fill them one by one. A press on an activity passes through its group and the
 * section before the mediator hears of it, while one on a milestone is heard straight from the
 * list.
 */
#pragma once

#include "engine/scene/AuthoredTable.h"
#include "engine/ui/ListStore.h"
#include "engine/ui/ScrollArea.h"
#include "liveops/events/EventRewards.h"
#include "liveops/events/GdEventsController.h"
#include "liveops/events/StageContentGroups.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tabs/TabPages.h"
#include "views/requirements/RequirementsView.h"

namespace liveevents {

/// A stop of the road, and the piece of the road that leads through it.
class MilestoneStopView final : public Component {
 public:
  // `index` counts from 0 and must be the milestone's place in its event's list, because the stop
  // before it is looked up there. The player sees it one higher.
  void Show(const MilestoneData& milestone, int index);

 private:
  Authored<Text> _index{"_index"};
  Authored<Text> _progressValueField{"_progressValueField"};
  // Never shown together with `_progressCompleteIcon`. An unfinished stop of an event that doesn't
  // run shows neither.
  Authored<SceneObject> _progress{"_progress"};
  Authored<SceneObject> _progressCompleteIcon{"_progressCompleteIcon"};
  Authored<Text> _description{"_description"};
  Authored<SceneObject> _selector{"_selector"};
  Authored<SceneObject> _background{"_background"};
  /// How far the player has come on it.
  Authored<Image> _way{"_way"};
  // The look of `_background` for each state, by name.
  AuthoredTable<MilestoneProgressState, std::string> _looks{"_looks"};
};

/// A milestone on the road, which goes up and down in turn.
class MilestoneItemView final : public Component {
 public:
  // May be called again with another milestone; a press then sends the latest one.
  void SetData(const Ref<MilestoneData>& milestone, int index);

  Event<const Ref<MilestoneData>&> ClickEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickEvent(_data); }

  // Two layouts of the same stop, one above and one below the road. The parity of the index picks
  // which of them is filled and shown.
  Authored<MilestoneStopView> _up{"_up"};
  Authored<MilestoneStopView> _down{"_down"};
  Ref<MilestoneData> _data;
};

// Shows the milestones through holders, which are made once and then filled by index from `_data`.
// After a change of choice or progress a `Refresh` is enough, as the milestones themselves stay
// the same.
class MilestonesListScrollView final : public ScrollList {
 public:
  // Replaces all the stops and fits the width of the road to their number.
  void SetData(const std::vector<Ref<MilestoneData>>& milestones);

  Event<const Ref<MilestoneData>&> ClickEvent;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override;
  void UpdateViewsHolder(ListHolder& holder) override;
  void HandleClicked(const Ref<MilestoneData>& milestone) { ClickEvent(milestone); }

  /// A shorter road stands in the middle.
  Authored<float> _maxWidth{"_maxWidth"};
  // What one milestone adds to the width, until `_maxWidth` is reached.
  Authored<float> _stopWidth{"_stopWidth"};
  ListStore<Ref<MilestoneData>> _data{*this};
};

/// A button that leads to where something can be done.
class ActivityView final : public Component {
 public:
  void SetData(const Ref<GameActivityData>& activity);

  Event<const Ref<GameActivityData>&> ClickEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickEvent(_data); }

  Authored<Text> _text{"_text"};
  Authored<GameImage> _image{"_image"};
  // Kept for the press, which sends it on. `SetData` has to come before that.
  Ref<GameActivityData> _data;
};

/// The activities of one type under its name.
class GameActivityContentGroupView final : public Component {
 public:
  // Call it once for each view: activities are added and earlier ones aren't removed.
  void SetData(const ActivityGroupData& group);

  Event<const Ref<GameActivityData>&> ItemClickEvent;

 private:
  void HandleItemClicked(const Ref<GameActivityData>& activity) { ItemClickEvent(activity); }

  Authored<Text> _title{"_title"};
  Authored<SceneObject> _content{"_content"};
  // Copied into `_content` for each activity.
  Template<ActivityView> _activityTemplate{"_activityTemplate"};
};

/// The road through an event, and all about the milestone that is chosen on it.
class MilestonesEventSectionView final : public Component {
 public:
  MilestonesListScrollView& List() const { return *_list; }
  GameImage& Art() const { return *_art; }
  /// All about the chosen one; hidden without milestones.
  SceneObject& Details() const { return *_details; }
  Text& Title() const { return *_title; }
  Text& Description() const { return *_description; }
  ScrollArea& ContentScroll() const { return *_contentScroll; }
  RequirementsView& Requirements() const { return *_requirements; }
  ProgressBarWithText& Progress() const { return *_progress; }
  EventRewards& Rewards() const { return *_rewards; }

  ArtkulsStageContentGroupView& ArtikulsContent() const { return *_artikulsContent; }
  MedalsStageContentGroupView& MedalsContent() const { return *_medalsContent; }
  AvatarsStageContentGroupView& AvatarsContent() const { return *_avatarsContent; }
  CollectionsStageContentGroupView& CollectionsContent() const { return *_collectionsContent; }
  MonstersStageContentGroupView& MonstersContent() const { return *_monstersContent; }
  GiftsStageContentGroupView& GiftsContent() const { return *_giftsContent; }

  // Throws away the groups shown before and builds all of them anew, even if they are the same.
  void SetActivities(const std::vector<Ref<ActivityGroupData>>& groups);
  // Raised for a press in any of the groups, so a listener needn't follow the groups as they come
  // and go.
  Event<const Ref<GameActivityData>&> ActivityItemClickEvent;

 private:
  void HandleActivityClicked(const Ref<GameActivityData>& activity) { ActivityItemClickEvent(activity); }

  Authored<MilestonesListScrollView> _list{"_list"};
  Authored<GameImage> _art{"_art"};
  Authored<SceneObject> _details{"_details"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<ScrollArea> _contentScroll{"_contentScroll"};
  Authored<RequirementsView> _requirements{"_requirements"};
  Authored<ProgressBarWithText> _progress{"_progress"};
  // Its key differs from the field's name, unlike the others here, so the two must not be matched
  // by habit.
  Authored<EventRewards> _rewards{"_rewardsOwner"};
  Authored<ArtkulsStageContentGroupView> _artikulsContent{"_artikulsContent"};
  Authored<MedalsStageContentGroupView> _medalsContent{"_medalsContent"};
  Authored<AvatarsStageContentGroupView> _avatarsContent{"_avatarsContent"};
  Authored<CollectionsStageContentGroupView> _collectionsContent{"_collectionsContent"};
  Authored<MonstersStageContentGroupView> _monstersContent{"_monstersContent"};
  Authored<GiftsStageContentGroupView> _giftsContent{"_giftsContent"};
  Authored<SceneObject> _activityContent{"_activityContent"};
  Template<GameActivityContentGroupView> _activityGroupTemplate{"_activityGroupTemplate"};
};

// Draws the chosen milestone and keeps it up to date. It is split so that each piece of news
// redraws little: changed triggers touch the list and the requirements, changed content touches
// the gifts too, and new rewards touch the rewards alone.
class MilestoneViewMediator final
    : public TabMediator<GdEventsModel, GdEventsEvents, GdEventsController, MilestonesEventSectionView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<MilestonesEventSectionView>& view) override;

  void HandleListClick(const Ref<MilestoneData>& milestone);
  // Serves both the first drawing and a later choice. It redraws all the details even if the
  // milestone is the same, so callers that want to spare this must compare first.
  void Select(const Ref<MilestoneData>& milestone);
  void ShowRequirements(const MilestoneData& milestone);
  void ShowStages(MilestoneData& milestone);
  // Needs a milestone that is already selected on the event.
  void HandleGifts();
  // Also asks the controller for the rewards when they can't be shown yet.
  void HandleRewards(const Ref<MilestoneData>& milestone);
  void HandleContentChanged();
  void HandleTriggersUpdate();
  void HandleActivityClick(const Ref<GameActivityData>& activity);

  /// Whose choice was told last.
  Ref<MilestoneData> _told;
};

}  // namespace liveevents
