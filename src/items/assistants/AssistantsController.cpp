/*
 * Asks the server for the status of the assistants, runs those that the model knows and stops them
 * again at the end.
 */
#include "items/assistants/AssistantsController.h"

#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModServices.pb.h"

void AssistantsController::RequestFirstData() {
  AddRequestToken(ServiceFactory::GetService<ServicesService>()->GetAssistantsStatus())
      ->AddResultHandler({this, &AssistantsController::RunAssistants});
}

void AssistantsController::RunAssistants(
    AnswerToken<protocol::services::ProtoGetAssistantsStatusAns>& token) {
  for (const auto& info : token.Result()->info()) {
    const auto assistant = Model()->TryGetAssistant(info.assistant_id());
    // Ids without an assistant are passed over. A repeated id is too, since a second Run would
    // throw.
    if (assistant && !assistant->IsRun()) {
      assistant->Run(info.status());
    }
  }
  CompleteInit();
}

void AssistantsController::HandleStop() {
  for (const auto& assistant : Model()->Assistants()) {
    // One that the answer didn't name hasn't run, and Stop would throw on it.
    if (assistant->IsRun()) {
      assistant->Stop();
    }
  }
}
