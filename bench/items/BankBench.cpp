/*
 * Measures the opening of two bank windows: the list of offers and the question before a purchase.
 * Screen holds a small game with the tables and eight offers, which the passes share. Each pass
 * builds a window and forces its layout while the clock runs, then stops the clock to remove it,
 * so the next one starts from an empty screen.
 */
#include <benchmark/benchmark.h>

#include "data/cost/Money.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "items/bank/BankConfirmBuyOptionWindow.h"
#include "items/bank/BankWindow.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicOptions.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/windows/PopupController.h"

namespace {

// Lets every option through, so that none of the eight offers is filtered out of the list.
struct Everything final : Object, bank::IOptionValidator {
  bool IsOptionValid(const bank::BankOptionData&) const override { return true; }
};

struct Screen {
  Screen() {
    // The tables are added before the first option is made, so they are in place for whatever
    // looks up a resource.
    game->Add<IDictProvider>(Make<GivenDicts>("resources { resource_id: 1 } resources { resource_id: 2 }"));
    for (uint32_t id = 1; id <= 8; ++id) {
      const auto row = std::make_shared<protocol::dic::BaseOption>();
      row->set_option_id(id);
      const auto profit = std::make_shared<protocol::dic::ResourceProfit>();
      // Amounts grow with the id, so the offers differ in their texts: number 3 gives 3000 with a
      // bonus of 300 and costs 30 diamonds.
      profit->mutable_amount()->set_money_game(1000 * id);
      profit->mutable_bonus()->set_money_game(100 * id);
      options.push_back(Make<bank::BankOptionData>(protocol::dic::OptionTypesDic::CRYSTAL_ENERGY));
      options.back()->BaseOption = row;
      options.back()->SetResourceProfit(profit);
      options.back()->Price = std::make_shared<Money>(Money::FromResource(MoneyType::DIAMONDS, 10 * id));
    }
  }
  // Empties the global instance while the game, the app and the engine still exist, as the members
  // are destroyed only after this body.
  ~Screen() { Game::SetInstance({}); }

  TestEngine engine;
  InterfaceApp app;
  Ref<SmallGame> game = SmallGame::Run();
  bank::BankModel::Options options;
};

/// The window with eight offers, laid out.
void OpenBank(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    const auto window =
        CopyOf(Templates::Get().Find<BankWindow>(BankWindow::WINDOW_ID), &screen.app.TopLayer());
    window->BankOptionsListView().Init(Make<Everything>());
    window->BankOptionsListView().SetData(screen.options);
    // Lays the window out at once, within the measured time, without a whole frame of the engine.
    window->GetRect().RebuildNow();
    state.PauseTiming();
    window->GetObject().Destroy();
    // The frame after the removal belongs to the clean-up, so it too must come before the clock
    // goes on.
    screen.engine.StepFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenBank)->Unit(benchmark::kMillisecond);

void ConfirmPurchase(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    // The first offer is enough, since the window is about a single option. It is shared by the
    // passes, unlike the window.
    const auto window = BankConfirmBuyOptionWindow::Show(screen.options[0], {});
    window->GetRect().RebuildNow();
    state.PauseTiming();
    window->Close(WindowCloseReason::close);
    screen.engine.StepFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(ConfirmPurchase)->Unit(benchmark::kMillisecond);

}  // namespace
