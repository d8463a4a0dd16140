/*
 * Times single views in a small scene: a long list of offers, a price, a balance that changes and
 * a row of rewards. Stage owns the engine, an offscreen surface, the tables and a canvas; Show
 * parses markup, copies it under the canvas and draws one frame, so a view has been through a
 * frame before its loop starts. Purse stands in for the player's money and is shared by the offers
 * and prices.
 */
#include <benchmark/benchmark.h>

#include "data/cost/Payer.h"
#include "engine/draw/Surface.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "views/items/ArtifactView.h"
#include "views/price/Price.h"
#include "views/rewards/RewardsRender.h"

namespace {

// It gives the same balance for each kind of money. Setting the field tells nobody: whoever
// changes it must raise ChangedEvent afterwards.
class Purse final : public Payer {
 public:
  double Balance(MoneyType) const override { return balance; }
  void Refuse(const Money&) override {}
  double balance = 0;
};

class Offer final : public SelectableListElementArgs<> {
 public:
  Ref<ArtifactData> Item;
  Money Cost;
  Ref<Payer> By;
};
// The names given to the two fields must match the field attributes in the markup in Scroll, which
// is where the row gets its views from.
class OfferRow final : public SelectableListElement<Offer> {
  void ApplyArgs() override {
    _item->SetData(Args()->Item);
    _button->Price().Init(Args()->By, Args()->Cost);
  }
  Authored<ArtifactView> _item{"_item"};
  Authored<ButtonWithCost> _button{"_buyButton"};
};
class OfferList final : public ScrollGenericBase<RowViewsHolder<OfferRow>> {};

struct Stage {
  Stage() {
    // The tables and the canvas are members, so they are ready when this body runs.
    SmallGame::Run()->Add<IDictProvider>(tables);
    canvas->Add<Canvas>();
  }
  ~Stage() { Game::SetInstance({}); }

  template <class T>
  Ref<T> Show(const std::string& xml) {
    const auto shown = Templates::Get().Parse(xml)->Copy(canvas.Get())->template Get<T>();
    Frame();
    return shown;
  }
  void Frame() {
    engine.StepFrame();
    surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
  }
  Ref<ArtifactData> Item(int i) const {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    record->set_art_id(i + 1);
    // Only artikuls 1 to 3 are in the tables, so the items take turns: item 4 has art_id 5 and
    // artikul 2.
    record->set_artikul_id(1 + i % 3);
    return ArtifactData::Create(record, {}, *tables);
  }

  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  Ref<GivenDicts> tables = Make<GivenDicts>(
      "artikuls { artikul_id: 1 quality_id: 1 } artikuls { artikul_id: 2 quality_id: 1 } "
      "artikuls { artikul_id: 3 quality_id: 1 } item_qualities { quality_id: 1 }");
  Ref<SceneObject> canvas = SceneObject::New("Canvas");
};

/// A thousand offers with their items and prices fly by, some four new ones in each frame.
void Scroll(benchmark::State& state) {
  Stage stage;
  const auto list = stage.Show<OfferList>(
      "<OfferList at='fill' rowSize='90' spacing='4'><Template field='_row'><OfferRow layout='row' "
      "height='90'>"
      "<ItemView field='_item'/><LivePayButton field='_buyButton' "
      "text='Buy'/></OfferRow></Template></OfferList>");
  const auto purse = Make<Purse>();
  std::vector<Ref<Offer>> offers;
  for (int i = 0; i < 1000; ++i) {
    offers.push_back(Make<Offer>());
    offers.back()->Item = stage.Item(i);
    // Prices run from 100 to 1099 while the purse stays at 0, so no offer can be paid for.
    offers.back()->Cost = Money::FromResource(MoneyType::CRYSTALS, 100 + i);
    offers.back()->By = purse;
  }
  list->SetItems(offers);
  int first = 0;
  for (auto _ : state) {
    // The first row goes 4, 8 and so on to 976, then back to 0. At 976 there are still 24 offers
    // from there to the end.
    first = (first + 4) % 980;
    list->ScrollTo(first);
    stage.Frame();
  }
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);

void SetPrice(benchmark::State& state) {
  Stage stage;
  const auto price = stage.Show<Price>("<LivePrice/>");
  const auto purse = Make<Purse>();
  double cost = 0;
  for (auto _ : state) {
    // The cost grows in each round, so the price never gets the same amount twice in a row.
    price->Init(purse, Money::FromResource(MoneyType::CRYSTALS, ++cost));
  }
}
BENCHMARK(SetPrice)->Unit(benchmark::kMicrosecond);

void ChangeBalance(benchmark::State& state) {
  Stage stage;
  const auto price = stage.Show<Price>("<LivePrice/>");
  const auto purse = Make<Purse>();
  price->Init(purse, Money::FromResource(MoneyType::CRYSTALS, 100));
  for (auto _ : state) {
    // The balance swings between 150 and 0, on either side of the price of 100, so each change
    // turns an affordable price into one that is not, or back.
    purse->balance = 150 - purse->balance;
    purse->ChangedEvent();
  }
  // Without a listener the loop would have timed an empty event, so the run is reported as failed
  // instead of giving a fine number.
  if (purse->ChangedEvent.IsEmpty()) {
    state.SkipWithError("nobody follows the balance");
  }
}
BENCHMARK(ChangeBalance)->Unit(benchmark::kMicrosecond);

void FiveRewards(benchmark::State& state) {
  Stage stage;
  const auto list = stage.Show<RewardsRender>("<SmallRewards/>");
  RewardInfoDecorator resources(protocol::consts::RESOURCES_REWARD);
  // Three values here and two below make the five.
  resources.Params = {5, 6, 7};
  RewardInfoDecorator items(protocol::consts::ARTIFACTS_REWARD);
  items.Params = {1, 2};
  const std::vector<RewardData> rewards{RewardData(resources), RewardData(items)};
  for (auto _ : state) {
    list->SetRewards(rewards).Render();
    // Only SetRewards and Render are timed. The frame between rounds is stepped but not painted,
    // and stays outside the clock.
    state.PauseTiming();
    stage.engine.StepFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(FiveRewards)->Unit(benchmark::kMicrosecond);

}  // namespace

// The markup in Scroll uses both class names as tags.
COMPONENT(OfferRow);
COMPONENT(OfferList);
