/*
 * Decides whether the player can be offered a bonus medal for watching a film. The model looks up
 * bonus medals in the game's tables and tests their restrictions against the player. The
 * controller joins that with the word of the server and of the ad provider, and turns medal events
 * into its own events when the medal is a bonus.
 */
#include "liveops/ads/BattleBonusesAdPlacement.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/Debug.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "session/managers/MedalsManager.h"
#include "session/requirements/RequirementsManager.h"

namespace ads {

namespace {

// Registers the placement under the id by which views look it up.
const bool IS_KNOWN = AdPlacements::Add<BattleBonusesAdPlacementManager>(protocol::services::BATTLE_BONUSES);

// Holding the first rank counts as having the bonus, both for the offer and for the list of
// achieved ones.
bool HoldsFirstRank(const MedalData& medal) {
  return medal.IsMedalAchieved(medal.MedalDicGroup()->FirstRank());
}

/// The server tests the restrictions of one kind of counter by itself.
bool MeetsRestrictions(const Dicts& dicts, const protocol::dic::BattleBonusMedal& bonus,
                       const Ref<UserData>& user) {
  const int32_t leftOut = DictExt::GetIntParameter(dicts, "check_trigger_type_id");
  RequirementsManager::Restrictions restrictions;
  for (const auto& restriction : bonus.restrictions()) {
    const auto trigger = DictExt::GetTriggerDic(dicts, restriction.trigger_id());
    // A negative parameter leaves nothing out, and it is tested before the cast, which would turn
    // it into a huge type id. With a parameter of 5, restrictions whose trigger has type 5 are
    // skipped. A restriction with an unknown trigger is kept and tested.
    if (leftOut < 0 || !trigger || trigger->type_id() != static_cast<uint32_t>(leftOut)) {
      *restrictions.Add() = restriction;
    }
  }
  return RequirementsManager::CheckRestrictions(restrictions, user);
}

}  // namespace

// The order of the table decides: the first medal that exists and whose restrictions are met wins,
// even if the player already holds it. IsAdAvailable makes that last test.
Ref<MedalData> BattleBonusesAdModel::GetAppropriateBonus() const {
  const Dicts& dicts = Game()->Get<IDictProvider>()->D();
  for (const auto& bonus : dicts->battle_bonus_medals()) {
    const auto medal = Game()->Get<MedalsManager>()->Model()->GetMedalData(bonus.medal_id());
    if (medal && MeetsRestrictions(dicts, bonus, User())) {
      return medal;
    }
  }
  return {};
}

std::vector<Ref<MedalData>> BattleBonusesAdModel::GetAchievedBonuses() const {
  std::vector<Ref<MedalData>> achieved;
  for (const auto& bonus : Game()->Get<IDictProvider>()->D()->battle_bonus_medals()) {
    const auto medal = Game()->Get<MedalsManager>()->Model()->GetMedalData(bonus.medal_id());
    if (medal && HoldsFirstRank(*medal)) {
      achieved.push_back(medal);
    }
  }
  return achieved;
}

bool BattleBonusesAdModel::IsBonus(uint32_t medalId) const {
  return static_cast<bool>(DictExt::GetBattleBonusMedal(Game()->Get<IDictProvider>()->D(), medalId));
}

void BattleBonusesAdController::HandleRun() {
  AbstractAdPlacementController::HandleRun();
  const auto medals = Model()->Game()->Get<MedalsManager>()->Events();
  Listen(medals, &MedalsEvents::MedalAddedEvent, {this, &BattleBonusesAdController::HandleMedalAdded});
  Listen(medals, &MedalsEvents::MedalRemovedEvent, {this, &BattleBonusesAdController::HandleMedalsChanged});
}

void BattleBonusesAdController::HandleMedalAdded(const Shared<protocol::main::MedalInfo>& medal) {
  HandleMedalsChanged(medal->medal_id());
}

void BattleBonusesAdController::HandleMedalsChanged(uint32_t medalId) {
  Debug::Log("BattleBonusesAdController: @OnMedalsChanged, medalId {0}", medalId);
  // Other medals cannot alter the offer, so they raise no event.
  if (Model()->IsBonus(medalId)) {
    Debug::Log("BattleBonusesAdController: @MedalChangedEvent dispatchEvent");
    // Gaining or losing a bonus affects two things, whether a film can be offered and which
    // bonuses are held, so both events go out.
    Events()->AdAvailabilityPossiblyChangedEvent();
    Events()->BonusAchievedChangedEvent();
  }
}

Task<bool> BattleBonusesAdController::IsAdAvailable() {
  const auto bonus = Model()->GetAppropriateBonus();
  const bool isAllowed = IsAvailableByServer();
  // If the first fitting bonus is already held, nothing is offered; later entries of the table are
  // not tried.
  const bool isNew = bonus && !HoldsFirstRank(*bonus);
  const bool isOffered = isAllowed && isNew;
  Debug::Log(
      "BattleBonusesAdController @IsAdAvailable: isAdAvailable {0}, hasAppropriateBonus {1}, "
      "appropriateBonusNotReceived {2} ===> needShow {3}",
      isAllowed, static_cast<bool>(bonus), isNew, isOffered);
  // The provider is asked last, and only if the other conditions hold, as the right side of the
  // operator is not evaluated after a false.
  co_return isOffered&& co_await IsAdAvailableByProvider();
}

}  // namespace ads
