// The inbox: letters, and what lies in them.

#include "practice/liveops/Letters.h"

#include <istream>
#include <iterator>
#include <stdexcept>

#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol::events;
using practice::GameServer;
using practice::Items;
using practice::Letters;
using practice::Place;
using practice::WorldClock;
using protocol::consts::EVENTS;
using namespace std::chrono_literals;

namespace {

// The opened letter is kept along with the rest, because LayOut needs it to know where the things
// in the drop belong.
const practice::PlayerKept<Letters> KEPT("letters", [](practice::Fields& fields, Letters& letters) {
  fields("all", letters.all);
  fields("lastId", letters.lastId);
  fields("opened", letters.opened);
});

constexpr uint32_t WAND = 11;
// As milliseconds this is 2592000000, which is more than a signed 32-bit number holds.
constexpr auto KEPT_FOR = 24h * 30;
constexpr uint32_t BAG_WAS_FULL = 7;

constexpr Place DROP{Place::DROP, protocol::main::EVENT_DROP};

/// Money is his at once, things lie in the letter.
void Unpack(GameServer& server, const Letters::Info& letter) {
  auto& items = server.Remembered<Items>();
  // Things are filed under the letter's number, and by that number LayOut, Discard and
  // HoldsSomething find them again.
  const Place place{Place::LETTER, 0, letter.event_id()};
  for (const auto& reward : letter.rewards()) {
    const auto& params = reward.params();
    switch (reward.reward_id()) {
      case protocol::consts::ARTIFACTS_REWARD:
        // Each parameter is a kind of its own, one piece each: {5, 51} gives one of 5 and one of
        // 51.
        for (const uint32_t kind : params) {
          items.Give(kind, 1, place);
        }
        break;
      case protocol::consts::STACKABLE_ARTIFACT_REWARD:
        // Parameters come in pairs of kind and count: {11, 3} gives three of kind 11. A last
        // number without a partner is passed over.
        for (int i = 0; i + 1 < params.size(); i += 2) {
          items.Give(params[i], params[i + 1], place);
        }
        break;
      default:
        break;
    }
  }
  // MoneyOf picks out the money and skips the things, just as the loop above skips the money.
  const auto money = practice::MoneyOf({letter.rewards().begin(), letter.rewards().end()});
  const bool isPaid = letter.type_id() == practice::PURCHASE || letter.type_id() == practice::CUP_WON;
  (isPaid ? practice::PayOut : practice::Earn)(server.Remembered<practice::Purse>(), money);
}

/// All letters share one drop: only what is left of this one may lie there.
void LayOut(GameServer& server, uint64_t id) {
  auto& items = server.Remembered<Items>();
  auto& opened = server.Remembered<Letters>().opened;
  // Zero means that no letter is open. Otherwise what is left in the drop goes back to its letter
  // first, or it would be taken for part of the new one. Opening the same letter twice puts its
  // things back and lays them out again.
  if (opened != 0) {
    for (const auto* item : items.InDrop(DROP.slot)) {
      items.Move(item->info.art_id(), {Place::LETTER, 0, opened});
    }
  }
  opened = id;
  for (const auto* item : items.All(Place::LETTER, id)) {
    items.Move(item->info.art_id(), DROP);
  }
}

// Rewards are unpacked the first time only; after that the call just shows what still lies in the
// letter. The answer lists things and not money, which is in the purse by then.
void Take(GameServer& server, const ProtoGetEventRewardCmd& request, ProtoGetEventRewardAns& answer) {
  auto& letters = server.Remembered<Letters>().all;
  const auto found = letters.find(request.event_id());
  if (found == letters.end()) {
    answer.set_error_code(-1);
    return;
  }
  auto& letter = found->second;
  if (!(letter.flags() & REWARD_TAKEN)) {
    letter.set_flags(letter.flags() | REWARD_TAKEN);
    Unpack(server, letter);
  }
  LayOut(server, letter.event_id());
  for (const auto* item : server.Remembered<Items>().InDrop(DROP.slot)) {
    *answer.add_artifacts() = item->info;
  }
}

void Read(GameServer& server, const ProtoProcessEventCmd& request, ProtoProcessEventAns& answer) {
  auto& letters = server.Remembered<Letters>().all;
  const auto found = letters.find(request.event_id());
  // A letter that doesn't exist gets the same answer as one already read.
  if (found == letters.end() || (found->second.flags() & EVENT_VIEWED)) {
    answer.set_error_code(ProtoProcessEventAns::MESSAGE_ALREADY_READ);
    return;
  }
  found->second.set_flags(found->second.flags() | EVENT_VIEWED);
}

/// Nobody loses what he hasn't taken out yet.
template <class Ids>
void Discard(GameServer& server, const Ids& ids) {
  auto& letters = server.Remembered<Letters>();
  auto& items = server.Remembered<Items>();
  // Collected over all letters and packed once at the end, so what doesn't fit into the bag comes
  // back in one new letter instead of one for each.
  std::vector<const practice::Item*> left;
  for (const uint64_t id : ids) {
    // Whoever has lost the answer asks again.
    const auto letter = letters.all.extract(id);
    if (!letter) {
      continue;
    }
    // Rewards never taken are unpacked now: the money is booked, and the things land in the
    // letter's place, where they are collected below.
    if (!(letter.mapped().flags() & REWARD_TAKEN)) {
      Unpack(server, letter.mapped());
    }
    // The things of the open letter lie in the drop, where the search below wouldn't see them.
    // Laying out letter 0 sends them back.
    if (letters.opened == id) {
      LayOut(server, 0);
    }
    const auto inside = items.All(Place::LETTER, id);
    left.insert(left.end(), inside.begin(), inside.end());
  }
  Pack(server, left);
}

// Contents can be in three places: still rewards on paper, unpacked inside the letter, or laid out
// in the drop if this letter is the open one.
bool HoldsSomething(GameServer& server, const Letters::Info& letter) {
  auto& items = server.Remembered<Items>();
  return (!letter.rewards().empty() && !(letter.flags() & REWARD_TAKEN)) ||
         !items.All(Place::LETTER, letter.event_id()).empty() ||
         (server.Remembered<Letters>().opened == letter.event_id() && !items.InDrop(DROP.slot).empty());
}

// Asking for the list also tidies the inbox. A letter that holds something gets its full thirty
// days anew at each listing, so it can't expire here until it is empty. A letter that was read
// goes at the next listing even if it is full, and its contents move to the bag.
void TellLetters(GameServer& server, ProtoGetEventsListAns& answer) {
  const auto now = static_cast<uint64_t>(WorldClock::UtcMillis());
  auto& letters = server.Remembered<Letters>().all;
  // The numbers are gathered first, because Discard takes letters out of the very map that this
  // loop walks through.
  std::vector<uint64_t> over;
  for (auto& [id, letter] : letters) {
    if (HoldsSomething(server, letter)) {
      letter.set_event_expiration_ts(now + KEPT_FOR / 1ms);
    }
    if ((letter.flags() & EVENT_VIEWED) || letter.event_expiration_ts() < now) {
      over.push_back(id);
    }
  }
  // Must come before the answer is filled: it may post a new letter with what didn't fit, and that
  // one belongs in the list too.
  Discard(server, over);
  for (const auto& [id, letter] : letters) {
    *answer.add_events() = letter;
  }
}

/// What a letter may be about: for each kind of tag some numbers that make sense.
std::vector<double> NumbersFor(uint32_t tag) {
  using protocol::dic::EventTagDic;
  // One tag may need several numbers, and they are put one after another: ARTIKUL followed by
  // SPELL gives 11, 1, 2.
  switch (tag) {
    case EventTagDic::ARTIKUL:
      return {WAND};
    case EventTagDic::BUILDING:
      return {41};
    case EventTagDic::VIEW:
      return {11};
    case EventTagDic::MEDAL:
      return {51};
    case EventTagDic::COLLECTION:
    case EventTagDic::SPELL:
      return {1, 2};
    case EventTagDic::CLAN_BUILDING:
      return {1, 1, 1};
    case EventTagDic::EVENT_MILESTONE:
      return {1, 1};
    case EventTagDic::OPTION:
      return {protocol::dic::OptionTypesDic::ARTIKUL, 161};
    default:
      return {1};
  }
}

/// What a letter of this type tells of. Kinds are those of the items in it.
void FillExample(const protocol::dic::EventTypeDic& type, std::vector<int64_t>& kinds,
                 practice::Letter& letter) {
  // The caller's list is changed here, so SendLetter then puts this thing into the letter as a
  // reward as well.
  if (kinds.empty() && type.event_category() == protocol::dic::EventCategoriesDic::BONUSES) {
    kinds = {WAND};
  }
  double text = 0;
  for (const uint32_t tag : type.tag_sequence()) {
    // Texts are numbered from 1 in the order of their tags: the first STRING gives 1, the second
    // 2. For ARTIKUL the first kind in the letter is named, if there is one, so that the words fit
    // the contents.
    const auto numbers = tag == protocol::dic::EventTagDic::STRING ? std::vector{++text}
                         : tag == protocol::dic::EventTagDic::ARTIKUL && !kinds.empty()
                             ? std::vector{static_cast<double>(kinds.front())}
                             : NumbersFor(tag);
    letter.numbers.insert(letter.numbers.end(), numbers.begin(), numbers.end());
  }
  if (text > 0) {
    letter.texts = {"The owls are on strike",
                    "Letters come by stork until Monday. Do not ask what else he carries."};
  }
  // Zero stands for no sender, and Post then leaves the sources empty.
  letter.from = type.source_type() == protocol::dic::EventTypeDic::USER   ? 11
                : type.source_type() == protocol::dic::EventTypeDic::CLAN ? 1001
                                                                          : 0;
}

void SendLetter(GameServer& server, std::istream& words) {
  practice::Letter letter;
  if (!(words >> letter.type)) {
    throw std::runtime_error("letter wants the number of its type");
  }
  // Reads up to the end or the first word that isn't a number.
  std::vector<int64_t> kinds{std::istream_iterator<int64_t>(words), {}};
  // A type missing from the table is sent all the same, without numbers, texts or a sender.
  if (const auto* type = practice::FindRow<protocol::dic::EventTypeDic>(server, letter.type)) {
    FillExample(*type, kinds, letter);
  }
  if (!kinds.empty()) {
    // Fifty crystals come along with the things. The kinds are known only at run time, so the
    // second reward starts empty and is filled on the next line.
    letter.rewards = {practice::Reward(protocol::consts::CRYSTALS_REWARD, {5000}),
                      practice::Reward(protocol::consts::ARTIFACTS_REWARD, {})};
    letter.rewards[1].mutable_params()->Assign(kinds.begin(), kinds.end());
  }
  practice::Post(server, letter);
}
const practice::PlayerOrder LETTER("letter", "TYPE KIND...: a letter comes, with items of these kinds in it",
                                   SendLetter);

const practice::PlayerScript LETTERS([](GameServer& server) {
  server.On(EVENTS, GET_EVENT_LIST, TellLetters);
  server.On(EVENTS, GET_EVENT_REWARD, Take);
  server.On(EVENTS, PROCESS_EVENT, Read);
  server.On(EVENTS, DELETE_EVENTS,
            [](GameServer& game, const ProtoDeleteEventsCmd& request, protocol::ProtoEmptyAns&) {
              Discard(game, request.events());
            });
});

}  // namespace

