#pragma once

#include <optional>

#include "clans/info/ClanInfoController.h"
#include "clans/rows/ClanListElement.h"
#include "clans/wars/ClanWarsController.h"
#include "ui/filters/FilterListElement.h"

namespace protocol::clanWar {
class ProtoGetSeasonBankDistributionAns;
class ProtoRequestClanPolicyAns;
class ProtoRequestClanPolicyCmd;
}  // namespace protocol::clanWar
namespace protocol::dic {
class SeasonLeagueRewardsDic;
}

/// What a war on a clan would cost and bring.
struct ClanPolicy {
  /// None for the enemy of a war that is on: only the server's lists tell it.
  Shared<protocol::ResourceSet> AttackPrice;
  /// A `ClanWarErrors` below 0: why there can't be one.
  int32_t WarDeclarationError = 0;
  int32_t WarWinRatingDelta = 0;
};

class ClanPolicyListElement;
using ClanPolicyListElementArgs = ClanListElementArgs<ClanPolicyListElement, ClanPolicy>;

enum class ClanPolicyFilter { ALL = 0, CLAN_WARS = 1, CAN_ATTACK = 2 };

/// Other clans as enemies, and what the season brings.
class ClanWarsOfficeModel final : public AbstractModel {
 public:
  using Policies = std::vector<Ref<ClanPolicyListElementArgs>>;

  ClanWarsOfficeModel(Ref<UserData> user, Ref<::ClanWarsModel> wars);
  ~ClanWarsOfficeModel() override;

  const Ref<::ClanWarsModel>& ClanWarsModel() const { return _wars; }
  const Dicts& Dict() const { return _wars->Dict(); }
  /// The own one, as the window has loaded it.
  Ref<world::ClanData> ClanData;
  const std::string& HonorAssetId() const { return _honorAssetId; }
  /// The leagues, from the lowest one on, with their rows as data.
  const std::vector<SubFilterListElement::SubFilterData>& SubRatingsData() const { return _subRatingsData; }
  static std::vector<FilterListElement::FilterData> GetFilterDatas();

  /// The page that was told last.
  const Policies& LastPage() const { return _lastPage; }
  void AddClansList(const Shared<protocol::clanWar::ProtoRequestClanPolicyAns>& answer);
  /// The enemy alone, if there is one.
  void CreateWarsList();

  /// All zero for what the server hasn't told.
  const protocol::ResourceSet& GetBankDistribution(uint32_t leagueId, uint32_t lowerBound) const;
  void SetBankDistribution(const protocol::clanWar::ProtoGetSeasonBankDistributionAns& answer);

 private:
  Ref<::ClanWarsModel> _wars;
  std::string _honorAssetId;
  std::vector<SubFilterListElement::SubFilterData> _subRatingsData;
  Policies _lastPage;
  std::map<std::pair<uint32_t, uint32_t>, protocol::ResourceSet> _banks;
};

/// `InitEvent` comes with each record of the clan.
class ClanWarsOfficeEvents final : public AbstractMVCEvents {
 public:
  explicit ClanWarsOfficeEvents(Ref<::ClanWarsEvents> wars) : ClanWarsEvents(std::move(wars)) {}

  const Ref<::ClanWarsEvents> ClanWarsEvents;

  Event<> FirstPoliticsRequestedEvent;
  Event<> PoliticsAddedEvent;
  Event<> BankDistributionChangedEvent;
};

class ClanWarsOfficeController final : public AbstractController<ClanWarsOfficeModel, ClanWarsOfficeEvents> {
 public:
  ClanWarsOfficeController(Ref<ClanWarsOfficeModel> model, Ref<ClanWarsOfficeEvents> events,
                           Ref<::ClanWarsController> wars, Ref<::ClanInfoController> clan);
  ~ClanWarsOfficeController() override;

  const Ref<::ClanWarsController>& ClanWarsController() const { return _wars; }

  struct Question {
    uint32_t LeagueId = 0;
    std::string Title;
    ClanPolicyFilter Filter = ClanPolicyFilter::ALL;
  };
  /// The first clans. Answers to older questions don't count any more.
  void RequestFirstPolitics(const Question& question);
  /// What follows on the last page.
  void RequestPolitics();
  /// The present enemy, without a question.
  void ShowWars();
  static constexpr uint32_t LINES_COUNT = 100;

  void GetSeasonBankDistribution();

 private:
  void HandleRun() override;
  void HandleLoggedInAgain() override;
  void HandleClanTold();
  protocol::clanWar::ProtoRequestClanPolicyCmd Ask() const;
  void HandleFirstPolitics(AnswerToken<protocol::clanWar::ProtoRequestClanPolicyAns>& token, int question);
  void HandlePolitics(AnswerToken<protocol::clanWar::ProtoRequestClanPolicyAns>& token, int question);
  void HandleBank(AnswerToken<protocol::clanWar::ProtoGetSeasonBankDistributionAns>& token);

  Ref<::ClanWarsController> _wars;
  Ref<::ClanInfoController> _clan;
  Ref<ClanWarsService> _service;
  std::optional<Question> _question;
  int _questions = 0;
};
