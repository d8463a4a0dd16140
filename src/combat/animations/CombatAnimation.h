#pragma once

#include <deque>
#include <map>

#include "combat/animations/ICombatAnimation.h"
#include "data/tables/Row.h"
#include "engine/Task.h"
#include "resources/animations/IGameAnimation.h"

class CombatEventsToast;
class IGameAudio;
class SceneObject;
namespace protocol::dic {
class AssetDic;
}

/// Plays animations that are loaded when they are first needed. What belongs to the right side is mirrored.
class CombatAnimation final : public Object, public ICombatAnimation {
 public:
  CombatAnimation(Ref<CombatAnimationCounter> counter, Ref<SceneObject> parent, int32_t sortingOrder)
      : _counter(std::move(counter)), _parent(std::move(parent)), _sortingOrder(sortingOrder) {}

  Ref<LoadToken> Load(const std::string& path) override;
  void Append(const std::string& path, bool isLeft) override;
  void Append(const Ref<ICombatAnimationContent>& content, bool isLeft) override;
  void CancelLoad() override;
  void Stop() override { CancelLoad(); }
  void Reset() override { _queue.clear(); }
  void Dispose() override;

 private:
  struct Entry {
    Ref<ICombatAnimationContent> content;
    bool isLeft = true;
  };

  void HandleLoaded(LoadToken& token, bool isLeft);
  void HandleNotLoaded(const std::string& path);
  void PlayNext();
  void HandleCompleted();
  Task<> EndInTime();

  std::map<std::string, Ref<LoadToken>> _cache;
  std::deque<Entry> _queue;
  Ref<ICombatAnimationContent> _playing;
  Ref<Routine> _limit;
  Ref<CombatAnimationCounter> _counter;
  Ref<SceneObject> _parent;
  int32_t _sortingOrder;
  bool _isDisposed = false;
};

/// In place of the events' animations, where the player wants none: their texts, one after the other. The
/// result of the fight doesn't wait for them.
class ToastCombatAnimation final : public Object, public ICombatAnimation {
 public:
  explicit ToastCombatAnimation(float toastDuration) : _toastDuration(toastDuration) {}

  Ref<LoadToken> Load(const std::string& path) override;
  void Append(const std::string&, bool) override {}
  void Append(const Ref<ICombatAnimationContent>& content, bool isLeft) override;
  void CancelLoad() override {}
  /// The present one stays.
  void Stop() override;
  void Reset() override { _queue.clear(); }
  void Dispose() override {
    Stop();
    Reset();
  }

 private:
  Task<> PlayAll();

  float _toastDuration;
  std::deque<std::pair<Ref<ICombatAnimationContent>, bool>> _queue;
  Ref<Routine> _routine;
};

/// In place of the spells' animations, where the player wants none.
class EmptyCombatAnimation final : public Object, public ICombatAnimation {
 public:
  Ref<LoadToken> Load(const std::string& path) override;
  void Append(const std::string&, bool) override {}
  void Append(const Ref<ICombatAnimationContent>&, bool) override {}
  void CancelLoad() override {}
  void Stop() override {}
  void Reset() override {}
  void Dispose() override {}
};

/// Has nothing to show. Whoever decorates it is seen for some seconds.
class EmptyContent final : public Object, public ICombatAnimationContent {
 public:
  explicit EmptyContent(float seconds) : _seconds(seconds) {}

  void Show() override {}
  void Hide() override {}
  void Play(bool isLeft) override;

 private:
  Task<> End();

  float _seconds;
};

/// Adds a text and a sound to an animation.
class CombatAnimationContentDecorator final : public Object, public ICombatAnimationContent {
 public:
  CombatAnimationContentDecorator(Ref<IGameAudio> audio, Ref<ICombatAnimationContent> content,
                                  std::string text, Ref<CombatEventsToast> toast,
                                  Row<protocol::dic::AssetDic> sound);
  ~CombatAnimationContentDecorator() override;

  void Show() override;
  void Hide() override;
  void Play(bool isLeft) override;

 private:
  void HandleCompleted();

  Ref<IGameAudio> _audio;
  Ref<ICombatAnimationContent> _content;
  std::string _text;
  Ref<CombatEventsToast> _toast;
  Row<protocol::dic::AssetDic> _sound;
};
