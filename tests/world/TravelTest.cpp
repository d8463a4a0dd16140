/*
 * Tests how the world controller leads the player from isle to isle, with a scripted connection in
 * place of the server. A test gives the controller a wish, answers the request that waits in the
 * connection's list, and then reads the chain of isles, the flights and the events. The controller
 * and the model share the chain, and a journey to an isle whose data are missing or old happens
 * only once the answer is in. The same fixture covers monsters, clan news and the evening clouds.
 */
#include <gmock/gmock.h>

#include "data/caches/CacheManager.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/CombatScope.h"
#include "framework/EventBus.h"
#include "framework/text/TimeUtils.h"
#include "net/services/ClansService.h"
#include "net/services/WorldService.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/isles/BaseBuildingData.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/resources/Bundles.h"
#include "tests/world/OwnIsles.h"
#include "world/travel/AssetsProvider.h"
#include "world/travel/WorldController.h"

using namespace protocol::world;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The player's user id, and so also the id of his own isle, since an isle goes by its owner.
constexpr uint64_t OWN = 1;

// Answers with the id itself as the path, so any asset can be asked for without a dictionary
// entry.
class Assets final : public Object, public IGameAssetProvider {
 public:
  Row<protocol::dic::AssetDic> GetAsset(const std::string& id) const override {
    const auto asset = std::make_shared<protocol::dic::AssetDic>();
    asset->set_path(id);
    return asset;
  }
  std::string GetAssetPath(const std::string& id) const override { return id; }
};

struct TravelTest : testing::Test {
  // Dictionaries and assets are registered before the caches start, and the listeners are attached
  // before Run, so nothing told from the start on is missed. Afterwards the first request for
  // isles waits to be answered.
  TravelTest() {
    game->Add<IDictProvider>(dicts);
    game->Add<IGameAssetProvider>(Make<Assets>());
    game->Add(caches);
    caches->Init();
    const auto record = std::make_shared<protocol::UserInfo>();
    record->set_user_id(OWN);
    model = Make<world::WorldModel>(game, caches->UsersBasic()->GetData(Shared<protocol::UserInfo>(record)));
    // The event carries the isle before, so the new one is read from the model.
    events->CurrentIsleChangedEvent += [this](uint64_t) { flights.push_back(model->CurrentIsle()->Id()); };
    events->InitEvent += [this] { isReady = true; };
    controller = Make<world::WorldController>(model, events, std::vector{clouds});
    controller->Run();
  }
  ~TravelTest() override {
    controller->End();
    // What it still loads would keep it.
    clouds->Dispose();
    caches->Deinit();
    // The game instance is global and would otherwise reach into the next test.
    Game::SetInstance({});
  }

  /// Those of these owners, with one more behind the last.
  void AnswerIsles(const std::vector<uint64_t>& owners, uint32_t limit = 1, const std::string& more = "") {
    // Each owner's isle also names owner + 1 as the isle behind it. With a limit of 0 the answer
    // for owner 1 alone gives the chain 1, 2; with a limit of 1 the isle behind the last owner
    // doesn't join the chain.
    Answer<ProtoGetUserIsleInfoAns>([&](auto& answer) {
      for (const uint64_t owner : owners) {
        auto& isle = *answer.add_isle_data();
        // The ids are written after the text, so they hold whatever the text contains.
        practice::ReadText(more, "the test's isle", isle);
        isle.mutable_current_user_isle_info()->set_user_id(owner);
        isle.mutable_back_user_isle_info()->set_user_id(owner + 1);
      }
      answer.set_limit_user_number(limit);
    });
  }
  // Answers the newest request first. To answer an older one, a test must keep its command or
  // shorten the list beforehand.
  template <class Message, class Fill>
  void Answer(const Fill& fill) {
    ASSERT_FALSE(connection->sent.empty());
    const Ref<SrvCommand> command = connection->sent.back();
    // Taken off before it is executed, because the answer may cause new requests, and removing the
    // last one afterwards would drop one of those.
    connection->sent.pop_back();
    const auto answer = std::make_shared<Message>();
    fill(*answer);
    command->Execute(answer, 1);
  }
  std::vector<uint64_t> Chain() const {
    std::vector<uint64_t> ids;
    for (const auto& isle : model->UserIsleHeap->List) {
      ids.push_back(isle->Id());
    }
    return ids;
  }
  // Expects ids that are in the chain, since the isle found is used unchecked.
  void See(std::initializer_list<uint64_t> ids) const {
    for (const uint64_t id : ids) {
      model->UserIsleHeap->GetIsle(id)->WasViewed = true;
    }
  }

