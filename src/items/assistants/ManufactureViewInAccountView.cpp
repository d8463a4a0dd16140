/*
 * Draws the dismantling helper in the account view and lets the player start him. Start fetches
 * the controller and subscribes; after that a change of the helper, the accounts or the inventory
 * leads to Show, which redraws everything from the model. The buttons for dismantling ask the
 * model for obstacles through Refuse before they call the controller, and the outcome comes back
 * through the same events. Of the work itself the view remembers only whether the hammer is
 * moving.
 */
#include "items/assistants/ManufactureViewInAccountView.h"

#include <numeric>

#include "data/items/ArtifactData.h"
#include "data/player/AccountsStorage.h"
#include "data/rows/DicProfileExt.h"
#include "engine/EnumNames.h"
#include "engine/motion/Motions.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "items/assistants/Assistants.h"
#include "items/assistants/ManufactureAssistantRewardStorageWindow.h"
#include "items/assistants/ManufactureAssistController.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/progress/ProgressBar.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/IntegerValuePickerWindow.h"
#include "ui/windows/PopupController.h"
#include "views/items/ArtifactView.h"

using GameLocalization::GetValue;
using protocol::dic::ArtikulMenuActionDic;
using Reasons = ManufactureAssistModel::StartFailDisassembleReasons;

COMPONENT(ManufactureViewInAccountView);

void ManufactureViewInAccountView::Start() {
  // None without a player or before the helper runs. Nothing is subscribed then, so the handlers
  // can count on a controller.
  _controller = Assistants::Manufacture();
  if (!_controller) {
    return;
  }
  Listen(_controller->Events(), &ManufactureAssistantEvents::InfoChangedEvent,
         {this, &ManufactureViewInAccountView::Show});
  const auto game = Game::Instance();
  // The description depends on whether the player has the account.
  Listen(game->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &ManufactureViewInAccountView::Show});
  // He says how many places are free.
  Listen(game->Get<InventoryManager>()->Events(), &InventoryEvents::InventoryChangedEvent,
         {this, &ManufactureViewInAccountView::Show});
  Listen(_addButton, &Button::ClickedEvent, {this, &ManufactureViewInAccountView::HandleAddButtonClick});
  Listen(_disassembleAllButton, &Button::ClickedEvent,
         {this, &ManufactureViewInAccountView::HandleDisassembleAllButtonClick});
  Listen(_disassemblePartButton, &Button::ClickedEvent,
         {this, &ManufactureViewInAccountView::HandleDisassemblePartButtonClick});
  Listen(_openRewardsButton, &Button::ClickedEvent, {this, &ManufactureViewInAccountView::ShowRewardsWindow});
  // The subscriptions bring only later changes, so the present state is drawn here.
  Show();
}

// Needs a controller with a model. Show and HandleCountSelected can be called after the game has
// ended, so they check that first.
const ManufactureAssistModel& ManufactureViewInAccountView::Model() const { return *_controller->Model(); }

void ManufactureViewInAccountView::Show() {
  if (!_controller->Model()) {
    // The game is over.
    return;
  }
  const auto& artifact = Model().CurrentDismantledArtifact();
  _artifactView->SetData(artifact);
  // The item and the add button share the place: exactly one of them is visible.
  _artifactView->GetObject().SetActive(bool(artifact));
  _addButton->GetObject().SetActive(!artifact);
  _openRewardsButton->GetObject().SetActive(!Model().Info().reward_slots().empty());
  // Counts only rewards that the drop list has as well, while the button above goes by the info
  // alone.
  _dropCounter->SetValue(static_cast<int32_t>(Model().Drop().size()));
  _warningWidget->SetActive(Model().IsPause());
  _description->SetText(Describe());
  ShowWork();
}

// Draws what depends on the state of the work: button labels, animation, countdown and estimate.
void ManufactureViewInAccountView::ShowWork() {
  const bool isActive = Model().IsActive();
  const auto& left = *Model().WorkBacktime();
  // The same button starts new work and continues work that has paused.
  _disassembleAllLabel->SetText(
      GetValue(Model().IsPause() ? "CONTINUE" : "ASSISTANTS/MANUFACTURE/DISMANTLE_ALL_BTN_LABEL"));
  // Blocked only while he works. In other states a click is let through, and Refuse tells the
  // player what is missing.
  _disassembleAllButton->SetInteractable(!isActive);
  _disassemblePartButton->SetInteractable(!isActive);
  _sparks->SetActive(isActive);
  // Show also runs on every inventory change. Comparing with the last state keeps the animation
  // from being triggered again each time.
  if (std::exchange(_isHammering, isActive) != isActive) {
    _hammer->Trigger(isActive ? "Work" : "Rest");
  }
  _backtimeView->GetObject().SetActive(isActive);
  if (isActive) {
    _backtimeView->Init(static_cast<uint64_t>(left.OriginalValue() * 1000),
                        static_cast<uint64_t>(left.Backtime()));
  }
  // Without work under way the countdown holds the time that it would take. At 0 there is nothing
  // to announce.
  _estimate->SetActive(!isActive && left.Backtime() > 0);
  _estimatedTime->SetText(TimeUtils::Format(left.OriginalValue()));
}

