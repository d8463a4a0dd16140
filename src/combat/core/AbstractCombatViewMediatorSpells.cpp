/*
 * Shows the spells and events of a fight and takes the player's choice of a spell. A click casts a
 * spell at once or selects it; a selected spell for the field gets a figure there, and letting go
 * of the pointer sends the cell the figure lies on. Applied spells and combat events go into two
 * animations of their own, for which LoadAnimations fetches the assets ahead. Loading may end
 * after the fight was left, so the animation is checked again before something is appended.
 */
#include "combat/animations/CombatAnimation.h"
#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/panels/SpellFieldFigure.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictWrappers.h"
#include "data/tables/IDictProvider.h"
#include "engine/Rounding.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"

using protocol::combat::TurnStates;

namespace {

// Distance between the middles of two neighbouring cells in the field's local units: column 0 lies
// at 0 and column 3 at 264.
constexpr float CELL_SIZE = 88;
/// How long an event without an animation is seen.
constexpr float TEXT_SECONDS = 1.5f;

}  // namespace

void AbstractCombatViewMediator::LoadAnimations() {
  // Without an asset, or without a path for it, there is nothing to load. The tokens are not kept,
  // so nobody here waits for the end of the loading.
  const auto load = [this](const Ref<ICombatAnimation>& animation, const std::string& asset) {
    const std::string path = asset.empty() ? "" : Dependencies()->AssetProvider->GetAssetPath(asset);
    if (!path.empty()) {
      animation->Load(path);
    }
  };
  // Takes the spells of all fighters, because HandleSpellAppliedEvent plays those of the others as
  // well.
  for (const auto& player : Model()->Players()) {
    for (const auto& spell : player->Spells()) {
      load(_spellsAnimation, spell->AnimationAssetId());
    }
  }
  const Dicts dicts = Dependencies()->DictProvider->D();
  for (const auto& row : dicts->combat_events()) {
    load(_combatEventsAnimation, Model()->GetCombatEvent(row.event_id())->AnimationAssetId());
  }
}

void AbstractCombatViewMediator::HandleOnSpellClickEvent(const Ref<CombatSpellData>& spell) {
  if (spell->IsForceEffect()) {
    // Such a spell needs no cell, so it goes out without coordinates. The selection is emptied
    // afterwards, in case another spell was still chosen.
    Controller()->SpellCalled({.Spell = spell});
    Controller()->SelectSpell({});
  } else {
    Controller()->SelectSpell(spell);
  }
}

void AbstractCombatViewMediator::HandleSelectedSpellChangedEvent(const Ref<CombatSpellData>& before,
                                                                 const Ref<CombatSpellData>& now) {
  // Either of the two may be empty: the first choice has none before it, and a dropped choice has
  // none now.
  for (const auto& spell : {now, before}) {
    if (const auto button = spell ? View()->GetSpell(spell) : Ref<CombatSpellButton>()) {
      button->UpdateSelected();
    }
  }
  HandleSelectedSpell(now);
  HandleFieldInteraction();
}

void AbstractCombatViewMediator::HandleSelectedSpell(const Ref<CombatSpellData>& spell) {
  GameFieldComponent& field = View()->GameField();
  SpellFieldFigure& figure = field.SpellFieldFigure();
  const bool isForField = spell && spell->IsFieldBehaviorType();
  field.SetEnableFollowFieldEffectFigureOnPointer(isForField);
  // No spell, or one that is not aimed at the field, empties the figure, so that none stays from
  // an earlier choice.
  if (!isForField) {
    figure.SetSpell({});
    return;
  }
  // The division is done in whole numbers, so the figure lies on a cell and not between two: size
  // 8 gives 4 * 88 = 352, size 7 gives 3 * 88 = 264.
  const auto middle = [](uint32_t size) { return static_cast<float>(size / 2) * CELL_SIZE; };
  // Placed before it gets its spell, so that it appears in the middle and not where the last one
  // was let go.
  figure.GetObject().SetLocalPosition(
      {middle(Model()->FieldData.XSize), middle(Model()->FieldData.YSize), 0});
  View()->HideHint();
  figure.SetSpell(spell);
}

void AbstractCombatViewMediator::HandleOnPointerUpOnSpellFieldFigure() {
  // The selection is read only now, since a change of turn may have emptied it while the pointer
  // was down.
  const auto spell = Model()->CurrentSelectedSpell;
  if (!spell || !spell->IsFieldBehaviorType()) {
    return;
  }
  // Takes the nearest cell, a half going to the even one: 200 / 88 is about 2.27 and gives 2, 220
  // / 88 is 2.5 and gives 2, 308 / 88 is 3.5 and gives 4.
  const auto cell = [](float at) { return ToWhole<int32_t>(RoundToEven(at / CELL_SIZE)); };
  const Vector3 at = View()->GameField().SpellFieldFigure().GetObject().LocalPosition();
  Controller()->SpellCalled({.Spell = spell, .srcX = cell(at.x), .srcY = cell(at.y)});
}

