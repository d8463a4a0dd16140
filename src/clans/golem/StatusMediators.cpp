/*
 * Picks and runs the mediator that fills the golem's status window. MakeStatusMediator looks at
 * the current war and at whose golem it is, and chooses a view for one of the warring sides, for a
 * clan outside the war, or for peace. The mediators draw their panel in SetupView, with texts,
 * prices and times from the golem's isle and the war model. Clicks go to the wars controller, or
 * to a dialog when war is to be declared.
 */
#include "clans/golem/StatusMediators.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "clans/wars/ClanWarsManager.h"
#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "session/managers/ClansManager.h"

using GameLocalization::GetValue;
using protocol::ResourceSet;
using protocol::dic::SeasonLeagueDic;
namespace clanWar = protocol::clanWar;

namespace golem {

namespace {

// Common ground of the status views: it joins the golem's model with the events and controller of
// the clan wars, so that both are at hand in SetupView.
class StatusViewMediator
    : public AbstractCozyViewMediator<GolemModel, ClanWarsEvents, ClanWarsController, WarStatusWindow> {
 public:
  StatusViewMediator(const Ref<WarStatusWindow>& view, const Ref<GolemModel>& golem,
                     const Ref<ClanWarsController>& wars)
      : AbstractCozyViewMediator(view, golem, wars->Events(), wars) {}

 protected:
  Ref<ClansManager> Clans() const { return Model()->Game()->Get<ClansManager>(); }
  Ref<ClanWarsManager> Wars() const { return Model()->Game()->Get<ClanWarsManager>(); }
  const Ref<world::ClanIsleModel>& Isle() const { return Model()->ClanIsle()->Model(); }

  /// For the clan's head.
  void Offer(ButtonWithCost& button, const ResourceSet& price) const {
    // This sets the button's state anew each time. A caller that has a further reason to disable
    // it must do so after Offer.
    button.SetInteractable(Clans()->IsHead());
    button.Price().Init(Clans()->Payer(), Money::FromResourceSet(price));
  }
};

// At war. Which side the player's clan is on decides, not whose golem it is.

std::string TimeOf(uint32_t milliseconds) {
  // 90000 milliseconds are handed to the formatter as 90 seconds.
  return TimeUtils::TimerFormat(static_cast<double>(TimeUtils::MsToSec(milliseconds)));
}

// Draws what both sides share and leaves the preparing and accelerated states to the subclasses.
// It needs a war, which MakeStatusMediator makes sure of before it creates one.
class WarStatusViewMediator : public StatusViewMediator {
 public:
  using StatusViewMediator::StatusViewMediator;

 protected:
  using Info = clanWar::ClanWarInfo;

  virtual void HandlePrepareState(const Info& war) = 0;
  virtual void HandleAcceleratedState(const Info& war) = 0;

  void Show(WarStatusState state, const char* statusKey, const char* titleKey) const {
    auto& panel = View()->WarStatusView();
    panel.SetCurrentState(state);
    panel.SetStatusKey(statusKey);
    panel.Title().SetText(GetValue(titleKey));
  }
  // The click is bound straight to a method of the controller, so the action takes no arguments
  // and the price here is for display.
  void OfferAction(const char* labelKey, const ResourceSet& price, void (ClanWarsController::*action)()) {
    auto& panel = View()->WarStatusView();
    panel.SetActionButtonKey(labelKey);
    Offer(panel.ActionButton(), price);
    Listen(panel.ActionButton(), &Button::ClickedEvent, {Controller(), action});
  }
  // Takes the getter of the wanted price, so that the check for a missing season stands in one
  // place. Without a season the price is an empty set.
  ResourceSet SeasonPrice(const ResourceSet& (SeasonLeagueDic::*price)() const) const {
    const auto season = Controller()->Model()->CurrenSeasonLeagueDic();
    return season ? (*season.*price)() : ResourceSet();
  }

