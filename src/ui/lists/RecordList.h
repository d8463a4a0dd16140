#pragma once

#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"

/// What a row shows.
template <class T>
class RecordArgs final : public SelectableListElementArgs<> {
 public:
  explicit RecordArgs(T record) : Record(std::move(record)) {}

  const T Record;
};

/// A row that is filled in `ApplyArgs`, from `Record()`.
template <class T>
class RecordRow : public SelectableListElement<RecordArgs<T>> {
 protected:
  const T& Record() const { return this->Args()->Record; }
};

/// A list of any length. A press selects a row, and on the selected one changes nothing.
///
///     class BossListAdapter final : public RecordList<Ref<BossInstance>, BossListItemView> {};
template <class T, std::derived_from<RecordRow<T>> TRow>
class RecordList : public ScrollGenericBase<RowViewsHolder<TRow>> {
  using Base = ScrollGenericBase<RowViewsHolder<TRow>>;
  using Args = RecordArgs<T>;

 public:
  /// Replaces all rows. The selected record stays selected, even if it isn't among them.
  void SetRecords(const std::vector<T>& records) {
    std::vector<Ref<Args>> rows;
    for (const T& record : records) {
      rows.push_back(Make<Args>(record));
      rows.back()->SetSelected(record == _selected);
    }
    this->SetItems(rows);
  }
  /// `T()` for none.
  const T& Selected() const { return _selected; }
  void Select(const T& record) {
    _selected = record;
    for (const Ref<Args>& row : this->Data()) {
      row->SetSelected(row->Record == record);
    }
    SelectedEvent(record);
  }

  /// Also if it was selected before.
  Event<const T&> SelectedEvent;

  void Awake() override { this->onClick += {this, &RecordList::HandleRowClicked}; }
  void OnDestroy() override {
    Base::OnDestroy();
    _selected = T();
  }

 private:
  void HandleRowClicked(Ref<Args> row) { Select(row->Record); }

  T _selected{};
};
