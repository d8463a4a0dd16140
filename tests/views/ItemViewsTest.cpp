/*
 * Checks the views that show items: cards for an item or its kind, an equipment slot, and a list
 * row that reacts to presses. Data goes in through setters, and the tests read back the icon, the
 * marks, the stack size or the number of clicks. Views are reused for new data in many cases,
 * since a card must neither keep traces of its former item nor act on a press that was meant for
 * it. OfferRow is a minimal row of the test's own that records the name it holds when clicked.
 */
#include "engine/ui/Picture.h"
#include "tests/views/ViewsTest.h"
#include "ui/lists/SelectableListElement.h"
#include "views/items/SlotViews.h"

using testing::ElementsAre;

namespace {

class Offer final : public SelectableListElementArgs<> {
 public:
  explicit Offer(std::string name) : Name(std::move(name)) {}
  std::string Name;
};
class OfferRow final : public SelectableListElement<Offer> {
 public:
  // The list is static because the row is created from markup and the test has no other place to
  // hand one in. It is not cleared between tests, so a second test that uses OfferRow would have
  // to empty it first.
  static std::vector<std::string>& Bought() {
    static std::vector<std::string> names;
    return names;
  }

 protected:
  void ApplyArgs() override {}
  // Reads the data held at the moment of the click and not at the moment of the press, which is
  // why a row that changes in between must not get here.
  void HandleClicked() override { Bought().push_back(Args()->Name); }
};

struct ItemViewsTest : ViewsTest {
  ItemViewsTest() {
    tables = GiveTables(R"(
      artikuls { artikul_id: 1 quality_id: 3 type_id: 1 assets { content_resource_id: 1 asset_id: "staff" } }
      artikuls { artikul_id: 2 quality_id: 1 type_id: 1 assets { content_resource_id: 1 asset_id: "fern" } }
      artikul_types { type_id: 1 }
      item_qualities { quality_id: 1 } item_qualities { quality_id: 3 })");
  }
  // The item has no owner, and its id equals its kind, so two items made from one kind also share
  // their id.
  Ref<ArtifactData> Item(uint32_t kind) const {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    record->set_art_id(kind);
    record->set_artikul_id(kind);
    return ArtifactData::Create(record, {}, *tables);
  }
  static std::string IconOf(const Component& view) { return view.GetBelow<GameRawImage>()->AssetId(); }

