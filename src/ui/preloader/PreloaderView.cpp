/*
 * Drives the loading screen. Each progress value goes to the bar, which flows to it, and to a
 * tween of the view's own that counts the percentage written on the bar. A routine begun in
 * OnEnable swaps the title at random from a localized list, and the labels follow a change of
 * language until OnDisable. ShowEnd ends the swapping and hides the bar.
 */
#include "ui/preloader/PreloaderView.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>

#include "engine/Random.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "ui/GameTable.h"

namespace {

/// One of the parts of a text, at random.
std::string OneOf(const std::string& list) {
  // One empty part is there from the start, so an empty list gives one empty text and the random
  // range is at least 1. "a,b" gives two parts, and "a," gives "a" and an empty one.
  std::vector<std::string> parts(1);
  for (const char letter : list) {
    letter == ',' ? void(parts.emplace_back()) : parts.back().push_back(letter);
  }
  return parts[static_cast<size_t>(Random::Below(static_cast<int32_t>(parts.size())))];
}

}  // namespace

void PreloaderProgressBar::SetValue(float value) {
  // A flow still running would go on writing its own values over the new one.
  _flow.Kill();
  if (value < Value()) {
    // Another start begins anew.
    Fill(value);
    return;
  }
  // It starts from what the bar shows now, so a value that comes in the middle of a flow is taken
  // up without a jump.
  _flow = Tween::Number(this, Value(), value, _duration, &PreloaderProgressBar::Fill)
              .Ease(Ease::LINEAR)
              .RealTime();
}

std::string PreloaderView::PreloaderInfo::ToString() const {
  std::vector<std::string> parts;
  // Zero means that the user isn't known yet and leaves the part out. With user 7 and no build
  // info the result is "UserId: 7", without a separator.
  if (UserId) {
    parts.push_back("UserId: " + std::to_string(UserId));
  }
  if (BuildInfo) {
    for (const auto& element : BuildInfo->GetValues()) {
      parts.push_back(element.ToString());
    }
  }
  return fmt::format("{}", fmt::join(parts, Separator));
}

void PreloaderView::Awake() {
  _titleTextField->SetText("");
  SetProgress(0);
}

void PreloaderView::OnEnable() {
  // The language may only be settled while the screen stands already.
  GameLocalization::ChangedEvent() += {this, &PreloaderView::ShowLabels};
  // The event only tells of later changes, so the present language is shown here.
  ShowLabels();
  StartRoutine(ChangeTitles());
}

void PreloaderView::OnDisable() { GameLocalization::ChangedEvent() -= {this, &PreloaderView::ShowLabels}; }

void PreloaderView::ShowLabels() {
  _helpButtonLabel->SetText(GameLocalization::GetValue("HELP"));
  _progressLabel->SetText(GameLocalization::GetValue("PRELOADER/LOADING_LABEL"));
  _titleTextField->SetText(OneOf(GameLocalization::GetValue(_titles.Get())));
}

Task<> PreloaderView::ChangeTitles() {
  for (;;) {
    // The wait comes first, because ShowLabels has just picked a title.
    co_await Seconds(_titleChangePeriod);
    _titleTextField->SetText(OneOf(GameLocalization::GetValue(_titles.Get())));
  }
}

void PreloaderView::SetInfo(PreloaderInfo info) {
  _info = std::move(info);
  _infoTextField->SetText(_info.ToString());
}

void PreloaderView::SetProgress(float value) {
  if (GameTable::Get().GetBoolParameter("enable_ny_skin")) {
    for (const auto& part : _seasonal.All()) {
      part->SetActive(true);
    }
  }
  // Counting only goes upwards. From 0.2 to 0.6 it runs from 20% to 60%; from 0.6 to 0.2 the
  // minimum is 0.2, so it stands at 20% at once.
  const float from = std::min(std::exchange(_progress, value), value);
  _progressBar->SetValue(value);
  _progressTween.Kill();
  _progressTween =
      Tween::Number(this, from, value, _progressTweenDuration, &PreloaderView::ShowPercentage).RealTime();
}

void PreloaderView::ShowPercentage(float value) {
  // Halves go to the even number, as everywhere.
  _progressBar->SetText(std::to_string(std::lrint(value * 100)) + "%");
}

void PreloaderView::ShowEnd(const std::string& title, const std::string& description) {
  // Otherwise ChangeTitles would replace the final title after its next wait.
  StopRoutines();
  _progressBar->GetObject().SetActive(false);
  _titleTextField->SetText(title);
  _progressLabel->SetText(description);
}

void PreloaderView::SetOverrideBackground(Ref<Sprite> picture) {
  _background->SetOverrideSprite(std::move(picture));
  _background->SetColor(WHITE);
}
void PreloaderView::SetBackgroundColor(Color color) { _paintableBackgound->SetColor(color); }

COMPONENT(PreloaderProgressBar);
COMPONENT(PreloaderView);
