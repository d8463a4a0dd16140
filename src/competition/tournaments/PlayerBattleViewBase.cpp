/*
 * Fills one fighter's panel in a bracket with nick, cult icon, face and health bar, and serves his
 * tooltip. Init swaps the user of the message for the record that the user cache returns, and
 * UserId and the tooltip read that record afterwards. The derived class supplies TotalHealth(),
 * which must be right before Init runs, since Init ends by drawing the bar.
 */
#include "competition/tournaments/PlayerBattleViewBase.h"

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/ProgressBar.h"
#include "views/tooltips/UserToolTipView.h"

void PlayerBattleViewBase::Init(const protocol::UserInfo& user, uint32_t currentHealth) {
  // A copy, since the cache keeps it, and the next state of the cup is written over this one.
  _userData = Game::Instance()->Get<CacheManager>()->UsersBasic()->GetData(
      Shared<protocol::UserInfo>(std::make_shared<protocol::UserInfo>(user)));
  _nickname->SetText(EscapeMarkup(user.nick()));
  const bool isOwn = _userData == Game::Instance()->Get<UserManager>()->User();
  _nickname->SetColor(isOwn ? PlayerColor() : WHITE);
  _selectImage->SetActive(isOwn);
  const auto& cult = _userData->CultDic();
  _cultIcon->SetAssetId(cult ? CultDicExt::GetIcon64AssetId(*cult) : "");
  const auto& apr = _userData->Apr();
  _face->SetAssetId(apr && apr->Data() ? AprDicExt::GetImageIsleAssetId(*apr->Data()) : "");
  SetHealth(static_cast<int32_t>(currentHealth));
}

void PlayerBattleViewBase::SetHealth(int32_t value) {
  const uint32_t total = TotalHealth();
  // The cast comes before the division: 30 of 120 gives 0.25, where whole numbers would give 0.
  _health->SetValue(total == 0 ? 0 : static_cast<float>(value) / static_cast<float>(total));
}

uint64_t PlayerBattleViewBase::UserId() const { return _userData ? _userData->UserId() : 0; }

Color PlayerBattleViewBase::PlayerColor() const { return {1, 1, 0.25f, 1}; }

Ref<BaseToolTipData> PlayerBattleViewBase::GetData() {
  return Make<ToolTipData<Ref<::UserData>>>(UserToolTipView::TOOL_TIP_ID, _userData);
}
