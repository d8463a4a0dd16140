/*
 * Declares the squads tab as nested components, view, squad and place, with a mediator that binds
 * them to the model. Data goes down: SquadView::Init makes the squads and each squad makes its
 * places, first from the price tables and then, where the clan has them, from its own squads.
 * Presses go up through events, to which each level adds only what the mediator needs. At each
 * level Init must come before the update, since it resets what the update sets.
 */
#pragma once

#include "clans/squads/SquadController.h"
#include "engine/ui/Toggle.h"
#include "ui/assets/GameAssetView.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"
#include "views/price/Price.h"

class BalancePayer;

// A press on EMPTY or LOCKED can lead to a move or a purchase; the mediator ignores INACTIVE and
// FILLED.
enum class MemberSlotState { UNKNOWN_STATE = 0, EMPTY = 1, LOCKED = 2, INACTIVE = 3, FILLED = 4 };

/// A place of a squad: somebody's, free, still to be opened, or one that no squad can have.
class MemberSlotView final : public ComponentWithStates<MemberSlotState> {
 public:
  // An empty row means a place that can't be had. Call this before UpdateData, whose place and
  // state it would wipe out.
  void Init(const Row<protocol::dic::ColossusSlotsInfoDic>& row, const Ref<BalancePayer>& payer);
  /// The squad has it.
  void UpdateData(const SquadModel::ColossusPartySlot& slot);
  /// None as long as the squad lacks it.
  const std::optional<SquadModel::ColossusPartySlot>& PartySlot() const { return _partySlot; }

  // Hands over the view itself, so that the listener can read its state and PartySlot at the
  // moment of the press.
  Event<MemberSlotView&> JoinButtonClickedEvent;
  Event<MemberSlotView&> CrossButtonClickedEvent;

  void Awake() override;

 private:
  // Shows or hides the marker and the cross together, so only the player's own place can be left.
  void SetOwn(bool isOwn);
  void HandleJoin() { JoinButtonClickedEvent(*this); }
  void HandleCross() { CrossButtonClickedEvent(*this); }

  Authored<Button> _joinButton{"_joinButton"};
  Authored<Button> _crossButton{"_crossButton"};
  /// Marks the player's own.
  Authored<SceneObject> _selector{"_selector"};
  Authored<GameAssetViewRawImage> _dollImage{"_dollImage"};
  Authored<Text> _nick{"_nick"};
  // Filled by Init only for places with a price above zero.
  Authored<Price> _price{"_price"};
  // A copy, not a pointer into the model, whose vectors may move their contents when changes are
  // merged.
  std::optional<SquadModel::ColossusPartySlot> _partySlot;
};

// CLOSED is what Init sets, and OPENED what UpdateParty sets for a squad that the clan has.
enum class SquadListElementState { UNKNOWN_STATE = 0, OPENED = 1, CLOSED = 2 };

/// A squad: the clan's own, or one that it can rent.
class SquadListElement final : public ComponentWithStates<SquadListElementState> {
 public:
  // Expects the table row to be there, as it is dereferenced at once; rows in slots may be empty.
  void Init(const WorldAxisModel::Party& row, const SquadModel::SlotRows& slots,
            const Ref<BalancePayer>& payer);
  void UpdateParty(const SquadModel::PartyData& party);
  /// None for one that the clan hasn't rented.
  const std::optional<SquadModel::PartyData>& PartyData() const { return _partyData; }

  // The squad adds itself here, since a place view doesn't know which squad it belongs to, and a
  // move needs both ids.
  Event<MemberSlotView&, SquadListElement&> JoinButtonClickedEvent;
  Event<> CrossButtonClickedEvent;
  // Carries no squad: the mediator offers the next one in the table's order, not the one pressed.
  Event<> RentButtonClickedEvent;

  void Awake() override;

 private:
  void HandleJoin(MemberSlotView& slot) { JoinButtonClickedEvent(slot, *this); }
  void HandleCross() { CrossButtonClickedEvent(); }
  void HandleRent() { RentButtonClickedEvent(); }

