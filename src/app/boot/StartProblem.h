#pragma once

#include <string>

#include "engine/Task.h"

class StartProblemView;

/// Tells the player what keeps the game from starting, over whatever is on the screen, while the client tries
/// again and again. The message goes with the object.
class StartProblem final : public Object {
 public:
  ~StartProblem() override;

  /// Shows the text behind the key until the next attempt is due: after a second, then after two, at most a
  /// minute, or as soon as the player asks for it.
  Task<> Pause(std::string key);
  /// Shows the text until the player presses the button below it.
  Task<> Offer(std::string key, std::string buttonKey);

 private:
  StartProblemView& View();

  Ref<StartProblemView> _view;
  double _seconds = 1;
};