  // Members are built in this order and later ones use earlier ones: the factory needs the
  // connection, and the caches need the game. The model and the controller wait for the
  // constructor body, as they need registered services.
  ResourcesEngine test;
  Ref<EventBus> bus = Make<EventBus>();
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<SmallGame> game = SmallGame::Run();
  Ref<GivenDicts> dicts = Make<GivenDicts>(R"(
      parameters { name: "user_isle_cache_ttl" value: "600000" }
      monsters { monster_id: 7 }
      ui_resources { key: "CLOUDS" asset_id: "evening" })");
  Ref<CacheManager> caches = Make<CacheManager>(game);
  Ref<world::WorldControllerEvents> events = Make<world::WorldControllerEvents>();
  Ref<world::AssetsProvider> clouds = Make<world::AssetsProvider>("CLOUDS");
  Ref<world::WorldModel> model;
  Ref<world::WorldController> controller;
  std::vector<uint64_t> flights;
  bool isReady = false;
};

TEST_F(TravelTest, BeginsAtHome) {
  EXPECT_FALSE(isReady);
  AnswerIsles({OWN, 11, 12});
  EXPECT_TRUE(isReady);
  EXPECT_TRUE(model->IsAtHome());
  EXPECT_EQ(model->OwnUserIsle, model->CurrentUserIsle());
  EXPECT_THAT(Chain(), ElementsAre(1, 11, 12));
  EXPECT_THAT(flights, ElementsAre(1));
}

TEST_F(TravelTest, IsNotReadyWithoutTheOwnIsle) {
  // An answer without the player's own isle is no start: there is neither a flight nor the ready
  // event.
  AnswerIsles({11, 12});
  EXPECT_FALSE(isReady);
  EXPECT_THAT(flights, IsEmpty());
}

TEST_F(TravelTest, GoesAlongTheChainAndContinuesItInTime) {
  AnswerIsles({OWN, 11, 12, 13}, 1);
  // Seen isles are dropped on the next move, even those ahead. From 1, 11, 12, 13 a step to 11
  // leaves 11 and 13, because 12 was seen.
  See({OWN, 11, 12});
  const Ref<world::UserIsle> seen = model->GetUserIsle(12);
  controller->GoToUserIsle(11, false);
  // Isle 13 still lies ahead, so nothing has to be asked yet. Only the step to 13, the last of the
  // chain, sends a request.
  EXPECT_THAT(connection->sent, IsEmpty());
  EXPECT_THAT(Chain(), ElementsAre(11, 13));
  EXPECT_TRUE(seen->IsDisposed());
  // The own isle leaves the chain too, but the model goes on holding it, so it must stay alive.
  EXPECT_FALSE(model->OwnUserIsle->IsDisposed());

  controller->GoToUserIsle(13, false);
  EXPECT_THAT(flights, ElementsAre(1, 11, 13));
  ASSERT_EQ(connection->sent.size(), 1u);
  AnswerIsles({14, 15});
  EXPECT_THAT(Chain(), ElementsAre(13, 14, 15));
  // The answer lengthens the chain behind the player and moves nobody.
  EXPECT_EQ(flights.size(), 3u);
}

TEST_F(TravelTest, ANeighbourWhoseDataAreOldIsToldAnewAndStaysInTheSky) {
  AnswerIsles({OWN, 11});
  const Ref<world::UserIsle> neighbour = model->GetUserIsle(11);
  // Marks the chain as old, so even a known neighbour is asked for again before the flight.
  model->UserIsleHeap->IsInvalid = true;
  controller->GoToUserIsle(11, false);
  AnswerIsles({11, 12});
  // The answer is written into the isle object that already exists. A new object would leave
  // whoever holds the neighbour with a disposed one.
  EXPECT_EQ(model->CurrentUserIsle(), neighbour);
  EXPECT_FALSE(neighbour->IsDisposed());
  EXPECT_THAT(Chain(), ElementsAre(11, 12));
}

TEST_F(TravelTest, WhereTheChainEndsAnotherBegins) {
  AnswerIsles({OWN}, 0);
  EXPECT_THAT(Chain(), ElementsAre(1, 2));
  controller->GoToUserIsle(2, false);
  // Isle 2 is known only as the one behind the last, so the flight waits for the answer.
  EXPECT_EQ(flights.size(), 1u);
  AnswerIsles({2, 3});
  EXPECT_THAT(Chain(), ElementsAre(2, 3));
  EXPECT_THAT(flights, ElementsAre(1, 2));
}

