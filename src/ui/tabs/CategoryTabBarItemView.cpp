/*
 * Fills a tab from its record, and switches its picture and text colour together on selection.
 */
#include "ui/tabs/CategoryTabBarItemView.h"

#include "engine/text/CultureInfo.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

void CategoryTabBarItemView::SetSelected(bool selected) {
  _selected = selected;
  _image->SetSprite(selected ? _spriteSelected : _spriteDefault);
  _label->SetColor(selected ? _fontColorSelected : _fontColorDefault);
}

void CategoryTabBarItemView::SetData(const Ref<TabBarItemData<>>& data) {
  _data = data;
  // Without a record the label keeps its last text.
  if (_data) {
    _label->SetText(CultureInfo::Current().ToUpper(_data->Title));
    EnableGuideTarget(GetObject(), *_data);
  }
}

COMPONENT(CategoryTabBarItemView);
