/*
 * Runs the feature of the player's own looks and opens the windows that show them. `Start` builds
 * the shared group storage, then the discounts and the model that use it, and runs the controller
 * last. Later events refill the storage when the dictionaries change and choose the discount
 * handler again when the player's level does. The window methods only fill in arguments and hand
 * them to the popup controller.
 */
#include "views/looks/Aprs.h"

#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "protocol/DicPlayer.pb.h"
#include "session/looks/AprDiscounts.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "views/looks/AprInfoWindow.h"
#include "views/looks/AprsWindow.h"

using aprs::AprData;

namespace {

// The initialiser does the registering, so the constant matters for its side effect and not for
// its value.
const bool IS_KNOWN = GameManagers::Add<AprsManager, Aprs>("AprsManager");

}  // namespace

void Aprs::Start() {
  const auto user = Game()->Get<UserManager>()->User();
  const auto dictionaries = Game()->Get<IDictProvider>();
  // Must come first, as both the discounts and the model are given this same object.
  _aprDicGroupStorage = Make<aprs::AprDicGroupStorage>(*dictionaries);
  _discounts =
      Make<aprs::Discounts>(_aprDicGroupStorage, Game()->Get<DiscountsManager>()->DiscountsProvider());
  // The user is passed twice, as owner of the looks and as the one logged in.
  _feature.Build(Make<aprs::AprsModel>(user, user, Game(), dictionaries, _aprDicGroupStorage));
  // Needs the model that `Build` has just been given, since it reads the user from it and writes
  // the handler to it.
  ResolveDiscountsProvider();
  Listen(_feature.Events, &aprs::AprsEvents::DictProviderChanged, {this, &Aprs::HandleDictProviderChanged});
  Listen(user, &UserData::OnUserLevelChangedEvent, {this, &Aprs::ResolveDiscountsProvider});
  ReadyAt(_feature.Events, &aprs::AprsEvents::InitEvent);
  // Comes after the listeners are in place, so that an `InitEvent` raised during the run is not
  // missed.
  _feature.Controller->Run();
}

void Aprs::End() {
  // The feature ends while the storage and the discounts its model uses are still held here.
  _feature.End();
  _discounts = nullptr;
  _aprDicGroupStorage = nullptr;
}

// Refills the existing storage instead of making a new one, so those who already hold it need not
// be told of another object.
void Aprs::HandleDictProviderChanged() { _aprDicGroupStorage->Collect(*Game()->Get<IDictProvider>()); }

void Aprs::ResolveDiscountsProvider() {
  const auto& user = *_feature.Model->User();
  // Called again at each level change, because the answer for the same user may differ then; the
  // other choice is the general manager itself.
  _feature.Model->DiscountHandler = DiscountsManager::AllowShowDiscounts(user)
                                        ? _discounts
                                        : Ref<IDiscountHandler>(Game()->Get<DiscountsManager>());
}

void Aprs::ShowAprsWindow(std::function<bool(const AprData&)> filter) {
  const auto args = Make<AprsWindowArgs>();
  args->Owner = args->LoggedUser = _feature.Model->User();
  args->CustomFilter = std::move(filter);
  IApp::Instance().PopupController().Show<AprsWindow>(args);
}

// Sets no `CustomFilter`, so the window leaves out looks only by its tab and its filter panel.
void Aprs::ShowAprsWindow(const Ref<UserData>& owner) {
  const auto args = Make<AprsWindowArgs>();
  args->Owner = owner;
  args->LoggedUser = _feature.Model->User();
  IApp::Instance().PopupController().Show<AprsWindow>(args);
}

void Aprs::ShowOwnAprInfoWindow(const Row<protocol::dic::AprDic>& apr) {
  const auto data = _feature.Model->TryGetAprDataByAprId(apr->apr_id());
  if (!data) {
    throw std::runtime_error(fmt::format("AprData not Found AprId: {}", apr->apr_id()));
  }
  // The list holds just this look, so the window has no others to go through.
  ShowAprInfoWindow(data, {data}, Controller());
}

void Aprs::ShowOwnAprInfoWindow(uint32_t medalId, const Row<protocol::dic::AprDic>& apr) {
  // Searches by medal and look together, where the other overload goes by the look alone.
  const auto data = _feature.Model->TryGetAprDataByAprId(medalId, apr->apr_id());
  if (!data) {
    throw std::runtime_error(fmt::format("AprData not Found AprId: {} MedalId: {}", apr->apr_id(), medalId));
  }
  ShowAprInfoWindow(data, {data}, Controller());
}

void Aprs::ShowAprInfoWindow(const Ref<AprData>& data, std::vector<Ref<AprData>> aprsList,
                             const Ref<aprs::AprsController>& controller) {
  const auto args = Make<AprInfoWindowArgs>();
  args->AprData = data;
  args->AprsList = std::move(aprsList);
  args->AprsController = controller;
  IApp::Instance().PopupController().Show<AprInfoWindow>(args);
}
