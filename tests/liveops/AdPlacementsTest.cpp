/*
 * Checks when films are offered for a reward and how watching one is reported and paid. Most of
 * the tests change something on the practice server, wait until the client has heard of it, and
 * then ask the placement's controller or model. The film report goes by HTTP instead, where a
 * script loses it on purpose. The statistics are tested without a game, by raising the transaction
 * events by hand and moving the clock.
 */
#include "combat/core/GameOverData.h"
#include "data/medals/MedalData.h"
#include "data/player/UserData.h"
#include "framework/bus/AdScope.h"
#include "framework/EventBus.h"
#include "items/bank/BankWindow.h"
#include "liveops/ads/AdStatisticsHelper.h"
#include "liveops/ads/BattleBonusesAdPlacement.h"
#include "liveops/ads/BattleFinishAdPlacement.h"
#include "liveops/ads/EnergyRegenAdPlacement.h"
#include "practice/items/Medals.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "session/managers/BankManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/windows/PopupController.h"

using namespace ads;
using namespace protocol::services;

namespace {

/// The outcome of a question that is answered at once.
bool Answer(Task<bool> question) {
  // The lambda captures nothing and takes all as parameters, which are kept in the coroutine's own
  // frame. The result is written to a local of `Answer`, so the question has to be finished when
  // `Start` returns; the false is expected for that reason.
  const auto keep = [](Task<bool> asked, bool* answer) -> Task<> { *answer = co_await asked; };
  bool answer = false;
  EXPECT_FALSE(Routine::Start(keep(std::move(question), &answer)));
  return answer;
}

struct AdPlacementsTest : WholeGame {
  void Begin() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
  // Changes the purse on the server and returns when the client shows the same amount, so a test
  // can ask about the new energy at once.
  void SetEnergy(double energy) {
    server.Do([&] {
      auto& purse = server.Remembered<practice::Purse>();
      auto amounts = purse.Amounts();
      amounts.set_energy(energy);
      purse.Set(practice::AsNews(amounts));
    });
    const auto user = ::Game::Find<UserManager>()->User();
    EXPECT_TRUE(test.RunUntil([&] { return user->Money()->energy() == energy; }));
  }
};

TEST_F(AdPlacementsTest, EnergyIsOfferedWhileItIsMissing) {
  Begin();
  const auto films = AdPlacements::Find<EnergyRegenAdPlacementManager>(ENERGY_REGEN_BONUS)->Controller();
  SetEnergy(1);
  EXPECT_TRUE(Answer(films->IsAdAvailable(protocol::consts::ENERGY)));
  EXPECT_FALSE(Answer(films->IsAdAvailable(protocol::consts::CRYSTALS)));
  // Exactly the target, not more: the offer has to end as soon as the energy reaches it.
  SetEnergy(films->Model()->GetEnergyRegenTargetValue().energy());
  // `SetEnergy` waits for the purse alone, and the model's regeneration flag may follow later.
  EXPECT_TRUE(test.RunUntil([&] { return !films->Model()->IsEnergyRegenerating(); }));
  EXPECT_FALSE(Answer(films->IsAdAvailable(protocol::consts::ENERGY))) << "there is enough";
}

TEST_F(AdPlacementsTest, LootIsRepeatedAfterAVictoryInTheArena) {
  Begin();
  const auto films = AdPlacements::Find<BattleFinishAdPlacementManager>(BATTLE_FINISH_REWARD)->Controller();
  struct Case {
    bool isWin;
    int things;
    protocol::combat::CombatTypes type;
    bool isOffered;
  };
  // The first case has all that is needed, and each of the others changes one thing: a defeat, no
  // loot, or a fight with a boss. So a wrong answer points to the condition that failed.
  for (const Case& each : {Case{true, 1, protocol::combat::ARENA_COMBAT, true},
                           Case{false, 1, protocol::combat::ARENA_COMBAT, false},
                           Case{true, 0, protocol::combat::ARENA_COMBAT, false},
                           Case{true, 1, protocol::combat::BOSS_COMBAT, false}}) {
    const auto profit = std::make_shared<protocol::combat::PlayerProfit>();
    for (int i = 0; i < each.things; ++i) {
      // An item without any contents will do, as the first case is offered with just that.
      profit->add_drop_items();
    }
    const auto result = Make<GameOverData>();
    result->IsWin = each.isWin;
    result->CombatType = each.type;
    result->PlayerProfit.Data = profit;
    EXPECT_EQ(Answer(films->IsAdAvailable(result)), each.isOffered) << each.isWin << each.things << each.type;
  }
}

TEST_F(AdPlacementsTest, TheFirstBonusThatSuitsIsOfferedOnce) {
  Begin();
  const auto films = AdPlacements::Find<BattleBonusesAdPlacementManager>(BATTLE_BONUSES);
  int changes = 0;
  films->Events()->BonusAchievedChangedEvent += [&] { ++changes; };
  // Gives the medal's id, or 0 if no bonus suits, so it can be polled while nothing is on offer.
  const auto offered = [&] {
    const auto bonus = films->Model()->GetAppropriateBonus();
    return bonus ? bonus->FirstRankMedal()->Id() : 0;
  };
  EXPECT_EQ(offered(), 71u);
  constexpr int32_t LEVEL = 900;
  // With 3 counted under LEVEL the beginners' bonus 71 no longer suits, and the choice moves on to
  // 72.
  server.Do([&] { practice::Count(server, LEVEL, 3); });
  EXPECT_TRUE(test.RunUntil([&] { return offered() == 72u; })) << "the first one is for beginners";
  EXPECT_TRUE(Answer(films->Controller()->IsAdAvailable()));
  // Both medals are given in one go, but 72 alone belongs to a bonus. If 61 counted too, there
  // would be two achieved bonuses instead of one.
  server.Do([&] {
    server.Remembered<practice::Medals>().Give(61);
    server.Remembered<practice::Medals>().Give(72);
  });
  EXPECT_TRUE(test.RunUntil([&] { return changes > 0; }));
  EXPECT_EQ(changes, 1) << "the other medal is no bonus";
  // 72 was the bonus on offer, and once its medal is earned there is no film for it any more.
  EXPECT_FALSE(Answer(films->Controller()->IsAdAvailable()));
  EXPECT_EQ(films->Model()->GetAchievedBonuses().size(), 1u);
}

TEST_F(AdPlacementsTest, ThatTheBankOffersAFilmIsToldOnce) {
  Begin();
  int told = 0;
  EventBus::Instance().AdScope->AdPlacementShownEvent += [&](const auto&) { ++told; };
  ::Game::Find<BankManager>()->ShowBankWindow(protocol::consts::CRYSTALS,
                                              WindowOpenReasonSource::DefaultSource);
  const auto window = IApp::Instance().PopupController().GetLastWindow<BankWindow>();
  // The first telling has to be over before the list is changed, or the count at the end would not
  // show whether drawing it again tells once more.
  ASSERT_TRUE(test.RunUntil([&] { return told > 0; }));
  ProtoPaymentRewardsChangedEvt news;
  // Nine options, 101 to 109, which is the length the list is awaited with below.
  for (uint32_t option = 101; option <= 109; ++option) {
    news.add_rewards()->set_option_id(option);
  }
  server.Push(protocol::consts::SERVICE, PAYMENT_REWARDS_CHANGED, news);
  ASSERT_TRUE(test.RunUntil([&] { return window->BankOptionsListView().Data().size() == 9; }));
  // Leaves time for a second telling, which would otherwise come after the check.
  test.Advance(2);
  EXPECT_EQ(told, 1) << "drawn again it is the same offer";
}

/// The reward hangs on the report, which gets lost on its way, and then its answer.
TEST_F(AdPlacementsTest, AFilmIsReportedUntilItIsHeardAndPaidOnce) {
  Begin();
  const auto user = ::Game::Find<UserManager>()->User();
  const double money = user->Money()->money_game();
  int reports = 0;
  // The former script is copied into `others` before it is replaced, so other requests still get
  // their usual answers and the lambda does not call itself.
  test.http.script = [&, others = test.http.script](const HttpMessage& message) -> std::optional<HttpAnswer> {
    if (!message.url.ends_with("/film")) {
      return others(message);
    }
    // Report 1 does not reach the server at all. Report 2 does, but its sender sees a timeout.
    // Report 3 reaches it again and is confirmed, so the server hears of the same film twice.
    if (++reports > 1) {
      content.AnswerForm("film", {message.form.begin(), message.form.end()});
    }
    return reports < 3 ? ScriptedHttp::Ended(HttpState::TIMED_OUT) : ScriptedHttp::Ok("{}");
  };
  constexpr uint32_t POPCORN_MONEY = 109;
  ::Game::Find<AdManager>()->Controller()->ShowAd(CRYSTAL_ENERGY_OPTIONS, POPCORN_MONEY);
  ASSERT_TRUE(test.RunUntil([&] { return reports == 3; }));
  // Time for a fourth report, which must not come after the confirmed third.
  test.Advance(5);
  EXPECT_EQ(reports, 3);
  // The film is worth 150. Paying for both reports that arrived would add 300.
  EXPECT_EQ(user->Money()->money_game(), money + 150);
}

using AdsOfAGameThatBegins = WholeGame;

TEST_F(AdsOfAGameThatBegins, AreNotThereYet) {
  Start();
  // Stops as soon as the manager exists, to catch the moment when it has no controller yet. The
  // next line makes sure of that moment, without which the call from the menu would prove nothing.
  ASSERT_TRUE(test.RunUntil([] { return static_cast<bool>(::Game::Find<AdManager>()); }));
  ASSERT_FALSE(::Game::Find<AdManager>()->Controller());
  EXPECT_NO_THROW(DevMenuCalls::Get().ShowVideoAd());
}

TEST(AdStatistics, TellHowLongATransactionHasTaken) {
  TestEngine test;
  const auto bus = Make<EventBus>();
  const auto events = Make<AdEvents>();
  const auto helper = Make<AdStatisticsHelper>(events);
  std::vector<Ref<AdTransactionStatisticsInfo>> told;
  bus->AdScope->AdTransactionClosedEvent += [&](const auto& args) { told.push_back(args.Info); };
  // Announces a transaction as created. Its id is in the payload, and the closing event names
  // nothing but that id, so the helper has to remember which transaction it belongs to.
  const auto begin = [&](const char* id) {
    const auto answer = std::make_shared<CreateAdPlacementTxCmd::Ans>();
    answer->set_transaction_id(id);
    const auto film = Make<AdTransaction>(IRON_SOURCE, BANK_OPTIONS, 8);
    film->Payload = answer;
    events->TransactionCreatedEvent(film);
    return film;
  };
  const auto seen = begin("seen");
  begin("broken off");
  // Both transactions begin together and last 7.8 + 4.7 = 12.5 seconds, told as 12. The reward
  // comes 4.7 seconds before the end, told as 4, so fractions are cut off and not rounded.
  test.Advance(7.8);
  events->AdRewardedEvent(seen);
  test.Advance(4.7);
  events->TransactionClosedEvent("seen");
  events->TransactionClosedEvent("broken off");
  // An id that was never created is passed over, which leaves two reports and not three.
  events->TransactionClosedEvent("unknown");
  ASSERT_EQ(told.size(), 2u);
  EXPECT_EQ(told[0]->CallbackDelaySec(), 4);
  EXPECT_EQ(told[0]->TransactionLifeDurationSec(), 12);
  EXPECT_EQ(told[0]->OptionId, 8u);
  // This film was never rewarded, so there is no delay to tell, which is different from a delay of
  // 0.
  EXPECT_EQ(told[1]->CallbackDelaySec(), std::nullopt);
  EXPECT_EQ(told[1]->TransactionLifeDurationSec(), 12);
  helper->Dispose();
}

}  // namespace
