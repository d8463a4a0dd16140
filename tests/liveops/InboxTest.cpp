/*
 * Checks the in-game inbox at three depths: the title that a single letter ends up with, the order
 * in which announcements are told, and the whole game with a practice server behind it. The first
 * fixture rewrites dictionary rows and adds letters straight to the model, so nothing there has to
 * be awaited. The last one posts or pushes letters on the server inside server.Do, waits for the
 * client with RunUntil, and presses what is on the screen. Posted letters are numbered from 1 in
 * the order of posting, which is why those tests name them by plain numbers.
 */
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "liveops/inbox/Announcements.h"
#include "liveops/inbox/GameEventReadViewWindow.h"
#include "liveops/inbox/GameEvents.h"
#include "liveops/inbox/GameEventsListWindow.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/login/ServerTimeManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/session/WholeGame.h"
#include "views/items/ArtifactView.h"

using namespace protocol::consts;
using namespace protocol::events;
using practice::Reward;
using protocol::dic::EventCategoriesDic;

namespace {

/// Letters of one type, read without a server.
class LetterTexts : public testing::Test {
 protected:
  LetterTexts() {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(7);
    // The nick holds markup and a placeholder on purpose: a title that shows it tells whether
    // either of them is still interpreted.
    info->set_nick("<b>$(number)$");
    game->Add<IDictProvider>(dicts);
    model = Make<GameEventsModel>(game, Ref<UserData>());
    // Letters name their sender by this key. 7 is found here, while 8, used by one case below, is
    // not.
    model->SourcesUsers[7] = UserData::Create(info, *dicts);
  }
  // The game is reached through a static instance, so it is cleared before the next test makes its
  // own.
  ~LetterTexts() override { ::Game::SetInstance({}); }

  // Gives type 1 the title and the tag sequence, adds a letter of that type and returns the title
  // as the model fills it in, or "none" if the model makes no event of it. The letter is protobuf
  // text appended behind type and id, so it can set further fields. The title lands between single
  // quotes and so can't contain one.
  std::string Read(const std::string& title, const std::string& letter, const std::string& tags) {
    // The length of a tag is how many int_params it wants: one for tag 1, two for tags 16 and 50.
    // Neither 3 nor 13 has a row here, yet the cases expect different ends for them: 3 is skipped,
    // while 13 leaves no letter at all.
    dicts->Change(
        "event_categories { category_id: NEWS }"
        "event_tags { tag_id: 1 length: 1 tag_values: 'number' }"
        "event_tags { tag_id: 9 length: 1 tag_values: ['artikul_title', 'artikul_view', 'more'] }"
        "event_tags { tag_id: 16 length: 2 tag_values: 'interval' }"
        "event_tags { tag_id: 44 length: 1 tag_values: 'words' }"
        "event_tags { tag_id: 50 length: 2 tag_values: 'string' }"
        "locale_id: 2 artikuls { artikul_id: 42 messages { content_string_id: 9 message: 'Hat' } }"
        "event_types { event_id: 1 event_category: 2 source_type: USER tag_sequence: [" +
        tags + "] messages { content_string_id: 60 message: '" + title + "' } }");
    const auto info = std::make_shared<GameEventData::EventInfo>();
    practice::ReadText("type_id: 1 event_id: " + std::to_string(++last) + " " + letter, "the letter", *info);
    const auto event = model->AddEvent(info);
    return event ? event->Title() : "none";
  }

