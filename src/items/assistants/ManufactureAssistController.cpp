/*
 * Moves items between the inventory and the helper and keeps the model in step with the server.
 * News from the server goes through HandleNews, answers to the player's requests through Send, and
 * both end in Change, which updates the model and raises the events. Putting and taking alter the
 * model before the answer is there. News that comes while such a request is open is therefore not
 * applied but asked for again later.
 */
#include "items/assistants/ManufactureAssistController.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "framework/bus/ManufactureAssistScope.h"
#include "framework/Completed.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/services/CraftService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Wire.h"
#include "session/accounts/AccountsModel.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "ui/windows/DialogWindow.h"
#include "views/accounts/SuggestActivateManufactureAccountDialogWindow.h"

using protocol::SameMessage;
using protocol::main::MANUFACTURE;

namespace {

Ref<CraftService> Crafts() { return ServiceFactory::GetService<CraftService>(); }
Ref<InventoryController> Inventory() { return Game::Instance()->Get<InventoryManager>()->Controller(); }
Ref<IArtifactDrop> Drops() { return Game::Instance()->Get<ArtifactDropManager>()->Controller(); }

/// Old news may still name what has come into the inventory since.
void LeaveOutOwn(google::protobuf::RepeatedPtrField<protocol::ArtifactInfo>& items) {
  // Otherwise an item that is already in the inventory would show up with the helper as well.
  const auto inventory = Inventory()->Model();
  const auto own = std::ranges::remove_if(
      items, [&](const auto& item) { return bool(inventory->GetArtifactById(item.art_id())); });
  items.erase(own.begin(), own.end());
}

}  // namespace

// What the server tells

void ManufactureAssistController::HandleRun() {
  Listen(Crafts(), &CraftService::ManufactureDismantleProgressEvent,
         {this, &ManufactureAssistController::HandleProgress});
  // Rewards can leave through either of two events. Both lead to the same rebuilding of the list,
  // so the artifact that the second one brings isn't needed.
  const auto drops = Game::Instance()->Get<ArtifactDropManager>()->Events();
  Listen(drops, &ArtifactDropEvents::OnDropRemoveEvent,
         {this, &ManufactureAssistController::HandleDropChanged});
  Listen(drops, &ArtifactDropEvents::OnArtifactDropRemoveEvent,
         {this, &ManufactureAssistController::HandleArtifactRemoved});
}

void ManufactureAssistController::RequestInfo() {
  AddRequestToken(Crafts()->ManufactureGetInfo())
      ->AddResultHandler({this, &ManufactureAssistController::HandleInfo});
}
// Serves the first request and the repeated one from Send alike. Init completes even if the news
// had to be put aside.
void ManufactureAssistController::HandleInfo(AnswerToken<InfoMessage>& token) {
  HandleNews(*token.Result());
  CompleteInit();
}

void ManufactureAssistController::HandleNews(const InfoMessage& news) {
  // Applying it now could bring back an item just taken or hide one just put. Only the doubt is
  // noted, and Send asks anew once no request is open.
  if (_changesUnderWay > 0) {
    _isInDoubt = true;
    return;
  }
  InfoMessage info = news;
  LeaveOutOwn(*info.mutable_dismantle_slots());
  LeaveOutOwn(*info.mutable_reward_slots());
  const Shared<InfoMessage> rewards = std::make_shared<InfoMessage>(info);
  // Comes before Change, because whoever hears its events reads the model's Drop(), which needs
  // the drop list and the info to match.
  Drops()->SetDrop(MANUFACTURE, ShareRecords(rewards, *rewards->mutable_reward_slots()));
  Change(info);
}

void ManufactureAssistController::Change(const InfoMessage& info) {
  // A handler of the events below may end the feature. These references keep model and events
  // alive until the method is through.
  const auto model = Model();
  const auto events = Events();
  if (!model) {
    return;
  }
  // Compared before SetStatus overwrites the old one. The whole message counts, so a new estimate
  // with the same state is a new status too.
  const bool isNewStatus = info.has_status() && !SameMessage(info.status(), model->Status());
  if (info.has_status()) {
    model->SetStatus(info.status());
  }
  InfoMessage items = info;
  // The stored info carries no status. Otherwise a change of status alone would look like a change
  // of items, and the item would be looked up again.
  items.clear_status();
  const bool isNewInfo = !SameMessage(items, model->Info());
  if (isNewInfo) {
    model->SetInfo(items);
  }
  // Raised only when the model is complete. A new status raises both events, new items alone just
  // the second, and news without any difference none.
  if (isNewStatus) {
    events->DismantleStatusChangedEvent();
  }
  if (isNewStatus || isNewInfo) {
    events->InfoChangedEvent();
  }
}

void ManufactureAssistController::HandleDropChanged(protocol::main::DropTypes dropType) {
  if (dropType != MANUFACTURE) {
    return;
  }
  // Stored info has no status, so this copy leaves the present one alone unless one is added
  // below.
  InfoMessage info = Model()->Info();
  // Rebuilt from what is still in the drop: of three rewards with one sold, two are written back.
  info.clear_reward_slots();
  for (const auto& reward : Model()->Drop()) {
    *info.add_reward_slots() = *reward->ArtifactInfo();
  }
  // While he is still working an empty drop isn't the end, as more may come. Otherwise
  // mutable_status puts an empty status into the message, and Change sets it in place of the old
  // one.
  if (info.reward_slots().empty() && !Model()->IsActive()) {
    // He is free for something new.
    info.mutable_status();
  }
  Change(info);
}

