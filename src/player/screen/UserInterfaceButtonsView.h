/*
 * Gives mediators and feature managers typed access to the buttons of the main screen, so that
 * they can listen to them or change them without searching the scene. Nearly all are authored
 * parts that the accessors simply dereference. The button for saving progress is the exception: it
 * is made from a template on first request and kept for later calls.
 */
#pragma once

#include "engine/ui/Button.h"
#include "ui/elements/IndexButtonBasic.h"

/// The features' buttons on the main screen.
class UserInterfaceButtonsView final : public Component {
 public:
  IndexButtonBasic& TradeButton() const { return *_tradeButton; }
  IndexButtonBasic& CraftButton() const { return *_craftButton; }
  IndexButtonBasic& MenuButton() const { return *_menuButton; }
  IndexButtonBasic& ClanButton() const { return *_clanButton; }
  IndexButtonBasic& ChestButton() const { return *_chestButton; }
  IndexButtonBasic& BonusesButton() const { return *_bonusesButton; }
  IndexButtonBasic& SmallGamesButton() const { return *_smallGamesButton; }
  IndexButtonBasic& GameEventsButton() const { return *_gameEventsButton; }
  IndexButtonBasic& DailyQuestButton() const { return *_dailyQuestButton; }
  // `UserInterfaceView` hands this button and the bank's to their managers directly, while other
  // managers get the whole view.
  IndexButtonBasic& CombatButton() const { return *_combatButton; }
  IndexButtonBasic& BankButton() const { return *_bankButton; }

  /// Reports an error and answers with none before `GetOrCreateSaveProgressButton`.
  Ref<Button> TryGetSaveProgressButton() const;
  /// `content` is what it shows; copied only when the button is made.
  Ref<Button> GetOrCreateSaveProgressButton(const SceneObject& content);

 private:
  Authored<IndexButtonBasic> _tradeButton{"_tradeButton"};
  Authored<IndexButtonBasic> _craftButton{"_craftButton"};
  Authored<IndexButtonBasic> _menuButton{"_menuButton"};
  Authored<IndexButtonBasic> _clanButton{"_clanButton"};
  Authored<IndexButtonBasic> _chestButton{"_chestButton"};
  Authored<IndexButtonBasic> _bonusesButton{"_bonusesButton"};
  Authored<IndexButtonBasic> _smallGamesButton{"_smallGamesButton"};
  Authored<IndexButtonBasic> _gameEventsButton{"_gameEventsButton"};
  Authored<IndexButtonBasic> _dailyQuestButton{"_dailyQuestButton"};
  Authored<IndexButtonBasic> _combatButton{"_combatButton"};
  Authored<IndexButtonBasic> _bankButton{"_bankButton"};
  // The object under which the button for saving progress is made.
  Authored<SceneObject> _saveProgressButtonOwner{"_saveProgressButtonOwner"};
  Template<Button> _saveProgressButtonTemplate{"_saveProgressButtonTemplate"};
  // Empty until the button is first asked for. Both methods test it to learn whether the button
  // exists, and nothing here empties it again.
  Ref<Button> _saveProgressButton;
};

/// The ways home and to the own clan.
class WorldIndexButtonsView final : public Component {
 public:
  // These are plain `Button`s, whose event is `ClickedEvent`; an `IndexButtonBasic` raises
  // `ClickEvent` instead.
  Button& HomeButton() const { return *_homeButton; }
  Button& ZigguratButton() const { return *_zigguratButton; }

 private:
  Authored<Button> _homeButton{"_homeButton"};
  Authored<Button> _zigguratButton{"_zigguratButton"};
};
