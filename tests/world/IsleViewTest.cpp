/*
 * Tests an isle as the player sees it: buildings, fruit, decorations, the monster beside it,
 * sounds and tooltips. The fixture runs a small game with a few table rows, and Sky and the
 * replaced openers record flights and opened buildings instead of carrying them out. Show builds
 * an isle from text and binds it to the object under test. Tests then change the model and raise
 * the matching event, since the views follow the events and not the bare data.
 */
#include <gmock/gmock.h>

#include "engine/ui/Collider.h"
#include "engine/ui/PointerData.h"
#include "framework/bus/AppScope.h"
#include "framework/EventBus.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/ModTree.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/AudioManager.h"
#include "session/managers/WorldManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/TestApp.h"
#include "ui/assets/AssetTable.h"
#include "ui/IGuideTarget.h"
#include "world/isles/IsleAccountMarkersLayerView.h"
#include "world/isles/IsleAnimationsView.h"
#include "world/isles/IsleBonusesView.h"
#include "world/isles/IsleDecorationsView.h"
#include "world/isles/UserIsleView.h"
#include "world/monsters/IsleMonsterView.h"
#include "world/sky/IsleObject.h"
#include "world/sky/WorldView.h"
#include "world/travel/AssetsProvider.h"

using namespace protocol::consts;
using protocol::world::ProtoGetUserIsleInfoAns;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The positions stand in reverse order on purpose of the tests: place 2 comes before place 1.
// Fruit 2 has the pictures "apple" and, for a diamond isle, "gem", while fruit 1 has none. What
// the isle below mentions beyond these rows, such as decoration 99, is unknown to the tables.
constexpr const char* ROWS = R"(
    user_building_views { building_view_id: 31 type_id: 3 level: 1 assets { content_resource_id: 19 asset_id: "shop" } }
    isle_decor_info { decoration_id: 7 }
    isle_animations { animation_id: 3 }
    monsters { monster_id: 101 apr_id: 101 level: 11 messages { content_string_id: 16 message: "Cloud dragon" } }
    aprs { apr_id: 101 assets { content_resource_id: 185 asset_id: "dragon" } }
    isle_set {
      isle_id: 1 assets { content_resource_id: 18 asset_id: "ground" }
      bonus_positions { position_id: 2 position { x: 5 } }
      bonus_positions { position_id: 1 position { x: -10 y: -20 } }
      bonus_animations { bonus_id: 1 position_id: 1 } bonus_animations { bonus_id: 1 position_id: 2 }
      bonus_animations { bonus_id: 2 position_id: 1 assets { content_resource_id: 90 asset_id: "apple" }
                                                    assets { content_resource_id: 91 asset_id: "gem" } }
    })";

// A world manager with a real model and real events but without travel. A flight to a player's
// isle is only noted in flights by the owner's id.
class Sky final : public WorldManager {
 public:
  Sky(const Ref<IGame>& game, const Ref<UserData>& user)
      : WorldManager(game), _model(Make<world::WorldModel>(game, user)) {}
  Ref<world::WorldModel> Model() const override { return _model; }
  Ref<world::WorldControllerEvents> Events() const override { return _events; }
  Ref<world::WorldEngineEvents> WorldEngineEvents() const override { return _engineEvents; }
  Ref<IAssetsProvider> GetAssetsProvider(const std::string& name) const override {
    return Make<world::AssetsProvider>(name);
  }
  void GoToUserIsleById(uint64_t ownerId) override { flights.push_back(ownerId); }

  std::vector<uint64_t> flights;

 private:
  Ref<world::WorldModel> _model;
  Ref<world::WorldControllerEvents> _events = Make<world::WorldControllerEvents>();
  Ref<world::WorldEngineEvents> _engineEvents = Make<world::WorldEngineEvents>();
};

/// Keeps what the game would play.
class Ear final : public AudioManager, public IGameAudio {
 public:
  using AudioManager::AudioManager;
  // The manager is its own audio output, so whatever is played through it lands in music and
  // sounds. The method is const but must hand out a changeable object, hence the cast.
  Ref<IGameAudio> GameAudio() const override { return Ref<IGameAudio>(const_cast<Ear*>(this)); }
  void PlayMusic(PlayLists list) override { music.push_back(list); }
  void PlaySound(Sounds sound) override { sounds.push_back(sound); }
  void PlaySound(const Row<protocol::dic::AssetDic>&) override {}
  void StopMusic() override {}

