#pragma once

#include "engine/motion/Motions.h"
#include "engine/scene/Authored.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/elements/IArtifactView.h"
#include "ui/states/ComponentWithStates.h"

class IPriceView;
enum class SlotTypes { Bronze, Silver, Gold };
enum class SlotStates { Lock, Empty, Occupy };

/// One slot of a building's shop. Its parts belong to states: `states="Empty"` is only seen while it is free.
class ShopItem final : public ComponentWithStates<SlotStates> {
 public:
  /// Once for each slot, counted from 0. The hint guide counts them from 1.
  void Init(int index);
  int Index() const { return _index; }
  ::Button& Button() const { return *_button; }
  IPriceView& Price() const { return *_price; }
  void SetSlotType(SlotTypes type);
  SlotStates SlotState() const { return CurrentState(); }
  void SetSlotState(SlotStates state);
  /// When a locked one opens.
  void SetLockNote(std::string_view text) { _lockNote->SetText(text); }
  /// None for an empty slot.
  const Ref<::ArtifactData>& ArtifactData() const { return _artifactView->Artifact(); }
  void SetArtifactData(const Ref<::ArtifactData>& artifact);

  Event<ShopItem&> ClickEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickEvent(*this); }

  Authored<SceneObject> _background{"_background"};
  Authored<SceneObject> _itemBackground{"_itemBackground"};
  Authored<IPriceView> _price{"_price"};
  Authored<::Button> _button{"_button"};
  Authored<IArtifactView> _artifactView{"_artifactView"};
  Authored<Text> _lockNote{"_lockNote"};
  /// "PutUp" when a free one is filled.
  Authored<Motions> _motions{"_motions"};
  // Looks of the item's cell, then of the frame.
  Authored<std::string> _bgItemLock{"_bgItemLock"};
  Authored<std::string> _bgItemNormal{"_bgItemNormal"};
  Authored<std::string> _bgBronze{"_bgBronze"};
  Authored<std::string> _bgSilver{"_bgSilver"};
  Authored<std::string> _bgGold{"_bgGold"};
  int _index = 0;
};
