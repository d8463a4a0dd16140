/*
 * Shows a clan's description, points and member counts, and lets its title, description and
 * fraction type be edited for a price. HandleInit fills the view from the model and remembers in
 * _settings what it put into the inputs. Each edit goes through Validate, which decides whether
 * the change button can be pressed, and the fraction choice also alters the price. HandleChange
 * then sends the texts, the choice and that price to the controller together.
 */
#include "clans/info/ClanOverview.h"

#include "clans/info/ClanInfoTabs.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/PopupController.h"

COMPONENT(ClanConfig);
COMPONENT(ClanInfoBox);
COMPONENT(ClanOverview);

namespace {

// Static initialization registers the tab; the constant is only a means to run that call.
const bool IS_KNOWN = ClanInfoTabs::Add<ClanOverviewMediator, ClanOverview>(ClansManager::Tab::INFO);

}  // namespace

void ClanConfig::Init(const ClanOfficeData& clan, const UserData& user) {
  _title->SetText(EscapeMarkup(clan.ClanData->ClanInfo()->title()));
  _description->SetText(EscapeMarkup(clan.ClanIsleInformation->clan_description()));
  // The element needs a cult to be set up with, so this step is skipped for a user who has none.
  if (const auto cult = user.CultDic()) {
    _fractionClan->Init(*Game::Instance()->Get<ClansManager>(), *cult);
  }
  // Offered only in the user's own clan, and only while that is not yet a fraction clan.
  _fractionClan->GetObject().SetActive(user.ClanId() == clan.ClanData->ClanId() &&
                                       !clan.ClanData->IsFraction());
}

void ClanInfoBox::Init(const ClanOfficeData& clan, const Dicts& dicts) {
  // The rating widgets are set up from the dictionaries before UpdateRatings puts the clan's
  // values into them.
  _ratings->Init(dicts);
  _title->SetTitle(clan.ClanData->ClanInfo()->title());
  _cult->SetAssetId(clan.ClanData->GetClanCultIconAssetId());
  _curses->SetClanData(clan.ClanData);
  _ratings->UpdateRatings(dicts, *clan.ClanData->ClanInfo());
  UpdateMembers(clan);
}

void ClanInfoBox::UpdateMembers(const ClanOfficeData& clan) {
  const auto& info = *clan.ClanData->ClanInfo();
  const int64_t members = ClanInfoExt::GetTotalMembersNum(info);
  _totalMembers->SetValue(members);
  _generals->SetValue(ClanInfoExt::GetGeneralMembersNum(info));
  _legends->SetValue(ClanInfoExt::GetLegendMembersNum(info));
  // Subtracted as signed 64-bit numbers, so a clan over its capacity gives a negative count
  // instead of wrapping: 30 places and 32 members give -2.
  _freeVacancies->SetValue(int64_t{clan.ClanIsleInformation->capacity()} - members);
}

void ClanOverview::Init(const ClanOfficeData& clan, const UserData& user, const Dicts& dicts) {
  _infoBox->Init(clan, dicts);
  _config->Init(clan, user);
}

void ClanOverviewMediator::SetupView(const Ref<ClanOverview>& view) {
  using Mediator = ClanOverviewMediator;
  Listen(Events(), &ClanInfoEvents::InitEvent, {this, &Mediator::HandleInit});
  Listen(Events(), &ClanInfoEvents::ClanTreasuryRequestedEvent, {this, &Mediator::ShowPrice});
  const auto& config = view->Config();
  const auto& dicts = Model()->Dict();
  config.TitleInput().SetPattern(DictExt::GetStringParameter(dicts, "clan_title_pattern"));
  config.DescriptionInput().SetPattern(DictExt::GetStringParameter(dicts, "clan_description_pattern"));
  config.TitleInput().Input().SetCharacterLimit(DictExt::GetIntParameter(dicts, "clan_title_max_length"));
  config.DescriptionInput().Input().SetCharacterLimit(
      DictExt::GetIntParameter(dicts, "clan_description_max_length"));
  Listen(config.ChangeButton(), &Button::ClickedEvent, {this, &Mediator::HandleChange});
  Listen(config.TitleInput().Input(), &TextField::ChangedEvent, {this, &Mediator::Validate});
  Listen(config.DescriptionInput().Input(), &TextField::ChangedEvent, {this, &Mediator::Validate});
  Listen(config.FractionClan(), &ClanTypeListElement::ClickedEvent, {this, &Mediator::HandleFractionClicked});
  Listen(view->ZigguratButton(), &Button::ClickedEvent, {this, &Mediator::GoToZiggurat});
  view->SetCurrentState(Model()->State());
  // A new view has empty inputs. Forgetting the old settings makes HandleInit fill them even if
  // the clan has not changed since.
  _settings.reset();
  // Puts the price and buttons in a defined state even if the clan is not known yet; Validate
  // allows for its absence.
  Reset();
  if (Controller()->IsInit()) {
    HandleInit();
  }
}

