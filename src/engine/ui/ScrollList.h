#pragma once

#include <vector>

#include "engine/scene/Authored.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ListHolder.h"
#include "engine/ui/ListPlaces.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/ScrollMotion.h"

class Scrollbar;

/// A list of any length that keeps rows only for the items in sight. Features derive from it, keep their
/// items in a `ListStore` and override the hooks.
///
/// Positions along the list count from its start: 0 is the start of the view, or of an item, 1 its end.
class ScrollList : public LayoutGroup, public IDragHandler, public IWheelHandler {
 public:
  // The items. Rows are bound at the next `Refresh`, `ScrollTo` or frame.

  int ItemCount() const { return _places.Count(); }
  /// What stands still when items come or go: the start of the list, its end, or what is in view.
  enum class Anchor : uint8_t { START, END, VIEW };
  void ResetItems(int count, bool keepsVelocity = false);
  void InsertItems(int index, int count, Anchor anchor = Anchor::START);
  void RemoveItems(int index, int count, Anchor anchor = Anchor::START);
  /// Binds the visible rows again.
  void Refresh();

  // What is in sight.

  /// The first item of which anything is seen; 0 for an empty list.
  int FirstVisibleIndex() const;
  /// In the order of the view.
  const std::vector<Ref<ListHolder>>& VisibleHolders() const { return _visible; }
  /// Empty if the item isn't in sight.
  Ref<ListHolder> HolderOf(int index) const;

  // Moving.

  /// Brings a place of the item to a place of the view, at once.
  void ScrollTo(int index, float placeInView = 0, float placeInItem = 0);
  /// The same in a number of seconds. False, and nothing happens, if a glide is under way, unless `replaces`.
  bool SmoothScrollTo(int index, float seconds, float placeInView = 0, float placeInItem = 0,
                      bool replaces = false);
  bool IsSmoothScrolling() const { return _glide.isRunning; }
  void StopMovement();
  /// 1 is the start, 0 the end.
  float NormalizedPosition() const;
  void SetNormalizedPosition(float position);

  // Once started, or forced before: until then items wait.

  void Init();
  bool IsInitialized() const { return _isInitialized; }
  Event<> InitializedEvent;

  bool IsHorizontal() const { return _horizontal; }
  /// Goes on with the first item behind the last one, if the items fill the view.
  bool Loops() const { return _loops; }
  void SetLoops(bool loops);
  void SetPadding(float left, float right, float top, float bottom);
  /// The rows' parent: the list's own object.
  SceneObject& Content() const { return GetObject(); }
  bool HasRowTemplate() const { return static_cast<bool>(_row); }
  const SceneObject& RowTemplate() const { return *_row.Original(); }

  // Component.

  void Start() override { Init(); }
  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  float PreferredWidth() const override { return 0; }
  float PreferredHeight(float) const override { return 0; }
  void SetLayoutHorizontal() override;
  void SetLayoutVertical() override;
  void OnPotentialDrag(PointerData& data) override;
  void OnBeginDrag(PointerData& data) override;
  void OnDrag(PointerData& data) override;
  void OnEndDrag(PointerData& data) override;
  bool TakesDrag(const PointerData& data) const override;
  void OnWheel(PointerData& data, float x, float y) override;

 protected:
  // The hooks.

  /// The size of the list is known for the first time.
  virtual void OnViewKnown() {}
  /// Ready to take items; make the store here.
  virtual void OnInitialized() {}
  /// A new holder for the item, initialised with a template under `Content()`.
  virtual Ref<ListHolder> CreateViewsHolder(int index) = 0;
  /// Shows the item `holder.ItemIndex()`.
  virtual void UpdateViewsHolder(ListHolder& holder) = 0;
  /// Whether a holder that is free can serve this item; for lists with several kinds of rows.
  virtual bool CanServe([[maybe_unused]] const ListHolder& holder, [[maybe_unused]] int index) const {
    return true;
  }
  virtual void OnBeforeRecycle([[maybe_unused]] ListHolder& holder) {}
  virtual void OnBeforeDestroy([[maybe_unused]] ListHolder& holder) {}
  virtual void OnSizeChanged([[maybe_unused]] ListHolder& holder) {}
  /// Items before it came or went; it still shows the same item.
  virtual void OnIndexChanged([[maybe_unused]] ListHolder& holder) {}
  /// The view has another size; the rows are measured again after this.
  virtual void OnViewResized() {}

 private:
  /// A scroll to an item that takes some time.
  struct Way {
    bool isRunning = false;
    int index = 0;
    float placeInView = 0;
    float placeInItem = 0;
    float from = 0;
    float seconds = 0;
    float passed = 0;
  };

  void TakeStyle();
  void TakeView();
  /// Gives every item in sight its row.
  void Show();
  void ShowRows();
  void Place();
  void Glide(float seconds);
  void Snap();
  Ref<ListHolder> TakeHolder(int slot);
  void Bind(ListHolder& holder);
  bool Measure(ListHolder& holder);
  bool TakeSize(ListHolder& holder);
  void Free(ListHolder& holder);
  void MoveIndices(int from, int by);

  Template<SceneObject> _row{"_row", Field::MAY_MISS};
  /// Rows that all have this size are never measured.
  Authored<float> _rowSize{"_rowSize", 0};
  Authored<bool> _horizontal{"_horizontal", false};
  Authored<bool> _loops{"_loops", false};
  /// Comes to rest with an item at this place of the view, by the same place of the item.
  Authored<float> _snapsTo{"_snapsTo", UNSET};
  /// How small cards become towards the edges of the view.
  Authored<float> _edgeScale{"_edgeScale", 1};
  Authored<Scrollbar> _scrollbar{"_scrollbar", Field::MAY_MISS};
  /// The look of the bar that an upright list gets if it has none of its own.
  Authored<std::string> _thumb{"_thumb", "thumb"};

  ListPlaces _places;
  ScrollMotion _motion;
  Way _glide;
  std::vector<Ref<ListHolder>> _visible;
  std::vector<Ref<ListHolder>> _free;
  Vector2 _viewSize;
  bool _isInitialized = false;
  bool _isShowing = false;
  bool _isJumping = false;
  bool _needsShowing = false;
  /// Let go, and not yet come to rest.
  bool _isLoose = false;
};
