/*
 * Plays through a player's profile in the whole game: worn things and their skills, a guest's
 * view, changing name and cult, the menu on a player, discounts, ratings and the workshop's level.
 * Open() shows a profile and waits for its data, and OpenEditing() goes on from there to the
 * editing window, which lies above the profile. Many steps fire a button's event directly and then
 * wait until the server's answer shows in the shared user data or in the view. Server-side state
 * is reached through server.Do, so that the numbers on the screen can be held against those used
 * in a fight.
 */
#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "engine/ui/TextField.h"
#include "items/craft/CraftWindow.h"
#include "player/nick/ExistNickResolverWindow.h"
#include "player/profile/UserInfoEditWindow.h"
#include "player/profile/UserInfoView.h"
#include "player/profile/UserInfoWindow.h"
#include "practice/combat/Fights.h"
#include "practice/items/Items.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/discounts/DiscountData.h"
#include "session/inventory/InventoryController.h"
#include "session/isles/WorldModel.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "views/players/UserContextMenu.h"

using practice::Referee;
using protocol::consts::SERVICE;

namespace {

constexpr int32_t RIGHT_HAND = 1;
/// The first isle behind the player's own.
constexpr uint64_t NEIGHBOUR = 11;

class Profile : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    // Fetched after the game is entered, because the manager belongs to the running session. Later
    // changes of name, look and money are read from this same object.
    user = Get<UserManager>()->User();
  }

  template <class Manager>
  static Ref<Manager> Get() {
    return ::Game::Instance()->Get<Manager>();
  }
  static PopupController& Windows() { return IApp::Instance().PopupController(); }

  /// Once all of it is there.
  Ref<UserInfoView> Open(const Ref<UserData>& whose) {
    Get<GameFeatureRouterManager>()->ShowUserWindow(whose);
    const auto view = Windows().GetLastWindow<UserInfoWindow>()->GetBelow<UserInfoView>();
    // The name in the field is the sign that the data has arrived. Other parts, such as the
    // equipment, may come later and need a wait of their own.
    EXPECT_TRUE(test.RunFastUntil([&] { return view->NickField().GetText() == whose->Nick(); }));
    return view;
  }
  // The profile stays open beneath the editing window, so tests can close the latter and read the
  // result from the former.
  Ref<CultGenderNickSettingsView> OpenEditing() {
    Open(user)->EditButton().ClickedEvent();
    return Windows().GetLastWindow<UserInfoEditWindow>()->GetBelow<CultGenderNickSettingsView>();
  }
  void AskForNick(const CultGenderNickSettingsView& view, const char* nick) {
    view.NickInputField().Input().SetText(nick);
    view.ChangeNickButton().ClickedEvent();
  }
  // The callback writes into a local variable, so the function waits for it before it returns. One
  // id is asked for, hence the single entry at 0.
  Ref<UserData> Neighbour() {
    Ref<UserData> neighbour;
    Get<CacheManager>()->UsersBasic()->GetData(
        [&](int64_t, const std::vector<Ref<UserData>>& users) { neighbour = users.at(0); }, {NEIGHBOUR});
    EXPECT_TRUE(test.RunFastUntil([&] { return bool(neighbour); }));
    return neighbour;
  }
  /// The words of the alert that it opened, if it did.
  std::string WhatTheWorkshopSays() {
    Get<GameFeatureRouterManager>()->ShowCraft(0);
    // Finds the last dialog that is open, whoever opened it. An alert left from an earlier call
    // must be closed first, or its words would be returned again.
    const auto alert = Windows().GetLastWindow<DialogWindow>();
    return alert ? alert->WindowArgs()->Description : "";
  }
  // A row holds two texts, such as "Damage:" and "12": the first is compared with the title and a
  // colon, the second returned. Without a matching row the result is empty, so a wait on it simply
  // goes on.
  static std::string SkillOf(const UserInfoView& view, const std::string& title) {
    for (const auto& row : view.SkillsInfoBox().GetObject().AllBelow<SkillRow>()) {
      const auto texts = row->GetObject().AllBelow<Text>();
      if (texts.at(0)->GetText() == title + ":") {
        return texts.at(1)->GetText();
      }
    }
    return {};
  }
  // Asks the server's side what a fighter would bring into combat, as a check on the number the
  // profile shows. It counts on Do having run the function by the time it returns.
  int DamageInFight() {
    int damage = 0;
    server.Do([&] {
      const auto fighter = practice::FighterOf(server, practice::Hero::LUMI);
      damage = fighter.info.user_skills(Referee::DAMAGE).absolute_value();
    });
    return damage;
  }

  Ref<UserData> user;
};

