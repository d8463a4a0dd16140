/*
 * Tests how a building's picture gives way to the next one while that is still being loaded. The
 * fixture brings up the stall with scripted downloads and then drops the script, so each later
 * picture arrives only when a test calls http.Answer. Tests change the building with Show, answer
 * or fail the download, and compare what Seen reports.
 */
#include <gmock/gmock.h>

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/ui/Collider.h"
#include "engine/ui/PointerData.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "session/isles/UserBuildingData.h"
#include "tests/data/GivenDicts.h"
#include "tests/resources/Bundles.h"
#include "ui/assets/AssetTable.h"
#include "world/isles/UserIsleView.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The shop of an isle. Work on the stall has just ended; what comes next is loaded when the test says so.
struct BuildingViewTest : testing::Test {
  BuildingViewTest() {
    for (const char* id : {"stall", "house", "palace", "scaffold"}) {
      rows[id].set_asset_id(id);
      rows[id].set_path(id);
      rows[id].set_asset_kind_id(protocol::dic::AssetDic::IMAGE);
    }
    // The pointer handed out leads into rows, and the function holds the fixture itself. Both are
    // gone after the test, which is why the destructor resets the table.
    AssetTable::Get().GetAsset = [this](const std::string& id) {
      return rows.contains(id) ? &rows[id] : nullptr;
    };
    AssetTable::Get().GetUIResourceAssetId = [](const std::string&) { return "scaffold"; };
    test.http.script = [](const HttpMessage&) { return std::optional(Picture()); };
    Show("building_view_id: 1 building_info { type: 3 level: 1 upgrade_timer: 9000 }");
    test.Advance(1);
    // From here on a request stays open until the test answers it. Without this line the new
    // pictures would come by themselves, and the time in between couldn't be looked at.
    test.http.script = {};
  }
  ~BuildingViewTest() override {
    // The view goes first, while the asset table it was built with is still filled.
    view->GetObject().Destroy();
    AssetTable::Get() = {};
  }

  static HttpAnswer Picture() { return ScriptedHttp::Ok(PictureBundle()); }
  void Show(const std::string& shop) {
    const auto info = std::make_shared<protocol::UserBuildingInfo>();
    practice::ReadText(shop, "the test's shop", *info);
    view->SetBuildingData(world::UserBuildingData::Create(info, dicts));
  }
  /// What hides the meadow.
  std::vector<std::string> Seen() const {
    std::vector<std::string> seen;
    for (const auto& picture : view->GetObject().AllBelow<GameSpriteRendererLoader>()) {
      // Only a picture with a sprite and full opacity counts. One that is half faded in or out
      // lets the meadow through and is left out.
      if (picture->SpriteRenderer().GetSprite() && picture->SpriteRenderer().GetColor().a == 1) {
        seen.push_back(picture->AssetId());
      }
    }
    return seen;
  }

  std::map<std::string, protocol::dic::AssetDic> rows;
  ResourcesEngine test;
  Dicts dicts = GivenDicts::Read(R"(
    user_building_views { building_view_id: 1 assets { content_resource_id: 19 asset_id: "stall" } }
    user_building_views { building_view_id: 2 assets { content_resource_id: 19 asset_id: "house" } }
    user_building_views { building_view_id: 3 assets { content_resource_id: 19 asset_id: "palace" } })");
  Ref<world::UserIsleBuildingView> view =
      CopyOf(Templates::Get().Find<world::UserIsleBuildingView>("Templates/Isle/IsleBuilding"),
             &World::Get().Root());
};

constexpr const char* HOUSE = "building_view_id: 2 building_info { type: 3 level: 2 }";
constexpr const char* PALACE = "building_view_id: 3 building_info { type: 3 level: 3 }";

TEST_F(BuildingViewTest, TheOldOneStandsUntilTheNewOneIsThere) {
  Show(HOUSE);
  test.Advance(1);
  EXPECT_THAT(Seen(), ElementsAre("stall", "scaffold"));
  // The next level comes before the last one's picture.
  Show(PALACE);
  // Two pictures have been asked for by now. The first answer mustn't replace the stall, because
  // the palace has already overtaken the house.
  test.http.Answer(Picture());
  test.Advance(1);
  EXPECT_THAT(Seen(), ElementsAre("stall", "scaffold"));
  test.http.Answer(Picture());
  // The change is checked frame by frame: in each of the 30 frames the stall or the palace must be
  // fully opaque, or the meadow would shine through for a moment.
  for (int frame = 0; frame < 30; ++frame) {
    test.StepFrame();
    EXPECT_THAT(Seen(), testing::AnyOf(Contains("stall"), Contains("palace"))) << frame;
  }
  EXPECT_THAT(Seen(), ElementsAre("palace"));
}

TEST_F(BuildingViewTest, NothingOfItIsSeenOnTheNextIsle) {
  Show(HOUSE);
  // Empty data clears the view at once, while the house is still being loaded. The answer that
  // comes afterwards must not bring the house back.
  view->SetBuildingData({});
  EXPECT_THAT(Seen(), IsEmpty());
  test.http.Answer(Picture());
  test.Advance(1);
  EXPECT_THAT(Seen(), IsEmpty());
}

TEST_F(BuildingViewTest, TheOldOneIsStillOpenIfNoOtherCanBeLoaded) {
  int opened = 0;
  view->ClickedEvent += [&](uint32_t) { ++opened; };
  Show(HOUSE);
  // A failed download leaves the stall as the one picture that is seen.
  test.http.Answer(ScriptedHttp::Ok("", 500));
  test.Advance(1);
  EXPECT_THAT(Seen(), ElementsAre("stall"));
  PointerData press;
  for (const auto& picture : view->GetObject().AllBelow<GameSpriteRendererLoaderInteractable>()) {
    // A picture without an outline can't be hit by a finger, so it isn't pressed here either. Of
    // the others exactly one may open the building.
    if (!picture->Get<PolygonCollider>()->Points().empty()) {
      picture->OnPointerClick(press);
    }
  }
  EXPECT_EQ(opened, 1);
}

}  // namespace
