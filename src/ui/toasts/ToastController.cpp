/*
 * Shows toasts in a stack of up to _maxToastCount and lets the rest wait. Show queues the data,
 * HandleQueue fills the free places and starts a timer for the front toast, ShiftQueue hides that
 * one and moves the others forward, and HandleShifted fills up again. Thus the two delayed calls
 * take turns. The stack as a whole can move to a ToastPlace and back.
 */
#include "ui/toasts/ToastController.h"

#include <algorithm>

#include "engine/scene/Templates.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "ui/assets/AssetTable.h"
#include "ui/assets/GameImage.h"
#include "ui/GameTable.h"
#include "ui/toasts/ToastPlace.h"
#include "ui/toasts/ToastView.h"

namespace {

constexpr Vector2 ICON_SIZE{64, 64};

// Raises the letters a to z alone and puts nothing between words: a theme called NewLevel would
// end in NEWLEVEL.
std::string KeyOf(std::string_view prefix, ToastTheme theme) {
  std::string key(prefix);
  for (const char letter : EnumName(theme)) {
    key += letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 'a' + 'A') : letter;
  }
  return key;
}

}  // namespace

Ref<ToastData> ToastData::Create(ToastTheme theme, std::string message) {
  // Stays empty if the table has no picture for the theme.
  Ref<SceneObject> icon;
  // Nobody knows the pictures before the game runs.
  if (const auto id = AssetTable::Get().GetUIResourceAssetId(KeyOf("TOAST_THEME_ICON_", theme));
      !id.empty()) {
    const auto image = CopyOf(IApp::Instance().ToastController().IconTemplate().Original(), nullptr);
    image->GetRect().SetSize(ICON_SIZE);
    image->SetAssetId(id);
    icon = &image->GetObject();
  }
  return Create(theme, std::move(message), std::move(icon));
}

Ref<ToastData> ToastData::Create(ToastTheme theme, std::string message, Ref<SceneObject> content) {
  auto data = Make<ToastData>();
  data->Theme = theme;
  data->Title = GameLocalization::GetTranslation(KeyOf("TOAST_THEME_TITLE_", theme));
  data->Message = std::move(message);
  data->Content = std::move(content);
  return data;
}

void ToastData::Dispose() {
  // Emptied first, so a second call does nothing.
  if (auto content = std::exchange(Content, {})) {
    content->Destroy();
  }
}

void ToastController::Show(ToastTheme theme, std::string message) {
  Show(ToastData::Create(theme, std::move(message)));
}

void ToastController::Show(Ref<ToastData> data) {
  if (const auto reason = GameTable::Get().GetToastRefusal()) {
    Debug::Log("Toast Skip Reason: {0}", *reason);
    // Content that no view will show has to be destroyed here.
    data->Dispose();
    return;
  }
  _toastQueue.push_back(std::move(data));
  HandleQueue();
}

void ToastController::HandleQueue() {
  // The toasts are still moving; HandleShifted calls this again, so what waits isn't lost.
  if (_shiftToastsDelayedCall.IsRunning()) {
    return;
  }
  while (_currentToastView.size() < static_cast<size_t>(_maxToastCount) && !_toastQueue.empty()) {
    const Ref<ToastData> data = std::move(_toastQueue.front());
    _toastQueue.pop_front();
    auto view = _toastViewTemplate.Make(_container.Get());
    view->Show(*data, _currentToastView.size());
    // The size before push_back is the new toast's place: with two shown and an _elementSize of
    // 100 it stands at -200.
    view->GetRect().SetAnchoredPosition({0, -static_cast<float>(_currentToastView.size()) * _elementSize});
    _currentToastView.push_back(std::move(view));
  }
  if (!_updateQueueDelayedCall.IsRunning() && !_currentToastView.empty()) {
    // A toast added at index 2 was already on view while the two before it ran out, so its own
    // time is shorter: 9 seconds become 1, or 0.5 at a speed of 2.
    const float crowd = static_cast<float>(_currentToastView.front()->AddedAtIndex() + 1);
    _updateQueueDelayedCall =
        DelayedCall(_defaultDuration / (crowd * crowd) / GetSpeedCoef(), {this, &ToastController::ShiftQueue})
            .RealTime();
  }
}

// With 5 waiting, a _maxSpeedQueueSize of 10 and a _maxSpeedCoef of 2 this gives 2. A queue beyond
// that size adds no more speed, and the lower bound of 1 keeps the divisor from being 0.
float ToastController::GetSpeedCoef() const {
  const float waiting =
      static_cast<float>(_toastQueue.size()) / static_cast<float>(std::max(*_maxSpeedQueueSize, 1));
  return 1 + _maxSpeedCoef * std::min(waiting, 1.0f);
}

void ToastController::ShiftQueue() {
  // Within its own callback it still counts as running.
  _updateQueueDelayedCall = {};
  // There is a front toast: the timer starts only while one is shown, and StopAll kills it.
  _currentToastView.front()->Hide();
  _currentToastView.erase(_currentToastView.begin());
  for (size_t i = 0; i < _currentToastView.size(); ++i) {
    Tween::AnchoredMoveY(*_currentToastView[i], -static_cast<float>(i) * _elementSize, _shiftDuration)
        .Ease(Ease::IN_OUT_QUAD)
        .RealTime();
  }
  _shiftToastsDelayedCall = DelayedCall(_shiftDuration, {this, &ToastController::HandleShifted}).RealTime();
}

void ToastController::HandleShifted() {
  _shiftToastsDelayedCall = {};
  HandleQueue();
}

ToastController::Place ToastController::PlaceOf(const RectTransform& rect) {
  return {rect.AnchorMin(), rect.AnchorMax(), rect.Pivot(), rect.AnchoredPosition(), rect.Style().width};
}
void ToastController::StandAt(const Place& place) {
  RectTransform& rect = GetRect();
  // Read before pivot and anchors change, since the tween below has to start from the old place.
  const Vector3 before = GetObject().Position();
  _move.Kill();
  rect.SetPivot(place.pivot);
  rect.SetAnchors(place.anchorMin, place.anchorMax);
  rect.SetAnchoredPosition(place.position);
  rect.SetSize({place.width, rect.Style().height});
  if (!_currentToastView.empty()) {
    // Who is reading one sees where it goes.
    GetObject().SetPosition(before);
    _move = Tween::AnchoredMove(*this, place.position, _shiftDuration).Ease(Ease::IN_OUT_QUAD).RealTime();
  }
}

void ToastController::MoveTo(const ToastPlace& place) {
  // _home isn't overwritten here, so MoveBack still finds it after several places.
  _place = &place;
  StandAt(PlaceOf(place.GetRect()));
}
void ToastController::MoveBack(const ToastPlace& place) {
  // The next scene may have its own already.
  if (_place.Get() == &place) {
    _place = nullptr;
    StandAt(_home);
  }
}

void ToastController::StopAll() {
  // The timers have to end with the stack, as ShiftQueue needs a front toast.
  _updateQueueDelayedCall.Kill();
  _shiftToastsDelayedCall.Kill();
  for (const auto& view : std::exchange(_currentToastView, {})) {
    view->GetObject().Destroy();
  }
  for (const auto& data : std::exchange(_toastQueue, {})) {
    // These never reached a view, so their content ends here.
    data->Dispose();
  }
}

COMPONENT(ToastController);
