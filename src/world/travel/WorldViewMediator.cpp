/*
 * Turns changes in the world model into flights of the view, and the view's flight events into
 * model state, sounds and engine events. A new location first moves the view to the fitting level;
 * when the view reports that level, the flight to the current isle follows. A new isle on the
 * level already shown starts that flight directly. The target of the latest flight is remembered,
 * so that one change told by two events does not fly twice.
 */
#include "world/travel/WorldViewMediator.h"

#include "data/clans/ClanData.h"
#include "data/player/UserSettings.h"
#include "engine/draw/Sprite.h"
#include "framework/app/Game.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/AudioManager.h"
#include "ui/skins/IAssetsProvider.h"

namespace world {

namespace {

// Gives an empty reference while the manager or its model is missing, which lets OnMade read the
// model without a check.
Ref<Object> MakeMediator(const Ref<WorldView>& view) {
  const auto world = Game::Find<WorldManager>();
  return world && world->Model() ? Ref<Object>(Make<WorldViewMediator>(view, world)) : Ref<Object>();
}

/// As long as the server hasn't told the player's settings, flights are animated.
bool AreFlightsAnimated() {
  const auto source = Game::Find<IUserSettings>();
  const auto settings = source ? source->Settings() : Ref<UserSettings>();
  return !settings || settings->WorldMovementAnimationsEnabled;
}

// Initialising this array performs the assignments during static initialisation, and that is how
// both functions get into WorldViewCalls. The resulting values carry no information.
const bool ARE_DONE[] = {
    bool(WorldViewCalls::Get().MakeMediator = MakeMediator),
    bool(WorldViewCalls::Get().AreFlightsAnimated = AreFlightsAnimated),
};

/// Marks the isle as seen. Empty if there is none.
template <class T>
Ref<IIsle> Seen(const Ref<T>& isle) {
  if (isle) {
    isle->WasViewed = true;
  }
  return isle;
}

}  // namespace

WorldViewMediator::WorldViewMediator(Ref<WorldView> view, Ref<WorldManager> world)
    : _view(std::move(view)), _world(std::move(world)) {}

void WorldViewMediator::OnMade() {
  const auto events = _world->Events();
  _subscriptions.Listen(events, &WorldControllerEvents::WorldLocationChangedEvent,
                        {this, &WorldViewMediator::HandleLocationChanged});
  _subscriptions.Listen(events, &WorldControllerEvents::CurrentIsleChangedEvent,
                        {this, &WorldViewMediator::HandleIsleChanged});
  _subscriptions.Listen(events, &WorldControllerEvents::WorldCloudsAssetChangedEvent,
                        {_view, &WorldView::SetCloudsAtlas});
  _subscriptions.Listen(_view, &WorldView::MovStartEvent, {this, &WorldViewMediator::HandleFlightBegun});
  _subscriptions.Listen(_view, &WorldView::MovCompleteEvent, {this, &WorldViewMediator::HandleArrived});
  _subscriptions.Listen(_view, &WorldView::MovCancelEvent, {this, &WorldViewMediator::HandleFlightEnded});
  _subscriptions.Listen(_view, &WorldView::WorldLevelChangedEvent,
                        {this, &WorldViewMediator::HandleLevelChanged});
  _view->SetCloudsAtlas(_world->GetAssetsProvider("WORLD_CLOUDS_EVENING_STYLE")->GetSprites());
  // An isle that became current before the subscriptions raises no event here, so the view is sent
  // to its level at once. The argument `true` is what HandleLocationChanged passes when flights
  // are not animated.
  if (_world->Model()->CurrentIsle()) {
    _view->MoveToLevel(WantedLevel(), true);
  }
}

void WorldViewMediator::Dispose() {
  _subscriptions.Clear();
  // The scene may go during a flight.
  if (const auto model = _world->Model(); model && model->IsMovingOnWorldLevel) {
    // Called directly because the subscriptions are already cleared. Without it the moving flag
    // would stay set in the model, which is not owned by this object alone.
    HandleFlightEnded();
  }
}

WorldLevel WorldViewMediator::WantedLevel() const {
  switch (_world->Model()->CurrentLocationType()) {
    case protocol::consts::COLOSSUS_ISLE:
      return WorldLevel::AXIS;
    case protocol::consts::CLAN_ISLE:
      return WorldLevel::CLAN;
    default:
      return WorldLevel::USER;
  }
}

void WorldViewMediator::HandleLocationChanged() {
  // From UNKNOWN there is no level to fly from, so that move is not animated even when the setting
  // allows it.
  _view->MoveToLevel(WantedLevel(),
                     !AreFlightsAnimated() || _view->CurrentWorldLevel() == WorldLevel::UNKNOWN);
}

void WorldViewMediator::HandleLevelChanged(WorldLevel previous, WorldLevel level) {
  // A repeated report of the same level must not clear what is on display.
  if (previous != WorldLevel::UNKNOWN && previous != level) {
    _view->Clear(previous);
  }
  const auto audio = Audio();
  if (audio && level == WorldLevel::USER) {
    audio->PlayMusic(PlayLists::MAIN_THEME);
  }
  // A level that no longer fits the location, because it changed again meanwhile, starts no flight
  // to an isle.
  if (level == WantedLevel()) {
    FlyToCurrentIsle();
  }
}

void WorldViewMediator::HandleIsleChanged(uint64_t previousId) {
  const Ref<IIsle> isle = _world->Model()->CurrentIsle();
  // On the way to another level, the flight to the isle follows. Where no flight led there, it has begun; the
  // axis, whose id is 0, is only entered so.
  const bool isEnteredAgain = previousId != 0 && isle->Id() == previousId;
  // With previousId 5 and current isle 5 the view flies again although the target is the same;
  // with 0 and 0 it does not.
  if (_view->CurrentWorldLevel() == WantedLevel() && (isle != _target || isEnteredAgain)) {
    FlyToCurrentIsle();
  }
}

void WorldViewMediator::FlyToCurrentIsle() {
  _target = _world->Model()->CurrentIsle();
  _view->MoveToIsle(WantedLevel(), Neighbours(_target));
}

// A user isle brings the next two from its heap, a clan isle only one, and another isle comes
// alone and unmarked. Neighbours are marked as viewed along with the isle itself.
IsleNeighbours WorldViewMediator::Neighbours(const Ref<IIsle>& isle) const {
  const auto model = _world->Model();
  if (const auto userIsle = As<UserIsle>(isle)) {
    const auto heap = model->UserIsleHeap;
    return {Seen(userIsle), Seen(heap->GetNextIsle(userIsle, 1)), Seen(heap->GetNextIsle(userIsle, 2)),
            model->IsAtHome()};
  }
  if (const auto clanIsle = As<AbstractIsle>(isle);
      clanIsle && clanIsle->LocationType() == protocol::consts::CLAN_ISLE) {
    const auto clan = model->User()->ClanData;
    return {Seen(clanIsle),
            Seen(model->ClanIsleHeap->GetNextIsle(clanIsle, 1)),
            {},
            clan && clan->ClanId() == clanIsle->Id()};
  }
  return {isle};
}

Ref<IGameAudio> WorldViewMediator::Audio() const {
  const auto manager = _world->Game()->Get<AudioManager>();
  return manager ? manager->GameAudio() : Ref<IGameAudio>();
}

void WorldViewMediator::PlaySound(Sounds sound) const {
  if (const auto audio = Audio()) {
    audio->PlaySound(sound);
  }
}

void WorldViewMediator::HandleFlightBegun(WorldMovementTypes type) {
  // The arrival and cancel events bring no type, so it is kept for HandleFlightEnded to repeat.
  _movement = type;
  PlaySound(Sounds::HIDE_CUR_ISLE);
  _world->Model()->IsMovingOnWorldLevel = true;
  _world->WorldEngineEvents()->MoveStartEvent(type);
}

void WorldViewMediator::HandleArrived() {
  // A cancelled flight goes straight to HandleFlightEnded and so skips this sound.
  PlaySound(Sounds::SHOW_NEXT_ISLE);
  HandleFlightEnded();
}

void WorldViewMediator::HandleFlightEnded() {
  if (const auto model = _world->Model()) {
    model->IsMovingOnWorldLevel = false;
  }
  _world->WorldEngineEvents()->MoveCompleteEvent(_movement);
}

}  // namespace world
