/*
 * Shows one page of the clan window, filled from a made-up clan, its members and the people who
 * ask to join. Start builds the practice game, the user, his payer and the clan model in that
 * order, since each later piece takes earlier ones, and then hands the clan's data to the method
 * for the authored page. Those methods wake their page through Wake and draw their people from
 * MakeUser. OnDestroy gives up what was built on the game before the game itself.
 */
#include <optional>

#include "clans/info/ClanInfoPages.h"
#include "clans/info/ClanInfoWindow.h"
#include "clans/info/ClanMembersView.h"
#include "clans/info/ClanOverview.h"
#include "clans/info/ClanResumesView.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// A page of the window about a clan, as its head sees it.
class ClanPageSample final : public Component {
 public:
  // REQUESTS and NOBODY are the same page, with candidates and without; Start sends both to
  // ShowRequests.
  enum class Page { INFO, MEMBERS, REQUESTS, NOBODY };

  void Start() override {
    _practice.emplace();
    const auto& game = _practice->game;
    // The manager is given the game and then added to it, so each refers to the other until
    // OnDestroy puts an empty one in its place.
    game->Add<ClansManager>(Make<ClansManager>(game));
    _me = MakeUser(0);
    _payer = Make<BalancePayer>(_me);
    const auto clans = Make<ClansModel>(_me, _practice->dicts, nullptr);
    clans->SetClanId(CLAN);
    _model = Make<ClanInfoModel>(_me, clans, CLAN);
    const auto clan = ClanOfficeData::Create(MakeIsle(), _model->Dict(), nullptr);
    switch (*_page) {
      case Page::INFO:
        return ShowInfo(*clan);
      case Page::MEMBERS:
        return ShowMembers(*clan);
      default:
        return ShowRequests(*clan);
    }
  }
  // The exchange empties the field before the payer is disposed of, so a second call finds nothing
  // to dispose of. Both the payer and the practice game are tested, so the method also gets
  // through if Start has not run.
  void OnDestroy() override {
    if (const auto payer = std::exchange(_payer, {})) {
      payer->Dispose();
    }
    _model = nullptr;
    _me = nullptr;
    if (_practice) {
      // It holds the game.
      _practice->game->Add<ClansManager>({});
      _practice.reset();
    }
  }

 private:
  // Shared by the model, the isle and each user made here, which puts them all in one clan.
  static constexpr uint64_t CLAN = 7;

  template <class View>
  View& Wake() const {
    const auto view = GetObject().GetBelow<ClanInfoPages>()->PageWith<View>();
    view->GetObject().SetActive(true);
    return *view;
  }

  void ShowInfo(const ClanOfficeData& clan) const {
    auto& view = Wake<ClanOverview>();
    view.SetCurrentState(ClanInfoState::LEADER);
    view.Init(clan, *_me, _model->Dict());
    const auto& config = view.Config();
    config.TitleInput().Input().SetText(clan.ClanData->ClanInfo()->title());
    config.DescriptionInput().Input().SetText(clan.ClanIsleInformation->clan_description());
    config.ChangeButton().Price().Init(_payer, Money::FromResource(MoneyType::CRYSTALS, 5000));
  }

  void ShowMembers(const ClanOfficeData& clan) const {
    auto& view = Wake<ClanMembersView>();
    view.SetCurrentState(ClanInfoState::MY_CLAN);
    view.Init(clan);
    view.FilterView().Init(_model->FilterDatas());
    view.SubRatings().SetData(_model->SubRatingsArgs);
    std::vector<Ref<ClanMemberListElementArgs>> members;
    for (uint32_t place = 1; place <= 12; ++place) {
      // The reference is good until the next emplace_back, which may move the vector's storage; it
      // ends with each turn of the loop.
      const auto& member = members.emplace_back(Make<ClanMemberListElementArgs>());
      member->Place = place;
      member->UserData = MakeUser(place);
      // Whole-number division: place 1 has 18240, place 7 has 2605 and place 12 has 1520, so the
      // list runs downwards.
      member->Rating = 18'240 / place;
      member->RatingIconAssetId = "emoji/🏆";
      member->IsHead = place == 5;
      member->IsMy = place == 12;
    }
    members[0]->SetSelected(true);
    view.ShowMembers(members);
    view.MemberView().UpdateView(members[0]->UserData, _model->Dict());
    view.MemberView().SetLabels("To the isle", "Information");
    view.OwnButton().GetObject().SetActive(false);
  }

