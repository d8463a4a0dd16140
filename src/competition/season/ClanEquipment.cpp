/*
 * Keeps what artifacts the dolls of clan members wear, and lets them be taken off. Loading takes
 * two steps: the service's answer names owners by id, then the user cache supplies their data, and
 * only with both does the model build its owners. Taking off and leaving the clan change the model
 * in place, without loading again. Each change is followed by an event, so views can read the
 * model anew.
 */
#include "competition/season/ClanEquipment.h"

#include <algorithm>

#include "data/caches/ArtifactCache.h"
#include "data/caches/CacheManager.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "net/errors/ItemErrors.h"
#include "net/services/ClansService.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/season/WorldAxisModel.h"

using ExpectedErrorsHandler::HandleErrorChain;
using protocol::colossus::ProtoGetDollArtsAns;
using protocol::main::ProtoStackableChangesAns;

ClanEquipmentModel::Artifacts ClanEquipmentModel::DollsOwner::AllArtifacts() const { return ArtifactsOf(0); }

// Doll id 0 means all dolls; an id that isn't there gives an empty list.
ClanEquipmentModel::Artifacts ClanEquipmentModel::DollsOwner::ArtifactsOf(uint64_t dollId) const {
  ClanEquipmentModel::Artifacts all;
  for (const auto& doll : Dolls) {
    if (dollId == 0 || doll.DollId == dollId) {
      all.insert(all.end(), doll.Artifacts.begin(), doll.Artifacts.end());
    }
  }
  return all;
}

ClanEquipmentModel::ClanEquipmentModel(Ref<UserData> user, Ref<UserData> golem, Ref<WorldAxisModel> season)
    : AbstractModel(std::move(user)), _golem(std::move(golem)), _season(std::move(season)) {}
ClanEquipmentModel::~ClanEquipmentModel() = default;

const std::vector<WorldAxisModel::Doll>& ClanEquipmentModel::Dolls() const { return _season->AvaliableDolls; }

void ClanEquipmentModel::PopulateUsers(const Answer& answer, const std::vector<Ref<UserData>>& users) {
  const auto artifacts = Game::Instance()->Get<CacheManager>()->Artifacts();
  // Rebuilt from nothing, so an owner missing from the new answer disappears.
  _owners.clear();
  for (auto& record : *answer->mutable_dolls_owners()) {
    // They don't come in the order of the ids.
    const auto user = std::ranges::find(users, record.owner_id(), &UserData::UserId);
    // An answer can be older than a member's departure, so those who left are skipped along with
    // owners for whom no user data came.
    if (user == users.end() || _removedUsers.contains(record.owner_id())) {
      continue;
    }
    const auto owner = Make<DollsOwner>();
    owner->UserData = *user;
    for (auto& doll : *record.mutable_dolls()) {
      DollArtifacts worn{.DollId = doll.doll_id()};
      for (const auto& item : ShareRecords(answer, *doll.mutable_artifacts())) {
        worn.Artifacts.push_back(artifacts->GetArtifact(item, _golem));
      }
      // Told twice, the later one counts.
      std::erase_if(owner->Dolls, [&](const auto& each) { return each.DollId == worn.DollId; });
      // For the ids 4, 5, 4 the result is 5 and then the second 4.
      owner->Dolls.push_back(std::move(worn));
    }
    _owners.push_back(owner);
  }
}

void ClanEquipmentModel::TakeOff(uint64_t userId, const std::vector<uint64_t>& dollIds) {
  for (const auto& owner : _owners) {
    for (auto& doll : owner->Dolls) {
      if (owner->UserData->UserId() == userId && std::ranges::count(dollIds, doll.DollId)) {
        // The doll itself stays in the owner's list, now with nothing on.
        doll.Artifacts.clear();
      }
    }
  }
}

void ClanEquipmentModel::RemoveUser(uint64_t userId) {
  // Remembered as well as erased, since an answer still under way could bring the user back.
  _removedUsers.insert(userId);
  std::erase_if(_owners, [userId](const auto& owner) { return owner->UserData->UserId() == userId; });
}

ClanEquipmentController::ClanEquipmentController(Ref<ClanEquipmentModel> model,
                                                 Ref<ClanEquipmentEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()),
      _users(Game::Instance()->Get<CacheManager>()->UsersBasic()) {}
ClanEquipmentController::~ClanEquipmentController() = default;

void ClanEquipmentController::HandleRun() {
  // Listens before asking, so that a departure during loading is already noted.
  Listen(ServiceFactory::GetService<ClansService>(), &ClansService::UserLeftClanEvent,
         {this, &ClanEquipmentController::HandleUserLeftClan});
  GetDollArtifacts();
}

void ClanEquipmentController::GetDollArtifacts() {
  AddRequestToken(_service->GetDollArtifacts())
      ->AddResultHandler({this, &ClanEquipmentController::HandleDollArtifacts});
}

void ClanEquipmentController::HandleDollArtifacts(AnswerToken<ProtoGetDollArtsAns>& token) {
  const ClanEquipmentModel::Answer answer = token.Result();
  std::vector<uint64_t> ids;
  for (const auto& owner : answer->dolls_owners()) {
    ids.push_back(owner.owner_id());
  }
  // The answer travels with the callback, because its records are needed again when the users
  // arrive.
  _users->GetData({this, &ClanEquipmentController::HandleUsers, answer}, ids);
}

void ClanEquipmentController::HandleUsers(int64_t, const std::vector<Ref<UserData>>& users,
                                          const ClanEquipmentModel::Answer& answer) {
  // This callback comes from the cache and not through a request token of the controller, so
  // disposal is checked here.
  if (!IsDisposed()) {
    Model()->PopulateUsers(answer, users);
    Events()->DollArtifactsRequestedEvent();
  }
}

void ClanEquipmentController::TakeOffArtifacts(uint64_t userId, const std::vector<uint64_t>& dollIds) {
  // The exchange sets the flag and returns its old value: the first call gets false and sends, a
  // second one before the answer gets true and does nothing.
  if (!std::exchange(_isTakingOff, true)) {
    AddRequestToken(_service->TakeOffDollArtifacts(userId, dollIds))
        ->AddResultHandler({this, &ClanEquipmentController::HandleTakenOff, userId, dollIds});
  }
}

void ClanEquipmentController::HandleTakenOff(AnswerToken<ProtoStackableChangesAns>& token, uint64_t userId,
                                             const std::vector<uint64_t>& dollIds) {
  // Reset before the error check, so a refused request can be tried again.
  _isTakingOff = false;
  // The model changes only if no error was handled; otherwise the artifacts stay on.
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedStackableChangesErrors())) {
    Model()->TakeOff(userId, dollIds);
    Events()->DataChangedEvent();
  }
}

void ClanEquipmentController::HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news) {
  // Whoever is sent away himself has lost the window by now.
  if (!IsDisposed()) {
    Model()->RemoveUser(news->user_id());
    // The same event as after loading, as an owner has gone from the list and not just the
    // artifacts.
    Events()->DollArtifactsRequestedEvent();
  }
}
