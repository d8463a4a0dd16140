#pragma once

#include "session/school/SchoolSpellData.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/Labels.h"
#include "ui/progress/ProgressBar.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/states/StateButtons.h"
#include "views/info/SpellItem.h"
#include "views/info/TitleRowView.h"

class SpellListArgs final : public SelectedGenericListArgs<SpellItemArgs> {
 public:
  using SelectedGenericListArgs::SelectedGenericListArgs;
};

class SpellList final : public SelectorGenericList<SpellListArgs, SpellItem> {
 public:
  void SetTitle(const std::string& title) { _title->SetText(title); }
  /// Shows the spell in place of the one with this id, if the list has that one.
  void UpdateSpell(const Ref<SpellItemArgs>& spell, uint32_t oldId);

 private:
  Authored<DecoratedTitle> _title{"_title"};
};

enum class BasicSpellInfoState { UNKNOWN_STATE, DEFAULT, EMPTY, MAX_LEVEL };
enum class SpellUpgradeInfoState { UNKNOWN_STATE, DEFAULT, EMPTY, LEARNING };

/// The chosen spell and the level that it has.
class BasicSpellInfo final : public ComponentWithStates<BasicSpellInfoState> {
 public:
  void Init(const SchoolSpellData& spell);

 private:
  void HandleCurrentStateChanged(BasicSpellInfoState from, BasicSpellInfoState to) override;

  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _currentLevel{"_currentLevel"};
  Authored<Text> _nextLevel{"_nextLevel"};
  Authored<Text> _title{"_title"};
};

/// What its next level takes, and the buttons that begin the learning, end it or give it up.
class SpellUpgradeInfo final : public ComponentWithStates<SpellUpgradeInfoState> {
 public:
  /// For a spell that has a next level. `user` owns the school, `loggedUser` looks at it.
  void Init(const SchoolSpellData& spell, const Ref<UserData>& user, const Ref<UserData>& loggedUser);

  // Pressed.

  Event<> Learn;
  Event<> Accelerate;

  Button& CancelButton() const { return *_cancelButton; }

  void Awake() override;

 private:
  void HandleCurrentStateChanged(SpellUpgradeInfoState from, SpellUpgradeInfoState to) override;
  void HandleClicked();
  void ShowButton(const SchoolSpellData& spell);

  Authored<DecoratedTitle> _title{"_title"};
  Authored<LoaderValueRowView> _upgradeTime{"_upgradeTime"};
  Authored<LoaderValueRowView> _schoolLevel{"_schoolLevel"};
  Authored<SpellButtonWithStates> _spellButton{"_spellButton"};
  Authored<Button> _cancelButton{"_cancelButton"};
  Authored<ProgressBarWithTimer> _backtimeView{"_backtimeView"};
};
