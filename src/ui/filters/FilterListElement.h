/*
 * Declares list entries that carry data for an owner without knowing its type. The owner passes
 * texts, icons and a std::any to Init, gets the entry itself back through ClickedEvent and then
 * reads Data from it. Selection also lies with the owner, who has to unmark the former entry as
 * well as mark the new one.
 */
#pragma once

#include <any>
#include <string>

#include "engine/scene/Authored.h"

class Button;
class GameImage;
class GameRawImage;
class Text;

/// One choice of a `GenericFilterView`.
class FilterListElement : public Component {
 public:
  struct FilterData {
    std::string Title;
    /// Comes back to the owner when it is chosen.
    std::any Data;
    /// For those with an icon.
    std::string AssetId;
  };

  // Virtual, so that an owner can fill entries with and without an icon through the base class.
  virtual void Init(const FilterData& data);
  // Empty before Init. std::any_cast needs exactly the stored type: an int can't be read as a
  // uint32_t.
  const std::any& Data() const { return _data; }
  bool Selected() const { return _selected; }
  void SetSelected(bool selected);

  Event<FilterListElement&> ClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickedEvent(*this); }

  Authored<Text> _title{"_title"};
  /// Marks the chosen one.
  Authored<SceneObject> _selector{"_selector"};
  Authored<Button> _button{"_button"};
  std::any _data;
  bool _selected = false;
};

class FilterWithIconListElement final : public FilterListElement {
 public:
  void Init(const FilterData& data) override;

 private:
  Authored<GameImage> _icon{"_icon"};
};

/// One button of a `GenericSubFilterView`.
class SubFilterListElement final : public Component {
 public:
  struct SubFilterData {
    std::string IconAssetId;
    std::string Label;
    std::any Data;
  };

  void Init(const SubFilterData& data);
  const std::any& Data() const { return _data; }
  // Keeps no flag, unlike FilterListElement, so the owner must remember which one is chosen.
  void SetSelected(bool selected) { _selector->SetActive(selected); }

  Event<SubFilterListElement&> ClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickedEvent(*this); }

  Authored<GameRawImage> _icon{"_icon"};
  Authored<SceneObject> _selector{"_selector"};
  Authored<Text> _label{"_label"};
  Authored<Button> _button{"_button"};
  std::any _data;
};
