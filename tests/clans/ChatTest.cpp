/*
 * Checks the clan chat at three depths: how a typed line is parsed, what the model and controller
 * make of server news, and what the views then show. News comes in through Hear, Grant and the
 * service's event methods, while chat.line records what the client sends and lets a test answer
 * it. Chat holds the model side, and ChatSeen adds a chat window with its mediator on top of it.
 * Lists and scrolling follow the app's clock, so tests of those let time pass before looking at
 * rows. Both fixtures share one set of dictionary rows, whose limits of three and a hundred
 * messages explain many expected ids.
 */
#include <gmock/gmock.h>

#include "clans/chat/ChatMiniView.h"
#include "clans/chat/ChatViewMediator.h"
#include "clans/chat/ChatWindow.h"
#include "clans/chat/InputMessage.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/TextField.h"
#include "framework/RequestOwner.h"
#include "protocol/DicEvents.pb.h"
#include "tests/clans/GivenChat.h"
#include "tests/data/GivenDicts.h"
#include "tests/ui/TestApp.h"

using chat::InputMessage;
using protocol::chat::ChatMessage;
using protocol::chat::ChatUserInfo;
using protocol::chat::RoomKey;
using namespace protocol::chat;

namespace {

TEST(ChatInput, NamesWhomItIsMeantFor) {
  struct Case {
    const char* line;
    ChatMessage::ChatMessageTypes type;
    const char* nick;
    const char* text;
  };
  // The nicks overlap on purpose. In "/to Old Bram hello" the longest one that fits must win, so
  // the parser may neither stop at "Old" nor insist on "Old Bram II". A name that is not listed
  // counts as one word: "Brambles" stays whole and is not cut down to "Bram".
  const std::vector<std::string> nicks{"Bram", "Old", "Old Bram", "Old Bram II"};
  // Runs of blanks and tabs shrink to one blank, and the ends are trimmed. Commands also work in
  // mid-line: with both given, /private decides the type, /to brings the nick, and the words
  // around them are joined to "See you soon". A command glued to other text is plain text, and a
  // nick repeated after the address stays in the message.
  for (const Case& each : std::initializer_list<Case>{
           {"  Good \t morning ", ChatMessage::PUBLIC, "", "Good morning"},
           {"/to Bram hello", ChatMessage::PUBLIC, "Bram", "hello"},
           {"/to Old Bram hello", ChatMessage::PUBLIC, "Old Bram", "hello"},
           {"/private  Old  Bram", ChatMessage::PRIVATE, "Old Bram", ""},
           {"/private Brambles are ripe", ChatMessage::PRIVATE, "Brambles", "are ripe"},
           {"/to Bram is Bram there?", ChatMessage::PUBLIC, "Bram", "is Bram there?"},
           {"See you /private /to Bram soon", ChatMessage::PRIVATE, "Bram", "See you soon"},
           {"The way: isles.org/tower/private", ChatMessage::PUBLIC, "", "The way: isles.org/tower/private"},
           {"/private", ChatMessage::PRIVATE, "", ""},
       }) {
    const InputMessage message(each.line, nicks);
    EXPECT_EQ(message.MessageType, each.type) << each.line;
    EXPECT_EQ(message.UserNick, each.nick) << each.line;
    EXPECT_EQ(message.MessageText, each.text) << each.line;
    // Writing a message out and parsing it again must change nothing more. "/private  Old  Bram"
    // may lose its double blanks on the first pass, but the second pass has to give the same
    // string as the first.
    EXPECT_EQ(InputMessage(message.ToString(), nicks).ToString(), message.ToString()) << each.line;
  }
}

// The player is user 1, Lumi: a ban on that id silences the controller, and lines from it count as
// her own.
class Chat : public testing::Test {
 protected:
  // The square keeps three messages, so a fourth pushes out the oldest, while the clan room keeps
  // a hundred, enough to fill a list that scrolls. The smile codes are awkward by design: "=" also
  // occurs inside tags, "<3" starts like one, and the first list ends with a comma and a blank,
  // which leaves a piece without a code.
  static constexpr const char* ROWS = R"(
      chat_rooms { type: LOCATION_ROOM max_messages_count: 3 sort_order: 2 default_room: true }
      chat_rooms { type: CLAN_ROOM max_messages_count: 100 sort_order: 1 }
      chat_rooms { type: COMPLAINTS_AGGREGATOR max_messages_count: 3 sort_order: 9 ignore_ban_state: true }
      chat_bans { ban_id: 1 duration: 60000 title: "Rudeness" } chat_bans { ban_id: 2 }
      chat_smiles { id: 1 code: ":), " img_url: "smiles/happy.png" }
      chat_smiles { id: 2 code: "=" img_url: "equal" } chat_smiles { id: 3 code: "<3, :heart:" img_url: "heart" })";

