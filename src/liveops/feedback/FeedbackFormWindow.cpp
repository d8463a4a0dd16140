#include "liveops/feedback/FeedbackFormWindow.h"

#include <algorithm>

#include "app/managers/ConfigurationManager.h"
#include "data/player/UserData.h"
#include "engine/Engine.h"
#include "engine/Task.h"
#include "engine/text/Uri.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "player/menu/MenuSections.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using Mediator = FeedbackFormViewMediator;

COMPONENT(FeedbackFormField);
COMPONENT(FeedbackFormView);
COMPONENT(FeedbackFormWindow);

namespace {

std::string TitleOf(Themes theme) {
  switch (theme) {
    case FEEDBACK_THEME_MISK:
      return GetValue("FEEDBACK_THEME_MISK");
    case FEEDBACK_THEME_BUG:
      return GetValue("FEEDBACK_THEME_BUG");
    case FEEDBACK_THEME_ASK_A_QUESTION:
      return GetValue("FEEDBACK_THEME_ASK_A_QUESTION");
    case FEEDBACK_THEME_PROBLEMS_WHIT_PAYMENTS:
      return GetValue("FEEDBACK_THEME_PROBLEMS_WHIT_PAYMENTS");
    case FEEDBACK_THEME_SERVICES:
      return GetValue("FEEDBACK_THEME_SERVICES");
    case FEEDBACK_THEME_APPEAL:
      return GetValue("FEEDBACK_THEME_APPEAL");
    default:
      return {};
  }
}

void ShowAlert(const std::string& text) {
  const auto args = Make<AlertArgs>();
  args->Description = text;
  Alert::Show(args);
}

Ref<UserData> Player() {
  const auto users = ::Game::Find<UserManager>();
  return users ? users->User() : Ref<UserData>();
}

/// Out of the game, or from where somebody isn't let into it.
void ShowForm(int32_t theme) {
  // Only a letter without a given theme bears the player's name.
  FeedbackFormWindow::Open(FeedbackFormSource::Default(*::Game::Instance()),
                           theme == UNKNOWN_THEME ? Player() : Ref<UserData>(), static_cast<Themes>(theme));
}

/// The loading screen comes before the application.
bool IsKnownWhomToWriteTo() {
  const auto configuration =
      IApp::IsThere() ? IApp::Instance().Get<ConfigurationManager>() : Ref<ConfigurationManager>();
  return configuration && configuration->IsRead();
}

Task<> ShowLoginFormSoon(int32_t theme) {
  co_await Until(IsKnownWhomToWriteTo);
  const auto& application = IApp::Instance();
  if (!application.PopupController().HasOpenWindow<FeedbackFormWindow>()) {
    FeedbackFormWindow::Open(theme == FEEDBACK_THEME_APPEAL ? FeedbackFormSource::Appeal(application)
                                                            : FeedbackFormSource::LoadScreen(application));
  }
}
void ShowLoginForm(int32_t theme) { Routine::Start(ShowLoginFormSoon(theme)); }

const bool ARE_DONE[] = {
    bool(FeatureCalls::Get().ShowFeedbackForm = ShowForm),
    bool(FeatureCalls::Get().ShowLoginFeedbackForm = ShowLoginForm),
};

}  // namespace

// The form

void Mediator::SetupView(const Ref<FeedbackFormView>& view) {
  const auto& source = Model()->Source();
  view->MessagePrompt().SetText(
      StringExt::Replacer(GetValue("FEEDBACK_FORM/MSG_PROMPT"),
                          {{"chars_count", std::to_string(FeedbackFormModel::MessageMinCharsCount)}}));
  for (const auto& field : view->GetObject().AllBelow<FeedbackFormField>(true)) {
    field->GetObject().SetActive(source.IsRequired(field->Field()));
  }
  view->EmailField().SetText(FeedbackFormModel::UserEmail());
  std::vector<std::string> titles;
  std::ranges::transform(source.Themes, std::back_inserter(titles), TitleOf);
  view->ThemeDropdown().SetOptions(titles);
  view->ThemeDropdown().SetValueSilently(
      static_cast<int>(std::ranges::find(source.Themes, Model()->CurrentTheme) - source.Themes.begin()));

  Listen(view->ThemeDropdown(), &DropDown::ChangedEvent, {this, &Mediator::HandleThemeChanged});
  Listen(view->SubmitButton(), &Button::ClickedEvent, {this, &Mediator::HandleSubmit});
  const auto events = Events();
  Listen(events, &FeedbackFormEvents::StartRequestEvent, {this, &Mediator::ShowProgress});
  Listen(events, &FeedbackFormEvents::StopRequestEvent, {this, &Mediator::CloseProgress});
  Listen(events, &FeedbackFormEvents::FormErrorEvent, ShowAlert);
  Listen(events, &FeedbackFormEvents::SubmitCompleteEvent, ShowAlert);
  Listen(events, &FeedbackFormEvents::SubmitCompleteSuccessEvent, {this, &Mediator::ClearMessage});
}

