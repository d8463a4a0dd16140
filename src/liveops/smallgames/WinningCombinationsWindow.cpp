/*
 * Fills the window that lists a machine's winning combinations, one row made from the template for
 * each. A row shows the symbols of its three slots and the reward, and the window adds the title,
 * the clover icons and a note on free spins.
 */
#include "liveops/smallgames/WinningCombinationsWindow.h"

#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "liveops/smallgames/PrizeViews.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicSmallGames.pb.h"

using GameLocalization::GetTranslation;
using namespace protocol::small_games;

namespace {

constexpr uint64_t HOUR_MILLIS = 60 * 60 * 1000;

}  // namespace

void WinningCombinationRow::Init(const protocol::dic::WinCombinationDic& combination) {
  const uint32_t symbols[] = {combination.slot_1(), combination.slot_2(), combination.slot_3()};
  // Stops at the shorter of the two, so a row laid out with fewer than three images is not
  // overrun.
  for (size_t i = 0; i < std::min(_slots.Count(), std::size(symbols)); ++i) {
    _slots[i]->SetAssetId(SlotPrizes::SymbolIcon(symbols[i]));
  }
  const bool wins = !combination.rewards().empty();
  _rewardDisplay->GetObject().SetActive(wins);
  // Only the first reward is shown. Without one the display stays hidden, and rewards(0) must not
  // be read.
  if (wins) {
    _rewardDisplay->Init(combination.rewards(0));
  }
}

void WinningCombinationsWindow::OnShow(WinningCombinationsWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _title->SetText(GetTranslation(args.SlotMachineType == DIAMOND_MACHINE ? "SMALL_GAMES/DIAMOND_COMBINATIONS"
                                                                         : "SMALL_GAMES/ONYX_COMBINATIONS"));
  // Each entry is dereferenced unchecked, so the list must hold no empty rows.
  for (const auto& combination : args.WinCombinations) {
    _rowTemplate.Make(_contentParent.Get())->Init(*combination);
  }
  for (const auto& clover : _cloverIcons.All()) {
    clover->SetAssetId(SlotPrizes::SymbolIcon(CLOVER_SYMBOL));
  }
  if (args.SlotMachineDic) {
    // The division drops a part of an hour: 5,400,000 ms gives 1.
    const uint64_t hours = args.SlotMachineDic->free_spin_time_regen() / HOUR_MILLIS % 24;
    _bottomAnnotation->SetText(
        StringExt::Replacer(GetTranslation("SMALL_GAMES/JACKPOT_ANNOTATION"),
                            {{"count", std::to_string(args.SlotMachineDic->max_free_attempts())},
                             {"interval", std::to_string(hours)}}));
  }
}

COMPONENT(WinningCombinationRow);
COMPONENT(WinningCombinationsWindow);
