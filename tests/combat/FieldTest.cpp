/*
 * Tests the field of stones: how it fills, falls, swaps and clears, how a finger drags a stone,
 * and how hints and flying effects go with it. Fields are written as rows of letters, which Fill
 * turns into cells and Rows reads back, so a layout can be compared as text. The field changes its
 * cells at once and moves the stones afterwards, so most tests check the cells first, let time
 * pass and then ask IsAtRest. FieldDrag adds a listener that takes or refuses swaps, and FieldHint
 * a scene with the idle hint.
 */
#include <gmock/gmock.h>

#include "combat/core/GameOverData.h"
#include "combat/field/FieldHints.h"
#include "combat/field/GuideTurnHint.h"
#include "combat/field/IdleHint.h"
#include "combat/field/StoneDestroyVFX.h"
#include "combat/scene/ITurnStatePointer.h"
#include "data/player/UserSettings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/FigureGraphic.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/Finger.h"
#include "engine/testing/TestEngine.h"
#include "engine/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "practice/server/ReadText.h"
#include "protocol/ModCombat.pb.h"
#include "ui/guide/GuideTargets.h"
#include "ui/progress/ProgressBar.h"

using namespace protocol::combat;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float SWAP_SECONDS = 0.15f;

// Stands in for the pointer that tells whose turn it is. A test writes the state directly, and
// audio and Stop do nothing.
class TestTurn final : public Component, public ITurnStatePointer {
 public:
  TurnStates TurnState() const override { return state; }
  void SetGameAudio(Ref<IGameAudio>) override {}
  void SetTurnState(TurnStates value, float) override { state = value; }
  void Stop() override {}

  TurnStates state = MY_TURN;
};

class Field : public testing::Test {
 protected:
  Field() {
    const auto camera = SceneObject::New("Camera")->Add<Camera>();
    // Cells lie 88 units apart, so (220, 220) is the middle of six by six of them: 5 * 88 / 2 =
    // 220.
    camera->GetObject().SetLocalPosition({220, 220, -1000});
    field = CopyOf(Templates::Get().Find<GameFieldComponent>("Templates/Fights/Field"),
                   &World::Get().MainScene());
    test.StepFrame();
  }

