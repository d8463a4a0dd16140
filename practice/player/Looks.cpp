// Medals, and the looks that some of them bring.

#include <map>

#include "engine/SystemClock.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModWorld.pb.h"

using practice::GameServer;
using practice::Hero;
using protocol::dic::MedalDic;
using namespace protocol::services;

namespace {

/// That of a look that everybody may choose at the start.
uint32_t MedalOf(uint32_t look) { return 10 + look; }

/// The player's.
struct Medals {
  struct Medal {
    uint64_t receipt = 0;
    /// Not for one that stays.
    practice::Timer end;
  };

  explicit Medals(GameServer& server) : firstLook(server.Remembered<Hero>().info.apr_id()) {
    byId[MedalOf(firstLook)];
  }

  const uint32_t firstLook;
  std::map<uint32_t, Medal> byId;
  bool areHidden = false;
  bool areLooksHidden = false;
};

/// 0 if the medal brings none that suits him.
uint32_t LookOf(GameServer& server, const MedalDic& medal) {
  const auto& hero = server.Remembered<Hero>().info;
  for (const auto& reward : medal.rewards()) {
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

void TellMedals(GameServer& server, const protocol::main::ProtoGetUserMedalsCmd& request,
                protocol::main::ProtoGetUserMedalsAns& answer) {
  if (!Hero::IsPlayer(request.user_id())) {
    answer.add_medals()->set_medal_id(MedalOf(Person(server, request.user_id()).apr_id()));
    return;
  }
  auto& medals = server.Remembered<Medals>(request.user_id());
  // With another cult he has got another one.
  medals.byId[MedalOf(server.Remembered<Hero>(request.user_id()).info.apr_id())];
  answer.set_hide_medals(medals.areHidden);
  answer.set_hide_aprs(medals.areLooksHidden);
  for (const auto& [id, medal] : medals.byId) {
    auto& told = *answer.add_medals();
    told.set_medal_id(id);
    told.set_time_of_receipt(medal.receipt);
    told.set_backtimer(medal.end.Left());
  }
}

void Hide(GameServer& server, const protocol::main::ProtoSetMedalsVisibilityCmd& request,
          protocol::ProtoEmptyAns&) {
  auto& medals = server.Remembered<Medals>();
  medals.areHidden = request.hide_medals();
  medals.areLooksHidden = request.hide_aprs();
}

/// Its time is over, and so is that of its look.
void End(GameServer& server, uint32_t medal) {
  auto& medals = server.Remembered<Medals>();
  medals.byId.erase(medal);
  protocol::main::ProtoTakeOffMedalsEvt news;
  auto& gone = *news.add_medals();
  gone.set_medal_id(medal);
  gone.set_notify(true);
  server.Push(protocol::consts::MAIN, protocol::main::TAKE_OFF_MEDALS, news);

  auto& hero = server.Remembered<Hero>().info;
  if (hero.apr_id() == LookOf(server, practice::GetRow<MedalDic>(server, medal))) {
    hero.set_apr_id(medals.firstLook);
    protocol::world::ProtoUserAprChangedEvt look;
    look.set_user_id(hero.user_id());
    look.set_apr_id(hero.apr_id());
    server.Push(protocol::consts::WORLD, protocol::world::USER_APR_CHANGED, look);
  }
}

void Buy(GameServer& server, const ProtoBuyMedalCmd& request, ProtoBuyMedalAns& answer) {
  const auto& row = practice::GetRow<MedalDic>(server, request.medal_id());
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), row.price()));
  if (answer.error_code() == 0) {
    auto& medal = server.Remembered<Medals>().byId[row.medal_id()];
    medal.receipt = static_cast<uint64_t>(SystemClock().UtcMillis());
    if (row.duration()) {
      medal.end = server.After(std::chrono::milliseconds(row.duration()),
                               [&server, id = row.medal_id()] { End(server, id); });
    }
    answer.set_timestamp(medal.receipt);
    answer.set_backtimer(static_cast<uint32_t>(medal.end.Left()));
  }
}

void Wear(GameServer& server, const ProtoApplyMedalAprCmd& request, ProtoApplyMedalAprAns& answer) {
  auto& hero = server.Remembered<Hero>().info;
  if (server.Remembered<Medals>().byId.contains(request.medal_id())) {
    hero.set_apr_id(LookOf(server, practice::GetRow<MedalDic>(server, request.medal_id())));
  }
  answer.set_apr_id(hero.apr_id());
}

const practice::PlayerScript LOOKS([](GameServer& server) {
  server.On(protocol::consts::MAIN, protocol::main::GET_USER_MEDALS, TellMedals);
  server.On(protocol::consts::MAIN, protocol::main::SET_MEDALS_VISIBILITY, Hide);
  server.On(protocol::consts::SERVICE, BUY_MEDAL, Buy);
  server.On(protocol::consts::SERVICE, APPLY_MEDAL_APR, Wear);
});

}  // namespace
