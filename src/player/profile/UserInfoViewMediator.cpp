/*
 * Ties a profile's model and events to its view: model events redraw parts of the view, and
 * presses open windows, switch info boxes or call session managers. SetupView makes the
 * subscriptions and the settings that are decided once; HandleInit fills the view from the user
 * when InitEvent comes. The Show methods read the model afresh and keep no state here, so a change
 * event can repeat one alone. IsGuest() is true for a profile that isn't the player's own, and it
 * decides what is visible, enabled or answered with a toast.
 */
#include "player/profile/UserInfoViewMediator.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/DicProfileExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "player/profile/UserInfoEditWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"
#include "session/discounts/IDiscountHandler.h"
#include "session/inventory/InventoryBaseModel.h"
#include "session/looks/AprsModel.h"
#include "session/managers/AprsManager.h"
#include "session/managers/ChatManager.h"
#include "session/managers/CollectionsManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/DuelManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetTranslation;
using protocol::dic::ArtikulMenuActionDic;
using protocol::dic::ExperienceDic;

void UserInfoViewMediator::SetupView(const Ref<UserInfoView>& view) {
  using Mediator = UserInfoViewMediator;
  Listen(Events(), &UserInfoEvents::InitEvent, {this, &Mediator::HandleInit});
  Listen(Events(), &UserInfoEvents::UserSkillsChangedEvent, {this, &Mediator::ShowSkills});
  Listen(Events(), &UserInfoEvents::UserEquipmentChangedEvent, {this, &Mediator::ShowEquipment});
  Listen(Events(), &UserInfoEvents::UserNickChangedEvent, {this, &Mediator::ShowNick});
  Listen(Events(), &UserInfoEvents::UserAprChangedEvent, {this, &Mediator::ShowApr});
  Listen(Events(), &UserInfoEvents::UserCultGenderChangedEvent, {this, &Mediator::ShowCult});
  Listen(Events(), &UserInfoEvents::UserBasicRequestedEvent, {this, &Mediator::ShowMarkers});

  Listen(view->InfoButton(), &Button::ClickedEvent, {this, &Mediator::HandleInfo});
  Listen(view->RatingButton(), &Button::ClickedEvent, {this, &Mediator::HandleRating});
  Listen(view->EditButton(), &Button::ClickedEvent, {this, &Mediator::HandleEdit});
  Listen(view->MedalButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleMedals});
  Listen(view->UserAprsButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleAprs});
  Listen(view->CollectionsButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleCollections});
  Listen(view->DuelButton(), &Button::ClickedEvent, {this, &Mediator::HandleDuel});
  Listen(view->ChatBanButton(), &Button::ClickedEvent, {this, &Mediator::HandleChatBan});
  Listen(view->AddOrRemoveFromChatFavoritesButton(), &SelectedButton::ClickEvent,
         {this, &Mediator::HandleFavorite});
  Listen(view->EquipmentView(), &EquipmentView::SlotClickedEvent, {this, &Mediator::HandleSlot});

  // What follows is decided once, at setup. None of the listeners above revisits the guest state,
  // the ban button or the discounts.
  const auto model = Model();
  const bool isGuest = model->IsGuest();
  const auto chat = model->Game()->Get<ChatManager>();
  view->SetCurrentState(isGuest ? UserInfoViewState::GUEST : UserInfoViewState::DEFAULT);
  // Both conditions are needed: a moderator gets no ban button on their own profile.
  view->ChatBanButton().GetObject().SetActive(isGuest && chat->IsModerator());
  view->AddOrRemoveFromChatFavoritesButton().SetSelected(chat->IsFavorite(model->User()->UserId()));
  if (!isGuest) {
    const auto discounts = model->Game()->Get<DiscountsManager>();
    discounts->Handle(Ref<IndexButtonBasic>(&view->MedalButton()));
    // Without a model this button just gets no discount handling; the medal button has been dealt
    // with by then.
    if (const auto looks = model->Game()->Get<AprsManager>()->Model()) {
      looks->DiscountHandler->Handle(Ref<IndexButtonBasic>(&view->UserAprsButton()));
    }
  }
}

