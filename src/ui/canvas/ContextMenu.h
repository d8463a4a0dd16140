#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/FillCopy.h"

class Canvas;

enum class ContextMenuId { Unknown, Users, Items };

class IBaseContextMenu {
 public:
  virtual SceneObject& MenuObject() = 0;
  /// In units of the canvas.
  virtual Vector2 MenuSize() const = 0;

 protected:
  ~IBaseContextMenu() = default;
};

/// A menu that is filled from a `TOptions`.
template <class TOptions>
class IContextMenu : public IBaseContextMenu {
 public:
  using Options = TOptions;
  virtual void Show(const TOptions& options) = 0;

 protected:
  ~IContextMenu() = default;
};

/// Shows one small menu at a time beside what was pressed, whole on the screen, until the player presses
/// elsewhere; that press does nothing else. The template of the menu `Items` is
/// "Prefabs/UI/ContextMenu/ItemsContextMenu".
class ContextMenuController final : public Component, public IDeselectHandler {
 public:
  /// `position` is a point of the screen: `menus.Show<ItemsContextMenu>(ContextMenuId::Items, options,
  /// point)`.
  template <class TMenu>
  Ref<TMenu> Show(ContextMenuId id, const typename TMenu::Options& options, Vector2 position) {
    const Ref<SceneObject> object = Create(id);
    const Ref<TMenu> menu = object->template Get<TMenu>();
    FillCopy(*object, [&] { menu->Show(options); });
    Open(menu, position);
    return menu;
  }
  /// As if the player had pressed elsewhere: at the end of the frame, unless the hint guide needs the menu.
  void RequestHide();
  void ForceHide();

  Event<IBaseContextMenu&> ContextMenuShowEvent;
  Event<IBaseContextMenu&> ContextMenuHideEvent;

  void OnDeselect(PointerData* data) override;
  void OnDestroy() override { StopHiding(); }

 private:
  Ref<SceneObject> Create(ContextMenuId id);
  void Open(Ref<IBaseContextMenu> menu, Vector2 position);
  void HideLater();
  void StopHiding();
  Task<> HideAtEndOfFrame();
  void HandleTargetAchieved();

  Authored<SceneObject> _container{"_container"};
  Ref<IBaseContextMenu> _currentContextMenu;
  Ref<Routine> _hiding;
};
