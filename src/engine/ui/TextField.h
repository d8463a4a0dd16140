#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/KeyHandler.h"

class CaretMark;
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
  void SetCharacterLimit(int limit);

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
  /// A pull across its line is meant for the list in which it stands.
  bool TakesDrag(const PointerData& data) const override;
  void OnSelect() override;
  void OnDeselect(PointerData* data) override;
  void Awake() override;
  void LateUpdate() override;
  void OnEnable() override;
  void OnDisable() override;

  AuthoredEvent<const std::string&> ChangedEvent{"changed"};
  /// The enter key of a field with one line.
  AuthoredEvent<const std::string&> SubmittedEvent{"submitted"};
  AuthoredEvent<const std::string&> EndedEvent{"ended"};

 protected:
  void ShowState() override;

 private:
  static constexpr std::string_view DOT = "•";

  void Set(std::string_view text, bool tells);
  /// Puts it in place of the marked part, letter by letter as far as each is allowed.
  void Insert(std::string_view text);
  void Erase(bool isForward);
  void Change(std::string text, size_t caret);
  void MoveCaret(size_t caret, bool marks);
  void MoveLine(int lines, bool marks);
  size_t ShownPlace(size_t place) const;
  size_t ValuePlace(size_t shown) const;
  size_t PlaceAt(const PointerData& data) const;
  void ShowText();

  Authored<std::string> _value{"_value"};
  Authored<int> _characterLimit{"_characterLimit", 0};
  Authored<bool> _multiLine{"_multiLine", false};
  Authored<bool> _password{"_password", false};
  /// The press that begins the typing marks all of it, which is mostly replaced: a name, an amount.
  Authored<bool> _selectsAll{"_selectsAll", false};
  /// Added to its own look while the player types.
  Authored<std::string> _focusLook{"_focusLook", "focus"};
  Authored<Text> _text{"_text"};
  /// Shown while the field is empty.
  Authored<Text> _placeholder{"_placeholder", Field::MAY_MISS};
  size_t _caret = 0;
  size_t _mark = 0;
  /// By how much a text that is longer than the field has moved.
  float _shift = 0;
  Ref<CaretMark> _caretMark;
  std::string _look;
  bool _isFocused = false;
  bool _isMarkedByPress = false;
  /// The frame in which the typing began.
  int32_t _focusedIn = -1;
  bool _needsScrolling = false;
};
