/*
 * Types into the input components as a player would and checks three things: the text left in the
 * field, the value kept and the events told. InputsTest opens an input from XML, taps its field to
 * give it focus and replaces the text through Type. Tests often clear their list of events midway,
 * so that it holds just the calls that follow.
 */
#include <gmock/gmock.h>

#include "engine/ui/TextField.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/inputs/PatternTextInput.h"
#include "ui/inputs/ValueInputs.h"

namespace {

using testing::ElementsAre;

// Records what the input last told its price line. isOk starts as false, so a true seen before
// anything is typed must have come from the input.
class PriceLineStub final : public Component, public IPriceLine {
 public:
  void SetIconAssetId(const std::string& assetId) override { icon = assetId; }
  void SetIsOk(bool value) override { isOk = value; }

  std::string icon;
  bool isOk = false;
};

struct InputsTest : CanvasFixture {
  template <class T>
  void Open(std::string_view xml) {
    input = Show("<Row at='top left' width='400'>" + std::string(xml) + "</Row>");
    field = input->GetBelow<TextField>();
    finger.Tap(*field);
  }
  /// In place of what stands there.
  std::string Type(std::string_view text) {
    field->SelectAll();
    // Typing nothing wouldn't replace the selection, so empty text is played as a backspace on it.
    if (text.empty()) {
      finger.PressKey(Key::BACKSPACE);
    } else {
      finger.Type(text);
    }
    return field->GetText();
  }

  Ref<SceneObject> input;
  Ref<TextField> field;
};

TEST_F(InputsTest, NumbersLeaveNothingElseInTheField) {
  Open<NumbersInput>("<NumbersInput/>");
  const auto numbers = input->GetBelow<NumbersInput>();
  std::vector<int> told;
  numbers->InputChangedEvent += Callback<void(int)>([&](int value) { told.push_back(value); });
  EXPECT_EQ(Type("42"), "42");
  EXPECT_EQ(Type("007"), "7");
  EXPECT_EQ(Type(" 42 "), "42");
  EXPECT_EQ(Type(" "), "");
  // Zero is shown as an empty field, the same as no number at all.
  EXPECT_EQ(Type("0"), "");
  EXPECT_EQ(Type("5"), "5");
  // Too large for an int, so the field is emptied and the value goes to 0 instead of wrapping
  // round.
  EXPECT_EQ(Type("99999999999"), "");
  EXPECT_EQ(told.back(), 0);
  EXPECT_EQ(numbers->CurrentValue(), 0);
}

TEST_F(InputsTest, AmountsAreCappedAndCheckedAgainstTheirBounds) {
  Open<ClampedNumberInput>(
      "<ClampedNumberInput><PriceLineStub field='_validationRenderer'/></ClampedNumberInput>");
  const auto amount = input->GetBelow<ClampedNumberInput>();
  const auto line = input->GetBelow<PriceLineStub>();
  std::vector<int64_t> told;
  amount->InputChangedEvent += Callback<void(int64_t)>([&](int64_t value) { told.push_back(value); });
  EXPECT_TRUE(line->isOk);

  amount->SetMaxValue(500);
  EXPECT_EQ(Type("900"), "500");
  EXPECT_EQ(Type(""), "0");
  EXPECT_EQ(Type("73"), "73");
  EXPECT_EQ(Type("x"), "73") << "what is no number changes nothing";
  Type("");
  finger.Type("2");
  finger.Type("5");
  EXPECT_EQ(field->GetText(), "25") << "the 0 of an emptied field doesn't make ten times as much of it";

  amount->UpdateLowerBound(10);
  amount->UpdateUpperBound(100);
  // Typed text is cut at the upper bound only. A value below the lower one stays and is marked as
  // not ok, since 5 may be the start of 50. SetValue does raise it, to 10.
  EXPECT_EQ(Type("5"), "5");
  EXPECT_FALSE(line->isOk);
  told.clear();
  amount->SetValue(5);
  EXPECT_EQ(field->GetText(), "10");
  EXPECT_TRUE(line->isOk);
  amount->UpdateLowerBound(200);
  EXPECT_FALSE(line->isOk);
  // The bounds are now 200 and 100, and 0 is raised to 200.
  amount->SetValue(0);
  EXPECT_THAT(told, ElementsAre(10, 200)) << "of crossed bounds the lower one holds";
}

TEST_F(InputsTest, SearchCountsFromThreeLettersOn) {
  Open<SearchInput>("<SearchInput/>");
  const auto search = input->GetBelow<SearchInput>();
  std::vector<std::string> told;
  search->InputChangedEvent +=
      Callback<void(const std::string&)>([&](const std::string& text) { told.push_back(text); });
  finger.Type("a");
  finger.Type("b");
  finger.Type("c");
  EXPECT_EQ(search->FilterValue(), "abc");
  // Falling from three letters to two empties the filter and is told once, with the raw text.
  // Going on to one letter tells nothing.
  finger.PressKey(Key::BACKSPACE);
  EXPECT_EQ(search->FilterValue(), "");
  EXPECT_EQ(search->RawValue(), "ab");
  finger.PressKey(Key::BACKSPACE);
  EXPECT_THAT(told, ElementsAre("abc", "ab"));

  // Three letters in six bytes; the two letters typed next take four bytes.
  Type("дом");
  EXPECT_EQ(search->FilterValue(), "дом") << "letters count, not bytes";
  Type("да");
  told.clear();
  search->ResetValue();
  EXPECT_EQ(field->GetText(), "");
  EXPECT_THAT(told, ElementsAre());
}

TEST_F(InputsTest, APatternLetsNothingElseIntoTheField) {
  Open<PatternTextInput>("<TextField with='PatternTextInput'><Text field='_text'/></TextField>");
  const auto nick = input->GetBelow<PatternTextInput>();
  std::vector<bool> told;
  nick->OnStatusChanged += Callback<void(bool)>([&](bool status) { told.push_back(status); });
  EXPECT_EQ(Type("42!"), "42!") << "there is no pattern yet";
  nick->SetPattern("^[\\p{L} ]{1,6}$");
  EXPECT_EQ(Type("Mer!lin"), "Merlin");
  // Told on a change of status: good without a pattern, bad once the pattern meets 42!, good again
  // with Merlin.
  EXPECT_EQ(told, (std::vector{true, false, true}));
  EXPECT_EQ(Type("Мерлин!"), "Мерлин");
  finger.Type("s");
  EXPECT_EQ(field->GetText(), "Мерлин");
  // A seventh letter is refused and the text stays as it was, but the status speaks of the refused
  // attempt.
  EXPECT_FALSE(nick->Status());

  // What code sets is checked, and stays.
  field->SetText("Kim");
  EXPECT_TRUE(nick->Status());
  field->SetText("K1m");
  EXPECT_FALSE(nick->Status());
  // Not a valid expression, so it can't check anything and every text passes.
  nick->SetPattern("([");
  EXPECT_EQ(Type("42!"), "42!") << "whoever can't be checked may go on";
}

TEST_F(InputsTest, ATextFieldIsFoundInATabThatWasNeverOpen) {
  const auto tab = Show(
      "<Row at='top left' active='false'><TextField with='PatternTextInput'>"
      "<Text field='_text'/></TextField></Row>");
  // The row starts inactive, so Input() has to find its field without the tab ever having been
  // shown.
  EXPECT_EQ(&tab->GetBelow<PatternTextInput>(true)->Input(), tab->GetBelow<TextField>(true).Get());
}

}  // namespace

COMPONENT(PriceLineStub);
