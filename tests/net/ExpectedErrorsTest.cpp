/*
 * Feeds error codes to the client's catalogues and checks what the player is then shown or what
 * the client does next. The fixture puts recorders in place of the hooks in PlayerNotices and
 * FeatureCalls: texts and the names of windows go to shown, whole dialogs to dialogs, and calls
 * counts callbacks. A test hands a code to one catalogue or to a chain, compares what was recorded
 * and may press a button of a recorded dialog. The hooks are global and hold this, so the
 * destructor has to empty them.
 */
#include <gmock/gmock.h>

#include "engine/EnumNames.h"
#include "engine/testing/TestEngine.h"
#include "engine/text/Format.h"
#include "framework/bus/BillingScope.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/ClanErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/ItemErrors.h"
#include "net/errors/LoginErrors.h"
#include "net/errors/WorldErrors.h"
#include "net/PlayerNotices.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/ModAuth.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModWorld.pb.h"

namespace {

using namespace ExpectedErrorsHandler;
using protocol::ResourceSet;
using protocol::auth2::LoginCmd;
using protocol::auth2::RegisterCmd;
using std::make_shared;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Shown = std::vector<std::string>;

ResourceSet Resources(double diamonds, double crystals, double energy = 0) {
  ResourceSet resources;
  resources.set_money_real(diamonds);
  resources.set_money_game(crystals);
  resources.set_energy(energy);
  return resources;
}

/// What is shown for texts whose last word is a key.
Shown Read(Shown texts) {
  for (std::string& text : texts) {
    // Without a space or bracket find_last_of gives npos, and npos + 1 wraps to 0, so the whole
    // text is the key. For "Boss ERRORS/BOSS/TEAM_NOT_FOUND" begin is 5, for
    // "[CRAFT/NOT_ENOUGH_SLOTS]" it is 1.
    const size_t begin = text.find_last_of(" [") + 1;
    // With no closing bracket the size is far too large, and substr and replace both cut it at the
    // end of the text. A last word such as the 1 in "no resource 1" is looked up as well and has
    // to come back unchanged.
    const size_t size = text.find(']', begin) - begin;
    const std::string key = text.substr(begin, size);
    text.replace(begin, size, GameLocalization::GetValue(key));
  }
  return texts;
}

class ExpectedErrorsTest : public testing::Test {
 protected:
  ExpectedErrorsTest() {
    PlayerNotices::Get().ShowToast = [this](ToastTheme theme, const std::string& text) {
      // An error toast is noted bare, any other with its theme in front, so a test can tell from
      // "Boss ..." which theme was used.
      shown.push_back((theme == ToastTheme::Error ? "" : std::string(EnumName(theme)) + " ") + text);
    };
    PlayerNotices::Get().ShowDialog = [this](const DialogNotice& notice) {
      // Kept twice: whole, so that a test can press its buttons, and as a bracketed text in shown,
      // where its place among the toasts can be seen. No window is made, so the catalogues get a
      // null pointer back.
      dialogs.push_back(notice);
      shown.push_back("[" + notice.Description + "]");
      return nullptr;
    };
    FeatureCalls& calls = FeatureCalls::Get();
    calls.ShowNotEnoughResourcesWindow = [this](protocol::consts::Resources resource) {
      shown.push_back("no resource " + std::to_string(resource));
    };
    calls.ShowRequirementsWindow = [this](const auto&, const auto&, const auto&, const std::string& title) {
      shown.push_back("requirements " + title);
    };
    calls.ShowNotAvaliableSlotsWindow = [this](int count) {
      shown.push_back("slots " + std::to_string(count));
    };
    calls.ResourcesAsText = [](const ResourceSet& resources) {
      return ToText(resources.money_real()) + " diamonds " + ToText(resources.money_game()) + " crystals";
    };
    calls.ShowFeedbackForm = [this](int theme) { shown.push_back("feedback " + std::to_string(theme)); };
    calls.MedalTitle = [](uint32_t id) { return "medal " + std::to_string(id); };
    // Tests rely on these two numbers: 7 is the difference told in the text about levels, and 1 is
    // the isle the player is sent to when no other is offered.
    calls.ShoppingLevelsDiff = [] { return 7; };
    calls.UserId = [] { return 1; };
  }
  ~ExpectedErrorsTest() override {
    PlayerNotices::Get() = {};
    FeatureCalls::Get() = {};
  }

