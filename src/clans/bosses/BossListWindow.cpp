/*
 * Shows the bosses by groups under tabs, with details of the chosen one, and leads the player to
 * him or to his rewards. The mediator asks for the list, and `InstanceListChangedEvent` brings it
 * to `ShowGroups`, which fills `_instancesByGroupId` and makes the tabs. A change of the tab or of
 * the toggle runs `ShowList`, which needs that map filled. The choice made in the adapter goes on
 * to `ShowDetails` through `SelectedEvent`.
 */
#include "clans/bosses/BossListWindow.h"

#include <algorithm>

#include "clans/bosses/Bosses.h"
#include "data/player/UserData.h"
#include "data/rows/DicBossExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/PopupController.h"
#include "views/requirements/RequirementsView.h"
#include "views/requirements/RequirementsWindow.h"

COMPONENT(boss::BossListItemView);
COMPONENT(boss::BossListAdapter);
COMPONENT(boss::BossListWindow);

using GameLocalization::GetValue;

namespace boss {

// A boss

void BossListItemView::Awake() {
  // The boss is looked up at the click, so the requirements are those of whichever one the row
  // holds then.
  Listen(_questionButton, &Button::ClickedEvent, {this, &BossListItemView::ShowRequirements});
}

void BossListItemView::ApplyArgs() {
  const auto& model = *Record()->Model();
  const BossInfo& info = *model.BossInfo();
  _label->SetText(MonsterDictExt::GetTitle(*info.MonsterDic));
  // Life is asked first: a dead boss gets the default look even if the player is allowed to hunt
  // him.
  _bg->GetRect().SetLook(!model.IsAlive() ? *_bgDefault : model.Allowed() ? *_bgAlive : *_bgAliveNa);
  _progressBar->SetValue(model.CurrentHealthPercent());
  _healthValue->SetText(model.HealthBarValue());
  _backtimeView->SetBackTime(model.NextPhaseBacktime());
  _avatar->SetAssetId(info.AprDic ? AprDicExt::Get256x128AssetId(*info.AprDic) : "");
  _heartIcon->SetActive(model.IsAlive());
  _giftIcon->SetActive(model.IsIParticipated());
  _swordsGiftIcon->SetActive(info.HasLossReward());
  _counter->SetValue(model.NumNotifications());
  _level->SetLevel(info.MonsterDic->level());
}

void BossListItemView::ShowRequirements() {
  const auto& model = *Record()->Model();
  const auto args =
      Make<RequirementsWindowArgs>(model.User(), model.User(), Shared<const protocol::ResourceSet>(),
                                   model.BossInfo()->BossCategoryDic->restrictions());
  args->Title = GetValue("BOSS/RESTRICTIONS_INFO_WINDOW/TITLE");
  args->Description = "";
  RequirementsWindow::Show(args);
}

// The window

void BossListWindow::OnShow(BossListWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  Own(Make<BossListWindowMediator>(Ref<BossListWindow>(this), args.Model, args.Events, args.Controller));
}

void BossListWindow::ShowCount(size_t shown, size_t all) {
  _countLabel->SetText(std::to_string(shown) + "/" + std::to_string(all));
}

void BossListWindow::ShowDetails(const Ref<BossInstance>& instance) {
  // The parts are switched before the early return, so that nothing of the boss chosen before
  // stays when there is none.
  _filteredEmptyListView->SetActive(!instance);
  _avatar->GetObject().SetActive(static_cast<bool>(instance));
  _wiki->GetObject().SetActive(static_cast<bool>(instance));
  _requirementsView->GetObject().SetActive(instance && instance->Model()->IsAlive());
  if (!instance) {
    ShowTexts("", "");
    return;
  }
  const auto& model = *instance->Model();
  const BossInfo& info = *model.BossInfo();
  _wiki->SetData(info.MonsterDic->monster_id(), model.InstanceInfo()->type());
  _avatar->SetAssetId(info.FigureAssetId());
  _requirementsView->SetData(
      Make<RequirementsInfoProvider>(model.User(), model.User(), info.BossCategoryDic->restrictions()));
  ShowState(model);
}

// The action button appears in two cases: he is alive, even if the player may not hunt him, or he
// is dead and the player has led a team against him. `Act` has a branch for each, so a new action
// has to be added in both places.
void BossListWindow::ShowState(const BossInstanceModel& model) {
  if (model.IsAlive()) {
    ShowTexts(
        model.Allowed() ? "BOSS/LIST/STATE_DESC/ALIVE_ALLOWED" : "BOSS/LIST/STATE_DESC/ALIVE_NOT_ALLOWED",
        "BOSS/LIST/TO_ISLE_BTN");
  } else if (model.IsLocked()) {
    ShowTexts("BOSS/LIST/STATE_DESC/LOCKED", "");
  } else if (!model.IsDead()) {
    ShowTexts("", "");
  } else if (model.IsIParticipated()) {
    ShowTexts("BOSS/LIST/STATE_DESC/DEAD_PARTICIPATED", "BOSS/LIST/REWARDS_BTN");
  } else {
    ShowTexts("BOSS/LIST/STATE_DESC/DEAD_NOT_PARTICIPATED", "");
  }
}

void BossListWindow::ShowTexts(std::string_view descriptionKey, std::string_view actionKey) {
  _descriptionLabel->GetObject().SetActive(!descriptionKey.empty());
  _actionButton->GetObject().SetActive(!actionKey.empty());
  _descriptionLabel->SetText(descriptionKey.empty() ? "" : GetValue(descriptionKey));
  _actionButtonLabel->SetText(actionKey.empty() ? "" : GetValue(actionKey));
}

// What it does

void BossListWindowMediator::SetupView(const Ref<BossListWindow>& view) {
  using Self = BossListWindowMediator;
  Listen(Events(), &BossEvents::InstanceListChangedEvent, {this, &Self::ShowGroups});
  // Coming back online asks for the list anew; `ShowGroups` then starts again from the first tab.
  Listen(Events(), &BossEvents::LoggedInAgainEvent, {Controller(), &BossController::GetInstanceList});
  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &Self::ShowList});
  Listen(view->ListAdapter(), &BossListAdapter::SelectedEvent, {this, &Self::HandleSelected});
  Listen(view->ActionButton(), &Button::ClickedEvent, {this, &Self::Act});
  Listen(view->OnlyAllowed(), &GreenToggle::ChangedEvent, {this, &Self::ShowList});
  // Last, so that the answer finds `ShowGroups` already listening.
  Controller()->GetInstanceList();
}

