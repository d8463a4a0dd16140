/*
 * Answers what the client asks during the tutorial: who the stranger is, what the isle he wants
 * looks like, the fight for it, and the steps he has done. The isle and the fight use the same
 * opponent, so the player meets the one he was shown. The fight runs as a scripted one in the
 * player's Fights, and the steps are added to his Counters.
 */
#include "practice/combat/Fights.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModTutorial.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol::tutorial;
using practice::GameServer;
using practice::Referee;

namespace {

/// Who sits on the isle that a stranger wants.
constexpr uint32_t OPPONENT = 103;

void TellStranger(GameServer& server, ProtoGetTutorialUserInfoAns& answer) {
  const auto& info = server.Remembered<practice::Hero>().info;
  auto& told = *answer.mutable_user_info();
  told.set_user_id(info.user_id());
  told.set_nick(info.nick());
  told.set_apr_id(info.apr_id());
  told.set_gender(info.gender());
  told.set_cult_id(info.cult_id());
  told.set_level(info.level());
  // Touching the field is enough to make it present in the answer, though with nothing set in it.
  answer.mutable_balance();
}

void TellIsle(GameServer& server, const protocol::world::ProtoGetUserIsleInfoCmd& request,
              protocol::world::ProtoGetUserIsleInfoAns& answer) {
  auto& isle = *answer.add_isle_data();
  isle = Isle(server, request.user_id());
  *isle.mutable_monster_info() = practice::TellMonster(OPPONENT);
}

/// The client has the moves of both. It needs to know who they are, and that the player begins.
void BeginFight(GameServer& server) {
  practice::FightMode mode;
  mode.isScripted = true;
  mode.rival = practice::FighterOfMonster(server, OPPONENT);
  mode.rival.spells.clear();
  const auto own = practice::OwnNumbers(server.Remembered<practice::Hero>().Strength());
  for (const auto number : {Referee::MAX_HEALTH, Referee::HEALTH}) {
    // The opponent gets the player's own health and maximum, so both begin the scripted fight with
    // the same numbers.
    mode.rival.info.mutable_user_skills(number)->set_absolute_value(static_cast<int32_t>(own[number]));
  }
  auto& fights = server.Remembered<practice::Fights>();
  // A fight that is still there from an earlier start is dropped before the new one begins. The
  // empty values after the mode are the price and the time of the search: the tutorial has
  // neither.
  fights.Cancel();
  fights.Begin(std::move(mode), {}, {});
}

/// The client has counted it already; here it is kept for the next start.
void CountStep(GameServer& server, const ProtoLogTutorialStepCmd& request, ProtoLogTutorialStepAns& answer) {
  const auto* step =
      practice::FindRow<protocol::dic::TutorialStepDic>(server, request.tutorial_id(), request.step_id());
  // A step that the tables don't have counts nothing, and the answer goes out without a value.
  if (step) {
    const auto trigger = static_cast<int32_t>(step->trigger_id());
    // The total is raised first and then told, so the answer includes this step.
    answer.set_trigger_value(++server.Remembered<practice::Counters>().totals[trigger]);
  }
}

const practice::PlayerScript TUTORIAL_ANSWERS([](GameServer& server) {
  using protocol::consts::TUTORIAL;
  server.On(TUTORIAL, GET_USER_INFO, TellStranger);
  server.On(TUTORIAL, GET_USER_ISLE_INFO, TellIsle);
  server.On(TUTORIAL, START_TUTORIAL_BATTLE,
            [](GameServer& server, protocol::ProtoDefaultAns&) { BeginFight(server); });
  server.On(TUTORIAL, LOG_TUTORIAL_STEP, CountStep);
});

}  // namespace
