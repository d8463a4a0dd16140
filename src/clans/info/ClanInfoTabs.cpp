/*
 * Connects the tab bar with pages that register themselves by tab id. Init hooks up each
 * registered tab, Show makes a page on first use and keeps it for later, and Dispose ends the
 * pages before the tab bar's own part.
 */
#include "clans/info/ClanInfoTabs.h"

COMPONENT(ClanInfoPages);

ClanInfoTabs::ClanInfoTabs(Ref<SceneObject> window, Ref<ClanInfoController> controller)
    : _window(std::move(window)), _controller(std::move(controller)), _tabPages(Make<TabPages>()) {}

// A static inside the function exists from the first call on, so pages can register during static
// initialization whatever the order of their source files.
std::map<uint32_t, ClanInfoTabs::Maker>& ClanInfoTabs::Makers() {
  static std::map<uint32_t, Maker> makers;
  return makers;
}

void ClanInfoTabs::Init(const Ref<TabBar>& tabBar, TabBar::Records tabs, ClansManager::Tab first) {
  for (const auto& [tab, maker] : Makers()) {
    _tabPages->Add(tab, {this, &ClanInfoTabs::Show, tab});
  }
  _tabPages->Init(tabBar, std::move(tabs), static_cast<uint32_t>(first));
}

Ref<IHideableMediator> ClanInfoTabs::Show(uint32_t tab) {
  Ref<Page>& page = _pages[tab];
  if (!page) {
    page = Makers().at(tab)(_controller);
  }
  // The temporary Ref keeps the page alive during the call, even if Dispose empties `_pages`
  // meanwhile.
  return Ref(page)->Show(*_window);
}

void ClanInfoTabs::Dispose() {
  // Holds this object until the end, in case disposing a page drops the last outside reference.
  // The map is emptied before the loop, so a nested Dispose finds no page to end twice.
  const Ref<Object> alive(this);
  // Each with its own feature, before its mediator alone would end.
  for (const auto& [tab, page] : std::exchange(_pages, {})) {
    if (page) {
      page->Dispose();
    }
  }
  _tabPages->Dispose();
  _controller = nullptr;
  _window = nullptr;
}
