/*
 * Declares the controller that carries the server's answers and messages into the model of the
 * logged-in player. Handlers with an AnswerToken take the answer to a request, while those with a
 * Shared message take something that arrives as an event. UserManager builds it together with the
 * model and the events, and calls Run() only when its own listeners are in place. Energy is the
 * exception to this flow: a routine held here can raise it between two messages.
 */
#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "session/user/UserModel.h"

namespace protocol {
// References and template arguments need no complete type, so these names are enough here. The
// source that reads the messages has to include their full definitions.
class NullableResourceSet;
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::auth {
class ProtoBanStatusChangedEvt;
}
namespace protocol::balance {
class ProtoGetEnergyRegenStatusAns;
class ProtoGetUserBalanceAns;
class ProtoResourcesChangedEvt;
}  // namespace protocol::balance
namespace protocol::clans {
class ProtoGetOwnClanInfoAns;
class ProtoUnregisterClanAns;
class ProtoUserLeftClanEvt;
}  // namespace protocol::clans
namespace protocol::craft {
class ProtoGetUserProfessionsAns;
}
namespace protocol::main {
class ProtoExperienceChangedEvt;
class ProtoGetUserInfoAns;
class ProtoGetUserSkillsAns;
class ProtoGetUserStatsAns;
class ProtoNewLevelEvt;
class ProtoSkillsChangedEvt;
class ProtoTakeOffMedalsEvt;
class ProtoTriggersChangedEvt;
}  // namespace protocol::main
namespace protocol::services {
class ProtoPayoffBanAns;
}
namespace protocol::tree {
class ProtoBuyLicenseAns;
}
namespace protocol::world {
class ProtoUserAprChangedEvt;
}

/// Keeps the player as the server tells. Only energy comes back by itself, step by step.
class UserController final : public AbstractController<UserModel, UserEvents> {
 public:
  using AbstractController::AbstractController;

  /// Takes over the currencies that the set has.
  void SetBalance(const protocol::NullableResourceSet& value);
  void RefreshBalance();
  /// Asks for experience, licences and accounts anew.
  void UpdateUserInfo();
  void BuyNextLevel();
  // Also reached through FeatureCalls::PayOffBan, which does nothing as long as there is no
  // controller.
  void PayoffBan();
  /// Fails with the error's code, of which the player has been told.
  Ref<OpToken<bool, int32_t>> BuyLicense();

 private:
  // These overrides are private, yet the base class still reaches them through its virtual calls.
  // Nobody can call them on the controller itself and so upset their order.
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleLoggedInAgain() override;
  void HandleStop() override;

  void HandleUserBalance(AnswerToken<protocol::balance::ProtoGetUserBalanceAns>& token);
  // Takes the same type of answer as HandleUserBalance but is a handler of its own, so a change to
  // how a balance is read concerns both.
  void HandleRefreshedBalance(AnswerToken<protocol::balance::ProtoGetUserBalanceAns>& token);
  void HandleOwnClanInfo(AnswerToken<protocol::clans::ProtoGetOwnClanInfoAns>& token);
  void HandleUserInfo(AnswerToken<protocol::main::ProtoGetUserInfoAns>& token);
  void HandleUserStats(AnswerToken<protocol::main::ProtoGetUserStatsAns>& token);
  void HandleUserSkills(AnswerToken<protocol::main::ProtoGetUserSkillsAns>& token);
  void HandleProfessions(AnswerToken<protocol::craft::ProtoGetUserProfessionsAns>& token);
  void HandleEnergyRegenStatus(AnswerToken<protocol::balance::ProtoGetEnergyRegenStatusAns>& token);
  void HandleNextLevel(AnswerToken<protocol::ProtoDefaultAns>& token);
  /// While it lasts: his window closes as soon as he pays.
  void TellOfBan();
  void HandlePayoffBan(AnswerToken<protocol::services::ProtoPayoffBanAns>& token);

  void HandleTriggersChanged(const Shared<protocol::main::ProtoTriggersChangedEvt>& message);
  void HandleExpChanged(const Shared<protocol::main::ProtoExperienceChangedEvt>& message);
  void HandleNewLevel(const Shared<protocol::main::ProtoNewLevelEvt>& message);
  void HandleSkillsChanged(const Shared<protocol::main::ProtoSkillsChangedEvt>& message);
  void HandleUserAprChanged(const Shared<protocol::world::ProtoUserAprChangedEvt>& message);
  /// Of the player himself, who had this nick before.
  void HandleOwnRecord(int64_t index, const std::vector<Ref<UserData>>& users, const std::string& nick);
  // The first two parameters are those that UserManager::HandleUsers gets from the cache too; the
  // id has to be bound when the request is made.
  void HandleUserOfApr(int64_t index, const std::vector<Ref<UserData>>& users, uint32_t aprId);
  void HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& message);
  // An answer type by its name, but it comes as a message here, without a token.
  void HandleClanUnregistered(const Shared<protocol::clans::ProtoUnregisterClanAns>& message);
  void HandleBanStatusChanged(const Shared<protocol::auth::ProtoBanStatusChangedEvt>& message);
  void HandleTakeOffMedals(const Shared<protocol::main::ProtoTakeOffMedalsEvt>& message);
  void HandleTreeRegen();
  void HandleBalanceChanged(const Shared<protocol::balance::ProtoResourcesChangedEvt>& message);
  void HandleProfessionChanged(const Shared<protocol::craft::UserProfession>& message);

  void SetLevel(uint32_t level);
  void HandleLevelChanged();
  /// Has the player told of a higher one.
  void NoteLevel(uint32_t level);
  void LeaveClan();
  void InstallEnergyRegenStatus(double energy, Ref<EnergyRegenStatus> status);
  void StopEnergyRecovery();
  // Takes seconds, while IntervalMillis and the backtimer of EnergyRegenStatus are milliseconds:
  // 30000 there is 30 here.
  Task<> RecoverEnergy(double seconds);
  // Both Refs come by value, so a coroutine's frame holds them until it ends, even if the caller
  // has dropped its own.
  Task<> FinishBuyLicense(Ref<AnswerToken<protocol::tree::ProtoBuyLicenseAns>> request,
                          Ref<OpToken<bool, int32_t>> purchase);

  // There is one slot, so a second routine put here replaces the handle of the first.
  Ref<Routine> _energyRecovery;
  // Unsigned like the levels it is compared with: compare them rather than subtract, as 3 - 4
  // would give 4294967295.
  uint32_t _reachedLevel = 0;
};
