// Rooms with somebody in them, who talk also while nobody listens.

#include <algorithm>
#include <array>
#include <stdexcept>

#include "practice/clans/Clan.h"
#include "practice/clans/Talk.h"
#include "practice/competition/Ratings.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol::chat;
using practice::GameServer;
using practice::Room;
using practice::WorldClock;
using protocol::consts::CHAT;

namespace {

constexpr uint64_t FENJA = 28;
constexpr uint64_t BRAM = 26;
constexpr uint64_t ZENO = 25;
constexpr uint64_t OPAL = 16;
constexpr uint64_t MODERATOR = OPAL;
/// Who sits in the town square, most of them silently.
constexpr std::array<uint64_t, 9> VISITORS{FENJA, BRAM, ZENO, OPAL, 11, 19, 31, 36, 40};
/// Comes and goes.
constexpr uint64_t RESTLESS = 40;
/// Has come to see the player's isle.
constexpr uint64_t GUEST = 11;

constexpr std::chrono::seconds BETWEEN_LINES(30);
constexpr std::chrono::seconds BEFORE_AN_ANSWER(3);
constexpr std::chrono::minutes GUEST_STAYS_AWAY(10);
// For each room; Write drops the oldest line to make space for a new one.
constexpr size_t LINES = 30;
/// How early a silenced client may ask whether it is over: its clock isn't ours.
constexpr uint64_t EARLY_MILLIS = 2000;

// A sender, an addressee (0 speaks to everybody) and the untranslated text, which is translated
// only when it is told to the client.
struct Remark {
  uint64_t from;
  uint64_t to;
  const char* text;
};
/// They begin anew after the last one.
constexpr Remark SMALL_TALK[] = {
    {FENJA, 0, "Whose dragon is asleep in my apple tree?"},
    {BRAM, FENJA, "Mine. He says that it's his tree now."},
    {FENJA, 0, "He snores. In two voices. :dragon:"},
    {ZENO, 0, "You all duel like wet socks. My hat could beat you."},
    {BRAM, 0, "I picked a pear this morning, and it bit me back."},
    {FENJA, BRAM, "That was no pear. How is your thumb?"},
    {ZENO, 0, "My hat has won against a monster. It fainted. The monster, I mean."},
    {BRAM, 0, "Does anybody else's isle drift to the left?"},
    {FENJA, BRAM, "Yours does. You keep all your treasure on one side. ;)"},
    {BRAM, 0, "Fresh cherries for everybody! The birds have left us three. :cherry:"},
    {ZENO, 0, "I counted the clouds today. One is missing."},
    {FENJA, ZENO, "The dragon had breakfast."},
    {ZENO, 0, "Has anybody seen a hat? It comes when you whistle."},
    {FENJA, ZENO, "It's on your head."},
    {ZENO, 0, "That's the other one."},
    {BRAM, 0, "My golem has learned to knit. We all get scarves. Long ones."},
    {FENJA, BRAM, "Mine covers two isles already."},
    {BRAM, 0, "I threw a coin off the edge this morning. Still waiting for the splash."},
    {FENJA, 0, "New in my garden: a tree that grows spoons. Soup next year, I hope."},
    {ZENO, 0, "I never lose. I only let others win very slowly."},
    {BRAM, ZENO, "Then yesterday you were generous in four turns."},
    {FENJA, 0, "The dragon has a cold. Stand to the left of him. :dragon:"},
    {BRAM, 0, "Who has painted a face on the moon? I like it."},
    {ZENO, 0, "I did. It's mine."},
    {FENJA, ZENO, "That explains the frown."},
    {BRAM, 0, "Lost: one cloud, white, fluffy. Found: rain in my kitchen."},
};
// Picked by its index, so a remark put in before it must move the number too. Complain compares
// stored text with it, which works in every language because the lines are stored untranslated.
constexpr const char* RUDE = SMALL_TALK[3].text;
// Answer picks one by the message's id, modulo the number of answers: id 9 of 8 answers gives the
// second one.
constexpr const char* ANSWERS[] = {
    "Well said! I had to read it twice, though. :D", "The dragon nods. He never nods.",
    "That's what my grandmother says, only louder.", "I'll tell it to the apples. They like news. :)",
    "Could you say that again? A goose flew past.",  "My cat agrees, and he agrees with nobody.",
    "Ha! I'm writing that on my gate. ;)",           "I'd answer that, but my mouth is full of plums.",
};
constexpr const char* WHISPERS[] = {
    "Psst! I won't tell a soul. Only the dragon.",
    "Between you and me: the best plums grow at the back of the tree.",
};
constexpr const char* REGRET = "I'm back. My hat has apologised to everybody.";

// What the chat remembers for one player: the lines said, who is silenced, complaints and the
// running timers. Its constructor starts the small talk, which from then on keeps itself going
// through TalkOn.
struct Talk {
  explicit Talk(GameServer& server);
  void Keep(practice::Fields& fields);

