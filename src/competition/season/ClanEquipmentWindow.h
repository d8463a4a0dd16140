/*
 * Declares the parts of the clan equipment window and the mediator that joins them to the model
 * and the controller. A row's arguments carry a member's DollsOwner to the list element that draws
 * it, the info box holds a view for each thing shown, and the window hands its authored parts to
 * the mediator. The mediator keeps the selection and the filter; the other types draw what they
 * are given.
 */
#pragma once

#include "competition/season/ClanEquipment.h"
#include "engine/ui/Toggle.h"
#include "framework/AbstractViewMediator.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/items/ArtifactView.h"
#include "views/players/PlayerRow.h"

// Arguments and element name each other as template arguments, so one of them has to be declared
// ahead.
class ClanMemberDollsListElement;

class ClanMemberDollsListElementArgs final : public SelectableListElementArgs<ClanMemberDollsListElement> {
 public:
  explicit ClanMemberDollsListElementArgs(Ref<ClanEquipmentModel::DollsOwner> owner)
      : Owner(std::move(owner)) {}

  // Held by reference: after a change the same row shows the new things, as long as the model
  // alters this object rather than putting another in its place.
  const Ref<ClanEquipmentModel::DollsOwner> Owner;
};

/// A member of the clan, and how many things his dolls wear.
class ClanMemberDollsListElement final : public SelectableListElement<ClanMemberDollsListElementArgs> {
  void ApplyArgs() override;

  Authored<PlayerRow> _player{"_player"};
  Authored<Text> _itemsCountText{"_itemsCountText"};
};

class ClanMemberDollsScrollView final : public ScrollGenericBase<RowViewsHolder<ClanMemberDollsListElement>> {
};

/// Things that somebody's dolls wear.
class EquipmentInfoBox final : public Component {
 public:
  // Replaces the whole content. With no artifacts the box is left with just the nick as its title.
  void Init(const ClanEquipmentModel::Artifacts& artifacts, const UserData& user);
  /// What isn't worn any more flies to the golem.
  void ReturnAllBut(const ClanEquipmentModel::Artifacts& artifacts);

 private:
  Authored<Text> _title{"_title"};
  Template<ArtifactView> _artifactViewTemplate{"_artifactViewTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<SceneObject> _golem{"_golem"};
  // Those now in the box. ReturnAllBut strikes out the ones that fly off, and from then on their
  // flight destroys them.
  std::vector<Ref<ArtifactView>> _views;
};

class ClanEquipmentWindowArgs final : public BaseWindowArgs {
 public:
  explicit ClanEquipmentWindowArgs(uint64_t selectedUserId) : SelectedUserId(selectedUserId) {}

  /// Whose things are shown first; 0: those of the first member.
  const uint64_t SelectedUserId;
};

/// Who wears what of the clan's equipment. The clan's head takes it back.
class ClanEquipmentWindow final : public ClosableBaseWindow<ClanEquipmentWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/WorldAxis/ClanEquipmentWindow";

  ClanMemberDollsScrollView& Members() const { return *_members; }
  /// Says so if nobody is left to show.
  void SetIsEmpty(bool isEmpty) { _nobody->SetActive(isEmpty); }
  EquipmentInfoBox& InfoBox() const { return *_infoBox; }
  Button& TakeOffAllButton() const { return *_takeOffAllButton; }
  Button& ExpellButton() const { return *_expellButton; }
  DeselectableGenericFilterView& Filter() const { return *_filter; }
  Toggle& OnlyEquippedToggle() const { return *_onlyEquippedToggle; }

 private:
  void OnShow(ClanEquipmentWindowArgs& args) override;

  Authored<ClanMemberDollsScrollView> _members{"_members"};
  Authored<SceneObject> _nobody{"_nobody"};
  Authored<EquipmentInfoBox> _infoBox{"_infoBox"};
  Authored<Button> _takeOffAllButton{"_takeOffAllButton"};
  Authored<Button> _expellButton{"_expellButton"};
  Authored<DeselectableGenericFilterView> _filter{"_filter"};
  Authored<Toggle> _onlyEquippedToggle{"_onlyEquippedToggle"};
};

// Redraws on the controller's events and on the player's clicks. Changes to the equipment are
// asked of the controller, never made in the model from here.
class ClanEquipmentViewMediator final
    : public AbstractCozyViewMediator<ClanEquipmentModel, ClanEquipmentEvents, ClanEquipmentController,
                                      ClanEquipmentWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  using Row = Ref<ClanMemberDollsListElementArgs>;

  void SetupView(const Ref<ClanEquipmentWindow>& view) override;
  void RenderList();
  void RenderArtifacts();
  void HandleDataChanged();
  // Needs a row, as it is dereferenced at once. Serves both the clicks and RenderList.
  void Select(const Row& row);
  // The any has to hold a uint64_t, the id that SetupView put into the filter.
  void HandleDollSelected(const std::any& dollId);
  void HandleDollDeselected();
  void HandleTakeOff();
  void HandleExpell();

  /// None while the list is empty.
  Row _selected;
  /// 0: all dolls.
  uint64_t _dollId = 0;
};
