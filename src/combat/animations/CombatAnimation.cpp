/*
 * Loads the animations of a fight and plays them one after another. A path leads to a token, the
 * token's result to a content, and the content into a queue; the end of one content starts the
 * next. Loaded contents are cached by path and shown again, so one object may stand in the queue
 * several times. Two simpler variants take the same calls where no animations are wanted: one
 * shows texts at a fixed pace, the other nothing. The decorator wraps a content and passes its
 * completion on.
 */
#include "combat/animations/CombatAnimation.h"

#include <cmath>

#include "combat/scene/CombatViews.h"
#include "engine/scene/SceneObject.h"
#include "framework/Debug.h"
#include "protocol/DicAssets.pb.h"
#include "resources/GameResourcesManager.h"
#include "session/audio/IGameAudio.h"

namespace {

/// Longer than any animation takes: one that never ends would hold the result back for ever.
constexpr float MAX_SECONDS = 10;

/// An animation of the content server, shown again and again.
class LoadedAnimation final : public Object, public ICombatAnimationContent {
 public:
  Ref<ICombatAnimation::LoadToken> Load(const std::string& path, const Ref<SceneObject>& parent,
                                        int32_t sortingOrder) {
    _path = path;
    _parent = parent;
    const auto token = Make<ICombatAnimation::LoadToken>();
    _token = token;
    token->Run();
    GameResourcesManager::GetAnimation(path, {this, &LoadedAnimation::HandleLoaded, sortingOrder},
                                       {this, &LoadedAnimation::HandleFailed}, true);
    // The local reference is returned, as the callbacks take the member away and may have come
    // already.
    return token;
  }

  void Show() override { Place().SetActive(true); }
  void Hide() override { Place().SetActive(false); }
  void Play(bool isLeft) override {
    Vector3 scale = Place().LocalScale();
    // Set from the absolute value, so that repeated plays don't flip it back: 2 becomes -2 for the
    // right side, and 2 again for the left.
    scale.x = isLeft ? std::abs(scale.x) : -std::abs(scale.x);
    Place().SetLocalScale(scale);
    _animation->Play(false);
  }

  // May come at any stage and more than once: each member is emptied as it is used. Without its
  // token, a load that ends later destroys what it brings.
  void Dispose() override {
    if (const auto animation = std::exchange(_animation, {})) {
      animation->CompleteEvent -= {this, &LoadedAnimation::HandleCompleted};
      animation->GetComponent().GetObject().Destroy();
    }
    Release();
    _token = nullptr;
  }

 private:
  /// Each one that was asked for is given back, whatever became of it.
  void Release() {
    // Emptying the path first makes sure that one request is given back once, even if both the
    // disposal and a callback get here.
    if (const auto path = std::exchange(_path, {}); !path.empty()) {
      GameResourcesManager::ReleaseAnimation(path);
    }
  }
  SceneObject& Place() const { return _animation->GetComponent().GetObject(); }

  void HandleLoaded(const Ref<IGameAnimation>& animation, const std::string&, int32_t sortingOrder) {
    SceneObject& place = animation->GetComponent().GetObject();
    const auto token = std::exchange(_token, {});
    // Nobody wants it any more: the content was disposed of, the load was cancelled or the parent
    // is gone. The copy must still be destroyed and the path given back.
    if (!token || !token->IsPending() || !_parent->IsAlive()) {
      place.Destroy();
      Release();
      return;
    }
    _animation = animation;
    animation->SetSortingOrder(sortingOrder);
    // Stays hidden until its turn in the queue, which may be much later.
    place.SetActive(false);
    place.SetParent(_parent.Get(), SceneObject::Keep::LOCAL);
    animation->CompleteEvent += {this, &LoadedAnimation::HandleCompleted};
    // Comes last, because the handlers may show and play the content at once.
    token->Complete(Ref<ICombatAnimationContent>(this));
  }
  void HandleFailed(const std::string& path) {
    Debug::LogWarning("CombatAnimationLoader Load Fail: {0}", path);
    Release();
    if (const auto token = std::exchange(_token, {})) {
      token->Fail();
    }
  }
  void HandleCompleted() { OnCompleteEvent(*this); }

