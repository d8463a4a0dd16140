/*
 * Checks how pictures are packed into shared texture pages, how their room is given up once they
 * are no longer seen, and how worker threads draw them. The tests play through frames: BeginFrame,
 * then Touch for what is still seen and Reserve for what is new. A slot that goes untouched may
 * lose its room, so IsValid has to be asked before an old one is used. Most limits on the number
 * of pages are upper bounds, which leaves the packing free to change.
 */
#include <gtest/gtest.h>

#include "engine/draw/TexturePages.h"
#include "engine/io/Workers.h"
#include "engine/testing/TestEngine.h"

namespace {

TEST(TexturePages, WhatIsNoLongerSeenMakesRoom) {
  TexturePages pages;
  const auto kept = pages.Reserve(100, 30);
  const auto large = pages.Reserve(1000, 800);
  size_t most = 0;
  for (int frame = 0; frame < 1000; ++frame) {
    pages.BeginFrame();
    pages.Touch(kept);
    // A list that always shows new faces.
    for (int i = 0; i < 5; ++i) {
      const auto slot = pages.Reserve(90, 90 + frame % 7);
      EXPECT_TRUE(pages.IsValid(slot));
    }
    most = std::max(most, pages.Pages().size());
  }
  EXPECT_LE(most, 6u);
  EXPECT_TRUE(pages.IsValid(kept));
  EXPECT_FALSE(pages.IsValid(large));
  // The large picture was never touched, so its page is given up. It is the only one: the pages of
  // the faces are filled again instead of being freed.
  EXPECT_EQ(pages.freed, std::vector<int>{large.page});
}

TEST(TexturePages, WhatIsSeenAllTheTimeDoesNotHoldItsOldNeighbours) {
  TexturePages pages;
  std::vector<TexturePages::Slot> kept;
  for (int frame = 0; frame < 24'000; ++frame) {
    pages.BeginFrame();
    // 1200 pictures come in over the whole run, and 60 of them stay for good, spread out among
    // those that go.
    if (frame % 20 == 0) {
      const auto slot = pages.Reserve(100, 100);
      // One in each row stays.
      if (frame % 400 == 0) {
        kept.push_back(slot);
      }
    }
    for (const auto& slot : kept) {
      ASSERT_TRUE(pages.IsValid(slot));
      pages.Touch(slot);
    }
  }
  EXPECT_LE(pages.Pages().size(), 3u);
}

TEST(TexturePages, PicturesOfManyHeightsFillTheirPages) {
  TexturePages pages;
  size_t used = 0;
  for (int i = 0; i < 100; ++i) {
    // 37 and 240 share no factor, so the hundred sides all differ and lie between 8 and 247.
    const int side = 8 + i * 37 % 240;
    pages.Reserve(side, side);
    used += static_cast<size_t>(side * side);
  }
  size_t held = 0;
  for (const auto& [id, page] : pages.Pages()) {
    held += static_cast<size_t>(page.width * page.height);
  }
  // More than half of the area of the pages must be filled.
  EXPECT_LT(held, 2 * used);
}

TEST(TexturePages, WhatWasHighLongAgoMakesRoomForWhatIsLow) {
  TexturePages pages;
  const auto kept = pages.Reserve(20, 20);
  while (pages.Pages().size() < 3) {
    pages.Reserve(250, 250);
  }
  for (int frame = 0; frame < 4000; ++frame) {
    pages.BeginFrame();
    // Walks over a copy, so that touching can't disturb the loop.
    for (const auto& [id, page] : std::map(pages.Pages())) {
      // Something small is always seen on each.
      pages.Touch({id, 0, 0, 0, {}});
    }
  }
  EXPECT_TRUE(pages.IsValid(kept));
  // These have to fit into the same three pages, so room once laid out for a height of 250 must
  // serve for a height of 40.
  for (int i = 0; i < 1000; ++i) {
    pages.Reserve(40, 40);
  }
  EXPECT_EQ(pages.Pages().size(), 3u);
}

TEST(TexturePages, SharedOnesHaveALimit) {
  TexturePages pages;
  for (int frame = 0; frame < 500; ++frame) {
    pages.BeginFrame();
    for (int i = 0; i < 5; ++i) {
      pages.Reserve(250, 250);
    }
  }
  EXPECT_LE(pages.Pages().size(), 9u);
}

TEST(TexturePages, RoomsOfOneFrameDoNotOverlap) {
  TexturePages pages;
  std::vector<TexturePlace> places;
  for (int i = 0; i < 600; ++i) {
    // The widths run from 5 to 204 and the heights from 5 to 124. No new frame begins, so no room
    // may be taken from an earlier picture.
    places.push_back(pages.Reserve(5 + i * 37 % 200, 5 + i * 53 % 120).place);
  }
  for (size_t i = 0; i < places.size(); ++i) {
    EXPECT_LE(places[i].u1, 1);
    EXPECT_LE(places[i].v1, 1);
    for (size_t k = 0; k < i; ++k) {
      const TexturePlace& a = places[i];
      const TexturePlace& b = places[k];
      // Two places overlap only if they share a page and cross in both directions. Touching edges
      // are allowed.
      ASSERT_FALSE(a.page == b.page && a.u0 < b.u1 && b.u0 < a.u1 && a.v0 < b.v1 && b.v0 < a.v1)
          << i << ' ' << k;
    }
  }
}

TEST(TexturePages, WorkersDrawWhatTheFrameAsksFor) {
  constexpr int COUNT = 200;
  TestEngine test;
  // Declared before the pages and so destroyed after them.
  Workers workers(4);
  TexturePages pages;
  for (int i = 1; i <= COUNT; ++i) {
    pages.Draw(i, 1, [i] {
      if (i == COUNT) {
        throw std::runtime_error("it can't be drawn");
      }
      Bitmap bitmap(i, 1);
      // Marks the last pixel with the picture's own number. The frame of one pixel moves it from
      // column i - 1 of row 0 to column i of row 1, where it is looked up below.
      bitmap.pixels.back() = static_cast<uint32_t>(i);
      return TexturePages::Framed(bitmap, false);
    });
  }
  // The uploads are complete only after this. They stand in the order of asking, whichever worker
  // was done first.
  pages.FinishDrawings();
  ASSERT_EQ(pages.uploads.size(), static_cast<size_t>(COUNT));
  for (int i = 1; i < COUNT; ++i) {
    EXPECT_EQ(pages.uploads[static_cast<size_t>(i) - 1].bitmap.Row(1)[i], static_cast<uint32_t>(i));
  }
  // A drawing that throws keeps its place in the list with an empty bitmap.
  EXPECT_TRUE(pages.uploads.back().bitmap.IsEmpty());
}

}  // namespace