// What the player does

template <class Answer>
Task<bool> ManufactureAssistController::Send(Ref<AnswerToken<Answer>> request) {
  // Counted before the wait, since HandleNews goes by it during that time.
  ++_changesUnderWay;
  const bool isAnswered = co_await Completed(AddRequestToken(request));
  // Lowered whether or not an answer came, so that a lost request doesn't keep shutting out news.
  --_changesUnderWay;
  if (!isAnswered || IsDisposed()) {
    co_return false;
  }
  // Read after the wait and not before it, because the model may have changed in the meantime.
  InfoMessage info = Model()->Info();
  if (request->Result()->has_status()) {
    *info.mutable_status() = request->Result()->status();
  }
  Change(info);
  // With two requests open, the first answer leaves the count at 1 and the doubt in place. The
  // second brings it to 0, clears the doubt and asks once for both.
  if (_changesUnderWay == 0 && std::exchange(_isInDoubt, false)) {
    RequestInfo();
  }
  co_return true;
}

bool ManufactureAssistController::TryPut(const Ref<ArtifactData>& artifact) {
  const auto inventory = Inventory();
  if (!inventory->Model()->Holds(*artifact)) {
    return false;
  }
  // He takes one item at a time, so a second would push the first out of the model.
  if (Model()->CurrentDismantledArtifact()) {
    const auto args = Make<AlertArgs>();
    args->Description = GameLocalization::GetValue("ASSISTANTS/MANUFACTURE/DISMANTLE_SLOT_BUSY");
    Alert::Show(args);
    return false;
  }
  if (!Model()->Account()) {
    SuggestActivateManufactureAccountDialogWindow::Show(
        Game::Instance()->Get<AccountsManager>()->Model()->ManufactureAccount);
    return false;
  }
  // Noted before the slot is emptied. It serves that change and, as LastSlotId, a later take.
  const int32_t slotId = artifact->SlotId();
  InfoMessage info = Model()->Info();
  *info.add_dismantle_slots() = *artifact->ArtifactInfo();
  // The size of the pile at the start. TotalStackSize subtracts what is left from it, so nothing
  // counts as done yet.
  info.set_total_stack_size(static_cast<uint32_t>(artifact->CurrentDurability()));
  Routine::Start(Send(Crafts()->ManufacturePutArtifact(artifact->ArtifactId())));
  Model()->LastSlotId = slotId;
  // The slot is emptied before Change raises its events, so that listeners don't find the item in
  // both places.
  inventory->ParseSlotChanges({{slotId, {}, {}}});
  Change(info);
  return true;
}

Task<> ManufactureAssistController::MakeRoomAndTake() {
  const auto artifact = Model()->CurrentDismantledArtifact();
  // Making room can take a while, and by then the controller may be disposed or another item may
  // lie there. The captured reference keeps the controller itself alive, and Model() is read only
  // after the disposal check.
  const auto isWanted = [self = Ref<ManufactureAssistController>(this), artifact] {
    return artifact && !self->IsDisposed() && self->Model()->CurrentDismantledArtifact() == artifact;
  };
  const int32_t freeSlot =
      co_await Inventory()->MiddlewareActions()->ResolveEmptySlots(1, InvetoryScope::ALL, isWanted);
  // A negative slot means that no room was made. The item is checked again, as it may have changed
  // during the wait.
  if (freeSlot < 0 || !isWanted()) {
    co_return;
  }
  // The slot number is used up here. Left standing, it would be sent for a later item that didn't
  // come from there.
  const auto request = Crafts()->ManufactureTakeArtifact(
      artifact->ArtifactId(), static_cast<uint32_t>(std::exchange(Model()->LastSlotId, 0)));
  InfoMessage info = Model()->Info();
  info.clear_dismantle_slots();
  // Shown as gone before the request is awaited.
  Change(info);
  co_await Send(request);
}

Task<> ManufactureAssistController::SendDismantle(uint32_t stackSize) {
  // Nothing is altered in advance here: the new state comes with the answer's status.
  const bool isAnswered = co_await Send(Crafts()->ManufactureDismantle(stackSize));
  if (isAnswered) {
    // Published only after an answer. A size of 0 is passed on as it is and means the whole pile.
    EventBus::Instance().ManufactureAssistScope->DismantleStartEvent.Publish(
        [&](auto& args) { args.StackSize = stackSize; });
  }
}

void ManufactureAssistController::TakeAll() {
  if (!Model()->Info().reward_slots().empty()) {
    Drops()->TakeAllDrop(MANUFACTURE);
  }
}
void ManufactureAssistController::SellAll() {
  if (!Model()->Info().reward_slots().empty()) {
    Drops()->SellAllDrop(MANUFACTURE);
  }
}
