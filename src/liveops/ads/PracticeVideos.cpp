#include "liveops/ads/PracticeVideos.h"

#include "engine/io/Http.h"
#include "engine/motion/Motions.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/text/Uri.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "framework/Debug.h"
#include "ui/progress/ProgressBar.h"

namespace ads {

namespace {

constexpr double FILM_SECONDS = 5;
/// Of the parameters: whom to tell that it has been seen.
constexpr const char* CALLBACK = "callback";
constexpr double REPORT_SECONDS = 20;
constexpr double REPORT_PAUSE_SECONDS = 2;

/// Who has seen it stands in it, so it takes an encrypted line. The reward hangs on it: it is told again
/// until somebody has heard it.
Task<> Report(IAdProvider::Payload parameters) {
  const auto address = parameters.find(CALLBACK);
  const auto uri = address == parameters.end() ? std::nullopt : Uri::Parse(address->second);
  if (!uri || uri->scheme != "https") {
    Debug::LogWarning("Nobody is told that the film has been seen");
    co_return;
  }
  const auto request = Make<HttpRequest>(address->second, "POST");
  request->message.timeout = REPORT_SECONDS;
  request->message.form.assign(parameters.begin(), parameters.end());
  while (true) {
    auto telling = request->Fetch();
    co_await telling;
    if (const int32_t status = request->Answer().status; status > 0 && status < 500) {
      co_return;
    }
    co_await RealSeconds(REPORT_PAUSE_SECONDS);
  }
}

}  // namespace

/// The film, over everything else, and how much of it is left.
class PracticeFilm final : public Component {
 public:
  void Awake() override {
    Listen(_breakOffButton, &Button::ClickedEvent, {this, &PracticeFilm::HandleBreakOff});
  }

  /// Whether the player has seen it to its end.
  Task<bool> Play() {
    // What moves counts from where it rests.
    GetRect().RebuildNow();
    _motions->Trigger("Play");
    const double start = Time::Game();
    for (double passed = 0; passed < FILM_SECONDS && !_isBrokenOff; passed = Time::Game() - start) {
      _bar->SetValue(static_cast<float>(passed / FILM_SECONDS));
      co_await NextFrame();
    }
    co_return !_isBrokenOff;
  }

 private:
  void HandleBreakOff() { _isBrokenOff = true; }

  Authored<Motions> _motions{"_motions"};
  Authored<ProgressBar> _bar{"_bar"};
  Authored<Button> _breakOffButton{"_breakOffButton"};
  bool _isBrokenOff = false;
};

void PracticeVideos::Start(const std::string&, const std::string&,
                           const std::map<std::string, std::string>&) {
  AvailabilityChangedEvent(true);
}

void PracticeVideos::Show(const std::string& placement, const IAdProvider::Payload& parameters) {
  if (_film) {
    constexpr int32_t ALREADY_SHOWING = 1023;
    ShowFailedEvent(ALREADY_SHOWING, "A film is being shown");
    return;
  }
  _film = CopyOf(Templates::Get().Find<PracticeFilm>("Prefabs/App/PracticeFilm"), &World::Get().Root());
  _routine = Routine::Start(Play(placement, parameters));
}

Task<> PracticeVideos::Play(std::string placement, IAdProvider::Payload parameters) {
  OpenedEvent();
  StartedEvent();
  if (co_await _film->Play()) {
    EndedEvent();
    // On its own: it may outlast the film, and the game that has shown it.
    Routine::Start(Report(parameters));
    RewardedEvent(placement);
  }
  CloseFilm();
  ClosedEvent();
}

void PracticeVideos::CloseFilm() {
  if (const auto film = std::exchange(_film, {})) {
    film->GetObject().Destroy();
  }
}

void PracticeVideos::Dispose() {
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
  CloseFilm();
}

}  // namespace ads

COMPONENT(ads::PracticeFilm);