  std::string _path;
  Ref<SceneObject> _parent;
  Ref<IGameAnimation> _animation;
  Ref<ICombatAnimation::LoadToken> _token;
};

}  // namespace

// All who ask for a path share one token, whether it is still loading or done.
Ref<ICombatAnimation::LoadToken> CombatAnimation::Load(const std::string& path) {
  if (const auto known = _cache.find(path); known != _cache.end()) {
    return known->second;
  }
  const auto token = Make<LoadedAnimation>()->Load(path, _parent, _sortingOrder);
  // A load that has failed at once isn't kept, so that the next request tries again. One that
  // fails later is removed by the fault handler.
  if (!token->IsFinished() || token->Status() == OpTokenStatus::COMPLETE) {
    _cache[path] = token;
    token->AddFaultHandler({this, &CombatAnimation::HandleNotLoaded, path});
  }
  return token;
}

// The place in the queue is taken when the load ends, not now: a cached animation can overtake one
// that was asked for earlier.
void CombatAnimation::Append(const std::string& path, bool isLeft) {
  Load(path)->AddResultHandler({this, &CombatAnimation::HandleLoaded, isLeft});
}

void CombatAnimation::HandleLoaded(LoadToken& token, bool isLeft) {
  if (token.Status() == OpTokenStatus::COMPLETE) {
    Append(token.Result(), isLeft);
  }
}

// The next one who asks loads it anew.
void CombatAnimation::HandleNotLoaded(const std::string& path) { _cache.erase(path); }

void CombatAnimation::Append(const Ref<ICombatAnimationContent>& content, bool isLeft) {
  if (_isDisposed) {
    return;
  }
  // Counted from now on, while it still waits for its turn; it is counted out when it has been
  // played.
  _counter->Add();
  _queue.push_back({content, isLeft});
  if (!_playing) {
    PlayNext();
  }
}

void CombatAnimation::PlayNext() {
  if (_queue.empty()) {
    return;
  }
  const Entry entry = _queue.front();
  _queue.pop_front();
  _playing = entry.content;
  _playing->OnCompleteEvent += {this, &CombatAnimation::HandleCompleted};
  // Starts before the content plays, so that one which completes within Play finds the limit and
  // stops it.
  _limit = Routine::Start(EndInTime());
  entry.content->Show();
  entry.content->Play(entry.isLeft);
}

Task<> CombatAnimation::EndInTime() {
  co_await Seconds(MAX_SECONDS);
  HandleCompleted();
}

// Called by the content's event or by the time limit. Whichever is first empties the member, so
// the other one finds nothing and leaves.
void CombatAnimation::HandleCompleted() {
  // The handlers may drop the last reference to this object while it is still at work.
  const Ref<CombatAnimation> alive(this);
  const auto content = std::exchange(_playing, {});
  if (!content) {
    return;
  }
  if (const auto limit = std::exchange(_limit, {})) {
    limit->Stop();
  }
  content->OnCompleteEvent -= {this, &CombatAnimation::HandleCompleted};
  content->Hide();
  _counter->Remove();
  // Asked again, as the counter's handlers may have disposed of this object or appended a content,
  // which would then be playing already.
  if (!_isDisposed && !_playing) {
    PlayNext();
  }
}

void CombatAnimation::CancelLoad() {
  // Goes through a copy: a cancelled token may call the fault handler, which erases its entry from
  // the cache.
  for (const auto& [path, token] : std::map(_cache)) {
    if (token->IsPending()) {
      token->Cancel();
    }
  }
}

