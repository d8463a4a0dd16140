/*
 * Opens a dialog that lists the price, restrictions and materials of an action. Callers either
 * build the args and use Show, or go through the FeatureCalls hook, which is set here and builds
 * them from a requirement. The args fill in default texts and one button; HandleContent later
 * turns them into the providers that the view shows.
 */
#include "views/requirements/RequirementsWindow.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "views/requirements/RequirementsView.h"

COMPONENT(RequirementsWindow);

using GameLocalization::GetValue;

namespace {

// The value itself doesn't matter: initialising it runs the lambda, which installs the hook during
// static initialisation.
const bool IS_SHOWN = [] {
  FeatureCalls::Get().ShowRequirementsWindow =
      [](const Ref<UserData>& balance, const Ref<UserData>& player,
         const Shared<const protocol::dic::RequirementDic>& requirement, const std::string& title) {
        // The requirement is dereferenced here, so callers of the hook must pass one.
        const auto args = Make<RequirementsWindowArgs>(balance, player, *requirement);
        // An empty title keeps the default that the constructor has set.
        if (!title.empty()) {
          args->Title = title;
        }
        RequirementsWindow::Show(args);
      };
  return true;
}();

}  // namespace

RequirementsWindowArgs::RequirementsWindowArgs(Ref<IBalanceSource> balanceSource, Ref<UserData> user,
                                               Shared<const protocol::ResourceSet> cost,
                                               Restrictions restrictions, Materials materials)
    : BalanceSource(std::move(balanceSource)),
      User(std::move(user)),
      Cost(std::move(cost)),
      RestrictionInfos(std::move(restrictions)),
      MaterialInfos(std::move(materials)) {
  Title = GetValue("REQUIREMENTS_WINDOW/TITLE");
  Description = GetValue("REQUIREMENTS_WINDOW/DESCRIPTION");
  Buttons = {{.Label = GetValue("UNDERSTANDABLY")}};
}
// Copies the price into a set of its own, so the args don't depend on the requirement for it. Cost
// is thus never null on this path, even for an empty price.
RequirementsWindowArgs::RequirementsWindowArgs(Ref<IBalanceSource> balanceSource, Ref<UserData> user,
                                               const protocol::dic::RequirementDic& requirement)
    : RequirementsWindowArgs(std::move(balanceSource), std::move(user),
                             std::make_shared<protocol::ResourceSet>(requirement.price()),
                             requirement.restrictions(), requirement.materials()) {}
RequirementsWindowArgs::~RequirementsWindowArgs() = default;

Ref<RequirementsWindow> RequirementsWindow::Show(const Ref<RequirementsWindowArgs>& args) {
  return IApp::Instance().PopupController().Show<RequirementsWindow>(args);
}

void RequirementsWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const RequirementsWindowArgs& args = *WindowArgs();
  // The player of this session, who is passed along separately because args.User may be none or
  // somebody else.
  const auto user = Game::Instance()->Get<UserManager>()->User();
  // Without a cost the provider stays null and is passed on as such.
  const auto cost = args.Cost ? Make<CostRequirementsInfoProvider>(args.BalanceSource, user, *args.Cost)
                              : Ref<CostRequirementsInfoProvider>();
  _view->SetData(
      Make<RequirementsInfoProvider>(args.User, user, args.RestrictionInfos, args.MaterialInfos, cost));
}
