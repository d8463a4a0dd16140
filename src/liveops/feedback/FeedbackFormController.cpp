#include "liveops/feedback/FeedbackFormController.h"

#include <algorithm>

#include "app/managers/AppBuildInfoManager.h"
#include "app/managers/ConfigurationManager.h"
#include "app/signin/PlatformSigninManager.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "engine/text/Pattern.h"
#include "framework/app/IApp.h"
#include "framework/config/CuratorData.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "session/login/Auth.h"
#include "session/tokens/TokenProvider.h"

using GameLocalization::GetValue;

namespace {

/// In seconds: the log may be long, and the line slow.
constexpr double TIMEOUT = 120;

/// Letters beyond 16 bits count as two.
int64_t CountUtf16(std::string_view text) {
  int64_t count = 0;
  for (const char letter : text) {
    const auto byte = static_cast<unsigned char>(letter);
    count += ((byte & 0xc0) != 0x80) + (byte >= 0xf0);
  }
  return count;
}

Ref<SigninRecord> CurrentSignin() {
  return IApp::Instance().Get<PlatformSigninManager>()->CurrentProvider().SigninRecord();
}

}  // namespace

FeedbackFormModel::FeedbackFormModel(Ref<FeedbackFormSource> source, Ref<UserData> user, Themes theme)
    : AbstractModel(std::move(user)),
      CurrentTheme(std::ranges::count(source->Themes, theme) ? theme : source->DefaultTheme),
      _source(std::move(source)) {}

std::string FeedbackFormModel::UserEmail() {
  const auto auth = IApp::Instance().Auth();
  const auto data = auth ? auth->LoggedManager().AuthData() : Ref<AuthData>();
  return data ? data->Email : std::string();
}

std::string FeedbackFormModel::GetUid() const {
  const auto record = CurrentSignin();
  if (!User() || !record) {
    return {};
  }
  const auto& accounts = User()->RefAccounts;
  const auto account = std::ranges::find_if(accounts, [&](const auto& entry) {
    return entry->ref_id() == static_cast<uint32_t>(record->ProviderId);
  });
  return account == accounts.end() ? std::string() : (*account)->ref_nick();
}

FeedbackFormController::FeedbackFormController(Ref<FeedbackFormModel> model, Ref<FeedbackFormEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(Make<FeedbackFormService>(Model()->Source().Endpoint,
                                         Make<FixedTokenSource>(IApp::Instance()
                                                                    .Get<ConfigurationManager>()
                                                                    ->Provider()
                                                                    .LaunchAppVars()
                                                                    .zn_services_auth_token),
                                         TIMEOUT)) {}

bool FeedbackFormController::TrySubmit(const std::string& userName, const std::string& email,
                                       const std::string& message) {
  if (IsBusy()) {
    return false;
  }
  if (const std::string error = FindError(userName, email, message); !error.empty()) {
    Events()->FormErrorEvent(error);
    return false;
  }
  const auto& application = IApp::Instance();
  const auto signin = CurrentSignin();
  const auto curator = application.Get<ConfigurationManager>()->Provider().TryGetCurator();
  const FeedbackFormMessage form{.Theme = Model()->CurrentTheme,
                                 .ClientPlatform = application.Platform(),
                                 .Language = Culture::Provider()->GetCulture().Name(),
                                 .ClientVersion = application.Get<AppBuildInfoManager>()->GetVersion(),
                                 .Provider = signin ? signin->ProviderId : 0,
                                 .Server = curator && curator->Data() ? curator->Data()->Server : "",
                                 .Uid = Model()->GetUid(),
                                 .Email = email,
                                 .UserName = userName,
                                 .Message = message};
  AddBusyRequestToken(_service->SubmitForm(form))
      ->AddHandlers({this, &FeedbackFormController::HandleSubmitted},
                    {this, &FeedbackFormController::HandleFailed});
  return true;
}

std::string FeedbackFormController::FindError(const std::string& userName, const std::string& email,
                                              const std::string& message) const {
  const auto& source = Model()->Source();
  if (source.IsRequired(FormFields::UserName) && userName.empty()) {
    return GetValue("FEEDBACK_FORM/NAME_ERROR");
  }
  if (source.IsRequired(FormFields::Email) && !StringUtils::EMAIL_REGEXP.IsMatch(email)) {
    return GetValue("EMAIL_ERROR");
  }
  constexpr int32_t LEAST = FeedbackFormModel::MessageMinCharsCount;
  if (source.IsRequired(FormFields::Message) && CountUtf16(message) < LEAST) {
    return StringExt::Replacer(GetValue("FEEDBACK_FORM/MSG_ERROR"), {{"chars_count", std::to_string(LEAST)}});
  }
  return {};
}

void FeedbackFormController::HandleSubmitted(FeedbackFormService::Token& token) {
  if (token.Result() < 0) {
    Events()->SubmitCompleteEvent("ErrorCode: " + std::to_string(token.Result()));
    return;
  }
  Events()->SubmitCompleteEvent(GetValue("FEEDBACK_FORM/SUBMIT_SUCCESS"));
  Events()->SubmitCompleteSuccessEvent();
}

void FeedbackFormController::HandleFailed(FeedbackFormService::Token& token) {
  // A form that is closed has nobody to tell.
  if (token.Status() == OpTokenStatus::FAILED) {
    const bool isAnswered = token.Fault().state == HttpState::FINISHED;
    Events()->SubmitCompleteEvent(std::string("Submit Fail Response Is NULL ") +
                                  (isAnswered ? "False" : "True"));
  }
}
