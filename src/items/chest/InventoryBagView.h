#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/ui/Button.h"
#include "views/items/SlotViews.h"

class Text;

/// The bag beside the chest. It slides in as soon as it is seen, and the player can send it back.
class InventoryBagView final : public Component {
 public:
  /// The player has sent it back, or called it.
  Event<> SwitchEvent;

  void SetArtifactViewArgs(const ArtifactViewArgs& args);
  /// Each item in its own slot.
  void SetData(const std::vector<Ref<ArtifactData>>& data, bool hideEmptySlots);
  bool IsOpened() const { return _isOpened; }
  void Switch(bool isOpened);

  void Awake() override;
  void OnDestroy() override { _sliding.Kill(); }

 private:
  void SetWidth(float width);
  void HandleSwitched();
  void HandleSlid();

  AuthoredList<InventoryBagSlotView> _slots{"_slots"};
  Authored<Button> _switchButton{"_switchButton"};
  Authored<Text> _switchButtonLabel{"_switchButtonLabel"};
  Authored<SceneObject> _slotsContainer{"_slotsContainer"};
  Authored<Vector2> _openedPosition{"_openedPosition"};
  Authored<Vector2> _closedPosition{"_closedPosition"};
  /// The chest takes the room of a closed bag.
  Authored<float> _openedWidth{"_openedWidth", 208};
  Authored<float> _closedWidth{"_closedWidth", 100};
  Authored<SceneObject> _openedMark{"_openedMark"};
  Authored<SceneObject> _closedMark{"_closedMark"};
  Tween _sliding;
  bool _isOpened = false;
};
