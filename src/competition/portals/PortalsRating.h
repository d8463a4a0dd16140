#pragma once

#include "competition/portals/PortalParticipants.h"
#include "competition/portals/PortalsEvents.h"
#include "competition/ratings/RankingView.h"
#include "framework/AbstractController.h"
#include "framework/AbstractModel.h"
#include "ui/tabs/TabPages.h"

class BackTime;
class PortalsModel;
namespace protocol::rating {
class ProtoGetAllUsersPortalRatingAns;
class ProtoGetUserPortalRatingAns;
}  // namespace protocol::rating

/// Who has won most at the portal. What is known stays for some seconds, for those who go from tab to tab.
class PortalsRatingModel final : public AbstractModel {
 public:
  using Row = Ref<UserInPortalRatingListElementArgs>;

  PortalsRatingModel(float cacheTtl, Ref<PortalsModel> portal, Ref<IUserInfoWrapper> users);
  ~PortalsRatingModel() override;

  /// In the server's order.
  const std::vector<Row>& Users() const { return _rows; }
  /// The player's own; none before the first answer.
  const Row& MyUser() const { return _myRow; }
  bool IsFresh() const;
  /// `own` may have no rating.
  void PopulateUsers(const protocol::rating::ProtoGetUserPortalRatingAns& own,
                     const Shared<protocol::rating::ProtoGetAllUsersPortalRatingAns>& all);

  /// From the first of the two requests to the second answer.
  bool IsAwaitReceivingData = false;

 private:
  const float _cacheTtl;
  const Ref<PortalsModel> _portal;
  const Ref<IUserInfoWrapper> _users;
  const Ref<BackTime> _cacheBackTime;
  std::vector<Row> _rows;
  Row _myRow;
};

class PortalsRatingController final : public AbstractController<PortalsRatingModel, PortalsEvents> {
 public:
  using AbstractController::AbstractController;

  /// Tells of the rows by `PortalRatingReceivedEvent`, at once if they are fresh.
  void RequestAllUsersRating();

 private:
  void HandleRequestsDropped() override { Model()->IsAwaitReceivingData = false; }
  void HandleUserRating(AnswerToken<protocol::rating::ProtoGetUserPortalRatingAns>& token);
  void HandleAllUsersRating(AnswerToken<protocol::rating::ProtoGetAllUsersPortalRatingAns>& token);

  Shared<protocol::rating::ProtoGetUserPortalRatingAns> _own;
};

class PortalsRatingView final : public RankingView<PortalRatingScrollView, UserInPortalRatingListElement> {};

class PortalsRatingViewMediator final
    : public TabMediator<PortalsRatingModel, PortalsEvents, PortalsRatingController, PortalsRatingView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<PortalsRatingView>& view) override;
  void HandleRating();
};
