/*
 * Shows the windows around a boss without a server. The base class builds a practice game and a
 * given boss on it, then calls Show, where each sample copies its window and fills it. Pages with
 * a mediator bind it first, and only then are the answers played that it works with. On
 * destruction mediators and extra bosses are disposed before the game they were built on.
 */
#include <optional>

#include "clans/bosses/BossGuestView.h"
#include "clans/bosses/BossListWindow.h"
#include "clans/bosses/fight/BossMinionWindow.h"
#include "clans/bosses/rewards/BossRatingView.h"
#include "clans/bosses/rewards/BossRewardingWindow.h"
#include "clans/bosses/rewards/BossRewardsView.h"
#include "clans/bosses/rewards/BossTeamsView.h"
#include "clans/bosses/teams/BossInvitesView.h"
#include "clans/bosses/teams/BossRolesView.h"
#include "data/cost/Money.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "engine/scene/Templates.h"
#include "framework/time/BackTime.h"
#include "protocol/ModBoss.pb.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"

using namespace protocol::boss;
using boss::BossWindowState;

namespace samples {

/// With the practice game's boss, until it goes.
class WithBoss : public Component {
 public:
  void Start() override {
    // The given boss is built on the practice game, so the game comes first, and Show may rely on
    // both.
    _practice.emplace();
    _given.emplace(_practice->game);
    Show();
  }
  void OnDestroy() override {
    // The exchange empties the member before Dispose runs, so a second call would find nothing
    // left to dispose.
    if (const auto mediator = std::exchange(_mediator, {})) {
      mediator->Dispose();
    }
    // The reverse of Start: the boss goes before the game he refers to.
    _given.reset();
    _practice.reset();
  }

 protected:
  // Called once at the end of Start, when Given() and Dicts() can be used.
  virtual void Show() = 0;

  // Window must have a WINDOW_ID, by which its template is found; the copy is made under this
  // object.
  template <class Window>
  Ref<Window> Copy() {
    return CopyOf(Templates::Get().Find<Window>(Window::WINDOW_ID), &GetObject());
  }
  // Reads the optional without a check, so it may be called only between Start and OnDestroy.
  const GivenBoss& Given() const { return *_given; }
  const Ref<PracticeDicts>& Dicts() const { return _practice->dicts; }

  // The one mediator that OnDestroy disposes. A sample that binds more must keep the others
  // itself.
  Ref<IViewMediator<>> _mediator;

 private:
  std::optional<PracticeGame> _practice;
  // Declared after the game, so it is also destroyed before it if OnDestroy never ran.
  std::optional<GivenBoss> _given;
};

/// A page of his window, but for the captain's.
class BossPageSample final : public WithBoss {
  void Show() override {
    const auto window = Copy<boss::BossWindow>();
    const auto tabs = window->GetBelow<TabBar>();
    tabs->Init<BossWindowState>({{"Captain", BossWindowState::CAPTAIN_STATE},
                                 {"Invitations", BossWindowState::INVITES_STATE},
                                 {"Teams", BossWindowState::TEAMS_STATE},
                                 {"Rating", BossWindowState::RATING_STATE},
                                 {"Rewards", BossWindowState::REWARDS_STATE},
                                 {"Roles", BossWindowState::ROLES_STATE}});
    // The tab's value can be read only once it is selected, so the tabs are tried in turn. For
    // TEAMS_STATE the loop selects 0, 1 and 2 and stops. A state without a tab leaves the last
    // one, Roles, selected.
    for (int i = 0; i < static_cast<int>(tabs->Data().size()); ++i) {
      tabs->SelectByIndex(i);
      if (tabs->SelectedValue<BossWindowState>() == *_page) {
        break;
      }
    }
    window->GetBelow<boss::BossWindowStateController>()->SetCurrentState(_page);
    switch (*_page) {
      case BossWindowState::INVITES_STATE:
        return ShowInvites(*window);
      case BossWindowState::TEAMS_STATE:
        return ShowTeams(*window);
      case BossWindowState::RATING_STATE:
        return ShowRating(*window);
      case BossWindowState::REWARDS_STATE:
        return Bind<boss::BossRewardsViewMediator, boss::BossRewardsView>(*window);
      case BossWindowState::ROLES_STATE:
        return Bind<boss::BossRolesViewMediator, boss::BossRolesView>(*window);
      // States without a case above, CAPTAIN_STATE among them, get the guest's view.
      default:
        return Bind<boss::BossGuestViewMediator, boss::BossGuestView>(*window);
    }
  }