 private:
  void SetupView(const Ref<WarStatusWindow>& view) final {
    view->ShowWar(true);
    view->WarStatusView().BacktimeView().SetBackTime(Controller()->Model()->WarStateBacktime());
    const auto war = Controller()->Model()->WarInfo();
    switch (war->war_state()) {
      case clanWar::WAR_STATE_PREPAIR:
        HandlePrepareState(*war);
        break;
      case clanWar::WAR_STATE_ACCELERATED:
        HandleAcceleratedState(*war);
        break;
      case clanWar::WAR_STATE_ACTIVE:
        HandleActiveState(*war);
        break;
      // In another state the window keeps just the war panel and the countdown set above.
      default:
        break;
    }
  }
  // Both sides see the same during combat, so this is no virtual step like the two other states.
  void HandleActiveState(const Info& war) const {
    Show(WarStatusState::COMBAT, "CLANS/CLAN_WARS/WAR_ACTIVE", "CLANS/CLAN_WARS/WAR_PROCESS");
    auto& panel = View()->WarStatusView();
    panel.SetDefendersAndAttackers(war.defenders_count(), war.attackers_count());
    panel.BottomAnnotation().SetText(GetValue("CLANS/CLAN_WARS/WAR_ACTIVE_ANNOTATION"));
  }
};

// The attacker may shorten the preparation. Both states end in the same offer and differ in the
// time they announce: the full interval at first, and the time left once accelerated.
class AttackerWarStatusViewMediator final : public WarStatusViewMediator {
 public:
  using WarStatusViewMediator::WarStatusViewMediator;

 private:
  void HandlePrepareState(const Info& war) override {
    Show(WarStatusState::ADD_BOTTOM_ANNOTATION, "CLANS/CLAN_WARS/PREPARE_STATE",
         "CLANS/CLAN_WARS/ACCELERATION");
    OfferAcceleration(war, war.speedup_interval_len());
  }
  void HandleAcceleratedState(const Info& war) override {
    // Read once, so that the panel's state and the texts below agree with each other.
    const bool canAccelerate = Controller()->Model()->CanAccelerate();
    Show(canAccelerate ? WarStatusState::ADD_BOTTOM_ANNOTATION : WarStatusState::HIDE_ALL,
         "CLANS/CLAN_WARS/WAR_ACCELERATED", "CLANS/CLAN_WARS/ACCELERATION");
    if (canAccelerate) {
      OfferAcceleration(war, war.acceleraton_time_left());
    } else {
      // Without a further acceleration there is neither a button nor a limit to explain, only the
      // reason.
      View()->WarStatusView().StatusAnnotation().SetText(GetValue("CLANS/CLAN_WARS/ACCELERATION_DISABLED"));
    }
  }
  void OfferAcceleration(const Info& war, uint32_t milliseconds) {
    auto& panel = View()->WarStatusView();
    panel.StatusAnnotation().SetText(
        StringExt::Replacer(GetValue("CLANS/CLAN_WARS/ACCELERATION_TIME"), {{"time", TimeOf(milliseconds)}}));
    // This is the least time that preparation keeps, in contrast to the time announced above it.
    panel.BottomAnnotation().SetText(
        StringExt::Replacer(GetValue("CLANS/CLAN_WARS/ACCELERATION_LIMIT_DESCRIPTION"),
                            {{"duration", TimeOf(war.min_preparation_time())}}));
    OfferAction("BUILDINGS/ACCELERATE_BUTTON", SeasonPrice(&SeasonLeagueDic::war_speedup_cost),
                &ClanWarsController::AccelerateWarPreparation);
  }
};

// The defender can pay the attacker off while the war is prepared, and can cancel an acceleration
// once there is one.
class DefenderWarStatusViewMediator final : public WarStatusViewMediator {
 public:
  using WarStatusViewMediator::WarStatusViewMediator;

 private:
  void HandlePrepareState(const Info&) override {
    Show(WarStatusState::ALL_ENABLED, "CLANS/CLAN_WARS/PREPARE_STATE", "DUEL/PAY_OFF");
    View()->WarStatusView().StatusAnnotation().SetText(GetValue("CLANS/CLAN_WARS/PAY_OFF_ANNOTATION"));
    OfferAction("DUEL/PAY_OFF", Wars()->GetPayOffCost(), &ClanWarsController::PayOff);
  }
  void HandleAcceleratedState(const Info& war) override {
    Show(WarStatusState::ALL_ENABLED, "CLANS/CLAN_WARS/WAR_ACCELERATED", "CLANS/CLAN_WARS/ACCELERATION");
    // Without a whole to compare with there is no number.
    std::string count;
    // Guards the division below. With zero the count stays empty and the text is still shown.
    if (war.initial_preparation_time()) {
      // The casts keep the fraction and ceil counts a begun part as whole: 90 left of 60 gives 1.5
      // and so 2, and 30 of 60 gives 1. Dividing integers would give 1 and 0.
      count = std::to_string(std::lround(std::ceil(static_cast<float>(war.acceleraton_time_left()) /
                                                   static_cast<float>(war.initial_preparation_time()))));
    }
    View()->WarStatusView().StatusAnnotation().SetText(
        StringExt::Replacer(GetValue("CLANS/CLAN_WARS/ACCELERATIONS_COUNT"), {{"count", count}}));
    OfferAction("CLANS/CLAN_WARS/CANCEL_ACCELERATION", SeasonPrice(&SeasonLeagueDic::war_cancel_speedup_cost),
                &ClanWarsController::CancelAcceleration);
  }
};

/// The golem's clan has no part in it.
class DefaultWarStatusViewMediator final : public StatusViewMediator {
 public:
  using StatusViewMediator::StatusViewMediator;

