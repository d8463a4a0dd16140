/*
 * Checks the practice server from the client's side: its typed orders, logins, buildings,
 * monsters, chests, rewards, the bank and the kept game. Apart from one test that needs nobody
 * logged in, they begin as the player LUMI. They act through the services, through practice::Obey
 * or directly on the server's state in server.Do, and then look at answers and pushes. Pushes come
 * apart from the answers, so a test listens for them and lets the engine run until they have
 * arrived.
 */
#include <set>
#include <thread>

#include "engine/io/CurlHttp.h"
#include "net/services/CaveService.h"
#include "net/services/ClansService.h"
#include "net/services/CombatService.h"
#include "net/services/EventsService.h"
#include "net/services/LocationService.h"
#include "net/services/MainService.h"
#include "net/services/PortalsService.h"
#include "net/services/SchoolService.h"
#include "net/services/ServicesService.h"
#include "net/services/SystemService.h"
#include "net/services/TreeService.h"
#include "net/services/TutorialService.h"
#include "net/services/WorldService.h"
#include "practice/clans/Clan.h"
#include "practice/combat/Referee.h"
#include "practice/items/Items.h"
#include "practice/items/Medals.h"
#include "practice/liveops/LiveEvents.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCave.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModSchool.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/ModTree.pb.h"
#include "protocol/ModTutorial.pb.h"
#include "protocol/ModWorld.pb.h"
#include "tests/net/PracticeGame.h"

using namespace protocol::world;
using protocol::consts::BUILDING_CAVE;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr uint64_t LUMI = practice::Hero::LUMI;

class PracticeTest : public PracticeGame {};

TEST_F(PracticeTest, ObeysWhatIsTyped) {
  // From here on the server gives this answer in place of the real balance. The fields are written
  // as protobuf text.
  practice::Obey(server, "answer BALANCE GET_USER_BALANCE balance { money_game: 7 }");
  EXPECT_EQ(Money(), 7);

  uint32_t level = 0;
  Get<MainService>()->NewLevelEvent += [&](const auto& push) { level = push->level(); };
  practice::Obey(server, "push MAIN NEW_LEVEL level: 13");
  EXPECT_TRUE(test.RunUntil([&] { return level == 13; }));

  practice::Obey(server, "disconnect SESSION_ABORT");
  EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
}

TEST_F(PracticeTest, IsHealedOfWhatWasDoneToIt) {
  const double money = Money();
  // The scripted answer covers the balance without touching the purse. So the old sum shows again
  // once the order "heal" takes the script away.
  practice::Obey(server, "answer BALANCE GET_USER_BALANCE balance { money_game: 7 }");
  EXPECT_EQ(Money(), 7);
  practice::Obey(server, "heal");
  EXPECT_EQ(Money(), money);
}

TEST_F(PracticeTest, CarriesOutWhatItDoesNotAnswerAnyMore) {
  const double before = Money();
  // The command reaches the server and is carried out, but the line closes in place of an answer.
  // The client cannot tell this from a command that got lost.
  practice::Obey(server, "unheard WORLD START_BUILDING");
  const auto token = Get<WorldService>()->StartBuilding(BUILDING_CAVE);
  EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
  // The token may be finished when the line closes, but then it has no result.
  EXPECT_FALSE(token->IsFinished() && token->Result());
  Connect();
  LogIn();
  // The price is gone although no answer came, which proves that the building was begun.
  EXPECT_EQ(Money(), before - 200);
  // The next one is answered: it is being built.
  EXPECT_NE(Ask(Get<WorldService>()->StartBuilding(BUILDING_CAVE))->error_code(), 0);
}

TEST_F(PracticeTest, NeverHearsACommandThatGetsLost) {
  const double before = Money();
  // The counterpart of "unheard": the line closes before the server hears the command. So nothing
  // is paid, and the same command succeeds after the next login.
  practice::Obey(server, "unsaid WORLD START_BUILDING");
  Get<WorldService>()->StartBuilding(BUILDING_CAVE);
  EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
  Connect();
  LogIn();
  EXPECT_EQ(Money(), before);
  EXPECT_EQ(Ask(Get<WorldService>()->StartBuilding(BUILDING_CAVE))->error_code(), 0);
}

TEST_F(PracticeTest, SaysWhatItDoesNotUnderstand) {
  // Each line is paired with a part of the message it must cause. Errors in the fields name the
  // message type and the line of the text, as in "Main.NewLevel:1:".
  for (const auto& [line, message] : std::vector<std::pair<const char*, const char*>>{
           {"", "push MODULE PUSH FIELDS"},
           {"push MARS", "'MARS'"},
           {"push MAIN NEW_MOON", "'NEW_MOON'"},
           {"push MAIN NEW_LEVEL height: 3", "Main.NewLevel:1:"},
           {"answer BALANCE GET_USER_BALANCE money: 3", "Balance.GetUserBalance:1:"},
           {"data no_such_thing 3", "'no_such_thing'"},
       }) {
    // Caught by hand, because the text of the error is to be compared and not just its type. A
    // line that is obeyed is reported as a failure.
    try {
      practice::Obey(server, line);
      ADD_FAILURE() << line;
    } catch (const std::exception& error) {
      EXPECT_THAT(error.what(), HasSubstr(message));
    }
  }
}

