/*
 * Connects two buttons, when the object awakes, to the game table's calls that show the chest
 * window and the player's own window; it keeps no state besides the buttons.
 */
#include "engine/scene/Authored.h"
#include "engine/ui/Button.h"
#include "ui/GameTable.h"

/// Shortcuts to the player's chest and profile.
class AdditionalButtonsView final : public Component {
 public:
  void Awake() override {
    _chestButton->ClickedEvent += {this, &AdditionalButtonsView::HandleChest};
    _charactedButton->ClickedEvent += {this, &AdditionalButtonsView::HandleCharacter};
  }

 private:
  void HandleChest() { GameTable::Get().ShowChestWindow(); }
  void HandleCharacter() { GameTable::Get().ShowOwnUserWindow(); }

  Authored<Button> _chestButton{"_chestButton"};
  Authored<Button> _charactedButton{"_charactedButton"};
};

COMPONENT(AdditionalButtonsView);
