/*
 * Shows a toast with a small picture of a look, copied from a template for each call.
 */
#include "framework/app/IApp.h"
#include "session/ThingToasts.h"
#include "ui/toasts/ToastController.h"
#include "views/looks/AprView.h"

namespace {

void ShowLook(ToastTheme theme, const std::string& text, const Ref<aprs::AprData>& data) {
  const auto view = CopyOf(Templates::Get().Find<AprViewSmall>("LookViewSmall"), nullptr);
  view->SetData(data->CurrentApr());
  IApp::Instance().ToastController().Show(ToastData::Create(theme, text, &view->GetObject()));
}

// Assigning the hook in an initialiser installs it without anyone calling this code.
const bool IS_DONE(ThingToasts::Get().ShowLook = ShowLook);

}  // namespace