  // Takes the room at index 0, so it means the square only while that room comes first. The tests
  // that grant the clan room don't call it and go by CurrentRoom or the room's key.
  Ref<chat::ChatRoomData> Square() const { return chat.Model()->GetRooms().at(0); }
  // Needs at least one line in the square, since back() on an empty container is undefined.
  std::string LastText() const {
    return Square()->Messages.back()->MessageData->UserMessage().GetText(chat::MessageDrawTarget::MINI);
  }
  /// The ids of what is said in the town square.
  std::vector<uint32_t> Lines() const {
    std::vector<uint32_t> ids;
    for (const auto& item : Square()->Messages) {
      // Ids come in the order the room keeps them, so comparing the list also checks sorting and
      // dropping. Ban notices appear here with the id 0.
      ids.push_back(item->MessageData->Id);
    }
    return ids;
  }
  int32_t NotViewed() const { return chat.Controller()->GetNotViewedMessageCount().TotalCount; }
  // Goes straight to the service, as if the server had sent the news. The same way serves to lift
  // a ban: a Person without the banned flag is free again.
  void TellUser(const ChatUserInfo& info) {
    const auto news = std::make_shared<ProtoUserInfoChangedEvt>();
    *news->mutable_user_info() = info;
    chat.service->UserInfoChangedEvent(news);
  }
  // The time left is given in milliseconds, though the model's Backtime counts seconds: 60000 here
  // is read back as 60. The ban id refers to the chat_bans rows, and moderator 3 is Opal.
  static ChatUserInfo Banned(uint64_t id, const std::string& nick, uint32_t ban, int64_t millis) {
    ChatUserInfo info = GivenChat::Person(id, nick, ChatUserInfo::IS_BANNED);
    info.mutable_ban_info()->set_ban_id(ban);
    info.mutable_ban_info()->set_ban_backtimer(millis);
    info.mutable_ban_info()->set_moderator_user_id(3);
    return info;
  }

  // Stands before chat because members are built in the order of declaration and destroyed in
  // reverse, so the app is there for the chat's whole life.
  TestApp app;
  // User 4 has a nick made of markup and a placeholder, which shows whether names are escaped and
  // kept from being filled in like a template.
  GivenChat chat{
      Make<GivenDicts>(ROWS),
      {GivenChat::Person(1, "Lumi"), GivenChat::Person(2, "Old Bram"),
       GivenChat::Person(3, "Opal", ChatUserInfo::IS_MODERATOR), GivenChat::Person(4, "<b>$(msg_text)$")}};
};

