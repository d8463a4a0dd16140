/*
 * Connects the registration screen with its model and controller. SetupView hides the view and
 * listens for the controller's events; only InitEvent binds the view's own events and fills it
 * with cults. From then on a chosen cult brings its faces and spells, a chosen face sets the look
 * to register with, and a changed name is checked and decides which buttons are seen. A name that
 * the server refuses comes back as an event and is shown like an empty one, with another text.
 */
#include "player/registration/RegisterMediator.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Random.h"
#include "engine/ui/Text.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "ui/assets/GameAssetView.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/guide/GraphicPointerView.h"

using protocol::auth2::RegisterCmd;

void RegisterMediator::SetupView(const Ref<RegistrationView>& view) {
  const Dicts dicts = Model()->Dict->D();
  if (const auto hand = DictExt::GetTutorialUIPointerDic(dicts, RegisterModel::PointerId)) {
    view->PointerView().SetGraphicPointer(AssetOrNone(TutorialUIPointerDicExt::GetView, *hand));
  }
  // Until there is something to choose from.
  view->GetObject().SetActive(false);
  view->SetNickPattern(Model()->NickPattern());
  AddRewards();
  Listen(view->ForegroundClick(), &ComponentPointerClickHandler::OnClickEvent,
         {this, &RegisterMediator::HandleForegroundClickEvent});
  Listen(Events(), &RegisterEvents::InitEvent, {this, &RegisterMediator::HandleInitEvent});
  Listen(Events(), &RegisterEvents::NickGeneratedEvent, {this, &RegisterMediator::HandleGeneratedEvent});
  Listen(Events(), &RegisterEvents::InvalidNickErrorEvent,
         {this, &RegisterMediator::HandleInvalidNickErrorEvent});
  Listen(Events(), &RegisterEvents::ReadinessChangedEvent, {this, &RegisterMediator::HandleReadiness});
}

void RegisterMediator::AddRewards() {
  const Dicts dicts = Model()->Dict->D();
  // The gift shown is the implicit reward of level 1; without that row nothing is added.
  const auto level = DictExt::GetUserLevelDic(dicts, 1);
  if (!level) {
    return;
  }
  const auto& gift = level->reward_implicit_get();
  for (const auto resource : ResourceSetExt::GetResourcesIds(gift, 0)) {
    const auto look = DictExt::GetResourcesDic(dicts, resource);
    View()->Rewards().Add(look ? ResourcesDicExt::GetIconForResourceBar64AssetId(*look) : "",
                          ResourceSetExt::GetValue(gift, resource));
  }
}

void RegisterMediator::HandleInitEvent() {
  const auto view = View();
  // Bound before the cults are set, because SelectCult below reaches HandleCultChanged through
  // this event, and only that fills the faces and spells.
  Listen(view, &RegistrationView::OnCultChanged, {this, &RegisterMediator::HandleCultChanged});
  Listen(view, &RegistrationView::OnRegisterClicked, {Controller(), &RegisterController::Register});
  Listen(view, &RegistrationView::OnNickChanged, {this, &RegisterMediator::HandleNickChanged});
  Listen(view, &RegistrationView::OnGenerateNick, {Controller(), &RegisterController::GenerateNick});
  // The face is drawn here as an index; SelectGender then replaces the look that PrepareData had
  // put into the model.
  _genderIndex = Random::Below(static_cast<int32_t>(Model()->CurrentGenderAprs().size()));
  view->GetObject().SetActive(true);
  HandleGeneratedEvent();
  view->SetCults(Model()->Cults);
  view->SelectCult(Model()->CurrentCult);
  HandleReadiness();
}

void RegisterMediator::HandleGeneratedEvent() {
  View()->SetCurrentNick(Model()->CurrentNick);
  // The same name again may have been refused meanwhile, and one that never changed was never checked.
  HandleNickChanged(Model()->CurrentNick);
}

void RegisterMediator::HandleReadiness() { View()->SetServerReady(Controller()->IsReady()); }

void RegisterMediator::HandleForegroundClickEvent() { View()->Spells().SelectByIndex(-1); }

