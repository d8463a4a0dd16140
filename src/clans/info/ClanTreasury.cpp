/*
 * Runs the treasury page: it shows what the clan holds, takes the amounts that the player types
 * and sends them as a gift. HandleSubmit checks the gift against the least fee and then against
 * the ziggurat's limits, and either sends it, asks for confirmation or offers to cut it down. A
 * war tax lowers what reaches the treasury, so the limits are compared with the amount after tax.
 * Treasury, limits and tax are read anew for each check, since they can change while the page is
 * open.
 */
#include "clans/info/ClanTreasury.h"

#include <algorithm>
#include <cmath>

#include "clans/info/ClanInfoTabs.h"
#include "clans/info/WarTax.h"
#include "clans/wars/ClanWarsManager.h"
#include "clans/wars/ClanWarsModel.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/CultureInfo.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/Dic.pb.h"
#include "session/managers/GameEventsManager.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(ResourceInputTable);
COMPONENT(ClanTreasuryView);

using GameLocalization::GetValue;
using protocol::ResourceSet;
using protocol::consts::Resources;

namespace {

const bool IS_KNOWN =
    ClanInfoTabs::Add<ClanTreasuryViewMediator, ClanTreasuryView>(ClansManager::Tab::TREASURY);

Ref<ClanWarsManager> Wars() { return Game::Instance()->Get<ClanWarsManager>(); }

// Cuts the fraction off towards zero: 7.9 becomes 7.
int64_t Whole(double amount) { return static_cast<int64_t>(amount); }

}  // namespace

// What the player types

void ResourceInputTable::Init(const Dicts& dicts, const ResourceSet& maxLimits) {
  for (size_t i = 0; i < _inputs.Count(); ++i) {
    const auto& [resource, input] = _inputs[i];
    const auto row = DictExt::GetResourcesDic(dicts, *resource);
    // A resource that the dictionary doesn't know gets an empty icon id, but keeps its input.
    input->Init(row ? ResourcesDicExt::GetIcon64AssetId(*row) : "");
    // With a limit of 0 the input's own maximum is left alone.
    if (const double limit = ResourceSetExt::GetValue(maxLimits, *resource); limit > 0) {
      input->SetMaxValue(Whole(limit));
    }
  }
}

ResourceSet ResourceInputTable::GetInputResources() const {
  ResourceSet amounts;
  for (size_t i = 0; i < _inputs.Count(); ++i) {
    // Empty inputs are written too, as zeros, which is why those who use the result pick out the
    // non-zero resources first.
    ResourceSetExt::SetValue(amounts, *_inputs[i].ResourceId,
                             static_cast<double>(_inputs[i].Input->CurrentValue()));
  }
  return amounts;
}

void ResourceInputTable::UpdateLowerBound(const ResourceSet& amounts) {
  for (size_t i = 0; i < _inputs.Count(); ++i) {
    _inputs[i].Input->UpdateLowerBound(Whole(ResourceSetExt::GetValue(amounts, *_inputs[i].ResourceId)));
  }
}

void ResourceInputTable::UpdateUpperBound(const ResourceSet& amounts) {
  for (size_t i = 0; i < _inputs.Count(); ++i) {
    _inputs[i].Input->UpdateUpperBound(Whole(ResourceSetExt::GetValue(amounts, *_inputs[i].ResourceId)));
  }
}

void ResourceInputTable::PopulateResources(const Money& amounts) {
  for (size_t i = 0; i < _inputs.Count(); ++i) {
    // Zeros are skipped, so this method can't empty an input; Clear is there for that.
    if (const double amount = ResourceSetExt::GetValue(amounts, *_inputs[i].ResourceId); amount > 0) {
      _inputs[i].Input->SetValue(Whole(amount));
    }
  }
}

void ResourceInputTable::Clear(Resources resource) {
  // Null if the page has no input for this resource, and then nothing happens.
  const auto* found = _inputs.Find([&](const auto& each) { return *each.ResourceId == resource; });
  if (found) {
    found->Input->Clear();
  }
}

// The page

void ClanTreasuryView::SetWarStatus(const char* titleKey, const char* annotationKey, const std::string& share,
                                    const Ref<BackTime>& left) {
  _backtimeRow->GetObject().SetActive(true);
  // The localized text has a placeholder named "percent", which takes the share along with its
  // sign.
  _warStatusAnnotation->SetText(StringExt::Replacer(GetValue(annotationKey), {{"percent", share}}));
  _backtimeRow->SetData(Make<BackTimeRow>(GetValue(titleKey), left, 0.0f));
}

void ClanTreasuryView::SetNoWarStatus() {
  _backtimeRow->GetObject().SetActive(false);
  _warStatusAnnotation->SetText(GetValue("CLANS/OFFICE/DEPOSIT_TO_TREASURY"));
}