// Skills and markers are left out on purpose of this first filling: ShowSkills and ShowMarkers run
// when their own events arrive.
void UserInfoViewMediator::HandleInit() {
  const auto model = Model();
  const auto view = View();
  const auto user = model->User();
  const Dicts dicts = model->Game()->Get<IDictProvider>()->D();

  view->RatingInfoBox().SetUser(user);
  view->ShowNickLevelCult();
  view->RankView().SetRank(user->RankId());
  view->LevelView().SetValue(user->Level());
  view->LevelView().SetIsPremiumExp(user->IsPremiumExp);
  view->LevelView().SetExperienceProgress(model->ExperienceProgress());
  // Slots can be pressed on the player's own profile only, but they get their tooltips for guests
  // too. A slot id without a row gets an empty text.
  for (const auto& slot : view->EquipmentView().GetSlots()) {
    slot->SetEnabled(!model->IsGuest());
    const auto row = DictExt::GetUserSlotsDic(dicts, static_cast<uint32_t>(slot->SlotId()));
    slot->ToolTip()->SetText(row ? UserSlotsDicExt::GetUserTitle(*row) : "");
  }
  ShowApr();
  ShowNick();
  ShowCult();

  view->SetExperienceVisible(!model->IsGuest());
  if (!model->IsGuest()) {
    // The icon follows the same premium flag as the level view above. If the table has no such
    // row, the asset id is empty.
    const auto experience =
        DictExt::GetExperienceDic(dicts, user->IsPremiumExp ? ExperienceDic::PREMIUM : ExperienceDic::COMMON);
    view->SetExperienceIcon(experience ? ExperienceDicExt::GetIcon32AssetId(*experience) : "");
    ShowExperience();
  }
  view->SetLegendary(model->IsLegendary());
  // Hidden only if both hold: it is another player's profile and that player hides medals. The
  // owner still sees the markers with HideMedals set, as !IsGuest() alone makes this true.
  view->MarkersView().GetObject().SetActive(!model->IsGuest() || !user->HideMedals);
  ShowEquipment();
}

void UserInfoViewMediator::ShowApr() {
  const auto& apr = Model()->User()->Apr();
  View()->Avatar().SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
}

void UserInfoViewMediator::ShowNick() { View()->NickField().SetText(Model()->User()->Nick()); }
void UserInfoViewMediator::ShowCult() { View()->CultView().SetCultDic(Model()->User()->CultDic()); }
void UserInfoViewMediator::ShowSkills() {
  View()->SkillsInfoBox().SetSkills(Model()->User(), Model()->UserSkills);
}

void UserInfoViewMediator::ShowExperience() {
  // Label and number hang on the same optional, so they can't disagree. With 250 remaining, the
  // "remain" label stands beside 250; with no value, the plain label stands beside the total
  // experience. A remaining 0 still counts as a value.
  const auto remaining = Model()->TryGetExpRemainOnNextLevel();
  View()->SetExperience(
      GetTranslation(remaining ? "USER_INFO/EXP_REMAIN_ON_NEXT_LEVEL" : "USER_INFO/EXP_LABEL"),
      remaining.value_or(Model()->User()->Experience()));
}

void UserInfoViewMediator::ShowEquipment() {
  const auto& inventory = Model()->InventoryUserModel;
  // There may be no inventory yet, and a legendary profile never gets artifacts from here. In both
  // cases the slots stay as they are.
  if (inventory && !Model()->IsLegendary()) {
    View()->EquipmentView().SetArtifacts(inventory->Equipment());
  }
}

