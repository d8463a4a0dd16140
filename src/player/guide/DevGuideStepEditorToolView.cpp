/*
 * Ties a form of sliders, toggles, lists and text fields to the layout of one guide step.
 * SetGuideConfig takes the step and FillForm copies its layout into the controls; a change in a
 * control then leads to ReadForm, which builds a new layout and hands it to the config. FillForm
 * writes silently, so that filling the form doesn't set off ReadForm halfway through. A separate
 * button writes the layout out as JSON.
 */
#include "player/guide/DevGuideStepEditorToolView.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/tables/IDictProvider.h"
#include "engine/io/Json.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "protocol/Dic.pb.h"

COMPONENT(guide::DevGuideStepEditorToolView);

namespace guide {

namespace {

/// The names of an enum's members from `first` on, up to the first number without one.
template <class E>
std::vector<std::string> NamesFrom(E first) {
  std::vector<std::string> names;
  // A gap in the numbers ends the list: with members 1, 2 and 4, starting from 1 gives only the
  // names of 1 and 2.
  for (int i = static_cast<int>(first); !EnumName(static_cast<E>(i)).empty(); ++i) {
    names.emplace_back(EnumName(static_cast<E>(i)));
  }
  return names;
}

void Choose(DropDown& list, std::string_view option) {
  const auto& options = list.Options();
  const auto found = std::ranges::find(options, option);
  // An option that isn't in the list selects -1, which Chosen turns into an empty string.
  list.SetValueSilently(found == options.end() ? -1 : static_cast<int>(found - options.begin()));
}

std::string Chosen(const DropDown& list) {
  // A value of -1 becomes a huge number here, so the sign of the list's own value is tested before
  // the index is used.
  const auto index = static_cast<size_t>(list.Value());
  return list.Value() >= 0 && index < list.Options().size() ? list.Options()[index] : "";
}

template <class E>
void ReadEnum(const DropDown& list, E& value) {
  // A name that fits no member leaves the value as it was.
  value = EnumFromName<E>(Chosen(list)).value_or(value);
}

void ShowNumber(TextField& field, float value) { field.SetTextSilently(fmt::format("{}", value)); }

/// What is no number changes nothing.
void ReadNumber(const TextField& field, float& value) {
  std::string_view text = field.GetText();
  // In a text of blanks alone, find_first_not_of gives npos; the minimum cuts that down to the
  // text's length, as remove_prefix may not go beyond it.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  // With nothing left, npos + 1 wraps round to 0 and the result is empty. Otherwise "1.5 " becomes
  // "1.5".
  text = text.substr(0, text.find_last_not_of(' ') + 1);
  value = detail::FromText<float>::Read(text).value_or(value);
}

}  // namespace

// The lists get their options before any control is followed, so setting them can't reach
// ReadForm.
void DevGuideStepEditorToolView::Awake() {
  _aprLayout->SetOptions(NamesFrom(MessageBubbleState::DEFAULT));
  _shape->SetOptions(NamesFrom(TargetPointerShape::CIRCLE));
  _overlapType->SetOptions(NamesFrom(OverlapType::BLACK_SHADE));
  std::vector<std::string> pointers;
  for (const auto& row : Game::Instance()->Get<IDictProvider>()->D()->tutorial_ui_pointers()) {
    pointers.push_back(std::to_string(row.pointer_id()));
  }
  _graphicPointerId->SetOptions(std::move(pointers));

  // Subscribes ReadForm to each control passed in; one handler serves them all, since it reads the
  // whole form anew.
  const auto follow = [this](const auto&... controls) {
    ((controls->ChangedEvent += {this, &DevGuideStepEditorToolView::ReadForm}), ...);
  };
  follow(_aprLayout, _shape, _overlapType, _graphicPointerId, _outlineToggle);
  follow(_messageBlockX, _messageBlockY, _shadeAlpha, _outlineScale, _targetPointerScaleX,
         _targetPointerScaleY, _angle);
  follow(_targetPointerOffsetX, _targetPointerOffsetY, _offsetX, _offsetY, _scaleX, _scaleY);
  _getValuesButton->ClickedEvent += {this, &DevGuideStepEditorToolView::HandleGetValuesButtonClickEvent};
}

void DevGuideStepEditorToolView::SetGuideConfig(Ref<GuideConfig> config) {
  _guideConfig = std::move(config);
  SetCurrentState(_guideConfig ? DevGuideStepEditorToolViewStates::EDIT
                               : DevGuideStepEditorToolViewStates::NOT_AVAIL);
  // An inactive panel keeps the config but leaves its controls unfilled.
  if (_guideConfig && GetObject().IsActive()) {
    FillForm();
  }
}

// Needs a config; SetGuideConfig checks for one before the call.
void DevGuideStepEditorToolView::FillForm() {
  const StepLayoutConfig& layout = _guideConfig->Layout();
  const TargetPointerConfig& target = layout.TargetPointer;
  const GraphicPointerConfig& pointer = layout.GraphicPointerConfig;
  _id->SetText(fmt::format("{} [{}]", _guideConfig->Id.ToString(), _guideConfig->StepDic->elem_id()));
  Choose(*_aprLayout, EnumName(layout.BubbleMessageArgs.State));
  _messageBlockX->SetValueSilently(layout.BubbleMessageArgs.NormalizedX);
  _messageBlockY->SetValueSilently(layout.BubbleMessageArgs.NormalizedY);
  Choose(*_shape, EnumName(target.Shape));
  Choose(*_overlapType, EnumName(target.OverlapType));
  // The shade's strength is offered only for the black shade. ReadForm repeats this, as the type
  // may change while editing.
  _shadeAlphaRow->SetActive(target.OverlapType == OverlapType::BLACK_SHADE);
  _shadeAlpha->SetValueSilently(target.ShadeAlpha);
  // The switch is on when the outline is off.
  _outlineToggle->SetIsOnSilently(target.OutlineDisabled);
  _outlineScale->SetValueSilently(target.OutlineScale);
  _targetPointerScaleX->SetValueSilently(target.ScaleX);
  _targetPointerScaleY->SetValueSilently(target.ScaleY);
  ShowNumber(*_targetPointerOffsetX, target.Offset.x);
  ShowNumber(*_targetPointerOffsetY, target.Offset.y);
  Choose(*_graphicPointerId, std::to_string(pointer.GraphicPointerId));
  _angle->SetValueSilently(pointer.Angle);
  ShowNumber(*_offsetX, pointer.Offset.x);
  ShowNumber(*_offsetY, pointer.Offset.y);
  ShowNumber(*_scaleX, pointer.Scale.x);
  ShowNumber(*_scaleY, pointer.Scale.y);
}

void DevGuideStepEditorToolView::ReadForm() {
  if (!_guideConfig) {
    return;
  }
  // Works on a copy of the present layout, so whatever has no control, or can't be read from one,
  // keeps its value.
  StepLayoutConfig layout = _guideConfig->Layout();
  TargetPointerConfig& target = layout.TargetPointer;
  GraphicPointerConfig& pointer = layout.GraphicPointerConfig;
  ReadEnum(*_aprLayout, layout.BubbleMessageArgs.State);
  layout.BubbleMessageArgs.NormalizedX = _messageBlockX->Value();
  layout.BubbleMessageArgs.NormalizedY = _messageBlockY->Value();
  ReadEnum(*_shape, target.Shape);
  ReadEnum(*_overlapType, target.OverlapType);
  _shadeAlphaRow->SetActive(target.OverlapType == OverlapType::BLACK_SHADE);
  target.ShadeAlpha = _shadeAlpha->Value();
  target.OutlineDisabled = _outlineToggle->IsOn();
  target.OutlineScale = _outlineScale->Value();
  target.ScaleX = _targetPointerScaleX->Value();
  target.ScaleY = _targetPointerScaleY->Value();
  ReadNumber(*_targetPointerOffsetX, target.Offset.x);
  ReadNumber(*_targetPointerOffsetY, target.Offset.y);
  // With nothing chosen, the text is empty and the old id stays.
  pointer.GraphicPointerId =
      detail::FromText<uint32_t>::Read(Chosen(*_graphicPointerId)).value_or(pointer.GraphicPointerId);
  pointer.Angle = _angle->Value();
  ReadNumber(*_offsetX, pointer.Offset.x);
  ReadNumber(*_offsetY, pointer.Offset.y);
  ReadNumber(*_scaleX, pointer.Scale.x);
  ReadNumber(*_scaleY, pointer.Scale.y);
  // Compared as JSON, so typing "2.0" over 2 changes nothing. Only a real difference reaches
  // SetLayout, which marks the layout as edited and raises its event.
  if (ToJson(layout) != ToJson(_guideConfig->Layout())) {
    _guideConfig->SetLayout(std::move(layout));
  }
}

void DevGuideStepEditorToolView::HandleGetValuesButtonClickEvent() {
  _values->SetTextSilently(ToJson(_guideConfig->Layout()));
}

void DevGuideStepEditorToolView::OnBeginDrag(PointerData& data) {
  // Remembers where the panel was gripped, so it doesn't jump to the pointer. Pressed at (110, 50)
  // with the panel at (100, 40), the grip is (10, 10); a pointer at (150, 70) then puts the panel
  // at (140, 60).
  _grip = data.pressPosition - Vector2(GetObject().Position());
}

void DevGuideStepEditorToolView::OnDrag(PointerData& data) { GetObject().SetPosition(data.position - _grip); }

}  // namespace guide
