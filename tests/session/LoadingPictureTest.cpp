/*
 * Runs the whole game twice and checks that the second start shows the picture whose address the
 * first one stored. What passes from one run to the other is Session::remembered: a session writes
 * it into the preferences when it is made and takes it from there when it ends.
 */
#include "engine/ui/Image.h"
#include "tests/session/WholeGame.h"
#include "ui/preloader/PreloaderView.h"

namespace {

/// From a start of the program to its end, on a device that remembers.
struct Session final : WholeGame {
  Session() {
    Preferences::Get().SetText("Application", remembered);
    Files::Get().Write("cfg.txt",
                       R"({"EndpointUri":")" + server.Uri() + R"(","CdnUri":")" + content.Uri() + "\"}");
  }
  ~Session() override { remembered = Preferences::Get().GetText("Application"); }
  void TestBody() override {}

  using WholeGame::GetsIntoGame;
  using WholeGame::Start;
  using WholeGame::test;

  // Static, since it has to outlive the first session.
  static std::string remembered;
};
std::string Session::remembered;

TEST(LoadingPicture, IsShownFromTheNextStartOn) {
  Session::remembered.clear();
  {
    // The inner block ends this session before the next is made; its destructor is what fills
    // remembered.
    Session first;
    first.Start();
    ASSERT_TRUE(first.GetsIntoGame());
    // Ending sooner would leave the second start without an address to show a picture from.
    ASSERT_TRUE(first.test.RunUntil(
        [] { return Preferences::Get().GetText("Application").find("views/evening") != std::string::npos; }));
  }
  Session next;
  next.Start();
  const auto view = [] { return World::Get().Root().GetBelow<PreloaderView>(); };
  ASSERT_TRUE(next.test.RunUntil([&] { return view() && view()->GetObject().IsActive(); }));
  const auto images = view()->GetObject().AllBelow<Image>();
  EXPECT_TRUE(std::ranges::any_of(
      images, [](const auto& image) { return image->GetColor() == Color::Parse("#1b2a4a"); }));
  EXPECT_TRUE(std::ranges::none_of(images, [](const auto& image) { return image->GetColor().a == 0; }))
      << "the picture is seen";
  EXPECT_TRUE(std::ranges::any_of(next.test.http.sent, [](const HttpMessage& message) {
    return message.url.find("views/evening") != std::string::npos;
  }));
}

}  // namespace