// Does not use the fixture, because that logs in at once. Orders about a purse or a push need a
// player, while the pace belongs to the server and can be set without one.
TEST(PracticeOrdersTest, WhatNeedsAPlayerIsRefusedBeforeTheLogin) {
  practice::ContentServer content(".", "");
  practice::GameServer server;
  practice::ScriptPlayer(server, content);
  for (const char* line : {"purse energy: 3", "push MAIN NEW_LEVEL level: 13"}) {
    EXPECT_THROW(practice::Obey(server, line), std::runtime_error) << line;
  }
  EXPECT_NO_THROW(practice::Obey(server, "pace 2"));
}

TEST_F(PracticeTest, TellsOfEmbersOnlyWhoHasEnteredThePortal) {
  int told = 0;
  Get<PortalsService>()->OnProtoPortalUserInfoChangedEvt += [&](const auto&) { ++told; };
  practice::Obey(server, "portal embers 50");
  // A whole round trip. A push caused by the order before would have arrived by the time this
  // answer does, so the zero below means something.
  Money();
  EXPECT_EQ(told, 0);
  Ask(Get<PortalsService>()->RegisterUser());
  practice::Obey(server, "portal embers 60");
  EXPECT_TRUE(test.RunUntil([&] { return told == 1; }));
}

TEST_F(PracticeTest, AClosedPortalPaysForTheEmbersThatAreLeft) {
  const auto diamonds = [&] { return Ask(Get<BalanceService>()->GetUserBalance())->balance().money_real(); };
  Ask(Get<PortalsService>()->RegisterUser());
  // Sets the purse before the first measurement, so this order does not enter into the difference.
  practice::Obey(server, "purse money_real: 1000000");
  const double before = diamonds();
  practice::Obey(server, "portal embers 260");
  practice::Obey(server, "portal close");
  // The 260 embers bring two diamonds. The second closing brings nothing more, because no embers
  // are left to pay for.
  EXPECT_EQ(diamonds(), before + 2);
  practice::Obey(server, "portal close");
  EXPECT_EQ(diamonds(), before + 2);
}

TEST_F(PracticeTest, ThePassBringsMoreAtEachLantern) {
  // How many rewards the first and the second lantern offer at the moment, in this order.
  const auto rewards = [&] {
    std::vector<int> counts;
    const auto answer = Ask(Get<MainService>()->GetEventMilestonesRewardsInfo(1, {1, 2}));
    for (const auto& lantern : answer->rewards()) {
      counts.push_back(lantern.rewards_size());
    }
    return counts;
  };
  // Counts just the letters about a lit lantern, since the list may hold others.
  const auto letters = [&] {
    constexpr uint32_t LANTERN_LIT = 5;
    const auto answer = Ask(Get<EventsService>()->GetEventsList());
    return std::ranges::count(answer->events(), LANTERN_LIT,
                              [](const auto& letter) { return letter.type_id(); });
  };
  // Victories are counted first and the milestones paid afterwards, in two separate steps on the
  // server.
  const auto win = [&](int times) {
    server.Do([&] { practice::Count(server, practice::Counters::WINS, times); });
    server.Do([&] { practice::PayMilestones(server); });
  };
  // Without the pass the two lanterns offer 2 and 1 rewards. With it they offer 3 and 2, one more
  // at each.
  EXPECT_THAT(rewards(), ElementsAre(2, 1));
  win(1);
  EXPECT_EQ(letters(), 1);
  // It comes by letter. The lantern that was lit before pays for it as soon as it is taken out.
  constexpr auto DROP = protocol::main::EVENT_DROP;
  // The pass is put into the drop of the event and becomes valid as it is taken out. For the first
  // lantern, lit before, the additional reward follows in a second letter.
  server.Do([&] { server.Remembered<practice::Items>().Give(66, 1, {practice::Place::DROP, DROP}); });
  Ask(Get<MainService>()->TakeAllDrop(DROP));
  EXPECT_THAT(rewards(), ElementsAre(3, 2));
  EXPECT_EQ(letters(), 2);
  // The second brings all at once.
  win(2);
  // Three victories light the second lantern, and its ordinary and additional rewards share one
  // letter. A fourth victory lights nothing, so the number stays at three.
  EXPECT_EQ(letters(), 3);
  win(1);
  EXPECT_EQ(letters(), 3);
}

