/*
 * Plays the game by lines of text from a socket and answers each with one line. `Read` gathers
 * bytes in `_input` in every frame, while the routine `Obey` takes one line at a time, lets `Do`
 * carry it out over as many frames as it needs, and sends "ok" or the text of the exception.
 * Commands that aim at something go through `Reach`, which waits until the target holds still.
 * Apart from the commands, `LookForForeignTexts` searches the screen for untranslated texts and
 * logs them.
 */
#include "client/Hand.h"

#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <cerrno>
#include <stdexcept>
#include <utility>

#include "client/Swaps.h"
#include "combat/field/GameFieldComponent.h"
#include "combat/field/GuideTurnHint.h"
#include "combat/field/IdleHint.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Surface.h"
#include "engine/Engine.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/SystemClock.h"
#include "engine/text/ParseNumber.h"
#include "engine/Time.h"
#include "engine/ui/Input.h"
#include "engine/ui/Selection.h"
#include "engine/ui/TextField.h"
#include "framework/locale/GameLocalization.h"

namespace {

/// How long something may take to come, or to go.
constexpr double WAIT_SECONDS = 10;
/// The rival's turn may come first.
constexpr double TURN_SECONDS = 60;
/// A long press, until whatever it brings is there. It begins in the game's time, which slow frames hold
/// back, and goes on in real time.
constexpr double HOLD_SECONDS = 0.7;
constexpr int HOLD_FRAMES = 3;
// Each frame moves the finger by a twelfth of the way.
constexpr int DRAG_FRAMES = 12;
/// What belongs at a place may still be on its way there.
constexpr double POINT_SECONDS = 0.5;
/// Nobody aims at what he hasn't seen: what has just come may still be laid out anew, and leave the finger.
constexpr int AIM_FRAMES = 3;
constexpr double AWAY_SECONDS = 0.5;
/// Between two looks for texts that nobody has translated.
constexpr int KEY_FRAMES = 10;

/// Runs out once so many seconds have passed. A machine that is too busy to draw gets more of them.
class Patience {
 public:
  explicit Patience(double seconds) : _seconds(seconds) {}
  bool IsOver() const {
    const double passed = static_cast<double>(SystemClock().SteadyMicros() - _begin) / 1e6;
    // With 10 seconds, it is over after 10 if more than 600 frames have passed by then. At 30
    // frames a second that takes 20 seconds, and after 60 seconds it is over however few there
    // were.
    return passed > _seconds && (Time::Frame() - _frame > _seconds * 60 || passed > 6 * _seconds);
  }

 private:
  double _seconds;
  int64_t _begin = SystemClock().SteadyMicros();
  int32_t _frame = Time::Frame();
};

// Takes the number off the front, so the order of the calls is the order of words in a command. A
// number in quotes counts as text and is refused.
double TakeNumber(std::vector<ScreenTarget::Word>& words, double usual) {
  if (words.empty()) {
    return usual;
  }
  const auto number = ParseNumber<double>(words[0].text);
  if (!number || words[0].isQuoted) {
    throw std::invalid_argument("\"" + words[0].text + "\" is no number");
  }
  words.erase(words.begin());
  return *number;
}

// Called before a command acts, so a line with too many words does nothing but fail.
void CheckEnd(const std::vector<ScreenTarget::Word>& words) {
  if (!words.empty()) {
    throw std::invalid_argument("\"" + words[0].text + "\" is too much");
  }
}

std::string TakeText(std::vector<ScreenTarget::Word>& words) {
  if (words.size() != 1) {
    throw std::invalid_argument("one text or name is wanted behind it");
  }
  return words[0].text;
}

/// What the player is or would be shown; any other where there is no hint. None while he can't swap.
std::pair<Ref<StoneComponent>, Ref<StoneComponent>> ChooseSwap(const Ref<GameFieldComponent>& field) {
  if (!field || !field->IsInteractive()) {
    return {};
  }
  // The guide's move comes before the idle hint, and any other move comes last. If no stone is at
  // the guide's source, `Swap` goes on waiting.
  if (const auto shown = field->Get<GuideTurnHint>(); shown && shown->IsShown()) {
    const auto at = [&](FieldCell cell) { return field->TryGetStoneComponentByCoords(cell.col, cell.row); };
    return {at(shown->Source()), at(shown->Destination())};
  }
  const auto hint = World::Get().Root().GetBelow<IdleHint>();
  if (const auto move = hint ? hint->FindHint() : HintInfo()) {
    return {move.Source, move.Destination};
  }
  return FindSwap(*field);
}

bool IsSameName(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, [](char x, char y) { return std::toupper(x) == std::toupper(y); });
}

}  // namespace

