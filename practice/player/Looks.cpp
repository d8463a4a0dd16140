#include "practice/Medals.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using namespace protocol::services;

namespace {

/// The one that a medal brings to the player; 0 if it brings none that suits him.
uint32_t LookOf(GameServer& server, uint32_t medal) {
  const auto& hero = server.Remembered<practice::Hero>().info;
  for (const auto& reward : practice::GetRow<protocol::dic::MedalDic>(server, medal).rewards()) {
    for (const uint32_t look : reward.params()) {
      const auto* row = reward.reward_id() == protocol::consts::VIEWS_REWARD
                            ? practice::FindRow<protocol::dic::AprDic>(server, look)
                            : nullptr;
      const bool suits = row && (!row->cult_id() || row->cult_id() == hero.cult_id()) &&
                         (!row->gender() || static_cast<uint32_t>(row->gender()) == hero.gender());
      if (row && (suits || reward.params_size() == 1)) {
        return look;
      }
    }
  }
  return 0;
}

void Wear(GameServer& server, const ProtoApplyMedalAprCmd& request, ProtoApplyMedalAprAns& answer) {
  auto& hero = server.Remembered<practice::Hero>().info;
  if (server.Remembered<practice::Medals>().Has(request.medal_id())) {
    if (const uint32_t look = LookOf(server, request.medal_id())) {
      hero.set_apr_id(look);
    }
  }
  answer.set_apr_id(hero.apr_id());
}

const practice::PlayerScript LOOKS([](GameServer& server) {
  server.On(protocol::consts::SERVICE, APPLY_MEDAL_APR, Wear);
});

}  // namespace
