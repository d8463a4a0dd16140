/*
 * Drives the school's controller without a whole game, on a scripted connection, a small game and
 * given tables. The fixture runs the controller and answers the question it sends, after which the
 * model knows two spells. The tests then call the service as the server's news would, and look at
 * the model and at the ids that the controller has reported through its events.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "framework/bus/AppScope.h"
#include "items/school/SchoolController.h"
#include "net/services/SchoolService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModSchool.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/protocol/Read.h"
#include "tests/resources/Bundles.h"

using protocol::school::ProtoGetSchoolInfoAns;
using protocol::school::ProtoLearnSpellFinishedEvt;
using protocol::school::ProtoLearnSpellStartedEvt;
using testing::ElementsAre;

namespace {

/// The last level of the first spell is another spell.
constexpr const char* ROWS = R"(
    spells { spell_id: 1 } spells { spell_id: 2 } spells { spell_id: 3 }
    spell_levels { spell_id: 1 level: 1 next_spell_id: 2 next_level: 1 learn_time: 60000 }
    spell_levels { spell_id: 2 level: 1 }
)";

Ref<UserData> Player(uint64_t id) {
  const auto info = std::make_shared<protocol::UserInfo>();
  info->set_user_id(id);
  return Make<UserData>(info);
}

/// Player 1 visits the school of player 7.
struct SchoolTest : testing::Test {
  SchoolTest() {
    game->Add<IDictProvider>(Make<GivenDicts>(ROWS));
    game->Add<RequirementsManager>(Make<RequirementsManager>(game));
    model = Make<SchoolModel>(Player(7), Player(1));
    controller = Make<SchoolController>(model, events);
    // Listening begins before the controller runs, so that no report is missed.
    events->SpellUpdated += [this](uint32_t spell) { updated.push_back(spell); };
    controller->Run();
    // The last command sent is the controller's question about the school. The answer names spell
    // 3 before spell 1, and that order is checked later.
    const Ref<SrvCommand> question = connection->sent.back();
    question->Execute(
        Read<ProtoGetSchoolInfoAns>("spells { i_spell_id: 3 } spells { i_spell_id: 1 i_level: 1 }"), 1);
  }
  ~SchoolTest() override {
    // The controller ends while the model, the events and the game are still there; the members
    // are destroyed only after this body.
    controller->End();
    Game::SetInstance({});
  }

  // Members are built from top to bottom, and the order matters: the factory takes the connection,
  // and the service is fetched through a static call that is handed no factory, so one has to
  // exist by then.
  ResourcesEngine test;
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<SmallGame> game = SmallGame::Run();
  Ref<SchoolService> service = ServiceFactory::GetService<SchoolService>();
  Ref<SchoolEvents> events = Make<SchoolEvents>();
  Ref<SchoolModel> model;
  Ref<SchoolController> controller;
  std::vector<uint32_t> updated;
};

TEST_F(SchoolTest, HearsOnlyOfItsOwnSpells) {
  ASSERT_TRUE(controller->IsInit());
  // User 1 is the visitor and not the owner of this school, and spell 404 isn't taught here.
  // Neither piece of news may change or report anything.
  service->LearnSpellStarted(Read<ProtoLearnSpellStartedEvt>("spell_id: 1 user_id: 1 backtimer: 60000"));
  service->LearnSpellStarted(Read<ProtoLearnSpellStartedEvt>("spell_id: 404 user_id: 7 backtimer: 60000"));
  EXPECT_FALSE(model->Spells.at(1)->IsLearning());
  EXPECT_FALSE(controller->TryAccelerateSpell(1)) << "there is nothing to finish";
  EXPECT_THAT(updated, ElementsAre());
  service->LearnSpellStarted(Read<ProtoLearnSpellStartedEvt>("spell_id: 1 user_id: 7 backtimer: 60000"));
  // The news counts in milliseconds and the model in seconds: 60000 become 60.
  EXPECT_EQ(model->Spells.at(1)->BackTime(), 60u);
  EXPECT_THAT(updated, ElementsAre(1u));
}

TEST_F(SchoolTest, ASpellMayBecomeAnotherOne) {
  // Level 1 of spell 1 leads to level 1 of spell 2. The order {3, 1} becomes {3, 2} with the new
  // spell in the old one's place, and the report bears the old id, 1.
  service->LearnSpellFinished(Read<ProtoLearnSpellFinishedEvt>("spell_id: 1 user_id: 7"));
  EXPECT_EQ(model->Spells.at(1), model->Spells.at(2)) << "who has chosen the old one finds the new one";
  EXPECT_EQ(model->Spells.at(2)->Id(), 2u);
  EXPECT_THAT(model->Order, ElementsAre(3u, 2u)) << "as the school has told them, each once";
  // Spell 2 has no next level, so its level stays and nothing more is reported.
  service->LearnSpellFinished(Read<ProtoLearnSpellFinishedEvt>("spell_id: 2 user_id: 7"));
  EXPECT_EQ(model->Spells.at(2)->Level(), 1u) << "there is no higher level";
  EXPECT_THAT(updated, ElementsAre(1u));
}

}  // namespace
