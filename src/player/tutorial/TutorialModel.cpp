/*
 * Holds the server's answers about the first session and lays down its script. Each step code
 * joins a stage, a number and the actions that run in it.
 */
#include "player/tutorial/TutorialModel.h"

#include "framework/app/IGame.h"
#include "protocol/ModTutorial.pb.h"
#include "protocol/ModWorld.pb.h"
#include "ui/guide/TutorialStepsConveyor.h"

TutorialModel::~TutorialModel() = default;

void TutorialModel::Dispose() {
  AbstractModel::Dispose();
  UserAns = nullptr;
  IsleAns = nullptr;
  Game = nullptr;
}

std::vector<int32_t> TutorialModel::GetActionsSequence() {
  using enum StepActionType::Action;
  using enum StepActionType::Stage;
  constexpr auto STEP = &StepActionType::Step;
  constexpr int32_t MOVE = Dialogue | StartCombat | CombatOverlap;
  // The mediator's value lists follow this order, so a flag added or removed here needs the same
  // change there: eight steps have Dialogue, and there are eight bubbles.
  return {STEP(start_game, 1, Dialogue | Pointer),
          STEP(start_game, 2, Dialogue | Pointer),
          STEP(start_game, 3, Pointer | ChangeLayout),
          STEP(first_battle, 1, StartCombat | ChangeLayout | Scale),
          STEP(first_battle, 2, MOVE | Pointer),
          STEP(first_battle, 3, MOVE),
          STEP(first_battle, 4, MOVE | Pointer),
          STEP(first_battle, 5, MOVE),
          STEP(first_battle, 6, MOVE | Pointer),
          STEP(first_battle_win, 1, 0),
          STEP(first_battle_win, 2, Dialogue | Pointer | ChangeLayout | Scale),
          STEP(user_profile_basic, 1, ChangeLayout)};
}

// ShowFighters reads the first isle without a check and relies on this.
bool TutorialModel::HasStory() const { return UserAns && IsleAns && !IsleAns->isle_data().empty(); }
