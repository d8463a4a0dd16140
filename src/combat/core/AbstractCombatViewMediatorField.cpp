/*
 * Turns the changes of the field into what is seen and heard on it, and hands the player's swaps
 * to the controller. Each change comes to HandleCombatEventsEvent, which shuts the field and
 * passes the change to the step for its kind. A destroy pauses the controller's queue and its
 * coroutine resumes it at the end, so the two calls have to stay a pair. WatchField asks anew in
 * each frame whether the field takes a swap, so a shut field opens again by itself. A clear leaves
 * a flag in the model that the next added stones use up.
 */
#include <algorithm>

#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/core/FieldChange.h"
#include "combat/field/GuideTurnHint.h"
#include "data/player/UserSettings.h"
#include "engine/Log.h"
#include "engine/scene/FromText.h"
#include "framework/Debug.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/ICombatGemsAssetsPrefetch.h"

namespace {

// A swap from the queue brings its duration along; this one is for a refused swap, which comes as
// four coordinates only.
float SwapDuration() { return GameFieldGamesData::GetAnimationTimeByFieldChangeType(protocol::combat::SWAP); }

}  // namespace

// Without a prefetch, a gem set or its atlas this changes nothing, and the stones keep the skin
// they have.
void AbstractCombatViewMediator::DefineStonesSkins() {
  const auto prefetch = Dependencies()->AssetsPrefetch;
  const auto gems = Model()->GetGameFieldGemSetDic();
  const auto atlas = prefetch && gems ? prefetch->TryGetGemsSpriteAtlas(gems->set_id()) : Ref<SpriteAtlas>();
  if (!atlas) {
    return;
  }
  StoneSkinProvider& skin = View()->GameField().StoneSkin();
  skin.SetAtlas(atlas);
  View()->SetVFXThemeSkin(atlas->Find("theme"), atlas->Find("theme_glow"));
  for (const auto& gem : gems->gems()) {
    // A colour that cannot be read is passed over, and the other gems still get theirs. The gem's
    // id is used directly as the stone type, so the two numberings have to agree.
    if (const auto color = detail::FromText<Color>::Read(gem.html_color())) {
      skin.AddColor(static_cast<protocol::combat::StonesTypes>(gem.gem_id()), *color);
    }
  }
}

// Has no end of its own: it runs until its routine is stopped from outside.
Task<> AbstractCombatViewMediator::WatchField() {
  for (;;) {
    co_await NextFrame();
    Guarded([&] { HandleFieldInteraction(); });
  }
}

void AbstractCombatViewMediator::HandleFieldInteraction() {
  // Both have to hold: the controller may have the field open while clouds still hide it.
  View()->GameField().SetIsInteractive(_isSeen && Controller()->IsFieldOpen());
}

void AbstractCombatViewMediator::HandleCombatEventsEvent(const Ref<CombatFieldChangesConvItem>& item) {
  GameFieldComponent& field = View()->GameField();
  // Shut at once and not in the next frame, so that no swap begins between the change and its
  // showing.
  field.SetIsInteractive(false);
  switch (item->ChangeType) {
    case protocol::combat::DESTROY:
      field.StopHandlePlayerInput();
      ShowDestroy(item->Change);
      break;
    case protocol::combat::ADD:
      ShowAdd(*item);
      break;
    case protocol::combat::CLEAR:
      ShowClear(item->Duration);
      break;
    case protocol::combat::GAME_OVER:
      if (item->IsGameOver()) {
        ShowGameOver();
      }
      break;
    case protocol::combat::SWAP:
      // Swaps and ends have news of their own: told as changes of the field they say nothing.
      if (item->Swap) {
        field.ShowSwapStones(item->Swap->src().x(), item->Swap->src().y(), item->Swap->dst().x(),
                             item->Swap->dst().y(), item->Duration);
      }
      break;
    default:
      break;
  }
}