  /// The upper row comes first; a letter is a stone's type, a dot an empty cell.
  static GameFieldComponent::Cells CellsOf(const std::vector<std::string>& rows) {
    GameFieldComponent::Cells cells;
    for (size_t i = 0; i < rows.size(); ++i) {
      for (size_t column = 0; column < rows[i].size(); ++column) {
        // The place in LETTERS is the type, so 'r' gives 1 and the dot gives 0, which adds no
        // cell. The row is turned round because y grows upwards: in {"rg", "sc"} the 'r' gets y =
        // 1 and the 's' gets y = 0.
        if (const size_t type = LETTERS.find(rows[i][column]); type > 0) {
          *cells.Add() = CellOf(static_cast<int>(column), static_cast<int>(rows.size() - 1 - i),
                                static_cast<StonesTypes>(type));
        }
      }
    }
    return cells;
  }
  static CellInfo CellOf(int column, int row, StonesTypes type) {
    CellInfo cell;
    cell.mutable_coordinate()->set_x(column);
    cell.mutable_coordinate()->set_y(row);
    cell.set_stone_id(type);
    return cell;
  }
  // The first row sets the width, so all rows must be equally long. On return the stones have had
  // time to land.
  void Fill(const std::vector<std::string>& rows) {
    GameFieldGamesData data;
    data.XSize = static_cast<uint32_t>(rows.front().size());
    data.YSize = static_cast<uint32_t>(rows.size());
    field->InitField(data, settings, SWAP_SECONDS);
    field->ShowAddStones(CellsOf(rows), 0.4f);
    test.Advance(0.7);
  }
  // Null for an empty cell and for one outside the field.
  Ref<StoneComponent> At(int column, int row) const {
    return field->TryGetStoneComponentByCoords(column, row);
  }
  // Reads from the top row down, the same way round as Fill takes it, so both can be compared
  // directly.
  std::vector<std::string> Rows() const {
    std::vector<std::string> rows;
    for (int row = static_cast<int>(field->RowNum()) - 1; row >= 0; --row) {
      std::string& letters = rows.emplace_back();
      for (int column = 0; column < static_cast<int>(field->ColNum()); ++column) {
        letters += LETTERS[At(column, row) ? static_cast<size_t>(At(column, row)->StoneType()) : 0];
      }
    }
    return rows;
  }
  static Vector2 PlaceOf(const Ref<StoneComponent>& stone) { return stone->GetObject().LocalPosition(); }
  /// Whether every stone lies in its cell.
  bool IsAtRest() const {
    // The stone of column 2 and row 1 must lie at (176, 88), not be selected and have its normal
    // size. Empty cells are passed over.
    for (int column = 0; column < static_cast<int>(field->ColNum()); ++column) {
      for (int row = 0; row < static_cast<int>(field->RowNum()); ++row) {
        const auto stone = At(column, row);
        if (stone &&
            (PlaceOf(stone) != Vector2{88.0f * static_cast<float>(column), 88.0f * static_cast<float>(row)} ||
             stone->Selected() || stone->GetObject().LocalScale().x != 1)) {
          return false;
        }
      }
    }
    return true;
  }
  /// Starts destroying and tells how long it takes.
  static Task<> Destroy(Ref<GameFieldComponent> field, std::vector<Ref<StoneComponent>> stones,
                        double* ended) {
    // Field and stones are taken by value, since the task goes on after the caller's expression is
    // over. The number behind ended must live until the task is done.
    co_await field->ShowDestroyStones(std::move(stones), 0.3f, 0.3f);
    *ended = Time::Game();
  }
  // Turns a cell into a point on the screen, which is what the finger needs. Fractions give points
  // between cells.
  static Vector2 PointOf(float column, float row) {
    return Camera::Main()->ToScreen({88 * column, 88 * row, 0});
  }
  // Counts from the start of the test, so each check expects the sum so far.
  int Warnings() const {
    return static_cast<int>(
        std::ranges::count_if(test.log, [](const auto& entry) { return entry.kind == Log::Kind::WARNING; }));
  }

  // The order must match the values of StonesTypes, as CellsOf and Rows use the index as the type.
  static constexpr std::string_view LETTERS = ".rygsct";

  TestEngine test;
  Finger finger{test};
  Ref<UserSettings> settings = Make<TutorialUserSettings>();
  Ref<GameFieldComponent> field;
};

TEST_F(Field, LetsStonesFallFromAbove) {
  GameFieldGamesData data;
  data.XSize = data.YSize = 2;
  field->InitField(data, settings, SWAP_SECONDS);
  field->ShowAddStones(CellsOf({"rg", "sc"}), 0.4f);
  // Each stone starts 600 above its cell: 88 + 600 = 688 for the upper row.
  EXPECT_EQ(PlaceOf(At(0, 1)), (Vector2{0, 688}));
  EXPECT_EQ(PlaceOf(At(1, 0)), (Vector2{88, 600}));
  // One after the other.
  test.Advance(0.4);
  // The stone that was added first has landed, while the last one is still on its way.
  EXPECT_EQ(PlaceOf(At(0, 1)), (Vector2{0, 88}));
  EXPECT_GT(PlaceOf(At(1, 0)).y, 0);
  test.Advance(0.2);
  EXPECT_TRUE(IsAtRest());
  EXPECT_THAT(Rows(), ElementsAre("rg", "sc"));
}

// One layout, the cells destroyed in it, the layout that must follow and the time until the call
// is over.
struct Fall {
  std::vector<std::string> before;
  std::vector<std::pair<int, int>> destroyed;
  std::vector<std::string> after;
  double seconds;
};

