/*
 * Keeps what the features share about a player and changes it by common rules. Handlers reach the
 * state through `server.Remembered`, change it, and push the new value to the client. Rows of
 * static data come from the content server, so `Connect` has to run before anything looks one up.
 * Experience leads to levels, levels to counters, and each count later leads to medals and
 * milestones. People who aren't players are computed from their number instead of being stored.
 */
#include "practice/World.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <random>

#include "practice/clans/Clan.h"
#include "practice/clans/Talk.h"
#include "practice/competition/Ratings.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Medals.h"
#include "practice/liveops/LiveEvents.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/Wire.h"

namespace practice {
namespace {

using protocol::NullableResourceSet;
using protocol::ResourceSet;
namespace consts = protocol::consts;
namespace dic = protocol::dic;
namespace main = protocol::main;

// The content server isn't owned here; it has to outlive its use through this pointer.
struct Links {
  ContentServer* content = nullptr;
};
const PlayerForgets<Links> LINKS;

// The messages are kept as bytes, so they are sent later just as they were when announced.
struct Missed {
  struct News {
    int module;
    int push;
    std::string bytes;
  };
  std::vector<News> news;
};
/// After a restart the client asks for everything.
const PlayerForgets<Missed> MISSED;
/// Whoever makes him busy says so again.
const PlayerForgets<Business> BUSINESS;

// `isStarting` is the one member not listed here.
const PlayerKept<Hero> HERO("hero", [](Fields& fields, Hero& hero) {
  fields("info", hero.info)("language", hero.language)("experience", hero.experience);
  fields("licences", hero.licences)("isle", hero.isle);
});
const PlayerKept<Counters> COUNTERS("counters", [](Fields& fields, Counters& counters) {
  // Those that were not yet counted then begin as they do for everybody.
  auto first = counters.totals;
  fields("totals", counters.totals);
  // `emplace` leaves a counter alone that is already there. With 7 wins and no festival counter in
  // the record, the festival counter starts at 7, too.
  if (fields.IsReading()) {
    // Older games count for the festival from their beginning.
    counters.totals.emplace(Counters::FESTIVAL_WINS, counters.totals[Counters::WINS]);
    counters.totals.emplace(Counters::FESTIVAL_GIFTS, counters.totals[Counters::GIFTS_SENT]);
  }
  // `merge` takes only keys that are missing. If {911: 7} was read and the constructor had set 900
  // and 922, those two are added and 911 stays 7.
  counters.totals.merge(first);
});

// The counter that follows the hero's level: the constructor of `Counters` sets it, and `Rise`
// adds one each time.
constexpr int32_t LEVEL = 900;

/// Whether the message has this number there. Some rows are told apart by a record: it counts by its first
/// field.
bool Holds(const google::protobuf::Message& message, int field, uint64_t number) {
  using Field = google::protobuf::FieldDescriptor;
  const Field* found = message.GetDescriptor()->FindFieldByNumber(field);
  const auto& reflection = *message.GetReflection();
  // An absent or repeated field is sent to the default branch and so matches nothing.
  switch (found && !found->is_repeated() ? found->cpp_type() : Field::MAX_CPPTYPE) {
    case Field::CPPTYPE_UINT32:
      return reflection.GetUInt32(message, found) == number;
    case Field::CPPTYPE_UINT64:
      return reflection.GetUInt64(message, found) == number;
    case Field::CPPTYPE_INT32:
      // The key comes as an unsigned 64-bit number. Casting it back lets a negative one match: -1
      // becomes a huge key and then -1 again.
      return reflection.GetInt32(message, found) == static_cast<int32_t>(number);
    case Field::CPPTYPE_ENUM:
      return reflection.GetEnumValue(message, found) == static_cast<int>(number);
    case Field::CPPTYPE_MESSAGE:
      // Goes down through field 1 until it meets a plain number.
      return Holds(reflection.GetMessage(message, found), 1, number);
    default:
      return false;
  }
}

// More wins give a better place, by integer division: 0 wins are place 9001, 214 wins are 1 + 9000
// / 215 = 42, and from 9000 wins on it is place 1. It can't become 0.
uint32_t PlaceInRating(uint64_t wins) { return static_cast<uint32_t>(1 + 9000 / (wins + 1)); }

/// Points in all common ratings, and the place in the first of them.
void AddRatings(protocol::UserInfo& info, uint32_t wins) {
  // Each further rating gets a smaller part of the wins: 214 wins become 214, 107, 71 and so on
  // down to 19.
  for (uint32_t kind = 0; kind < 11; ++kind) {
    info.add_common_ratings(wins / (kind + 1));
  }
  info.add_rating_places(PlaceInRating(wins));
}

/// Without his clan.
protocol::UserInfo PersonAlone(GameServer& server, uint64_t id);

// The clan is found by taking `GOLEMS` off the id: 2001001 belongs to clan 1001. With its building
// at level 3 the golem has level 5 + 5 * 3 = 20.
protocol::UserInfo MakeGolem(GameServer& server, uint64_t id) {
  constexpr uint32_t LOOK = 202;
  protocol::UserInfo info;
  info.set_user_id(id);
  info.set_nick(Translated(server, "Golem"));
  info.set_apr_id(LOOK);
  info.set_gender(consts::MALE);
  info.set_cult_id(consts::VALOUR);
  // His building makes him stronger.
  info.set_level(5 + 5 * ClanBuildingLevel(server, id - GOLEMS, consts::BUILDING_GOLEM));
  return info;
}

}  // namespace

void Connect(GameServer& server, ContentServer& content) {
  server.Remembered<Links>(GameServer::EVERYBODY).content = &content;
}
// Throws until `Connect` has set the pointer, so all lookups of rows, texts and parameters fail
// the same way.
ContentServer& Content(GameServer& server) {
  ContentServer* content = server.Remembered<Links>(GameServer::EVERYBODY).content;
  return content ? *content : throw std::runtime_error("This server has no static data");
}

std::string DataName(GameServer& server) {
  return Content(server).DataName(server.Remembered<Hero>().language);
}

void TellNewData(GameServer& server) {
  protocol::main::ProtoDictionariesUpdatedEvt news;
  news.set_dictionary_name(DataName(server));
  server.Push(protocol::consts::MAIN, protocol::main::DICTIONARIES_UPDATED, news);
}

std::string Translated(GameServer& server, const std::string& text) {
  return Content(server).Translated(text, server.Remembered<Hero>().language);
}

// Searches the tables by reflection, row by row, and returns the first match. The pointer leads
// into the tables themselves, so it must not be kept beyond a change of them.
const google::protobuf::Message* detail::FindRow(GameServer& server, const google::protobuf::Descriptor& type,
                                                 uint64_t key, uint64_t second) {
  const google::protobuf::Message& tables = Content(server).Tables();
  const google::protobuf::Reflection& reflection = *tables.GetReflection();
  for (int i = 0; i < tables.GetDescriptor()->field_count(); ++i) {
    const auto* table = tables.GetDescriptor()->field(i);
    // Generated descriptors exist once per type, so comparing addresses is enough. Fields of plain
    // types have no message type and are skipped here.
    if (table->message_type() != &type) {
      continue;
    }
    for (int row = 0; row < reflection.FieldSize(tables, table); ++row) {
      const auto& found = reflection.GetRepeatedMessage(tables, table, row);
      // A second key of 0 isn't compared: then the first row with the right first key wins.
      if (Holds(found, 1, key) && (!second || Holds(found, 2, second))) {
        return &found;
      }
    }
  }
  return nullptr;
}
void detail::ThrowMissing(const google::protobuf::Descriptor& type, uint64_t key) {
  throw std::runtime_error("There is no " + type.name() + " " + std::to_string(key));
}

std::string Parameter(GameServer& server, std::string_view name) {
  for (const auto& parameter : Content(server).Tables().parameters()) {
    if (parameter.name() == name) {
      return parameter.value();
    }
  }
  throw std::runtime_error("There is no parameter '" + std::string(name) + "'");
}
// `stod` throws if the value doesn't begin with a number, so a bad text isn't taken for 0.
double NumberParameter(GameServer& server, std::string_view name) {
  return std::stod(Parameter(server, name));
}

Hero::Hero(GameServer& server) {
  // Before anybody has logged in it is Lumi, too.
  info.set_user_id(server.Player() ? server.Player() : LUMI);
  info.set_isle_id(1);
  info.set_level(1);
  // `IsNewcomer` looks at the user id in `info`, which therefore has to be set before this.
  if (!IsNewcomer()) {
    info.set_nick("Lumi");
    info.set_apr_id(consts::VALOUR_FEMALE);
    info.set_gender(consts::FEMALE);
    info.set_cult_id(consts::VALOUR);
    info.set_level(12);
    // Three wins from the next level.
    experience = 3450;
  }
  // Fills the eleven ratings and the one place that `EarnRatings` later changes by index. Lumi's
  // 214 wins put her on place 42.
  AddRatings(info, IsNewcomer() ? 0 : 214);
  // A stranger is a newcomer as well, but needs a look for his fight. His level stays 1; only
  // `Strength` makes him strong.
  if (info.user_id() == STRANGER) {
    info.set_apr_id(consts::VALOUR_MALE);
    info.set_gender(consts::MALE);
    info.set_cult_id(consts::VALOUR);
  }
  // Everybody begins at home: an isle has the number of its owner.
  isle = info.user_id();
}

uint64_t GolemOf(GameServer& server) {
  const uint64_t clan = ClanIdOf(server, server.Player());
  return clan ? GOLEMS + clan : 0;
}

protocol::UserInfo Person(GameServer& server, uint64_t id) {
  // This is a copy, so the clan goes only into the answer and not into the remembered hero.
  protocol::UserInfo info = PersonAlone(server, id);
  // Without his own clan in it the client would leave it.
  if (const uint64_t clan = ClanIdOf(server, id)) {
    *info.mutable_clan_info() = ShortClan(server, clan);
  }
  return info;
}

namespace {

/// Whom the player meets often is known by his first name alone. Nobody else in a ranking is called the same.
std::string NickOf(uint64_t id, bool isWoman) {
  constexpr const char* WOMEN[] = {"Ada",    "Mirra", "Fenja", "Opal", "Runa",  "Tilly", "Yara",
                                   "Isolde", "Juno",  "Vesna", "Nell", "Zofia", "Lotte"};
  constexpr const char* MEN[] = {"Bram", "Odo",   "Casper", "Finn", "Ivo",   "Milo", "Pavel",
                                 "Sten", "Tarek", "Ulf",    "Wim",  "Yoshi", "Zeno"};
  constexpr const char* SECOND_NAMES[] = {"Frost", "Thorn", "Vale",  "Ember", "Moss",  "Reed", "Hale",
                                          "Storm", "Ash",   "Wren",  "Lark",  "Finch", "Rook", "Brook",
                                          "Dale",  "Marsh", "Birch", "Pike",  "Fern",  "Stone"};
  // These ids get no second name.
  constexpr uint64_t FRIENDS[] = {11, 14, 15, 16, 19, 20, 21, 22, 25, 26, 28, 29, 30, 31, 33, 36, 38, 39, 40};
  // One index serves both lists of first names, so they must stay equally long. The friend 25
  // gives 25 % 13 = 12, for a man "Zeno".
  const uint64_t first = id % std::size(MEN);
  const std::string nick = (isWoman ? WOMEN : MEN)[first];
  // Adding the first index mixes the second names. A man with id 44 has 44 % 13 = 5, "Milo", and
  // (3 + 5) % 20 = 8, "Ash". For one gender a full name comes again only after 13 * 20 = 260 ids.
  const uint64_t second = (id / std::size(MEN) + first) % std::size(SECOND_NAMES);
  return std::ranges::count(FRIENDS, id) ? nick : nick + " " + SECOND_NAMES[second];
}

// Players have a stored record, golems and dolls come from their clan or their row, and whoever is
// left is invented from his id.
protocol::UserInfo PersonAlone(GameServer& server, uint64_t id) {
  if (Hero::IsPlayer(id)) {
    return server.Remembered<Hero>(id).info;
  }
  if (IsGolem(id)) {
    return MakeGolem(server, id);
  }
  if (IsDoll(id)) {
    protocol::UserInfo info = GetRow<dic::DollsInfoDic>(server, id).user_info();
    info.set_nick(Translated(server, info.nick()));
    return info;
  }
  // Seeding with the id gives the same person on every call, without storing him. The order of the
  // draws below is part of that: one more in between would change everything after it.
  std::mt19937 random(static_cast<uint32_t>(id));
  protocol::UserInfo info;
  info.set_user_id(id);
  // Levels run from 2 to 20, isles from 1 to 3. Plain remainders give the same numbers with every
  // standard library, which its distributions don't promise.
  info.set_level(2 + static_cast<uint32_t>(random() % 19));
  info.set_isle_id(1 + static_cast<uint32_t>(random() % 3));
  // Rows 1 to 12 must all exist, or some people can't be made and this throws.
  const auto& look = GetRow<dic::AprDic>(server, 1 + random() % 12);
  info.set_apr_id(look.apr_id());
  info.set_gender(look.gender());
  info.set_cult_id(look.cult_id());
  info.set_nick(NickOf(id, look.gender() == consts::FEMALE));
  // Wins grow with the level, 5 to 44 for each: from 2 * 5 = 10 up to 20 * 44 = 880.
  AddRatings(info, info.level() * (5 + static_cast<uint32_t>(random() % 40)));
  return info;
}

}  // namespace

std::vector<uint32_t> OwnNumbers(uint32_t level) {
  const uint32_t health = 60 + 5 * level;
  // Health stands at positions 1 and 3. At level 12 it is 60 + 5 * 12 = 120.
  std::vector<uint32_t> numbers{0, health, 40, health, 0, 10, 4, 2};
  // The remaining ten positions become 0.
  numbers.resize(18);
  return numbers;
}

Counters::Counters(GameServer& server) {
  const auto& hero = server.Remembered<Hero>();
  // The level is copied once, when the counters are first made. From then on `Rise` keeps the two
  // in step.
  totals[LEVEL] = hero.info.level();
  // Every isle begins with one.
  totals[SCHOOL_LEVEL] = 1;
  // Hints 941 to 947 get the value 1, which makes `ForgetHint` leave them alone.
  if (!hero.IsNewcomer()) {
    // Lumi has followed all hints.
    for (int32_t hint = 941; hint <= Counters::MANA_HINT; ++hint) {
      totals[hint] = 1;
    }
  }
}

void Count(GameServer& server, int32_t trigger, int64_t count) {
  main::ProtoTriggersChangedEvt news;
  // Both counters of one deed go into the same message, with their new totals and not with the
  // increase.
  const auto add = [&](int32_t counter) {
    int64_t& total = server.Remembered<Counters>().totals[counter];
    total += count;
    auto& value = *news.add_triggers();
    value.set_trigger_id(counter);
    value.set_value(total);
  };
  add(trigger);
  // A win counts under 911 and 914, a sent gift under 912 and 915, so callers name only the first.
  if (trigger == Counters::WINS || trigger == Counters::GIFTS_SENT) {
    add(trigger == Counters::WINS ? Counters::FESTIVAL_WINS : Counters::FESTIVAL_GIFTS);
  }
  server.Push(consts::MAIN, main::TRIGGERS_CHANGED, news);
  // While he fights he would miss it.
  server.Later(std::chrono::seconds(2), [&server] {
    // Runs after `Count` has returned, so a caller can't rely on medals or milestones being
    // settled yet.
    server.Remembered<Medals>().Earn();
    PayMilestones(server);
  });
}

void ForgetHint(GameServer& server, int32_t hint) {
  // Counts only from 0, so repeated calls change and push nothing.
  if (server.Remembered<Counters>().totals[hint] == 0) {
    Count(server, hint);
  }
}

bool Meets(GameServer& server, const google::protobuf::RepeatedPtrField<protocol::RestrictionInfo>& wanted) {
  auto& totals = server.Remembered<Counters>().totals;
  // An empty list is met. Both bounds are inclusive, and an upper one of 0 means none: with 3 and
  // 0, totals of 3 and 100 pass and 2 fails. A counter that nobody has touched reads as 0.
  return std::ranges::all_of(wanted, [&](const protocol::RestrictionInfo& bounds) {
    const int64_t total = totals[bounds.trigger_id()];
    return total >= bounds.lower_bound() && (!bounds.upper_bound() || total <= bounds.upper_bound());
  });
}
bool Meets(GameServer& server, uint32_t requirement) {
  const auto* row = FindRow<dic::RequirementDic>(server, requirement);
  // A number without a row demands nothing, so it counts as met.
  return !row || Meets(server, row->restrictions());
}

void Learn(GameServer& server, uint64_t experience) {
  auto& hero = server.Remembered<Hero>();
  hero.experience += experience;
  main::ProtoExperienceChangedEvt news;
  news.set_current_value(hero.experience);
  server.Push(consts::MAIN, main::EXP_CHANGED, news);
  // The experience is a running total that no level uses up, so one gain may bring several levels.
  // If level 2 needs 100 and level 3 needs 250, 260 points bring both. It ends at the first level
  // not reached or without a row, and relies on `Rise` adding one each time.
  while (const auto* next = FindRow<dic::UserLevelDic>(server, hero.info.level() + 1)) {
    if (hero.experience < next->exp_to_achive()) {
      return;
    }
    Rise(server);
  }
}

void EarnRatings(GameServer& server, const google::protobuf::RepeatedField<uint64_t>& points) {
  auto& info = server.Remembered<Hero>().info;
  for (int kind = 0; kind < points.size(); ++kind) {
    // The list must not be longer than the ratings the hero has. They are counted from 0 here, but
    // from 1 in `OwnPoints`.
    info.mutable_common_ratings()->at(kind) += points[kind];
    OwnPoints(server, info.user_id()).Add(kind + 1, static_cast<int64_t>(points[kind]));
  }
  // The place follows from the first rating, so it is worked out after the points are added.
  info.set_rating_places(0, PlaceInRating(info.common_ratings(0)));
}

void Rise(GameServer& server) {
  // They begin with the level that he had before.
  server.Remembered<Counters>();
  auto& hero = server.Remembered<Hero>();
  hero.info.set_level(hero.info.level() + 1);
  main::ProtoNewLevelEvt news;
  news.set_level(hero.info.level());
  server.Push(consts::MAIN, main::NEW_LEVEL, news);
  main::ProtoSkillsChangedEvt skills;
  // Uses `Strength` and not the new level, since a stranger's numbers are those of level 12
  // throughout.
  const auto numbers = OwnNumbers(hero.Strength());
  skills.mutable_character()->mutable_absolute()->Add(numbers.begin(), numbers.end());
  server.Push(consts::MAIN, main::SKILLS_CHANGED, skills);
  TellSpeaker(server, server.Player());
  // Had the counters been made only here, they would start with the new level and count it twice:
  // a rise from 1 to 2 would show 3.
  Count(server, LEVEL);
}

bool Business::Begin(main::ClientStates state, Params params) {
  // Only a fight fills all of his time.
  constexpr std::array FREE{main::GLADIATORS_TOURNAMENT, main::ADEPTS_TOURNAMENT, main::DUEL, main::HORDE,
                            main::GLADIATORS_TOURNAMENT_VIEWER};
  // Only the latest entry decides: on top of a duel or a tournament something else may begin, on
  // top of any other state nothing may.
  if (!_all.empty() && std::find(FREE.begin(), FREE.end(), _all.back().first) == FREE.end()) {
    return false;
  }
  _all.emplace_back(state, std::move(params));
  return true;
}
void Business::End(main::ClientStates state) {
  const auto found =
      std::find_if(_all.rbegin(), _all.rend(), [state](const auto& entry) { return entry.first == state; });
  if (found != _all.rend()) {
    // A reverse iterator's `base` points one past its element, so the step forward comes first.
    // For the last of three, `found.base()` is the end and `std::next(found).base()` is the third
    // itself. Only the latest entry of this state goes; others above and below it stay.
    _all.erase(std::next(found).base());
  }
}
main::ProtoGetClientStateAns Business::Tell() const {
  main::ProtoGetClientStateAns answer;
  answer.set_state(_all.empty() ? main::IDLE : _all.back().first);
  // The parameters are asked for at this moment, so they show the present situation and not the
  // one at `Begin`. An entry may come without them.
  if (!_all.empty() && _all.back().second) {
    const auto params = _all.back().second();
    answer.mutable_params()->Add(params.begin(), params.end());
  }
  return answer;
}

void Announce(GameServer& server, int module, int push, const google::protobuf::Message& message) {
  // Kept only if the push reports failure, so nothing that was sent is repeated by `TellMissed`.
  if (!server.Push(module, push, message)) {
    server.Remembered<Missed>().news.push_back({module, push, protocol::WriteMessage(message)});
  }
}
void TellMissed(GameServer& server) {
  // Unless the line is lost again.
  std::erase_if(server.Remembered<Missed>().news,
                [&](const Missed::News& each) { return server.Push(each.module, each.push, each.bytes); });
}

}  // namespace practice
