#pragma once

#include "clans/bosses/BossWindow.h"
#include "engine/ui/Button.h"
#include "ui/elements/Buttons.h"
#include "ui/lists/RecordList.h"
#include "views/players/PlayerRow.h"

namespace boss {

/// A captain with his place and score. It can be pressed if the player has fought for him and the rewards are
/// shared.
class BossRatingListItemView final : public RecordRow<Ref<BossCaptainRatingData>> {
  void ApplyArgs() override;
  void ShowCaptain() { _captain->SetUser(Record()->Captain->User()); }

  Authored<PlayerRow> _captain{"_captain"};
  /// The player has fought for him.
  Authored<SceneObject> _myCaptainMarker{"_myCaptainMarker"};
};

class BossRatingListAdapter final : public RecordList<Ref<BossCaptainRatingData>, BossRatingListItemView> {};

/// One of the best three, from head to foot.
class BossTopLeaderView final : public Component {
 public:
  /// None hides him.
  void SetCaptainRating(const Ref<BossCaptainRatingData>& value);

  void OnDestroy() override { _captainRating = nullptr; }

 private:
  void ShowCaptain();

  Authored<players::UserView> _userView{"_userView"};
  Authored<CultView> _cult{"_cult"};
  Authored<Text> _nickname{"_nickname"};
  Authored<Text> _place{"_place"};
  Ref<BossCaptainRatingData> _captainRating;
};

/// All captains, by what their teams have taken from the boss.
class BossRatingView final : public AbstractBossWindowView {
 public:
  BossRatingListAdapter& ListAdapter() const { return *_listAdapter; }
  GreenToggle& OnlyMyCaptains() const { return *_greenToggle; }

  /// `shown`: those of them that the list has. `own`: none if the player leads no team.
  void Show(const std::vector<Ref<BossCaptainRatingData>>& ratings,
            const std::vector<Ref<BossCaptainRatingData>>& shown, const Ref<BossCaptainRatingData>& own);

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  /// From the first to the third.
  AuthoredList<BossTopLeaderView> _topLeaders{"_topLeaders"};
  Authored<BossRatingListAdapter> _listAdapter{"_listAdapter"};
  Authored<BossRatingListItemView> _ownRatingListItemView{"_ownRatingListItemView"};
  Authored<SceneObject> _ownRatingLabel{"_ownRatingLabel"};
  Authored<BossPossibleEmptyWindowStateController> _stateController{"_stateController"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<GreenToggle> _greenToggle{"_greenToggle"};
};

class BossRatingViewMediator final : public BossWindowViewMediator<BossRatingView> {
 public:
  using BossWindowViewMediator<BossRatingView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossRatingView>& view) override;
  void Request() { Controller()->GetRating(); }
  void HandleRating(const std::vector<Ref<BossCaptainRatingData>>& ratings);
  void Show();
  void ShowRewards(const Ref<BossCaptainRatingData>& rating);

  std::vector<Ref<BossCaptainRatingData>> _currentRatings;
};

}  // namespace boss
