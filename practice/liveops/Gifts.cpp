// Gifts to other players, who say thank you after a while.

#include <map>
#include <set>

#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModSocial.pb.h"

using namespace protocol::social;
using namespace std::chrono_literals;
using practice::GameServer;

namespace {

/// The letter's type.
constexpr uint32_t GIFT_CAME = 2;
constexpr auto UNPACKING = 1min;

struct Gifts {
  // Its size is also the number of gifts sent today, since each receiver can be in it just once.
  std::set<uint64_t> today;
  /// Who is going to write back.
  std::map<uint64_t, practice::Timer> thanks;
};

// The sender's number picks the present, so the same friend sends the same kind each time: 7 % 3
// is 1, which gives kind 51.
void Thank(GameServer& server, uint64_t from) {
  constexpr uint32_t KINDS[] = {5, 51, 31};
  const uint32_t kind = KINDS[from % std::size(KINDS)];
  // He has written now and no longer owes a letter. His number is used again below, which is why
  // it is passed by value and not as a reference into the map.
  server.Remembered<Gifts>().thanks.erase(from);
  Post(server, {.type = GIFT_CAME,
                .numbers = {double(kind)},
                .rewards = {practice::Reward(protocol::consts::ARTIFACTS_REWARD, {kind})},
                .from = from});
}

const practice::PlayerKept<Gifts> KEPT("gifts", [](practice::Fields& fields, Gifts& gifts) {
  fields("today", gifts.today);
  // Timers need their action again when they are read back, so this names the same one that Send
  // sets.
  fields("thanks", gifts.thanks, [&server = fields.server](uint64_t from) { Thank(server, from); });
});

// The checks run from the receiver to the day's limit, and the price is paid last, so a refused
// gift costs nothing. A gift number missing from the table gets the same code as a reached limit.
void Send(GameServer& server, const ProtoSendGiftCmd& request, protocol::ProtoDefaultAns& answer) {
  auto& gifts = server.Remembered<Gifts>();
  const uint64_t to = request.receiver_id();
  const auto* gift = practice::FindRow<protocol::dic::SocialGiftDic>(server, request.gift_id());
  if (practice::Hero::IsPlayer(to)) {
    answer.set_error_code(ProtoSendGiftCmd::SELF_GIFTING_NOT_ALLOWED);
  } else if (gifts.today.contains(to)) {
    answer.set_error_code(ProtoSendGiftCmd::GIFT_ALREADY_SENT_TO_USER);
  } else if (!gift || gifts.today.size() >= practice::NumberParameter(server, "max_gifts_send_per_day")) {
    answer.set_error_code(ProtoSendGiftCmd::SEND_LIMIT_REACHED);
  } else {
    // The purse's own code is passed on. Zero means paid; with any other the gift is neither noted
    // nor counted.
    answer.set_error_code(Pay(server.Remembered<practice::Purse>(), gift->price()));
  }
  if (answer.error_code() == 0) {
    gifts.today.insert(to);
    gifts.thanks[to] = server.After(UNPACKING, [&server, to] { Thank(server, to); });
    practice::Count(server, practice::Counters::GIFTS_SENT);
  }
}

const practice::PlayerScript GIFTS([](GameServer& server) {
  using protocol::consts::SOCIAL;
  server.On(SOCIAL, GET_GIFTS_STATUS, [](GameServer& server, ProtoGetGiftsStatusAns& answer) {
    const auto& today = server.Remembered<Gifts>().today;
    answer.mutable_users_gifted()->Assign(today.begin(), today.end());
  });
  server.On(SOCIAL, SEND_GIFT, Send);
});

// Thanks still on their way are left alone and arrive on the new day.
const practice::PlayerDay NEW_DAY([](GameServer& server) { server.Remembered<Gifts>().today.clear(); });

}  // namespace
