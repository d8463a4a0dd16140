/*
 * Works out once what founding costs and requires, and keeps the list of vacancies with the clan
 * the player has applied to. Both prices and their requirements are built in the constructor and
 * looked up by isFraction. Rows are made from the server's answers by MakeRows, which also keeps
 * RequestedClan pointing at the listed row, so it changes state besides returning rows.
 */
#include "clans/office/ClanOfficeModel.h"

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/RowContent.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/clans/ClansModel.h"

using namespace protocol::rating;

// The initialisers of the page size and the rating arguments read _dicts, so it has to stay
// declared before them.
ClanOfficeModel::ClanOfficeModel(Ref<UserData> user, const ClansModel& clans)
    : AbstractModel(user),
      _dicts(clans.Dict()),
      _pageSize(DictExt::GetIntParameter(_dicts, "vacancy_list_page_size")),
      _subRatingsArgs(SubRatingsListArgs::OfClans(_dicts)) {
  if (const auto honor = DictExt::GetClanRatingKindDic(_dicts, HONOR)) {
    _honorAssetId = ClanRatingKindDicExt::GetIcon32AssetId(*honor);
  }
  for (const auto& restriction : clans.GetClanCreationRestrictions()) {
    *_restrictions.Add() = restriction;
  }
  protocol::ResourceSet cost = DictExt::GetResourceSetParameter(_dicts, "create_price");
  // The order matters, as the cost grows along the way. With a create_price of 100 and a
  // transform_to_fractional_price of 50, index 0 gets 100 and index 1 gets 150.
  for (const bool isFraction : {false, true}) {
    if (isFraction) {
      ResourceSetExt::Add(cost, DictExt::GetResourceSetParameter(_dicts, "transform_to_fractional_price"));
    }
    _costs[isFraction] = Money::FromResourceSet(cost);
    // They stand right above the button that says as much: without titles.
    const auto price = Make<CostRequirementsInfoProvider>(user, user, cost);
    price->CostTitle.reset();
    _requirements[isFraction] = Make<RequirementsInfoProvider>(user, user, _restrictions,
                                                               RequirementsInfoProvider::Materials(), price);
    _requirements[isFraction]->RestrictionsTitle.reset();
  }
}
ClanOfficeModel::~ClanOfficeModel() = default;

std::vector<FilterListElement::FilterData> ClanOfficeModel::FilterDatas() const {
  std::vector<FilterListElement::FilterData> filters;
  for (const RatingPeriods period : {TODAY, YESTERDAY, ALL_TIME}) {
    // A period without a row in the dictionary gets no filter, so the result may be shorter than
    // the list of periods.
    if (const auto row = DictExt::GetRatingTypeDic(_dicts, period)) {
      filters.push_back({.Title = TextOf(*row, row->TITLE), .Data = static_cast<int>(period)});
    }
  }
  return filters;
}

std::vector<Ref<ClanInRatingListElementArgs>> ClanOfficeModel::MakeRows(
    const Shared<protocol::clans::ProtoGetClanVacanciesListAns>& answer, uint32_t page) {
  std::vector<Ref<ClanInRatingListElementArgs>> rows;
  // Pages count from 0. With 20 rows a page, page 2 starts from 40, and its first row gets
  // position 41.
  uint32_t position = page * static_cast<uint32_t>(_pageSize);
  for (const auto& clan : ShareRecords(answer, *answer->mutable_clans_vacancies())) {
    ++position;
    // A position of 0 counts as not given. The number is written into the answer's own record,
    // which the row then shows.
    if (!clan->position()) {
      clan->set_position(position);
    }
    rows.push_back(Make<ClanInRatingListElementArgs>(clan, _dicts));
    // The list and RequestedClan then share one object, so a change to it is seen in both.
    if (rows.back()->ClanId() == RequestedClanId()) {
      RequestedClan = rows.back();
    }
  }
  return rows;
}
