// Medals, and the collections whose ranks bring them.

#include <algorithm>

#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/items/Medals.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModCollections.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::collections;
using practice::GameServer;
using practice::Hero;
using practice::Medals;
using protocol::dic::MedalDic;
using protocol::services::ProtoBuyMedalAns;

namespace {

// Sent where the answer has no reason of its own: a medal that is unknown, already held or without
// a price, or a collection that can't rise.
constexpr int REFUSED = -1;

/// The ranks of somebody's collections.
struct Collections {
  // Whoever is past the beginning starts with rank 1 of collection 1; a newcomer has no ranks at
  // all.
  explicit Collections(GameServer& server) {
    if (!server.Remembered<Hero>().IsNewcomer()) {
      ranks[1] = 1;
    }
  }
  std::map<uint32_t, uint32_t> ranks;
};
const practice::PlayerKept<Collections> KEPT("collections",
                                             [](practice::Fields& fields, Collections& collections) {
                                               fields("ranks", collections.ranks);
                                             });

}  // namespace

namespace practice {

// A player's ranks are a copy of his `Collections`. Anybody else's follow from his level, which
// has to reach (collection + 3) * rank. At level 9, collection 1 stands at rank 2, since 4 * 2 = 8
// while rank 3 wants 12, and collection 2 at rank 1, since 5 is enough while rank 2 wants 10.
std::map<uint32_t, uint32_t> CollectionsOf(GameServer& server, uint64_t id) {
  if (Hero::IsPlayer(id)) {
    return server.Remembered<Collections>(id).ranks;
  }
  std::map<uint32_t, uint32_t> ranks;
  for (const auto& row : Content(server).Tables().collection_ranks()) {
    // Each takes its time, and each further one more.
    if (Person(server, id).level() >= (row.collection_id() + 3) * row.rank()) {
      // A later row overwrites an earlier one, so the rows of a collection have to come by rising
      // rank for the highest one reached to stay.
      ranks[row.collection_id()] = row.rank();
    }
  }
  return ranks;
}

std::vector<uint32_t> MedalsOfOther(GameServer& server, uint64_t id) {
  const auto person = Person(server, id);
  // Not const, since the lookup with [] below adds a 0 for collections in which he has no rank.
  auto collections = CollectionsOf(server, id);
  std::vector<uint32_t> medals = {10 + person.apr_id()};
  for (const MedalDic& row : Content(server).Tables().medals()) {
    // Only the medal of the present rank matches; those of lower ranks are not worn beside it.
    const bool isOfCollection =
        row.collection_id() && collections[row.collection_id()] == row.collection_rank();
    // Just the first restriction counts here, and its lower bound is held against the level.
    // `Medals::Earn` asks `Meets` about all of them instead.
    const bool isOfFights =
        row.restrictions_size() > 0 && person.level() >= row.restrictions(0).lower_bound();
    if (isOfCollection || isOfFights) {
      medals.push_back(row.medal_id());
    }
  }
  return medals;
}

}  // namespace practice

