/*
 * Shows the restrictions that lie on a clan, as a counter and as a dialog that lists them. The
 * indicator takes the clan's data, hides itself when there are none, and otherwise sets a timer
 * for the soonest end so that it counts again by itself. A press reads the restrictions afresh and
 * hands them to the dialog's arguments, from which the dialog makes one icon view each.
 */
#include "views/clans/ClanCurses.h"

#include <algorithm>

#include "data/rows/DicContestsExt.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "protocol/DicContests.pb.h"
#include "ui/windows/PopupController.h"

COMPONENT(ClanCurseView);
COMPONENT(ClanCursesDialogWindow);
COMPONENT(ClanCursesIndicator);

using GameLocalization::GetValue;

void ClanCurseView::Init(const world::ClanCurseData& curse) {
  _data = curse;
  _icon->SetAssetId(curse.ClanRestrictionDic ? ClanRestrictionDicExt::GetIcon(*curse.ClanRestrictionDic)
                                             : "");
}
Ref<BaseToolTipData> ClanCurseView::GetData() {
  using Data = ToolTipData<Row<protocol::dic::ClanRestrictionDic>>;
  // Without a dictionary row there is nothing to explain, so the result is a null reference.
  return _data.ClanRestrictionDic ? Make<Data>(TOOL_TIP_ID, _data.ClanRestrictionDic) : Ref<Data>();
}

ClanCursesDialogWindowArgs::ClanCursesDialogWindowArgs(std::vector<world::ClanCurseData> restrictions)
    : Restrictions(std::move(restrictions)) {
  Title = GetValue("CLANS/CLAN_RESTRICTIONS_TITLE");
  // Counts the field, as the parameter has already been moved from.
  Description = StringExt::Replacer(GetValue("CLANS/CLAN_RESTRICTIONS_DESCRIPTION"),
                                    {{"count", std::to_string(Restrictions.size())}});
}

void ClanCursesDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  for (const auto& curse : WindowArgs()->Restrictions) {
    _curseTemplate.Make(_curses.Get())->Init(curse);
  }
}

void ClanCursesIndicator::Awake() { _button->ClickedEvent += {this, &ClanCursesIndicator::HandleClicked}; }
void ClanCursesIndicator::OnDestroy() {
  if (const auto timer = std::exchange(_timer, {})) {
    timer->Dispose();
  }
}

void ClanCursesIndicator::SetClanData(const Ref<world::ClanData>& clan) {
  _clanData = clan;
  const auto curses = clan ? clan->Restrictions() : std::vector<world::ClanCurseData>();
  GetObject().SetActive(!curses.empty());
  _counter->SetValue(static_cast<int>(curses.size()));
  // Cancelled even when no curses are left, or a delay set for the previous data would still run.
  if (_timer) {
    _timer->Cancel();
  }
  if (!curses.empty()) {
    if (!_timer) {
      _timer = Make<BackTime::DelayedCall>(this, &ClanCursesIndicator::UpdateData);
    }
    const auto left = [](const world::ClanCurseData& curse) { return curse.BackTime->Backtime(); };
    // With 50, 20 and 90 left the delay is 20. UpdateData then calls SetClanData with the same
    // clan, which sets the next delay.
    _timer->SetDelay(left(*std::ranges::min_element(curses, {}, left)));
  }
}

void ClanCursesIndicator::HandleClicked() {
  if (_clanData) {
    IApp::Instance().PopupController().Show<ClanCursesDialogWindow>(
        Make<ClanCursesDialogWindowArgs>(_clanData->Restrictions()));
  }
}