TEST_F(PracticeTest, AFilmBringsTheBonusOfOnesLevel) {
  // Three rises lead from level 12 to 15.
  for (int level = 12; level < 15; ++level) {
    practice::Obey(server, "rise");
  }
  const auto film =
      Ask(Get<ServicesService>()->CreateAdPlacementTx(protocol::services::BATTLE_BONUSES, 0, 0));
  CurlHttp http(content.Certificate());
  // That the film was seen is reported to the content server over HTTP and not by a game command.
  // The transaction's id connects the report with the placement made before.
  const auto seen = Make<HttpRequest>(content.Uri() + "film", "POST");
  seen->message.form = {{"transaction_id", film->transaction_id()}};
  seen->Send();
  EXPECT_TRUE(test.RunUntil([&] { return seen->IsDone(); }));
  server.Do([&] {
    // The medal depends on the level: 72 must be there, and 71 must not have been given instead.
    EXPECT_TRUE(server.Remembered<practice::Medals>().Has(72));
    EXPECT_FALSE(server.Remembered<practice::Medals>().Has(71));
  });
}

TEST_F(PracticeTest, WhoForgotToLogInIsSentAway) {
  std::vector<int> codes;
  Get<SystemService>()->ConnectionClosedEvent += [&](auto code) { codes.push_back(code); };
  // Connected again, but without a login and with an empty session id.
  CutAndConnect();
  // Not awaited, because the server closes the connection with a code where an answer would be
  // expected.
  Get<MainService>()->GetUserInfo();
  EXPECT_TRUE(test.RunUntil([&] { return !codes.empty(); }));
  EXPECT_THAT(codes, ElementsAre(protocol::system::SESSION_TIMEOUT));
}

TEST_F(PracticeTest, ANewcomerIsKnownAgain) {
  const auto registerAs = [&](const std::string& device, const std::string& nick) {
    return Ask(Get<Auth2Service>()->Register(protocol::auth2::ZENTHRA_QUICK, protocol::consts::ANDROID,
                                             device, "", "en", nick, 5, "1", ""));
  };
  // The first nick belongs to somebody already, and the next two are refused for their form. None
  // of these attempts makes an account, so "phone" is still free for Kim.
  EXPECT_EQ(registerAs("phone", "Lumi")->result(), protocol::auth2::RegisterCmd::NICK_ALREADY_EXISTS);
  EXPECT_EQ(registerAs("phone", "X")->result(), protocol::auth2::RegisterCmd::INVALID_NICK);
  const auto first = registerAs("phone", "Kim/Possible");
  EXPECT_EQ(first->result(), protocol::auth2::RegisterCmd::INVALID_NICK);
  const auto made = registerAs("phone", "Kim");
  // The answer may have been lost.
  EXPECT_EQ(registerAs("phone", "Kim")->user_id(), made->user_id());
  // The token from the registration opens the account, from the same device here and from an
  // unknown one below.
  EXPECT_EQ(LogIn("phone", made->token()), made->user_id());
  const auto user = Ask(Get<MainService>()->GetUserInfo());
  EXPECT_EQ(user->nick(), "Kim");
  EXPECT_EQ(user->level(), 1u);
  EXPECT_EQ(Money(), 500);
  // The same nick from another device is refused, while the same device got its own account again
  // above.
  EXPECT_EQ(registerAs("tablet", "Kim")->result(), protocol::auth2::RegisterCmd::NICK_ALREADY_EXISTS);
  // The default login leads back to the old player, so the newcomer has not taken his place.
  EXPECT_EQ(LogIn(), LUMI);
  EXPECT_GT(Money(), 500);

  // A later server has only the token to go by.
  LogIn("another start", made->token());
  const auto later = Ask(Get<MainService>()->GetUserInfo());
  EXPECT_EQ(later->nick(), "Kim");
  // 5 is the value given at the registration, so the token leads to all of the newcomer's data and
  // not to the nick alone.
  EXPECT_EQ(later->apr_id(), 5u);
}

TEST_F(PracticeTest, AnAccountThatNobodyHasLinkedIsRefused) {
  using namespace protocol::auth2;
  const auto logIn = [&](Provider provider, const std::string& user, const std::string& token) {
    return Ask(Get<Auth2Service>()->Login(protocol::consts::ANDROID, provider, user, token, "en", "1"));
  };
  // A device with a foreign token and a platform account that nobody has linked are refused in the
  // same way, with no session.
  for (const auto& [provider, token] :
       std::vector<std::pair<Provider, const char*>>{{ZENTHRA_QUICK, "somebody's"}, {GOOGLE, "any"}}) {
    const auto answer = logIn(provider, "me", token);
    EXPECT_EQ(answer->result(), LoginCmd::USER_NOT_FOUND) << token;
    EXPECT_EQ(answer->session_id(), "");
  }

  // The platform's "me" is somebody else than the device's.
  const auto made = Ask(Get<Auth2Service>()->Register(GOOGLE, protocol::consts::ANDROID, "me", "signed", "en",
                                                      "Kim", 5, "1", ""));
  // For the platform the user's name decides, so a newer signature still finds the account. The
  // same name and signature given as a device's find nothing.
  EXPECT_EQ(logIn(GOOGLE, "me", "signed later")->user_id(), made->user_id());
  EXPECT_EQ(logIn(ZENTHRA_QUICK, "me", "signed")->result(), LoginCmd::USER_NOT_FOUND);
}

