#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using namespace protocol::services;

namespace {

/// A medal's look for the player: the first that suits him.
void Wear(GameServer& server, const ProtoApplyMedalAprCmd& request, ProtoApplyMedalAprAns& answer) {
  auto& hero = server.Remembered<practice::Hero>().info;
  const auto& medal = practice::GetRow<protocol::dic::MedalDic>(server, request.medal_id());
  for (const auto& reward : medal.rewards()) {
    for (const uint32_t look : reward.params()) {
      const auto* row = practice::FindRow<protocol::dic::AprDic>(server, look);
      const bool suits = row && (!row->cult_id() || row->cult_id() == hero.cult_id()) &&
                         (!row->gender() || static_cast<uint32_t>(row->gender()) == hero.gender());
      if (reward.reward_id() == protocol::consts::VIEWS_REWARD && (suits || reward.params_size() == 1)) {
        hero.set_apr_id(look);
        answer.set_apr_id(look);
        return;
      }
    }
  }
  answer.set_apr_id(hero.apr_id());
}

const practice::PlayerScript LOOKS([](GameServer& server) {
  server.On(protocol::consts::SERVICE, APPLY_MEDAL_APR, Wear);
});

}  // namespace
