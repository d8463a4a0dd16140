/*
 * Plays the frames of a painter for LastingPictures, which gives textures a place on shared pages,
 * and checks where they land and when a further page is freed. Look begins a frame, asks for a
 * place for what is seen, and takes the uploads away. It notes the latest place of a texture and
 * the height of a page; the list of freed pages is never emptied, so it tells of the whole test.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/draw/LastingPictures.h"
#include "engine/testing/TestEngine.h"

namespace {

class LastingPicturesTest : public testing::Test {
 protected:
  /// Lets frames pass in which these are seen.
  void Look(const std::vector<Ref<Texture>>& seen, int frames, float scale = 1) {
    for (int i = 0; i < frames; ++i) {
      test.StepFrame();
      pictures.BeginFrame(720);
      for (const auto& texture : seen) {
        // A texture may have no place on a page yet, and then its earlier note stays. Tests that
        // need fresh places clear the notes first.
        if (const auto place = pictures.Find(*texture, scale); place && place->page >= 0) {
          places[texture.Get()] = *place;
        }
      }
      for (const auto& upload : pictures.uploads) {
        heights[upload.page] = upload.pageHeight;
      }
      pictures.uploads.clear();
    }
  }

  TestEngine test;
  LastingPictures pictures;
  std::map<const Texture*, TexturePlace> places;
  /// Of the pages.
  std::map<int, int> heights;
};

TEST_F(LastingPicturesTest, ALongJourneyTakesOnePage) {
  for (int isle = 0; isle < 12; ++isle) {
    std::vector<Ref<Texture>> seen;
    for (int i = 0; i < 12; ++i) {
      // Widths run from 100 to 692 and differ within an isle; heights run from 60 to 388.
      seen.push_back(Texture::New(100 + 37 * ((isle + 5 * i) % 17), 60 + 41 * ((3 * isle + i) % 9)));
    }
    // The textures of the last isle are gone, and their addresses may come back for new ones.
    places.clear();
    Look(seen, 320);
    ASSERT_EQ(places.size(), seen.size()) << isle;
    for (const auto& [texture, place] : places) {
      EXPECT_EQ(place.page, LastingPictures::PAGE) << isle;
      for (const auto& [other, taken] : places) {
        // Touching edges count as an overlap, so there must be a gap between any two.
        EXPECT_TRUE(texture == other || place.u1 < taken.u0 || taken.u1 < place.u0 || place.v1 < taken.v0 ||
                    taken.v1 < place.v0)
            << "they overlap on isle " << isle;
      }
    }
  }
}

TEST_F(LastingPicturesTest, AMonsterTakesNoMorePixelsThanItIsSeenWith) {
  const auto monster = Texture::New(640, 600);
  const auto width = [&] {
    return (places[monster.Get()].u1 - places[monster.Get()].u0) * LastingPictures::WIDTH;
  };
  Look({monster}, 3, 0.4f);
  // At 0.4 it needs 256 pixels, and half its width is enough. At 0.9 it needs 576, and gets all
  // 640.
  EXPECT_FLOAT_EQ(width(), 320);
  Look({monster}, 3, 0.9f);
  EXPECT_FLOAT_EQ(width(), 640);
}

TEST_F(LastingPicturesTest, AFurtherPageGoesWhenNobodySeesIt) {
  std::vector<Ref<Texture>> seen;
  for (int i = 0; i < 24; ++i) {
    // Together nearly 7.7 million pixels, which take more than the first page.
    seen.push_back(Texture::New(800, 400));
  }
  Look(seen, 60);
  EXPECT_EQ(places.size(), seen.size());
  EXPECT_TRUE(pictures.freed.empty());
  Look({seen.front()}, 700);
  EXPECT_EQ(pictures.freed, std::vector{LastingPictures::PAGE + 1});
}

TEST_F(LastingPicturesTest, AFurtherPageIsNoHigherThanNeeded) {
  constexpr int HEIGHT = LastingPictures::HEIGHT;
  const std::vector<Ref<Texture>> full{Texture::New(4000, 600), Texture::New(4000, 600),
                                       Texture::New(4000, 600)};
  Look(full, 10);
  // The map goes by rising height: the low page comes first and must be freed before the high one
  // is opened.
  for (const auto& [height, pageHeight] : std::map<int, int>{{400, HEIGHT / 2}, {1200, HEIGHT}}) {
    auto seen = full;
    seen.push_back(Texture::New(600, height));
    Look(seen, 10);
    EXPECT_EQ(heights[LastingPictures::PAGE + 1], pageHeight);
    // Without the fourth texture nobody sees the further page, and it goes.
    Look(full, 700);
  }
  EXPECT_EQ(pictures.freed.size(), 2u);
}

TEST_F(LastingPicturesTest, WhoeverStaysPaysForNoFurtherPage) {
  std::vector<Ref<Texture>> seen;
  for (int i = 0; i < 24; ++i) {
    seen.push_back(Texture::New(800, 400));
  }
  Look(seen, 60);
  // Keeps only those that ended on the further page.
  std::erase_if(seen,
                [this](const auto& texture) { return places[texture.Get()].page == LastingPictures::PAGE; });
  ASSERT_FALSE(seen.empty());
  // With the notes gone, a single frame must find a place for all of them.
  places.clear();
  Look(seen, 1);
  EXPECT_EQ(places.size(), seen.size());
  // In this time they move to the first page one way or another, and the further one is freed
  // though they were seen throughout.
  Look(seen, 3600);
  EXPECT_EQ(pictures.freed, std::vector{LastingPictures::PAGE + 1});
  for (const auto& texture : seen) {
    EXPECT_EQ(places[texture.Get()].page, LastingPictures::PAGE);
  }
}

}  // namespace
