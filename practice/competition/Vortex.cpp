/*
 * Sends the player with one mate against two rivals, and keeps a ranking of great players by their
 * victories, in which he votes for others. EnterVortex checks the gate, picks the three other
 * mages and hands Fights the callbacks that dress the fighters, reward a win and push the ranking
 * afterwards. Both halves share Greatness: a win raises its victories, from which TellGreatTop
 * makes the player's own numbers, and a vote raises its likes, which GreatOnes adds to the
 * ratings. Vote also posts the gift of the one voted for.
 */
#include <algorithm>
#include <cstdlib>
#include <map>
#include <set>
#include <vector>

#include "practice/combat/Fights.h"
#include "practice/combat/PartyFights.h"
#include "practice/competition/Ratings.h"
#include "practice/content/ContentServer.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::combat;
using practice::GameServer;
using practice::Referee;
using protocol::consts::RATING;
using std::chrono::milliseconds;
namespace dic = protocol::dic;
namespace party = protocol::partycombat;
namespace rating = protocol::rating;

namespace {

/// The letter of a great one to his voters.
constexpr uint32_t THANKS = 25;

// Open until the order "vortex closed" is given. It names no fields to keep, unlike Greatness.
struct VortexGate {
  bool isOpen = true;
};
const practice::PlayerForgets<VortexGate> FORGOTTEN;

/// What the player has done for his fame, and the gift for those who like him.
struct Greatness {
  uint32_t victories = 0;
  // The id of the gift set the player has chosen for his voters, a row of GreatRewardSets.
  uint32_t set = 1;
  /// Today, and how often he has voted for each.
  std::set<uint64_t> voted;
  // Stays when the day's votes are cleared, so each vote raises the rating of its great one for
  // good.
  std::map<uint64_t, uint32_t> likes;
  // The id of the mage picked last, as mate or as rival. EnterVortex goes on from the next one, so
  // the first candidate ever is 61 and later fights bring other mages.
  uint32_t lastMate = 60;
};
const practice::PlayerKept<Greatness> KEPT("greatness", [](practice::Fields& fields, Greatness& greatness) {
  fields("victories", greatness.victories)("set", greatness.set)("voted", greatness.voted)(
      "likes", greatness.likes)("lastMate", greatness.lastMate);
});
// The limit in Vote is measured by the size of this set, so clearing it gives back all votes and
// lets him choose the same ones again.
const practice::PlayerDay NEW_VOTES([](GameServer& server) { server.Remembered<Greatness>().voted.clear(); });

// The great ones

uint32_t Victories(GameServer& server, const protocol::UserInfo& user) {
  return static_cast<uint32_t>(practice::RatingPoints(server, user, rating::GREAT, rating::ALL_TIME));
}

/// The best of their ranking, as the ratings tell it. Whoever plays votes for others.
std::vector<rating::GreatUserTopInfo> GreatOnes(GameServer& server) {
  constexpr size_t COUNT = 6;
  std::vector<rating::GreatUserTopInfo> all;
  for (const uint64_t id : practice::RankedPlayers(server)) {
    if (id != server.Player()) {
      auto& great = all.emplace_back();
      *great.mutable_user_info() = practice::Person(server, id);
      great.set_victory_points(Victories(server, great.user_info()));
    }
  }
  // Likes have no say in the order, only victories do. Equal ones keep the order of RankedPlayers.
  std::ranges::stable_sort(all, std::greater(), &rating::GreatUserTopInfo::victory_points);
  // Cuts a longer list and fills a shorter one up with empty entries, so the loop below can always
  // reach six places.
  all.resize(COUNT);
  for (uint32_t place = 0; place < COUNT; ++place) {
    const auto& likes = server.Remembered<Greatness>().likes;
    const auto own = likes.find(all[place].user_info().user_id());
    // Falls by 90 with each place, from 615 down to 615 - 90 * 5 = 165, so the unsigned sum can't
    // drop below zero. The third, at place 2, with three votes from the player has 615 - 180 + 3 =
    // 438.
    all[place].set_rating_value(615 - 90 * place + (own == likes.end() ? 0 : own->second));
    // Spreads the three sets over the places from the first to the sixth as 3, 1, 2, 3, 1, 2.
    all[place].set_great_set_id(1 + (place + 2) % 3);
  }
  return all;
}

void TellGreatTop(GameServer& server, rating::ProtoGetGreatTopAns& answer) {
  const auto& greatness = server.Remembered<Greatness>();
  const auto users = GreatOnes(server);
  answer.mutable_users()->Assign(users.begin(), users.end());
  // The player's own numbers go beside the list, because GreatOnes leaves him out of it.
  answer.set_victory_points(Victories(server, server.Remembered<practice::Hero>().info));
  // One voter for each victory, who has taken the gift.
  answer.set_rating_value(greatness.victories);
  answer.set_gifts_sent(greatness.victories);
  // Voters and gifts together: five victories give 5 + 5 = 10.
  answer.set_total_rating_value(2 * greatness.victories);
  answer.set_great_set_id(greatness.set);
  answer.mutable_voted_user_ids()->Add(greatness.voted.begin(), greatness.voted.end());
}

void Vote(GameServer& server, const rating::ProtoVoteGreatRatingCmd& request,
          rating::ProtoVoteGreatRatingAns& answer) {
  auto& greatness = server.Remembered<Greatness>();
  const auto users = GreatOnes(server);
  const auto great = std::ranges::find(users, request.user_id(),
                                       [](const auto& user) { return user.user_info().user_id(); });
  const auto votes = static_cast<size_t>(practice::NumberParameter(server, "great_max_votes"));
  // The insert must stay last: it runs only when the other two checks have passed, so a refused
  // vote leaves no trace. It fails by itself if he has voted for the same one today. All three
  // refusals get the same code.
  if (great == users.end() || greatness.voted.size() >= votes ||
      !greatness.voted.insert(request.user_id()).second) {
    answer.set_error_code(rating::ProtoVoteGreatRatingAns::USER_IS_NOT_IN_TOP);
    return;
  }
  ++greatness.likes[request.user_id()];
  answer.set_great_set_id(great->great_set_id());
  const auto& set = practice::GetRow<dic::GreatRewardSets>(server, great->great_set_id());
  // A set without rewards still counts the vote, but no letter is posted.
  if (!set.rewards().empty()) {
    Post(
        server,
        {.type = THANKS, .rewards = {set.rewards().begin(), set.rewards().end()}, .from = request.user_id()});
  }
}

const practice::PlayerScript GREATNESS([](GameServer& server) {
  server.On(RATING, rating::GET_GREAT_TOP, TellGreatTop);
  server.On(RATING, rating::VOTE_GREAT_RATING, Vote);
  server.On(RATING, rating::SET_GREAT_SET_ID,
            [](GameServer& server, const rating::ProtoSetGreatSetIdCmd& request, protocol::ProtoEmptyAns&) {
              // Stores the id found in the row and not the one in the request, so the choice goes
              // through the table.
              server.Remembered<Greatness>().set =
                  practice::GetRow<dic::GreatRewardSets>(server, request.great_set_id()).great_set_id();
            });
});

// The fight

/// Each mage has the colour of his cult, and what the vortex lends him.
void Dress(GameServer& server, Referee::Fighter& fighter) {
  constexpr int OWN_SPELLS = 2;
  constexpr int BOOST = 20;
  // Relies on three colours that follow each other from RED on: cult 4 gets RED + 1.
  fighter.info.set_stone_type(static_cast<StonesTypes>(RED + fighter.info.user_info().cult_id() % 3));
  fighter.info.mutable_user_skills(Referee::MAX_BOOST)->set_absolute_value(BOOST);
  // Keeps only spells whose artikul_id is 0. It has to come before the cut to two, or spells about
  // to be dropped would take up the places.
  std::erase_if(fighter.spells, [](const auto& spell) { return spell.told.spell_key().artikul_id() != 0; });
  // With the two lent ones below a mage has four spells at most, and fewer if he brought fewer;
  // resize alone would add empty ones.
  fighter.spells.resize(std::min<size_t>(fighter.spells.size(), OWN_SPELLS));
  for (const uint32_t lent : {31, 32}) {
    fighter.spells.push_back(practice::SpellOf(server, lent, 1));
  }
}

void EnterVortex(GameServer& server, const party::ProtoRequestCombatCmd&,
                 party::ProtoRequestCombatAns& answer) {
  constexpr milliseconds SEARCH(3000);
  constexpr uint32_t MAGES = 4;
  if (!server.Remembered<VortexGate>().isOpen) {
    answer.set_error_code(RESTRICTED);
    return;
  }
  const auto& hero = server.Remembered<practice::Hero>();
  const auto& level = practice::GetRow<dic::UserLevelDic>(server, hero.info.level());
  const auto& price = HasBattleAccount(server) ? level.party_combat_battle_cost() : level.party_combat_cost();
  // A reference into the kept state, so each step of the search below is remembered, even if the
  // fight is refused later.
  uint32_t& last = server.Remembered<Greatness>().lastMate;
  // Moves on before it looks, so no call returns the mage of the call before. Those more than
  // three levels above or below the player are passed over, and the search ends only when one
  // fits.
  const auto next = [&] {
    do {
      ++last;
    } while (std::abs(LevelsAbove(server, practice::Person(server, last).level())) > 3);
    return practice::FighterOf(server, last);
  };
  practice::FightMode mode;
  mode.service = protocol::consts::PARTY_COMBAT;
  mode.state = protocol::main::PARTY_COMBAT;
  mode.type = PARTY_COMBAT;
  // Each call takes the next mage, so the three are different. From 60 on, if all fit, the mate is
  // 61 and the rivals are 62 and 63.
  mode.mates = {next()};
  mode.rival = next();
  mode.rivals = {next()};
  mode.prepare = [&server](Referee::Fighter& fighter) { Dress(server, fighter); };
  mode.end = [&server](bool isWin) {
    PlayerProfit profit;
    if (isWin) {
      // The same sum is paid in money and in experience: 120 + 5 * 10 = 170 at level 10. A lost
      // fight gives an empty profit.
      const uint32_t worth = 120 + 5 * server.Remembered<practice::Hero>().info.level();
      profit.mutable_resources()->set_money_game(worth);
      profit.set_experience(static_cast<int32_t>(worth));
      // Must come before the line that sets the points to 1, since that one changes an existing
      // element of the list, and a new profit has none. The ratings count from 1 and the list from
      // 0, hence the minus one.
      AddRating(server, 0, profit, rating::GREAT);
      // Only victories count there.
      profit.set_rating_points(rating::GREAT - 1, 1);
      Reward(server, profit);
      ++server.Remembered<Greatness>().victories;
    }
    return profit;
  };
  // Pushed after a defeat as well; the result makes no difference here.
  mode.after = [&server](bool) {
    rating::ProtoGreatRatingTopChangedEvt news;
    const auto users = GreatOnes(server);
    news.mutable_users()->Assign(users.begin(), users.end());
    server.Push(RATING, rating::GREAT_RATING_TOP_CHANGED, news);
  };
  answer.set_error_code(server.Remembered<practice::Fights>().Begin(std::move(mode), price, SEARCH));
  if (answer.error_code() == 0) {
    answer.set_time_out(static_cast<uint64_t>(SEARCH.count()));
    // The search starts with the player alone, out of the four he waits for.
    answer.mutable_join_info()->set_joined_players(1);
    answer.mutable_join_info()->set_total_players(MAGES);
  }
}
const practice::PartyFight VORTEX(PARTY_COMBAT, EnterVortex);

void OpenOrCloseGate(GameServer& server, std::istream& words) {
  std::string state;
  words >> state;
  // Anything else, a missing word too, is refused before the gate is touched.
  if (state != "open" && state != "closed") {
    throw std::runtime_error("vortex wants open or closed");
  }
  server.Remembered<VortexGate>().isOpen = state == "open";
  auto& fights = server.Remembered<practice::Fights>();
  // Only a fight that is still awaited is called off; closing the gate doesn't end one that has
  // begun.
  if (state == "closed" && fights.IsAwaited(PARTY_COMBAT)) {
    fights.Terminate(MATHCMAKING_CANCEL);
  }
}
const practice::PlayerOrder GATE("vortex",
                                 "open|closed: nobody enters it, and who waits for mages is sent home",
                                 OpenOrCloseGate);

}  // namespace