  // Finds the view below the window and keeps its new mediator for OnDestroy. A second call would
  // replace the first mediator without disposing it, so each page binds once.
  template <class Mediator, class View>
  void Bind(const boss::BossWindow& window) {
    _mediator = Given().Bind<Mediator>(*window.GetBelow<View>());
  }
  void ShowInvites(const boss::BossWindow& window) {
    const auto& model = *Given().instance->Model();
    std::vector<Ref<boss::BossInviteData>> invites;
    // Counts from 1, so Person(0) sends no invitation. The timers are spread: 581'000, 1'162'000
    // and 1'743'000 for the default of 3.
    for (uint32_t i = 1; i <= *_count; ++i) {
      MercenaryInvitesEvt::Invite invite;
      invite.set_captain_id(Given().Person(i).user_id());
      invite.set_backtimer(581'000 * i);
      invites.push_back(Make<boss::BossInviteData>(invite));
    }
    // The model gets its invitations and counts before Bind, so the mediator finds them there when
    // it is made.
    Given().instance->Model()->SetMyInvites(invites);
    Given().instance->Model()->CaptainsCount = 340;
    Given().instance->Model()->LicenceCountCurrent = 2;
    Bind<boss::BossAssistantViewMediator, boss::BossInvitesView>(window);
    if (!invites.empty()) {
      // Answers with the player's own team, but puts in Person(1), who sent the first invitation,
      // as its captain. The lambda holds the local model by reference, so it must run before this
      // method returns. With a _count of 0 no answer is given.
      Given().line->Answer<GetTeamInfoAns>([&](auto& answer) {
        *answer.mutable_team_info() = *model.MyTeam()->RawTeamInfo();
        *answer.mutable_team_info()->mutable_captain()->mutable_user_info() = Given().Person(1);
        answer.mutable_captain_rating()->set_place(3);
      });
    }
  }
  void ShowTeams(const boss::BossWindow& window) {
    // The boss is dead before the mediator is bound, so the teams' page opens on that state.
    Given().instance->Model()->SetInstanceState([] {
      InstanceState state;
      state.set_current_state(DEAD);
      return state;
    }());
    Bind<boss::BossTeamsViewMediator, boss::BossTeamsView>(window);
    Given().line->Answer<GetCaptainTeamListAns>([&](auto& answer) {
      for (uint32_t team = 0; team < 4; ++team) {
        auto& info = *answer.add_teams_info();
        info.set_team_id(team + 1);
        // Whole-number division, twice: 41'118, 10'279, 4'568 and 2'569.
        info.set_score(41'118 / (team + 1) / (team + 1));
        info.set_state(team == 0 ? NOT_DISTRIBUTED : team < 3 ? DISTRUTED : NO_REWARDS);
        // The first three teams get 4, 3 and 2 members, the fourth none. The step of 4 keeps
        // anyone from being in two teams: people 1 to 4, 5 to 7, then 9 and 10. PEOPLE must
        // therefore be at least 11.
        for (uint32_t i = 1; team < 3 && i <= 4 - team; ++i) {
          info.add_mercenary_ids(Given().Person(4 * team + i).user_id());
        }
      }
    });
  }
  void ShowRating(const boss::BossWindow& window) {
    Bind<boss::BossRatingViewMediator, boss::BossRatingView>(window);
    Given().line->Answer<GetRatingAns>([&](auto& answer) {
      for (uint32_t i = 0; i < GivenBoss::PEOPLE; ++i) {
        auto& row = *answer.add_captains_rating();
        // Shifted by one, so Person(1) leads and Person(0) comes last.
        row.set_captain_id(Given().Person((i + 1) % GivenBoss::PEOPLE).user_id());
        row.set_place(i + 1);
        // Computed unsigned: at i = 21 the score is still 310, at 22 it would wrap to a huge
        // number. PEOPLE may therefore not exceed 22.
        row.set_score(84'310 - 4'000 * i);
      }
    });
  }

  Authored<BossWindowState> _page{"_page"};
  /// Of invitations.
  Authored<uint32_t> _count{"_count", 3};
};

class BossListSample final : public WithBoss {
 public:
  void OnDestroy() override {
    for (const auto& other : std::exchange(_others, {})) {
      other->Dispose();
    }
    // Comes last, because the other bosses were built with the base's dictionaries and user.
    WithBoss::OnDestroy();
  }

 private:
  void Show() override {
    const auto window = Copy<boss::BossListWindow>();
    // The type serves as the id as well; 2 is alive and 3 is dead.
    for (const int type : {2, 3}) {
      const auto info = std::make_shared<InstanceInfo>();
      info->set_id(type);
      info->set_current_health(640);
      info->mutable_state()->set_current_state(type == 2 ? ALIVE : DEAD);
      info->mutable_state()->set_next_phase_backtimer(18'000'000);
      _others.push_back(Make<boss::BossInstance>(Make<boss::BossInstanceModel>(
          Dicts(), Given().instance->Model()->User(), boss::BossInfo::Create(type, 2, *Dicts()),
          Shared<InstanceInfo>(info))));
    }
    // A copy, so that the given boss leads the list on screen without entering _others. OnDestroy
    // disposes what is in _others, and he belongs to GivenBoss.
    auto bosses = _others;
    bosses.insert(bosses.begin(), Given().instance);
    window->StateController().SetCurrentState(boss::WindowStates::DEFAULT_STATE);
    window->TabBar().Init<int>({{"On the isles", 1}, {"At the clans", 2}});
    window->TabBar().SelectByIndex(0);
    window->ShowCount(bosses.size(), bosses.size());
    window->ListAdapter().SetRecords(bosses);
    window->ListAdapter().Select(bosses.front());
    window->ShowDetails(bosses.front());
  }

  std::vector<Ref<boss::BossInstance>> _others;
};

class BossRewardingSample final : public WithBoss {
  void Show() override {
    const auto window = Copy<boss::BossRewardingWindow>();
    boss::TeamAndRewardsData::Rewards rewards;
    const auto& places = Given().instance->Model()->BossInfo()->BossTypeDic->reward_set(0);
    // Indexes 0 to 2 are the captain's rewards, 3 and 4 the common ones. The first reward set must
    // have at least that many of each.
    for (const auto& content : {places.captain_rewards(0), places.captain_rewards(1),
                                places.captain_rewards(2), places.rewards(0), places.rewards(1)}) {
      const auto reward = std::make_shared<boss::TeamAndRewardsData::BossRewardInfo>();
      *reward->mutable_reward() = content;
      rewards.push_back(Shared<boss::TeamAndRewardsData::BossRewardInfo>(reward));
    }
    const auto& team = Given().instance->Model()->MyTeam();
    const boss::TeamAndRewardsData data(team, rewards);
    window->ShowTitle(2, 3);
    window->ShowState(data, true, Given().instance->Model()->NextPhaseBacktime());
    window->AssistantsView().SetTeamData(*team);
    window->AssistantsView().SetEditable(true);
    window->CaptainView().SetTeamData(*team);
    window->CaptainView().SetCaptainRewards(rewards);
    const auto helpers = window->AssistantsView().AssistantSlots();
    // Gives the fourth reward to the first helper, and the next line clears the captain's slot 3.
    // This has to follow SetCaptainRewards, which was handed the whole list. At least two helper
    // slots are needed, as the second one is selected below.
    helpers[0]->SetBossRewardInfo(rewards[3]);
    window->CaptainView().CaptainSlots()[3]->SetBossRewardInfo({});
    window->AssistantsView().SelectSlot(helpers[1]->OwnerId());
    window->CaptainView().SetSelectionMode(true);
    window->ResetButton().GetObject().SetActive(true);
  }
};

class BossMinionSample final : public WithBoss {
  void Show() override {
    const auto window = Copy<boss::BossMinionWindow>();
    auto& panel = window->MonsterInfoView();
    const auto minion = MonsterData::Create(105, {}, *Dicts());
    panel.SetMonster(*minion, *Given().instance->Model()->User(), Dicts()->D());
    // Both prices are sets of resources in the minion's data and are turned into money for the
    // buttons.
    panel.AttackButton().Price().Init({}, Money::FromResourceSet(minion->AttackPrice()));
    panel.KickButton().Price().Init({}, Money::FromResourceSet(minion->KickPrice()));
    // A fixed 42 s, not tied to the boss's own phase.
    window->BacktimeView().SetBackTime(Make<BackTime>(42.0f));
  }
};

}  // namespace samples

// WithBoss cannot stand among these: its Show is pure virtual, so no object of it can be made.
COMPONENT(samples::BossPageSample);
COMPONENT(samples::BossListSample);
COMPONENT(samples::BossRewardingSample);
COMPONENT(samples::BossMinionSample);
