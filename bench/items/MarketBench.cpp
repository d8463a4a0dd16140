/*
 * Measures a market of ten thousand lots: taking in the server's answer, and the work after a
 * letter in the title filter. Kinds writes the tables and Lots the answer, and both use KINDS, so
 * the lots point to kinds that exist. Typing goes through the filter, the list and the search for
 * similar lots, in that order, each using the result of the filter.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "items/market/MarketFilters.h"
#include "items/market/MarketModel.h"
#include "items/market/MarketViews.h"
#include "protocol/ModShop.pb.h"
#include "session/bank/BankModel.h"
#include "tests/items/GivenInventory.h"
#include "ui/filters/FiltersView.h"

namespace {

constexpr uint32_t KINDS = 500;

std::string Kinds() {
  std::string rows = "artikul_types { type_id: 1 }";
  for (uint32_t i = 1; i <= KINDS; ++i) {
    rows += "artikuls { artikul_id: " + std::to_string(i) +
            " type_id: 1 messages { content_string_id: 1 message: \"" +
            (i % 10 ? "Shield of the " : "Sword of the ") + std::to_string(i) + "th dragon\" } }";
  }
  return rows;
}

Shared<protocol::shop::ProtoGetMarketArtifactsAns> Lots(uint32_t count) {
  const auto answer = std::make_shared<protocol::shop::ProtoGetMarketArtifactsAns>();
  for (uint32_t i = 1; i <= count; ++i) {
    auto& offer = *answer->add_artifacts()->mutable_artifact();
    offer.mutable_price()->set_money_game(i);
    offer.mutable_artifact()->mutable_artifact()->set_art_id(i);
    // Steps through the kinds by 7 so that neighbours differ: lot 1 is of kind 8, lot 100 of kind
    // 1 + 700 % 500 = 201. The result stays within 1 to 500, and in 10'000 lots each kind occurs
    // 20 times, so 1000 of them are swords.
    offer.mutable_artifact()->mutable_artifact()->set_artikul_id(1 + i * 7 % KINDS);
  }
  return answer;
}

/// A market of ten thousand lots.
struct Market {
  Market() {
    // The model is made in the body, when the engine and the inventory it takes from already
    // exist.
    model = Make<MarketModel>(inventory.user, inventory.artifacts, Ref<bank::BankModel>(), inventory.game);
  }

  TestEngine engine;
  GivenInventory inventory{Kinds()};
  Ref<MarketModel> model;
};

void EnterMarket(benchmark::State& state) {
  Market market;
  // Made once outside the loop, so the time is that of the model and not of building the answer.
  const auto lots = Lots(10'000);
  for (auto _ : state) {
    market.model->PopulateMarketArtifacts(lots);
  }
}
BENCHMARK(EnterMarket)->Unit(benchmark::kMillisecond);

/// All that follows a letter, but for the drawing.
void TypeInMarket(benchmark::State& state) {
  Market market;
  market.model->PopulateMarketArtifacts(Lots(10'000));
  const auto panel = Templates::Get().Parse("<Filters/>")->Copy(&World::Get().Root())->Get<FiltersView>();
  // The filter is set on the panel once; each pass reads it from there again in Prepare.
  const auto& title = panel->FiltersInfoDictionary().at(FilterInfo::FilterType::Title);
  title->Enabled = true;
  title->Data = "sword";
  // The row is an empty stack, so the list's own work is measured and hardly any of a real row's
  // content.
  const auto list = Templates::Get()
                        .Parse(
                            "<MarketLotDataScrollView rowSize='62'><Template field='_row'><Stack/></Template>"
                            "</MarketLotDataScrollView>")
                        ->Copy(&World::Get().Root())
                        ->Get<MarketLotDataScrollView>();
  MarketFilters filters;
  for (auto _ : state) {
    // Prepare comes first, as FilterLots works with what it took from the panel.
    filters.Prepare(*panel, FilterInfo(), 10);
    const MarketLotList found = filters.FilterLots(market.model->UserLots());
    list->SetItems(found);
    // Takes the first lot found, so the filter must leave at least one: front of an empty list is
    // undefined. Change the title or the names in Kinds with that in mind.
    market.model->GetSimilarArtifacts(*found.front()->Lot, found);
  }
}
BENCHMARK(TypeInMarket)->Unit(benchmark::kMillisecond);

}  // namespace
