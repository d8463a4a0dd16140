#pragma once

#include "clans/rows/ClanRow.h"
#include "data/tables/Row.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"
#include "ui/lists/SelectableListElement.h"
#include "views/players/PlayerRow.h"

class ClanSeasonRatingsListElement;
class ColossusService;
class UserSeasonRatingsListElement;
namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace protocol::colossus {
class ProtoGetHeroesRatingAns;
class ProtoGetSeasonRatingAns;
}  // namespace protocol::colossus
namespace protocol::dic {
class ColossusRatingDic;
}

/// Where somebody stands in a rating of the season, which counts more than one thing.
struct SeasonRank {
  /// In the order of the columns.
  std::vector<int64_t> Scores;
  int32_t Place = 0;
  /// "100+" for whoever stands further behind than is shown.
  std::string PlaceText;
  /// The row of whoever plays, or of his clan.
  bool IsMine = false;
};

class ClanSeasonRatingsListElementArgs final : public SelectableListElementArgs<ClanSeasonRatingsListElement>,
                                               public SeasonRank {
 public:
  Ref<world::ClanData> ClanData;
};

class UserSeasonRatingsListElementArgs final : public SelectableListElementArgs<UserSeasonRatingsListElement>,
                                               public SeasonRank {
 public:
  Ref<::UserData> UserData;
};

/// The ratings of clans and of heroes, in the order in which the server tells them.
class RatingsModel final : public AbstractModel {
 public:
  using Categories = std::vector<Row<protocol::dic::ColossusRatingDic>>;
  template <class Args>
  struct Rating {
    std::vector<Ref<Args>> Rows;
    /// Of whoever plays; none if he doesn't take part.
    Ref<Args> Own;
  };

  explicit RatingsModel(Ref<UserData> user);
  ~RatingsModel() override;

  // What is counted.

  const Categories& ClanSortCategories() const { return _clanCategories; }
  const Categories& UserSortCategories() const { return _userCategories; }

  const Rating<ClanSeasonRatingsListElementArgs>& Clans() const { return _clans; }
  const Rating<UserSeasonRatingsListElementArgs>& Users() const { return _users; }

  void PopulateClanRatings(const Shared<protocol::colossus::ProtoGetSeasonRatingAns>& answer);
  void PopulateUserRatings(const Shared<protocol::colossus::ProtoGetHeroesRatingAns>& answer);

 private:
  /// `make` makes a row of a record.
  template <class Args, class Records, class Make>
  Rating<Args> Read(const Records& records, const Categories& categories, const Make& make) const;

  const Dicts _dicts;
  const Categories _clanCategories;
  const Categories _userCategories;
  /// So many places are shown.
  const int32_t _maxRatingEntries;
  Rating<ClanSeasonRatingsListElementArgs> _clans;
  Rating<UserSeasonRatingsListElementArgs> _users;
};

class RatingsEvents final : public AbstractMVCEvents {
 public:
  // The rating is in the model now.

  Event<> ClanRatingsRequestedEvent;
  Event<> UserRatingsRequestedEvent;
};

class RatingsController final : public AbstractController<RatingsModel, RatingsEvents> {
 public:
  RatingsController(Ref<RatingsModel> model, Ref<RatingsEvents> events);
  ~RatingsController() override;

  void GetClansRatings();
  void GetUsersRatings();

 private:
  void HandleClans(AnswerToken<protocol::colossus::ProtoGetSeasonRatingAns>& token);
  void HandleUsers(AnswerToken<protocol::colossus::ProtoGetHeroesRatingAns>& token);

  const Ref<ColossusService> _service;
};
