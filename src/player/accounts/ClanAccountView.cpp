/*
 * Shows the kinds of clan account on tabs, with the description, bonuses and purchase options of
 * the chosen one. Init fills the tabs and chooses one, then ShowActivation writes the status,
 * refreshes the tabs and lists the options. A click on another tab goes through SelectTab and
 * ShowOptions, which both read the account from the tab. A click on an option is checked against
 * the player's role and the active account before the controller gets it.
 */
#include "player/accounts/ClanAccountView.h"

#include <algorithm>

#include "data/cost/Money.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicBankExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/CultureInfo.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "player/accounts/AccountsController.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "session/managers/ClansManager.h"
#include "ui/assets/GameImage.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(ClanAccountTabView);
COMPONENT(ClanAccountView);

using GameLocalization::GetValue;

namespace {

void Refuse(const char* key) {
  const auto args = Make<AlertArgs>();
  args->Description = GetValue(key);
  Alert::Show(args);
}

}  // namespace

// A tab

void ClanAccountTabView::SetAccount(Ref<ClanAccount> account) {
  _account = std::move(account);
  UpdateAccount();
}

// Reads everything anew from the account, so it serves both the first display and later changes. A
// running account shows its countdown, an ended one the status text, never both.
void ClanAccountTabView::UpdateAccount() {
  Title().SetText(AccountDicExt::GetTitle(*_account->AccountDic()));
  const auto& sticker = _account->StickerDic();
  _saleBadge->SetAssetId(sticker ? OptionStickerDicExt::GetBadgeAssetId(*sticker) : "");
  const bool isActive = !_account->IsExpired();
  StatusText().SetText(isActive ? "" : GetValue("NOT_ACTIVATED"));
  _backtimeView->GetObject().SetActive(isActive);
  // The account's data is touched only if it is active; an ended one may have none.
  _backtimeView->SetBackTime(isActive ? _account->Account()->BackTime() : Ref<BackTime>());
}

// The accounts

void ClanAccountView::Init(Ref<AccountsController> controller, Ref<AccountDataDecorator> account) {
  _controller = std::move(controller);
  _accounts = std::move(account);
  _title->SetText(_accounts->Title());
  _contentTitle->SetText(GetValue("BENEFITS"));
  const auto& kinds = _accounts->Nested();
  // If none is active, the search is for an empty Ref and ends past the last kind, which the check
  // below turns into 0. With 4 kinds and 3 tabs, an active kind at index 3 has no tab and gives 0
  // too, while one at index 1 stays 1.
  auto chosen = static_cast<size_t>(std::ranges::find(kinds, ActiveAccount()) - kinds.begin());
  if (chosen >= std::min(kinds.size(), _tabs.Count())) {
    // None is active, or one that has no tab.
    chosen = 0;
  }
  // Tabs beyond the number of kinds are hidden and never get an account.
  for (size_t i = 0; i < _tabs.Count(); ++i) {
    const auto tab = _tabs[i];
    tab->GetObject().SetActive(i < kinds.size());
    if (i < kinds.size()) {
      tab->Init(_activeTabsParent, _inactiveTabsParent);
      // Must come before SelectTab, which reads the tab's account.
      tab->SetAccount(kinds[i]);
      Listen(tab->Button(), &Button::ClickedEvent, {this, &ClanAccountView::HandleTabClicked, tab});
      if (i == chosen) {
        SelectTab(tab);
      }
    }
  }
  // Comes after the loop because it lists the options of the selected tab.
  ShowActivation();
}

// The first in the order of the nested accounts that hasn't expired.
Ref<ClanAccount> ClanAccountView::ActiveAccount() const {
  const auto& kinds = _accounts->Nested();
  const auto active = std::ranges::find_if(kinds, [](const auto& account) { return !account->IsExpired(); });
  return active == kinds.end() ? Ref<ClanAccount>() : *active;
}

void ClanAccountView::ShowActivation() {
  const auto active = ActiveAccount();
  _activeAccountStatusField->SetText(
      active ? StringExt::Replacer(GetValue("ACCOUNTS/CLANS/ACTIVATED_STATUS_TEXT"),
                                   {{"clan_account_title", AccountDicExt::GetTitle(*active->AccountDic())}})
             : GetValue("ACCOUNTS/CLANS/NOT_ACTIVATED_STATUS_TEXT"));
  for (const auto& tab : _tabs.All()) {
    // Hidden tabs have no account to update.
    if (tab->Account()) {
      tab->UpdateAccount();
    }
  }
  ShowOptions();
}

void ClanAccountView::HandleTabClicked(const Ref<ClanAccountTabView>& tab) {
  // A click on the tab already chosen would only rebuild the same content.
  if (tab != _selectedTab) {
    SelectTab(tab);
    ShowOptions();
  }
}

// Doesn't list the options; callers do that afterwards. At the first selection there is no earlier
// tab to release.
void ClanAccountView::SelectTab(const Ref<ClanAccountTabView>& tab) {
  if (const auto before = std::exchange(_selectedTab, tab)) {
    before->SetSelected(false);
  }
  tab->SetSelected(true);
  const auto& row = *tab->Account()->AccountDic();
  _description->SetText(AccountDicExt::GetDescription(row));
  _clarificationDescription->SetText(AccountDicExt::GetClarificationDescription(row));
  _image->SetAssetId(AssetOrNone(AccountDicExt::GetFullImageAssetId, row));
  ShowBonuses(*tab->Account());
}

void ClanAccountView::ShowBonuses(const ClanAccount& account) {
  // The income depends on the clan's ziggurat level, so the same account can show other
  // percentages later.
  const auto game = Game::Instance();
  _bonuses->DestroyChildren();
  for (const auto& [type, percent] :
       Money::FromResourceSet(account.GetAutoIncome(game->Get<ClansManager>()->ZigguratLevel()))) {
    const auto row = DictExt::GetResourcesDic(game->Get<IDictProvider>()->D(), ToResource(type));
    const auto bonus = _bonusTemplate.Make(_bonuses.Get());
    // The invariant culture keeps the number's form the same in all languages; 5 becomes "5%".
    bonus->SetValue(ToText(percent, {}, CultureInfo::Invariant()) + "%");
    bonus->SetIconAssetId(row ? ResourcesDicExt::GetIcon64AssetId(*row) : "");
  }
}

void ClanAccountView::ShowOptions() {
  // The items are made anew each time, so each gets its click handler just once.
  _optionsContainer->DestroyChildren();
  for (const auto& option : _selectedTab->Account()->Options) {
    const auto item = _optionViewTemplate.Make(_optionsContainer.Get());
    item->SetOptionData(option);
    item->ClickEvent += {this, &ClanAccountView::HandleOptionClick};
  }
}

void ClanAccountView::HandleOptionClick(const OptionBuyButtonItem::Option& option) {
  // The role is checked first, so a member who isn't the head reads that reason even while an
  // account is active.
  if (!_controller->Model()->User()->IsClanHead()) {
    Refuse("ACCOUNTS/CLANS/BUY_REJECT_REASON/CLAN_HEAD_REQ");
  } else if (ActiveAccount()) {
    Refuse("ACCOUNTS/CLANS/BUY_REJECT_REASON/ACCOUNT_ALREADY_ACTIVATED");
  } else {
    // No kind is active here, so the chosen one has expired and the controller buys it without its
    // dialog.
    _controller->StartBuyAccount(*_selectedTab->Account(), option);
  }
}
