#pragma once

#include <map>

#include "clans/info/ClanInfoController.h"
#include "clans/info/ClanInfoPages.h"
#include "session/managers/ClansManager.h"
#include "ui/tabs/TabPages.h"

/// The pages of the window about a clan. Each one stands in files of its own and adds itself in its source:
///
///     const bool IS_KNOWN = ClanInfoTabs::Add<ClanTreasuryViewMediator, ClanTreasuryView>(
///         ClansManager::Tab::TREASURY);
///
/// The view is the root of a template of its own, `Templates/Clans/Info/ClanTreasuryPage.xml`, which
/// ClanInfoPages.xml names. The mediator is a `TabMediator`, made when its tab is first shown: mostly over
/// the window's own model, events and controller. One with a feature of its own has a `static Ref<Mediator>
/// Create(const Ref<ClanInfoController>&)` that builds it; its controller then runs each time the tab is
/// shown, and ends with the window.
class ClanInfoTabs final : public Object {
 public:
  template <class Mediator, class View>
  static bool Add(ClansManager::Tab tab) {
    Makers()[static_cast<uint32_t>(tab)] = [](const Ref<ClanInfoController>& controller) -> Ref<Page> {
      return Make<PageOf<Mediator, View>>(controller);
    };
    return true;
  }

  /// For the window, which owns it: all pages end with it.
  ClanInfoTabs(Ref<SceneObject> window, Ref<ClanInfoController> controller);
  /// Its tabs are the model's `GetTabBarItemData`.
  void Init(const Ref<TabBar>& tabBar, TabBar::Records tabs, ClansManager::Tab first);
  void Dispose() override;

 private:
  class Page : public Object {
   public:
    virtual Ref<IHideableMediator> Show(const SceneObject& window) = 0;
  };
  template <class Mediator, class View>
  class PageOf;
  using Maker = Ref<Page> (*)(const Ref<ClanInfoController>& controller);

  static std::map<uint32_t, Maker>& Makers();
  Ref<IHideableMediator> Show(uint32_t tab);

  Ref<SceneObject> _window;
  Ref<ClanInfoController> _controller;
  Ref<TabPages> _tabPages;
  std::map<uint32_t, Ref<Page>> _pages;
};

template <class Mediator, class View>
class ClanInfoTabs::PageOf final : public Page {
  static constexpr bool HAS_OWN_FEATURE = requires(const Ref<ClanInfoController>& window) {
    Mediator::Create(window);
  };

 public:
  explicit PageOf(const Ref<ClanInfoController>& window) {
    if constexpr (HAS_OWN_FEATURE) {
      _mediator = Mediator::Create(window);
    } else {
      _mediator = Make<Mediator>(window->Model(), window->Events(), window);
    }
  }

  Ref<IHideableMediator> Show(const SceneObject& window) override {
    _mediator->SetView(window.GetBelow<ClanInfoPages>()->PageWith<View>());
    if constexpr (HAS_OWN_FEATURE) {
      _mediator->Controller()->Run();
    }
    return _mediator;
  }
  void Dispose() override {
    const auto controller = _mediator->Controller();
    _mediator->Dispose();
    if constexpr (HAS_OWN_FEATURE) {
      if (controller) {
        controller->End();
      }
    }
  }

 private:
  Ref<Mediator> _mediator;
};
