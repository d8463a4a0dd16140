/*
 * Answers what the client asks about clans: which one the player has, what an isle looks like,
 * which clans take him in, and what he does as a candidate, founder, head or member. `Candidate`
 * is the state between the requests. `Ask` takes the price and starts a timer, whose end leads
 * through `Accept` to `Join`, unless `Withdraw` comes first and pays the price back. `Found` goes
 * to `Join` directly, and `LeaveClan` starts the rest that holds up the next request or founding.
 * The handlers check everything before they let anybody pay, and are tied to their commands at the
 * end.
 */
#include <algorithm>

#include "engine/text/CultureInfo.h"
#include "practice/clans/Clan.h"
#include "practice/competition/Ratings.h"
#include "practice/competition/Season.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModClans.pb.h"

using namespace protocol::clans;
using practice::Clan;
using practice::GameServer;
using practice::Hero;
using practice::Purse;
using protocol::ResourceSet;

namespace {

// For so long the player can still withdraw and get his price back.
constexpr std::chrono::seconds HEAD_THINKS(8);

/// What a player without a clan is waiting for.
struct Candidate {
  /// Whom he has asked; 0: nobody.
  uint64_t clan = 0;
  // What `Ask` took for the request. `Withdraw` gives back just this, whatever the price would be
  // by then.
  ResourceSet paid;
  // Runs while a request is open; at its end the clan takes him in.
  practice::Timer answer;
  /// Who has left a clan can't ask the next one at once.
  practice::Timer rest;
  // How many clans he has founded. It gives the next one the last digit of its id, see `Found`.
  uint32_t founded = 0;
};

/// The clan takes him in.
void Accept(GameServer& server) {
  // The request is cleared before anything else, so a second call, by the timer or by the order
  // below, finds nobody asked and does nothing. It also lapses if the player has a clan by now.
  const uint64_t id = std::exchange(server.Remembered<Candidate>().clan, 0);
  if (id && !practice::OwnClan(server)) {
    Clan clan = practice::MakeClan(server, id);
    // He goes to the end, since the first one is the head. `MakeClan` leaves at least two places
    // free, and `Join` counts the members again.
    clan.members.push_back(server.Player());
    practice::Join(server, std::move(clan));
  }
}

// A request outlives the end of a session: the timer is kept with it, and gets its action back
// here, since that can't be written down.
const practice::PlayerKept<Candidate> KEPT("candidate", [](practice::Fields& fields, Candidate& candidate) {
  fields("clan", candidate.clan)("paid", candidate.paid)("founded", candidate.founded);
  fields("answer", candidate.answer, [&server = fields.server] { Accept(server); });
  fields("rest", candidate.rest);
});

void BeginRest(GameServer& server) {
  const std::chrono::milliseconds time(
      static_cast<int64_t>(NumberParameter(server, "clan_request_cooldown")));
  // Nothing has to happen at its end: `Ask` and `Found` only look at what is left of it.
  server.Remembered<Candidate>().rest = server.After(time, [] {});
}

// Which clan

void TellOwnClan(GameServer& server, ProtoGetOwnClanInfoAns& answer) {
  // The same field names the player's clan or the one he has asked, and `i_is_request` tells them
  // apart. With a request to 1005 the answer is 1005 and true, with neither it is 0 and false.
  const Clan* clan = practice::OwnClan(server);
  const uint64_t asked = server.Remembered<Candidate>().clan;
  answer.set_i_clan_id(clan ? clan->Id() : asked);
  answer.set_i_is_request(!clan && asked);
  answer.set_i_flags(clan ? clan->info.flags() : 0);
}

void TellTreasury(GameServer& server, ProtoGetClanTreasuryAns& answer) {
  // Without a clan the answer stays empty, with no error.
  if (Clan* clan = practice::OwnClan(server)) {
    *answer.mutable_treasury() = clan->treasury.Amounts();
    *answer.mutable_credit_debt() = clan->debt;
  }
}

void TellShortClans(GameServer& server, const ProtoGetShortClansInfoCmd& request,
                    ProtoGetShortClansInfoAns& answer) {
  for (const uint64_t id : request.clan_ids()) {
    // Unknown ids are left out without an error, so the answer may be shorter than the request;
    // each record carries its own id.
    if (practice::IsClan(server, id)) {
      *answer.add_clans_info() = practice::ShortClan(server, id);
    }
  }
}

void TellIsle(GameServer& server, const protocol::clanIsle::ProtoGetIsleInfoCmd& request,
              protocol::clanIsle::ProtoGetIsleInfoAns& answer) {
  if (practice::IsClan(server, request.clan_id())) {
    *answer.mutable_clan_isle_info() = practice::ClanIsle(server, request.clan_id());
  } else {
    answer.set_error_code(protocol::clanIsle::ProtoGetIsleInfoAns::NO_SUCH_CLAN);
  }
}

// Finding one

bool TakesIn(const protocol::ClanInfo& clan, uint32_t cult) {
  // Cults 1 to 3 are one hand, the higher ones the other. A fractional clan of cult 2 takes in
  // somebody of cult 3 but not of cult 4; without the flag it takes only cult 2.
  const bool isOfHand = clan.flags() & protocol::consts::FRACTIONAL && (clan.cult_id() > 3) == (cult > 3);
  return clan.cult_id() == cult || isOfHand;
}

protocol::rating::ClanInRating Rated(GameServer& server, protocol::ClanInfo info, double points) {
  protocol::rating::ClanInRating clan;
  // The id has to be read before `info` is moved into the record further down.
  clan.set_ziggurat_level(
      practice::MakeClan(server, info.clan_id()).Level(protocol::consts::BUILDING_ZIGGURAT));
  clan.set_rating_value(points);
  *clan.mutable_clan_info() = std::move(info);
  return clan;
}

// Collects all clans that fit, sorts them and only then cuts out the page, because both the order
// and the position of the requested clan depend on the whole list.
void TellVacancies(GameServer& server, const ProtoGetClanVacanciesListCmd& request,
                   ProtoGetClanVacanciesListAns& answer) {
  const CultureInfo& culture = CultureInfo::Invariant();
  // Both sides are put in lower case, so any part of the title matches however it is typed. An
  // empty wish is found in every title and so filters nothing.
  const std::string wanted = culture.ToLower(request.title());
  std::vector<protocol::ClanInfo> clans;
  for (uint64_t id = practice::FIRST_CLAN; id <= practice::LAST_CLAN; ++id) {
    // Made by `TellClan`, so that the search goes by the title the player sees in his language.
    protocol::ClanInfo clan = practice::TellClan(server, id);
    if (clan.flags() & protocol::consts::ACCEPTS_JOIN_REQUESTS &&
        (!request.cult_id() || TakesIn(clan, request.cult_id())) &&
        culture.ToLower(clan.title()).find(wanted) != std::string::npos) {
      clans.push_back(std::move(clan));
    }
  }
  const auto points = [&](const protocol::ClanInfo& clan) {
    return practice::RatingPoints(server, clan, request.rating_type(), request.rating_period());
  };
  // Highest points first. Being stable, it leaves equals in the order of their ids, so that each
  // page is cut from the same order and no clan shows up twice or is missed.
  std::ranges::stable_sort(clans, std::greater(), points);

  const auto size = static_cast<size_t>(NumberParameter(server, "vacancy_list_page_size"));
  // Pages count from 0: with ten on a page, page 2 goes from 20 to 29. A page past the end stays
  // empty, as the loop doesn't begin.
  const size_t first = request.page_number() * size;
  // Hands over copies, since the search for the requested clan below still needs the list whole.
  for (size_t i = first; i < std::min(first + size, clans.size()); ++i) {
    *answer.add_clans_vacancies() = Rated(server, clans[i], points(clans[i]));
  }
  answer.set_page_number(request.page_number());
  // Told on whatever page is asked for. The position counts from 1 in the whole list, and is left
  // out if the filters have dropped the clan.
  if (const uint64_t asked = server.Remembered<Candidate>().clan; asked && request.request_clan_id()) {
    const auto place = std::ranges::find(clans, asked, &protocol::ClanInfo::clan_id);
    const protocol::ClanInfo clan = practice::TellClan(server, asked);
    *answer.mutable_requested_clan() = Rated(server, clan, points(clan));
    if (place != clans.end()) {
      answer.mutable_requested_clan()->set_position(static_cast<uint32_t>(place - clans.begin()) + 1);
    }
  }
}

void Ask(GameServer& server, const ProtoPutRequestForJoinCmd& request, ProtoPutRequestForJoinAns& answer) {
  auto& candidate = server.Remembered<Candidate>();
  // Goes out with every answer, also with a refusal, and the check below reads it from there.
  answer.set_request_cooldown(static_cast<uint32_t>(candidate.rest.Left()));
  // The first reason that applies is the one told. An open request has to be refused, because a
  // second one would overwrite `paid` and the first price would be lost.
  const auto refusal = [&] {
    if (practice::OwnClan(server)) {
      return ProtoPutRequestForJoinAns::ALREADY_HAVE_CLAN;
    }
    if (candidate.clan) {
      return ProtoPutRequestForJoinAns::ALREADY_HAVE_REQUEST;
    }
    if (answer.request_cooldown()) {
      return ProtoPutRequestForJoinAns::COOLDOWN_IS_ACTIVE;
    }
    return practice::IsClan(server, request.clan_id()) ? ProtoPutRequestForJoinAns::ALL_OK
                                                       : ProtoPutRequestForJoinAns::SET_IN_CLAN_CLOSED;
  };
  answer.set_error_code(refusal());
  if (answer.error_code()) {
    return;
  }
  const Clan clan = practice::MakeClan(server, request.clan_id());
  // A clan that exists but takes nobody gets the same answer as one that doesn't exist.
  if (!(clan.info.flags() & protocol::consts::ACCEPTS_JOIN_REQUESTS)) {
    answer.set_error_code(ProtoPutRequestForJoinAns::SET_IN_CLAN_CLOSED);
    return;
  }
  // Joining costs what the row for the ziggurat level of the asked clan says, not anything of the
  // player's.
  const ResourceSet price = practice::GetRow<protocol::dic::ZigguratLevelDic>(
                                server, clan.Level(protocol::consts::BUILDING_ZIGGURAT))
                                .clan_join_price();
  answer.set_error_code(Pay(server.Remembered<Purse>(), price));
  // The request is entered only once the price is paid, so a failed payment leaves the candidate
  // as he was.
  if (answer.error_code() == 0) {
    candidate.clan = clan.Id();
    candidate.paid = price;
    candidate.answer = server.After(HEAD_THINKS, [&server] { Accept(server); });
  }
}

void Withdraw(GameServer& server, protocol::ProtoDefaultAns&) {
  auto& candidate = server.Remembered<Candidate>();
  // Clearing the request in the same step as asking for it lets a second withdrawal pay nothing.
  // Without an open request it is answered as done.
  if (std::exchange(candidate.clan, 0)) {
    candidate.answer = {};
    PayOut(server.Remembered<Purse>(), candidate.paid);
  }
}

// Founding one, and leaving it

size_t LengthOf(std::string_view text) {
  // Counts characters of UTF-8 by leaving out the bytes that continue one, which begin with the
  // bits 10. "é" is c3 a9: c3 & c0 is c0 and counts, a9 & c0 is 80 and doesn't.
  return static_cast<size_t>(std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; }));
}

