#pragma once

#include <map>
#include <optional>

#include "framework/AbstractViewMediator.h"
#include "ui/tabs/TabBar.h"

/// The mediator of a tab's part. A hidden part has no view, so it hears nothing of it and of the events;
/// whoever gives it the view again shows it.
template <class M, class E, class C, class V>
class TabMediator : public AbstractCozyViewMediator<M, E, C, V>, public IHideableMediator {
  using Base = AbstractCozyViewMediator<M, E, C, V>;

 public:
  using Base::Base;

  void SetView(Ref<V> view) override {
    if (view) {
      // What sleeps hasn't found its own parts yet.
      view->GetObject().SetActive(true);
    }
    Base::SetView(std::move(view));
  }
  void Hide() override {
    if (const Ref<V> view = Base::View()) {
      SetView({});
      view->GetObject().SetActive(false);
    }
  }
};

/// The pages behind a tab bar: a part for each tab, made when it is first shown.
///
///     const auto pages = Own(Make<TabPages>());
///     pages->Add<TreasuryMediator>(TREASURY, _treasuryView, _treasuryController);
///     pages->Init(_tabBar, {Make<TabBarItemData<>>("Treasury", TREASURY), ...}, args.Tab);
///
/// All parts end with it.
class TabPages final : public Object {
  template <class Mediator>
  using ViewOf = decltype(std::declval<const Mediator&>().View());

 public:
  /// The mediator is made over the controller's feature, with `more` behind that. It gets the view each time,
  /// and then the controller runs, unless it does already.
  template <class Mediator, class Controller, class... More>
  void Add(uint32_t tab, ViewOf<Mediator> view, Ref<Controller> controller, More... more) {
    Add(tab, [=, part = Ref<Mediator>()]() mutable -> Ref<IHideableMediator> {
      if (!part) {
        part = Make<Mediator>(controller->Model(), controller->Events(), controller, more...);
      }
      part->SetView(view);
      controller->Run();
      return part;
    });
  }
  /// `show` makes the tab's part once and gives it its view each time.
  void Add(uint32_t tab, Callback<Ref<IHideableMediator>()> show) { _shows[tab] = std::move(show); }
  /// Fills the bar and opens a tab, both by the records' `Id`. An unknown one opens the first, `nullopt`
  /// none.
  void Init(Ref<TabBar> tabBar, TabBar::Records tabs, std::optional<uint32_t> first);
  /// Until a tab is chosen again.
  void Hide();
  void Dispose() override;

 private:
  void HandleChanged();

  Ref<TabBar> _tabBar;
  std::map<uint32_t, Callback<Ref<IHideableMediator>()>> _shows;
  std::map<uint32_t, Ref<IHideableMediator>> _parts;
  std::optional<uint32_t> _shown;
};