// Follows one number through three states: 12 with the first weapon, 14 with the sword, 10 once
// the sword is worn out. What is left without a working weapon is thus 10, to which the first one
// added 2 and the sword 4.
TEST_F(Profile, WhatIsWornCountsUntilItIsWornOut) {
  const auto view = Open(user);
  const auto inventory = Get<InventoryManager>();
  const auto hand = view->EquipmentView().GetSlot(RIGHT_HAND);
  const auto old = hand->Artifact();
  ASSERT_TRUE(old);
  EXPECT_EQ(SkillOf(*view, "Damage"), "12");

  constexpr uint32_t FROSTFANG = 22;
  server.Do([&] { server.Remembered<practice::Items>().Give(FROSTFANG, 1); });
  Ref<ArtifactData> sword;
  ASSERT_TRUE(test.RunFastUntil([&] {
    // The sword is given on the server, so the client's inventory is searched again and again
    // until it turns up. A thing of another kind leaves the variable as it was.
    for (const auto& artifact : inventory->Model()->Artifacts()) {
      sword = artifact->ArtikulId() == FROSTFANG ? artifact : sword;
    }
    return bool(sword);
  }));
  // Equip is a routine that is started and not awaited. The changed skill tells that the server
  // has agreed and the profile has been refreshed.
  Routine::Start(inventory->Controller()->Equip(sword));
  ASSERT_TRUE(test.RunFastUntil([&] { return SkillOf(*view, "Damage") == "14"; }));
  EXPECT_EQ(hand->Artifact(), sword);
  EXPECT_EQ(DamageInFight(), 14);

  // A fight that it doesn't survive.
  server.Do([&] {
    auto& items = server.Remembered<practice::Items>();
    // With a durability of 1 a single Wear() brings it to 0, which is the edge at which the sword
    // stops counting.
    items.SetDurability(sword->ArtifactId(), 1);
    items.Wear();
  });
  ASSERT_TRUE(test.RunFastUntil([&] { return SkillOf(*view, "Damage") == "10"; }));
  EXPECT_EQ(sword->CurrentDurability(), 0);
  EXPECT_EQ(DamageInFight(), 10);

  // A worn-out thing can still be taken off, and the slot is empty afterwards: the first weapon
  // doesn't come back by itself.
  Routine::Start(inventory->Controller()->Unequip(sword));
  ASSERT_TRUE(test.RunFastUntil([&] { return !hand->Artifact(); }));
}

TEST_F(Profile, AGuestIsShownAsHeIs) {
  const auto neighbour = Neighbour();
  const auto view = Open(neighbour);
  // Open() has waited for the name alone; the guest's things arrive separately.
  ASSERT_TRUE(test.RunFastUntil([&] { return bool(view->EquipmentView().GetSlot(RIGHT_HAND)->Artifact()); }));
  EXPECT_FALSE(view->EditButton().GetObject().IsActive());
  EXPECT_TRUE(view->DuelButton().GetObject().IsActive());
  EXPECT_FALSE(view->EquipmentView().GetSlot(RIGHT_HAND)->IsEnabled()) << "his things are his";
  EXPECT_EQ(SkillOf(*view, "Damage"), "10");

  // Changed on the client's data after the profile was opened, so the button must look at the flag
  // when it is pressed and not when the view is built.
  neighbour->HideMedals = true;
  view->MedalButton().ClickEvent(view->MedalButton());
  EXPECT_TRUE(IsShownSoon("MEDALS/OWNER_HID_MEDALS"));

  // Of each player there is one profile.
  Open(user);
  Open(neighbour);
  // Three calls of Open() for two players leave two windows. The last call brings the guest's
  // first window back to the top, with the very same view in it.
  EXPECT_EQ(Windows().GetWindows<UserInfoWindow>().size(), 2u);
  EXPECT_EQ(Windows().TopWindow()->GetBelow<UserInfoView>(), view);
}

