/*
 * Answers commands about a clan's people and places: lists members and applicants, lets applicants
 * in or turns them away, hands over the lead and sells places. Apart from the member list, each
 * command goes through ClanOfHead and leaves the clan alone when that gives null. The shared state
 * is the clan's two lists of ids: Accept moves an id from asking to members, and AppointHead puts
 * the new head at the front of members. The treasury order asks for a clan but not for its head.
 */
#include <algorithm>
#include <cmath>

#include "practice/clans/Clan.h"
#include "practice/competition/Ratings.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/ReadText.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClans.pb.h"

using namespace protocol::clans;
using practice::Clan;
using practice::GameServer;
using protocol::UserInfo;

namespace {

constexpr size_t PAGE = 20;
/// As the parameter "clan_create_conditions" says.
constexpr uint32_t LEVEL_OF_HEADS = 5;

/// The player's own, if he is its head.
Clan* ClanOfHead(GameServer& server) {
  Clan* clan = practice::OwnClan(server);
  return clan && clan->Head() == server.Player() ? clan : nullptr;
}

void TellMembers(GameServer& server, const ProtoGetMembersListCmd& request, ProtoGetMembersListAns& answer) {
  if (!practice::IsClan(server, request.clan_id())) {
    return;
  }
  const Clan* own = practice::OwnClan(server);
  // The player's own clan is read from its kept list, which Accept and AppointHead change; other
  // clans come from MakeClan.
  for (const uint64_t id : own && own->Id() == request.clan_id()
                               ? own->members
                               : practice::MakeClan(server, request.clan_id()).members) {
    auto& member = *answer.add_members();
    *member.mutable_i_user_info() = practice::Person(server, id);
    // Kinds of rating count from 1, so the last one equals the size of the list.
    for (int kind = 1; kind <= member.i_user_info().common_ratings_size(); ++kind) {
      member.add_i_today_rating(static_cast<uint64_t>(
          practice::RatingPoints(server, member.i_user_info(), kind, protocol::rating::TODAY)));
      member.add_i_yesterday_rating(static_cast<uint64_t>(
          practice::RatingPoints(server, member.i_user_info(), kind, protocol::rating::YESTERDAY)));
    }
  }
}

void AppointHead(GameServer& server, const ProtoAppointHeadCmd& request, ProtoAppointHeadAns& answer) {
  Clan* clan = ClanOfHead(server);
  // Without a clan the iterator is an empty one that must not be compared; for that reason the
  // test of clan comes first below.
  const auto member =
      clan ? std::ranges::find(clan->members, request.user_id()) : decltype(clan->members)::iterator();
  if (!clan || member == clan->members.end() ||
      practice::Person(server, request.user_id()).level() < LEVEL_OF_HEADS) {
    answer.set_error_code(ProtoAppointHeadAns::CONDITION_ISNOT_SATISFIED);
    return;
  }
  // A swap keeps everybody: with A, B, C and C appointed, the order becomes C, B, A. Head() below
  // then gives the new one.
  std::iter_swap(clan->members.begin(), member);
  ProtoClanLeaderChangedEvt news;
  news.set_clan_id(clan->Id());
  *news.mutable_new_leader() = practice::Person(server, clan->Head());
  server.PushBehind(protocol::consts::CLANS, CLAN_LEADER_CHANGED, news);
}

// Who would like to join

void TellAsking(GameServer& server, const ProtoGetJoinRequestListCmd& request,
                ProtoGetJoinRequestListAns& answer) {
  const Clan* clan = ClanOfHead(server);
  if (!clan) {
    return;
  }
  std::vector<protocol::rating::UserInRating> users;
  for (const uint64_t id : clan->asking) {
    auto& user = users.emplace_back();
    *user.mutable_user_info() = practice::Person(server, id);
    user.set_rating_value(
        practice::RatingPoints(server, user.user_info(), request.rating_type(), request.rating_period()));
  }
  // Highest rating first, and the lower id first among equals. The cast comes before the minus,
  // since an unsigned value would wrap around.
  const auto key = [](const protocol::rating::UserInRating& user) {
    return std::pair(-static_cast<int64_t>(user.rating_value()), user.user_info().user_id());
  };
  std::ranges::sort(users, {}, key);
  // The last user of the previous page is the mark, and the next page begins behind it even if he
  // has withdrawn since. After rating 50 with id 7 comes 50 with id 9, then 30.
  const std::pair last(-int64_t{request.last_rating_value()}, request.last_rating_user_id());
  auto next = std::ranges::upper_bound(users, last, {}, key);
  for (; next != users.end() && answer.users_size() < static_cast<int>(PAGE); ++next) {
    *answer.add_users() = *next;
  }
}

void Accept(GameServer& server, const ProtoApproveJoinRequestCmd& request,
            ProtoApproveJoinRequestAns& answer) {
  Clan* clan = ClanOfHead(server);
  // The order matters: the request is erased only if there is room, so that a full clan keeps it.
  // Erasing nothing means that he isn't asking any more.
  if (!clan || clan->members.size() >= clan->places || !std::erase(clan->asking, request.user_id())) {
    answer.set_error_code(ProtoApproveJoinRequestAns::USER_ALREADY_CANCEL_REQUEST);
    return;
  }
  clan->members.push_back(request.user_id());
  clan->CountMembers();
}

void Refuse(GameServer& server, const ProtoRefuseJoinRequestsCmd& request,
            ProtoRefuseJoinRequestsCmd& answer) {
  if (Clan* clan = ClanOfHead(server)) {
    for (const uint64_t id : request.user_ids()) {
      std::erase(clan->asking, id);
    }
  }
  // The request goes back as the answer, also when nothing was erased.
  answer = request;
}

void AddPlace(GameServer& server, protocol::ProtoDefaultAns& answer) {
  Clan* clan = ClanOfHead(server);
  if (!clan) {
    answer.set_error_code(-1);
    return;
  }
  // The exponent is the number of places above the initial ones: the first extra place costs the
  // plain price, and with a multiplier of 2 the third costs four times as much. Only money_game
  // grows.
  const double more = clan->places - NumberParameter(server, "initial_place_count");
  protocol::ResourceSet price = practice::AmountsParameter(server, "place_price");
  price.set_money_game(price.money_game() *
                       std::pow(NumberParameter(server, "place_price_multiplier"), more));
  answer.set_error_code(Pay(clan->treasury, price));
  if (answer.error_code() == 0) {
    ++clan->places;
  }
}

void OpenOrClose(GameServer& server, const ProtoSetClanStateFlagsCmd& request, protocol::ProtoEmptyAns&) {
  if (Clan* clan = ClanOfHead(server)) {
    constexpr uint32_t OPEN = protocol::consts::ACCEPTS_JOIN_REQUESTS;
    // Takes over the one flag and keeps the rest: if OPEN were 1, stored 6 and requested 9 would
    // give 7.
    clan->info.set_flags((clan->info.flags() & ~OPEN) | (request.flags() & OPEN));
  }
}

const practice::PlayerScript MEMBERS([](GameServer& server) {
  using protocol::consts::CLANS;
  server.On(CLANS, GET_MEMBERS_LIST, TellMembers);
  server.On(CLANS, APPOINT_HEAD, AppointHead);
  server.On(CLANS, GET_JOIN_REQUEST_LIST, TellAsking);
  server.On(CLANS, APPROVE_JOIN_REQUEST, Accept);
  server.On(CLANS, REFUSE_JOIN_REQUESTS, Refuse);
  server.On(CLANS, BUY_ADD_PLACE, AddPlace);
  server.On(CLANS, SET_CLAN_STATE_FLAGS, OpenOrClose);
});

const practice::PlayerOrder TREASURY("treasury",
                                     "FIELDS: sets the amounts of the clan's treasury that are named",
                                     [](GameServer& server, std::istream& words) {
                                       Clan* clan = practice::OwnClan(server);
                                       if (!clan) {
                                         throw std::runtime_error("There is no clan that has a treasury");
                                       }
                                       // Reading starts from the present amounts, so that those
                                       // which the words don't name stay as they are.
                                       protocol::ResourceSet amounts = clan->treasury.Amounts();
                                       practice::ReadText(std::string(std::istreambuf_iterator(words), {}),
                                                          "treasury", amounts);
                                       clan->treasury.Set(practice::AsNews(amounts));
                                     });

}  // namespace