void AbstractCombatViewMediator::HandleSpellUsedEvent(const Ref<CombatSpellData>& spell) {
  if (const auto button = View()->GetSpell(spell)) {
    button->UpdateStrobe();
    button->UpdateCount();
  }
}

void AbstractCombatViewMediator::HandleCooldownChangedEvent(const std::vector<Ref<CombatSpellData>>& spells) {
  bool isReady = false;
  for (const auto& spell : spells) {
    // Set for each spell, also for one without a button, because the sound below depends on it.
    spell->StrodeFlag = spell->ExitFromCooldownFlag();
    isReady = isReady || spell->StrodeFlag;
    // The button found may hold other spell data than this object; it is then left as it is.
    if (const auto button = View()->GetSpell(spell); button && button->Data() == spell) {
      button->UpdateCooldown();
      button->UpdateEnabled();
      if (spell->StrodeFlag) {
        button->UpdateStrobe();
      }
    }
  }
  // Heard once, however many spells became ready together.
  if (isReady) {
    PlaySound(Sounds::SPELL_AFTER_COOL_DOWN);
  }
}

void AbstractCombatViewMediator::HandleSpellAppliedEvent(const Ref<CombatPlayer>& owner,
                                                         const Ref<CombatSpellData>& spell,
                                                         const CombatEvents::Players&) {
  if (const auto playerView = PlayerView(owner)) {
    playerView->Play(FighterMove::CAST);
  }
  // The fighter's move above does not depend on this: a spell without an asset or a path still
  // shows the cast.
  if (const std::string asset = spell->AnimationAssetId(); !asset.empty()) {
    if (const std::string path = Dependencies()->AssetProvider->GetAssetPath(asset); !path.empty()) {
      _spellsAnimation->Append(path, owner == Model()->MyPlayer());
    }
  }
}

void AbstractCombatViewMediator::HandleSkillWorkedEvent(
    const Shared<protocol::combat::ProtoCombatEventsEvt>& message) {
  for (const auto& event : message->events()) {
    // The event does not say whose it is here: its side is that of the fighter whose turn it is.
    ShowCombatEvent(event.event_id(), IsOwnSideOnTurn());
  }
}

bool AbstractCombatViewMediator::IsOwnSideOnTurn() const {
  // Needs a current turn in the model, which is read without a check.
  const TurnStates state = Model()->GetTurnState(Model()->CurrentTurn->user_id());
  return state == protocol::combat::LEFT_PLAYER || state == protocol::combat::MY_TURN;
}

void AbstractCombatViewMediator::ShowCombatEvent(int32_t eventId, bool isLeft) {
  const auto event = Model()->GetCombatEvent(eventId);
  // Another listener may have left the fight.
  if (!event || !_combatEventsAnimation) {
    return;
  }
  const std::string path = Dependencies()->AssetProvider->GetAssetPath(event->AnimationAssetId());
  auto token = Make<ICombatAnimation::LoadToken>();
  if (path.empty()) {
    // An event without an animation gets a token that is already complete, so that both cases go
    // on through the same handler. That relies on AddResultHandler calling it for a finished token
    // too.
    token->Run();
    token->Complete(Make<EmptyContent>(TEXT_SECONDS));
  } else {
    token = _combatEventsAnimation->Load(path);
  }
  token->AddResultHandler({this, &AbstractCombatViewMediator::HandleCombatEventLoaded, event, isLeft});
}

void AbstractCombatViewMediator::HandleCombatEventLoaded(ICombatAnimation::LoadToken& token,
                                                         const Ref<CombatEventData>& event, bool isLeft) {
  // If the loading failed, the event is dropped altogether, its text and sound included.
  if (token.Status() != OpTokenStatus::COMPLETE || !_combatEventsAnimation) {
    return;
  }
  const auto sound =
      Dependencies()->AssetProvider->GetAsset(CombatEventDicExt::GetSoundAssetId(*event->EventDic));
  // Sound, text and toast are handed over with the content instead of being started here, as other
  // events may still be ahead of it.
  _combatEventsAnimation->Append(
      Make<CombatAnimationContentDecorator>(Dependencies()->Audio, token.Result(),
                                            CombatEventDicExt::GetText(*event->EventDic),
                                            Ref<CombatEventsToast>(&View()->EventsToast()), sound),
      isLeft);
}