TEST_F(Field, ClosesEachColumnAboveDestroyedStones) {
  const Fall falls[] = {
      // The stone of row 3 starts after 0.075 + 3 * 0.05 seconds and takes 0.3.
      {{"r", "g", "s", "c"}, {{0, 0}}, {".", "r", "g", "s"}, 0.525},
      // Holes at several heights: each stone passes all below it, in the same order.
      {{"r", "g", "s", "c", "t"}, {{0, 0}, {0, 2}}, {".", ".", "r", "g", "c"}, 0.575},
      // Nothing lies above; it still ends later than the call.
      {{"rg", "sc"}, {{1, 1}}, {"r.", "sc"}, 0},
      // The last column that falls counts: its stone of row 1 starts earlier than that of row 3 on the left.
      {{"r.", "g.", "sy", "ct"}, {{0, 0}, {1, 0}}, {"..", "r.", "g.", "sy"}, 0.425},
  };
  for (const Fall& fall : falls) {
    Fill(fall.before);
    std::vector<Ref<StoneComponent>> stones;
    for (const auto& [column, row] : fall.destroyed) {
      stones.push_back(At(column, row));
    }
    int told = 0;
    // It must be told once for each call, however many stones are destroyed.
    field->OnStoneDestroyed += [&] { ++told; };
    double ended = -1;
    const double begun = Time::Game();
    Routine::Start(Destroy(field, stones, &ended));
    // Even when nothing has to fall, the task may not finish inside Start.
    EXPECT_EQ(ended, -1) << "a fight would go on while the call is still running";
    // The cells already have their new stones, although those are still seen higher up.
    EXPECT_THAT(Rows(), testing::ElementsAreArray(fall.after));
    EXPECT_EQ(told, 1);
    test.Advance(1.5);
    // In the second fall the top stone counts: 0.075 + 4 * 0.05 + 0.3 = 0.575. In the last one it
    // is row 1 of the right column: 0.075 + 0.05 + 0.3 = 0.425. The left column still falls then,
    // so rest is checked after a longer time.
    EXPECT_NEAR(ended - begun, fall.seconds, 0.02);
    EXPECT_TRUE(IsAtRest());
    // The listener refers to this round's counter, which is gone in the next round.
    field->OnStoneDestroyed.Clear();
  }
}

TEST_F(Field, ReusesDestroyedStonesWithoutTheirPast) {
  Fill({"rgs"});
  const std::vector<Ref<StoneComponent>> stones{At(0, 0), At(1, 0), At(2, 0)};
  double ended = -1;
  // The first stone is given twice. If it were put back twice, two cells could get the same stone
  // later.
  Routine::Start(Destroy(field, {stones[0], stones[1], stones[2], stones[0]}, &ended));
  test.Advance(0.45);
  field->ShowAddStones(CellsOf({"yyy"}), 0.4f);
  test.Advance(1.5);
  // The same three objects are used again, each in one cell, in whatever order.
  EXPECT_THAT(stones, testing::UnorderedElementsAre(At(0, 0), At(1, 0), At(2, 0)));
  for (const auto& stone : stones) {
    // Nothing of the destruction may stay: the stone is fully opaque again and shows the picture
    // of its new type.
    EXPECT_EQ(stone->GetBelow<SpriteRenderer>()->GetColor().a, 1);
    EXPECT_EQ(stone->GetBelow<SpriteRenderer>()->GetSprite(), Pictures::Get().Find("duel/stone-yellow"));
  }
  EXPECT_TRUE(IsAtRest());
}

TEST_F(Field, LeavesOutWhatFitsNoCellWithOneWarning) {
  Fill({"rg", "sc"});
  // Three cells lie outside: one too far right, one below and one far above. The fourth is good
  // and replaces the 'g' at the top right.
  GameFieldComponent::Cells cells;
  *cells.Add() = CellOf(2, 0, RED);
  *cells.Add() = CellOf(0, -1, RED);
  *cells.Add() = CellOf(0, 2000000000, RED);
  *cells.Add() = CellOf(1, 1, SKULL);
  field->ShowAddStones(cells, 0.4f);
  // One warning covers all three bad cells, and the good one is still placed.
  EXPECT_EQ(Warnings(), 1);
  EXPECT_THAT(Rows(), ElementsAre("rs", "sc"));
  // A swap with a cell outside the field is warned of too, while an empty list of stones is not.
  field->ShowSwapStones(0, 0, 0, 2, SWAP_SECONDS);
  EXPECT_EQ(Warnings(), 2);
  field->ShowAddStones({}, 0.4f);
  EXPECT_EQ(Warnings(), 2);
  EXPECT_FALSE(At(-1, 0));
  EXPECT_FALSE(At(0, 2));
  // The stone that lay there before isn't seen any more.
  EXPECT_EQ(field->GetObject().AllBelow<StoneComponent>().size(), 4);
}

