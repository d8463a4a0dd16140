/*
 * Opens the event's window and puts its three tabs together. Ranking and shop get controllers of
 * their own that the window owns, whereas the rules tab uses the shared one of `ThemeDuels`. The
 * event is read once on opening and serves the title, the ranking and the report of the opening.
 * Afterwards the window watches for the event's end.
 */
#include "competition/themeduel/ThemeDuelWindow.h"

#include "competition/themeduel/ThemeDuels.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/Game.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicLiveEvents.pb.h"

COMPONENT(ThemeDuelWindow);

namespace {

// The same number names a page in `Add`, its tab in `TabOf` and the page shown first, so all three
// have to go through here.
constexpr uint32_t IdOf(ThemeDuelTargets target) { return static_cast<uint32_t>(target); }

Ref<TabBarItemData<>> TabOf(ThemeDuelTargets target, std::string_view title) {
  return Make<TabBarItemData<>>(GameLocalization::GetValue(title), IdOf(target));
}

}  // namespace

void ThemeDuelWindow::OnShow(ThemeDuelWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto duels = Game::Instance()->Get<ThemeDuels>();
  const auto event = duels->CurrentThemeDuel();
  ShowEvent(event);
  Listen(duels->Events(), &ThemeDuelStateEvents::CurrentThemeDuelChanged,
         {this, &ThemeDuelWindow::HandleEvent});

  const auto rating = Own(Make<ThemeDuelRatingController>(
      Make<ThemeDuelRatingModel>(duels->Model()->User(), event), Make<RatingEvents>()));
  const auto shop = Own(Make<ThemeDuelShopController>(duels));
  const auto pages = Own(Make<TabPages>());
  pages->Add<ThemeDuelRulesMediator>(IdOf(ThemeDuelTargets::Rules), _rulesTab, duels->Controller());
  pages->Add<ThemeDuelRatingMediator>(IdOf(ThemeDuelTargets::Rating), _ratingTab, rating);
  pages->Add<ThemeDuelShopMediator>(IdOf(ThemeDuelTargets::Shop), _shopTab, shop);
  pages->Init(
      _tabBar,
      {TabOf(ThemeDuelTargets::Rules, "THEMEDUEL/RULES"), TabOf(ThemeDuelTargets::Rating, "THEMEDUEL/RATING"),
       TabOf(ThemeDuelTargets::Shop, "THEMEDUEL/SHOP")},
      IdOf(args.TargetForShow));

  EventBus::Instance().ThemeDuelScope->OpenWindowEvent.Publish([&](auto& opened) {
    // 0 reports an opening without an event.
    opened.EventId = event ? static_cast<int64_t>(event->id()) : 0;
    opened.OpenReasonSource = args.Source;
  });
}

void ThemeDuelWindow::ShowEvent(const Row<protocol::dic::ThemeDuelDic>& event) {
  _eventTitle->SetText(event ? ThemeDuelDicExt::GetTitle(*event) : "");
  _host->SetAssetId(event ? ThemeDuelDicExt::GetAprImgAssetId(*event) : "");
}

void ThemeDuelWindow::HandleEvent(const Row<protocol::dic::ThemeDuelDic>& event) {
  // Only the end is acted on; a change to another event leaves title and ranking as they were on
  // opening.
  if (!event) {
    Game::Instance()->Get<ThemeDuels>()->TellFinished();
  }
}