// Adds up rewards of the same sort and reads just the first parameter of each, with 0 if there is
// none. Crystals and diamonds come in hundredths, energy and the new resource in whole units:
// crystals of 5000 and 10000 make 150. Rewards that are things add nothing.
protocol::ResourceSet practice::MoneyOf(const std::vector<protocol::RewardInfo>& rewards) {
  protocol::ResourceSet money;
  for (const auto& reward : rewards) {
    const double amount = reward.params().empty() ? 0 : reward.params(0);
    switch (reward.reward_id()) {
      case protocol::consts::CRYSTALS_REWARD:
        money.set_money_game(money.money_game() + amount / 100);
        break;
      case protocol::consts::DIAMONDS_REWARD:
        money.set_money_real(money.money_real() + amount / 100);
        break;
      case protocol::consts::ENERGY_REWARD:
        money.set_energy(money.energy() + amount);
        break;
      case protocol::consts::NEW_RESOURCE_REWARD:
        money.set_new_resource(money.new_resource() + amount);
        break;
      default:
        break;
    }
  }
  return money;
}

protocol::RewardInfo practice::Reward(uint32_t type, std::initializer_list<int64_t> params) {
  protocol::RewardInfo reward;
  reward.set_reward_id(type);
  for (const int64_t param : params) {
    // Parameters are stored in 32 bits, so a larger number would lose its upper part.
    reward.add_params(static_cast<uint32_t>(param));
  }
  return reward;
}

