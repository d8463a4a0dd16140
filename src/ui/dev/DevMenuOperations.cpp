#include "ui/dev/DevMenuOperations.h"

#include <charconv>
#include <optional>

#include "engine/device/Notifications.h"
#include "engine/io/Preferences.h"
#include "engine/scene/SceneLoader.h"
#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/BillingProviderId.h"
#include "framework/Debug.h"
#include "net/services/BalanceService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SystemService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSystem.pb.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/dev/DevMenuGame.h"
#include "ui/dev/GameConsole.h"

namespace {

template <class T>
std::optional<T> Parse(const std::string& text) {
  T value = 0;
  const char* end = text.data() + text.size();
  const auto [rest, fault] = std::from_chars(text.data(), end, value);
  return fault == std::errc() && rest == end && !text.empty() ? std::optional(value) : std::nullopt;
}

bool Always() { return true; }

template <auto MEMBER>
bool Has() {
  return static_cast<bool>(DevMenuGame::Get().*MEMBER);
}

template <auto MEMBER>
void Call(const std::string&) {
  (DevMenuGame::Get().*MEMBER)();
}

void LoadSpellScene(const std::string&) {
  SceneLoader::Get().Unload("WorldScene");
  SceneLoader::Get().Load("Temp/SpellScene");
}

template <BillingProviderId BILLING>
void RestartWithBilling(const std::string&) {
  Preferences::Get().SetInt("defaultBillingId", static_cast<int32_t>(BILLING));
  Preferences::Get().Save();
  DevMenuGame::Get().Restart();
}

/// As if the server had ended the session.
void EmulateDisconnectCode(const std::string&) {
  ServiceFactory::GetService<SystemService>()->ConnectionClosedEvent(protocol::system::SESSION_TIMEOUT);
}

// The next two change only what this client shows.

void EncreaseUserResources(const std::string&) {
  constexpr double UNCHANGED = -1;
  auto change = std::make_shared<protocol::balance::ProtoResourcesChangedEvt>();
  auto& value = *change->mutable_current_value();
  value.set_money_game(UNCHANGED);
  value.set_energy(UNCHANGED);
  value.set_new_resource(UNCHANGED);
  value.set_colossus_fragments(UNCHANGED);
  const double money = DevMenuGame::Get().RealMoney() - 1;
  value.set_money_real(money == 0 ? UNCHANGED : money);
  ServiceFactory::GetService<BalanceService>()->ChangeBalance(change);
}

void EncreaseUserLevel(const std::string&) {
  auto level = std::make_shared<protocol::main::ProtoNewLevelEvt>();
  level->set_level(DevMenuGame::Get().Level() + 1);
  ServiceFactory::GetService<MainService>()->SetLevel(level);
}

void GotoUserIsle(const std::string& input) {
  if (const auto userId = Parse<uint64_t>(input)) {
    DevMenuGame::Get().GotoUserIsle(*userId);
  } else {
    Debug::LogWarning("Can't parse userId {}", input);
  }
}

void LogNotificationChannel(const std::string& input) {
  Debug::Log("Notifications {}", Notifications::Get().IsChannelEnabled(input) ? "True" : "False");
}

void ScheduleNotification(const std::string& input) {
  const auto seconds = Parse<int32_t>(input);
  if (!seconds) {
    Debug::LogWarning("Can't parse seconds {}", input);
    return;
  }
  Debug::Log("Dev menu: schedule notification with delay {} seconds", *seconds);
  Notifications::Get().Schedule({.id = 500,
                                 .title = "Test notification",
                                 .text = "Test body",
                                 .dueAt = Time::UtcMillis() + *seconds * int64_t{1000}});
}

void ShowConsole(const std::string&) { IApp::Instance().AppCanvas().GameConsole().Show(); }
bool IsConsoleEnabled() { return IApp::IsThere() && IApp::Instance().AppCanvas().GameConsole().IsEnabled(); }

using Game = DevMenuGame;
constexpr DevMenuOperation OPERATIONS[] = {
    {"Restart the game", nullptr, Has<&Game::Restart>, Call<&Game::Restart>},
    {"Restart with the store", nullptr, Has<&Game::Restart>, RestartWithBilling<BillingProviderId::Uiap>},
    {"Restart with the web bank", nullptr, Has<&Game::Restart>, RestartWithBilling<BillingProviderId::Zn>},
    {"End the session", nullptr, Always, EmulateDisconnectCode},
    {"Stop the fight", nullptr, Has<&Game::StopCurrentCombat>, Call<&Game::StopCurrentCombat>},
    {"Watch the clan's fight", nullptr, Has<&Game::RunViewModeClanCombat>,
     Call<&Game::RunViewModeClanCombat>},
    {"Change the diamonds", nullptr, Has<&Game::RealMoney>, EncreaseUserResources},
    {"Raise the level", nullptr, Has<&Game::Level>, EncreaseUserLevel},
    {"Buy the next level", nullptr, Has<&Game::BuyNextLevel>, Call<&Game::BuyNextLevel>},
    {"Evening clouds", nullptr, Has<&Game::SetCustomClouds>, Call<&Game::SetCustomClouds>},
    {"Usual clouds", nullptr, Has<&Game::SetDefaultClouds>, Call<&Game::SetDefaultClouds>},
    {"Animations", nullptr, Always, LoadSpellScene},
    {"Console", nullptr, IsConsoleEnabled, ShowConsole},
    {"Go to isle", "8920", Has<&Game::GotoUserIsle>, GotoUserIsle},
    {"Notify in seconds", "15", Always, ScheduleNotification},
    {"Is channel on?", "chanel name", Always, LogNotificationChannel},
    {"Show an ad", "Placement_Victory_Bonus", Has<&Game::ShowVideoAd>, Call<&Game::ShowVideoAd>},
};

}  // namespace

std::span<const DevMenuOperation> DevMenuOperations() { return OPERATIONS; }
