/*
 * Talks to the server about gifts: it asks who has already got one, sends one to a player, and
 * gathers players who may still get one. Answers go into the model first and are then announced
 * through GiftsEvents, so listeners can read the new state from the model. _receivers holds the
 * ids of users with a send under way, from SendGift until HandleGiftSent.
 */
#include "liveops/gifts/GiftsController.h"

#include <algorithm>

#include "clans/chat/Chats.h"
#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/app/IGame.h"
#include "framework/bus/GiftsScope.h"
#include "framework/Completed.h"
#include "framework/EventBus.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/errors/ItemErrors.h"
#include "net/errors/WorldErrors.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SocialService.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModSocial.pb.h"
#include "session/audio/PlaySound.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"

using Self = gifts::GiftsController;

namespace gifts {

GiftsController::GiftsController(Ref<GiftsModel> model, Ref<GiftsEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _socialService(ServiceFactory::GetService<SocialService>()) {}

void Self::RequestFirstData() {
  AddRequestToken(_socialService->GetGiftsStatus())->AddResultHandler({this, &Self::HandleGiftsStatus});
}

void Self::HandleGiftsStatus(AnswerToken<protocol::social::ProtoGetGiftsStatusAns>& token) {
  const auto& users = token.Result()->users_gifted();
  Model()->SetUsersGifted({users.begin(), users.end()});
  CompleteInit();
  Events()->GiftsStatusRequestedEvent();
}

// The block is on the user's id alone, so a different gift for the same user is dropped too until
// the answer comes.
void Self::SendGift(const GiftRow& gift, const Ref<UserData>& to) {
  // A second press would send it twice.
  if (_receivers.insert(to->UserId()).second) {
    const auto payer = Model()->Game()->Get<UserManager>()->Payer();
    AddRequestToken(payer->Await(_socialService->SendGift(gift->gift_id(), to->UserId())))
        ->AddResultHandler({this, &Self::HandleGiftSent, to, gift->gift_id()});
  }
}

bool Self::IsSendingTo(const UserData& user) const { return _receivers.contains(user.UserId()); }

void Self::HandleGiftSent(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<UserData>& to,
                          uint32_t giftId) {
  // Comes before both outcomes and their events, so that a listener asking IsSendingTo gets false
  // and, after a refusal, the user can be chosen again.
  _receivers.erase(to->UserId());
  if (ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code(), ExpectedSendGiftErrors(),
                                              ExpectedBillingErrors())) {
    Events()->GiftRefusedEvent();
    return;
  }
  Model()->TargetUser = to;
  Model()->AddUserGifted(*to);
  PlaySound(Sounds::GIFT);
  Events()->GiftSentEvent();
  EventBus::Instance().GiftsScope->GiftSendEvent.Publish([&](auto& args) {
    args.UserId = to->UserId();
    args.GiftId = giftId;
  });
}

// For whom it may be

Task<Self::Users> Self::GetTargetUsers(size_t limit) {
  Users users = co_await GetClanMembers();
  // Taken after the wait, since the model may be gone by then; the caller gets an empty list in
  // that case.
  const auto model = Model();
  if (!model) {
    co_return Users();
  }
  const auto add = [&](const Ref<UserData>& user) {
    if (user && user != model->User() && !model->IsGifted(*user) &&
        std::ranges::find(users, user) == users.end()) {
      users.push_back(user);
    }
  };
  // Empties the list and passes the members through the same filter as the rest, so that the
  // player himself, repeats and users already gifted drop out.
  for (const auto& member : std::exchange(users, {})) {
    add(member);
  }
  const auto chats = model->Game()->Get<chat::Chats>();
  if (chats && chats->Model()) {
    for (const auto& favorite : chats->Model()->Favorites) {
      add(favorite->User);
    }
  }
  const auto world = model->Game()->Get<WorldManager>()->Model();
  if (const auto here = world->CurrentUserIsle()) {
    // A depth without an isle is skipped. The loop includes the limit itself, so a limit of 10
    // makes 11 lookups.
    for (int32_t depth = 0; depth <= static_cast<int32_t>(limit); ++depth) {
      if (const auto isle = world->UserIsleHeap->GetNextIsle(here, depth)) {
        add(isle->Model()->User());
      }
    }
  }
  // Clan members come first, then favourites, then owners of nearby isles, so the cut falls on the
  // last ones. With a limit of 10, 7 clan members and 5 new favourites make at least 12, and only
  // 3 of the favourites stay.
  users.resize(std::min(users.size(), limit));
  co_return users;
}

Task<Self::Users> Self::GetClanMembers() {
  const auto model = Model();
  if (!model->User()->ClanId()) {
    co_return Users();
  }
  const auto token =
      AddRequestToken(ServiceFactory::GetService<ClansService>()->GetMembersList(model->User()->ClanId()));
  Users members;
  // If the request doesn't complete, members stays empty and the other sources can still fill the
  // list.
  if (co_await Completed(token)) {
    const auto users = model->Game()->Get<CacheManager>()->UsersBasic();
    for (const auto& record : ShareRecords(token->Result(), *token->Result()->mutable_members())) {
      members.push_back(users->GetData(Shared<protocol::UserInfo>(record, record->mutable_i_user_info())));
    }
  }
  co_return members;
}

}  // namespace gifts