  TestEngine test;
  Ref<GivenDicts> dicts = Make<GivenDicts>("event_categories { category_id: NEWS }");
  Ref<SmallGame> game = SmallGame::Run();
  Ref<GameEventsModel> model;
  // The first Read gets id 1. The model lives through all reads of a test, so a fresh id keeps its
  // letters apart.
  uint64_t last = 0;
};

// Tags are worked off in sequence and take their numbers from the front of int_params; a name that
// comes up again gets a suffix. In the first case tag 1 takes 5, tag 9 takes 42 and the second tag
// 1 takes 7, so $(number-2)$ becomes 7. No third tag 1 exists, so $(number-3)$ stays as it was
// written.
TEST_F(LetterTexts, AreFilledByTheirNumbers) {
  struct Case {
    const char* title;
    const char* letter;
    const char* tags;
    const char* text;
  };
  // Tag 44 picks a string by its number less one: 2 gives the second string, a missing number ends
  // as index -1, and 1e300 as 2147483646, one below the largest int32, so it is clamped and
  // doesn't wrap. Text that was filled in isn't filled again, as the '$(number)$' among the
  // strings and the one in the nick show.
  const Case cases[] = {
      {"$(number)$ $(number-2)$ $(number-3)$", "int_params: [5, 42, 7]", "1, 9, 1", "5 7 $(number-3)$"},
      // One that nobody knows takes no number.
      {"$(number)$ $(number-2)$", "int_params: [5, 7]", "1, 3, 1", "5 7"},
      // The one that finds too few leaves them to the next.
      {"$(interval)$ $(number)$", "int_params: 7", "16, 1", "00:00 7"},
      {"$(artikul_view)$$(more)$ $(other)$", "int_params: 42", "9", "Not Implement more $(other)$"},
      {"$(words)$", "int_params: 2 str_params: ['a', '$(number)$']", "44", "$(number)$"},
      {"$(words)$", "str_params: 'a'", "44",
       "Error in StringTag_44 IndexInStringParams -1 not in bounds StrParams 1"},
      {"$(string)$", "int_params: [3, 2] str_params: ['a', 'b', 'c', 'd']", "50", "d"},
      {"$(words)$", "int_params: 1e300 str_params: 'a'", "44",
       "Error in StringTag_44 IndexInStringParams 2147483646 not in bounds StrParams 1"},
      // What a player calls himself is neither a tag nor a placeholder.
      {"$(user_game_nick)$ $(number)$", "sources: 7 int_params: 5", "1", "<lt/>b>$(number)$ 5"},
      {"$(user_game_nick)$", "sources: 8", "1", "User 8 NOT FOUND IN SOURCE USERS"},
      {"A letter about a tag without its row", "", "13", "none"},
  };
  for (const Case& each : cases) {
    EXPECT_EQ(Read(each.title, each.letter, each.tags), each.text) << each.title;
  }
}

// The address is looked for in the fourth string, in the fifth field of the first bracketed group.
// Letter 1 has it there. In letter 2 the first group is one field short, and the complete second
// group doesn't stand in for it. Letter 3 has just three strings.
TEST_F(LetterTexts, NameAPageOnTheWeb) {
  Read("", "str_params: ['', '', '', '[1;2;3;4;https://a.example][1;2;3;4;https://b.example]']", "1");
  Read("", "str_params: ['', '', '', '[1;2;3;https://a.example][1;2;3;4;https://b.example]']", "1");
  Read("", "str_params: ['', '', 'http']", "1");
  EXPECT_EQ(model->Events().at(1)->TryGetInfoPageURL(), "https://a.example");
  EXPECT_FALSE(model->Events().at(2)->TryGetInfoPageURL());
  EXPECT_FALSE(model->Events().at(3)->TryGetInfoPageURL());
}

// Within the first batch the lower sort_order goes first, so 2 comes before 1. Announcement 3
// arrives with the second batch, has no sort_order and is told last. Announcement 2 is in both
// batches but is told once.
TEST(AnnouncementsModel, TellsTheNewsInTheirOrder) {
  const auto dicts = GivenDicts::Read(
      "announcements { announcement_id: 1 sort_order: 5 } announcements { announcement_id: 2 sort_order: 1 }"
      "announcements { announcement_id: 3 }");
  const auto row = [&](int i) { return PartOf(dicts, dicts->announcements(i)); };
  AnnouncementsModel model({}, {});
  model.Add({row(0), row(1)});
  model.Add({row(1), row(2)});
  std::vector<uint64_t> told;
  // The current announcement has to be removed before the next one can be read, and the loop ends
  // when none is left.
  while (!model.IsEmpty()) {
    told.push_back(model.GetCurrent()->announcement_id());
    model.Remove(told.back());
  }
  EXPECT_THAT(told, testing::ElementsAre(2, 1, 3));
}

// Plays the game up to the point where the inbox exists. Post writes a letter on the server,
// Letter waits until the client has it, Open brings up the list, and OpenLetter and HasThings look
// into the letter that is being read.
class Inbox : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    inbox = As<GameEvents>(::Game::Find<GameEventsManager>());
  }

  /// Comes, but for one that nobody can read.
  void Post(uint32_t type, std::vector<int64_t> kinds = {}) {
    server.Do([&] {
      practice::Letter letter{.type = type, .numbers = {1}};
      // Every kind becomes a reward of its own with a single artifact in it.
      for (const int64_t kind : kinds) {
        letter.rewards.push_back(Reward(ARTIFACTS_REWARD, {kind}));
      }
      practice::Post(server, letter);
      ++last;
    });
  }
  // The reference is taken once and looked into on every turn of the wait, so it sees letters that
  // come in meanwhile.
  Ref<GameEventData> Letter(uint64_t id) {
    const auto& letters = inbox->Model()->Events();
    test.RunUntil([&] { return letters.contains(id); });
    return letters.at(id);
  }
  // The half second lets the window settle before something in it is tapped. A failed ASSERT_TRUE
  // leaves this helper but not the test that called it.
  void Open() {
    inbox->Controller()->RequestOpenListView();
    ASSERT_TRUE(test.RunUntil([] { return Windows().HasOpenWindow<GameEventsListWindow>(); }));
    test.Advance(0.5);
  }
  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  // Needs a letter that is open already. The view is looked up anew on each call, so no reference
  // is kept across a change of windows.
  static GameEventReadView& OpenLetter() {
    return *Windows().GetLastWindow<GameEventReadViewWindow>()->GetObject().AllBelow<GameEventReadView>()[0];
  }
  // Waits until the artifacts in the open letter are these kinds in this order. One too many, one
  // missing or two swapped keep it waiting until RunUntil gives up and the result is false.
  bool HasThings(std::vector<uint32_t> kinds) {
    return test.RunUntil([&] {
      std::vector<uint32_t> lying;
      for (const auto& item : OpenLetter().GetObject().AllBelow<ArtifactView>()) {
        lying.push_back(item->Artifact()->ArtikulId());
      }
      return lying == kinds;
    });
  }

  Ref<GameEvents> inbox;
  uint64_t last = 0;
  Finger finger{test};
};

