/*
 * Keeps a countdown and a status text in step with the season. Awake subscribes to schedule
 * changes and shows the present state at once; without a WorldAxisManager it does neither.
 */
#include "competition/season/SeasonCountdown.h"

#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "session/managers/WorldAxisManager.h"
#include "ui/progress/BacktimeView.h"

COMPONENT(SeasonCountdown);

void SeasonCountdown::Awake() {
  if (const auto season = Game::Find<WorldAxisManager>()) {
    Listen(season->Events(), &WorldAxisEvents::ScheduleChangedEvent,
           {this, &SeasonCountdown::HandleScheduleChanged});
    HandleScheduleChanged();
  }
}

void SeasonCountdown::HandleScheduleChanged() {
  // Without a model what was shown before stays.
  if (const auto season = Game::Instance()->Get<WorldAxisManager>()->Model()) {
    Show(*season);
  }
}

void SeasonCountdown::Show(const WorldAxisModel& season) {
  _seasonBacktime->SetBackTime(season.SeasonBacktime);
  _seasonStatusText->SetText(season.SeasonStatusText());
}
