/*
 * Draws the fights of a round into a bracket, each as two gladiators with their health, bets and
 * result. The bracket may hand out elements that have served before, so Init takes back what
 * ShowResult and DetermineAction left on them.
 */
#include "competition/tournaments/TournamentBattles.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "protocol/Common.pb.h"
#include "protocol/ModTournaments.pb.h"

COMPONENT(TournamentPlayerBattleView);
COMPONENT(TournamentBattleInfoListElement);

void TournamentPlayerBattleView::Init(const FighterRef& fighter) {
  // Has to precede the base Init, which draws the health as a share of TotalHealth().
  _totalHealth = fighter->total_health();
  SetFighter(fighter);
  PlayerBattleViewBase::Init(fighter->user_info(), fighter->current_health());
  _resultImage->SetActive(false);
  Get<CanvasGroup>()->SetAlpha(1);
}

void TournamentPlayerBattleView::SetFighter(const FighterRef& fighter) {
  _fighter = fighter;
  _betCount->SetText(std::to_string(fighter->bet_count()));
}

void TournamentPlayerBattleView::ShowResultImage(bool isWin) {
  constexpr float PALE = 0.6f;
  _resultImage->SetActive(true);
  // One picture serves both results: the negative y scale turns it upside down for the loser.
  _resultImage->SetLocalScale({1, isWin ? 1.0f : -1.0f, 1});
  Get<CanvasGroup>()->SetAlpha(isWin ? 1 : PALE);
}

TournamentBattleInfoListElement::Elements TournamentBattleInfoListElement::Show(
    TournamentBracket& bracket, const std::vector<Battle>& battles, uint32_t maxHealth) {
  const auto elements = bracket.Show<TournamentBattleInfoListElement>(battles.size());
  for (size_t i = 0; i < battles.size(); ++i) {
    // Written into the fighter messages themselves, because Init reads the total from there.
    battles[i].first->set_total_health(maxHealth);
    battles[i].second->set_total_health(maxHealth);
    elements[i]->Init(battles[i]);
  }
  return elements;
}

void TournamentBattleInfoListElement::Awake() {
  BattleInfoListElementBase::Awake();
  _watchButton->ClickedEvent += {this, &TournamentBattleInfoListElement::HandleWatch};
}

void TournamentBattleInfoListElement::Init(const Battle& info) {
  Player1().Init(info.first);
  Player2().Init(info.second);
  DetermineAction(false);
}

// The swords take the place of the button, so one of the two is active at a time.
void TournamentBattleInfoListElement::DetermineAction(bool isOn) {
  _watchButton->GetObject().SetActive(isOn);
  _swords->SetActive(!isOn);
}

void TournamentBattleInfoListElement::ShowResult(uint64_t loserId) {
  DetermineAction(false);
  // An id that belongs to neither marks both as winners.
  Player1().ShowResultImage(Player1().UserId() != loserId);
  Player2().ShowResultImage(Player2().UserId() != loserId);
}
