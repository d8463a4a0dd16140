/*
 * Fills and updates the view of a fight between a left and a right player. `SetupView` lets only
 * the matching kind of view in, which the casting `View` relies on from then on. The init event
 * then fills both panels, and later events find their side by comparing panels or user ids.
 * Whether the skills are shown is kept in local properties, which are loaded on construction and
 * committed at each change.
 */
#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/panels/SkillsInfoVisibilityHandler.h"
#include "combat/scene/FightCover.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/LocalProps.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/user/UserManager.h"
#include "views/players/LevelView.h"

OneOnOneCombatViewMediator::OneOnOneCombatViewMediator(Ref<CombatModel> model, Ref<CombatEvents> events,
                                                       Ref<CombatController> controller)
    : AbstractCombatViewMediator(std::move(model), std::move(events), std::move(controller)),
      _localProps(Make<LocalProps>("OneOnOneCombatLocalProps")->Load()) {}

OneOnOneCombatViewMediator::~OneOnOneCombatViewMediator() = default;

Ref<OneOnOneCombatView> OneOnOneCombatViewMediator::View() const {
  return As<OneOnOneCombatView>(AbstractCombatViewMediator::View());
}

void OneOnOneCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  // Tested before the base class takes the view over, so a wrong one is refused without having
  // been stored or listened to.
  if (!As<OneOnOneCombatView>(view)) {
    throw std::bad_cast();
  }
  AbstractCombatViewMediator::SetupView(view);
  Listen(View()->SkillsInfoVisibilityHandler(), &SkillsInfoVisibilityHandler::SkillVisibleChangedEvent,
         {this, &OneOnOneCombatViewMediator::HandleSkillInfoVisibleLeft});
}

void OneOnOneCombatViewMediator::HandleInitEvent() {
  const auto view = View();
  const auto model = Model();
  view->ElixirDisplay().SetCount(model->ElixirsSlotsCount());
  for (const auto& spell : model->MySpells()) {
    // Having an item behind it is what makes a spell an elixir here.
    if (spell->Visible() && spell->Artifact()) {
      view->AddElixir(spell);
    }
  }
  for (const auto& player : model->Players()) {
    // Sides are relative to the player's own, which is shown on the left whatever its number. If
    // `my_side` is 2, fighters of side 2 go left and the others right.
    const bool isLeft = player->Side() == model->JoinToCombatInfo()->my_side();
    (isLeft ? view->LeftPlayerView() : view->RightPlayerView())
        .Init(player, Dependencies()->Audio, Dependencies()->DictProvider->D());
  }
  for (ICombatPLayerView* panel : {&view->LeftPlayerView(), &view->RightPlayerView()}) {
    // A side without a fighter is still set up, with no player, before its effects are updated.
    if (!panel->IsInit()) {
      panel->Init({}, Dependencies()->Audio, Dependencies()->DictProvider->D());
    }
    panel->UpdateLongEffects();
  }
  // Reads the player of the left panel, so it has to come after the panels are filled.
  UpdateExperience();
  AbstractCombatViewMediator::HandleInitEvent();
  FightCover::WhenParting({&view->StartupUITweenBuilder(), &StartCombatBuilder::Play});
  // Stays 0 if nothing has been stored yet, so the skills are hidden at first.
  int64_t isShown = 0;
  _localProps->TryGetProp(LocalProps::Scopes::OneOnOneCombat, LocalProps::Names::IsShowUserSkills, isShown);
  view->SkillsInfoVisibilityHandler().SetVisible(isShown > 0);
}

void OneOnOneCombatViewMediator::AddGameProcessEventsHandlers() {
  AbstractCombatViewMediator::AddGameProcessEventsHandlers();
  Listen(Events(), &CombatEvents::ChatEvent, {this, &OneOnOneCombatViewMediator::HandleChatEvent});
  Listen(Events(), &CombatEvents::SwitchTurn, {this, &OneOnOneCombatViewMediator::ShowWhoseTurnItIs});
}

// The progress comes from the user manager's model, which stands for the logged-in user. If
// somebody else is on the left, the bar shows 0 and the premium mark is left alone.
void OneOnOneCombatViewMediator::UpdateExperience() {
  const ICombatPLayerView& view = View()->LeftPlayerView();
  if (const auto level = view.TryGetLevel()) {
    const auto users = Dependencies()->Game->Get<UserManager>();
    const bool isOwn = users && view.Player() && view.Player()->User() == Model()->LoggedUser();
    level->SetExperienceProgress(isOwn ? users->Model()->ExperienceProgress() : 0);
    if (isOwn) {
      level->SetIsPremiumExp(Model()->LoggedUser()->IsPremiumExp);
    }
  }
}

void OneOnOneCombatViewMediator::ShowWhoseTurnItIs() {
  for (ICombatPLayerView* view : {&View()->LeftPlayerView(), &View()->RightPlayerView()}) {
    // A panel without a player is never selected. `CurrentTurn` is read without a test, so it has
    // to be set before this event comes.
    view->SetSelect(view->Player() && view->Player()->UserId() == Model()->CurrentTurn->user_id());
  }
}

// A player without a panel gets no text, but the sound is played all the same.
void OneOnOneCombatViewMediator::HandleChatEvent(const Ref<CombatPlayer>& player, const std::string& text) {
  const auto playerView = PlayerView(player);
  if (playerView && playerView == &View()->LeftPlayerView()) {
    View()->LeftPlayerChat().AddText(text);
  } else if (playerView && playerView == &View()->RightPlayerView()) {
    View()->RightPlayerChat().AddText(text);
  }
  PlaySound(Sounds::COMBAT_INCOMING_MESSAGE);
}

void OneOnOneCombatViewMediator::HandleGameOver() {
  // Both chats are stopped before the base class goes on with the end of the fight.
  View()->LeftPlayerChat().Stop();
  View()->RightPlayerChat().Stop();
  AbstractCombatViewMediator::HandleGameOver();
}

void OneOnOneCombatViewMediator::HandleSkillInfoVisibleLeft(bool isVisible) {
  // Stored as 1 or 0, to match the test for more than 0 when the fight is set up.
  _localProps
      ->SetProp(LocalProps::Scopes::OneOnOneCombat, LocalProps::Names::IsShowUserSkills, isVisible ? 1 : 0)
      ->Commit();
}
