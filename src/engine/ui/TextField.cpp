/*
 * Edits a UTF-8 value and paints the caret and the marked part behind its letters. `_caret` and
 * `_mark` are byte places in the value; the first moves and the second stays put while a selection
 * grows. Keys, typed text and presses change them or the value and then call `ShowText`, which
 * hands the text to the label and the places to the mark. Scrolling waits for `LateUpdate`, so
 * that several changes in one frame lead to one adjustment. `Awake` has to come first: without the
 * mark that it adds, `ShowText` does nothing.
 */
#include "engine/ui/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Device.h"
#include "engine/draw/Painter.h"
#include "engine/Time.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Selection.h"
#include "engine/ui/Text.h"
#include "engine/ui/Utf8.h"

namespace {

constexpr double BLINK = 0.53;

}  // namespace

/// The caret and the marked part, behind the field's letters.
class CaretMark final : public Graphic {
 public:
  CaretMark() : Graphic(false) {}

  void Show(bool isFocused, size_t caret, size_t mark) {
    _isFocused = isFocused;
    _caret = caret;
    _mark = mark;
    _since = Time::SinceStart();
    MarkForPainting();
  }
  void Update() override {
    // Even halves are lit: 0.6 after `Show` gives 0.6 / 0.53 = 1.13, so 1 and dark; 1.2 gives 2
    // and lit.
    const bool isLit = static_cast<int>((Time::SinceStart() - _since) / BLINK) % 2 == 0;
    if (_isFocused && isLit != _isLit) {
      _isLit = isLit;
      MarkForPainting();
    }
  }
  void Draw(Painter& painter) override {
    if (!_isFocused) {
      return;
    }
    const auto text = Get<Text>();
    const TextLayout& layout = text->Layout();
    const auto at = [&](size_t place) {
      Rect rect = layout.CaretAt(place);
      return Rect{rect.x + text->Origin().x, rect.y + text->Origin().y, rect.width, rect.height};
    };
    const Rect from = at(std::min(_caret, _mark));
    const Rect to = at(std::max(_caret, _mark));
    const Color marked = GetColor().WithAlpha(0.3f);
    if (from.y == to.y) {
      painter.DrawBox(marked, {from.x, from.y, to.x - from.x, from.height}, 3);
    } else {
      const Rect room = ContentRect();
      painter.DrawBox(marked, {from.x, from.y, room.Right() - from.x, from.height}, 3);
      painter.DrawBox(marked, {room.x, to.Top(), room.width, std::max(0.0f, from.y - to.Top())}, 0);
      painter.DrawBox(marked, {room.x, to.y, to.x - room.x, to.height}, 3);
    }
    if (_isLit) {
      const Rect caret = at(_caret);
      painter.DrawBox(GetColor(), {caret.x - 0.75f, caret.y, 1.5f, caret.height});
    }
  }

 private:
  size_t _caret = 0;
  size_t _mark = 0;
  double _since = 0;
  bool _isFocused = false;
  bool _isLit = true;
};

void TextField::Awake() {
  _text->SetRich(false);
  // It sits on the text's own object, because `Draw` takes the `Text` from there.
  _caretMark = _text->GetObject().Add<CaretMark>();
  _look = GetRect().Style().look;
  _caretMark->SetColor(_text->GetColor());
  if (!_multiLine) {
    // A longer text fades out before it reaches the frame, or what stands beside it.
    BoxStyle& style = GetRect().Style();
    const float fade = std::min(style.paddingLeft, style.paddingRight);
    style.clips = true;
    style.softness = {fade, 0};
    GetRect().SetClipReach({fade - style.paddingLeft, 0}, {fade - style.paddingRight, 0});
  }
  _caret = _mark = _value->size();
  ShowText();
}

void TextField::Set(std::string_view text, bool tells) {
  std::string next(text.substr(0, _characterLimit > 0 ? utf8::Cut(text, *_characterLimit) : text.size()));
  if (!_multiLine) {
    std::erase(next, '\n');
  }
  _caret = _mark = std::min(_caret, next.size());
  // The old byte place may fall inside a letter of the new text: 2 in `aé` lies within the second
  // letter and becomes 1.
  utf8::StepBack(next, _caret);
  _mark = _caret;
  if (*_value != next) {
    _value = std::move(next);
    ShowText();
    if (tells) {
      ChangedEvent(*_value);
    }
  }
}

void TextField::SetCharacterLimit(int limit) {
  _characterLimit = limit;
  Set(std::string(*_value), true);
}

void TextField::SetCaret(size_t byte) {
  _caret = std::min(byte, _value->size());
  utf8::StepBack(*_value, _caret);
  _mark = _caret;
  ShowText();
}

void TextField::SelectAll() {
  _mark = 0;
  _caret = _value->size();
  ShowText();
}

