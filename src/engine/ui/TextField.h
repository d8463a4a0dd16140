#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/KeyHandler.h"

class Text;

/// Text that the player types. A press begins it, a press elsewhere ends it.
///
/// Texts are in UTF-8; the caret stands before a byte of them.
class TextField : public Control,
                  public IKeyHandler,
                  public IDragHandler,
                  public ISelectHandler,
                  public IDeselectHandler {
 public:
  const std::string& GetText() const { return _value; }
  /// Raises the event if that changes the text, as typing does.
  void SetText(std::string_view text) { Set(text, true); }
  void SetTextSilently(std::string_view text) { Set(text, false); }
  /// How many UTF-16 units fit; 0 = any number.
  int CharacterLimit() const { return _characterLimit; }
  void SetCharacterLimit(int limit);
  bool IsMultiLine() const { return _multiLine; }

  size_t Caret() const { return _caret; }
  void SetCaret(size_t byte);
  /// The marked part ends at the caret.
  void SelectAll();
  bool IsFocused() const { return _isFocused; }
  /// Lets the player type here.
  void Focus();

  /// Asked for each typed character: the text, the caret, the character. Answers the character to insert,
  /// or 0 to refuse it.
  Callback<char32_t(const std::string&, size_t, char32_t)> ValidateInput;

  void OnText(std::string_view text) override;
  void OnKey(const KeyPress& key) override;
  void OnPointerDown(PointerData& data) override;
  void OnDrag(PointerData& data) override;
  void OnSelect() override;
  void OnDeselect(PointerData* data) override;
  void Awake() override;
  void Update() override;
  void OnDisable() override;

  AuthoredEvent<const std::string&> ChangedEvent{"changed"};
  /// The enter key of a field with one line.
  AuthoredEvent<const std::string&> SubmittedEvent{"submitted"};
  AuthoredEvent<const std::string&> EndedEvent{"ended"};

 protected:
  void ShowState() override;

 private:
  void Set(std::string_view text, bool tells);
  void Replace(size_t from, size_t to, std::string_view text);
  void Insert(std::string_view text);
  void ShowText();

  Authored<std::string> _value{"_value"};
  Authored<int> _characterLimit{"_characterLimit", 0};
  Authored<bool> _multiLine{"_multiLine", false};
  Authored<bool> _password{"_password", false};
  Authored<std::string> _focusLook{"_focusLook", "focus"};
  Authored<Text> _text{"_text"};
  /// Shown while the field is empty.
  Authored<Text> _placeholder{"_placeholder", Field::MAY_MISS};
  size_t _caret = 0;
  size_t _mark = 0;
  bool _isFocused = false;
};