// Compares whole strings, because an error in one step of the rendering, be it escaping, smiles or
// placeholders, would show up as damage to the markup of another.
TEST_F(Chat, ShowsPlayersWordsAsTheyStand) {
  const auto sprite = [](const char* name) {
    return "<size=18><sprite name=\"" + std::string(name) + "\"/></size>";
  };
  // The caller's part begins inside the opening link tag, with the id and the closing quote, as in
  // 2">Old Bram</link></u>. That lets the private case put a second link and its own bold tags
  // between the two fixed ends.
  const auto line = [](const char* color, const std::string& who, const std::string& what) {
    return "<color=" + std::string(color) + "><b><u><link=\"" + who + ": </b></color><color=" + color + ">" +
           what + "</color>";
  };
  struct Case {
    ChatMessage message;
    std::string text;
  };
  // The colour's top byte does not reach the tag: 0xFF00AB12 must come out as #00AB12. Both style
  // bits together nest as italic around bold.
  ChatMessage painted = GivenChat::Line(7, 2, "Hm");
  painted.mutable_format()->set_color(0xFF00AB12);
  painted.mutable_format()->set_style_mask(ChatMessage::TextFormat::BOLD | ChatMessage::TextFormat::ITALIC);
  // What players type has its "<" turned into <lt/>, whereas the administration's broadcast keeps
  // its markup. The typed "=" becomes a picture, but the "=" in the size tag around that picture
  // must not, or the replacement would spoil its own result. Sender 99 is unknown and falls back
  // to id 0 and a stock name.
  for (const Case& each : std::initializer_list<Case>{
           // A code that looks like a part of a tag stays out of the tags.
           {GivenChat::Line(1, 2, "a=b :) :heart:"),
            line("#FFFFFF", "2\">Old Bram</link></u>",
                 "a" + sprite("equal") + "b " + sprite("happy") + " " + sprite("heart"))},
           {GivenChat::Line(2, 4, "<size=99>$(sender_nick)$"),
            line("#FFFFFF", "4\"><lt/>b>$(msg_text)$</link></u>",
                 "<lt/>size" + sprite("equal") + "99>$(sender_nick)$")},
           {GivenChat::Line(3, 3, "Peace"), line("#CF68FF", "3\">Opal</link></u>", "Peace")},
           {GivenChat::Line(4, 99, "Boo"), line("#FFFFFF", "0\">Undefined User Nick</link></u>", "Boo")},
           {GivenChat::Line(5, 0, "<i>News</i>", 0, ChatMessage::BROADCAST),
            line("#CF68FF", "0\">Administration</link></u>", "<i>News</i>")},
           {GivenChat::Line(6, 1, "Psst", 2, ChatMessage::PRIVATE),
            line("#3CB9FF", "1\">Lumi</link></u></b> to <b><u><link=\"2\">Old Bram</link></u> (private)",
                 "Psst")},
           {painted, line("#00AB12", "2\">Old Bram</link></u>", "<i><b>Hm</b></i>")},
       }) {
    // Seven lines pass through a room that keeps three. This does no harm, as the check looks at
    // the newest one alone.
    chat.Hear(each.message);
    EXPECT_EQ(LastText(), each.text);
  }
}

TEST_F(Chat, CountsWhatNobodyHasSeen) {
  chat.Hear(GivenChat::Line(1, 2, "One"));
  chat.Hear(GivenChat::Line(2, 2, "Two"));
  chat.Hear(GivenChat::Line(2, 2, "Two"));  // the same line comes twice
  // A repeated id must add neither a line nor a count.
  EXPECT_EQ(NotViewed(), 2);
  chat.Controller()->SetMessageAsViewed(*Square()->Messages.front());
  EXPECT_EQ(NotViewed(), 1);
  // The room keeps three: the first one goes seen, the second one not.
  for (uint32_t id = 3; id <= 5; ++id) {
    chat.Hear(GivenChat::Line(id, 2, "More"));
  }
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{3, 4, 5}));
  // One line was unseen, three came, and the second left unseen: 1 + 3 - 1 = 3. Counting down for
  // the first one as well, though it had been seen, would give 2.
  EXPECT_EQ(NotViewed(), 3);
}

TEST_F(Chat, GoesOnElsewhereWhenTheRoomIsTakenAway) {
  chat.Grant({RoomKey::CLAN_ROOM, RoomKey::LOCATION_ROOM});
  // Being granted the clan room must not pull her out of the square, even though the clan room has
  // the lower sort_order.
  EXPECT_EQ(chat.Model()->CurrentRoom->Key.Type, RoomKey::LOCATION_ROOM);
  chat.Grant({RoomKey::CLAN_ROOM});
  EXPECT_EQ(chat.Model()->CurrentRoom->Key.Type, RoomKey::CLAN_ROOM);
  // Old Bram is still known to the model, but he must not stay listed in a room that is gone.
  EXPECT_TRUE(chat.Model()->TryGetVisitor(2)->Rooms.empty());
  bool isClosed = false;
  // Subscribed just before the last grant, so the flag can be raised by the loss of all rooms
  // alone and not by the moves before it.
  chat.Events()->NoJoinedRoomsEvent += [&] { isClosed = true; };
  chat.Grant({});
  EXPECT_TRUE(isClosed);
  EXPECT_FALSE(chat.Controller()->TrySendMessage("Is anybody there?"));
}

