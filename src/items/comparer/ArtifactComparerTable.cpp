/*
 * Turns the two compared items into a flat list of lines and builds a row of widgets for each.
 * Show makes a Rows for the controller's model; its Get asks one info provider per item for the
 * same facts in a fixed order and pairs the answers, while the skills come from the controller's
 * Compare. SetData then picks a template by line type, and the row made from it spreads the line
 * over its widgets. Without a candidate the second value of every line is null.
 */
#include "items/comparer/ArtifactComparerTable.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "session/inventory/InventoryBaseModel.h"
#include "views/info/ArtifactInfoProvider.h"
#include "views/info/TitleRowView.h"

using GameLocalization::GetValue;
using RowType = ArtifactComparerRowData::RowType;

// What it tells

namespace {

// Used for one table and thrown away. The model must have a target, because each title line reads
// it unchecked.
class Rows {
 public:
  explicit Rows(ArtifactComparerController& controller)
      : _controller(controller), _model(*controller.Model()), _target(ProviderOf(_model.TargetArtifact)) {
    if (_model.ComparableArtifact) {
      _candidate = ProviderOf(_model.ComparableArtifact);
    }
  }

  std::vector<ArtifactComparerRowData> Get() {
    using Provider = ArtifactInfoProvider;
    AddTitle("ARTIFACT/PROPERTIES");
    const auto props = _target->GetArtikulProps();
    const auto others = _candidate ? _candidate->GetArtikulProps() : InformationRows();
    for (size_t i = 0; i < std::max(props.size(), others.size()); ++i) {
      // The shorter list is filled up with null: with 2 properties against 3, the third line has
      // only the candidate's value.
      AddRow(RowType::Info, i < props.size() ? props[i] : nullptr, i < others.size() ? others[i] : nullptr);
    }
    Add(RowType::Info, &Provider::GetArtifactLevelRow);
    Add(RowType::Info, &Provider::GetArtifactDurabilityRow);
    Add(RowType::Info, &Provider::GetArtifactPriceRow);
    Add(RowType::Info, &Provider::GetArtifactSellableRow);
    Add(RowType::Info, &Provider::GetArtifactRepairableRow);
    Add(RowType::Backtime, &Provider::GetArtifactLifetimeRow);
    AddTitle("ARTIFACT/SKILLS");
    AddSkills();
    // Only the first spell modifier of each item is shown, and the heading comes only if one of
    // them has any.
    const auto spell = FirstOf(_target);
    const auto otherSpell = FirstOf(_candidate);
    if (spell || otherSpell) {
      AddTitle("ARTIFACT/SPELL_MODS");
      AddRow(RowType::SpellModifier, spell, otherSpell);
    }
    // Moves the lines out, so Get is good for one call per instance.
    return std::move(_rows);
  }

 private:
  Ref<ArtifactInfoProvider> ProviderOf(const Ref<ArtifactData>& artifact) const {
    return Make<ArtifactInfoProvider>(_model.User(), _model.User(), artifact);
  }
  static Ref<CommonRow> FirstOf(const Ref<ArtifactInfoProvider>& provider) {
    const auto rows = provider ? provider->GetSpellMods() : InformationRows();
    return rows.empty() ? nullptr : rows.front();
  }

  void AddTitle(const char* key) {
    _rows.push_back({RowType::Title, GetValue(key), Make<CommonRow>(_model.TargetArtifact->Title()),
                     _candidate ? Make<CommonRow>(_model.ComparableArtifact->Title()) : nullptr});
  }
  /// The line's name stands between both values, not in each.
  void AddRow(RowType type, const Ref<CommonRow>& row1, const Ref<CommonRow>& row2) {
    // What neither item has gets no line.
    if (!row1 && !row2) {
      return;
    }
    // The name has to be copied into the line before the rows lose theirs below. It comes from the
    // target's row if there is one, else from the candidate's.
    ArtifactComparerRowData line{type, (row1 ? row1 : row2)->Title, row1, row2};
    if (type != RowType::SpellModifier) {
      for (const auto& row : {row1, row2}) {
        if (row) {
          row->Title.clear();
        }
      }
    }
    _rows.push_back(std::move(line));
  }
  // Takes a pointer to a provider's method, so that both items are asked the very same question.
  void Add(RowType type, auto getRow) {
    AddRow(type, ((*_target).*getRow)(), _candidate ? ((*_candidate).*getRow)() : nullptr);
  }
  void AddSkills() {
    const auto comparison = _controller.Compare();
    const Dicts& dicts = _model.InventoryModel()->Dictionaries()->D();
    for (size_t i = 0; i < comparison.Target.size(); ++i) {
      const auto skill = DictExt::GetUserSkillDic(dicts, comparison.Target[i].Id);
      const auto target = Make<ComparerValueRow>(comparison.Target[i]);
      target->IconAssetId = UserSkillDicExt::GetIconAssetId(*skill);
      _rows.push_back({RowType::ComparedSkill, UserSkillDicExt::GetTitle(*skill), target,
                       _candidate ? Make<ComparerValueRow>(comparison.Candidate[i]) : nullptr});
    }
  }