void AbstractCombatViewMediator::ShowDestroy(const Ref<IFieldChange>& change) {
  const auto view = View();
  std::vector<Ref<StoneComponent>> stones;
  for (const auto& cell : change->Points()) {
    const auto& at = cell.coordinate();
    // A cell without a stone is left out, and the rest are destroyed all the same.
    if (const auto stone = view->GameField().TryGetStoneComponentByCoords(at.x(), at.y())) {
      stones.push_back(stone);
    }
  }
  // Returns before PauseConv, so a destroy that shows nothing does not hold up the queue.
  if (stones.empty()) {
    Debug::LogWarning("None of the {0} destroyed stones is in the field", change->Points().size());
    return;
  }
  PlaySound(Sounds::STONE_COLLAPSE);
  // Stones that fall by nobody's move carry no user: they collapse with the sound, but without
  // strike or effect.
  if (const auto userId = change->UserId()) {
    const auto player = Model()->TryGetPlayer(*userId);
    const bool isMine = player && player == Model()->MyPlayer();
    // One skull is enough: three skulls, or one among four other stones, make the fighter strike
    // once.
    const bool hasSkulls = std::ranges::any_of(
        stones, [](const auto& stone) { return stone->StoneType() == protocol::combat::SKULL; });
    if (const auto playerView = hasSkulls ? PlayerView(player) : Ref<ICombatPLayerView>()) {
      playerView->Play(FighterMove::STRIKE);
    }
    if (Dependencies()->Settings->Settings()->CombatAnimationsEnabled) {
      if (const auto effect = view->TryGetVFX(stones, isMine)) {
        Routine::Start(PlayVfx(effect, isMine));
      }
    }
  }
  // Nothing else begins before the last stone has fallen.
  Controller()->PauseConv();
  // Goes on after this method has returned, so it takes the stones with it. Its last step is the
  // TryPlayConv that answers the pause above.
  Routine::Start(PlayDestroy(std::move(stones)));
}

Task<> AbstractCombatViewMediator::PlayDestroy(std::vector<Ref<StoneComponent>> stones) {
  try {
    co_await View()->GameField().ShowDestroyStones(std::move(stones), GameFieldGamesData::DESTROY_DURATION,
                                                   GameFieldGamesData::SHIFT_AFTER_DESTROY_DURATION);
  } catch (...) {
    // The error ends here because TryPlayConv below has to be reached: otherwise the pause from
    // ShowDestroy would not be lifted.
    Log::Exception(std::current_exception());
  }
  Controller()->TryPlayConv(true);
}

Task<> AbstractCombatViewMediator::PlayVfx(Ref<ICombatAnimationContent> effect, bool isMine) {
  effect->Show();
  co_await NextFrame();
  // The fight may have been left during the frame between showing and playing; the effect is then
  // hidden again instead of played.
  if (_isDisposed) {
    effect->Hide();
  } else {
    effect->Play(isMine);
  }
}

void AbstractCombatViewMediator::ShowAdd(const CombatFieldChangesConvItem& item) {
  const auto& cells = item.Change->Points();
  GameFieldComponent& field = View()->GameField();
  // Reads the flag and resets it in one step. After a clear followed by two adds, the first add
  // comes from the centre and the second in the usual way.
  if (std::exchange(Model()->IsFieldCleared, false)) {
    field.ShowAddStonesFromCenter(cells, item.Duration);
  } else {
    field.ShowAddStones(cells, item.Duration);
  }
  if (!cells.empty()) {
    PlaySound(Sounds::DROP_STONES);
  }
}

void AbstractCombatViewMediator::ShowClear(float duration) {
  ShowCombatEvent(protocol::combat::CLEAR_FEILD, IsOwnSideOnTurn());
  View()->GameField().ShowClearFieldToCenter(duration);
  PlaySound(Sounds::NO_TURNS);
  // Kept in the model until the next ShowAdd, which then lets the new stones come from the centre.
  Model()->IsFieldCleared = true;
}

void AbstractCombatViewMediator::HandleSwapEvent(const Ref<StoneComponent>& from,
                                                 const Ref<StoneComponent>& to) {
  PlaySound(Sounds::STONE_SWAP);
  Controller()->Swap(from->Col(), from->Row(), to->Col(), to->Row());
  // Asked right away, so that a field the controller shuts because of this swap does not stay open
  // until the next frame.
  HandleFieldInteraction();
}

void AbstractCombatViewMediator::HandleDisplayHintEvent(
    const Shared<protocol::combat::ProtoShowHintEvt>& hint) {
  // A field without this component shows no hint, and the message is dropped.
  if (const auto display = View()->GameField().Get<GuideTurnHint>()) {
    display->Show(*hint);
  }
}

void AbstractCombatViewMediator::HandleSwapStonesErrorEvent(int32_t fromColumn, int32_t fromRow,
                                                            int32_t toColumn, int32_t toRow) {
  PlaySound(Sounds::STONE_SWAP_NOT);
  // Uses the same showing as a swap from the queue, but with the table's time, as no item comes
  // with a refusal.
  View()->GameField().ShowSwapStones(fromColumn, fromRow, toColumn, toRow, SwapDuration());
  HandleFieldInteraction();
}
