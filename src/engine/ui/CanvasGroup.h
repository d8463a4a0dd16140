#pragma once

#include "engine/scene/Authored.h"

/// Makes everything below its object paler, unusable or deaf to the pointer at once.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool isInteractable);
  bool TakesHits() const { return _hits; }
  void SetTakesHits(bool takesHits) { _hits = takesHits; }
  /// Deaf to the flags of the groups above.
  bool IgnoresParents() const { return _ignoresParents; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  Authored<float> _alpha{"_alpha", 1};
  Authored<bool> _interactable{"_interactable", true};
  Authored<bool> _hits{"_hits", true};
  Authored<bool> _ignoresParents{"_ignoresParents", false};
};
