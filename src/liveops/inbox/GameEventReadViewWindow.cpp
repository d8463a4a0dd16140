/*
 * Shows the letter that the model holds as current, lets the player take what it brings, and runs
 * the actions that are selected in it. The mediator listens to the inbox's events and to the view,
 * and fills the view from the letter. Taking a reward goes to the controller, and the answer comes
 * back as an event: things that were taken out are laid out first, and the actions follow when
 * that is done. With nothing to lay out the actions run at once. After them the state is shown
 * anew, if the letter is still the open one.
 */
#include "liveops/inbox/GameEventReadViewWindow.h"

#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicEventsExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/AudioManager.h"

using protocol::dic::EventActionDic;
using enum GameEventReadViewStates;

// What it offers to do

void AbstractActionOnEventView::SetData(Ref<ActionOnEvent> action) {
  _data = std::move(action);
  _labelField->SetText(_data->Label);
}

void ActionOnEventButton::Awake() {
  AbstractActionOnEventView::Awake();
  _button->ClickedEvent += {this, &ActionOnEventButton::HandleClicked};
}
void ActionOnEventButton::HandleClicked() {
  // Marked before the event goes out, since those who hear it run what is selected.
  Data()->Selected = true;
  TriggeredEvent();
}

void ActionOnEventCheckBox::Awake() {
  AbstractActionOnEventView::Awake();
  _checkBox->ChangedEvent += {this, &ActionOnEventCheckBox::HandleToggled};
}
// The choice lives in the action and not in the box, so a box that is built again for the same
// action shows it as it was left.
void ActionOnEventCheckBox::SetData(Ref<ActionOnEvent> action) {
  AbstractActionOnEventView::SetData(std::move(action));
  _checkBox->SetIsOnSilently(Data()->Selected);
}

// The old views are removed from both places first, so an empty list is the way to show no actions
// at all.
void ActionsOnEventBox::SetActionsOnEvent(const std::vector<Ref<ActionOnEvent>>& actions) {
  for (const SceneObject* place : {&*_buttons, &*_checkBoxes}) {
    for (const auto& view : place->Children()) {
      view->Destroy();
    }
  }
  for (const auto& action : actions) {
    // A mere line has nothing to press.
    if (action->BehaviorType == EventActionDic::BUTTON) {
      Add(*_buttonTemplate.Make(&*_buttons), action);
    } else if (action->BehaviorType == EventActionDic::CHECKBOX) {
      Add(*_checkBoxTemplate.Make(&*_checkBoxes), action);
    }
  }
}

void ActionsOnEventBox::Add(AbstractActionOnEventView& view, const Ref<ActionOnEvent>& action) {
  view.SetData(action);
  view.TriggeredEvent += {this, &ActionsOnEventBox::HandleTriggered};
}

// The letter

void GameEventReadView::SetData(const Ref<GameEventData>& letter) {
  // Old pictures must go before the description is made: Description puts the new ones into the
  // same `_viewOwner`, and clearing it afterwards would take them away again.
  _data = letter;
  for (const auto& picture : _viewOwner->Children()) {
    picture->Destroy();
  }
  _titleField->SetText(letter->Title());
  _descriptionField->SetText(letter->Description(*_viewOwner));
  // An archived letter offers nothing more to do, but the box is still called, to drop the views
  // of the letter before.
  _actionsBox->SetActionsOnEvent(letter->IsArchived() ? std::vector<Ref<ActionOnEvent>>()
                                                      : letter->ActionsOnEvent);
  ShowBanner();
}

void GameEventReadView::ShowBanner() {
  const auto& banner = _data->EventBackground();
  // A full pair of asset ids comes before the addresses. With one id and both addresses the
  // address is used. With neither pair complete the id is set as it is, maybe empty, and the error
  // below tells which letter it was.
  if (banner.HasAssetIds() || !banner.HasPaths()) {
    _backgroundLoader->SetAssetId(banner.EventBannerAssetId);
  } else {
    _backgroundLoader->SetDirectUrl(banner.EventBannerPath);
  }
  if (!banner.HasAssetIds() && !banner.HasPaths()) {
    Debug::LogError("EventType: {0}, EventId: {1} Background Not Found", _data->Info().type_id(),
                    _data->Id());
  }
}

// The listeners come before ShowLetter, as that may ask for the reward straight away and the
// answer arrives through them. The model must have a current letter by now, for ShowLetter reads
// it without a check.
void GameEventReadViewMediator::SetupView(const Ref<GameEventReadView>& view) {
  using Self = GameEventReadViewMediator;
  Listen(Events(), &GameEventsEvents::CurrentReadEventChangedEvent,
         {this, &Self::HandleCurrentReadEventChanged});
  Listen(Events(), &GameEventsEvents::GetRewardCompleteEvent, {this, &Self::HandleGetRewardComplete});
  Listen(Events(), &GameEventsEvents::GetRewardFailedEvent, {this, &Self::HandleGetRewardFailed});
  Listen(view->TakeRewardButton(), &Button::ClickedEvent, {this, &Self::HandleGetReward});
  Listen(view->Rewards(), &RewardsRender::DropProcessCompleteEvent, {this, &Self::HandleActions});
  Listen(view->ActionsBox(), &ActionsOnEventBox::OnActionTriggeredEvent, {this, &Self::HandleActions});
  Listen(view->BackgroundClickHandler(), &ComponentPointerClickHandler::OnClickEvent,
         {this, &Self::OpenInfoPage});
  ShowLetter();
}

