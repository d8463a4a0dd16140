#pragma once

#include "competition/portals/PortalParticipants.h"
#include "competition/portals/PortalsEvents.h"
#include "competition/portals/PortalsModel.h"
#include "data/cost/Money.h"
#include "framework/AbstractController.h"
#include "ui/tabs/TabPages.h"

class ButtonWithCost;
class Payer;
class PortalsService;
namespace protocol::portal {
class BetList;
class ProtoDoBetAns;
class ProtoGetBetListAns;
class ProtoUpdateBetListAns;
}  // namespace protocol::portal

/// Those on whom a bet is offered now, and what the player has picked.
class PortalsTotalizatorModel final : public AbstractModel {
 public:
  using Row = Ref<UserInPortalTotalizatorListElementArgs>;

  PortalsTotalizatorModel(Ref<PortalsModel> portal, Ref<IUserInfoWrapper> users);
  ~PortalsTotalizatorModel() override;

  /// With nothing picked yet; `keepsPicks` if it is the same list again.
  void SetCurrentBetList(Shared<protocol::portal::BetList> list, bool keepsPicks = false);
  /// Of no use any more, since the bet was taken: the next list is free.
  void SetRegistered(uint64_t betId);

  /// In the order in which the picks are sent.
  const std::vector<Row>& Users() const { return _rows; }
  /// Of the list, or of the bet that was taken.
  uint64_t CurrentBetId() const { return _betId; }
  const Money& AcceptPrice() const { return _acceptPrice; }
  const Money& UpdatePrice() const { return _updatePrice; }
  /// How many a bet takes.
  uint32_t FullSize() const;
  bool IsFull() const { return _rows.size() >= FullSize(); }
  bool IsAllChosen() const;
  void SetLocked(bool isLocked);
  const Ref<PortalsModel>& Portal() const { return _portal; }

 private:
  const Ref<PortalsModel> _portal;
  const Ref<IUserInfoWrapper> _users;
  std::vector<Row> _rows;
  uint64_t _betId = 0;
  Money _acceptPrice;
  Money _updatePrice;
};

class PortalsTotalizatorController final : public AbstractController<PortalsTotalizatorModel, PortalsEvents> {
 public:
  PortalsTotalizatorController(Ref<PortalsTotalizatorModel> model, Ref<PortalsEvents> events,
                               Ref<PortalsService> service, Ref<Payer> payer);
  ~PortalsTotalizatorController() override;

  const Ref<Payer>& GetPayer() const { return _payer; }

  void GetBetList() { RequestBetList(false); }
  // These pay, and do nothing while something else is paid.
  void UpdateBetList();
  void DoBet();

 private:
  void RequestBetList(bool keepsPicks);
  template <class Answer>
  void HandleBetList(AnswerToken<Answer>& token, bool keepsPicks);
  void HandleBet(AnswerToken<protocol::portal::ProtoDoBetAns>& token);
  bool IsRefused(int32_t errorCode);

  const Ref<PortalsService> _service;
  const Ref<Payer> _payer;
};

enum class PortalsTotalizatorState {
  /// The list is still to come.
  UNKNOWN_STATE,
  /// Somebody has no pick yet.
  NEW_BET,
  DO_BET,
  REGISTERED,
  NOT_AVAIL,
  /// Too few fight at the portal.
  NOT_ENOUGH,
};

class PortalsTotalizatorView final : public ComponentWithStates<PortalsTotalizatorState> {
 public:
  PortalsTotalizatorScrollView& UsersScrollView() const { return *_usersScrollView; }
  ButtonWithCost& DoBetButton() const { return *_doBetButton; }
  ButtonWithCost& UpdateListButton() const { return *_updateListButton; }
  void SetTexts(const std::string& doBet, const std::string& notEnough, const std::string& bannerAssetId);
  void SetBet(const std::string& number, const std::string& info);
  /// What is written on the slip so far.
  void SetPicks(const std::vector<PortalsTotalizatorModel::Row>& rows);

 private:
  Authored<PortalsTotalizatorScrollView> _usersScrollView{"_usersScrollView"};
  Authored<ButtonWithCost> _doBetButton{"_doBetButton"};
  Authored<ButtonWithCost> _updateListButton{"_updateListButton"};
  Authored<Text> _doBetText{"_doBetText"};
  Authored<Text> _notEnoughText{"_notEnoughText"};
  Authored<Text> _betNumber{"_betNumber"};
  Authored<Text> _betInfoText{"_betInfoText"};
  Authored<GameRawImage> _notAvailBanner{"_notAvailBanner"};
  Authored<SceneObject> _picks{"_picks"};
  Template<Text> _pickTemplate{"_pickTemplate"};
};

class PortalsTotalizatorViewMediator final
    : public TabMediator<PortalsTotalizatorModel, PortalsEvents, PortalsTotalizatorController,
                         PortalsTotalizatorView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<PortalsTotalizatorView>& view) override;
  void ShowBets();
  void ShowPrices();
  void HandleChoice();
  void HandleUpdate();
  void HandleDoBet();
  void DoBet(uint64_t listId, const Money& price);
  void UpdateList(uint64_t listId, const Money& price);
  void HandleRegistered();
  void ShowState(PortalsTotalizatorState state);
};
