/*
 * Fills the description tab of the current event and opens windows with what its milestones bring.
 * SetupView listens, sets the fixed texts and pictures once, then calls the handlers for rewards
 * and pass, which later updates call again. Each button gathers the ids of one kind from all
 * milestones and hands a window a filter made of them. The mediator stores nothing itself: the
 * methods read the current event from the model whenever they run.
 */
#include "liveops/events/DescriptionEventSectionView.h"

#include <algorithm>

#include "data/collections/CollectionData.h"
#include "data/items/ArtifactData.h"
#include "data/medals/MedalData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "items/offers/OptionsOfferWindow.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/bank/BankModel.h"
#include "session/looks/AprData.h"
#include "session/managers/AprsManager.h"
#include "session/managers/BankManager.h"
#include "session/managers/CollectionsManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

namespace liveevents {

void DescriptionViewMediator::SetupView(const Ref<DescriptionEventSectionView>& view) {
  using Self = DescriptionViewMediator;
  // The listeners are in place before HandleRewards runs below, so an update raised while it
  // requests the rewards isn't missed.
  Listen(Events(), &GdEventsEvents::CurrentEventRewardUpdatedEvent, {this, &Self::HandleRewards});
  Listen(Events(), &GdEventsEvents::ContentChangedEvent, {this, &Self::HandleBattlePass});
  // Getting the pass changes its caption and hides the button, so the inventory is watched as well
  // as the event.
  Listen(Model()->Game()->Get<InventoryManager>()->Events(), &InventoryEvents::InventoryChangedEvent,
         {this, &Self::HandleBattlePass});
  Listen(view->AprsButton(), &IndexButtonBasic::ClickEvent, {this, &Self::ShowAprs});
  Listen(view->MedalsButton(), &IndexButtonBasic::ClickEvent, {this, &Self::ShowMedals});
  Listen(view->CollectionsButton(), &IndexButtonBasic::ClickEvent, {this, &Self::ShowCollections});
  Listen(view->ItemsButton(), &IndexButtonBasic::ClickEvent, {this, &Self::ShowItems});
  Listen(view->BattlePassGroupView(), &BattlePassGroupView::ButtonClickedEvent,
         {this, &Self::ShowBattlePassOptions});

  const auto evt = Model()->CurrentEvent;
  const auto& row = *evt->GameEventDic();
  view->Description().SetText(GameEventExt::GetDescription(row));
  view->Art().SetAssetId(GameEventExt::GetBigBannerAssetId(row));
  view->Emblem().SetAssetId(GameEventExt::GetEntryPointIconAssetId(row));
  HandleRewards(evt);
  HandleBattlePass();
}

void DescriptionViewMediator::HandleRewards(const Ref<GdEventData>& evt) {
  // Null means that the rewards aren't known, and only then are they requested. Were an empty list
  // treated alike, an event that pays nothing would be requested again on each update.
  if (!View()->Rewards().TryShow(evt->RewardProvider().TryGetReward(evt->Id()))) {
    Controller()->RequestRewards(evt);
  }
}

// The pass

void DescriptionViewMediator::HandleBattlePass() {
  const auto pass = FindBattlePass();
  auto& view = View()->BattlePassGroupView();
  view.GetObject().SetActive(bool(pass));
  // Init dereferences the row of the pass, so it runs only with one. The sale flag is worked out
  // anew each time, since options run out.
  if (pass) {
    view.Init(*Model()->Game()->Get<InventoryManager>(), pass, !BattlePassOptions().empty());
  }
}

Ref<ArtikulDicWrapper> DescriptionViewMediator::FindBattlePass() const {
  const auto& row = *Model()->CurrentEvent->GameEventDic();
  // An event that doesn't run shows no pass, even if its milestones name one.
  if (row.active()) {
    for (const auto& milestone : row.milestones()) {
      for (const uint32_t id : milestone.artikuls()) {
        const auto artikul = Model()->DictProvider()->WrappersStorage()->ArtikulDicStorage->GetWrapper(id);
        // Ids without a row are skipped, which Init relies on. The first pass in milestone order
        // wins; further ones are ignored.
        if (artikul->Data() && artikul->Data()->type_id() == BattlePassGroupView::BATTLE_PASS_TYPE_ID) {
          return artikul;
        }
      }
    }
  }
  return {};
}

std::vector<uint32_t> DescriptionViewMediator::BattlePassOptions() const {
  auto& bank = *Model()->Game()->Get<BankManager>()->BankModel();
  std::vector<uint32_t> ids;
  std::ranges::copy_if(
      Model()->CurrentEvent->GameEventDic()->artikul_options(), std::back_inserter(ids), [&](uint32_t id) {
        // An inactive option becomes an empty reference and drops out below. One without a
        // countdown has no time limit; one with a countdown needs time left. If 3 is inactive, 7
        // is valid without a countdown and 9 stands at 0, only 7 stays.
        const auto option =
            bank.IsArtikulOptionActive(id) ? bank.TryGetOption(id) : Ref<bank::BankOptionData>();
        return option && option->IsValid() && (!option->Backtime || option->Backtime->Backtime() > 0);
      });
  return ids;
}

void DescriptionViewMediator::ShowBattlePassOptions() {
  const auto args = Make<OptionsOfferWindowArgs>();
  args->User = Model()->User();
  // Asked again at the click rather than kept from when the button was shown, so options that ran
  // out meanwhile are left out. The list may even be empty by then.
  args->OptionIds = BattlePassOptions();
  args->Title = GameLocalization::GetValue("GD_EVENTS/BATTLE_PASS");
  args->Description = GameLocalization::GetValue("GD_EVENTS/BATTLE_PASS_DESCRIPTION");
  IApp::Instance().PopupController().Show<OptionsOfferWindow>(args);
}

// What only the event brings

template <class F>
DescriptionViewMediator::Ids DescriptionViewMediator::TryGetContentFromMilestones(F getIds) const {
  // A set, since milestones may bring the same thing: 5 and 8 in one, 8 and 9 in the next give 5,
  // 8 and 9.
  Ids ids;
  for (const auto& milestone : Model()->CurrentEvent->GameEventDic()->milestones()) {
    for (const auto& id : getIds(milestone)) {
      // Collections come as messages that carry a collection_id, the other kinds as plain ids. The
      // choice is made at compile time for each kind, so the branch that doesn't fit is never
      // compiled.
      if constexpr (requires { id.collection_id(); }) {
        ids.insert(id.collection_id());
      } else {
        ids.insert(id);
      }
    }
  }
  // The toast is shown here for all four buttons, so the callers only have to leave their window
  // closed when the set is empty.
  if (ids.empty()) {
    IApp::Instance().ToastController().Show(ToastTheme::Info,
                                            GameLocalization::GetValue("GD_EVENTS/MILESTONE/NO_SUCH_TYPE"));
  }
  return ids;
}

void DescriptionViewMediator::ShowAprs() {
  const Ids ids = TryGetContentFromMilestones([](const auto& milestone) { return milestone.avatars(); });
  if (!ids.empty()) {
    // The filter holds its own copy of the ids, because the window may call it after this method
    // has returned. The other three do the same.
    Model()->Game()->Get<AprsManager>()->ShowAprsWindow([ids](const aprs::AprData& look) {
      return look.CurrentApr() && ids.contains(look.CurrentApr()->Id());
    });
  }
}

void DescriptionViewMediator::ShowMedals() {
  const Ids ids = TryGetContentFromMilestones([](const auto& milestone) { return milestone.medals(); });
  if (!ids.empty()) {
    Model()->Game()->Get<MedalsManager>()->ShowMedalsWindow([ids](const MedalData& medal) {
      // A milestone names the medal of one rank, while the window lists whole groups. With id 12
      // wanted, a group whose ranks have the ids 11 and 12 passes.
      return std::ranges::any_of(medal.MedalDicGroup()->MedalsByRank(),
                                 [&](const auto& rank) { return ids.contains(rank.second->Id()); });
    });
  }
}

void DescriptionViewMediator::ShowCollections() {
  const Ids ids = TryGetContentFromMilestones([](const auto& milestone) { return milestone.collections(); });
  if (!ids.empty()) {
    Model()->Game()->Get<CollectionsManager>()->ShowOwnCollectionsWindow(
        [ids](const CollectionData& collection) { return ids.contains(collection.CollectionId()); });
  }
}

void DescriptionViewMediator::ShowItems() {
  const Ids ids = TryGetContentFromMilestones([](const auto& milestone) { return milestone.artikuls(); });
  if (!ids.empty()) {
    // These are the same lists that FindBattlePass searches, so a pass among them passes this
    // filter too.
    Model()->Game()->Get<InventoryManager>()->ShowChestWindow(
        {.CustomActions = {}, .CloseWindowActions = {}, .CustomFilter = [ids](const ArtifactData& artifact) {
           return ids.contains(artifact.ArtikulId());
         }});
  }
}

}  // namespace liveevents

COMPONENT(liveevents::DescriptionEventSectionView);
