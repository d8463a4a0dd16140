#pragma once

#include "competition/vortex/VortexRatingController.h"
#include "ui/tabs/TabPages.h"

class Button;
class GameAssetViewRawImage;
class LevelCounter;
class RewardsRender;
class Text;

/// One of the best, with the gift for his voters.
class GreatUserView final : public Component {
 public:
  void Init(const Ref<GreatUserData>& data, const Dicts& dicts);
  /// None if nobody has this place.
  const Ref<GreatUserData>& UserData() const { return _userData; }
  void ShowLikes();
  void ShowRewards();
  void SetCanBeLiked(bool canBe);

  Event<GreatUserView&> LikeButtonClickedEvent;

  void Awake() override;

 private:
  void HandleLiked() { LikeButtonClickedEvent(*this); }

  Authored<Button> _likeButton{"_likeButton"};
  /// Flies up when a vote has been counted.
  Authored<SceneObject> _heart{"_heart"};
  Authored<Text> _vortexRating{"_vortexRating"};
  Authored<Text> _likesRating{"_likesRating"};
  Authored<GameAssetViewRawImage> _avatarView{"_avatarView"};
  Authored<RewardsRender> _rewardsView{"_rewardsView"};
  Authored<LevelCounter> _level{"_level"};
  Authored<Text> _nickname{"_nickname"};
  Ref<GreatUserData> _userData;
};

class GreatOnesView final : public Component {
 public:
  /// The first of them, if there are more than places. Spare places stay empty.
  void Init(const std::vector<Ref<GreatUserData>>& users, const Dicts& dicts);
  const AuthoredList<GreatUserView>& GreatUsers() const { return _greatUsers; }
  Text& RatingPointsText() const { return *_ratingPointsText; }
  void SetIsLoaded(bool isLoaded);

 private:
  AuthoredList<GreatUserView> _greatUsers{"_greatUsers"};
  Authored<Text> _ratingPointsText{"_ratingPointsText"};
  Authored<SceneObject> _content{"_content"};
  Authored<SceneObject> _awaiting{"_awaiting"};
};

class GreatOnesViewMediator final
    : public TabMediator<VortexRatingModel, VortexRatingEvents, VortexRatingController, GreatOnesView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<GreatOnesView>& view) override;
  void RenderUsers();
  void ShowVotes();
  void HandleLiked(GreatUserView& user);
  void HandleVoted(uint64_t userId);
  void HandleSetChanged(uint64_t userId);
  /// None if he isn't shown.
  Ref<GreatUserView> ViewOf(uint64_t userId) const;
};
