/*
 * Sends gifts in a running game, first to a given neighbour and then to players picked from a
 * list. The tests tap or raise the row's event, then count the requests that reached the practice
 * server. Both wait for the gift status before sending anything.
 */
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "liveops/gifts/GiftWindow.h"
#include "liveops/gifts/SelectTargetUserDialog.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModSocial.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/FeatureWindows.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace gifts;
using namespace protocol::social;
using protocol::consts::SOCIAL;

namespace {

class Gifts : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    ASSERT_TRUE(test.RunUntil([] { return bool(Neighbour()); }));
  }

  // Null until the player's isle and the one next to it are there, which is why `SetUp` polls it
  // before a test may use it.
  static Ref<UserData> Neighbour() {
    const auto& world = *::Game::Find<WorldManager>()->Model();
    const auto here = world.CurrentUserIsle();
    const auto isle = here ? world.UserIsleHeap->GetNextIsle(here, 1) : Ref<world::UserIsle>();
    return isle ? isle->Model()->User() : Ref<UserData>();
  }
  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  static GiftRow FirstGift() {
    const Dicts dicts = ::Game::Find<IDictProvider>()->D();
    return PartOf(dicts, dicts->social_gifts(0));
  }
  // Expects exactly one request since the start, so it suits one window per test. The half second
  // after it gives the answer time to arrive.
  void AwaitStatus() {
    ASSERT_TRUE(test.RunUntil([&] { return Count(SOCIAL, GET_GIFTS_STATUS) == 1; }));
    test.Advance(0.5);
  }

  Finger finger{test};
};

TEST_F(Gifts, AreSentOnceHoweverOftenOnePresses) {
  FeatureWindows::Get().ShowGifts(Neighbour());
  AwaitStatus();
  finger.Tap("Send");
  finger.Tap("Send");
  ASSERT_TRUE(test.RunUntil([] { return IsShown("GIFTS/SENT"); }));
  EXPECT_EQ(Count(SOCIAL, SEND_GIFT), 1);
}

TEST_F(Gifts, GoToWhomTheyAreChosenForUntilTheDayIsOver) {
  Windows().Show<GiftWindow>(Make<GiftWindowArgs>(FirstGift()));
  AwaitStatus();
  finger.Tap("Send");
  finger.Tap("Send");
  ASSERT_TRUE(test.RunUntil([] { return Windows().HasOpenWindow<SelectTargetUserDialog>(); }));
  test.Advance(0.5);
  ASSERT_EQ(Windows().GetWindows<SelectTargetUserDialog>().size(), 1u);
  const auto dialog = Windows().GetLastWindow<SelectTargetUserDialog>();
  const auto& rows = dialog->Renderers();
  ASSERT_GE(rows.size(), 5u);
  const auto me = ::Game::Find<UserManager>()->User();
  EXPECT_TRUE(std::ranges::none_of(rows, [&](const auto& row) { return row->Data() == me; }));

  // A row can be sent to as long as it has a button. The button goes at the press, before any
  // answer, and comes back if the server refuses.
  const auto canSend = [&](size_t row) { return bool(rows[row]->GetObject().GetBelow<Button>()); };
  server.OnForNow(SOCIAL, SEND_GIFT, "error_code: -1");
  rows[0]->SelectEvent(rows[0]->Data());
  EXPECT_FALSE(canSend(0));
  ASSERT_TRUE(test.RunUntil([&] { return canSend(0); })) << "it was refused";
  server.Heal();
  // Nobody waits for the others' gifts.
  for (size_t i = 0; i < 5; ++i) {
    // Five gifts go out without waiting for each other and use up the day's limit. Together with
    // the refused one that makes the 6 requests counted below.
    rows[i]->SelectEvent(rows[i]->Data());
    EXPECT_FALSE(canSend(i));
  }
  EXPECT_TRUE(test.RunUntil([] { return IsShown("GIFTS/SEND_GIFT_LIMIT_HAS_BEEN_REACHED"); }));
  EXPECT_EQ(Count(SOCIAL, SEND_GIFT), 6);
  // With the limit reached there is nobody left to choose, so the list is hidden.
  EXPECT_FALSE(dialog->UsersList().IsActive());
  // It has no window of its own to live on in.
  Windows().Close<GiftWindow>(WindowCloseReason::unknown);
  EXPECT_FALSE(Windows().HasOpenWindow<SelectTargetUserDialog>());
}

}  // namespace