TEST_F(TravelTest, TheOwnIsleStandsOnceInTheChain) {
  AnswerIsles({OWN, 11});
  const Ref<world::UserIsle> own = model->OwnUserIsle;
  // Going home while at home asks again, and the answer must not add a second own isle.
  controller->GoHome();
  AnswerIsles({OWN, 11});
  EXPECT_THAT(Chain(), ElementsAre(1, 11));
  controller->GoToUserIsle(11, false);
  AnswerIsles({OWN, 12});
  EXPECT_THAT(Chain(), ElementsAre(11, 1, 12));
  // Compared by object: where the server names the own isle among the others, the one the model
  // already holds takes that place in the chain.
  EXPECT_EQ(model->UserIsleHeap->List[1], own);
}

TEST_F(TravelTest, ARefusalLeavesThePlayerWhereHeIs) {
  AnswerIsles({OWN, 11});
  controller->GoToUserIsle(77, false);
  Answer<ProtoGetUserIsleInfoAns>(
      [](auto& answer) { answer.set_status_code(static_cast<ProtoGetUserIsleInfoAns::Status>(-50)); });
  controller->GoToUserIsle(77, false);
  // This answer reports no error but lacks isle 77, and that counts as a refusal as well.
  AnswerIsles({78});
  EXPECT_THAT(Chain(), ElementsAre(1, 11));
  EXPECT_FALSE(model->CurrentUserIsle()->IsDisposed());
  EXPECT_THAT(flights, ElementsAre(1));
}

TEST_F(TravelTest, TheLastWishCounts) {
  AnswerIsles({OWN, 11});
  controller->GoToUserIsle(77, false);
  // Kept aside, because AnswerIsles takes the newest request and this one is to be answered too
  // late.
  const Ref<SrvCommand> first = connection->sent.back();
  controller->GoToUserIsle(88, false);
  AnswerIsles({88});
  const auto late = std::make_shared<ProtoGetUserIsleInfoAns>();
  late->add_isle_data()->mutable_current_user_isle_info()->set_user_id(77);
  // The answer for 77 comes after the player has reached 88, and must not carry him away.
  first->Execute(late, 1);
  EXPECT_THAT(flights, ElementsAre(1, 88));

  controller->GoToUserIsle(77, false);
  // The player already stands on 88, so wishing for it makes no new flight, and the open wish for
  // 77 has moved nobody either.
  controller->GoToUserIsle(88, false);
  EXPECT_THAT(flights, ElementsAre(1, 88));
}

TEST_F(TravelTest, AsksAgainWhenTheLineIsBack) {
  AnswerIsles({OWN, 11});
  controller->GoToUserIsle(77, false);
  connection->SetState(ConnectionStates::CLOSE);
  test.Advance(0.1);
  EXPECT_TRUE(model->IsAtHome());
  connection->SetState(ConnectionStates::OPEN);
  // Emptied so that the list holds only what is sent because of the login.
  connection->sent.clear();
  RequestOwners::TellLoggedIn();
  // The last wish is asked last.
  connection->sent.erase(connection->sent.begin(), connection->sent.end() - 1);
  AnswerIsles({77});
  EXPECT_THAT(flights, ElementsAre(1, 77));
}

TEST_F(TravelTest, WhatHappenedOnTheIsleWhileTheLineWasLostIsSeenAfterwards) {
  AnswerIsles({OWN, 11}, 1, "buildings { building_info { type: 5 } } monster_info { monster_id: 7 }");
  const Ref<world::UserIsle> isle = model->CurrentUserIsle();
  int monsters = 0;
  events->MonsterChangedEvent += [&](uint64_t, world::MonsterChangeReason) { ++monsters; };
  RequestOwners::TellLoggedIn();
  // Keeps the first request, the one that refreshes the isle the player stands on; the answer
  // below goes to it.
  connection->sent.resize(1);
  AnswerIsles(
      {OWN, 12}, 1,
      "buildings { building_info { type: 5 upgrade_timer: 60000 } } monster_info { respawn_timer: 900 }");
  EXPECT_EQ(model->CurrentUserIsle(), isle);
  EXPECT_TRUE(isle->Model()->GetBuilding(5)->IsUpgrading());
  // The monster's record is still there with its respawn timer, so the question is whether it
  // holds a monster, not whether it is null.
  EXPECT_FALSE(isle->Model()->Monster()->HasMonster());
  EXPECT_EQ(monsters, 1);
  // The answer names 12, yet the chain keeps 11: a refresh changes the current isle and leaves its
  // neighbours alone.
  EXPECT_THAT(Chain(), ElementsAre(1, 11));
  EXPECT_THAT(flights, ElementsAre(1)) << "the player stays where he is";
}

