/*
 * Places the panels of both squads and shows how the fight ended. A new panel goes to the left or
 * right by comparing its player's side with that of the logged user, and gets the matching stage
 * before anyone can initialise it. The list of panels filled in this way serves later lookups by
 * player and the final scene. At the end the result plate is filled, each figure plays its win or
 * loss, the background darkens, and only then does the base take over.
 */
#include "competition/vortex/VortexCombatView.h"

#include <algorithm>

#include "competition/vortex/SquadStage.h"
#include "competition/vortex/VortexCombatPlayerView.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/config/UIResourceConsts.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "views/players/CultViews.h"
#include "views/players/LevelView.h"

COMPONENT(VortexCombatView);

namespace {

constexpr float SHADE_ALPHA = 0.6f;
constexpr float SHADE_SECONDS = 0.5f;

}  // namespace

// The squads

Ref<ICombatPLayerView> VortexCombatView::CreatePlayerView(const Ref<VortexCombatPlayer>& player) {
  const bool isOwn = player->Side() == player->LoggedUserSide;
  // The first row with a free place is taken. With a row size of 4, the fifth panel goes to the
  // second row; once all rows are full, the last one takes the rest. There must be at least one
  // row.
  const auto& rows = (isOwn ? _leftSidePlayers : _rightSidePlayers).All();
  const auto row = std::ranges::find_if(
      rows, [this](const auto& each) { return static_cast<int>(each->Children().size()) < *_rowSize; });
  const auto panel = (isOwn ? _mySidePlayerTemplate : _otherSidePlayerTemplate)
                         .Make(row == rows.end() ? rows.back().Get() : row->Get());
  // A few have room to stand larger.
  rows.front()->SetLocalScale(rows.front()->Children().size() < static_cast<size_t>(*_rowSize) ? *_fewScale
                                                                                               : 1);
  // Must be set before the panel's Init, which puts the figure on this stage.
  panel->SetStage(isOwn ? _leftStage : _rightStage);
  _players.emplace_back(panel);
  return Ref<ICombatPLayerView>(panel);
}

Ref<VortexCombatPlayerView> VortexCombatView::PanelOf(const Ref<CombatPlayer>& player) const {
  const auto found =
      std::ranges::find_if(_players, [&](const auto& panel) { return panel->Player() == player; });
  return found == _players.end() ? Ref<VortexCombatPlayerView>() : As<VortexCombatPlayerView>(*found);
}

Ref<ICombatPLayerView> VortexCombatView::GetPlayer(const Ref<CombatPlayer>& player) const {
  const auto panel = PanelOf(player);
  // A player without a panel in this scene is left to the base.
  return panel ? Ref<ICombatPLayerView>(panel) : AbstractTeamCombatView::GetPlayer(player);
}

// The end

void VortexCombatView::ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                                    GameOverShown shown) {
  ShowMyPlayer(*gameOver->LoosePlayer, model->Dependencies()->DictProvider->D(), gameOver->IsWin);
  PanelOf(gameOver->LoosePlayer)->StepForward();
  for (const auto& panel : _players) {
    const bool isOwn = panel->Player()->Side() == panel->Player()->LoggedUserSide;
    // A panel has won if its side and the result agree. When the user's squad loses, isOwn and
    // IsWin are both false for the opponents, so they are the winners.
    const bool hasWon = isOwn == gameOver->IsWin;
    panel->Play(hasWon ? FighterMove::WIN : FighterMove::LOSE);
    if (!hasWon) {
      // The losers turn grey slowly, at the same pace as the background darkens.
      panel->ShowDeathState(1, SHADE_SECONDS);
    }
  }
  // Made transparent before it is switched on, so that it fades in and doesn't flash up at its old
  // alpha.
  _backShade->SetAlpha(0);
  _backShade->GetObject().SetActive(true);
  Tween::Alpha(_backShade, SHADE_ALPHA, SHADE_SECONDS);
  // Comes last because it takes over the callback, which is moved away here.
  AbstractTeamCombatView::ShowGameOver(model, gameOver, std::move(shown));
}

void VortexCombatView::ShowMyPlayer(const CombatPlayer& player, const Dicts& dicts, bool isWin) {
  const auto& user = player.PlayerInfo()->user_info();
  const auto apr = DictExt::GetApr(dicts, user.apr_id());
  _avatar->SetAssetId(apr ? AprDicExt::GetImageIsleAssetId(*apr) : "");
  // In colour after a win, fully grey after a defeat.
  _avatar->SetGrayscale(isWin ? 0 : 1);
  _nickField->SetText(EscapeMarkup(user.nick()));
  _level->SetValue(player.Level());
  _rank->SetRank(player.Rank());
  // A player without a cult gets the general background and icon for that case, so the plate never
  // keeps a picture from the layout.
  if (player.CultDic) {
    _cultOnNickView->SetCultDic(player.CultDic);
  } else {
    _cultOnNickView->SetBackgroundAssetId(
        DictExt::GetUIResourceAssetId(dicts, UIResourceConsts::NO_CULTS_BG));
    _cultOnNickView->SetIconAssetId(DictExt::GetUIResourceAssetId(dicts, UIResourceConsts::NO_CULTS_ICON));
  }
  _opponentSquadNickField->SetText(GameLocalization::GetValue("VORTEX/COMBAT/OPPONENT_SQUAD_TITLE"));
  _result->SetActive(true);
}

Ref<CombatGameOverView> VortexCombatView::ShowGameOverView(const Ref<GameOverData>& gameOver,
                                                           const Ref<CombatModel>& model) {
  GameOverView().Show(
      {.GameOverData = gameOver, .User = model->User(), .NextCombatCost = model->GetNextCombatCost()});
  // Points to the view that belongs to this scene; none is created for the call.
  return Ref<CombatGameOverView>(&GameOverView());
}
