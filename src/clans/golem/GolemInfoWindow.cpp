/*
 * Runs the window of a clan isle's golem, opened by a press on his building. OnShow builds the
 * model, events, controller and mediator for the isle, and the mediator then redraws single parts
 * as events arrive. The isle supplies level and shield, so these are drawn during setup; equipment
 * waits for the controller's first data, and skills for a press on the info button. Chest, upgrade
 * and armoury are offered for the own golem only. The window closes by itself when the isle is
 * disposed of, the clan is unregistered or a building is finished.
 */
#include "clans/golem/GolemInfoWindow.h"

#include <algorithm>

#include "clans/golem/GolemWindow.h"
#include "clans/golem/WarStatusWindow.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/DicProfileExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/clans/ClansModel.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/isles/ClanBuildingData.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/GolemInventoryManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "world/clan/ClanIsleOpeners.h"

using protocol::consts::BUILDING_GOLEM;
using protocol::dic::ArtikulMenuActionDic;

COMPONENT(GolemEquipmentView);
COMPONENT(GolemInfoWindow);

namespace {

// The constant is there for its initialiser, which registers the opener while statics are set up.
// The building may stand without a golem's data; then only a warning is logged and no window
// opens.
const bool IS_KNOWN = ClanIsleOpeners::Add(BUILDING_GOLEM, [](const Ref<world::ClanIsle>& isle) {
  const auto information = isle->Model()->IsleInformation();
  if (information && information->has_golem_info()) {
    IApp::Instance().PopupController().Show<GolemInfoWindow>(Make<GolemInfoWindowArgs>(isle));
  } else {
    Debug::LogWarning("The isle of clan {0} has a golem's building, but no golem", isle->Id());
  }
});

/// How far the building's next level is; full while nobody works on it.
float ProgressOf(const world::BaseBuildingData& building) {
  // The upgrade time is in milliseconds, the time left in seconds. An upgrade of 60000 with 15
  // seconds left gives 1 - 15 / 60 = 0.75.
  const auto seconds = static_cast<float>(building.UpgradeTime()) / 1000;
  // A duration of zero counts as full and is never divided by. The clamp keeps the bar within its
  // ends if the time left is negative or longer than the whole upgrade.
  return building.IsUpgrading() && seconds > 0
             ? std::clamp(1 - building.UpgradeBacktime()->Backtime() / seconds, 0.0f, 1.0f)
             : 1;
}

}  // namespace

void GolemInfoWindow::OnShow(GolemInfoWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto model = Make<GolemModel>(game, game->Get<UserManager>()->User(), args.ClanIsle);
  const auto events = Make<GolemEvents>();
  const auto controller = Own(Make<GolemController>(model, events));
  // The mediator is made before the controller runs, because the own golem's data is announced
  // without waiting for any answer.
  Own(Make<GolemInfoViewMediator>(this, model, events, controller));
  controller->Run();
  CloseWithOwnClan(*this);
}

void GolemInfoWindow::Init(const UserData& golem, const world::BaseBuildingData& building) {
  const auto& cult = golem.CultDic();
  // A golem without an appearance gets an empty asset id, and one without a cult an empty title in
  // his name.
  _avatar->SetAssetId(golem.Apr() ? AprDicExt::Get1024AssetId(*golem.Apr()->Data()) : "");
  // The nick goes into marked-up text, so it is escaped; otherwise characters of markup in it
  // would be read as formatting.
  _nickField->SetText(StringExt::Replacer(
      GameLocalization::GetTranslation("CLANS/GOLEM/CULT_NICK"),
      {{"golem_name", EscapeMarkup(golem.Nick())}, {"cult", cult ? CultDicExt::GetTitle(*cult) : ""}}));
  _levelView->SetValue(building.Level());
  _levelView->SetIsPremiumExp(golem.IsPremiumExp);
  _levelView->SetExperienceProgress(ProgressOf(building));
  _cultView->SetCultDic(cult);
}