void ClanOverviewMediator::HandleInit() {
  const auto& clan = *Model()->ClanOfficeData();
  View()->Init(clan, *Model()->User(), Model()->Dict());
  Settings settings{clan.ClanData->ClanInfo()->title(), clan.ClanIsleInformation->clan_description(),
                    clan.ClanData->IsFraction()};
  // An empty optional equals no settings, so the first call after SetupView always goes on to fill
  // the inputs.
  if (_settings == settings) {
    // Told anew, as when a member has come or gone: what the head is typing stays.
    return;
  }
  const auto& config = View()->Config();
  // Set silently, as Reset validates once after both texts are in place; otherwise the check would
  // run between them, against a half-filled form.
  config.TitleInput().Input().SetTextSilently(settings.Title);
  config.DescriptionInput().Input().SetTextSilently(settings.Description);
  _settings = std::move(settings);
  Reset();
}

// Drops the fraction choice in both the mediator and the widget, then recomputes what depends on
// it. The texts are left as they are.
void ClanOverviewMediator::Reset() {
  _fractionSelected = false;
  View()->Config().FractionClan().SetSelected(false);
  ShowPrice();
  Validate();
}

// A second click takes the choice back. Both the button's state and its price depend on it, so
// both are refreshed.
void ClanOverviewMediator::HandleFractionClicked() {
  _fractionSelected = !_fractionSelected;
  View()->Config().FractionClan().SetSelected(_fractionSelected);
  Validate();
  ShowPrice();
}

// Compares with the clan's current data rather than tracking edits, so typing the old text back
// disables the button again. Until the clan is known, nothing counts as changed.
void ClanOverviewMediator::Validate() {
  const auto& config = View()->Config();
  const auto& clan = Model()->ClanOfficeData();
  const bool isChanged =
      clan && (_fractionSelected ||
               config.TitleInput().Input().GetText() != clan->ClanIsleInformation->clan_info().title() ||
               config.DescriptionInput().Input().GetText() != clan->ClanIsleInformation->clan_description());
  config.ChangeButton().SetInteractable(isChanged);
}

// The transformation is paid on top of the ordinary change. If a change costs 100 and the
// transformation 500, the price is 600 with the fraction chosen, even if neither text was touched.
Money ClanOverviewMediator::ChangePrice() const {
  const auto price = [&](const char* name) {
    return Money::FromResourceSet(DictExt::GetResourceSetParameter(Model()->Dict(), name));
  };
  return _fractionSelected ? price("clan_change_price") + price("transform_to_fractional_price")
                           : price("clan_change_price");
}

// Also runs when the treasury arrives, since the price is shown against what the clan's payer
// holds.
void ClanOverviewMediator::ShowPrice() {
  View()->Config().ChangeButton().Price().Init(Model()->ClansModel()->Payer(), ChangePrice());
}

void ClanOverviewMediator::HandleChange() {
  const auto& config = View()->Config();
  // The price is computed by the same method that fed the button, so the controller receives the
  // amount the player saw.
  Controller()->ChangeClan(config.TitleInput().Input().GetText(), config.DescriptionInput().Input().GetText(),
                           _fractionSelected, ChangePrice());
}

// Windows are closed after the journey is started, so that the clan's isle is not left behind
// them.
void ClanOverviewMediator::GoToZiggurat() {
  Game::Instance()->Get<WorldManager>()->GoToClanIsleById(Model()->ClanId());
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
}
