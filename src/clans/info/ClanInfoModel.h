#pragma once

#include <optional>

#include "clans/office/ClanOfficeData.h"
#include "data/cost/Money.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/clans/ClansEvents.h"
#include "session/clans/ClansModel.h"
#include "ui/filters/FilterListElement.h"
#include "ui/tabs/TabBar.h"
#include "views/ratings/SubRatingsList.h"

class ClanMemberListElementArgs;
class ClanWarsEvents;
namespace protocol::clans {
class ProtoGetMembersListAns;
}
namespace protocol::dic {
class ZigguratLevelDic;
}

/// What the player is to the clan that is shown. It holds for as long as the window is open.
enum class ClanInfoState { UNKNOWN_STATE = 0, FOREIGN_CLAN = 1, MY_CLAN = 2, LEADER = 3 };

/// One clan, the player's own or another, as all tabs of its window show it.
class ClanInfoModel final : public AbstractModel {
 public:
  using IsleInformation = protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation;

  ClanInfoModel(Ref<UserData> user, Ref<::ClansModel> clansModel, uint64_t clanId);
  ~ClanInfoModel() override;
  void Dispose() override;

  /// The current static data.
  const Dicts& Dict() const;
  uint64_t ClanId() const { return _clanId; }
  ClanInfoState State() const { return _state; }
  /// The player's own clan.
  const Ref<::ClansModel>& ClansModel() const { return _clansModel; }

  /// The ratings of players to choose from, with their signs for another kind of list.
  SubRatingsListArgs SubRatingsArgs;
  std::vector<SubFilterListElement::SubFilterData> UserRatingSubFilters;
  /// Today, yesterday and of all time: rows of `rating_types` as their data.
  const std::vector<FilterListElement::FilterData>& FilterDatas();
  TabBar::Records GetTabBarItemData() const;
  /// Of the OWN clan; empty if the static data lacks its level.
  Row<protocol::dic::ZigguratLevelDic> ZigguratLevelDic() const;

  /// None before the server has told of the clan.
  const Ref<::ClanOfficeData>& ClanOfficeData() const { return _clanOfficeData; }
  void SetIsleInfo(Shared<IsleInformation> isle);
  /// In the server's order; empty before it has told of them.
  std::vector<Ref<ClanMemberListElementArgs>> ClanMembers;
  void PopulateMembers(const Shared<protocol::clans::ProtoGetMembersListAns>& answer);

  Money GetJoinPrice() const;
  /// Of one more place for a member; the own treasury pays it.
  Money GetAddVacancyPrice() const;

  /// What the treasury lacks, if the window was opened for that.
  Money DeficientResources;

 private:
  uint64_t _clanId;
  ClanInfoState _state;
  Ref<::ClansModel> _clansModel;
  Ref<::ClanOfficeData> _clanOfficeData;
  std::vector<FilterListElement::FilterData> _filterDatas;
};

/// `InitEvent` comes with each record of the clan, also after a change of its name.
class ClanInfoEvents final : public AbstractMVCEvents {
 public:
  ClanInfoEvents(Ref<::ClansEvents> clansEvents, Ref<ClanWarsEvents> clanWarEvents)
      : ClansEvents(std::move(clansEvents)), ClanWarEvents(std::move(clanWarEvents)) {}

  /// Of the player's own clan.
  const Ref<::ClansEvents> ClansEvents;
  const Ref<ClanWarsEvents> ClanWarEvents;

  Event<> MembersRequestedEvent;
  Event<> JoinRequestSentEvent;
  Event<> JoinRequestCancelledEvent;
  /// Somebody has left.
  Event<> MembersChangedEvent;
  Event<> NewHeadAppointedEvent;
  Event<> VacancyAddedEvent;
  /// It takes members in, or doesn't any more.
  Event<> ClanStateFlagsChangedEvent;
  Event<> ClanTreasuryRequestedEvent;
  /// The player's own: the new balance, and how much it is more than the old one.
  Event<const protocol::ResourceSet&, const protocol::ResourceSet&> UserBalanceChangedEvent;
};
