/*
 * Declares a toggle row that stands for one skill id, and a panel that holds a list of such rows.
 * A row reports a change with a reference to itself and the panel passes the same reference on, so
 * a listener can read SkillId and Selected from it. Init has to come before SetSelected, which
 * works on the rows that exist.
 */
#pragma once

#include <set>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/TweenContainer.h"
#include "ui/assets/GameImage.h"

/// Whether one skill counts.
class SkillSelectorItemView final : public Component {
 public:
  int32_t SkillId() const { return _skillId; }
  void SetSkillId(int32_t skillId);
  bool Selected() const { return _toggle->IsOn(); }
  // Goes through the silent setter, as a state written by the program is not a choice to report
  // through SelectEvent.
  void SetSelected(bool selected) { _toggle->SetIsOnSilently(selected); }

  /// The player has turned it over.
  Event<SkillSelectorItemView&> SelectEvent;

  void Awake() override;

 private:
  void HandleToggled() { SelectEvent(*this); }

  Authored<Toggle> _toggle{"_toggle"};
  Authored<Text> _label{"_label"};
  Authored<GameImage> _skillIcon{"_skillIcon"};
  int32_t _skillId = 0;
};

/// Unrolls a list of the skills by which items can be weighed.
class SkillSelectorView final : public Component {
 public:
  /// Made once, when it is first needed.
  bool IsInitialized() const { return !_allItems.empty(); }
  void Init(const std::vector<int32_t>& skillIds);
  void SetSelected(const std::set<int32_t>& skillIds);
  void Show();
  void Hide();

  Event<SkillSelectorItemView&> SelectEvent;

 private:
  void HandleItemSelected(SkillSelectorItemView& item) { SelectEvent(item); }
  void HandleHidden() { GetObject().SetActive(false); }

  Authored<SceneObject> _container{"_container"};
  Authored<SceneObject> _bg{"_bg"};
  Authored<CanvasGroup> _content{"_content"};
  Template<SkillSelectorItemView> _itemTemplate{"_itemTemplate"};
  // Filled by Init in the order of the given ids. An Init with no ids leaves it empty, and
  // IsInitialized stays false.
  std::vector<Ref<SkillSelectorItemView>> _allItems;
  TweenContainer _tweenContainer;
};
