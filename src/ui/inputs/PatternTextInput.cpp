/*
 * Checks each letter before it enters the field and the whole text after each change. Both results
 * go through `SetStatus`, which raises its event only when the value differs.
 */
#include "ui/inputs/PatternTextInput.h"

#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Utf8.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "ui/toasts/ToastController.h"

COMPONENT(PatternTextInput);

void PatternTextInput::Awake() {
  Input().ValidateInput = {this, &PatternTextInput::OnValidateInput};
  Input().ChangedEvent += {this, &PatternTextInput::HandleOnValueChanged};
}

void PatternTextInput::OnDestroy() {
  _regex.reset();
  // Doesn't use `Input()`, which needs the field to be there still.
  if (const auto input = Get<TextField>()) {
    input->ValidateInput = {};
  }
}

void PatternTextInput::SetPattern(const std::string& pattern) {
  if (_pattern == pattern) {
    return;
  }
  _pattern = pattern;
  // Dropped first, so that a faulty expression leaves none instead of the previous one.
  _regex.reset();
  if (!pattern.empty()) {
    try {
      // The dot matches line breaks, too.
      _regex.emplace("(?s)" + pattern);
    } catch (const std::invalid_argument& fault) {
      Debug::LogWarning("A text can't be checked: {0}", fault.what());
    }
  }
}

void PatternTextInput::SetStatus(bool status) {
  if (std::exchange(_status, status) != status) {
    OnStatusChanged(status);
  }
}

char32_t PatternTextInput::OnValidateInput(const std::string& text, size_t, char32_t letter) {
  if (!_regex) {
    return letter;
  }
  // Wherever the caret stands: what counts is which letters there are, and how many.
  const std::string sign = utf8::Encode(letter);
  // With `^[0-9]{1,3}$`, "123" refuses a 4 silently, as "4" alone matches; an "a" fails alone too,
  // and the player is told.
  const bool isMatch = Check(text + sign);
  SetStatus(isMatch);
  // Else the text is only too long for it.
  if (!isMatch && letter > ' ' && !Check(sign)) {
    TellRefused(sign);
  }
  return isMatch ? letter : 0;
}

void PatternTextInput::TellRefused(const std::string& letter) {
  // The app is checked first, so a letter doesn't count as told when no toast could be shown.
  if (IApp::IsThere() && _told.insert(letter).second) {
    IApp::Instance().ToastController().Show(
        ToastTheme::Info, StringExt::ReplaceTag(GameLocalization::GetValue("INPUT/LETTER_REFUSED"), "letter",
                                                EscapeMarkup(letter)));
  }
}

void PatternTextInput::HandleOnValueChanged(const std::string& text) {
  if (_regex) {
    // Sets the status right again after a refused letter, and covers deletions, which bring no
    // letter to check.
    SetStatus(Check(text));
  }
}
