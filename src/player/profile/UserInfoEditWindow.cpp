/*
 * Runs the window in which the player tries on a cult and gender or picks a nick, and pays for
 * either. The mediator fills the view from the model and keeps the present choice in _gender and
 * _cult. A click changes one of them and goes through TryOn to the controller, whose
 * UserAprSelectedEvent brings ShowAvatar back here. Purchases are left to the controller.
 * Suggested nicks come back as events too, and several of them open a second window to choose
 * from.
 */
#include "player/profile/UserInfoEditWindow.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/LegendaryUsers.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/TextField.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "player/nick/ExistNickResolverWindow.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(UserInfoEditWindow);

using GameLocalization::GetValue;

void UserInfoEditWindow::OnShow(UserInfoEditWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  Own(Make<UserInfoEditViewMediator>(_view, args.Model, args.Controller->Events(), args.Controller));
}

void UserInfoEditViewMediator::Dispose() {
  // The model belongs to the profile, which may stay open. A look that was tried on but not bought
  // must not remain in it. The model may already be gone, and it is fetched before the base class
  // is disposed.
  if (const auto model = Model()) {
    model->CurrentSelectedApr = nullptr;
  }
  AbstractCozyViewMediator::Dispose();
}

void UserInfoEditViewMediator::SetupView(const Ref<CultGenderNickSettingsView>& view) {
  using Mediator = UserInfoEditViewMediator;
  const auto model = Model();
  const auto user = model->User();
  const auto game = model->Game();
  const Dicts dicts = game->Get<IDictProvider>()->D();

  const auto& payer = game->Get<UserManager>()->Payer();
  view->ChangeCultGenderButton().Price().Init(payer, model->PriceOfChangeGenderAndCult());
  view->ChangeNickButton().Price().Init(payer, model->PriceOfChangeNick());
  view->NickInputField().SetPattern(DictExt::GetStringParameter(dicts, "valid_nick_pattern"));
  view->HideMedalsCheckBox().SetIsOnSilently(user->HideMedals);
  view->HideAprsCheckBox().SetIsOnSilently(user->HideAprs);
  view->SetMayHide(LegendaryUsers::MayHide(*user, dicts));

  ShowWhetherNickIsNew();
  // Both must be set before ShowCults and ShowGenders, which mark the chosen elements by them.
  _gender = user->Gender();
  _cult = user->CultId();
  ShowAvatar();
  ShowCults();
  ShowGenders();

  // Listening starts after the view has been filled, so that the first values set off none of
  // these handlers.
  Listen(Events(), &UserInfoEvents::UserAprSelectedEvent, {this, &Mediator::ShowAvatar});
  Listen(Events(), &UserInfoEvents::UserNickGenerateCompleteEvent, {this, &Mediator::ShowNick});
  Listen(Events(), &UserInfoEvents::UserNickVariantsCompleteEvent, {this, &Mediator::OfferNicks});
  Listen(Events(), &UserInfoEvents::StopRequestEvent, {this, &Mediator::HandleRequestEnded});
  Listen(view->Cults(), &CultSectorList::onClick, {this, &Mediator::HandleCult});
  Listen(view->Cults(), &CultSectorList::onDeselect, {this, &Mediator::KeepCult});
  Listen(view->ChangeCultGenderButton(), &Button::ClickedEvent, {this, &Mediator::AskToChangeCult});
  Listen(view->ChangeNickButton(), &Button::ClickedEvent, {this, &Mediator::HandleChangeNick});
  Listen(view->NickInputField().Input(), &TextField::ChangedEvent, {this, &Mediator::ShowWhetherNickIsNew});
  // The present nick can change while the text stays the same. After buying the nick in the field,
  // the button has to go off, because the two are equal now.
  Listen(user, &UserData::OnUserNickChangedEvent, {this, &Mediator::ShowWhetherNickIsNew});
  Listen(view->GenerateNickButton(), &Button::ClickedEvent, {this, &Mediator::HandleGenerateNick});
  Listen(view->HideMedalsCheckBox(), &Toggle::ChangedEvent,
         {Controller(), &UserInfoController::SetMedalsHidden});
  Listen(view->HideAprsCheckBox(), &Toggle::ChangedEvent, {Controller(), &UserInfoController::SetAprsHidden});
}

// Cult, gender and look

void UserInfoEditViewMediator::ShowAvatar() {
  // A look that is tried on goes before the player's own. With neither, the image gets an empty
  // asset id.
  const auto& selected = Model()->CurrentSelectedApr;
  const auto& apr = selected ? selected : Model()->User()->Apr();
  View()->Avatar().SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
}

void UserInfoEditViewMediator::ShowCults() {
  const auto& cults = Model()->AvaliableCults;
  std::vector<Ref<CultListElementArgs>> elements;
  // Stays -1 if the player's cult isn't among those he may choose.
  int selected = -1;
  for (const auto& cult : cults) {
    if (cult->cult_id() == _cult) {
      // The size before the push is the index of this cult. With the cults 3, 5 and 7 and _cult 5,
      // one element is in the list by then, so 1 is selected.
      selected = static_cast<int>(elements.size());
    }
    elements.push_back(Make<CultListElementArgs>(cult));
  }
  View()->Cults().SetData(CultSelectorListArgs(std::move(elements), selected));
  if (const auto& cult = Model()->User()->CultDic()) {
    View()->ShowCult(*cult);
  }
}