  void ShowRequests(const ClanOfficeData& clan) const {
    auto& view = Wake<ClanResumesView>();
    view.Init(clan);
    view.AddVacancyButton().Price().Init(_payer, Money::FromResource(MoneyType::CRYSTALS, 5000));
    view.FilterView().Init(_model->FilterDatas());
    view.SubFilters().Init(_model->UserRatingSubFilters);
    view.SubFilters().SelectByIndexSilent(0);
    const bool isEmpty = *_page == Page::NOBODY;
    view.SetCurrentState(isEmpty ? ClanResumesState::NO_RESUMES : ClanResumesState::COMMON);
    view.CandidateInfo().GetObject().SetActive(!isEmpty);
    // Without candidates the details are hidden and the method stops here, since the code below
    // takes rows[0].
    if (isEmpty) {
      return;
    }
    std::vector<Ref<UserInRatingListElementArgs>> rows;
    for (int32_t place = 1; place <= 6; ++place) {
      const auto& row = rows.emplace_back(Make<UserInRatingListElementArgs>());
      row->Place = place;
      // Places 1 to 6 become ids 4 to 9, from Elowen to Pippin.
      row->UserData = MakeUser(static_cast<uint32_t>(place) + 3);
      row->Rating = static_cast<uint64_t>(9870 / place);
    }
    rows[0]->SetSelected(true);
    view.List().SetItems(rows);
    view.CandidateInfo().UpdateView(rows[0]->UserData, _model->Dict());
    view.CandidateInfo().SetLabels("Accept", "Decline");
  }

  // Makes the whole user from one number, which must lie between 0 and 12 because it indexes the
  // thirteen nicks. Two neighbouring apr ids share a cult, as % and / work from left to right: id
  // 7 gives level 33, apr 8 and cult 1 + 7 / 2 = 4. The user id is one higher than id, so it is
  // not zero.
  Ref<UserData> MakeUser(uint32_t id) const {
    static constexpr const char* NICKS[] = {"Aurelian", "Malgrim", "Marisol", "Old Bram", "Elowen",
                                            "Torvald",  "Lucan",   "Isolde",  "Ignatia",  "Pippin",
                                            "Sunniva",  "Rosalba", "Wren"};
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(id + 1);
    info->set_nick(NICKS[id]);
    info->set_level(40 - id);
    info->set_apr_id(1 + id % 12);
    info->set_cult_id(1 + id % 12 / 2);
    info->mutable_clan_info()->set_clan_id(CLAN);
    for (uint32_t i = 0; i < 11; ++i) {
      info->add_common_ratings(18'240 / (i + id + 1));
    }
    return UserData::Create(info, *_practice->dicts);
  }

  static Shared<ClanInfoModel::IsleInformation> MakeIsle() {
    const auto isle = std::make_shared<ClanInfoModel::IsleInformation>();
    isle->set_capacity(40);
    isle->set_clan_description(
        "We keep the last fire of the old isles.\n\nBoss raids every evening at eight, wars on Saturdays. "
        "Calm words, quick spells.");
    auto& clan = *isle->mutable_clan_info();
    clan.set_clan_id(CLAN);
    clan.set_title("Ember Wardens");
    clan.set_cult_id(protocol::consts::VALOUR);
    clan.set_flags(ClanInfoController::OPEN_FOR_JOIN);
    for (const int64_t rating : {12'400'500, 48'212, 96, 1'019'047, 3960}) {
      clan.add_total_ratings(rating);
    }
    // The counts add up to 32, which stays below the capacity of 40.
    for (const uint32_t count : {24, 3, 5}) {
      clan.add_user_rank_counts(count);
    }
    clan.add_restrictions()->set_backtimer(3'600'000);
    return isle;
  }

  Authored<Page> _page{"_page"};
  std::optional<PracticeGame> _practice;
  Ref<UserData> _me;
  Ref<BalancePayer> _payer;
  Ref<ClanInfoModel> _model;
};

}  // namespace samples

COMPONENT(samples::ClanPageSample);
