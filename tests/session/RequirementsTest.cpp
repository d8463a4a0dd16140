/*
 * Checks how requirements from a small dictionary are judged, counted and turned into rows of
 * text. ROWS gives the tables, Users and Bag supply the player and his goods, and the tests ask
 * RequirementsManager directly or read a provider's output through Rows. `user` is the player whom
 * UserManager names, `other` is somebody else, and the answers depend on which of them is asked
 * about.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/InventoryManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"

using testing::ElementsAre;

namespace {

// Reward 12 takes an artikul and a count, so [5, 3] is three of Iron; reward 110 takes the id of a
// medal.
constexpr const char* ROWS = R"(
    triggers { trigger_id: 1 messages { content_string_id: 45 message: "$(current)$ of $(total)$, $(remain)$ left" } }
    artikuls { artikul_id: 5 messages { content_string_id: 1 message: "Iron" } }
    medals { medal_id: 8 messages { content_string_id: 46 message: "Medal" } }
    requirements { requirement_id: 1 price { money_game: 100 } }
    requirements { requirement_id: 2 materials { reward_id: 12 params: [5, 3] } }
    requirements { requirement_id: 3 materials { reward_id: 110 params: 8 } materials { reward_id: 12 params: [5, 3] } }
    requirements { requirement_id: 4 restrictions { trigger_id: 1 lower_bound: 1500 } }
)";

class Users final : public UserManager {
 public:
  using UserManager::UserManager;
  Ref<UserData> User() const override { return user; }

  Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
};

class Bag final : public InventoryManager {
 public:
  using InventoryManager::InventoryManager;
  uint32_t GetArtikulCount(uint32_t artikulId) const override { return artikulId == 5 ? count : 0; }

  uint32_t count = 10;
};

class RequirementsTest : public testing::Test {
 protected:
  RequirementsTest() {
    game->Add<IDictProvider>(Make<GivenDicts>(ROWS));
    game->Add<UserManager>(Make<Users>(nullptr));
    game->Add<InventoryManager>(Make<Bag>(nullptr));
    user = game->Get<UserManager>()->User();
  }
  ~RequirementsTest() override { Game::SetInstance(nullptr); }

  static void GiveMedal(UserData& user, uint32_t medalId) {
    user.Medals.push_back(std::make_shared<protocol::main::MedalInfo>());
    user.Medals.back()->set_medal_id(medalId);
  }
  /// "title|value|validity" of each row.
  std::vector<std::string> Rows(uint32_t requirementId, const Ref<UserData>& of) const {
    const auto row = requirements->GetRequirementDic(requirementId);
    const auto cost = Make<CostRequirementsInfoProvider>(user, user, row->price());
    const auto provider =
        Make<RequirementsInfoProvider>(of, user, row->restrictions(), row->materials(), cost);
    provider->RestrictionsTitle = std::nullopt;
    provider->MaterialsTitle = "Bring";
    std::vector<std::string> texts;
    for (const auto& entry : provider->GetRows()) {
      const auto value = As<ValueRow>(entry);
      // A null entry is a separator and has to be tested before `entry->Title` is read. IsValid is
      // optional: without a value, written "?", the row makes no claim either way.
      texts.push_back(!entry   ? "---"
                      : !value ? entry->Title
                               : entry->Title + "|" + value->Value + "|" +
                                     (!value->IsValid   ? "?"
                                      : *value->IsValid ? "yes"
                                                        : "no"));
    }
    return texts;
  }

  TestEngine test;
  Ref<SmallGame> game = SmallGame::Run();
  Ref<UserData> user;
  Ref<UserData> other = Make<UserData>(std::make_shared<protocol::UserInfo>());
  // Built before the constructor's body adds the dictionary and the managers, so it can find them
  // only when it is used.
  Ref<RequirementsManager> requirements = Make<RequirementsManager>(game);
};

TEST_F(RequirementsTest, BoundCounters) {
  // Bounds are inclusive: 2 to 5 takes 5 but neither 1 nor 6. A zero beside a positive bound sets
  // no limit, so -3 passes for 0 and 5, and 10 passes for 10 and 0. With both at zero the value
  // has to be 0.
  const std::tuple<int64_t, int64_t, int64_t, bool> cases[] = {
      {0, 0, 0, true},  {0, 0, 1, false}, {10, 0, 10, true}, {10, 0, 9, false}, {0, 5, -3, true},
      {0, 5, 6, false}, {2, 5, 5, true},  {2, 5, 1, false},  {2, 5, 6, false},
  };
  for (const auto& [lower, upper, value, isMet] : cases) {
    protocol::RestrictionInfo restriction;
    restriction.set_lower_bound(lower);
    restriction.set_upper_bound(upper);
    EXPECT_EQ(RequirementsManager::CheckRestriction(restriction, value), isMet)
        << lower << " " << upper << " " << value;
  }
}

TEST_F(RequirementsTest, CountHowOftenTheyCanBeMet) {
  EXPECT_FALSE(requirements->Check(1, user));
  user->SetMoney(MoneyUtils::Create(0, 750, 0, 0, 0));
  EXPECT_TRUE(requirements->Check(1, user));
  // 750 / 100 gives 7 and 10 / 3 gives 3, both rounded down. Requirement 3 is held back by its
  // scarcest material: 0 without the medal and 1 with it, though the iron would do for 3.
  EXPECT_EQ(requirements->GetMaxQuotient(1, user), 7);
  EXPECT_EQ(requirements->GetMaxQuotient(2, user), 3);
  EXPECT_EQ(requirements->GetMaxQuotient(3, user), 0);
  GiveMedal(*user, 8);
  EXPECT_EQ(requirements->GetMaxQuotient(3, user), 1);
  EXPECT_EQ(requirements->GetMaxQuotient(4, user), 0);
  // An id that the dictionary lacks counts as met.
  EXPECT_TRUE(requirements->Check(404, user));
}

TEST_F(RequirementsTest, AskOthersOnlyForWhatIsKnownOfThem) {
  // `other` has no money, yet price and artikuls pass, while medals and trigger bounds are still
  // judged. GetMaxQuotient gives 0 for requirement 2 although Check says yes, so neither can be
  // derived from the other.
  EXPECT_TRUE(requirements->Check(1, other));
  EXPECT_TRUE(requirements->Check(2, other));
  EXPECT_FALSE(requirements->Check(3, other));
  EXPECT_FALSE(requirements->Check(4, other));
  EXPECT_EQ(requirements->GetMaxQuotient(2, other), 0);
}

TEST_F(RequirementsTest, ReadAsRows) {
  EXPECT_THAT(Rows(1, user), ElementsAre("Price", "||?", "---"));
  EXPECT_THAT(Rows(3, user), ElementsAre("Bring", "Iron|10/3|yes", "Medal|0/1|no", "---"));
  EXPECT_THAT(Rows(3, other), ElementsAre("Bring", "Iron|10/3|?", "Medal|0/1|no", "---"));
  EXPECT_THAT(Rows(4, user), ElementsAre("0 of 1\u00A0500, 1\u00A0500 left||no"));
}

}  // namespace
