#include "views/clans/ClanCurses.h"

#include <algorithm>

#include "data/rows/DicContestsExt.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicIsles.pb.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(ClanCurseView);
COMPONENT(ClanCursesDialogWindow);
COMPONENT(ClanCursesIndicator);

void ClanCurseView::Init(const world::ClanCurseData& data) {
  _curse = data.ClanRestrictionDic;
  _icon->SetAssetId(_curse ? ClanRestrictionDicExt::GetIcon(*_curse) : "");
  _title->SetText(_curse ? ClanRestrictionDicExt::GetTitle(*_curse) : "");
}

Ref<BaseToolTipData> ClanCurseView::GetData() {
  return Make<ToolTipData<Row<protocol::dic::ClanRestrictionDic>>>(TOOL_TIP_ID, _curse);
}

ClanCursesDialogWindowArgs::ClanCursesDialogWindowArgs(std::vector<world::ClanCurseData> restrictions)
    : Restrictions(std::move(restrictions)) {
  Title = GetValue("CLANS/CLAN_RESTRICTIONS_TITLE");
  Description = StringExt::Replacer(GetValue("CLANS/CLAN_RESTRICTIONS_DESCRIPTION"),
                                    {{"count", std::to_string(Restrictions.size())}});
}

void ClanCursesDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  for (const auto& curse : WindowArgs()->Restrictions) {
    _curseTemplate.Make(&Content())->Init(curse);
  }
}

void ClanCursesIndicator::Awake() {
  Listen(_button, &Button::ClickedEvent, {this, &ClanCursesIndicator::HandleClicked});
}

void ClanCursesIndicator::OnDestroy() {
  if (_timer) {
    _timer->Dispose();
  }
}

void ClanCursesIndicator::SetClanData(const Ref<world::ClanData>& clan) {
  _clanData = clan;
  const auto curses = clan ? clan->Restrictions() : std::vector<world::ClanCurseData>();
  _counter->SetValue(static_cast<int>(curses.size()));
  GetObject().SetActive(!curses.empty());
  if (!_timer) {
    _timer = Make<BackTime::DelayedCall>(this, &ClanCursesIndicator::UpdateData);
  }
  const auto soonest = std::ranges::min_element(
      curses, {}, [](const world::ClanCurseData& curse) { return curse.BackTime->Backtime(); });
  if (soonest == curses.end()) {
    _timer->Cancel();
  } else {
    _timer->SetDelay(soonest->BackTime);
  }
}

void ClanCursesIndicator::HandleClicked() {
  if (_clanData) {
    IApp::Instance().PopupController().Show<ClanCursesDialogWindow>(
        Make<ClanCursesDialogWindowArgs>(_clanData->Restrictions()));
  }
}
