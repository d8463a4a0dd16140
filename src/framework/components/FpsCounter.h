#pragma once

#include "engine/scene/Authored.h"

class Image;
class Text;

/// Counts frames and tells their rate after each interval of game time.
class AbstractFpsCounter : public Component {
 public:
  void Update() final;

 protected:
  virtual void HandleUpdate() {}
  virtual void HandleFpsCalculated(float fps) = 0;

 private:
  Authored<float> _refreshInterval{"_refreshInterval", 1};
  float _totalFrames = 0;
  float _timePassed = 0;
};

/// Shows the rate, beside a picture that turns evenly as long as nothing stalls.
class FpsCounter final : public AbstractFpsCounter {
 private:
  void HandleUpdate() override;
  void HandleFpsCalculated(float fps) override;

  Authored<Text> _label{"_label"};
  Authored<Image> _image{"_image"};
};

/// Hands the rate on.
class FpsStats final : public AbstractFpsCounter {
 public:
  Event<float> AverageFpsCalculatedEvent;

 private:
  void HandleFpsCalculated(float fps) override { AverageFpsCalculatedEvent(fps); }
};
