/*
 * Shows both clans around the fight: lists of all fighters, figures of those who wait, the names
 * at the turn display and the animation of the result. `Show` takes over a whole row, whereas
 * `ShowNumbers` refreshes health and mana of a single fighter who is already listed. List entries
 * are made when needed and then reused, with the surplus hidden.
 */
#include "clans/fight/ClanCombatView.h"

#include <algorithm>

#include "clans/fight/ClanCombatPlayerToolTip.h"
#include "combat/panels/FighterFigure.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Button.h"
#include "engine/ui/FillBar.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModCombat.pb.h"
#include "resources/animated/InIdleOutSkeletalAnimation.h"

COMPONENT(clans::ClanCombatPlayerView);
COMPONENT(clans::PlayersList);
COMPONENT(clans::ClanCombatView);
COMPONENT(clans::ClanCombatGameOverView);

namespace clans {

namespace {

// 30 of 120 gives 0.25. A total of zero gives 0 instead of a division by zero; the result isn't
// limited to 1 if the current value exceeds the total.
float ShareOf(int64_t current, int64_t total) {
  return total > 0 ? static_cast<float>(current) / static_cast<float>(total) : 0;
}

}  // namespace

void ClanCombatPlayerView::Show(const Ref<CombatPlayer>& player, const Dicts& dicts) {
  // Face and mark are set only when the entry gets another player, so repeated calls for the same
  // one merely refresh the numbers.
  if (_player != player) {
    _player = player;
    const auto apr = DictExt::GetApr(dicts, player->PlayerInfo()->user_info().apr_id());
    _face->SetAssetId(apr ? AprDicExt::GetImageIsleAssetId(*apr) : "");
    _ownMark->SetActive(As<ClanCombatPlayer>(player)->IsMyPlayer);
  }
  ShowNumbers();
}

// Needs a player from an earlier `Show`, as `_player` is used unchecked.
void ClanCombatPlayerView::ShowNumbers() {
  _health->SetValue(ShareOf(_player->CurrentHealth(), _player->TotalHealth()));
  _mana->SetValue(ShareOf(_player->CurrentMana(), _player->TotalMana()));
}

Ref<BaseToolTipData> ClanCombatPlayerView::GetData() {
  return Make<ToolTipData<Ref<CombatPlayer>>>(ClanCombatPlayerToolTip::TOOL_TIP_ID, _player);
}

void PlayersList::Show(const Ref<world::ClanData>& clan, const ClanCombatModel::Fighters& players,
                       const Dicts& dicts) {
  _count->SetText(std::to_string(players.size()));
  // Runs to the longer of the two lengths. With five players and three entries, two entries are
  // made; with two players and five entries, the last three are hidden and kept.
  for (size_t i = 0; i < std::max(players.size(), _rows.size()); ++i) {
    if (i == _rows.size()) {
      _rows.push_back(_row.Make(_container.Get()));
    }
    _rows[i]->GetObject().SetActive(i < players.size());
    if (i < players.size()) {
      _rows[i]->Show(players[i], dicts);
    }
  }
  // Without a clan, the title and cult icon from an earlier call stay as they are.
  if (clan) {
    _clan = EscapeMarkup(clan->ClanInfo()->title());
    _title->SetText(_clan);
    _cult->SetAssetId(clan->GetClanCultIconAssetId());
  }
}

void PlayersList::ShowNumbers(const Ref<CombatPlayer>& player) const {
  // A fighter who has no entry in this list is passed over, so it may be called for one of the
  // other side.
  const auto row = std::ranges::find(_rows, player, &ClanCombatPlayerView::Player);
  if (row != _rows.end()) {
    (*row)->ShowNumbers();
  }
}

void ClanCombatView::ShowWaiting(bool isOwn, const ClanCombatModel::Fighters& players, const Dicts& dicts) {
  // Raised before it is compared, so the first figure gets `players[1]`. With three players and
  // four figures, two figures show players 1 and 2, and the other two are hidden.
  size_t next = 0;
  for (const auto& figure : (isOwn ? _leftWaiting : _rightWaiting).All()) {
    // The first one fights.
    const bool isThere = ++next < players.size();
    figure->GetObject().SetActive(isThere);
    if (isThere) {
      const auto apr = DictExt::GetApr(dicts, players[next]->PlayerInfo()->user_info().apr_id());
      figure->SetAssetId(apr ? AprDicExt::Get1024CombatAssetId(*apr) : "");
    }
  }
}

void ClanCombatView::SetTurnNames(const std::string& own, const std::string& other) {
  for (const auto& text : _ownTurnNames.All()) {
    text->SetText(own);
  }
  for (const auto& text : _otherTurnNames.All()) {
    text->SetText(other);
  }
}

void ClanCombatView::ResetSpells() {
  OneOnOneCombatView::ResetSpells();
  ElixirDisplay().Reset();
}

Ref<ICombatPLayerView> ClanCombatView::GetPlayer(const Ref<CombatPlayer>& player) const {
  for (const bool isOwn : {true, false}) {
    // Only the two fighters in the panels have a view. For somebody who waits in a row the result
    // is empty, and the caller has to expect that.
    if (PanelOf(isOwn).Player() == player) {
      return Ref<ICombatPLayerView>(&PanelOf(isOwn));
    }
  }
  return {};
}

Ref<InIdleOutSkeletalAnimation> ClanCombatGameOverView::CreateResultAnimation(const ::GameOverData& gameOver,
                                                                              SceneObject& parent) {
  // A fight that ended by itself keeps the unknown reason from the constructor and takes the usual
  // animation, as does a decided war. Only the timeout of the war is shown as a tie.
  if (dynamic_cast<const GameOverData&>(gameOver).Reason != protocol::clanWar::WAR_FINISHED_ON_TIMEOUT) {
    return CombatGameOverView::CreateResultAnimation(gameOver, parent);
  }
  const auto animation = _tieAnimation.Make(&parent);
  animation->TextLabel->SetText(GameLocalization::GetTranslation("TIE"));
  animation->StartAnimation();
  return animation;
}

}  // namespace clans
