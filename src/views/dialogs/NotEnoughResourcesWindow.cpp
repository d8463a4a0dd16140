/*
 * Opens a popup for a resource that has run short. The arguments build texts and a bank button
 * from the resource's number, and the window adds a picture and the registered offers. At static
 * initialization a hook is set in `FeatureCalls`, through which others open the window without
 * including it.
 */
#include "views/dialogs/NotEnoughResourcesWindow.h"

#include "data/cost/ResourceSetExt.h"
#include "engine/Log.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/ConstsResources.pb.h"
#include "session/managers/BankManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using protocol::consts::Resources;

namespace {

// A function-local static is built at its first use, so an `Offer` that is a static in another
// source file can register whatever the order of initialization.
auto& Offers() {
  static std::vector<std::function<void(Resources, SceneObject&)>> offers;
  return offers;
}

void OpenBank(Resources resource) {
  if (const auto game = Game::Instance()) {
    game->Get<BankManager>()->ShowBankWindow(resource, WindowOpenReasonSource::ExpectedBillingError);
  }
}

// The value is of no interest: initializing it runs the lambda that sets the hook.
const bool IS_SHOWN = [] {
  FeatureCalls::Get().ShowNotEnoughResourcesWindow = [](Resources resource) {
    IApp::Instance().PopupController().Show<NotEnoughResourcesWindow>(
        Make<NotEnoughResourcesWindowArgs>(resource));
  };
  return true;
}();

}  // namespace

NotEnoughResourcesWindowArgs::NotEnoughResourcesWindowArgs(Resources resource) : ResourceId(resource) {
  // The texts are found by number: resource 3 reads the title key that ends in `_TITLE_3`.
  const std::string id = std::to_string(resource);
  Title = GetValue("ERRORS/BILLING/NOT_ENOUGH_RESOURCE_TITLE_" + id);
  Description = StringExt::Replacer(GetValue("ERRORS/BILLING/NOT_ENOUGH_RESOURCE_DESCRIPTION_" + id),
                                    {{"res_icon", ResourcesExt::GetTextSpriteName(resource)}});
  Buttons = {{.Label = GetValue("BUY"),
              .ColorOfButton = DialogButtonsConfig::GREEN,
              .ButtonCallback = [resource](BaseWindow<>&) { OpenBank(resource); }}};
}

NotEnoughResourcesWindow::Offer::Offer(std::function<void(Resources, SceneObject&)> add) {
  Offers().push_back(std::move(add));
}

void NotEnoughResourcesWindow::OnShow(NotEnoughResourcesWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  _pictures.Show(ToMoneyType(args.ResourceId));
  for (const auto& add : Offers()) {
    Guarded([&] { add(args.ResourceId, *_offers); });
  }
}

COMPONENT(NotEnoughResourcesWindow);
