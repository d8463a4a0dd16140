/*
 * Tests the boss from its dictionary rows up to the running game. The first tests build a BossInfo
 * from rows in text form and need no server; the others log into a practice game, call a boss to
 * the isle and wait until the client knows him. From then on a test drives the server by console
 * lines or scripted answers, or raises the service's events itself, and presses buttons like a
 * player. The outcome is read from the model, the views and the commands that the server has
 * received.
 */
#include "clans/bosses/Bosses.h"
#include "clans/bosses/BossInfoView.h"
#include "clans/bosses/fight/BossAttackOptionPickerDialogWindow.h"
#include "clans/bosses/fight/BossMinionWindow.h"
#include "clans/bosses/IsleBossView.h"
#include "clans/bosses/teams/BossTeamEditView.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "engine/text/EscapeMarkup.h"
#include "net/services/BossService.h"
#include "net/services/ServiceFactory.h"
#include "practice/server/Console.h"
#include "practice/server/ReadText.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBoss.pb.h"
#include "session/combat/CombatManager.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/session/WholeGame.h"
#include "ui/toasts/ToastController.h"

using boss::Bosses;
using protocol::consts::BOSS;
using namespace protocol::boss;

namespace {

// Type 2 names monster 999, which has no row here, for the test of missing rows. Type 1 is added
// by InfoOf.
constexpr const char* ROWS = R"(
    monsters { monster_id: 201 } boss_categories { category_id: 1 } cults { cult_id: 4 }
    boss_types { type_id: 2 monster_id: 999 })";

// The given text goes into the row of type 1, so it has no effect on another type. The result is
// empty if the type, its monster or the category has no row.
Ref<boss::BossInfo> InfoOf(const std::string& row, int32_t type = 1, int32_t category = 1) {
  return boss::BossInfo::Create(
      type, category, *Make<GivenDicts>(ROWS + ("boss_types { type_id: 1 monster_id: 201 " + row + "}")));
}

TEST(BossInfo, RoundsWhatHelpersAdd) {
  struct Case {
    const char* row;
    int32_t skill;
    int32_t percent;
    int32_t dominant;
  };
  // The first coefficient above 0 decides, not the largest: of 0, -1, 0.125 and 0.5 it is the one
  // at index 2. Halves go to the even number: 12.5 becomes 12, 37.5 becomes 38 and 62.5 becomes
  // 62. These fractions are exact in binary, so they really are halves.
  for (const Case& each : std::initializer_list<Case>{
           {"", 0, 0, 0},
           {"mercenary_skill_coefs: [ 0, -1, 0.125, 0.5 ]", 2, 12, 0},
           {"mercenary_skill_coefs: [ 0.375 ] dominate_cult { cult_id: 4 skill_bonus: 0.625 }", 0, 38, 62},
       }) {
    const auto info = InfoOf(each.row);
    EXPECT_EQ(info->AssistantBonusSkillId, each.skill) << each.row;
    EXPECT_EQ(info->AssistantBonusPercent, each.percent) << each.row;
    EXPECT_EQ(info->DominateBonusPercent, each.dominant) << each.row;
    EXPECT_EQ(static_cast<bool>(info->DominateCultDic), each.dominant != 0) << each.row;
  }
}

TEST(BossInfo, OrdersItsRewards) {
  const auto info = InfoOf(R"(
      reward_set { place_range_lower: 11 } reward_set { place_range_lower: 1 } reward_set { place_range_lower: 4 }
      battle_win_rewards { reward_id: 1 } battle_loss_rewards { reward_id: 1 })");
  std::vector<uint32_t> orders;
  for (const auto& range : info->Rewards) {
    // The index is the place after sorting, not the one in the dictionary: the row with 11 comes
    // first there and gets index 2.
    EXPECT_EQ(range.Index, static_cast<int32_t>(orders.size()));
    orders.push_back(range.SortOrder);
  }
  // Rewards for a won or lost battle have no range of places. They carry the largest uint32_t and
  // so stand behind all ranges.
  EXPECT_THAT(orders, testing::ElementsAre(1, 4, 11, ~0u, ~0u));
}