TEST_F(TravelTest, AListenerThatFailsKeepsNobodyFromHearing) {
  // This removes the fixture's own listener too, so flights stays empty here. The failing listener
  // is added first, to stand before the one that counts.
  events->CurrentIsleChangedEvent.Clear();
  events->CurrentIsleChangedEvent += [](uint64_t) { throw std::runtime_error("dizzy"); };
  int heard = 0;
  events->CurrentIsleChangedEvent += [&](uint64_t) { ++heard; };
  AnswerIsles({OWN});
  EXPECT_EQ(heard, 1);
  EXPECT_TRUE(isReady);
}

TEST_F(TravelTest, OtherLevelsOfTheSkyHaveIslesToo) {
  using namespace protocol::consts;
  AnswerIsles({OWN, 11});
  const Ref<world::UserIsle> neighbour = model->GetUserIsle(11);
  std::vector<LocationTypes> levels;
  events->WorldLocationChangedEvent += [&] { levels.push_back(model->CurrentLocationType()); };
  std::vector<uint64_t> before;
  events->CurrentIsleChangedEvent += [&](uint64_t id) { before.push_back(id); };
  controller->Enter(Make<OwnIsle>(50, CLAN_ISLE));
  controller->Enter(Make<OwnIsle>(51, CLAN_ISLE));
  controller->Enter(Make<OwnIsle>(0, COLOSSUS_ISLE));
  EXPECT_EQ(model->GetCurrentLocationId(), 0u);
  // Leaving the level of user isles disposes of the neighbours there.
  EXPECT_TRUE(neighbour->IsDisposed());
  controller->GoHome();
  AnswerIsles({OWN});
  // Three entries for four moves, because going from 50 to 51 stays on the clan level.
  EXPECT_THAT(levels, ElementsAre(CLAN_ISLE, COLOSSUS_ISLE, USER_ISLE));
  // The isle before is told only within a level: 50 on the way to 51. Where the level changes,
  // listeners get 0, as on the first move, which left isle 1.
  EXPECT_THAT(before, ElementsAre(0, 50, 0, 0));
}

TEST_F(TravelTest, MonstersAreKickedAndFlyAway) {
  // The text goes into each isle of the answer, so the neighbour 11 has a monster too.
  AnswerIsles({OWN, 11}, 0, "monster_info { monster_id: 7 }");
  std::vector<world::MonsterChangeReason> reasons;
  events->MonsterChangedEvent +=
      [&](uint64_t, world::MonsterChangeReason reason) { reasons.push_back(reason); };
  int kicked = 0;
  bus->CombatScope->KickMonsterEvent += [&](auto&) { ++kicked; };
  controller->KickMonsterFromCurrentIsle();
  // The first kick is still unanswered, so this one sends nothing.
  controller->KickMonsterFromCurrentIsle();
  ASSERT_EQ(connection->sent.size(), 1u);
  Answer<ProtoKickMonsterAns>([](auto&) {});
  EXPECT_EQ(kicked, 1);
  // After a kick the record is gone altogether. The next monster comes with a separate answer and
  // is told with the reason DEFAULT.
  EXPECT_FALSE(model->CurrentUserIsle()->Model()->Monster());
  controller->KickMonsterFromCurrentIsle();
  Answer<ProtoGetMonsterInfoAns>([](auto& answer) { answer.mutable_monster_info()->set_monster_id(7); });
  EXPECT_TRUE(model->CurrentUserIsle()->Model()->Monster()->HasMonster());

  // The message names no isle, yet the neighbour 11 loses its monster, while listeners hear
  // FLEW_AWAY just once.
  ServiceFactory::GetService<WorldService>()->IsleMonsterFlewAwayEvent(
      std::make_shared<ProtoIsleMonsterFlewAwayEvt>());
  EXPECT_FALSE(model->GetUserIsle(11)->Model()->Monster());
  using enum world::MonsterChangeReason;
  EXPECT_THAT(reasons, ElementsAre(KICKED, DEFAULT, FLEW_AWAY));
  controller->GoToUserIsle(11, false);
  AnswerIsles({11}, 1, "monster_info { monster_id: 7 }");
  EXPECT_TRUE(model->CurrentUserIsle()->Model()->Monster()->HasMonster());
}

