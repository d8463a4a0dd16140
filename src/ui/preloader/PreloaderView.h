#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "framework/config/AppBuildInfo.h"
#include "ui/progress/ProgressBar.h"

class Image;
class Sprite;

/// Flows to each new value, but faster than other bars.
class PreloaderProgressBar final : public ProgressBarWithText {
 public:
  void SetValue(float value) override;

 private:
  Authored<float> _duration{"_duration", 0.5f};
  Tween _flow;
};

/// The loading screen: a picture, a title that changes, a bar, and who is loading what.
class PreloaderView final : public Component {
 public:
  /// Who plays, once that is known, and which build it is.
  struct PreloaderInfo {
    uint64_t UserId = 0;
    std::optional<AppBuildInfo> BuildInfo;
    std::string Separator = " | ";

    std::string ToString() const;
  };

  const PreloaderInfo& Info() const { return _info; }
  void SetInfo(PreloaderInfo info);
  void SetProgress(float current, float total) { SetProgress(total ? current / total : 0); }
  void SetProgress(float value);
  /// For a start that goes no further: words take the place of the bar and of the changing titles.
  void ShowEnd(const std::string& title, const std::string& description);
  void SetOverrideBackground(Ref<Sprite> picture);
  void SetBackgroundColor(Color color);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Task<> ChangeTitles();
  void ShowPercentage(float value);
  void ShowLabels();

  Authored<Text> _titleTextField{"_titleTextField"};
  Authored<Text> _infoTextField{"_infoTextField"};
  Authored<Text> _helpButtonLabel{"_helpButtonLabel"};
  Authored<Text> _progressLabel{"_progressLabel"};
  Authored<ProgressBarWithText> _progressBar{"_progressBar"};
  Authored<Image> _background{"_background"};
  Authored<Image> _paintableBackgound{"_paintableBackgound"};
  /// These wait until the static data tell the season.
  AuthoredList<SceneObject> _seasonal{"_seasonal"};
  /// The key of a text that lists the titles, parted by commas.
  Authored<std::string> _titles{"_titles", "PRELOADER/TITLES"};
  Authored<float> _titleChangePeriod{"_titleChangePeriod", 4};
  Authored<float> _progressTweenDuration{"_progressTweenDuration", 0.5f};
  PreloaderInfo _info;
  Tween _progressTween;
  float _progress = 0;
};
