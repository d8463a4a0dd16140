#pragma once

#include "engine/scene/AuthoredEvent.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameAssetView.h"

/// Answers as soon as it is touched; what it does stands in the template.
class InfoButtonView final : public Component,
                             public IPointerDownHandler,
                             public IGuideTargetResolveEventProvider {
 public:
  void OnPointerDown(PointerData& data) override;
  SceneObject& GuideTarget() override { return GetObject(); }

 private:
  AuthoredEvent<> _onDownEvt{"_onDownEvt"};
};
