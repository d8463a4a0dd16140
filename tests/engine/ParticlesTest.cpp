/*
 * Builds particle effects and prepared motions from XML, moves the test engine's clock by hand and
 * compares what is alive, running or displaced with figures worked out from the markup. The
 * fixture's Show gives the tests a copy placed in the world. Switching on and triggering act at
 * once, so some checks come before the clock has moved.
 */
#include <gtest/gtest.h>

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Motions.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"

namespace {

class ParticlesTest : public testing::Test {
 protected:
  // Mistakes in the XML fail the test but do not end it, so a null dereference further down may
  // really be a typing error in the markup.
  Ref<SceneObject> Show(const std::string& xml) {
    auto original = Templates::Get().Parse(xml);
    EXPECT_TRUE(Templates::Get().Mistakes().empty());
    return original->Copy(&World::Get().Root());
  }
  TestEngine test;
};

TEST_F(ParticlesTest, TheLivingRunOutAfterAStop) {
  auto object = Show(R"(<Object with="ParticleRenderer" rate="10" life="1">
                          <ParticleRenderer rate="20" life="0.5"/>
                        </Object>)");
  auto particles = object->Get<Particles>();
  auto below = object->Child(0).Get<Particles>();
  test.Advance(3);
  // In balance the count is rate times life: 10 * 1 here and 20 * 0.5 below. The tolerance of 1
  // covers a birth or death at the edge of a frame.
  EXPECT_NEAR(particles->Count(), 10, 1);
  EXPECT_NEAR(below->Count(), 10, 1);
  particles->Stop(Particles::Reach::ALONE);
  test.Advance(0.5);
  EXPECT_NEAR(particles->Count(), 5, 1);
  // 0.5 + 0.55 s is just past the life of 1 s, so even a particle born right before the stop is
  // gone.
  test.Advance(0.55);
  EXPECT_FALSE(particles->IsRunning());
  EXPECT_NEAR(below->Count(), 10, 1);
  particles->Play();
  test.Advance(0.5);
  // Without a reach it takes the child along, unlike the stop with ALONE above.
  particles->StopAndClear();
  EXPECT_FALSE(particles->IsRunning() || below->IsRunning());
}

TEST_F(ParticlesTest, ABurstComesOnceAndEnds) {
  auto object =
      Show("<ParticleRenderer burst='26' rate='0' loops='false' duration='0.1' life='0.5' most='20'/>");
  auto particles = object->Get<Particles>();
  // The burst of 26 is cut to the 20 of "most", and it is there before any frame has run.
  EXPECT_EQ(particles->Count(), 20u);
  test.Advance(0.55);
  EXPECT_FALSE(particles->IsRunning());
  // A pooled effect is switched off in the middle and used again.
  particles->Play();
  object->SetActive(false);
  EXPECT_EQ(particles->Count(), 0u);
  object->SetActive(true);
  EXPECT_EQ(particles->Count(), 20u);
}

TEST_F(ParticlesTest, EmissionCanPause) {
  auto particles = Show("<ParticleRenderer rate='100' life='0.2'/>")->Get<Particles>();
  particles->SetEmitting(false);
  test.Advance(1);
  EXPECT_EQ(particles->Count(), 0u);
  particles->SetEmitting(true);
  // 100 * 0.1 gives 10, so the second spent paused is not made up for. None has died yet, as they
  // live for 0.2 s.
  test.Advance(0.1);
  EXPECT_NEAR(particles->Count(), 10, 1);
}

TEST_F(ParticlesTest, TheyStayBehindWhenTheirObjectMoves) {
  for (const bool leaves : {false, true}) {
    auto object = Show("<ParticleRenderer burst='5' rate='0' speed='0' life='9' scale='2' leaves='" +
                       std::string(leaves ? "true" : "false") + "'/>");
    object->SetLocalPosition({100, 0});
    test.StepFrame();
    // With no speed the five stay where they were born, so the centre of the bounds tells whether
    // they followed the object to 100 or stayed at 0.
    EXPECT_NEAR(object->Get<Renderer>()->WorldBounds().Center().x, leaves ? 0 : 100, 1e-3);
  }
}

TEST_F(ParticlesTest, TriggersStartPreparedMotions) {
  auto object = Show(R"xml(
      <Object with="Motions">
        <SpriteRenderer name="medal" x="10"/>
        <ParticleRenderer name="sparks" starts="false"/>
        <Record field="_steps" trigger="Start" change="scale" target="#medal" from="0" to="2" seconds="0.4"
                done="#sparks.Play"/>
        <Record field="_steps" trigger="Start" change="move" target="#medal" from="-10" to="0" delay="0.2"/>
        <Record field="_steps" trigger="Start" change="alpha" target="#medal" from="0" to="1" delay="0.2"/>
        <Record field="_steps" trigger="Finish" change="move" target="#medal" to="0 50" seconds="0.1"/>
      </Object>)xml");
  auto motions = object->Get<Motions>();
  SceneObject& medal = object->Child(0);
  auto sparks = object->GetBelow<Particles>();
  EXPECT_TRUE(motions->Trigger("Start"));
  // Start values are set within Trigger, even for the steps that still have a delay of 0.2 s
  // before them.
  EXPECT_EQ(medal.LocalScale().x, 0);
  EXPECT_EQ(medal.Get<SpriteRenderer>()->GetColor().a, 0) << "also while it waits";
  test.Advance(0.39);
  EXPECT_FALSE(sparks->IsRunning());
  test.Advance(0.01);
  EXPECT_TRUE(sparks->IsRunning());
  EXPECT_EQ(medal.LocalScale().x, 2);
  EXPECT_TRUE(motions->Trigger("Finish"));
  test.Advance(0.5);
  // Moves count from the place in the markup: x="10" plus the offset "0 50" gives 10, 50.
  EXPECT_EQ(medal.LocalPosition(), (Vector3{10, 50}));
  EXPECT_FALSE(motions->Trigger("Dance"));
}

}  // namespace
