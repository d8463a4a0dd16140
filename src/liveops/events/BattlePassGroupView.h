#pragma once

#include "data/tables/DictWrappers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

class InventoryManager;

namespace liveevents {

/// The pass of an event: whether the player has it, else where it is sold.
class BattlePassGroupView final : public Component {
 public:
  /// Of the items that are passes.
  static constexpr uint32_t BATTLE_PASS_TYPE_ID = 120;

  void Init(const InventoryManager& inventory, const Ref<ArtikulDicWrapper>& pass, bool isOnSale);

  /// The player wants to buy it.
  Event<> ButtonClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { ButtonClickedEvent(); }

  Authored<Text> _title{"_title"};
  Authored<Text> _text{"_text"};
  Authored<Button> _button{"_button"};
  Authored<GameImage> _icon{"_icon"};
};

}  // namespace liveevents