// Compares with the titles as the player reads them in his language, and minds upper and lower
// case. It may work out all 640 clans, so `RefusalOf` comes to it last.
bool IsTaken(GameServer& server, const std::string& title) {
  for (uint64_t id = practice::FIRST_CLAN; id <= practice::LAST_CLAN; ++id) {
    if (practice::TellClan(server, id).title() == title) {
      return true;
    }
  }
  return false;
}

/// What a clan can't say of itself. `title` is what it is called by now.
ProtoCreateClanAns::CreateClanErrors RefusalOf(GameServer& server, const ProtoCreateClanCmd& request,
                                               const std::string& title = {}) {
  // The client's pattern lets one letter pass, since the first one typed must match.
  if (LengthOf(request.name()) < 3 || LengthOf(request.name()) > 30) {
    return ProtoCreateClanAns::INVALID_NAME;
  }
  if (LengthOf(request.description()) > 500) {
    return ProtoCreateClanAns::INVALID_DESCRIPTION;
  }
  // A head who changes only the description sends the old name along. Without the first test it
  // could be found among the clans and refused as taken.
  return request.name() != title && IsTaken(server, request.name())
             ? ProtoCreateClanAns::SAME_NAME_ALREADY_EXISTS
             : ProtoCreateClanAns::ALL_OK;
}

