/*
 * Keeps for each player the ids of the announcements that he hasn't read, and tells his client of
 * them. TellNews adds an id to the unread set and pushes it at once, while GET_LIST answers with
 * the whole set. An id leaves the set when the client reports it as read or when ForgetNews
 * withdraws it.
 */
#include "practice/liveops/News.h"

#include <istream>
#include <set>
#include <stdexcept>

#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModAnnouncements.pb.h"

using namespace protocol::announcements;
using practice::GameServer;
using protocol::consts::ANNOUNCEMENTS;

namespace {

/// Nobody hears of anything until it is ordered.
struct News {
  std::set<uint64_t> unread;
};
const practice::PlayerKept<News> KEPT("news", [](practice::Fields& fields, News& news) {
  fields("unread", news.unread).Check<protocol::dic::AnnouncementsDic>(news.unread);
});

void Tell(GameServer& server, ProtoGetListCmd_Ans& answer) {
  for (const uint64_t id : server.Remembered<News>().unread) {
    answer.add_announcements()->set_announcement_id(id);
  }
}

void Read(GameServer& server, const ProtoReadCmd& request, ProtoReadCmd_Ans& answer) {
  // Nothing is erased both for an id that he was never told and for one that he has read already,
  // so a second READ of the same id gets NOT_FOUND.
  if (!server.Remembered<News>().unread.erase(request.announcement_id())) {
    answer.set_error_code(ProtoReadCmd::NOT_FOUND);
  }
}

const practice::PlayerScript NEWS([](GameServer& server) {
  server.On(ANNOUNCEMENTS, GET_LIST, Tell);
  server.On(ANNOUNCEMENTS, READ, Read);
});

const practice::PlayerOrder ORDER("news", "ID: this one of the announcements is told now",
                                  [](GameServer& server, std::istream& words) {
                                    uint64_t id = 0;
                                    if (!(words >> id)) {
                                      throw std::runtime_error("news wants a number");
                                    }
                                    practice::TellNews(server, id);
                                  });

}  // namespace

namespace practice {

void TellNews(GameServer& server, uint64_t id) {
  // A row that the tables lack would be shown by nobody, and told again at each login.
  GetRow<protocol::dic::AnnouncementsDic>(server, id);
  // Being a set, it lists an id once even if it is told twice, though the push below goes out each
  // time.
  server.Remembered<News>().unread.insert(id);
  ProtoGetListCmd_Ans news;
  news.add_announcements()->set_announcement_id(id);
  // Who isn't there finds it in his list.
  server.PushBehind(ANNOUNCEMENTS, NEW_ANNOUNCEMENT, news);
}

// An id that isn't unread is no error here, unlike in Read.
void ForgetNews(GameServer& server, uint64_t id) { server.Remembered<News>().unread.erase(id); }

}  // namespace practice