void TextField::Focus() { Selection::Get().Select(&GetObject()); }

// The marked part goes first, so its letters don't count towards the limit. A letter that is
// refused is skipped and the following ones are still tried: with 4 of 5 units used, one above
// 0xFFFF needs 2 and is left out, but a plain one behind it fits.
void TextField::Insert(std::string_view text) {
  std::string next = *_value;
  size_t from = std::min(_caret, _mark);
  next.erase(from, std::max(_caret, _mark) - from);
  for (size_t i = 0; i < text.size();) {
    char32_t letter = utf8::Next(text, i);
    if (letter < ' ' && !(letter == '\n' && _multiLine)) {
      continue;
    }
    letter = ValidateInput ? ValidateInput(next, from, letter) : letter;
    const std::string bytes = letter ? utf8::Encode(letter) : std::string();
    if (!letter ||
        (_characterLimit > 0 && utf8::Utf16Length(next) + utf8::Utf16Length(bytes) > _characterLimit)) {
      continue;
    }
    next.insert(from, bytes);
    from += bytes.size();
  }
  Change(std::move(next), from);
}

void TextField::Change(std::string text, size_t caret) {
  // Caret and value change together before `ShowText`, since `ShownPlace` counts the letters of
  // the value up to the caret. The event comes last, so its handlers find the field up to date.
  _caret = _mark = caret;
  const bool isChanged = *_value != text;
  _value = std::move(text);
  ShowText();
  if (isChanged) {
    ChangedEvent(*_value);
  }
}

void TextField::OnText(std::string_view text) {
  if (_isFocused && IsUsable()) {
    Insert(text);
  }
}

void TextField::Erase(bool isForward) {
  size_t from = std::min(_caret, _mark);
  size_t to = std::max(_caret, _mark);
  if (from == to) {
    // With nothing marked the range grows by one letter; at the end of the text towards which it
    // would grow it stays empty, and `Change` then raises no event.
    isForward ? utf8::Forward(*_value, to) : utf8::Back(*_value, from);
  }
  std::string next = *_value;
  next.erase(from, to - from);
  Change(std::move(next), from);
}

void TextField::MoveCaret(size_t caret, bool marks) {
  _caret = caret;
  _mark = marks ? _mark : caret;
  ShowText();
}

void TextField::MoveLine(int lines, bool marks) {
  const TextLayout& layout = _text->Layout();
  const Rect caret = layout.CaretAt(ShownPlace(_caret));
  MoveCaret(
      ValuePlace(layout.PlaceAt({caret.x, caret.Center().y - static_cast<float>(lines) * caret.height})),
      marks);
}

void TextField::OnKey(const KeyPress& press) {
  if (!_isFocused || !IsUsable()) {
    return;
  }
  const std::string marked =
      _value->substr(std::min(_caret, _mark), std::max(_caret, _mark) - std::min(_caret, _mark));
  size_t caret = _caret;
  switch (press.key) {
    case Key::BACKSPACE:
      return Erase(false);
    case Key::DELETE:
      return Erase(true);
    case Key::LEFT:
      utf8::Back(*_value, caret);
      return MoveCaret(caret, press.isShift);
    case Key::RIGHT:
      utf8::Forward(*_value, caret);
      return MoveCaret(caret, press.isShift);
    case Key::HOME:
      return MoveCaret(0, press.isShift);
    case Key::END:
      return MoveCaret(_value->size(), press.isShift);
    case Key::UP:
    case Key::DOWN:
      return _multiLine ? MoveLine(press.key == Key::UP ? -1 : 1, press.isShift) : void();
    case Key::ENTER:
      return _multiLine ? Insert("\n") : SubmittedEvent(*_value);
    case Key::ESCAPE:
      return Selection::Get().Clear();
    case Key::A:
      return press.isControl ? SelectAll() : void();
    case Key::C:
    case Key::X:
      if (press.isControl && !marked.empty() && !_password) {
        Device::Get().SetClipboard(marked);
        if (press.key == Key::X) {
          Erase(false);
        }
      }
      return;
    case Key::V:
      return press.isControl ? Insert(Device::Get().Clipboard()) : void();
    default:
      return;
  }
}

// A password is shown as dots: places in the shown text and in the value differ.

size_t TextField::ShownPlace(size_t place) const {
  // Each letter counts as one dot of 3 bytes: in `aéb` place 3, behind two letters, becomes 6, and
  // `ValuePlace` turns 6 back into 3.
  return _password ? utf8::Count(std::string_view(*_value).substr(0, place)) * DOT.size() : place;
}

size_t TextField::ValuePlace(size_t shown) const {
  if (!_password) {
    return std::min(shown, _value->size());
  }
  size_t place = 0;
  for (size_t i = 0; i < shown / DOT.size(); ++i) {
    utf8::Forward(*_value, place);
  }
  return place;
}

