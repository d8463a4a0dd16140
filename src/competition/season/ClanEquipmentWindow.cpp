/*
 * Shows the clan's members, what the chosen one's dolls wear, and the ways to take it back or to
 * expel him. OnShow builds a model, a controller and a mediator for this window, and the mediator
 * turns the controller's events into redraws: news of who there is rebuilds the list, news of what
 * they wear refreshes the rows and the box. The selected row and the doll filter are the state
 * that the handlers share. Taking off goes through the controller, and the view changes when its
 * event comes back.
 */
#include "competition/season/ClanEquipmentWindow.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "engine/motion/Tween.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/screen/FlightPath.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/DicInterface.pb.h"
#include "session/clans/ClansModel.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(ClanMemberDollsListElement);
COMPONENT(ClanMemberDollsScrollView);
COMPONENT(EquipmentInfoBox);
COMPONENT(ClanEquipmentWindow);

namespace {

// The next thing to leave starts STEP after the one before it: three things start at 0, 0.06 and
// 0.12, and the last one lands at 0.62.
constexpr float FLIGHT = 0.5f;
constexpr float STEP = 0.06f;
constexpr float BEND = 70;

// Set while the statics are initialised, so that the window can be opened through SeasonCalls
// without including it. The bool is not read; it gives the assignment a place to run.
const bool IS_OPENED(SeasonCalls::Get().ShowClanEquipmentWindow = [](uint64_t memberId) {
  IApp::Instance().PopupController().Show<ClanEquipmentWindow>(Make<ClanEquipmentWindowArgs>(memberId));
});

void Tell(const char* key) {
  const auto args = Make<AlertArgs>();
  args->Description = GetValue(key);
  Alert::Show(args);
}

}  // namespace

void ClanMemberDollsListElement::ApplyArgs() {
  const auto& owner = *Args()->Owner;
  _player->SetUser(owner.UserData);
  // Counts the things of all his dolls, whatever doll the filter has chosen.
  _itemsCountText->SetText(StringExt::Replacer(GetValue("WORLD_AXIS/EQUIPMENT/ITEMS_COUNT"),
                                               {{"count", std::to_string(owner.AllArtifacts().size())}}));
}

void EquipmentInfoBox::Init(const ClanEquipmentModel::Artifacts& artifacts, const UserData& user) {
  // Things on their way to the golem are no longer in _views, so a refill doesn't cut their flight
  // short.
  for (const auto& view : std::exchange(_views, {})) {
    view->GetObject().Destroy();
  }
  ArtifactViewArgs args;
  args.CustomActions = {protocol::dic::ArtikulMenuActionDic::INFO_ACTION};
  for (const auto& artifact : artifacts) {
    const auto view = _artifactViewTemplate.Make(_content.Get());
    view->SetArgs(args);
    view->SetData(artifact);
    _views.push_back(view);
  }
  // A nick is the player's own text: unescaped, tags in it would be read as markup.
  _title->SetText(EscapeMarkup(user.Nick()));
}

// Has to run before Init gets the same artifacts: Init destroys what is still in _views, and
// nothing would be left to fly.
void EquipmentInfoBox::ReturnAllBut(const ClanEquipmentModel::Artifacts& artifacts) {
  const Vector2 to = _golem->GetRect().WorldRect().Center();
  float delay = 0;
  for (const auto& view : _views) {
    if (!std::ranges::count(artifacts, view->Artifact())) {
      SceneObject& item = view->GetObject();
      // Leaves the content but keeps its place in the world, so the flight begins where the thing
      // was shown.
      item.SetParent(_golem.Get(), SceneObject::Keep::WORLD);
      const Vector2 from(item.Position().x, item.Position().y);
      Tween::Scale(item, 0.3f, FLIGHT).Delay(delay);
      Tween::MoveAlong(item, {FlightPath(from, to, BEND)}, FLIGHT)
          .Ease(Ease::IN_SINE)
          .Delay(delay)
          .OnComplete({&item, &SceneObject::Destroy});
      // Grows just for things that leave, so those that stay make no gaps in the sequence.
      delay += STEP;
    }
  }
  // Erased after the loop, since erasing inside it would invalidate its iterators. The scene
  // objects live on until the end of their flight destroys them.
  std::erase_if(_views, [&](const auto& view) { return !std::ranges::count(artifacts, view->Artifact()); });
}

void ClanEquipmentWindow::OnShow(ClanEquipmentWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto& clans = game->Get<ClansManager>()->Model();
  // Without a clans model the golem is an empty Ref, which the equipment model takes as having
  // none.
  const auto model = Make<ClanEquipmentModel>(game->Get<UserManager>()->User(),
                                              clans ? clans->GolemUserData() : Ref<UserData>(),
                                              game->Get<WorldAxisManager>()->Model());
  const auto controller = Own(Make<ClanEquipmentController>(model, Make<ClanEquipmentEvents>()));
  Own(Make<ClanEquipmentViewMediator>(this, model, controller->Events(), controller));
  // Runs once the mediator has been made, so that the events it raises find somebody to draw them.
  controller->Run();
  CloseWithOwnClan(*this);
}