  Authored<Text> _title{"_title"};
  Authored<Text> _count{"_count"};
  Authored<SceneObject> _content{"_content"};
  /// The player's own squad stands on another ground.
  Authored<SceneObject> _ground{"_ground"};
  Template<MemberSlotView> _slotTemplate{"_slotTemplate"};
  Authored<ButtonWithCost> _rentButton{"_rentButton"};
  // In the order of the price rows; UpdateParty finds the view for a place by its index here.
  std::vector<Ref<MemberSlotView>> _slots;
  // Its absence also stops joins, as the mediator ignores places of a squad without it.
  std::optional<SquadModel::PartyData> _partyData;
};

/// The first state shows the rules.
enum class SquadViewState { UNKNOWN_STATE = 0, DEFAULT = 1, EMPTY = 2 };

// The shown state depends on the rules toggle as well as on the content. Content states should
// therefore go through SetContentState, as a direct change would close the rules while their
// toggle stays on.
class SquadView final : public ComponentWithStates<SquadViewState> {
 public:
  // Destroys the earlier squads and makes all of them anew from the tables and the model.
  void Init(const SquadModel& model, const Ref<BalancePayer>& payer);
  /// Also while the rules are shown, which stay then.
  void SetContentState(SquadViewState state);
  // Only resets the toggle. The state must be set afterwards, as the mediator does through
  // ShowSeason.
  void HideRules();

  void SetSeason(const std::string& status, const Ref<BackTime>& left);
  /// Of the class in which the player fights.
  void SetClass(const std::string& text, const std::string& pictureId);
  void SetSquad(const std::string& text) { _squad->SetText(text); }
  void SetMembersInClan(const std::string& text) { _membersInClan->SetText(text); }
  void SetPlaces(const std::string& filled, const std::string& free);

  Event<MemberSlotView&, SquadListElement&> JoinButtonClickedEvent;
  Event<> CrossButtonClickedEvent;
  Event<> RentButtonClickedEvent;

  void Awake() override;

 private:
  void HandleRules(bool areShown);
  void HandleJoin(MemberSlotView& slot, SquadListElement& squad) { JoinButtonClickedEvent(slot, squad); }
  void HandleCross() { CrossButtonClickedEvent(); }
  void HandleRent() { RentButtonClickedEvent(); }

  Authored<SceneObject> _content{"_content"};
  Template<SquadListElement> _squadTemplate{"_squadTemplate"};
  Authored<GameAssetViewRawImage> _classPicture{"_classPicture"};
  Authored<Text> _class{"_class"};
  Authored<Text> _squad{"_squad"};
  Authored<Text> _membersInClan{"_membersInClan"};
  Authored<Text> _membersInSquads{"_membersInSquads"};
  Authored<Text> _placesAvaliable{"_placesAvaliable"};
  Authored<Toggle> _rulesToggle{"_rulesToggle"};
  Authored<Text> _seasonStatus{"_seasonStatus"};
  Authored<BacktimeViewUi> _seasonBacktime{"_seasonBacktime"};
  // One for each squad in the table, in its order, including those not rented.
  std::vector<Ref<SquadListElement>> _squads;
  // What to return to when the rules are closed. It is written when they are opened and by updates
  // that arrive while they are open.
  SquadViewState _savedState = SquadViewState::EMPTY;
};

// Requests the squads when the season is shown as active, and draws them when the controller
// reports them through SquadEvents.
class SquadViewMediator final : public TabMediator<SquadModel, SquadEvents, SquadController, SquadView> {
 public:
  using TabMediator::TabMediator;
  static Ref<SquadViewMediator> Create(const Ref<ClanInfoController>& window);

 private:
  void SetupView(const Ref<SquadView>& view) override;

  void ShowSeason();
  void HandleScheduleChanged();
  void ShowMembers();
  void ShowParties();
  void ShowSlots();
  void HandleUserLeft(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news);

  void HandleJoin(MemberSlotView& slot, SquadListElement& squad);
  void HandleCross();
  void HandleRent();
  /// For the treasury's money.
  void Offer(const char* titleKey, const char* descriptionKey, const char* buttonKey,
             const protocol::ResourceSet& price, Callback<void()> buy);

  // Whether the season was active when ShowSeason last ran, not necessarily whether it is now.
  bool _isSeasonShown = false;
};
