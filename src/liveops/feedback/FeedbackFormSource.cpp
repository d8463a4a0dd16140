#include "liveops/feedback/FeedbackFormSource.h"

#include "app/managers/ConfigurationManager.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"

Ref<FeedbackFormSource> FeedbackFormSource::Default(const IGame& game) {
  auto source = Make<FeedbackFormSource>();
  source->Themes = {FEEDBACK_THEME_MISK,           FEEDBACK_THEME_BUG,
                    FEEDBACK_THEME_ASK_A_QUESTION, FEEDBACK_THEME_PROBLEMS_WHIT_PAYMENTS,
                    FEEDBACK_THEME_SERVICES,       FEEDBACK_THEME_APPEAL};
  source->DefaultTheme = FEEDBACK_THEME_MISK;
  source->Endpoint = DictExt::GetStringParameter(game.Get<IDictProvider>()->D(), "bug_mailer_url");
  return source;
}

Ref<FeedbackFormSource> FeedbackFormSource::Appeal(const IApp& application) {
  auto source = Make<FeedbackFormSource>();
  source->Themes = {FEEDBACK_THEME_BUG, FEEDBACK_THEME_APPEAL};
  source->DefaultTheme = FEEDBACK_THEME_APPEAL;
  source->Endpoint = application.Get<ConfigurationManager>()->Provider().LaunchAppVars().feedback_form_uri;
  return source;
}

Ref<FeedbackFormSource> FeedbackFormSource::LoadScreen(const IApp& application) {
  auto source = Appeal(application);
  source->Themes = {FEEDBACK_THEME_BUG};
  source->DefaultTheme = FEEDBACK_THEME_BUG;
  source->RequiredFormFields &= ~static_cast<uint32_t>(FormFields::Theme);
  return source;
}