size_t TextField::PlaceAt(const PointerData& data) const {
  return ValuePlace(_text->Layout().PlaceAt(_text->GetRect().FromScreen(data.position) - _text->Origin()));
}

void TextField::OnPointerDown(PointerData& data) {
  Control::OnPointerDown(data);
  if (!IsUsable()) {
    return;
  }
  Focus();
  // `Focus` has to run before this, as `OnSelect` notes the frame: only a press in the very frame
  // in which the typing began marks everything, a later one sets the caret.
  _isMarkedByPress = *_selectsAll && _focusedIn == Time::Frame();
  if (_isMarkedByPress) {
    SelectAll();
  } else {
    MoveCaret(PlaceAt(data), false);
  }
}

void TextField::OnDrag(PointerData& data) {
  // No finger lies quite still.
  if (_isFocused && !_isMarkedByPress) {
    MoveCaret(PlaceAt(data), true);
  }
}

bool TextField::TakesDrag(const PointerData& data) const {
  const Vector2 way = data.position - data.pressPosition;
  return _multiLine || std::abs(way.x) > std::abs(way.y);
}

void TextField::OnSelect() {
  _isFocused = IsUsable();
  _focusedIn = Time::Frame();
  ShowState();
  ShowText();
}

void TextField::OnDeselect(PointerData*) {
  // The flag falls before the event, so a second deselection, even from a handler, doesn't raise
  // `EndedEvent` again.
  if (std::exchange(_isFocused, false)) {
    ShowState();
    ShowText();
    EndedEvent(*_value);
  }
}

void TextField::OnEnable() {
  Control::OnEnable();
  // Hidden while the player typed, it has lost him: no caret waits for more.
  if (_caretMark) {
    _caretMark->Show(_isFocused, ShownPlace(_caret), ShownPlace(_mark));
    _needsScrolling = true;
  }
}

void TextField::OnDisable() {
  Control::OnDisable();
  // `_isFocused` is still set here, so that an `OnDeselect` caused by the clearing raises
  // `EndedEvent`.
  if (Selection::Get().Current() == &GetObject()) {
    Selection::Get().Clear();
  }
  _isFocused = false;
}

void TextField::ShowState() {
  Control::ShowState();
  DrawEffect effect = GetRect().Effect();
  effect.scale = 1;
  effect.light = IsUsable() ? 1 : effect.light;
  GetRect().SetEffect(effect);
  // Until `Awake` has stored the authored look, `_look` is empty and must not be applied.
  if (_caretMark) {
    GetRect().SetLook(_isFocused ? _look + " " + *_focusLook : _look);
  }
}

void TextField::ShowText() {
  if (!_caretMark) {
    return;
  }
  std::string shown = *_value;
  if (_password) {
    shown.clear();
    for (size_t i = 0; i < utf8::Count(*_value); ++i) {
      shown += DOT;
    }
  }
  _text->SetText(shown);
  if (_placeholder) {
    _placeholder->GetObject().SetActive(_value->empty());
  }
  _caretMark->Show(_isFocused, ShownPlace(_caret), ShownPlace(_mark));
  _needsScrolling = true;
}

void TextField::LateUpdate() {
  if (!std::exchange(_needsScrolling, false) || _multiLine) {
    return;
  }
  // A long text moves so that the caret stays in sight; else its beginning is seen.
  RectTransform& text = _text->GetRect();
  // The caret's x and the text's width below have to come from the new text.
  text.RebuildNow();
  const BoxStyle& style = GetRect().Style();
  const float room = GetRect().Size().x - style.paddingLeft - style.paddingRight - 2;
  const float caret = _text->Layout().CaretAt(ShownPlace(_caret)).x;
  Vector2 place = text.AnchoredPosition();
  const float overhang = std::max(0.0f, text.Size().x - room);
  // The inner clamp moves no further than the caret needs: room 100, width 260, caret 180 and
  // shift 0 give 80, and a caret back at 60 then gives 60. The outer one leaves no gap behind the
  // end of the text.
  _shift = _isFocused ? std::clamp(std::clamp(_shift, caret - room, caret), 0.0f, overhang) : 0;
  // A text with a single anchor is placed by its pivot: pivot 0.5, width 200 and shift 30 give 70,
  // which puts its left edge at -30.
  const float target =
      text.AnchorMin().x == text.AnchorMax().x ? text.Pivot().x * text.Size().x - _shift : -_shift;
  if (text.AnchorMin().x == 0 && place.x != target) {
    text.SetAnchoredPosition({target, place.y});
  }
}

COMPONENT(CaretMark);
COMPONENT(TextField);
OPERATION(TextField, Focus);
