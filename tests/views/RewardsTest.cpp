/*
 * Checks how a list of rewards is turned into pictures, amounts, items, medals and looks, and how
 * a drop of items is cleared away. Each test gives its rewards to one RewardsRender, which
 * replaces what it has shown before, and then searches the views below it. What a reward's
 * parameters mean depends on its type, so most tests pair a type and its numbers with the views
 * that must come out. The drop test goes further and follows buttons, flights and the completion
 * event through time.
 */
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModMain.pb.h"
#include "resources/animated/AnimationTarget.h"
#include "tests/views/ViewsTest.h"
#include "views/looks/AprView.h"
#include "views/medals/MedalView.h"
#include "views/rewards/ArtifactRewardRender.h"
#include "views/rewards/RewardsRender.h"

using namespace protocol::consts;
using testing::ElementsAre;

namespace {

struct RewardsTest : ViewsTest {
  RewardsTest() {
    tables = GiveTables(R"(
      artikuls { artikul_id: 12 title: "Feather" quality_id: 1 }
      item_qualities { quality_id: 1 }
      user_skills { skill_id: 2 } user_skills { skill_id: 6 })");
    render = Show<RewardsRender>("<LargeRewards at='center'/>");
  }

  // The decorator carries the type, the raw parameters and the sort index; nothing is checked
  // here, so a test can also pass too few parameters or an unknown type.
  static RewardData Reward(uint32_t type, std::vector<int64_t> params, uint32_t sortIndex = 0) {
    RewardInfoDecorator info(type);
    info.Params = std::move(params);
    info.SortIndex = sortIndex;
    return RewardData(info);
  }
  // Collects only renders that show an icon with a value, in the order in which they stand; items,
  // medals and looks are not among them.
  std::vector<std::string> Amounts() const {
    std::vector<std::string> amounts;
    for (const auto& value : render->GetObject().AllBelow<IconValueRender>()) {
      amounts.push_back(value->Value());
    }
    return amounts;
  }
  void Render(std::vector<RewardData> rewards) { render->SetRewards(std::move(rewards)).Render(); }

