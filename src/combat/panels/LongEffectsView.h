#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/ScrollArea.h"

class CombatLongEffectToolTipItemView;
class EffectData;

/// The effects that stay with a fighter. If they are too many, two buttons scroll them by a page.
class LongEffectsView : public Component {
 public:
  SceneObject& LongEffectContainer() const { return *_longEffectContainer; }
  void ValidateControlsEnabled(int32_t count);
  void ValidateControls(int32_t count);
  /// Where the next page begins; none if all can be seen.
  std::optional<float> GetScrollValue(bool isDown) const;

  void Awake() override;

 private:
  void Scroll(bool isDown);

  AuthoredList<SceneObject> _controls{"_controls"};
  Authored<Button> _upButton{"_upButton"};
  Authored<Button> _downButton{"_downButton"};
  Authored<SceneObject> _longEffectContainer{"_longEffectConatiner"};
  Authored<ScrollArea> _scrollView{"_scrollView"};
  Authored<int> _maxCountForScroll{"_maxCountForScroll", 7};
  Authored<float> _scrollDuration{"_scrollDuration", 0.3f};
  int32_t _count = -1;
};

/// What one of them does, beside the row.
class LongEffectWidget final : public Component {
 public:
  /// The same effect again hides it.
  void SetData(const Ref<EffectData>& data);

 private:
  Authored<CombatLongEffectToolTipItemView> _view{"_view"};
};

/// A row whose effects explain themselves at a press. They are `LongEffectV2`s.
class LongEffectsWhitWidgetView final : public LongEffectsView, public IPointerDownHandler {
 public:
  void OnPointerDown(PointerData& data) override;

 private:
  Authored<LongEffectWidget> _widget{"_widget"};
};