void ClanEquipmentViewMediator::SetupView(const Ref<ClanEquipmentWindow>& view) {
  using Mediator = ClanEquipmentViewMediator;
  Listen(Events(), &ClanEquipmentEvents::DollArtifactsRequestedEvent, {this, &Mediator::RenderList});
  Listen(Events(), &ClanEquipmentEvents::DataChangedEvent, {this, &Mediator::HandleDataChanged});
  Listen(view->Members(), &ClanMemberDollsScrollView::onClick, {this, &Mediator::Select});
  Listen(view->Filter(), &GenericFilterView::SelectedEvent, {this, &Mediator::HandleDollSelected});
  Listen(view->Filter(), &DeselectableGenericFilterView::DeselectedEvent,
         {this, &Mediator::HandleDollDeselected});
  Listen(view->OnlyEquippedToggle(), &Toggle::ChangedEvent, {this, &Mediator::RenderList});
  Listen(view->TakeOffAllButton(), &Button::ClickedEvent, {this, &Mediator::HandleTakeOff});
  Listen(view->ExpellButton(), &Button::ClickedEvent, {this, &Mediator::HandleExpell});
  std::vector<FilterListElement::FilterData> filters;
  // The id stored here comes back to HandleDollSelected, which casts it to uint64_t: stored as
  // another type, it would make the cast throw.
  for (const auto& doll : Model()->Dolls()) {
    filters.push_back({.Title = DollInfoDicExt::GetTitle(*doll),
                       .Data = doll->user_info().user_id(),
                       .AssetId = DollInfoDicExt::GetFilterIcon(*doll)});
  }
  view->Filter().Init(filters);
  // Hidden until a row is selected; RenderArtifacts then decides whether this member may be
  // expelled.
  view->ExpellButton().GetObject().SetActive(false);
}

// Who

void ClanEquipmentViewMediator::RenderList() {
  // Runs for new members and for a flip of the toggle. The rows are made anew both times, so the
  // earlier selection isn't carried over.
  const bool isOnlyEquipped = View()->OnlyEquippedToggle().IsOn();
  std::vector<Row> rows;
  for (const auto& owner : Model()->DollOwners()) {
    if (!isOnlyEquipped || !owner->AllArtifacts().empty()) {
      rows.push_back(Make<ClanMemberDollsListElementArgs>(owner));
    }
  }
  View()->Members().SetItems(rows);
  View()->SetIsEmpty(rows.empty());
  const auto wanted = std::ranges::find(rows, View()->WindowArgs()->SelectedUserId,
                                        [](const Row& row) { return row->Owner->UserData->UserId(); });
  if (!rows.empty()) {
    // With rows for members 5 and 9, a wanted id of 9 selects the second row, and an id of 7,
    // which isn't listed, selects the first.
    Select(wanted == rows.end() ? rows.front() : *wanted);
  } else {
    // Nobody whom the list doesn't show is expelled.
    _selected = nullptr;
    View()->ExpellButton().GetObject().SetActive(false);
  }
}

void ClanEquipmentViewMediator::Select(const Row& row) {
  // Deselecting comes first, so that a click on the row already selected leaves it selected.
  if (_selected) {
    _selected->SetSelected(false);
  }
  _selected = row;
  row->SetSelected(true);
  RenderArtifacts();
}

// What

void ClanEquipmentViewMediator::RenderArtifacts() {
  if (_selected) {
    const auto& owner = *_selected->Owner;
    View()->InfoBox().Init(owner.ArtifactsOf(_dollId), *owner.UserData);
    // Offered to the clan's head, and not for himself.
    View()->ExpellButton().GetObject().SetActive(Model()->User()->IsClanHead() &&
                                                 owner.UserData->UserId() != Model()->User()->UserId());
  }
}

void ClanEquipmentViewMediator::HandleDataChanged() {
  // The list isn't rebuilt: with the toggle on, a member who has just lost his last thing stays
  // listed and selected until the next RenderList.
  for (const auto& row : View()->Members().Data()) {
    row->CallDataChangedEvent();
  }
  if (_selected) {
    // Starts the flights before RenderArtifacts refills the box, as the refill destroys the views
    // still in it.
    View()->InfoBox().ReturnAllBut(_selected->Owner->ArtifactsOf(_dollId));
  }
  RenderArtifacts();
}

void ClanEquipmentViewMediator::HandleDollSelected(const std::any& dollId) {
  _dollId = std::any_cast<uint64_t>(dollId);
  RenderArtifacts();
}
void ClanEquipmentViewMediator::HandleDollDeselected() {
  _dollId = 0;
  RenderArtifacts();
}

void ClanEquipmentViewMediator::HandleTakeOff() {
  if (!_selected) {
    return;
  }
  // The right is checked before the content: a member may strip his own dolls, the head anybody's.
  // If nothing is worn under the current filter, nothing is asked of the controller.
  const auto& owner = *_selected->Owner;
  const uint64_t userId = owner.UserData->UserId();
  if (!Model()->User()->IsClanHead() && userId != Model()->User()->UserId()) {
    Tell("WORLD_AXIS/EQUIPMENT/NOT_CLAN_HEAD");
  } else if (owner.ArtifactsOf(_dollId).empty()) {
    Tell("WORLD_AXIS/EQUIPMENT/NO_EQUIPPED_ITEMS");
  } else if (_dollId) {
    Controller()->TakeOffArtifacts(userId, {_dollId});
  } else {
    // No doll is chosen, so the ids of all this owner's dolls go into one call.
    std::vector<uint64_t> dolls;
    std::ranges::transform(owner.Dolls, std::back_inserter(dolls),
                           &ClanEquipmentModel::DollArtifacts::DollId);
    Controller()->TakeOffArtifacts(userId, dolls);
  }
}

void ClanEquipmentViewMediator::HandleExpell() {
  if (!_selected) {
    return;
  }
  // Ignores the filter: a member whose chosen doll is bare may still wear the clan's things on
  // another.
  if (!_selected->Owner->AllArtifacts().empty()) {
    Tell("WORLD_AXIS/EQUIPMENT/ITEMS_STILL_EQUIPPED");
  } else {
    Game::Instance()->Get<ClansManager>()->ShowKickMemberConfirmationWindow(_selected->Owner->UserData);
  }
}
