#pragma once

#include "session/requirements/RequirementsInfoProvider.h"
#include "ui/windows/BaseDialogWindow.h"

class RequirementsView;
namespace protocol::dic {
class RequirementDic;
}

class RequirementsWindowArgs final : public BaseDialogWindowArgs {
 public:
  using Restrictions = RequirementsInfoProvider::Restrictions;
  using Materials = RequirementsInfoProvider::Materials;

  /// `balanceSource` pays the price, `user` has to meet the rest; none if that is somebody else.
  RequirementsWindowArgs(Ref<IBalanceSource> balanceSource, Ref<UserData> user,
                         Shared<const protocol::ResourceSet> cost, Restrictions restrictions = {},
                         Materials materials = {});
  RequirementsWindowArgs(Ref<IBalanceSource> balanceSource, Ref<UserData> user,
                         const protocol::dic::RequirementDic& requirement);
  ~RequirementsWindowArgs() override;

  Ref<IBalanceSource> BalanceSource;
  Ref<UserData> User;
  /// None if it costs nothing.
  Shared<const protocol::ResourceSet> Cost;
  Restrictions RestrictionInfos;
  Materials MaterialInfos;
};

/// Tells what an action asks of the player that he can't do yet, and what he has of it:
/// `RequirementsWindow::Show(Make<RequirementsWindowArgs>(user, user, *requirement))`.
class RequirementsWindow final : public BaseDialogWindow<RequirementsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/RequirementsWindow";

  static Ref<RequirementsWindow> Show(const Ref<RequirementsWindowArgs>& args);

 private:
  void HandleContent() override;

  Authored<RequirementsView> _view{"_viewTemplate"};
};