 private:
  // Shows the truce texts on the war panel, with no title and no action, but with the countdown of
  // the war that is going on.
  void SetupView(const Ref<WarStatusWindow>& view) override {
    view->ShowWar(true);
    auto& panel = view->WarStatusView();
    panel.SetCurrentState(WarStatusState::HIDE_ALL);
    panel.Title().GetObject().SetActive(false);
    panel.BacktimeView().SetBackTime(Controller()->Model()->WarStateBacktime());
    panel.SetStatusKey("CLANS/CLAN_WARS/TRUCE");
    panel.StatusAnnotation().SetText(GetValue("CLANS/CLAN_WARS/TRUCE_ANNOTATION"));
  }
};

// In times of peace.

class AbstractTruceStatusViewMediator : public StatusViewMediator {
 public:
  using StatusViewMediator::StatusViewMediator;

 protected:
  bool HasCreditDebt() const {
    // The flags are a bit set, so other flags set beside this one don't matter.
    return Isle()->ClanData()->ClanInfo()->treasury_flags() & protocol::consts::BLOCKED_BY_CREDIT_DEBT;
  }

  /// Why there can be no war now.
  enum class Obstacle { NONE, WARS_DISABLED, SEASON_END, SEASON_END_SOON, SHIELD, CREDIT_DEBT };
  // Gives the first obstacle in a fixed order, so one that concerns all clans hides the golem's
  // own. With 300 seconds of the season left and 600 needed, a shielded golem still yields
  // SEASON_END_SOON.
  Obstacle FirstObstacle() const {
    const auto& season = Controller()->Model()->CurrentSeasonBacktime();
    // The parameter is in milliseconds and the season's countdown in seconds, hence the conversion
    // before they are compared.
    const auto least =
        TimeUtils::MsToSec(DictExt::GetLongParameter(Controller()->Model()->Dict(), "min_left_time_to_join"));
    return Wars()->WarsDisabled()       ? Obstacle::WARS_DISABLED
           : !season                    ? Obstacle::SEASON_END
           : season->Backtime() < least ? Obstacle::SEASON_END_SOON
           : Isle()->GolemHasShield()   ? Obstacle::SHIELD
           : HasCreditDebt()            ? Obstacle::CREDIT_DEBT
                                        : Obstacle::NONE;
  }

  /// Of an obstacle that all clans share, whosever golem it is; nullptr for the others.
  struct Refusal {
    Obstacle obstacle;
    const char* status;
    const char* description;
  };
  static const Refusal* RefusalFor(Obstacle obstacle) {
    // Static, so that the pointer returned below stays valid after the call.
    static constexpr Refusal ALL[] = {
        {Obstacle::WARS_DISABLED, "CLANS/CLAN_WARS/TRUCE_WARS_DISABLED",
         "CLANS/CLAN_WARS/WARS_DISABLED_DESCRIPTION"},
        {Obstacle::SEASON_END, "CLANS/CLAN_WARS/TRUCE_SEASON_END", "CLANS/CLAN_WARS/SEASON_END_DESCRIPTION"},
        {Obstacle::SEASON_END_SOON, "CLANS/CLAN_WARS/TRUCE_WARS_DISABLED", "CLANS/CLAN_WARS/SEASON_END_SOON"},
    };
    // SHIELD, CREDIT_DEBT and NONE are not in the table. They give nullptr, and the caller has to
    // deal with them itself.
    const auto* found = std::ranges::find(ALL, obstacle, &Refusal::obstacle);
    return found == std::end(ALL) ? nullptr : found;
  }
};

/// The own golem: the clan's head can put him under a shield.
class TruceStatusViewMediator final : public AbstractTruceStatusViewMediator {
 public:
  using AbstractTruceStatusViewMediator::AbstractTruceStatusViewMediator;

