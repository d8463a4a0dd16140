#include "combat/scene/FightCover.h"

#include "app/SceneAppManager.h"
#include "engine/EnumNames.h"
#include "engine/motion/Motions.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "framework/app/IApp.h"
#include "session/combat/ICombat.h"
#include "session/state/ScenePictures.h"

namespace {

constexpr float CLOSING_SECONDS = 0.45f;
constexpr float PARTING_SECONDS = 0.7f;

}  // namespace

void FightCover::Close(const Ref<ICombat>& fight, bool isAtOnce) {
  // Without an application nobody looks on.
  if (!IApp::IsThere()) {
    return;
  }
  auto cover = World::Get().Find<FightCover>();
  if (!cover) {
    cover = CopyOf(Templates::Get().Find<FightCover>("Templates/Fights/FightCover"), &World::Get().Root());
  }
  SceneAppManager::Instance().Hold([cover] { return cover->_state == State::CLOSED || !cover->IsAlive(); });
  cover->_fight = fight;
  // Those of the fight before this one do as well.
  if (cover->_state == State::PARTING) {
    cover->_state = State::CLOSING;
    cover->_isAtOnce = isAtOnce;
    cover->StopRoutines();
    cover->StartRoutine(cover->CoverAndPart());
  }
}

void FightCover::WhenParting(const Callback<void()>& call) {
  if (const auto cover = World::Get().Find<FightCover>(); cover && cover->_state != State::PARTING) {
    cover->_partingEvent += call;
  } else {
    call();
  }
}

void FightCover::WhenParted(const Callback<void()>& call) {
  if (const auto cover = World::Get().Find<FightCover>()) {
    cover->_partedEvent += call;
  } else {
    call();
  }
}

Task<> FightCover::CoverAndPart() {
  if (_isAtOnce) {
    // Their places come from the layout.
    Canvases::Get().Update();
    _lid->SetActive(true);
    _clouds->Trigger("Cover");
    // Whoever closes them asks for the scenes only afterwards.
    co_await NextFrame();
  } else {
    // The layout has put the clouds in their places by then.
    co_await NextFrame();
    _lid->SetActive(true);
    _clouds->Trigger("Close");
    co_await Seconds(CLOSING_SECONDS);
  }
  _state = State::CLOSED;
  const auto& scenes = SceneAppManager::Instance();
  const auto isThere = [&] { return !scenes.IsBusy() && _fight->GetState() != CombatStates::Await; };
  do {
    co_await Until(isThere);
    if (!scenes.CurrentScenes().empty()) {
      co_await PicturesOf(std::string(EnumName(scenes.CurrentScenes().back())));
    }
  } while (!isThere());
  _fight = nullptr;
  _state = State::PARTING;
  _clouds->Trigger("Part");
  _partingEvent();
  _partingEvent.Clear();
  // Hints too wait for the lid: they would speak from the clouds.
  co_await Seconds(PARTING_SECONDS / 2);
  _lid->SetActive(false);
  co_await Seconds(PARTING_SECONDS / 2);
  _partedEvent();
  GetObject().Destroy();
}

COMPONENT(FightCover);
