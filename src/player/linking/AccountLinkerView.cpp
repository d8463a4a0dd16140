#include "player/linking/AccountLinkerView.h"

#include "app/managers/ConfigurationManager.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "player/linking/CodeDisplayViewWindow.h"
#include "player/linking/SavedProgress.h"
#include "player/menu/MenuSections.h"
#include "protocol/ModAuth2.pb.h"
#include "session/links/OpenPage.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using Linker = AccountLinkerViewMediator;
using Saver = ProgressSaverViewMediator;

COMPONENT(AccountLinkerView);

namespace {

/// In place of a password, which is never kept.
constexpr const char* PASSWORD = "***********";

void Toast(ToastTheme theme, const char* key) {
  IApp::Instance().ToastController().Show(theme, GetValue(key));
}

}  // namespace

void AccountLinkerView::ShowTabs(const std::vector<Ref<TabBarItemData<States>>>& tabs) {
  _tabs->SetActive(tabs.size() > 1);
  _tabBar->Init(tabs);
  _tabBar->SelectByIndex(0);
}

void AccountLinkerView::SetPlatformNick(const std::string& nick) {
  _platformNickPlate->SetActive(!nick.empty());
  _platformNick->SetText(StringExt::Replacer(GetValue("PROGRESS_SAVER/SIGNED_IN"), {{"nick", nick}}));
}

// Codes and the platform's account

void Linker::SetupView(const Ref<AccountLinkerView>& view) {
  using States = AccountLinkerView::States;
  using Tab = TabBarItemData<States>;
  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &Linker::ShowTab});
  std::vector<Ref<Tab>> tabs;
  if (!Model()->User()->IsSigninConfirmed()) {
    tabs.push_back(Make<Tab>(GetValue("ACCOUNT_LINKER/SAVE_PROGRESS_TAB_TITLE"), States::SIGNIN));
  }
  tabs.push_back(Make<Tab>(GetValue("ACCOUNT_LINKER/SET_CODE_TAB_TITLE"), States::SET_CODE));
  view->ShowTabs(tabs);

  view->CodeGetDescription().SetText(GetValue(IsEmailActivated()
                                                  ? "ACCOUNT_LINKER/GET_CODE_SHORT_DESCRIPTION"
                                                  : "ACCOUNT_LINKER/GET_CODE_ACTIVATE_EMAIL_DESCRIPTION"));
  ShowBusy(false);
  Listen(view->SetCodeBtn(), &Button::ClickedEvent, {this, &Linker::HandleSetCode});
  Listen(view->CodeInputField(), &TextField::SubmittedEvent, {this, &Linker::HandleSetCode});
  Listen(view->CodeGetButton(), &Button::ClickedEvent, {this, &Linker::HandleGetCode});
  Listen(view->SignInVariants().GpgsSigninButton(), &Button::ClickedEvent, {this, &Linker::HandleSignin});
  Listen(view->HowGetCodeTextField(), &ComponentPointerClickHandler::OnClickEvent,
         {this, &Linker::OpenPageHowGetCodeFromWebSite});
  const auto events = Events();
  Listen(events, &AccountLinkerEvents::StartRequestEvent, {this, &Linker::ShowBusy, true});
  Listen(events, &AccountLinkerEvents::StopRequestEvent, {this, &Linker::ShowBusy, false});
  Listen(events, &AccountLinkerEvents::CodeReadyEvent, {this, &Linker::ShowCode});
  Listen(events, &AccountLinkerEvents::SetCodeErrorEvent, {this, &Linker::HandleSetCodeError});
  Listen(events, &AccountLinkerEvents::SetCodeLostEvent, {this, &Linker::HandleSetCodeLost});
}

void Linker::ShowTab() {
  View()->SetCurrentState(View()->TabBar().SelectedValue<AccountLinkerView::States>());
}

void Linker::ShowBusy(bool isBusy) {
  View()->SetCodeBtn().SetInteractable(!isBusy);
  View()->CodeGetButton().SetInteractable(!isBusy && IsEmailActivated());
}

bool Linker::IsEmailActivated() const {
  const auto configuration = Model()->Game()->Application().Get<ConfigurationManager>();
  return configuration->Provider().LaunchAppVars().email_activated;
}