// Letter 91 differs from 93 by its type and 92 by its flags, and both are to be dropped without
// harm to 93. All three come in one push, so once 93 is there the size of the model tells what
// became of the others.
TEST_F(Inbox, LosesOnlyTheLetterThatItCannotRead) {
  ProtoGetEventsListAns news;
  practice::ReadText(
      "events { event_id: 91 type_id: 999 event_expiration_ts: 9999999999999 }"
      "events { event_id: 92 type_id: 1 event_expiration_ts: 9999999999999 flags: 2 }"
      "events { event_id: 93 type_id: 1 event_expiration_ts: 9999999999999 }",
      "the news", news);
  server.Do([&] { server.Push(EVENTS, THERE_IS_NEW_EVENT, news); });
  EXPECT_TRUE(Letter(93));
  EXPECT_EQ(inbox->Model()->Events().size(), 1u);
  EXPECT_EQ(inbox->Model()->TotalNotViewedEventCount(), 1);
}

TEST_F(Inbox, CountsUntilTheListHasShownThem) {
  Post(1);
  Post(4, {21});
  const auto letter = Letter(2);
  // Letter 2 is sent a second time unchanged, and the count goes from 2 to 3: it follows arrivals
  // here and not distinct letters.
  ProtoGetEventsListAns again;
  *again.add_events() = letter->Info();
  server.Do([&] { server.Push(EVENTS, THERE_IS_NEW_EVENT, again); });
  EXPECT_TRUE(test.RunUntil([&] { return inbox->Model()->TotalNotViewedEventCount() == 3; }));
  // Both presses want the same window.
  inbox->Controller()->RequestOpenListView();
  Open();
  EXPECT_EQ(Windows().GetWindows<GameEventsListWindow>().size(), 1u);
  // It opens where there is something to take.
  EXPECT_EQ(inbox->Model()->GetNotViewedEventCount(EventCategoriesDic::BONUSES), 0);
  // What is left is letter 1. Opening the list cleared the count of the category that it opened on
  // and no other; choosing the news in the same window clears the rest.
  EXPECT_EQ(inbox->Model()->GetNotViewedEventCount(EventCategoriesDic::NEWS), 1);
  inbox->OpenListView(EventCategoriesDic::NEWS);
  test.Advance(0.5);
  EXPECT_EQ(Windows().GetWindows<GameEventsListWindow>().size(), 1u);
  EXPECT_EQ(inbox->Model()->TotalNotViewedEventCount(), 0);
}

