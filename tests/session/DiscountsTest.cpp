/*
 * Checks the discounts that come from static parameters together with those the server says are
 * running. The fixture sets up a small game with given rows and a scripted connection, and
 * Discounts hands what applies to a Shelf, which writes it down as text. Answer plays the server's
 * reply, and Told asks for the shelf to be filled anew. The last test looks at where a discount's
 * action leads once another game runs.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "framework/bus/AppScope.h"
#include "framework/time/BackTime.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/discounts/DiscountArgs.h"
#include "session/discounts/Discounts.h"
#include "session/managers/AprsManager.h"
#include "session/user/UserManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "ui/elements/IDiscountTarget.h"

using namespace protocol::consts;
using protocol::services::ProtoGetDiscountsAns;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// On the shelf only 0.8 shows as a discount, worth 1 - 0.8 = 0.20; the coefficients 1.25 and 1 add
// nothing there. Rows 7 and 8 share a target, so that one must be chosen over the other.
constexpr const char* ROWS = R"(
    discounts { discount_id: 3 target_id: 2 }
    discounts { discount_id: 7 target_id: 10 }
    discounts { discount_id: 8 target_id: 10 }
    parameters { name: "medal_discount_coeff" value: "0.8" }
    parameters { name: "user_buildings_build_price_coef" value: "1.25" }
    parameters { name: "user_spells_learn_price_coef" value: "1" }
    parameters { name: "clan_building_price_coeff" value: "1" })";

class Users final : public UserManager {
 public:
  using UserManager::UserManager;
  Ref<UserData> User() const override { return user; }

  Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
};

struct Shelf final : Object, IDiscountTarget {
  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override { return targets; }
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override {
    // Each call brings the full list, so what an earlier one left must go.
    told.clear();
    for (const auto& discount : discounts) {
      told.push_back(fmt::format("{} {:.2f} {}", static_cast<int>(discount->DiscountTarget()),
                                 discount->Value().money_real(), discount->Data() ? "timed" : "for good"));
    }
  }

  std::vector<protocol::consts::DiscountTargets> targets{MEDALS, ISLE_BUILDINGS, SLOTS, GUILD_SHOP};
  std::vector<std::string> told;
};

struct DiscountsTest : testing::Test {
  DiscountsTest() {
    game->Add<IDictProvider>(dicts);
    game->Add<UserManager>(users);
    // Level 4 is the lowest that these tests show getting discounts; at 3 there are none.
    users->user->SetLevel(4);
    discounts->Init();
  }
  ~DiscountsTest() override {
    discounts->Deinit();
    // The running game is global and would otherwise be left for the next test.
    Game::SetInstance({});
  }

  /// Ids with milliseconds.
  void Answer(const std::vector<std::pair<uint32_t, uint32_t>>& running) {
    line->Answer<ProtoGetDiscountsAns>([&](auto& answer) {
      for (const auto& [id, milliseconds] : running) {
        auto& discount = *answer.add_discounts();
        discount.set_discount_id(id);
        discount.set_backtimer(milliseconds);
      }
    });
  }
  std::vector<std::string> Told() {
    discounts->Handle(shelf);
    return shelf->told;
  }

  // Members are built from top to bottom: the factory takes the line, and users and discounts take
  // the game, so these must stand above them.
  TestEngine test;
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory factory{line, Make<AppScope>()};
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<GivenDicts> dicts = Make<GivenDicts>(ROWS);
  const Ref<Users> users = Make<Users>(game);
  const Ref<Discounts> discounts = Make<Discounts>(game);
  const Ref<Shelf> shelf = Make<Shelf>();
};

TEST_F(DiscountsTest, AreAskedForAgainWhenTheLineIsBack) {
  Answer({});
  // Forgets what was sent during the setup, so the one request counted is that of the login.
  line->sent.clear();
  RequestOwners::TellLoggedIn();
  EXPECT_EQ(line->sent.size(), 1u);
}

TEST_F(DiscountsTest, AreThoseOfTheDataAndOfTheServer) {
  EXPECT_THAT(Told(), ElementsAre("1 0.20 for good"));
  // Row 99 isn't in the static data and is dropped; 3 is known, but its target isn't on the shelf;
  // 7 and 8 make one entry for target 10.
  Answer({{7, 90000}, {99, 5000}, {3, 1000}, {8, 120000}});
  EXPECT_THAT(Told(), ElementsAre("1 0.20 for good", "10 0.00 timed"));

  const auto& running = discounts->Controller()->Model()->Discounts();
  ASSERT_EQ(running.size(), 3u) << "one isn't known";
  // It was answered third, so the list doesn't follow the order of the answer.
  EXPECT_EQ(running[0]->Dic->discount_id(), 3u);
  // Row 8 wins over row 7 for this target: 120000 milliseconds read as 120 seconds, where 7 would
  // give 90.
  EXPECT_NEAR(discounts->DiscountsProvider()->TryGetDiscount(SLOTS)->BackTime->Backtime(), 120, 1);

  dicts->Change(R"(discounts { discount_id: 3 target_id: 2 })");
  EXPECT_EQ(discounts->DiscountsProvider()->TryGetDiscountCoeff(MEDALS), 0) << "a missing one";
  // An answer replaces the running discounts, so an empty one ends them.
  Answer({});
  EXPECT_FALSE(discounts->DiscountsProvider()->TryGetDiscount(SLOTS));
}

TEST_F(DiscountsTest, AreNotForBeginners) {
  const auto provider = discounts->DiscountsProvider();
  // Nothing is initialized or answered again, so the level must be looked up at each question.
  users->user->SetLevel(3);
  EXPECT_THAT(Told(), IsEmpty());
  // A coefficient of 1 leaves a price as it is.
  EXPECT_EQ(provider->TryGetDiscountCoeff(MEDALS), 1);
  users->user->SetLevel(4);
  EXPECT_EQ(provider->TryGetDiscountCoeff(MEDALS), 0.8);
}

struct Wardrobe final : AprsManager {
  using AprsManager::AprsManager;
  // Counts the openings and ignores the filter.
  void ShowAprsWindow(std::function<bool(const aprs::AprData&)>) override { ++opened; }
  int opened = 0;
};

TEST_F(DiscountsTest, LeadIntoTheGameThatRunsNow) {
  const auto wardrobe = Make<Wardrobe>(game);
  game->Add<AprsManager>(wardrobe);
  Answer({{3, 1000}});
  const auto discount = discounts->Controller()->Model()->Discounts().at(0);
  discount->Action();
  EXPECT_EQ(wardrobe->opened, 1);

  const auto nextGame = SmallGame::Run();
  const auto nextWardrobe = Make<Wardrobe>(nextGame);
  nextGame->Add<AprsManager>(nextWardrobe);
  // The discount was made under the first game, yet its action must find the game running now. Had
  // it kept the first one, the old wardrobe would count 2.
  discount->Action();
  EXPECT_EQ(wardrobe->opened, 1);
  EXPECT_EQ(nextWardrobe->opened, 1);
}

}  // namespace
