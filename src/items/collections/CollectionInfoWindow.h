/*
 * Shows one collection at one rank in a popup and declares the mediator that fills it. The
 * arguments carry the collection id, the rank and the controller to work with. The window only
 * exposes its buttons and display parts through getters, while the mediator keeps the collection
 * and the chosen rank between calls.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/collections/CollectionRequirementsDisplay.h"
#include "session/collections/CollectionsController.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/collections/CollectionView.h"
#include "views/rewards/RewardsRender.h"

class CollectionInfoWindowArgs final : public BaseWindowArgs {
 public:
  // Ranks start at 1, so the default 0 of the rank below is no valid choice: whoever builds the
  // arguments has to set it.
  uint32_t CollectionId = 0;
  /// From 1 to the collection's last.
  uint32_t Rank = 0;
  /// Of the feature that the collection belongs to.
  Ref<::CollectionsController> CollectionsController;
};

/// A collection rank by rank: what each brings and takes. The next one can be had here.
class CollectionInfoWindow final : public WindowWhitCloseButton<CollectionInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Collections/CollectionInfoWindow";

  // The controller comes from the caller, because another player's collections are held by a
  // controller of their own. `Collections` passes the manager's, the list window the one that it
  // runs on.
  static Ref<CollectionInfoWindow> Show(const Ref<CollectionsController>& controller, uint32_t collectionId,
                                        uint32_t rank);

  /// The list that it was opened from stays in sight.
  bool IsFullscreenWindow() const override { return false; }

  Button& UpgradeButton() const { return *_upgradeButton; }
  Button& NextButton() const { return *_nextButton; }
  Button& PrevButton() const { return *_prevButton; }
  CollectionRequirementsDisplay& Requirements() const { return *_requirements; }
  /// Hidden until there is something to show.
  SceneObject& Content() const { return *_content; }
  // The rank is given apart from the data, since it need not be the one that the owner has: the
  // list opens this window at the next rank.
  void UpdateWindow(const Ref<CollectionData>& data, const Ref<UserData>& owner, uint32_t rankToShow);

 private:
  void OnShow(CollectionInfoWindowArgs& args) override;

  Authored<CollectionView> _collectionView{"_collectionView"};
  Authored<SceneObject> _background{"_background"};
  Authored<RewardsRender> _rewardsView{"_rewardsView"};
  Authored<Text> _descriptionLabel{"_descriptionLabel"};
  Authored<Button> _upgradeButton{"_upgradeButton"};
  Authored<Text> _upgradeLabel{"_upgradeLabel"};
  Authored<CollectionRequirementsDisplay> _requirements{"_requirements"};
  Authored<Button> _nextButton{"_nextButton"};
  Authored<Button> _prevButton{"_prevButton"};
  Authored<Text> _statusText{"_statusText"};
  Authored<SceneObject> _content{"_content"};
};

class CollectionInfoViewMediator final
    : public AbstractCozyViewMediator<CollectionsModel, CollectionsEvents, CollectionsController,
                                      CollectionInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<CollectionInfoWindow>& view) override;
  void Init();
  void UpdateWindow();
  void ShowRank(uint32_t rank);
  // The result is in the form that `CollectionRequirementsDisplay::SetRequirements` takes.
  CollectionMaterials GetRequirements() const;
  void HandleUpgrade();
  void HandleImproved();

  Ref<CollectionData> _collectionData;
  // The rank on display, 0 until one is chosen. It is separate from the rank that the collection
  // itself has reached.
  uint32_t _rank = 0;
};
