#include "competition/themeduel/ThemeDuelWindow.h"

#include "competition/themeduel/ThemeDuels.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/Game.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicLiveEvents.pb.h"
#include "ui/tabs/ShowTab.h"

COMPONENT(ThemeDuelWindow);

namespace {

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

  _ratingController = Own(Make<ThemeDuelRatingController>(
      Make<ThemeDuelRatingModel>(duels->Model()->User(), event), Make<RatingEvents>()));
  _ratingController->Run();
  _shopController = Own(Make<ThemeDuelShopController>(duels));
  _shopController->Run();
  const auto pages = Own(Make<TabPages>());
  pages->Add(IdOf(ThemeDuelTargets::Rules), {this, &ThemeDuelWindow::ShowRules});
  pages->Add(IdOf(ThemeDuelTargets::Rating), {this, &ThemeDuelWindow::ShowRating});
  pages->Add(IdOf(ThemeDuelTargets::Shop), {this, &ThemeDuelWindow::ShowShop});
  pages->Init(
      _tabBar,
      {TabOf(ThemeDuelTargets::Rules, "THEMEDUEL/RULES"), TabOf(ThemeDuelTargets::Rating, "THEMEDUEL/RATING"),
       TabOf(ThemeDuelTargets::Shop, "THEMEDUEL/SHOP")},
      IdOf(args.TargetForShow));

  EventBus::Instance().ThemeDuelScope->OpenWindowEvent.Publish([&](auto& opened) {
    opened.EventId = event ? static_cast<int64_t>(event->id()) : 0;
    opened.OpenReasonSource = args.Source;
  });
}

void ThemeDuelWindow::ShowEvent(const Row<protocol::dic::ThemeDuelDic>& event) {
  _eventTitle->SetText(event ? ThemeDuelDicExt::GetTitle(*event) : "");
  _host->SetAssetId(event ? ThemeDuelDicExt::GetAprImgAssetId(*event) : "");
}

void ThemeDuelWindow::HandleEvent(const Row<protocol::dic::ThemeDuelDic>& event) {
  if (!event) {
    Game::Instance()->Get<ThemeDuels>()->TellFinished();
  }
}

Ref<IHideableMediator> ThemeDuelWindow::ShowRules() {
  return ShowTab(_rules, _rulesTab, Game::Instance()->Get<ThemeDuels>()->Controller());
}

Ref<IHideableMediator> ThemeDuelWindow::ShowRating() {
  if (!_rating) {
    _rating = Make<ThemeDuelRatingMediator>(_ratingController);
  }
  _rating->SetView(_ratingTab);
  return _rating;
}

Ref<IHideableMediator> ThemeDuelWindow::ShowShop() { return ShowTab(_shop, _shopTab, _shopController); }