// `Read` runs apart from `Obey`, so a closed connection ends the game even while a command is
// still waiting.
void Hand::OnMade() {
  _engine.On(Phase::INPUT, {this, &Hand::Read});
  _engine.On(Phase::LATE_UPDATE, {this, &Hand::LookForForeignTexts});
  Routine::Start(Obey());
}

Task<> Hand::Obey() {
  std::string line;
  while (true) {
    while (!TakeLine(line)) {
      co_await NextFrame();
    }
    std::string answer = "ok";
    try {
      co_await Do(line);
    } catch (const std::exception& fault) {
      answer = fault.what();
    }
    // A line break inside the message would look like the end of the answer.
    std::ranges::replace(answer, '\n', ' ');
    answer += '\n';
    // Without `MSG_NOSIGNAL`, writing to a closed connection would raise SIGPIPE, which ends the
    // process by default.
    send(_socket, answer.data(), answer.size(), MSG_NOSIGNAL);
  }
}

void Hand::Read() {
  // Called for what it forgets: a field whose text has changed is dropped now, even if the same
  // text comes back later.
  TypedInto();
  if (std::exchange(_isTapping, false)) {
    Input::Get().Release();
  }
  std::array<char, 1024> bytes;
  // `MSG_DONTWAIT` keeps the frame from stalling. With nothing to read, the result is -1 and
  // EAGAIN, and the next frame tries again; 0 means that the other side has closed the connection.
  const ssize_t size = recv(_socket, bytes.data(), bytes.size(), MSG_DONTWAIT);
  if (size > 0) {
    _input.append(bytes.data(), static_cast<size_t>(size));
  } else if (size == 0 || (errno != EAGAIN && errno != EINTR)) {
    // Nobody is there any more who could end the game.
    _engine.Quit();
  }
}

// From "home\nswap\nre" it takes "home" and then "swap"; "re" stays until the rest of its line has
// come.
bool Hand::TakeLine(std::string& line) {
  const size_t end = _input.find('\n');
  if (end == std::string::npos) {
    return false;
  }
  line = _input.substr(0, end);
  _input.erase(0, end + 1);
  return true;
}

Task<> Hand::Do(std::string line) {
  Words words = ScreenTarget::Split(line);
  // An empty line gives an empty name, which ends in the last branch as an unknown command.
  const std::string name = words.empty() ? "" : words[0].text;
  words.erase(words.begin(), words.begin() + (words.empty() ? 0 : 1));
  if (name == "wait" || name == "gone") {
    co_await Wait(words, name == "wait");
  } else if (name == "rest") {
    const double seconds = TakeNumber(words, 1);
    CheckEnd(words);
    co_await Seconds(seconds);
  } else if (name == "press") {
    co_await Press(words, 0);
  } else if (name == "hold") {
    co_await Press(words, HOLD_SECONDS);
  } else if (name == "twice") {
    co_await PressTwice(words);
  } else if (name == "drag") {
    co_await Drag(words);
  } else if (name == "swap") {
    co_await Swap();
  } else if (name == "monkey") {
    co_await Fiddle(words);
  } else if (name == "home") {
    CheckEnd(words);
    co_await _monkey->GoHome();
  } else if (name == "type") {
    Type(TakeText(words));
  } else if (name == "key") {
    co_await PressKey(words);
  } else if (name == "link") {
    Device::Get().LinkOpenedEvent(TakeText(words));
  } else if (name == "away") {
    CheckEnd(words);
    co_await LookAway();
  } else if (name == "picture") {
    co_await TakePicture(words);
  } else if (name == "foreign") {
    // The words of several `foreign` lines add up. A line without words still starts the check for
    // this language.
    _language = GameLocalization::CurrentLanguage();
    for (const auto& word : words) {
      _foreign.insert(word.text);
    }
  } else if (name == "quit") {
    _engine.Quit();
    // There is no next frame in which to answer.
    co_return;
  } else {
    throw std::invalid_argument("nobody knows what \"" + name + "\" means");
  }
  // The game gets one more frame to react before "ok" is sent and the next line is taken.
  co_await Frames(1);
}