/// The faces of the chosen cult.
void UserInfoEditViewMediator::ShowGenders() {
  std::vector<Ref<GenderListElementArgs>> faces;
  for (const auto& gender : Model()->AvaliableGenders) {
    // A gender without a look in this cult gets no face. If gender 1 has none and gender 2 has
    // one, a single face is shown.
    if (const auto apr = Model()->GetAvaliableApr(gender->gender_id(), _cult)) {
      faces.push_back(Make<GenderListElementArgs>(apr->Data()));
      faces.back()->SetSelected(gender->gender_id() == _gender);
      faces.back()->ListElementClickedEventHandler = {this, &UserInfoEditViewMediator::HandleGender};
    }
  }
  View()->Genders().Init(faces);
}

void UserInfoEditViewMediator::HandleCult(const Ref<CultListElementArgs>& cult) {
  // The cult is stored before TryOn, which reads it. The gender stays as chosen, even if the new
  // cult has no look for it; then no face is marked and there is nothing to buy.
  _cult = cult->CultDic->cult_id();
  View()->ShowCult(*cult->CultDic);
  TryOn();
}

void UserInfoEditViewMediator::KeepCult(const Ref<CultListElementArgs>& cult) {
  // One is always chosen.
  View()->Cults().SelectByIndex(cult->index, true);
}

void UserInfoEditViewMediator::HandleGender(GenderListElement& element) {
  _gender = element.Data()->AprDic->gender();
  TryOn();
}

void UserInfoEditViewMediator::TryOn() {
  // The faces are built anew after each choice, because the cult decides which there are and the
  // gender which is marked. The avatar follows by event, if the look has really changed.
  ShowGenders();
  Controller()->SelectApr(_gender, _cult);
}

void UserInfoEditViewMediator::AskToChangeCult() {
  // The look is found before the question is asked and is bound to the button, so a yes buys
  // exactly the one that was chosen then. Without a look no question appears.
  const auto apr = Model()->GetAvaliableApr(_gender, _cult);
  if (!apr) {
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("ATTENTION");
  args->Description = GetValue("CHANGE_CULT_WARNING");
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                    .ButtonCallback = {Controller(), &UserInfoController::ChangeCult, apr}},
                   {.Label = DialogWindow::NO_LABEL()}};
  DialogWindow::Show(args);
}

// The nick

void UserInfoEditViewMediator::ShowWhetherNickIsNew() {
  const std::string& nick = View()->NickInputField().Input().GetText();
  // The same condition under which the controller's ChangeNick does anything, so the button is off
  // when a click would have no effect.
  View()->ChangeNickButton().SetInteractable(!nick.empty() && nick != Model()->User()->Nick());
}

void UserInfoEditViewMediator::HandleChangeNick() {
  Controller()->ChangeNick(View()->NickInputField().Input().GetText());
}

void UserInfoEditViewMediator::HandleGenerateNick() {
  // Off while the request runs, so that a second click can't send another. HandleRequestEnded or
  // ShowNick turns it on again.
  View()->GenerateNickButton().SetInteractable(false);
  Controller()->GenerateNick();
}

void UserInfoEditViewMediator::HandleRequestEnded() { View()->GenerateNickButton().SetInteractable(true); }

void UserInfoEditViewMediator::ShowNick(const std::string& nick) {
  View()->NickInputField().Input().SetText(nick);
  // Where the server knows no name it won't know one the next time.
  View()->GenerateNickButton().SetInteractable(!nick.empty());
}

void UserInfoEditViewMediator::OfferNicks(const std::string& source,
                                          const std::vector<std::string>& variants) {
  // The window is kept so that TakeNick can take the close handler off it again.
  _offer = ExistNickResolverWindow::Show(source, variants, {this, &UserInfoEditViewMediator::TakeNick});
  _offer->onClose += {this, &UserInfoEditViewMediator::HandleNoneTaken};
}

void UserInfoEditViewMediator::TakeNick(const std::string& nick) {
  // The handler goes before the offer can close. Otherwise closing after a choice would count as
  // taking none, and HandleNoneTaken would empty the field just filled.
  if (const auto offer = std::exchange(_offer, {})) {
    offer->onClose -= {this, &UserInfoEditViewMediator::HandleNoneTaken};
  }
  // The offer is a window of its own, so this view may be gone when an answer comes.
  if (const auto view = View()) {
    view->NickInputField().Input().SetText(nick);
  }
}

void UserInfoEditViewMediator::HandleNoneTaken() {
  _offer = nullptr;
  if (const auto view = View()) {
    // A silent change doesn't reach the listener on the field, so the state of the button is
    // refreshed by hand in the next line.
    view->NickInputField().Input().SetTextSilently("");
    ShowWhetherNickIsNew();
    view->NickInputField().Input().Focus();
  }
}