void Mediator::ResetView(const Ref<FeedbackFormView>&) { CloseProgress(); }

void Mediator::HandleThemeChanged(int index) {
  Model()->CurrentTheme = Model()->Source().Themes.at(static_cast<size_t>(index));
}

void Mediator::HandleSubmit() {
  Controller()->TrySubmit(View()->UserNameField().GetText(), View()->EmailField().GetText(),
                          View()->MessageField().GetText());
}

void Mediator::ShowProgress() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = TitleOf(Model()->CurrentTheme);
  args->Description = GetValue("FORM/SUBMIT_PROCESS");
  args->ShowCloseButton = false;
  _progress = DialogWindow::Show(args);
}

void Mediator::CloseProgress() {
  if (const auto progress = std::exchange(_progress, {})) {
    progress->Close(WindowCloseReason::unknown);
  }
}

void Mediator::ClearMessage() { View()->MessageField().SetText(""); }

void Mediator::AskToClose(Callback<void()> close) {
  if (View()->MessageField().GetText().empty()) {
    close();
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("ATTENTION");
  args->Description = GetValue("FEEDBACK_FORM/CONFIRM_CLOSE_FORM_DESCRIPTION");
  args->Buttons = {{.Label = GetValue("CLOSE"), .ButtonCallback = [close](BaseWindow<>&) { close(); }}};
  DialogWindow::Show(args);
}

// In its own window

FeedbackFormWindowArgs::FeedbackFormWindowArgs(Ref<FeedbackFormSource> source, Ref<UserData> user,
                                               Themes theme)
    : Source(std::move(source)), User(std::move(user)), Theme(theme) {}
FeedbackFormWindowArgs::~FeedbackFormWindowArgs() = default;

void FeedbackFormWindow::Open(const Ref<FeedbackFormSource>& source, Ref<UserData> user, Themes theme) {
  if (!Uri::Parse(source->Endpoint)) {
    Debug::LogError("Nobody can be written to: the address is \"{0}\"", source->Endpoint);
    ShowAlert(GetValue("FEEDBACK_FORM/NO_ADDRESS"));
    return;
  }
  IApp::Instance().PopupController().Show<FeedbackFormWindow>(
      Make<FeedbackFormWindowArgs>(source, std::move(user), theme));
}

void FeedbackFormWindow::OnShow(FeedbackFormWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto model = Make<FeedbackFormModel>(args.Source, args.User, args.Theme);
  const auto events = Make<FeedbackFormEvents>();
  const auto controller = Own(Make<FeedbackFormController>(model, events));
  _mediator = Own(Make<Mediator>(_view, model, events, controller));
  controller->Run();
}

void FeedbackFormWindow::HandleCloseButton() { _mediator->AskToClose({this, &FeedbackFormWindow::CloseAll}); }
void FeedbackFormWindow::HandleBackButton() { _mediator->AskToClose({this, &FeedbackFormWindow::CloseThis}); }

// In the menu

namespace {

/// What the player has begun to write, while he looks at something else.
struct FeedbackDraft final : Object {
  uint64_t userId = 0;
  std::string userName;
  std::string email;
  std::string message;
};

class FeedbackSection final : public Object {
 public:
  explicit FeedbackSection(const Ref<FeedbackFormView>& view) : _view(view), _user(Player()) {
    const auto model =
        Make<FeedbackFormModel>(FeedbackFormSource::Default(*::Game::Instance()), _user, UNKNOWN_THEME);
    const auto events = Make<FeedbackFormEvents>();
    _controller = Make<FeedbackFormController>(model, events);
    _mediator = Make<Mediator>(view, model, events, _controller);
    _controller->Run();
    if (const auto& draft = Draft(); draft.userId == _user->UserId()) {
      view->UserNameField().SetText(draft.userName);
      view->EmailField().SetText(draft.email);
      view->MessageField().SetText(draft.message);
    }
  }
  void Dispose() override {
    auto& draft = Draft();
    draft.userId = _user->UserId();
    draft.userName = _view->UserNameField().GetText();
    draft.email = _view->EmailField().GetText();
    draft.message = _view->MessageField().GetText();
    _mediator->Dispose();
    _controller->End();
  }

 private:
  static FeedbackDraft& Draft() { return Engine::Get().Single<FeedbackDraft>(); }

  const Ref<FeedbackFormView> _view;
  const Ref<UserData> _user;
  Ref<FeedbackFormController> _controller;
  Ref<Mediator> _mediator;
};

const bool IS_IN_THE_MENU = MenuSections::Add(
    SelectedTab::feedback, "Prefabs/UI/Menu/Feedback",
    [](SceneObject& section) { return Make<FeedbackSection>(section.GetBelow<FeedbackFormView>()); });

}  // namespace