void UserInfoViewMediator::ShowMarkers() {
  // UserInfo() is used without a check, so this must not run before the user's basic data is
  // there; it is tied to UserBasicRequestedEvent for that.
  View()->MarkersView().Init(Model()->User()->UserInfo()->apr_marker_ids(),
                             Model()->Game()->Get<IDictProvider>()->D());
}

// Presses

void UserInfoViewMediator::HandleInfo() {
  // No listener follows changes of experience, so the number is brought up to date when the box
  // opens. For guests this is also the first time it is set.
  ShowExperience();
  View()->ShowInfoBox(View()->SkillsInfoBox());
}
void UserInfoViewMediator::HandleRating() { View()->ShowInfoBox(View()->RatingInfoBox()); }

void UserInfoViewMediator::HandleEdit() {
  // The edit window gets this profile's own model and controller, not copies made for it, which is
  // why UserInfoWindow closes it along with itself.
  IApp::Instance().PopupController().Show<UserInfoEditWindow>(
      Make<UserInfoEditWindowArgs>(Model(), Controller()));
}

void UserInfoViewMediator::HandleMedals() {
  // The owner's wish binds others only: on their own profile the window opens even with HideMedals
  // set.
  if (Model()->IsGuest() && Model()->User()->HideMedals) {
    IApp::Instance().ToastController().Show(ToastTheme::Info, GetTranslation("MEDALS/OWNER_HID_MEDALS"));
    return;
  }
  Model()->Game()->Get<MedalsManager>()->ShowMedalsWindow(Model()->User());
}

void UserInfoViewMediator::HandleAprs() {
  // The same rule as for medals but with a flag of its own, so a player can hide one and show the
  // other.
  if (Model()->IsGuest() && Model()->User()->HideAprs) {
    IApp::Instance().ToastController().Show(ToastTheme::Info, GetTranslation("APRS/OWNER_HID_APRS"));
    return;
  }
  Model()->Game()->Get<AprsManager>()->ShowAprsWindow(Model()->User());
}

void UserInfoViewMediator::HandleCollections() {
  Model()->Game()->Get<CollectionsManager>()->ShowCollectionsWindow(Model()->User());
}

void UserInfoViewMediator::HandleDuel() {
  Model()->Game()->Get<DuelManager>()->ShowDuelWindow(Model()->User());
}

void UserInfoViewMediator::HandleFavorite() {
  // Nothing is toggled here: the state the button holds at this moment is what gets stored, so it
  // has to switch before it raises ClickEvent.
  Model()->Game()->Get<ChatManager>()->SetFavorite(Model()->User()->UserId(),
                                                   View()->AddOrRemoveFromChatFavoritesButton().Selected());
}

void UserInfoViewMediator::HandleChatBan() {
  Model()->Game()->Get<ChatManager>()->RunBanProcess(Model()->User()->UserId());
}

void UserInfoViewMediator::HandleSlot(EquipmentSlotView& slot) {
  const auto slotId = static_cast<uint32_t>(slot.SlotId());
  ChestWindowOptions options;
  options.CustomActions = {
      {ArtikulMenuActionDic::EQUIP_ACTION, ArtikulMenuActionDic::COMPARE, ArtikulMenuActionDic::INFO_ACTION}};
  // Of the three actions above, equipping is the one listed as closing the window.
  options.CloseWindowActions = {ArtikulMenuActionDic::EQUIP_ACTION};
  // The id is captured by value because the filter is moved out with the options and may be called
  // after this method has returned, when a reference to the local would dangle.
  options.CustomFilter = [slotId](const ArtifactData& artifact) {
    const auto& type = artifact.ArtikulTypeDic();
    // The type is tested first, as it may be null. An artifact with possible slots 3 and 4 passes
    // for slot 4, where the count is 1, and fails for slot 5, where it is 0; it must also be the
    // user's item.
    return type && std::ranges::count(type->possible_slots(), slotId) > 0 && artifact.IsUserItem();
  };
  Model()->Game()->Get<InventoryManager>()->ShowChestWindow(std::move(options));
}