TEST_F(Chat, GivesBackWhatWasNotSaid) {
  std::string refused;
  chat.Events()->MessageRefusedEvent += [&](const std::string& text) { refused = text; };
  // Refusals are measured against the count so far, because the line may already have carried
  // other commands.
  const size_t before = chat.line->sent.size();
  // Each of these lacks something a message needs: words, somebody to receive them, or both.
  // "Nobody" is a nick that no visitor has, and "/to Old Bram" names a visitor but says nothing to
  // him.
  for (const char* text : {"", "  ", "/private", "/to Nobody hello", "/to Old Bram"}) {
    EXPECT_FALSE(chat.Controller()->TrySendMessage(text)) << text;
  }
  EXPECT_EQ(chat.line->sent.size(), before);
  EXPECT_TRUE(chat.Controller()->TrySendMessage("/to Old Bram hello"));
  chat.line->Answer<ProtoSendMessageAns>(
      [](auto& answer) { answer.set_error_code(ProtoSendMessageAns::MinMessageIntervalExceeded); });
  // TrySendMessage had already returned true, so the event is the way left to hand the text back.
  // It has to carry the command too, or the player would have to address the line anew.
  EXPECT_EQ(refused, "/to Old Bram hello");
}

TEST_F(Chat, HearsWhatWasSaidWhileTheLineWasLost) {
  std::string refused;
  chat.Events()->MessageRefusedEvent += [&](const std::string& text) { refused = text; };
  // The text is sent and left without an answer, then the line drops and returns. Time has to pass
  // and the login has to be told before there is a room info request to answer. That answer holds
  // the history the client must compare with its own lines and with the unanswered text.
  const auto loseAndReturn = [&](const char* text, const std::vector<ChatMessage>& lines) {
    chat.Controller()->TrySendMessage(text);
    chat.line->SetState(ConnectionStates::CLOSE);
    chat.line->SetState(ConnectionStates::OPEN);
    app.test.Advance(0.1);
    RequestOwners::TellLoggedIn();
    chat.line->Answer<ProtoGetRoomInfoAns>([&](auto& answer) {
      *answer.add_users() = GivenChat::Person(1, "Lumi");
      answer.mutable_last_public_messages()->Add(lines.begin(), lines.end());
    });
  };
  chat.Hear(GivenChat::Line(1, 2, "Before"));
  const auto said = GivenChat::Line(2, 1, "Said");
  loseAndReturn("Said", {GivenChat::Line(1, 2, "Before"), said});
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{1, 2}));
  // The history has a line of hers that reads "Said", which proves the message arrived. Refusing
  // it now would invite her to say it twice.
  EXPECT_EQ(refused, "");
  EXPECT_EQ(Square()->Visitors.size(), 1u);  // the others have left
  chat.Hear(GivenChat::Line(4, 1, "After"));
  loseAndReturn("Lost", {said, GivenChat::Line(3, 2, "Meanwhile"), GivenChat::Line(4, 1, "After")});
  // The square holds 1, 2 and 4 when the answer brings 3. The missing line must go in by its id
  // rather than at the end, and the limit of three then drops 1.
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{2, 3, 4}));
  // No line in this history reads "Lost", so the text comes back to her.
  EXPECT_EQ(refused, "Lost");
}

TEST_F(Chat, MakesAComplaintAgainWhoseAnswerWasLost) {
  chat.Hear(GivenChat::Line(1, 2, "Rude"));
  chat.Controller()->SendComplaint(Square()->Messages.front());
  chat.line->SetState(ConnectionStates::CLOSE);
  chat.line->SetState(ConnectionStates::OPEN);
  app.test.Advance(0.1);
  RequestOwners::TellLoggedIn();
  // The first complaint got no answer, so it has to go out again after the login, as the newest
  // command on the line.
  EXPECT_EQ(chat.line->sent.back()->CommandId, SEND_COMPLAINT);
}

TEST_F(Chat, ShowsOnlyWhatConcernsWhoeverPlaysIfAsked) {
  // The state narrows what GetCurrentRoomMessages returns and leaves the room's own list as it is,
  // which is why the two checks at the end differ.
  chat.Model()->CurrentMessagesState = chat::PrivateOrAllMessagesStates::PRIVATE;
  chat.Hear(GivenChat::Line(1, 2, "To her", 1));
  chat.Hear(GivenChat::Line(2, 1, "To nobody"));
  chat.Hear(GivenChat::Line(3, 1, "To him", 2));
  chat.Hear(GivenChat::Line(4, 2, "To another one", 3));
  std::vector<uint32_t> shown;
  for (const auto& item : chat.Controller()->GetCurrentRoomMessages()) {
    shown.push_back(item->MessageData->Id);
  }
  EXPECT_EQ(shown, (std::vector<uint32_t>{3}));  // the room keeps three lines
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{2, 3, 4}));
}

