/*
 * Plays whole film views through the ad controller, with a scripted connection in the server's
 * place and a provider that merely records what it should show. A wish sends a transaction
 * request, the scripted answer passes the film to the provider, and the events a test then raises
 * on that provider end in a reward, a rejection or neither. Placements are allowed first, since a
 * wish for one with no films left sends nothing. Each test calls Run itself, once everything the
 * controller must find at its start is in place.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "framework/bus/AdScope.h"
#include "framework/EventBus.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AbstractAdController.h"
#include "session/ads/AdPlacementManager.h"
#include "session/managers/AdManager.h"
#include "session/user/UserManager.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/TestApp.h"

using namespace ads;
using namespace protocol::services;
using testing::ElementsAre;
using testing::Pair;

namespace {

struct Films final : IAdProvider {
  uint32_t ProviderId() const override { return IRON_SOURCE; }
  void Init(const std::string& userId) override { user = userId; }
  void ShowAd(const std::string& adName, const Payload& payload) override {
    shown.push_back(adName);
    parameters = payload;
  }
  Task<bool> IsAdAvailable(Ref<AdPlacementData>) override { co_return true; }

  std::string user;
  std::vector<std::string> shown;
  Payload parameters;
};

struct Model final : AbstractAdModel {
  using AbstractAdModel::AbstractAdModel;
  std::vector<uint32_t> SupportedAdProviders() const override {
    // An empty list stands for a game without any film provider; a test has to clear the flag
    // before Run.
    return hasFilms ? std::vector<uint32_t>{IRON_SOURCE} : std::vector<uint32_t>();
  }
  bool hasFilms = true;
};

struct Controller final : AbstractAdController {
  using AbstractAdController::AbstractAdController;
  Ref<IAdProvider> CreateAdProvider(uint32_t) override { return films; }
  // Static, so that the fixture can set it before a controller exists. The controller then gets
  // the same object on which the test raises events.
  static inline Ref<Films> films;
};

struct Player final : UserManager {
  using UserManager::UserManager;
  Ref<UserData> User() const override { return user; }
  Ref<UserData> user;
};

struct Manager final : AdManager {
  using AdManager::AdManager;
  Ref<AbstractAdModel> Model() const override { return model; }
  Ref<AdEvents> Events() const override { return events; }
  Ref<AbstractAdController> Controller() const override { return controller; }
  Ref<AbstractAdModel> model;
  Ref<AdEvents> events;
  Ref<AbstractAdController> controller;
};

struct AdsTest : testing::Test {
  AdsTest() {
    protocol::UserInfo info;
    info.set_user_id(77);
    // The user has to be there before the model is made, because the model takes player->user in
    // its constructor.
    player->user = Make<UserData>(std::make_shared<protocol::UserInfo>(info));
    game->Add<UserManager>(player);
    game->Add<AdManager>(manager);
    Controller::films = films;
    model = Make<::Model>(player->user, game);
    manager->model = model;
    manager->events = events;
  }
  ~AdsTest() override {
    // Relies on Run having been called, as the controller is null until then.
    manager->controller->End();
    manager->controller = nullptr;
    // Clears the global game instance, so that it doesn't outlive the fixture.
    Game::SetInstance({});
  }

  void Run() {
    // Made here and not in the constructor, which leaves tests time to subscribe to InitEvent or
    // change the model.
    manager->controller = Make<::Controller>(model, events);
    manager->controller->Run();
  }
  /// What the server allows.
  void Allow(uint32_t placement, uint32_t count, uint64_t backtimer = 0) {
    line->Answer<GetAdPlacementsInfoCmd::Ans>(
        [&](auto& answer) { Fill(*answer.add_placements(), placement, count, backtimer); });
  }
  static void Fill(AdPlacementInfo& info, uint32_t placement, uint32_t count, uint64_t backtimer = 0) {
    info.set_placement_id(placement);
    info.set_avail_count(count);
    info.set_backtimer(backtimer);
    info.set_name("reel");
  }
  // Answers the pending wish. An empty transaction id plays the server's refusal, and left is the
  // number of films that remain afterwards.
  void AnswerWish(const std::string& transaction, uint32_t left = 1) {
    line->Answer<CreateAdPlacementTxCmd::Ans>([&](auto& answer) {
      answer.set_transaction_id(transaction);
      (*answer.mutable_payload_params())["callback"] = "here";
      Fill(*answer.mutable_placement(), ENERGY_REGEN_BONUS, left);
    });
  }
  void Wish() { manager->controller->ShowAd(ENERGY_REGEN_BONUS, 0); }
  // Counts over the whole test, so a test with several rounds has to compare with an earlier
  // count.
  int Asked(int command) const {
    return static_cast<int>(
        std::ranges::count_if(line->sent, [&](const auto& each) { return each->CommandId == command; }));
  }

  // Members are built in this order: the game has to precede the player and the manager, which
  // take it.
  TestApp app;
  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory factory{line, Make<AppScope>()};
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<Player> player = Make<Player>(game);
  const Ref<Manager> manager = Make<Manager>(game);
  const Ref<Films> films = Make<Films>();
  const Ref<AdEvents> events = Make<AdEvents>();
  Ref<::Model> model;
};

TEST_F(AdsTest, AFilmGoesFromTheWishToTheReward) {
  Run();
  EXPECT_EQ(films->user, "77");
  Allow(ENERGY_REGEN_BONUS, 2);
  Wish();
  Wish();
  EXPECT_EQ(Asked(CREATE_AD_PLACEMENT_TX), 1) << "one at a time";
  AnswerWish("t1");
  EXPECT_THAT(films->shown, ElementsAre("reel"));
  // The server's parameters arrive together with the user's id, which the client adds: 77 from the
  // fixture becomes "77".
  EXPECT_THAT(films->parameters, ElementsAre(Pair("callback", "here"), Pair("user_id", "77")));

  std::vector<std::string> rewarded;
  events->AdRewardedEvent +=
      [&](const Ref<AdTransaction>& film) { rewarded.push_back(film->TransactionId()); };
  films->AdRewardedEvent("reel");
  films->AdClosedEvent();
  // A reward reported again after the film was closed must not pay twice.
  films->AdRewardedEvent("reel");
  EXPECT_THAT(rewarded, ElementsAre("t1")) << "and no second time";
  EXPECT_EQ(Asked(REJECT_AD_PLACEMENT_TX), 0);
}

TEST_F(AdsTest, WhateverEndsAFilmLetsTheNextOneStart) {
  Run();
  Allow(ENERGY_REGEN_BONUS, 9);
  struct Case {
    // The cases run one after another on the same controller, so whatever one of them leaves
    // behind would block the wish of the next.
    const char* name;
    std::function<void()> end;
    int rejected;
  };
  const std::vector<Case> cases = {
      {"broken off",
       [&] {
         AnswerWish("t1");
         films->AdClosedEvent();
       },
       0},
      {"not shown",
       [&] {
         // The server has granted t2 but the film fails, so the transaction is given back: one
         // rejection.
         AnswerWish("t2");
         films->AdErrorEvent(Make<AdErrorEventData>(5, 5, "No film"));
         EXPECT_TRUE(Finger::FindText("The film didn't play"));
       },
       1},
      {"refused by the server", [&] { AnswerWish(""); }, 0},
      {"the answer is lost",
       [&] {
         // Here the wish is still unanswered when the line drops; after the new login it must no
         // longer count as running.
         line->SetState(ConnectionStates::CLOSE);
         app.test.Advance(0.1);
         line->SetState(ConnectionStates::OPEN);
         RequestOwners::TellLoggedIn();
       },
       0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    const int rejected = Asked(REJECT_AD_PLACEMENT_TX);
    const int wished = Asked(CREATE_AD_PLACEMENT_TX);
    Wish();
    each.end();
    EXPECT_EQ(Asked(REJECT_AD_PLACEMENT_TX) - rejected, each.rejected);
    // Also covers the last case, which has no later wish to show that the way is free.
    EXPECT_FALSE(model->CurrentTransaction);
    EXPECT_EQ(Asked(CREATE_AD_PLACEMENT_TX) - wished, 1);
  }
}

TEST_F(AdsTest, ATransactionThatNobodyWaitsForGoesBack) {
  Run();
  Allow(ENERGY_REGEN_BONUS, 2);
  Wish();
  // The film is given up before the server has answered, so the transaction that comes later is
  // rejected instead of shown.
  films->AdClosedEvent();
  AnswerWish("late");
  EXPECT_TRUE(films->shown.empty());
  EXPECT_EQ(Asked(REJECT_AD_PLACEMENT_TX), 1);
}

TEST_F(AdsTest, AsksAgainOnceTheServerMayAllowMore) {
  int ready = 0;
  events->InitEvent += [&] { ++ready; };
  Run();
  EXPECT_EQ(ready, 0);
  // None left, and 5000 milliseconds until there may be more: nothing is asked after 4 seconds,
  // but after 4 + 3 = 7 the second request is out.
  Allow(ENERGY_REGEN_BONUS, 0, 5000);
  EXPECT_EQ(ready, 1);
  Wish();
  EXPECT_EQ(Asked(CREATE_AD_PLACEMENT_TX), 0);
  EXPECT_TRUE(Finger::FindText("The film didn't play"));
  app.test.Advance(4);
  EXPECT_EQ(Asked(GET_AD_PLACEMENTS_INFO), 1);
  app.test.Advance(3);
  EXPECT_EQ(Asked(GET_AD_PLACEMENTS_INFO), 2);
  Allow(ENERGY_REGEN_BONUS, 1);
  app.test.Advance(10);
  EXPECT_EQ(Asked(GET_AD_PLACEMENTS_INFO), 2);
  // The second answer brings new numbers but doesn't announce readiness again.
  EXPECT_EQ(ready, 1);
}

TEST_F(AdsTest, WithoutFilmsTheGameGoesOnAtOnce) {
  bool isReady = false;
  events->InitEvent += [&] { isReady = true; };
  // With no provider, InitEvent comes during Run itself, without waiting for a server that is not
  // even asked.
  model->hasFilms = false;
  Run();
  EXPECT_TRUE(isReady);
  Wish();
  EXPECT_TRUE(line->sent.empty());
}

TEST_F(AdsTest, WhatAFilmPaysForIsOfferedWhileThereIsOne) {
  const auto forFilm = Make<bank::BankOptionData>(bank::BankOptionData::Type{});
  forFilm->PlacementId = DIAMOND_OPTIONS;
  Run();
  EXPECT_FALSE(model->IsOptionValid(*forFilm)) << "nobody has told yet";
  Allow(DIAMOND_OPTIONS, 1);
  EXPECT_TRUE(model->IsOptionValid(*forFilm));
  AdPlacementInfo usedUp;
  Fill(usedUp, DIAMOND_OPTIONS, 0);
  // Goes straight to the model, as an update outside the controller's own request would.
  model->UpdatePlacementInfo(usedUp);
  EXPECT_FALSE(model->IsOptionValid(*forFilm));
  // Placement 0 means that no film is needed, so the used-up placement no longer matters.
  forFilm->PlacementId = 0;
  EXPECT_TRUE(model->IsOptionValid(*forFilm));
}

}  // namespace
