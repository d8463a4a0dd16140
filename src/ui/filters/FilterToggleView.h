#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/Toggle.h"
#include "ui/assets/GameImage.h"
#include "ui/GameTable.h"
#include "ui/tooltips/ToolTipData.h"

/// A toggle with a picture that stands for one filter of the static data, `T`. A tooltip explains it.
template <class T>
class AbstractFilterToggleView : public Component, public IToolTipDataProvider {
 public:
  virtual void Init(T filter) {
    _data = std::move(filter);
    ShowIcon(false);
  }
  const T& Data() const { return _data; }
  bool IsOn() const { return _toggle->IsOn(); }

  /// Switched on or off.
  Event<AbstractFilterToggleView&> FilterToggleClickedEvent;

  void Awake() override {
    _toggle->ChangedEvent += {this, &AbstractFilterToggleView::ToggleValueChangedEventHandler};
  }

 protected:
  virtual std::string IconAssetId(bool isOn) const = 0;
  virtual void ToggleValueChangedEventHandler(bool isOn) {
    ShowIcon(isOn);
    FilterToggleClickedEvent(*this);
  }

 private:
  void ShowIcon(bool isOn) { _image->SetAssetId(IconAssetId(isOn)); }

  Authored<Toggle> _toggle{"_toggle"};
  Authored<GameImage> _image{"_image"};
  T _data;
};

/// For items of some kinds.
class FilterToggleView final : public AbstractFilterToggleView<ItemFilter> {
 public:
  Ref<BaseToolTipData> GetData() override;

 private:
  std::string IconAssetId(bool isOn) const override;
};

/// A group of filters.
struct MetaFilterData {
  MetaFilter Filter;
  std::vector<ItemFilter> SubFilters;
};

/// For a group; the tooltip lists its filters.
class MetaFilterToggleView final : public AbstractFilterToggleView<MetaFilterData> {
 public:
  Ref<BaseToolTipData> GetData() override;

 private:
  std::string IconAssetId(bool isOn) const override;
};
