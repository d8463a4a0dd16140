#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/Service.h"
#include "engine/Task.h"

/// A scene on its way in or out.
class SceneRequest final : public Object {
 public:
  const std::string& Scene() const { return _scene; }
  /// To be polled; in the frame of the request it is always false.
  bool IsDone() const { return _isDone; }

 private:
  friend class SceneLoader;
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  SceneRequest(std::string_view scene, bool isLoad) : _scene(scene), _isLoad(isLoad) {}

  std::string _scene;
  bool _isLoad;
  bool _isDone = false;
};

/// Brings scenes into the world and takes them out again. A scene is a template, assets/Scenes/<name>.xml; it
/// comes on top of what is there. Requests are carried out one after the other, each over several frames.
class SceneLoader final : public Service<SceneLoader> {
 public:
  /// Throws `std::invalid_argument` if the game has no such scene.
  Ref<SceneRequest> Load(std::string_view scene);
  /// Ends its objects. A scene that isn't there counts as unloaded.
  Ref<SceneRequest> Unload(std::string_view scene);

  /// The root of a loaded scene; empty if it isn't there.
  Ref<SceneObject> Find(std::string_view scene) const;

  /// With the scene's name, after its objects woke or are gone and before the request counts as done.
  Event<const std::string&> LoadedEvent;
  Event<const std::string&> UnloadedEvent;

 private:
  Ref<SceneRequest> Add(std::string_view scene, bool isLoad);
  Task<> Run();

  std::deque<Ref<SceneRequest>> _requests;
};
