/*
 * Measures scrolling through a long ranking of clans, one row further in each pass. The rows' data
 * and the list are made once, and a first frame lays them out before the loop. Each pass then
 * scrolls, steps the engine and gathers the picture, and hands over the processor time of these
 * three.
 */
#include <benchmark/benchmark.h>

#include "bench/DrawCanvases.h"
#include "clans/office/VacanciesView.h"
#include "engine/draw/Surface.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/ui/InterfaceApp.h"

namespace {

/// A thousand clans pass by, a row in each frame, without the graphics driver's share.
void ScrollClans(benchmark::State& state) {
  constexpr int CLANS = 1000;
  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  InterfaceApp app;
  const Dicts dicts = GivenDicts::Read("cults { cult_id: 1 } clan_cults { clan_cult_id: 1 }");
  std::vector<Ref<ClanInRatingListElementArgs>> clans;
  for (uint32_t place = 1; place <= CLANS; ++place) {
    const auto clan = std::make_shared<protocol::rating::ClanInRating>();
    clan->set_position(place);
    // Falls as the place grows, from 99,999 for the first to 99,000 for the last.
    clan->set_rating_value(100'000 - place);
    clan->mutable_clan_info()->set_clan_id(place);
    // The one cult that the dictionaries above have a row for.
    clan->mutable_clan_info()->set_cult_id(1);
    clan->mutable_clan_info()->set_title("Clan " + std::to_string(place));
    clans.push_back(Make<ClanInRatingListElementArgs>(clan, dicts));
  }
  // The list is 410 high and a row takes 54 and a spacing of 7, so about seven rows are seen at a
  // time.
  const auto canvas = Templates::Get()
                          .Parse(
                              "<Canvas><ClansInRatingsScrollView at='center' size='780 410' spacing='7' "
                              "rowSize='54'><Template field='_row'><ClanInRating/></Template>"
                              "</ClansInRatingsScrollView></Canvas>")
                          ->Copy(&World::Get().Root());
  const auto list = canvas->GetBelow<ClansInRatingsScrollView>();
  list->SetItems(clans);
  engine.StepFrame();
  int row = 0;
  for (auto _ : state) {
    // Starts with row 1, goes up to 989 and then back to 0. Stopping short of the end leaves ten
    // rows after the last target, more than fit into the list, so there is still something to
    // scroll.
    row = (row + 1) % (CLANS - 10);
    const double begin = ThreadTime();
    list->ScrollTo(row);
    engine.StepFrame();
    const double end = DrawCanvases(surface);
    state.SetIterationTime(end - begin);
  }
}
BENCHMARK(ScrollClans)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