namespace {

// Checks run from the cheapest refusal to the payment, which comes last because it is the step
// that takes money. `Pay` gives 0 once the price is paid, and only then does the medal change
// hands.
void BuyMedal(GameServer& server, const protocol::services::ProtoBuyMedalCmd& request,
              ProtoBuyMedalAns& answer) {
  auto& medals = server.Remembered<Medals>();
  const auto* row = practice::FindRow<MedalDic>(server, request.medal_id());
  if (!row || medals.Has(row->medal_id()) || !row->has_price()) {
    answer.set_error_code(REFUSED);
  } else if (!medals.HasPrevious(row->medal_id())) {
    answer.set_error_code(ProtoBuyMedalAns::NO_PREVIOUS_MEDAL);
  } else {
    answer.set_error_code(Pay(server.Remembered<practice::Purse>(), row->price()));
  }
  if (answer.error_code() == 0) {
    // `GiveBought` and not `Give`, as the answer itself tells of the medal. It has to come before
    // `Left`, which looks the medal up and throws if it isn't there.
    medals.GiveBought(row->medal_id());
    answer.set_backtimer(static_cast<uint32_t>(medals.Left(row->medal_id())));
  }
}

void TellCollections(GameServer& server, const ProtoGetUserCollectionsCmd& request,
                     ProtoGetUserCollectionsAns& answer) {
  for (const auto& [collection, rank] : practice::CollectionsOf(server, request.user_id())) {
    auto& told = *answer.add_user_collections();
    told.set_collection_id(collection);
    told.set_rank(rank);
  }
}

/// Whether he has them all; if so, and if they are wanted, they are taken.
bool Materials(GameServer& server, const protocol::dic::RequirementDic& requirement, bool areTaken) {
  // Called twice by `Improve`: first to check, then to take. Taking in the first pass would cost
  // him the earlier materials when a later one turns out to be missing.
  auto& items = server.Remembered<practice::Items>();
  auto& medals = server.Remembered<Medals>();
  for (const auto& material : requirement.materials()) {
    const bool areMedals = material.reward_id() == protocol::consts::RESET_MEDALS_REWARD;
    // Medals are listed one by one, other things in pairs of kind and count. Params of 26, 2, 5, 3
    // want two of kind 26 and three of kind 5, while for medals they would be four medals.
    for (int i = 0; i < material.params_size(); i += areMedals ? 1 : 2) {
      const uint32_t id = material.params(i);
      if (areTaken) {
        areMedals ? medals.Take(id) : items.TakeKind(id, material.params(i + 1));
      } else if (areMedals ? !medals.Has(id) : items.Count(id) < material.params(i + 1)) {
        return false;
      }
    }
  }
  return true;
}

void Improve(GameServer& server, const ProtoImproveUserCollectionCmd& request,
             ProtoImproveUserCollectionAns& answer) {
  const uint32_t collection = request.collection_id();
  // A reference into the map, so that raising it below changes what is kept. A collection he has
  // not begun comes into being with 0, which makes rank 1 its next.
  uint32_t& rank = server.Remembered<Collections>().ranks[collection];
  const auto* next = practice::FindRow<protocol::dic::CollectionRanksDic>(server, collection, rank + 1);
  // Without a row for the next rank he is at the top. The null is passed on, so that both cases
  // end in the same refusal.
  const auto* requirement =
      next ? practice::FindRow<protocol::dic::RequirementDic>(server, next->requirement_id()) : nullptr;
  if (!requirement || !Materials(server, *requirement, false)) {
    answer.set_error_code(REFUSED);
    return;
  }
  Materials(server, *requirement, true);
  ++rank;
  // `rank` is the new one by now, so this finds the medals of the rank just reached. The answer
  // doesn't name them; `Give` tells of them by itself.
  for (const auto& medal : Content(server).Tables().medals()) {
    if (medal.collection_id() == collection && medal.collection_rank() == rank) {
      server.Remembered<Medals>().Give(medal.medal_id());
    }
  }
}

// The number is checked against the table first, because giving a medal reads its row for the
// duration.
const practice::PlayerOrder MEDAL("medal", "NUMBER: gives it, or takes it if the player has it",
                                  [](GameServer& server, std::istream& words) {
                                    auto& medals = server.Remembered<Medals>();
                                    uint32_t medal = 0;
                                    if (!(words >> medal) || !practice::FindRow<MedalDic>(server, medal)) {
                                      throw std::runtime_error("medal wants the number of one");
                                    }
                                    medals.Has(medal) ? medals.Take(medal) : medals.Give(medal);
                                  });

const practice::PlayerScript MEDALS([](GameServer& server) {
  using protocol::consts::COLLECTIONS;
  server.On(protocol::consts::SERVICE, protocol::services::BUY_MEDAL, BuyMedal);
  server.On(COLLECTIONS, GET_USER_COLLECTIONS, TellCollections);
  server.On(COLLECTIONS, IMPROVE_USER_COLLECTION, Improve);
});

}  // namespace
