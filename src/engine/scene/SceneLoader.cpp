#include "engine/scene/SceneLoader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Log.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"

namespace {

std::string PathOf(std::string_view scene) { return "Scenes/" + std::string(scene); }

void Open(const std::string& name, const Ref<SceneObject>& original) {
  World& world = World::Get();
  // A file with mistakes has been logged; the game goes on without its content.
  Ref<SceneObject> scene = original ? original->Copy(nullptr) : SceneObject::NewDetached(name);
  scene->SetName(name);
  if (&world.MainScene() == &world.Root()) {
    world.SetMainScene(scene.Get());
  }
  scene->SetParent(&world.Root(), SceneObject::Keep::LOCAL);
}

}  // namespace

Ref<SceneRequest> SceneLoader::Load(std::string_view scene) {
  if (!Templates::Get().Has(PathOf(scene))) {
    throw std::invalid_argument("there is no scene " + std::string(scene));
  }
  return Add(scene, true);
}

Ref<SceneRequest> SceneLoader::Unload(std::string_view scene) { return Add(scene, false); }

Ref<SceneObject> SceneLoader::Find(std::string_view scene) const {
  // Not as a path: the name itself may have a "/".
  for (const auto& object : World::Get().Root().Children()) {
    if (object->Name() == scene) {
      return object;
    }
  }
  return {};
}

Ref<SceneRequest> SceneLoader::Add(std::string_view scene, bool isLoad) {
  auto request = Make<SceneRequest>(scene, isLoad);
  _requests.push_back(request);
  if (_requests.size() == 1) {
    Routine::Start(Run());
  }
  return request;
}

Task<> SceneLoader::Run() {
  while (!_requests.empty()) {
    const Ref<SceneRequest> request = _requests.front();
    co_await NextFrame();
    if (request->_isLoad) {
      // Reading and waking are the two long steps; each has a frame of its own.
      const Ref<SceneObject> original = Templates::Get().FindObject(PathOf(request->_scene));
      co_await NextFrame();
      Guarded([&] { Open(request->_scene, original); });
    } else if (auto scene = Find(request->_scene)) {
      scene->Destroy();
      co_await NextFrame();
    }
    Guarded([&] { (request->_isLoad ? LoadedEvent : UnloadedEvent)(request->_scene); });
    request->_isDone = true;
    _requests.pop_front();
  }
}