void BossListWindowMediator::ShowGroups(const Instances& instances) {
  View()->StateController().SetCurrentState(instances.empty() ? WindowStates::EMPTY_STATE
                                                              : WindowStates::DEFAULT_STATE);
  if (instances.empty()) {
    return;
  }
  struct Group {
    Row<protocol::dic::BossGroupDic> Dic;
    int Notifications = 0;
  };
  std::vector<Group> groups;
  // Without this a second list would add its bosses to those of the first.
  _instancesByGroupId.clear();
  for (const auto& instance : instances) {
    const uint32_t id = instance->Model()->BossInfo()->BossCategoryDic->group_id();
    auto group = std::ranges::find(groups, id, [](const auto& each) { return each.Dic->group_id(); });
    if (group == groups.end()) {
      // A group is looked up when its first boss is met. If its row is missing, nothing is added
      // to `groups`, so each further boss of it comes here again and is left out with a warning of
      // his own.
      const auto row = DictExt::GetBossGroupDic(Model()->Game()->Get<IDictProvider>()->D(), id);
      if (!row) {
        Debug::LogWarning("Boss {0} isn't listed: the static data lack group {1}", instance->Model()->Id(),
                          id);
        continue;
      }
      // `insert` gives an iterator into the grown vector, so `group` is valid below even if the
      // elements were moved.
      group = groups.insert(groups.end(), {row});
    }
    group->Notifications += instance->Model()->NumNotifications();
    _instancesByGroupId[id].push_back(instance);
  }
  // Stable, so groups with an equal `sort_order` keep the order in which their first bosses came.
  std::ranges::stable_sort(groups, {}, [](const auto& group) { return group.Dic->sort_order(); });
  TabBar::Records tabs;
  for (const auto& group : groups) {
    const uint32_t id = group.Dic->group_id();
    tabs.push_back(Make<TabBarItemData<uint32_t>>(BossGroupDictExt::GetTitle(*group.Dic), id, id));
    tabs.back()->SetCount(group.Notifications);
  }
  // After the map is filled, since choosing a tab leads to `ShowList`, which looks the group up
  // there.
  View()->TabBar().Init(tabs);
  View()->TabBar().SelectByIndex(0);
}

void BossListWindowMediator::ShowList() {
  const auto id = View()->TabBar().SelectedValue<uint32_t>();
  const auto group = _instancesByGroupId.find(id);
  if (group == _instancesByGroupId.end()) {
    Debug::LogWarning("BossListWindowMediator.RenderList TabBar Selected Item NotFound {0}", id);
    return;
  }
  // A copy: the filter must not shorten the group's own list, which the count needs and which
  // returns when the toggle is off. With 3 of 7 bosses allowed the label says 3/7.
  auto shown = group->second;
  if (View()->OnlyAllowed().IsEnabled()) {
    std::erase_if(shown, [](const auto& instance) { return !instance->Model()->Allowed(); });
  }
  View()->ShowCount(shown.size(), group->second.size());
  View()->ListAdapter().SetRecords(shown);
  // `front()` may not be called on an empty vector. A null `Ref` stands for no choice, and
  // `ShowDetails` accepts it.
  View()->ListAdapter().Select(shown.empty() ? Ref<BossInstance>() : shown.front());
}

void BossListWindowMediator::Act() {
  // The state is read at the click and may differ from the one drawn. If he is locked or ended,
  // nothing happens.
  const auto instance = View()->ListAdapter().Selected();
  if (!instance) {
    return;
  }
  const auto& model = *instance->Model();
  const auto game = Model()->Game();
  if (model.IsDead()) {
    game->Get<Bosses>()->ShowBossWindow(instance, BossWindowState::REWARDS_STATE);
  } else if (model.IsAlive()) {
    const auto& place = model.InstanceInfo()->location();
    const auto world = game->Get<WorldManager>();
    // Any place other than a user's isle is taken for a clan's, and its id for a clan's id.
    if (place.type() == protocol::consts::USER_ISLE) {
      world->GoToUserIsleById(place.id());
    } else {
      world->GoToClanIsleById(place.id());
    }
    // Only the journey closes the popups; the way to the rewards doesn't.
    IApp::Instance().PopupController().CloseAllForce();
  }
}

}  // namespace boss