TEST_F(PracticeTest, AStrangerHasAFightBeforeHeHasAnAccount) {
  // Cuts the line first, because the fixture has logged in and a stranger has no session yet.
  const auto start = [&] {
    CutAndConnect();
    return Ask(Get<TutorialService>()->StartTutorial("en", protocol::consts::ANDROID));
  };
  practice::Obey(server, "tutorial off");
  // Even when the tutorial is switched off, the answer must name a dictionary.
  const auto off = start();
  EXPECT_EQ(off->error_code(), protocol::tutorial::ProtoStartTutorialAns::TUTORIAL_DISABLED);
  EXPECT_FALSE(off->dic_name().empty());
  practice::Obey(server, "tutorial on");

  // Whoever broke off in the middle begins anew.
  for (int time = 0; time < 2; ++time) {
    const auto session = start();
    EXPECT_EQ(session->error_code(), 0);
    // Nobody logs in here. The session that comes with the tutorial's answer takes the place of a
    // login for all commands below.
    SrvCommand::SessionId = session->session_id();
    const auto tutorial = Get<TutorialService>();
    EXPECT_EQ(Ask(tutorial->GetUserInfo())->user_info().user_id(), session->user_id());
    const auto isle =
        Ask(tutorial->GetUserIsleInfo(session->user_id(), ProtoGetUserIsleInfoCmd::LIST_OF_USERS));
    EXPECT_GT(isle->isle_data(0).monster_info().monster_id(), 0u);

    bool hasJumped = false;
    Get<CombatService>()->JumpToCombatEvent += [&](const auto&) { hasJumped = true; };
    // The answer is not awaited: the call to the fight comes as a push, and only after it can the
    // stranger join.
    tutorial->StartTutorialBattle();
    ASSERT_TRUE(test.RunUntil([&] { return hasJumped; }));
    using Joined = AnswerToken<protocol::combat::ProtoJoinToCombatAns>;
    const auto fight = Ask(As<Joined>(Get<CombatService>()->JoinToCombat()))->answer();
    EXPECT_EQ(fight.turn_user_id(), session->user_id());
    EXPECT_EQ(fight.field().stones_size(), 36);
    ASSERT_EQ(fight.players_size(), 2);
    // Both sides start alike, with 120 points of health and without spells.
    for (const auto& player : fight.players()) {
      EXPECT_EQ(player.user_skills(practice::Referee::HEALTH).absolute_value(), 120);
      EXPECT_EQ(player.spells_size(), 0);
    }
  }
}

TEST_F(PracticeTest, IslesFollowEachOtherWithoutAnEnd) {
  // Returns the owners of the isles in the answer and the owner of the one behind the last, from
  // which the next question goes on.
  const auto ask = [&](uint64_t from, auto flag) {
    const auto answer = Ask(Get<WorldService>()->GetUserIsleInfo(from, flag));
    std::vector<uint64_t> owners;
    for (const auto& isle : answer->isle_data()) {
      EXPECT_EQ(isle.buildings_size(), 5);
      EXPECT_FALSE(isle.current_user_isle_info().nick().empty());
      owners.push_back(isle.current_user_isle_info().user_id());
    }
    // The neighbour behind each isle must be the owner of the one that follows in the list, so
    // isle 0 points to owner 1, isle 1 to owner 2, and so on.
    for (size_t i = 1; i < owners.size(); ++i) {
      EXPECT_EQ(answer->isle_data(static_cast<int>(i) - 1).back_user_isle_info().user_id(), owners[i]);
    }
    EXPECT_LT(answer->limit_user_number(), owners.size());
    return std::pair(owners, answer->isle_data().rbegin()->back_user_isle_info().user_id());
  };
  const auto [first, next] = ask(LUMI, ProtoGetUserIsleInfoCmd::LIST_OF_USERS);
  EXPECT_EQ(first.front(), LUMI);
  // Goes on where the first answer ended, so its first isle is the one announced there as the
  // next.
  const auto [second, last] = ask(next, ProtoGetUserIsleInfoCmd::LIST_OF_USERS_CONTINUE);
  EXPECT_EQ(second.front(), next);
  // From the player's own isle there would be no way on.
  EXPECT_THAT(second, testing::Each(testing::Ne(LUMI)));
  // Asking again from the start gives the same isles, so the row does not depend on what was asked
  // in between.
  EXPECT_EQ(ask(LUMI, ProtoGetUserIsleInfoCmd::LIST_OF_USERS).first, first);
}

