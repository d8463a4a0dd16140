/*
 * Tells analytics how the player's collection of looks, medals and spells grows. Each listener
 * subscribes in Init to one scope of the event bus and builds the properties from the data object
 * that the event carries. Purchases add a price through AddPrice, after the other properties are
 * assigned, because the assignment replaces the whole set. No state is kept between events.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "data/collections/CollectionData.h"
#include "data/medals/MedalData.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictWrappers.h"
#include "framework/bus/AprsScope.h"
#include "framework/bus/CollectionsScope.h"
#include "framework/bus/MedalsScope.h"
#include "framework/bus/SchoolScope.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/looks/AprData.h"
#include "session/school/SchoolSpellData.h"

namespace {

/// The player's looks.
class AprsAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "aprs"; }
  void Init() override;
};

void AprsAnalyticsListener::Init() {
  // Returns a new set by value, so that the purchase can add a price to it while the plain event
  // uses it as it is. The lambdas below copy look, since they outlive Init.
  const auto look = [](const aprs::AprData& data) {
    return EventProperties{{"apr_title", data.Title()}, {"apr_id", data.CurrentApr()->Data()->apr_id()}};
  };
  On(Bus().AprsScope, &AprsScope::BuyAprEvent, "buy_apr",
     [look](const auto& args, EventProperties& properties) {
       properties = look(*args.AprData);
       // The price is that of the look's current medal, not a field of the look itself, so
       // CurrentMedal must be there when a look is bought.
       AddPrice(properties, args.AprData->CurrentMedal()->Data()->price());
     });
  On(Bus().AprsScope, &AprsScope::NewAprEvent, "new_apr",
     [look](const auto& args, EventProperties& properties) { properties = look(*args.AprData); });
}

// Sends both ways of getting a medal through Log, so that a medal received and a medal bought have
// the same properties and differ only in the name and the price.
class MedalsAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "medals"; }
  void Init() override;
  void Log(std::string_view name, const MedalsScope::MedalEventArgs& args, bool isBought);
};

void MedalsAnalyticsListener::Init() {
  On(Bus().MedalsScope, &MedalsScope::NewMedalEvent,
     [this](const auto& args) { Log("new_medal", args, false); });
  On(Bus().MedalsScope, &MedalsScope::BuyMedalEvent,
     [this](const auto& args) { Log("buy_medal", args, true); });
}

void MedalsAnalyticsListener::Log(std::string_view name, const MedalsScope::MedalEventArgs& args,
                                  bool isBought) {
  const MedalDicGroup& group = *args.MedalData->MedalDicGroup();
  // Medals of a hidden group are not told at all, whether received or bought. That is why
  // is_visible below can be the constant true.
  if (!group.IsVisible()) {
    return;
  }
  // A group holds several medals, and MedalId picks the one the event is about; it must belong to
  // this group. Title, rank and price are all read from that row.
  const auto medal = group.GetMedalDicById(args.MedalId)->Data();
  EventProperties properties{{"is_visible", true},
                             {"medal_id", args.MedalId},
                             {"medal_title", MedalDicExt::GetTitle(*medal)},
                             {"medal_rank", medal->rank_id()}};
  // The flag decides, not the price: a medal that came without a purchase is sent with no price
  // even if its row has one.
  if (isBought) {
    AddPrice(properties, medal->price());
  }
  LogEvent(name, properties);
}

// Describes a collection by the state it has when the event is handled, so the rank is whatever
// CurrentRank gives at that moment.
class CollectionsAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "collections"; }
  void Init() override {
    On(Bus().CollectionsScope, &CollectionsScope::CollectionImprovedEvent, "collection_improved",
       [](const auto& args, EventProperties& properties) {
         const CollectionData& collection = *args.CollectionData;
         properties = {{"collection_id", collection.CollectionId()},
                       {"collection_rank", collection.CurrentRank()},
                       {"collection_title", collection.Title()}};
       });
  }
};

/// The spells that the player learns.
class SchoolAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "school"; }
  void Init() override;
};

void SchoolAnalyticsListener::Init() {
  // Takes the scope's common argument type by reference, so the same function fits all three
  // events and can also be called from another lambda.
  const auto spell = [](const SchoolScope::SchoolEventArgs& args, EventProperties& properties) {
    const SchoolSpellData& data = *args.SchoolSpellData;
    properties = {{"spell_level", data.Level()},
                  {"spell_id", data.Id()},
                  {"spell_title", SpellDicExt::GetTitle(*data.SpellDic)}};
  };
  On(Bus().SchoolScope, &SchoolScope::StartLearnEvent, "start_learn", spell);
  On(Bus().SchoolScope, &SchoolScope::AccelerateLearnEvent, "accelerate_learn",
     [spell](const auto& args, EventProperties& properties) {
       // Must come first: it assigns the whole set and would wipe an owner id added before it.
       spell(args, properties);
       // The owner is told only when the school belongs to somebody else. Player 5 learning in the
       // school of player 8 gives "8"; in his own school the property is absent.
       if (args.OwnerId != PlayerOf(args)) {
         properties.Set("school_owner_id", std::to_string(args.OwnerId));
       }
     });
  On(Bus().SchoolScope, &SchoolScope::CancelLearnEvent, "cancel_learn", spell);
}

// Joined with &&, so the listeners are added in the order written, and the chain ends at the first
// one that returns false.
const bool ARE_KNOWN =
    AnalyticsParts::AddListener<AprsAnalyticsListener>("AprsAnalyticsListener") &&
    AnalyticsParts::AddListener<MedalsAnalyticsListener>("MedalsAnalyticsListener") &&
    AnalyticsParts::AddListener<CollectionsAnalyticsListener>("CollectionsAnalyticsListener") &&
    AnalyticsParts::AddListener<SchoolAnalyticsListener>("SchoolAnalyticsListener");

}  // namespace
