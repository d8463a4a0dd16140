/*
 * Guards the order of running and stopping an assistant, and keeps the server's last status along
 * with a countdown made from its estimate.
 */
#include "items/assistants/BaseAssistant.h"

#include <stdexcept>

#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"

using protocol::AssistantStatus;

void BaseAssistant::Run(const AssistantStatus& status) {
  if (_isRun) {
    throw std::logic_error("Already is Run");
  }
  // The flag follows the handler, so an assistant whose HandleRun throws doesn't count as running.
  HandleRun(status);
  _isRun = true;
}

void BaseAssistant::Stop() {
  if (!_isRun) {
    throw std::logic_error("Already Stopped");
  }
  HandleStop();
  _isRun = false;
}

BaseAssistantModel::BaseAssistantModel(BaseAssistant::Row dic, const AssistantStatus& status,
                                       Ref<UserData> user)
    : AbstractModel(std::move(user)), _dic(std::move(dic)), _workBacktime(Make<BackTime>(0.0f)) {
  SetStatus(status);
}
BaseAssistantModel::~BaseAssistantModel() = default;

void BaseAssistantModel::SetStatus(const AssistantStatus& status) {
  // A copy in a new object, so the caller may drop its message. A reference from Status()
  // shouldn't be kept across this call.
  _status = std::make_shared<AssistantStatus>(status);
  // The estimate is in milliseconds and the countdown takes seconds: 90000 becomes 90.
  _workBacktime->SetBacktime(TimeUtils::MsToSec(status.estimate()));
}

bool BaseAssistantModel::IsIdle() const { return _status->state() == AssistantStatus::INACTIVE; }
bool BaseAssistantModel::IsActive() const { return _status->state() == AssistantStatus::ACTIVE; }
bool BaseAssistantModel::IsPause() const {
  // An error counts as a pause as well, so the view offers to continue.
  return _status->state() == AssistantStatus::PAUSE || _status->state() == AssistantStatus::ERROR;
}
bool BaseAssistantModel::IsFinish() const { return _status->state() == AssistantStatus::FINISHED; }
