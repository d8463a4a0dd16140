/*
 * Sends the craft requests and spreads their answers. Any message that tells the slots, whether a
 * requested list, a pushed event or the reply to a start, opening, speedup or cancel, ends in
 * StoreSlots, which updates the drop manager, the model and the listeners in that order. The
 * player's actions run as coroutines that can outlast the window, so IsDisposed is asked before
 * the model is touched. Finished goods are kept in the drop manager, and their removal there leads
 * to a new request for the slots.
 */
#include "items/craft/CraftController.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/CraftScope.h"
#include "framework/Completed.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/services/CraftService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/ArtifactDropManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using protocol::craft::ProtoCancelCraftAns;
using protocol::craft::ProtoCraftSlotsChangedEvt;
using protocol::craft::ProtoGetUserCraftSlotsInfoAns;
using protocol::craft::ProtoGetUserProfessionsAns;
using protocol::craft::ProtoGetUserSchemesAns;
using protocol::craft::ProtoSpeedupCraftAns;
using protocol::craft::UserCraftSlotInfo;
using protocol::craft::UserScheme;
using protocol::main::MULTIDROP;

namespace {

Ref<CraftService> Crafts() { return ServiceFactory::GetService<CraftService>(); }

void ShowError(const std::string& text) { IApp::Instance().ToastController().Show(ToastTheme::Error, text); }

}  // namespace

CraftController::CraftController(Ref<CraftModel> model, Ref<CraftEvents> events, Ref<Payer> payer)
    : AbstractController(std::move(model), std::move(events)), _payer(std::move(payer)) {}
CraftController::~CraftController() = default;

void CraftController::HandleRun() {
  // These two bring new data along with the event. The account and drop events below just trigger
  // a new request for the slots.
  Listen(Crafts(), &CraftService::SchemeChangedEvent, {this, &CraftController::HandleSchemeChanged});
  Listen(Crafts(), &CraftService::CraftSlotsChangedEvent, {this, &CraftController::HandleSlotsChanged});
  Listen(ServiceFactory::GetService<ServicesService>(), &ServicesService::AccountChangedEvent,
         {this, &CraftController::HandleAccountChanged});
  const auto drops = Game::Instance()->Get<ArtifactDropManager>()->Events();
  Listen(drops, &ArtifactDropEvents::OnDropRemoveEvent, {this, &CraftController::HandleDropRemoved});
  Listen(drops, &ArtifactDropEvents::OnArtifactDropRemoveEvent,
         {this, &CraftController::HandleArtifactRemoved});
}

void CraftController::RequestFirstData() {
  GetUserCraftSlotsInfo();
  // The answer to this request is the one that completes the initialisation, so slots and
  // professions may arrive before or after it.
  AddRequestToken(Crafts()->GetUserSchemes())->AddResultHandler({this, &CraftController::HandleSchemes});
  GetUserProfessions();
}

void CraftController::GetUserProfessions() {
  AddRequestToken(Crafts()->GetUserProfessions())
      ->AddResultHandler({this, &CraftController::HandleProfessions});
}
void CraftController::GetUserCraftSlotsInfo() {
  AddRequestToken(Crafts()->GetUserCraftSlotsInfo())->AddResultHandler({this, &CraftController::HandleSlots});
}

void CraftController::HandleProfessions(AnswerToken<ProtoGetUserProfessionsAns>& token) {
  const auto professions = ShareRecords(token.Result(), *token.Result()->mutable_professions());
  // The first profession is the one that counts. An empty answer leaves the model as it was and
  // raises no event.
  if (!professions.empty()) {
    Model()->SetProfession(professions.front());
    Events()->ProfessionRequestedEvent();
  }
}
void CraftController::HandleSlots(AnswerToken<ProtoGetUserCraftSlotsInfoAns>& token) {
  StoreSlots(token.Result());
}
void CraftController::HandleSchemes(AnswerToken<ProtoGetUserSchemesAns>& token) {
  Model()->PopulateSchemes(ShareRecords(token.Result(), *token.Result()->mutable_schemes()));
  Events()->SchemesRequestedEvent();
  // Comes last, when the schemes are in the model and the listeners have been told.
  CompleteInit();
}

void CraftController::HandleSchemeChanged(const Shared<UserScheme>& scheme) {
  Model()->ChangeScheme(scheme);
  Events()->SchemeChangedEvent();
}
void CraftController::HandleSlotsChanged(const Shared<ProtoCraftSlotsChangedEvt>& news) { StoreSlots(news); }
void CraftController::HandleDropRemoved(protocol::main::DropTypes dropType) {
  // StoreSlots files crafted goods under this drop type, so removals of other types do not concern
  // the slots.
  if (dropType == MULTIDROP) {
    GetUserCraftSlotsInfo();
  }
}
void CraftController::HandleAccountChanged(const Shared<protocol::AccountInfo>& account) {
  if (account->account_id() == protocol::dic::AccountDic::MANUFACTURE_ACCOUNT) {
    GetUserCraftSlotsInfo();
  }
}

// Works for any message with a slots field. The order matters: listeners of the slots event ask
// GoodsOf, which reads the drop manager, so the goods have to be there before the event is raised.
template <class Message>
void CraftController::StoreSlots(const Shared<Message>& message) {
  const auto slots = ShareRecords(message, *message->mutable_slots());
  std::vector<Shared<protocol::ArtifactInfo>> goods;
  for (const auto& slot : slots) {
    // Joins the goods of all slots into one list: slots with 2, 0 and 3 artifacts give 5 entries.
    // Which slot an entry came from is not kept here; GoodsOf finds it again by artifact id.
    std::ranges::copy(ShareRecords(slot, *slot->mutable_artifacts_info()), std::back_inserter(goods));
  }
  // Done for a disposed controller too, since the drop manager belongs to the game and not to the
  // window.
  Game::Instance()->Get<ArtifactDropManager>()->Controller()->SetDrop(MULTIDROP, goods);
  if (IsDisposed()) {
    return;
  }
  // The model is set before both events, so their listeners already read the new slots from it.
  Model()->SetCraftSlots(slots);
  Events()->CraftSlotsRequestedEvent();
  EventBus::Instance().CraftScope->CraftSlotsRequestedEvent.Publish([&](auto& args) { args.Slots = slots; });
}

