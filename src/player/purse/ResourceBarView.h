#pragma once

#include "engine/Subscriptions.h"
#include "player/purse/ResourceBarItemView.h"

class ResourceBarColorAsset;

/// What the player owns, above every window. The window on top decides whether it is seen, how it looks and
/// whether it can be pressed; a press leads to the bank. It lives as long as the main screen, so it is never
/// seen without one.
class ResourceBarView final : public Component {
 public:
  /// None if the bar has no such item.
  Ref<ResourceBarItemView> TryGetResourceBarItemView(protocol::consts::Resources resource) const;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowBalance();
  void HandleBalanceChanged(const protocol::ResourceSet& balance, const protocol::ResourceSet& delta);
  void HandleWindowsChanged();
  void HandleSeen();
  void HandleClicked(protocol::consts::Resources resource);
  void ValidateElements();
  void SetColor(ResourceBarColor color);

  AuthoredList<ResourceBarItemView> _items{"_items"};
  Authored<ResourceBarColorAsset> _resourceBarColors{"_resourceBarColors"};
  Authored<ResourceBarColor> _defaultColor{"_defaultColor", ResourceBarColor::Default};
  Ref<IGame> _game;
  /// False while the clouds behind a fight hide the isle that it belongs to.
  bool _isSeen = false;
};
