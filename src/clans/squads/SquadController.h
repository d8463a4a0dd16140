#pragma once

#include "clans/info/ClanInfoController.h"
#include "clans/squads/SquadModel.h"

class ColossusService;
namespace protocol::colossus {
class ProtoGetPartyInfoAns;
class ProtoSlotsChanged;
}  // namespace protocol::colossus

/// Places in squads, for the player and for the treasury's money.
class SquadController final : public AbstractController<SquadModel, SquadEvents> {
 public:
  SquadController(Ref<SquadModel> model, Ref<SquadEvents> events,
                  Ref<::ClanInfoController> clanInfoController);
  ~SquadController() override;

  const Ref<::ClanInfoController>& ClanInfoController() const { return _clanInfoController; }

  void GetPartyInfo();
  /// The player takes that place; 0 and 0: he leaves his own. Nothing happens while he is on his way already.
  void SwapPartySlot(uint32_t partyId, uint32_t slotId);
  /// One more place for the squad.
  void BuyPartySlot(uint32_t partyId, const Money& price);
  /// One more squad.
  void BuyParty(const Money& price);

 private:
  using ChangeToken = AnswerToken<protocol::colossus::ProtoSlotsChanged>;

  void HandleRun() override;
  void HandleRequestsDropped() override { _isMoving = false; }
  void HandleLoggedInAgain() override;

  /// If it can't, the player is led to the deposit.
  bool CanPay(const Money& price) const;
  void Pay(Ref<ChangeToken> token);

  void HandleParties(AnswerToken<protocol::colossus::ProtoGetPartyInfoAns>& token);
  void HandleMoved(ChangeToken& token);
  void HandleChanged(ChangeToken& token);
  void HandleSlotsChanged(const Shared<protocol::colossus::ProtoSlotsChanged>& news);

  const Ref<ColossusService> _service;
  const Ref<::ClanInfoController> _clanInfoController;
  bool _isMoving = false;
};
