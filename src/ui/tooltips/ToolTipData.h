#pragma once

#include <stdexcept>

#include "engine/scene/Authored.h"
#include "engine/scene/Templates.h"
#include "engine/ui/RectTransform.h"
#include "ui/FillCopy.h"

/// What a tooltip shows, and in which panel. Its provider keeps it.
class BaseToolTipData : public Object {
 public:
  static constexpr const char* DEFAULT_ID = "Prefabs/UI/ToolTip/TextToolTipView";

  explicit BaseToolTipData(std::string id = DEFAULT_ID) : Id(std::move(id)) {}

  /// Makes the panel as a child of `parent`.
  virtual Ref<SceneObject> CreateContent(SceneObject& parent) = 0;

  /// The path of the panel's template.
  std::string Id;
  /// In units of the canvas; what is unset is left to the template.
  Vector2 MaxSize{UNSET, UNSET};
  Vector2 MinSize{UNSET, UNSET};
};

/// The root of a tooltip's panel; it shows a `T`.
template <class T>
class BaseToolTip : public Component {
 public:
  const T& Data() const { return _data; }
  void SetData(T data) {
    _data = std::move(data);
    HandleDataChanged();
  }

 protected:
  virtual void HandleDataChanged() = 0;

 private:
  T _data{};
};

template <class T>
class ToolTipData final : public BaseToolTipData {
 public:
  explicit ToolTipData(std::string id = DEFAULT_ID, T data = {})
      : BaseToolTipData(std::move(id)), Data(std::move(data)) {}

  Ref<SceneObject> CreateContent(SceneObject& parent) override {
    const auto original = Templates::Get().Find<BaseToolTip<T>>(Id);
    if (!original) {
      throw std::invalid_argument("there is no fitting tooltip panel [" + Id + "]");
    }
    const auto panel = CopyOf(original, &parent);
    FillCopy(panel->GetObject(), [&] { panel->SetData(Data); });
    BoxStyle& box = panel->GetRect().Style();
    box.width = std::isnan(MaxSize.x) ? box.width : MaxSize.x;
    box.height = std::isnan(MaxSize.y) ? box.height : MaxSize.y;
    box.minWidth = std::isnan(MinSize.x) ? box.minWidth : MinSize.x;
    box.minHeight = std::isnan(MinSize.y) ? box.minHeight : MinSize.y;
    return &panel->GetObject();
  }

  T Data;
};

/// A component that tells the tooltip of its object.
class IToolTipDataProvider {
 public:
  virtual Ref<BaseToolTipData> GetData() = 0;

 protected:
  ~IToolTipDataProvider() = default;
};

/// Something that a tooltip can be shown for.
class IToolTipSource {
 public:
  virtual IToolTipDataProvider& ToolTipDataProvider() = 0;
  /// The point of the screen beside which it stands.
  virtual Vector2 GetStartPosition() const = 0;

 protected:
  ~IToolTipSource() = default;
};

class IToolTipController {
 public:
  /// Called twice for one press: when a long press has begun, and when it has lasted long enough.
  virtual void Show(IToolTipSource& source) = 0;
  virtual void Hide(IToolTipSource& source) = 0;

  /// Once for each panel that is shown.
  Event<IToolTipSource&> ShownEvent;

 protected:
  ~IToolTipController() = default;
};
