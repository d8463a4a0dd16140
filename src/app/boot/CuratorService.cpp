/*
 * Asks the boot service over HTTP for a game server. Boot builds the address, sends the request
 * and returns a token at once; HandleAnswer later completes or fails that token.
 */
#include "app/boot/CuratorService.h"

#include "engine/io/Json.h"
#include "engine/text/CultureInfo.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "protocol/Consts.pb.h"
#include "protocol/Names.h"

void BootAns::Fields(JsonFields& json) {
  json("endpoint", endpoint);
  json("server", server);
  json("client_ip", client_ip);
  json("country", country);
}

Ref<OpToken<BootAns, HttpAnswer>> CuratorService::Boot(protocol::consts::ClientPlatform platform,
                                                       const CultureInfo& culture) {
  ::Uri address = _uri;
  address.path = "/boot";
  // Added to whatever query the configured address has: "a=1" becomes "a=1&platform=...", an empty
  // one starts with "platform=". The invariant culture keeps the lower-case letters the same on
  // every device, where Turkish rules, for one, would change the I.
  address.query += (address.query.empty() ? "platform=" : "&platform=") +
                   CultureInfo::Invariant().ToLower(protocol::ProgramName(platform)) +
                   "&lang=" + CultureInfo::Invariant().ToLower(culture.Name());
  auto request = Make<HttpRequest>(address.ToString());
  request->message.timeout = _timeout;
  Debug::Log("CuratorService.Boot: {0}, Timeout: {1}", request->message.url,
             FormatSpan(static_cast<int64_t>(_timeout * 1000)));
  auto token = Make<BootToken>();
  token->Run();
  // Attached before Send, so that no answer can come unheard. The handler holds the token until it
  // is cleared.
  request->DoneEvent += {this, &CuratorService::HandleAnswer, token};
  request->Send();
  return token;
}

void CuratorService::HandleAnswer(HttpRequest& request, Ref<BootToken> token) {
  // Drops the handler, and the token bound to it, after the one answer; the parameter still holds
  // the token here.
  request.DoneEvent.Clear();
  if (!token->IsPending()) {
    return;
  }
  const HttpAnswer& answer = request.Answer();
  // A successful status isn't enough: a body that can't be read as BootAns fails the token too,
  // logged as "no boot data".
  if (BootAns boot; answer.IsSuccess() && FromJson(answer.body, boot)) {
    token->Complete(std::move(boot));
    return;
  }
  if (answer.state == HttpState::CONNECTION_TIMED_OUT || answer.state == HttpState::TIMED_OUT) {
    Debug::LogWarning("CuratorService.Boot ConnectionTimedOut or TimedOut expired. Try again");
  } else if (answer.state == HttpState::FINISHED) {
    Debug::LogError("CuratorService.Boot Failed StatusCode: {0}, Message: {1}", answer.status,
                    answer.IsSuccess() ? "no boot data" : answer.statusText);
  } else {
    Debug::LogError("CuratorService.Boot Unexpected Error. Exception: {0}", answer.error);
  }
  token->Fail(answer);
}
