/*
 * Reads figures written as SVG with data attributes, paints them on a small offscreen surface and
 * checks single pixels to see where a red lantern ended up. The same text builder yields the good
 * figure and most of the damaged ones, by swapping the attributes of one part or the frame rate.
 * Further tests let a player blend between animations and read the figures that the game ships.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/draw/Surface.h"
#include "engine/motion/FigureRenderer.h"
#include "engine/motion/Figures.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"

namespace {

/// A page of 40 by 40 with a body that turns by a quarter and carries a red lantern, which stands before it
/// in the file; "go" takes 1 s, "rest" half a second.
std::string Lamp(const std::string& body = R"(data-turn="0 0 10 90 15 90")",
                 const std::string& lamp = R"(data-in="body")", const std::string& rate = "10") {
  return R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40" width="40" height="40">
    <metadata rate=")" +
         rate +
         R"("><animation name="go" begin="0" end="10"/><animation name="rest" begin="10" end="15"/></metadata>
    <g id="lamp" data-box="18 2 4 4" )" +
         lamp + R"(><rect x="0" y="0" width="40" height="40" fill="#f00"/></g>
    <g id="body" data-joint="20 20" )" +
         body + R"(/>
  </svg>)";
}

class CutOutFigureTest : public testing::Test {
 protected:
  /// Where the lamp is seen, from the upper left; "" if nowhere.
  std::string Lit(const Figure& figure, float seconds, float alpha = 1) {
    // The surface and the page are both 40 by 40, so a pixel has the coordinates of the page. `at`
    // counts microseconds.
    surface.Draw([&](Painter& painter) {
      painter.Fade(alpha);
      figure.Paint(painter, {0, 0, 40, 40},
                   {.animation = &figure.Animations().front(), .at = static_cast<int64_t>(seconds * 1e6f)});
    });
    const Bitmap picture = surface.Screenshot();
    std::string places;
    // The box of the lamp, 18 2 4 4, has its middle at 20 4. A quarter turn about the joint at 20
    // 20 brings it to 36 20.
    for (const auto& [x, y] : {std::pair(20, 4), {34, 6}, {36, 20}, {20, 36}, {4, 20}}) {
      const uint32_t red = picture.Row(y)[x] & 0xff;
      // At half alpha the red is about 128, which falls under 200 and counts as pale.
      if (red > 0) {
        places += std::to_string(x) + " " + std::to_string(y) + (red < 200 ? " pale" : "");
      }
    }
    return places;
  }

  TestEngine test;
  Surface surface{Surface::Kind::OFFSCREEN, 40, 40};
};

TEST_F(CutOutFigureTest, PartsFollowTheirCarriers) {
  // The turn lists pairs of frame and degrees: 0 at frame 0, 90 at frame 10, which is 1 s at 10
  // frames a second.
  const auto lamp = Figure::Read(Lamp(), "lamp");
  ASSERT_TRUE(lamp);
  EXPECT_EQ(Lit(*lamp, 0), "20 4");
  EXPECT_EQ(Lit(*lamp, 1), "36 20") << "degrees run clockwise";
  EXPECT_EQ(Lit(*lamp, 9), "36 20") << "the last pose stays";
  EXPECT_EQ(Lit(*lamp, 1, 0.5f), "36 20 pale");

  // The lamp hangs halfway up, so half of the bend turns it.
  const auto bent = Figure::Read(Lamp(R"(data-tip="20 -12" data-bend="0 180")"), "bent");
  // The tip lies 32 above the joint and the lamp 16, so 16 / 32 of 180 degrees makes a quarter
  // turn.
  EXPECT_EQ(Lit(*bent, 0), "36 20");
  // The lamp has no alpha of its own: it vanishes with the body that carries it.
  const auto hidden = Figure::Read(Lamp(R"(data-alpha="0 0")"), "hidden");
  EXPECT_EQ(Lit(*hidden, 0), "");
}

TEST_F(CutOutFigureTest, DamagedOnesAreRefused) {
  const std::string whole = Lamp();
  // Among the less obvious ones: the lamp hangs in the body by default, so a body in the lamp
  // closes a ring; "leg" is no part of the figure; a turn of three numbers lacks the degrees of
  // its second key; and one with frame 10 before frame 0 runs backwards. The last text has parts
  // but no animations.
  const std::string damaged[] = {
      whole.substr(0, whole.size() / 2),
      Lamp(R"(data-in="lamp")"),  // a ring
      Lamp(R"(data-in="body")"),  // a small one
      Lamp("", R"(data-in="leg")"),
      Lamp("", "", "1e9"),
      Lamp("", "", "0"),
      Lamp("", "", "nan"),
      Lamp(R"(data-turn="0 0 10")"),
      Lamp(R"(data-turn="10 0 0 5")"),
      Lamp(R"(data-turn="0 much")"),
      Lamp("", R"(data-joint="1 2 3")"),
      Lamp(R"(data-box="0 0 1e9 1e9")"),
      "<svg viewBox='0 0 1e9 1e9'/>",
      "<svg viewBox='0 0 40 40'><g id='a'/></svg>",
  };
  for (const std::string& bytes : damaged) {
    EXPECT_FALSE(Figure::Read(bytes, "damaged")) << bytes;
  }
  // Each refusal leaves exactly one entry in the log.
  EXPECT_EQ(test.log.size(), std::size(damaged));
}

TEST_F(CutOutFigureTest, GlidesFromOneAnimationToTheNextUnlessStopped) {
  const auto player =
      Templates::Get().Parse("<FigureRenderer/>")->Copy(&World::Get().Root())->Get<FigureRenderer>();
  player->SetFigure(Figure::Read(Lamp(), "lamp"));
  // Answers 0 or 90 if the lamp covers the spot of that pose. 45 stands for neither, so it means
  // somewhere in between and not an exact angle.
  const auto turn = [&] {
    surface.Draw([&](Painter& painter) {
      painter.Transform({1, 0, 0, 1, 20, 20});
      player->Paint(painter);
    });
    const Bitmap picture = surface.Screenshot();
    return (picture.Row(4)[20] & 0xff) > 200 ? 0 : (picture.Row(20)[36] & 0xff) > 200 ? 90 : 45;
  };
  EXPECT_EQ(turn(), 0);
  player->Play("rest", false);
  EXPECT_EQ(turn(), 90) << "nothing came before";
  test.StepFrame(0.5);
  test.StepFrame(0.5);
  // The new animation begins with the old pose and glides away from it. After 0.06 s, "go" alone
  // would have turned by 5.4 degrees and still cover the spot for 0, so the 45 comes from the
  // glide.
  player->Play("go", true);
  EXPECT_EQ(turn(), 90);
  test.StepFrame(0.06);
  EXPECT_EQ(turn(), 45);
  player->Play("rest", false);
  // Stopping drops the old pose, so "go" starts at 0 at once.
  player->Stop();
  player->Play("go", true);
  EXPECT_EQ(turn(), 0);
}

/// What the game plays is there, whoever fights.
TEST_F(CutOutFigureTest, ShippedFiguresAreWhole) {
  int fighters = 0;
  // The path is relative, so the tests must run from the directory that holds assets. Each file is
  // looked up by its name without the extension.
  for (const auto& entry : std::filesystem::directory_iterator("assets/animations")) {
    const auto figure = Figures::Get().Find(entry.path().stem().string());
    ASSERT_TRUE(figure) << entry.path();
    // A strike marks a fighter, who then needs the other moves too. The count below has to change
    // whenever a fighter is added or removed.
    if (figure->Find("strike")) {
      ++fighters;
      for (const char* move : {"idle", "appear", "cast", "hit", "win", "lose"}) {
        EXPECT_TRUE(figure->Find(move)) << entry.path() << " " << move;
      }
    }
  }
  EXPECT_EQ(fighters, 30);
  EXPECT_TRUE(test.log.empty());
}

}  // namespace