void ClanTreasuryViewMediator::SetupView(const Ref<ClanTreasuryView>& view) {
  using Mediator = ClanTreasuryViewMediator;
  Listen(view->SubmitToTreasuryButton(), &Button::ClickedEvent, {this, &Mediator::HandleSubmit});
  Listen(view->ToEventsButton(), &Button::ClickedEvent, {this, &Mediator::HandleToEvents});
  Listen(Events()->ClansEvents, &ClansEvents::ClanTreasuryChangedEvent, {this, &Mediator::ShowTreasury});
  Listen(Events(), &ClanInfoEvents::UserBalanceChangedEvent, {this, &Mediator::ShowOwnBalance});
  // A higher ziggurat has more room.
  Listen(Events(), &ClanInfoEvents::InitEvent, {this, &Mediator::ShowLimits});
  Listen(Wars()->Events(), &ClanWarsEvents::WarStateChangedEvent, {this, &Mediator::UpdateWarStatus});

  const auto user = Model()->User();
  const ResourceSet fee = DictExt::GetResourceSetParameter(Model()->Dict(), "min_treasury_fee");
  auto& inputs = view->ResourceInputTable();
  // A player without a level row gets an empty set, which means no maximum for any input.
  inputs.Init(Model()->Dict(), user->LevelDic
                                   ? NullableResourceSetExt::ToResourceSet(user->LevelDic->balance_limit())
                                   : ResourceSet());
  // Both bounds, this one and the upper one from ShowOwnBalance, must be in place before
  // PopulateResources below, as it fills the inputs only as far as they let it.
  inputs.UpdateLowerBound(fee);
  ShowOwnBalance();
  view->Price().Init({}, Money::FromResourceSet(fee));
  ShowLimits();
  // The amounts are taken out of the model, so they are filled in once and don't come back when
  // the page is opened again.
  inputs.PopulateResources(std::exchange(Model()->DeficientResources, {}));
  UpdateWarStatus();
}

void ClanTreasuryViewMediator::ShowLimits() {
  View()->ResourceTable().Init(Model()->Dict(), Model()->ZigguratLevelDic());
  // The table has just been set up anew for the level, so the amounts are put in again.
  ShowTreasury();
}

void ClanTreasuryViewMediator::ShowTreasury() { View()->ResourceTable().UpdateResources(TreasuryMoney()); }

void ClanTreasuryViewMediator::ShowOwnBalance() {
  const auto& money = Model()->User()->Money();
  // While the balance isn't known, the upper bounds come from an empty set.
  View()->ResourceInputTable().UpdateUpperBound(money ? *money : ResourceSet());
}

void ClanTreasuryViewMediator::UpdateWarStatus() {
  const auto tax = WarTax::Now(*Wars()->Model());
  // As it is written: 0.07 is 7 per cent.
  const std::string percent = tax ? ToText(tax->Share * 100, {}, CultureInfo::Invariant()) : "0";
  // "0" stands for peace as well as for a war that takes nothing. In the other branch there is
  // thus a tax to read from.
  if (percent == "0") {
    View()->SetNoWarStatus();
  } else {
    View()->SetWarStatus(tax->TitleKey, tax->AnnotationKey, percent + "%", tax->Left);
  }
}

void ClanTreasuryViewMediator::HandleToEvents() {
  Game::Instance()->Get<GameEventsManager>()->OpenListView(protocol::dic::EventCategoriesDic::CLAN);
}

ResourceSet ClanTreasuryViewMediator::TreasuryMoney() const {
  const auto& treasury = Model()->ClansModel()->Treasury();
  // An empty set until both the treasury and its money are there.
  return treasury && treasury->Money() ? *treasury->Money() : ResourceSet();
}

ResourceSet ClanTreasuryViewMediator::ZigguratLimits() const {
  const auto level = Model()->ZigguratLevelDic();
  // Without a ziggurat level the set is empty, which ExceedsLimit takes as no limit.
  return level ? NullableResourceSetExt::ToResourceSet(level->balance_limit()) : ResourceSet();
}

double ClanTreasuryViewMediator::TaxCoeff() const {
  const auto tax = WarTax::Now(*Wars()->Model());
  // A share of 0.1 gives 0.9; in peace the whole gift arrives.
  return tax ? 1 - tax->Share : 1;
}

// A gift

bool ClanTreasuryViewMediator::ExceedsLimit(const ResourceSet& gift, Resources resource) const {
  const double limit = ResourceSetExt::GetValue(ZigguratLimits(), resource);
  // With a limit of 1000, 900 in the treasury and a share of 0.1, a gift of 120 adds 108 and
  // exceeds it, while 110 adds 99 and fits. Reaching the limit exactly is allowed.
  return limit > 0 && ResourceSetExt::GetValue(TreasuryMoney(), resource) +
                              TaxCoeff() * ResourceSetExt::GetValue(gift, resource) >
                          limit;
}