TEST_F(PracticeTest, ABuildingCostsAndIsFinishedOnceEvenIfNobodyIsThere) {
  std::vector<uint32_t> finished;
  Get<WorldService>()->BuildingFinishedEvent += [&](const auto& push) { finished.push_back(push->level()); };
  const double before = Money();
  // Speeds the server up, so that a building is finished while the test waits.
  practice::Obey(server, "pace 200");
  EXPECT_EQ(Ask(Get<WorldService>()->StartBuilding(BUILDING_CAVE))->error_code(), 0);
  EXPECT_EQ(Money(), before - 200);
  EXPECT_TRUE(test.RunUntil([&] { return finished.size() == 1; }));

  EXPECT_EQ(Ask(Get<WorldService>()->StartBuilding(BUILDING_CAVE))->error_code(), 0);
  practice::Obey(server, "cut");
  // The client is cut off and hears nothing, so the level is read on the server until the second
  // stage is done.
  EXPECT_TRUE(test.RunUntil([&] {
    uint32_t level = 0;
    server.Do([&] { level = practice::Building(server, LUMI, BUILDING_CAVE).building_info().level(); });
    return level == 2;
  }));
  SrvCommand::SessionId.clear();
  Connect();
  LogIn();
  // Brings the push that was missed while the line was down.
  Ask(Get<MainService>()->InitComplete());
  EXPECT_TRUE(test.RunUntil([&] { return finished.size() == 2; }));
  // Level 1 was told while connected and level 2 after the return. A push told twice would show up
  // as a third entry.
  EXPECT_THAT(finished, ElementsAre(1, 2));
}

TEST_F(PracticeTest, DiamondsBuyAsMuchTimeAsTheyPay) {
  std::vector<std::string> heard;
  Get<WorldService>()->BuildingAcceleratedEvent +=
      [&](const auto& push) { heard.push_back(push->remain_time() ? "sooner" : "over"); };
  Get<WorldService>()->BuildingFinishedEvent += [&](const auto&) { heard.push_back("finished"); };
  // One diamond pays for 60 s. The tree needs 120 s, so 60 remain and "sooner" is heard. The shop
  // then finds an empty purse and is refused with -14. With new diamonds its 60 s are paid whole,
  // so "over" is heard and then "finished".
  practice::Obey(server, "purse money_real: 1");
  // 60 s for each, and the shop's next level takes 60, the tree's 120.
  for (const auto building : {protocol::consts::BUILDING_TREE, protocol::consts::BUILDING_SHOP}) {
    EXPECT_EQ(Ask(Get<WorldService>()->StartBuilding(building))->error_code(), 0);
  }
  const auto accelerate = [&](auto building) {
    return Ask(Get<WorldService>()->AccelerateBuilding(LUMI, building))->error_code();
  };
  EXPECT_EQ(accelerate(protocol::consts::BUILDING_TREE), 0);
  EXPECT_EQ(accelerate(protocol::consts::BUILDING_SHOP), -14);
  practice::Obey(server, "purse money_real: 5");
  EXPECT_EQ(accelerate(protocol::consts::BUILDING_SHOP), 0);
  EXPECT_TRUE(test.RunUntil([&] { return heard.size() == 3; }));
  EXPECT_THAT(heard, ElementsAre("sooner", "over", "finished"));
}

TEST_F(PracticeTest, ASpellIsHurriedBeforeItIsLearnt) {
  std::vector<std::string> heard;
  Get<SchoolService>()->LearnSpellAccelerated += [&](const auto&) { heard.push_back("hurried"); };
  Get<SchoolService>()->LearnSpellFinished += [&](const auto&) { heard.push_back("learnt"); };
  practice::Obey(server, "purse money_game: 100000 money_real: 1000");
  EXPECT_EQ(Ask(Get<SchoolService>()->StartLearnSpell(1))->error_code(), 0);
  EXPECT_EQ(Ask(Get<SchoolService>()->AccelerateLearnSpell(1, LUMI))->error_code(), 0);
  EXPECT_TRUE(test.RunUntil([&] { return heard.size() == 2; }));
  // The order matters: the client must hear of the shortened time before it hears that the spell
  // is learnt.
  EXPECT_THAT(heard, ElementsAre("hurried", "learnt"));
}

