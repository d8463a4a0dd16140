/*
 * Declares the requests and the one push of the announcements module.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol::announcements {
class ProtoGetListCmd_Ans;
class ProtoReadCmd_Ans;
}  // namespace protocol::announcements

/// What the game's makers tell all players.
class AnnouncementsService final : public AbstractService {
 public:
  AnnouncementsService();

  Ref<AnswerToken<protocol::announcements::ProtoGetListCmd_Ans>> GetList();
  Ref<AnswerToken<protocol::announcements::ProtoReadCmd_Ans>> Read(uint64_t id);

  // Carries the same message type as the answer to `GetList`, so one handler can take in both.
  Event<Shared<protocol::announcements::ProtoGetListCmd_Ans>> ThereIsNewAnnouncementsEvent;
};
