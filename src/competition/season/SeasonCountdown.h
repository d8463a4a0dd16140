#pragma once

#include "engine/scene/Authored.h"

class AbstractBacktimeView;
class Text;
class WorldAxisModel;

/// How long the season still lasts, or until it begins. It follows the season by itself: `<SeasonLeft/>`.
class SeasonCountdown final : public Component {
 public:
  void Show(const WorldAxisModel& season);

  void Awake() override;

 private:
  void HandleScheduleChanged();

  Authored<AbstractBacktimeView> _seasonBacktime{"_seasonBacktime"};
  Authored<Text> _seasonStatusText{"_seasonStatusText"};
};