TEST_F(PracticeTest, FruitIsPickedOnceAndTakesOneLicence) {
  const auto pick = [&](uint32_t place) {
    return Ask(Get<TreeService>()->GetBonus(LUMI, place))->error_code();
  };
  const double before = Money();
  EXPECT_EQ(pick(1), 0);
  // Picking the same place twice is no error, but it is paid once. Places 1 and 2 together bring
  // 20, and place 3 another 50.
  EXPECT_EQ(pick(1), 0);
  EXPECT_EQ(pick(2), 0);
  EXPECT_EQ(Money(), before + 20);
  EXPECT_EQ(pick(3), 0);
  EXPECT_EQ(Money(), before + 70);
  // Three fruits from the same tree have used up the one licence.
  EXPECT_EQ(Ask(Get<MainService>()->GetUserInfo())->license_count(), 0u);
  // Without a licence not all fruits of a neighbour's tree can be had. The sum falls below zero if
  // at least one of the five is refused, whichever it is.
  EXPECT_LT(Ask(Get<TreeService>()->GetBonus(11, 1))->error_code() +
                Ask(Get<TreeService>()->GetBonus(11, 2))->error_code() +
                Ask(Get<TreeService>()->GetBonus(11, 3))->error_code() +
                Ask(Get<TreeService>()->GetBonus(11, 4))->error_code() +
                Ask(Get<TreeService>()->GetBonus(11, 5))->error_code(),
            0);
  EXPECT_EQ(Ask(Get<TreeService>()->BuyLicense())->error_code(), 1);
}

TEST_F(PracticeTest, WhoIsFoundInTheCaveIsToldBehindTheAnswer) {
  std::vector<uint32_t> heard;
  Get<CaveService>()->NewMonsterInCave += [&](const auto& push) { heard.push_back(push->monster_id()); };
  // Sets the level directly, so that the cave can be searched without waiting for a building.
  server.Do([&] { practice::Building(server, LUMI, BUILDING_CAVE).mutable_building_info()->set_level(1); });
  EXPECT_EQ(Ask(Get<CaveService>()->SearchCave())->rewards_size(), 1);
  const auto search = Get<CaveService>()->SearchCave();
  // Notes a 0 as the answer is handled. If the push came first, the monster's number would stand
  // before it.
  search->AddResultHandler([&](auto&) { heard.push_back(0); });
  EXPECT_TRUE(test.RunUntil([&] { return heard.size() == 2; }));
  EXPECT_THAT(heard, ElementsAre(0, search->Result()->monster_id()));
  // The monster found by the second search still sits there, so the third is refused.
  EXPECT_EQ(Ask(Get<CaveService>()->SearchCave())->error_code(),
            protocol::cave::ProtoSearchCaveAns::ACCUPIED_BY_MONSTER);
}

TEST_F(PracticeTest, NobodyFarAboveTheNewcomerSitsInHisCave) {
  server.Do([&] {
    server.Remembered<practice::Hero>().info.set_level(2);
    practice::Building(server, LUMI, BUILDING_CAVE).mutable_building_info()->set_level(1);
  });
  std::set<uint32_t> woken;
  for (int search = 0; search < 8; ++search) {
    // A number of 0 means that this search woke nobody.
    if (const uint32_t monster = Ask(Get<CaveService>()->SearchCave())->monster_id()) {
      woken.insert(monster);
      // Empties the lair again, since an occupied cave refuses to be searched.
      server.Do([&] { practice::LairOf(server, 0).monster = 0; });
    }
  }
  // Eight searches at level 2 woke just these two. The set keeps each number once and in rising
  // order.
  EXPECT_THAT(woken, ElementsAre(103, 107));
}

TEST_F(PracticeTest, MonstersComeOneAfterTheOtherAndHordesInARow) {
  const auto monster = [&] { return Ask(Get<WorldService>()->GetMonsterInfo(LUMI))->monster_info(); };
  const uint32_t first = monster().monster_id();
  // Driving the first monster away brings another one in its place at once, without a time to
  // wait.
  EXPECT_EQ(Ask(Get<WorldService>()->KickMonster(LUMI, first))->error_code(), 0);
  EXPECT_NE(monster().monster_id(), first);
  practice::Obey(server, "pace 1000");
  server.Do([&] { practice::Beat(server, LUMI); });
  // Under the high pace the next arrival takes little time. The test waits for 110, the first of
  // the horde.
  EXPECT_TRUE(test.RunUntil([&] { return monster().monster_id() == 110; }));
  // Slowed down again, so that the pause after the horde lasts long enough to be seen in the timer
  // below.
  practice::Obey(server, "pace 1");
  std::vector<uint32_t> fought;
  for (int i = 0; i < 3; ++i) {
    server.Do([&] {
      fought.push_back(practice::Opponent(server, LUMI));
      practice::Beat(server, LUMI);
    });
  }
  // The three of the horde follow each other without a pause, though Beat is called at once after
  // each look.
  EXPECT_THAT(fought, ElementsAre(110, 111, 112));
  EXPECT_GT(monster().respawn_timer(), 0u);
}

TEST_F(PracticeTest, WhoeverAsksAsTheMonsterArrivesIsToldToAskAgain) {
  server.Do([&] {
    // The monster is due after 1 ms, and the closure sleeps for 5. The server cannot bring it in
    // meanwhile, so the lair is asked at a moment when the time is up and nobody has come. The
    // answer must then name a monster or a time above zero, or the client would not know when to
    // ask again.
    practice::DriveAway(server, LUMI, std::chrono::milliseconds(1));
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    const MonsterInfo told = practice::TellLair(server, LUMI);
    EXPECT_TRUE(told.monster_id() || told.respawn_timer());
  });
}

