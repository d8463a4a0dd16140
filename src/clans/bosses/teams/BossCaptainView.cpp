/*
 * Runs the captain's page: it waits for the team to be prepared, draws the boss and the team,
 * starts battles, and switches to the edit view and back. SetupView starts Prepare, and Show
 * connects the listeners only after that wait. From then on, model events redraw single parts,
 * while clicks lead to Attack or EditTeam. Prepare and EditTeam share _routine, so only one of
 * them waits at a time.
 */
#include "clans/bosses/teams/BossCaptainView.h"

#include "clans/bosses/Bosses.h"
#include "framework/app/Game.h"

COMPONENT(boss::BossCaptainViewStateController);
COMPONENT(boss::BossCaptainView);

namespace boss {

void BossCaptainView::Init(const Ref<BossInstance>& instance) {
  AbstractBossWindowView::Init(instance);
  _teamEditView->Init(instance);
}

Ref<IViewMediator<>> BossCaptainView::CreateMediator(const BossInstance& instance) {
  return Make<BossCaptainViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossCaptainViewMediator::SetupView(const Ref<BossCaptainView>& view) {
  view->StateController().SetCurrentState(BossCaptainViewState::UNKNOWN_STATE);
  _routine = Routine::Start(Prepare());
}

void BossCaptainViewMediator::Dispose() {
  // Stopped before the base disposes: a Prepare that resumed later would call Show on a page
  // already gone.
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
  BossWindowViewMediator<BossCaptainView>::Dispose();
}

Task<> BossCaptainViewMediator::Prepare() {
  co_await Controller()->PrepareTeam();
  Show();
}

void BossCaptainViewMediator::Show() {
  using Self = BossCaptainViewMediator;
  const auto view = View();
  auto& info = view->BossInfoView();
  Listen(info, &BossInfoView::AttackButtonClickEvent, {this, &Self::Attack});
  Listen(view->TeamEditView(), &BossTeamEditView::ExitEditModeEvent, {this, &Self::HandleEdited});
  Listen(view->TeamView(), &BossTeamView::AssistantClickedEvent, {this, &Self::HandleAssistantClicked});
  Listen(Events(), &BossInstanceEvents::TeamInfoChangedEvent, {this, &Self::ShowTeam});
  Listen(Events(), &BossInstanceEvents::HealthChangedEvent, {this, &Self::ShowHealth});
  Listen(Events(), &BossInstanceEvents::InstanceStateChangedEvent, {this, &Self::ShowAttackable});
  view->StateController().SetCurrentState(BossCaptainViewState::DEFAULT_STATE);
  info.Show(*Model());
  info.SetAttackOptions(Model()->BossInfo()->BossAttackOptions);
  ShowAttackable();
  // Searches the option views that SetAttackOptions fills, so it comes after it.
  TrySelectLastSavedOptionAndVariant();
  view->TeamView().SetBossInfo(*Model()->BossInfo());
  ShowTeam();
}

void BossCaptainViewMediator::TrySelectLastSavedOptionAndVariant() {
  if (const auto& saved = Model()->LastSavedOptionAndVariant) {
    for (const auto& option : View()->BossInfoView().AttackOptionViews()) {
      if (option->Data()->OptionId() == saved->first) {
        option->SelectVariant(saved->second);
      }
    }
  }
}

void BossCaptainViewMediator::Attack(const Ref<BossAttackOption>& option,
                                     const Ref<BossAttackOptionVariant>& variant) {
  // With a single variant there is no choice to remember, so the saved one stays as it was.
  if (option->Variants().size() > 1) {
    Model()->LastSavedOptionAndVariant = {option->OptionId(), variant->VariantId()};
  }
  Game::Instance()->Get<Bosses>()->Controller()->BeginBattle(option->OptionId(), variant->VariantId());
}

void BossCaptainViewMediator::HandleAssistantClicked(const Ref<TeamAssistantData>& assistant) {
  if (!assistant) {
    // The old routine can't be a Prepare that still waits, as this listener is made in Show, after
    // that wait.
    if (_routine) {
      _routine->Stop();
    }
    _routine = Routine::Start(EditTeam());
  }
}

Task<> BossCaptainViewMediator::EditTeam() {
  if (!Model()->MyTeam()) {
    co_await Controller()->PrepareTeam();
  }
  // Asked again, since PrepareTeam may end without a team, and the edit view copies MyTeam without
  // a null check.
  if (Model()->MyTeam()) {
    View()->StateController().SetCurrentState(BossCaptainViewState::EDIT_STATE);
  }
}

}  // namespace boss
