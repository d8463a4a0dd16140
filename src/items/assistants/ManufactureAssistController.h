#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "items/assistants/ManufactureAssistModel.h"

namespace protocol::main {
enum DropTypes : int;
}

/// Hands things to the helper and takes them back, which shows at once; the server follows.
class ManufactureAssistController final
    : public AbstractController<ManufactureAssistModel, ManufactureAssistantEvents> {
 public:
  using AbstractController::AbstractController;

  /// Out of the inventory. False if it stays there, of which the player is told.
  bool TryPut(const Ref<ArtifactData>& artifact);
  /// Back into the inventory, once there is room.
  void Take() { Routine::Start(MakeRoomAndTake()); }
  /// So many of the pile; 0 is all.
  void Dismantle(uint32_t stackSize) { Routine::Start(SendDismantle(stackSize)); }

  // What has come of it. These make room, or ask first.

  void TakeAll();
  void SellAll();

 private:
  using InfoMessage = ManufactureAssistModel::InfoMessage;

  void HandleRun() override;
  void RequestFirstData() override { RequestInfo(); }

  void RequestInfo();
  void HandleInfo(AnswerToken<InfoMessage>& token);
  void HandleProgress(const Shared<InfoMessage>& news) { HandleNews(*news); }
  void HandleNews(const InfoMessage& news);
  // Some of what he has made has been taken or sold.
  void HandleDropChanged(protocol::main::DropTypes dropType);
  void HandleArtifactRemoved(protocol::main::DropTypes dropType, const Ref<ArtifactData>&) {
    HandleDropChanged(dropType);
  }
  /// Without a status that stays as it is.
  void Change(const InfoMessage& info);

  /// Takes over the answer's status. False if the line was lost.
  template <class Answer>
  Task<bool> Send(Ref<AnswerToken<Answer>> request);
  Task<> MakeRoomAndTake();
  Task<> SendDismantle(uint32_t stackSize);

  /// Requests that change something and aren't answered yet.
  int _changesUnderWay = 0;
  /// Something was told meanwhile, of which nobody knows whether it is older than them.
  bool _isInDoubt = false;
};
