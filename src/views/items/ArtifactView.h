#pragma once

#include "data/items/ArtifactData.h"
#include "ui/elements/IArtifactView.h"
#include "views/items/ArtikulView.h"

class ArtifactStatusDisplay;

/// The card of an item that somebody owns, with its marks: `_card->SetData(artifact)`. A press opens the
/// item's menu, or does what `Mode` says.
class ArtifactView : public AbstractDataRenderer<Ref<ArtifactData>>,
                     public IArtifactView,
                     public IPointerClickHandler,
                     public IPointerEnterHandler,
                     public IToolTipDataProvider {
 public:
  InteractiveBehavior Mode() const { return _mode; }
  void SetMode(InteractiveBehavior mode) { _mode = mode; }
  /// None in a template that the hint guide doesn't point at.
  Ref<IGuideTarget> GuideTarget() const;

  const Ref<ArtifactData>& Artifact() const override { return Data(); }
  void SetArtifact(const Ref<ArtifactData>& artifact) override { SetData(artifact); }
  Event<>& ArtifactChangedEvent() override { return DataChangedEvent; }
  const ArtifactViewArgs& Args() const override { return _args; }
  void SetArgs(const ArtifactViewArgs& args) override;
  SceneObject& ViewObject() override { return GetObject(); }

  /// In the mode `ClickMode`.
  Event<ArtifactView&> ClickEvent;

  void Awake() override;
  void OnPointerClick(PointerData& data) override;
  void OnPointerEnter(PointerData& data) override;
  Ref<BaseToolTipData> GetData() override;

 protected:
  void CommitProperties() override;
  void OnDataInvalidated() override;
  void StartListenEvents(const Ref<ArtifactData>& artifact) override;
  void HandleDataChanged() override;
  bool ValidateDataImmediately() const override { return true; }
  virtual void UpdateStatusView();

 private:
  void ShowContextMenu();
  /// Has a mark drawn anew at the end of the frame.
  void Invalidate(int marks);

  Authored<InteractiveBehavior> _mode{"_mode", InteractiveBehavior::Default};
  Authored<ArtikulView> _artikulView{"_artikulView"};
  Authored<SceneObject> _favIcon{"_favIcon", Field::MAY_MISS};
  Authored<SceneObject> _freshIcon{"_freshIcon", Field::MAY_MISS};
  Authored<SceneObject> _bestIcon{"_bestIcon", Field::MAY_MISS};
  Authored<SceneObject> _isEquippedIcon{"_isEquippedIcon", Field::MAY_MISS};
  Authored<ArtifactStatusDisplay> _statusDisplay{"_statusDisplay", Field::MAY_MISS};
  int _changedMarks = 0;
  ArtifactViewArgs _args;
};

/// What an item's menu is opened with.
struct ItemContextMenuOptions {
  Ref<IArtifactView> ItemView;
};

/// Opens the window about an item.
class ArtifactInfoPopupWindowArgs : public BaseWindowArgs {
 public:
  /// Whose item and arguments the window takes over.
  Ref<IArtifactView> ArtifactView;
  /// Who plays.
  Ref<UserData> User;
};