void GameEventReadViewMediator::Dispose() {
  // The tween moves the view's scroll area, so it is stopped before the mediator lets go of the
  // view.
  _scrolling.Kill();
  AbstractCozyViewMediator::Dispose();
}

void GameEventReadViewMediator::HandleCurrentReadEventChanged(const Ref<GameEventData>& letter) {
  // Without one the window closes.
  if (letter) {
    ShowLetter();
  }
}

void GameEventReadViewMediator::ShowLetter() {
  const Ref<GameEventData> letter = Model()->CurrentReadEvent;
  const auto view = View();
  view->SetData(letter);
  // The rewards of the letter before are cleared here because the branch below leaves without
  // drawing new ones.
  view->Rewards().RemoveAll();
  PlaySoundOf(*letter);
  if (letter->IsRewardTaken() && letter->ContainsArtifactRewards()) {
    // Some of it may be left.
    view->SetCurrentState(UNKNOWN_STATE);
    HandleGetReward();
    return;
  }
  ShowState();
  Scroll(1, 0);
}

void GameEventReadViewMediator::ShowState() {
  const auto& letter = *View()->Data();
  View()->SetCurrentState(letter.Info().rewards().empty() || letter.IsRewardTaken() ? READ_STATE
                                                                                    : TAKE_REWARD_STATE);
  // HandleGetReward switches the button off while it waits. Here it comes back, so that after a
  // failure the player can try again.
  View()->TakeRewardButton().SetInteractable(true);
  View()->Rewards().SetRewards(RewardInfoExt::ToRewardDataArray(letter.Info().rewards())).Render();
}

void GameEventReadViewMediator::PlaySoundOf(const GameEventData& letter) const {
  const std::string sound = EventTypeDicExt::GetSoundAssetIdShowInReadView(*letter.EventTypeDic());
  const auto audio = Model()->Game()->Get<AudioManager>()->GameAudio();
  // A letter that has been read stays silent when it is opened again.
  if (!letter.IsRead() && !sound.empty() && audio) {
    audio->PlaySound(Model()->Game()->Get<IGameAssetProvider>()->GetAsset(sound));
  }
}

void GameEventReadViewMediator::Scroll(float position, float seconds) {
  // An earlier movement is stopped first, or two tweens would pull at the same position. Even with
  // 0 seconds the jump waits for the delay of a tenth of a second.
  _scrolling.Kill();
  _scrolling = Tween::To(View()->ContentScrollRect(), &ScrollArea::VerticalPosition,
                         &ScrollArea::SetVerticalPosition, position, seconds)
                   .Delay(0.1f);
}

// What it brings

void GameEventReadViewMediator::HandleGetReward() {
  const Ref<GameEventData> letter = View()->Data();
  // What is in the cache has been taken out already, so it is shown without a new request.
  if (!letter->ArtifactsFromRewardCache.empty() || letter->IsArchived()) {
    HandleGetRewardComplete(letter);
  } else {
    View()->TakeRewardButton().SetInteractable(false);
    Controller()->GetReward(letter);
  }
}

void GameEventReadViewMediator::HandleGetRewardComplete(const Ref<GameEventData>& letter) {
  // Nothing to lay out, as with a letter that brings no artifacts: there is no drop to wait for,
  // so the actions run now.
  if (letter->ArtifactsFromRewardCache.empty()) {
    HandleActions();
    return;
  }
  auto drop = RewardData::Create(protocol::consts::ARTIFACTS_REWARD);
  drop.CustomParams = {protocol::main::EVENT_DROP,
                       {letter->ArtifactsFromRewardCache.begin(), letter->ArtifactsFromRewardCache.end()}};
  View()->SetCurrentState(WORK_WHIT_DROP_STATE);
  View()->Rewards().SetRewards({std::move(drop)}).Render();
  Scroll(0, 1.2f);
}

void GameEventReadViewMediator::HandleGetRewardFailed(const Ref<GameEventData>& letter) {
  // The player may have gone on to another letter while the request was under way. Its state
  // mustn't change because of this answer.
  if (letter == View()->Data()) {
    ShowState();
  }
}

void GameEventReadViewMediator::HandleActions() {
  // Held here by a reference of its own, as the actions may change the current letter or close the
  // window. For the same reason the view is checked again before it is used.
  const Ref<GameEventData> letter = View()->Data();
  Controller()->HandleEventActions(letter);
  // Most letters are put away by that. What has been taken out of another one is gone.
  if (View() && letter == Model()->CurrentReadEvent) {
    ShowState();
  }
}

void GameEventReadViewMediator::OpenInfoPage() {
  // A click on the background of a letter without a page does nothing.
  if (const auto page = View()->Data()->TryGetInfoPageURL()) {
    ExternAppMethods::OpenURL(*page);
  }
}

void GameEventReadViewWindow::OnShow(GameEventReadViewWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  Own(Make<GameEventReadViewMediator>(_view, args.Model, args.Controller->Events(), args.Controller));
}

void GameEventReadViewWindow::OnClose() {
  ClosableBaseWindow::OnClose();
  // Tells the inbox that no letter is open. The mediator's handler passes over the empty letter.
  WindowArgs()->Controller->SetCurrentReadEvent({});
}

COMPONENT_INTERFACE(AbstractActionOnEventView);
COMPONENT(ActionOnEventButton);
COMPONENT(ActionOnEventCheckBox);
COMPONENT(ActionsOnEventBox);
COMPONENT(GameEventReadView);
COMPONENT(GameEventReadViewWindow);