  ArtifactComparerController& _controller;
  // Has to stand before _target, whose initializer already reads it through ProviderOf.
  const ArtifactComparerModel& _model;
  const Ref<ArtifactInfoProvider> _target;
  /// None while nothing is picked.
  Ref<ArtifactInfoProvider> _candidate;
  std::vector<ArtifactComparerRowData> _rows;
};

}  // namespace

// Its lines

void ArtifactComparerRowView::SetData(const ArtifactComparerRowData& data, size_t index) {
  _title->SetText(data.Title);
  // Titles count too: places 0, 2 and 4 are light, 1 and 3 dark.
  GetRect().SetLook(index % 2 == 0 ? *_lightLook : *_darkLook);
  HandleDataChanged(data);
}

// The overrides below replace this without calling it, so separators are set only for lines whose
// template has the plain view.
void ArtifactComparerRowView::HandleDataChanged(const ArtifactComparerRowData& data) {
  _separator1->SetActive(static_cast<bool>(data.Row1));
  _separator2->SetActive(static_cast<bool>(data.Row2));
}

void ArtifactComparerRowViewInfo::HandleDataChanged(const ArtifactComparerRowData& data) {
  _valueRow1->GetObject().SetActive(static_cast<bool>(data.Row1));
  _valueRow1->SetData(data.Row1);
  _valueRow2->GetObject().SetActive(static_cast<bool>(data.Row2));
  _valueRow2->SetData(data.Row2);
}

void ArtifactComparerRowComparedSkill::HandleDataChanged(const ArtifactComparerRowData& data) {
  const auto target = As<ComparerValueRow>(data.Row1);
  _icon->SetAssetId(target->IconAssetId);
  _canvasGroup->SetAlpha(target->ComparisonData.SkillEnabled ? 1 : 0.5f);
  ShowSkill(*_value1, *_compareResultImage1, data.Row1);
  ShowSkill(*_value2, *_compareResultImage2, data.Row2);
}

// A null row is treated as NotCompared: no text, and white. Equals is white as well and differs
// only by its picture.
void ArtifactComparerRowComparedSkill::ShowSkill(Text& value, Picture& result, const Ref<CommonRow>& row) {
  using enum ComparedSkillData::ComparisonResult;
  const auto skill = As<ComparerValueRow>(row);
  const auto compared = skill ? skill->ComparisonData.CompareResult : NotCompared;
  value.SetText(skill ? skill->Value + skill->ComparisonData.DebugString : "");
  value.SetColor(compared == Greater ? *_greaterColor : compared == Less ? *_lessColor : WHITE);
  result.SetName(compared == Greater  ? *_greaterIcon
                 : compared == Less   ? *_lessIcon
                 : compared == Equals ? *_equalsIcon
                                      : "");
}

// The table

void ArtifactComparerTable::Show(ArtifactComparerController& controller) { SetData(Rows(controller).Get()); }

void ArtifactComparerTable::SetData(const std::vector<ArtifactComparerRowData>& data) {
  const auto templateOf = [this](RowType type) -> const Template<ArtifactComparerRowView>& {
    switch (type) {
      case RowType::Title:
        return _titleRow;
      case RowType::Info:
        return _infoRow;
      case RowType::Backtime:
        return _backtimeRow;
      case RowType::ComparedSkill:
        return _skillRow;
      case RowType::SpellModifier:
        return _spellRow;
    }
    // Reached only by a value outside the enum.
    return _infoRow;
  };
  // The whole table is rebuilt each time; without this the new rows would pile up behind the old.
  _container->DestroyChildren();
  for (size_t i = 0; i < data.size(); ++i) {
    templateOf(data[i].Type).Make(&*_container)->SetData(data[i], i);
  }
}

COMPONENT(ArtifactComparerRowView);
COMPONENT(ArtifactComparerRowViewInfo);
COMPONENT(ArtifactComparerRowComparedSkill);
COMPONENT(ArtifactComparerTable);
