/*
 * Answers the request to wear the look that comes with a medal. The look changes only if the
 * player has the medal and LookOf gives one that isn't 0; the answer carries the look he has
 * afterwards, changed or not.
 */
#include "practice/items/Medals.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using namespace protocol::services;

namespace {

void Wear(GameServer& server, const ProtoApplyMedalAprCmd& request, ProtoApplyMedalAprAns& answer) {
  auto& hero = server.Remembered<practice::Hero>().info;
  const auto& medals = server.Remembered<practice::Medals>();
  if (medals.Has(request.medal_id())) {
    if (const uint32_t look = medals.LookOf(request.medal_id())) {
      hero.set_apr_id(look);
    }
  }
  answer.set_apr_id(hero.apr_id());
}

const practice::PlayerScript LOOKS([](GameServer& server) {
  server.On(protocol::consts::SERVICE, APPLY_MEDAL_APR, Wear);
});

}  // namespace
