#pragma once

#include "ui/renderers/AbstractDeferredRenderer.h"
#include "ui/renderers/SameData.h"

/// A view of one piece of data, `T`: a reference, an optional or a plain value.
///
///     class MedalView final : public AbstractDataRenderer<Ref<Medal>> {
///       void StartListenEvents(const Ref<Medal>& medal) override {
///         ListenToData(medal, &Medal::LevelEvent, {this, ...});
///       }
///       void HandleDataChanged() override { _level->SetText(...); }     // Data() may be none
///     };
///
/// It listens only while it is live, and is drawn anew whenever it becomes so.
template <class T>
class AbstractDataRenderer : public AbstractDeferredRenderer {
 public:
  /// Another value has been set; it may not be drawn yet.
  Event<> DataChangedEvent;

  const T& Data() const { return _data; }
  /// The same data again changes nothing, also if it is another object that equals the bound one.
  virtual void SetData(T data) {
    if (SameData(_data, data)) {
      return;
    }
    const T before = std::exchange(_data, std::move(data));
    if (IsLive()) {
      EndListening(before);
      if (IsSome(_data)) {
        StartListenEvents(T(_data));
      }
    }
    InvalidateData();
    if (!SameData(before, _data)) {
      DataChangedEvent();
    }
  }

  // Who overrides these calls them too.

  void OnEnable() override {
    AbstractDeferredRenderer::OnEnable();
    InvalidateData();
    if (IsSome(_data)) {
      StartListenEvents(T(_data));
    }
  }
  void OnDisable() override {
    AbstractDeferredRenderer::OnDisable();
    EndListening(T(_data));
  }
  void Dispose() override {
    AbstractDeferredRenderer::Dispose();
    SetData(T());
  }

 protected:
  /// Draws the view from `Data()`.
  virtual void HandleDataChanged() = 0;
  virtual void StartListenEvents(const T&) {}
  /// Undoes what `ListenToData` didn't begin.
  virtual void StopListenEvents(const T&) {}
  /// The data is about to be drawn anew.
  virtual void OnDataInvalidated() {}
  /// Whether new data is drawn inside `SetData`.
  virtual bool ValidateDataImmediately() const { return false; }

  void CommitProperties() override {
    if (std::exchange(_dataChanged, false)) {
      HandleDataChanged();
    }
  }

 private:
  static bool IsSome(const T& data) {
    if constexpr (requires {
                    *data;
                    static_cast<bool>(data);
                  }) {
      return static_cast<bool>(data);
    } else {
      return true;
    }
  }
  void EndListening(const T& data) {
    if (IsSome(data)) {
      StopListenEvents(data);
    }
    ForgetData();
  }
  void InvalidateData() {
    OnDataInvalidated();
    _dataChanged = true;
    if (ValidateDataImmediately()) {
      ValidatePropertiesImmediately();
    } else {
      InvalidateProperties();
    }
  }

  T _data{};
  bool _dataChanged = false;
};
