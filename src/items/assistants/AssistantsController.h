#pragma once

#include "framework/AbstractController.h"
#include "items/assistants/AssistantsListModel.h"

namespace protocol::services {
class ProtoGetAssistantsStatusAns;
}

class AssistantsEvents final : public AbstractMVCEvents {};

/// Sets the assistants to work once the server has told how far each of them is.
class AssistantsController final : public AbstractController<AssistantsListModel, AssistantsEvents> {
 public:
  using AbstractController::AbstractController;

 private:
  void RequestFirstData() override;
  void HandleStop() override;
  void RunAssistants(AnswerToken<protocol::services::ProtoGetAssistantsStatusAns>& token);
};
