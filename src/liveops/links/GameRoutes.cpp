/*
 * Holds the table of words that a link's path can use, each with the function that opens a window
 * or travels to an isle. DefaultGameLocator finds the nodes by word, asks their `IsThere` before
 * the first step and then runs them in turn; the Outcome of each decides whether the next one
 * runs. Journeys are coroutines that wait for the arrival, so that windows open only at the goal.
 * The templates turn constants into plain functions, which is what the table can hold.
 */
#include "liveops/links/GameRoutes.h"

#include <algorithm>
#include <functional>

#include "combat/battles/BattlesWindow.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "engine/text/ParseNumber.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "items/collections/CollectionsWindow.h"
#include "items/craft/CraftWindow.h"
#include "items/endless/EndlessPaymentOptionsListManager.h"
#include "player/menu/MenuWindow.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "protocol/Names.h"
#include "session/isles/WorldModel.h"
#include "session/managers/BankManager.h"
#include "session/managers/BlitzTournamentManager.h"
#include "session/managers/BossManager.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DailyQuestsManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/GuideManager.h"
#include "session/managers/SmallGamesManager.h"
#include "session/managers/TournamentsManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

namespace routes {

namespace {

using enum Outcome;
using protocol::small_games::SlotMachineType;
using OptionType = protocol::dic::OptionTypesDic_OptionType;

PopupController& Windows(const Step& step) { return step.Game->Application().PopupController(); }
Ref<UserData> User(const Step& step) { return step.Game->Get<UserManager>()->User(); }

/// Null if it is missing, which is reported.
const std::string* TryGetRequiredArg(const Step& step, std::string_view name) {
  const auto found = step.Link.Args.find(name);
  if (found == step.Link.Args.end()) {
    Debug::LogError("PathNode_{0}_requires {1} arg", step.Name, name);
    return nullptr;
  }
  // Points into the arguments of the step's link, so it is valid only as long as that step.
  return &found->second;
}

/// "DiamondMachine" or "1".
template <class Enum>
std::optional<Enum> ParseMember(std::string_view text) {
  // Names are compared in the form that ProgramName gives them. Text that matches none is read as
  // a number, which is taken as it is, without a look at the members. None if it is neither.
  const auto& type = *google::protobuf::GetEnumDescriptor<Enum>();
  for (int i = 0; i < type.value_count(); ++i) {
    if (protocol::ProgramName(type.value(i)->name()) == text) {
      return static_cast<Enum>(type.value(i)->number());
    }
  }
  const auto number = ParseNumber<int>(text);
  return number ? std::optional(static_cast<Enum>(*number)) : std::nullopt;
}

// ---- Journeys

/// The camera has come to rest on this isle.
bool IsOn(const world::WorldModel& world, uint64_t isle, protocol::consts::LocationTypes type) {
  // The type is compared as well as the id, because a player's isle and a clan's isle are named by
  // ids of different kinds, which may be equal.
  return world.CurrentIsle() && world.CurrentIsle()->Id() == isle && world.CurrentLocationType() == type &&
         !world.IsMovingOnWorldLevel;
}

/// Whoever has gone elsewhere meanwhile isn't surprised by the rest of the link when he comes by later.
constexpr float LONGEST_JOURNEY_SECONDS = 30;

// Takes the check by value, since the coroutine goes on after the caller's expression has ended.
// The check is asked once more after the wait, to tell an arrival from time run out: there after
// 12 seconds, the way goes on; not there after 30, it ends, and "/home/bank" opens no bank.
Task<Outcome> Reach(std::function<bool()> isThere) {
  const auto left = Make<BackTime>(LONGEST_JOURNEY_SECONDS);
  co_await Until([isThere, left] { return isThere() || left->Backtime() <= 0; });
  co_return isThere() ? GOES_ON : ENDS;
}

Task<Outcome> GoHome(Step step) {
  const auto world = step.Game->Get<WorldManager>();
  const auto isHome = [model = world->Model()] {
    return IsOn(*model, model->User()->UserId(), protocol::consts::USER_ISLE);
  };
  // At home already, no flight is started, and the check in Reach holds from the start.
  if (!isHome()) {
    world->GoHome();
  }
  // A flight to elsewhere may have to end first.
  co_return co_await Reach(isHome);
}

Task<Outcome> GoToClan(Step step) {
  // An id of 0 stands for no clan. The player then gets an alert instead of a flight, and the next
  // steps run wherever the player is.
  const uint64_t clan = User(step)->ClanId();
  if (clan == 0) {
    const auto args = Make<AlertArgs>();
    args->Description = GameLocalization::GetValue("RATINGS/NO_CLAN_ANNOTATION");
    // What comes next would hide it.
    const auto alert = Alert::Show(args);
    co_await Raised(alert->onClose);
    co_return GOES_ON;
  }
  const auto world = step.Game->Get<WorldManager>();
  // Keeps the clan's id from the start of the journey, so the goal stays the same while it waits.
  const auto isThere = [model = world->Model(), clan] {
    return IsOn(*model, clan, protocol::consts::CLAN_ISLE);
  };
  if (!isThere()) {
    world->GoToClanIsleById(clan);
  }
  co_return co_await Reach(isThere);
}

// ---- The own isle's buildings

template <protocol::consts::UserBuildingTypes TYPE>
bool IsBuilt(IGame& game) {
  // False without an own isle in the model, too. As the `IsThere` of a node, this refuses the
  // whole link, even if the building is its last word.
  const auto isle = game.Get<WorldManager>()->Model()->OwnUserIsle;
  return isle && isle->Model()->TryGetConstructedBuilding(TYPE);
}

template <protocol::consts::UserBuildingTypes TYPE>
Outcome OpenBuilding(const Step& step) {
  // The isle is looked up again, because journeys earlier in the link may have taken time since
  // IsBuilt was asked.
  const auto isle = step.Game->Get<WorldManager>()->Model()->OwnUserIsle;
  return isle && isle->TryOpenBuildingByType(TYPE) ? GOES_ON : FAILED;
}

// ---- Windows

/// An open menu changes its tab.
template <SelectedTab TAB>
Outcome OpenMenu(const Step& step) {
  const auto open = Windows(step).GetWindows<MenuWindow>();
  if (open.empty()) {
    Windows(step).Show<MenuWindow>(Make<MenuWindowArgs>(TAB));
  } else {
    // The word "menu" comes with `undefined`: an open menu then keeps its tab and is only brought
    // to the front.
    if (TAB != SelectedTab::undefined) {
      open.front()->SelectTab(TAB);
    }
    Windows(step).BringWindowToFront(*open.front());
  }
  return GOES_ON;
}

Outcome OpenCollections(const Step& step) {
  const auto args = Make<CollectionsWindowArgs>();
  args->Owner = args->LoggedUser = User(step);
  Windows(step).Show<CollectionsWindow>(args);
  return GOES_ON;
}

Outcome OpenBank(const Step& step) {
  // `option_type` may be a member's name or its number. The way ends here in each case, so words
  // behind "bank" aren't run.
  const std::string* type = TryGetRequiredArg(step, "option_type");
  if (!type) {
    return FAILED;
  }
  if (const auto option = ParseMember<OptionType>(*type)) {
    step.Game->Get<BankManager>()->ShowBankWindow(*option, WindowOpenReasonSource::GameActivityLocator);
  }
  return ENDS;
}

Outcome OpenQuests(const Step& step) {
  // The first call only reports a missing argument; ReadNumber then reads the value. Without a
  // number no window opens and the way ends.
  const auto category =
      TryGetRequiredArg(step, "category_id") ? ReadNumber(step.Link, "category_id") : std::nullopt;
  if (!category) {
    return ENDS;
  }
  step.Game->Get<DailyQuestsManager>()->ShowDailyQuestsWindow(*category);
  return GOES_ON;
}

template <SlotMachineType TYPE>
Outcome OpenMachine(const Step& step) {
  step.Game->Get<SmallGamesManager>()->ShowSmallGamesWindow(TYPE);
  return GOES_ON;
}

Outcome OpenNamedMachine(const Step& step) {
  // Takes the machine from the link, by name or number, where OpenMachine has it fixed by the
  // word. Without one the step fails and the rest is dropped.
  const std::string* text = TryGetRequiredArg(step, "machine_id");
  const auto machine = text ? ParseMember<SlotMachineType>(*text) : std::nullopt;
  if (!machine) {
    return FAILED;
  }
  step.Game->Get<SmallGamesManager>()->ShowSmallGamesWindow(*machine);
  return GOES_ON;
}

bool HasEndlessOptions(IGame& game) {
  // The order matters: the controller is asked for only if there is a manager, and the model only
  // if there is a controller.
  const auto manager = game.Get<EndlessPaymentOptionsListManager>();
  return manager && manager->Controller() && manager->Model()->IsAvail();
}

Outcome OpenEndlessOptions(const Step& step) {
  // Relies on HasEndlessOptions, which stands in the same row of the table and is asked before the
  // link's first step.
  step.Game->Get<EndlessPaymentOptionsListManager>()->Controller()->RequestForShow();
  return GOES_ON;
}

/// Calls one of a manager's doors.
template <auto DOOR, auto... ARGS, class Manager, class... Params>
Outcome CallDoor(const Step& step, void (Manager::*)(Params...)) {
  ((*step.Game->Get<Manager>()).*DOOR)(Params(ARGS)...);
  return GOES_ON;
}
// `DOOR` is a method of a manager. It is passed on as a value as well, so that CallDoor can deduce
// the manager and the parameter types from it, and the table needs to name the method alone.
// `ARGS` must match the parameters in number, and each is converted to its parameter's type:
// ShowTournamentWindow gets none, ShowBlitzTournamentWindow gets `WindowState::Default`. Default
// arguments don't help here, since a pointer to a method doesn't carry them.
template <auto DOOR, auto... ARGS>
Outcome Door(const Step& step) {
  return CallDoor<DOOR, ARGS...>(step, DOOR);
}

using Router = GameFeatureRouterManager;
using namespace protocol::consts;

// The columns are the word, `Open`, `Travel` and `IsThere`. A journey has null for `Open`, and a
// window with a condition needs null for `Travel` to reach the last column. Lambdas here must not
// capture anything, or they wouldn't convert to function pointers. Of two rows with the same word,
// Find would give the first.
const Node NODES[] = {
    {"idle", [](const Step&) { return GOES_ON; }},
    {"home", nullptr, GoHome},
    {"clan_home", nullptr, GoToClan},
    {"user_info",
     [](const Step& step) {
       step.Game->Get<Router>()->ShowUserWindow(User(step));
       return GOES_ON;
     }},
    {"cave_building", OpenBuilding<BUILDING_CAVE>, nullptr, IsBuilt<BUILDING_CAVE>},
    {"arena_building", OpenBuilding<BUILDING_ARENA>, nullptr, IsBuilt<BUILDING_ARENA>},
    {"tree_building", OpenBuilding<BUILDING_TREE>, nullptr, IsBuilt<BUILDING_TREE>},
    {"market_building", OpenBuilding<BUILDING_SHOP>, nullptr, IsBuilt<BUILDING_SHOP>},
    {"magic_school_building", OpenBuilding<BUILDING_SCHOOL>, nullptr, IsBuilt<BUILDING_SCHOOL>},
    {"tournaments", Door<&TournamentsManager::ShowTournamentWindow>},
    {"blitz_tournaments",
     Door<&BlitzTournamentManager::ShowBlitzTournamentWindow, BlitzTournamentManager::WindowState::Default>},
    {"vortex_info", Door<&Router::ShowVortexWindow>},
    {"boss_list", Door<&BossManager::ShowBossListWindow>},
    {"auchan", Door<&Router::ShowAuchan>},
    // At every level, unlike `ShowCraft`.
    {"craft",
     [](const Step& step) {
       Windows(step).Show<CraftWindow>(Make<CraftWindowArgs>());
       return GOES_ON;
     }},
    {"common_ratings",
     [](const Step& step) {
       step.Game->Get<Router>()->ShowRatingWindow();
       return GOES_ON;
     }},
    {"slots", OpenNamedMachine},
    {"slots_diamond", OpenMachine<protocol::small_games::DIAMOND_MACHINE>},
    {"slots_onyx", OpenMachine<protocol::small_games::ONYX_MACHINE>},
    // Stored links spell it with a Cyrillic letter.
    {"clan_man\u0430gement", Door<&ClansManager::ShowClanOfficeWindow>},
    {"collections", OpenCollections},
    {"bank", OpenBank},
    {"endless_options_list", OpenEndlessOptions, nullptr, HasEndlessOptions},
    {"daily_quests", OpenQuests},
    {"daily_rewards", Door<&SmallGamesManager::ShowDailyRewardsWindow>},
    {"menu", OpenMenu<SelectedTab::undefined>},
    {"menu_settings", OpenMenu<SelectedTab::menu_settings>},
    {"guide_settings", Door<&GuideManager::ShowControlWindow>},
    {"feedback", OpenMenu<SelectedTab::feedback>},
    {"notifications", OpenMenu<SelectedTab::notifications>},
    {"sync", OpenMenu<SelectedTab::save_progress>},
    {"save_progress", OpenMenu<SelectedTab::save_progress>},
    {"battles_list",
     [](const Step& step) {
       Windows(step).Show<BattlesWindow>(Make<BattlesWindowArgs>());
       return GOES_ON;
     }},
};

}  // namespace

const Node* Find(std::string_view name) {
  // Compares whole words, and case counts. The result points into the static table, so a path may
  // keep it while its journeys wait.
  const auto found = std::ranges::find(NODES, name, &Node::Name);
  return found == std::end(NODES) ? nullptr : found;
}

std::optional<uint32_t> ReadNumber(const Link& link, std::string_view name) {
  // A missing argument and one that is no number look the same to the caller. Whoever wants the
  // first reported asks TryGetRequiredArg before, as OpenQuests does.
  const auto found = link.Args.find(name);
  return found == link.Args.end() ? std::nullopt : ParseNumber<uint32_t>(found->second);
}

}  // namespace routes