void CombatAnimation::Dispose() {
  // The mark is set before the rest, so that calls coming back during the clean-up append nothing
  // and don't start it again.
  if (std::exchange(_isDisposed, true)) {
    return;
  }
  const Ref<CombatAnimation> alive(this);
  if (const auto limit = std::exchange(_limit, {})) {
    limit->Stop();
  }
  if (const auto playing = std::exchange(_playing, {})) {
    playing->OnCompleteEvent -= {this, &CombatAnimation::HandleCompleted};
  }
  CancelLoad();
  Reset();
  // The cache is emptied first, so handlers that erase from it can't disturb the loop.
  for (const auto& [path, token] : std::exchange(_cache, {})) {
    if (const auto content = As<Object>(token->Result())) {
      content->Dispose();
    }
    token->Dispose();
  }
}

// The path doesn't matter: each request gets a fresh, empty content, ready on return, which
// carries only the time for its decorator.
Ref<ICombatAnimation::LoadToken> ToastCombatAnimation::Load(const std::string&) {
  const auto token = Make<LoadToken>();
  token->Run();
  token->Complete(Make<EmptyContent>(_toastDuration));
  return token;
}

void ToastCombatAnimation::Append(const Ref<ICombatAnimationContent>& content, bool isLeft) {
  _queue.emplace_back(content, isLeft);
  // A running routine finds the new entry by itself; a second one would show two texts at once.
  if (!_routine || _routine->IsEnded()) {
    _routine = Routine::Start(PlayAll());
  }
}

Task<> ToastCombatAnimation::PlayAll() {
  while (!_queue.empty()) {
    const auto [content, isLeft] = _queue.front();
    _queue.pop_front();
    content->Show();
    content->Play(isLeft);
    // The pace is set by this wait, not by the content's completion, which nobody listens to here.
    co_await RealSeconds(_toastDuration);
    content->Hide();
  }
}

void ToastCombatAnimation::Stop() {
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
}

// Already cancelled on return, so no content comes of it and a caller doesn't wait.
Ref<ICombatAnimation::LoadToken> EmptyCombatAnimation::Load(const std::string&) {
  const auto token = Make<LoadToken>();
  token->Run();
  token->Cancel();
  return token;
}

// Returns at once; the completion follows after the given seconds, even if the content is hidden
// before.
void EmptyContent::Play(bool) { Routine::Start(End()); }

Task<> EmptyContent::End() {
  co_await Seconds(_seconds);
  OnCompleteEvent(*this);
}

CombatAnimationContentDecorator::CombatAnimationContentDecorator(Ref<IGameAudio> audio,
                                                                 Ref<ICombatAnimationContent> content,
                                                                 std::string text,
                                                                 Ref<CombatEventsToast> toast,
                                                                 Row<protocol::dic::AssetDic> sound)
    : _audio(std::move(audio)),
      _content(std::move(content)),
      _text(std::move(text)),
      _toast(std::move(toast)),
      _sound(std::move(sound)) {}

CombatAnimationContentDecorator::~CombatAnimationContentDecorator() = default;

void CombatAnimationContentDecorator::Show() {
  _toast->SetText(_text);
  _content->Show();
  _toast->Show();
}

void CombatAnimationContentDecorator::Hide() {
  // Taken off first, so that a shared content no longer reports to this decorator when another one
  // plays it.
  _content->OnCompleteEvent -= {this, &CombatAnimationContentDecorator::HandleCompleted};
  _content->Hide();
  _toast->Hide();
}

void CombatAnimationContentDecorator::Play(bool isLeft) {
  if (_sound && _audio) {
    _audio->PlaySound(_sound);
  }
  // Several of these may share a content, of which one plays at a time.
  _content->OnCompleteEvent += {this, &CombatAnimationContentDecorator::HandleCompleted};
  _content->Play(isLeft);
  _toast->Play();
}

void CombatAnimationContentDecorator::HandleCompleted() { OnCompleteEvent(*this); }
