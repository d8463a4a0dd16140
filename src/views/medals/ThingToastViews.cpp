// Toasts with an item or a medal in them.

#include "data/items/ArtifactData.h"
#include "engine/scene/Templates.h"
#include "framework/app/IApp.h"
#include "session/ThingToasts.h"
#include "ui/toasts/ToastController.h"
#include "views/items/ArtifactView.h"
#include "views/medals/MedalView.h"

namespace {

/// `name`: of the thing's template.
template <class View, class Thing>
void Show(const char* name, ToastTheme theme, const std::string& text, const Thing& thing) {
  // Each call makes its own copy of the template, so two toasts at once don't share a card. Size,
  // mode and data are all set before the toast gets the finished object.
  const auto view = CopyOf(Templates::Get().Find<View>(name), nullptr);
  view->GetRect().SetSize({64, 64});
  view->SetMode(InteractiveBehavior::NonInteractable);
  view->SetData(thing);
  IApp::Instance().ToastController().Show(ToastData::Create(theme, text, &view->GetObject()));
}

// The array exists for its side effect: working out its initialisers stores both handlers in
// ThingToasts during static initialisation. Callers can then ask for such a toast without knowing
// the view classes.
const bool ARE_DONE[] = {
    bool(ThingToasts::Get().ShowItem =
             [](ToastTheme theme, const std::string& text, const Ref<ArtifactData>& artifact) {
               Show<ArtifactView>("ItemView", theme, text, artifact);
             }),
    bool(ThingToasts::Get().ShowMedal =
             [](ToastTheme theme, const std::string& text, const Ref<MedalDicWrapper>& medal) {
               Show<MedalView>("MedalCard", theme, text, medal);
             }),
};

}  // namespace
