/*
 * Turns two pushes of the SYSTEM service into events: the stop notice is tied to its event in the
 * constructor, while the closing of the connection is decoded by hand from its raw content.
 */
#include "net/services/SystemService.h"

#include "framework/Debug.h"
#include "net/services/ServiceTable.h"
#include "net/SrvAnswer.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSystem.pb.h"

using namespace protocol::system;

SystemService::SystemService() : AbstractService(protocol::consts::SYSTEM) {
  RaiseOn(SERVER_IS_READY_TO_STOP, ServerReadyToStopEvent);
}

void SystemService::ServerEventHandler(const SrvAnswer& push) {
  AbstractService::ServerEventHandler(push);
  if (push.EventId != CONNECTION_CLOSED) {
    return;
  }
  // No message, but a little-endian number.
  constexpr size_t CODE_SIZE = 4;
  // Only the first four bytes are read, so longer content passes, while shorter content is logged
  // and raises no event.
  if (push.Content.size() < CODE_SIZE) {
    Debug::LogError("The reason for closing the connection is cut off: {} bytes", push.Content.size());
    return;
  }
  uint32_t code = 0;
  // Goes from the last byte to the first, so that the first ends up lowest: the bytes 03 01 00 00
  // give 0x0103, which is 259.
  for (size_t i = CODE_SIZE; i-- > 0;) {
    code = code << 8 | static_cast<uint8_t>(push.Content[i]);
  }
  ConnectionClosedEvent(static_cast<DisconnectCode>(code));
}
