#include <benchmark/benchmark.h>

#include "analytics/AnalyticsParts.h"
#include "analytics/own/ZukAnalytics.h"
#include "engine/testing/TestEngine.h"
#include "framework/bus/GiftsScope.h"

namespace {

class SampleListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "sample"; }
  void Init() override {
    On(Bus().GiftsScope, &GiftsScope::GiftSendEvent, "gift_send",
       [](const auto& args, EventProperties& properties) {
         properties = {{"gift_id", args.GiftId}, {"user_id", args.UserId}, {"title", "A bunch of flowers"}};
       });
  }
};

/// What an event costs the frame in which it is raised, from the bus to the service's list.
void RecordEvent(benchmark::State& state, const char* service) {
  const TestEngine engine;
  const auto bus = Make<EventBus>();
  const auto listener = Make<SampleListener>();
  const Ref<IAnalyticsListener> watched = listener;
  watched->SetEventBus(bus);
  watched->Init();
  listener->AddService(AnalyticsParts::Get().Services.at(service)());
  // From here on each record is written down at once.
  ZukAnalytics& own = ZukAnalytics::Instance();
  own.SetUserId(1);
  own.SetUserLevel(12);
  own.SetIsTempUserFlag(false);
  own.SetServerTimeOffset(0);
  for (auto _ : state) {
    bus->GiftsScope->GiftSendEvent.Publish([](auto& args) { args.GiftId = 7; });
  }
  listener->Dispose();
}
BENCHMARK_CAPTURE(RecordEvent, Own, "ZukAnalyticsService")->Iterations(100'000);
BENCHMARK_CAPTURE(RecordEvent, Outside, "AmplitudeAnalyticsService")->Iterations(100'000);

}  // namespace
