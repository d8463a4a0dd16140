/*
 * Runs the window of one account and picks the view that suits it. OnShow marks the account as
 * browsed in the shared model, starts listening for changes and shows the view; OnClose takes the
 * mark away. On a change, ShowView refreshes the present view or builds another if the assistant
 * has come or gone.
 */
#include "player/accounts/AccountWindow.h"

#include "framework/app/Game.h"
#include "items/assistants/Assistants.h"
#include "player/accounts/AccountsController.h"

COMPONENT(AccountWindow);

AccountWindowArgs::AccountWindowArgs(Ref<AccountsController> controller, Ref<AccountDataDecorator> account)
    : Controller(std::move(controller)), Account(std::move(account)) {}
AccountWindowArgs::~AccountWindowArgs() = default;

void AccountWindow::OnShow(AccountWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  args.Controller->Model()->CurrentBrowsedAccount = args.Account;
  Listen(args.Controller->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &AccountWindow::HandleAccountChanged});
  ShowView();
}

void AccountWindow::OnClose() {
  ClosableBaseWindow::OnClose();
  // The model may already be gone when the window closes, and then there is no mark to clear.
  if (const auto model = WindowArgs()->Controller->Model()) {
    model->CurrentBrowsedAccount = nullptr;
  }
}

void AccountWindow::HandleAccountChanged(const Ref<AccountDataDecorator>& account) {
  // None once it has closed.
  if (const auto args = WindowArgs(); args && args->Account->Includes(*account)) {
    ShowView();
  }
}

bool AccountWindow::HasAssistant() const {
  const auto game = Game::Instance();
  const auto assistants = game->Get<Assistants>();
  const auto& account = *WindowArgs()->Account;
  const auto assistant = assistants && assistants->Model()
                             ? assistants->Model()->TryGetAssistantByAccount(account.Id())
                             : Ref<BaseAssistant>();
  // An expired account still counts while its running assistant holds items, so the player keeps
  // the view with the assistant until they are gone.
  return assistant && assistant->IsRun() && (!account.IsExpired() || assistant->HoldsItems());
}

void AccountWindow::ShowView() {
  const bool hasAssistant = HasAssistant();
  // The first call has no view yet and always builds one. Later, a change from no assistant to a
  // running one rebuilds it, while a mere extension only refreshes it.
  if (_view && hasAssistant == _showsAssistant) {
    _view->ShowActivation();
    return;
  }
  _showsAssistant = hasAssistant;
  _viewContainer->DestroyChildren();
  SceneObject* const container = _viewContainer.Get();
  // Nested accounts take precedence: such an account gets the clan view with or without an
  // assistant.
  if (!WindowArgs()->Account->Nested().empty()) {
    _view = _clanViewTemplate.Make(container);
  } else {
    _view = (hasAssistant ? _manufactureViewTemplate : _defaultViewTemplate).Make(container);
  }
  _view->Init(WindowArgs()->Controller, WindowArgs()->Account);
}