TEST(BossInfo, IsNothingWithoutItsRows) {
  TestEngine test;
  EXPECT_FALSE(InfoOf("", 3));
  EXPECT_FALSE(InfoOf("", 2)) << "its monster";
  EXPECT_FALSE(InfoOf("", 1, 2)) << "its category";
}

/// A boss has come to Lumi's isle.
struct BossTest : WholeGame {
  // A failed ASSERT in here keeps the test itself from running, so the tests may rely on bosses
  // and instance being set. Bosses is fetched after the login and the boss is ordered after that.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    bosses = ::Game::Instance()->Get<Bosses>();
    Order("boss 220");
    ASSERT_TRUE(test.RunFastUntil([&] { return static_cast<bool>(bosses->Model()->CurrentInstance()); }));
    instance = bosses->Model()->CurrentInstance();
  }

  void Order(const std::string& line) { practice::Obey(server, line); }
  /// With a team, as soon as his window is filled.
  void OpenWindow() {
    // The window fills with the server's answer, so the attack text is awaited; the extra half
    // second lets it settle before a finger taps.
    bosses->ShowBossWindow(instance, boss::BossWindowState::CAPTAIN_STATE);
    ASSERT_TRUE(IsShownSoon("BOSS/ATTACK"));
    test.Advance(0.5);
  }
  template <class Message>
  static Shared<Message> Read(const std::string& text) {
    const auto message = std::make_shared<Message>();
    // Lets a test write the server's news as text and hand it to the service's events as a
    // message.
    practice::ReadText(text, "the test's news", *message);
    return message;
  }
  template <class View>
  static Ref<View> Find() {
    // Searches from the root at each call and gives an empty result if there is no such view, so a
    // test can also wait for one to vanish.
    return World::Get().Root().GetBelow<View>();
  }
  // Leaves out the given number of invitations and dismissals and returns the rest in the order of
  // arrival. The number counts these two commands alone and must not exceed how many there are:
  // after 2 earlier ones and 3 new ones, SentSince(2) gives the last 3.
  std::vector<int> SentSince(size_t first) const {
    std::vector<int> commands;
    for (const auto& command : server.Received()) {
      if (command.module == BOSS && (command.id == INVITE_MERCENARY || command.id == KICK_MERCENARY)) {
        commands.push_back(command.id);
      }
    }
    commands.erase(commands.begin(), commands.begin() + static_cast<std::ptrdiff_t>(first));
    return commands;
  }

  Finger finger{test};
  Ref<Bosses> bosses;
  Ref<boss::BossInstance> instance;
};

TEST_F(BossTest, IsAttackedOnceByTwoPresses) {
  OpenWindow();
  const auto combats = ::Game::Instance()->Get<CombatManager>();
  // The refusal has to be set up before the first press, as it is the answer to it.
  server.OnForNow(BOSS, BEGIN_BATTLE, "error_code: TEAM_NOT_READY");
  bosses->Controller()->BeginBattle(1, 1);
  // The first press has already made a combat, before any answer, and that keeps the second from
  // being sent. The refusal takes the combat away again.
  bosses->Controller()->BeginBattle(1, 1);
  EXPECT_TRUE(combats->CurrentCombat());
  ASSERT_TRUE(IsShownSoon("ERRORS/BOSS/TEAM_NOT_READY"));
  EXPECT_FALSE(combats->CurrentCombat());
  EXPECT_TRUE(Find<boss::BossWindow>()) << "he may choose another attack";
  EXPECT_EQ(Count(BOSS, BEGIN_BATTLE), 1);
}

