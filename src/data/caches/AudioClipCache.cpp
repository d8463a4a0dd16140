/*
 * Loads a batch of sounds through the callbacks of the resources manager and holds each path once
 * until it is reset. Every load has a completion source of its own, which a failure completes with
 * an empty clip, so the coroutine can simply await them in turn.
 */
#include "data/caches/AudioClipCache.h"

#include "resources/GameResourcesManager.h"

Task<std::vector<Ref<AudioClip>>> AudioClipCache::Fetch(std::vector<std::string> paths) {
  using Source = CompletionSource<Ref<AudioClip>>;
  // All loads are started before the first wait, so they overlap, yet the answer keeps the order
  // of `paths`.
  std::vector<Ref<Source>> loads;
  for (const std::string& path : paths) {
    const auto load = Make<Source>();
    loads.push_back(load);
    GameResourcesManager::GetAudioClip(
        path, [load](const Ref<AudioClip>& clip, const std::string&) { load->Complete(clip); },
        [load](const std::string&) { load->Complete({}); }, true);
  }
  std::vector<Ref<AudioClip>> clips;
  for (size_t i = 0; i < paths.size(); ++i) {
    clips.push_back(co_await loads[i]->Result());
    // Each address is held once, however often it was asked for.
    if (!clips.back() || IsDisposed() || !_held.insert(paths[i]).second) {
      GameResourcesManager::ReleaseAudioClip(paths[i]);
    }
  }
  co_return clips;
}

int32_t AudioClipCache::Reset(const std::vector<std::string>& paths) {
  AbstractCache::Reset(paths);
  for (const std::string& path : paths) {
    if (_held.erase(path)) {
      GameResourcesManager::ReleaseAudioClip(path);
    }
  }
  return static_cast<int32_t>(paths.size());
}