/// Of the parameter `base`, and more for a clan of a whole hand.
ResourceSet PriceOf(GameServer& server, const char* base, bool isFraction) {
  // Only the two kinds of money are added up; whatever else the base price holds stays as it is.
  ResourceSet price = practice::AmountsParameter(server, base);
  if (isFraction) {
    const ResourceSet more = practice::AmountsParameter(server, "transform_to_fractional_price");
    price.set_money_game(price.money_game() + more.money_game());
    price.set_money_real(price.money_real() + more.money_real());
  }
  return price;
}

void Found(GameServer& server, const ProtoCreateClanCmd& request, ProtoCreateClanAns& answer) {
  auto& candidate = server.Remembered<Candidate>();
  answer.set_request_cooldown(static_cast<uint32_t>(candidate.rest.Left()));
  const auto refusal = [&] {
    if (candidate.clan) {
      return ProtoCreateClanAns::HAS_REQUEST_TO_ANOTHER_CLAN;
    }
    if (answer.request_cooldown()) {
      return ProtoCreateClanAns::COOLDOWN_IS_ACTIVE;
    }
    return RefusalOf(server, request);
  };
  // Who has a clan already gets the same error as one with an open request. That is asked first,
  // before the cooldown or the name is looked at.
  answer.set_error_code(practice::OwnClan(server) ? ProtoCreateClanAns::HAS_REQUEST_TO_ANOTHER_CLAN
                                                  : refusal());
  if (answer.error_code()) {
    return;
  }
  const bool isFraction = request.flags() & protocol::consts::FRACTIONAL;
  // Comes after all checks, so that a refused founding costs nothing.
  answer.set_error_code(Pay(server.Remembered<Purse>(), PriceOf(server, "create_price", isFraction)));
  if (answer.error_code()) {
    return;
  }
  const auto& hero = server.Remembered<Hero>().info;
  // Each user has ten ids of his own: user 12345 founding his third clan gets 500000 + 2345 * 10 +
  // 2 = 523452. The highest is 599999. After ten foundings the digits start again, and so do users
  // whose ids differ by a multiple of 10000.
  Clan clan = practice::MakeClan(
      server, practice::FIRST_FOUNDED + hero.user_id() % 10'000 * 10 + candidate.founded++ % 10);
  clan.info.set_title(request.name());
  clan.info.set_cult_id(hero.cult_id());
  // Of the flags in the request only `FRACTIONAL` is taken over; the clan accepts requests
  // whatever the client sent.
  clan.info.set_flags(protocol::consts::ACCEPTS_JOIN_REQUESTS |
                      (isFraction ? protocol::consts::FRACTIONAL : 0));
  clan.motto = request.description();
  // As the only member the founder is its head, so `Change` and `SendAway` are open to him.
  clan.members = {hero.user_id()};
  // The id is read here because the next line moves the clan away.
  answer.set_clan_id(clan.Id());
  practice::Join(server, std::move(clan));
}

void Change(GameServer& server, const ProtoChangeClanInfoCmd& request, ProtoChangeClanInfoAns& answer) {
  Clan* clan = practice::OwnClan(server);
  // Whoever doesn't lead a clan is told that the name is invalid.
  if (!clan || clan->Head() != server.Player()) {
    answer.set_error_code(ProtoChangeClanInfoAns::INVALID_NAME);
    return;
  }
  const auto& setting = request.clan_setting();
  // The client sends back the title that it was shown, so the comparisons need the translated one
  // and not the one in `info`.
  const std::string title = practice::TellClan(server, clan->Id()).title();
  answer.set_error_code(RefusalOf(server, setting, title));
  // What is a clan of a whole hand stays one.
  const bool isTurned = setting.flags() & ~clan->info.flags() & protocol::consts::FRACTIONAL;
  if (answer.error_code() == 0) {
    // The treasury of the clan pays, not the player's purse as in `Found`. The surcharge falls due
    // only when the clan turns fractional now.
    answer.set_error_code(Pay(clan->treasury, PriceOf(server, "clan_change_price", isTurned)));
  }
  if (answer.error_code() == 0) {
    // Stored only if it was really changed. Otherwise the translation would replace the original
    // title, and another language could no longer translate it.
    if (setting.name() != title) {
      clan->info.set_title(setting.name());
    }
    // Adds the flag but never takes it away; other flags of the request are passed over.
    clan->info.set_flags(clan->info.flags() | (isTurned ? protocol::consts::FRACTIONAL : 0));
    // Kept in its original wording when it came back unchanged, like the title.
    if (setting.description() != practice::Translated(server, clan->motto)) {
      clan->motto = setting.description();
    }
  }
}

void SendAway(GameServer& server, const ProtoKickMemberCmd& request, ProtoKickMemberAns& answer) {
  Clan* clan = practice::OwnClan(server);
  // The head can't send himself away, which would leave the player with a clan that doesn't list
  // him; for that there is `LeaveClan`.
  if (!clan || clan->Head() != server.Player() || request.user_id() == server.Player()) {
    answer.set_error_code(ProtoKickMemberAns::PERMISSION_DENIED);
  } else if (practice::IsDressed(server, request.user_id())) {
    answer.set_error_code(ProtoKickMemberAns::USER_DOLL_DRESSED);
  } else if (!std::erase(clan->members, request.user_id())) {
    answer.set_error_code(ProtoKickMemberAns::USER_NOT_FOUND);
  } else {
    // The list has just been changed, and the counts by rank in `info` don't follow by themselves.
    // `ClanIdOf` goes by the list and finds no clan for him from now on.
    clan->CountMembers();
    ProtoUserLeftClanEvt news;
    news.set_user_id(request.user_id());
    news.set_clan_id(clan->Id());
    news.set_kicker_id(server.Player());
    server.PushBehind(protocol::consts::CLANS, USER_LEFT_CLAN, news);
  }
}

void LeaveClan(GameServer& server, const ProtoLeaveClanCmd&, ProtoKickMemberAns& answer) {
  // Asked beforehand because `Leave` says nothing when there is no clan. Only this way out begins
  // the rest: after `Disband` or `EXPEL` he needn't wait on its account.
  if (practice::OwnClan(server)) {
    practice::Leave(server);
    BeginRest(server);
  } else {
    answer.set_error_code(ProtoKickMemberAns::USER_NOT_FOUND);
  }
}

void Disband(GameServer& server, ProtoUnregisterClanAns& answer) {
  const Clan* clan = practice::OwnClan(server);
  // Only the last member can disband a clan. Marks on its treasury, such as a debt that blocks it,
  // forbid it too. Without a clan `Leave` does nothing and the answer has no error.
  if (clan && clan->members.size() > 1) {
    answer.set_error_code(ProtoUnregisterClanAns::CLAN_IS_NOT_EMPTY);
  } else if (clan && clan->info.treasury_flags()) {
    answer.set_error_code(ProtoUnregisterClanAns::HAS_CREDIT_DEBT);
  } else {
    practice::Leave(server);
  }
}

// Inside, `CLANS` means the service and not this object. Handlers that need nothing from the
// request take only the answer.
const practice::PlayerScript CLANS([](GameServer& server) {
  using protocol::consts::CLANS;
  server.On(protocol::consts::CLAN_ISLAND, protocol::clanIsle::GET_CLAN_ISLE_INFO, TellIsle);
  server.On(CLANS, GET_OWN_CLAN_INFO, TellOwnClan);
  server.On(CLANS, GET_CLAN_TREASURY, TellTreasury);
  server.On(CLANS, GET_SHORT_CLANS_INFO, TellShortClans);
  server.On(CLANS, GET_CLAN_VACANCIES_LIST, TellVacancies);
  server.On(CLANS, PUT_REQUIEST_FOR_JOIN, Ask);
  server.On(CLANS, CANCEL_REQUEST_FOR_JOIN, Withdraw);
  server.On(CLANS, CREATE_CLAN, Found);
  server.On(CLANS, CHANGE_CLAN_INFO, Change);
  server.On(CLANS, KICK_MEMBER, SendAway);
  server.On(CLANS, LEAVE_CLAN, LeaveClan);
  server.On(CLANS, UNREGISTER_CLAN, Disband);
});

const practice::PlayerOrder ACCEPT("accept", ": the clan that the player has asked takes him in now",
                                   [](GameServer& server, std::istream&) {
                                     // The timer is dropped first, so that it can't end later on
                                     // and answer a request that the player makes after this one.
                                     server.Remembered<Candidate>().answer = {};
                                     Accept(server);
                                   });

// For trying out what happens when somebody else ends the membership. If the player leads a clan
// with others in it, its second member is named as the one who sent him away, otherwise `GOLEMS`.
void Expel(GameServer& server, std::istream&) {
  const Clan* clan = practice::OwnClan(server);
  if (!clan) {
    throw std::runtime_error("There is no clan to be sent away from");
  }
  // Whoever has become its head meanwhile.
  practice::Leave(server, clan->Head() == server.Player() && clan->members.size() > 1 ? clan->members[1]
                                                                                      : practice::GOLEMS);
}
const practice::PlayerOrder EXPEL("expel", ": the player is sent away from his clan", Expel);

}  // namespace
