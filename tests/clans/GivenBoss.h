/*
 * Sets up a boss fight with its team and no server behind it. The constructor fills the caches,
 * puts them into the game and builds the instance on them; tests then bind page mediators to that
 * instance and play the server's answers through `line`. The destructor takes it all down in
 * reverse and leaves the game with an empty cache entry.
 */
#pragma once

#include <iterator>

#include "clans/bosses/BossInstance.h"
#include "data/caches/CacheManager.h"
#include "framework/bus/AppScope.h"
#include "protocol/Common.pb.h"
#include "protocol/ModBoss.pb.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"

/// The practice game's boss without a server: its user answers. The player leads a team with three helpers,
/// and has asked a fourth one.
class GivenBoss {
 public:
  /// With the practice game's static data in it.
  explicit GivenBoss(Ref<SmallGame> game) : _game(std::move(game)) {
    // The caches come first, because the player, the instance and the team below are all made from
    // people stored in them.
    caches->Init();
    _game->Add<CacheManager>(caches);
    const auto dicts = _game->Get<IDictProvider>();
    instance = Make<boss::BossInstance>(Make<boss::BossInstanceModel>(
        dicts, caches->UsersBasic()->GetData(std::make_shared<protocol::UserInfo>(Person(0))),
        boss::BossInfo::Create(1, 1, *dicts), MakeInfo()));
    instance->Model()->SetMyTeam(MakeTeam());
  }
  // A copy would share the instance and the caches, and the two destructors would take them down
  // twice.
  GivenBoss(const GivenBoss&) = delete;
  ~GivenBoss() {
    instance->Dispose();
    caches->Deinit();
    // The game is shared and may live on, so it mustn't keep caches that have been shut down.
    _game->Add<CacheManager>({});
  }

  /// From 0; 0 is the player. The cache knows them.
  protocol::UserInfo Person(uint32_t index) const {
    // `index` must stay below `PEOPLE`, as the nick is read unchecked. Ids run from 1 to 20 and
    // levels from 40 down to 21. For index 3, 15 % 12 is 3, which gives `apr_id` 4 and, with 3 / 2
    // rounded down, `cult_id` 2.
    protocol::UserInfo info;
    info.set_user_id(index + 1);
    info.set_nick(NICKS[index]);
    info.set_level(40 - index);
    info.set_apr_id(1 + (5 * index) % 12);
    info.set_cult_id(1 + (5 * index) % 12 / 2);
    // Called for its effect on the cache, which gets a copy of its own; the caller may change the
    // returned one freely.
    caches->UsersBasic()->GetData(std::make_shared<protocol::UserInfo>(info));
    return info;
  }
  static constexpr uint32_t PEOPLE = 20;

  /// Of a page of the boss's window. It ends with `Dispose`.
  template <class Mediator, class View>
  Ref<Mediator> Bind(View& view) const {
    const auto mediator = Make<Mediator>(instance->Model(), instance->Events(), instance->Controller());
    mediator->SetView(Ref<View>(&view));
    return mediator;
  }
  /// The captain's page has asked for his place.
  void TellPlace() const {
    line->Answer<protocol::boss::GetPlaceAns>([](auto& answer) {
      answer.set_captains_count(340);
      answer.set_place(12);
    });
  }

 private:
  // Has to name exactly `PEOPLE` people: more don't compile, and fewer would leave null pointers
  // at the end.
  static constexpr const char* NICKS[PEOPLE] = {
      "Aurelian", "Malgrim",     "Marisol", "Old Bram", "Elowen",  "Torvald",   "Lucan",
      "Isolde",   "Ignatia",     "Pippin",  "Sunniva",  "Rosalba", "Wren",      "Corvin",
      "Tansy",    "Sir Quillon", "Nils",    "Oda",      "Vesper",  "Little Fin"};

  static Shared<protocol::boss::InstanceInfo> MakeInfo() {
    const auto info = std::make_shared<protocol::boss::InstanceInfo>();
    info->set_id(1);
    info->set_current_health(150);
    info->set_allowed(true);
    info->mutable_state()->set_current_state(protocol::boss::ALIVE);
    info->mutable_state()->set_next_phase_backtimer(8'049'000);
    return info;
  }

  Shared<protocol::boss::TeamInfo> MakeTeam() const {
    const auto team = std::make_shared<protocol::boss::TeamInfo>();
    *team->mutable_captain()->mutable_user_info() = Person(0);
    team->set_timeout_backtimer(1'390'000);
    for (uint32_t i = 1; i <= 4; ++i) {
      // Helpers 1 to 3 are ready, and the fourth is merely invited, with time left to answer.
      const bool isReady = i < 4;
      auto& helper = *team->add_mercenaries();
      *helper.mutable_user_info() = Person(i);
      helper.set_state(isReady ? protocol::boss::READY : protocol::boss::INVITED);
      helper.set_backtimer(isReady ? 0 : 581'000);
      // A ready helper gets six entries, of which the last alone isn't zero: 64, 32 and 21 for the
      // three, since 64 / 3 is rounded down. The invited one gets none.
      for (int skill = 0; isReady && skill <= 5; ++skill) {
        helper.add_skill_bonuses(skill == 5 ? 64 / i : 0);
      }
    }
    return team;
  }

  Ref<SmallGame> _game;

 public:
  // Members are made in the order they are declared: `services` needs `line`, and `caches` needs
  // `_game`.
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  const ServiceFactory services{line, Make<AppScope>()};
  const Ref<CacheManager> caches = Make<CacheManager>(_game);
  Ref<boss::BossInstance> instance;
};
