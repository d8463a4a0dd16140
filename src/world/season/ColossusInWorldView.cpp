/*
 * Draws one colossus with its icon, its state and a countdown, and makes the texts for its
 * tooltips. Both Init overloads lead to Show, which stores the battle and then calls UpdateState.
 * While a shield is up, UpdateState arms a timer that calls it again when the shield ends, so the
 * view changes over to the battle's own countdown by itself. Clicks and the clan and price
 * tooltips read the stored battle, so Init has to come first.
 */
#include "world/season/ColossusInWorldView.h"

#include "data/clans/ClanData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicColossusExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "session/managers/WorldAxisManager.h"
#include "views/tooltips/BacktimeTitleToolTipView.h"
#include "world/clan/ClanToolTips.h"

COMPONENT(world::ColossusInWorldView);

using GameLocalization::GetValue;
using State = ColossusBattleData::State;

namespace world {

namespace {

Ref<BaseToolTipData> TextToolTipOf(std::string text) {
  return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID, std::move(text));
}

}  // namespace

void ColossusInWorldView::Awake() {
  Listen(_assetView, &GameAssetViewSpriteRenderer::ClickedEvent, {this, &ColossusInWorldView::HandleClicked});
  _shieldToolTip->Init({this, &ColossusInWorldView::MakeShieldToolTip});
  _actionToolTip->Init({this, &ColossusInWorldView::MakePriceToolTip});
}

void ColossusInWorldView::OnDestroy() {
  if (_shieldTimer) {
    _shieldTimer->Dispose();
  }
}

void ColossusInWorldView::Init(const Ref<ColossusBattleData>& battle) {
  SetCurrentState(ColossusInWorldState::ACTIVE);
  Show(battle);
}

void ColossusInWorldView::Init(const Row<protocol::dic::ColossusDic>& colossus) {
  SetCurrentState(ColossusInWorldState::UNKNOWN_STATE);
  Show(Make<ColossusBattleData>(colossus));
}

void ColossusInWorldView::Show(Ref<ColossusBattleData> battle) {
  _data = std::move(battle);
  _assetView->SetAssetId(ColossusDicExt::GetIsleIcon(*_data->ColossusDic()));
  const auto* icon =
      _iconByState.Find([&](const auto& each) { return *each.State == _data->ColossusState(); });
  // A state without a record hides the icon, which would otherwise keep the sprite of an earlier
  // battle.
  _stateIcon->GetObject().SetActive(icon);
  if (icon) {
    _stateIcon->SetSprite(*icon->Sprite);
  }
  UpdateState();
}

void ColossusInWorldView::UpdateState() {
  const bool isShielded = _data->ShieldActive();
  _shieldToolTip->GetObject().SetActive(isShielded);
  _backtimeView->SetBackTime(isShielded ? _data->ShieldBacktime() : _data->Backtime());
  if (isShielded && !_shieldTimer) {
    _shieldTimer = Make<BackTime::DelayedCall>(this, &ColossusInWorldView::UpdateState);
  }
  if (isShielded) {
    _shieldTimer->SetDelay(_data->ShieldBacktime());
  } else if (_shieldTimer) {
    // The view may have been given another battle, without a shield, while the timer still ran for
    // the last one.
    _shieldTimer->Cancel();
  }
}

Ref<BaseToolTipData> ColossusInWorldView::GetData() {
  if (_data->ClanData()) {
    return Make<ToolTipData<Ref<ClanData>>>(CLAN_TOOL_TIP_ID, _data->ClanData());
  }
  return TextToolTipOf(GetValue("WORLD_AXIS/ISLE/NEUTRAL_COLOSSUS_TOOLTIP"));
}

Ref<BaseToolTipData> ColossusInWorldView::MakeShieldToolTip() {
  // Takes the time from the countdown, which UpdateState sets to the shield's whenever it shows
  // this tooltip's object.
  return Make<ToolTipData<BacktimeTitleArgs>>(
      BacktimeTitleToolTipView::TOOL_TIP_ID,
      BacktimeTitleArgs{GetValue("WORLD_AXIS/ISLE/SHIELD_TIME_LEFT"), _backtimeView->BackTime()});
}

Ref<BaseToolTipData> ColossusInWorldView::MakePriceToolTip() {
  const auto& season = Game::Instance()->Get<WorldAxisManager>()->Model();
  // Only an ally's colossus is priced as a defence; each other state gets the attack price.
  const auto price = _data->ColossusState() == State::ALLY ? season->DefencePrice() : season->AttackPrice();
  return TextToolTipOf(StringExt::Replacer(GetValue("WORLD_AXIS/ISLE/ATTACK_PRICE"),
                                           {{"price", ResourceSetExt::ToLocaleString(price)}}));
}

}  // namespace world