TEST_F(Field, DrawsItsStonesIntoTheMiddleAndOutAgain) {
  Fill({"rg", "sc"});
  field->ShowClearFieldToCenter(0.4f);
  // The cells are empty at once; the stones themselves are gone only when their way to the middle
  // is over.
  EXPECT_THAT(Rows(), ElementsAre("..", ".."));
  test.Advance(0.5);
  EXPECT_THAT(field->GetObject().AllBelow<StoneComponent>(), IsEmpty());
  field->ShowAddStonesFromCenter(CellsOf({"yt", "tc"}), 0.4f);
  // The middle is a fixed point and doesn't depend on the size: the cells of a field of two by two
  // have theirs at (44, 44).
  EXPECT_EQ(PlaceOf(At(0, 0)), (Vector2{220, 220}));
  test.Advance(0.5);
  EXPECT_TRUE(IsAtRest());
  // However it turned on its way, the stone must end upright.
  EXPECT_EQ(At(0, 0)->GetObject().LocalRotation(), 0);
  EXPECT_THAT(Rows(), ElementsAre("yt", "tc"));
}

TEST_F(Field, LetsHintsPointAtASwap) {
  Fill({"rgy", "yrg", "rgy"});
  const auto hint = field->Get<GuideTurnHint>();
  const auto isPointedAt = [&] {
    test.StepFrame();
    return !GuideTargets::Get().All().empty();
  };
  // Coordinates that the text leaves out are zero, so "dst { y: 1 }" is column 0 of row 1.
  const auto show = [&](const std::string& text) {
    protocol::combat::ProtoShowHintEvt message;
    practice::ReadText(text, "the hint", message);
    hint->Show(message);
  };
  EXPECT_FALSE(isPointedAt());
  // Source and destination are fine here, yet changed points outside the field are enough to show
  // nothing.
  show("src { x: 1 y: 1 } dst { y: 1 } changed_points { y: -1 } changed_points { x: 1000000 }");
  EXPECT_FALSE(isPointedAt()) << "it lies outside";
  show(
      "src { x: 1 y: 1 } dst { y: 1 } changed_points { y: 0 } changed_points { y: 1 } changed_points { y: 2 "
      "}");
  EXPECT_TRUE(isPointedAt());
  EXPECT_EQ(hint->GetState(), "swipe_left");
  // The hint covers columns 0 to 1 and rows 0 to 2. Each cell reaches 44 to every side of its
  // middle, which gives 2 * 88 = 176 by 3 * 88 = 264.
  EXPECT_EQ(hint->Bounds(), Rect(-44, -44, 176, 264));
  // A corner is none of its cells.
  EXPECT_EQ(hint->GetShape()->Texture().Pixel(10, 100).a, 1);
  // This pixel belongs to column 1 of row 0, which is neither an end of the swap nor a changed
  // point.
  EXPECT_EQ(hint->GetShape()->Texture().Pixel(100, 10).a, 0);
  // The swap event takes the hint away.
  field->SwapEvent(At(1, 1), At(0, 1));
  EXPECT_FALSE(isPointedAt());
}

