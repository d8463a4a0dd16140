/*
 * Works off the requests to load and unload scenes one at a time. Add queues a request,
 * HandleQueue starts the foremost as a routine if none is running, and Run carries it out, starts
 * the next and then raises the event. `_isBusy`, set before the routine starts and cleared near
 * its end, keeps two changes from overlapping.
 */
#include "app/SceneAppManager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/EnumNames.h"
#include "engine/scene/SceneLoader.h"
#include "framework/Debug.h"

namespace {

Task<> Done(Ref<SceneRequest> request) {
  while (!request->IsDone()) {
    co_await NextFrame();
  }
}

}  // namespace

SceneAppManager& SceneAppManager::Instance() { return Engine::Get().Single<SceneAppManager>(); }

void SceneAppManager::LoadScene(const std::vector<Scenes>& scenes) {
  for (const Scenes scene : scenes) {
    LoadScene(scene);
  }
}

void SceneAppManager::UnloadScene(const std::vector<Scenes>& scenes) {
  for (const Scenes scene : scenes) {
    UnloadScene(scene);
  }
}

void SceneAppManager::Add(SceneRequestData request) {
  _requestQueue.push_back(std::move(request));
  HandleQueue();
}

void SceneAppManager::HandleQueue() {
  if (!_isBusy && !_requestQueue.empty()) {
    SceneRequestData request = std::move(_requestQueue.front());
    _requestQueue.pop_front();
    _isBusy = true;
    Routine::Start(Run(std::move(request)));
  }
}

Task<> SceneAppManager::Run(SceneRequestData request) {
  const std::string name(EnumName(request.scene));
  // Taken out of the member, so that a hold delays one request only and a new one can be set while
  // this one waits.
  if (const auto isHoldOver = std::exchange(_isHoldOver, {})) {
    co_await Until(isHoldOver);
  }
  try {
    if (request.isLoad) {
      co_await Load(request.scene, std::move(request.args));
    } else {
      co_await Unload(request.scene);
    }
  } catch (const std::exception& fault) {
    // The others in the queue, and whoever waits for this one, must go on.
    Debug::LogError("SceneAppManager: {0} FAILED: {1}", name, fault.what());
    // A scene that failed to load must leave no arguments for TryGetSceneArgs to find.
    _sceneArgs.erase(request.scene);
  }
  // Cleared first, or HandleQueue would start nothing. The next request is started before the
  // listeners hear of this one.
  _isBusy = false;
  HandleQueue();
  (request.isLoad ? SceneLoadedEvent : SceneUnloadedEvent)(name);
}

Task<> SceneAppManager::Load(Scenes scene, std::any args) {
  const std::string_view name = EnumName(scene);
  if (!_enableLoad || IsLoaded(scene)) {
    Debug::LogWarning("SceneAppManager: TRY_LOAD_SCENE: {0} Skip! Reason: {1}!", name,
                      _enableLoad ? "ALREADY_LOAD" : "LOAD_DISABLED");
    co_return;
  }
  if (IsUnloadedNext(scene)) {
    Debug::Log("SceneAppManager: {0} is not wanted any more", name);
    co_return;
  }
  Debug::Log("SceneAppManager: START_LOAD_SCENE: {0} ...", name);
  if (args.has_value()) {
    // Stored before the load begins, so that code in the scene can read it while the scene loads.
    _sceneArgs[scene] = std::move(args);
  }
  co_await Done(SceneLoader::Get().Load(name));
  _currentScenes.push_back(scene);
  Debug::Log("SceneAppManager: COMPLETE_LOAD_SCENE: {0} SCENE_LOAD_IS_DONE!", name);
}

Task<> SceneAppManager::Unload(Scenes scene) {
  const std::string_view name = EnumName(scene);
  if (!IsLoaded(scene)) {
    Debug::LogWarning("SceneAppManager: TRY_UNLOAD_SCENE: {0} Skip! Reason: SCENE_NOT_LOADED!", name);
    co_return;
  }
  Debug::Log("SceneAppManager: START_UNLOAD_SCENE: {0} ...", name);
  // From here on the scene counts as not loaded, though it is still being taken down.
  std::erase(_currentScenes, scene);
  _sceneArgs.erase(scene);
  co_await Done(SceneLoader::Get().Unload(name));
  Debug::Log("SceneAppManager: COMPLETE_UNLOAD_SCENE: {0} SCENE_UNLOAD_IS_DONE!", name);
}

// The running request has already left the queue, so this finds the one after it for the same
// scene. If an unload and then a load are waiting, the answer is true; if the load comes first,
// false.
bool SceneAppManager::IsUnloadedNext(Scenes scene) const {
  const auto next = std::ranges::find(_requestQueue, scene, &SceneRequestData::scene);
  return next != _requestQueue.end() && !next->isLoad;
}

bool SceneAppManager::IsLoaded(Scenes scene) const {
  return std::ranges::find(_currentScenes, scene) != _currentScenes.end();
}
