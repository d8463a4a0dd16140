/*
 * Loads what a profile shows and sends the player's changes to the server. For the own player the
 * inventory is at hand when the controller runs; for a guest the user record is fetched first,
 * then his artifacts. Both ways end in ValidateUserSkills, which finishes the initialisation on
 * its first run. Paid changes run as coroutines that write to UserData after the server has
 * agreed, and listeners on that data turn its changes into this controller's events.
 */
#include "player/profile/UserInfoController.h"

#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Completed.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/services/Auth2Service.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"

using ExpectedErrorsHandler::HandleErrorChain;

namespace {

void Tell(const char* key) {
  IApp::Instance().ToastController().Show(ToastTheme::Info, GameLocalization::GetTranslation(key));
}

}  // namespace

// What a profile shows

void UserInfoController::HandleRun() {
  // The inventory goes into the model before ValidateUserSkills, because that call completes the
  // initialisation and raises an event whose listeners may read it.
  const auto model = Model();
  if (!model->IsGuest()) {
    model->InventoryUserModel = model->Game()->Get<InventoryManager>()->Model();
    ValidateUserSkills();
  }
  // The own player's basic record is asked for in any case. A guest's is skipped when he hides his
  // medals.
  if (!model->IsGuest() || !model->User()->HideMedals) {
    RequestUserBasic();
  }
}

// The own player needs no fetch, as HandleRun has set him up. For a guest this starts the chain
// HandleUser, HandleArtifacts, ValidateUserSkills.
void UserInfoController::RequestFirstData() {
  const auto model = Model();
  if (model->IsGuest()) {
    model->Game()->Get<CacheManager>()->Users()->GetData({this, &UserInfoController::HandleUser},
                                                         {model->User()->UserId()});
  }
}

void UserInfoController::HandleStop() {
  const auto model = Model();
  if (model->IsGuest()) {
    // The next time he is asked for anew.
    model->Game()->Get<CacheManager>()->Users()->Reset({model->User()->UserId()});
  }
}

void UserInfoController::HandleUser(int64_t /*index*/, const std::vector<Ref<UserData>>& /*users*/) {
  // The answer may come after the profile was closed, when there is no profile left to fill. The
  // passed users aren't needed, since the model already holds the user.
  if (!IsDisposed()) {
    AddRequestToken(ServiceFactory::GetService<MainService>()->GetUserArtifacts(Model()->User()->UserId()))
        ->AddResultHandler({this, &UserInfoController::HandleArtifacts});
  }
}

void UserInfoController::HandleArtifacts(AnswerToken<protocol::main::ProtoGetUserArtifactsAns>& token) {
  const auto model = Model();
  const auto inventory = Make<InventoryModel>(model->Game()->Get<IDictProvider>(),
                                              model->Game()->Get<CacheManager>()->Artifacts(), model->User());
  // The slots are parsed before the inventory is put in the model, so whoever reads it there finds
  // it filled.
  inventory->ParseSlotChanges(ChangesOf(token.Result(), *token.Result()->mutable_changes()));
  model->InventoryUserModel = inventory;
  ValidateUserSkills();
}

void UserInfoController::RequestUserBasic() {
  const auto cache = Model()->Game()->Get<CacheManager>()->UsersBasic();
  const uint64_t id = Model()->User()->UserId();
  // Without the reset the cache could answer with the record it already holds, and the markers
  // would be old ones.
  cache->Reset({id});
  cache->GetData({this, &UserInfoController::HandleUserBasic}, {id});
}

void UserInfoController::HandleUserBasic(int64_t /*index*/, const std::vector<Ref<UserData>>& /*users*/) {
  if (!IsDisposed()) {
    Events()->UserBasicRequestedEvent();
  }
}

// Serves both as the last step of loading and as the handler for later skill changes. The new
// skills are stored first, so that those who hear of the finished initialisation or of the event
// read current values.
void UserInfoController::ValidateUserSkills() {
  Model()->UserSkills = UserSkillUtils::GetUserSkills(Model()->User()->SkillsData().TotalAbsoluteSkills());
  ValidateInit();
  Events()->UserSkillsChangedEvent();
}

void UserInfoController::ValidateInit() {
  // ValidateUserSkills comes here on every skill change. This check keeps the listeners from being
  // added twice.
  if (IsInit()) {
    return;
  }
  const auto user = Model()->User();
  Listen(user, &UserData::OnUserNickChangedEvent, {this, &UserInfoController::HandleNickChanged});
  Listen(user, &UserData::OnUserAprChangedEvent, {this, &UserInfoController::HandleAprChanged});
  Listen(user, &UserData::UserSkillsChangedEvent, {this, &UserInfoController::ValidateUserSkills});
  // The InventoryManager holds the own player's equipment, so its changes mean nothing for a
  // guest.
  if (!Model()->IsGuest()) {
    Listen(Model()->Game()->Get<InventoryManager>()->Events(), &InventoryEvents::EquipmentChangedEvent,
           {this, &UserInfoController::HandleEquipmentChanged});
  }
  CompleteInit();
}

// The nick

void UserInfoController::GenerateNick() { RequestGetPossibleNicks(""); }

