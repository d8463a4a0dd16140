#pragma once

#include <string>

#include "clans/wars/ClanWarsEvents.h"
#include "clans/wars/ClanWarsModel.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

class BalancePayer;
class ClansManager;
class ClanWarsService;
class Money;
namespace protocol {
class ProtoDefaultAns;
class ResourceSet;
}  // namespace protocol
namespace protocol::clanWar {
class ProtoAcceleratePreparationAns;
class ProtoClanWarCompleteEvt;
class ProtoDeclarateWarAns;
class ProtoGetActiveWarInfoAns;
class ProtoNewWarDeclaredEvt;
class ProtoSeasonStartedEvt;
}  // namespace protocol::clanWar

/// Keeps the own clan's war true, and leads it. What costs something the clan's treasury pays; if it has too
/// little, the player is led to the deposit, and nothing is sent. Neither is it while another payment is
/// under way.
class ClanWarsController final : public AbstractController<ClanWarsModel, ClanWarsEvents> {
 public:
  ClanWarsController(Ref<ClanWarsModel> model, Ref<ClanWarsEvents> events, Ref<ClansManager> clans);

  void RequestUpdateActiveWar();

  void DeclareWar(uint64_t clanId, const protocol::ResourceSet& price, const std::string& clanName);
  void PayOff();
  void AccelerateWarPreparation();
  void CancelAcceleration();
  void TakeOutGolem(const protocol::ResourceSet& price);
  void RepairGolem(const protocol::ResourceSet& price);

 private:
  /// Of the two clans.
  using War = Shared<protocol::clanWar::ClanWarInfo>;

  void HandleRun() override;
  void RequestFirstData() override;

  /// Whether the treasury can pay this now. If it has too little, the player is told.
  bool CanPay(const protocol::ResourceSet& price) const;
  Ref<BalancePayer> Payer() const;
  void RequestSeason();
  void HandleActiveWar(AnswerToken<protocol::clanWar::ProtoGetActiveWarInfoAns>& token);
  void HandleSeason(AnswerToken<protocol::clanWar::ProtoGetCurrentSeasonInfoAns>& token);

  void HandleWarStateChanged(const Shared<protocol::clanWar::ProtoWarStateChangedEvt>& news);
  void HandleNewWarDeclared(const Shared<protocol::clanWar::ProtoNewWarDeclaredEvt>& news);
  void HandleWarCompleted();
  void HandleSeasonStarted(const Shared<protocol::clanWar::ProtoSeasonStartedEvt>& news);
  void HandleClanChanged();

  void HandleWarDeclared(AnswerToken<protocol::clanWar::ProtoDeclarateWarAns>& token, uint64_t clanId,
                         const std::string& clanName);
  void HandlePaidOff(AnswerToken<protocol::ProtoDefaultAns>& token, const War& war);
  void HandleAccelerated(AnswerToken<protocol::clanWar::ProtoAcceleratePreparationAns>& token,
                         const War& war);
  void HandleAccelerationCancelled(AnswerToken<protocol::ProtoDefaultAns>& token, const War& war);
  void HandleGolemTakenOut(AnswerToken<protocol::ProtoDefaultAns>& token);
  void HandleGolemRepaired(AnswerToken<protocol::ProtoDefaultAns>& token);

  Ref<ClansManager> _clans;
  Ref<ClanWarsService> _service;
  uint64_t _clanId = 0;
};
