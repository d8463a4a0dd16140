/*
 * Turns the actions listed for a type of letter into objects with an id, a label, a behaviour and
 * a function to run. ACTIONS maps the supported ids to functions; Create looks the ids up there
 * and takes the words from the tables. The functions reach their managers through the controller's
 * model, and some read a target from the letter's tags or senders. If that target is missing,
 * ShowBank falls back to diamonds and the others do nothing.
 */
#include "liveops/inbox/ActionOnEvent.h"

#include <algorithm>
#include <map>

#include "data/player/UserData.h"
#include "data/rows/DicEventsExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "liveops/inbox/GameEventsController.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/Names.h"
#include "session/links/OpenPage.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/BankManager.h"
#include "session/managers/CollectionsManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/BaseWindowArgs.h"

using namespace protocol::dic;
using namespace protocol::events;

namespace {

template <class Manager>
Ref<Manager> Get(const GameEventsController& controller) {
  return controller.Model()->Game()->Get<Manager>();
}

void ShowAccount(GameEventData& letter, GameEventsController& controller) {
  if (const auto* tag = letter.FindTag(EventTagDic::ACCOUNT)) {
    Get<AccountsManager>(controller)->TryShowAccountWindow(tag->LastNumber());
  }
}

void ShowCollection(GameEventData& letter, GameEventsController& controller) {
  if (const auto* tag = letter.FindTag(EventTagDic::COLLECTION)) {
    Get<CollectionsManager>(controller)->ShowCollectionInfoWindow(tag->Number(0), tag->Number(1));
  }
}

void ShowCommunity(GameEventData&, GameEventsController&) { OpenPage("community_url"); }

void SendGift(GameEventData& letter, GameEventsController& controller) {
  const auto& senders = letter.Info().sources();
  const auto& users = controller.Model()->SourcesUsers;
  // An empty sender list gives end() without touching senders[0]. A sender who isn't among
  // SourcesUsers opens nothing either.
  if (const auto sender = senders.empty() ? users.end() : users.find(senders[0]); sender != users.end()) {
    Get<GameFeatureRouterManager>(controller)->ShowGifts(sender->second);
  }
}

/// Flies to whoever has sent the letter.
void TakeRevenge(GameEventData& letter, GameEventsController& controller) {
  const auto model = controller.Model();
  if (letter.Info().sources().empty()) {
    return;
  }
  const uint64_t sender = letter.Info().sources(0);
  // The id may belong to a user or a clan, so both maps are tried, users first. If neither knows
  // it, the function returns and the letter isn't added to the list below.
  if (model->SourcesUsers.contains(sender)) {
    Get<WorldManager>(controller)->GoToUserIsleById(sender);
  } else if (model->SourcesClans.contains(sender)) {
    Get<WorldManager>(controller)->GoToClanIsleById(sender);
  } else {
    return;
  }
  model->EventsTheActionWhichRequestCloseWindow.emplace_back(&letter);
}

void ShowBank(GameEventData& letter, GameEventsController& controller) {
  const auto bank = Get<BankManager>(controller);
  const auto* type = letter.FindTag(EventTagDic::OPTION_TYPE);
  const auto* option = letter.FindTag(EventTagDic::OPTION);
  if (type || option) {
    // OPTION_TYPE wins when a letter has both tags. It gives its last number, while OPTION gives
    // its first. The billing actions share this function, so the page depends on the tags and not
    // on the action's id.
    bank->ShowBankWindow(static_cast<OptionTypesDic::OptionType>(type ? type->LastNumber<int32_t>()
                                                                      : option->Number<int32_t>(0)),
                         WindowOpenReasonSource::Event);
  } else {
    bank->ShowBankWindow(protocol::consts::DIAMONDS, WindowOpenReasonSource::Event);
  }
}

// The method is a template argument, so each use is a plain function that fits the map. It suits
// only methods that take nothing and return void.
template <class Manager, void (Manager::*DOOR)()>
void Open(GameEventData&, GameEventsController& controller) {
  ((*Get<Manager>(controller)).*DOOR)();
}
using Router = GameFeatureRouterManager;

// An id needs an entry here to become an action, as Create drops the rest. So ACTION_TEXT has one
// too, though its function does nothing.
const std::map<uint32_t, ActionOnEvent::Execute> ACTIONS = {
    {ACTION_ACCOUNT, ShowAccount},
    {ACTION_MARKET, Open<Router, &Router::ShowMyShopBuilding>},
    {ACTION_GROUP, ShowCommunity},
    {ACTION_NEXT_EVENT,
     [](GameEventData& letter, GameEventsController& controller) { controller.Read(&letter); }},
    {ACTION_TEXT, [](GameEventData&, GameEventsController&) {}},
    {ACTION_AUCHAN, Open<Router, &Router::ShowAuchan>},
    {ACTION_SEND_GIFT, SendGift},
    {ACTION_COLLECTION, ShowCollection},
    {ACTION_REVENGE, TakeRevenge},
    {ACTION_BILLING_DIAMONDS, ShowBank},
    {ACTION_BILLING_CRYSTAL_NRG, ShowBank},
    {ACTION_BILLING_GUILD, ShowBank},
    {ACTION_BILLING_DIAMONDS2, ShowBank},
    {ACTION_BILLING_CRYSTAL_NRG2, ShowBank},
    {ACTION_BILLING_GUILD2, ShowBank},
    {ACTION_AUCHAN2, Open<Router, &Router::ShowAuchan>},
    {GO_TO_ACCOUNT_LIST, Open<AccountsManager, &AccountsManager::ShowAccountsListWindow>},
};

}  // namespace

std::vector<Ref<ActionOnEvent>> ActionOnEvent::Create(const Dicts& dicts, const EventTypeDic& type) {
  std::vector<Ref<ActionOnEvent>> actions;
  for (const auto& params : type.actions()) {
    const auto id = static_cast<EventActions>(params.action_id());
    const auto known = ACTIONS.find(params.action_id());
    // An unknown id costs only that action; the others keep the order of the type's list.
    if (known == ACTIONS.end()) {
      Debug::LogWarning("GameEvents: Action On Event {0} / {1} Not Support", protocol::ProgramName(id),
                        params.action_id());
      continue;
    }
    // The type may have words of its own for it.
    const auto words = DictExt::GetEventTypeActionDic(dicts, type.event_id(), params.action_id());
    const auto row = DictExt::GetEventActionDic(dicts, params.action_id());
    // The label comes from the type's own row, or else from the general one. The behaviour is read
    // from the general row alone: with only a type row, the label is taken from it but the
    // behaviour is UNKNOWN_BEHAVIOR_TYPE.
    actions.push_back(
        Make<ActionOnEvent>(id, known->second,
                            words ? EventTypeActionDicExt::GetLabel(*words)
                            : row ? EventActionDicExt::GetLabel(*row)
                                  : "",
                            row ? row->behavior_type() : EventActionDic::UNKNOWN_BEHAVIOR_TYPE));
  }
  return actions;
}

// Goes by the id alone, not by the place in the list.
bool ActionOnEvent::IsLast() const { return Id == ACTION_NEXT_EVENT; }
