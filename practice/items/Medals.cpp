/*
 * Keeps a player's medals as a map from medal to timer, where an empty timer means that the medal
 * stays for good. Giving and taking change that map first and then push what follows from it: the
 * medal's news, the new sum of skill bonuses and, if the look he wears goes with a medal, another
 * look. A timed medal ends through the same `Take` as one that is removed by hand. Looks are read
 * from the medals' rewards and matched to the hero's cult and gender.
 */
#include "practice/items/Medals.h"

#include <algorithm>

#include "practice/content/ContentServer.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModWorld.pb.h"
#include "protocol/SkillBonus.h"

namespace practice {

using protocol::consts::MAIN;
using protocol::dic::MedalDic;
namespace main = protocol::main;

Medals::Medals(GameServer& server) : _server(server), _owner(server.Player()) {
  if (!server.Remembered<Hero>().IsNewcomer()) {
    // The lookup alone adds medal 1 with an empty timer, so it never runs out by itself.
    _ends[1];
  }
}

// Rank 1 and below need nothing before them. For rank 3 he has to hold rank 2 of the same chain;
// rank 1 or 4 of it won't do.
bool Medals::HasPrevious(uint32_t medal) const {
  const auto& row = GetRow<MedalDic>(_server, medal);
  return row.rank_id() <= 1 || std::ranges::any_of(_ends, [&](const auto& held) {
           const auto& other = GetRow<MedalDic>(_server, held.first);
           return other.chain_id() == row.chain_id() && other.rank_id() + 1 == row.rank_id();
         });
}

uint32_t Medals::LookOf(uint32_t medal) const {
  const auto& hero = _server.Remembered<Hero>(_owner).info;
  for (const auto& reward : GetRow<MedalDic>(_server, medal).rewards()) {
    for (const uint32_t look : reward.params()) {
      const auto* row = reward.reward_id() == protocol::consts::VIEWS_REWARD
                            ? FindRow<protocol::dic::AprDic>(_server, look)
                            : nullptr;
      // A cult or gender of 0 in the row fits everybody.
      const bool suits = row && (!row->cult_id() || row->cult_id() == hero.cult_id()) &&
                         (!row->gender() || static_cast<uint32_t>(row->gender()) == hero.gender());
      // A reward with a single look gives it even if it doesn't suit him; only among several is
      // there a choice.
      if (row && (suits || reward.params_size() == 1)) {
        return look;
      }
    }
  }
  return 0;
}

void Medals::GiveBought(uint32_t medal) {
  const std::chrono::milliseconds duration(GetRow<MedalDic>(_server, medal).duration());
  // A duration of 0 makes an empty timer, for which `Left` is 0. Giving a medal again replaces its
  // timer, so its time starts anew.
  _ends[medal] = duration.count() ? _server.After(duration, [this, medal] { Take(medal); }) : Timer();
  TellNumbers();
}

void Medals::Give(uint32_t medal) {
  // First, since `Left` below needs the medal to be in the map.
  GiveBought(medal);
  main::ProtoNewMedalsEvt news;
  auto& told = *news.add_medals();
  told.set_medal_id(medal);
  told.set_backtimer(Left(medal));
  _server.Push(MAIN, main::NEW_MEDALS, news);
}

void Medals::Take(uint32_t medal) {
  // Nothing is told if he didn't have it. It leaves the map before the rest, so that `Numbers` no
  // longer counts it and `TakeOffLook` can't choose it again.
  if (_ends.erase(medal)) {
    main::ProtoTakeOffMedalsEvt news;
    news.add_medals()->set_medal_id(medal);
    _server.Push(MAIN, main::TAKE_OFF_MEDALS, news);
    TellNumbers();
    TakeOffLook(medal);
  }
}

void Medals::TakeOffLook(uint32_t medal) {
  auto& hero = _server.Remembered<Hero>(_owner).info;
  if (LookOf(medal) != hero.apr_id()) {
    return;
  }
  // Goes by rising medal number and takes the first that brings a look. If none does, he keeps the
  // one he wears.
  for (const auto& [other, end] : _ends) {
    if (const uint32_t look = LookOf(other)) {
      hero.set_apr_id(look);
      protocol::world::ProtoUserAprChangedEvt news;
      news.set_user_id(_owner);
      news.set_apr_id(look);
      _server.Push(protocol::consts::WORLD, protocol::world::USER_APR_CHANGED, news);
      return;
    }
  }
}

void Medals::Earn() {
  for (const MedalDic& row : Content(_server).Tables().medals()) {
    // Medals without restrictions are not earned here. `Has` keeps a medal from being given, and
    // its time from being renewed, at each call.
    if (row.restrictions_size() > 0 && !Has(row.medal_id()) && Meets(_server, row.restrictions())) {
      Give(row.medal_id());
    }
  }
}

void Medals::Keep(Fields& fields) {
  // Timers get the same ending here as in `GiveBought`: the medal is taken.
  fields("ends", _ends, [this](uint32_t medal) { Take(medal); }).Check<MedalDic>(_ends);
}
namespace {
const PlayerKept<Medals> KEPT("medals");
}  // namespace

void Medals::Tell(google::protobuf::RepeatedPtrField<main::MedalInfo>& medals) {
  // Whoever has a look has its medal, since he began with it or bought it.
  const uint32_t look = 10 + _server.Remembered<Hero>(_owner).info.apr_id();
  if (FindRow<MedalDic>(_server, look)) {
    // Adds the medal without an end if it is missing, and leaves a running timer alone. Look 7
    // belongs to medal 17. This is why telling changes the map.
    _ends[look];
  }
  for (const auto& [medal, end] : _ends) {
    auto& told = *medals.Add();
    told.set_medal_id(medal);
    told.set_backtimer(end.Left());
  }
}

// Each param of a skill reward belongs to the number at its own position, and its unpacked amount
// is added there. `count` stops at the shorter of the two lists, so that extra params can't write
// past the sums.
main::UserSkillsModifier Medals::Numbers() const {
  std::vector<int32_t> sums(OwnNumbers(1).size());
  for (const auto& [medal, end] : _ends) {
    for (const auto& reward : GetRow<MedalDic>(_server, medal).rewards()) {
      const int count = std::min(reward.params_size(), static_cast<int>(sums.size()));
      for (int i = 0; reward.reward_id() == protocol::consts::USER_SKILLS_REWARD && i < count; ++i) {
        sums[i] += protocol::UnpackSkillBonus(reward.params(i)).amount;
      }
    }
  }
  main::UserSkillsModifier modifier;
  modifier.mutable_absolute()->Add(sums.begin(), sums.end());
  return modifier;
}

// Sends the whole sum of the medals he has now, not the difference, so it has to follow the change
// to `_ends`.
void Medals::TellNumbers() {
  main::ProtoSkillsChangedEvt news;
  *news.mutable_medals() = Numbers();
  _server.Push(MAIN, main::SKILLS_CHANGED, news);
}

}  // namespace practice
