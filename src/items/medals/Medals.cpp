/*
 * Opens the medals list and the window of a single medal: the methods fill the window's arguments
 * and hand them to the popup controller. The overloads differ in whose medals are shown and end in
 * one shared method for each window. For a single medal of another player, a model and controller
 * are made on the spot.
 */
#include "items/medals/Medals.h"

#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "items/medals/MedalInfoWindow.h"
#include "items/medals/MedalsWindow.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

// The constant is there for its initialiser, which registers this class under MedalsManager when
// the program starts.
const bool IS_KNOWN = GameManagers::Add<MedalsManager, Medals>("MedalsManager");

}  // namespace

void Medals::ShowMedalsWindow(std::function<bool(const MedalData&)> filter) {
  ShowMedalsWindow(Model()->User(), std::move(filter));
}

void Medals::ShowMedalsWindow(const Ref<UserData>& owner) { ShowMedalsWindow(owner, {}); }

void Medals::ShowMedalsWindow(const Ref<UserData>& owner, std::function<bool(const MedalData&)> filter) {
  const auto args = Make<MedalsWindowArgs>();
  args->Owner = owner;
  args->LoggedUser = Model()->User();
  args->CustomFilter = std::move(filter);
  IApp::Instance().PopupController().Show<MedalsWindow>(args);
}

void Medals::ShowMedalInfoWindow(Ref<MedalData> medal, uint32_t rankId, Ref<MedalsController> controller) {
  const auto args = Make<MedalInfoWindowArgs>();
  args->Controller = std::move(controller);
  args->MedalData = std::move(medal);
  args->SelectRankId = rankId;
  IApp::Instance().PopupController().Show<MedalInfoWindow>(args);
}

void Medals::ShowMedalInfoWindow(Ref<MedalData> medal, uint32_t rankId, Ref<UserData> owner) {
  if (owner == Model()->User()) {
    // The player's own medals go with the shared controller, so the window hears its events, such
    // as those after a purchase.
    ShowMedalInfoWindow(std::move(medal), rankId, Controller());
    return;
  }
  // The medal is known already: nothing has to be asked for.
  const auto model = Make<MedalsModel>(std::move(owner), Model()->User(), MedalDicGroupStorage());
  ShowMedalInfoWindow(std::move(medal), rankId, Make<MedalsController>(model, Make<MedalsEvents>()));
}
