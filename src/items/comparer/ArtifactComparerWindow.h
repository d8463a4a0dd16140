#pragma once

#include "items/comparer/ArtifactComparerTable.h"
#include "items/comparer/ArtifactComparerViews.h"
#include "items/comparer/PossibleArtifacts.h"
#include "items/comparer/SkillSelectorView.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/FiltersView.h"
#include "ui/windows/ClosableBaseWindow.h"

class ArtifactComparerWindowArgs final : public BaseWindowArgs {
 public:
  /// Compared with what its owner has.
  Ref<::ArtifactData> ArtifactData;
  Ref<ArtifactComparerModel> Model;
  Ref<ArtifactComparerEvents> Events;
  Ref<ArtifactComparerController> Controller;
  /// Offers only items of the same type.
  bool SameArticulTypeOnly = false;
};

/// Lays an item beside another one that could take its place.
class ArtifactComparerWindow final : public ClosableBaseWindow<ArtifactComparerWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ArtifactComparerWindow";

  /// Opens it, or shows another item in the one that is open. One with somebody else's items closes.
  static void Show(const Ref<ArtifactComparerWindowArgs>& args);

  ArtifactComparerItemView& LeftComparerView() const { return *_leftComparerView; }
  ArtifactComparerItemView& RightComparerView() const { return *_rightComparerView; }
  ArtifactComparerTable& Table() const { return *_table; }
  ArtifactComparerPowerBars& PowerBars() const { return *_powerBars; }
  PossibleArtifactsList& PossibleArtifacts() const { return *_possibleArtifacts; }
  ::FiltersView& FiltersView() const { return *_filtersView; }
  ::SkillSelectorView& SkillSelectorView() const { return *_skillSelectorView; }
  ToggleButton& SkillSelectorButton() const { return *_skillSelectorButton; }

 private:
  using ClosableBaseWindow::OnShow;
  void OnShow(ArtifactComparerWindowArgs& args) override;

  Authored<ArtifactComparerItemView> _leftComparerView{"_leftComparerView"};
  Authored<ArtifactComparerItemView> _rightComparerView{"_rightComparerView"};
  Authored<ArtifactComparerTable> _table{"_table"};
  Authored<ArtifactComparerPowerBars> _powerBars{"_powerBars"};
  Authored<PossibleArtifactsList> _possibleArtifacts{"_possibleArtifacts"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<::SkillSelectorView> _skillSelectorView{"_skillSelectorView"};
  Authored<ToggleButton> _skillSelectorButton{"_skillSelectorButton"};
};