TEST_F(Chat, OnlyTheAdministrationChangesWhatItHasSaid) {
  chat.Hear(GivenChat::Line(1, 2, "Mine"));
  chat.Hear(GivenChat::Line(2, 0, "Soon", 0, ChatMessage::BROADCAST));
  // Here a player's line carries the id of a broadcast. It must neither replace the broadcast nor
  // appear as a line of its own, whereas a second broadcast with that id replaces the text in
  // place.
  chat.Hear(GivenChat::Line(2, 2, "Never"));
  EXPECT_THAT(LastText(), testing::HasSubstr("Soon"));
  chat.Hear(GivenChat::Line(2, 0, "Now", 0, ChatMessage::BROADCAST));
  EXPECT_THAT(LastText(), testing::HasSubstr("Now"));
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{1, 2}));
}

TEST_F(Chat, HasEachFavouriteOnce) {
  const auto model = chat.Model();
  model->CurrentUIVisitorsState = chat::RoomVisitorsOrContactsStates::CONTACTS;
  std::vector<std::string> told;
  chat.Events()->ContactAddedEvent += [&](const auto& who) { told.push_back("+" + who->Nick()); };
  chat.Events()->ContactRemovedEvent += [&](const auto& who) { told.push_back("-" + who->Nick()); };
  const auto tellNew = [&](uint64_t id, const std::string& nick) {
    chat.service->NewContactEvent(std::make_shared<ChatUserInfo>(GivenChat::Person(id, nick)));
  };
  const auto tellGone = [&](uint64_t id) {
    const auto news = std::make_shared<ProtoContactRemovedEvt>();
    news->set_user_id(id);
    chat.service->ContactRemovedEvent(news);
  };
  // Chosen in the chat he is one at once, chosen elsewhere when the server says so.
  chat.Controller()->AddToFavorites(model->TryGetVisitor(2));
  // The server's echo of a choice already made. The other nick would betray an entry that is added
  // twice or overwritten.
  tellNew(2, "Somebody else");
  // Id 7 belongs to nobody in the chat, so there is no one to show yet, and the count stays at one
  // until the server sends the person.
  chat.Controller()->AddToFavorites(7);
  EXPECT_EQ(model->Favorites.size(), 1u);
  tellNew(7, "Wim");
  EXPECT_EQ(model->TryGetVisitor(2)->Nick(), "Old Bram");
  // Opal was not a favourite, so this must tell nothing. The echo for user 2 below is silent too,
  // since his removal was told at once, while Wim goes by the server's word.
  tellGone(3);
  chat.Controller()->RemoveFromFavorites(model->TryGetVisitor(2));
  tellGone(2);
  tellGone(7);
  EXPECT_EQ(told, (std::vector<std::string>{"+Old Bram", "+Wim", "-Old Bram", "-Wim"}));
}

TEST_F(Chat, TellsOfEachBanOnce) {
  TellUser(Banned(2, "Old Bram", 1, 60000));
  TellUser(Banned(2, "Old Bram", 1, 30000));
  // The second news has the same ban id and merely less time left, so it adds no notice and leaves
  // the original 60 seconds alone.
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{0}));
  const auto first = chat.Model()->TryGetVisitor(2)->BanData;
  EXPECT_FLOAT_EQ(first->Backtime->OriginalValue(), 60);
  TellUser(Banned(2, "Old Bram", 2, 10000));
  EXPECT_FLOAT_EQ(chat.Model()->TryGetVisitor(2)->BanData->Backtime->OriginalValue(), 10);
  // Another ban id means a new ban with its own notice. Both notices have the id 0, so the rule
  // that drops repeated ids must not apply to them.
  EXPECT_EQ(Lines(), (std::vector<uint32_t>{0, 0}));
  TellUser(GivenChat::Person(2, "Old Bram"));
  EXPECT_FALSE(chat.Model()->TryGetVisitor(2)->IsBanned());
  EXPECT_EQ(Lines().size(), 2u);
}