TEST_F(BossTest, LetsTheServerSayWhatIsMissing) {
  OpenWindow();
  // With an empty purse the press must still reach the server: the client is not to judge the
  // price itself.
  Order("purse money_game: 0 money_real: 0 energy: 0");
  test.Advance(0.5);
  finger.Tap(GameLocalization::GetValue("BOSS/ATTACK"));
  EXPECT_TRUE(test.RunFastUntil([&] { return Count(BOSS, BEGIN_BATTLE) == 1; }));
}

TEST_F(BossTest, CanOnlyBeAttackedAlive) {
  OpenWindow();
  // Looks the button up anew at each call, so it needs the option view to be there even when the
  // boss is gone.
  const auto isOffered = [] {
    return Find<boss::BossAttackOptionView>()->GetObject().GetBelow<ButtonWithCost>()->IsInteractable();
  };
  EXPECT_TRUE(isOffered());
  Order("boss 0");
  EXPECT_TRUE(test.RunFastUntil([&] { return !isOffered(); }));
}

TEST_F(BossTest, SendsNoMinionWhomNobodyKnows) {
  // Raised at the service as if the server had sent it. Without a known monster there is nobody to
  // fight, so no combat may begin.
  ServiceFactory::GetService<BossService>()->MinionAttackEvent(
      Read<MinionAttackEvt>("backtimer: 20000 monster_info { monster_id: 99999 }"));
  EXPECT_FALSE(::Game::Instance()->Get<CombatManager>()->CurrentCombat());
}

TEST_F(BossTest, KeepsAMinionWhoIsNotPaid) {
  const auto isThere = [] { return static_cast<bool>(Find<boss::BossMinionWindow>()); };
  Order("minion");
  ASSERT_TRUE(test.RunFastUntil(isThere));
  test.Advance(1);
  server.OnForNow(BOSS, MINION_JUMP_TO_COMBAT, "ext_error_code: -15");
  finger.Tap(Find<boss::BossMinionWindow>()->MonsterInfoView().AttackButton());
  ASSERT_TRUE(test.RunFastUntil([&] { return Count(BOSS, MINION_JUMP_TO_COMBAT) == 1; }));
  test.Advance(1);
  // Unlike the refused attack on the boss, this refusal leaves the combat in place, and the window
  // stays as well.
  EXPECT_TRUE(isThere());
  EXPECT_TRUE(::Game::Instance()->Get<CombatManager>()->CurrentCombat());
}

TEST_F(BossTest, IsSeenByWhoeverComesHome) {
  const auto sky = ::Game::Instance()->Get<WorldManager>();
  // Both conditions count: the place may already have changed while the journey is still under
  // way.
  const auto isAt = [&](bool isHome) {
    return test.RunFastUntil(
        [&] { return sky->Model()->IsAtHome() == isHome && !sky->Model()->IsMovingOnWorldLevel; });
  };
  ASSERT_TRUE(test.RunFastUntil([&] { return static_cast<bool>(Find<boss::IsleBossView>()); }));
  // One more than the own id, so it is surely another isle.
  sky->GoToUserIsleById(sky->Model()->OwnUserIsle->Id() + 1);
  ASSERT_TRUE(isAt(false));
  Order("boss 0");
  Order("boss 200");
  // The client stores both bosses while away, but the current one stays the old one until the
  // player is home.
  ASSERT_TRUE(test.RunFastUntil([&] { return bosses->Model()->Storage().size() == 2; }));
  EXPECT_EQ(bosses->Model()->CurrentInstance(), instance) << "the new one isn't here";
  sky->GoHome();
  ASSERT_TRUE(isAt(true));
  EXPECT_TRUE(test.RunFastUntil([&] {
    const auto view = Find<boss::IsleBossView>();
    // The view can be missing for a moment while the bosses change, so it is checked before it is
    // asked.
    return view && view->BossInstance() != instance;
  }));
}