// What the player does

Task<> CraftController::SendStart(uint32_t schemeId, uint32_t quantity) {
  // Start, opening and speedup wait through the payer; cancel and removal further down go straight
  // to the service.
  const auto request = _payer->Await(Crafts()->StartCraft(schemeId, quantity));
  const bool isAnswered = co_await Completed(request);
  // A true result from the chain ends the action here. The slots are stored when an answer has
  // come and the chain does not take its code for an error.
  if (isAnswered && !HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors(),
                                      ExpectedStartCraftErrors())) {
    StoreSlots(request->Result());
    // StoreSlots returns early for a disposed controller, yet this event still goes out: the bus
    // is global and the craft has begun.
    EventBus::Instance().CraftScope->StartCraftEvent.Publish([&](auto& args) {
      args.SchemeId = schemeId;
      args.Quantity = quantity;
    });
  }
}

Task<> CraftController::SendOpen(uint32_t slotId, Callback<void()> opened) {
  const auto request = _payer->Await(Crafts()->OpenCraftSlot(slotId));
  const bool isAnswered = co_await Completed(request);
  if (isAnswered && !HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors(),
                                      ExpectedOpenCraftSlotErrors())) {
    StoreSlots(request->Result());
    // The callback may lead back into the window, as ChooseQuantity does after a purchase, so it
    // is dropped once the controller is disposed. It follows StoreSlots so that it finds the new
    // slot in the model.
    if (!IsDisposed()) {
      opened();
    }
  }
}

Task<> CraftController::SendSpeedup(uint32_t slotId) {
  const auto request = _payer->Await(Crafts()->SpeedupCraft(slotId));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered) {
    co_return;
  }
  const int32_t code = request->Result()->error_code();
  // The two slot errors have texts of their own and are tested first, as the chain below is given
  // just the billing errors.
  if (code == ProtoSpeedupCraftAns::HAS_NOT_SUCH_SLOT) {
    ShowError(GetValue("CRAFT/SLOT_NOT_FOUND"));
  } else if (code == ProtoSpeedupCraftAns::SLOT_IS_EMPTY) {
    ShowError(GetValue("CRAFT/ACTIVE_SLOT"));
  } else if (!HandleErrorChain(code, ExpectedBillingErrors())) {
    StoreSlots(request->Result());
    if (!IsDisposed()) {
      // StoreSlots does not touch the profession, so it is asked for separately.
      GetUserProfessions();
    }
  }
}

Task<> CraftController::SendCancel(uint32_t slotId) {
  const auto request = Crafts()->CancelCraft(slotId);
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered) {
    co_return;
  }
  if (request->Result()->error_code() == ProtoCancelCraftAns::SLOT_NOT_FOUND) {
    ShowError(GetValue("CRAFT/SLOT_NOT_FOUND"));
  } else if (request->Result()->error_code() >= 0 || request->Result()->slots_size() > 0) {
    // Reached with a code of 0 or more, and also with a negative one if the answer still brings
    // slots. A negative code without slots changes nothing.
    StoreSlots(request->Result());
  }
}

Task<> CraftController::SendRemove(uint32_t schemeId) {
  const auto request = Crafts()->RemoveUserSheme(schemeId);
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered) {
    co_return;
  }
  // A running craft is explained in a dialog. Other negative codes appear as a toast with the
  // server's own message.
  if (request->Result()->error_code() == protocol::craft::CRAFT_IS_ACTIVE) {
    DialogWindow::Show(GetValue("DELETE_CRAFT_SCHEME_WINDOW/TITLE"),
                       GetValue("CRAFT/DELETE_FAILURE_DESCRIPTION"), GetValue("BLITZ/CONTINUE"));
  } else if (request->Result()->error_code() < 0) {
    ShowError(request->Result()->error_message());
  } else if (!IsDisposed()) {
    // The model is changed by hand here, and the event is the one used for a pushed scheme change,
    // so the same listeners redraw.
    Model()->RemoveScheme(schemeId);
    Events()->SchemeChangedEvent();
  }
}

std::vector<Ref<ArtifactData>> CraftController::GoodsOf(const UserCraftSlotInfo& slot) const {
  // The drop manager holds the goods of all slots together, so they are cut down to the ids this
  // slot names. With drops 5, 7 and 9 and a slot that names 7 and 8, just 7 is left, as 8 is no
  // longer among the drops.
  auto goods = Game::Instance()->Get<ArtifactDropManager>()->Controller()->GetDrop(MULTIDROP);
  std::erase_if(goods, [&](const auto& artifact) {
    return std::ranges::none_of(slot.artifacts_info(),
                                [&](const auto& info) { return info.art_id() == artifact->ArtifactId(); });
  });
  return goods;
}
void CraftController::TakeArtifacts(const UserCraftSlotInfo& slot) {
  // The model is not changed here. The drop manager's remove events come back through
  // HandleDropRemoved, which requests the slots again.
  Game::Instance()->Get<ArtifactDropManager>()->Controller()->TakeArtifacts(GoodsOf(slot));
}
void CraftController::SellArtifacts(const UserCraftSlotInfo& slot) {
  Game::Instance()->Get<ArtifactDropManager>()->Controller()->SellArtifacts(GoodsOf(slot));
}