 private:
  void SetupView(const Ref<WarStatusWindow>& view) override {
    view->ShowWar(false);
    auto& panel = view->TruceStatusView();
    panel.Title().SetText(GetValue("CLANS/CLAN_WARS/MAGIC_SHIELD"));
    panel.SetCurrentState(TruceStatusState::ALL_ENABLED);
    panel.PrepareView();
    ShowStatus(panel);
    ShowShield(panel);
    Listen(panel.ShieldButton(), &Button::ClickedEvent, {this, &TruceStatusViewMediator::HandleShield});
  }

  void ShowStatus(TruceStatusView& panel) const {
    const Obstacle obstacle = FirstObstacle();
    const Refusal* refusal = RefusalFor(obstacle);
    panel.StatusTitle().SetText(GetValue(refusal ? refusal->status : "CLANS/CLAN_WARS/TRUCE_DEFAULT"));
    if (refusal) {
      panel.SetStatusDescriptionKey(refusal->description);
    }
    // The sleep text goes with NONE and also with the three general refusals, since a shield can
    // be raised in those cases as well.
    if (obstacle != Obstacle::SHIELD && obstacle != Obstacle::CREDIT_DEBT) {
      const int64_t duration =
          DictExt::GetLongParameter(Controller()->Model()->Dict(), "take_golem_out_duration");
      panel.SetStatusAnnotationText(StringExt::Replacer(
          GetValue("CLANS/GOLEM/SLEEP_DESCRIPTION"),
          {{"duration", TimeUtils::Format(static_cast<double>(TimeUtils::MsToSec(duration)))}}));
    } else if (HasCreditDebt()) {
      panel.SetStatusAnnotationKey("CLANS/BUILDINGS/ZIGGURAT_DESTROYED_ANNOTATION");
    }
  }

  // Sets the button for the one action that fits: ending a shield or raising it. The price is kept
  // for the click handler.
  void ShowShield(TruceStatusView& panel) {
    const bool hasShield = Isle()->GolemHasShield();
    if (hasShield) {
      const auto& rest = Isle()->GolemRecoveryBacktime();
      panel.SetBacktime(rest);
      // Ending a shield is priced by the building's level and the recovery time left, whereas
      // raising one has a price given with the isle.
      _shieldActionCost =
          Wars()->GetGolemRestorePriceByLevel(Isle()->GolemBuildingData()->Level(), rest->Backtime());
    } else {
      _shieldActionCost = Isle()->IsleInformation()->take_golem_out_cost();
    }
    panel.ShieldButton().GetBelow<Text>()->SetText(
        GetValue(hasShield ? "CLANS/GOLEM/DISABLE_SHIELD" : "CLANS/CLAN_WARS/MAGIC_SHIELD"));
    Offer(panel.ShieldButton(), _shieldActionCost);
    // Has to follow Offer, which would otherwise enable the button again for the clan's head.
    if (HasCreditDebt()) {
      panel.ShieldButton().SetInteractable(false);
    }
  }

  // RepairGolem belongs to a golem under a shield and TakeOutGolem to one without. Both receive
  // the price stored by ShowShield.
  void HandleShield() {
    if (Isle()->GolemHasShield()) {
      Controller()->RepairGolem(_shieldActionCost);
    } else {
      Controller()->TakeOutGolem(_shieldActionCost);
    }
  }

  /// As it is shown.
  ResourceSet _shieldActionCost;
};

/// Another clan's golem.
class EnemyTruceStatusViewMediator final : public AbstractTruceStatusViewMediator {
 public:
  using AbstractTruceStatusViewMediator::AbstractTruceStatusViewMediator;

 private:
  void SetupView(const Ref<WarStatusWindow>& view) override {
    view->ShowWar(false);
    auto& panel = view->TruceStatusView();
    panel.Title().SetText(GetValue("CLANS/CLAN_WARS/WAR"));
    // Leagues are compared before any obstacle, so a clan of another league gets this refusal even
    // when wars are disabled or the season is over.
    if (Isle()->ClanData()->ClanInfo()->league_info().league_id() != Clans()->LeagueId()) {
      Refuse(panel, "CLANS/CLAN_WARS/TRUCE_DIFFERENT_LEAGUES",
             "CLANS/CLAN_WARS/DIFFERENT_LEAGUES_DESCRIPTION");
      return;
    }
    const Obstacle obstacle = FirstObstacle();
    if (const Refusal* refusal = RefusalFor(obstacle)) {
      Refuse(panel, refusal->status, refusal->description);
    } else if (obstacle == Obstacle::SHIELD) {
      Show(panel, TruceStatusState::BASE_INFO, DECLARE_WAR);
      panel.SetStatusAnnotationKey("CLANS/CLAN_WARS/ENEMY_SHIELD_ACTIVE");
      panel.SetBacktime(Isle()->GolemRecoveryBacktime());
    } else if (obstacle == Obstacle::CREDIT_DEBT) {
      Show(panel, TruceStatusState::BASE_INFO, DECLARE_WAR);
      panel.SetStatusDescriptionKey("CLANS/BUILDINGS/ZIGGURAT_DESTROYED_ANNOTATION");
      panel.WarButton().SetInteractable(false);
    } else {
      ShowDeclaration(panel);
    }
  }

