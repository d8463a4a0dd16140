/*
 * Checks the requests of the combat, party combat and boss services by the command name and JSON
 * message each call must produce. The party service is also used through the general combat
 * interface, and further tests fix which of the two sets of events a push raises and which message
 * type answers a join. Small helpers build the points and spell keys that player actions need.
 */
#include "net/services/BossService.h"
#include "net/services/PartyCombatService.h"
#include "protocol/ModBoss.pb.h"
#include "protocol/ModPartyCombat.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;
using namespace protocol::combat;
using testing::ElementsAre;

namespace {

// Returns a fresh point for each call; an action that needs no point is given null instead.
Shared<Point> At(int x, int y) {
  auto point = std::make_shared<Point>();
  point->set_x(x);
  point->set_y(y);
  return point;
}

// Sets nothing but the id, so the JSON of the key holds one field.
Shared<SpellKey> Spell(uint32_t id) {
  auto key = std::make_shared<SpellKey>();
  key->set_spell_id(id);
  return key;
}

TEST_F(ServiceCases, Combat) {
  using S = CombatService;
  // The action's kind is part of the command name, with SWAP_STONES written as SwapStones. A swap
  // has two points and no spell; a spell has a source, a key and targets. Null pointers and an
  // empty target list leave their fields out of the message.
  ExpectRequests<S>({
      {[](S& s) { s.PutJoinRequest(ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT, ARENA_COMBAT); },
       "PutJoinRequest", R"({"combatType":"ARENA_EQUAL_COMBAT","combatKind":"ARENA_COMBAT"})"},
      {[](S& s) { s.JoinToCombat(); }, "JoinToCombat", ""},
      {[](S& s) { s.PlayerAction(SWAP_STONES, At(1, 2), At(1, 3), nullptr, {}); }, "PlayerAction_SwapStones",
       R"({"id":"SWAP_STONES","src":{"x":1,"y":2},"dst":{"x":1,"y":3}})"},
      {[](S& s) { s.PlayerAction(USE_SPELL, At(1, 2), nullptr, Spell(9), {42}); }, "PlayerAction_UseSpell",
       R"({"id":"USE_SPELL","src":{"x":1,"y":2},"spellKey":{"spellId":9},"targetUserId":["42"]})"},
      {[](S& s) { s.RewardsGot(); }, "RewardsGot", ""},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, PartyCombat) {
  using S = PartyCombatService;
  ExpectRequests<S>({
      {[](S& s) {
         // The parameters are signed 64-bit numbers: -1 stays "-1" here and does not wrap as an
         // unsigned slot would.
         s.PutJoinRequest(COLOSSUS_COMBAT, {7, -1});
       },
       "PutJoinRequest", R"({"combatType":"COLOSSUS_COMBAT","params":["7","-1"]})"},
      {[](S& s) { s.JoinToCombat(); }, "JoinToCombat", ""},
      {[](S& s) { s.PlayerAction(SWAP_STONES, nullptr, nullptr, nullptr, {}); }, "PlayerAction_SwapStones",
       R"({"id":"SWAP_STONES"})"},
      {[](S& s) { s.RewardsGot(); }, "RewardsGot", ""},
  });
  ExpectTakesPushes<S>();
}

// The party service has its own field event beside the inherited one of the same name. A push must
// raise just one of them, or a listener would hear the change twice or in the wrong type.
TEST_F(ServiceCases, PartyCombatRaisesItsOwnEventsInPlaceOfTheInherited) {
  const auto party = ServiceFactory::GetService<PartyCombatService>();
  // The same object seen through the interface. Events are data members, so the type of the
  // pointer, not of the object, decides which FieldChangedEvent is meant below.
  const Ref<ICombatService> combat = party;
  std::vector<std::string> heard;
  party->FieldChangedEvent += [&](const auto&) { heard.push_back("party field"); };
  combat->FieldChangedEvent += [&](const auto&) { heard.push_back("field"); };
  combat->SwitchTurnEvent += [&](const auto&) { heard.push_back("turn"); };
  // The party module has its own message for a changed field, so only the party's event answers to
  // it.
  connection->PushEvent({32, FIELD_CHANGED, std::make_shared<partycombat::ProtoFieldChangedEvt>(), ""});
  // The turn comes in the general combat message and is raised by the inherited event.
  connection->PushEvent({32, SWITCH_TURN, std::make_shared<ProtoSwitchTurnEvt>(), ""});
  EXPECT_THAT(heard, ElementsAre("party field", "turn"));
}

TEST_F(ServiceCases, JoiningIsAnsweredByTheModulesOwnMessage) {
  const Ref<ICombatService> combat = ServiceFactory::GetService<PartyCombatService>();
  // The interface returns a more general token; the cast names the answer type of the party
  // module, which the answer below must match for its error code to be read.
  const auto token = As<AnswerToken<partycombat::ProtoJoinToCombatAns>>(combat->JoinToCombat());
  connection->Answer<partycombat::ProtoJoinToCombatAns>([](auto& answer) { answer.set_error_code(-1); });
  EXPECT_EQ(token->Result()->error_code(), -1);
}

TEST_F(ServiceCases, Boss) {
  using S = BossService;
  // The ids in the command names do not follow one order: KickMercenary42_5 has the user first,
  // GetTeamRewards5_42 the instance. Names built elsewhere to match these commands must keep the
  // order of each. The 42 is a user, captain or team depending on the call, and the JSON field
  // tells which.
  ExpectRequests<S>({
      {[](S& s) { s.GetInstanceList(); }, "GetInstanceList", "{}"},
      {[](S& s) { s.ReadyToListen(); }, "ReadyToListen", ""},
      {[](S& s) { s.CreateTeam(); }, "CreateTeam", ""},
      {[](S& s) { s.InviteAssistant(42); }, "InviteMercenary42", R"({"userId":"42"})"},
      {[](S& s) { s.KickAssistant(5, 42); }, "KickMercenary42_5", R"({"instanceId":"5","userId":"42"})"},
      {[](S& s) { s.AcceptInvitation(5, 42); }, "AcceptInvitation42_5",
       R"({"instanceId":"5","captainId":"42"})"},
      {[](S& s) { s.RefuseInvitation(5, 42); }, "RefuseInvitation42_5",
       R"({"instanceId":"5","captainId":"42"})"},
      {[](S& s) { s.GetPossibleMercenaries(7); }, "GetMercenaries7", ""},
      {[](S& s) { s.BuyLicence(); }, "BuyLicense", ""},
      {[](S& s) { s.GetTeamInfo(5, 42); }, "GetTeamInfo42_5", R"({"instanceId":"5","teamId":"42"})"},
      {[](S& s) { s.GetActiveTeamInfo(5, 42); }, "GetActiveTeamInfo42_5",
       R"({"instanceId":"5","captainId":"42"})"},
      {[](S& s) { s.GetCaptainTeamList(5, 42); }, "GetCaptainTeamList5_42",
       R"({"instanceId":"5","captainId":"42"})"},
      {[](S& s) { s.GetTeamRewards(5, 42); }, "GetTeamRewards5_42", R"({"instanceId":"5","teamId":"42"})"},
      {[](S& s) {
         // Only the user id is set, so a reward without further fields must still be sent as an
         // entry of its own.
         auto reward = std::make_shared<protocol::boss::DistributeRewardsCmd_UserReward>();
         reward->set_user_id(8);
         s.DistributeRewards(5, 42, {reward});
       },
       "DistributeRewards5_42", R"({"instanceId":"5","teamId":"42","userRewards":[{"userId":"8"}]})"},
      {[](S& s) { s.BeginBattle(3, 1); }, "BeginBattle3_1", R"({"optionId":"3","variantId":1})"},
      {[](S& s) { s.GetRating(5); }, "GetRating5", R"({"instanceId":"5"})"},
      {[](S& s) { s.GetPlace(5); }, "GetPlace5", R"({"instanceId":"5"})"},
      {[](S& s) { s.MinionAttackCancel(); }, "MinionAttackCancel", ""},
      {[](S& s) { s.MinionJumpToCombat(); }, "MinionJumpToCombat", "{}"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
