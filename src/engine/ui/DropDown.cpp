/*
 * Holds an index into a list of texts and builds the list to choose from when it opens. Open puts
 * a sheet over the canvas, hangs panel, view and entries under it and keeps a weak reference to
 * the sheet alone, which IsOpen asks and Close destroys. A click on an entry goes through Choose
 * to Set, which clamps the index, renews the label and raises the event.
 */
#include "engine/ui/DropDown.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"

void DropDown::Set(int index, bool tells) {
  // Without options the upper limit would be -1, below the lower one, which clamp doesn't allow;
  // so it is at least 0.
  index = std::clamp(index, 0, std::max(0, static_cast<int>(_options->size()) - 1));
  if (_value != index) {
    _value = index;
    ShowLabel();
    if (tells) {
      ChangedEvent(index);
    }
  }
}

void DropDown::SetOptions(std::vector<std::string> options) {
  Close();
  _options = std::move(options);
  // Fits the old index to the new list: index 4 with three options becomes 2 and raises the event.
  Set(_value, true);
  // Set renews the label only for a new index, but the text at the same index may differ too.
  ShowLabel();
}

void DropDown::ShowLabel() {
  const auto index = static_cast<size_t>(*_value);
  if (_label) {
    _label->SetText(index < _options->size() ? (*_options)[index] : "");
  }
}

void DropDown::Awake() { ShowLabel(); }

bool DropDown::IsOpen() const { return _opened && _opened->IsAlive(); }

void DropDown::Close() {
  if (IsOpen()) {
    _opened->Destroy();
  }
}

void DropDown::OnDisable() {
  Control::OnDisable();
  Close();
}

void DropDown::OnPointerClick(PointerData&) {
  if (IsUsable()) {
    IsOpen() ? Close() : Open();
  }
}

void DropDown::Choose(int index) {
  Close();
  SetValue(index);
}

void DropDown::Open() {
  const auto canvas = Canvas::Of(GetObject());
  if (IsOpen() || !canvas || _options->empty()) {
    return;
  }
  // A clear sheet over the whole canvas takes the click elsewhere.
  const auto sheet = SceneObject::New("Options", &canvas->GetObject());
  _opened = sheet;
  sheet->GetRect().FillParent();
  sheet->Add<Button>()->ClickedEvent += {this, &DropDown::Close};

  const auto panel = SceneObject::New("Panel", sheet.Get());
  BoxStyle& frame = panel->GetRect().Style();
  frame.look = _listLook;
  frame.layout = LayoutKind::STACK;
  frame.paddingTop = frame.paddingRight = frame.paddingBottom = frame.paddingLeft = 6;
  const auto view = SceneObject::New("View", panel.Get());
  const auto entries = AddEntries(*view);
  const auto area = view->Add<ScrollArea>();

  // The height of the entries is read next, so the layout must run at once. The 12 is the panel's
  // padding, 6 above and 6 below.
  sheet->GetRect().RebuildNow();
  const float wish = entries->GetRect().Size().y + 12;
  RectTransform& rect = panel->GetRect();
  PlaceList(rect, sheet->GetRect(), wish);
  if (rect.Size().y < wish) {
    // Room for the bar beside the entries.
    entries->GetRect().Style().paddingRight = 10;
    entries->GetRect().MarkForRebuild();
  }
  rect.RebuildNow();
  if (_options->size() > 1) {
    // The first option gives 1 and the last 0: of five, index 1 gives 0.75. A single option would
    // divide by zero.
    area->SetVerticalPosition(1 - static_cast<float>(*_value) / static_cast<float>(_options->size() - 1));
  }
}

Ref<SceneObject> DropDown::AddEntries(SceneObject& view) {
  const auto entries = SceneObject::New("Entries", &view);
  BoxStyle& column = entries->GetRect().Style();
  column.layout = LayoutKind::COLUMN;
  column.spacing = {4, 4};
  for (int i = 0; i < static_cast<int>(_options->size()); ++i) {
    const Ref<Button> entry = _option.Make(entries.Get());
    entry->GetBelow<Text>()->SetText((*_options)[static_cast<size_t>(i)]);
    entry->ClickedEvent += {this, &DropDown::Choose, i};
    if (i == _value) {
      entry->GetRect().SetLook(*_chosenLook);
    }
  }
  return entries;
}

void DropDown::PlaceList(RectTransform& list, const RectTransform& sheet, float wish) const {
  const Rect field = GetRect().WorldRect();
  const Vector2 low = sheet.FromScreen(field.Min());
  const Vector2 high = sheet.FromScreen(field.Max());
  const Rect screen = sheet.LocalRect();
  const float roomBelow = low.y - screen.y - 8;
  const float roomAbove = screen.Top() - high.y - 8;
  wish = std::min(*_maxHeight, wish);
  // With a wish of 300 and 200 below, the list goes below if there is 150 above, but above if
  // there is 250.
  const bool isBelow = roomBelow >= std::min(wish, roomAbove);
  list.SetPivot({0, isBelow ? 1.0f : 0.0f});
  list.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  // The room limits the height, though not to less than 40 unless the wish itself is smaller.
  list.SetSize({high.x - low.x, std::min(wish, std::max(40.0f, isBelow ? roomBelow : roomAbove))});
  list.SetAnchoredPosition({low.x, isBelow ? low.y - 4 : high.y + 4});
}

COMPONENT(DropDown);