TEST_F(Profile, ANickThatIsTakenBringsOthers) {
  const auto view = OpenEditing();
  // Three attempts in a row, of which one reaches the server: the empty name and the player's own
  // are stopped before. "Yoshi" is sent and refused as taken, which opens the window with other
  // names.
  AskForNick(*view, "");
  AskForNick(*view, "Lumi");
  AskForNick(*view, "Yoshi");
  ASSERT_TRUE(test.RunFastUntil([] { return Windows().HasOpenWindow<ExistNickResolverWindow>(); }));
  EXPECT_EQ(Count(SERVICE, protocol::services::CHANGE_NICK), 1) << "nobody pays for no name, or for his own";
  const auto offer = Windows().GetLastWindow<ExistNickResolverWindow>();
  const auto variant = offer->GetBelow<NickVariantItemRow>();
  const std::string nick = variant->TextField().GetText();
  // Choosing a variant fills the input field and sends nothing. The change has to be asked for
  // again with the button.
  variant->OnConfirmSelect(nick);
  EXPECT_EQ(view->NickInputField().Input().GetText(), nick);

  view->ChangeNickButton().ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([&] { return user->Nick() == nick; }));
  // The balance of 330 is that after one payment, so the refused attempt has cost nothing. Money
  // and name are waited for separately, as they needn't change together.
  ASSERT_TRUE(test.RunFastUntil([&] { return user->Money()->money_real() == 330; })) << "once";
}

TEST_F(Profile, AChangeWhoseAnswerIsLostShowsInTheEnd) {
  const auto view = OpenEditing();
  // The delay keeps the answer on its way long enough for the line to be cut after the command has
  // arrived and before the player hears of it.
  server.SetFaults({.delay = std::chrono::seconds(5)});
  AskForNick(*view, "Starbeard");
  ASSERT_TRUE(test.RunUntil([&] { return Count(SERVICE, protocol::services::CHANGE_NICK) == 1; }));
  // The payment is open from the sending of the command until its outcome is known.
  EXPECT_TRUE(Get<UserManager>()->Payer()->IsPaying());
  server.Cut();
  // The delay is lifted after the cut, so it doesn't hold up the new connection through which the
  // name finally comes.
  server.SetFaults({});
  ASSERT_TRUE(test.RunFastUntil([&] { return user->Nick() == "Starbeard"; }));
  // The lost answer must not leave the payment open for ever: once the new name is known, the
  // payer is free again.
  EXPECT_FALSE(Get<UserManager>()->Payer()->IsPaying());
  Windows().Close<UserInfoEditWindow>(WindowCloseReason::button);
  const auto profile = Windows().GetLastWindow<UserInfoWindow>()->GetBelow<UserInfoView>();
  EXPECT_EQ(profile->NickField().GetText(), "Starbeard");
}

TEST_F(Profile, AnotherCultIsTriedOnAndPaidFor) {
  const auto view = OpenEditing();
  const auto look = user->Apr();
  view->Cults().SelectByIndex(2);
  // Kept to compare at the end: the picture that was tried on must be the one the profile shows
  // after the purchase.
  const std::string tried = view->Avatar().AssetId();
  EXPECT_EQ(user->Apr(), look) << "only tried on";
  // The button first asks for confirmation; the look changes after YES has been pressed and the
  // server has answered.
  view->ChangeCultGenderButton().ClickedEvent();
  Finger(test).Tap(DialogWindow::YES_LABEL());
  ASSERT_TRUE(test.RunFastUntil([&] { return user->Apr() != look; }));
  EXPECT_EQ(user->CultDic()->cult_id(), view->Cults().Elements().at(2)->Args()->CultDic->cult_id());
  Windows().Close<UserInfoEditWindow>(WindowCloseReason::button);
  const auto profile = Windows().GetLastWindow<UserInfoWindow>()->GetBelow<UserInfoView>();
  EXPECT_EQ(profile->Avatar().AssetId(), tried);
}