  std::vector<PlayLists> music;
  std::vector<Sounds> sounds;
};

// The places whose openers are replaced. Pressing one of them adds its type to opened and opens no
// window.
constexpr int OPENED[] = {BUILDING_ARENA, BUILDING_SHOP, BUILDING_TREE, ISLE_MONSTER};

struct IsleViewTest : testing::Test {
  IsleViewTest() {
    // The tables come first, because the user and the world manager made below are built in this
    // game. Sky needs lumi, so the user precedes it.
    game->Add<IDictProvider>(dicts);
    lumi = Person(1);
    sky = Make<Sky>(game, lumi);
    game->Add<WorldManager>(sky);
    for (const int type : OPENED) {
      IsleOpeners::Add(type, [this, type](const Ref<world::UserIsle>&) { opened.push_back(type); });
    }
  }
  ~IsleViewTest() override {
    // The object lets go of its isle while the game still exists. The openers are shared by the
    // whole program, so the ones from before are put back for later tests.
    object->Reset();
    IsleOpeners::All() = openersBefore;
    Game::SetInstance({});
  }

  Ref<UserData> Person(uint64_t id) {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(id);
    info->set_nick("Bram");
    return UserData::Create(info, *dicts);
  }
  // Shows an isle of the given owner, with more appended to its text. It starts with fruit 2 in
  // the first place and none in the second, and with buildings of the types 3, 2 and 5, of which
  // only type 3 has a row in the tables. The isle isn't the current one until a test says so.
  Ref<world::UserIsle> Show(const Ref<UserData>& owner, const std::string& more = "") {
    const auto information = std::make_shared<ProtoGetUserIsleInfoAns::IsleInformation>();
    practice::ReadText(
        "isle_id: 1 resource_id: CRYSTALS bonus_ids: [ 2, 0 ] decoration_ids: [ 7, 99 ]"
        "buildings { building_view_id: 31 building_info { type: 3 level: 1 } }"
        "buildings { building_info { type: 2 level: 1 } }"
        "buildings { building_info { type: 5 } }" +
            more,
        "the test's isle", *information);
    const auto isle = Make<world::UserIsle>(owner, lumi, information, 600000, game);
    // The isle is put into the model's heap before it is shown, so the model and the view speak of
    // the same object.
    sky->Model()->UserIsleHeap->AddToHeap(isle);
    object->Show(isle, {});
    return isle;
  }
  world::BaseIsleBuildingView& Building(uint32_t type) const { return *View().BuildingViews().at(type); }
  world::UserIsleView& View() const { return *object->Get<world::UserIsleView>(); }
  std::vector<uint32_t> Pressable() const {
    std::vector<uint32_t> types;
    for (const auto& [type, building] : View().BuildingViews()) {
      if (building->Interactable()) {
        types.push_back(type);
      }
    }
    return types;
  }
  /// The fruit that is seen, by name and picture.
  std::vector<std::string> Fruit() const {
    std::vector<std::string> fruit;
    for (const auto& bonus : object->GetObject().AllBelow<world::IsleBonusView>()) {
      // A fruit without a picture gives its name and a blank, as in "Bonus_1 ".
      fruit.push_back(bonus->GetObject().Name() + " " + bonus->SpriteLoader().AssetId());
    }
    return fruit;
  }

  TestApp app;
  Ref<EventBus> bus = Make<EventBus>();
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  // Takes the connection, so it has to stand after it: members are made in the order in which they
  // are declared.
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<SmallGame> game = SmallGame::Run();
  Ref<GivenDicts> dicts = Make<GivenDicts>(ROWS);
  Ref<UserData> lumi;
  Ref<Sky> sky;
  std::vector<int> opened;
  // This copy is made before the constructor's body replaces the openers. That is what allows the
  // destructor to restore them.
  const std::map<int, IsleOpeners::Opener> openersBefore = IsleOpeners::All();
  Ref<world::IsleObject> object =
      CopyOf(Templates::Get().Find<world::IsleObject>("Templates/Isle/UserIsle"), &World::Get().Root());
};