  /// Somebody may not write.
  struct Silence {
    // The row of ChatBanDic that the client is told; the time itself may differ from that row, as
    // with the order "banned".
    uint32_t ban = 0;
    uint64_t moderator = 0;
    // Its remaining time is what the client counts down, and its end calls EndSilence.
    practice::Timer end;
  };

  /// By the types of the rooms; private ones of the player, too.
  std::map<int32_t, std::vector<ChatMessage>> lines;
  // One counter for all the rooms, so an id names a single line anywhere. 0 means that nothing has
  // been said yet, which Begin relies on.
  uint32_t lastId = 0;
  /// The next one of the small talk.
  size_t next = 0;
  practice::Timer nextLine;
  std::set<uint64_t> favourites{BRAM};
  // A person is silenced as long as he has an entry here; nobody looks at the timer to decide it.
  std::map<uint64_t, Silence> silences;
  /// What the player has complained about.
  std::set<uint32_t> reported;
  /// For moderators, by their ids.
  std::map<uint32_t, ProtoNewComplaintEvt> complaints;
  bool isModerator = false;
  bool isRestlessHere = true;
  // While it runs, the guest is away; there is no other flag for it.
  practice::Timer guestReturns;
  // In milliseconds, as Now gives them. At 0 the first message doesn't have to wait.
  uint64_t lastSent = 0;
};
const practice::PlayerKept<Talk> KEPT("talk");

Talk& TalkOf(GameServer& server) { return server.Remembered<Talk>(); }
uint64_t Now() { return static_cast<uint64_t>(WorldClock::UtcMillis()); }

// ---- Who is where.

/// The sky's has the number of no player, else everybody in it could be sent off the isle.
RoomKey KeyOf(GameServer& server, Room::ChatRoomTypes type) {
  RoomKey key;
  key.set_type(type);
  // The isle goes by the player's id and the clan room by his clan's; the other rooms get 0.
  key.set_room_id(type == Room::ISLE_ROOM ? static_cast<int64_t>(server.Player())
                  : type == Room::CLAN_ROOM
                      ? static_cast<int64_t>(practice::ClanIdOf(server, server.Player()))
                      : 0);
  return key;
}

// The key must be the one that KeyOf would make, so a neighbour's isle is closed. A numbered room
// with the id 0 is refused although KeyOf may give the same: it means that there is no clan. The
// room of complaints opens for moderators only, and types not named here stay closed.
bool IsOpen(GameServer& server, const RoomKey& key) {
  const bool isNumbered = key.type() == Room::ISLE_ROOM || key.type() == Room::CLAN_ROOM;
  const bool isForHim = key.type() == Room::LOCATION_ROOM || isNumbered ||
                        (key.type() == Room::COMPLAINTS_AGGREGATOR && TalkOf(server).isModerator);
  return isForHim && (!isNumbered || key.room_id() != 0) &&
         key.room_id() == KeyOf(server, key.type()).room_id();
}

// Works out who is present from the state instead of keeping lists, so a change of isRestlessHere
// or guestReturns shows at the next call. The player comes first, except in the clan room.
std::vector<uint64_t> PeopleIn(GameServer& server, Room::ChatRoomTypes room) {
  const Talk& talk = TalkOf(server);
  std::vector<uint64_t> people{server.Player()};
  if (room == Room::LOCATION_ROOM) {
    people.insert(people.end(), VISITORS.begin(), VISITORS.end());
    // Erasing 0 removes nobody, since no visitor has that id; otherwise the restless one is taken
    // out.
    std::erase(people, talk.isRestlessHere ? 0 : RESTLESS);
  } else if (room == Room::ISLE_ROOM && !talk.guestReturns.IsOn()) {
    people.push_back(GUEST);
  } else if (const auto* clan = practice::OwnClan(server); clan && room == Room::CLAN_ROOM) {
    // Replaces the list instead of adding to it, or a player among the members would be there
    // twice.
    people = clan->members;
  }
  return people;
}

// Describes a person as he is now: his flags, and the ban with the time left at this moment.
// Whoever changes one of these has to send a new description, which is what TellSpeaker is for.
ChatUserInfo Speaker(GameServer& server, uint64_t person) {
  const Talk& talk = TalkOf(server);
  ChatUserInfo info;
  *info.mutable_user_info() = Person(server, person);
  if (person == MODERATOR || (person == server.Player() && talk.isModerator)) {
    info.set_flags(ChatUserInfo::IS_MODERATOR);
  }
  const auto silence = talk.silences.find(person);
  if (silence != talk.silences.end()) {
    // Added to the flags already set, so that a silenced moderator remains a moderator.
    info.set_flags(info.flags() | ChatUserInfo::IS_BANNED);
    auto& ban = *info.mutable_ban_info();
    ban.set_ban_id(silence->second.ban);
    ban.set_ban_backtimer(static_cast<int64_t>(silence->second.end.Left()));
    ban.set_moderator_user_id(silence->second.moderator);
    ban.set_moderator_nick(Person(server, silence->second.moderator).nick());
  }
  return info;
}

// ---- What is said.

ChatMessage& Write(GameServer& server, Room::ChatRoomTypes room, uint64_t from, const std::string& text,
                   uint64_t to, uint64_t time, ChatMessage::ChatMessageTypes type = ChatMessage::PUBLIC) {
  // Stores a line and tells nobody; Tell does that. The reference it returns points into the
  // room's vector, so it holds only until that room's lines change again.
  Talk& talk = TalkOf(server);
  auto& lines = talk.lines[room];
  // Makes space before adding: with 30 lines stored, the first goes and the new one becomes the
  // thirtieth.
  if (lines.size() >= LINES) {
    lines.erase(lines.begin());
  }
  ChatMessage& line = lines.emplace_back();
  // Counted up first, so the first line has the id 1 and 0 keeps its meaning of an untouched chat.
  line.set_message_id(++talk.lastId);
  line.set_type(type);
  line.set_text(text);
  line.set_user_id_addressed_from(from);
  line.set_user_id_addressed_to(to);
  line.set_timestamp(time);
  return line;
}

/// In the player's language, but for his own words.
ChatMessage InHisLanguage(GameServer& server, ChatMessage line) {
  if (line.user_id_addressed_from() != server.Player()) {
    // Changes the copy that was passed in; the stored line keeps its original text, which Complain
    // needs.
    line.set_text(Translated(server, line.text()));
  }
  return line;
}

// Only sends the event. The line must have been stored by Write, or it would be missing when the
// client asks for the room.
void Tell(GameServer& server, Room::ChatRoomTypes room, const ChatMessage& line) {
  ProtoChatMessageEvt news;
  *news.mutable_room_key() = KeyOf(server, room);
  *news.mutable_msg() = InHisLanguage(server, line);
  server.PushBehind(CHAT, NEW_MESSAGE, news);
}

// Changes nothing by itself: the caller has to update the state first, so that a client that asks
// for the room now gets the same people.
void TellMove(GameServer& server, Room::ChatRoomTypes room, uint64_t person, bool isThere) {
  if (isThere) {
    ProtoJoinRoomEvt news;
    *news.mutable_room_key() = KeyOf(server, room);
    *news.mutable_user_info() = Speaker(server, person);
    server.PushBehind(CHAT, ROOM_JOIN, news);
  } else {
    ProtoUnjoinRoomEvt news;
    *news.mutable_room_key() = KeyOf(server, room);
    news.set_user_id(person);
    server.PushBehind(CHAT, ROOM_UNJOIN, news);
  }
}

// One step of the small talk, which then sets the timer for the next. It goes on whether or not a
// client has opened the chat.
void TalkOn(GameServer& server) {
  Talk& talk = TalkOf(server);
  // The counter grows on and the modulo brings the remarks round: with 26 of them, 26 gives the
  // first again and 27 the second.
  const Remark& remark = SMALL_TALK[talk.next++ % std::size(SMALL_TALK)];
  // A silenced speaker's turn passes without a word, but the counter has moved, so the others
  // aren't held up.
  if (!talk.silences.contains(remark.from)) {
    Say(server, Room::LOCATION_ROOM, remark.from, remark.text, remark.to);
  }
  // The counter is already increased here, so the restless visitor comes or goes after every fifth
  // turn, which at 30 seconds each is two and a half minutes.
  if (talk.next % 5 == 0) {
    talk.isRestlessHere = !talk.isRestlessHere;
    TellMove(server, Room::LOCATION_ROOM, RESTLESS, talk.isRestlessHere);
  }
  // The timer fires once, so without this line the talk would end here.
  talk.nextLine = server.After(BETWEEN_LINES, [&server] { TalkOn(server); });
}

// The action looks up the Talk only when it runs, 30 seconds later, when this constructor is long
// done.
Talk::Talk(GameServer& server) : nextLine(server.After(BETWEEN_LINES, [&server] { TalkOn(server); })) {}

/// What was said before the player came.
void Begin(GameServer& server) {
  Talk& talk = TalkOf(server);
  // Fills the rooms once. If anything has been said already, by an earlier call or by TalkOn,
  // older lines would come in behind newer ones.
  if (talk.lastId != 0) {
    return;
  }
  constexpr size_t BEFORE = 7;
  constexpr uint64_t MINUTE = 60000;
  // Moves the counter of the small talk itself, so TalkOn goes on with the eighth remark instead
  // of repeating these.
  for (; talk.next < BEFORE; ++talk.next) {
    const Remark& remark = SMALL_TALK[talk.next];
    // The first remark is dated 7 minutes back and the seventh 1 minute. Write alone is enough:
    // the client gets them when it asks for the room.
    Write(server, Room::LOCATION_ROOM, remark.from, remark.text, remark.to,
          Now() - (BEFORE - talk.next) * MINUTE);
  }
  Write(server, Room::ISLE_ROOM, GUEST, "What a view! May I stay for a while?", 0, Now() - MINUTE);
}

// Runs some seconds after the player's message, so it looks at who is there and who is silenced
// now, not at the time of sending.
void Answer(GameServer& server, Room::ChatRoomTypes room, const ChatMessage& line) {
  const Talk& talk = TalkOf(server);
  const auto people = PeopleIn(server, room);
  uint64_t person = line.user_id_addressed_to();
  if (person == 0) {
    // A message to everybody is answered by the first in the room who may speak. In the town
    // square that is Fenja, and Bram while she is silenced.
    const auto other = std::ranges::find_if(
        people, [&](uint64_t each) { return each != server.Player() && !talk.silences.contains(each); });
    person = other == people.end() ? 0 : *other;
  }
  // Covers an empty room, a player who wrote to himself, and an addressee who has been silenced.
  if (person == 0 || person == server.Player() || talk.silences.contains(person)) {
    return;
  }
  if (line.type() == ChatMessage::PRIVATE) {
    const char* text = WHISPERS[line.message_id() % std::size(WHISPERS)];
    // Say writes public lines only, so a whisper has to be written and told here with its own
    // type.
    Tell(server, room, Write(server, room, person, text, server.Player(), Now(), ChatMessage::PRIVATE));
  } else {
    Say(server, room, person, ANSWERS[line.message_id() % std::size(ANSWERS)], server.Player());
  }
}

// Checks the request from the room down to the time, and the first failure decides the error code.
// A message that passes is stored, told back to the client as an event and answered a little
// later.
void Send(GameServer& server, const ProtoSendMessageCmd& request, ProtoSendMessageAns& answer) {
  Talk& talk = TalkOf(server);
  const auto room = request.room_key().type();
  const auto& wanted = request.message();
  const uint64_t to = wanted.user_id_addressed_to();
  const auto people = PeopleIn(server, room);
  // The row holds the shortest time between two messages in this type of room; a type without a
  // row counts as no room.
  const auto* row = practice::FindRow<protocol::dic::ChatRoomDic>(server, static_cast<uint64_t>(room));
  if (!row || !IsOpen(server, request.room_key())) {
    answer.set_error_code(ProtoSendMessageAns::RoomNotFound);
  } else if (talk.silences.contains(server.Player())) {
    answer.set_error_code(ProtoSendMessageAns::PermissionDenied);
  } else if (to != 0 && std::ranges::find(people, to) == people.end()) {
    answer.set_error_code(ProtoSendMessageAns::UserNotFound);
  } else if (wanted.type() != ChatMessage::PUBLIC && (wanted.type() != ChatMessage::PRIVATE || to == 0)) {
    answer.set_error_code(ProtoSendMessageAns::UnknownMessageType);
  } else if (wanted.text().empty() || wanted.text().find_first_of("<>") != std::string::npos) {
    answer.set_error_code(ProtoSendMessageAns::InvalidMessageText);
  } else if (Now() < talk.lastSent + row->min_message_interval()) {
    answer.set_error_code(ProtoSendMessageAns::MinMessageIntervalExceeded);
  } else {
    // Set only here, so refused messages don't make the player wait longer.
    talk.lastSent = Now();
    // A copy, because the answer comes seconds later, when the stored line may have moved or been
    // dropped.
    const ChatMessage line = Write(server, room, server.Player(), wanted.text(), to, Now(), wanted.type());
    Tell(server, room, line);
    server.Later(BEFORE_AN_ANSWER, [&server, room, line] { Answer(server, room, line); });
  }
}

// Gives the client all it needs to draw a room: the people with whether each may be attacked, the
// stored lines, and those who appear in the lines but aren't there.
void TellRoom(GameServer& server, const ProtoGetRoomInfoCmd& request, ProtoGetRoomInfoAns& answer) {
  const auto room = request.room_key().type();
  if (!IsOpen(server, request.room_key())) {
    answer.set_error_code(ProtoGetRoomInfoAns::RoomNotFound);
    return;
  }
  const auto people = PeopleIn(server, room);
  for (const uint64_t person : people) {
    *answer.add_users() = Speaker(server, person);
    auto& attackability = *answer.add_attackability();
    attackability.set_user_id(person);
    attackability.set_may_be_attacked(practice::MayBeAttacked(server, person));
  }
  // Authors and addressees of the lines. Those no longer present are described separately below,
  // and 0 is left out since it stands for everybody.
  std::set<uint64_t> others;
  // Private lines lie in the same list as the public ones, so they are sent along here too.
  for (const ChatMessage& line : TalkOf(server).lines[room]) {
    *answer.add_last_public_messages() = InHisLanguage(server, line);
    others.insert({line.user_id_addressed_from(), line.user_id_addressed_to()});
  }
  for (const uint64_t person : others) {
    if (person != 0 && std::ranges::find(people, person) == people.end()) {
      *answer.add_message_users() = Speaker(server, person);
    }
  }
}

// ---- Favourites.

void AddFavourite(GameServer& server, const ProtoAddToFavoritesCmd& request, ProtoAddToFavoritesAns& answer) {
  // The set refuses a person who is in it already, and that refusal is the error.
  if (!TalkOf(server).favourites.insert(request.target_id()).second) {
    answer.set_error_code(ProtoAddToFavoritesAns::ALREADY_IN_CONTACTS);
    return;
  }
  server.PushBehind(CHAT, NEW_CONTACT, Speaker(server, request.target_id()));
}

void RemoveFavourite(GameServer& server, const ProtoRemoveFromFavoritesCmd& request,
                     protocol::ProtoEmptyAns&) {
  // Erasing somebody who isn't in the set does nothing, and the event goes out all the same.
  TalkOf(server).favourites.erase(request.user_id());
  ProtoContactRemovedEvt news;
  news.set_user_id(request.user_id());
  server.PushBehind(CHAT, CONTACT_REMOVED, news);
}

// ---- Who may not write.

void EndSilence(GameServer& server, uint64_t person) {
  // Reached by the timer and by TakeOffBan; whoever comes second finds no entry and does nothing.
  // The entry must be gone before TellSpeaker, which would otherwise describe the person as still
  // banned.
  if (TalkOf(server).silences.erase(person) == 0) {
    return;
  }
  practice::TellSpeaker(server, person);
  if (person == ZENO) {
    // Zeno says so after each silence of his, whether the player or the other moderator had
    // imposed it.
    server.Later(BEFORE_AN_ANSWER, [&server] { Say(server, Room::LOCATION_ROOM, ZENO, REGRET); });
  }
}

// Silencing somebody again replaces his entry, so the new time counts from now and isn't added to
// the old one.
void Silence(GameServer& server, uint64_t moderator, uint64_t person, uint32_t ban,
             std::chrono::milliseconds time) {
  TalkOf(server).silences[person] = {ban, moderator,
                                     server.After(time, [&server, person] { EndSilence(server, person); })};
  // Only after the entry stands, since Speaker reads the ban from it.
  practice::TellSpeaker(server, person);
}
void Silence(GameServer& server, uint64_t moderator, uint64_t person, uint32_t ban) {
  const auto& row = practice::GetRow<protocol::dic::ChatBanDic>(server, ban);
  // The row's duration is in milliseconds.
  Silence(server, moderator, person, ban, std::chrono::milliseconds(row.duration()));
}

void Ban(GameServer& server, const ProtoBanUserCmd& request, protocol::ProtoDefaultAns& answer) {
  // The player must be a moderator and can't silence himself.
  if (!TalkOf(server).isModerator || request.user_id() == server.Player()) {
    answer.set_error_code(-1);
    return;
  }
  Silence(server, server.Player(), request.user_id(), request.ban_id());
}

void TakeOffBan(GameServer& server, protocol::ProtoDefaultAns&) {
  const auto& silences = TalkOf(server).silences;
  const auto silence = silences.find(server.Player());
  // Asking with 1500 milliseconds left ends the silence at once. With 5000 left nothing happens
  // and no error is given: the timer will end it.
  if (silence != silences.end() && silence->second.end.Left() < EARLY_MILLIS) {
    EndSilence(server, server.Player());
  }
}

// ---- Complaints.

const ChatMessage* FindLine(GameServer& server, Room::ChatRoomTypes room, uint32_t id) {
  const auto& lines = TalkOf(server).lines[room];
  const auto found = std::ranges::find(lines, id, &ChatMessage::message_id);
  return found == lines.end() ? nullptr : &*found;
}

void Complain(GameServer& server, const ProtoSendComplaintCmd& request, ProtoSendComplaintAns& answer) {
  const ChatMessage* line = FindLine(server, request.room_key().type(), request.message_id());
  if (!line) {
    answer.set_error_code(ProtoSendComplaintAns::MessageNotFound);
  } else if (!TalkOf(server).reported.insert(request.message_id()).second) {
    answer.set_error_code(ProtoSendComplaintAns::DbError);
  } else if (line->text() == RUDE) {
    // The moderator finds the same.
    server.Later(BEFORE_AN_ANSWER, [&server] { Silence(server, MODERATOR, ZENO, 1); });
  }
}

void Settle(GameServer& server, const ProtoProcessComplaintCmd& request, protocol::ProtoDefaultAns& answer) {
  // Whatever the verdict, the complaint is only taken off the list and the client told. Silencing
  // the culprit is a request of its own, answered by Ban.
  if (TalkOf(server).complaints.erase(request.complaint_id()) == 0) {
    answer.set_error_code(-1);
    return;
  }
  ProtoComplaintProcessedEvt news;
  news.set_complaint_id(request.complaint_id());
  news.set_accepted(request.accepted());
  server.PushBehind(CHAT, COMPLAINT_PROCESSED, news);
}

void Remove(GameServer& server, const ProtoRemoveMessageCmd& request, ProtoRemoveMessageAns& answer) {
  if (!TalkOf(server).isModerator) {
    answer.set_error_code(ProtoRemoveMessageAns::PermissionDenied);
    return;
  }
  // The number of erased lines tells whether the message was there; only then does the event go
  // out.
  if (std::erase_if(TalkOf(server).lines[request.room_key().type()], [&](const ChatMessage& line) {
        return line.message_id() == request.message_id();
      }) == 0) {
    answer.set_error_code(ProtoRemoveMessageAns::NoMessagesAffected);
    return;
  }
  ProtoRemoveMessageEvt news;
  *news.mutable_room_key() = request.room_key();
  news.set_message_id(request.message_id());
  server.PushBehind(CHAT, REMOVE_MESSAGE_EVT, news);
}

/// Somebody finds that one of them is rude.
void ComplainToPlayer(GameServer& server) {
  Talk& talk = TalkOf(server);
  Say(server, Room::LOCATION_ROOM, ZENO, RUDE);
  // The last line is surely the one just said, because Say stores it at once and the town square
  // is open to everybody. Nothing is written to the room below, so the reference holds.
  const ChatMessage& line = talk.lines[Room::LOCATION_ROOM].back();
  // The complaint takes the id of its message, so each has its own.
  ProtoNewComplaintEvt& complaint = talk.complaints[line.message_id()];
  complaint.set_complaint_id(line.message_id());
  *complaint.mutable_complaint_user_info() = Speaker(server, FENJA);
  *complaint.mutable_sender_info() = Speaker(server, ZENO);
  *complaint.mutable_message_room() = KeyOf(server, Room::LOCATION_ROOM);
  *complaint.mutable_message() = InHisLanguage(server, line);
  server.PushBehind(CHAT, NEW_COMPLAINT, complaint);
}

// ---- The guest on the isle.

void BringGuestBack(GameServer& server) { TellMove(server, Room::ISLE_ROOM, GUEST, true); }

void KickFromIsle(GameServer& server, const protocol::world::ProtoKickFromIsleCmd& request,
                  protocol::ProtoDefaultAns& answer) {
  Talk& talk = TalkOf(server);
  // Nobody but the guest can be sent off, and not a second time while he is away, so the player
  // doesn't pay twice.
  if (request.user_id() != GUEST || talk.guestReturns.IsOn()) {
    answer.set_error_code(-1);
    return;
  }
  protocol::ResourceSet price;
  // The parameter's text has one character before the number, which has to go because std::stod
  // would stop at a letter there.
  price.set_money_game(std::stod(practice::Parameter(server, "kick_user_from_isle_price").substr(1)));
  // Payment comes first, and its result is the answer: the guest leaves only if it is 0.
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), price));
  if (answer.error_code() == 0) {
    // The running timer is what makes him absent, so it starts before the client is told.
    talk.guestReturns = server.After(GUEST_STAYS_AWAY, [&server] { BringGuestBack(server); });
    TellMove(server, Room::ISLE_ROOM, GUEST, false);
  }
}

