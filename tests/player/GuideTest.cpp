/*
 * Checks the hints that guide a player, first in the model alone and then in the running game. The
 * model tests build a GuideModel from rows of text and hand it stub targets, so that the choice of
 * a step can be followed without a scene. The GuideTest ones set trigger counters in the client,
 * which make hints due or finished, and wait for the guide to show a step by its id, written as
 * tutorial and step, such as 1-1.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "engine/io/Json.h"
#include "framework/TriggersAccumulator.h"
#include "player/guide/Guide.h"
#include "protocol/Common.pb.h"
#include "session/user/UserManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/session/WholeGame.h"

using namespace guide;

namespace {

struct SettingsStub final : Object, IUserSettings {
  Ref<UserSettings> Settings() const override { return settings; }
  void CommitSettings() override {}
  Ref<UserSettings> settings = Make<UserSettings>();
};

// Stands for an element on the screen. Matches wants the very same list, so a target with 7
// doesn't answer to an empty one. GetComponent throws, so a model test that reaches for the scene
// fails at once.
struct TargetStub final : Object, IGuideTarget {
  TargetStub(std::string id, std::vector<int64_t> values) : id(std::move(id)), values(std::move(values)) {}
  const std::string& Id() const override { return id; }
  Rect ScreenRect() const override { return {}; }
  Component& GetComponent() override { throw std::logic_error("it has none"); }
  bool CheckParams(std::vector<int64_t>) override { return true; }
  bool Matches(const std::vector<int64_t>& wanted) const override { return wanted == values; }
  std::string id;
  std::vector<int64_t> values;
};

// Reads the rows as dictionary text. The user data is an empty reference, so the model has to
// manage without a player here.
Ref<GuideModel> ModelOf(const char* rows, bool isOn = true) {
  return Make<GuideModel>(Ref<UserData>(), GivenDicts::Read(rows), isOn, Make<SettingsStub>());
}

bool IsAllowed(const GuideConfig&) { return true; }

TEST(GuideModel, TwoStepsForOneElementFindTheirOwn) {
  const auto model = ModelOf(
      "tutorial_steps { tutorial_id: 9 step_id: 2 elem_id: 'stray' }"
      "tutorial_steps { tutorial_id: 1 step_id: 1 elem_id: 'item' elem_params: 7 restrictions { trigger_id: "
      "1 } }"
      "tutorial_steps { tutorial_id: 1 step_id: 2 elem_id: 'item' elem_params: 11 }");
  // 11 belongs to the second step of tutorial 1, while 12 and the empty list belong to neither
  // step. Tutorial 9 has a step 2 but no step 1, and its element isn't wanted.
  EXPECT_TRUE(model->IsWanted("item", {11}));
  EXPECT_FALSE(model->IsWanted("item", {12}));
  EXPECT_FALSE(model->IsWanted("item", {}));
  EXPECT_FALSE(model->IsWanted("stray", {}));
  const auto seven = Make<TargetStub>("item", std::vector<int64_t>{7});
  const auto eleven = Make<TargetStub>("item", std::vector<int64_t>{11});
  // The second step's target comes first in the list, yet the hint must begin with step 1, which
  // wants 7.
  const auto hint = model->FindTutorial({eleven, seven}, IsAllowed);
  ASSERT_TRUE(hint);
  EXPECT_EQ(hint.Target, seven);
  model->StartTutorial(1);
  // The first one's element has gone, and the second one's is there.
  model->Current = hint;
  model->InterruptStep();
  // The step's own target, 7, is still there, so nothing is skipped and it stays pending. With 11
  // alone, in the next call, it is passed over, and the step that follows is the one for 11.
  model->SkipInterruptedStep({seven, eleven});
  EXPECT_EQ(model->PendingStep, hint.Config);
  model->SkipInterruptedStep({eleven});
  EXPECT_EQ(GuideModel::FindTarget({seven, eleven}, *model->MoveToNextStep()), eleven);
  EXPECT_FALSE(model->MoveToNextStep());
  model->FinishTutorial();
  EXPECT_FALSE(model->FindTutorial({eleven, seven}, IsAllowed)) << "once a session";
}

TEST(GuideModel, WhatIsAskedForGoesFirst) {
  const char* rows =
      "tutorial_steps { tutorial_id: 1 step_id: 1 elem_id: 'a' restrictions { trigger_id: 1 } }"
      "tutorial_steps { tutorial_id: 2 step_id: 1 elem_id: 'b' }";
  const auto model = ModelOf(rows);
  const GuideModel::Targets targets{Make<TargetStub>("a", std::vector<int64_t>()),
                                    Make<TargetStub>("b", std::vector<int64_t>())};
  // Both targets are there, but the second tutorial has no restrictions and isn't wanted until it
  // is put on the white list. From then on it even goes before 1-1.
  EXPECT_EQ(model->FindTutorial(targets, IsAllowed).Config->Id.ToString(), "1-1");
  EXPECT_FALSE(model->IsWanted("b", {}));
  EXPECT_TRUE(model->AddToWhiteList(2));
  // A tutorial already on the list and an unknown one, 77, both give false.
  EXPECT_FALSE(model->AddToWhiteList(2));
  EXPECT_FALSE(model->AddToWhiteList(77));
  EXPECT_TRUE(model->IsWanted("b", {}));
  EXPECT_EQ(model->FindTutorial(targets, IsAllowed).Config->Id.ToString(), "2-1");
  EXPECT_FALSE(ModelOf(rows, false)->IsWanted("a", {}));
}

TEST(GuideConfig, ALayoutIsReadAndWritten) {
  const auto model = ModelOf(
      "tutorial_steps { tutorial_id: 1 step_id: 1 elem_id: 'a' payload_json: '{\"BubbleMessageArgs\": "
      "{\"State\": 1}, "
      "\"TargetPointer\": {\"Scale\": 2, \"Offset\": {\"x\": 5}}, \"new\": []}' }"
      "tutorial_steps { tutorial_id: 2 step_id: 1 elem_id: 'b' payload_json: '{\"Revision\": 1' }");
  // Tutorial 2 has no restrictions and is found only through the white list, so both are put there
  // before the search. Doing it again for the same one is harmless, as the result isn't used.
  const auto configOf = [&](const char* id) {
    model->AddToWhiteList(id[0] == 'a' ? 1 : 2);
    return model->FindTutorial({Make<TargetStub>(id, std::vector<int64_t>())}, IsAllowed).Config;
  };
  const auto config = configOf("a");
  // What the payload leaves out is filled with defaults: an offset with just x 5 gets y 0. The
  // unknown key "new" doesn't come back.
  EXPECT_EQ(
      ToJson(config->Layout()),
      R"({"Revision":0,"AprId":0,"AprLayout":1,)"
      R"("BubbleMessageArgs":{"State":1,"Text":"","NormalizedX":0.0,"NormalizedY":0.0},"BlockY":0.5,"BlockX":0.0,)"
      R"("TargetPointer":{"Shape":2,"OverlapType":1,"Offset":{"x":5.0,"y":0.0},"Scale":0.0,"ScaleX":1.0,"ScaleY":1.0,)"
      R"("ShadeAlpha":0.75,"OutlineDisabled":false,"OutlineScale":1.0},)"
      R"("GraphicPointerConfig":{"GraphicPointerId":1,"Angle":0.0,"Offset":{"x":0.0,"y":0.0},"Scale":{"x":1.0,"y":1.0}}})");
  config->SetLayout(config->Layout());
  EXPECT_EQ(config->Layout().Revision, 1) << "edited ones use the bubble";
  // This payload lacks its closing brace. It says Revision 1, so a 0 shows that nothing was taken
  // from the broken text.
  EXPECT_EQ(configOf("b")->Layout().Revision, 0) << "unreadable";
}

/// The player stands on his isle and has not followed some of the hints.
struct GuideTest : WholeGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    ASSERT_TRUE(test.RunUntil([] { return Guide::OfGame() && Guide::OfGame()->Controller()->IsInit(); }));
    // Until the isle is at rest its monster comes and goes.
    test.Advance(1);
  }
  static TriggersAccumulator& Counters() {
    return *::Game::Instance()->Get<UserManager>()->User()->Triggers();
  }
  // Changes the counter in the client directly, without the server, as if news of it had come.
  static void Set(int32_t trigger, int64_t value) {
    const auto counter = std::make_shared<protocol::TriggerValue>();
    counter->set_trigger_id(trigger);
    counter->set_value(value);
    Counters().Update({counter});
  }
  // HasTarget is asked first, since Current has a Config to read only while a hint is up.
  bool Shows(const std::string& step) {
    return test.RunUntil([&] {
      const auto guide = Guide::OfGame();
      return guide->HasTarget() && guide->Model()->Current.Config->Id.ToString() == step;
    });
  }
};

TEST_F(GuideTest, AHintThatFindsNoTargetMakesRoomForAnother) {
  EXPECT_FALSE(Guide::OfGame()->HasTarget()) << "all are followed";
  // Counter 941 belongs to hint 1-1: at 0 the hint is due, at 1 it is followed.
  Set(941, 0);
  ASSERT_TRUE(Shows("1-1"));
  const int64_t before = Counters().TryGetValue(940)->value();
  // The monster's window doesn't open.
  const auto target = Guide::OfGame()->Model()->Current.Target;
  // Raises the event by hand, as if the player had pressed the target. The attempt is counted in
  // 940 and the hint goes, though 941 is still 0.
  target->ResolveEvent(*target);
  EXPECT_EQ(Counters().TryGetValue(940)->value(), before + 1);
  EXPECT_FALSE(Guide::OfGame()->HasTarget());
  // These two make 5-1 due. It must come up although 1-1 is due as well, and setting 945 to 1 ends
  // it and lets 1-1 return.
  Set(911, 2);
  Set(945, 0);
  EXPECT_TRUE(Shows("5-1"));
  Set(945, 1);
  EXPECT_TRUE(Shows("1-1")) << "he hasn't followed it yet";
}

TEST_F(GuideTest, AHintThatCantBeFollowedComesBackOnce) {
  Set(941, 0);
  // The first round is the hint itself, the second its one return. After that it must stay away,
  // even for 15 seconds.
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(Shows("1-1"));
    const auto target = Guide::OfGame()->Model()->Current.Target;
    target->ResolveEvent(*target);
  }
  test.Advance(15);
  EXPECT_FALSE(Guide::OfGame()->HasTarget());
}

/// The monster lands anew with the first news of the isle.
TEST_F(GuideTest, AHintComesBackWithItsTarget) {
  Set(941, 0);
  ASSERT_TRUE(Shows("1-1"));
  // Taken while the hint is up, because Current no longer leads to the monster once it is hidden.
  SceneObject& monster = Guide::OfGame()->Model()->Current.Target->GetComponent().GetObject();
  monster.SetActive(false);
  ASSERT_TRUE(test.RunFastUntil([] { return !Guide::OfGame()->HasTarget(); }));
  test.Advance(2);
  monster.SetActive(true);
  EXPECT_TRUE(Shows("1-1"));
}

/// By a mage's attack, for instance.
TEST_F(GuideTest, AHintComesBackHoweverOftenItsPlayerIsCalledAway) {
  Set(941, 0);
  // Three rounds are more than a hint gets whose target was pressed in vain: a target that
  // disappears doesn't use up its returns.
  for (int i = 0; i < 3; ++i) {
    ASSERT_TRUE(Shows("1-1")) << i;
    SceneObject& monster = Guide::OfGame()->Model()->Current.Target->GetComponent().GetObject();
    monster.SetActive(false);
    test.Advance(15);
    monster.SetActive(true);
  }
}

/// The server counts it after the hint has come up.
TEST_F(GuideTest, AHintEndsOnceItIsCountedAsFollowed) {
  Set(941, 0);
  ASSERT_TRUE(Shows("1-1"));
  Set(941, 1);
  ASSERT_TRUE(test.RunFastUntil([] { return !Guide::OfGame()->HasTarget(); }));
  // Another hint is made due to show that the finished one no longer stands in the way.
  Set(911, 2);
  Set(945, 0);
  EXPECT_TRUE(Shows("5-1"));
}

}  // namespace