TEST_F(Profile, AnIsleIsVisitedFromItsOwnersMenu) {
  const auto neighbour = Neighbour();
  // Builds the menu anew with each call, since its entries depend on where the player is at that
  // moment. ElementsAre checks their order as well.
  const auto offered = [](const Ref<UserData>& whom) {
    std::vector<std::string> titles;
    for (const auto& element : UserMenu::GetElements(UserMenuContext(whom))) {
      titles.push_back(element->Title());
    }
    return titles;
  };
  EXPECT_THAT(offered(user), testing::ElementsAre("Who is that?"));
  EXPECT_THAT(offered(neighbour), testing::ElementsAre("Who is that?", "Visit", "Send a gift"));

  IApp::Instance().ContextMenuController().Show<UserContextMenu>(
      ContextMenuId::Users, Make<UserMenuContext>(neighbour), {640, 360});
  test.Advance(0.5);
  // The text below the sign counts, too.
  Finger(test).Tap("Visit");
  const auto world = Get<WorldManager>()->Model();
  // The number 11 was used as the player's id in Neighbour() and is the id of his isle here. A
  // change of the constant has to suit both.
  ASSERT_TRUE(test.RunFastUntil([&] { return world->CurrentIsle()->Id() == NEIGHBOUR; }));
  EXPECT_THAT(offered(neighbour), testing::ElementsAre("Who is that?", "Send a gift"));
}

TEST_F(Profile, ADiscountOnNamesLeadsToWhereTheyAreChanged) {
  const auto row = std::make_shared<protocol::dic::DiscountsDic>();
  row->set_target_id(protocol::consts::CHANGE_NICK_CULT_GENDER);
  const auto discount = Make<DiscountData>(60.0f, row);
  // The first round starts with no window open, the second with the profile that the first has
  // left behind. The single profile counted at the end shows that it was used again.
  for (const char* when : {"anew", "in an open profile"}) {
    discount->Action();
    ASSERT_TRUE(Windows().HasOpenWindow<UserInfoEditWindow>()) << when;
    Windows().Close<UserInfoEditWindow>(WindowCloseReason::button);
    EXPECT_TRUE(test.RunFastUntil([] { return !Windows().HasOpenWindow<UserInfoEditWindow>(); }));
  }
  EXPECT_EQ(Windows().GetWindows<UserInfoWindow>().size(), 1u);
}

TEST_F(Profile, RatingsMayBeWantedBeforeTheyHaveCome) {
  // Open() is avoided on purpose of the test: it would wait for the data, while here the button is
  // pressed at once and the list must fill itself later.
  Get<GameFeatureRouterManager>()->ShowUserWindow(Neighbour());
  const auto view = Windows().GetLastWindow<UserInfoWindow>()->GetBelow<UserInfoView>();
  view->RatingButton().ClickedEvent();
  const auto& ratings = view->RatingInfoBox();
  EXPECT_TRUE(
      test.RunFastUntil([&] { return !ratings.GetObject().AllBelow<TitleIconValueBackground>().empty(); }));
}

TEST_F(Profile, TheWorkshopOpensAtItsLevel) {
  // The level is set on the client's data, without the server. Level 2 is the last that is turned
  // away and 3 the first that is let in.
  user->SetLevel(2);
  EXPECT_EQ(WhatTheWorkshopSays(), "The workshop opens at level 3.");
  EXPECT_FALSE(Windows().HasOpenWindow<CraftWindow>());
  // Without this the alert from level 2 would still be found, and the check for no words would
  // fail.
  Windows().CloseAllForce();
  user->SetLevel(3);
  EXPECT_EQ(WhatTheWorkshopSays(), "");
  EXPECT_TRUE(Windows().HasOpenWindow<CraftWindow>());
}

}  // namespace
