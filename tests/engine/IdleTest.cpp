/*
 * Counts the memory allocations of work that is repeated with nothing new to find out, and expects
 * none or few. The count comes from a hook of the sanitizers, and without them the tests are
 * skipped. A test does the work beforehand where something is to be filled or kept, then measures
 * the same work with AllocationsOf.
 */
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/TextLayout.h"
#include "engine/GameWindow.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Collider.h"
#include "engine/ui/Input.h"

// Being weak, it is null when no sanitizer is linked in, and so it must be tested before it is
// called.
extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(
    void (*allocated)(const volatile void*, size_t), void (*freed)(const volatile void*));

namespace {

// The hook runs on the thread that allocates, so what other threads do doesn't spoil a
// measurement.
thread_local int64_t allocations = 0;

class IdleTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    if (__sanitizer_install_malloc_and_free_hooks) {
      __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; },
                                                [](const volatile void*) {});
    }
  }
  void SetUp() override {
    if (!__sanitizer_install_malloc_and_free_hooks) {
      GTEST_SKIP() << "only the sanitizers can count allocations";
    }
  }

  // Gives the difference of the count, so earlier work doesn't matter. Memory that is freed again
  // at once still counts.
  template <class F>
  static int64_t AllocationsOf(F work) {
    const int64_t before = allocations;
    work();
    return allocations - before;
  }

  TestEngine test;
};

struct Listener : Object {
  void Handle(const std::string& text) { heard += text.size(); }
  void HandleBound(const std::string& text, int factor) {
    heard += text.size() * static_cast<size_t>(factor);
  }
  size_t heard = 0;
};

TEST_F(IdleTest, RaisingAnEventAllocatesNothing) {
  auto listener = Make<Listener>();
  Event<const std::string&> event;
  event += {listener, &Listener::Handle};
  event += {listener, &Listener::HandleBound, 2};
  event += [&](const std::string& text) { listener->heard += text.size(); };
  // Too long to fit inside a string object, so a copy made on the way to a listener would
  // allocate. The three hear 100, 200 and 100.
  const std::string text(100, 'x');
  EXPECT_EQ(AllocationsOf([&] { event(text); }), 0);
  EXPECT_EQ(listener->heard, 400);
}

TEST_F(IdleTest, AFrameInWhichNothingHappensAllocatesNothing) {
  GameWindow window(test.engine, Surface::Kind::OFFSCREEN, 640, 360, "");
  SceneObject::New("camera")->Add<Camera>();
  auto canvas = SceneObject::New("canvas");
  canvas->Add<Canvas>();
  CopyOf(Templates::Get().Parse(R"(
      <Column look="window" width="300" height="200">
        <Text text="&lt;b>Clan&lt;/b> office"/><Button style="green"><Text text="Join"/></Button><Picture picture="⭐"/>
      </Column>)"),
         canvas.Get());
  // One routine waits for a time and the other for a condition that stays false, so both are still
  // waiting while the frames are measured.
  Routine::Start([]() -> Task<> { co_await Seconds(1000); }());
  Routine::Start([]() -> Task<> { co_await Until([] { return false; }); }());
  test.Advance(2);
  EXPECT_EQ(AllocationsOf([&] { test.Advance(1); }), 0);
}

TEST_F(IdleTest, WhatIsKnownOfATextOrADateIsntWorkedOutAgain) {
  TextLayout text("The isle beyond the seventh cloud", {.wraps = true});
  text.SetBox(text.SizeAt(0));
  const auto measure = [&] {
    text.SizeAt(1000);
    text.Placed();
  };
  measure();
  EXPECT_EQ(AllocationsOf(measure), 0) << "there is room for the whole line";

  const auto writeDates = [] {
    // Two patterns in turn, so it wouldn't be enough to remember the last one.
    for (const char* pattern : {"HH:mm", "d"}) {
      FormatDate(0, pattern);
    }
  };
  writeDates();
  EXPECT_LT(AllocationsOf(writeDates), 100) << "a format of its own takes hundreds";
}

/// Something moves behind soft edges and a mask, and the pointer rests on a thing.
TEST_F(IdleTest, AFrameThatIsPaintedAnewAllocatesNothing) {
  Surface surface(Surface::Kind::OFFSCREEN, 640, 360);
  SceneObject::New("camera")->Add<Camera>();
  const auto thing = SceneObject::New("thing", SceneObject::New("isle").Get());
  thing->SetLocalPosition({0, 0, 100});
  // So large that the pointer surely rests on it; otherwise the measured Update would find nothing
  // to hit.
  thing->Add<BoxCollider>()->SetSize({1e6f, 1e6f});
  Input::Get().Move({320, 180});
  ASSERT_EQ(Canvases::Get().Hit({320, 180}), thing);
  auto canvas = SceneObject::New("canvas");
  canvas->Add<Canvas>();
  CopyOf(Templates::Get().Parse(R"(
      <Stack with="SoftMask" look="window" width="80" height="60"><Image with="MaskShape" _radius="9"/></Stack>)"),
         canvas.Get());
  test.StepFrame();
  float degrees = 0;
  const auto paint = [&] {
    // The angle differs in each painting, so the last picture can't simply be shown again.
    degrees += 0.1f;
    Input::Get().Update();
    surface.Draw([&](Painter& painter) {
      painter.Clip({100, 100, 300, 100}, {30, 20});
      painter.Transform(Affine::Of({200, 150}, degrees, {1, 1}));
      painter.DrawBox(WHITE, {-200, -100, 400, 200}, 5);
      Canvases::Get().Paint(painter);
    });
  };
  // The first paintings may still allocate what later ones use again.
  for (int i = 0; i < 5; ++i) {
    paint();
  }
  EXPECT_EQ(AllocationsOf(paint), 0);
}

}  // namespace
