/*
 * Measures how fast the auction answers when a player types in the title filter or turns the
 * sorting round. Sale puts the whole screen together: tables, model, view and mediator, with the
 * lots already shown. The benchmarks then change the filter or the order in place and raise the
 * view's event, as the change alone tells nobody.
 */
#include <benchmark/benchmark.h>

#include "data/caches/ArtifactCache.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "items/auction/AuchanViewMediator.h"
#include "items/auction/AuchanWindow.h"
#include "protocol/ModAuchan.pb.h"
#include "tests/items/GivenInventory.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/filters/FiltersView.h"

namespace {

constexpr int KINDS = 400;
constexpr int LOTS = 10'000;

// Protobuf text with the dictionaries the auction looks things up in. Qualities alternate: odd
// kinds get 2, even ones 1.
std::string Tables() {
  std::string rows = R"(
    artikul_types { type_id: 1 } item_qualities { quality_id: 1 } item_qualities { quality_id: 2 }
    artikul_type_filters { filter_id: 1 artikul_types: 1 }
    artikul_type_meta_filters { filter_id: 1 filter_type: 32 sub_filter_ids: 1 })";
  for (int i = 1; i <= KINDS; ++i) {
    const std::string id = std::to_string(i);
    rows += "artikuls { artikul_id: " + id + " type_id: 1 quality_id: " + std::to_string(1 + i % 2) +
            " messages { content_string_id: 1 message: \"The Sword of Number " + id + "\" } }";
  }
  return rows;
}

/// Ten thousand things on offer, on a screen.
struct Sale {
  Sale() {
    std::vector<Shared<protocol::auchan::AuchanItem>> items;
    for (int i = 1; i <= LOTS; ++i) {
      items.push_back(std::make_shared<protocol::auchan::AuchanItem>());
      auto& artifact = *items.back()->mutable_artifact();
      artifact.set_art_id(static_cast<uint64_t>(i));
      // Stays within 1 to 400, the kinds that Tables describes. Each kind gets 10'000 / 400 = 25
      // lots.
      artifact.set_artikul_id(static_cast<uint32_t>(1 + i % KINDS));
      // Scatters the prices so that the lots don't come sorted: the first cost 919, 838 and 757.
      // As 7919 and 1000 have no common factor, each price from 0 to 999 occurs ten times.
      artifact.mutable_sell_price()->set_money_game(i * 7919 % 1000);
    }
    model->PopulateDictionaries(items);
    // The lots must be in the model before this event, and the half second after it is spent here
    // and not in the first measured pass.
    events->OnAuchanItemsInfoRequestedEvent();
    engine.Advance(0.5);
  }
  // Runs before the members are destroyed, so the mediator lets go while the view, model and
  // events still exist.
  ~Sale() { mediator->Dispose(); }

  // Members are made in this order, and later ones use earlier ones: the model needs the
  // inventory, the view the app's layer, and the mediator all of them.
  TestEngine engine;
  InterfaceApp app;
  GivenInventory inventory{Tables()};
  Ref<AuchanModel> model = Make<AuchanModel>(
      inventory.user, Make<ArtifactCache>(inventory.user, inventory.tables), inventory.model);
  Ref<AuchanEvents> events = Make<AuchanEvents>();
  Ref<AuchanView> view = CopyOf(Templates::Get().Find<AuchanWindow>(AuchanWindow::WINDOW_ID), &app.TopLayer())
                             ->GetBelow<AuchanView>();
  Ref<AuchanViewMediator> mediator = Make<AuchanViewMediator>(
      view, model, events,
      Make<AuchanController>(model, events, Ref<Payer>(), inventory.manager->Controller()));
};

/// From a letter to the new grid.
void TypeInAuction(benchmark::State& state) {
  Sale sale;
  const Ref<FilterInfo> title =
      sale.view->FiltersView().FiltersInfoDictionary().at(FilterInfo::FilterType::Title);
  title->Enabled = true;
  // From broad to narrow. If case is ignored, the first two fit all 400 kinds, "number 1" fits 111
  // (1, 10 to 19, 100 to 199) and "number 12" fits 11.
  const std::string texts[] = {"swo", "sword", "number 1", "number 12"};
  size_t typed = 0;
  for (auto _ : state) {
    title->Data = texts[typed++ % std::size(texts)];
    sale.view->FiltersView().ChangedEvent();
  }
}
BENCHMARK(TypeInAuction)->Unit(benchmark::kMillisecond);

void SortAuction(benchmark::State& state) {
  Sale sale;
  auto& order = *sale.view->SortingFilter().SelectedFilter();
  for (auto _ : state) {
    // Turned round in each pass, so the lots never arrive already in the wanted order.
    order.IsDescending = !order.IsDescending;
    sale.view->SortingFilter().ComparerChangedEvent(order);
  }
}
BENCHMARK(SortAuction)->Unit(benchmark::kMillisecond);

}  // namespace
