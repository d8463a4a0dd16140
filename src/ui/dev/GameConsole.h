#pragma once

#include <deque>

#include "engine/Log.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Button;
class Text;

/// The latest lines of the log on the screen, with named actions that others offer there. Stands on the
/// application's canvas; builds for developers have it enabled, and so has a player who logs in as a tester.
class GameConsole final : public Component {
 public:
  void AddAction(const std::string& name, Callback<void()> action);
  void RemoveAction(const std::string& name);

  /// Does nothing while the console isn't enabled.
  void Show();
  void Hide();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void LateUpdate() override;

 private:
  void HandleWritten(const Log::Entry& entry);

  Authored<SceneObject> _panel{"_panel"};
  Authored<Button> _closeButton{"_closeButton"};
  Authored<Text> _text{"_text"};
  Authored<SceneObject> _actions{"_actions"};
  Template<Button> _action{"_action"};
  std::deque<std::string> _lines;
  bool _hasNews = false;
};