// Names each field that is kept. A timer's action can't be stored, so each one is given here again
// and must do the same as where the timer was started.
void Talk::Keep(practice::Fields& fields) {
  GameServer& server = fields.server;
  fields("lines", lines)("lastId", lastId)("next", next)("favourites", favourites)("reported", reported);
  fields("complaints", complaints)("isModerator", isModerator)("isRestlessHere", isRestlessHere);
  fields("nextLine", nextLine, [&server] { TalkOn(server); });
  fields("guestReturns", guestReturns, [&server] { BringGuestBack(server); });
  // Each entry's key is the person, whom the action needs in order to end the right silence.
  fields("silences", silences, [&server](practice::Fields& place, uint64_t person, Silence& silence) {
    place("ban", silence.ban)("moderator", silence.moderator)(
        "end", silence.end, [&server, person] { EndSilence(server, person); });
  });
}

// Ties the requests to their handlers. The chat info fills the rooms through Begin, and the
// contact list is followed by the rights, which tell the client which rooms it has.
const practice::PlayerScript CHAT_ANSWERS([](GameServer& server) {
  server.On(CHAT, GET_CHAT_INFO, [](GameServer& server, ProtoGetChatInfoAns& answer) {
    Begin(server);
    *answer.mutable_user_info() = Speaker(server, server.Player());
  });
  server.On(CHAT, GET_CONTACT_LIST, [](GameServer& server, ProtoGetContactListAns& answer) {
    for (const uint64_t person : TalkOf(server).favourites) {
      *answer.add_contacts() = Speaker(server, person);
    }
    // The client listens only from now on.
    server.Later({}, [&server] { practice::TellRooms(server); });
  });
  server.On(CHAT, GET_ROOM_INFO, TellRoom);
  server.On(CHAT, SEND_MESSAGE, Send);
  server.On(CHAT, ADD_TO_FAVORITES, AddFavourite);
  server.On(CHAT, REMOVE_FROM_FAVORITES, RemoveFavourite);
  server.On(CHAT, SEND_COMPLAINT, Complain);
  server.On(CHAT, PROCESS_COMPLAINT, Settle);
  server.On(CHAT, GET_ALL_COMPLAINTS, [](GameServer& server, ProtoGetAllComplaintsAns& answer) {
    for (const auto& [id, complaint] : TalkOf(server).complaints) {
      *answer.add_complaints() = complaint;
    }
  });
  server.On(CHAT, REMOVE_MESSAGE_CMD, Remove);
  server.On(CHAT, BAN_USER, Ban);
  server.On(CHAT, TAKE_OFF_BAN, TakeOffBan);
  server.On(protocol::consts::WORLD, protocol::world::KICK_FROM_ISLE, KickFromIsle);
});

