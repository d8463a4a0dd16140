/*
 * Raises looks, medal, collection and school events on a bus and checks the analytics calls that
 * the matching listener makes. Each test builds its payload from the rows in ROWS, then gives
 * PlayTable the listener's name and a table that pairs an event with the calls it must cause, or
 * with none. The ids, titles and prices expected are those in the rows, so both sides have to
 * change together.
 */
#include "data/collections/CollectionData.h"
#include "data/medals/MedalData.h"
#include "framework/bus/AprsScope.h"
#include "framework/bus/CollectionsScope.h"
#include "framework/bus/MedalsScope.h"
#include "framework/bus/SchoolScope.h"
#include "protocol/DicCollections.pb.h"
#include "session/looks/AprsModel.h"
#include "session/school/SchoolSpellData.h"
#include "tests/analytics/ListenedGame.h"

namespace {

// The reward of medal 11 has params 21, the id of the look, and the looks test reaches that look
// through medal 11. Medals 11 and 12 share one visible type and category, so these can't explain
// why only one of them is reported.
constexpr const char* ROWS = R"(
    aprs { apr_id: 21 }
    medal_types { type_id: 1 visible: true }
    medal_categories { category_id: 1 visible: true }
    medals { medal_id: 11 type_id: 1 category_id: 1 chain_id: 7 rank_id: 10 price { money_real: 300 }
             messages { content_string_id: 46 message: "Knight" } rewards { reward_id: 104 params: 21 } }
    medals { medal_id: 12 type_id: 1 category_id: 1 rank_id: 1 flags: 1 price { money_real: 300 } }
    collections { collection_id: 5 messages { content_string_id: 58 message: "Shells" } }
    collection_ranks { collection_id: 5 rank: 1 } collection_ranks { collection_id: 5 rank: 2 }
    spells { spell_id: 4 messages { content_string_id: 30 message: "Storm" } })";

struct ProgressListeners : testing::Test {
  TestEngine test;
  ListenedGame game{ROWS};
};

TEST_F(ProgressListeners, TellOfLooks) {
  const auto looks = Make<aprs::AprsModel>(game.user, game.user, game.game, game.tables,
                                           Make<aprs::AprDicGroupStorage>(*game.tables));
  // No medal is owned here, yet the lookup by medal 11 must still find the look.
  looks->SetMedals({});
  const auto fill = [&](auto& args) { args.AprData = looks->AprDataByMedalId().at(11); };
  PlayTable(KnownListener("AprsAnalyticsListener"),
            {{Raise(&EventBus::AprsScope, &AprsScope::BuyAprEvent, fill),
              "aprs/buy_apr",
              {{"apr_title", "Knight"}, {"apr_id", 21u}, {"price_diamonds", 300.0}}},
             {Raise(&EventBus::AprsScope, &AprsScope::NewAprEvent, fill),
              "aprs/new_apr",
              {{"apr_title", "Knight"}, {"apr_id", 21u}}}});
}

TEST_F(ProgressListeners, TellOfMedalsThatAreSeen) {
  const MedalDicGroupStorage groups(*game.tables);
  // The inner lambda copies id because the parameter is gone by the time the event is raised;
  // groups outlives the table, so a reference is enough.
  const auto medal = [&](uint32_t id) {
    return [&groups, id](auto& args) {
      args.MedalData = MedalData::Create(groups.GetGroup(id));
      args.MedalId = id;
    };
  };
  const EventProperties knight{
      {"is_visible", true}, {"medal_id", 11u}, {"medal_title", "Knight"}, {"medal_rank", 10u}};
  // Buying adds just the price to what a new medal tells: money_real 300 in the row becomes 300.0
  // diamonds.
  EventProperties bought = knight;
  bought.Set("price_diamonds", 300.0);
  PlayTable(
      KnownListener("MedalsAnalyticsListener"),
      {{Raise(&EventBus::MedalsScope, &MedalsScope::NewMedalEvent, medal(11)), "medals/new_medal", knight},
       {Raise(&EventBus::MedalsScope, &MedalsScope::BuyMedalEvent, medal(11)), "medals/buy_medal", bought},
       {Raise(&EventBus::MedalsScope, &MedalsScope::BuyMedalEvent, medal(12)),
        std::vector<AnalyticsCall>()}});
}

TEST_F(ProgressListeners, TellOfCollections) {
  const auto shells = CollectionDataFactory(game.tables->D())
                          .Create(PartOf(game.tables->D(), game.tables->D()->collections(0)));
  // Rank 2 has its own row in collection_ranks, and it is the rank the event must report.
  shells->SetRank(2);
  PlayTable(KnownListener("CollectionsAnalyticsListener"),
            {{Raise(&EventBus::CollectionsScope, &CollectionsScope::CollectionImprovedEvent,
                    [=](auto& args) { args.CollectionData = shells; }),
              "collections/collection_improved",
              {{"collection_id", 5u}, {"collection_rank", 2u}, {"collection_title", "Shells"}}}});
}

TEST_F(ProgressListeners, TellOfSpellsInWhoseSchool) {
  const auto spell =
      Make<SchoolSpellData>(Read<protocol::ShortSpellInfo>("i_spell_id: 4 i_level: 2"), game.tables->D());
  // Takes the owner apart from the spell, so the rows below can differ in the owner alone.
  const auto schoolOf = [&](uint64_t owner) {
    return [=](auto& args) {
      args.SchoolSpellData = spell;
      args.OwnerId = owner;
    };
  };
  const EventProperties storm{{"spell_level", 2u}, {"spell_id", 4u}, {"spell_title", "Storm"}};
  EventProperties elsewhere = storm;
  // The owner is expected as text, though the event carries a number. It appears just for
  // accelerating with owner 777: owner 7 leaves it out, and so do starting and cancelling, even
  // with 777.
  elsewhere.Set("school_owner_id", "777");
  const auto scope = &EventBus::SchoolScope;
  PlayTable(
      KnownListener("SchoolAnalyticsListener"),
      {{Raise(scope, &SchoolScope::StartLearnEvent, schoolOf(777)), "school/start_learn", storm},
       {Raise(scope, &SchoolScope::AccelerateLearnEvent, schoolOf(7)), "school/accelerate_learn", storm},
       {Raise(scope, &SchoolScope::AccelerateLearnEvent, schoolOf(777)), "school/accelerate_learn",
        elsewhere},
       {Raise(scope, &SchoolScope::CancelLearnEvent, schoolOf(777)), "school/cancel_learn", storm}});
}

}  // namespace
