/*
 * Turns refusals to pay into something the player sees: a window, a dialog or a toast. Most
 * handlers hand a constexpr table to TabledErrors, which pairs each code with a text key and a
 * function that shows it. The player's purse and the clan's treasury can also be checked before a
 * request, and both checks walk the same RESOURCES rows. A refused purchase for real money has its
 * own Handle, whose subclasses decide what becomes of codes without a window.
 */
#include "net/errors/BillingErrors.h"

#include <algorithm>

#include "engine/text/EscapeMarkup.h"
#include "framework/bus/BillingScope.h"
#include "framework/Debug.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/Show.h"
#include "net/PlayerNotices.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ModAuth.pb.h"
#include "protocol/ModServices.pb.h"

using GameLocalization::GetValue;
using protocol::ResourceSet;
using protocol::services::ProtoGetPaymentDataAns;
using protocol::services::ProtoPayoffBanAns;
using namespace protocol::consts;

namespace {

// Goes to ShowFeedbackForm from the help button in WrongOrder, while the ban window passes 0.
constexpr int32_t FEEDBACK_THEME_PROBLEMS_WHIT_PAYMENTS = 10;

/// In the order in which the player is told.
struct Resource {
  // Pointers to the accessors of one field, so that one loop can serve all resources. The types
  // must match exactly, so a field whose accessors don't use double can't be listed.
  double (ResourceSet::*amount)() const;
  void (ResourceSet::*setAmount)(double);
  BillingErrors code;
};
// The order matters to GetErrorCode, which stops at the first shortage. A resource without a row
// here is checked neither for the player nor for the clan.
constexpr Resource RESOURCES[] = {
    {&ResourceSet::money_real, &ResourceSet::set_money_real, NO_MONEY_REAL},
    {&ResourceSet::money_game, &ResourceSet::set_money_game, NO_MONEY_GAME},
    {&ResourceSet::energy, &ResourceSet::set_energy, NO_ENERGY},
    {&ResourceSet::new_resource, &ResourceSet::set_new_resource, NO_NEW_RESOURCE},
    {&ResourceSet::colossus_fragments, &ResourceSet::set_colossus_fragments, NO_COLOSSUS_FRAGMENTS},
};

// The resource is a template argument because a table row holds a plain function that receives
// only the key. Each instantiation ignores that key, since the window is chosen by the resource.
template <Resources RESOURCE>
void NotEnough(std::string_view) {
  FeatureCalls::Get().ShowNotEnoughResourcesWindow(RESOURCE);
}

/// "" for a ban for ever, whose end is no date.
std::string BanEnd(uint64_t milliseconds) {
  // The line breaks belong to the result, so a ban without a date leaves no gap above the
  // description. The try also covers the text lookup and the replacement: an out_of_range from
  // there would drop the date as well.
  try {
    return StringExt::Replacer(GetValue("AUTH/BAN/TITLE_WITH_DATE"),
                               {{"date", TimeUtils::DateTimeFormat(milliseconds)}}) +
           "<br><br>";
  } catch (const std::out_of_range&) {
    return {};
  }
}

void UserBanned(std::string_view) { ExpectedBillingErrors::ShowUserBannedWindow(); }

// Each code in RESOURCES needs a row here, or Check would find a shortage that nobody shows.
// USER_IS_BANNED and NO_EXTERNAL_MONEY don't come from GetErrorCode.
constexpr ExpectedError BILLING[] = {
    {NO_MONEY_GAME, "", NotEnough<CRYSTALS>},
    {NO_MONEY_REAL, "", NotEnough<DIAMONDS>},
    {NO_ENERGY, "", NotEnough<ENERGY>},
    {USER_IS_BANNED, "", UserBanned},
    {NO_EXTERNAL_MONEY, "BILLING_ERRORS/NO_EXTERNAL_MONEY", show::Toast},
    {NO_NEW_RESOURCE, "", NotEnough<ONYXES>},
    {NO_COLOSSUS_FRAGMENTS, "", NotEnough<COLOSSUS_FRAGMENTS>},
};

// Shown as a dialog and not as a toast, because it offers a button that leads to the feedback
// form.
void WrongOrder(std::string_view key) {
  DialogNotice notice;
  notice.Title = GetValue("INFORMATION");
  notice.Description = GetValue(key);
  notice.Buttons = {{GetValue("MISC/HELP"),
                     [] { FeatureCalls::Get().ShowFeedbackForm(FEEDBACK_THEME_PROBLEMS_WHIT_PAYMENTS); }}};
  PlayerNotices::Get().ShowDialog(notice);
}

constexpr ExpectedError ENDLESS_OPTIONS[] = {
    {DUPLICATE_PURCHASE_PROHIBITED, "ENDLESS_PAYMENT_OPTION/REPEATED_PURCHASE/TOAST_TEXT",
     show::ToastOf<ToastTheme::Info>},
    {PURCHASE_ORDER_VIOLATED, "ENDLESS_PAYMENT_OPTION/WRONG_ORDER/POP_UP_DESCRIPTION", WrongOrder},
};

constexpr ExpectedError PAYOFF_BAN[] = {
    {ProtoPayoffBanAns::NO_BAN_FOUND, "ERRORS/PAYOFF/NO_BAN_FOUND", show::Toast},
    {ProtoPayoffBanAns::STATE_NOT_ALLOW_TO_PAYOFF, "ERRORS/PAYOFF/STATE_NOT_ALLOW_TO_PAYOFF", show::Toast},
    {ProtoPayoffBanAns::BAN_TYPE_NOT_ALLOW_TO_PAYOFF, "ERRORS/PAYOFF/BAN_TYPE_NOT_ALLOW_TO_PAYOFF",
     show::Toast},
};

void TreasuryNotEnough(std::string_view key) {
  PlayerNotices::Get().ShowDialog(DialogNotice::Simple(GetValue(key), GetValue(key)));
}

// Shared by the rows for a single resource and by the title of ShowNotEnoughResourcesWindow.
constexpr std::string_view CLAN_NOT_ENOUGH = "CLANS/OFFICE/NOT_ENOUGH_RESOURCES_TITLE";
// A code tells which resource is short but not by how much, so these rows can't list amounts as
// Check does. A blocked treasury and a credit debt share one text.
constexpr ExpectedError CLAN_BILLING[] = {
    {TREASURY_IS_BLOCKED, "CLANS/ERRORS/HAS_CREDIT_DEBT", show::Toast},
    {TREASURY_NO_MONEY_GAME, CLAN_NOT_ENOUGH, TreasuryNotEnough},
    {TREASURY_NO_MONEY_REAL, CLAN_NOT_ENOUGH, TreasuryNotEnough},
    {TREASURY_NO_ENERGY, CLAN_NOT_ENOUGH, TreasuryNotEnough},
    {HAS_CREDIT_DEBT, "CLANS/ERRORS/HAS_CREDIT_DEBT", show::Toast},
    {TREASURY_NO_NEW_RESOURCE, CLAN_NOT_ENOUGH, TreasuryNotEnough},
    {TREASURY_NO_COLOSSUS_FRAGMENTS, CLAN_NOT_ENOUGH, TreasuryNotEnough},
};

}  // namespace

