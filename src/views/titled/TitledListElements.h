/*
 * Declares simple list rows and the args that go with them. Some rows take their contents from the
 * args in OnInit; others have empty args and an empty OnInit, and wait for their owner to call a
 * setter. An owner of the second kind therefore needs to reach the row itself after adding it.
 */
#pragma once

#include "data/rewards/RewardData.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/lists/BaseTitledListElement.h"

class RewardsRender;

// Rows of a `TitledList`, as the panels about monsters and buildings have them.

class TextTitledListElementArgs final : public BaseTitledListElementArgs {
 public:
  // Takes the text by value and moves it in, so a caller's temporary isn't copied.
  explicit TextTitledListElementArgs(std::string text) : Text(std::move(text)) {}
  std::string Text;
};
class TextTitledListElement final : public BaseTitledListElement<TextTitledListElementArgs> {
  void OnInit(const Ref<TextTitledListElementArgs>& args) override { _textField->SetText(args->Text); }

  Authored<Text> _textField{"_textField"};
};

// Carries nothing; its type alone ties it to the rewards row.
class RewardsTitledListElementArgs final : public BaseTitledListElementArgs {};
/// Its owner gives it the rewards.
class RewardsTitledListElement final : public BaseTitledListElement<RewardsTitledListElementArgs> {
 public:
  const std::vector<RewardData>& Rewards() const;
  // Replaces the rewards and draws them at once.
  void SetRewards(std::vector<RewardData> rewards);

 private:
  // Does nothing, so initializing the row again leaves the rewards that SetRewards put there.
  void OnInit(const Ref<RewardsTitledListElementArgs>&) override {}

  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
};

// Has no data: the difficulty comes later through SetDifficulty.
class MonsterDifficultyTitledListElementArgs final : public BaseTitledListElementArgs {};
class MonsterDifficultyTitledListElement final
    : public BaseTitledListElement<MonsterDifficultyTitledListElementArgs> {
 public:
  // Reads back from the label, as the row has no other field for the difficulty.
  std::string Difficulty() const { return _difficulty->GetText(); }
  void SetDifficulty(const std::string& difficulty) { _difficulty->SetText(difficulty); }

 private:
  void OnInit(const Ref<MonsterDifficultyTitledListElementArgs>&) override {}

  Authored<Text> _difficulty{"_difficulty"};
};

class MonsterDifficultyAndLevelTitledListElementArgs final : public BaseTitledListElementArgs {};
class MonsterDifficultyAndLevelTitledListElement final
    : public BaseTitledListElement<MonsterDifficultyAndLevelTitledListElementArgs> {
 public:
  // As with the difficulty row, the label itself holds the text, and this returns what it has at
  // present.
  std::string GetText() const { return _text->GetText(); }
  void SetText(const std::string& text) { _text->SetText(text); }

 private:
  void OnInit(const Ref<MonsterDifficultyAndLevelTitledListElementArgs>&) override {}

  Authored<Text> _text{"_text"};
};

// The numbers start at 0, so a field that the caller leaves unset shows as "0".
class CurrentStatusTitledListElementArgs final : public BaseTitledListElementArgs {
 public:
  int32_t energy = 0;
  int32_t energyRestoringLimit = 0;
  int32_t maxLimit = 0;
};
/// How much energy there is, how much comes back by itself, and how much fits in.
class CurrentStatusTitledListElement final
    : public BaseTitledListElement<CurrentStatusTitledListElementArgs> {
  void OnInit(const Ref<CurrentStatusTitledListElementArgs>& args) override;

  Authored<Text> _energy{"_energy"};
  Authored<Text> _energyRestoringLimit{"_energyRestoringLimit"};
  Authored<Text> _maxLimit{"_maxLimit"};
};

struct UpgradeRequirementElementArgs {
  /// The picture that tells whether it is met.
  std::string collected;
  std::string requirement;
};
// One line of the requirements, made from a template by UpgradeRequirementsTitledListElement.
class UpgradeRequirementElement final : public Component {
 public:
  // Gives the picture its name from collected, which is a string and not a flag.
  void Init(const UpgradeRequirementElementArgs& args);

 private:
  Authored<Picture> _collected{"_collected"};
  Authored<Text> _requirementText{"_requirementText"};
};

class UpgradeRequirementsTitledListElementArgs final : public BaseTitledListElementArgs {
 public:
  // Rows are made in this order; an empty list just removes the earlier ones.
  std::vector<UpgradeRequirementElementArgs> upgradeRequirement;
};
// Looks after its child rows: OnInit destroys the ones from before and makes new ones.
class UpgradeRequirementsTitledListElement final
    : public BaseTitledListElement<UpgradeRequirementsTitledListElementArgs> {
  void OnInit(const Ref<UpgradeRequirementsTitledListElementArgs>& args) override;

  Authored<SceneObject> _requirementsContainer{"_requirementsContainer"};
  Template<UpgradeRequirementElement> _requirementElementTemplate{"_requirementElementTemplate"};
  // Rows made by the latest OnInit, kept so that the next one can destroy them.
  std::vector<Ref<UpgradeRequirementElement>> _instancedElements;
};