// The ban lasts 5 seconds. After 3 nothing may be sent, and after 6 exactly one command must have
// gone out. The ban itself is lifted here by news about the user, after which she can speak.
TEST_F(Chat, AsksForItsVoiceWhenTheBanIsOver) {
  TellUser(Banned(1, "Lumi", 1, 5000));
  EXPECT_FALSE(chat.Controller()->TrySendMessage("Hello?"));
  const size_t before = chat.line->sent.size();
  app.test.Advance(3);
  EXPECT_EQ(chat.line->sent.size(), before);
  app.test.Advance(3);
  ASSERT_EQ(chat.line->sent.size(), before + 1);
  TellUser(GivenChat::Person(1, "Lumi"));
  EXPECT_TRUE(chat.Controller()->TrySendMessage("Hello!"));
}

TEST_F(Chat, UpholdsComplaintsOnlyIfTheLineIsGone) {
  chat.Grant({RoomKey::LOCATION_ROOM, RoomKey::COMPLAINTS_AGGREGATOR});
  chat.Hear(GivenChat::Line(7, 2, "Rude"));
  const auto complaint = std::make_shared<ProtoNewComplaintEvt>();
  complaint->set_complaint_id(1);
  *complaint->mutable_message() = GivenChat::Line(7, 2, "Rude");
  complaint->mutable_message_room()->set_type(RoomKey::LOCATION_ROOM);
  chat.service->NewComplaintEvent(complaint);
  const auto room = chat.Model()->TryGetRoom(chat::ChatModel::COMPLAINTS_ROOM);
  ASSERT_EQ(room->Messages.size(), 1u);
  // Compares addresses, not contents: the complaint has to share the square's message instead of
  // holding a second copy of it.
  EXPECT_EQ(&room->Messages[0]->MessageData->UserMessage(), Square()->Messages[0]->MessageData.Get());

  struct Case {
    int32_t code;
    bool isUpheld;
  };
  // A complaint is settled if the line was removed now, code 0, or was gone already,
  // NoMessagesAffected. If removing was not permitted the line still stands, and nothing more may
  // be sent.
  for (const Case& each : {Case{ProtoRemoveMessageAns::PermissionDenied, false}, Case{0, true},
                           Case{ProtoRemoveMessageAns::NoMessagesAffected, true}}) {
    chat.Controller()->RemoveMessage(room->Messages[0]);
    // Counted after the removal request, so what is measured is the answer's effect alone. The
    // bool then adds 0 or 1 to the expected number.
    const size_t before = chat.line->sent.size();
    chat.line->Answer<ProtoRemoveMessageAns>([&](auto& answer) { answer.set_error_code(each.code); });
    EXPECT_EQ(chat.line->sent.size(), before + each.isUpheld) << each.code;
  }
}

// The view comes from its member initialiser, before the constructor's body joins it to the model
// through the mediator. The short advance lets the window settle before a test looks at it.
class ChatSeen : public Chat {
 protected:
  ChatSeen() {
    mediator = Make<chat::ChatViewMediator>(view, chat.Model(), chat.Events(), chat.Controller());
    app.test.Advance(0.1);
  }
  // Runs while the view and all of Chat's members still exist, as those are destroyed after this
  // body.
  ~ChatSeen() override { mediator->Dispose(); }

  // Reads the rows that are on screen, in their order, so it shows what the player sees and not
  // what the model holds.
  std::vector<std::string> Nicks() const {
    std::vector<std::string> nicks;
    for (const auto& holder : view->VisitorsList().VisibleHolders()) {
      nicks.push_back(holder->Root().Get<chat::VisitorItemRenderer>()->Data()->Nick());
    }
    return nicks;
  }

  Ref<chat::ChatView> NewView() {
    return CopyOf(Templates::Get().Find<chat::ChatWindow>(chat::ChatWindow::WINDOW_ID), &app.TopLayer())
        ->GetBelow<chat::ChatView>();
  }

  Ref<chat::ChatView> view = NewView();
  Ref<chat::ChatViewMediator> mediator;
};

