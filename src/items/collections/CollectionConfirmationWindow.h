/*
 * Declares the confirmation window and the args it is opened with. The opener supplies the
 * collection, its materials, the user and a callback, and the window reports back through that
 * callback alone.
 */
#pragma once

#include "items/collections/CollectionRequirementsDisplay.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/collections/CollectionView.h"

// CollectionData has to be set before showing, because OnShow reads its title and ranks without a
// test.
class CollectionConfirmationWindowArgs final : public BaseWindowArgs {
 public:
  Ref<::CollectionData> CollectionData;
  CollectionMaterials Materials;
  Ref<UserData> User;
  /// The player wants it.
  Callback<void()> CollectionUpgradeRequestedEvent;
};

/// The question before things are given for a collection's next rank. Its close button says no.
class CollectionConfirmationWindow final : public WindowWhitCloseButton<CollectionConfirmationWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Collections/CollectionConfirmationWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(CollectionConfirmationWindowArgs& args) override;
  void SetCollectionViews(const Ref<UserData>& user, const Ref<CollectionData>& data);
  void HandleUpgrade();

  Authored<Text> _title{"_title"};
  Authored<Text> _confirmationText{"_confirmationText"};
  // Shown only if the collection already has a rank; the next one is shown in either case.
  Authored<CollectionView> _currentCollection{"_currentCollection"};
  Authored<CollectionView> _nextCollection{"_nextCollection"};
  Authored<CollectionRequirementsDisplay> _requirements{"_requirements"};
  Authored<SceneObject> _transitionImage{"_transitionImage"};
  Authored<Button> _upgradeButton{"_upgradeButton"};
  Authored<Text> _upgradeLabel{"_upgradeLabel"};
};