  Ref<GivenDicts> tables;
};

TEST_F(ItemViewsTest, ARecycledCardShowsTheNewItemAtOnce) {
  const auto card = Show<ArtifactView>("<ItemView at='center'/>");
  card->SetData(Item(1));
  EXPECT_EQ(IconOf(*card), "staff");
  // No frame is stepped between setting the item and reading the icon, so a card that swapped its
  // picture one frame late would fail here.
  card->SetData(Item(2));
  EXPECT_EQ(IconOf(*card), "fern") << "no frame with the previous one";
  card->SetData({});
  EXPECT_EQ(IconOf(*card), "");
}

TEST_F(ItemViewsTest, ACardWithoutDataKeepsThePictureThatItWasGiven) {
  const auto card = Show<ArtikulView>("<ItemKindView at='center'/>");
  // The picture is set without any item. The time that passes next gives the card the chance to
  // overwrite it with nothing, which it must not do.
  card->SetPictureAssetId("gift");
  app.test.Advance(0.1);
  EXPECT_EQ(IconOf(*card), "gift");
}

TEST_F(ItemViewsTest, MarksFollowTheItem) {
  const auto card = Show<ArtifactView>("<ItemView at='center' mode='ClickMode'/>");
  const auto item = Item(1);
  const auto marks = [&] {
    // Changes of the item are given two frames to arrive at the card before its marks are read.
    app.test.StepFrame(2);
    std::vector<std::string> names;
    for (const auto& picture : card->GetObject().AllBelow<Picture>()) {
      names.push_back(picture->Name());
    }
    return names;
  };
  item->SetIsFresh(true);
  card->SetData(item);
  EXPECT_THAT(marks(), ElementsAre("ui/mark-fresh"));
  // The marks stand in a fixed order: fresh was set first and is still listed last.
  item->SetIsFavorite(true);
  item->SetIsMostPowerful(true);
  EXPECT_THAT(marks(), ElementsAre("ui/mark-favourite", "ui/mark-best", "ui/mark-fresh"));
  // Touched once, it is no longer news.
  app.finger.Tap(*card);
  EXPECT_THAT(marks(), ElementsAre("ui/mark-favourite", "ui/mark-best"));

  // Being worn alone adds no mark; it is drawn only once the view options ask for it.
  item->SlotType = InventorySlotType::USER;
  item->SetSlotId(1);
  EXPECT_THAT(marks(), ElementsAre("ui/mark-favourite", "ui/mark-best")) << "worn, but nobody asks";
  card->SetArgs({.ViewOptions = ArtifactViewOptions::EnableIsEquippedIcon});
  EXPECT_THAT(marks(), ElementsAre("ui/mark-favourite", "ui/mark-best", "ui/mark-met"));
  card->SetData({});
  EXPECT_THAT(marks(), ElementsAre());
}

TEST_F(ItemViewsTest, AStackShowsItsSizeAndNothingElseDoes) {
  const auto card = Show<ArtikulView>("<ItemKindView at='center'/>");
  const auto count = [&] {
    app.test.StepFrame(2);
    // No label and an empty label both count as no size, so the test does not depend on which of
    // them the card uses.
    const auto label = card->GetBelow<Text>();
    return label ? label->GetText() : "";
  };
  card->SetData(Item(1));
  EXPECT_EQ(count(), "");
  card->SetStackSizeExternal(12);
  EXPECT_EQ(count(), "12");
  // Zero takes the size away again instead of showing "0".
  card->SetStackSizeExternal(0);
  EXPECT_EQ(count(), "");
}

TEST_F(ItemViewsTest, ThePressOnItsPictureIsTheCards) {
  const auto card = Show<ArtifactView>("<ItemView at='center' mode='ClickMode'/>");
  int clicked = 0;
  card->ClickEvent += [&](ArtifactView&) { ++clicked; };
  card->SetData(Item(1));
  // The tap lands on the middle of the card, where its picture lies, and still has to arrive as
  // the card's own click, exactly once.
  app.finger.Tap(*card);
  EXPECT_EQ(clicked, 1);
  card->SetMode(InteractiveBehavior::NonInteractable);
  app.finger.Tap(*card);
  EXPECT_EQ(clicked, 1);
}

TEST_F(ItemViewsTest, AnEmptyPlaceTellsWhatBelongsThere) {
  const auto slot = Show<EquipmentSlotView>("<EquipmentSlot at='center' text='A ring'/>");
  int clicked = 0;
  slot->ClickEvent += [&](EquipmentSlotView&) { ++clicked; };
  EXPECT_TRUE(slot->ToolTip()->IsEnabled());
  // The tooltip names what belongs into the place, so it is on only while the slot is empty. The
  // click event works in both states.
  slot->SetArtifact(Item(1));
  EXPECT_FALSE(slot->ToolTip()->IsEnabled());
  EXPECT_EQ(IconOf(*slot), "staff");
  app.finger.Tap(*slot);
  EXPECT_EQ(clicked, 1) << "also on the item";
  slot->SetArtifact({});
  EXPECT_TRUE(slot->ToolTip()->IsEnabled());
  app.test.Advance(0.5);
  app.finger.Tap(*slot);
  EXPECT_EQ(clicked, 2);
}

TEST_F(ItemViewsTest, APressBuysNothingThatHasSlippedUnderTheFinger) {
  const auto row = Show<OfferRow>("<OfferRow with='Button' size='200 60' at='center'/>");
  row->SetData(Make<Offer>("staff"));
  // The finger goes down on "staff" and is lifted on "fern". Neither may be bought: the first is
  // gone and the second was never pressed. A full tap afterwards buys "fern" as usual.
  app.finger.Press(*row);
  row->SetData(Make<Offer>("fern"));
  app.finger.Release();
  EXPECT_TRUE(OfferRow::Bought().empty());
  app.finger.Tap(*row);
  EXPECT_THAT(OfferRow::Bought(), ElementsAre("fern"));
}

}  // namespace

// Stands below the anonymous namespace but in the same file, as OfferRow can't be named from
// elsewhere. The markup above refers to the row by this name.
COMPONENT(OfferRow);