TEST_F(BossTest, AsksForWhatHasChangedInTheTeam) {
  Order("helper 22");
  Order("helper 23");
  OpenWindow();
  // Counted now, so that the commands sent before the choice are left out of the comparison.
  const size_t before = SentSince(0).size();
  finger.Tap(GameLocalization::GetValue("BOSS/TEAM/INVITE"));
  ASSERT_TRUE(test.RunFastUntil([&] { return static_cast<bool>(Finger::FindText("Fenja")); }));
  test.Advance(0.5);
  const auto names = [&] {
    std::vector<std::string> all;
    for (const auto& helper : instance->Model()->MyTeam()->Assistants()) {
      all.push_back(helper->UserData()->Nick());
    }
    return all;
  };
  // A copy of the name, as the list is built anew at each call and he will be missing from it
  // later.
  const std::string leaves = names().at(0);
  const auto team = Find<boss::BossTeamEditView>();
  // One click on a present helper sends him off; the two taps below add new ones.
  team->TeamView().AssistantClickedEvent(instance->Model()->MyTeam()->Assistants()[0]);
  finger.Tap("Fenja");
  finger.Tap("Opal");
  // Its answer never comes: the others are asked for all the same.
  server.LoseAnswer(BOSS, INVITE_MERCENARY);
  finger.Tap(GameLocalization::GetValue("BOSS/TEAM/TAKE_ALONG"));
  ASSERT_TRUE(test.RunUntil([&] { return SentSince(before).size() == 3; }));
  // Invitations go before the dismissal, and the lost answer to one of them doesn't hold up the
  // rest.
  EXPECT_THAT(SentSince(before), testing::ElementsAre(INVITE_MERCENARY, INVITE_MERCENARY, KICK_MERCENARY));
  ASSERT_TRUE(test.RunUntil([&] { return names().size() == 3; }));
  EXPECT_THAT(names(), testing::Not(testing::Contains(leaves)));
}

TEST_F(BossTest, FallsWhileHelpersAreChosen) {
  OpenWindow();
  finger.Tap(GameLocalization::GetValue("BOSS/TEAM/INVITE"));
  ASSERT_TRUE(IsShownSoon("BOSS/TEAM/WHO_COMES"));
  Order("boss 0");
  // The choice of helpers closes by itself and the attack page is back. The team goes with the
  // boss, so there is nobody left to edit.
  EXPECT_TRUE(test.RunFastUntil([&] { return !Find<boss::BossTeamEditView>(); }));
  EXPECT_TRUE(IsShown("BOSS/ATTACK"));
  EXPECT_FALSE(instance->Model()->MyTeam());
}

TEST_F(BossTest, LeavesAndComesBackBeforeThePlayersEyes) {
  const auto isSeen = [] { return static_cast<bool>(Find<boss::IsleBossView>()); };
  ASSERT_TRUE(test.RunFastUntil(isSeen));
  const auto& hear = ServiceFactory::GetService<BossService>()->InstanceStateChangedEvent;
  // The states follow one another on the same instance, so the view has to come back after it was
  // gone and not just vanish.
  for (const char* state : {"ENDED", "ALIVE", "DEAD", "NO_BOSS", "LOCKED"}) {
    hear(Read<InstanceState>("instance_id: " + std::to_string(instance->Model()->Id()) +
                             " current_state: " + state));
    test.Advance(0.1);
    EXPECT_EQ(isSeen(), instance->Model()->IsThere()) << state;
  }
}

