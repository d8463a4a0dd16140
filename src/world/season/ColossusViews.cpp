/*
 * Shows colossi in two places: one beside the isle of the clan that holds it, and all of them on
 * their own isle. Beside an isle, the subscribed events lead to Render, which finds the clan,
 * looks up its battle in the season and shows or hides the view. On the colossi's isle the
 * mediator fills the fixed places from the season's model at setup and again when the isle's
 * information changes. Clicks on a colossus end in the same info window for both.
 */
#include "world/season/ColossusViews.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/config/UIResourceConsts.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/managers/WorldAxisManager.h"
#include "world/clan/ClanIsle.h"

COMPONENT(world::ColossusOnIsleView);
COMPONENT(world::AxisIsleView);

namespace world {

namespace {

Ref<WorldAxisManager> Season() { return Game::Instance()->Get<WorldAxisManager>(); }

void ShowInfo(const Ref<ColossusBattleData>& battle) { Season()->ShowColossusInfoWindow(battle); }

}  // namespace

// Beside an isle

void ColossusOnIsleView::Awake() {
  _colossusView->ClickedEvent += ShowInfo;
  _colossusView->GetObject().SetActive(false);
}

// Adds subscriptions without clearing the former ones, so HideIsle has to run between two isles.
void ColossusOnIsleView::ShowIsle(const Ref<IIsle>& isle) {
  const auto season = Game::Find<WorldAxisManager>();
  const auto listen = [this](const auto& events) {
    _subscriptions.Listen(events, &BaseIsleEvents::IsCurrentChangedEvent,
                          {this, &ColossusOnIsleView::Render});
    _subscriptions.Listen(events, &BaseIsleEvents::IsleInformationChangedEvent,
                          {this, &ColossusOnIsleView::Render});
  };
  // Nothing is stored or subscribed then, and the view stays hidden as Awake or HideIsle left it.
  if (!season || isle->IsDisposed()) {
    return;
  }
  _isle = isle;
  // The two kinds of isle have their own event types, hence the generic lambda. An isle of another
  // kind follows the schedule only, and ClanId gives 0 for it.
  if (const auto users = As<UserIsle>(isle)) {
    listen(users->Events());
  } else if (const auto clans = As<ClanIsle>(isle)) {
    listen(clans->Events());
  }
  _subscriptions.Listen(season->Events(), &WorldAxisEvents::ScheduleChangedEvent,
                        {this, &ColossusOnIsleView::Render});
  Render();
}

void ColossusOnIsleView::HideIsle() {
  _subscriptions.Clear();
  _isle = nullptr;
  _colossusView->GetObject().SetActive(false);
}

uint64_t ColossusOnIsleView::ClanId() const {
  // That of an isle in the distance would stand half outside of the picture.
  if (!_isle || _isle->IsDisposed() || !_isle->IsCurrentIsle()) {
    return 0;
  }
  if (const auto isle = As<UserIsle>(_isle)) {
    const auto& clan = isle->Model()->User()->ClanData;
    return clan ? clan->ClanId() : 0;
  }
  const auto isle = As<ClanIsle>(_isle);
  // A clan isle's id serves as the clan's id, but only once its information is there.
  return isle && isle->Model()->IsleInformation() ? isle->Id() : 0;
}

void ColossusOnIsleView::Render() {
  const auto& season = Season()->Model();
  const uint64_t clan = ClanId();
  const auto battle = season && clan ? season->FindBattleOfClan(clan) : Ref<ColossusBattleData>();
  _colossusView->GetObject().SetActive(static_cast<bool>(battle));
  if (battle) {
    _colossusView->Init(battle);
  }
}

// All of them

void AxisIsleView::Awake() {
  Listen(_bgSprite, &GameSpriteRendererLoaderInteractable::ClickEvent, {this, &AxisIsleView::HandleClicked});
  for (const auto& colossus : _colossi.All()) {
    Listen(colossus, &ColossusInWorldView::ClickedEvent, {this, &AxisIsleView::HandleColossusClicked});
  }
}

void AxisIsleView::UpdateViews(const std::vector<Ref<ColossusBattleData>>& battles, const Dicts& dicts) {
  for (size_t i = 0; i < _colossi.Count(); ++i) {
    const auto colossus = _colossi[i];
    // Battles fill the places from the first on, and rows serve the places after them by the same
    // index. With 2 battles, 4 rows and 5 places, places 0 and 1 get battles, 2 and 3 get rows 2
    // and 3, and place 4 is hidden.
    const bool hasRow = i < static_cast<size_t>(dicts->colossus_size());
    colossus->GetObject().SetActive(i < battles.size() || hasRow);
    if (i < battles.size()) {
      colossus->Init(battles[i]);
    } else if (hasRow) {
      colossus->Init(Row<protocol::dic::ColossusDic>(dicts, &dicts->colossus(static_cast<int>(i))));
    }
  }
}

Ref<Object> AxisIsleView::MakeMediator(const AxisIsle& isle) {
  return Make<AxisIsleViewMediator>(Ref<AxisIsleView>(this), isle.Model(), isle.Events(), isle.Controller());
}

void AxisIsleViewMediator::SetupView(const Ref<AxisIsleView>& view) {
  Listen(Events(), &AxisIsleEvents::IsleInformationChangedEvent,
         {this, &AxisIsleViewMediator::UpdateColossus});
  Listen(view, &AxisIsleView::OnClickEvent, {this, &AxisIsleViewMediator::HandleBgClicked});
  Listen(view, &AxisIsleView::ColossusClickedEvent, {this, &AxisIsleViewMediator::HandleColossusClicked});
  view->BgSprite().SetAssetId(
      DictExt::GetUIResourceAssetId(Model()->Dictionaries(), UIResourceConsts::WORLD_AXIS));
  // The event tells only of later changes, so the first filling is done directly.
  UpdateColossus();
}

void AxisIsleViewMediator::UpdateColossus() {
  if (const auto& season = Season()->Model()) {
    View()->UpdateViews(season->ColossusBattles, season->Dict());
  }
}

void AxisIsleViewMediator::HandleBgClicked() { Season()->ShowWorldAxisWindow(); }
void AxisIsleViewMediator::HandleColossusClicked(Ref<ColossusBattleData> battle) { ShowInfo(battle); }

}  // namespace world
