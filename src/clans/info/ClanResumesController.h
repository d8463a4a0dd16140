#pragma once

#include "clans/info/ClanInfoController.h"
#include "clans/rows/UserInRatingListElement.h"

namespace protocol::clans {
class ProtoApproveJoinRequestAns;
class ProtoGetJoinRequestListAns;
}  // namespace protocol::clans
namespace protocol::rating {
enum RatingPeriods : int;
enum UserRatingTypes : int;
}  // namespace protocol::rating

/// Who would like to join the player's clan, page by page.
class ClanResumesModel final : public AbstractModel {
 public:
  using Rows = std::vector<Ref<UserInRatingListElementArgs>>;
  using Answer = Shared<protocol::clans::ProtoGetJoinRequestListAns>;

  ClanResumesModel(Ref<UserData> user, Ref<::ClanInfoModel> clan)
      : AbstractModel(std::move(user)), _clan(std::move(clan)) {}

  /// The clan that is shown.
  const Ref<::ClanInfoModel>& ClanInfoModel() const { return _clan; }

  /// The first page, which tells how long a full one is.
  void CreateUsersList(const Answer& answer);
  void AddUsersList(const Answer& answer);
  /// Empty before the first.
  const Rows& GetLastPage() const;
  /// There may be more behind it.
  bool IsLastPageFull() const { return GetLastPage().size() == _maxListCount; }

 private:
  Ref<::ClanInfoModel> _clan;
  std::vector<Rows> _pages;
  size_t _maxListCount = 0;
};

class ClanResumesEvents final : public AbstractMVCEvents {
 public:
  explicit ClanResumesEvents(Ref<::ClanInfoEvents> clan) : ClanInfoEvents(std::move(clan)) {}

  const Ref<::ClanInfoEvents> ClanInfoEvents;

  Event<> FirstResumesRequestedEvent;
  Event<> ResumesAddedEvent;
  /// This player has been answered.
  Event<uint64_t> ResumeRemovedEvent;
};

class ClanResumesController final : public AbstractController<ClanResumesModel, ClanResumesEvents> {
 public:
  ClanResumesController(Ref<ClanResumesModel> model, Ref<ClanResumesEvents> events,
                        Ref<::ClanInfoController> clan);
  ~ClanResumesController() override;

  /// That of the clan that is shown.
  const Ref<::ClanInfoController>& ClanInfoController() const { return _clan; }

  void GetFirstJoinRequests(protocol::rating::UserRatingTypes type, protocol::rating::RatingPeriods period);
  /// Behind the last one of whom the server has told.
  void GetJoinRequests();

  void AcceptJoinRequest(const Ref<UserData>& user);
  void DeclineJoinRequest(uint64_t userId);

 private:
  void HandleRequestsDropped() override { _answeredId = 0; }
  void HandleLoggedInAgain() override;

  void RequestPage(uint32_t lastValue, uint64_t lastUserId);
  void HandlePage(AnswerToken<protocol::clans::ProtoGetJoinRequestListAns>& token, uint32_t listNumber);
  void HandleAccepted(AnswerToken<protocol::clans::ProtoApproveJoinRequestAns>& token,
                      const Ref<UserData>& user);
  void HandleDeclined(uint64_t userId);
  void ShowMembersExceededDiaogWindow();

  Ref<::ClanInfoController> _clan;
  Ref<ClansService> _clansService;
  protocol::rating::UserRatingTypes _type{};
  protocol::rating::RatingPeriods _period{};
  /// Pages of an older list are dropped.
  uint32_t _listNumber = 0;
  bool _isFirstPage = false;
  /// Who is being answered; 0: nobody.
  uint64_t _answeredId = 0;
};
