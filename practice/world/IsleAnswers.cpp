/*
 * Answers the client's requests about the chain of isles, the player's moves between them and the
 * animations he can start there. Isles and arrivals are passed on to the shared functions of the
 * world. Animations keep their own state, a resting time for each id, which the start sets and the
 * list of animations reads back.
 */
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/ModLocation.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol::world;
using practice::GameServer;

namespace {

constexpr int ISLES_AT_ONCE = 10;
/// With fewer left behind the player the client asks for more: so two neighbours are always in sight, and one
/// answer lasts for five flights.
constexpr int ISLES_IN_RESERVE = 6;

constexpr std::chrono::minutes ANIMATION_REST(2);

struct Animations {
  // By animation, not by isle: one started on an isle rests on the others as well.
  std::map<uint32_t, practice::Timer> rests;
};
const practice::PlayerForgets<Animations> FORGOTTEN;

void TellIsles(GameServer& server, const ProtoGetUserIsleInfoCmd& request, ProtoGetUserIsleInfoAns& answer) {
  uint64_t owner = request.user_id();
  // From the player's own id come his isle and then those of 11 to 19, as the chain leads from him
  // to the first neighbour.
  for (int i = 0; i < ISLES_AT_ONCE; ++i, owner = practice::NextOwner(owner)) {
    *answer.add_isle_data() = Isle(server, owner);
  }
  answer.set_limit_user_number(ISLES_IN_RESERVE);
}

void Move(GameServer& server, const protocol::location::ProtoChangeLocationCmd& request,
          protocol::ProtoEmptyAns&) {
  practice::Arrive(server, request.type(), request.id());
}

void StartAnimation(GameServer& server, const ProtoStartAnimationCmd& request,
                    ProtoStartAnimationAns& answer) {
  // The entry appears with the first request, even if it can't be paid, so the list of animations
  // names it from then on.
  practice::Timer& rest = server.Remembered<Animations>().rests[request.animation_id()];
  const auto& row = practice::GetRow<protocol::dic::IsleAnimationsDic>(server, request.animation_id());
  // A resting animation is refused with -1 before Pay is reached, so asking too early costs
  // nothing.
  const int code = rest.Left() ? -1 : Pay(server.Remembered<practice::Purse>(), row.price());
  answer.set_error_code(code);
  if (code == 0) {
    // Nothing has to happen at the end: the timer is there for the time it has left.
    rest = server.After(ANIMATION_REST, [] {});
    ProtoAnimationStartedEvt news;
    news.set_owner_id(request.owner_id());
    news.set_animation_id(request.animation_id());
    // It is paid for.
    server.Later({}, [&server, news] { Announce(server, protocol::consts::WORLD, ANIMATION_STARTED, news); });
  }
  // Told after a refusal too, so the client learns how long it still has to wait.
  answer.set_cooldown_backtimer(static_cast<uint32_t>(rest.Left()));
}

const practice::PlayerScript ISLES([](GameServer& server) {
  using protocol::consts::WORLD;
  server.On(WORLD, GET_USER_ISLE_INFO, TellIsles);
  server.On(protocol::consts::LOCATION, protocol::location::CHANGE_LOCATION, Move);
  server.On(WORLD, START_ANIMATION, StartAnimation);
  server.On(WORLD, GET_ANIMATIONS_INFO, [](GameServer& server, ProtoGetAnimationsInfoAns& answer) {
    for (const auto& [animation, rest] : server.Remembered<Animations>().rests) {
      auto& info = *answer.add_animations_info();
      info.set_animation_id(animation);
      info.set_cooldown_backtimer(static_cast<uint32_t>(rest.Left()));
    }
  });
});

}  // namespace