// Outside the fixture, because the handler below captures nothing and is registered before any
// test begins.
std::vector<std::pair<int, uint64_t>> arrivals;
// Registered while the program starts, for all servers made in it. The push tells the client that
// the arrival has been noted, so the test can wait for it before it reads the list.
const practice::PlayerArrival ARRIVAL([](practice::GameServer& server, int type, uint64_t id) {
  arrivals.emplace_back(type, id);
  server.Push(protocol::consts::MAIN, protocol::main::NEW_LEVEL);
});

TEST_F(PracticeTest, WhoeverComesToAnIsleIsGreetedThere) {
  using namespace protocol::consts;
  // The handler is in force during other tests too, and their arrivals would otherwise be found
  // here.
  arrivals.clear();
  int greetings = 0;
  Get<MainService>()->NewLevelEvent += [&](const auto&) { ++greetings; };
  // The answer to the move is not enough, since the greeting is a push of its own. Waiting for it
  // keeps the arrivals in order.
  const auto go = [&](LocationTypes type, uint64_t id) {
    const int before = greetings;
    Ask(Get<LocationService>()->ChangeLocation(type, id));
    EXPECT_TRUE(test.RunUntil([&] { return greetings > before; }));
  };
  go(USER_ISLE, 12);
  go(CLAN_ISLE, 1001);
  CutAndConnect();
  LogIn();
  // The same isle as before the cut, but a new login: this counts as another arrival.
  go(CLAN_ISLE, 1001);
  EXPECT_THAT(arrivals,
              ElementsAre(std::pair(USER_ISLE, 12), std::pair(CLAN_ISLE, 1001), std::pair(CLAN_ISLE, 1001)));
}

TEST_F(PracticeTest, ASwordCanLieInTheGolemsChest) {
  constexpr uint64_t GOLEM = 2'001'001;
  constexpr uint32_t HAND = 1;
  // Maps each slot to the artifact in it. A slot that has become empty appears with 0.
  const auto slots = [](const auto& changes) {
    std::map<uint32_t, uint64_t> ids;
    for (const auto& change : changes) {
      ids[change.slot_id()] = change.artifact().art_id();
    }
    return ids;
  };
  const auto inChest = [&] { return slots(Ask(Get<ClansService>()->GetGolemArtifacts(GOLEM))->changes()); };
  const auto own = [&] { return slots(Ask(Get<MainService>()->GetUserArtifacts(LUMI))->changes()); };
  const uint64_t sword = own()[HAND];
  const auto put = [&](uint64_t item, uint32_t slot) {
    return Ask(Get<ClansService>()->PutUserItemToGolem(item, static_cast<int32_t>(slot)));
  };
  // Takes the player out of her clan, since the golem belongs to a clan and she must be refused
  // without one. Afterwards she joins the first clan, and the same command can succeed.
  server.Do([&] { practice::Leave(server); });
  EXPECT_LT(put(sword, 67)->error_code(), 0) << "she has no clan";
  server.Do([&] { practice::Join(server, practice::MakeClan(server, practice::FIRST_CLAN)); });
  EXPECT_LT(put(sword, HAND)->error_code(), 0) << "only the chest is for everybody";
  // Neither refusal may have taken the sword out of her hand.
  EXPECT_EQ(own()[HAND], sword);

  std::map<uint32_t, uint64_t> told;
  Get<MainService>()->InventoryChangedEvent += [&](const auto& news) { told = slots(news->artifacts()); };
  // Her own chest has something in this slot.
  EXPECT_EQ(slots(put(sword, 67)->changes()), (std::map<uint32_t, uint64_t>{{67, sword}}));
  EXPECT_TRUE(test.RunUntil([&] { return !told.empty(); }));
  // The answer tells of the golem's slot 67, while the push tells of her own hand, which is empty
  // now.
  EXPECT_EQ(told, (std::map<uint32_t, uint64_t>{{HAND, 0}}));
  EXPECT_EQ(inChest()[67], sword);
  EXPECT_EQ(inChest().rbegin()->first, 86u) << "that is how many slots he has";
  // Slot 67 exists both in her own chest and in the golem's, and the two must not be confused.
  EXPECT_NE(own()[67], sword);
  EXPECT_LT(put(own()[67], 67)->error_code(), 0) << "there is the sword";

  // What nobody has asked for is told by itself.
  Get<ClansService>()->GolemSlotsChangedEvent += [&](const auto& news) { told = slots(news->changes()); };
  // Moved on the server, without a client's command. Two slots change: the hand gets the sword and
  // 67 becomes empty. The map held one entry before, so a size of two shows that the news has
  // come.
  server.Do([&] { server.Remembered<practice::Items>().Move(sword, {practice::Place::SLOT, HAND, GOLEM}); });
  EXPECT_TRUE(test.RunUntil([&] { return told.size() == 2; }));
  EXPECT_EQ(told, (std::map<uint32_t, uint64_t>{{HAND, sword}, {67, 0}}));
  const auto skills = Ask(Get<MainService>()->GetUserSkills(GOLEM));
  // A sword in the golem's hand counts for his skills, which it did not have to do in the chest.
  EXPECT_GT(skills->items().absolute(practice::Referee::DAMAGE), 0);
}

