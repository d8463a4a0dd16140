#pragma once

#include <functional>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "framework/time/BackTime.h"

class Image;
class Text;
class WorldText;

/// Shows how much is left of a countdown, once a second, also while it is hidden. A countdown that has run
/// out goes on showing zero.
class AbstractBacktimeView : public Component {
 public:
  using FormatCallback = Callback<std::string(float secondsLeft)>;

  const Ref<::BackTime>& BackTime() const { return _backTime; }
  /// Empty stops it.
  void SetBackTime(Ref<::BackTime> backTime);
  /// A text in place of the countdown's.
  void SetCustomStaticText(const std::string& text);
  void Display(const ::BackTime& backTime);

  /// Makes the text instead of the usual format.
  FormatCallback FormatBackTimeCallback;

  void OnDestroy() override { SetBackTime({}); }

 protected:
  virtual void RenderValue(const std::string& text) = 0;

 private:
  static Task<> Refresh(Weak<AbstractBacktimeView> view);
  void StopRefreshing();

  Ref<::BackTime> _backTime;
  Ref<Routine> _displayBackTimeRoutine;
};

/// In the world.
class BacktimeView final : public AbstractBacktimeView {
 public:
  WorldText& Text() const { return *_text; }

 private:
  void RenderValue(const std::string& text) override;

  Authored<WorldText> _text{"_text"};
};

class BacktimeViewUi : public AbstractBacktimeView {
 protected:
  void RenderValue(const std::string& text) override;

 private:
  Authored<Text> _text{"_text"};
};

/// Also fills an image with the share that is left, or that has passed.
class BacktimeViewUiFill final : public BacktimeViewUi {
 public:
  /// The whole length in seconds.
  uint32_t OriginTime = 0;

 private:
  void RenderValue(const std::string& text) override;

  Authored<Image> _fill{"_fill"};
  Authored<bool> _reverse{"_reverse", false};
};