void practice::Post(GameServer& server, const Letter& letter) {
  auto& letters = server.Remembered<Letters>();
  // The number goes up before it is used and is never given out again, even after letters are
  // thrown away. Things are filed under it, and a reused one would mix up two letters.
  auto& info = letters.all[++letters.lastId];
  info.set_event_id(letters.lastId);
  info.set_event_ts(static_cast<uint64_t>(WorldClock::UtcMillis()));
  info.set_event_expiration_ts(info.event_ts() + KEPT_FOR / 1ms);
  info.set_type_id(letter.type);
  info.mutable_int_params()->Assign(letter.numbers.begin(), letter.numbers.end());
  info.mutable_rewards()->Assign(letter.rewards.begin(), letter.rewards.end());
  for (const auto& text : letter.texts) {
    info.add_str_params(Translated(server, text));
  }
  if (letter.from != 0) {
    info.add_sources(letter.from);
  }
  ProtoGetEventsListAns news;
  *news.add_events() = info;
  // The news has the form of a full list but holds just this letter.
  Announce(server, EVENTS, THERE_IS_NEW_EVENT, news);
}

void practice::GiveItems(GameServer& server, const std::vector<std::pair<uint32_t, uint32_t>>& kinds) {
  Letter letter{.type = BAG_WAS_FULL};
  auto& items = server.Remembered<Items>();
  for (const auto& [kind, count] : kinds) {
    // Some of them may still fit, onto a pile for instance.
    const uint32_t wanted = items.Count(kind) + count;
    // What arrived is found by counting before and after. If he has 3 and should get 5, 8 are
    // wanted; if he then has 6, the missing 2 go into the letter.
    items.Give(kind, count);
    if (const uint32_t left = wanted - items.Count(kind)) {
      letter.rewards.push_back(Reward(protocol::consts::STACKABLE_ARTIFACT_REWARD, {kind, left}));
    }
  }
  // All that didn't fit shares one letter, and when everything fitted none is sent. Its rewards
  // wait there as kind and count until Unpack makes things of them.
  if (!letter.rewards.empty()) {
    Post(server, letter);
  }
}

// Moves things into the bag. What finds no slot is taken away and given anew by kind and count,
// since GiveItems may still fit part of it onto a pile and posts the rest.
void practice::Pack(GameServer& server, const std::vector<const Item*>& items) {
  auto& all = server.Remembered<Items>();
  std::vector<std::pair<uint32_t, uint32_t>> left;
  for (const Item* item : items) {
    if (!all.Move(item->info.art_id(), {Place::SLOT})) {
      // Kind and count must be noted before the next line removes the thing they are read from.
      left.emplace_back(item->info.artikul_id(), item->IsPile() ? item->Durability() : 1);
      all.Take(item->info.art_id());
    }
  }
  GiveItems(server, left);
}
