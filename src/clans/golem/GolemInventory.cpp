/*
 * Builds the golem's inventory model, its controller and the artifact comparer when the own clan
 * has a golem, and lends them to the windows opened from here. Start chooses between building at
 * once and waiting. While it waits, the current isle is followed until its information brings a
 * golem, which is stored in the clan's model before a rebuild. End takes everything down again, so
 * the fields set in Start can be empty between two lives.
 */
#include "clans/golem/GolemInventory.h"

#include "clans/golem/GolemDialogs.h"
#include "clans/golem/GolemInventoryActionsMiddleware.h"
#include "clans/golem/GolemInventoryChestWindow.h"
#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "items/comparer/ArtifactComparerWindow.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/clans/ClansModel.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/inventory/InventoryModel.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<GolemInventoryManager, GolemInventory>("GolemInventoryManager");

}  // namespace

void GolemInventory::Start() {
  const auto clans = Game()->Get<ClansManager>();
  _clanId = clans->OwnClanId();
  // Subscribed before the early return below, so that a change of clan is heard both with a golem
  // and while waiting for one.
  Listen(clans->Events(), &ClansEvents::UserClanStatusChangedEvent,
         {this, &GolemInventory::HandleClanChanged});
  const auto golem = clans->Model() ? clans->Model()->GolemUserData() : Ref<UserData>();
  if (!_clanId || !golem) {
    // Waiting makes sense only inside a clan. Without one no isle could match, and the change of
    // clan above is what starts it anew.
    if (const auto sky = Game()->Get<WorldManager>(); _clanId && sky && sky->Events()) {
      Listen(sky->Events(), &world::WorldControllerEvents::CurrentIsleChangedEvent,
             {this, &GolemInventory::HandleIsleChanged});
    }
    // Having no golem is a finished state too, so readiness is reported without a model or
    // controller.
    ReportReady();
    return;
  }
  const auto dictionaries = Game()->Get<IDictProvider>();
  _model = Make<GolemInventoryModel>(dictionaries, Game()->Get<CacheManager>()->Artifacts(),
                                     Game()->Get<UserManager>()->User(), golem,
                                     Game()->Get<InventoryManager>()->Model());
  _controller = Make<GolemInventoryController>(
      _model, Events(), Make<GolemInventoryActionsMiddleware>(_model, clans), clans->Payer());
  _comparerEvents = Make<ArtifactComparerEvents>();
  _comparerModel = Make<ArtifactComparerModel>(golem, _model);
  _comparerController = Make<ArtifactComparerController>(_comparerModel, _comparerEvents, Events());
  _comparerController->Run();
  // Must come before Run, or an InitEvent raised while the controller starts would be missed.
  ReadyAt(Events(), &GolemInventoryEvents::InitEvent);
  _controller->Run();
}

void GolemInventory::End() {
  SetClanIsle({});
  // The field is emptied before End is called, so whatever runs during the shutdown already finds
  // no controller here.
  if (const auto comparer = std::exchange(_comparerController, {})) {
    comparer->End();
  }
  _comparerModel = nullptr;
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
}

void GolemInventory::HandleClanChanged() {
  // It also tells of another name, and after a lost line of nothing at all.
  const auto clans = Game()->Get<ClansManager>();
  // With no model the known golem is null. So a clan with the same id that has gained a golem also
  // counts as changed, and the same golem under the same id does not.
  const auto golem = _model ? _model->GolemUserData() : Ref<UserData>();
  if (clans->OwnClanId() != _clanId || clans->Model()->GolemUserData() != golem) {
    Rebuild();
  }
}

// Until there is a golem

void GolemInventory::HandleIsleChanged() {
  const auto sky = Game()->Get<WorldManager>()->Model();
  const auto isle = sky ? As<world::ClanIsle>(sky->CurrentIsle()) : Ref<world::ClanIsle>();
  // An isle of another clan is passed on as none, which also drops the subscription to the isle
  // left behind.
  SetClanIsle(isle && isle->Id() == _clanId ? isle : Ref<world::ClanIsle>());
}

void GolemInventory::SetClanIsle(const Ref<world::ClanIsle>& isle) {
  // The old isle is let go before the field is overwritten, as its events can't be reached
  // afterwards.
  if (_clanIsleEvents) {
    _clanIsleEvents->IsleInformationChangedEvent -= {this, &GolemInventory::HandleIsleInformation};
  }
  _clanIsleEvents = isle ? isle->Events() : Ref<world::ClanIsleEvents>();
  if (_clanIsleEvents) {
    _clanIsleEvents->IsleInformationChangedEvent += {this, &GolemInventory::HandleIsleInformation};
    // The information may have come before the subscription, so it is looked at once without
    // waiting for the event.
    HandleIsleInformation();
  }
}

void GolemInventory::HandleIsleInformation() {
  const auto isle = As<world::ClanIsle>(Game()->Get<WorldManager>()->Model()->CurrentIsle());
  const auto information = isle ? isle->Model()->IsleInformation() : nullptr;
  if (!information || !information->has_golem_info() || information->clan_info().clan_id() != _clanId) {
    return;
  }
  const auto clans = Game()->Get<ClansManager>()->Model();
  // Start reads the golem from the clan's model, so the information has to be stored there before
  // Rebuild.
  clans->SetOwnClanIsleInfo(information);
  if (const auto clan = clans->User()->ClanData) {
    clan->Golem = clans->GolemUserData();
  }
  Rebuild();
}

// Windows

void GolemInventory::SellItem(Ref<ArtifactData> artifact) {
  ConfirmSellGolemArtifactWindow::Show(artifact->OwnerUser, {this, &GolemInventory::SellItems}, {artifact});
}
void GolemInventory::SellItems(const InventoryBaseModel::Items& artifacts) {
  for (const auto& artifact : artifacts) {
    // The player confirms some time after the question was put, and End may have dropped the
    // controller by then.
    if (_controller) {
      Routine::Start(_controller->SellItem(artifact));
    }
  }
}

void GolemInventory::ShowChestWindow(ChestWindowOptions options) {
  if (_controller) {
    IApp::Instance().PopupController().Show<GolemInventoryChestWindow>(
        Make<InventoryChestWindowOptions>(std::move(options)));
  }
}

void GolemInventory::ShowArtifactComparerWindow(Ref<ArtifactData> artifact) {
  if (!_comparerController) {
    return;
  }
  const auto args = Make<ArtifactComparerWindowArgs>();
  args->ArtifactData = std::move(artifact);
  args->Model = _comparerModel;
  args->Events = _comparerEvents;
  args->Controller = _comparerController;
  args->SameArticulTypeOnly = true;
  PopupController& popups = IApp::Instance().PopupController();
  // Show may open nothing. Comparing the last window before and after ties just a new one to the
  // clan, and leaves an older one alone.
  const auto before = popups.GetLastWindow<ArtifactComparerWindow>();
  ArtifactComparerWindow::Show(args);
  if (const auto window = popups.GetLastWindow<ArtifactComparerWindow>(); window != before) {
    CloseWithOwnClan(*window);
  }
}