// A target that is already as wanted ends the wait at once, so `gone` succeeds for something that
// never came.
Task<> Hand::Wait(Words words, bool isSeen) {
  const ScreenTarget target = ScreenTarget::Take(words);
  const Patience patience(TakeNumber(words, WAIT_SECONDS));
  CheckEnd(words);
  while (target.IsSeen(TypedInto()) != isSeen) {
    if (patience.IsOver()) {
      throw std::runtime_error(isSeen ? "it has not come" : "it is still there");
    }
    co_await NextFrame();
  }
}

void Hand::Type(const std::string& text) {
  Input::Get().Type(text);
  const auto selected = Selection::Get().Current();
  if (const auto field = selected ? selected->Get<TextField>() : Ref<TextField>()) {
    // The text is read after typing, so it includes what stood in the field before. Typing "ab"
    // and then "cd" leaves "abcd", and `TypedInto` drops the older entry with "ab".
    _typed.push_back({Weak<TextField>(field), field->GetText()});
  }
}

std::vector<Ref<SceneObject>> Hand::TypedInto() {
  std::erase_if(_typed, [](const Typed& typed) {
    const Ref<TextField> field = typed.field;
    return !field || !field->IsAlive() || field->GetText() != typed.text;
  });
  std::vector<Ref<SceneObject>> fields;
  for (const Typed& typed : _typed) {
    // The field can't be null here, as dead ones have just been erased.
    fields.emplace_back(&Ref<TextField>(typed.field)->GetObject());
  }
  return fields;
}

Task<> Hand::Press(Words words, double seconds) {
  ScreenTarget target = ScreenTarget::Take(words);
  CheckEnd(words);
  const Vector2 point = co_await Reach(target);
  Input::Get().Press(point);
  // A hold lifts the finger itself. `_isTapping` stays false, or `Read` would lift it in the next
  // frame.
  if (seconds > 0) {
    co_await Seconds(seconds);
    co_await RealSeconds(seconds);
    co_await Frames(HOLD_FRAMES);
    Input::Get().Release();
  } else {
    _isTapping = true;
    // By then `Read` has run and lifted the finger.
    co_await Frames(2);
  }
}

Task<> Hand::PressTwice(Words words) {
  const double pause = TakeNumber(words, 0);
  ScreenTarget target = ScreenTarget::Take(words);
  CheckEnd(words);
  const Vector2 point = co_await Reach(target);
  // Both presses go to the same point, which isn't looked for again. The pause lies between them,
  // and the second is followed by none.
  for (const double seconds : {pause, 0.0}) {
    Input::Get().Press(point);
    _isTapping = true;
    co_await RealSeconds(seconds);
  }
}

Task<> Hand::Drag(Words words) {
  ScreenTarget source = ScreenTarget::Take(words);
  ScreenTarget target = ScreenTarget::Take(words);
  CheckEnd(words);
  // Both ends are found before the finger goes down, so a missing one leaves nothing pressed.
  const Vector2 from = co_await Reach(source, true);
  const Vector2 to = co_await Reach(target, true);
  co_await Drag(from, to);
}

Task<> Hand::Fiddle(Words words) {
  const int presses = static_cast<int>(TakeNumber(words, 100));
  // In `monkey 50 7 TARGET`, 7 is the seed. A second word that doesn't begin with a digit starts
  // the target, and a seed of 0 counts as none.
  const bool hasSeed = !words.empty() && std::isdigit(static_cast<unsigned char>(words[0].text[0]));
  const int seed = hasSeed ? static_cast<int>(TakeNumber(words, 0)) : 0;
  std::optional<ScreenTarget> window;
  if (!words.empty()) {
    // `Wait` works on a copy, so the target is still in `words` for the next line.
    co_await Wait(words, true);
    window = ScreenTarget::Take(words);
  }
  if (seed > 0) {
    _monkey = Make<Monkey>(seed);
  }
  co_await _monkey->Play(presses, window);
}

Task<> Hand::LookAway() {
  _engine.FocusChangedEvent(false);
  // Real time passes even if the game's own stands still without the focus.
  co_await RealSeconds(AWAY_SECONDS);
  _engine.FocusChangedEvent(true);
}

