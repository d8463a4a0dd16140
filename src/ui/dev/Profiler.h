#pragma once

#include <string>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Text;

/// Shows testers what the game needs of the device's memory, ten times a second while it is seen.
class Profiler final : public Component {
 public:
  static std::string BytesToMB(double value);
  static std::string CountToString(double value);

  void OnEnable() override { StartRoutine(Refresh()); }
  void OnDisable() override { StopRoutines(); }

 private:
  Task<> Refresh();

  Authored<Text> _stats{"_stats"};
  std::string _output;
};
