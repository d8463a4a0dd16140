/*
 * Supplies the buttons of the developer menu as a fixed table that pairs a check with an action.
 * Many rows go straight to a call that some feature has filled in; others load test scenes, write
 * to the log or hand home-made events to the client's services. The menu asks the check before it
 * offers a button, so the actions rely on it and don't test their calls again.
 */
#include "ui/dev/DevMenuOperations.h"

#include "engine/device/Notifications.h"
#include "engine/io/Preferences.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "engine/text/ParseNumber.h"
#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/BillingProviderId.h"
#include "framework/Debug.h"
#include "net/errors/FeatureCalls.h"
#include "net/manager/SessionCalls.h"
#include "net/services/BalanceService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SystemService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSystem.pb.h"
#include "resources/GameResourcesManager.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/dev/DevMenuUnlocker.h"
#include "ui/dev/GameConsole.h"
#include "ui/preloader/PreloaderView.h"
#include "ui/windows/PopupController.h"

// Created at first use, so whoever fills in a call early needn't care about the order in which
// static objects are set up.
DevMenuCalls& DevMenuCalls::Get() {
  static DevMenuCalls calls;
  return calls;
}

namespace {

bool Always() { return true; }

// The class in the member pointer picks the instance: &SessionCalls::RestartGame is looked up in
// SessionCalls::Get(), &DevMenuCalls::Level in DevMenuCalls::Get(). One helper thus serves all the
// groups of calls.
template <class Calls, class Call>
const Call& Find(Call Calls::*call) {
  return Calls::Get().*call;
}

// The call is a template argument because the table holds plain function pointers, which can't
// capture anything. The question is asked anew each time, so a call that is filled in later counts
// from then on.
template <auto CALL>
bool Has() {
  return static_cast<bool>(Find(CALL));
}

// Drops the text, which is there only to fit the signature of DevMenuOperation::run. A row that
// uses it needs Has for the same call as its check.
template <auto CALL>
void Call(const std::string&) {
  Find(CALL)();
}

// Each of these three takes the place of the world and of the other two. A further scene opened
// through LoadInPlaceOfWorld has to join the list there as well, or it would stay loaded behind
// the next one.
constexpr std::string_view SPELL_SCENE = "Temp/SpellScene";
constexpr std::string_view FIGHT_BARS_SCENE = "Temp/FightBarsScene";
constexpr std::string_view ASSETS_SCENE = "Temp/AssetsScene";

void LoadInPlaceOfWorld(std::string_view scene) {
  // What they show ends with the world.
  IApp::Instance().PopupController().CloseAllForce();
  for (const std::string_view shown :
       {std::string_view("WorldScene"), SPELL_SCENE, FIGHT_BARS_SCENE, ASSETS_SCENE}) {
    // The scene about to be loaded is in the list too, so choosing the same one again starts it
    // afresh instead of adding a second copy.
    SceneLoader::Get().Unload(shown);
  }
  SceneLoader::Get().Load(scene);
  // While the game hasn't started, the loading screen would cover it.
  if (const auto preloader = World::Get().Find<PreloaderView>()) {
    preloader->GetObject().SetActive(false);
  }
  IApp::Instance().AppCanvas().DevMenuUnlocker().Hide();
}

// Unlike the scenes that go through LoadInPlaceOfWorld, this one is added to what is loaded: the
// world and the open windows stay.
void LoadPicturesScene(const std::string&) {
  SceneLoader::Get().Load("Temp/PicturesScene");
  IApp::Instance().AppCanvas().DevMenuUnlocker().Hide();
}

void LoadSpellScene(const std::string&) { LoadInPlaceOfWorld(SPELL_SCENE); }
void LoadFightBarsScene(const std::string&) { LoadInPlaceOfWorld(FIGHT_BARS_SCENE); }
void LoadAssetsScene(const std::string&) { LoadInPlaceOfWorld(ASSETS_SCENE); }

// The provider is a template argument, so that each choice becomes a plain function for the table.
// Both rows check RestartGame, which is called here untested.
template <BillingProviderId BILLING>
void RestartWithBilling(const std::string&) {
  Preferences::Get().SetInt("defaultBillingId", static_cast<int32_t>(BILLING));
  // Saved before the restart, so that the choice is already stored when the game comes up again.
  Preferences::Get().Save();
  SessionCalls::Get().RestartGame();
}

/// As if the server had ended the session.
void EmulateDisconnectCode(const std::string&) {
  ServiceFactory::GetService<SystemService>()->EmulateDisconect(protocol::system::SESSION_TIMEOUT);
}

// The next two change only what this client shows.

void EncreaseUserResources(const std::string&) {
  // Marks the balances that this event leaves alone.
  constexpr double UNCHANGED = -1;
  auto change = std::make_shared<protocol::balance::ProtoResourcesChangedEvt>();
  auto& value = *change->mutable_current_value();
  value.set_money_game(UNCHANGED);
  value.set_energy(UNCHANGED);
  value.set_new_resource(UNCHANGED);
  value.set_colossus_fragments(UNCHANGED);
  // One less than the present amount: 5 becomes 4. From 1 the result would be 0, and UNCHANGED
  // goes out instead; from 0 the subtraction itself gives -1, the same marker. RealMoney must be
  // filled in, which the table checks.
  const double money = DevMenuCalls::Get().RealMoney() - 1;
  value.set_money_real(money == 0 ? UNCHANGED : money);
  ServiceFactory::GetService<BalanceService>()->ChangeBalance(change);
}

void EncreaseUserLevel(const std::string&) {
  auto level = std::make_shared<protocol::main::ProtoNewLevelEvt>();
  // One above what the game reports now, so repeated presses climb step by step as long as Level
  // follows the event.
  level->set_level(DevMenuCalls::Get().Level() + 1);
  ServiceFactory::GetService<MainService>()->SetLevel(level);
}

void GotoUserIsle(const std::string& input) {
  // The whole 64-bit range is accepted, as ids are unsigned. Text that doesn't parse ends in a
  // warning and goes nowhere.
  if (const auto userId = ParseNumber<uint64_t>(input)) {
    FeatureCalls::Get().GoToUserIsle(*userId);
  } else {
    Debug::LogWarning("Can't parse userId {}", input);
  }
}

// The input is the name of the channel; the answer appears only in the log.
void LogNotificationChannel(const std::string& input) {
  Debug::Log("Notifications {}", Notifications::Get().IsChannelEnabled(input) ? "True" : "False");
}

void ScheduleNotification(const std::string& input) {
  const auto seconds = ParseNumber<int32_t>(input);
  if (!seconds) {
    Debug::LogWarning("Can't parse seconds {}", input);
    return;
  }
  Debug::Log("Dev menu: schedule notification with delay {} seconds", *seconds);
  // The due time is absolute and in milliseconds: an input of 15 gives now plus 15000. The 64-bit
  // factor widens the product, which would overflow 32 bits from 2147484 seconds on.
  Notifications::Get().Schedule({.id = 500,
                                 .title = "Test notification",
                                 .text = "Test body",
                                 .dueAt = Time::UtcMillis() + *seconds * int64_t{1000}});
}

void LogResources(const std::string&) { Debug::Log(GameResourcesManager::GetResourcesInfoString()); }

void ShowConsole(const std::string&) { IApp::Instance().AppCanvas().GameConsole().Show(); }
// The order matters: the application is reached only once it is known to be there. A disabled
// console turns the button off, since its Show would do nothing.
bool IsConsoleEnabled() { return IApp::IsThere() && IApp::Instance().AppCanvas().GameConsole().IsEnabled(); }

// A row holds the name, the first text of the input field, the check and the action. A null text
// gives a plain button, any other a button with a field. The buttons are made in this order, but
// those with a field go into a container of their own.
constexpr DevMenuOperation OPERATIONS[] = {
    {"Restart the game", nullptr, Has<&SessionCalls::RestartGame>, Call<&SessionCalls::RestartGame>},
    {"Restart with the store", nullptr, Has<&SessionCalls::RestartGame>,
     RestartWithBilling<BillingProviderId::Uiap>},
    {"Restart with the web bank", nullptr, Has<&SessionCalls::RestartGame>,
     RestartWithBilling<BillingProviderId::Zn>},
    {"End the session", nullptr, Always, EmulateDisconnectCode},
    {"Stop the fight", nullptr, Has<&DevMenuCalls::StopCurrentCombat>,
     Call<&DevMenuCalls::StopCurrentCombat>},
    {"Watch the clan's fight", nullptr, Has<&DevMenuCalls::RunViewModeClanCombat>,
     Call<&DevMenuCalls::RunViewModeClanCombat>},
    {"Change the diamonds", nullptr, Has<&DevMenuCalls::RealMoney>, EncreaseUserResources},
    {"Raise the level", nullptr, Has<&DevMenuCalls::Level>, EncreaseUserLevel},
    {"Buy the next level", nullptr, Has<&DevMenuCalls::BuyNextLevel>, Call<&DevMenuCalls::BuyNextLevel>},
    {"Evening clouds", nullptr, Has<&DevMenuCalls::SetCustomClouds>, Call<&DevMenuCalls::SetCustomClouds>},
    {"Usual clouds", nullptr, Has<&DevMenuCalls::SetDefaultClouds>, Call<&DevMenuCalls::SetDefaultClouds>},
    {"Animations", nullptr, Always, LoadSpellScene},
    {"Pictures", nullptr, Always, LoadPicturesScene},
    {"Textures", nullptr, Has<&DevMenuCalls::RandomAppearanceImage>, LoadAssetsScene},
    {"Fight bars", nullptr, Always, LoadFightBarsScene},
    {"Log what is loaded", nullptr, Always, LogResources},
    {"Console", nullptr, IsConsoleEnabled, ShowConsole},
    {"Go to isle", "8920", Has<&FeatureCalls::GoToUserIsle>, GotoUserIsle},
    {"Notify in seconds", "15", Always, ScheduleNotification},
    {"Is channel on?", "chanel name", Always, LogNotificationChannel},
    {"Show an ad", "Placement_Victory_Bonus", Has<&DevMenuCalls::ShowVideoAd>,
     Call<&DevMenuCalls::ShowVideoAd>},
};

}  // namespace

// The rows live as long as the program, so the menu's items may keep pointers to them.
std::span<const DevMenuOperation> DevMenuOperations() { return OPERATIONS; }
