#pragma once

#include "competition/portals/PortalsModel.h"
#include "ui/windows/ClosableBaseWindow.h"

class PortalsView;
class PortalsViewMediator;

class PortalsWindowArgs final : public BaseWindowArgs {
 public:
  explicit PortalsWindowArgs(PortalsTargets target = PortalsTargets::None,
                             WindowOpenReasonSource source = WindowOpenReasonSource::DefaultSource)
      : TargetForShow(target) {
    Source = source;
  }

  const PortalsTargets TargetForShow;
};

/// The portal: its stages, who guards them, and the tabs of bets, rating and shop. Its way out leads through
/// the first page.
class PortalsWindow final : public ClosableBaseWindow<PortalsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Portals/PortalsWindow";

  ::PortalsView& PortalsView() const { return *_portalsView; }

 protected:
  void OnShow(PortalsWindowArgs& args) override;
  void OnClose() override;
  void HandleCloseButton() override;
  void HandleBackButton() override;

 private:
  /// False if that is where the player is.
  bool TryShowNavigation();

  Authored<::PortalsView> _portalsView{"_portalsView"};
  Ref<PortalsViewMediator> _mediator;
};
