#include <gtest/gtest.h>

#include "engine/draw/Looks.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

// What nearly everything on the screen is made of, in its smallest whole form. src/engine/README.md explains
// it.

namespace {

/// A line that shows for a while and goes by itself.
class Announcement final : public Component {
 public:
  void Show(std::string text) {
    _label->SetText(text);
    StartRoutine(GoLater());
  }

  Event<> GoneEvent;

 private:
  Task<> GoLater() {
    co_await Seconds(_seconds);
    GoneEvent();
    GetObject().Destroy();
  }

  Authored<Text> _label{"_label"};
  Authored<float> _seconds{"_seconds", 3};
};

/// Shows announcements one after the other. It is no part of the picture, so a plain `Object`.
class Announcements final : public Object {
 public:
  explicit Announcements(Ref<SceneObject> place) : _place(std::move(place)) {}

  void Add(std::string text) {
    _waiting.push_back(std::move(text));
    ShowNext();
  }
  /// Ends its work: without this the subscription would keep it.
  void Dispose() override {
    _waiting.clear();
    if (_shown) {
      _shown->GoneEvent -= {this, &Announcements::HandleGone};
      _shown = nullptr;
    }
  }

 private:
  void ShowNext() {
    if (_shown || _waiting.empty()) {
      return;
    }
    _shown = CopyOf(_original, _place.Get());
    _shown->GoneEvent += {this, &Announcements::HandleGone};
    _shown->Show(_waiting.front());
    _waiting.erase(_waiting.begin());
  }
  void HandleGone() {
    _shown = nullptr;
    ShowNext();
  }

  // Usually a file under assets/, found by its path.
  Ref<Announcement> _original = Templates::Get()
                                    .Parse("<Announcement seconds='2'><Text field='_label'/></Announcement>")
                                    ->Get<Announcement>();
  Ref<SceneObject> _place;
  Ref<Announcement> _shown;
  std::vector<std::string> _waiting;
};

TEST(Sample, AnnouncementsShowOneAfterTheOther) {
  TestEngine test;
  auto canvas = SceneObject::New("canvas");
  canvas->Add<Canvas>();
  // The style file keeps objects of its own from the first look on.
  Looks::Get().Find("card");
  const auto before = LiveObjects();
  {
    auto announcements = Make<Announcements>(canvas);
    announcements->Add("The isle has risen");
    announcements->Add("A merchant has come");
    test.Advance(1.9);
    EXPECT_EQ(canvas->GetBelow<Text>()->GetText(), "The isle has risen");
    test.Advance(0.2);
    EXPECT_EQ(canvas->ChildCount(), 1);
    EXPECT_EQ(canvas->GetBelow<Text>()->GetText(), "A merchant has come");
    announcements->Dispose();
    test.Advance(2);
    EXPECT_EQ(canvas->ChildCount(), 0);
  }
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace

COMPONENT(Announcement);
