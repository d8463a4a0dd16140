#pragma once

#include <map>

#include "data/info/InformationRows.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "items/comparer/ArtifactComparerController.h"
#include "ui/assets/GameImage.h"

class TitleRowView;

/// A line of the table in which two items are compared.
struct ArtifactComparerRowData {
  /// Each has its template.
  enum class RowType { Title, Info, Backtime, ComparedSkill, SpellModifier };

  RowType Type = RowType::Title;
  std::string Title;
  // What the target and the candidate have of it. None for an item without it.
  Ref<CommonRow> Row1;
  Ref<CommonRow> Row2;
};

/// A skill of one of both.
class ComparerValueRow final : public ValueRow {
 public:
  explicit ComparerValueRow(ComparedSkillData data)
      : ValueRow({}, data.ToFormattedString()), ComparisonData(std::move(data)) {}

  const ComparedSkillData ComparisonData;
};

/// This one shows a title between lines, one for each item.
class ArtifactComparerRowView : public Component {
 public:
  /// `index` is its place in the table.
  void SetData(const ArtifactComparerRowData& data, size_t index);

 protected:
  virtual void HandleDataChanged(const ArtifactComparerRowData& data);

 private:
  Authored<Text> _title{"_title"};
  Authored<SceneObject> _separator1{"_separator1", Field::MAY_MISS};
  Authored<SceneObject> _separator2{"_separator2", Field::MAY_MISS};
  // Every second line stands out.
  Authored<std::string> _lightLook{"_lightLook"};
  Authored<std::string> _darkLook{"_darkLook"};
};

/// Two values, two countdowns, or what both change in a spell.
class ArtifactComparerRowViewInfo final : public ArtifactComparerRowView {
 private:
  void HandleDataChanged(const ArtifactComparerRowData& data) override;

  Authored<TitleRowView> _valueRow1{"_valueRow1"};
  Authored<TitleRowView> _valueRow2{"_valueRow2"};
};

class ArtifactComparerRowComparedSkill final : public ArtifactComparerRowView {
 private:
  void HandleDataChanged(const ArtifactComparerRowData& data) override;
  void ShowSkill(Text& value, Picture& result, const Ref<CommonRow>& row);

  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _value1{"_value1"};
  Authored<Text> _value2{"_value2"};
  Authored<Picture> _compareResultImage1{"_compareResultImage1"};
  Authored<Picture> _compareResultImage2{"_compareResultImage2"};
  Authored<CanvasGroup> _canvasGroup{"_canvasGroup"};
  Authored<std::string> _greaterIcon{"_greaterIcon", "ui/mark-better"};
  Authored<std::string> _lessIcon{"_lessIcon", "ui/mark-worse"};
  Authored<std::string> _equalsIcon{"_equalsIcon", "ui/mark-same"};
  Authored<Color> _greaterColor{"_greaterColor", WHITE};
  Authored<Color> _lessColor{"_lessColor", WHITE};
};

class ArtifactComparerTable final : public Component {
 public:
  /// The target, and its candidate if there is one.
  void Show(ArtifactComparerController& controller);

 private:
  void SetData(const std::vector<ArtifactComparerRowData>& data);

  Authored<SceneObject> _container{"_container"};
  Template<ArtifactComparerRowView> _titleRow{"_titleRow"};
  Template<ArtifactComparerRowView> _infoRow{"_infoRow"};
  Template<ArtifactComparerRowView> _backtimeRow{"_backtimeRow"};
  Template<ArtifactComparerRowView> _skillRow{"_skillRow"};
  Template<ArtifactComparerRowView> _spellRow{"_spellRow"};
};
