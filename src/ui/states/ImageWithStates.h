#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Authored.h"
#include "engine/scene/AuthoredTable.h"
#include "engine/ui/Image.h"
#include "framework/Debug.h"

/// An image whose sprite follows a state: `sprites="Build:ui/build|Upgrade:ui/upgrade"`.
template <class T>
class ImageWithStates : public Component {
 public:
  T CurrentState() const { return _currentState; }
  /// Also the same state is applied anew.
  void SetCurrentState(T state) { HandleCurrentStateChanged(std::exchange(_currentState, state), state); }

 protected:
  /// Who overrides it calls it too.
  virtual void HandleCurrentStateChanged(T, T toState) {
    if (const auto* sprite = _sprites.Find(toState)) {
      _image->SetSprite(*sprite);
    } else {
      Debug::LogError("Such state is not specified");
    }
  }

 private:
  Authored<Image> _image{"_image"};
  AuthoredTable<T, Ref<Sprite>> _sprites{"_sprites"};
  T _currentState{};
};
