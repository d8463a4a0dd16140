/*
 * Fills the model with a player's looks and keeps them in step with what happens to him. The
 * player's own medals are at hand, so the model is ready at once and then follows each medal that
 * is added or removed. Another player's medals are asked of the cache, and the model is ready only
 * when they come. Changes go first into the looks and then out as events, so that views read the
 * new state. Wearing a look is a request to the server, and the player's picture changes with its
 * answer.
 */
#include "session/looks/AprsController.h"

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/AprsScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/managers/MedalsManager.h"
#include "session/ThingToasts.h"
#include "ui/toasts/ToastController.h"

namespace aprs {

void AprsController::HandleRun() {
  const auto user = Model()->User();
  Listen(user, &UserData::OnUserGenderChangedEvent, {this, &AprsController::HandleOwnerChanged});
  Listen(user, &UserData::OnUserCultChangedEvent, {this, &AprsController::HandleOwnerChanged});
  const auto& game = Model()->Game();
  // Medal and price events are listened to only for the player's own looks, so the return comes
  // before that part.
  if (!Model()->IsOwn()) {
    _ownerRequest =
        game->Get<CacheManager>()->Users()->GetData({this, &AprsController::HandleOwner}, {user->UserId()});
    return;
  }
  const auto medals = game->Get<MedalsManager>()->Events();
  Listen(medals, &MedalsEvents::MedalAddedEvent, {this, &AprsController::HandleMedalAdded});
  Listen(medals, &MedalsEvents::MedalBuyEvent, {this, &AprsController::HandleMedalBought});
  Listen(medals, &MedalsEvents::MedalRemovedEvent, {this, &AprsController::HandleMedalRemoved});
  Listen(Model()->DictProvider(), &IDictProvider::ChangedEvent,
         {this, &AprsController::HandleDictProviderChanged});
  // The looks must be there before CompleteInit declares the model ready.
  Model()->SetMedals(user->Medals);
  CompleteInit();
}

void AprsController::HandleStop() {
  // 0 means that no question is open. The field is emptied as it is read, so a second stop cancels
  // nothing.
  if (const int64_t request = std::exchange(_ownerRequest, 0)) {
    Model()->Game()->Get<CacheManager>()->Users()->Cancel(request);
  }
}

void AprsController::HandleOwner(int64_t /*index*/, const std::vector<Ref<UserData>>& users) {
  // The question is answered, so a later stop has nothing left to cancel.
  _ownerRequest = 0;
  // Somebody whom the server doesn't know has none.
  if (!users.empty() && users[0]) {
    Model()->SetMedals(users[0]->Medals);
    CompleteInit();
  }
}

void AprsController::HandleOwnerChanged() {
  // A look with three medals comes up three times here, which repeats the work but not the result.
  // The highest medal doesn't depend on gender or cult, so CurrentMedalChangedEvent stays quiet
  // and views learn of the change from the event below.
  for (const auto& [medalId, data] : Model()->AprDataByMedalId()) {
    data->ValidateState(*Model()->DictProvider());
  }
  Events()->OwnerChangedEvent();
}

void AprsController::HandleDictProviderChanged() {
  // Only the sale markers are worked out anew; the looks and the medals in them stay.
  for (const auto& [medalId, data] : Model()->AprDataByMedalId()) {
    data->InvalidateSaleMarkerInfo(*Model()->DictProvider());
  }
  Events()->DictProviderChanged();
}

Ref<AprData> AprsController::Find(uint32_t medalId) const {
  const auto& all = Model()->AprDataByMedalId();
  const auto found = all.find(medalId);
  return found != all.end() ? found->second : Ref<AprData>();
}

void AprsController::HandleMedalAdded(const Shared<protocol::main::MedalInfo>& medalInfo) {
  const auto data = Find(medalInfo->medal_id());
  if (!data) {
    return;
  }
  // The medal goes in before anybody is told, because the toast's title and the listeners read the
  // look's current medal.
  data->AddMedalInfo(medalInfo, *Model()->DictProvider());
  Events()->AprChangedEvent(data, medalInfo->medal_id());
  ThingToasts::Get().ShowLook(
      ToastTheme::Apr,
      StringExt::ReplaceTag(GameLocalization::GetValue("NEW_APR_TOAST"), "title", data->Title()), data);
  EventBus::Instance().AprsScope->NewAprEvent.Publish([&](auto& args) { args.AprData = data; });
}

void AprsController::HandleMedalBought(const Shared<protocol::main::MedalInfo>& medalInfo) {
  // This only announces the purchase. The medal enters the look through HandleMedalAdded.
  if (const auto data = Find(medalInfo->medal_id())) {
    EventBus::Instance().AprsScope->BuyAprEvent.Publish([&](auto& args) { args.AprData = data; });
  }
}

void AprsController::HandleMedalRemoved(uint32_t medalId) {
  if (const auto data = Find(medalId)) {
    data->RemoveMedalById(medalId, *Model()->DictProvider());
    Events()->AprChangedEvent(data, medalId);
  }
}

void AprsController::ApplyApr(uint32_t medalId) {
  AddRequestToken(ServiceFactory::GetService<ServicesService>()->ApplyMedalApr(medalId))
      ->AddResultHandler({this, &AprsController::HandleApplied});
}

void AprsController::HandleApplied(AnswerToken<protocol::services::ProtoApplyMedalAprAns>& token) {
  const auto& answer = *token.Result();
  // Zero and above mean success. Of the negative codes only the one below is shown to the player
  // here; with the others the look simply stays as it was.
  if (answer.error_code() >= 0) {
    // The picture is the one that the server names in its answer, not one worked out from the
    // medal asked for.
    Model()->LoggedUser()->SetApr(
        Model()->DictProvider()->WrappersStorage()->AprDicStorage->GetWrapper(answer.apr_id()));
  } else if (answer.error_code() == protocol::services::ProtoApplyMedalAprAns::CURSE_MEDAL) {
    IApp::Instance().ToastController().Show(ToastTheme::Error,
                                            GameLocalization::GetValue("APRS/CURSE_MEDAL_ERROR"));
  }
}

}  // namespace aprs