TEST_F(PracticeTest, GolemsAndDollsAreNoMages) {
  server.Do([&] {
    EXPECT_EQ(practice::Person(server, 2'001'001).apr_id(), 202u);
    EXPECT_EQ(practice::Person(server, 3'000'002).nick(), "Sorceress");
    EXPECT_TRUE(practice::ClothesOf(server, 3'000'002).empty());
  });
}

TEST_F(PracticeTest, EnoughExperienceBringsALevel) {
  server.Do([&] {
    // 269 points are one too few for level 13, and the next one completes 270.
    practice::Learn(server, 269);
    EXPECT_EQ(practice::Person(server, LUMI).level(), 12u);
    practice::Learn(server, 1);
    EXPECT_EQ(practice::Person(server, LUMI).level(), 13u);
    EXPECT_EQ(server.Remembered<practice::Counters>().totals[900], 13);
  });
  const double before = Money();
  // The reward for level 13 is 650. It is paid once, and a second question gets an error.
  EXPECT_EQ(Ask(Get<MainService>()->GetUserLevelReward())->current_user_balance().money_game(), before + 650);
  EXPECT_EQ(Ask(Get<MainService>()->GetUserLevelReward())->error_code(),
            protocol::main::ProtoGetUserLevelRewardAns::ALREADY_GET);

  practice::Obey(server, "rise");
  practice::Obey(server, "rise");
  // Two levels were gained without asking, so one question pays for both, 700 and 750.
  EXPECT_EQ(Ask(Get<MainService>()->GetUserLevelReward())->current_user_balance().money_game(),
            before + 650 + 700 + 750);
}

TEST_F(PracticeTest, TheBankTakesItsPriceOnceAndCountsThePurchase) {
  constexpr uint32_t CRYSTALS = 101;
  const auto buy = [&] { return Ask(Get<ServicesService>()->DoExchange(CRYSTALS))->error_code(); };
  const auto purse = [&] { return Ask(Get<BalanceService>()->GetUserBalance())->balance(); };
  // 10 of the 15 diamonds go for the first purchase and bring 1000 crystals, so 50 become 1050.
  // The 5 that are left do not pay for a second one.
  practice::Obey(server, "purse money_real: 15 money_game: 50");

  EXPECT_EQ(buy(), 0);
  EXPECT_EQ(buy(), protocol::consts::NO_MONEY_REAL);
  EXPECT_EQ(purse().money_real(), 5);
  EXPECT_EQ(purse().money_game(), 1050);

  std::map<uint32_t, uint32_t> counts;
  const auto offers = Ask(Get<ServicesService>()->EvaluatePaymentRewards());
  for (const auto& offer : offers->rewards()) {
    counts[offer.option_id()] = offer.purchases_count();
  }
  // The refused purchase is not counted.
  EXPECT_EQ(counts[CRYSTALS], 1u);
  EXPECT_TRUE(counts.contains(171)) << "onyxes";
}

TEST_F(PracticeTest, AGameThatFindsNoRoomIsKeptOnceThereIsSome) {
  const auto file = test.folder.path / "game";
  std::vector<bool> told;
  const auto hasTold = [&](const std::vector<bool>& expected) {
    return test.RunUntil([&] {
      bool isSo = false;
      // The list is filled from the server's side, so it is also read there and not from the
      // test's thread.
      server.Do([&] { isSo = told == expected; });
      return isSo;
    });
  };
  server.Keep(file, [&](bool isKept) { told.push_back(isKept); });
  server.Do([&] {
    std::filesystem::remove(file);
    // A folder under the file's name makes it impossible to write the game.
    std::filesystem::create_directory(file);
  });
  Money();
  Money();
  // Two commands were followed and neither could be kept, but the trouble is told once. Keeping
  // tells of a change and not of each attempt.
  EXPECT_TRUE(hasTold({false}));
  std::filesystem::remove(file);
  // No further command is sent. The game that could not be kept is written as soon as the place is
  // free.
  EXPECT_TRUE(hasTold({false, true}));
  EXPECT_TRUE(std::filesystem::is_regular_file(file));
}

TEST_F(PracticeTest, WhatCannotBeReadIsNotWrittenOver) {
  // A folder cannot be read as a kept game. Keep throws at once, so whatever stands there is left
  // as it is.
  EXPECT_THROW(server.Keep(test.folder.path), std::runtime_error);
}

}  // namespace
