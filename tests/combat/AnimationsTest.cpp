/*
 * Loads one animation from a scripted HTTP answer and compares the manager's count of animations
 * before, during and after. The three rounds differ in whether the answer is usable and whether it
 * comes before or after Dispose.
 */
#include <gtest/gtest.h>

#include "combat/animations/CombatAnimation.h"
#include "engine/scene/World.h"
#include "tests/resources/Bundles.h"

namespace {

/// Whatever becomes of an animation, the fight doesn't keep it in memory.
TEST(CombatAnimationTest, GivesBackEachOneThatItAskedFor) {
  enum class Answer { FAILS, COMES, COMES_LATE };
  for (const Answer answer : {Answer::FAILS, Answer::COMES, Answer::COMES_LATE}) {
    ResourcesEngine test;
    // Fights of other tests may have left some.
    const auto before = GameResourcesManager::GetTotalAnimationsCount();
    const auto lottie = WholeFile::Read("assets/animations/spirit.json");
    ASSERT_TRUE(lottie);
    const auto animation =
        Make<CombatAnimation>(Make<CombatAnimationCounter>(), SceneObject::New("Parent"), 0);
    animation->Load("spirit");
    if (answer == Answer::COMES_LATE) {
      // The request is still unanswered here, so the bundle arrives for an animation that is
      // already disposed of and must not be counted.
      animation->Dispose();
    }
    test.http.Answer(
        answer == Answer::FAILS
            ? ScriptedHttp::Ok("no bundle")
            : ScriptedHttp::Ok(Zip({{"index.json",
                                     R"([{"kind":"figure","name":"spirit","file":"f"},
                              {"kind":"object","name":"root","file":"t","tag":"Animations/Skeletal/Simple"}])"},
                                    {"f", *lottie},
                                    {"t", "<Object with='FigureRenderer GameSkeletalAnimation'/>"}})));
    test.Advance(0.5);
    // The count taken before is subtracted, so leftovers of other tests don't matter. Only COMES
    // holds one.
    EXPECT_EQ(GameResourcesManager::GetTotalAnimationsCount() - before, answer == Answer::COMES ? 1u : 0u);
    // In the COMES_LATE round this is the second Dispose, which must change nothing.
    animation->Dispose();
    EXPECT_EQ(GameResourcesManager::GetTotalAnimationsCount(), before);
  }
}

}  // namespace
