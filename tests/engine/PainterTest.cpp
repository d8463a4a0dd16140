/*
 * Draws small scenes into an offscreen surface and checks single pixels, or the numbers of draw
 * calls and uploads in the last frame. Each test passes a callback to Surface::Draw, which hands
 * it a Painter; the result is read back through Screenshot. Clip, fade and transform hold until
 * the Saved around them ends, so most scenes depend on the order of their calls. Later tests look
 * at what is kept between frames: whether an unchanged scene is skipped, when pictures are
 * uploaded again and when memory is given back. The last ones compare two ways of taking a
 * screenshot pixel by pixel.
 */
#include <GLES2/gl2.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <random>

#include "engine/draw/Material.h"
#include "engine/draw/Surface.h"
#include "engine/draw/TextLayout.h"
#include "engine/MainThread.h"
#include "engine/testing/TestEngine.h"

namespace {

constexpr Color RED{1, 0, 0, 1};
constexpr Color GREEN{0, 1, 0, 1};

/// A small picture without a display.
class PainterTest : public testing::Test {
 protected:
  /// From the lower left, as "r g b" in tenths: pixels differ a little between drivers.
  std::string At(int x, int y) {
    const Bitmap picture = surface.Screenshot();
    // The bitmap's rows begin at the top, while y counts from the bottom as in the painter.
    const uint32_t pixel = picture.Row(picture.height - 1 - y)[x];
    std::string text;
    for (int shift = 0; shift < 24; shift += 8) {
      // Red is the lowest byte, and alpha is left out. Adding 127 puts a half fade in the middle
      // of its step: 128 gives 1407 / 255 = 5, and 255 gives 10.
      text += (shift ? " " : "") + std::to_string((static_cast<int>(pixel >> shift & 0xff) * 10 + 127) / 255);
    }
    return text;
  }
  /// Left half red, right half green; the upper row is blue.
  static Ref<Texture> Flag() {
    Bitmap bitmap(4, 4);
    for (int y = 0; y < 4; ++y) {
      for (int x = 0; x < 4; ++x) {
        // Row 0 is the upper one. The bytes stand as alpha, blue, green, red from the highest
        // down, so 0xff0000ff is red.
        bitmap.Row(y)[x] = y == 0 ? 0xffff0000u : x < 2 ? 0xff0000ffu : 0xff00ff00u;
      }
    }
    return Texture::Of(std::move(bitmap));
  }

