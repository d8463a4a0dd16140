#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/scene/Templates.h"

/// Where the pages of the window about a clan stand, each made when it is first asked for.
class ClanInfoPages final : public Component {
 public:
  /// The page with this view.
  template <class View>
  Ref<View> PageWith() {
    if (const auto made = GetObject().GetBelow<View>(true)) {
      return made;
    }
    for (const auto& page : _pages.Originals()) {
      if (const auto original = page->template Get<View>()) {
        return CopyOf(original, &GetObject());
      }
    }
    return {};
  }

 private:
  TemplateList<SceneObject> _pages{"_pages"};
};
