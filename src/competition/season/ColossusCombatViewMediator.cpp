/*
 * Shows the colossus when the fight's view is set up, and the season's rewards when the fight is
 * over. The amounts come from the model's ColossusCombatRewards, the same source from which the
 * controller completes the profit.
 */
#include "competition/season/ColossusCombatViewMediator.h"

#include "data/rows/DicColossusExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Text.h"
#include "framework/config/UIResourceConsts.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "ui/assets/GameAssetView.h"
#include "views/rewards/RewardsRender.h"

using GameLocalization::GetValue;

COMPONENT(ColossusCombatView);

void ColossusCombatView::ShowColossus(const protocol::dic::ColossusDic& colossus) {
  _colossus->SetAssetId(ColossusDicExt::GetIcon1024(colossus));
}

Ref<CombatGameOverView> ColossusCombatView::ShowGameOverView(const Ref<GameOverData>& gameOver,
                                                             const Ref<CombatModel>& model) {
  // The model has to be a ColossusCombatModel, as the result of the cast is used unchecked.
  const ColossusCombatRewards rewards = As<ColossusCombatModel>(model)->Rewards();
  const std::string score = std::to_string(rewards.ColossusScore());
  // The sign turns a take-off of 100 into -100 for the text, which names both the gain and the
  // loss whatever the outcome.
  const auto fragments = [](const protocol::ResourceSet& set, int sign) {
    return StringUtils::GetNumberStringWithSpaces(sign * set.colossus_fragments());
  };
  _colossusRewardDescription->SetText(StringExt::Replacer(
      GetValue("COLOSSUS_COMBAT_COMPLETE_DESCRIPTION"),
      {{"colossus_score_value_add", score},
       {"win_resources_colossus_fragments_add", fragments(rewards.GetResources(), 1)},
       {"win_resources_colossus_fragments_sub", fragments(rewards.CombatWinTakeOff(), -1)}}));
  // Points are shown for a victory alone, though the block is filled in either case.
  _colossusScoresBlock->SetActive(gameOver->IsWin);
  _colossusScoresRewardBlockTitle->SetText(GetValue("COLOSSUS_COMBAT/REWARDS/CAPTURE_SCORES"));
  _colossusScoresReward->SetValue(score);
  _colossusScoresReward->SetIconAssetId(DictExt::GetUIResourceAssetId(
      model->Dependencies()->DictProvider->D(), UIResourceConsts::COLOSSUS_RATING_POINTS_32));
  return VortexCombatView::ShowGameOverView(gameOver, model);
}

void ColossusCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  if (const auto& colossus = Model()->Colossus) {
    // A view of another class makes this cast throw. Without a colossus the cast is skipped and
    // the picture stays as it is.
    dynamic_cast<ColossusCombatView&>(*view).ShowColossus(*colossus);
  }
  ModeMediator::SetupView(view);
}
