/*
 * Ties the guide view to the running game's guide: the model's current step goes to the view, and
 * a step that was done goes to the controller.
 */
#include "player/guide/GuideViewMediator.h"

#include "framework/app/Game.h"
#include "player/guide/Guide.h"
#include "player/guide/GuideView.h"

namespace guide {

Ref<GuideViewMediator> GuideViewMediator::TryMake(GuideView& view) {
  const auto guide = Guide::OfGame();
  return guide ? Make<GuideViewMediator>(Ref<GuideView>(&view), guide->Model(), guide->Events(),
                                         guide->Controller())
               : nullptr;
}

void GuideViewMediator::SetupView(const Ref<GuideView>& view) {
  Listen(Events(), &GuideEvents::CurrentStepChangedEvent, {this, &GuideViewMediator::ShowStep});
  Listen(Events(), &GuideEvents::DevEditorToolEnabledChangedEvent, {this, &GuideViewMediator::ShowEditor});
  Listen(view, &GuideView::ResolveCompleteEvent, {this, &GuideViewMediator::HandleResolved});
  // Events raised before the listeners were in place are missed, so the present step is fetched
  // once by hand. The controller is told last, when the view can follow whatever it starts.
  ShowStep();
  Controller()->NotifyAboutViewReady();
}

void GuideViewMediator::ShowStep() {
  const GuideModel::Hint hint = Model()->Current;
  hint ? View()->Run(hint) : View()->Stop();
  // The editor must change along with the step; without one it gets a null config.
  ShowEditor();
}

void GuideViewMediator::ShowEditor() {
  DevGuideStepEditorToolView& editor = View()->EditStepTool();
  editor.GetObject().SetActive(Controller()->DevEditorToolEnabled());
  editor.SetGuideConfig(Model()->Current.Config);
}

}  // namespace guide