  static constexpr const char* DECLARE_WAR = "CLANS/CLAN_WARS/TRUCE_DECLARE_WAR";

  // Static and with three parameters, as it needs nothing of the mediator. The state is set before
  // the view is prepared and the title written.
  static void Show(TruceStatusView& panel, TruceStatusState state, const char* statusKey) {
    panel.SetCurrentState(state);
    panel.PrepareView();
    panel.StatusTitle().SetText(GetValue(statusKey));
  }
  static void Refuse(TruceStatusView& panel, const char* statusKey, const char* descriptionKey) {
    Show(panel, TruceStatusState::ALL_DISABLED, statusKey);
    panel.SetStatusDescriptionKey(descriptionKey);
  }

  // The one path on which the war button is priced and gets its click handler, reached when there
  // is no obstacle.
  void ShowDeclaration(TruceStatusView& panel) {
    Show(panel, TruceStatusState::COMBAT, DECLARE_WAR);
    panel.SetStatusAnnotationKey("CLANS/CLAN_WARS/CLAN_WAR_ANNOTATION");
    Offer(panel.WarButton(), Isle()->IsleInformation()->war_declaration_cost());
    const auto season = Controller()->Model()->CurrenSeasonLeagueDic();
    // The contribution is shown without a payer, unlike the declaration's cost on the button. With
    // no season it is an empty set.
    panel.Price().Init({},
                       Money::FromResourceSet(season ? season->war_contribution_amount() : ResourceSet()));
    panel.SetHonor(Isle()->IsleInformation()->honor_rating_on_win());
    Listen(panel.WarButton(), &Button::ClickedEvent, {this, &EnemyTruceStatusViewMediator::HandleWar});
  }

  void HandleWar() {
    // The cost and honor are read from the isle again at the click, not kept from the time of
    // drawing.
    const auto& information = *Isle()->IsleInformation();
    Wars()->ShowDeclareWarDialogWindow(Isle()->ClanData()->ClanId(), information.war_declaration_cost(),
                                       information.honor_rating_on_win(),
                                       Isle()->ClanData()->ClanInfo()->title());
  }
};

}  // namespace

Ref<Object> MakeStatusMediator(const Ref<WarStatusWindow>& window, const Ref<GolemModel>& golem,
                               const Ref<ClanWarsController>& wars) {
  // No war at all means peace, and then only the golem's owner decides which view is made.
  const auto war = wars->Model()->WarInfo();
  const bool isOwn = golem->IsOwn();
  if (!war) {
    // Both branches are turned into Ref<Object>, since the two mediators' types have no common one
    // for the conditional.
    return isOwn ? Ref<Object>(Make<TruceStatusViewMediator>(window, golem, wars))
                 : Ref<Object>(Make<EnemyTruceStatusViewMediator>(window, golem, wars));
  }
  const uint64_t clanId = golem->ClanIsle()->Id();
  const bool isDefender = war->defender_info().clan_id() == clanId;
  // Another clan's golem is outside the war if his clan is neither side. For the own golem this
  // isn't asked.
  if (!isOwn && !isDefender && war->attacker_info().clan_id() != clanId) {
    return Make<DefaultWarStatusViewMediator>(window, golem, wars);
  }
  // Equal values mean that the player's clan defends. Say clan 7 defends against clan 9: a player
  // of 7 gets the defender's view at his own golem (true, true) and at that of 9 (false, false),
  // while a player of 9 gets the attacker's view at both.
  return isDefender == isOwn ? Ref<Object>(Make<DefenderWarStatusViewMediator>(window, golem, wars))
                             : Ref<Object>(Make<AttackerWarStatusViewMediator>(window, golem, wars));
}

}  // namespace golem