// The first case that fits wins, so paused work is described as paused even if the account has run
// out since.
std::string ManufactureViewInAccountView::Describe() const {
  const auto& rewards = Model().Info().reward_slots();
  // Puts the number of free inventory slots into the text, as both texts that use it speak of
  // room.
  const auto withRoom = [](const char* key) {
    const int32_t count =
        Game::Instance()->Get<InventoryManager>()->Model()->EmptySlotsNum(InvetoryScope::ALL);
    return StringExt::Replacer(GetValue(key), {{"count", std::to_string(count)}});
  };
  if (Model().IsPause()) {
    return withRoom("ASSISTANTS/MANUFACTURE/PAUSE");
  }
  if (Model().IsFinish()) {
    // The first number is how many reward entries there are, the second how many of the pile are
    // done. The latter is a double, which std::to_string would write as 5.000000.
    return StringExt::Replacer(
        GetValue("ASSISTANTS/MANUFACTURE/PROCESS_COMPLETE"),
        {{"current", std::to_string(rewards.size())}, {"total", Compose("{0}", {Model().TotalStackSize()})}});
  }
  // With rewards still waiting the player reads that the account has expired; with none he gets
  // the teaser for it.
  if (!Model().Account()) {
    return rewards.empty() ? AssistantDictExt::GetDescriptionTeaser(*Model().Dic())
                           : GetValue("ASSISTANTS/MANUFACTURE/ACCOUNT_EXPIRED");
  }
  return Model().CurrentDismantledArtifact() ? withRoom("ASSISTANTS/MANUFACTURE/EMPTY_SLOTS_INFO")
                                             : GetValue("ASSISTANTS/MANUFACTURE/MANUAL");
}

void ManufactureViewInAccountView::HandleAddButtonClick() {
  // Opens the chest with only the items he can take apart. The put action closes it, and its menu
  // element passes the item to TryPut, so nothing comes back to this method.
  Game::Instance()->Get<InventoryManager>()->ShowChestWindow(
      {.CustomActions = {{ArtikulMenuActionDic::INFO_ACTION,
                          ArtikulMenuActionDic::PUT_IN_MANUFACTURE_ASSISTANT_CUSTOM}},
       .CloseWindowActions = {ArtikulMenuActionDic::PUT_IN_MANUFACTURE_ASSISTANT_CUSTOM},
       .CustomFilter = &ArtifactData::IsDismantleManufactureAssistant});
}

// True if there is an obstacle, of which the player has then been told, so callers must stop.
template <class Reason>
bool ManufactureViewInAccountView::Refuse(Reason reason) {
  if (reason == Reasons::UNKNOWN) {
    return false;
  }
  // The text key ends in the name of the enumerator, for instance ACCOUNT_EXPIRED. Renaming one
  // needs a text under the new name.
  IApp::Instance().ToastController().Show(
      ToastTheme::Info,
      GetValue("ASSISTANTS/MANUFACTURE/START_DISASSEMBLE_FAIL_REASONS/" + std::string(EnumName(reason))));
  // Old rewards must be taken or sold first, so the window for that opens right away.
  if (reason == Reasons::REQUIRED_PICKUP_DROP) {
    ShowRewardsWindow();
  }
  return true;
}

void ManufactureViewInAccountView::HandleDisassembleAllButtonClick() {
  // The common check is enough here, since an item that can't be divided may still be taken apart
  // whole.
  if (!Refuse(Model().CheckStartDisassembleCommon())) {
    _controller->Dismantle(0);
  }
}

void ManufactureViewInAccountView::HandleDisassemblePartButtonClick() {
  // Passing this also ensures that there is an item and that it is stackable, on which the lines
  // below rely.
  if (Refuse(Model().CheckStartDisassemblePart())) {
    return;
  }
  const Ref<ArtifactData> artifact = Model().CurrentDismantledArtifact();
  const auto args = Make<IntegerValuePickerWindowArgs>(GetValue("DISASSEMBLE"));
  args->Title = GetValue("ASSISTANTS/MANUFACTURE/DISMANTLE_PART_DIALOG_TITLE");
  args->Description = GetValue("ASSISTANTS/MANUFACTURE/DISMANTLE_PART_DIALOG_DESCRIPTION");
  args->Values.resize(static_cast<size_t>(artifact->CurrentDurability()));
  // A pile of 5 offers 1, 2, 3, 4 and 5. It starts at 1 because Dismantle takes 0 for the whole
  // pile.
  std::iota(args->Values.begin(), args->Values.end(), 1);
  // Half the pile, rounded down but at least 1: 5 gives 2, and 1 gives 1 instead of 0.
  args->SelectedValue = std::max(artifact->CurrentDurability() / 2, 1);
  // The item goes along, so that the callback can tell whether the count was chosen for what lies
  // there now.
  args->SelectCallback = {this, &ManufactureViewInAccountView::HandleCountSelected, artifact};
  IntegerValuePickerWindow::Show(args);
}

// Repeats the checks from the click, because the account, the item or the rewards may have changed
// while the window was open.
void ManufactureViewInAccountView::HandleCountSelected(IntegerValuePickerWindow&, int count,
                                                       const Ref<ArtifactData>& artifact) {
  // He may have something else by now, or nothing.
  if (_controller->Model() && Model().CurrentDismantledArtifact() == artifact &&
      !Refuse(Model().CheckStartDisassemblePart())) {
    _controller->Dismantle(static_cast<uint32_t>(count));
  }
}

// Reached from the rewards button and from Refuse. The window gets the same controller, so what is
// taken or sold there shows up here through InfoChangedEvent.
void ManufactureViewInAccountView::ShowRewardsWindow() {
  IApp::Instance().PopupController().Show<ManufactureAssistantRewardStorageWindow>(
      Make<ManufactureAssistantRewardStorageWindowArgs>(_controller));
}
