/*
 * Shows a treasury's resources as rows with their amounts and limits, and warns when one is nearly
 * full. `Init` builds a row per resource of the dictionary, and `UpdateResources` then fills these
 * rows and keeps a copy of the amounts for the tooltips. Limits come from the ziggurat level; zero
 * stands for no limit throughout.
 */
#include "views/info/ResourceTable.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/CultureInfo.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/Dic.pb.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;
using protocol::consts::Resources;

namespace {

/// From this share of the limit on a resource is marked.
constexpr double WARNING_THRESHOLD = 0.75;

std::string Line(const char* key, double value) {
  return "<br>" +
         StringExt::Replacer(GetValue(key), {{"value", ToText(value, {}, CultureInfo::Invariant())}});
}

}  // namespace

void TreasuryTitleIconValueBackground::Awake() {
  Listen(_marker, &Button::ClickedEvent, {this, &TreasuryTitleIconValueBackground::HandleMarkerClicked});
}

// The bar and the plain name replace each other: the bar shows only with a limit. 300 of 1200
// fills a quarter, and an amount over the limit stays at a full bar. Without a limit nothing is
// divided.
void TreasuryTitleIconValueBackground::SetLimit(double amount, double limit) {
  const bool isLimited = limit > 0;
  _bar->GetObject().SetActive(isLimited);
  _name->SetActive(!isLimited);
  _bar->SetValue(isLimited ? static_cast<float>(std::clamp(amount / limit, 0.0, 1.0)) : 0);
  _limitField->SetText(isLimited
                           ? StringExt::Replacer(GetValue("CLANS/TREASURY/OF_LIMIT"),
                                                 {{"value", StringUtils::GetNumberStringWithSpaces(limit)}})
                           : GetValue("CLANS/TREASURY/NO_LIMIT"));
}

void TreasuryTitleIconValueBackground::SetMarked(bool isMarked) {
  _marker->GetObject().SetActive(isMarked);
  _bar->SetFill(isMarked ? *_markedFill : *_usualFill);
}

void ResourceTable::Awake() { Listen(_marker, &Button::ClickedEvent, {this, &ResourceTable::ShowLimits}); }

// May be called again: the old rows are destroyed first. New rows carry no amounts until
// `UpdateResources` runs.
void ResourceTable::Init(const Dicts& dict, Row<protocol::dic::ZigguratLevelDic> zigguratLevelDic) {
  _dict = dict;
  _levelDic = std::move(zigguratLevelDic);
  for (const auto& row : std::exchange(_instances, {})) {
    row->GetObject().Destroy();
  }
  for (const auto& resource : dict->resources()) {
    const auto row = _rowTemplate.Make(_content.Get());
    row->SetResourceId(static_cast<Resources>(resource.resource_id()));
    row->ClickEvent += {this, &ResourceTable::ShowLimits};
    row->GetTooltipData = {this, &ResourceTable::GetTooltipData};
    // Taken before the row is added, so the first one gets 0.
    row->SetIndex(static_cast<int32_t>(_instances.size()));
    row->SetTitle(ResourcesDicExt::GetTitle(resource));
    row->SetIconAssetId(AssetOrNone(ResourcesDicExt::GetIcon32AssetId, resource));
    _instances.push_back(row);
  }
  _isInit = true;
}

void ResourceTable::UpdateResources(const protocol::ResourceSet& resources) {
  if (!_isInit) {
    Debug::LogError("Call init first");
    return;
  }
  // Copied, because tooltips ask for the amounts later, when the caller's set may be gone.
  _currentResources = std::make_shared<protocol::ResourceSet>(resources);
  int32_t index = 0;
  bool isNearlyFull = false;
  for (const auto& row : _instances) {
    const double amount = ResourceSetExt::GetValue(resources, row->ResourceId());
    const double limit = Limit(row->ResourceId());
    // With a limit of 1000 the mark appears at 750 and not at 749. The zero check keeps unlimited
    // resources out of the division.
    const bool isMarked = limit != 0 && amount / limit >= WARNING_THRESHOLD;
    // A row hidden here has the amount 0 and thus no mark, so the warning below does not come from
    // a row nobody sees.
    const bool isShown = !_hideZeroElements || amount != 0;
    // The fraction is cut off: 12.9 shows as 12.
    row->SetValue(static_cast<int64_t>(amount));
    row->SetIndex(index);
    row->SetLimit(amount, limit);
    row->SetMarked(isMarked);
    row->GetObject().SetActive(isShown);
    isNearlyFull |= isMarked;
    // Only shown rows advance the index. With zeros hidden, the amounts 5, 0 and 7 get 0, 1 and 1,
    // so the two visible rows still alternate.
    index += isShown;
  }
  _warningGroup->SetActive(isNearlyFull);
}

// No level, or a negative limit, gives 0 and so counts as unlimited.
double ResourceTable::Limit(Resources resource) const {
  return _levelDic ? std::max(0.0, NullableResourceSetExt::GetValue(_levelDic->balance_limit(), resource))
                   : 0;
}

// Before the first `UpdateResources` the amount reads 0. The line for the limit is left out when
// there is none.
Ref<BaseToolTipData> ResourceTable::GetTooltipData(Resources resource) const {
  const auto row = DictExt::GetResourcesDic(_dict, resource);
  const double amount = _currentResources ? ResourceSetExt::GetValue(*_currentResources, resource) : 0;
  std::string text = row ? ResourcesDicExt::GetTitle(*row) : "";
  text += Line("CLANS/TREASURY/CURRENT_VALUE", amount);
  if (const double limit = Limit(resource); limit > 0) {
    text += Line("CLANS/TREASURY/MAX_LIMIT", limit);
  }
  return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID, text);
}

// Serves the clicks on the rows as well as on the table's own marker. Without a level it lists an
// empty set.
void ResourceTable::ShowLimits() {
  protocol::ResourceSet limits;
  if (_levelDic) {
    limits = NullableResourceSetExt::ToResourceSet(_levelDic->balance_limit());
  }
  DialogWindow::Show(GetValue("CLANS/TREASURY/TREASURY_BALANCE"),
                     GetValue("CLANS/TREASURY/BALANCE_LIMITS_DESCRIPTION") + "<line-height=150%><br>" +
                         ResourceSetExt::ToLocaleString(limits, {.SeparatorLocaleKey = "<br>"}) +
                         "<br><line-height=100%>" + GetValue("CLANS/TREASURY/BALANCE_LIMITS_ANNOTATION"),
                     GetValue("UNDERSTANDABLY"));
}

COMPONENT(TreasuryTitleIconValueBackground);
COMPONENT(ResourceTable);