TEST_F(ChatSeen, LeavesWhoeverReadsFurtherUpAlone) {
  chat.Grant({RoomKey::CLAN_ROOM});
  uint32_t id = 0;
  const auto hear = [&](uint32_t count) {
    for (uint32_t i = 0; i < count; ++i) {
      // The id runs on over all calls, because a line with an id already heard would be dropped.
      chat.Hear(GivenChat::Line(++id, 2, "What a long story!"), RoomKey::CLAN_ROOM);
    }
    app.test.Advance(0.5);
  };
  const auto& list = view->MessagesList();
  hear(30);
  EXPECT_TRUE(list.HolderOf(29));
  EXPECT_EQ(NotViewed(), 0);
  view->MessagesList().ScrollTo(3);
  // She reads at row 3, so two more lines must neither move the list nor count as seen.
  hear(2);
  EXPECT_EQ(list.FirstVisibleIndex(), 3);
  EXPECT_EQ(NotViewed(), 2);
  // What she says herself she also sees.
  chat.Hear(GivenChat::Line(++id, 1, "Indeed!"), RoomKey::CLAN_ROOM);
  app.test.Advance(0.5);
  // Her own line is the 33rd, at index 32, and brings the list down to the end again.
  EXPECT_TRUE(list.HolderOf(32));
}

TEST_F(ChatSeen, KeepsUpWithLinesThatComeWhileItMoves) {
  chat.Grant({RoomKey::CLAN_ROOM});
  uint32_t id = 0;
  const auto hear = [&] { chat.Hear(GivenChat::Line(++id, 2, "What a long story!"), RoomKey::CLAN_ROOM); };
  while (id < 30) {
    hear();
  }
  app.test.Advance(0.5);
  const auto& list = view->MessagesList();
  // Lines arrive one, two or three frames apart, while the move towards the line before may still
  // be going on. Each new one shifts the goal, and after a pause the list must have reached the
  // last. With 42 lines in all the room's limit isn't touched.
  for (const int frames : {1, 2, 3}) {
    for (int i = 0; i < 4; ++i) {
      hear();
      for (int frame = 0; frame < frames; ++frame) {
        app.test.StepFrame();
      }
    }
    app.test.Advance(0.5);
    EXPECT_TRUE(list.HolderOf(list.ItemCount() - 1)) << frames << " frames apart";
  }
}

TEST_F(ChatSeen, KeepsUpWithLinesThatComeAllAtOnce) {
  chat.Grant({RoomKey::CLAN_ROOM});
  uint32_t id = 0;
  // The second burst of 500 comes without a frame in between. Ids run to 530 and the room keeps
  // 431 to 530, so index 99 must show 530. The id is checked because a row could stand at that
  // index and still hold an old line.
  for (const uint32_t count : {30, 500}) {
    for (uint32_t i = 0; i < count; ++i) {
      chat.Hear(GivenChat::Line(++id, 2, "What a long story!"), RoomKey::CLAN_ROOM);
    }
    app.test.Advance(0.5);
  }
  const auto& list = view->MessagesList();
  ASSERT_EQ(list.ItemCount(), 100);  // as many as the room keeps
  const auto last = list.HolderOf(99);
  ASSERT_TRUE(last);
  EXPECT_EQ(last->Root().Get<chat::MessageItemRenderer>()->Data()->MessageData->Id, id);
}

TEST_F(Chat, NewLinesDontHoldBackThoseThatAreUnderWay) {
  const auto line = [this](uint32_t id, const char* text) { chat.Hear(GivenChat::Line(id, 2, text)); };
  line(1, "One");
  line(2, "Two");
  line(3, "Three");
  chat.Model()->CurrentMiniChatViewState = chat::MiniChatButtonStates::EXPAND;
  const auto view =
      CopyOf(Templates::Get().Parse("<ChatLines/>"), &app.TopLayer())->GetBelow<chat::ChatMiniView>();
  const auto mediator =
      Make<chat::ChatMiniViewMediator>(view, chat.Model(), chat.Events(), chat.Controller());
  app.test.Advance(2);
  line(4, "Four");
  app.test.Advance(0.1);
  line(5, "Five");
  // One second after "Four" began and 0.9 after "Five", "Two" must be gone and "Five" be there. If
  // each new line started the movement afresh, "Two" would linger.
  app.test.Advance(0.9);
  std::string shown;
  for (const auto& text : view->Messages().GetObject().AllBelow<Text>()) {
    shown += text->GetText();
  }
  EXPECT_THAT(shown, testing::AllOf(testing::HasSubstr("Three"), testing::HasSubstr("Five"),
                                    testing::Not(testing::HasSubstr("Two"))));
  // Sends 95 lines with no time in between. Afterwards exactly three texts may remain, so rows
  // left over from the flood would be noticed.
  for (uint32_t id = 6; id <= 100; ++id) {
    line(id, id == 100 ? "The last one" : "A flood");
  }
  app.test.Advance(3);
  const auto texts = view->Messages().GetObject().AllBelow<Text>();
  EXPECT_EQ(texts.size(), 3u);
  EXPECT_TRUE(std::ranges::any_of(
      texts, [](const auto& text) { return text->GetText().find("The last one") != std::string::npos; }));
  mediator->Dispose();
}

