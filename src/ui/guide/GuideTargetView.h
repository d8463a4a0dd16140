#pragma once

#include <optional>

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "framework/IAsyncLoadableContent.h"
#include "ui/IGuideTarget.h"

class IGuideTargetResolveEventProvider;

/// Lets hints point at its object, which they find by the id: `with="GuideTargetView" Id="main.combat"`. It
/// is there for them while it is live and what it shows has arrived.
class GuideTargetView final : public Component, public IGuideTarget, public IPointerClickHandler {
 public:
  const std::string& Id() const override { return _id; }
  void SetId(std::string_view id);
  Rect ScreenRect() const override;
  Rect LitRect() const override;
  Component& GetComponent() override { return *this; }
  bool CheckParams(std::vector<int64_t> values) override;
  bool Matches(const std::vector<int64_t>& wanted) const override;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(PointerData&) override;

 private:
  void Register();
  void HandleContentReady(IAsyncLoadableContent&) { Register(); }
  void HandleProvided(IGuideTargetResolveEventProvider&) { ResolveEvent(*this); }
  void HandleButtonClicked() { ResolveEvent(*this); }

  Authored<std::string> _id{"Id"};
  /// None if nobody has told it any: then every step with its id means it.
  std::optional<std::vector<int64_t>> _params;
  /// Something on the object tells itself when it was used.
  bool _isTold = false;
};