void RegisterMediator::HandleCultChanged(const Row<protocol::dic::CultDic>& cult) {
  Model()->CurrentCult = cult->cult_id();
  std::vector<Ref<GenderListElementArgs>> genders;
  for (const auto& apr : Model()->CurrentGenderAprs()) {
    genders.push_back(Make<GenderListElementArgs>(apr));
    genders.back()->ListElementClickedEventHandler = {this, &RegisterMediator::HandleGenderClicked};
  }
  View()->GenderSelector().Init(genders);
  if (!genders.empty()) {
    const int last = static_cast<int>(genders.size()) - 1;
    // Index 2 at a cult with two faces becomes 1, and SelectGender stores it, so going back to a
    // cult with three shows the second face. A stored -1 becomes 0.
    SelectGender(genders[static_cast<size_t>(std::clamp(_genderIndex, 0, last))]);
  }

  std::vector<Row<protocol::dic::SpellDic>> spells;
  const Dicts dicts = Model()->Dict->D();
  for (const auto& spell : dicts->spells()) {
    if (spell.cult_id() == cult->cult_id()) {
      spells.push_back(PartOf(dicts, spell));
    }
  }
  View()->SetSpells(spells);
  View()->ShowCult(*cult);
  View()->CultDescription().SetText(CultDicExt::GetDescription(*cult));
}

void RegisterMediator::HandleGenderClicked(GenderListElement& element) {
  // The old face is given up first, because SelectedIndex returns the first selected one: going
  // from face 0 to face 2, it would still find 0. Pressing the chosen face again leaves it chosen.
  if (_selectedArgs) {
    _selectedArgs->SetSelected(false);
  }
  SelectGender(element.Data());
}

void RegisterMediator::SelectGender(const Ref<GenderListElementArgs>& gender) {
  // Has to come before SelectedIndex, which searches for this mark.
  gender->SetSelected(true);
  _selectedArgs = gender;
  _genderIndex = View()->GenderSelector().SelectedIndex();
  Model()->CurrentApr = gender->AprDic;
  View()->AvatarView().SetAssetId(AprDicExt::Get1024AssetId(*gender->AprDic));
}

void RegisterMediator::HandleNickChanged(const std::string& nick) {
  // The model gets the name first, since IsValidNick checks what is stored there.
  Controller()->SetNick(nick);
  const bool isValid = Model()->IsValidNick();
  const auto view = View();
  view->SetEnableIncorrectNickMessage(!isValid);
  view->SetGenerateNickButtonActive(!isValid);
  view->SetRegisterButtonActive(isValid);
  view->ShowPointerOnRegisterButton();
  view->NickInputSkin().SetCurrentState(isValid ? NickInputFiledStates::Idle : NickInputFiledStates::Error);
  view->SetPointerActive(true);
  // An empty name gets a prompt of its own, which also moves the pointer from the register button
  // set above to the one that generates names. If the pattern admits an empty name, none of this
  // happens.
  if (!isValid && nick.empty()) {
    AskForNick();
  }
}

void RegisterMediator::AskForNick() {
  ShowNickError("REGISTER_V2/EMPTY_NICK_PROMPT");
  View()->ShowPointerOnGenerateButton();
}

void RegisterMediator::ShowNickError(const char* key) {
  const auto view = View();
  // True first makes the following false a change even if the name was refused before; the view
  // answers it with the error look and the warning tint.
  view->SetNickInputStatus(true);
  view->SetNickInputStatus(false);
  view->IncorrectNickMessage().SetText(GameLocalization::GetValue(key));
  view->SetEnableIncorrectNickMessage(true);
  view->SetRegisterButtonActive(false);
  view->SetGenerateNickButtonActive(true);
}

void RegisterMediator::HandleInvalidNickErrorEvent(const std::vector<std::string>&,
                                                   RegisterCmd::Result result) {
  // Only a name that is already taken has its own text; another reason is shown as wrong symbols.
  ShowNickError(result == RegisterCmd::NICK_ALREADY_EXISTS ? "TUTORIAL/NICK_EXISTS_TIP"
                                                           : "TUTORIAL/INVALID_SYMBOLS_TIP");
  View()->ShowPointerOnGenerateButton();
  View()->SetPointerActive(true);
}