  Ref<GivenDicts> tables;
  Ref<RewardsRender> render;
};

TEST_F(RewardsTest, AmountsAreReadInThePlayersScale) {
  // Crystals and diamonds arrive in hundredths and are rounded, with halves going to the even
  // number: 123.5 becomes 124 and 122.5 becomes 122. Energy and the resource list are not divided.
  // Zeros in the list and zero experience are left out, whereas crystals without any parameter
  // still show "0". For rating points the second parameter is the amount.
  const std::tuple<uint32_t, std::vector<int64_t>, std::vector<std::string>> cases[] = {
      {CRYSTALS_REWARD, {12350}, {"124"}},
      {DIAMONDS_REWARD, {12250}, {"122"}},
      {ENERGY_REWARD, {1200}, {"1\u00a0200"}},
      {RESOURCES_REWARD, {0, 5, 0, 0, 7}, {"5", "7"}},
      {EXP_REWARD, {0}, {}},
      {PREMIUM_EXP_REWARD, {150}, {"150"}},
      {RATING_POINTS, {0, 40}, {"40"}},
      {CRYSTALS_REWARD, {}, {"0"}},
  };
  for (const auto& [type, params, amounts] : cases) {
    Render({Reward(type, params)});
    EXPECT_EQ(Amounts(), amounts) << type;
  }
}

TEST_F(RewardsTest, WhatTheServerWantsFirstStandsFirst) {
  // A higher sort index stands further in front, so the indices 1, 5 and 3 are read as 5, 3, 1.
  Render({Reward(ENERGY_REWARD, {1}, 1), Reward(ENERGY_REWARD, {5}, 5), Reward(ENERGY_REWARD, {3}, 3)});
  EXPECT_THAT(Amounts(), ElementsAre("5", "3", "1"));
  Render({});
  EXPECT_TRUE(Amounts().empty());
}

TEST_F(RewardsTest, TheAmountOfACurrencyIsFoundAlsoAmongSeveral) {
  // The list is read by position: the first number belongs to crystals and gives 30, the second to
  // diamonds and is zero, so there is no render to be found for them.
  Render({Reward(RESOURCES_REWARD, {30, 0, 4, 0, 0})});
  EXPECT_EQ(render->TryGetRender(CRYSTALS_REWARD)->Value(), "30");
  EXPECT_FALSE(render->TryGetRender(DIAMONDS_REWARD));
  Render({});
  EXPECT_FALSE(render->TryGetRender(CRYSTALS_REWARD));
}

TEST_F(RewardsTest, ItemsShowHowManyAndWhatIsStillASecret) {
  Render(
      {Reward(ARTIFACTS_REWARD, {0, 12, 4294967295, -5}), Reward(STACKABLE_ARTIFACT_REWARD, {12, 40, 12})});
  const auto items = render->GetObject().AllBelow<ArtikulView>();
  // Only id 12 of the first reward is in the tables and becomes an item view; the other is the
  // stack. The check ends the test on a mismatch, since the lines below index into the list.
  ASSERT_EQ(items.size(), 2u);
  EXPECT_FALSE(items[0]->StackSizeExternal());
  // The middle one of the stack's parameters is its size, while a plain item has no size at all.
  EXPECT_EQ(items[1]->StackSizeExternal(), 40);
  EXPECT_EQ(items[0]->GetObject().SiblingIndex(), 1u) << "between the unknown and the locked one";
}

TEST_F(RewardsTest, MedalsAndLooksAreShownAsWhatTheyAre) {
  tables->Change(R"(
    medals { medal_id: 3 } aprs { apr_id: 7 cult_id: 1 } aprs { apr_id: 8 }
    rewards { reward_id: 9 assets { content_resource_id: 59 asset_id: "pictures/items/gift" } })");
  Render({Reward(MEDAL_REWARD, {3, 99}), Reward(APR_REWARD, {7, 8}), Reward(VIEWS_REWARD, {7, 8}),
          Reward(ARTIKUL_GROUP_REWARD, {1, 1})});
  // Medal 99 is not in the tables and is skipped, so only medal 3 remains.
  const auto medals = render->GetObject().AllBelow<MedalView>();
  ASSERT_EQ(medals.size(), 1u);
  EXPECT_EQ(medals[0]->Data()->Id(), 3u);
  // APR_REWARD shows each of its looks, 7 and 8, while VIEWS_REWARD with the same ids adds only
  // the first, which gives 7, 8, 7.
  std::vector<uint32_t> looks;
  for (const auto& look : render->GetObject().AllBelow<AprView>()) {
    looks.push_back(look->Data()->Id());
  }
  EXPECT_THAT(looks, ElementsAre(7, 8, 7)) << "of a medal's looks only one";

  // A picture stands for no item that a window could tell of.
  const auto group = render->GetObject().GetBelow<ArtikulView>();
  // The log is emptied so that the count covers nothing but the tap. Opening a window for a
  // picture without an item behind it would leave an exception there.
  app.test.log.clear();
  app.finger.Tap(*group);
  EXPECT_EQ(std::ranges::count(app.test.log, Log::Kind::EXCEPTION, &Log::Entry::kind), 0);
}

TEST_F(RewardsTest, ATypeThatNobodyDrawsIsAGiftAndOneWarning) {
  app.test.log.clear();
  Render({Reward(987, {1}), Reward(987, {2})});
  // The warning is given once for the type and not for each reward, while both rewards still get
  // their gift picture.
  EXPECT_EQ(std::ranges::count(app.test.log, Log::Kind::WARNING, &Log::Entry::kind), 1);
  const auto pictures = render->GetObject().AllBelow<Picture>();
  EXPECT_EQ(std::ranges::count(pictures, "items/gift", [](const auto& each) { return each->Name(); }), 2);
}

// Moves nothing and only reports that a flight lasts half a second, which lets the test control
// when items count as gone.
struct SlowFlight final : Object, IAnimationProvider {
  std::optional<float> TryStartAnimation(SceneObject&) override { return 0.5f; }
};

TEST_F(RewardsTest, ADropIsOverWithItsLastItem) {
  RewardData drop = Reward(ARTIFACTS_REWARD, {});
  // The custom parameters mark the reward as a drop. It starts without items, and they are set
  // later, as in a drop that is opened on demand.
  drop.CustomParams = RewardDropParams{};
  Render({drop});
  const auto cards = render->GetObject().GetBelow<ArtifactRewardRender>();
  int finished = 0;
  render->DropProcessCompleteEvent += [&] { ++finished; };
  std::vector<Ref<ArtifactData>> items;
  for (int i = 0; i < 3; ++i) {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    record->set_artikul_id(12);
    items.push_back(ArtifactData::Create(record, {}, *tables));
  }
  const auto count = [&] { return render->GetObject().AllBelow<ArtifactView>().size(); };
  cards->RemoveAll({});
  EXPECT_EQ(finished, 0) << "an empty one has no end";
  cards->SetArtifacts(items);
  EXPECT_TRUE(cards->Buttons()->GetObject().IsActive());
  EXPECT_EQ(count(), 3u);
  // The button that has brought them stood here, and may have been pressed twice.
  const Vector2 place = Finger::PointOf(cards->Buttons()->SellAllBtn());
  // With the buttons hidden, a tap lands on the place where they are about to appear, like the
  // second half of a double press.
  cards->Buttons()->GetObject().SetActive(false);
  app.finger.Tap(place);
  cards->Buttons()->GetObject().SetActive(true);
  int sold = 0;
  cards->Buttons()->SellAllBtn().ClickedEvent += [&] { ++sold; };
  // The first round taps one frame after the buttons have appeared and must sell nothing. Half a
  // second later the second round taps again and sells once, so the expected count equals the
  // round's number.
  for (int i = 0; i < 2; ++i) {
    app.test.StepFrame();
    app.finger.Tap(cards->Buttons()->SellAllBtn());
    EXPECT_EQ(sold, i);
    app.test.Advance(0.5);
  }

  const auto flight = Make<SlowFlight>();
  cards->RemoveAll(flight);
  // One that is taken by itself while all fly.
  cards->Remove(items[0], flight);
  // At 0.2 seconds no flight of 0.5 has ended, so nothing is finished. At 1.4 all are over, which
  // would not be so if the three flew one after another for 1.5. Taking the first item separately
  // may neither end the drop early nor end it twice.
  app.test.Advance(0.2);
  EXPECT_EQ(finished, 0);
  app.test.Advance(1.2);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(count(), 0u);
  EXPECT_FALSE(cards->Buttons()->GetObject().IsActive());
}

}  // namespace