// Letter 1 holds artifact 21 and is listed as "Done: Before breakfast"; letter 2 holds artifact 3
// and is listed as "Reached: A name of your own".
TEST_F(Inbox, GivesOutWhatLiesInTheOpenLetter) {
  Post(3, {21});
  Post(4, {3});
  Letter(2);
  Open();
  finger.Tap("Reached: A name of your own");
  test.Advance(0.5);
  // The list stays beside it.
  finger.Tap("Done: Before breakfast");
  test.Advance(0.5);
  EXPECT_EQ(Windows().GetWindows<GameEventReadViewWindow>().size(), 1u);
  finger.Tap(OpenLetter().TakeRewardButton());
  EXPECT_TRUE(HasThings({21}));
  // The button was pressed in letter 1, so letter 2 must not be marked along with it.
  EXPECT_FALSE(Letter(2)->IsRewardTaken());
  // Both use the same drop, so that what was left is asked for anew.
  finger.Tap("Reached: A name of your own");
  test.Advance(0.5);
  finger.Tap(OpenLetter().TakeRewardButton());
  EXPECT_TRUE(HasThings({3}));
  // The reward of letter 1 was asked for before, so artifact 21 shows again without another press
  // of the button.
  finger.Tap("Done: Before breakfast");
  EXPECT_TRUE(HasThings({21}));
}

TEST_F(Inbox, TriesAgainAfterALostLine) {
  Post(3, {21});
  const auto letter = Letter(1);
  Open();
  finger.Tap("Done: Before breakfast");
  test.Advance(0.5);
  server.LoseAnswer(EVENTS, GET_EVENT_REWARD);
  finger.Tap(OpenLetter().TakeRewardButton());
  // The button is locked while the request is under way and comes free when no answer arrives, so
  // the player can press it again.
  EXPECT_FALSE(OpenLetter().TakeRewardButton().IsInteractable());
  EXPECT_TRUE(test.RunUntil([&] { return OpenLetter().TakeRewardButton().IsInteractable(); }));
  // Two logins on record, the first one and another, show that the client is connected again
  // before the second press goes out.
  EXPECT_TRUE(test.RunFastUntil([&] { return Count(AUTH2, 1) == 2; }));
  test.Advance(1);
  finger.Tap(OpenLetter().TakeRewardButton());
  EXPECT_TRUE(HasThings({21}));
  // That it was read is told until somebody has heard it, without a word to the player.
  server.LoseAnswer(EVENTS, PROCESS_EVENT);
  inbox->Controller()->HandleEventActions(letter);
  EXPECT_TRUE(test.RunFastUntil([&] { return Count(EVENTS, PROCESS_EVENT) == 2; }));
  test.Advance(1);
  // Only the answer was lost, so the server has heard the first message and may call the second
  // one a repetition. That must stay hidden from the player.
  EXPECT_FALSE(IsShown("PROCESS_EVENT_ERROR/MESSAGE_ALREADY_READ"));
  EXPECT_FALSE(Windows().HasOpenWindow<GameEventReadViewWindow>());
}

