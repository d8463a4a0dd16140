#pragma once

#include "data/tables/Row.h"
#include "engine/ui/Button.h"
#include "engine/ui/FillBar.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/rows/TitleIconValueBackground.h"

namespace protocol {
class ResourceSet;
namespace consts {
enum Resources : int;
}
namespace dic {
class ZigguratLevelDic;
}
}  // namespace protocol

/// A resource of a treasury, marked when there is hardly room for more.
class TreasuryTitleIconValueBackground final : public TitleIconValueBackground, public IToolTipDataProvider {
 public:
  protocol::consts::Resources ResourceId() const { return _resourceId; }
  void SetResourceId(protocol::consts::Resources id) { _resourceId = id; }
  /// How much there is room for; 0: for any amount.
  void SetLimit(double amount, double limit);
  void SetMarked(bool isMarked);

  /// The mark was pressed.
  Event<> ClickEvent;
  Callback<Ref<BaseToolTipData>(protocol::consts::Resources)> GetTooltipData;

  void Awake() override;
  /// The callback names the table, which holds its rows.
  void OnDestroy() override { GetTooltipData = {}; }
  Ref<BaseToolTipData> GetData() override { return GetTooltipData(_resourceId); }

 private:
  void HandleMarkerClicked() { ClickEvent(); }

  Authored<Button> _marker{"_marker"};
  Authored<FillBar> _bar{"_bar"};
  // Looks of its fill.
  Authored<std::string> _usualFill{"_usualFill"};
  Authored<std::string> _markedFill{"_markedFill"};
  Authored<Text> _limitField{"_limitField"};
  /// In the bar's place where there is no limit.
  Authored<SceneObject> _name{"_name"};
  protocol::consts::Resources _resourceId{};
};

/// What a clan's treasury holds, and where it is nearly full.
class ResourceTable final : public Component {
 public:
  /// With the ziggurat's level, which limits the treasury.
  void Init(const Dicts& dict, Row<protocol::dic::ZigguratLevelDic> zigguratLevelDic);
  void UpdateResources(const protocol::ResourceSet& resources);

  void Awake() override;

 private:
  double Limit(protocol::consts::Resources resource) const;
  Ref<BaseToolTipData> GetTooltipData(protocol::consts::Resources resource) const;
  void ShowLimits();

  Authored<bool> _hideZeroElements{"_hideZeroElements"};
  Authored<SceneObject> _content{"_content"};
  Template<TreasuryTitleIconValueBackground> _rowTemplate{"_rowTemplate"};
  Authored<Button> _marker{"_marker"};
  Authored<SceneObject> _warningGroup{"_warningGroup"};
  bool _isInit = false;
  Dicts _dict;
  Row<protocol::dic::ZigguratLevelDic> _levelDic;
  std::vector<Ref<TreasuryTitleIconValueBackground>> _instances;
  std::shared_ptr<const protocol::ResourceSet> _currentResources;
};
