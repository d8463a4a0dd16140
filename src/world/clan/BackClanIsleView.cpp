/*
 * Shows the clan's isle behind a player's isle and flies there on a press. The mediator redraws
 * when the isle becomes current or its information changes, and shows no picture without a clan or
 * its cult. On the player's own isle it also compares the clan with the one last seen, which is
 * kept outside the view, to celebrate a new one.
 */
#include "world/clan/BackClanIsleView.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "framework/app/IGame.h"
#include "protocol/DicIsles.pb.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/GameTable.h"
#include "world/clan/ClanIsleModel.h"
#include "world/clan/ClanToolTips.h"

COMPONENT(world::BackClanIsleView);

namespace world {
namespace {

// The owner is kept beside the clan so that a change of player isn't taken for joining a clan.
struct SeenClan {
  uint64_t owner = 0;
  /// 0 for none.
  uint64_t clan = 0;
};

/// What the player has last seen behind the own isle, which may have been made anew since.
struct LastClan final : Object {
  SeenClan seen;
};

}  // namespace

void BackClanIsleView::Awake() {
  Listen(_bgSprite, &GameAssetViewSpriteRenderer::ClickedEvent, {this, &BackClanIsleView::HandleClicked});
}

void BackClanIsleView::SetAssetId(const std::string& assetId) {
  _bgSprite->SetAssetId(assetId);
  GetObject().SetActive(!assetId.empty());
}

void BackClanIsleView::Arrive() {
  constexpr float SECONDS = 0.8f;
  // Read before the scale is set to 0, since the tween has to end at this size.
  const float scale = _bgSprite->GetObject().LocalScale().x;
  _bgSprite->GetObject().SetLocalScale(0);
  Tween::Scale(_bgSprite->GetObject(), scale, SECONDS).Ease(Ease::OUT_BACK);
  GameTable::Get().PlaySound("CLAN_HORN");
  _sparks->Play();
}

Ref<BaseToolTipData> BackClanIsleView::GetData() {
  // Needs the owner that MakeMediator() sets; the clan is read at each request, so it is the
  // present one.
  return Make<ToolTipData<Ref<ClanData>>>(CLAN_TOOL_TIP_ID, _owner->ClanData);
}

Ref<Object> BackClanIsleView::MakeMediator(const UserIsle& isle) {
  _owner = isle.Model()->User();
  return Make<BackClanIsleViewMediator>(Ref<BackClanIsleView>(this), isle.Model(), isle.Events(),
                                        isle.Controller());
}

void BackClanIsleViewMediator::SetupView(const Ref<BackClanIsleView>& view) {
  Listen(Events(), &UserIsleEvents::IsCurrentChangedEvent, {this, &BackClanIsleViewMediator::Render});
  Listen(Events(), &UserIsleEvents::IsleInformationChangedEvent, {this, &BackClanIsleViewMediator::Render});
  Listen(view, &BackClanIsleView::ClickEvent, {this, &BackClanIsleViewMediator::HandleClicked});
  // Render() returns at once for an isle that isn't current, so the picture is cleared beforehand.
  view->SetAssetId("");
  Render();
}

void BackClanIsleViewMediator::Render() {
  if (!Model()->IsCurrentIsle) {
    return;
  }
  const auto clan = Model()->User()->ClanData;
  const auto cult = clan ? CultOfIsle(*clan, Model()->Dictionaries()) : Row<protocol::dic::ClanCultDic>();
  View()->SetAssetId(cult ? ClanCultDicExt::GetIslePreviewAssetId(*cult) : "");
  const auto player = Model()->Game()->Get<UserManager>();
  if (!player || Model()->User() != player->User()) {
    return;
  }
  const SeenClan now{Model()->User()->UserId(), cult ? clan->ClanId() : 0};
  // With owner 7, going from clan 0 to 12 sounds the horn, and the next render compares 12 with 12
  // and stays quiet. If owner 8 comes next, the owners differ and nothing sounds.
  const SeenClan before = std::exchange(Engine::Get().Single<LastClan>().seen, now);
  if (cult && before.owner == now.owner && before.clan != now.clan) {
    View()->Arrive();
  }
}

void BackClanIsleViewMediator::HandleClicked() {
  // The press may come after the isle is disposed, when its user must not be read.
  const auto clan = Model()->IsDisposed() ? Ref<ClanData>() : Model()->User()->ClanData;
  if (clan) {
    Model()->Game()->Get<WorldManager>()->GoToClanIsleById(clan->ClanId());
  }
}

}  // namespace world
