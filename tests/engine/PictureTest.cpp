/*
 * Checks the way of a picture from bytes or a name to pixels: what is refused and logged, what is
 * kept for the next request, how sizes are known before drawing, and how textures address their
 * pixels. The last test does the same for looks read from a style file. Most checks on faults
 * count the lines in the test engine's log, so a new message on these paths changes their results.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include <chrono>
#include <pugixml.hpp>
#include <thread>
#include <vector>

#include "engine/draw/Looks.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/PictureSource.h"
#include "engine/draw/Surface.h"
#include "engine/draw/Texture.h"
#include "engine/io/Assets.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvases.h"

// Being weak, its address is null when no sanitizer is linked in, which lets a test ask for it
// before calling it.
extern "C" __attribute__((weak)) size_t __sanitizer_get_current_allocated_bytes();

namespace {

/// A PNG that promises so many pixels and has next to none.
std::string EmptyPng(uint32_t width, uint32_t height) {
  // PNG wants its numbers with the highest byte first: 100000 becomes 00 01 86 a0.
  const auto number = [](uint32_t value) {
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8) {
      bytes += static_cast<char>(value >> shift & 0xff);
    }
    return bytes;
  };
  // The content begins with the four letters of the chunk's type. The checksum covers them but the
  // length does not, hence the - 4: "IDATx" has length 1.
  const auto chunk = [&](const std::string& content) {
    const uLong sum =
        crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size()));
    return number(static_cast<uint32_t>(content.size() - 4)) + content + number(static_cast<uint32_t>(sum));
  };
  // The explicit length of 5 is needed because the literal holds zero bytes; without it the string
  // would end at the first of them and the header would be too short.
  return "\x89PNG\r\n\x1a\n" +
         chunk("IHDR" + number(width) + number(height) + std::string("\x08\x06\0\0\0", 5)) + chunk("IDATx") +
         chunk("IEND");
}

TEST(Picture, BadOnesAreToldOnceAndShowNothing) {
  TestEngine test;
  const std::pair<const char*, std::string> cases[] = {
      {"nothing", ""},
      {"no picture", "hello"},
      {"broken vector", "<svg xmlns='http://www.w3.org/2000/svg'><g></svg>"},
      {"huge vector", "<svg xmlns='http://www.w3.org/2000/svg' width='100000' height='100000'/>"},
      {"huge clip",
       "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'><clipPath id='c1e38'>"
       "<path d='M0 0L1e38 9z'/></clipPath><g clip-path='url(#c1e38)'><rect width='9' "
       "height='9'/></g></svg>"},
      {"huge pixels", EmptyPng(100000, 100000)},
      {"cut off", Bitmap(20, 20).ToPng().substr(0, 60)},
  };
  for (const auto& [name, bytes] : cases) {
    // Emptied for each case, so that exactly one message can be asked of each.
    test.log.clear();
    EXPECT_FALSE(Texture::Read(bytes, name)) << name;
    // This must end the test on failure, since the next line reads the first entry.
    ASSERT_EQ(test.log.size(), 1u) << name;
    EXPECT_NE(test.log[0].text.find(name), std::string::npos) << test.log[0].text;
  }
  test.log.clear();
  for (const char* name : {"no-such-picture", "../style", "/etc/passwd"}) {
    EXPECT_FALSE(Pictures::Get().Find(name));
    EXPECT_FALSE(Pictures::Get().Find(name));
  }
  // Six requests leave three messages: a miss is remembered by its name, and names that lead out
  // of the folder are misses like the first.
  EXPECT_EQ(test.log.size(), 3u);
}

TEST(Picture, AMissingOneLeavesItsPlaceEmpty) {
  TestEngine test;
  test.device.screen = {40, 40};
  Surface surface(Surface::Kind::OFFSCREEN, 40, 40);
  Templates::Get()
      .Parse("<Canvas><Image sprite='lost' at='fill'/><Picture picture='gone' at='fill'/></Canvas>")
      ->Copy(&World::Get().Root());
  for (int i = 0; i < 3; ++i) {
    test.StepFrame();
    surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
  }
  // The middle pixel is still opaque black, so neither element drew a substitute. Two messages
  // after three frames mean one for each missing picture, not one for each drawing.
  EXPECT_EQ(surface.Screenshot().Row(20)[20], 0xff000000u);
  EXPECT_EQ(test.log.size(), 2u);
}

TEST(Picture, FoundAsVectorOrEmoji) {
  TestEngine test;
  const auto tree = Pictures::Get().Find("sky/tree-bloom");
  ASSERT_TRUE(tree);
  // The second request must give the very same sprite, not an equal one read anew.
  EXPECT_EQ(tree, Pictures::Get().Find("sky/tree-bloom"));
  EXPECT_TRUE(Pictures::Get().Find("🐉"));
  EXPECT_TRUE(test.log.empty());
}

TEST(Picture, SeveralThreadsDrawEmojiAtOnce) {
  TestEngine test;
  const auto source = PictureSource::OfEmoji("\U0001F642");
  ASSERT_TRUE(source);
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(1);
  // Declared after the source and the end time, so it is destroyed first, and each jthread joins
  // there. The threads' references to both therefore stay valid.
  std::vector<std::jthread> threads;
  for (int thread = 0; thread < 4; ++thread) {
    threads.emplace_back([&] {
      for (int i = 0; std::chrono::steady_clock::now() < end; ++i) {
        // Switches between 4 and 5, so that no thread asks for the same size twice in a row.
        const int size = 4 + i % 2;
        source->Draw(size, size);
      }
    });
  }
}

TEST(Picture, AllThatShipAreSoundAndAsLargeAsTheirHeadsTell) {
  // Nobody reads more than the head until they are drawn.
  const TestEngine test;
  const std::filesystem::path folder = Assets::Get().PathOf("pictures");
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.path().extension() != ".svg") {
      continue;
    }
    // The path below the folder without its extension is the name to ask for: sky/tree-bloom.svg
    // would be "sky/tree-bloom".
    const std::string name = std::filesystem::relative(file.path(), folder).replace_extension();
    std::string fault;
    const auto whole = PictureSource::Read(*Assets::Get().Read("pictures/" + name + ".svg"), fault);
    ASSERT_TRUE(whole) << name << ": " << fault;
    const Ref<Sprite> sprite = Pictures::Get().Find(name);
    EXPECT_EQ(sprite->Texture().Width(), whole->width) << name;
    EXPECT_EQ(sprite->Texture().Height(), whole->height) << name;
  }
}

TEST(Picture, OldVectorsTakeLittleMoreThanTheirFiles) {
  if (!__sanitizer_get_current_allocated_bytes) {
    GTEST_SKIP() << "only the sanitizers know what is taken";
  }
  std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>";
  for (int i = 0; i < 100; ++i) {
    svg += "<rect width='9' height='9' fill='red'/>";
  }
  svg += "</svg>";
  std::vector<Ref<Texture>> pictures;
  // Returns by how much the allocated memory grew. The textures stay in the vector, so what they
  // hold is still counted at the end.
  const auto take = [&](size_t count) {
    const size_t before = __sanitizer_get_current_allocated_bytes();
    for (size_t i = 0; i < count; ++i) {
      pictures.push_back(Texture::Read(svg, "red"));
    }
    return __sanitizer_get_current_allocated_bytes() - before;
  };
  // The first round is not measured, so that what is allocated just once does not count against
  // the pictures.
  take(200);
  // The text has nearly 4000 bytes, which allows each picture nearly 8000 in all, its own copy of
  // the text included.
  EXPECT_LT(take(200), 200 * 2 * svg.size());
  EXPECT_EQ(pictures[0]->Pixel(4, 4), (Color{1, 0, 0, 1})) << "it is read once more";
}

TEST(Picture, IconsAreReadAgainForEachDrawing) {
  Bitmap icon(2, 1);
  icon.pixels = {0xff0000ffu, 0x80808080u};
  std::string fault;
  const auto source = PictureSource::Read(icon.ToPng(), fault);
  ASSERT_TRUE(source) << fault;
  // Pixels hold colour already multiplied by alpha, and the half transparent one must come through
  // the PNG unchanged. The second drawing shows that the first did not use up the source.
  EXPECT_EQ(source->Draw(2, 1).pixels, icon.pixels);
  EXPECT_EQ(source->Draw(2, 1).pixels, icon.pixels);
}

TEST(Picture, PixelsWrapAndBlocksAreCut) {
  const auto texture = Texture::New(4, 3);
  Bitmap block(2, 2);
  block.pixels = {0xff0000ffu, 0xff00ff00u, 0xffff0000u, 0x80808080u};  // red, green; blue, half white
  // Bitmap rows run from the top down while y in the texture runs upwards. The block covers x -1
  // to 0 and y 2 to 3, its lower row at y = 2, so in a texture of 4 by 3 just its last pixel
  // lands, at 0, 2.
  texture->SetPixels(-1, 2, block);
  EXPECT_EQ(texture->Pixel(0, 2), (Color{1, 1, 1, 128 / 255.0f}))
      << "the block's lower right pixel lies inside";
  EXPECT_EQ(texture->Pixel(1, 2), CLEAR);
  EXPECT_EQ(texture->Pixel(-5, 9).a, 128 / 255.0f) << "clamped at first";
  texture->SetWrap(WrapMode::REPEAT, WrapMode::MIRROR);
  // Repeating takes x = -4 to 0, and mirroring takes y = 3 back to 2, which is the pixel that was
  // set. In the next line x = -5 becomes 3, which is empty.
  EXPECT_EQ(texture->Pixel(-4, 3).a, 128 / 255.0f);
  EXPECT_EQ(texture->Pixel(-5, 3).a, 0);
  // The rectangle reaches beyond the top edge and is cut to y 1 and 2. Row 0 of the result is the
  // upper one, so it begins with the pixel at 0, 2.
  const Bitmap cut = texture->Cut({0, 1, 2, 5});
  EXPECT_EQ(cut.width, 2);
  EXPECT_EQ(cut.Row(0)[0], 0x80808080u);
}

TEST(Looks, FillInNamesAndTellMistakes) {
  TestEngine test;
  pugi::xml_document document;
  document.load_string(R"(<styles>
    <look name="base" radius="8"><fill top="{top}" bottom="#000"/><ring/></look>
    <look name="red" like="base" top="red" radius="3"/>
    <look name="wrong" radius="x"><fill colour="red"/><fill color="reddish"/><shine/></look>
    <look name="lost" like="nobody"/>
  </styles>)");
  Looks& looks = Looks::Get();
  looks.Read(document.document_element(), "test.xml");
  const Look* red = looks.Find("red");
  ASSERT_TRUE(red);
  EXPECT_EQ(red->radius, 3);
  // Both layers come from "base", whose {top} is filled with the attribute top="red" of the look
  // that is like it. Its own radius of 3 wins over the inherited 8.
  ASSERT_EQ(red->layers.size(), 2u);
  EXPECT_EQ(red->layers[0].top, (Color{1, 0, 0, 1}));
  // Four mistakes are in "wrong" (the radius, the unknown attribute, the unknown colour, the
  // unknown element) and one is in "lost". One mistake does not keep the rest from being read.
  EXPECT_EQ(test.log.size(), 5u);
  EXPECT_TRUE(looks.Find("window")) << "from the client's own style file";
  EXPECT_FALSE(looks.Find("none"));
}

}  // namespace
