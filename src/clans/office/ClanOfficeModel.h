#pragma once

#include "clans/rows/ClanListElement.h"
#include "clans/rows/PageWindow.h"
#include "data/cost/Money.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "ui/filters/FilterListElement.h"
#include "views/ratings/SubRatingsList.h"

class ClansModel;
namespace protocol::clans {
class ProtoGetClanVacanciesListAns;
}

/// For players without a clan: what founding one asks for, and which ones take members in.
class ClanOfficeModel final : public AbstractModel {
 public:
  ClanOfficeModel(Ref<UserData> user, const ClansModel& clans);
  ~ClanOfficeModel() override;

  const Dicts& Dict() const { return _dicts; }
  /// The small picture of honour.
  const std::string& HonorAssetId() const { return _honorAssetId; }

  // Founding. A clan of a whole hand costs more than one of the player's cult.

  const Money& CreationCost(bool isFraction) const { return _costs[isFraction]; }
  const Ref<RequirementsInfoProvider>& CreationRequirements(bool isFraction) const {
    return _requirements[isFraction];
  }
  const RequirementsInfoProvider::Restrictions& Restrictions() const { return _restrictions; }

  // Vacancies

  const SubRatingsListArgs& SubRatingsArgs() const { return _subRatingsArgs; }
  /// Today, yesterday and of all time: the numbers of `RatingPeriods` as their data.
  std::vector<FilterListElement::FilterData> FilterDatas() const;
  /// A full page says that there may be more.
  int32_t PageSize() const { return _pageSize; }
  PageWindow<ClanInRatingListElementArgs> Vacancies;
  std::vector<Ref<ClanInRatingListElementArgs>> MakeRows(
      const Shared<protocol::clans::ProtoGetClanVacanciesListAns>& answer, uint32_t page);
  /// Which the player has asked to take him in; mostly none.
  Ref<ClanInRatingListElementArgs> RequestedClan;
  uint64_t RequestedClanId() const { return RequestedClan ? RequestedClan->ClanId() : 0; }

 private:
  Dicts _dicts;
  std::string _honorAssetId;
  int32_t _pageSize;
  RequirementsInfoProvider::Restrictions _restrictions;
  Money _costs[2];
  Ref<RequirementsInfoProvider> _requirements[2];
  SubRatingsListArgs _subRatingsArgs;
};

class ClanOfficeEvents final : public AbstractMVCEvents {
 public:
  /// The first page of another list is there.
  Event<> FirstVacanciesRequestedEvent;
  /// One more page, before or behind those that are shown.
  Event<uint32_t> AdditionalVacanciesRequestedEvent;
  /// So many rows of the list are gone, from its end or from its start.
  Event<int, bool> ClanPageRemovedEvent;
  /// The player has asked a clan to take him in, or has withdrawn that.
  Event<> JoinRequestChangedEvent;
  Event<> RequestCloseOfficeWindowEvent;
};
