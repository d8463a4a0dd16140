/*
 * Carries the crafts from the server to the rows and a click back again. The controller turns each
 * list of slots, be it the first answer, a push or the answer to a speedup, into fresh Craft
 * objects in the model and then raises CraftsChangedEvent. The mediator hears that event and hands
 * the model's list to the window, which knows neither the model nor the service. A click on a row
 * goes straight to the controller, and its effect comes back only as a new list of slots.
 */
#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/BillingErrors.h"
#include "net/services/CraftService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModCraft.pb.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/progress/BacktimeView.h"
#include "ui/windows/ClosableBaseWindow.h"

// A whole feature, from the server's module to the window, written as its author would write it: what the
// player is making, how long each still takes, and a button that finishes it at once. Its template is
// tests/gallery/WorkshopWindow.xml.
namespace samples {

using namespace protocol::craft;

/// Something in the making, and what its row shows.
class Craft final : public SelectableListElementArgs<> {
 public:
  // The slot tells its remaining time in milliseconds and BackTime takes seconds, so 90000 becomes
  // 90.
  explicit Craft(const UserCraftSlotInfo& info)
      : Info(info), Left(Make<BackTime>(TimeUtils::MsToSec(info.craft_time_remain()))) {}

  const UserCraftSlotInfo Info;
  const Ref<BackTime> Left;
};

class WorkshopModel final : public AbstractModel {
 public:
  using AbstractModel::AbstractModel;

  // Replaced as a whole by SetSlots, so a Craft kept from an earlier list is no longer among
  // these, even if its slot is.
  std::vector<Ref<Craft>> Crafts;
};

class WorkshopEvents final : public AbstractMVCEvents {
 public:
  Event<> CraftsChangedEvent;
};

class WorkshopController final : public AbstractController<WorkshopModel, WorkshopEvents> {
 public:
  using AbstractController::AbstractController;

  void Finish(const Ref<Craft>& craft) {
    AddBusyRequestToken(_service->SpeedupCraft(craft->Info.slot_id()))
        ->AddResultHandler({this, &WorkshopController::HandleFinished});
  }

 private:
  void HandleRun() override {
    // Pushes replace the list too, so it also follows changes that this window didn't ask for.
    Listen(_service, &CraftService::CraftSlotsChangedEvent, {this, &WorkshopController::HandleSlotsChanged});
  }
  void RequestFirstData() override {
    AddRequestToken(_service->GetUserCraftSlotsInfo())
        ->AddResultHandler({this, &WorkshopController::HandleSlots});
  }

  void HandleSlots(AnswerToken<ProtoGetUserCraftSlotsInfoAns>& token) {
    SetSlots(token.Result()->slots());
    // Comes after SetSlots, so that the model is already filled when the initialisation counts as
    // complete.
    CompleteInit();
  }
  void HandleFinished(AnswerToken<ProtoSpeedupCraftAns>& token) {
    const auto& answer = *token.Result();
    // True means that the error has been dealt with; the answer's slots are then ignored and the
    // list stays as it was.
    if (!ExpectedErrorsHandler::HandleErrorChain(answer.error_code(), ExpectedBillingErrors())) {
      SetSlots(answer.slots());
    }
  }
  void HandleSlotsChanged(const Shared<ProtoCraftSlotsChangedEvt>& push) { SetSlots(push->slots()); }

  // Takes the complete list, not a difference: a slot that is missing here vanishes from the
  // window, and an empty list clears it. The event comes last, because its listener reads the
  // model at once.
  void SetSlots(const google::protobuf::RepeatedPtrField<UserCraftSlotInfo>& slots) {
    Model()->Crafts.clear();
    for (const auto& slot : slots) {
      Model()->Crafts.push_back(Make<Craft>(slot));
    }
    Events()->CraftsChangedEvent();
  }

  const Ref<CraftService> _service = ServiceFactory::GetService<CraftService>();
};

class CraftRow final : public SelectableListElement<Craft> {
  void ApplyArgs() override {
    _quantity->SetText("× " + std::to_string(Args()->Info.quantity()));
    _left->SetBackTime(Args()->Left);
  }

  Authored<Text> _quantity{"_quantity"};
  Authored<BacktimeViewUi> _left{"_left"};
};

class CraftList final : public ScrollGenericBase<RowViewsHolder<CraftRow, Craft>, Craft> {};

class WorkshopWindow final : public ClosableBaseWindow<BaseWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/WorkshopWindow";

  CraftList& List() const { return *_list; }
  // The group is interactable exactly when nothing is awaited, hence the negation.
  void SetWaiting(bool isWaiting) { _list->Get<CanvasGroup>()->SetInteractable(!isWaiting); }

 private:
  void OnShow(BaseWindowArgs& args) override;

  Authored<CraftList> _list{"_list"};
};

class WorkshopWindowMediator final
    : public AbstractCozyViewMediator<WorkshopModel, WorkshopEvents, WorkshopController, WorkshopWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<WorkshopWindow>& view) override {
    Listen(view->List(), &CraftList::onClick, {Controller(), &WorkshopController::Finish});
    Listen(Events(), &WorkshopEvents::CraftsChangedEvent, {this, &WorkshopWindowMediator::ShowCrafts});
    // The flag is bound here, since the two events bring none: the start of a request locks the
    // list, its stop frees it.
    Listen(Events(), &WorkshopEvents::StartRequestEvent, {view, &WorkshopWindow::SetWaiting, true});
    Listen(Events(), &WorkshopEvents::StopRequestEvent, {view, &WorkshopWindow::SetWaiting, false});
    // Shows what the model already holds; the listener above hears only of later changes.
    ShowCrafts();
  }
  void ShowCrafts() { View()->List().SetItems(Model()->Crafts); }
};

}  // namespace samples
