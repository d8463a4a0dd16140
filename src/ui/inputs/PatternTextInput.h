#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/scene/Component.h"
#include "engine/text/Pattern.h"
#include "engine/ui/TextField.h"

/// Lets the text field on its object take only what a regular expression allows, and tells whether the text
/// matches. Without an expression, or with one that can't be read, everything goes.
///
/// A refused letter leaves the text as it is, yet counts as a text that doesn't match. The player is told
/// which one can't be used at all.
class PatternTextInput final : public Component {
 public:
  /// There also in a tab that hasn't been shown yet.
  TextField& Input() const { return *Get<TextField>(); }
  const std::string& Pattern() const { return _pattern; }
  void SetPattern(const std::string& pattern);
  /// False until a text has matched.
  bool Status() const { return _status; }
  /// For what the text itself doesn't tell, such as a refusal by the server.
  void SetStatus(bool status);

  Event<bool> OnStatusChanged;

  void Awake() override;
  void OnDestroy() override;

 private:
  bool Check(const std::string& text) const { return _regex->IsMatch(text); }
  char32_t OnValidateInput(const std::string& text, size_t caret, char32_t letter);
  void HandleOnValueChanged(const std::string& text);
  void TellRefused(const std::string& letter);

  std::string _pattern;
  std::optional<::Pattern> _regex;
  bool _status = false;
  /// Each letter is told once.
  std::set<std::string> _told;
};
