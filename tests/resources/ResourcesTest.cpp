/*
 * Checks how textures, sprites and animations are shared, counted, kept and given up, from a
 * request through the download of a bundle to the handlers of the one who asked. Each request
 * takes a use of its url that a matching release gives back, also when the loading failed. The
 * manager's state outlasts a single test, so tests release what they asked for and ResourcesEngine
 * forgets the unused rest. Bundles come from a scripted server, and test.Advance lets them arrive.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "practice/content/Bundles.h"
#include "resources/animations/FigureAnimation.h"
#include "resources/GameResourcesManager.h"
#include "tests/resources/Bundles.h"

namespace {

using namespace GameResourcesManager;

// The path of the bundle for \"icons/sword\", both below the server's base address and in the
// device's data folder.
constexpr const char* COPY = "android/bundles/icons/sword.engine3d";

// Stands for a part of the program that asks for resources. ready counts delivered textures as
// well as completed animations, while delivered animations are gathered in their own list.
struct View : Object {
  void HandleTexture(const Ref<Texture>& texture, const std::string& url) {
    ++ready;
    shown = texture;
    EXPECT_EQ(url, "icons/sword");
  }
  void HandleAnimation(const Ref<IGameAnimation>& animation, const std::string&) {
    animations.push_back(animation);
  }
  void HandleFailed(const std::string&) { ++failed; }
  void HandleCompleted(IGameAnimation&) { ++ready; }
  void Ask() { GetTexture("icons/sword", {this, &View::HandleTexture}, {this, &View::HandleFailed}, true); }

  Ref<Texture> shown;
  std::vector<Ref<IGameAnimation>> animations;
  int ready = 0;
  int failed = 0;
};

struct ResourcesTest : testing::Test {
  ResourcesEngine test;
  Ref<View> view = Make<View>();
};

TEST_F(ResourcesTest, ResourceLivesAsLongAsItIsUsed) {
  // The view exists already, so the count must return to this number once the texture and
  // everything made for it are gone.
  const auto before = LiveObjects();
  view->Ask();
  view->Ask();
  // The second request joins the first one's download.
  ASSERT_EQ(test.http.sent.size(), 1u);
  EXPECT_EQ(test.http.sent[0].url, std::string("https://cdn.test/game/") + COPY);
  test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
  test.Advance(0.1);
  EXPECT_EQ(view->ready, 2);
  EXPECT_EQ(view->shown->Size(), (Vector2{8, 6}));
  view->Ask();
  EXPECT_EQ(view->ready, 3) << "what is there is given at once";

  // Three requests were made, so the texture stays counted until the third release.
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(GetTotalTexturesCount(), 1u);
    ReleaseTexture("icons/sword");
  }
  EXPECT_EQ(GetTotalTexturesCount(), 0u);
  // The view's own reference would keep the texture alive, and so would the manager's store of
  // released pictures; both have to let go before the objects are counted.
  view->shown = nullptr;
  ForgetUnused();
  test.Advance(0.1);
  EXPECT_EQ(LiveObjects(), before);
  // There is no use left to give back, which is logged as an error.
  ReleaseTexture("icons/sword");
  EXPECT_EQ(test.log.back().kind, Log::Kind::ERROR);
}

TEST(Resources, AnEngineThatEndsInTheMiddleOfAPictureHoldsUpNoOther) {
  // After 1 and 2 frames the picture isn't ready yet and the engine ends with the work unfinished.
  // The last engine gets 100 frames and must succeed in spite of the two before it.
  for (const int frames : {1, 2, 100}) {
    ResourcesEngine test;
    const auto view = Make<View>();
    view->Ask();
    test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
    for (int i = 0; i < frames; ++i) {
      test.StepFrame();
    }
    EXPECT_EQ(view->ready, frames == 100 ? 1 : 0);
    ReleaseTexture("icons/sword");
  }
}

TEST_F(ResourcesTest, ASpriteTakesPressesOnlyWhereItShowsSomething) {
  struct Shown : Object {
    void Handle(const Ref<Sprite>& ready, const std::string&) { sprite = ready; }
    Ref<Sprite> sprite;
  };
  const auto shown = Make<Shown>();
  GetSprite("school", {shown, &Shown::Handle}, {}, true);
  test.http.Answer(ScriptedHttp::Ok(*practice::MakeBundle("pictures/buildings/school-1", "assets")));
  // The picture takes an unknown number of frames, so the test waits for the sprite rather than
  // for a fixed time.
  ASSERT_TRUE(test.RunUntil([&] { return shown->sprite.Get(); }));
  const Rect page = shown->sprite->LocalRect();
  Rect outline{0, 0, 0, 0};
  for (const Vector2 point : shown->sprite->Outline()) {
    EXPECT_TRUE(point.x >= page.x && point.x <= page.Right() && point.y >= page.y && point.y <= page.Top());
    // Points are measured from the middle of the foot, so the width is twice the farthest distance
    // to a side: x = -40 gives at least 80. The height is simply the largest y.
    outline.width = std::max(outline.width, 2 * std::abs(point.x));
    outline.height = std::max(outline.height, point.y);
  }
  // It stands on the page's foot, with room above and beside it.
  EXPECT_LT(outline.width, page.width);
  EXPECT_LT(outline.height, page.Top());
  ReleaseSprite("school");
}

TEST_F(ResourcesTest, WhoeverHasLetGoOfASharedPictureIsFree) {
  test.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok(PictureBundle()); };
  view->Ask();
  test.Advance(0.1);
  Weak<View> closed;
  {
    // The window asks when the texture is already there, so two uses exist for a moment. One
    // release leaves the view's use, and the texture lives on.
    const auto window = Make<View>();
    window->Ask();
    closed = window;
    ReleaseTexture("icons/sword");
  }
  // The manager still holds the texture but must not hold the window through the handlers it was
  // given.
  EXPECT_FALSE(Ref<View>(closed));
  ReleaseTexture("icons/sword");
}

TEST_F(ResourcesTest, TheLatestPicturesComeBackAtOnceAndOldOnesMakeRoom) {
  test.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok(PictureBundle()); };
  // Tells whether the texture was handed over within the request itself, which means that it was
  // still kept. The result has to be taken before time moves on, since afterwards a loaded one has
  // arrived too.
  const auto show = [&](const std::string& url) {
    int ready = 0;
    GetTexture(
        url, [&](const Ref<Texture>&, const std::string&) { ++ready; }, {}, false);
    const bool isThere = ready;
    test.Advance(0.05);
    EXPECT_EQ(ready, 1);
    ReleaseTexture(url);
    return isThere;
  };
  EXPECT_FALSE(show("first"));
  EXPECT_TRUE(show("first"));
  // With \"first\" this makes 301 urls. The oldest has to go while \"0\", the second oldest, is
  // still there, so 300 of these pictures are kept.
  for (int i = 0; i < 300; ++i) {
    EXPECT_FALSE(show(std::to_string(i)));
  }
  EXPECT_TRUE(show("0"));
  EXPECT_FALSE(show("first"));
}

TEST_F(ResourcesTest, WhatFailedIsLoadedAgainForWhoeverAsksNext) {
  view->Ask();
  // The sprite lies in the same bundle as the texture, so one failed answer reaches both requests.
  GetSprite("icons/sword", {}, {view, &View::HandleFailed}, true);
  test.http.Answer(ScriptedHttp::Ok("", 500));
  test.Advance(0.1);
  EXPECT_EQ(view->failed, 2);
  view->Ask();
  test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
  test.Advance(0.1);
  // The new request is served alone: those that failed before are not called a second time.
  EXPECT_EQ(view->ready, 1);
  EXPECT_EQ(view->failed, 2);
  // The failed requests count as uses as well, so there are two textures and one sprite to give
  // back.
  ReleaseTexture("icons/sword");
  ReleaseTexture("icons/sword");
  ReleaseSprite("icons/sword");
}

TEST_F(ResourcesTest, LateBytesOfAReleasedResourceAreDropped) {
  view->Ask();
  // The release comes while the download is still under way, so neither handler may be called when
  // its bytes arrive.
  ReleaseTexture("icons/sword");
  test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
  test.Advance(0.1);
  EXPECT_EQ(view->ready + view->failed, 0);
}

TEST_F(ResourcesTest, DamagedCopyIsFetchedAgain) {
  // The first 100 bytes lack the archive's directory, which stands at its end, so the copy can't
  // be unpacked and the server is asked.
  Files::Get().Write(COPY, PictureBundle().substr(0, 100));
  view->Ask();
  test.Advance(0.1);
  ASSERT_EQ(test.http.sent.size(), 1u);
  test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
  test.Advance(0.1);
  EXPECT_EQ(view->ready, 1);
  ReleaseTexture("icons/sword");
}

/// An archive that promises 2 GB and is small.
std::string Bomb() {
  std::string bytes = PictureBundle();
  // These are the places of the unpacked size in an entry's own header and in the archive's
  // directory. Searching from the end finds the last entry, and the four bytes, lowest first, make
  // 2147483647.
  for (const auto& [mark, place] : {std::pair("PK\x03\x04", 22), std::pair("PK\x01\x02", 24)}) {
    bytes.replace(bytes.rfind(mark) + static_cast<size_t>(place), 4, "\xff\xff\xff\x7f");
  }
  return bytes;
}

TEST_F(ResourcesTest, RubbishFailsAndIsNotKept) {
  constexpr const char* TEXTURE = R"([{"kind":"texture","name":"a","file":"a"}])";
  // The cases go from the outside inwards: the archive, its index, the file that the index names
  // and at last that file's content. Each has to fail with its own message in the log.
  const std::pair<std::string, const char*> cases[] = {
      {"no archive", "it can't be unpacked"},
      {PictureBundle().substr(0, 300), "it can't be unpacked"},
      {Bomb(), "it can't be unpacked"},
      {Zip({{"other", "x"}}), "it lacks 'index.json'"},
      {PackBundle("{", "a", ""), "parse error"},
      {PackBundle(TEXTURE, "b", ""), "it lacks 'a'"},
      {PackBundle(TEXTURE, "a", "no picture"), "the picture 'a' can't be shown"},
      {PackBundle(TEXTURE, "a", "<svg xmlns='http://www.w3.org/2000/svg' width='100000' height='100000'/>"),
       "the picture 'a' can't be shown"},
      {PackBundle(R"([{"kind":"figure","name":"a","file":"a"}])", "a", "{}"), "'a' can't be read"},
  };
  int failed = 0;
  for (const auto& [bytes, told] : cases) {
    view->Ask();
    test.http.Answer(ScriptedHttp::Ok(bytes));
    test.Advance(0.1);
    EXPECT_EQ(view->failed, ++failed) << told;
    EXPECT_THAT(test.log.back().text, testing::HasSubstr(told));
    // A bad bundle must not stay on the device, where the next request would find it instead of
    // asking the server.
    EXPECT_FALSE(Files::Get().Exists(COPY)) << told;
    ReleaseTexture("icons/sword");
  }
}

TEST_F(ResourcesTest, EachRequesterGetsItsOwnAnimation) {
  const auto before = LiveObjects();
  const auto lottie = WholeFile::Read("assets/animations/spirit.json");
  ASSERT_TRUE(lottie);
  test.http.script = [&](const HttpMessage&) {
    return ScriptedHttp::Ok(Zip({{"index.json", R"([{"kind":"figure","name":"spirit","file":"f"},
                                {"kind":"object","name":"root","file":"t","tag":"Animations/Skeletal/Simple"}])"},
                                 {"f", *lottie},
                                 {"t", "<Object with='FigureRenderer GameSkeletalAnimation'/>"}}));
  };
  for (int i = 0; i < 2; ++i) {
    GetAnimation("spirit", {view, &View::HandleAnimation}, {view, &View::HandleFailed}, false);
  }
  test.Advance(0.1);
  ASSERT_EQ(view->animations.size(), 2u);
  // Both requests share the url, yet each gets an object of its own, so playing one doesn't move
  // the other.
  ASSERT_NE(view->animations[0], view->animations[1]);

  IGameAnimation& animation = *view->animations[0];
  animation.GetComponent().GetObject().SetParent(&World::Get().Root(), SceneObject::Keep::LOCAL);
  animation.CompleteEvent += {view, &View::HandleCompleted};
  animation.Play(false);
  // Starting again before any time has passed replaces the first play, so one completion is
  // reported and not two.
  animation.Play(false);
  test.Advance(20);
  EXPECT_EQ(view->ready, 1);
  animation.Play(false);
  // The loop takes the place of the single play started just before, whose completion must not be
  // reported any more.
  animation.Play(true);
  test.Advance(20);
  EXPECT_EQ(view->ready, 1) << "a loop never completes";

  // The exchange empties the view's list at once, so the last references go with the loop.
  // Destroying the object and releasing the use are separate steps, and the final count needs
  // both.
  for (const auto& one : std::exchange(view->animations, {})) {
    one->GetComponent().GetObject().Destroy();
    ReleaseAnimation("spirit");
  }
  test.Advance(0.1);
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace
