#pragma once

#include <optional>

#include "data/tables/Row.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"
#include "ui/filters/FilterListElement.h"
#include "ui/lists/SelectableListElement.h"

class BattleHistoryListElement;
class ColossusService;
namespace protocol::colossus {
class ProtoGetColossusBattleInfoAns;
class ProtoGetColossusBattleInfoAns_BattleParticipants;
class ProtoGetColossusBattlesAns;
class ProtoGetColossusBattlesAns_ColossusBattle;
}  // namespace protocol::colossus
namespace protocol::combat {
enum StonesTypes : int;
}
namespace protocol::dic {
class ColossusDic;
class ColossusRatingDic;
}  // namespace protocol::dic

/// A battle that is over.
class BattleHistoryListElementArgs final : public SelectableListElementArgs<BattleHistoryListElement> {
 public:
  /// What it was to the player's clan.
  enum class Outcome { NEUTRAL, WIN, LOSE };

  Shared<protocol::colossus::ProtoGetColossusBattlesAns_ColossusBattle> Battle;
  ::Row<protocol::dic::ColossusDic> ColossusDic;
  std::string WinnerClanCultAssetId;
  std::string LoserClanCultAssetId;
  /// The scores that are shown, of all battles the same.
  std::shared_ptr<const std::vector<::Row<protocol::dic::ColossusRatingDic>>> ValidRatings;
  Ref<UserData> User;

  Outcome GetOutcome() const;
};

/// The battles for the colossi, as far as the list has been read, and the one that was opened last.
class HistoryModel final : public AbstractModel {
 public:
  using Battles = std::vector<Ref<BattleHistoryListElementArgs>>;
  struct Participant {
    Shared<protocol::colossus::ProtoGetColossusBattleInfoAns_BattleParticipants> Info;
    bool IsDead = false;
    protocol::combat::StonesTypes StoneType{};
  };
  struct BattleFullInfo {
    Ref<BattleHistoryListElementArgs> Battle;
    std::vector<Participant> WinSquad;
    std::vector<Participant> LoseSquad;
    /// As many as a squad can have.
    int MaxPlayers = 0;
  };

  explicit HistoryModel(Ref<UserData> user);
  ~HistoryModel() override;

  const Battles& AllBattles() const { return _battles; }
  /// Those of the last answer.
  const Battles& LastRequestedBattles() const { return _lastRequestedBattles; }
  /// 0: there are no more.
  uint32_t NextPageNumber() const { return _nextPageNumber; }
  const BattleFullInfo& CurrentBattleInfo() const { return _currentBattleInfo; }
  /// With the colossus' id as data: a `uint32_t`.
  std::vector<FilterListElement::FilterData> ColossusFilters() const;

  void CreateBattlesList(const Shared<protocol::colossus::ProtoGetColossusBattlesAns>& answer);
  void AddBattles(const Shared<protocol::colossus::ProtoGetColossusBattlesAns>& answer);
  void PopulateParticipants(const Shared<protocol::colossus::ProtoGetColossusBattleInfoAns>& answer,
                            const Ref<BattleHistoryListElementArgs>& battle);

 private:
  const Dicts _dicts;
  const std::shared_ptr<const std::vector<Row<protocol::dic::ColossusRatingDic>>> _validRatings;
  Battles _battles;
  Battles _lastRequestedBattles;
  uint32_t _nextPageNumber = 0;
  BattleFullInfo _currentBattleInfo;
};

class HistoryEvents final : public AbstractMVCEvents {
 public:
  /// The list begins anew.
  Event<> FirstHistoryRequestedEvent;
  /// It goes on.
  Event<> HistoryRequestedEvent;
  Event<> BattleInfoRequestedEvent;
  /// The battle can't be opened; the player has been told.
  Event<> BattleInfoRefusedEvent;
};

class HistoryController final : public AbstractController<HistoryModel, HistoryEvents> {
 public:
  HistoryController(Ref<HistoryModel> model, Ref<HistoryEvents> events);
  ~HistoryController() override;

  /// From the latest battle on. `colossusId` 0: for all colossi.
  void GetFirstHistory(uint32_t colossusId, bool clanBattles);
  /// The next page of the same list.
  void GetHistory();
  void GetBattleInfo(const Ref<BattleHistoryListElementArgs>& battle);
  /// The player doesn't wait for it any more.
  void ForgetBattle() { _opened = nullptr; }

 private:
  /// Names a page of one of the lists.
  struct Page {
    uint32_t Number = 0;
    uint32_t ColossusId = 0;
    bool ClanBattles = false;
    bool operator==(const Page&) const = default;
  };

  void HandleRun() override { GetFirstHistory(0, false); }
  void HandleLoggedInAgain() override;

  void Request(const Page& page);
  void HandleBattles(AnswerToken<protocol::colossus::ProtoGetColossusBattlesAns>& token, const Page& page);
  void HandleBattleInfo(AnswerToken<protocol::colossus::ProtoGetColossusBattleInfoAns>& token,
                        const Ref<BattleHistoryListElementArgs>& battle);

  const Ref<ColossusService> _service;
  /// The page that was asked for last.
  Page _page;
  bool _isAwaiting = false;
  /// The battle that is being opened.
  Ref<BattleHistoryListElementArgs> _opened;
};