void Linker::ShowCode(const std::string& code) {
  IApp::Instance().PopupController().Show<CodeDisplayViewWindow>(Make<CodeDisplayWindowArgs>(code));
}

void Linker::HandleSetCode() {
  auto& field = View()->CodeInputField();
  const std::string code = field.GetText();
  if (!code.empty() && View()->SetCodeBtn().IsInteractable()) {
    field.SetText("");
    Controller()->RequestSetCode(code);
  }
}

void Linker::HandleSetCodeError() { Toast(ToastTheme::Error, "ACCOUNT_LINKER/SET_CODE_ERROR"); }

void Linker::OpenPageHowGetCodeFromWebSite() { OpenPage("account_code_help_url"); }

void Linker::Dispose() {
  if (Model()) {
    IApp::Instance().PopupController().Close<CodeDisplayViewWindow>(WindowCloseReason::unknown);
  }
  AbstractCozyViewMediator::Dispose();
}

// What is safe, and other sites

void Saver::SetupView(const Ref<AccountLinkerView>& view) {
  auto& variants = view->SignInVariants();
  Listen(variants.SaveEmailPasswordButton(), &Button::ClickedEvent, {this, &Saver::HandleSave});
  Listen(variants, &SignInVariants::OnOAuthEvent, {this, &Saver::HandleOAuth});
  const auto events = Events();
  Listen(events, &ProgressSaverEvents::SetEmailPasswordSuccessEvent, {this, &Saver::HandleEmailSet});
  Listen(events, &ProgressSaverEvents::SetEmailPasswordFailedEvent, {this, &Saver::UpdateSignState});
  Listen(events, &ProgressSaverEvents::ProgressSavedSuccessEvent, {this, &Saver::UpdateSignState});
  UpdateSignState();
}

void Saver::UpdateSignState() {
  using namespace protocol::auth2;
  auto& variants = View()->SignInVariants();
  variants.SetCurrentState(SignInVariants::CurrentOf(Model()->Game()->Application()));
  View()->SetPlatformNick(Model()->PlatformNick());

  const std::string& email = Model()->Email();
  variants.EmailTextField().SetText(email);
  variants.PasswordTextField().SetText(email.empty() ? "" : PASSWORD);
  variants.EmailTextField().SetInteractable(email.empty());
  variants.PasswordTextField().SetInteractable(email.empty());
  variants.SaveEmailPasswordButton().SetInteractable(email.empty());
  variants.SaveEmailPasswordButton().GetObject().SetActive(!Model()->IsEmailActivated());
  variants.StatusMessage().GetObject().SetActive(!email.empty() && !Model()->IsEmailActivated());
  for (const Provider provider : {GOOGLE, HUAWEI}) {
    variants.OAuthButton(provider)->SetInteractable(!Model()->IsLinkedTo(provider));
  }
}

void Saver::HandleSave() {
  auto& variants = View()->SignInVariants();
  const std::string email = variants.EmailTextField().GetText();
  const std::string password = variants.PasswordTextField().GetText();
  Controller()->SetEmailAndPassword(email, password);
  if (Model()->Email() == email) {
    UpdateSignState();
  }
}

void Saver::HandleEmailSet() { Toast(ToastTheme::Info, "PROGRESS_SAVER/EMAIL_SUBMIT_SUCCESS"); }

// In the menu

namespace {

class SaveProgress final : public Object {
 public:
  explicit SaveProgress(const Ref<AccountLinkerView>& view) {
    const auto saver = ::Game::Find<SavedProgress>()->Controller();
    const auto linker = saver->AccountLinker();
    _linker = Make<Linker>(view, linker->Model(), linker->Events(), linker);
    _saver = Make<Saver>(view, saver->Model(), saver->Events(), saver);
  }
  void Dispose() override {
    _linker->Dispose();
    _saver->Dispose();
  }

 private:
  Ref<Linker> _linker;
  Ref<Saver> _saver;
};

const bool IS_IN_THE_MENU = MenuSections::Add(
    SelectedTab::save_progress, "Prefabs/UI/Menu/SaveProgress",
    [](SceneObject& section) { return Make<SaveProgress>(section.GetBelow<AccountLinkerView>()); });

}  // namespace
