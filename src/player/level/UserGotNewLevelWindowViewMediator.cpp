/*
 * Decides what the level window shows and when it can be left. The reward button doubles as the
 * state: it is active until the reward is asked for, and the close button takes its place after
 * that. A click sends the shown level to the controller, and the events that answer it play the
 * ending, close the window at once or bring the reward button back.
 */
#include "player/level/UserGotNewLevelWindowViewMediator.h"

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

void UserGotNewLevelWindowViewMediator::SetupView(const Ref<UserGotNewLevelWindow>& window) {
  using Mediator = UserGotNewLevelWindowViewMediator;
  Listen(window->GetRewardButton(), &Button::ClickedEvent, {this, &Mediator::HandleGetReward});
  Listen(Events(), &UserInterfaceEvents::UserLevelGetRewardStateChangedEvent,
         {this, &Mediator::HandleRewardState});
  Listen(Events(), &UserInterfaceEvents::UserLevelRewardLostEvent, {this, &Mediator::HandleRewardLost});
  Listen(Model()->User(), &UserData::OnUserLevelChangedEvent, {this, &Mediator::ShowLevelUnlessAsked});
  ShowWayOut(false);
  ShowLevel();
}

void UserGotNewLevelWindowViewMediator::ShowWayOut(bool isOpen) {
  View()->GetRewardButton().GetObject().SetActive(!isOpen);
  View()->CloseButton().GetObject().SetActive(isOpen);
}

void UserGotNewLevelWindowViewMediator::ShowLevel() {
  const Dicts dicts = Model()->Game()->Get<IDictProvider>()->D();
  _level = Model()->User()->Level();
  std::vector<UserGotNewLevelWindow::ResourceRewardData> rewards;
  // A level without a row is still shown, with no rewards.
  if (const auto row = DictExt::GetUserLevelDic(dicts, _level)) {
    const auto& reward = row->reward_explicit_get();
    for (const auto resource : ResourceSetExt::GetNonZeroResourcesesIds(reward)) {
      const auto look = DictExt::GetResourcesDic(dicts, resource);
      rewards.push_back({.Resource = resource,
                         .AssetId = look ? ResourcesDicExt::GetIcon256AssetId(*look) : "",
                         .Value = ResourceSetExt::GetValue(reward, resource)});
    }
  }
  View()->Show(_level, rewards);
}

void UserGotNewLevelWindowViewMediator::ShowLevelUnlessAsked() {
  // ShowWayOut sets this flag, so an inactive button means that the reward was asked for and
  // _level must stay what it was.
  if (View()->GetRewardButton().GetObject().IsActiveSelf()) {
    ShowLevel();
  }
}

void UserGotNewLevelWindowViewMediator::HandleGetReward() {
  // Goes before the request: if the loss were reported during the call, switching afterwards would
  // hide the reward button that HandleRewardLost had just brought back.
  ShowWayOut(true);
  Controller()->GetUserLevelReward(_level);
}

void UserGotNewLevelWindowViewMediator::HandleRewardState(bool isGiven) {
  if (isGiven) {
    View()->CloseWithReward();
  } else {
    View()->Close(WindowCloseReason::close);
  }
}

void UserGotNewLevelWindowViewMediator::HandleRewardLost() {
  ShowWayOut(false);
  // Makes up for a change that ShowLevelUnlessAsked held back: if 7 is shown and the player
  // reached 8 while waiting, 8 is shown now.
  if (_level != Model()->User()->Level()) {
    ShowLevel();
  }
}