TEST_F(IsleViewTest, TheOwnIsle) {
  const auto isle = Show(lumi);
  // As long as the player isn't there, no building can be pressed and no fruit is seen.
  EXPECT_THAT(Pressable(), IsEmpty());
  EXPECT_THAT(Fruit(), IsEmpty());
  isle->SetIsCurrentIsle(true);
  // On the player's own isle all five can be pressed, also types 1 and 4, which the isle's text
  // doesn't mention.
  EXPECT_THAT(Pressable(), ElementsAre(1, 2, 3, 4, 5));
  EXPECT_THAT(Fruit(), ElementsAre("Bonus_1 apple"));
  EXPECT_EQ(View().BgSprite().AssetId(), "ground");
  EXPECT_EQ(Building(BUILDING_SHOP).AssetView().AssetId(), "shop");
  EXPECT_TRUE(Building(BUILDING_SHOP).AssetView().GetObject().IsActive());
  EXPECT_FALSE(Building(BUILDING_CAVE).AssetView().GetObject().IsActive());
  Building(BUILDING_SHOP).ClickedEvent(BUILDING_SHOP);
  Building(BUILDING_ARENA).ClickedEvent(BUILDING_ARENA);
  EXPECT_THAT(opened, ElementsAre(BUILDING_SHOP, BUILDING_ARENA));
  // A press on the ground of the own, current isle must not start a flight.
  View().OnClickEvent();
  EXPECT_THAT(sky->flights, IsEmpty());
}

TEST_F(IsleViewTest, TheSkyHasItsThemeAndFlightsAreHeard) {
  const auto ear = Make<Ear>(game);
  game->Add<AudioManager>(ear);
  // The world view is made afterwards and has to find a current isle.
  sky->Model()->SetCurrentIsle(Show(lumi));
  const auto view = Templates::Get()
                        .FindObject("Scenes/WorldScene")
                        ->Copy(&World::Get().MainScene())
                        ->Get<world::WorldView>();
  app.test.Advance(3);
  EXPECT_THAT(ear->sounds, ElementsAre(Sounds::HIDE_CUR_ISLE, Sounds::SHOW_NEXT_ISLE));
  // A fight has ended it, and the isles come up again.
  view->MoveToLevel(world::WorldLevel::CLAN, true);
  view->MoveToLevel(world::WorldLevel::USER, true);
  // Ear keeps everything from the start, so these two entries cover the arrival and both changes
  // of level together.
  EXPECT_THAT(ear->music, ElementsAre(PlayLists::MAIN_THEME, PlayLists::MAIN_THEME));
}

TEST_F(IsleViewTest, AnothersIsle) {
  const auto isle = Show(Person(11));
  const auto school = Building(BUILDING_SCHOOL).AssetView().Get<IGuideTarget>();
  EXPECT_FALSE(school->GetComponent().IsEnabled()) << "hints lead to the player's own";
  View().OnClickEvent();
  // Pressing an isle on which the player isn't leads there, named by the owner's id.
  EXPECT_THAT(sky->flights, ElementsAre(11));
  isle->SetIsCurrentIsle(true);
  // On another's isle three buildings remain of the five that can be pressed at home.
  EXPECT_THAT(Pressable(), ElementsAre(BUILDING_TREE, BUILDING_SHOP, BUILDING_SCHOOL));
  // An isle that has been given up may still be on the screen for a while. Presses on it or its
  // buildings must open nothing.
  isle->Dispose();
  View().OnClickEvent();
  Building(BUILDING_SHOP).ClickedEvent(BUILDING_SHOP);
  EXPECT_THAT(opened, IsEmpty());
}

TEST_F(IsleViewTest, NothingOfTheIsleBeforeStays) {
  const auto isle = Show(lumi);
  isle->SetIsCurrentIsle(true);
  isle->Events()->AnimationStartedEvent(3);
  // The isle names the decorations 7 and 99, but only 7 is in the tables, so there is one child.
  EXPECT_EQ(object->GetBelow<world::IsleDecorationsView>()->GetObject().ChildCount(), 1u);
  EXPECT_EQ(object->GetBelow<world::IsleAnimationsView>()->GetObject().ChildCount(), 1u);
  object->Reset();
  EXPECT_EQ(object->GetBelow<world::IsleAnimationsView>()->GetObject().ChildCount(), 0u);
  EXPECT_EQ(object->GetBelow<world::IsleDecorationsView>()->GetObject().ChildCount(), 0u);
  EXPECT_THAT(Fruit(), IsEmpty());
  EXPECT_EQ(Building(BUILDING_SHOP).AssetView().AssetId(), "");
  // The old isle still raises its events. If the object hadn't let go of it in Reset, the fruit
  // would come back here.
  isle->SetIsCurrentIsle(true);
  EXPECT_THAT(Fruit(), IsEmpty());
}

