/*
 * Carries the player's wish to join a clan to the server and back, in two steps. Send and Withdraw
 * return a token, and the caller gives its answer to IsSent or IsWithdrawn, which show the errors
 * and keep RequestedClanId right. Both requests go through the player's Payer, so neither starts
 * while another payment is under way.
 */
#include "clans/office/JoinRequest.h"

#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/bus/ClansScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;

namespace {

Ref<UserManager> Player() { return Game::Instance()->Get<UserManager>(); }

}  // namespace

Ref<AnswerToken<protocol::clans::ProtoPutRequestForJoinAns>> JoinRequest::Send(const world::ClanData& clan) {
  const auto player = Player();
  if (player->Payer()->IsPaying()) {
    return {};
  }
  // A clan of another cult is refused here, without asking the server.
  if (!clan.ContainsCult(player->User()->CultId())) {
    DialogWindow::Show(GetValue("CLANS/OFFICE/JOIN_IMPOSSIBLE_TITLE"), GetValue("CLANS/ERRORS/WRONG_CULT"));
    return {};
  }
  return player->Payer()->Await(ServiceFactory::GetService<ClansService>()->PutRequestForJoin(clan.ClanId()));
}

bool JoinRequest::IsSent(const protocol::clans::ProtoPutRequestForJoinAns& answer,
                         const world::ClanData& clan) {
  // The list of expected errors is built from this very answer, because it takes the cooldown.
  if (HandleErrorChain(answer.error_code(), ExpectedBillingErrors(),
                       ExpectedPutJoinRequestErrors(answer.request_cooldown()))) {
    return false;
  }
  // Set after a success alone. IsWithdrawn clears it, and so does ClansController when he gets
  // into a clan.
  Player()->Model()->RequestedClanId = clan.ClanId();
  return true;
}

void JoinRequest::Publish(const Ref<world::ClanData>& clan, const protocol::ResourceSet& price) {
  EventBus::Instance().ClansScope->JoinRequestEvent.Publish([&](auto& args) {
    args.ClanData = clan;
    // A copy, so that listeners may keep the price longer than the caller's message lives.
    args.Price = std::make_shared<protocol::ResourceSet>(price);
  });
}

Ref<AnswerToken<protocol::ProtoDefaultAns>> JoinRequest::Withdraw() {
  const auto payer = Player()->Payer();
  if (payer->IsPaying()) {
    return {};
  }
  return payer->Await(ServiceFactory::GetService<ClansService>()->CancelRequestForJoin());
}

bool JoinRequest::IsWithdrawn(const protocol::ProtoDefaultAns& answer) {
  // Negative codes are failures; 0 and above count as withdrawn. A code of -3 with the message
  // "busy" is shown as "-3: busy".
  if (answer.error_code() < 0) {
    PlayerNotices::Get().ShowToast(ToastTheme::Error,
                                   Compose("{0}: {1}", {answer.error_code(), answer.error_message()}));
    return false;
  }
  Player()->Model()->RequestedClanId = 0;
  return true;
}
