/*
 * Runs the page where a clan is founded. Choose keeps the chosen kind of clan, the requirements,
 * the price and the two highlights in step, and HandleCreate sends the texts together with that
 * choice.
 */
#include "clans/office/ClanCreationView.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "session/user/UserManager.h"

COMPONENT(ClanCreationView);

void ClanCreationViewMediator::SetupView(const Ref<ClanCreationView>& view) {
  using Mediator = ClanCreationViewMediator;
  Listen(view->PlayerCultClan(), &ClanTypeListElement::ClickedEvent, {this, &Mediator::Choose, false});
  Listen(view->FractionCultClan(), &ClanTypeListElement::ClickedEvent, {this, &Mediator::Choose, true});
  Listen(view->CreateButton(), &Button::ClickedEvent, {this, &Mediator::HandleCreate});
  // Fills the requirements and the price before the first press, starting with the player's own
  // cult.
  Choose(false);

  const auto& dicts = Model()->Dict();
  view->TitleInput().SetPattern(DictExt::GetStringParameter(dicts, "clan_title_pattern"));
  view->DescriptionInput().SetPattern(DictExt::GetStringParameter(dicts, "clan_description_pattern"));
  view->TitleInput().Input().SetCharacterLimit(DictExt::GetIntParameter(dicts, "clan_title_max_length"));
  view->DescriptionInput().Input().SetCharacterLimit(
      DictExt::GetIntParameter(dicts, "clan_description_max_length"));

  // Without a cult row the two choices aren't filled in, but can still be pressed.
  if (const auto cult = Model()->User()->CultDic()) {
    view->PlayerCultClan().Init(*cult);
    view->FractionCultClan().Init(*Game::Instance()->Get<ClansManager>(), *cult);
  }
}

void ClanCreationViewMediator::Choose(bool isFraction) {
  _isFraction = isFraction;
  // Requirements and cost both depend on the kind of clan, so each change has to refresh them
  // together.
  View()->Requirements().SetData(Model()->CreationRequirements(isFraction));
  View()->CreateButton().Price().Init(Game::Instance()->Get<UserManager>()->Payer(),
                                      Model()->CreationCost(isFraction));
  View()->PlayerCultClan().SetSelected(!isFraction);
  View()->FractionCultClan().SetSelected(isFraction);
}

void ClanCreationViewMediator::HandleCreate() {
  // The texts are read at the moment of the press and aren't stored anywhere in the mediator.
  Controller()->CreateClan(View()->TitleInput().Input().GetText(),
                           View()->DescriptionInput().Input().GetText(), _isFraction);
}
