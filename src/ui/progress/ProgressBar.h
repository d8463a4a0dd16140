#pragma once

#include <chrono>

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class FillBar;
class Text;
class TextToolTip;

class IProgress {
 public:
  /// From 0 to 1.
  virtual float Value() const = 0;
  virtual void SetValue(float value) = 0;
  /// Where there is nothing left to reach, any progress fills it.
  void SetProgress(float current, float total) { SetValue(total ? current / total : current > 0); }

 protected:
  ~IProgress() = default;
};

/// Shows how far something is.
class ProgressBar : public Component, public IProgress {
 public:
  float Value() const override;
  void SetValue(float value) override { Fill(value); }
  /// For its owner to fill, if the template has one.
  TextToolTip& ToolTip() const { return *_toolTip; }

 protected:
  void Fill(float value);

 private:
  Authored<FillBar> _bar{"_bar"};
  /// Rides on the end of the fill.
  Authored<SceneObject> _edge{"_edge", Field::MAY_MISS};
  Authored<TextToolTip> _toolTip{"_toolTip", Field::MAY_MISS};
};

class ProgressBarWithText : public ProgressBar {
 public:
  virtual const std::string& Text() const;
  virtual void SetText(const std::string& text);

 protected:
  void Write(const std::string& text);

 private:
  Authored<::Text> _text{"_text"};
};

/// Flows to each new value within a second.
class ProgressBarLiquidWithEdge final : public ProgressBarWithText {
 public:
  void SetValue(float value) override;

 private:
  Tween _flow;
};

/// Fills as the end of a span comes nearer, and shows the time that is left. Only its timer writes it.
class ProgressBarWithTimer final : public ProgressBarWithText {
 public:
  void Init(uint64_t durationMs, uint64_t secondsLeft) {
    Start(durationMs, static_cast<double>(secondsLeft));
  }
  void Init(uint64_t durationMs, std::chrono::system_clock::time_point end);

  void SetValue(float) override {}
  void SetText(const std::string&) override {}
  void OnDestroy() override;

 private:
  void Start(uint64_t durationMs, double secondsLeft);
  static Task<> Run(Weak<ProgressBarWithTimer> bar, double duration, double end);
  void Show(double left, double duration);

  Ref<Routine> _timerRoutine;
};
