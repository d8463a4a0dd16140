/*
 * Fills the clans' office window with practice data and shows one of its tabs. Start sets up the
 * practice game, builds a user and the office model on its tables, then copies the window from the
 * templates. The authored tab number selects the tab and picks the view that is switched on with
 * it. ShowCreation and ShowVacancies fill their views from that one model, while the first tab's
 * view is just switched on. OnDestroy lets the practice game go.
 */
#include "clans/office/ClanOfficeWindow.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/scene/Templates.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/clans/ClansModel.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// The clans' office on one of its tabs, with clans that take members in.
class ClanOfficeSample final : public Component {
 public:
  void Start() override {
    // The user, the models and the clans below read their tables through this optional, so it has
    // to be filled first.
    _practice.emplace();
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_nick("Aurelian");
    info->set_cult_id(1);
    info->set_apr_id(1);
    info->set_level(24);
    const auto user = UserData::Create(info, *_practice->dicts);
    protocol::ResourceSet money;
    money.set_money_game(148200);
    user->SetMoney(money);
    const auto level = std::make_shared<protocol::TriggerValue>();
    level->set_trigger_id(900);
    level->set_value(24);
    user->Triggers()->Update({level});
    const auto model =
        Make<ClanOfficeModel>(user, *Make<ClansModel>(user, _practice->dicts, Ref<IUserInfoWrapper>()));

    const auto window =
        CopyOf(Templates::Get().Find<ClanOfficeWindow>(ClanOfficeWindow::WINDOW_ID), &GetObject());
    const auto tabs = window->GetBelow<TabBar>();
    tabs->Init<int>({{"About clans", 0}, {"Create a clan", 1}, {"Find a clan", 2}});
    tabs->SelectByIndex(_tab);
    // Hands back the view it was given, so that a view can be switched on and dereferenced in one
    // expression.
    const auto show = [&]<class View>(Ref<View> view) {
      view->GetObject().SetActive(true);
      return view;
    };
    if (_tab == 0) {
      show(window->GetObject().GetBelow<AboutClansView>(true));
    } else if (_tab == 1) {
      ShowCreation(*show(window->GetObject().GetBelow<ClanCreationView>(true)), *model);
    } else {
      ShowVacancies(*show(window->GetObject().GetBelow<VacanciesView>(true)), *model);
    }
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  static void ShowCreation(const ClanCreationView& view, const ClanOfficeModel& model) {
    const auto cult = model.User()->CultDic();
    view.PlayerCultClan().Init(*cult);
    view.PlayerCultClan().SetSelected(true);
    const Dicts& dicts = model.Dict();
    view.FractionCultClan().Init(
        DictExt::GetClanCult(dicts, protocol::consts::CLAN_RIGHT_HAND),
        {DictExt::GetCult(dicts, 1), DictExt::GetCult(dicts, 2), DictExt::GetCult(dicts, 3)});
    view.TitleInput().Input().SetText("Dawn Riders");
    view.DescriptionInput().Input().SetText(
        "We rise early, fight fairly and share our breakfast. Everybody helps with the ziggurat.");
    view.Requirements().SetData(model.CreationRequirements(false));
    view.CreateButton().Price().Init({}, model.CreationCost(false));
  }

  void ShowVacancies(const VacanciesView& view, const ClanOfficeModel& model) const {
    constexpr const char* TITLES[] = {"Ember Wardens", "Hollow Lanterns", "Frost Tide", "Golden Anvil",
                                      "Moonlit Oath",  "Silent Drakes",   "Iron Grove", "Sunny Harbour"};
    std::vector<Ref<ClanInRatingListElementArgs>> clans;
    // Places run from 1, so a title sits at place - 1 and the divisions by place never meet a
    // zero. The cult goes round by remainder: places 1, 2 and 3 get cults 2, 3 and 1.
    for (uint32_t place = 1; place <= std::size(TITLES); ++place) {
      const auto clan = std::make_shared<protocol::rating::ClanInRating>();
      auto& info = *clan->mutable_clan_info();
      info.set_clan_id(place);
      info.set_title(TITLES[place - 1]);
      info.set_cult_id(1 + place % 3);
      info.mutable_league_info()->set_league_id(place < 5 ? 2 : 1);
      info.mutable_league_info()->set_place_number(place);
      // Five equal ratings in whole numbers: at place 7 each is 183428. The rating value below is
      // divided as a double instead.
      info.mutable_total_ratings()->Resize(5, 1284000 / place);
      info.add_user_rank_counts(35 - place);
      if (place == 4) {
        info.add_restrictions()->set_restriction_id(static_cast<protocol::consts::ClanRestrictionTypes>(1));
        info.mutable_restrictions(0)->set_backtimer(60000);
      }
      clan->set_position(place);
      clan->set_rating_value(1284000.0 / place);
      clan->set_ziggurat_level(3);
      clans.push_back(Make<ClanInRatingListElementArgs>(clan, model.Dict()));
    }
    // Frost Tide at place 3, whose cult 1 is also the user's. The reference points into the
    // vector, so nothing may be added to clans from here on.
    const auto& chosen = clans[2];
    chosen->SetSelected(true);
    view.FilterView().Init(model.FilterDatas());
    view.SubRatings().SetData(model.SubRatingsArgs());
    view.List().SetItems(clans);
    view.ClanInfoBox().UpdateData(*chosen, model.Dict(), model.User(), model.HonorAssetId());
    view.ClanInfoBox().SetCurrentState(_isAsked ? ClanVacancyState::REQUESTED_CLAN : ClanVacancyState::IDLE);
    if (_isAsked) {
      view.RequestedClan().SetData(chosen);
    }
  }

  // 0 shows the page about clans, 1 the creation form, any other number the vacancies. It is also
  // the index of the selected tab, and there are three tabs.
  Authored<int> _tab{"_tab"};
  /// The chosen clan has been asked.
  Authored<bool> _isAsked{"_isAsked"};
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::ClanOfficeSample);
