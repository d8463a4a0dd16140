/*
 * Follows events from publishing to their listeners and checks the properties that event arguments
 * report to analytics. Publish takes a callback that fills the arguments, and handlers are
 * attached through a Subscriptions object or directly with +=. EventSources holds functions that
 * read the classes defined here, so they must be set before GetEventProperties needs them.
 */
#include <gmock/gmock.h>

#include "engine/Subscriptions.h"
#include "framework/bus/AuthScope.h"
#include "framework/bus/BillingScope.h"
#include "framework/bus/ClansScope.h"
#include "framework/bus/EventSources.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/bus/GiftsScope.h"
#include "framework/bus/PlatformSpecificScope.h"
#include "framework/bus/PortalsScope.h"
#include "framework/EventBus.h"
#include "protocol/Common.pb.h"

using testing::ElementsAre;

// Stand for the classes of the folders above.
class IAuthDataProvider : public Object {};
namespace liveevents {
class GdEventData : public Object {};
class GameActivityData : public Object {};
class MilestoneData : public Object {};
}  // namespace liveevents

namespace {

// Records gift ids, and 0 for a golem, in a single list, so that one comparison shows which
// handlers ran and in what order.
struct Listener : Object {
  void HandleGift(const GiftsScope::GiftsEventArgs& args) { gifts.push_back(args.GiftId); }
  void HandleGolem() { gifts.push_back(0); }
  std::vector<uint32_t> gifts;
};

TEST(EventBus, TellsSubscribersUntilItsEnd) {
  auto bus = Make<EventBus>();
  auto listener = Make<Listener>();
  // Without a subscriber the callback must not run, which spares publishers the work of filling
  // arguments.
  bus->GiftsScope->GiftSendEvent.Publish([](auto&) { FAIL() << "nobody listens"; });

  Subscriptions subscriptions;
  subscriptions.Listen(bus->GiftsScope, &GiftsScope::GiftSendEvent, {listener, &Listener::HandleGift});
  bus->ClansScope->TakeGolemOutEvent += {listener, &Listener::HandleGolem};
  const auto publish = [&] {
    // Goes through Instance on purpose: the listener subscribed on the bus made above, so both
    // must be the same object.
    EventBus::Instance().GiftsScope->GiftSendEvent.Publish([](auto& args) { args.GiftId = 7; });
    bus->ClansScope->TakeGolemOutEvent.Publish();
  };
  publish();
  EXPECT_THAT(listener->gifts, ElementsAre(7, 0));
  // After Dispose, publishing reaches nobody, and clearing the subscriptions late must still work.
  // The final count of 1 is the test's own reference, which shows that both handlers have let go
  // of the listener.
  bus->Dispose();
  publish();
  subscriptions.Clear();
  EXPECT_EQ(listener->gifts.size(), 2u);
  EXPECT_EQ(listener->RefCount(), 1);
}

TEST(EventBus, ArgumentsDescribeThemselvesToAnalytics) {
  auto& sources = EventSources::Get();
  // The largest 64-bit id is expected as text with all its digits; a double couldn't hold it
  // exactly.
  sources.UserId = [](const IAuthDataProvider&) { return ~uint64_t{0}; };
  sources.EventTitle = [](const auto&) { return "Feast"; };
  sources.EventId = [](const auto&) { return 4u; };
  sources.ActivityText = [](const auto&) { return "Cook"; };
  sources.ActivityUri = [](const auto&) { return "app/craft"; };

  AuthScope::BaseAuthEventArgs login;
  login.Provider = Make<IAuthDataProvider>();
  EXPECT_EQ(login.GetEventProperties(), (EventProperties{{"game_user_id", "18446744073709551615"}}));

  GdEventsScope::Args event;
  event.Evt = Make<liveevents::GdEventData>();
  EXPECT_EQ(event.GetEventProperties(), (EventProperties{{"event_name", "Feast"}, {"event_id", 4u}}));
  // The activity's name and address are added only once an activity is set.
  event.GameActivity = Make<liveevents::GameActivityData>();
  EXPECT_EQ(event.GetEventProperties(),
            (EventProperties{
                {"event_name", "Feast"}, {"event_id", 4u}, {"activity_name", "Cook"}, {"uri", "app/craft"}}));

  PlatformSpecificScope::AppsFlyerEventArgs data;
  data.AfProperties.Set("campaign", "spring");
  EXPECT_EQ(data.GetEventProperties(), data.AfProperties);
  // The error text joins the given properties only when it isn't empty.
  data.ErrorText = "offline";
  EXPECT_EQ(data.GetEventProperties(), (EventProperties{{"campaign", "spring"}, {"error_text", "offline"}}));
}

// Amounts go from double to int64_t by cutting towards zero, so 2.9 gives 2 and -2.9 gives -2. A
// plain cast of 1e300 or NaN would be undefined, so the first is held at the maximum and the
// second becomes 0.
TEST(EventBus, PortalAmountsAreCutOff) {
  protocol::ResourceSet price;
  price.set_money_real(2.9);
  price.set_money_game(-2.9);
  price.set_energy(1e300);
  price.set_colossus_fragments(std::numeric_limits<double>::quiet_NaN());
  PortalsScope::BattleBeginEventArgs args;
  args.SetPrice(price);
  EXPECT_EQ(args.AmountDiamonds, 2);
  EXPECT_EQ(args.AmountCrystals, -2);
  EXPECT_EQ(args.AmountEnergy, std::numeric_limits<int64_t>::max());
  EXPECT_EQ(args.AmountFragments, 0);
}

}  // namespace
