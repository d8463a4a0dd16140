/*
 * Runs a gladiators' fight in two modes, the player's own or one that he watches, told apart by
 * whether the model's user is the logged one. His own is joined in the usual way; a viewer sends a
 * browse request, whose answer enters the same join handling. For a viewer the field is closed and
 * the spells are reset. Leaving, or coming too late, raises CombatViewingStopped, on which the
 * mediator returns to the cup.
 */
#include "competition/tournaments/TournamentCombat.h"

#include "combat/core/MakeParts.h"
#include "competition/tournaments/CupCombatViewMediator.h"
#include "competition/tournaments/TournamentCombatView.h"
#include "competition/tournaments/Tournaments.h"
#include "data/player/UserData.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Button.h"
#include "framework/app/IGame.h"
#include "net/errors/CombatErrors.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModCombat.pb.h"

COMPONENT(TournamentCombatView);

using protocol::combat::ProtoJoinToCombatAns;

namespace {

class TournamentCombatModel final : public CupCombatModel {
 public:
  using CupCombatModel::CupCombatModel;

  /// The player only watches.
  bool ViewerMode() const { return User() != LoggedUser(); }

  // Off for a viewer whatever the base would say, since User() is then the gladiator he watches.
  bool GetSpellsEnabled(uint64_t userId) const override {
    return !ViewerMode() && CupCombatModel::GetSpellsEnabled(userId);
  }
};

class TournamentCombatEvents final : public CupCombatEvents {
 public:
  // Raised by the controller when watching ends, and heard by the mediator, which leaves the
  // fight.
  Event<> CombatViewingStopped;
};

class TournamentCombatController final
    : public ModeController<CupCombatController, TournamentCombatModel, TournamentCombatEvents> {
 public:
  TournamentCombatController(Ref<TournamentCombatModel> model, Ref<TournamentCombatEvents> events,
                             Ref<ICombatService> service, Ref<TournamentsService> tournamentsService)
      : ModeController(std::move(model), std::move(events), std::move(service)),
        _tournamentsService(std::move(tournamentsService)) {}

  void NotifyShowViewProcessComplete() override {
    if (!Model()->ViewerMode()) {
      ModeController::NotifyShowViewProcessComplete();
    } else if (!IsDisposed()) {
      // The fight is asked for by the id of the watched gladiator, as the viewer himself takes no
      // part in it. The base's way of joining is not used here.
      AddRequestToken(_tournamentsService->BrowseCombat(Model()->User()->UserId()))
          ->AddResultHandler({this, &TournamentCombatController::HandleWatched});
    }
  }

  // Only asks to leave; the fight ends for the viewer in HandleLeft, when the answer is there.
  void StopWatchingCombat() {
    AddRequestToken(_tournamentsService->LeaveCombatBrowsing())
        ->AddResultHandler({this, &TournamentCombatController::HandleLeft});
  }

 private:
  void HandleRun() override {
    using Controller = TournamentCombatController;
    ModeController::HandleRun();
    // Both events are needed, since the cup reports the end of a final separately from that of
    // other rounds.
    Listen(_tournamentsService, &TournamentsService::CurrentCombatCompleteEvent,
           {this, &Controller::HandleCurrentBattleComplete});
    Listen(_tournamentsService, &TournamentsService::FinalCombatCompleteEvent,
           {this, &Controller::HandleFinalBattleComplete});
  }
  void HandleWatched(AnswerToken<ProtoJoinToCombatAns>& token) {
    const auto& answer = token.Result();
    // An answer without join info passes on an empty pointer beside its error code, so a refusal
    // goes the same way as a success.
    HandleJoined(answer->error_code(), answer->has_answer() ? Shared<protocol::combat::JoinToCombatInfo>(
                                                                  answer, answer->mutable_answer())
                                                            : Shared<protocol::combat::JoinToCombatInfo>());
  }
  bool TryHandleJoinError(int32_t errorCode) override {
    // Who comes too late to watch goes back to the cup, not to his isle.
    return Model()->ViewerMode()
               ? ExpectedErrorsHandler::HandleErrorChain(
                     errorCode,
                     ExpectedCombatErrors({this, &TournamentCombatController::HandleViewingStopped}))
               : ModeController::TryHandleJoinError(errorCode);
  }
  // Compared with the logged user and not with User(): for a viewer, the moves of the gladiator he
  // watches are another player's too.
  bool IsOtherPlayer(const protocol::combat::ProtoPlayerActionEvt& action) const override {
    return action.user_id() != Model()->LoggedUser()->UserId();
  }
  void HandleLeft() {
    // For him the fight is over, which the server hears as of any other end.
    if (IsInit() && !Model()->GameOver) {
      // A result that is already there is kept. The type comes from the join info, hence the check
      // of IsInit() first.
      Model()->GameOver = Make<GameOverData>();
      Model()->GameOver->CombatType = Model()->JoinToCombatInfo()->type();
    }
    // Raised whether or not a result was set above, so the viewer gets back to the cup in either
    // case.
    HandleViewingStopped();
  }
  void HandleViewingStopped() { Events()->CombatViewingStopped(); }

  Ref<TournamentsService> _tournamentsService;
};

class TournamentCombatViewMediator final
    : public ModeMediator<CupCombatViewMediator, TournamentCombatModel, TournamentCombatEvents,
                          TournamentCombatController, TournamentCombatView> {
 public:
  using ModeMediator::ModeMediator;

 private:
  void SetupEvents(const Ref<::CombatEvents>& events) override {
    ModeMediator::SetupEvents(events);
    Listen(Events(), &TournamentCombatEvents::CombatViewingStopped,
           {this, &TournamentCombatViewMediator::ReturnToTournament});
  }
  void SetupView(const Ref<AbstractCombatView>& view) override {
    // The scene must hold a TournamentCombatView, as a cast to a reference throws on any other
    // type.
    const auto& arena = dynamic_cast<TournamentCombatView&>(*view);
    arena.Blocker().SetActive(Model()->ViewerMode());
    Listen(arena.CloseButton(), &Button::ClickedEvent,
           {Controller(), &TournamentCombatController::StopWatchingCombat});
    ModeMediator::SetupView(view);
  }
  void HandleInitEvent() override {
    ModeMediator::HandleInitEvent();
    // Comes after the base handler, so that these resets have the last word over what it does to
    // the view.
    if (Model()->ViewerMode()) {
      View()->ResetSpells();
      View()->ElixirDisplay().Reset();
      const auto opponent = Model()->TryGetPlayer(Model()->OpponentId());
      // The own side carries the nick of the watched gladiator. An opponent whom the model doesn't
      // know gets a blank name.
      View()->SetTurnNames(EscapeMarkup(Model()->User()->Nick()),
                           opponent ? EscapeMarkup(opponent->User()->Nick()) : "");
    }
  }
  void HandleFieldInteraction() override {
    // A viewer's field stays closed whoever's turn it is, and it isn't darkened either; the base's
    // rules apply only to one who fights.
    if (Model()->ViewerMode()) {
      View()->GameField().SetIsInteractive(false);
      View()->GameField().SetFieldBlackoutVisible(false);
    } else {
      ModeMediator::HandleFieldInteraction();
    }
  }
  Callback<void()> WayBack() override {
    // Worked out here and not in the callback, which holds just the game and this number and so
    // doesn't need the mediator later. It is 0 after a round that wasn't the final, or when a
    // viewer left before the cup told of the end.
    const uint32_t lastCup = IsFinal() ? TournamentType() : 0;
    return [game = Dependencies()->Game, lastCup] {
      const auto tournaments = game->Get<Tournaments>();
      tournaments->ShowTournamentWindow();
      if (lastCup != 0) {
        // Only after a final is the history of that cup asked for as well.
        tournaments->Controller()->GetTournamentHistory(lastCup);
      }
    };
  }
};

}  // namespace

// The scene may show each name in several places, so every text of both lists is set.
void TournamentCombatView::SetTurnNames(const std::string& own, const std::string& other) {
  for (const auto& text : _ownTurnNames.All()) {
    text->SetText(own);
  }
  for (const auto& text : _otherTurnNames.All()) {
    text->SetText(other);
  }
}

void TournamentCombat::InitMVC() {
  MakeParts<TournamentCombatModel, TournamentCombatEvents, TournamentCombatController,
            TournamentCombatViewMediator>({{Scenes::TournamentCombatScene}}, MakeDependencies(),
                                          ServiceFactory::GetService<CombatService>(),
                                          ServiceFactory::GetService<TournamentsService>());
}
