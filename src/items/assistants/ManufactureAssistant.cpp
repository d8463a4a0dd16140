/*
 * Builds the model and controller of the dismantling helper from the first status, and tells
 * whether anything of the player's is still with him.
 */
#include "items/assistants/ManufactureAssistant.h"

#include "protocol/ModCraft.pb.h"

void ManufactureAssistant::HandleRun(const protocol::AssistantStatus& status) {
  _feature.Build(Make<ManufactureAssistModel>(Dic, status, _user));
  _feature.Controller->Run();
}

// Before the first run there is no model, which counts as holding nothing.
bool ManufactureAssistant::HoldsItems() const {
  const auto& model = _feature.Model;
  return model && (model->CurrentDismantledArtifact() || !model->Info().reward_slots().empty());
}
