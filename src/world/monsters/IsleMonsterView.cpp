/*
 * Shows the cloud beside an isle with its monster, or the seconds until the next one. The mediator
 * listens to the isle and either hides the view or gives it new data; a hidden view then waits
 * until the tracker reports the building pictures ready, and fades in. Update keeps the countdown
 * going, and a click travels back to the mediator, which opens the isle's monster window.
 */
#include "world/monsters/IsleMonsterView.h"

#include <cmath>

#include "data/monsters/MonsterData.h"
#include "engine/ui/Collider.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "ui/IGuideTarget.h"
#include "world/isles/BaseIsleView.h"
#include "world/monsters/IslandMonsterToolTipView.h"

COMPONENT(world::IsleMonsterView);

namespace world {

namespace {

constexpr float FADE_DURATION = 0.5f;

}  // namespace

// Knows three cases: a monster present shows its avatar and enables tooltip and guide target; an
// empty place keeps only the countdown; null clears both.
void IsleMonsterView::SetMonster(const Ref<MonsterData>& monster, const Ref<UserData>& loggedUser) {
  const bool isPresent = monster && monster->HasMonster();
  _monster = isPresent ? monster : nullptr;
  _loggedUser = loggedUser;
  _backtime = monster && !isPresent ? monster->Backtime() : nullptr;
  // Update switches it on again with a fresh number, so the old one is not seen meanwhile.
  _backtimeView->GetObject().SetActive(false);
  _avatarAnimation->SetApr(isPresent ? monster->Apr() : nullptr);
  Get<ToolTip>()->SetEnabled(isPresent);
  if (const auto target = Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(isPresent);
  }
}

void IsleMonsterView::Update() {
  // Rounded up, so 2.1 seconds left show as 3 and the last fraction as 1; at zero or below the
  // text disappears.
  const int seconds = _backtime ? static_cast<int>(std::ceil(_backtime->Backtime())) : 0;
  _backtimeView->GetObject().SetActive(seconds > 0);
  _backtimeView->SetText(std::to_string(seconds));
}

void IsleMonsterView::ShowInTime() {
  // UpdateMonster may call this repeatedly while the view is still hidden; the same tracker serves
  // until Hide drops it.
  if (!_tracker) {
    AsyncLoadableContentTracker::Loaders pictures;
    if (const auto isle = GetAbove<BaseIsleView>()) {
      for (const auto& [type, building] : isle->BuildingViews()) {
        pictures.emplace_back(&building->AssetView());
      }
    }
    _tracker = Make<AsyncLoadableContentTracker>();
    _tracker->ReadyEvent += {this, &IsleMonsterView::HandlePicturesReady};
    _tracker->Init(std::move(pictures));
  }
  _tracker->StartTracking();
}

void IsleMonsterView::Show() {
  // Transparent before it becomes active, or it would flash at its old opacity before the fade.
  SetAlpha(0);
  GetObject().SetActive(true);
  _fadeTween.Kill();
  _fadeTween = Tween::Number(this, 0, 1, FADE_DURATION, &IsleMonsterView::SetAlpha);
}

void IsleMonsterView::Hide() {
  // With the field emptied, the next ShowInTime collects the isle's buildings anew.
  if (const auto tracker = std::exchange(_tracker, {})) {
    tracker->Dispose();
  }
  _fadeTween.Kill();
  GetObject().SetActive(false);
}

void IsleMonsterView::SetAlpha(float value) {
  _cloudPlatform->SetColor(_cloudPlatform->GetColor().WithAlpha(value));
  _avatarAnimation->SetAlpha(value);
}

Rect IsleMonsterView::Bounds() const { return Get<Collider>()->Bounds(); }

Ref<BaseToolTipData> IsleMonsterView::GetData() {
  // Checked again, since the monster may have gone after SetMonster stored it.
  const bool isThere = _monster && _monster->HasMonster();
  return Make<ToolTipData<Ref<AbstractMonsterToolTipVO>>>(
      IslandMonsterToolTipView::TOOL_TIP_ID,
      isThere ? Make<IslandMonsterToolTipVO>(_monster, _loggedUser) : Ref<IslandMonsterToolTipVO>());
}

void IsleMonsterView::OnPointerClick(PointerData&) {
  ResolveEvent(*this);
  ClickEvent();
}

Ref<Object> IsleMonsterView::MakeMediator(const UserIsle& isle) {
  return Make<IsleMonsterViewMediator>(Ref<IsleMonsterView>(this), isle.Model(), isle.Events(),
                                       isle.Controller());
}

void IsleMonsterViewMediator::SetupView(const Ref<IsleMonsterView>& view) {
  Listen(Events(), &UserIsleEvents::MonsterChangedEvent,
         {this, &IsleMonsterViewMediator::HandleMonsterChanged});
  Listen(Events(), &UserIsleEvents::IsCurrentChangedEvent,
         {this, &IsleMonsterViewMediator::HandleIsCurrentChanged});
  Listen(Events(), &UserIsleEvents::IsleInformationChangedEvent,
         {this, &IsleMonsterViewMediator::UpdateMonster});
  Listen(view, &IsleMonsterView::ClickEvent, {this, &IsleMonsterViewMediator::HandleClicked});
  // UpdateMonster starts the fade only for a view that is inactive, so it has to be hidden first.
  view->Hide();
  UpdateMonster();
}

void IsleMonsterViewMediator::ResetView(const Ref<IsleMonsterView>& view) {
  view->Hide();
  view->SetMonster({}, {});
}

void IsleMonsterViewMediator::HandleIsCurrentChanged() {
  View()->Hide();
  UpdateMonster();
}

void IsleMonsterViewMediator::UpdateMonster() {
  const Ref<MonsterData> monster = Model()->Monster();
  // Null means no place for a monster at all; an empty place still has data, with its countdown,
  // and is shown.
  if (!Model()->IsCurrentIsle || !monster) {
    View()->Hide();
    return;
  }
  View()->SetMonster(monster, Model()->LoggedUser());
  // The whole world may be hidden.
  if (!View()->GetObject().IsActiveSelf()) {
    // A view already shown just takes the new data, without a second fade.
    View()->ShowInTime();
  }
}

void IsleMonsterViewMediator::HandleClicked() {
  // An isle that is over may still be seen.
  const Ref<MonsterData> monster = Model()->IsDisposed() ? Ref<MonsterData>() : Model()->Monster();
  if (!monster || !monster->HasMonster()) {
    return;
  }
  // Only the model is at hand here, so the isle that can open the window is looked up by id; if
  // none is found, the click does nothing.
  if (const auto isle = Model()->Game()->Get<WorldManager>()->Model()->GetUserIsle(Model()->Id())) {
    isle->ShowMonsterWindow();
  }
}

}  // namespace world