ExpectedBillingErrors::ExpectedBillingErrors() : TabledErrors(BILLING) {}

// Compares strictly, so having exactly the required amount is enough. With 20 money_real and 100
// money_game against a price of 50 and 300 both are short, but the result is NO_MONEY_REAL, whose
// row comes first.
int32_t ExpectedBillingErrors::GetErrorCode(const ResourceSet& current, const ResourceSet& required) {
  const auto shortOf = std::find_if(
      std::begin(RESOURCES), std::end(RESOURCES),
      [&](const Resource& resource) { return (required.*resource.amount)() > (current.*resource.amount)(); });
  return shortOf == std::end(RESOURCES) ? 0 : shortOf->code;
}

// Sends the code through the same handler as a refusal from the server, so both look alike to the
// player. Being handled means that something is short, hence the negation. Only the first shortage
// is told.
bool ExpectedBillingErrors::Check(const ResourceSet& current, const ResourceSet& total) {
  return !ExpectedErrorsHandler::HandleErrorChain(GetErrorCode(current, total), ExpectedBillingErrors());
}

void ExpectedBillingErrors::ShowUserBannedWindow() {
  DialogNotice notice;
  notice.Title = GetValue("AUTH/BAN/TITLE");
  notice.Buttons = {
      {GetValue("FEEDBACK_THEME_ASK_A_QUESTION"), [] { FeatureCalls::Get().ShowFeedbackForm(0); }}};
  // The refusal may come before the ban itself is known.
  if (const auto ban = FeatureCalls::Get().BanInfo()) {
    // The description is markup, as its line breaks show, so the moderator's nick is escaped
    // before it goes in. Without ban data the window keeps only its title and the feedback button.
    notice.Description =
        BanEnd(ban->expiration_date()) + StringExt::Replacer(GetValue("AUTH/BAN/DESCRIPTION"),
                                                             {{"nick", EscapeMarkup(ban->moderator_nick())}});
    // The price appears twice, as text in the description and on the button, which is added after
    // the feedback button.
    if (ban->has_payoff_price()) {
      const std::string price = FeatureCalls::Get().ResourcesAsText(ban->payoff_price());
      notice.Description +=
          "<br><br>" + StringExt::Replacer(GetValue("AUTH/BAN/PAYOFF_DESCRIPTION"), {{"price", price}});
      notice.Buttons.push_back({GetValue("AUTH/BAN/PAYOFF_BUTTON"), [] { FeatureCalls::Get().PayOffBan(); },
                                FeatureCalls::Get().PriceForPlayer(ban->payoff_price())});
    }
  }
  PlayerNotices::Get().ShowDialog(notice);
}

