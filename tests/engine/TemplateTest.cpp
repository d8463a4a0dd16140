/*
 * Checks how markup files become scene objects. A test writes files into its own assets folder or
 * passes markup directly; Templates reads it into an original, binds elements to the declared
 * fields of components and collects mistakes instead of throwing. The tests then look at a copy
 * placed in the world, or at the list of mistakes. Further tests cover styles, translation, wiring
 * events to operations, the queue of scene loads and the lookup of component classes by name.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "engine/scene/AuthoredEvent.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/scene/AuthoredStates.h"
#include "engine/scene/AuthoredTable.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/RectTransform.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Markup may spell a value as here or as halfOpen. The first value is the state that an object
// stands in before any state is shown.
enum class DoorState { CLOSED, OPEN, HALF_OPEN };

class Caption final : public Component {
 public:
  void SetWords(std::string_view words) { Words = std::string(words); }

  Authored<std::string> Words{"_words"};
  Authored<Color> Ink{"_ink"};
  // The attribute "height" belongs to the box of the object, so this field is only reached by its
  // full name, "_height". Words and ink have no such rival and can be written without the
  // underscore.
  Authored<float> Height{"_height", 1};
};

class Handle final : public Component {
 public:
  AuthoredEvent<int, const std::string&> TurnedEvent{"turned"};
};

class Door final : public Component {
 public:
  // A record is no component and has no object of its own: its label is bound to an element inside
  // the Record element, which stands directly below the door.
  struct Hinge {
    Authored<int> Id{"id"};
    Authored<Caption> Label{"label"};
  };

  void Turn(int times) { Turns += times; }
  void Knock() { ++Knocks; }

  Authored<Caption> Title{"_title"};
  // Without MAY_MISS an unbound field is a mistake, as for _title. Lists, tables, records and
  // states may stay empty without one.
  Authored<Caption> Hint{"_hint", Field::MAY_MISS};
  AuthoredList<Caption> Lines{"_lines"};
  AuthoredTable<DoorState, std::string> Sounds{"_sounds"};
  AuthoredTable<DoorState, Caption> Signs{"_signs"};
  AuthoredRecords<Hinge> Hinges{"_hinges"};
  AuthoredRecord<Hinge> Lock{"_lock", Field::MAY_MISS};
  AuthoredStates<DoorState> Parts{"_parts"};
  Template<Caption> Row{"_row", Field::MAY_MISS};
  // These two are plain members and not authored fields, so a copy of a door starts again with
  // zero.
  int Turns = 0;
  int Knocks = 0;
};

}  // namespace

// Two more of one name, which is only known in full, except for the one that stands in no namespace.
namespace stable {
class Door final : public Component {};
class Box final : public Component {};
}  // namespace stable
namespace shop {
class Box final : public Component {};
}  // namespace shop
COMPONENT(stable::Door);
COMPONENT(stable::Box);
COMPONENT(shop::Box);

COMPONENT(Caption);
OPERATION(Caption, SetWords);
COMPONENT(Handle);
COMPONENT(Door);
OPERATION(Door, Turn);
OPERATION(Door, Knock);

namespace {

/// An assets folder of its own with the files that a test writes.
class TemplateTest : public testing::Test {
 protected:
  void Write(const std::string& name, std::string_view text) {
    const auto path = engine.folder.path / name;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
    // Templates are made anew after each file, so the list of mistakes begins empty again. The
    // stream above was a temporary and has closed the file by now.
    templates.emplace(engine.folder.path);
  }
  // Gives the component of a copy in the world, not of the original. Markup that can't be read
  // gives an empty reference.
  template <class T>
  Ref<T> Show(std::string_view xml) {
    auto original = templates->Parse(xml);
    return original ? original->Copy(&World::Get().Root())->Get<T>() : Ref<T>();
  }
  std::vector<std::string> Mistakes() const {
    std::vector<std::string> mistakes;
    for (const auto& mistake : templates->Mistakes()) {
      mistakes.push_back(mistake.ToString());
    }
    return mistakes;
  }

  // Must stand before the templates, whose initial value uses its folder.
  TestEngine engine;
  std::optional<Templates> templates{engine.folder.path};
};

TEST_F(TemplateTest, FieldsBindToTheNearestComponentThatDeclaresThem) {
  // "#far" points to an element that comes later in the text. The caption in the inner Door
  // belongs to that door, so the outer title stays "Cellar" and the outer lines number two.
  auto door = Show<Door>(R"(
      <Door sounds="OPEN:creak|halfOpen:squeak" hint="#far">
        <Row><Caption field="_title" words="Cellar" ink="#f00"/></Row>
        <Caption field="_lines" words="one"/>
        <Door><Caption field="_title" words="inner"/></Door>
        <Caption field="_lines" words="two" name="far"/>
        <Caption field="_signs.OPEN" words="Welcome"/>
        <Record field="_hinges" id="7"><Caption field="label" words="upper"/></Record>
        <Record field="_lock" id="9"><Caption field="label" words="lock"/></Record>
        <Template field="_row"><Caption words="row"/></Template>
      </Door>)");
  EXPECT_THAT(Mistakes(), ElementsAre());
  EXPECT_EQ(*door->Title->Words, "Cellar");
  EXPECT_EQ(door->Title->Ink.Get(), (Color{1, 0, 0, 1}));
  ASSERT_EQ(door->Lines.Count(), 2u);
  EXPECT_EQ(*door->Lines[1]->Words, "two");
  // One element fills two fields: a line by its own attribute and the hint by its name.
  EXPECT_EQ(door->Hint.Get(), door->Lines[1].Get());
  EXPECT_EQ(*door->Sounds.Find(DoorState::HALF_OPEN), "squeak");
  EXPECT_EQ(door->Sounds.Find(DoorState::CLOSED), nullptr);
  EXPECT_EQ(*door->Signs.Find(DoorState::OPEN)->Words, "Welcome");
  ASSERT_EQ(door->Hinges.Count(), 1u);
  EXPECT_EQ(door->Hinges[0].Id, 7);
  EXPECT_EQ(*door->Hinges[0].Label->Words, "upper");
  // The sixth child is the label itself, which shows that the Record element leaves no object
  // behind.
  EXPECT_EQ(&door->Hinges[0].Label->GetObject(), &door->GetObject().Child(5));
  EXPECT_EQ(door->Lock->Id, 9);
  EXPECT_EQ(&door->Lock->Label->GetObject(), &door->GetObject().Child(6));
  // The template element is only a pattern; Make() gives a copy of it that is active.
  auto row = door->Row.Make(*door);
  EXPECT_EQ(*row->Words, "row");
  EXPECT_TRUE(row->GetObject().IsActive());
}

TEST_F(TemplateTest, StatesShowTheirObjects) {
  auto door = Show<Door>(R"(
      <Door>
        <Caption field="_title" states="CLOSED"/>
        <Row states="OPEN|HALF_OPEN"/>
        <Row states="OPEN" active="true"/>
      </Door>)");
  const auto shown = [&] {
    std::string flags;
    for (const auto& child : door->GetObject().Children()) {
      flags += child->IsActive() ? '1' : '0';
    }
    return flags;
  };
  // Before any call of Show() the first state, CLOSED, is in view, so the second child is hidden.
  // The third is on although it belongs to OPEN, because its "active" is written out. Show() then
  // goes by the states alone.
  EXPECT_EQ(shown(), "101");
  door->Parts.Show(DoorState::HALF_OPEN);
  EXPECT_EQ(shown(), "010");
}

TEST_F(TemplateTest, EventsAreWiredToOperations) {
  const auto before = LiveObjects();
  auto door = Show<Door>(R"xml(
      <Door>
        <Handle turned="Turn; Knock; #sign.SetWords(busy)"/>
        <Caption field="_title" name="sign"/>
      </Door>)xml");
  ASSERT_THAT(Mistakes(), ElementsAre());
  auto handle = door->GetBelow<Handle>();
  handle->TurnedEvent(3, "x");
  // Clear() doesn't touch what the markup has wired, so the next call still arrives: 3 and 4 make
  // 7 turns, and there are two knocks. Turn takes the event's number, Knock takes nothing, and
  // SetWords gets the fixed "busy" instead of "x".
  handle->TurnedEvent.Clear();
  handle->TurnedEvent(4, "x");
  EXPECT_EQ(*door->Title->Words, "busy");
  EXPECT_EQ(door->Turns, 7);
  EXPECT_EQ(door->Knocks, 2);

  // A copy calls its own parts.
  auto copy = door->GetObject().Copy(&World::Get().Root())->Get<Door>();
  copy->GetBelow<Handle>()->TurnedEvent(1, "x");
  EXPECT_EQ(door->Knocks, 2);
  EXPECT_EQ(copy->Knocks, 1);

  // Once the world is cleared, the wired operations are no longer called although the door is
  // still held here. After the last references are dropped the count must be back at its start, so
  // the wiring may not keep its objects alive.
  World::Get().Clear();
  handle->TurnedEvent.Clear();
  handle->TurnedEvent(1, "x");
  EXPECT_EQ(door->Knocks, 2);
  door = copy = nullptr;
  handle = nullptr;
  EXPECT_EQ(LiveObjects(), before);
}

TEST_F(TemplateTest, TemplatesUseEachOther) {
  // The part after the bar is used when no value is passed. The caption with "if" is left out
  // unless "extra" is given, and what stands inside the using element goes to the slot without a
  // name or to the one it asks for.
  Write("Templates/Sign.xml",
        R"(<Row width="{width|300}"><Caption words="{title}: {note|none}" field="_title"/><Slot/>
           <Caption if="extra" words="{extra}"/>
           <Column><Slot name="foot"/></Column></Row>)");
  Write("Prefabs/UI/Door.xml", R"(
      <Door>
        <Sign title="Cellar" height="20">
          <Caption field="_lines" words="inside"/>
          <Caption field="_hint" slot="foot"/>
        </Sign>
      </Door>)");
  auto original = templates->Find<Door>("Prefabs/UI/Door");
  ASSERT_THAT(Mistakes(), ElementsAre());
  auto door = CopyOf(original, &World::Get().Root());
  // The width comes from the template's default. The height is no parameter of the template, so it
  // goes to its outermost element.
  const BoxStyle& style = door->GetObject().Child(0).GetRect().Style();
  EXPECT_EQ(style.width, 300);
  EXPECT_EQ(style.height, 20);
  EXPECT_EQ(*door->Title->Words, "Cellar: none");
  // The children are the title, the caption that took the place of the first slot, and the column.
  // The caption with "if" is missing, otherwise the column would not be child 2. Fields inside the
  // template bind to the door that uses it.
  EXPECT_EQ(door->GetObject().Child(0).Child(1).Get<Caption>(), door->Lines[0]);
  EXPECT_EQ(&door->GetObject().Child(0).Child(2), door->Hint->GetObject().Parent());

  EXPECT_FALSE(templates->Find<Door>("Prefabs/UI/Window"));
  // The file exists, but its outermost element is a Door, so asking for a Caption gives nothing.
  EXPECT_FALSE(templates->Find<Caption>("Prefabs/UI/Door"));
  EXPECT_THAT(templates->Paths(), ElementsAre("Prefabs/UI/Door", "Templates/Sign"));

  // The nearer file of the same name counts.
  Write("Prefabs/UI/Sign.xml", "<Caption words='near'/>");
  Write("Prefabs/UI/Near.xml", "<Sign/>");
  // From this folder neither of the two Sign files is nearer, so the name is reported as
  // ambiguous. Near.xml has one beside it and takes that.
  Write("Scenes/Far.xml", "<Row><Sign/></Row>");
  EXPECT_EQ(*templates->Find<Caption>("Prefabs/UI/Near")->Words, "near");
  EXPECT_THAT(Mistakes(), ElementsAre());
  templates->FindObject("Scenes/Far");
  EXPECT_THAT(Mistakes(), ElementsAre(HasSubstr("is the name of several templates")));
}

TEST_F(TemplateTest, StylesStandBelowOwnAttributes) {
  Write("style.xml", R"(
      <styles>
        <color name="ruby" value="#800000"/>
        <style name="Caption" words="plain" ink="ruby" height="10"/>
        <style name="loud" words="LOUD" height="20"/>
      </styles>)");
  // Within the template its own words win over its style. A style given where the template is used
  // wins over both, so <Line style='loud'/> says LOUD.
  Write("Templates/Line.xml", R"(<Caption words="line" style="loud"/>)");
  Write("Templates/Sign.xml", R"(<Caption words="{title}" style="loud"/>)");
  const auto words = [&](std::string_view xml) { return *Show<Caption>(xml)->Words; };
  EXPECT_EQ(words("<Caption/>"), "plain");
  EXPECT_EQ(words("<Caption style='loud'/>"), "LOUD");
  EXPECT_EQ(words("<Caption words='own' style='loud'/>"), "own");
  EXPECT_EQ(words("<Line/>"), "line");
  EXPECT_EQ(words("<Line style='loud'/>"), "LOUD");
  EXPECT_EQ(words("<Sign title='sign'/>"), "sign");
  auto caption = Show<Caption>("<Caption style='loud' _height='3'/>");
  // "loud" names no ink, so the one from the style for all captions remains. The box height is 20
  // from "loud" and not 10, while _height went to the field.
  EXPECT_EQ(caption->Ink.Get(), Color::Parse("#800000"));
  EXPECT_EQ(caption->GetRect().Style().height, 20);
  EXPECT_EQ(caption->Height, 3);
}

TEST_F(TemplateTest, AStyleGivesItsElementFurtherComponents) {
  Write("style.xml", R"(<styles><style name="Caption" with="Handle" height="10"/></styles>)");
  for (const char* xml : {"<Caption/>", "<Caption with='Handle'/>"}) {
    // The style and the element may both ask for the same component, and the object still gets
    // only one.
    EXPECT_EQ(Show<Caption>(xml)->GetObject().AllBelow<Handle>().size(), 1u) << xml;
  }
  EXPECT_THAT(Mistakes(), ElementsAre());
}

TEST_F(TemplateTest, TextsAreTranslatedByTheirKeys) {
  Write("Templates/Sign.xml", "<Caption words='{title}'/>");
  Write("Prefabs/Exit.xml", "<Sign title='@SIGN/EXIT'/>");
  const auto words = [&] { return *templates->Find<Caption>("Prefabs/Exit")->Words; };
  // Without a translator the key itself is shown, without its leading sign. The key was passed
  // through a parameter of another template and must still be known as a key when the language
  // changes later.
  EXPECT_EQ(words(), "SIGN/EXIT");
  // Another language, long after all was read.
  templates->Rest();
  templates->SetTranslator([](const std::string& key) { return "<" + key + ">"; });
  EXPECT_EQ(words(), "<SIGN/EXIT>");
}

TEST_F(TemplateTest, MistakesNameTheirPlace) {
  Write("Templates/Loop.xml", "<Row><Loop/></Row>");
  Write("Templates/Broken.xml", "<Row>\n<Column></Row>");
  // Its outermost element is a Door, while the field row wants a Caption, so using it there is a
  // mistake. It also names itself as its own row.
  Write("Templates/Ring.xml", "<Door row='Ring'><Caption field='_title'/></Door>");
  struct Case {
    const char* xml;
    const char* mistake;
  };
  const Case cases[] = {
      {"<Caption\n colour='red'/>", "Text.xml:1: <Caption> has no \"colour\""},
      {"<Row>\n<Caption _height='big'/></Row>", "Text.xml:2: <Caption> _height=\"big\": a number is wanted"},
      {"<Row align='middle'/>", "align=\"middle\": one of AUTO, START, CENTER"},
      {"<Button2/>", "there is no template and no (single) component class Button2"},
      {"<Caption style='lowd'/>", "there is no style lowd"},
      {"<Door><Row field='_title'/></Door>",
       "field=\"_title\": for _title an object with a Caption is wanted"},
      {"<Door><Caption field='_titel'/></Door>", "no component above declares the field _titel"},
      {"<Door/>", "the field _title of Door is not bound"},
      {"<Door hint='#x'/>", "the #name of an element of this file is wanted"},
      {"<Door><Row states='AJAR'/></Door>", "one of CLOSED, OPEN, HALF_OPEN is wanted"},
      {"<Door><Handle turned='Slam'/></Door>", "an operation of a component"},
      {"<Loop/>", "Templates/Loop.xml:1: <Loop> is used within itself"},
      {"<Broken/>", "can't be read"},
      {"<Door row='Ring'><Caption field='_title'/></Door>", "Ring.xml:1: <Door> row=\"Ring\": a template of"},
      {"<Loop><Row/></Loop>", "finds no slot for it in Templates/Loop.xml"},
      {"<Row", "Text.xml:1: "},
  };
  for (const Case& each : cases) {
    // Made anew for each case, so that no mistake of an earlier one can satisfy the check. One
    // piece of markup may cause several, so it is enough that the wanted one is among them.
    templates.emplace(engine.folder.path);
    templates->Parse(each.xml);
    EXPECT_THAT(Mistakes(), testing::Contains(HasSubstr(each.mistake))) << each.xml;
  }
}

TEST_F(TemplateTest, PlacesCountFromTheNamedCorner) {
  auto stack = templates->Parse(R"(<Stack><Row at="bottom right" x="-6" y="-8" padding="1 2"/></Stack>)");
  const RectTransform& rect = stack->Child(0).GetRect();
  EXPECT_EQ(rect.AnchorMin(), (Vector2{1, 0}));
  EXPECT_EQ(rect.Pivot(), (Vector2{1, 0}));
  // Markup counts y downwards and the rectangle counts it upwards, so -8 becomes 8, which is above
  // the bottom edge.
  EXPECT_EQ(rect.AnchoredPosition(), (Vector2{-6, 8}));
  // Of the two paddings the second is the one for the sides.
  EXPECT_EQ(rect.Style().paddingLeft, 2);

  auto world = templates->Parse(R"(<Object x="3" y="4" z="-1" scale="-1 1"><Object x="1"/></Object>)");
  // Objects without a rectangle take y as it is written, with no change of sign.
  EXPECT_EQ(world->LocalPosition(), Vector3(3, 4, -1));
  EXPECT_FALSE(world->HasRect());
  EXPECT_FALSE(world->Child(0).HasRect());
}

TEST_F(TemplateTest, ScenesComeAndGoInTheOrderOfTheRequests) {
  Write("Scenes/Sky.xml", "<Object><Caption words='sky'/></Object>");
  Write("Scenes/Temp/Arena.xml", "<Object/>");
  std::string heard;
  auto& loader = SceneLoader::Get();
  loader.LoadedEvent += [&](const std::string& scene) { heard += "+" + scene; };
  loader.UnloadedEvent += [&](const std::string& scene) { heard += "-" + scene; };
  // A scene that doesn't exist is refused when it is asked for and not later in the queue.
  EXPECT_THROW(loader.Load("Void"), std::invalid_argument);
  auto sky = loader.Load("Sky");
  auto arena = loader.Load("Temp/Arena");
  // Asked for while Sky has not even been loaded. It waits behind the arena, so Sky does appear
  // first and is then taken away.
  auto noSky = loader.Unload("Sky");
  EXPECT_FALSE(sky->IsDone());
  engine.RunUntil([&] { return sky->IsDone(); });
  EXPECT_TRUE(loader.Find("Sky")->GetBelow<Caption>());
  EXPECT_FALSE(arena->IsDone());
  engine.RunUntil([&] { return noSky->IsDone(); });
  EXPECT_FALSE(loader.Find("Sky"));
  EXPECT_TRUE(loader.Find("Temp/Arena"));

  // One that can't be read comes up empty, and those behind it still have their turn.
  Write("Scenes/Broken.xml", "<Object><Caption</Object>");
  // The file was written after the first scenes were loaded and is still found. Its scene is
  // announced like the others, and the fault costs one line in the log.
  auto broken = loader.Load("Broken");
  engine.RunUntil([&] { return broken->IsDone(); });
  EXPECT_TRUE(loader.Find("Broken"));
  EXPECT_EQ(engine.log.size(), 1u);
  EXPECT_EQ(heard, "+Sky+Temp/Arena-Sky+Broken");
}

TEST_F(TemplateTest, AFullNameCountsBeforeAShortOne) {
  EXPECT_EQ(ComponentClass::Find("Door"), &ClassOf<Door>());
  EXPECT_EQ(ComponentClass::Find("stable.Door"), &ClassOf<stable::Door>());
  EXPECT_EQ(ComponentClass::Find("shop.Box"), &ClassOf<shop::Box>());
  // Two classes end in this name and neither stands outside a namespace, so the short name finds
  // nothing. Door has one that does, and that one is meant.
  EXPECT_EQ(ComponentClass::Find("Box"), nullptr);
}

}  // namespace
