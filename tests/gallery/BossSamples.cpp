/*
 * Opens a copy of the boss window on the captain's page and, depending on the page set, adds the
 * skill panel or the team editor. The page's mediator is bound to a given boss first, and the
 * editor's list of people is answered after its own mediator is bound.
 */
#include <optional>

#include "clans/bosses/BossWindow.h"
#include "clans/bosses/teams/BossCaptainView.h"
#include "engine/scene/Templates.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// The captain's page of a boss's window.
class BossSample final : public Component {
 public:
  enum class Page { CAPTAIN, SKILLS, TEAM };

  void Start() override {
    _practice.emplace();
    _given.emplace(_practice->game);
    const auto window =
        CopyOf(Templates::Get().Find<boss::BossWindow>(boss::BossWindow::WINDOW_ID), &GetObject());
    const auto tabs = window->GetBelow<TabBar>();
    tabs->Init<int>(
        {{"Captain", 1}, {"Invitations", 2}, {"Teams", 3}, {"Rating", 4}, {"Rewards", 5}, {"Roles", 6}});
    // Index 1 is Invitations, so that tab carries the count of 2.
    tabs->GetItem(1)->SetCount(2);
    tabs->SelectByIndex(0);
    window->GetBelow<boss::BossWindowStateController>()->SetCurrentState(
        boss::BossWindowState::CAPTAIN_STATE);
    ShowPage(*window->GetBelow<boss::BossCaptainView>());
  }
  void OnDestroy() override {
    // Mediators go first, then the boss they were bound through, and the game under him last.
    for (const auto& mediator : std::exchange(_mediators, {})) {
      mediator->Dispose();
    }
    _given.reset();
    _practice.reset();
  }

 private:
  void ShowPage(boss::BossCaptainView& view) {
    _mediators.push_back(_given->Bind<boss::BossCaptainViewMediator>(view));
    // Follows the binding, so the captain's mediator is already there to hear it.
    _given->TellPlace();
    if (_page == Page::SKILLS) {
      view.GetObject().GetBelow<boss::BossSkillInfoView>(true)->SetVisible(true);
    }
    // The view enters its edit state before the editor's mediator is bound.
    if (_page == Page::TEAM) {
      view.StateController().SetCurrentState(boss::BossCaptainViewState::EDIT_STATE);
      _mediators.push_back(_given->Bind<boss::BossTeamEditViewMediator>(view.TeamEditView()));
      _given->line->Answer<protocol::boss::GetMercenariesAns>([this](auto& answer) {
        // Starts at 5, so the first five people are not offered; with PEOPLE at 5 or less the list
        // would be empty.
        for (uint32_t i = 5; i < GivenBoss::PEOPLE; ++i) {
          answer.add_mercenary_ids(_given->Person(i).user_id());
        }
      });
    }
  }

  Authored<Page> _page{"_page"};
  std::optional<PracticeGame> _practice;
  std::optional<GivenBoss> _given;
  std::vector<Ref<IViewMediator<>>> _mediators;
};

}  // namespace samples

COMPONENT(samples::BossSample);