TEST_F(IsleViewTest, WhatIsPickedRisesAndGoes) {
  const auto isle = Show(lumi);
  isle->SetIsCurrentIsle(true);
  // The list counts from 0 and the event from place 1, so both speak of the same fruit. The data
  // are changed first, as the server's answer would do it.
  isle->Model()->IsleInformation()->set_bonus_ids(0, 0);
  isle->Events()->IsleBonusCollectedEvent(1);
  app.test.Advance(0.1);
  // After 0.1 seconds the fruit is still rising, and after 0.3 in all it is gone.
  EXPECT_EQ(Fruit().size(), 1u);
  app.test.Advance(0.2);
  EXPECT_THAT(Fruit(), IsEmpty());
  // The isle is told anew, with the same fruit, and nothing of the last one's flight is left.
  isle->Model()->IsleInformation()->set_bonus_ids(0, 2);
  isle->Events()->IsleInformationChangedEvent();
  isle->Events()->IsleBonusCollectedEvent(1);
  // The news arrives while the picked fruit is still in flight. The half second after it is longer
  // than the flight, so an old animation that removed the new fruit at its end would be noticed.
  isle->Events()->IsleInformationChangedEvent();
  app.test.Advance(0.5);
  EXPECT_THAT(Fruit(), ElementsAre("Bonus_1 apple"));
}

TEST_F(IsleViewTest, FruitStaysWhileThePlayerIsAway) {
  const auto isle = Show(lumi);
  isle->SetIsCurrentIsle(true);
  const auto fruit = object->GetBelow<world::IsleBonusView>();
  const Vector3 swaying{2, 2, 2};
  // The unusual scale marks this very object. A fruit made anew would have another one, and a
  // swaying fruit would jump.
  fruit->GetObject().SetLocalScale(swaying);
  isle->SetIsCurrentIsle(false);
  isle->SetIsCurrentIsle(true);
  isle->Events()->IsleInformationChangedEvent();
  EXPECT_EQ(fruit->GetObject().LocalScale(), swaying) << "it is still the same one";
  // Leaving the isle mustn't make the fruit unpickable for good after the return.
  EXPECT_TRUE(fruit->SpriteLoader().Get<Collider>()->IsEnabled());
  // Another kind takes its place, and what is gone goes.
  isle->Model()->IsleInformation()->set_bonus_ids(0, 1);
  isle->Events()->IsleInformationChangedEvent();
  // Fruit 1 has no picture in the tables, so nothing follows the name. The apple must not remain
  // from the fruit before.
  EXPECT_THAT(Fruit(), ElementsAre("Bonus_1 "));
  isle->Model()->IsleInformation()->set_bonus_ids(0, 0);
  isle->Events()->IsleInformationChangedEvent();
  EXPECT_THAT(Fruit(), IsEmpty());
}

TEST_F(IsleViewTest, FruitIsPickedForALicence) {
  const auto isle = Show(lumi);
  // Now both places are filled, with fruit 2 in the first and fruit 1 in the second.
  isle->Model()->IsleInformation()->set_bonus_ids(1, 1);
  isle->SetIsCurrentIsle(true);
  lumi->SetLicenseCount(1);
  const auto press = [&] { object->GetBelow<world::IsleBonusesView>()->BonusClickedEvent(); };
  press();
  app.test.Advance(0.5);
  app.finger.Tap("No");
  // Refusing costs nothing: no command goes out, and the next press asks again.
  EXPECT_THAT(connection->sent, IsEmpty());
  press();
  app.test.Advance(0.5);
  app.finger.Tap("Yes");
  ASSERT_EQ(connection->sent.size(), 1u);
  protocol::tree::ProtoGetBonusCmd first;
  ASSERT_TRUE(first.ParseFromString(connection->sent.back()->Payload));
  // The first place is emptied first, although the tables list the second place before it.
  EXPECT_EQ(first.bonus_id(), 2u) << "in the order of the places";
}

