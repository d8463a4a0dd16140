/*
 * Shows one tab of a bar and reports clicks on it. A click doesn't select by itself: it sends the
 * record, the bar looks for the tab that holds it and then calls SetSelected on its tabs. The
 * record's count and look aren't shown by this kind of tab.
 */
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/tabs/ITabBarItemView.h"

class Image;
class Text;

/// A tab with a label in capitals on a picture, which changes when it is selected.
class CategoryTabBarItemView final : public Component, public ITabBarItemView, public IPointerClickHandler {
 public:
  bool Selected() const override { return _selected; }
  void SetSelected(bool selected) override;
  const Ref<TabBarItemData<>>& Data() const override { return _data; }
  void SetData(const Ref<TabBarItemData<>>& data) override;
  SceneObject& GetSceneObject() const override { return GetObject(); }

  // The bar finds the tab by this record, so it must be the one that Data returns.
  void OnPointerClick(PointerData&) override { SelectEvent(_data); }

 private:
  Authored<Text> _label{"_label"};
  Authored<Image> _image{"_image"};
  Authored<Color> _fontColorSelected{"_fontColorSelected", WHITE};
  Authored<Color> _fontColorDefault{"_fontColorDefault", WHITE};
  Authored<Ref<Sprite>> _spriteDefault{"_spriteDefault"};
  Authored<Ref<Sprite>> _spriteSelected{"_spriteSelected"};
  Ref<TabBarItemData<>> _data;
  bool _selected = false;
};
