/*
 * Puts the craft window together when it opens and draws its place counter and mastery progress.
 * Opening creates one model and one set of events, shared by the controller and the mediator, and
 * then starts the controller. The mastery display switches between a progress bar and a button
 * that stands in for it.
 */
#include "items/craft/CraftWindow.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/craft/CraftViewMediator.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/user/UserManager.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/FiltersView.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tabs/TabBar.h"

using GameLocalization::GetValue;

COMPONENT(CraftWindowStates);
COMPONENT(CraftWindow);

void CraftWindow::OnShow(CraftWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto users = game->Get<UserManager>();
  const auto model = Make<CraftModel>(users->User(), game->Get<IDictProvider>());
  const auto events = Make<CraftEvents>();
  // The window owns the controller and the mediator. Run comes last, when the mediator already
  // exists with the same model and events.
  const auto controller = Own(Make<CraftController>(model, events, users->Payer()));
  Own(Make<CraftViewMediator>(this, model, events, controller));
  controller->Run();
}

void CraftWindow::SetCounter(size_t shown, size_t all) {
  _slotCounter->SetText(std::to_string(shown) + "/" + std::to_string(all));
}

void CraftWindow::ShowMastery(const protocol::craft::UserProfession& profession,
                              const protocol::dic::ProfessionDic& row) {
  _professionLevelText->SetText(
      StringExt::Replacer(GetValue("CRAFT/MASTERY_LEVEL"), {{"level", std::to_string(profession.level())}}));
  // Looks the next level up by its number, so the order of the rows doesn't matter.
  const auto next = std::ranges::find(row.levels(), profession.level() + 1,
                                      [](const auto& level) { return level.level(); });
  const bool isLast = next == row.levels().end();
  // Also true when the experience already covers the next level but the level itself hasn't risen.
  // Testing for the last level first keeps the end iterator from being dereferenced.
  const bool isHighest = isLast || profession.experience() >= next->experience();
  _progressBar->GetObject().SetActive(!isHighest);
  _maxLevelButton->GetObject().SetActive(isHighest);
  if (isHighest) {
    // Tells having no further level apart from having enough experience for one that isn't reached
    // yet.
    _maxLevelText->SetText(GetValue(isLast ? "CRAFT/MAX_SKILL_LEVEL" : "CRAFT/MAX_LEVEL_NOTE"));
    return;
  }
  // Experience is below the next threshold here, so the difference shown is above zero. With 120
  // of 200 the bar stands at 120/200 and the text says 80.
  _progressBar->SetProgress(static_cast<float>(profession.experience()),
                            static_cast<float>(next->experience()));
  _progressBar->SetText(
      StringExt::Replacer(GetValue("CRAFT/TIL_NEXT_LEVEL"),
                          {{"next_level", std::to_string(next->level())},
                           {"experience", std::to_string(next->experience() - profession.experience())}}));
}