void GolemInfoViewMediator::SetupView(const Ref<GolemInfoWindow>& view) {
  using Mediator = GolemInfoViewMediator;
  const auto model = Model();
  const auto game = model->Game();
  Listen(Events(), &GolemEvents::GolemUserInfoRequestedEvent, {this, &Mediator::ShowAll});
  Listen(Events(), &GolemEvents::GolemSkillsRequestedEvent, {this, &Mediator::ShowSkills});
  // Equipment is changed through the golem's manager and not this window's controller, so its
  // events are heard directly.
  Listen(game->Get<GolemInventoryManager>()->Events(), &GolemInventoryEvents::EquipmentChangedEvent,
         {this, &Mediator::ShowEquipment});
  Listen(model->ClanIsle()->Events(), &world::ClanIsleEvents::BuildingStateChangedEvent,
         {this, &Mediator::ShowBuilding});
  Listen(model->ClanIsle()->Events(), &world::ClanIsleEvents::GolemStateChangedEvent,
         {this, &Mediator::ShowShield});
  Listen(model->ClanIsle()->Events(), &world::ClanIsleEvents::DisposeEvent, {this, &Mediator::HandleEnd});

  Listen(view->InfoButton(), &Button::ClickedEvent, {this, &Mediator::HandleInfo});
  Listen(view->GolemEquipmentView(), &GolemEquipmentView::SlotClickedEvent, {this, &Mediator::HandleSlot});
  Listen(view->ChestButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleChest});
  Listen(view->UpgradeButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleUpgrade});
  Listen(view->WarStatusButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleWarStatus});
  Listen(view->ArmoryButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleArmory});
  Listen(ServiceFactory::GetService<ClansService>(), &ClansService::ClanUnregisteredEvent,
         {this, &Mediator::HandleEnd});
  // Whoever he is now, he is told anew.
  Listen(ServiceFactory::GetService<ClanIsleService>(), &ClanIsleService::BuildingFinishedEvent,
         {this, &Mediator::HandleEnd});

  const bool isOwn = model->IsOwn();
  const auto clans = game->Get<ClansManager>()->Model();
  view->ChestButton().GetObject().SetActive(isOwn);
  // Depends on the player's clan having a golem, not on whose golem is shown: the button is there
  // on a foreign isle too.
  view->WarStatusButton().GetObject().SetActive(clans && clans->GolemUserData());
  view->UpgradeButton().GetObject().SetActive(isOwn);
  view->ArmoryButton().GetObject().SetActive(isOwn);
  const Dicts dicts = game->Get<IDictProvider>()->D();
  for (const auto& slot : view->GolemEquipmentView().GetSlots()) {
    // Without a head user the slots are shown but can't be pressed.
    slot->SetEnabled(model->HeadUser());
    const auto row = DictExt::GetUserSlotsDic(dicts, static_cast<uint32_t>(slot->SlotId()));
    // A slot missing from the tables gets an empty tooltip.
    slot->ToolTip()->SetText(row ? UserSlotsDicExt::GetGolemTitle(*row) : "");
  }
  game->Get<DiscountsManager>()->Handle(Ref<IndexButtonBasic>(&view->UpgradeButton()));
  // The isle is already loaded, so its parts needn't wait for the first data; ShowAll adds the
  // equipment later.
  ShowBuilding();
  ShowShield();
}

void GolemInfoViewMediator::ShowShield() {
  const auto& isle = Model()->ClanIsle()->Model();
  // An isle whose model isn't there counts as having no shield.
  View()->ShowShield(isle && isle->GolemHasShield());
}

void GolemInfoViewMediator::ShowBuilding() {
  // Model and building may each be missing; the window then keeps what it shows.
  if (const auto isle = Model()->ClanIsle()->Model()) {
    if (const auto building = isle->GolemBuildingData()) {
      View()->Init(*Model()->GolemUserData(), *building);
    }
  }
}

void GolemInfoViewMediator::ShowAll() {
  ShowBuilding();
  ShowEquipment();
}

void GolemInfoViewMediator::ShowEquipment() {
  if (const auto& inventory = Model()->InventoryModel()) {
    View()->GolemEquipmentView().SetArtifacts(inventory->Equipment());
  }
  // An open skills box is asked for anew, so that it follows the change of equipment. A closed one
  // costs no request.
  if (View()->SkillsInfoBox().Visible()) {
    Controller()->GetGolemSkills();
  }
}

void GolemInfoViewMediator::ShowSkills() {
  View()->SkillsInfoBox().SetSkills(Model()->GolemUserData(), Model()->GolemSkills);
  // The box opens here, with the answer, and so never appears before its skills are set.
  View()->SkillsInfoBox().SetVisible(true);
}

// Presses

void GolemInfoViewMediator::HandleInfo() {
  // Closing is immediate, while opening only sends the request and leaves the rest to ShowSkills.
  if (View()->SkillsInfoBox().Visible()) {
    View()->SkillsInfoBox().SetVisible(false);
  } else {
    Controller()->GetGolemSkills();
  }
}

void GolemInfoViewMediator::HandleChest() {
  Model()->Game()->Get<GolemInventoryManager>()->ShowChestWindow({});
}

void GolemInfoViewMediator::HandleSlot(EquipmentSlotView& slot) {
  const auto slotId = static_cast<uint32_t>(slot.SlotId());
  ChestWindowOptions options;
  // The chest opens as a choice for one slot, so it offers just what helps to choose, and
  // equipping closes it.
  options.CustomActions = {{ArtikulMenuActionDic::EQUIP_TO_GOLEM, ArtikulMenuActionDic::COMPARE,
                            ArtikulMenuActionDic::INFO_ACTION}};
  options.CloseWindowActions = {ArtikulMenuActionDic::EQUIP_TO_GOLEM};
  // The slot's number is captured by value, because the filter is used after this method has
  // returned. An item whose type lists slots 3 and 4 is shown for either of them; one without a
  // type is left out.
  options.CustomFilter = [slotId](const ArtifactData& artifact) {
    const auto& type = artifact.ArtikulTypeDic();
    return type && std::ranges::count(type->possible_slots(), slotId) > 0 && artifact.IsGolemItem();
  };
  Model()->Game()->Get<GolemInventoryManager>()->ShowChestWindow(std::move(options));
}

void GolemInfoViewMediator::HandleUpgrade() {
  // The upgrade window gets the same isle and golem as this one, so both speak of one building.
  IApp::Instance().PopupController().Show<GolemWindow>(
      Make<GolemWindowArgs>(Model()->ClanIsle(), Model()->GolemUserData()));
}
void GolemInfoViewMediator::HandleWarStatus() { WarStatusWindow::Show(Model()); }
void GolemInfoViewMediator::HandleArmory() {
  Model()->Game()->Get<WorldAxisManager>()->ShowClanEquipmentWindow(0);
}

void GolemInfoViewMediator::HandleEnd() {
  // Another window may have closed all of them by now.
  if (const auto window = View()) {
    window->Close(WindowCloseReason::outside);
  }
}
