/*
 * Keeps a player's isle in step with the server: it sends the requests for buildings, bonuses and
 * monsters, and applies the news that comes back. A building request and its result travel apart:
 * the answer handlers deal with errors, while the state changes when the matching news arrives.
 * News handlers first check that the news is meant for this isle, then change the model, and only
 * then tell the listeners, who thus read the new state. Bonuses are collected one by one, each
 * request following the answer to the last. A delayed call asks for the next monster when the
 * present one's time is up.
 */
#include "session/isles/UserIsleController.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/monsters/MonsterData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/bus/IsleScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/errors/WorldErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/ServiceFactory.h"
#include "net/services/TreeService.h"
#include "net/services/WorldService.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModTree.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/isles/UserBuildingData.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"

using namespace protocol::world;
using ExpectedErrorsHandler::HandleErrorChain;

namespace world {

namespace {

// The game-wide bus hears only of the player's own buildings. Views of another's isle learn of
// changes through the isle's own events.
void Publish(const BusEvent<IsleScope::BuildingEventArgs>& event, const BaseBuildingData& building,
             const UserIsleModel& model) {
  if (model.IsOwn()) {
    event.Publish([&](auto& args) {
      args.BuildingType = building.TypeUint();
      args.Level = building.Level();
      args.OwnerId = model.Id();
    });
  }
}

/// The player pays by this request.
template <class Token>
Ref<Token> Pay(const UserIsleModel& model, Ref<Token> token) {
  // The payer is given the token before the caller adds its result handler; the same token is
  // returned, so the calls can be chained. Without a payer the request still goes out.
  if (const auto users = model.Game()->Get<UserManager>(); users && users->Payer()) {
    users->Payer()->Await(token);
  }
  return token;
}

}  // namespace

UserIsleController::UserIsleController(Ref<UserIsleModel> model, Ref<UserIsleEvents> events)
    : BaseIsleController(std::move(model), std::move(events)),
      _worldService(ServiceFactory::GetService<WorldService>()),
      _nextMonster(Make<BackTime::DelayedCall>(this, &UserIsleController::RequestMonster)) {}

UserIsleController::~UserIsleController() = default;

void UserIsleController::HandleRun() {
  BaseIsleController::HandleRun();
  if (const auto world = Model()->Game()->Get<WorldManager>()) {
    Listen(world->Events(), &WorldControllerEvents::MonsterChangedEvent,
           {this, &UserIsleController::HandleMonsterChanged});
  }
  const auto& service = _worldService;
  Listen(service, &WorldService::BuildingStartedEvent, {this, &UserIsleController::HandleBuildingStarted});
  Listen(service, &WorldService::BuildingAcceleratedEvent,
         {this, &UserIsleController::HandleBuildingAccelerated});
  Listen(service, &WorldService::BuildingCanceledEvent, {this, &UserIsleController::HandleBuildingCanceled});
  Listen(service, &WorldService::BuildingFinishedEvent, {this, &UserIsleController::HandleBuildingFinished});
  Listen(service, &WorldService::UserIsleDecorationAddedEvent,
         {this, &UserIsleController::HandleDecorationAdded});
  Listen(service, &WorldService::UserIsleDecorationRemovedEvent,
         {this, &UserIsleController::HandleDecorationRemoved});
  Listen(service, &WorldService::AnimationStartedEvent, {this, &UserIsleController::HandleAnimationStarted});
  Listen(service, &WorldService::UserIsleBuildingViewChangedEvent,
         {this, &UserIsleController::HandleViewChanged});
  Listen(service, &WorldService::IsleMonsterFlewAwayEvent,
         {this, &UserIsleController::HandleMonstersFlewAway});
  // Account markers follow the player's accounts, so on another's isle there is nothing to listen
  // to.
  if (Model()->IsOwn()) {
    Listen(Model()->User()->Accounts(), &AccountsStorage::AccountsChangedEvent,
           {this, &UserIsleController::HandleAccountsChanged});
  }
}

// The answers to dropped requests won't come to clear these. A flag left set would make StartBuild
// ignore every later press, and a collection left over would block the next one.
void UserIsleController::HandleRequestsDropped() {
  _isStartingBuild = false;
  _collection.reset();
}

void UserIsleController::Dispose() {
  // RequestMonster relies on the model, so the delayed call is ended before the rest is taken
  // down.
  _nextMonster->Dispose();
  BaseIsleController::Dispose();
}

void UserIsleController::SetIsleInformation(Shared<UserIsleModel::Information> information) {
  // The model comes first, since the monster's time and the account markers are read from it. A
  // collection under way belongs to the old information and is dropped. The listeners are told
  // last, when all of this is settled.
  Model()->SetIsleInformation(std::move(information));
  _collection.reset();
  WaitForMonster();
  Model()->ResetAccountMarkers();
  Events()->IsleInformationChangedEvent();
}

template <class News>
bool UserIsleController::IsMeant(const News& news) const {
  // The service reports on isles by owner, so the id decides. The information must be there too,
  // because the handlers change its records in place.
  return Model() && news.owner_id() == Model()->Id() && Model()->IsleInformation();
}

template <class News>
Ref<BaseBuildingData> UserIsleController::BuildingOf(const News& news, uint32_t type) const {
  return IsMeant(news) ? Model()->GetBuilding(type) : Ref<BaseBuildingData>();
}

// Buildings

void UserIsleController::StartBuild(uint32_t buildingType) {
  if (!_isStartingBuild) {
    // Set before the request leaves, so a second press can't start another build while the first
    // awaits its answer.
    _isStartingBuild = true;
    AddRequestToken(Pay(*Model(), _worldService->StartBuilding(buildingType)))
        ->AddResultHandler({this, &UserIsleController::HandleStartAnswer, buildingType});
  }
}

Shared<protocol::dic::RequirementDic> UserIsleController::RequirementsToBuild(uint32_t buildingType) const {
  // A copy, so that putting in the building's own price leaves the shared static row as it is. An
  // unknown building gives an empty record.
  const auto requirements = std::make_shared<protocol::dic::RequirementDic>();
  if (const auto building = Model()->GetBuilding(buildingType)) {
    if (const auto row = building->UpgradeRequirements()) {
      *requirements = *row;
    }
    if (const auto price = building->BuildPrice()) {
      *requirements->mutable_price() = *price;
    }
  }
  return requirements;
}

void UserIsleController::HandleStartAnswer(AnswerToken<ProtoStartBuildingAns>& token, uint32_t buildingType) {
  // Cleared whatever the answer says, so that the player can try again after an error. The upgrade
  // timer is not set here but in HandleBuildingStarted.
  _isStartingBuild = false;
  HandleErrorChain(token.Result()->error_code(),
                   ExpectedRequirementsErrors(Model()->User(), RequirementsToBuild(buildingType)),
                   ExpectedBillingErrors());
}

bool UserIsleController::TryAccelerateBuild(uint32_t buildingType) {
  const auto building = Model()->GetBuilding(buildingType);
  // True means only that the request went out; the server may still refuse it.
  if (!building || !building->IsUpgrading()) {
    return false;
  }
  AddRequestToken(Pay(*Model(), _worldService->AccelerateBuilding(Model()->Id(), buildingType)))
      ->AddResultHandler({this, &UserIsleController::HandleAccelerateAnswer});
  return true;
}

void UserIsleController::HandleAccelerateAnswer(AnswerToken<ProtoAccelerateBuildingAns>& token) {
  HandleErrorChain(token.Result()->error_code(), ExpectedBillingErrors());
}

void UserIsleController::CancelBuild(uint32_t buildingType) {
  AddRequestToken(_worldService->CancelBuilding(buildingType))
      ->AddResultHandler({this, &UserIsleController::HandleCancelAnswer, buildingType});
}

void UserIsleController::HandleCancelAnswer(AnswerToken<protocol::ProtoDefaultAns>& token,
                                            uint32_t buildingType) {
  if (token.Result()->error_code() < 0) {
    Debug::Log("IsleController: cancel building error: {0} for building type id: {1}",
               token.Result()->error_code(), buildingType);
  }
}

protocol::ResourceSet UserIsleController::GetCancelImproveMoneyBack(uint32_t buildingType) const {
  const auto building = Model()->GetBuilding(buildingType);
  const auto price = building ? building->BuildPrice() : BaseBuildingData::Price();
  protocol::ResourceSet back;
  // Works on a copy, so the building's price stays whole. With a coefficient of 0.5, a price of 25
  // gives 12.5, and rounding down leaves 12. Without a price the set stays empty.
  if (price) {
    back = *price;
    ResourceSetExt::Multiply(back, Model()->BuildingCancelRecoilCoeff());
    ResourceSetExt::Floor(back);
  }
  return back;
}

void UserIsleController::HandleBuildingStarted(const Shared<ProtoBuildingStartedEvt>& news) {
  if (const auto building = BuildingOf(*news, news->building_type())) {
    building->SetUpgradeTimer(news->back_timer());
    Events()->BuildingStateChangedEvent(building->TypeUint());
    Publish(EventBus::Instance().IsleScope->StartBuildEvent, *building, *Model());
  }
}

void UserIsleController::HandleBuildingAccelerated(const Shared<ProtoBuildingAcceleratedEvt>& news) {
  if (const auto building = BuildingOf(*news, news->building_type())) {
    // Read before the timer is changed, as afterwards it can't be told whether this news ended the
    // work. At level 4, a remaining time of 0 leads to level 5, while 600 only shortens the wait.
    // A building that wasn't at work gains no level.
    const bool wasAtWork = bool(building->UpgradeBacktime());
    building->SetUpgradeTimer(news->remain_time());
    if (wasAtWork && !building->IsUpgrading()) {
      building->SetLevel(building->Level() + 1);
    }
    Events()->BuildingStateChangedEvent(building->TypeUint());
    Publish(EventBus::Instance().IsleScope->AccelerateBuildEvent, *building, *Model());
  }
}

void UserIsleController::HandleBuildingCanceled(const Shared<ProtoBuildingCanceledEvt>& news) {
  if (const auto building = BuildingOf(*news, news->building_type())) {
    building->SetUpgradeTimer(0);
    Events()->BuildingStateChangedEvent(building->TypeUint());
    Publish(EventBus::Instance().IsleScope->CancelBuildEvent, *building, *Model());
  }
}

void UserIsleController::HandleBuildingFinished(const Shared<ProtoBuildingFinishedEvt>& news) {
  if (!IsMeant(*news)) {
    return;
  }
  // The news names no building type, only the view, so the type comes from the view's row. An
  // unknown view leaves the isle unchanged.
  const auto view = DictExt::GetUserBuildingViewsDic(Model()->Dictionaries(), news->building_view_id());
  const auto building = As<UserBuildingData>(view ? Model()->GetBuilding(view->type_id()) : nullptr);
  if (!building) {
    return;
  }
  // The view id has to be set before the level, because setting the level is what brings the new
  // look in. The level is taken from the news as it stands, so the same news twice does no harm to
  // it.
  building->SetBuildingViewId(news->building_view_id());
  building->SetLevel(news->level());
  building->SetUpgradeTimer(0);
  Events()->BuildingStateChangedEvent(building->TypeUint());
  // Asked again because a listener of the event just raised may have ended the isle.
  if (!Model() || !Model()->IsOwn()) {
    return;
  }
  if (const auto users = Model()->Game()->Get<UserManager>();
      users && users->Controller() && building->Type() == protocol::consts::BUILDING_TREE) {
    // How much energy and how many licences a taller tree gives.
    users->Controller()->UpdateUserInfo();
  }
  PlayerNotices::Get().ShowToast(
      ToastTheme::Building,
      StringExt::Replacer(GameLocalization::GetValue("BUILDING_UPGRADED_TOAST"),
                          {{"title", building->Title()}, {"level", std::to_string(building->Level())}}));
}

void UserIsleController::HandleViewChanged(const Shared<ProtoUserIsleBuildingViewChangedEvt>& news) {
  if (!IsMeant(*news)) {
    return;
  }
  const auto view = DictExt::GetUserBuildingViewsDic(Model()->Dictionaries(), news->building_view_id());
  if (!view) {
    return;
  }
  // The view id is kept twice: in this record and as a copy in the building. Both are set, or the
  // building and the information would disagree.
  auto& records = *Model()->IsleInformation()->mutable_buildings();
  const auto record = std::ranges::find(records, view->type_id(),
                                        [](const auto& info) { return info.building_info().type(); });
  if (record != records.end()) {
    record->set_building_view_id(news->building_view_id());
    record->set_medal_id(news->medal_id());
    record->set_backtimer(news->backtimer());
  }
  // The building itself stays, and with it the time that its work still takes.
  if (const auto building = As<UserBuildingData>(Model()->GetBuilding(view->type_id()))) {
    building->SetBuildingViewId(news->building_view_id());
    // The same level again, just to have the rows looked up for the new view.
    building->SetLevel(building->Level());
  }
  Events()->IsleViewChangedEvent(view->type_id());
}

// Decorations, animations, markers

void UserIsleController::HandleDecorationAdded(const Shared<ProtoUserIsleDecorationAddedEvt>& news) {
  if (!IsMeant(*news)) {
    return;
  }
  auto& present = *Model()->IsleInformation()->mutable_decoration_ids();
  // Ids already present aren't added twice, but listeners hear of each id in the news. With 3 and
  // 5 present, news of 5 and 8 leaves 3, 5 and 8, and tells of 5 and 8.
  for (const uint32_t id : news->decoration_ids()) {
    if (std::ranges::find(present, id) == present.end()) {
      present.Add(id);
    }
  }
  // Held for the whole loop, so the remaining ids can still be told if a listener ends the isle
  // midway.
  const auto events = Events();
  for (const uint32_t id : news->decoration_ids()) {
    events->DecorationAddedEvent(id);
  }
}

void UserIsleController::HandleDecorationRemoved(const Shared<ProtoUserIsleDecorationRemovedEvt>& news) {
  if (!IsMeant(*news)) {
    return;
  }
  auto& present = *Model()->IsleInformation()->mutable_decoration_ids();
  for (const uint32_t id : news->decoration_ids()) {
    // An id that isn't present is passed over here, yet it is told to the listeners below like the
    // others.
    if (const auto found = std::ranges::find(present, id); found != present.end()) {
      present.erase(found);
    }
  }
  const auto events = Events();
  for (const uint32_t id : news->decoration_ids()) {
    events->DecorationRemovedEvent(id);
  }
}

void UserIsleController::HandleAnimationStarted(const Shared<ProtoAnimationStartedEvt>& news) {
  if (IsMeant(*news)) {
    Events()->AnimationStartedEvent(news->animation_id());
  }
}

void UserIsleController::HandleAccountsChanged() {
  // UpdateAccountMarkers also says whether there is something to tell, so it stands last, after
  // the checks it depends on.
  if (Model() && Model()->IsleInfoDic() && Model()->UpdateAccountMarkers()) {
    Events()->AccountMarkersChangedEvent();
  }
}

// The monster

void UserIsleController::HandleMonsterChanged(uint64_t ownerId, MonsterChangeReason reason) {
  if (Model() && Model()->Id() == ownerId) {
    Events()->MonsterChangedEvent(reason);
    // A new monster brings a new time, so the wait is planned again. The listeners have run by
    // now, which is why WaitForMonster checks the model once more.
    WaitForMonster();
  }
}

void UserIsleController::HandleMonstersFlewAway() {
  if (const auto events = Events()) {
    events->MonsterFlewAwayEvent();
  }
}

void UserIsleController::WaitForMonster() {
  const auto monster = Model() ? Model()->Monster() : Ref<MonsterData>();
  const auto time = monster ? monster->Backtime() : Ref<BackTime>();
  // Without a monster, or with no time left on it, a call planned for an earlier one is cancelled;
  // otherwise it would still come due.
  if (time && time->Backtime() > 0) {
    _nextMonster->SetDelay(time);
  } else {
    _nextMonster->Cancel();
  }
}

void UserIsleController::RequestMonster() {
  Model()->Game()->Get<WorldManager>()->RequestMonster(Model()->Id());
}

// What grows on the tree

void UserIsleController::CollectAllBonuses(const std::vector<uint32_t>& places) {
  if (_collection) {
    Debug::Log("UserIsleController @CollectAllBonuses -> bonus already started to collect, skip request");
    return;
  }
  // The places are copied into a queue, from which CollectNextBonus takes the front one each time.
  _collection = {{places.begin(), places.end()}};
  CollectNextBonus();
}

void UserIsleController::CollectNextBonus() {
  if (!_collection) {
    return;
  }
  // Removed from the queue before the request is sent, so the answer finds only the places still
  // to come. The place itself travels with the handler.
  if (!_collection->Places.empty()) {
    const uint32_t place = _collection->Places.front();
    _collection->Places.pop_front();
    AddRequestToken(ServiceFactory::GetService<TreeService>()->GetBonus(Model()->Id(), place))
        ->AddResultHandler({this, &UserIsleController::HandleBonus, place});
  } else if (std::exchange(_collection->HasSpentLicence, false)) {
    PlayerNotices::Get().ShowToast(
        ToastTheme::Info, GameLocalization::GetValue("LICENSE_POPUP/LICENSE_SPEND_RESOURCES_COLLECTED"));
  }
}

void UserIsleController::HandleBonus(AnswerToken<protocol::tree::ProtoGetBonusAns>& token, uint32_t place) {
  const int32_t code = token.Result()->error_code();
  // One error ends the whole run: the places still waiting are not asked for.
  if (code < 0) {
    // The player may try again.
    _collection.reset();
    // The collection is already gone at this point, so a licence spent through HandleDiamondIsle
    // leads to no toast at the end of a run.
    HandleErrorChain(code, ExpectedGetIsleBonusErrors({this, &UserIsleController::HandleDiamondIsle}));
    Debug::Log("IsleController: @GetBonusServiceHandler Get bonus error: {0}", code);
    return;
  }
  auto& bonuses = *Model()->IsleInformation()->mutable_bonus_ids();
  // Places count from 1 and the list from 0, so place 3 clears entry 2. The entry is set to 0
  // rather than erased, which would shift the places after it. A place outside the list changes
  // nothing.
  if (place >= 1 && static_cast<int>(place) <= bonuses.size()) {
    bonuses.Set(static_cast<int>(place) - 1, 0);
  }
  // Comes before CollectNextBonus, which at the end of the queue decides by HasSpentLicence
  // whether to show the toast.
  SpendLicence();
  Events()->IsleBonusCollectedEvent(place);
  // A listener may have ended the isle, and the steps below need its model.
  if (IsDisposed()) {
    return;
  }
  CollectNextBonus();
  EventBus::Instance().IsleScope->IsleBonusCollectedEvent.Publish([&](auto& args) {
    args.Resource = Model()->IsleBonusResourceType();
    args.OwnerId = Model()->Id();
  });
}

void UserIsleController::HandleDiamondIsle() {
  Model()->SetDiamondIsle();
  SpendLicence();
  Events()->DiamondIsleFoundEvent();
}

void UserIsleController::SpendLicence() {
  // Once the model is marked, further bonuses cost nothing: collecting five places in a row takes
  // one licence.
  if (Model()->IsLicenceSpent()) {
    return;
  }
  Model()->SetLicenceSpent();
  if (_collection) {
    _collection->HasSpentLicence = true;
  }
  const auto& player = Model()->LoggedUser();
  // The count is unsigned, so 0 is raised to 1 before subtracting and stays 0 instead of wrapping
  // round to a huge number; 3 becomes 2.
  player->SetLicenseCount(std::max(player->LicenseCount(), 1u) - 1);
}

}  // namespace world
