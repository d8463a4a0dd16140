#pragma once

#include "session/school/SchoolSpellData.h"
#include "ui/windows/BaseDialogWindow.h"
#include "views/price/Price.h"

/// What a spell does at one of its levels, and what a use costs.
class SpellDescriptionGroup final : public Component {
 public:
  void Init(const std::string& title, const std::string& description, const protocol::ResourceSet& cost,
            int64_t manaPrice);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Price> _price{"_price"};
  Authored<PriceItemRenderer> _manaPrice{"_manaPrice"};
};

class SpellUpgradeInfoDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  Ref<SchoolSpellData> SpellData;
};

/// Lays a spell's level and the next one side by side.
class SpellUpgradeInfoDialogWindow final : public BaseDialogWindow<SpellUpgradeInfoDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/MageSchool/SpellUpgradeInfoDialogWindow";

  static Ref<SpellUpgradeInfoDialogWindow> Show(const Ref<SchoolSpellData>& spell);

 private:
  void HandleContent() override;

  Authored<SpellDescriptionGroup> _currentDescription{"_currentDescription"};
  Authored<SpellDescriptionGroup> _nextDescription{"_nextDescription"};
  Authored<SceneObject> _spacer{"_spacer"};
};