Task<> Hand::Swap() {
  const Patience patience(TURN_SECONDS);
  while (true) {
    // Looked up anew in each round, as the field may come or change during the wait.
    const auto field = World::Get().Root().GetBelow<GameFieldComponent>();
    if (const auto [source, destination] = ChooseSwap(field); source) {
      const auto place = [](const Ref<StoneComponent>& stone) {
        // Stones have places in the world, while the finger moves in points of the screen.
        return Vector2(Camera::Main()->ToScreen(stone->GetObject().Position()));
      };
      co_await Drag(place(source), place(destination));
      co_await Frames(2);
      // A field that shuts meanwhile takes nothing.
      if (!field->IsInteractive()) {
        co_return;
      }
    }
    if (patience.IsOver()) {
      throw std::runtime_error("it is not the player's turn in a fight");
    }
    co_await NextFrame();
  }
}

Task<> Hand::Drag(Vector2 from, Vector2 to) {
  Input::Get().Press(from);
  for (int i = 1; i <= DRAG_FRAMES; ++i) {
    co_await NextFrame();
    // From x = 0 to 120 it goes to 10, 20 and so on, and the last step is exactly 120. Without the
    // cast, the division would give 0 until then.
    Input::Get().Move(from + (to - from) * (static_cast<float>(i) / DRAG_FRAMES));
  }
  // A finger that rests before it is lifted throws nothing.
  co_await Frames(6);
  Input::Get().Release();
}

// Gives a point once two looks in a row, `AIM_FRAMES` apart, have found the same one. A target
// that moves becomes the new aim, and one that can't be reached clears it and is looked for again
// in the next frame.
Task<Vector2> Hand::Reach(ScreenTarget target, bool isDragged) {
  if (target.IsPoint()) {
    co_await Seconds(POINT_SECONDS);
  }
  const Patience patience(WAIT_SECONDS);
  std::optional<Vector2> aim;
  while (true) {
    const ScreenTarget::Spot spot = target.FindSpot(isDragged, aim);
    // Two empty points would be equal too, so there has to be one.
    if (spot.point && spot.point == aim) {
      co_return *aim;
    }
    if (patience.IsOver()) {
      throw std::runtime_error(spot.point ? "it doesn't hold still" : spot.obstacle);
    }
    aim = spot.point;
    co_await Frames(aim ? AIM_FRAMES : 1);
  }
}

Task<> Hand::PressKey(Words words) {
  const std::string name = TakeText(words);
  KeyPress press;
  // Only keys up to `OTHER` can be named; one added behind it wouldn't be found.
  for (int i = 0; i <= static_cast<int>(Key::OTHER); ++i) {
    if (IsSameName(EnumName(static_cast<Key>(i)), name)) {
      press.key = static_cast<Key>(i);
    }
  }
  if (press.key == Key::NONE) {
    throw std::invalid_argument("there is no key \"" + name + "\"");
  }
  Input::Get().PressKey(press);
  // The key stays down for a frame, so that the game can notice it.
  co_await Frames(1);
  Input::Get().ReleaseKey(press);
}

Task<> Hand::TakePicture(Words words) {
  const std::string file = TakeText(words);
  // Pictures that are on their way are worth a moment, and so is their last polish.
  const Patience patience(2);
  // At least one round is waited for. When patience runs out, the picture is taken as it is,
  // without an error.
  do {
    co_await Frames(2);
    // What has just come to light is known once it is painted.
    co_await EndOfFrame();
  } while ((Http::Get().UnderWayCount() > 0 || Surface::Get().WantsFrame()) && !patience.IsOver());
  if (!Surface::Get().Screenshot().SavePng(file)) {
    throw std::runtime_error("it can't be written");
  }
}

Task<> Hand::Frames(int count) {
  for (int i = 0; i < count; ++i) {
    co_await NextFrame();
  }
}

void Hand::LookForForeignTexts() {
  if (++_frame % KEY_FRAMES != 0) {
    return;
  }
  for (const std::string& key : ScreenTarget::FindKeys()) {
    // `insert` tells whether the key is new, so each is logged once, in whatever language the game
    // runs.
    if (_told.insert(key).second) {
      Log::Error("The screen shows a key in place of its text: " + key);
    }
  }
  if (_language == GameLocalization::CurrentLanguage()) {
    using enum ScreenTarget::Alphabet;
    // In Russian, Latin letters are the foreign ones; in any other language, Cyrillic ones are.
    // Words that `foreign` allowed are skipped and never enter `_told`.
    for (const std::string& word : ScreenTarget::FindWords(_language == "Russian" ? LATIN : CYRILLIC)) {
      if (!_foreign.contains(word) && _told.insert(word).second) {
        Log::Error("The screen shows a word that is not " + _language + ": " + word);
      }
    }
  }
}
