/*
 * Fills a copy of the bank window with options built from the practice game's dictionary rows.
 * Each row passes through a filter, becomes an option with its price and profit, and joins the
 * list that the window gets at the end.
 */
#include "data/rows/DicOptionsExt.h"
#include "engine/scene/Templates.h"
#include "framework/time/BackTime.h"
#include "items/bank/BankWindow.h"
#include "protocol/DicBank.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {
namespace {

// Lets every option through, so the list shows all that Awake collects.
struct EveryOption final : Object, bank::IOptionValidator {
  bool IsOptionValid(const bank::BankOptionData&) const override { return true; }
};

}  // namespace

/// The bank's window with what the practice world sells for diamonds.
class BankSample final : public Component {
 public:
  void Awake() override {
    bank::BankModel::Options options;
    const Dicts& dicts = _practice.dicts->D();
    for (const auto& row : dicts->crystal_energy_options()) {
      const auto& payment = row.payment_option();
      // Only rows with placement 0 are shown.
      if (payment.placement_id() != 0) {
        continue;
      }
      const auto option = Make<bank::BankOptionData>(protocol::dic::OptionTypesDic::CRYSTAL_ENERGY);
      option->BaseOption = PartOf(dicts, payment.base_option());
      option->SetResourceProfit(PartOf(dicts, payment.resource_profit()));
      option->SetStickerId(payment.sticker_id());
      option->Price = std::make_shared<Money>(Money::FromResourceSet(payment.base_option().resources()));
      option->BankBgAssetId = CrystalEnergyOptionsDicExt::GetBankBgAssetId(row);
      // The size counts options kept, not rows read, so the fourth one shown gets the countdown:
      // 7325 s are 2:02:05.
      if (options.size() == 3) {
        option->Backtime = Make<BackTime>(7325.0f);
      }
      options.push_back(option);
    }
    const auto window = CopyOf(Templates::Get().Find<BankWindow>(BankWindow::WINDOW_ID), &GetObject());
    window->ShowPreloader(false);
    window->TabBar().Init<int>({{"Diamonds", 0}, {"Crystals", 1}, {"Parcels", 2}});
    // Index 1 is the Crystals tab, not the first.
    window->TabBar().SelectByIndex(1);
    window->BankOptionsListView().Init(Make<EveryOption>());
    window->BankOptionsListView().SetData(options);
  }

 private:
  PracticeGame _practice;
};

}  // namespace samples

COMPONENT(samples::BankSample);