TEST_F(BossTest, TellsWhoComesAndGoes) {
  struct Case {
    const char* before;
    const char* now;
    const char* toast;
    bool isTold;
  };
  // One member with the given state, or no member at all for an empty text. His nick holds markup
  // and a placeholder, which must reach the toast as plain characters.
  const auto say = [&](const std::string& helper) {
    return Read<TeamInfo>(
        "instance_id: " + std::to_string(instance->Model()->Id()) +
        " captain { user_info { user_id: 1 nick: \"Lumi\" } } " +
        (helper.empty() ? ""
                        : "mercenaries { user_info { user_id: 77 nick: \"<b>$(nick)$\" } " + helper + "}"));
  };
  const auto& hear = ServiceFactory::GetService<BossService>()->TeamInfoChangedEvent;
  for (const Case& each : std::initializer_list<Case>{
           {"state: INVITED", "state: READY", " has joined your team.", true},
           {"state: READY", "", " isn't coming along.", true},
           {"state: ABSENT", "", " isn't coming along.", false},
       }) {
    // The last two cases have the same words. Without clearing, the toast of the second would be
    // found in the third, where none may appear.
    IApp::Instance().ToastController().StopAll();
    hear(say(each.before));
    // Held across the next message: the news must change this team in place, so that whoever keeps
    // it sees the change.
    const auto team = instance->Model()->MyTeam();
    hear(say(each.now));
    EXPECT_EQ(instance->Model()->MyTeam(), team) << "the same object";
    test.Advance(0.5);
    const std::string nick = EscapeMarkup("<b>$(nick)$");
    EXPECT_EQ(static_cast<bool>(Finger::FindText(nick + each.toast)), each.isTold) << each.toast;
  }
}

// Two invitations and one unshared reward count as 2, the larger number, and not as 3. The reward
// is put straight into the model and the last message is for instance 99, so listeners are told
// once, by the first message.
TEST_F(BossTest, CountsWhatWaits) {
  int told = 0;
  bosses->NotificationCountChangedEvent += [&] { ++told; };
  const std::string id = "instance_id: " + std::to_string(instance->Model()->Id());
  const auto service = ServiceFactory::GetService<BossService>();
  service->MercenaryInvitesChangedEvent(
      Read<MercenaryInvitesEvt>(id + " captain_invites { captain_id: 5 } captain_invites { captain_id: 6 }"));
  EXPECT_EQ(bosses->NotificationCount(), 2);
  instance->Model()->TeamsRewardInfo.push_back(
      Read<GetCaptainTeamListAns::TeamRewardInfo>("state: NOT_DISTRIBUTED"));
  EXPECT_EQ(bosses->NotificationCount(), 2) << "the larger of both";
  service->MercenaryInvitesChangedEvent(
      Read<MercenaryInvitesEvt>("instance_id: 99 captain_invites { captain_id: 5 }"));
  EXPECT_EQ(bosses->NotificationCount(), 2) << "another boss";
  EXPECT_EQ(told, 1);
}

TEST_F(BossTest, StepsThroughAttacksThenShowsAll) {
  OpenWindow();
  const auto isSeen = [&](const char* text) {
    test.Advance(0.5);
    return static_cast<bool>(Finger::FindText(text));
  };
  // The second attack option has two buttons, back first and then on.
  const auto buttons = Find<boss::BossInfoView>()->AttackOptionViews().at(1)->GetObject().AllBelow<Button>();
  const auto& back = buttons.at(0);
  const auto& on = buttons.at(1);
  EXPECT_TRUE(isSeen("+2"));
  finger.Tap(*on);
  EXPECT_TRUE(isSeen("+4"));
  finger.Tap(*back);
  EXPECT_TRUE(isSeen("+2"));
  // The variants are +2, +4 and +8. Going back from the first one could lead round to +8, but this
  // is the third press, which opens the wheel with all of them instead.
  finger.Tap(*back);
  EXPECT_FALSE(isSeen("+8")) << "the third press opens the wheel";
  const auto wheel = Find<boss::BossAttackOptionValuePicker>();
  ASSERT_TRUE(wheel);
  // Index 2 is the +8; it takes effect once it is confirmed by the button below.
  wheel->ScrollTo(instance->Model()->BossInfo()->BossAttackOptions.at(1)->Variants().at(2));
  test.Advance(1);
  finger.Tap(GameLocalization::GetValue("SELECT"));
  EXPECT_TRUE(isSeen("+8"));
}

}  // namespace