TEST_F(IsleViewTest, AnIsleOfDiamondsLooksLikeOne) {
  const auto isle = Show(lumi);
  isle->SetIsCurrentIsle(true);
  isle->Model()->IsleInformation()->set_bonus_ids(0, 0);
  isle->Events()->IsleBonusCollectedEvent(1);
  // Waits until the picked fruit has flown off, so that the one found later must be a new one.
  app.test.Advance(0.5);
  // The model has to know about it before the event, because the views choose the second picture
  // by it.
  isle->Model()->SetDiamondIsle();
  isle->Events()->DiamondIsleFoundEvent();
  // The first place is empty in the data, yet a diamond isle shows its gem there.
  EXPECT_THAT(Fruit(), ElementsAre("Bonus_1 gem")) << "also where it has been picked";
  app.test.Advance(0.5);
  EXPECT_TRUE(Finger::FindText("A diamond isle"));
}

TEST_F(IsleViewTest, TheTrunkBelongsToTheTree) {
  // The isle gets a tree in addition to the buildings that Show gives it.
  const auto isle = Show(Person(11), "buildings { building_view_id: 11 building_info { type: 1 level: 1 } }");
  const auto trunk = object->GetBelow<world::IsleBuildingFoot>();
  // While the player is elsewhere the trunk must let the finger through to the isle, or the press
  // would be lost.
  EXPECT_FALSE(trunk->Get<Collider>()->IsEnabled()) << "a press there flies to the isle";
  isle->SetIsCurrentIsle(true);
  EXPECT_TRUE(trunk->Get<Collider>()->IsEnabled());
  trunk->ClickedEvent();
  EXPECT_THAT(opened, ElementsAre(BUILDING_TREE));
}

TEST_F(IsleViewTest, AMonsterSitsBesideTheCurrentIsle) {
  const auto isle = Show(lumi, "monster_info { monster_id: 101 }");
  const auto view = object->GetObject().GetBelow<world::IsleMonsterView>(true);
  // Presses the monster and returns how many openers that called. The record is emptied each time,
  // so each result stands for one press.
  const auto press = [&] {
    PointerData data;
    view->OnPointerClick(data);
    return std::exchange(opened, {}).size();
  };
  EXPECT_FALSE(view->GetObject().IsActive());
  isle->SetIsCurrentIsle(true);
  EXPECT_TRUE(view->GetObject().IsActive());
  EXPECT_EQ(press(), 1u);
  app.ToolTipController().Show(*view->Get<ToolTip>());
  // Asking for the same tip twice in a row must leave it on the screen.
  app.ToolTipController().Show(*view->Get<ToolTip>());
  app.test.Advance(0.7);
  EXPECT_TRUE(Finger::FindText("Cloud dragon"));
  EXPECT_EQ(view->GetBelow<GameAssetViewSpriteRenderer>()->AssetId(), "dragon");

  // It was driven away: the next one is on its way.
  const auto tell = [&](const char* text) {
    protocol::world::MonsterInfo info;
    practice::ReadText(text, "the test's monster", info);
    // The model gets its monster before the event, in the same order as the other tests change
    // data.
    isle->Model()->SetMonster(&info);
    isle->Events()->MonsterChangedEvent(world::MonsterChangeReason::DEFAULT);
    app.test.Advance(0.1);
  };
  const auto countdown = view->GetObject().GetBelow<WorldText>(true);
  tell("respawn_timer: 3000");
  // The 3000 are milliseconds: a tenth of a second has passed already, and the 2.9 seconds that
  // remain are shown as 3.
  EXPECT_EQ(countdown->GetText(), "3");
  // While the next monster is still on its way there is nobody to fight, so a press must open
  // nothing.
  EXPECT_EQ(press(), 0u);
  app.test.Advance(3);
  // At the end the countdown hides instead of staying at zero.
  EXPECT_FALSE(countdown->GetObject().IsActive());
  tell("monster_id: 101");
  isle->SetIsCurrentIsle(false);
  // A monster is there again, but the player isn't, so the view is hidden.
  EXPECT_FALSE(view->GetObject().IsActive());
  isle->Dispose();
  EXPECT_EQ(press(), 0u);
}

TEST_F(IsleViewTest, ALongPressTellsWhoseItIs) {
  Show(Person(11));
  app.ToolTipController().Show(*object->Get<ToolTip>());
  // As with the monster's tip, a repeated request must not take it away. It shows the nick of the
  // isle's owner.
  app.ToolTipController().Show(*object->Get<ToolTip>());
  app.test.Advance(0.2);
  EXPECT_TRUE(Finger::FindText("Bram"));
}

}  // namespace
