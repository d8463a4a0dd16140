#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/Event.h"
#include "items/menu/AbstractArtifactContextMenuElement.h"
#include "items/menu/ItemMenuPlace.h"

/// All that can be done with an item. Its menu and its window show what suits it.
///
/// An action is a class in the feature that it belongs to, whose source puts it into its place:
///
///     class SplitArtifactContextMenuElement final : public AbstractArtifactContextMenuElement { ... };
///     const bool IS_KNOWN = ItemMenu::Add<SplitArtifactContextMenuElement>(ItemMenuPlace::Split);
class ItemMenu final {
 public:
  using Actions = protocol::dic::ArtikulMenuActionDic_Actions;
  using Elements = std::vector<Ref<AbstractArtifactContextMenuElement>>;

  template <class Element>
  static bool Add(ItemMenuPlace place) {
    return Add(place, [] { return Ref<AbstractArtifactContextMenuElement>(Make<Element>()); });
  }

  /// What a menu offers where nobody has chosen its actions: nearly all.
  static const std::vector<Actions>& DefaultActions();
  /// New ones for these actions, or for the usual ones, in this order: those that are offered for the item,
  /// with their titles and icons.
  static Elements GetElements(const std::optional<std::vector<Actions>>& customActions, IArtifactView& view);

  /// The player has chosen an action in some item's menu or window, and it has begun. A chest that was opened
  /// to choose an item closes on it.
  static Event<Actions>& ActionHandledEvent();

 private:
  static bool Add(ItemMenuPlace place, std::function<Ref<AbstractArtifactContextMenuElement>()> make);
};