const practice::PlayerOrder BECOME_MODERATOR("moderator", ": the player may silence others in the chat",
                                             [](GameServer& server, std::istream&) {
                                               // Must come before ComplainToPlayer, whose line
                                               // would raise lastId and so keep Begin from ever
                                               // writing the earlier talk.
                                               Begin(server);
                                               // Set before the rest, since the open rooms, the
                                               // rights and the player's flags all depend on it.
                                               TalkOf(server).isModerator = true;
                                               practice::TellRooms(server);
                                               practice::TellSpeaker(server, server.Player());
                                               ComplainToPlayer(server);
                                             });

const practice::PlayerOrder BANNED("banned", "SECONDS: the player may not write in the chat for so long",
                                   [](GameServer& server, std::istream& words) {
                                     int seconds = 0;
                                     // Refuses words that aren't a number, and 0 or less.
                                     if (!(words >> seconds) || seconds < 1) {
                                       throw std::runtime_error("banned wants seconds, like 60");
                                     }
                                     // Takes the ban's number from the first row but the time from
                                     // the order, so the row's duration isn't used.
                                     Silence(server, MODERATOR, server.Player(), 1,
                                             std::chrono::seconds(seconds));
                                   });

}  // namespace

// Says a public line in a room the player has. In a closed one, such as the clan room of a player
// without a clan, it neither stores nor tells anything.
void practice::Say(GameServer& server, Room::ChatRoomTypes room, uint64_t person, const std::string& text,
                   uint64_t to) {
  if (IsOpen(server, KeyOf(server, room))) {
    Tell(server, room, Write(server, room, person, text, to, Now()));
  }
}