void ClanTreasuryViewMediator::HandleSubmit() {
  const ResourceSet gift = View()->ResourceInputTable().GetInputResources();
  const ResourceSet fee = DictExt::GetResourceSetParameter(Model()->Dict(), "min_treasury_fee");
  // Only what is really given has to meet its minimum; a resource left at zero doesn't count as
  // too small.
  const auto given = ResourceSetExt::GetNonZeroResourcesesIds(gift);
  const auto isTooSmall = [&](Resources resource) {
    return ResourceSetExt::GetValue(gift, resource) < ResourceSetExt::GetValue(fee, resource);
  };
  // The order matters: a gift that is empty or too small is turned down before the limits are
  // looked at, and the question about fragments comes last, for a gift that could be sent as it
  // is.
  if (given.empty() || std::ranges::any_of(given, isTooSmall)) {
    Controller()->ShowFeeTooSmallDialogWindow();
  } else if (std::ranges::any_of(given, [&](Resources resource) { return ExceedsLimit(gift, resource); })) {
    AskToChange();
  } else if (gift.colossus_fragments() > 0) {
    WarnOfFragments(gift);
  } else {
    Controller()->AddToTreasury(gift);
  }
}

void ClanTreasuryViewMediator::AskToChange() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("INFORMATION");
  args->Description = GetValue("CLANS/TREASURY/MAX_LIMITS_WARNING") + "<line-height=150%><br>" +
                      ResourceSetExt::ToLocaleString(ZigguratLimits(), {.SeparatorLocaleKey = "<br>"}) +
                      "<br><line-height=100%>" + GetValue("CLANS/TREASURY/CHANGE_SUM_ANNOTATION");
  // Changing only rewrites the inputs. Nothing is sent until the player submits again, and then
  // all checks run anew.
  args->Buttons = {
      {.Label = GetValue("MISC/CHANGE"), .ButtonCallback = {this, &ClanTreasuryViewMediator::CutToLimits}},
      {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void ClanTreasuryViewMediator::CutToLimits() {
  // The page may have been closed while the dialog was open.
  if (!View()) {
    return;
  }
  auto& inputs = View()->ResourceInputTable();
  ResourceSet gift = inputs.GetInputResources();
  const ResourceSet limits = ZigguratLimits();
  const ResourceSet treasury = TreasuryMoney();
  const double coeff = TaxCoeff();
  for (const Resources resource : ResourceSetExt::GetNonZeroResourcesesIds(gift)) {
    if (!ExceedsLimit(gift, resource)) {
      continue;
    }
    const double room =
        ResourceSetExt::GetValue(limits, resource) - ResourceSetExt::GetValue(treasury, resource);
    // The tax is reckoned back: room for 100 at a share of 0.1 allows 100 / 0.9 = 111.1, so 111,
    // of which 99.9 arrive. Rounding up to 112 would bring 100.8, too much. A full treasury gives
    // 0, and so does a tax that takes everything, which would otherwise divide by zero.
    const double amount = room > 0 && coeff > 0 ? std::floor(room / coeff) : 0;
    ResourceSetExt::SetValue(gift, resource, amount);
    // PopulateResources passes over zeros, so without this the input would keep the amount that
    // was too large.
    if (amount == 0) {
      inputs.Clear(resource);
    }
  }
  inputs.PopulateResources(Money::FromResourceSet(gift));
}

void ClanTreasuryViewMediator::WarnOfFragments(const ResourceSet& gift) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("ATTENTION");
  args->Description = StringExt::Replacer(GetValue("CLANS/TREASURY/COLOSSUS_WARNING_DESCRIPTION"),
                                          {{"resources", ResourceSetExt::ToLocaleString(gift)}});
  // The callback gets its own copy of the gift, as the dialog outlasts this call. What is
  // confirmed is the gift named in the text, even if the inputs have changed since.
  args->Buttons = {{.Label = GetValue("CLANS/OFFICE/DEPOSIT_BUTTON"),
                    .ButtonCallback = {this, &ClanTreasuryViewMediator::AddToTreasury,
                                       std::make_shared<ResourceSet>(gift)}},
                   {.Label = DialogWindow::NO_LABEL()}};
  DialogWindow::Show(args);
}

void ClanTreasuryViewMediator::AddToTreasury(const Shared<ResourceSet>& gift) {
  // The window may have closed under the dialog.
  if (Controller()) {
    Controller()->AddToTreasury(*gift);
  }
}