  // Stands before the surface, so it is built first and taken down last.
  TestEngine test;
  Surface surface{Surface::Kind::OFFSCREEN, 60, 40};
};

TEST_F(PainterTest, StateHoldsUntilItsEnd) {
  surface.Draw([](Painter& painter) {
    {
      const Painter::Saved saved(painter);
      // Doubles and moves by 10: the box from 0 to 5 lands on 10 to 20, so 15 is inside and 22 is
      // not. After the inner block neither this nor the fade may touch the green box.
      painter.Transform({2, 0, 0, 2, 10, 10});
      painter.Fade(0.5f);
      painter.DrawBox(RED, {0, 0, 5, 5});
    }
    painter.DrawBox(GREEN, {30, 0, 10, 10});
  });
  EXPECT_EQ(At(15, 15), "5 0 0");
  EXPECT_EQ(At(22, 15), "0 0 0");
  EXPECT_EQ(At(35, 5), "0 10 0");
}

TEST_F(PainterTest, ClipsNestTurnAndFadeOut) {
  surface.Draw([](Painter& painter) {
    const Painter::Saved saved(painter);
    // The second argument is the width of the soft edge. Over 20 on either side, x = 20 is fully
    // visible, while 10 and 30 show half. The next clip narrows this one to the upper half and
    // must not replace it.
    painter.Clip({0, 0, 40, 40}, {20, 0});
    painter.Clip({0, 20, 60, 20});
    painter.DrawBox(RED, {0, 0, 60, 40});
  });
  EXPECT_EQ(At(20, 10), "0 0 0");
  EXPECT_EQ(At(20, 30), "10 0 0");
  EXPECT_EQ(At(10, 30), "5 0 0");
  EXPECT_EQ(At(30, 30), "5 0 0");
  EXPECT_EQ(At(45, 30), "0 0 0");

  surface.Draw([](Painter& painter) {
    const Painter::Saved saved(painter);
    painter.Transform(Affine::Of({30, 20}, 45, {1, 1}));
    painter.Clip({-10, -10, 20, 20});
    // Takes the turn back for what is drawn, but the clip keeps its own. The clip's corners reach
    // 14.1 from the middle (30, 20): x = 42 is inside, while (39, 29) lies beyond the slanted
    // edge, though an upright square would hold it.
    painter.Transform(Affine::Of({}, -45, {1, 1}));
    painter.DrawBox(RED, {-30, -20, 60, 40});
  });
  EXPECT_EQ(At(42, 20), "10 0 0") << "the corner of the turned clip";
  EXPECT_EQ(At(39, 29), "0 0 0") << "inside only if it weren't turned";
}

TEST_F(PainterTest, WhatIsClippedToABoxCoversItsSoftEdges) {
  // The edges lie inside pixels: the box begins at x 9.7 and y 9.6 and ends near 30.4 and 20.4.
  // The places tested are the partly covered pixels on each side.
  const Rect box{9.7f, 9.6f, 20.7f, 10.8f};
  surface.Draw([&](Painter& painter) {
    painter.DrawBox(GREEN, box);
    const Painter::Saved saved(painter);
    painter.Clip(box);
    painter.DrawBox(RED, {0, 0, 60, 40});
  });
  for (const auto& [x, y] : {std::pair{20, 9}, {20, 20}, {9, 15}, {30, 15}}) {
    // Pure red means that the clip reaches at least as far as the box below it. A narrower one
    // would let green shine through at the rim.
    EXPECT_EQ(At(x, y), "10 0 0") << x << " " << y;
  }
  EXPECT_EQ(At(20, 21), "0 0 0");
}

TEST_F(PainterTest, PicturesFillInEveryDirection) {
  const auto white = Texture::Of([] {
    Bitmap bitmap(4, 4);
    std::fill(bitmap.pixels.begin(), bitmap.pixels.end(), 0xffffffffu);
    return bitmap;
  }());
  // In the expected text '#' is filled, '.' is empty and '?' is not tested, as the border of the
  // filling runs through that place.
  struct Case {
    FillFrom from;
    float fill;
    /// Left, right, lower and upper edge, then the four corners from the upper right, clockwise.
    const char* expected;
  };
  // Turning fills begin at the middle of the upper edge. A quarter clockwise fills the upper right
  // corner alone, a quarter counterclockwise the upper left one.
  const Case cases[] = {
      {FillFrom::LEFT, 0.5f, "# . ? ? . . # #"},
      {FillFrom::RIGHT, 0.5f, ". # ? ? # # . ."},
      {FillFrom::BOTTOM, 0.5f, "? ? # . . # # ."},
      {FillFrom::TOP, 0.5f, "? ? . # # . . #"},
      {FillFrom::CLOCKWISE, 0.25f, ". ? . ? # . . ."},
      {FillFrom::CLOCKWISE, 0.75f, "? # # ? # # # ."},
      {FillFrom::COUNTERCLOCKWISE, 0.25f, "? . . ? . . . #"},
      {FillFrom::LEFT, 0, ". . . . . . . ."},
      {FillFrom::TOP, 1, "# # # # # # # #"},
  };
  for (const Case& one : cases) {
    surface.Draw([&](Painter& painter) {
      painter.DrawPicture(*white, {10, 0, 40, 40}, {.fillFrom = one.from, .fill = one.fill});
    });
    // Must stand in the order of the expected marks. The picture spans 10 to 50 across and 0 to 40
    // up, so these places lie just inside its rim.
    const std::pair<int, int> places[] = {{12, 20}, {47, 20}, {30, 2}, {30, 37},
                                          {46, 34}, {46, 4},  {14, 4}, {14, 34}};
    for (size_t i = 0; i < std::size(places); ++i) {
      // The marks are separated by spaces, so mark i is at 2 * i.
      const char expected = one.expected[2 * i];
      if (expected != '?') {
        EXPECT_EQ(At(places[i].first, places[i].second), expected == '#' ? "10 10 10" : "0 0 0")
            << EnumName(one.from) << ' ' << one.fill << " at place " << i;
      }
    }
  }
}

TEST_F(PainterTest, PicturesAreMirroredTiledSlicedAndCut) {
  const auto flag = Flag();
  const auto sprite = Make<Sprite>("flag", flag);
  // Keeps one pixel on each side unstretched. Sliced to 20 by 20, the blue row stays one pixel
  // high at y = 19 and red fills the left side below it.
  sprite->SetEdges({1, 1, 1, 1});
  surface.Draw([&](Painter& painter) {
    painter.DrawPicture(*flag, {0, 0, 16, 16}, {.isMirrored = true});
    painter.DrawPicture(*flag, {20, 0, 8, 8}, {.mode = PictureStyle::Mode::TILED});
    painter.DrawPicture(*sprite, {30, 0, 20, 20}, {.mode = PictureStyle::Mode::SLICED});
    // A part is measured from the lower left in shares of the picture. This quarter leaves out
    // both the blue row and the green half.
    painter.DrawPicture(*flag, {0, 20, 16, 16}, {.part = {0, 0, 0.5f, 0.5f}});
    // Comes last, as it would cut the pictures above too. The clip lies one pixel inside the round
    // picture of radius 10, so (42, 22) is inside the clip but about 10.6 from the middle, and has
    // to stay empty.
    painter.Clip({41, 21, 18, 18});
    painter.DrawPicture(*flag, {40, 20, 20, 20}, {.isRound = true, .part = {0, 0, 0.5f, 0.5f}});
  });
  EXPECT_EQ(At(4, 4), "0 10 0");
  EXPECT_EQ(At(12, 4), "10 0 0");
  EXPECT_EQ(At(12, 15), "0 0 10");
  EXPECT_EQ(At(24, 1), "10 0 0") << "the second tile begins with red again";
  EXPECT_EQ(At(31, 10), "10 0 0") << "the blue edge keeps its height";
  EXPECT_EQ(At(40, 19), "0 0 10");
  EXPECT_EQ(At(10, 30), "10 0 0") << "only the red quarter is shown";
  EXPECT_EQ(At(50, 22), "10 0 0");
  EXPECT_EQ(At(42, 22), "0 0 0") << "the corner of a round one";
}

TEST_F(PainterTest, SilhouettesAndStreaksOfLightKeepTheShape) {
  // Only the left two columns are painted. The other half stays transparent, which is the shape
  // both pictures have to keep.
  Bitmap half(4, 4);
  for (int y = 0; y < 4; ++y) {
    half.Row(y)[0] = half.Row(y)[1] = 0xff0000ffu;
  }
  const auto red = Texture::Of(std::move(half));
  surface.Draw([&](Painter& painter) {
    // Only the shape is taken from the texture: red turns to plain green, and the empty right half
    // from 10 to 20 stays empty.
    painter.DrawPicture(*red, {0, 0, 20, 20}, {.color = GREEN, .isSilhouette = true});
    const Painter::Saved saved(painter);
    MaterialProperties shine;
    shine.Set("_ShineLocation", 0.4f);
    // Without a material the properties work alone. They must be set before the picture is drawn,
    // and the Saved above ends them.
    painter.Apply(nullptr, &shine);
    painter.DrawPicture(*red, {20, 0, 40, 40});
  });
  EXPECT_EQ(At(5, 10), "0 10 0");
  EXPECT_EQ(At(17, 10), "0 0 0");
  EXPECT_NE(At(29, 10), "10 0 0") << "the streak stands here";
  EXPECT_EQ(At(22, 38), "10 0 0") << "and not there";
  // Lies in the transparent half, where the light must not appear.
  EXPECT_EQ(At(55, 20), "0 0 0");
}

TEST_F(PainterTest, RepeatingTexturesGoOn) {
  const auto flag = Flag();
  flag->SetWrap(WrapMode::REPEAT);
  surface.Draw([&](Painter& painter) {
    // Begins in the middle of the texture and is one whole texture wide. The first half shows 0.5
    // to 1, which is green, and the second runs on from 1 to 1.5, which is the red half again. The
    // height of 0.5 leaves out the blue row.
    painter.DrawPicture(*flag, {0, 0, 40, 10}, {.part = {0.5f, 0, 1, 0.5f}});
  });
  EXPECT_EQ(At(8, 5), "0 10 0");
  EXPECT_EQ(At(32, 5), "10 0 0");
}

TEST_F(PainterTest, GreyTintAndLight) {
  surface.Draw([](Painter& painter) {
    // A blue ground under everything, so that light added to it can be told from a colour that
    // replaces it.
    painter.DrawBox({0, 0, 1, 1}, {0, 0, 60, 40});
    {
      const Painter::Saved saved(painter);
      painter.Grey(1);
      painter.DrawBox(GREEN, {0, 0, 10, 10});
    }
    {
      const Painter::Saved saved(painter);
      painter.Tint({1, 0.5f, 0, 1});
      painter.DrawBox(WHITE, {20, 0, 10, 10});
    }
    const Painter::Saved saved(painter);
    const auto light = Make<Material>();
    light->SetShader("Particles/Additive");
    painter.Apply(light.Get());
    painter.DrawBox(RED, {40, 0, 10, 10});
  });
  // Green counts for more than a third of the brightness, so full green turns into a grey of about
  // 0.6.
  EXPECT_EQ(At(5, 5), "6 6 6");
  // A tint multiplies: white times 1, 0.5 and 0.
  EXPECT_EQ(At(25, 5), "10 5 0");
  EXPECT_EQ(At(45, 5), "10 0 10") << "light is added to the blue";
}

TEST_F(PainterTest, OwnPropertiesCountBeforeTheMaterial) {
  const auto shared = Make<Material>();
  shared->properties.Set("_GrayscaleAmount", 1.0f);
  MaterialProperties own;
  own.Set("_GrayscaleAmount", 0.0f);
  own.Set("_MainTex", Flag());
  const auto white = Texture::New(4, 4);
  surface.Draw([&](Painter& painter) {
    const Painter::Saved saved(painter);
    // Both give a grey amount, 1 in the material and 0 in the own properties. Red in the result
    // proves two things: the own 0 won, and "_MainTex" took the place of the picture passed to
    // DrawPicture.
    painter.Apply(shared.Get(), &own);
    painter.DrawPicture(*white, {0, 0, 40, 40});
  });
  EXPECT_EQ(At(10, 10), "10 0 0");
}

TEST_F(PainterTest, ShadesHaveHolesAndMasksKeepTheirShape) {
  const auto dot = Texture::Of(Bitmap(2, 2));
  Bitmap full(2, 2);
  std::fill(full.pixels.begin(), full.pixels.end(), 0xffffffffu);
  // Filled only after the texture was made, so the sprite has to show the written pixels and not
  // the empty bitmap it began with.
  dot->SetPixels(0, 0, full);
  const auto hole = Make<Sprite>("hole", dot);
  surface.Draw(
      [&](Painter& painter) {
        // Cut and Keep work on what the open layer holds. They have to come after its boxes and
        // before EndLayer, and the white ground behind stays whole.
        painter.BeginLayer();
        painter.DrawBox(BLACK.WithAlpha(0.5f), {0, 0, 30, 40});
        painter.Cut(*hole, {5, 5, 10, 10});
        // A radius of 5 on a box of 10 makes a circle, so the corner at (18, 5) keeps its shade.
        painter.Cut({18, 5, 10, 10}, 5);
        painter.EndLayer();

        painter.BeginLayer();
        painter.DrawBox(RED, {30, 0, 30, 40});
        // The opposite of Cut: of the red box from 30 to 60 only the part under the sprite, from
        // 40 to 50, is left.
        painter.Keep(*hole, {40, 10, 10, 10});
        painter.EndLayer();
      },
      WHITE);
  EXPECT_EQ(At(2, 30), "5 5 5");
  EXPECT_EQ(At(10, 10), "10 10 10");
  EXPECT_EQ(At(23, 10), "10 10 10");
  EXPECT_EQ(At(18, 5), "5 5 5") << "the hole's corner is round";
  EXPECT_EQ(At(45, 15), "10 0 0");
  EXPECT_EQ(At(55, 15), "10 10 10");
}

TEST_F(PainterTest, AnUnchangedFrameSendsNothing) {
  const TextLayout text("Isles", {.size = 12});
  const auto flag = Flag();
  float x = 0;
  // Takes x by reference, so changing x below changes the scene without a new callback.
  const auto paint = [&](Painter& painter) {
    painter.DrawPicture(*flag, {x, 0, 10, 10});
    painter.DrawText(text, {x, 15});
  };
  EXPECT_TRUE(surface.Draw(paint));
  EXPECT_EQ(surface.LastFrame().drawCalls, 1) << "letters and small pictures share a page";
  // Draw says whether anything had to be drawn. The same scene a second time gives false.
  EXPECT_FALSE(surface.Draw(paint));
  x = 8;
  EXPECT_TRUE(surface.Draw(paint));
  // The picture only moved, so its pixels are already where they are needed.
  EXPECT_EQ(surface.LastFrame().uploads, 0);
  // Neither the calls nor their values change here, only the texture's pixels, and that alone must
  // bring a new frame. The empty bitmap wipes out the flag.
  flag->SetPixels(0, 0, Bitmap(4, 4));
  EXPECT_TRUE(surface.Draw(paint));
  EXPECT_EQ(At(10, 5), "0 0 0") << "what was written is seen";
}

TEST_F(PainterTest, OnlyWhatIsSeenFadesAsAWhole) {
  // Its parts are put together ahead, by a call of their own.
  for (const auto& [alpha, calls] : std::map<float, int>{{1.0f, 1}, {0.5f, 2}, {0.01f, 1}}) {
    surface.Draw([alpha = alpha](Painter& painter) {
      painter.DrawBox(GREEN, {0, 0, 60, 40});
      painter.Fade(alpha);
      // The two boxes overlap between 10 and 20. As a whole they fade as one shape, and the
      // overlap doesn't come out stronger.
      const Painter::Whole whole(painter);
      painter.DrawBox(RED, {0, 0, 20, 20});
      painter.DrawBox(RED, {10, 0, 20, 20});
    });
    EXPECT_EQ(surface.LastFrame().drawCalls, calls) << alpha;
  }
}

TEST_F(PainterTest, WhatFadesTakesOneCallMoreWhereverItStands) {
  // One reaches beyond the screen, two cover each other, one is glowing, one has nothing in it.
  surface.Draw([](Painter& painter) {
    // Each group has its own Saved, so the fades and glows of one don't carry over to the next.
    const auto fade = [&](float alpha, std::vector<Rect> boxes, float glow = 0) {
      const Painter::Saved saved(painter);
      painter.Fade(alpha);
      painter.Glow(glow);
      const Painter::Whole whole(painter);
      for (const Rect& box : boxes) {
        painter.DrawBox(RED, box);
      }
    };
    painter.DrawBox(GREEN, {0, 0, 60, 40});
    fade(0.5f, {{-10, 0, 20, 10}, {0, 0, 10, 10}});
    fade(0.2f, {{0, 0, 10, 10}});
    fade(0.5f, {{20, 20, 10, 10}}, 1);
    fade(0.5f, {});
    painter.DrawBox(GREEN, {50, 0, 10, 10});
  });
  // One call puts all groups together and one draws the screen, however many groups there are.
  EXPECT_EQ(surface.LastFrame().drawCalls, 2);
  // The first group turns green into half red, half green, although two of its boxes cover this
  // place. The second at 0.2 then gives red 0.5 * 0.8 + 0.2 = 0.6 and green 0.5 * 0.8 = 0.4.
  EXPECT_EQ(At(5, 5), "6 4 0");
  EXPECT_EQ(At(13, 5), "0 10 0");
  // A full glow adds its light: half red comes on top, and the green below isn't weakened.
  EXPECT_EQ(At(25, 25), "5 10 0");
  EXPECT_EQ(At(5, 25), "0 10 0");
}

TEST_F(PainterTest, ALayerGivesItsMemoryBackWhenNothingFadesAnyMore) {
  // Asks the driver about names 1 to 99, as glIsTexture gives 1 for one that is in use. Only
  // differences between two counts mean something here.
  const auto countTextures = [] {
    int count = 0;
    for (GLuint texture = 1; texture < 100; ++texture) {
      count += glIsTexture(texture);
    }
    return count;
  };
  const auto show = [&](bool isFading) {
    surface.Draw([&](Painter& painter) {
      painter.Fade(isFading ? 0.5f : 1);
      const Painter::Whole whole(painter);
      painter.DrawBox(RED, {0, 0, 20, 20});
    });
    surface.Screenshot();
    return countTextures();
  };
  const int before = show(false);
  EXPECT_EQ(show(true), before + 1);
  EXPECT_EQ(show(false), before + 1) << "it may fade again in a moment";
  // Nothing fades any more and nothing is drawn, so the screenshots alone have to let enough time
  // pass for the layer to be given up.
  for (int i = 0; i < 700; ++i) {
    surface.Screenshot();
  }
  EXPECT_EQ(countTextures(), before);
}

TEST_F(PainterTest, GrowingPicturesAreDrawnAnewOnlyNowAndThen) {
  const std::string file =
      "<svg xmlns='http://www.w3.org/2000/svg' width='1000' height='1000'><circle r='500'/></svg>";
  // Small ones are sharpened at once when they rest, large ones in the background.
  for (const float most : {40.0f, 800.0f}) {
    const auto circle = Texture::Read(file, "circle");
    int uploads = 0;
    // Grows from a tenth to the full size in 72 steps, by 0.5 or by 10. Both steps are exact in a
    // float, so the size ends exactly at its goal.
    float size = most / 10;
    const auto draw = [&] {
      const bool isDrawn = surface.Draw(
          [&](Painter& painter) {
            painter.DrawPicture(*circle, {0, 0, size, size});
          },
          WHITE);
      // Counted only when Draw really drew, so that the numbers of an earlier frame aren't added
      // again.
      uploads += isDrawn ? surface.LastFrame().uploads : 0;
      // Runs what was posted to the main thread, which the large picture needs for its work in the
      // background to arrive.
      MainThread::RunPosted();
    };
    for (; size < most; size += most / 80) {
      draw();
    }
    // Far fewer uploads than the 72 frames, yet more than two, so the picture doesn't stay coarse
    // all the way either.
    EXPECT_LT(uploads, 10) << most;
    EXPECT_GT(uploads, 2) << most;
    uploads = 0;
    int frames = 0;
    // The size no longer changes. The surface asks for frames until the sharp picture is there,
    // and the limit of 10 keeps a surface that never stops asking from hanging the test.
    for (draw(); surface.WantsFrame() && frames < 10; ++frames) {
      draw();
    }
    EXPECT_EQ(uploads, 1) << "at rest it is sharpened " << most;
    EXPECT_LT(frames, 4) << most;
  }
}

TEST_F(PainterTest, ALargePictureHoldsUpNoFrameAndIsSharpInAMoment) {
  const auto half = Texture::Read(
      "<svg xmlns='http://www.w3.org/2000/svg' width='300' height='300'><path d='M0 0h50v300H0z'/></svg>",
      "half");
  // The surface shows only the lower left 60 by 40 of the picture. Its black part ends at x = 50,
  // between two pixels, so a sharp one has black at 49 and pure white at 50.
  const auto draw = [&] {
    surface.Draw([&](Painter& painter) { painter.DrawPicture(*half, {0, 0, 300, 300}); }, WHITE);
    MainThread::RunPosted();
  };
  draw();
  EXPECT_NE(At(50, 5), "10 10 10") << "its edge is coarse";
  // The first frame came without waiting for the sharp picture. These let it arrive, 10 at most.
  for (int frames = 0; surface.WantsFrame() && frames < 10; ++frames) {
    draw();
  }
  EXPECT_FALSE(surface.WantsFrame());
  EXPECT_EQ(At(49, 5), "0 0 0");
  EXPECT_EQ(At(50, 5), "10 10 10");
}

TEST_F(PainterTest, ManyIconsThatAreExpectedAreSoonReady) {
  std::vector<Ref<Texture>> icons;
  for (int i = 0; i < 40; ++i) {
    icons.push_back(
        Texture::Read("<svg xmlns='http://www.w3.org/2000/svg' width='40' height='40'/>", "icon"));
  }
  const auto paint = [&](Painter& painter) {
    for (const auto& icon : icons) {
      painter.DrawPicture(*icon, {0, 0, 40, 40});
    }
  };
  surface.Draw([&](Painter& painter) {
    // Announces what is painted after it, so that the icons are made ready ahead of the frame that
    // needs them.
    painter.ExpectAll();
    paint(painter);
  });
  // Ten empty frames give the waiting work its turns: posted tasks run first, then a frame
  // follows.
  for (int frame = 0; frame < 10; ++frame) {
    MainThread::RunPosted();
    surface.Draw([](Painter&) {});
  }
  // Has to be a real frame, or the number of uploads checked next would belong to an earlier one.
  ASSERT_TRUE(surface.Draw(paint));
  EXPECT_EQ(surface.LastFrame().uploads, 0);
}

TEST_F(PainterTest, WhatWasDrawnLongAgoIsShownWithoutDrawing) {
  const auto flag = Texture::Read("<svg xmlns='http://www.w3.org/2000/svg' width='10' height='10'/>", "flag");
  const auto paint = [&](Painter& painter) { painter.DrawPicture(*flag, {0, 0, 10, 10}); };
  surface.Draw(paint);
  EXPECT_EQ(surface.LastFrame().uploads, 1);
  // The flag is missing from 700 frames in a row, and must still be ready when it comes back.
  for (int i = 0; i < 700; ++i) {
    surface.Draw([](Painter&) {});
  }
  ASSERT_TRUE(surface.Draw(paint));
  EXPECT_EQ(surface.LastFrame().uploads, 0);
}

TEST_F(PainterTest, OnePictureInTwoSizesIsSharpInBothAtOnce) {
  const auto flag = Texture::Read("<svg xmlns='http://www.w3.org/2000/svg' width='10' height='10'/>", "flag");
  surface.Draw([&](Painter& painter) {
    painter.DrawPicture(*flag, {0, 0, 20, 20});
    painter.DrawPicture(*flag, {20, 0, 30, 30});
  });
  // One for each size. As no further frame is wanted, neither size is a stretched copy waiting to
  // be sharpened.
  EXPECT_EQ(surface.LastFrame().uploads, 2);
  EXPECT_FALSE(surface.WantsFrame());
}

TEST_F(PainterTest, SmileysInTextsKeepTheirColours) {
  const TextLayout text("🍀", {.size = 30});
  surface.Draw([&](Painter& painter) { painter.DrawText(text, {10, 0}); });
  const Bitmap picture = surface.Screenshot();
  // Green has to exceed red by more than 20, which no white, grey or black pixel does. A symbol
  // drawn in one such shade would count nothing.
  const auto isGreen = [](uint32_t pixel) { return (pixel >> 8 & 0xff) > (pixel & 0xff) + 20; };
  EXPECT_GT(std::count_if(picture.pixels.begin(), picture.pixels.end(), isGreen), 100);
}

TEST_F(PainterTest, LooksTheSameWithoutAGraphicsCard) {
  surface.Resize(320, 200);
  const auto flag = Flag();
  const TextLayout text("Isles", {.size = 30, .shadow = 0.5f});
  // A fixed seed gives the same run of numbers each time, and the failing one is printed, so a
  // scene can be drawn again.
  for (uint32_t seed = 0; seed < 20; ++seed) {
    std::minstd_rand random(seed);
    const auto roll = [&](int end) { return static_cast<int>(random() >> 8) % end; };
    // From 0 to 1 in hundredths, both ends included.
    const auto share = [&] { return static_cast<float>(roll(101)) / 100; };
    // A lambda can't name itself, so it is passed along as self for the nested layers. The return
    // type is written out because the body calls itself before it could be deduced.
    const auto paint = [&](Painter& painter, auto& self, int depth) -> void {
      for (int i = 0; i < 25; ++i) {
        const Painter::Saved saved(painter);
        // Half of them stand between the pixels.
        const float width = share() * 250;
        const float height = share() * 150;
        const Rect rect = roll(2) ? Rect{share() * 300 - 20, share() * 180 - 20, width, height}
                                  : Rect{static_cast<float>(roll(300)), static_cast<float>(roll(180)),
                                         std::round(width), std::round(height)};
        const Color color{share(), share(), share(), roll(3) ? 1 : share()};
        // Only 4 of 16 rolls change the state, so most things are drawn plainly. A change ends
        // with the Saved of its own turn in the loop.
        switch (roll(16)) {
          case 0:
            painter.Grey(share());
            break;
          case 1:
            painter.Glow(share());
            break;
          case 2:
            painter.Clip(rect, {0, share() * 20});
            break;
          case 3:
            // Moves the middle of the box to the origin, turns and perhaps flips it there, and
            // moves it back, so it stays in place and mostly in view.
            painter.Transform(Affine::Of(rect.Center(), share() * 90, {1, roll(2) ? 1.0f : -1.0f}) *
                              Affine::Of(-rect.Center(), 0, {1, 1}));
            break;
        }
        switch (roll(9)) {
          case 0:
            painter.DrawText(text, rect.Min());
            break;
          case 1:
          case 2:
            painter.DrawPicture(*flag, rect,
                                {.isRound = roll(2) > 0, .color = color, .isSilhouette = roll(2) > 0});
            break;
          case 3: {
            const Painter::Whole whole(painter);
            painter.DrawBox(*Looks::Get().Find("card"), rect);
            break;
          }
          case 4:
            // Layers go two deep at most. Each one draws 25 more things, so without a limit the
            // scene could grow out of hand.
            if (depth < 2) {
              painter.BeginLayer();
              self(painter, self, depth + 1);
              roll(2) ? painter.Keep(rect, 10) : painter.Cut(rect, 10);
              painter.EndLayer();
            }
            break;
          default:
            painter.DrawBox(color, rect, roll(2) ? share() * 30 : 0);
        }
      }
    };
    surface.Draw([&](Painter& painter) { paint(painter, paint, 0); }, GREEN);
    // Both pictures come from the same Draw, so the random scene is the same for both, and no
    // pixel may differ at all.
    ASSERT_TRUE(surface.Screenshot(true).pixels == surface.Screenshot(false).pixels) << seed;
  }
}

TEST_F(PainterTest, LooksTheSameWithoutAGraphicsCardWhileLittleChanges) {
  surface.Resize(500, 300);
  std::minstd_rand random(1);
  const auto roll = [&](int end) { return static_cast<int>(random() >> 8) % end; };
  const auto flag = Flag();
  struct Thing {
    Rect rect;
    Color color;
    int kind;
  };
  const auto something = [&](int size) {
    // In quarters, so edges often fall between pixels. A size of 40 gives lengths from 1 to 40.75,
    // never zero.
    const auto length = [&] { return static_cast<float>(roll(size * 4)) / 4 + 1; };
    return Thing{
        {length() + static_cast<float>(roll(400)) - 50, static_cast<float>(roll(250)), length(), length()},
        {static_cast<float>(roll(10)) / 10, 0.5f, 0.2f, roll(2) ? 1 : 0.5f},
        roll(6)};
  };
  std::vector<Thing> things;
  for (int i = 0; i < 60; ++i) {
    things.push_back(something(300));
  }
  // One reaches far beyond the screen, one stands nowhere.
  things[0] = {{-400, -300, 1500, 1200}, GREEN, 2};
  things[1] = {{NAN, NAN, 10, 10}, GREEN, 2};
  for (int frame = 0; frame < 60; ++frame) {
    // Now and then something large moves, or nothing does.
    things[static_cast<size_t>(2 + roll(58))] = something(frame % 10 == 0 ? 300 : 40);
    // Clears one pixel of the flag now and then, so that pictures change whose place and size stay
    // the same.
    if (frame % 7 == 0) {
      flag->SetPixels(roll(4), roll(4), Bitmap(1, 1));
    }
    surface.Draw([&](Painter& painter) {
      for (const Thing& thing : things) {
        // Kind 0 is a picture and kind 1 a fading card. The other four of six are boxes with round
        // corners.
        if (thing.kind == 0) {
          painter.DrawPicture(*flag, thing.rect);
        } else if (thing.kind == 1) {
          const Painter::Saved saved(painter);
          painter.Fade(0.5f);
          const Painter::Whole whole(painter);
          painter.DrawBox(*Looks::Get().Find("card"), thing.rect);
        } else {
          painter.DrawBox(thing.color, thing.rect, 8);
        }
      }
    });
    const Bitmap picture = surface.Screenshot(false);
    ASSERT_TRUE(surface.Screenshot(true).pixels == picture.pixels) << frame;
    // The first kind of screenshot is taken again after the second, which must not have disturbed
    // anything it relies on.
    ASSERT_TRUE(surface.Screenshot(false).pixels == picture.pixels) << frame;
  }
}

TEST_F(PainterTest, MoreLettersThanOneBatchHoldsAndLargePictures) {
  const auto large = Texture::New(3000, 2000);
  surface.Draw([&](Painter& painter) {
    painter.DrawPicture(*large, {0, 0, 3000, 2000});
    for (int i = 0; i < 20000; ++i) {
      // So many boxes don't fit into one batch, and the large picture comes before them. The green
      // box is drawn last and has to end up on top, so the order must hold across batches.
      painter.DrawBox(RED, {0, 0, 20, 20});
    }
    painter.DrawBox(GREEN, {0, 0, 20, 20});
  });
  EXPECT_EQ(At(10, 10), "0 10 0");
}

}  // namespace
