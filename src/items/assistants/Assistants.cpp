/*
 * Sets up the assistants for the current user and lets other code reach the controller of the one
 * who takes things apart. Start maps each kind to a factory, builds the feature and runs its
 * controller.
 */
#include "items/assistants/Assistants.h"

#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "items/assistants/ManufactureAssistant.h"
#include "protocol/DicProfile.pb.h"
#include "session/user/UserManager.h"

using protocol::dic::AssistantsDic;

namespace {

const bool IS_KNOWN = GameManagers::Add<Assistants>("AssistantsManager");

}  // namespace

void Assistants::Start() {
  const auto user = Game()->Get<UserManager>()->User();
  // Without a user nothing is built and Model() stays none, but the manager still has to report
  // that it is ready.
  if (!user) {
    ReportReady();
    return;
  }
  const AssistantsListModel::Kinds kinds = {
      {AssistantsDic::MANUFACTURE, [user] { return Make<ManufactureAssistant>(user); }}};
  _feature.Build(Make<AssistantsListModel>(kinds, Game()->Get<IDictProvider>()->D(), user));
  // Subscribed before Run, so that an InitEvent raised during it isn't missed.
  ReadyAt(_feature.Events, &AssistantsEvents::InitEvent);
  _feature.Controller->Run();
}

Ref<ManufactureAssistController> Assistants::Manufacture() {
  // Manager, model and assistant can each be missing. The result is also none for an assistant
  // that hasn't run yet.
  const auto assistants = ::Game::Find<Assistants>();
  const auto assistant = assistants && assistants->Model()
                             ? assistants->Model()->TryGetAssistant(AssistantsDic::MANUFACTURE)
                             : Ref<BaseAssistant>();
  return assistant ? As<ManufactureAssistant>(assistant)->Controller() : Ref<ManufactureAssistController>();
}