TEST_F(Field, SendsThePowerOfItsStonesToWhomItHitsOrHelps) {
  const auto scene = Templates::Get()
                         .Parse(R"(
      <Canvas>
        <Stack name="me" at="left" size="10"/><Stack name="rival" at="right" size="10"/>
        <PetViewV2 name="pet" layout="stack" at="top right" size="10">
          <GameRawImage field="_image"/>
          <ProgressBarWithText field="_healBar"><FillBar field="_bar"/><Text field="_text"/></ProgressBarWithText>
        </PetViewV2>
        <StoneDestroyVFX myTarget="#me" enemyTarget="#rival" enemyPet="#pet"/>
      </Canvas>)")
                         ->Copy(&World::Get().MainScene());
  const auto power = scene->GetBelow<StoneDestroyVFX>();
  Fill({"rsy", "srg"});
  // Two reds and two skulls, so the kind that decides the target isn't simply the more frequent
  // one.
  const std::vector<Ref<StoneComponent>> all{At(0, 1), At(1, 1), At(0, 0), At(1, 0)};
  const std::vector<Ref<StoneComponent>> reds{At(0, 1), At(1, 0)};
  // Plays the effect to its end and gives back the last place where its figure was seen.
  const auto arrivalOf = [&](const auto& stones, bool isMyTurn) {
    const auto effect = power->TryGetVFX(stones, isMyTurn);
    bool isOver = false;
    effect->OnCompleteEvent += [&](ICombatAnimationContent&) { isOver = true; };
    effect->Show();
    effect->Play(isMyTurn);
    Vector2 arrival;
    // The limit of 120 frames lets an effect that never completes fail the test instead of hanging
    // it.
    for (int i = 0; i < 120 && !isOver; ++i) {
      test.StepFrame();
      if (const auto seen = As<StoneDestroyElement>(effect)->template GetBelow<FigureGraphic>()) {
        arrival = seen->GetObject().Position();
      }
    }
    EXPECT_TRUE(isOver);
    // The listener refers to a local variable, so it must go before this call returns.
    effect->OnCompleteEvent.Clear();
    return arrival;
  };
  const auto placeOf = [&](const char* name) { return scene->Find(name)->GetRect().WorldRect().Center(); };
  // Reds help the one whose turn it is, so they fly to his own side.
  EXPECT_EQ(arrivalOf(reds, true), placeOf("me"));
  EXPECT_EQ(arrivalOf(reds, false), placeOf("rival"));
  // Skulls count before reds and hit the other one, his pet first.
  EXPECT_EQ(arrivalOf(all, true), placeOf("pet"));
  // Without an active pet the same skulls hit the rival himself.
  scene->Find("pet")->SetActive(false);
  EXPECT_EQ(arrivalOf(all, true), placeOf("rival"));
  // In the rival's turn skulls come to me, where no pet is set.
  EXPECT_EQ(arrivalOf(all, false), placeOf("me"));
  EXPECT_FALSE(power->TryGetVFX({}, true));
}