// Deleting 1 and reading 3 takes effect in the client at once, so of three unread letters one is
// left while the server has heard nothing. After the new connection letter 4 makes it two, and
// letter 1 doesn't come back.
TEST_F(Inbox, HearsAfterwardsWhatWasWrittenIntoADyingLine) {
  Post(1);
  Post(1);
  Post(1);
  const auto read = Letter(3);
  const auto model = inbox->Model();
  server.SetFaults({.isHolding = true});
  // The server doesn't know yet.
  inbox->Controller()->Delete({Letter(1)});
  inbox->Controller()->Read(read);
  EXPECT_EQ(model->TotalNotViewedEventCount(), 1);
  // New connections are refused before the old one is cut, so the client can't return until letter
  // 4 is posted and Heal lets it in.
  server.Refuse();
  server.Cut();
  Post(1);
  server.Heal();
  EXPECT_TRUE(test.RunFastUntil([&] { return model->Events().contains(4); }));
  EXPECT_EQ(model->TotalNotViewedEventCount(), 2);
  EXPECT_FALSE(model->Events().contains(1));
  // Told again, it is in the archive still.
  ProtoGetEventsListAns again;
  *again.add_events() = read->Info();
  // Letter 5 is a copy of 4 under a new id and travels behind the repeated letter 3. Once it is
  // there, 3 has arrived too, and the count has risen by one for 5 alone.
  again.add_events()->CopyFrom(Letter(4)->Info());
  again.mutable_events(1)->set_event_id(5);
  server.Do([&] { server.Push(EVENTS, THERE_IS_NEW_EVENT, again); });
  EXPECT_TRUE(test.RunUntil([&] { return model->Events().contains(5); }));
  EXPECT_EQ(model->TotalNotViewedEventCount(), 3);
}

TEST_F(Inbox, CanBeReadOnIfNothingPutsTheLetterAway) {
  Post(3, {21});
  // Emptied before the letter is opened, so no action is left that would put it away after its
  // things are taken. The view then has to change to its read state by itself.
  Letter(1)->ActionsOnEvent.clear();
  Open();
  finger.Tap("Done: Before breakfast");
  test.Advance(0.5);
  finger.Tap(OpenLetter().TakeRewardButton());
  ASSERT_TRUE(HasThings({21}));
  test.Advance(0.5);
  finger.Tap("Take all");
  EXPECT_TRUE(
      test.RunUntil([] { return OpenLetter().CurrentState() == GameEventReadViewStates::READ_STATE; }));
}

TEST_F(Inbox, LetsGoOfWhatIsOver) {
  Post(1);
  Letter(1);
  ProtoGetEventsListAns news;
  // Expiry is given in milliseconds of server time, so it is reckoned from the client's idea of
  // that clock.
  const auto now = ::Game::Find<ServerTimeManager>()->GetUnixTimeMilliseconds();
  for (const uint64_t id : {91, 92}) {
    auto& letter = *news.add_events();
    letter.set_event_id(id);
    letter.set_type_id(1);
    letter.set_event_expiration_ts(now + 5000);
  }
  server.Do([&] { server.Push(EVENTS, THERE_IS_NEW_EVENT, news); });
  // Nobody loses the one that he reads.
  inbox->Controller()->SetCurrentReadEvent(Letter(92));
  // Both letters run out at the same moment, so when 91 is gone the time of 92 is over as well. It
  // stays because it is being read, and with letter 1 makes two.
  EXPECT_TRUE(test.RunFastUntil([&] { return !inbox->Model()->Events().contains(91); }));
  EXPECT_EQ(inbox->Model()->Events().size(), 2u);
  EXPECT_EQ(inbox->Model()->TotalNotViewedEventCount(), 2);
}

}  // namespace
