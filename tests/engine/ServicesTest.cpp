#include <GLES2/gl2.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <SDL.h>

#include <cmath>
#include <fstream>

#include "engine/GameWindow.h"
#include "engine/Rounding.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/KeyHandler.h"
#include "engine/ui/Selection.h"

/// Writes down the orders and the letters that reach it.
class KeyLog final : public Component, public IKeyHandler {
 public:
  void OnText(std::string_view text) override { heard += text; }
  void OnKey(const KeyPress& press) override {
    const std::pair<Key, const char*> names[] = {
        {Key::A, "[all]"}, {Key::C, "[copy]"}, {Key::V, "[paste]"}, {Key::X, "[cut]"}};
    for (const auto& [key, name] : names) {
      // Adds at most one name, as the keys differ. Without control nothing is added, so plain
      // letters are heard only through OnText().
      heard += press.isControl && press.key == key ? name : "";
    }
  }
  std::string heard;
};
COMPONENT(KeyLog);

namespace {

using testing::ElementsAre;

std::string ReadAll(const std::filesystem::path& path) {
  // A file that can't be opened reads as an empty text, as the stream then ends at once.
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

TEST(Preferences, SurviveARestartAndADamagedFile) {
  TestEngine test;
  const auto path = test.folder.path / "a" / "preferences";
  {
    Preferences preferences(path);
    preferences.SetText("name", "Ёж\"\n");
    preferences.SetInt("count", -3);
    preferences.SetInt("gone", 1);
    preferences.Delete("gone");
    preferences.Save();
    // Comes after Save() and is not saved again, so it must be lost when the block ends.
    preferences.SetInt("unsaved", 1);
  }
  EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms(0600));
  Preferences again(path);
  EXPECT_EQ(again.GetText("name"), "Ёж\"\n");
  EXPECT_EQ(again.GetInt("count"), -3);
  // A value of another kind doesn't count: "name" holds a text, so the fallback 7 is given.
  EXPECT_EQ(again.GetInt("name", 7), 7);
  EXPECT_FALSE(again.Has("gone") || again.Has("unsaved"));

  // A text cut off in the middle, as an interrupted write would leave it. The preferences then
  // start empty, and the unreadable content is kept beside them under another name.
  std::ofstream(path) << "{\"name\": \"Ёж";
  EXPECT_FALSE(Preferences(path).Has("name"));
  EXPECT_EQ(ReadAll(path.string() + ".damaged"), "{\"name\": \"Ёж");
}

TEST(Preferences, WhatCannotBeReadOrWrittenIsToldOnce) {
  TestEngine test;
  const auto path = test.folder.path / "preferences";
  std::filesystem::create_directory(path);
  Preferences unreadable(path);
  unreadable.SetInt("count", 1);
  unreadable.Save();
  // The folder that stood at this path could not be read, but it doesn't stop the later save:
  // fresh preferences find the 1. All of this costs one line in the log.
  EXPECT_EQ(Preferences(path).GetInt("count"), 1);
  EXPECT_EQ(test.log.size(), 1);

  // /dev/full is a device and not a folder, so nothing can be created below it. Both saves fail,
  // but only the first adds a line, and the value stays usable in memory.
  Preferences full("/dev/full/preferences");
  full.SetInt("count", 1);
  full.Save();
  full.Save();
  EXPECT_EQ(full.GetInt("count"), 1);
  EXPECT_EQ(test.log.size(), 2);
}

TEST(Preferences, AFullDiskMayHaveRoomInTheEnd) {
  TestEngine test;
  const auto folder = test.folder.path / "full";
  std::ofstream{folder};
  {
    Preferences preferences(folder / "preferences");
    preferences.SetInt("count", 1);
    preferences.Save();
    // The plain file in place of the folder made Save() fail. With it gone, the save that was
    // asked for is made up for by the end of the block, without another call.
    std::filesystem::remove(folder);
  }
  EXPECT_EQ(Preferences(folder / "preferences").GetInt("count"), 1);
}

TEST(Files, KeepToTheirFolder) {
  TestEngine test;
  Files& files = Files::Get();
  // No name, an absolute path, two ways of climbing out of the folder, and a path that leads back
  // to the folder itself.
  for (const char* name : {"", "/etc/passwd", "../outside", "a/../../outside", "a/.."}) {
    EXPECT_FALSE(files.Write(name, "x")) << name;
    EXPECT_FALSE(files.ReadNow(name)) << name;
    EXPECT_FALSE(files.Delete(name)) << name;
    EXPECT_FALSE(files.Move("a", name)) << name;
  }
  // The escape takes three octal digits, so the bytes are '1', zero and '2'. The length must be
  // given, or the text would end at the zero.
  EXPECT_TRUE(files.Write("b/c.bin", std::string_view("1\0002", 3)));
  EXPECT_TRUE(files.Write("a.txt", "old"));
  EXPECT_TRUE(files.AppendLine("a.txt", "er"));
  EXPECT_EQ(files.ReadNow("a.txt"), "older\n");
  EXPECT_EQ(files.Size("b/c.bin"), 3);
  EXPECT_THAT(files.List(), ElementsAre("a.txt", "b/c.bin"));
  EXPECT_THAT(files.List("b"), ElementsAre("b/c.bin"));
  EXPECT_TRUE(files.Move("b/c.bin", "a.txt"));
  // The move has replaced the older file: 3 bytes are left instead of the 6 of "older" and its
  // line end.
  EXPECT_EQ(files.Size("a.txt"), 3);
  EXPECT_TRUE(files.Delete("a.txt"));
  EXPECT_FALSE(files.Exists("a.txt"));
}

TEST(Files, AFullDiskIsToldOnce) {
  TestEngine test;
  Files full("/dev/full");
  EXPECT_FALSE(full.AppendLine("log.txt", "a"));
  EXPECT_FALSE(full.Write("log.txt", "a"));
  EXPECT_EQ(test.log.size(), 1);
}

std::string read;

TEST(Files, WhatAWorkerReadsComesLater) {
  TestEngine test;
  Files::Get().Write("a", "text");
  read.clear();
  // The lambda object is gone after this statement while its coroutine still waits, so it captures
  // nothing and writes to a global.
  Routine::Start([]() -> Task<> {
    const auto missing = co_await Files::Get().Read("b");
    const auto there = co_await Files::Get().Read("a");
    read = missing.value_or("none") + there.value_or("none");
  }());
  EXPECT_EQ(read, "");
  // The two reads are awaited one after the other, and two frames are enough for both to come
  // back.
  test.StepFrame();
  test.StepFrame();
  EXPECT_EQ(read, "nonetext");
}

TEST(Notifications, ComeOnceWhenThePlayerLooksElsewhere) {
  TestEngine test;
  const int64_t now = Time::UtcMillis();
  auto& notifications = Notifications::Get();
  notifications.Schedule({.id = 1, .text = "old", .dueAt = now + 1000});
  // The same id replaces the earlier entry, so "old" is never shown although its time comes first.
  notifications.Schedule({.id = 1, .text = "new", .dueAt = now + 2000});
  notifications.Schedule({.id = 2, .text = "cancelled", .dueAt = now + 1000});
  notifications.Schedule({.id = 3, .text = "watched", .dueAt = now + 3000});
  notifications.Cancel(2);
  test.Advance(2.1);
  // The third falls due at 3 seconds while the player is watching: it is dropped without being
  // shown, not kept for later.
  test.notifications.isGameWatched = true;
  EXPECT_TRUE(notifications.IsScheduled(3));
  test.Advance(1);
  EXPECT_FALSE(notifications.IsScheduled(3));
  ASSERT_EQ(test.notifications.shown.size(), 1);
  EXPECT_EQ(test.notifications.shown[0].text, "new");
}

TEST(Notifications, WaitForTheNextStart) {
  TestEngine test;
  const int64_t now = Time::UtcMillis();
  Notifications::Get().Schedule({.id = 1, .title = "Done", .text = "\"Hat\"\n", .dueAt = now + 60'000});
  Notifications::Get().Schedule({.id = 2, .dueAt = now + 60'000});
  test.Advance(1);
  // Cancelled a second after it was scheduled, so the cancellation must reach what is stored and
  // not only the list in memory.
  Notifications::Get().Cancel(2);
  test.Advance(1);
  // Plays the next start of the game: it knows the reminders only from what the first one stored.
  // After 2 of the 60 seconds nothing is due yet.
  FakeNotifications next;
  next.ShowDue();
  EXPECT_TRUE(next.shown.empty());
  EXPECT_FALSE(next.IsScheduled(2));
  test.Advance(60);
  next.ShowDue();
  ASSERT_EQ(next.shown.size(), 1);
  EXPECT_EQ(next.shown[0].text, "\"Hat\"\n");
  FakeNotifications later;
  later.ShowDue();
  EXPECT_TRUE(later.shown.empty()) << "each is told once";
  // Empty, cut off, of the wrong kind, and an id that is a text instead of a number: each leaves
  // nothing scheduled.
  for (const char* damaged : {"", "{", "5", R"([{"id":"1"}])"}) {
    Files::Get().Write("reminders.json", damaged);
    FakeNotifications afterwards;
    EXPECT_FALSE(afterwards.IsScheduled(1)) << damaged;
  }
}

TEST(Device, OpensOnlyWebAddresses) {
  TestEngine test;
  for (const char* bad :
       {"", "file:///etc/passwd", "javascript:x", "https://a b", "-https://a", "http://a\n"}) {
    EXPECT_FALSE(Device::Get().OpenUrl(bad)) << bad;
  }
  // The scheme is compared without regard to case, and the address is handed on unchanged.
  EXPECT_TRUE(Device::Get().OpenUrl("HTTPS://host/?a=$(b)"));
  EXPECT_THAT(test.device.openedUrls, ElementsAre("HTTPS://host/?a=$(b)"));
}

struct PaySettings {
  std::string name = "default";
  void Fields(JsonFields& json) { json("Name", name); }
};

TEST(Assets, SettingsAreTheSameObjectEachTime) {
  TestEngine test;
  Files::Get().Write("SO/Pay.json", R"({"Name":"a"})");
  Assets assets(test.folder.path);
  EXPECT_EQ(assets.Settings<PaySettings>("SO/Pay").name, "a");
  // The same address both times, so a change made through one reference is seen through the other.
  // Settings without a file keep the defaults of their struct.
  EXPECT_EQ(&assets.Settings<PaySettings>("SO/Pay"), &assets.Settings<PaySettings>("SO/Pay"));
  EXPECT_EQ(assets.Settings<PaySettings>("SO/None").name, "default");
}

TEST(Rounding, HalvesAndCasts) {
  EXPECT_EQ(RoundToEven(2.5), 2);
  EXPECT_EQ(RoundToEven(-3.5), -4);
  // 0.125 is exact in binary and therefore a true half: to even it gives 0.12, away from zero
  // 0.13.
  EXPECT_EQ(RoundToEven(0.125, 2), 0.12);
  EXPECT_EQ(RoundAway(-2.5), -3);
  EXPECT_EQ(RoundAway(0.125, 2), 0.13);
  // Merely widening the float would give about 1.70000005; the short decimal it was written as is
  // wanted.
  EXPECT_EQ(ToDecimal(1.7f), 1.7);
  EXPECT_EQ(ToWhole<int32_t>(NAN), 0);
  EXPECT_EQ(ToWhole<int32_t>(-1.9), -1);
  EXPECT_EQ(ToWhole<uint32_t>(-1), 0);
  EXPECT_EQ(ToWhole<int64_t>(1e30), INT64_MAX);
  // INT64_MAX becomes 2^63 when it is turned into a double, so a limit tested with "greater than"
  // would let this very value through to a cast that is undefined. The unsigned type can still
  // hold it.
  EXPECT_EQ(ToWhole<int64_t>(0x1p63), INT64_MAX);
  EXPECT_EQ(ToWhole<uint64_t>(0x1p63), uint64_t{1} << 63);
  EXPECT_EQ(ToWhole<uint8_t>(255.9), 255);
  EXPECT_EQ(ToWhole<int32_t>(-1e10), INT32_MIN);
}

TEST(GameWindow, TellsOfLinksThatAreOpened) {
  TestEngine test;
  GameWindow window(test.engine, Surface::Kind::OFFSCREEN, 64, 36, "");
  std::vector<std::string> links;
  test.device.LinkOpenedEvent += [&](const std::string& link) { links.push_back(link); };
  for (const char* text : {"isles:/bank?wnds=reset", "/home/me/picture.png", "see https://example.com"}) {
    SDL_Event event{};
    event.type = SDL_DROPTEXT;
    // The receiver of a dropped text frees it with SDL_free(), so it must come from SDL's own
    // allocation and not be a literal.
    event.drop.file = SDL_strdup(text);
    SDL_PushEvent(&event);
  }
  test.StepFrame();
  EXPECT_EQ(links, std::vector<std::string>{"isles:/bank?wnds=reset"});
}

TEST(GameWindow, LetsEachPressLastAFrame) {
  TestEngine test;
  GameWindow window(test.engine, Surface::Kind::OFFSCREEN, 64, 36, "");
  // Two quick clicks that a slow frame has left in the queue.
  for (const uint32_t type :
       {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
    SDL_Event event{};
    event.type = type;
    event.button.button = SDL_BUTTON_LEFT;
    SDL_PushEvent(&event);
  }
  int presses = 0;
  Input::Get().Action("Press").SetEnabled(true);
  Input::Get().Action("Press").StartedEvent += [&](InputAction&) { ++presses; };
  // The first frame takes only the first press and leaves its release in the queue. The second
  // takes that release and the next press, so the button is down again at its end. The third takes
  // the last release.
  for (const int expected : {1, 2}) {
    test.StepFrame();
    EXPECT_TRUE(Input::Get().IsPressed());
    EXPECT_EQ(presses, expected);
  }
  test.StepFrame();
  EXPECT_FALSE(Input::Get().IsPressed());
}

TEST(GameWindow, TellsOrdersFromLettersOnEveryKeyboard) {
  TestEngine test;
  GameWindow window(test.engine, Surface::Kind::OFFSCREEN, 64, 36, "");
  const auto log = SceneObject::New("log")->Add<KeyLog>();
  Selection::Get().Select(&log->GetObject());
  // "letter" is what the layout gives and "place" is the physical key. A Latin letter decides by
  // itself, even if another stands on that key in English; for a Cyrillic one the place decides.
  // Text typed along with an order must be dropped, but control together with the right Alt is no
  // order, so its letter gets through.
  struct Case {
    SDL_Keycode letter;
    SDL_Scancode place;
    int held;
    const char* typed;
    const char* heard;
  };
  const Case cases[] = {
      {SDLK_c, SDL_SCANCODE_C, KMOD_LCTRL, "", "[copy]"},
      // Russian: the system goes on typing.
      {0x441, SDL_SCANCODE_C, KMOD_LCTRL, "с", "[copy]"},
      {0x444, SDL_SCANCODE_A, KMOD_RCTRL, "ф", "[all]"},
      {0x43c, SDL_SCANCODE_V, KMOD_LCTRL | KMOD_CAPS, "М", "[paste]"},
      {0x447, SDL_SCANCODE_X, KMOD_LCTRL, "ч", "[cut]"},
      {0x44f, SDL_SCANCODE_Z, KMOD_LCTRL, "я", ""},
      {0x444, SDL_SCANCODE_A, KMOD_NONE, "ф", "ф"},
      // French and Turkish: other Latin letters stand there.
      {SDLK_q, SDL_SCANCODE_A, KMOD_LCTRL, "", ""},
      {0xf6, SDL_SCANCODE_X, KMOD_LCTRL, "ö", ""},
      // Polish, where AltGr is told as two keys.
      {SDLK_a, SDL_SCANCODE_A, KMOD_LCTRL | KMOD_RALT, "ą", "ą"},
  };
  for (const auto& [letter, place, held, typed, heard] : cases) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym = {place, letter, static_cast<Uint16>(held), 0};
    SDL_PushEvent(&event);
    event = {};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, typed, sizeof event.text.text);
    SDL_PushEvent(&event);
    test.StepFrame();
    EXPECT_EQ(std::exchange(log->heard, {}), heard) << typed;
  }
}

TEST(GameWindow, ComesBackWholeAndDrawsNothingWhileItIsMinimised) {
  // Must be set before SDL starts its video, which picks the driver only then.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  TestEngine test;
  test.device.screen = {64, 36};
  GameWindow window(test.engine, Surface::Kind::WINDOW, 64, 36, "");
  const auto canvas = SceneObject::New("canvas");
  canvas->Add<Canvas>();
  const auto image = CopyOf(Templates::Get().Parse("<Image at='fill'/>"), canvas.Get())->Get<Image>();
  const auto isDrawn = [&](Color color) {
    image->SetColor(color);
    test.StepFrame();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    uint8_t pixel[4];
    glReadPixels(32, 18, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    // Red and green are enough to tell the two colours apart: white is 255 and 255, red is 255 and
    // 0. While the window is hidden the old white pixel stays, so the answer is false.
    return pixel[0] == std::lround(color.r * 255) && pixel[1] == std::lround(color.g * 255);
  };
  const Color red{1, 0, 0, 1};
  EXPECT_TRUE(isDrawn(WHITE));
  SDL_HideWindow(SDL_GL_GetCurrentWindow());
  EXPECT_FALSE(isDrawn(red));
  SDL_ShowWindow(SDL_GL_GetCurrentWindow());
  EXPECT_TRUE(isDrawn(red)) << "though it is the same picture";
}

TEST(Surface, IsNoLargerThanTheScreenHasRoomForUnlessAsked) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");  // whose screen is 1024 by 768
  TestEngine test;
  Surface surface(Surface::Kind::WINDOW, 1280, 720);
  EXPECT_EQ(surface.Size(), (Vector2{1280, 720}));
  surface.FitToScreen();
  // Each side is limited on its own: 1280 is cut to 1024 while 720 fits into 768, so the
  // proportions are not kept.
  EXPECT_EQ(surface.Size(), (Vector2{1024, 720}));
}

}  // namespace