TEST_F(Field, LetsTheFightsOwnStoneFlyAsItLooks) {
  const auto scene =
      Templates::Get()
          .Parse(R"(<Canvas><Stack name="me" size="10"/><StoneDestroyVFX myTarget="#me"/></Canvas>)")
          ->Copy(&World::Get().MainScene());
  const auto power = scene->GetBelow<StoneDestroyVFX>();
  // The 't' in the first cell is the fight's own stone, the one that the theme can dress.
  Fill({"tr"});
  const auto flying = [&] {
    const auto effect = As<StoneDestroyElement>(power->TryGetVFX({At(0, 0)}, true));
    std::vector<std::string> names;
    for (const auto& image : effect->GetObject().AllBelow<Image>(true)) {
      names.push_back(image->GetSprite() ? image->GetSprite()->Name() : "a box");
    }
    effect->Hide();
    return names;
  };
  EXPECT_THAT(flying(), ElementsAre("duel/halo", "duel/stone-theme"));
  auto& pictures = Pictures::Get();
  power->SetThemeSkin(pictures.Find("duel/stone-red"), pictures.Find("duel/stone-green"));
  // The first picture of the skin takes the place of the stone, the second that of the halo behind
  // it.
  EXPECT_THAT(flying(), ElementsAre("duel/stone-green", "duel/stone-red"));
}

/// Takes or refuses swaps as a fight does.
class FieldDrag : public Field {
 protected:
  FieldDrag() {
    Fill({"rgs", "scr", "tyg"});
    // The field must be open before a pull, or the press isn't taken up.
    field->SetIsInteractive(true);
    field->SwapEvent += [this](const Ref<StoneComponent>& from, const Ref<StoneComponent>& to) {
      // A swap is noted as column and row of both cells: "11-21" goes from the middle cell to its
      // right neighbour.
      const auto cell = [](const auto& stone) {
        return std::to_string(stone->Col()) + std::to_string(stone->Row());
      };
      swaps.push_back(cell(from) + "-" + cell(to));
      // A taken swap shuts the field and is shown by the listener. With a refused one the listener
      // does nothing, and the field itself must bring the stone back.
      if (isTaken) {
        field->SetIsInteractive(false);
        field->ShowSwapStones(from->Col(), from->Row(), to->Col(), to->Row(), SWAP_SECONDS);
      }
    };
  }
  /// From the middle of a cell, by so many units.
  void Pull(int column, int row, Vector2 way) {
    // Press and move get a frame each, so the field sees them one after the other. The finger
    // stays down, and the caller has to release it.
    const Vector2 from = PointOf(static_cast<float>(column), static_cast<float>(row));
    finger.Press(from);
    test.StepFrame();
    finger.MoveTo(from + way);
    test.StepFrame();
  }

  std::vector<std::string> swaps;
  bool isTaken = true;
};

struct Drag {
  int column, row;
  Vector2 way;
  /// Where the stone is seen, from its cell.
  Vector2 seen;
  // Empty if letting go there must not swap.
  std::string swap;
};

TEST_F(FieldDrag, FollowsTheFingerToTheNextCell) {
  isTaken = false;
  // Half a cell decides: 44 of 88 swaps, 43.9 doesn't. The stone follows only the longer
  // direction, so (-50, 20) is seen as (-50, 0), and the tie (50, 50) goes upwards. It stops at
  // the next cell, so 200 becomes 88, and at the left edge it doesn't move to the left at all.
  const Drag drags[] = {
      {1, 1, {44, 0}, {44, 0}, "11-21"},  {1, 1, {43.9f, 0}, {43.9f, 0}, ""},
      {1, 1, {200, 0}, {88, 0}, "11-21"}, {1, 1, {-50, 20}, {-50, 0}, "11-01"},
      {1, 1, {50, 50}, {0, 50}, "11-12"}, {1, 1, {10, -60}, {0, -60}, "11-10"},
      {0, 1, {-80, 0}, {0, 0}, ""},       {0, 0, {0, 20}, {0, 20}, ""},
  };
  for (const Drag& drag : drags) {
    SCOPED_TRACE(testing::PrintToString(drag.way.x) + ", " + testing::PrintToString(drag.way.y));
    const auto stone = At(drag.column, drag.row);
    Pull(drag.column, drag.row, drag.way);
    EXPECT_TRUE(field->IsPressed());
    EXPECT_TRUE(stone->Selected());
    // The offset is measured from the stone's idle place, so one check serves all cells.
    EXPECT_NEAR(PlaceOf(stone).x - stone->IdlePosition().x, drag.seen.x, 0.01f);
    EXPECT_NEAR(PlaceOf(stone).y - stone->IdlePosition().y, drag.seen.y, 0.01f);
    finger.Release();
    EXPECT_EQ(
        testing::PrintToString(swaps),
        testing::PrintToString(drag.swap.empty() ? std::vector<std::string>{} : std::vector{drag.swap}));
    swaps.clear();
    test.Advance(0.3);
    EXPECT_TRUE(IsAtRest()) << "nobody has taken the swap";
  }
}

TEST_F(FieldDrag, TakesAQuickFlick) {
  isTaken = false;
  // The finger goes to way, then so many frames pass, then it goes to end and is released at once.
  // The end decides: after {88, 0}, an end of {20, 0} is less than half a cell and swaps nothing.
  const struct {
    int frames;
    Vector2 way, end;
    std::string swap;
  } flicks[] = {
      {1, {88, 0}, {88, 0}, "11-21"},   // all of it in one frame
      {1, {0, 0}, {0, 88}, "11-12"},    // its last way just before it is let go
      {1, {88, 0}, {0, -88}, "11-10"},  // it has turned round since
      {1, {88, 0}, {20, 0}, ""},        // and back
      {0, {88, 0}, {88, 0}, ""},        // a touch
  };
  for (const auto& flick : flicks) {
    SCOPED_TRACE(testing::PrintToString(flick.end.x) + ", " + testing::PrintToString(flick.end.y));
    const Vector2 from = PointOf(1, 1);
    // Input is fed directly, without frames between the events, so that several of them fall into
    // one frame.
    Input::Get().Press(from);
    Input::Get().Move(from + flick.way);
    for (int i = 0; i < flick.frames; ++i) {
      test.StepFrame();
    }
    Input::Get().Move(from + flick.end);
    Input::Get().Release();
    // Taking the list out also empties it for the next flick.
    EXPECT_EQ(
        testing::PrintToString(std::exchange(swaps, {})),
        testing::PrintToString(flick.swap.empty() ? std::vector<std::string>{} : std::vector{flick.swap}));
    test.Advance(0.3);
    EXPECT_TRUE(IsAtRest());
  }
}

TEST_F(FieldDrag, TakesAFlickThatEndsWithTheNextFramesEvents) {
  const Vector2 from = PointOf(1, 1);
  // The first frame brings the press, the second brings move and release together.
  std::vector<std::function<void()>> events{[&] { Input::Get().Press(from); },
                                            [&] {
                                              Input::Get().Move(from + Vector2{88, 0});
                                              Input::Get().Release();
                                            }};
  // The events come during the input phase of a frame and not between frames. The listener keeps
  // its own index and does nothing once both are played.
  test.engine.On(Phase::INPUT, [&, next = size_t{0}]() mutable {
    if (next < events.size()) {
      events[next++]();
    }
  });
  test.StepFrame();
  test.StepFrame();
  EXPECT_THAT(swaps, ElementsAre("11-21"));
}

TEST_F(FieldDrag, SwapsAndTakesARefusedSwapBack) {
  // 60 is more than half a cell, so the release swaps the 'c' in the middle with the 'r' on its
  // right.
  Pull(1, 1, {60, 0});
  finger.Release();
  test.Advance(0.3);
  EXPECT_THAT(Rows(), ElementsAre("rgs", "src", "tyg"));
  EXPECT_TRUE(IsAtRest());
  // A refusal is shown as the same swap the other way round, from (2, 1) back to (1, 1).
  field->ShowSwapStones(2, 1, 1, 1, SWAP_SECONDS);
  test.Advance(0.3);
  EXPECT_THAT(Rows(), ElementsAre("rgs", "scr", "tyg"));
  EXPECT_TRUE(IsAtRest());
}

TEST_F(FieldDrag, EndsWithoutASwapWhenTheFieldShuts) {
  // Both ways to shut the field must end a drag. The field is opened anew in each round, since the
  // one before has shut it.
  for (const bool isTurnOver : {false, true}) {
    field->SetIsInteractive(true);
    Pull(1, 1, {60, 0});
    isTurnOver ? field->StopHandlePlayerInput() : field->SetIsInteractive(false);
    // The press ends when the field shuts, not when the finger is lifted. The later release must
    // not swap, although 60 would have been enough.
    EXPECT_FALSE(field->IsPressed());
    test.Advance(0.3);
    EXPECT_TRUE(IsAtRest());
    finger.Release();
    EXPECT_THAT(swaps, IsEmpty());
  }
  field->SetIsInteractive(false);
  // A drag that starts on a shut field is never taken up.
  Pull(1, 1, {60, 0});
  EXPECT_FALSE(field->IsPressed());
  finger.Release();
  EXPECT_THAT(swaps, IsEmpty());
}

class FieldHint : public Field {
 protected:
  FieldHint() {
    // The scene below brings its own field, to which the hint is bound. The one of the base class
    // is removed, and the pointer is then set to the new one, so Fill and At work on it.
    field->GetObject().Destroy();
    scene = CopyOf(Templates::Get().Parse(R"(
        <Object>
          <Field name="field"/>
          <Object name="turn" with="TestTurn"/>
          <Canvas><GoalBar name="health" value="0.5"/></Canvas>
          <IdleHint _field="#field" turnPointer="#turn" playerHpBar="#health"/>
        </Object>)"),
                   &World::Get().MainScene());
    field = scene->GetBelow<GameFieldComponent>();
    hint = scene->GetBelow<IdleHint>();
  }
  // The hint's swap in the notation of the drags, or an empty text if there is none.
  std::string Swap() const {
    const HintInfo found = hint->FindHint();
    const auto cell = [](const auto& stone) {
      return std::to_string(stone->Col()) + std::to_string(stone->Row());
    };
    return found ? cell(found.Source) + "-" + cell(found.Destination) : "";
  }
  // Counts the glowing marks below the field; none means that no hint is shown.
  size_t Glows() const { return field->GetObject().AllBelow<StoneGlow>().size(); }

  Ref<SceneObject> scene;
  Ref<IdleHint> hint;
};

TEST_F(FieldHint, FindsTheSwapThatIsWantedMost) {
  // In the first field the 'r' at the right of the upper row moves down and completes three in row
  // 0. In the fifth, moving (2, 1) up would give five 'y', yet the three skulls in row 0 are
  // wanted more.
  const std::pair<std::vector<std::string>, const char*> fields[] = {
      {{"tcr", "rry"}, "21-20"},
      {{"rgy", "gry", "rty"}, "11-01"},
      {{"rtcr", "rgrt"}, ""},
      // Five beat three, and skulls all else.
      {{"yytyy", "rgycr", "rrgcc"}, "21-22"},
      {{"yytyy", "rgysc", "rssgc"}, "31-30"},
      // A gap that only a stone of the match itself could fill.
      {{"grrg", "ytgy"}, ""},
      {{"r.r", "tcg"}, ""},
  };
  for (const auto& [rows, swap] : fields) {
    Fill(rows);
    EXPECT_EQ(Swap(), swap) << testing::PrintToString(rows);
  }
}

TEST_F(FieldHint, WantsCrossesOnlyForTheWounded) {
  Fill({"gtc", "ccy"});
  // The bar stands at 0.5 in the template, so the three crosses of row 0 are worth a hint. With a
  // full bar the same field has none.
  EXPECT_EQ(Swap(), "21-20");
  scene->GetBelow<ProgressBar>()->SetValue(1);
  EXPECT_EQ(Swap(), "");
}

TEST_F(FieldHint, WaitsForAnIdlePlayer) {
  Fill({"tcr", "rry"});
  const auto turn = scene->GetBelow<TestTurn>();
  test.Advance(8);
  EXPECT_EQ(Glows(), 0) << "the field is shut";
  field->SetIsInteractive(true);
  // Four seconds pass before the tap and four after it. Eight without a break would have been
  // enough, but 5.5 since the last press are what brings the hint.
  test.Advance(4);
  finger.Tap(PointOf(0, 0));
  test.Advance(4);
  EXPECT_EQ(Glows(), 0) << "the wait begins anew with each press";
  test.Advance(1.5);
  // Three stones and the place of the one that moves.
  EXPECT_EQ(Glows(), 4);
  finger.Tap(PointOf(0, 0));
  // A press takes the hint away at once.
  EXPECT_EQ(Glows(), 0);
  // While the guide has a target, the hint is held back however long the player waits.
  GuideTargets::Get().HasTarget = [] { return true; };
  test.Advance(8);
  EXPECT_EQ(Glows(), 0) << "the guide points at something else";
  GuideTargets::Get().HasTarget = [] { return false; };
  // A tenth of a second is enough, because the wait itself was over long ago.
  test.Advance(0.1);
  EXPECT_EQ(Glows(), 4);
  finger.Tap(PointOf(0, 0));
  // The field is still open, so only the rival's turn keeps the hint away here.
  turn->state = OPPONENT_TURN;
  test.Advance(8);
  EXPECT_EQ(Glows(), 0);
  EXPECT_TRUE(IsAtRest());
}

}  // namespace

// Makes the class known by its name, which the template of FieldHint needs for its
// with="TestTurn".
COMPONENT(TestTurn);
