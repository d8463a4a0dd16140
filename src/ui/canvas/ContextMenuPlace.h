#pragma once

#include <map>

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "framework/Debug.h"

class GameRawImage;
class Text;

/// One place of a context menu: an action with its name, or an empty seat. It is no `Button`, since a press
/// on a control closes the menu.
class ContextMenuPlace : public Component, public IPointerDownHandler, public IPointerClickHandler {
 public:
  /// Whether it waits for the whole click instead of acting on the press.
  bool ButtonBehaviour() const { return _buttonBehaviour; }
  void SetButtonBehaviour(bool value) { _buttonBehaviour = value; }

  void OnPointerDown(PointerData&) override;
  void OnPointerClick(PointerData&) override;

  /// Lets it fly from the menu's middle to its own place.
  void FlyOut(Callback<void()> landed);

 protected:
  void ShowAction(const std::string& title, const std::string& iconAssetId);
  /// Behind `ShowAction`: grey, with why it can't be done yet in place of its name. A press tells more.
  void ShowObstacle(const std::string& reason);
  void ShowNothing();
  /// For derived classes: it was pressed.
  virtual void Select() = 0;

 private:
  Authored<Text> _label{"_label"};
  Authored<SceneObject> _labelGroup{"_labelGroup"};
  Authored<SceneObject> _bg{"_bg"};
  Authored<GameRawImage> _iconLoader{"_iconLoader"};
  // Looks of the background.
  Authored<std::string> _enabledBgSprite{"_enabledBgSprite"};
  Authored<std::string> _disabledBgSprite{"_disabledBgSprite"};
  Authored<bool> _buttonBehaviour{"ButtonBehaviour", false};
};

/// What the menus for players and for items have in common.
namespace ContextMenus {

/// Lets a menu's background grow out of nothing.
void PopUp(SceneObject& background);

/// Which action stands at which place, counted from 1. Of two for one place the first wins.
template <class Element>
std::map<uint32_t, Ref<Element>> Arrange(const std::vector<Ref<Element>>& elements, size_t placesCount) {
  std::map<uint32_t, Ref<Element>> places;
  for (const auto& element : elements) {
    const uint32_t position = element->Position();
    if (const auto taken = places.find(position); taken != places.end()) {
      Debug::LogWarning(
          "ItemContextMenu: there are multiple context menu element on position {0}: {1} vs {2}", position,
          taken->second->Title(), element->Title());
    } else if (position == 0 || position > placesCount) {
      Debug::Log("ItemContextMenu: skip element {0} because of position: {1}", element->Title(), position);
    } else {
      places.emplace(position, element);
    }
  }
  return places;
}

}  // namespace ContextMenus
