#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Component.h"

class ArtifactData;
class BackTime;
class IActionInfo;
namespace protocol::dic {
enum ArtikulMenuActionDic_Actions : int;
}

/// What a press on an item's card does.
enum class InteractiveBehavior {
  /// Opens the item's menu.
  Default,
  /// Raises the card's click event.
  ClickMode,
  NonInteractable,
};

enum class ArtifactViewOptions {
  None,
  /// Marks what the player wears.
  EnableIsEquippedIcon,
};

/// How an item is shown: windows that show the same item hand them on.
struct ArtifactViewArgs {
  InteractiveBehavior Mode = InteractiveBehavior::Default;
  /// What the item's menu offers; none means the usual ones.
  std::optional<std::vector<protocol::dic::ArtikulMenuActionDic_Actions>> CustomActions;
  ArtifactViewOptions ViewOptions = ArtifactViewOptions::None;

  bool operator==(const ArtifactViewArgs&) const = default;
};

/// Shows one item that somebody owns or sells. `ArtifactView` implements it, and so do the rows of shops.
class IArtifactView {
 public:
  virtual const Ref<::ArtifactData>& Artifact() const = 0;
  virtual void SetArtifact(const Ref<::ArtifactData>& artifact) = 0;
  /// Another item is shown.
  virtual Event<>& ArtifactChangedEvent() = 0;
  virtual const ArtifactViewArgs& Args() const = 0;
  virtual void SetArgs(const ArtifactViewArgs& args) = 0;
  virtual SceneObject& ViewObject() = 0;
  /// The window that tells all about the item; opened with an `ArtifactInfoPopupWindowArgs`.
  virtual const char* InfoWindowId() const { return "Prefabs/UI/Windows/Inventory/ArtifactInfoPopupWindow"; }

  // Of an item in a shop.

  /// The offer; none for an item that isn't sold.
  virtual Ref<IActionInfo> Info() const { return {}; }
  /// How long the offer lasts.
  virtual Ref<BackTime> Backtime() const { return {}; }
  virtual bool OnlyMarketAccount() const { return false; }

 protected:
  ~IArtifactView() = default;
};
