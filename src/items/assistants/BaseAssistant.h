#pragma once

#include "data/tables/Row.h"
#include "framework/AbstractModel.h"

class BackTime;
namespace protocol {
class AssistantStatus;
}
namespace protocol::dic {
class AssistantsDic;
}

/// Works for the player while he has the account that belongs to it. The server knows how far the work is.
class BaseAssistant : public Object {
 public:
  using Row = ::Row<protocol::dic::AssistantsDic>;

  bool IsRun() const { return _isRun; }
  /// These two throw if it is so already.
  void Run(const protocol::AssistantStatus& status);
  void Stop();

  /// Something of the player's is with it. That can be had back without the account, too.
  virtual bool HoldsItems() const = 0;

  Row Dic;

 protected:
  virtual void HandleRun(const protocol::AssistantStatus& status) = 0;
  virtual void HandleStop() = 0;

 private:
  bool _isRun = false;
};

class BaseAssistantModel : public AbstractModel {
 public:
  BaseAssistantModel(BaseAssistant::Row dic, const protocol::AssistantStatus& status, Ref<UserData> user);
  ~BaseAssistantModel() override;

  const BaseAssistant::Row& Dic() const { return _dic; }
  const protocol::AssistantStatus& Status() const { return *_status; }
  /// As the server has just told it.
  void SetStatus(const protocol::AssistantStatus& status);
  /// Until the work is done; while none is under way, as long as it would take. Always the same object.
  const Ref<BackTime>& WorkBacktime() const { return _workBacktime; }

  bool IsIdle() const;
  bool IsActive() const;
  /// It can't go on without the player.
  bool IsPause() const;
  bool IsFinish() const;

 private:
  const BaseAssistant::Row _dic;
  std::shared_ptr<const protocol::AssistantStatus> _status;
  const Ref<BackTime> _workBacktime;
};
