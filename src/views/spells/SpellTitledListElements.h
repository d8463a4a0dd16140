/*
 * Declares the rows and the title that make up a panel about a school spell. A row's OnInit
 * unpacks its args and passes the spell on to UpdateSpell, which is public, so an owner can
 * refresh the row later without new args. Discounts take another way in, through the
 * IDiscountTarget methods, and can be set up apart from the spell.
 */
#pragma once

#include "protocol/Consts.pb.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/IDiscountTarget.h"
#include "ui/lists/TitledList.h"
#include "ui/progress/ProgressBar.h"
#include "ui/states/ButtonWithCost.h"
#include "views/spells/SpellDescriptionGroup.h"

class RequirementsView;
class UserData;

// Rows about a spell, below its picture and name. `<SpellInfo field="_titledList"/>` has them all:
//
//     _titledList->Init();
//     _titledList->Title().SetTitle(SpellDicExt::GetTitle(*spell->SpellDic));
//     _titledList->AddElement(Make<SpellUpgradeTitledListElementArgs>(spell, payer));

/// What a spell does, and who pays for it.
class SpellTitledListElementArgs : public BaseTitledListElementArgs {
 public:
  SpellTitledListElementArgs(Ref<SchoolSpellData> spellData, Ref<Payer> payer)
      : SpellData(std::move(spellData)), Purse(std::move(payer)) {}

  // Must not be null, as the rows dereference it in OnInit.
  Ref<SchoolSpellData> SpellData;
  // Goes to the price views, and in the upgrade row also to the price of finishing at once.
  Ref<Payer> Purse;
};

// Adds no data, just a type of its own that ties the args to the row below.
class SpellCurrentDescriptionTitledListElementArgs final : public SpellTitledListElementArgs {
  using SpellTitledListElementArgs::SpellTitledListElementArgs;
};
/// The level that it has.
class SpellCurrentDescriptionTitledListElement final
    : public BaseTitledListElement<SpellCurrentDescriptionTitledListElementArgs> {
 public:
  // Writes the level's title, description and prices anew from the spell.
  void UpdateSpell(const SchoolSpellData& spellData, const Ref<Payer>& payer);

 private:
  void OnInit(const Ref<SpellCurrentDescriptionTitledListElementArgs>& args) override {
    UpdateSpell(*args->SpellData, args->Purse);
  }

  Authored<SpellDescriptionGroup> _level{"_level"};
};

class SpellUpgradeTitledListElementArgs final : public SpellTitledListElementArgs {
  using SpellTitledListElementArgs::SpellTitledListElementArgs;
};
/// The next level, with the buttons that begin to learn it, finish that now, or give it up. Their owner
/// listens to them.
class SpellUpgradeTitledListElement final : public BaseTitledListElement<SpellUpgradeTitledListElementArgs>,
                                            public IDiscountTarget {
 public:
  // Chooses what shows from the spell's state: the maximum view, the learning controls or a start
  // button. Call it again when learning begins, ends or is cancelled, as the row doesn't watch the
  // spell itself.
  void UpdateSpell(const SchoolSpellData& spellData, const Ref<Payer>& payer);

  /// For a spell that isn't learnt yet.
  Button& StartLearnFirstButton() const { return *_startLearnFirstButton; }
  // For a spell that has a level already and isn't learning the next one.
  Button& StartLearnButton() const { return *_startLearnButton; }
  // Switched on while there is time left to learn; UpdateSpell gives it the price for the seconds
  // that remain.
  ButtonWithCost& BoostButton() const { return *_boostButton; }
  // Switched on just while learning is under way.
  Button& CancelButton() const { return *_cancelButton; }

  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override;
  // Shows or hides the discount mark by whether the list is empty.
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;

 private:
  void OnInit(const Ref<SpellUpgradeTitledListElementArgs>& args) override {
    UpdateSpell(*args->SpellData, args->Purse);
  }

  // Swaps with _maxLevelView, so one of the two is active after an update.
  Authored<SceneObject> _normalView{"_normalView"};
  Authored<SceneObject> _maxLevelView{"_maxLevelView"};
  Authored<SpellDescriptionGroup> _level{"_level"};
  // Takes turns with _durationUpgrade, which tells the whole learning time before a start.
  Authored<ProgressBarWithTimer> _progressBar{"_progressBar"};
  Authored<Text> _durationUpgrade{"_durationUpgrade"};
  Authored<Button> _startLearnFirstButton{"_startLearnFirstButton"};
  Authored<Button> _startLearnButton{"_startLearnButton"};
  Authored<ButtonWithCost> _boostButton{"_boostButton"};
  Authored<Button> _cancelButton{"_cancelButton"};
  // Switched by Setup alone; UpdateSpell leaves it as it is.
  Authored<SceneObject> _discountGroup{"_discountGroup"};
};

class SpellUpgradeRequirementsTitledListElementArgs final : public BaseTitledListElementArgs {
 public:
  SpellUpgradeRequirementsTitledListElementArgs(Ref<SchoolSpellData> spellData, Ref<UserData> player,
                                                Ref<UserData> owner);
  // UserData is just forward declared here, so the destructor that releases its Refs is defined in
  // the .cpp, which includes the full type.
  ~SpellUpgradeRequirementsTitledListElementArgs() override;

  // Must not be null. It may lack a next level, which hides the requirements.
  Ref<SchoolSpellData> SpellData;
  /// Who plays, and pays.
  Ref<UserData> Player;
  // Handed to the requirements beside the player; the cost part doesn't use it.
  Ref<UserData> Owner;
};
/// What the next level asks of a player.
class SpellUpgradeRequirementsTitledListElement final
    : public BaseTitledListElement<SpellUpgradeRequirementsTitledListElementArgs> {
 public:
  void UpdateSpell(const SchoolSpellData& spellData, const Ref<UserData>& player, const Ref<UserData>& owner);

 private:
  void OnInit(const Ref<SpellUpgradeRequirementsTitledListElementArgs>& args) override {
    UpdateSpell(*args->SpellData, args->Player, args->Owner);
  }

  Authored<RequirementsView> _requirements{"_requirements"};
};

/// A spell's picture, name and level.
class SpellTitle final : public CustomTitle {
 public:
  void SetImageUrl(const std::string& assetId) { _imageLoader->SetAssetId(assetId); }
  void SetTitle(const std::string& title) { _title->SetText(title); }
  void SetLevel(int32_t level);

 private:
  Authored<GameImage> _imageLoader{"_imageLoader"};
  Authored<Text> _title{"_title"};
  Authored<Text> _level{"_level"};
};

// A list headed by a SpellTitle that also takes discounts, and turns those whose target it names
// into rows.
class TitledListWithSpellTitle final : public TitledListWithCustomTitle<SpellTitle>, public IDiscountTarget {
 public:
  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override {
    return _discountTargets;
  }
  /// Adds a row for each.
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;

 private:
  // Decides which discounts get a row: a target left out gets none, and one repeated gets a row
  // for each mention.
  Authored<std::vector<protocol::consts::DiscountTargets>> _discountTargets{"_discountTargets"};
};
