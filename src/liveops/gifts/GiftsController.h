#pragma once

#include <set>

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "liveops/gifts/GiftsModel.h"

class SocialService;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::social {
class ProtoGetGiftsStatusAns;
}

namespace gifts {

/// Sends gifts. Each window that does has one of its own.
class GiftsController final : public AbstractController<GiftsModel, GiftsEvents> {
 public:
  using Users = std::vector<Ref<UserData>>;

  GiftsController(Ref<GiftsModel> model, Ref<GiftsEvents> events);

  /// The server decides whether that is possible. Does nothing while he is being sent one.
  void SendGift(const GiftRow& gift, const Ref<UserData>& to);
  bool IsSendingTo(const UserData& user) const;
  /// Whom the player may want to give something: his clan, his friends, his neighbours. Nobody who has got
  /// something today.
  Task<Users> GetTargetUsers(size_t limit);

 private:
  void RequestFirstData() override;
  void HandleRequestsDropped() override { _receivers.clear(); }

  void HandleGiftsStatus(AnswerToken<protocol::social::ProtoGetGiftsStatusAns>& token);
  void HandleGiftSent(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<UserData>& to,
                      uint32_t giftId);
  Task<Users> GetClanMembers();

  const Ref<SocialService> _socialService;
  /// Whose gifts are on their way.
  std::set<uint64_t> _receivers;
};

}  // namespace gifts