TEST_F(TravelTest, TheOwnIsleFollowsThePlayersClan) {
  AnswerIsles({OWN, 11});
  const auto clans = ServiceFactory::GetService<ClansService>();
  const auto refusal = std::make_shared<protocol::clans::ProtoUnregisterClanAns>();
  // A refused request to dissolve the clan changed nothing, so the own isle isn't asked for again.
  refusal->set_error_code(-11);
  clans->ClanUnregisteredEvent(refusal);
  EXPECT_THAT(connection->sent, IsEmpty());
  clans->TreasuryChangedEvent({});
  AnswerIsles({OWN});
  // The same news a second time, after the own isle has been brought up to date, needs no further
  // request.
  clans->TreasuryChangedEvent({});
  EXPECT_THAT(connection->sent, IsEmpty());
}

// The sprite covers 4 by 4 of an image that is 8 by 8, so a texture 4 wide proves that the sprite
// was cut out and not the whole image taken.
constexpr const char* EVENING_ATLAS = R"([{"kind":"atlas","name":"evening","file":"a.svg",
    "sprites":[{"name":"sky/cloud-a","rect":[0,0,4,4]}]}])";

TEST_F(TravelTest, TheEveningHasCloudsOfItsOwn) {
  constexpr int64_t HOUR = 3'600'000;
  const int64_t now = TimeUtils::UnixTimestampMilliseconds();
  // Start and stop are milliseconds counted from the moment the test began, and a negative value
  // lies in the past.
  const auto setEvening = [&](int64_t start, int64_t stop) {
    dicts->Change("parameters { name: \"world_evening_clouds_start_ts\" value: \"" +
                  std::to_string(now + start) +
                  "\" } parameters { name: \"world_evening_clouds_stop_ts\" value: \"" +
                  std::to_string(now + stop) + "\" } ui_resources { key: \"CLOUDS\" asset_id: \"evening\" }");
  };
  setEvening(HOUR / 2, 2 * HOUR);
  AnswerIsles({OWN});
  test.Advance(0.5);
  // The evening begins in half an hour, and its clouds must not be loaded before that.
  EXPECT_THAT(test.http.sent, IsEmpty());
  int changes = 0;
  events->WorldCloudsAssetChangedEvent += [&](const Ref<SpriteAtlas>&) { ++changes; };
  test.http.script = [](const HttpMessage&) {
    return ScriptedHttp::Ok(PackBundle(EVENING_ATLAS, "a.svg",
                                       R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>)"));
  };
  // Half an hour in seconds, 3600000 / 2000 = 1800, and two more for the change to be noticed.
  test.Advance(HOUR / 2000.0 + 2);
  EXPECT_TRUE(test.RunUntil([&] { return changes == 1; }));
  EXPECT_TRUE(clouds->GetSprites()->Find("sky/cloud-a"));
  const Ref<Texture> texture = clouds->TryGetTexture("sky/cloud-a");
  EXPECT_EQ(texture->Width(), 4);
  // Asking twice gives the same texture object, so the sprite isn't cut out anew each time.
  EXPECT_EQ(clouds->TryGetTexture("sky/cloud-a"), texture);
  EXPECT_FALSE(clouds->TryGetTexture("sky/cloud-b"));

  setEvening(-2 * HOUR, -HOUR);
  test.Advance(0.5);
  // After the evening the atlas is empty and not null, so callers can go on asking it for sprites.
  EXPECT_EQ(clouds->GetSprites()->Count(), 0u);
}

TEST_F(TravelTest, LateCloudsHoldTheStartForThreeSeconds) {
  // Only a stop far in the future is given, which makes it evening already, and no download is
  // scripted.
  dicts->Change(
      "parameters { name: \"world_evening_clouds_stop_ts\" value: \"9000000000000\" }"
      "ui_resources { key: \"CLOUDS\" asset_id: \"evening\" }");
  AnswerIsles({OWN});
  // The isles are there, so just the clouds hold the start. At 2.5 seconds it still waits; at 3.5
  // the three seconds are over and the game begins without them.
  test.Advance(2.5);
  EXPECT_FALSE(isReady);
  test.Advance(1);
  EXPECT_TRUE(isReady);
}

}  // namespace
