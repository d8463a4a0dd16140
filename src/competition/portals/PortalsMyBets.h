#pragma once

#include "competition/portals/PortalParticipants.h"
#include "competition/portals/PortalsEvents.h"
#include "competition/portals/PortalsModel.h"
#include "framework/AbstractController.h"
#include "ui/tabs/TabPages.h"

class PortalsService;
namespace protocol::portal {
class BetHistoryRow;
class BetList;
class ProtoGetBetListAns;
class ProtoGetBetsHistoryAns;
}  // namespace protocol::portal

/// The player's bets at this portal, and the one that he looks at.
class PortalsMyBetsModel final : public AbstractModel {
 public:
  using Bets = std::vector<Shared<protocol::portal::BetHistoryRow>>;
  using Users = std::vector<Ref<UserInPortalTotalizatorListElementArgs>>;
  struct Stage {
    /// From 1 on; 0 if the static data lacks it.
    int Number = 0;
    Bets MyBets;
  };

  PortalsMyBetsModel(Ref<PortalsModel> portal, Ref<IUserInfoWrapper> users);
  ~PortalsMyBetsModel() override;

  /// Stages and bets in the order in which the server tells them.
  const std::vector<Stage>& History() const { return _history; }
  void PopulateHistory(const Bets& bets);

  uint64_t CurrentBetId() const { return _betId; }
  /// With what he has picked.
  const Users& CurrentUsers() const { return _rows; }
  void SetCurrentBet(const Shared<protocol::portal::BetList>& bet);
  const Ref<PortalsModel>& Portal() const { return _portal; }

 private:
  const Ref<PortalsModel> _portal;
  const Ref<IUserInfoWrapper> _users;
  std::vector<Stage> _history;
  uint64_t _betId = 0;
  Users _rows;
};

class PortalsMyBetsController final : public AbstractController<PortalsMyBetsModel, PortalsEvents> {
 public:
  PortalsMyBetsController(Ref<PortalsMyBetsModel> model, Ref<PortalsEvents> events,
                          Ref<PortalsService> service);
  ~PortalsMyBetsController() override;

  void GetBetsHistory();
  void GetBetList(uint64_t betId);

 private:
  void HandleBetsHistory(AnswerToken<protocol::portal::ProtoGetBetsHistoryAns>& token);
  void HandleBetList(AnswerToken<protocol::portal::ProtoGetBetListAns>& token);

  const Ref<PortalsService> _service;
};

enum class MyBetState {
  /// The server still waits for the stage's end.
  WAITING,
  WON,
  LOST,
};

/// A bet: its number, its day, and what has become of it.
class PortalsMyBetsListElement final : public ComponentWithStates<MyBetState> {
 public:
  void Init(const protocol::portal::BetHistoryRow& bet);

  /// With the bet's number.
  Event<uint64_t> ClickEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickEvent(_betId); }

  Authored<Button> _button{"_button"};
  Authored<Text> _id{"_id"};
  Authored<Text> _date{"_date"};
  AuthoredList<Text> _choices{"_choice"};
  Authored<Text> _reward{"_reward"};
  uint64_t _betId = 0;
};

/// All bets of a stage.
class StageInPortalsMyBetsListElement final : public Component {
 public:
  void Init(const PortalsMyBetsModel::Stage& stage, const Callback<void(uint64_t)>& onClick);

 private:
  Authored<Text> _header{"_header"};
  Authored<SceneObject> _container{"_container"};
  Template<PortalsMyBetsListElement> _betTemplate{"_betTemplate"};
};

enum class PortalsMyBetsState {
  UNKNOWN_STATE,
  HISTORY,
  /// One of them, with what was picked.
  BET_INFO,
  /// He hasn't bet yet.
  NOT_AVAIL,
};

class PortalsMyBetsView final : public ComponentWithStates<PortalsMyBetsState> {
 public:
  PortalsTotalizatorScrollView& UsersScrollView() const { return *_usersScrollView; }
  Button& AllBetsButton() const { return *_allBetsButton; }
  void SetBetNumber(const std::string& text) { _betNumber->SetText(text); }
  void SetBanner(const std::string& assetId) { _notAvailBanner->SetAssetId(assetId); }
  void SetHistory(const std::vector<PortalsMyBetsModel::Stage>& stages,
                  const Callback<void(uint64_t)>& onClick);

 private:
  Authored<PortalsTotalizatorScrollView> _usersScrollView{"_usersScrollView"};
  Authored<Text> _betNumber{"_betNumber"};
  Authored<Button> _allBetsButton{"_allBetsButton"};
  Authored<SceneObject> _myBetsContainer{"_myBetsContainer"};
  Template<StageInPortalsMyBetsListElement> _myBetsElementTemplate{"_myBetsElementTemplate"};
  Authored<GameRawImage> _notAvailBanner{"_notAvailBanner"};
};

class PortalsMyBetsViewMediator final
    : public TabMediator<PortalsMyBetsModel, PortalsEvents, PortalsMyBetsController, PortalsMyBetsView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<PortalsMyBetsView>& view) override;
  void ShowHistory();
  void ShowBet();
};