// An empty nick asks for a fresh suggestion, a filled one for variants of it. The nick is bound to
// the handler, which tells the two cases apart by it.
void UserInfoController::RequestGetPossibleNicks(const std::string& nick) {
  if (!IsDisposed()) {
    AddBusyRequestToken(ServiceFactory::GetService<Auth2Service>()->GetPossibleNicks(
                            nick, Culture::Provider()->GetCulture().Name()))
        ->AddResultHandler({this, &UserInfoController::HandlePossibleNicks, nick});
  }
}

void UserInfoController::HandlePossibleNicks(NicksToken& token, const std::string& nick) {
  const auto& variants = token.Result()->variants();
  // With the variants "Ann" and "Bob", an empty nick reports just "Ann". The nick "Rex" reports
  // "Rex" together with both. If there are no variants, the first case reports an empty string.
  if (nick.empty()) {
    Events()->UserNickGenerateCompleteEvent(variants.empty() ? "" : variants[0]);
  } else {
    Events()->UserNickVariantsCompleteEvent(nick, {variants.begin(), variants.end()});
  }
}

void UserInfoController::ChangeNick(const std::string& nick) {
  if (!nick.empty() && nick != Model()->User()->Nick()) {
    Routine::Start(FinishChangeNick(nick));
  }
}

// The nick is taken by value because the coroutine outlives the caller's reference. The controller
// and the user are held in locals, so that the wait may outlast the profile and the new nick still
// reaches the user's data.
Task<> UserInfoController::FinishChangeNick(std::string nick) {
  const Ref<UserInfoController> alive(this);
  const auto user = Model()->User();
  const auto request = Model()->Game()->Get<UserManager>()->Payer()->Await(
      ServiceFactory::GetService<ServicesService>()->ChangeNick(nick, false));
  // The result is read only once the request has completed. The nick changes locally after the
  // error chain has found nothing to handle. The nick bound to the expected errors leads back to
  // RequestGetPossibleNicks, which does nothing if the controller is disposed by then.
  if (co_await Completed(request) &&
      !HandleErrorChain(request->Result()->error_code(),
                        ExpectedChangeNickErrors({this, &UserInfoController::RequestGetPossibleNicks, nick}),
                        ExpectedBillingErrors())) {
    user->SetNick(nick);
    Tell("CHANGE_NICK_SUCCESS_TOAST");
  }
}

// Cult, gender and look

void UserInfoController::SelectApr(uint32_t gender, uint32_t cult) {
  // There may be no look for this pair. The selection then becomes null, and the avatar falls back
  // to the player's present look.
  const auto apr = Model()->GetAvaliableApr(gender, cult);
  // The exchange stores the new look and hands back the old one, so choosing the same look twice
  // raises one event, not two.
  if (std::exchange(Model()->CurrentSelectedApr, apr) != apr) {
    Events()->UserAprSelectedEvent();
  }
}

void UserInfoController::ChangeCult(const Ref<AprDicWrapper>& apr) {
  // The look must not be null, since FinishChangeCult reads its id at once. AskToChangeCult checks
  // that before it offers the purchase.
  if (!IsDisposed() && apr != Model()->User()->Apr()) {
    Routine::Start(FinishChangeCult(apr));
  }
}

Task<> UserInfoController::FinishChangeCult(Ref<AprDicWrapper> apr) {
  const Ref<UserInfoController> alive(this);
  const auto user = Model()->User();
  const auto dicts = Model()->Game()->Get<IDictProvider>();
  const auto request = Model()->Game()->Get<UserManager>()->Payer()->Await(
      ServiceFactory::GetService<ServicesService>()->ChangeApr(apr->Data()->apr_id(), false));
  if (!co_await Completed(request) ||
      HandleErrorChain(request->Result()->error_code(), ExpectedChangeAprErrors(request->Result()),
                       ExpectedBillingErrors())) {
    co_return;
  }
  // A cult that the dictionary doesn't know leaves the player's cult as it was. The look is set
  // all the same.
  if (const auto cult = DictExt::GetCult(dicts->D(), apr->Data()->cult_id())) {
    user->SetCult(cult);
  }
  user->SetApr(apr);
  // A gender of 0 in the row doesn't overwrite the one the player has.
  if (apr->Data()->gender() != 0) {
    user->SetGender(apr->Data()->gender());
  }
  // The profile may have been closed during the wait. The user's data is updated and the toast
  // shown even so; just the event for the profile is left out.
  if (!IsDisposed()) {
    Events()->UserCultGenderChangedEvent();
  }
  Tell("CHANGE_APR_SUCCESS_TOAST");
}

// What others may see

void UserInfoController::SetMedalsHidden(bool areHidden) {
  Model()->User()->HideMedals = areHidden;
  SendVisibility();
}

void UserInfoController::SetAprsHidden(bool areHidden) {
  Model()->User()->HideAprs = areHidden;
  SendVisibility();
}

void UserInfoController::SendVisibility() {
  const auto user = Model()->User();
  // Raised before sending and lowered by HandleVisibilityTold. If the connection is lost before an
  // answer, HandleLoggedInAgain still finds it raised and sends both flags again, with the values
  // they have then.
  _isVisibilityUntold = true;
  ServiceFactory::GetService<MainService>()
      ->SetMedalsVisibility(user->HideMedals, user->HideAprs)
      ->AddResultHandler({this, &UserInfoController::HandleVisibilityTold});
}

void UserInfoController::HandleLoggedInAgain() {
  if (_isVisibilityUntold) {
    SendVisibility();
  }
}