// Sends the rights for each open room. A room that isn't listed is one the player doesn't have, so
// this has to be sent again when he becomes a moderator.
void practice::TellRooms(GameServer& server) {
  constexpr int32_t EVERYBODY = RoomRight::JOIN_TO_ROOM | RoomRight::SEND_PUBLIC_MESSAGE |
                                RoomRight::SEND_PRIVATE_MESSAGE | RoomRight::SEND_COMPLAINT;
  constexpr int32_t MODERATORS =
      RoomRight::BAN_USERS | RoomRight::MODERATE | RoomRight::UNBAN_USER | RoomRight::REMOVE_MESSAGES;
  ProtoRightsChangedEvt news;
  for (const auto type :
       {Room::LOCATION_ROOM, Room::CLAN_ROOM, Room::ISLE_ROOM, Room::COMPLAINTS_AGGREGATOR}) {
    if (const RoomKey key = KeyOf(server, type); IsOpen(server, key)) {
      auto& right = *news.add_rights();
      *right.mutable_room_key() = key;
      // A moderator has the additional rights in each of his rooms, not just in that of the
      // complaints.
      right.set_rights(EVERYBODY | (TalkOf(server).isModerator ? MODERATORS : 0));
    }
  }
  server.PushBehind(CHAT, RIGHTS_CHANGED, news);
}

// To be called after the change, since the description is made from the state at this moment.
void practice::TellSpeaker(GameServer& server, uint64_t person) {
  ProtoUserInfoChangedEvt news;
  *news.mutable_user_info() = Speaker(server, person);
  server.PushBehind(CHAT, USER_INFO_CHANGED, news);
}
