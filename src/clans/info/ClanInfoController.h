/*
 * Declares the commands a player can give on one shown clan, from joining and leaving to the
 * head's changes and payments into the treasury. The tabs' mediators are built with this
 * controller, so they work on one instance. The public methods start an action; the private
 * handlers take up its outcome, several of them together with the values the request was made
 * with, such as a price or a member.
 */
#pragma once

#include "clans/info/ClanInfoModel.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

class ClanIsleService;
class ClansController;
class ClansService;
class CommandsRepository;
namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::clanIsle {
class ProtoGetIsleInfoAns;
}
namespace protocol::clans {
// Forward declarations are enough here, since these messages appear just as template arguments in
// the signatures below. ProtoGetMembersListAns is declared by ClanInfoModel.h.
class ProtoAddToTreasuryAns;
class ProtoAppointHeadAns;
class ProtoChangeClanInfoAns;
class ProtoPutRequestForJoinAns;
class ProtoUnregisterClanAns;
class ProtoUserLeftClanEvt;
}  // namespace protocol::clans

/// What the player does with the clan that is shown. All tabs of its window share it.
class ClanInfoController final : public AbstractController<ClanInfoModel, ClanInfoEvents> {
 public:
  // `clansController` belongs to the player's own clan even when `model` shows another one, so the
  // two can stand for different clans.
  ClanInfoController(Ref<ClanInfoModel> model, Ref<ClanInfoEvents> events,
                     Ref<::ClansController> clansController);
  ~ClanInfoController() override;
  void Dispose() override;

  /// That of the player's own clan.
  const Ref<::ClansController>& ClansController() const { return _clansController; }

  /// At most one at a time.
  void GetClanIsleInfo();
  void GetMembersList(uint64_t clanId);

  void RequestJoinClan();
  void CancelJoinRequest();

  // The head's.

  void ChangeClan(const std::string& name, const std::string& description, bool isFraction,
                  const Money& price);
  void ShowAppintHeadDialogWindow(const Ref<UserData>& member);
  void RequestAppointHead(const Ref<UserData>& member);
  void AddVacancy();
  /// `OPEN_FOR_JOIN`, or 0 to close the clan.
  void SetClanStateFlags(uint32_t flags);
  // A single bit (binary 10), so it can stand beside other bits in one flags value.
  static constexpr uint32_t OPEN_FOR_JOIN = 2;
  void DisbandClan();

  // Each member's.

  void AddToTreasury(const protocol::ResourceSet& amount);
  void ShowFeeTooSmallDialogWindow();
  void LeaveClan();

 private:
  void HandleRun() override;
  void HandleRequestsDropped() override;

  void HandleIsleInfo(AnswerToken<protocol::clanIsle::ProtoGetIsleInfoAns>& token);
  void HandleMembers(AnswerToken<protocol::clans::ProtoGetMembersListAns>& token);
  void UpdateOwnClan(const Shared<ClanInfoModel::IsleInformation>& isle);
  /// Whether the own treasury can pay this now. If it has too little, the player is told.
  bool CanPay(const Money& price) const;

  // The clan and the price travel with the token, so the handler knows what was asked for even if
  // the shown values have changed since.
  void HandleJoinRequested(AnswerToken<protocol::clans::ProtoPutRequestForJoinAns>& token,
                           const Ref<world::ClanData>& clan, const Money& price);
  void HandleJoinCancelled(AnswerToken<protocol::ProtoDefaultAns>& token);
  void HandleClanChanged(AnswerToken<protocol::clans::ProtoChangeClanInfoAns>& token,
                         const std::string& name);
  void HandleHeadAppointed(AnswerToken<protocol::clans::ProtoAppointHeadAns>& token,
                           const Ref<UserData>& member);
  void HandleVacancyAdded(AnswerToken<protocol::ProtoDefaultAns>& token, const Money& price);
  void HandleStateFlagsSet(uint32_t flags);
  // Takes the amount as `Shared`, unlike the plain reference that AddToTreasury gets, so that it
  // can outlive that call until the answer comes.
  void HandleAddedToTreasury(AnswerToken<protocol::clans::ProtoAddToTreasuryAns>& token,
                             const Shared<protocol::ResourceSet>& amount);
  void HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news);
  void HandleClanUnregistered();
  void HandleBalanceChanged(const protocol::ResourceSet& balance, const protocol::ResourceSet& delta);

  // The leading `::` is needed: inside this class the accessor ClansController() hides the class
  // of the same name.
  Ref<::ClansController> _clansController;
  Ref<ClanIsleService> _isleService;
  Ref<ClansService> _clansService;
  Ref<CommandsRepository> _commands;
};
