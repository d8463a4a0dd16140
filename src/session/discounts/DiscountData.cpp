/*
 * Makes a discount from its static row and the seconds that it still lasts, and gives it an action
 * that leads the player to what is cheaper. The action comes from a table of plain functions,
 * indexed by the row's target id. Those functions fetch their managers only when they run, so a
 * discount can be made without touching them.
 */
#include "session/discounts/DiscountData.h"

#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "framework/ToastTheme.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicBank.pb.h"
#include "session/isles/UserIsle.h"
#include "session/isles/WorldModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/AprsManager.h"
#include "session/managers/BankManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"
#include "session/managers/UserInfoWindowArgs.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/BaseWindowArgs.h"

namespace {

using protocol::dic::OptionTypesDic;

enum Accounts : uint32_t { BATTLE_ACCOUNT = 1, TRADE_ACCOUNT = 5 };

template <class Manager>
Ref<Manager> Get() {
  return Game::Instance()->Get<Manager>();
}

Ref<UserData> Player() { return Get<UserManager>()->User(); }

// The building is a template argument because the table holds functions without parameters;
// `OpenBank` and `OpenAccount` take theirs the same way.
template <protocol::consts::UserBuildingTypes BUILDING>
void OpenBuilding() {
  const auto world = Get<WorldManager>()->Model();
  // Without a world, or without an isle of the player's own in it, the call does nothing.
  if (const auto isle = world ? world->OwnUserIsle : Ref<world::UserIsle>()) {
    isle->TryOpenBuildingByType(BUILDING);
  }
}

template <OptionTypesDic::OptionType OPTIONS>
void OpenBank() {
  Get<BankManager>()->ShowBankWindow(OPTIONS, WindowOpenReasonSource::Discounts);
}

template <Accounts ACCOUNT>
void OpenAccount() {
  Get<AccountsManager>()->TryShowAccountWindow(ACCOUNT);
}

void EditProfile() {
  const auto args = Make<UserInfoWindowArgs>(Player());
  // This flag is all that sets the call apart from the table's entry that just shows the player's
  // window, so it has to be set before the arguments are handed over.
  args->IsForEditing = true;
  Get<GameFeatureRouterManager>()->ShowUserWindow(args);
}

void TellThatItComes() {
  IApp::Instance().ToastController().Show(ToastTheme::Info,
                                          GameLocalization::GetValue("FEATURE_IN_DEVELOPMENT"));
}

/// By `DiscountTargets`. Each looks its manager up when it is called: games end, this table stays.
constexpr void (*OPENERS[])() = {
    [] { Debug::Log("UnknownDiscountTarget"); },
    [] { Get<MedalsManager>()->ShowMedalsWindow(); },
    [] { Get<AprsManager>()->ShowAprsWindow(); },
    &OpenBuilding<protocol::consts::BUILDING_TREE>,
    [] { Get<GameFeatureRouterManager>()->ShowClanIsleBuildings(Player()); },
    &OpenBuilding<protocol::consts::BUILDING_SCHOOL>,
    [] { Get<GameFeatureRouterManager>()->ShowClanSpells(Player()); },
    [] { Get<GameFeatureRouterManager>()->ShowAuchan(); },
    &OpenAccount<TRADE_ACCOUNT>,
    [] { Get<GameFeatureRouterManager>()->ShowUserWindow(Player()); },
    [] { Get<InventoryManager>()->ShowChestWindow(); },
    &OpenBank<OptionTypesDic::CRYSTAL_ENERGY>,
    &EditProfile,
    &OpenBank<OptionTypesDic::DIAMOND>,
    &OpenBank<OptionTypesDic::DIAMOND>,
    &OpenBank<OptionTypesDic::ONYX>,
    &TellThatItComes,
    &TellThatItComes,
    &OpenAccount<BATTLE_ACCOUNT>,
    [] { Get<AccountsManager>()->TryShowClanAccountsWindow(); },
    &OpenBank<OptionTypesDic::COLOSSUS_FRAGMENTS>,
};
// Catches a target that was added without an entry, but not two entries in the wrong order:
// position n has to serve the target with the number n.
static_assert(std::size(OPENERS) == protocol::consts::DiscountTargets_ARRAYSIZE);

}  // namespace

Ref<DiscountData> DiscountData::Create(uint32_t discountId, float seconds, const Dicts& dicts) {
  const auto dic = DictExt::GetDiscountsDic(dicts, discountId);
  // An unknown id ends here with an empty reference, because the constructor reads the row at
  // once.
  return dic ? Make<DiscountData>(seconds, dic) : Ref<DiscountData>();
}

// `Action` reads the member `Dic`, as the parameter has been moved from by then; `Dic` therefore
// has to be declared before `Action`. The table has 21 entries, so target ids 0 to 20 find an
// opener, while 21 or more leaves `Action` null, which a caller has to check before calling it.
DiscountData::DiscountData(float seconds, Row<protocol::dic::DiscountsDic> dic)
    : Dic(std::move(dic)),
      BackTime(Make<::BackTime>(seconds)),
      Action(Dic->target_id() < std::size(OPENERS) ? OPENERS[Dic->target_id()] : nullptr) {}
DiscountData::~DiscountData() = default;