  // No test clears the log, so they compare running totals: 1 after the first unknown code, 2
  // after the second.
  size_t UnhandledCount() const {
    return static_cast<size_t>(std::count_if(test.log.begin(), test.log.end(), [](const Log::Entry& entry) {
      return entry.text.find("UnhandledError -> ErrorCode:") != std::string::npos;
    }));
  }

  TestEngine test;
  Shown shown;
  std::vector<DialogNotice> dialogs;
  int calls = 0;
  Callback<void()> call = [this] { ++calls; };
};

// The result tells whether the code was an error, not whether a catalogue knew it: 0 and 1 give
// false, yet -777, known to neither, gives true and is logged. Both catalogues know -13, so their
// order decides between the resource window and the Boss toast, while -2 passes billing and
// reaches the second.
TEST_F(ExpectedErrorsTest, TheFirstCatalogueThatKnowsTheCodeTakesIt) {
  EXPECT_FALSE(HandleErrorChain(0, ExpectedBillingErrors()));
  EXPECT_FALSE(HandleErrorChain(1, ExpectedCombatErrors(call)));
  EXPECT_THAT(shown, IsEmpty());

  EXPECT_TRUE(HandleErrorChain(-13, ExpectedBillingErrors(), ExpectedBossErrors()));
  EXPECT_TRUE(HandleErrorChain(-13, ExpectedBossErrors(), ExpectedBillingErrors()));
  EXPECT_TRUE(HandleErrorChain(-2, ExpectedBillingErrors(), ExpectedBossErrors()));
  EXPECT_EQ(shown, Read({"no resource 1", "Boss ERRORS/BOSS/LICENSE_PAYMENT_ERROR",
                         "Boss ERRORS/BOSS/TEAM_NOT_FOUND"}));
  EXPECT_EQ(UnhandledCount(), 0);

  shown.clear();
  EXPECT_TRUE(HandleErrorChain(-777, ExpectedBillingErrors(), ExpectedBossErrors()));
  EXPECT_EQ(UnhandledCount(), 1);
  // This one logs what it doesn't know, so the next isn't asked.
  EXPECT_TRUE(HandleErrorChain(-13, ExpectedPortalCommonErrors(), ExpectedBillingErrors()));
  EXPECT_EQ(UnhandledCount(), 2);
  EXPECT_THAT(shown, IsEmpty());
}

// Handle is called directly here, without a chain. An empty list with true is a code that is taken
// in silence; with false the catalogue leaves it alone, and in a chain the next one would be
// asked. A row with two texts, such as -50, shows a dialog and then a toast.
TEST_F(ExpectedErrorsTest, EachCodeIsToldInItsWay) {
  struct Case {
    std::shared_ptr<ExpectedDefaultError> catalogue;
    int code;
    Shown shown;
    bool isHandled = true;
  };
  using Stacks = ExpectedStackableChangesErrors;
  for (const auto& [catalogue, code, expected, isHandled] : std::vector<Case>{
           {make_shared<Stacks>(Stacks::Action::MERGE), -2, {"STACKABLE_CHANGES_ERRORS/CANT_MERGE"}},
           {make_shared<Stacks>(Stacks::Action::SPLIT), -2, {"STACKABLE_CHANGES_ERRORS/CANT_SPLIT"}},
           {make_shared<Stacks>(), -2, {"STACKABLE_CHANGES_ERRORS/CANT_SPLIT"}},
           {make_shared<Stacks>(), -10000, {"STACKABLE_CHANGES_ERRORS/USER_IN_COMBAT"}},
           {make_shared<Stacks>(), -4, {"slots 1"}},
           {make_shared<ExpectedFromUser2ShopErrors>(), -10, {"ExpectedFromUser2ShopErrors: UserInCombat"}},
           {make_shared<ExpectedSendGiftErrors>(), -4, {}},
           {make_shared<ExpectedSendGiftErrors>(), -5, {}, false},
           {make_shared<ExpectedStartCraftErrors>(), -3, {"[CRAFT/NOT_ENOUGH_SLOTS]"}},
           {make_shared<ExpectedCaveErrors>(), -6, {"SEARCH_CAVE_ERRORS/ACCUPIED_BY_MONSTER"}},
           {make_shared<ExpectedCaveErrors>(), -14, {"no resource 2"}},
           {make_shared<ExpectedGetUserIsleInfoErrors>(nullptr),
            -2,
            {"[GET_USER_ISLE_ERRORS/NO_NEED_USERS/DESC]"}},
           {make_shared<ExpectedJoinBlitzTournamentErrors>(),
            -50,
            {"[TOURNAMENTS/SOFT_STOP_NOW]", "Tournaments TOURNAMENTS/SOFT_STOP_NOW"}},
           {make_shared<ExpectedPortalBetsErrors>(), -2, {}},
           {make_shared<ExpectedClanBillingErrors>(), -17, {}, false},
           {make_shared<ExpectedClanBillingErrors>(), -15, {"[CLANS/OFFICE/NOT_ENOUGH_RESOURCES_TITLE]"}},
           {make_shared<ExpectedClanWarErrors>(),
            -64,
            {"CLANS/CLAN_WARS/ERRORS/CANCEL_ACCELERATION_BEFORE_PAYOFF"}},
           {make_shared<ExpectedClanWarErrors>(), -7, {}, false},
           {make_shared<ExpectedCreateClanErrors>(), -5, {}, false},
           {make_shared<ExpectedChatSendMessageErrors>(1500), -30, {}},
           {make_shared<ExpectedSetEmailErrors>(), -500, {"SetEmail Unhandled errorCode: -500"}},
           {make_shared<ExpectedSetEmailErrors>(), -202, {"PASS_TO_LONG"}},
           {make_shared<ZnExpectedGetPaymentDataErrors>(), -5, {}},
           {make_shared<ZnExpectedGetPaymentDataErrors>(),
            -13,
            {"[BILLING/OUT_OF_STOCK_WINDOW_DESCRIPTION]"}},
       }) {
    shown.clear();
    EXPECT_EQ(catalogue->Handle(code), isHandled) << code << testing::PrintToString(expected);
    EXPECT_EQ(shown, Read(expected));
  }
  EXPECT_EQ(ExpectedClanWarErrors::GetClanWarErrorLocalization(-64, true),
            GameLocalization::GetValue("CLANS/CLAN_WARS/ERRORS/PAYOFF_NOT_ALLOWED_IN_BLITZ_MODE"));
}

// Each row's text is replaced by its placeholder alone, so what is shown is just the value put in.
// 1500 ms becomes 1.5, and 5'400'000 ms becomes the 5400 seconds that Format takes. The cooldown
// comes twice because one catalogue tells it in a dialog, in brackets, and the other in a toast.
TEST_F(ExpectedErrorsTest, TextsNameWhatTheyAreAbout) {
  protocol::services::ProtoChangeAprAns changeApr;
  changeApr.add_medal_id(5);
  changeApr.add_medal_id(9);
  const auto answer = std::make_shared<protocol::services::ProtoChangeAprAns>(changeApr);
  struct Case {
    const char* key;
    const char* text;
    std::function<void()> refuse;
    std::string shown;
  };
  for (const auto& [key, text, refuse, expected] : std::vector<Case>{
           {"CHANGE_APR_ERRORS/USER_HAS_PROHIBITING_MEDAL", "$(medal_titles)$",
            [&] { ExpectedChangeAprErrors(answer).Handle(-8); }, "medal 5, medal 9"},
           {"BUY_ARTIFACT_ERRORS/USER_LEVELS_DIFFERENCE_TOO_BIG", "$(diff)$",
            [] { ExpectedBuyArtifactErrors().Handle(-6); }, "7"},
           {"VORTEX/COMBAT/ERRORS/INSUFFICIENT_CONDITIONS", "$(min_level)$",
            [] { ExpectedVortexCombatErrors({}, 12).Handle(-1100); }, "12"},
           {"CHAT/SEND_MESSAGE_TOO_QUICKLY", "$(interval)$",
            [] { ExpectedChatSendMessageErrors(1500).Handle(-50); }, "Chat 1.5"},
           {"CLANS/ERRORS/JOIN/COOLDOWN_IS_ACTIVE", "$(cooldown)$",
            [] { ExpectedPutJoinRequestErrors(5'400'000).Handle(-5); }, "[" + TimeUtils::Format(5400) + "]"},
           {"CLANS/ERRORS/JOIN/COOLDOWN_IS_ACTIVE", "$(cooldown)$",
            [] { ExpectedCreateClanErrors(5'400'000).Handle(-5); }, TimeUtils::Format(5400)},
       }) {
    google::protobuf::RepeatedPtrField<protocol::dic::UIStringDic> rows;
    protocol::dic::UIStringDic& row = *rows.Add();
    row.set_key(key);
    row.set_value(text);
    GameLocalization::UpdateLocalization(rows);
    shown.clear();
    refuse();
    EXPECT_THAT(shown, ElementsAre(expected)) << key;
  }
}

TEST_F(ExpectedErrorsTest, ChecksSayWhatIsShortFirst) {
  EXPECT_TRUE(ExpectedBillingErrors::Check(Resources(5, 5), Resources(5, 5)));
  EXPECT_THAT(shown, IsEmpty());
  // Both prices lack crystals and energy, and the first lacks diamonds too. Each check opens a
  // single window, and as the two numbers differ, diamonds are named before the rest.
  EXPECT_FALSE(ExpectedBillingErrors::Check(Resources(5, 5), Resources(6, 6, 1)));
  EXPECT_FALSE(ExpectedBillingErrors::Check(Resources(5, 5), Resources(5, 6, 1)));
  EXPECT_THAT(shown, ElementsAre("no resource 2", "no resource 1"));

  EXPECT_TRUE(ExpectedClanBillingErrors::Check(Resources(5, 5), Resources(5, 5)));
  std::string deficient;
  FeatureCalls::Get().ShowClanTreasury = [&](const ResourceSet& resources) {
    deficient = FeatureCalls::Get().ResourcesAsText(resources);
  };
  // Against a price of 7 and 2 he has 2 diamonds too few and 3 crystals too many; the surplus
  // counts as 0, not as -3. The treasury is reached through the dialog's button.
  EXPECT_FALSE(ExpectedClanBillingErrors::Check(Resources(5, 5), Resources(7, 2)));
  dialogs.back().Buttons[0].Action();
  EXPECT_EQ(deficient, "2 diamonds 0 crystals");
}

TEST_F(ExpectedErrorsTest, ABanIsToldAlsoBeforeItIsKnown) {
  protocol::auth::BanInfo ban;
  bool isKnown = false;
  FeatureCalls::Get().BanInfo = [&] {
    // A new copy at each question, so changes made to ban below reach the next dialog.
    return isKnown ? Shared<const protocol::auth::BanInfo>(std::make_shared<protocol::auth::BanInfo>(ban))
                   : nullptr;
  };
  FeatureCalls::Get().PayOffBan = [this] { ++calls; };
  // Counts the paragraphs of the text, one more than its separators, or 0 when it is empty. An
  // unknown ban gives 0, a known one 2; the largest possible date drops one, and a price without a
  // date adds one, together with a second button that pays.
  const auto parts = [&] {
    EXPECT_TRUE(HandleErrorChain(-16, ExpectedBillingErrors()));
    const std::string& text = dialogs.back().Description;
    size_t count = !text.empty();
    for (size_t at = 0; (at = text.find("<br><br>", at)) != std::string::npos; ++at) {
      ++count;
    }
    return count;
  };
  EXPECT_EQ(parts(), 0);
  isKnown = true;
  EXPECT_EQ(parts(), 2);
  EXPECT_EQ(dialogs.back().Buttons.size(), 1);
  ban.set_expiration_date(std::numeric_limits<uint64_t>::max());
  EXPECT_EQ(parts(), 1) << "for ever is no date";
  ban.clear_expiration_date();
  *ban.mutable_payoff_price() = Resources(5, 0);
  EXPECT_EQ(parts(), 3);
  ASSERT_EQ(dialogs.back().Buttons.size(), 2);
  dialogs.back().Buttons[1].Action();
  EXPECT_EQ(calls, 1);
}

TEST_F(ExpectedErrorsTest, ARefusedFightIsEnded) {
  EXPECT_TRUE(HandleErrorChain(-13, ExpectedCombatBillingErrors(call), ExpectedArenaCombatErrors(call)));
  EXPECT_THAT(shown, ElementsAre("no resource 1"));
  EXPECT_EQ(calls, 1);
  shown.clear();
  EXPECT_TRUE(HandleErrorChain(-90, ExpectedCombatBillingErrors(call), ExpectedThemeDuelCombatErrors(call)));
  // Read would not do here: this key has a space in it, and only the -90 behind it would be looked
  // up.
  EXPECT_THAT(shown, ElementsAre(GameLocalization::GetValue("ERRORS/COMBAT/UNHANDLED/CODE: -90"),
                                 GameLocalization::GetValue("ERRORS/COMBAT/THEMEDUEL_COMBAT_END")));
  EXPECT_EQ(calls, 2);
  shown.clear();
  EXPECT_TRUE(HandleErrorChain(-1100, ExpectedCombatErrors(call)));
  EXPECT_TRUE(HandleErrorChain(-200, ExpectedCombatErrors(call)));
  EXPECT_EQ(shown,
            Read({"ERRORS/COMBAT/INSUFFICIENT_CONDITIONS", "[ERRORS/COMBAT/COMBAT_REQUEST_IS_NOT_BE_STARTED]",
                  "ERRORS/COMBAT/COMBAT_REQUEST_IS_NOT_BE_STARTED"}));
  // Each refused fight runs the callback once, whichever catalogue took the code and however many
  // texts it showed: -200 alone shows two.
  EXPECT_EQ(calls, 4);
}

TEST_F(ExpectedErrorsTest, DismantlingMakesRoomAndTriesAgain) {
  std::vector<int> counts;
  // Answers at once, as if room had been made, so the callback for another try runs within the
  // same call.
  FeatureCalls::Get().ResolveEmptySlots = [&](int count, const Callback<void()>& whenFree) {
    counts.push_back(count);
    whenFree();
  };
  const auto dismantle = [this](int code) {
    return HandleErrorChain(code, ExpectedBillingErrors(), ExpectedCraftErrors(call),
                            ExpectedRequirementsErrors({}, {}), ExpectedTargetRequirementsErrors({}, {}),
                            ExpectedItemErrors());
  };
  // The count is what lies beyond 1000: 3 for -1003 and 1999 for -2999. The codes -1000 and -999
  // are about requirements instead, and -3000 is already unknown.
  EXPECT_TRUE(dismantle(-1003));
  EXPECT_TRUE(dismantle(-2999));
  EXPECT_THAT(counts, ElementsAre(3, 1999));
  EXPECT_EQ(calls, 2);
  EXPECT_TRUE(dismantle(-1000));
  EXPECT_TRUE(dismantle(-999));
  EXPECT_EQ(shown, Read({"requirements ", "requirements REQUIREMENTS_WINDOW/REQUIREMENTS_TARGET_TITLE"}));
  EXPECT_EQ(UnhandledCount(), 0);
  EXPECT_TRUE(dismantle(-3000));
  // The smallest int has no positive counterpart, so negating it to get a count would overflow; it
  // has to be logged like any unknown code.
  EXPECT_TRUE(dismantle(std::numeric_limits<int>::min()));
  EXPECT_EQ(UnhandledCount(), 2);
  EXPECT_EQ(counts.size(), 2);
}

TEST_F(ExpectedErrorsTest, AFullIsleOffersTheNextOne) {
  uint64_t target = 0;
  FeatureCalls::Get().GoToUserIsle = [&](uint64_t userId) { target = userId; };
  auto answer = std::make_shared<protocol::world::ProtoGetUserIsleInfoAns>();
  // The answer is shared and grows between the calls, while each call builds a new catalogue. The
  // button leads to the second isle listed: with 10 alone there is none and the player goes to his
  // own, 1; with 10, 20 and 30 he goes to 20.
  const auto next = [&] {
    EXPECT_TRUE(HandleErrorChain(-3, ExpectedGetUserIsleInfoErrors(answer)));
    EXPECT_FALSE(dialogs.back().ShowCloseButton);
    dialogs.back().Buttons[0].Action();
    return target;
  };
  answer->add_isle_data()->mutable_current_user_isle_info()->set_user_id(10);
  EXPECT_EQ(next(), 1) << "one's own";
  answer->add_isle_data()->mutable_current_user_isle_info()->set_user_id(20);
  answer->add_isle_data()->mutable_current_user_isle_info()->set_user_id(30);
  EXPECT_EQ(next(), 20);
}

TEST_F(ExpectedErrorsTest, AnUnpreparedPurchaseIsReported) {
  const auto scope = Make<BillingScope>();
  std::string payload;
  scope->BuyOptionErrorEvent +=
      [&](const BillingScope::BuyOptionErrorEventArgs& args) { payload = args.DevPayload; };
  auto answer = std::make_shared<protocol::services::ProtoGetPaymentDataAns>();
  answer->set_error_code(-5);
  answer->set_json_payload("{}");
  // The refusal goes out through the scope's event, with the payload of the answer unchanged, and
  // the player sees nothing.
  EXPECT_TRUE(HandleErrorChain(-5, GoogleExpectedGetPaymentDataErrors(scope, answer, {})));
  EXPECT_EQ(payload, "{}");
  EXPECT_THAT(shown, IsEmpty());
}

TEST_F(ExpectedErrorsTest, OnlyAnUnknownPlayerGoesOnToRegister) {
  int updates = 0;
  FeatureCalls::Get().RequireAppUpdate = [&] { ++updates; };
  struct Case {
    protocol::auth2::LoginCmd_Result result;
    bool isFailed;
    bool isContinued;
    size_t dialogs;
  };
  for (const auto& [result, isFailed, isContinued, count] : std::vector<Case>{
           {LoginCmd::OK, false, false, 0},
           {LoginCmd::USER_NOT_FOUND, true, true, 0},
           {LoginCmd::CANT_VERIFY, true, false, 1},
           {LoginCmd::OLD_CLIENT, true, false, 0},
           {LoginCmd::TOKEN_EXPIRED, true, false, 1},
           {LoginCmd::GOTO_ANOTHER_CASTLE, true, false, 0},
           {LoginCmd::USER_BANNED, true, false, 1},
       }) {
    dialogs.clear();
    // Set to the opposite of what is expected, so the check below fails if TryHandle leaves it
    // untouched, even for OK.
    bool continued = !isContinued;
    EXPECT_EQ(ExpectedLoginErrors::TryHandle(result, continued), isFailed);
    EXPECT_EQ(continued, isContinued) << result;
    EXPECT_EQ(dialogs.size(), count) << result;
  }
  EXPECT_EQ(updates, 1);
  EXPECT_FALSE(ExpectedRegistrationErrors::TryHandle(RegisterCmd::OK));
  EXPECT_TRUE(ExpectedRegistrationErrors::TryHandle(RegisterCmd::NICK_ALREADY_EXISTS));
  EXPECT_TRUE(ExpectedRegistrationErrors::TryHandle(RegisterCmd::CANT_VERIFY));
  EXPECT_THAT(shown.back(), HasSubstr("CantVerify"));
  EXPECT_EQ(dialogs.back().Buttons.size(), 1) << "the form below it is still there";
}

TEST_F(ExpectedErrorsTest, AfterTheTestModeTheLoginIsTriedAgain) {
  FeatureCalls::Get().RequestLogin = [this] { ++calls; };
  bool isContinued = false;
  ExpectedLoginErrors::TryHandle(LoginCmd::TEST_MODE, isContinued);
  // Ten seconds with the dialog open bring nothing; the wait starts when it is closed and ends
  // between 2.9 and 3.1 seconds later.
  test.Advance(10);
  EXPECT_EQ(calls, 0);
  dialogs.back().Closed();
  test.Advance(2.9);
  EXPECT_EQ(calls, 0);
  test.Advance(0.2);
  EXPECT_EQ(calls, 1);
}

}  // namespace
