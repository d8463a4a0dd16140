/*
 * Follows pictures and animations from SetAssetId through the request to being ready, failed or
 * replaced. Views are made from short pieces of markup; the fixture supplies the asset table they
 * look ids up in and the HTTP answers. Tests swap the script to make loading fail and then work
 * again, and advance time by 0.1 s to let answers arrive. The totals of GameResourcesManager tell
 * whether what is no longer shown has been released.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/motion/FigurePlayer.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "protocol/DicAssets.pb.h"
#include "resources/GameResourcesManager.h"
#include "tests/resources/Bundles.h"
#include "ui/assets/AssetTable.h"
#include "ui/assets/GameAssetView.h"

namespace {

/// Assets "picture", "animation" and "sound", whose paths are their ids.
struct AssetsTest : testing::Test {
  // Kind 1 is shown as a picture and kind 2 as an animation; 3 is there as a kind that the asset
  // view doesn't know.
  AssetsTest() {
    const std::pair<const char*, int> kinds[] = {
        {"picture", 1}, {"other", 1}, {"animation", 2}, {"sound", 3}};
    for (const auto& [id, kind] : kinds) {
      rows[id].set_asset_id(id);
      rows[id].set_path(id);
      rows[id].set_asset_kind_id(static_cast<uint32_t>(kind));
    }
    // Pointers into a std::map stay valid while other rows are added, so the table can hand them
    // out. An id without a row gives null.
    AssetTable::Get().GetAsset = [this](const std::string& id) {
      return rows.contains(id) ? &rows[id] : nullptr;
    };
    test.http.script = [this](const HttpMessage& message) -> std::optional<HttpAnswer> {
      if (message.url.find("animation") != std::string::npos) {
        return ScriptedHttp::Ok(Animation());
      }
      // Without a value the request stays open until the test calls `http.Answer`. Animations are
      // answered above and so are never slow.
      return isSlow ? std::nullopt : std::optional(ScriptedHttp::Ok(PictureBundle()));
    };
  }
  // The table is shared by the whole program and its function holds `this`, so it must be emptied
  // before the fixture goes.
  ~AssetsTest() override { AssetTable::Get() = {}; }

  // The index describes two entries, and each `file` in it has to match the name of a packed file:
  // "f" is the figure's data, "t" the markup of the object that plays it.
  static std::string Animation() {
    return Zip({{"index.json", R"([{"kind":"figure","name":"spirit","file":"f"},
                                   {"kind":"object","name":"root","file":"t","tag":"Animations/SkeletalUi/Simple"}])"},
                {"f", *WholeFile::Read("assets/animations/spirit.json")},
                {"t", "<FigureGraphic with='GameSkeletalUiAnimation'/>"}});
  }
  template <class T>
  Ref<T> Show(const std::string& xml) {
    // Puts a copy of the parsed canvas into the world and returns the first T below it, so the
    // markup has to contain one, as a tag or in `with`.
    return Templates::Get().Parse("<Canvas>" + xml + "</Canvas>")->Copy(&World::Get().Root())->GetBelow<T>();
  }
  // The test below hooks this to FailedEvent, so there `ready` counts loads that have failed.
  void CountReady(IAsyncLoadableContent&) { ++ready; }

  std::map<std::string, protocol::dic::AssetDic> rows;
  ResourcesEngine test;
  bool isSlow = false;
  int ready = 0;
};

TEST_F(AssetsTest, PictureIsClearUntilItArrives) {
  auto image = Show<GameImage>("<GameImage/>");
  EXPECT_EQ(image->Alpha(), 0);
  image->SetAssetId("picture");
  EXPECT_EQ(image->Alpha(), 0);
  test.Advance(0.1);
  EXPECT_EQ(image->GetSprite()->Size(), (Vector2{8, 6}));
  EXPECT_EQ(image->Alpha(), 1);
  EXPECT_TRUE(image->Loader().IsReady());

  image->SetAssetId("without a row");
  // The old picture goes at once, without a frame in between, and its sprite is released with it.
  EXPECT_EQ(image->Alpha(), 0);
  EXPECT_EQ(GameResourcesManager::GetTotalSpritesCount(), 0u);
}

TEST_F(AssetsTest, LateAnswersForAnotherPictureAreDropped) {
  isSlow = true;
  auto image = Show<GameRawImage>("<GameRawImage/>");
  image->SetAssetId("picture");
  image->SetAssetId("other");
  // This answers the request for "picture", which the image no longer wants, so it must not become
  // ready.
  test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
  test.Advance(0.1);
  EXPECT_FALSE(image->Loader().IsReady());
  test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
  test.Advance(0.1);
  EXPECT_TRUE(image->Loader().IsReady());
  image->GetObject().Destroy();
  test.Advance(0.1);
  // Covers both textures, the one that was shown and the one that came too late.
  EXPECT_EQ(GameResourcesManager::GetTotalTexturesCount(), 0u);
}

TEST_F(AssetsTest, AnimationThatArrivesUnseenPlaysOnceItIsSeen) {
  auto view = Show<GameAnimationView>("<Stack with='GameAnimationView'/>");
  view->GetObject().SetActive(false);
  view->SetAssetId("animation");
  test.Advance(0.1);
  // Loading goes on while the object is inactive; only the playing waits for it to be seen.
  ASSERT_TRUE(view->IsReady());
  view->GetObject().SetActive(true);
  test.Advance(0.1);
  EXPECT_TRUE(view->CurrentAnimation()->GetComponent().Get<FigurePlayer>()->IsPlaying());
}

TEST_F(AssetsTest, WhatCameToNothingIsShownWhenTheServerCanBeReachedAgain) {
  test.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok("", 500); };
  auto image = Show<GameImage>("<GameImage/>");
  auto view = Show<GameAnimationView>("<Stack with='GameAnimationView'/>");
  auto left = Show<GameAnimationView>("<Stack with='GameAnimationView'/>");
  // The braces need elements of one type, hence the casts to the interface that both share.
  for (IAsyncLoadableContent* content : {static_cast<IAsyncLoadableContent*>(&image->Loader()),
                                         static_cast<IAsyncLoadableContent*>(view.Get())}) {
    content->FailedEvent += {this, &AssetsTest::CountReady};
  }
  image->SetAssetId("picture");
  view->SetAssetId("animation");
  // Asked for before there is anything to play; the request must survive the failure without
  // getting in the way of the later load.
  view->PlayAnimation("on");
  left->SetAssetId("animation");
  EXPECT_TRUE(image->Loader().IsLoading() && view->IsLoading());
  test.Advance(0.1);
  // Two, since `left` fails as well but isn't hooked up.
  EXPECT_EQ(ready, 2);
  EXPECT_FALSE(image->Loader().IsLoading() || view->IsLoading());
  // Its id changes after the failure, so the retry must not bring the animation it had asked for
  // before.
  left->SetAssetId("");

  test.http.script = [](const HttpMessage& message) {
    return ScriptedHttp::Ok(message.url.find("animation") == std::string::npos ? PictureBundle()
                                                                               : Animation());
  };
  // Starts the failed loads again without another SetAssetId.
  GameResourcesManager::RetryEvent()("");
  test.Advance(0.1);
  EXPECT_TRUE(image->Loader().IsReady());
  ASSERT_TRUE(view->IsReady());
  EXPECT_EQ(view->AssetId(), "animation");
  EXPECT_FALSE(left->CurrentAnimation());
  // Whoever waited has stopped listening after its success; a handler left here could be called
  // for a view that is gone.
  EXPECT_TRUE(GameResourcesManager::RetryEvent().IsEmpty());
}

TEST_F(AssetsTest, WhatCameToNothingIsShownOnceSomebodyElseHasGotIt) {
  test.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok("", 500); };
  auto first = Show<GameImage>("<GameImage/>");
  auto figure = Show<GameAnimationView>("<Stack with='GameAnimationView'/>");
  first->SetAssetId("picture");
  figure->SetAssetId("animation");
  test.Advance(0.1);
  test.http.script = [](const HttpMessage& message) {
    return ScriptedHttp::Ok(message.url.find("animation") == std::string::npos ? PictureBundle()
                                                                               : Animation());
  };
  // Nobody fires RetryEvent in this test: the second image's own request succeeds, and that alone
  // brings the first one its picture.
  auto second = Show<GameImage>("<GameImage/>");
  second->SetAssetId("picture");
  test.Advance(0.1);
  EXPECT_TRUE(second->Loader().IsReady());
  EXPECT_TRUE(first->Loader().IsReady());
  // It waits for a different asset, so the arrival of the picture doesn't help it.
  EXPECT_FALSE(figure->IsReady());
  Show<GameAnimationView>("<Stack with='GameAnimationView'/>")->SetAssetId("animation");
  test.Advance(0.1);
  EXPECT_TRUE(figure->IsReady());
}

TEST_F(AssetsTest, ARowThatIsSortedAwayAndBackShowsOneAnimation) {
  auto other = Show<GameAnimationView>("<Stack with='GameAnimationView'/>");
  auto view = Show<GameAnimationView>("<Stack with='GameAnimationView'/>");
  other->SetAssetId("animation");
  // All three changes happen before any time passes, so the first request for "animation" is still
  // open when the last is made. If both were to put their figure in, the view would have two
  // children.
  for (const char* id : {"animation", "", "animation"}) {
    view->SetAssetId(id);
  }
  test.Advance(0.1);
  EXPECT_EQ(view->GetObject().Children().size(), 1);
}

TEST_F(AssetsTest, KindOfTheAssetDecidesWhatShowsIt) {
  // Each `field` names the part of the view that the element becomes, so both names have to match
  // the view's own.
  auto view = Show<GameAssetViewRawImage>(
      "<Stack with='GameAssetViewRawImage' size='100'><GameRawImage field='_gameRawImage'/>"
      "<Stack with='GameAnimationView' field='_gameAnimationView'/></Stack>");
  view->SetAssetId("picture");
  test.Advance(0.1);
  EXPECT_TRUE(view->IsReady());
  EXPECT_GT(view->ContentRect().width, 0);

  view->SetAssetId("animation");
  // Ready refers to the new asset from the moment the id changes, not to the picture that was
  // shown until then.
  EXPECT_FALSE(view->IsReady());
  view->GameAnimationView().PlayAnimation("cast");
  test.Advance(0.1);
  ASSERT_TRUE(view->IsReady());
  EXPECT_EQ(view->ContentRect(), Rect());
  // Taken while the animation is alive, so that its end can be seen after the next change of id.
  const Ref<SceneObject> shown(&view->GameAnimationView().CurrentAnimation()->GetComponent().GetObject());
  EXPECT_EQ(GameResourcesManager::GetTotalAnimationsCount(), 1u);

  view->SetAssetId("sound");
  // An unknown kind still clears what was shown before, at once, and then leaves its complaint in
  // the log.
  EXPECT_FALSE(shown->IsAlive());
  EXPECT_EQ(GameResourcesManager::GetTotalAnimationsCount(), 0u);
  EXPECT_THAT(test.log.back().text, testing::HasSubstr("unknown type of asset: 3 for assetId: sound"));
}

}  // namespace