TEST_F(ChatSeen, BeginsWithTheLastLine) {
  chat.Grant({RoomKey::CLAN_ROOM});
  for (uint32_t id = 1; id <= 30; ++id) {
    chat.Hear(GivenChat::Line(id, 2, "What a long story!"), RoomKey::CLAN_ROOM);
  }
  // The old mediator goes first, so that two of them don't serve the same model. The new window
  // then finds 30 lines waiting and must open at index 29.
  mediator->Dispose();
  view = NewView();
  mediator = Make<chat::ChatViewMediator>(view, chat.Model(), chat.Events(), chat.Controller());
  app.test.Advance(0.1);
  EXPECT_TRUE(view->MessagesList().HolderOf(29));
}

TEST_F(ChatSeen, FindsVisitorsByAPartOfTheirNames) {
  const auto search = view->GetBelow<SearchInput>()->GetBelow<TextField>();
  const std::vector<std::string> all{"Opal", "<b>$(msg_text)$", "Lumi",
                                     "Old Bram"};  // a moderator comes first
  // One letter does not filter yet, so "b" leaves everybody. From two characters on, case and
  // outer blanks are ignored: "BR" finds Old Bram, and " l" finds the three names with an "l" in
  // them. The order of the full list is kept.
  for (const auto& [typed, found] : std::initializer_list<std::pair<const char*, std::vector<std::string>>>{
           {"", all}, {"b", all}, {"BR", {"Old Bram"}}, {" l", {"Opal", "Lumi", "Old Bram"}}, {"xx", {}}}) {
    search->SetText(typed);
    EXPECT_EQ(Nicks(), found) << typed;
  }
}

TEST_F(ChatSeen, AddressesWhatIsTypedAlready) {
  TextField& input = view->MessageTextInput().Input();
  input.SetText("/to Opal see you at the tree");
  chat.Controller()->StartWritePrivateMessage(*chat.Model()->TryGetVisitor(2));
  // The old command and nick are replaced while the words stay. The caret belongs at the end, so
  // that she can go on typing.
  EXPECT_EQ(input.GetText(), "/private Old Bram see you at the tree");
  EXPECT_EQ(input.Caret(), input.GetText().size());
}

/// She is sent away from her clan in the middle of a word about it.
TEST_F(ChatSeen, ForgetsWhatWasMeantForARoomThatIsGone) {
  constexpr auto SQUARE = RoomKey::LOCATION_ROOM;
  // Does nothing if no such room is granted, which is why the current room is asserted before the
  // clan room is taken away.
  const auto enter = [this](int type) {
    for (const auto& room : chat.Model()->GetRooms()) {
      if (room->Key.Type == type) {
        return chat.Controller()->SetRoom(room->Key);
      }
    }
  };
  TextField& input = view->MessageTextInput().Input();
  chat.Grant({SQUARE, RoomKey::CLAN_ROOM});
  enter(RoomKey::CLAN_ROOM);
  input.SetText("Our treasury is empty!");
  enter(SQUARE);
  EXPECT_EQ(input.GetText(), "Our treasury is empty!") << "he has chosen this room himself";
  enter(RoomKey::CLAN_ROOM);
  ASSERT_EQ(chat.Model()->CurrentRoom->Key.Type, RoomKey::CLAN_ROOM);
  // Unlike her own change of rooms, this one is forced on her. Words meant for the clan must not
  // be left in the input, ready to be sent to the square.
  chat.Grant({SQUARE});
  ASSERT_EQ(chat.Model()->CurrentRoom->Key.Type, SQUARE);
  EXPECT_EQ(input.GetText(), "");
}

}  // namespace