bool ExpectedCombatBillingErrors::Handle(int32_t errorCode) const {
  // The fight ends only if the table knew the code. Otherwise the callback stays unused and false
  // leaves the code to another handler.
  const bool isHandled = ExpectedBillingErrors::Handle(errorCode);
  if (isHandled) {
    _endCombat();
  }
  return isHandled;
}

ExpectedEndlessOptionsBillingErrors::ExpectedEndlessOptionsBillingErrors()
    : TabledErrors(ENDLESS_OPTIONS, Otherwise::IS_LOGGED) {}

ExpectedPayoffBanErrors::ExpectedPayoffBanErrors() : TabledErrors(PAYOFF_BAN) {}

bool ExpectedGetPaymentDataErrors::Handle(int32_t errorCode) const {
  // Only negative codes are refusals here. Each of them returns true, with or without a window, so
  // none is passed on.
  if (errorCode >= 0) {
    return false;
  }
  if (errorCode == ProtoGetPaymentDataAns::PURCHASES_COUNT_EXCEEDED) {
    PlayerNotices::Get().ShowDialog(DialogNotice::Simple(
        GetValue("BILLING/OUT_OF_STOCK_WINDOW_TITLE"), GetValue("BILLING/OUT_OF_STOCK_WINDOW_DESCRIPTION")));
  } else {
    LogUnhandledError();
  }
  return true;
}

GoogleExpectedGetPaymentDataErrors::GoogleExpectedGetPaymentDataErrors(
    Ref<BillingScope> scope, Shared<const ProtoGetPaymentDataAns> answer, Ref<bank::BankOptionData> option)
    : _scope(std::move(scope)), _answer(std::move(answer)), _option(std::move(option)) {}

// Gets no code as an argument and reads it from the stored answer, so that answer must be the one
// whose code is being handled. The error goes both to the log and to the subscribers of the event.
void GoogleExpectedGetPaymentDataErrors::LogUnhandledError() const {
  Debug::LogError("GoogleExpectedGetPaymentDataErrors: ErrorCode: {}", _answer->error_code());
  _scope->BuyOptionErrorEvent.Publish([&](auto& args) {
    args.ProviderId = BillingProviderId::Uiap;
    args.BankOptionData = _option;
    args.ErrorCode = _answer->error_code();
    args.ErrorMessage = "zenthra_get_payment_data_error";
    args.DevPayload = _answer->json_payload();
  });
}

ExpectedClanBillingErrors::ExpectedClanBillingErrors() : TabledErrors(CLAN_BILLING) {}

// Unlike the player's check it doesn't stop at the first shortage but collects them all. With a
// price of 500 money_game and a balance of 350, deficient gets 150. Resources that suffice stay
// unset in it.
bool ExpectedClanBillingErrors::Check(const ResourceSet& balance, const ResourceSet& price) {
  ResourceSet deficient;
  bool isEnough = true;
  for (const Resource& resource : RESOURCES) {
    const double lacking = (price.*resource.amount)() - (balance.*resource.amount)();
    if (lacking > 0) {
      (deficient.*resource.setAmount)(lacking);
      isEnough = false;
    }
  }
  if (!isEnough) {
    ShowNotEnoughResourcesWindow(deficient);
  }
  return isEnough;
}

void ExpectedClanBillingErrors::ShowNotEnoughResourcesWindow(const ResourceSet& deficient) {
  DialogNotice notice;
  notice.Title = GetValue(CLAN_NOT_ENOUGH);
  notice.Description = StringExt::Replacer(GetValue("CLANS/OFFICE/NOT_ENOUGH_RESOURCES_DESCRIPTION"),
                                           {{"resources", FeatureCalls::Get().ResourcesAsText(deficient)}});
  // Captures deficient by copy: the button may be pressed after Check has returned, when the set
  // it passed by reference is gone.
  notice.Buttons = {{GetValue("CLANS/OFFICE/DEPOSIT_BUTTON"),
                     [deficient] { FeatureCalls::Get().ShowClanTreasury(deficient); }}};
  PlayerNotices::Get().ShowDialog(notice);
}
