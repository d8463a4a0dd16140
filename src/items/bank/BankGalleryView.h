#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ScrollArea.h"
#include "framework/TweenContainer.h"

/// Banners that take turns, with a button for each.
class BankGalleryView final : public Component {
 public:
  /// Puts a banner in as the last one.
  void AddElement(SceneObject& banner);
  void RemoveElement(SceneObject& banner);
  /// Beyond the end it is the last one.
  void SelectByIndex(int index);

  void OnEnable() override { RestartDemo(); }

 private:
  struct Page {
    Ref<SceneObject> Banner;
    Ref<Button> ShowButton;
  };

  void HandlePagesChanged();
  void HandleClicked(const Ref<SceneObject>& banner);
  void RestartDemo();
  Task<> ShowInTurn();

  Authored<ScrollArea> _scrollRect{"_scrollRect"};
  Authored<SceneObject> _container{"_container"};
  /// Lies over the button of the banner that is shown.
  Authored<SceneObject> _selectedButtonImage{"_selectedButtonImage"};
  Authored<SceneObject> _buttonsContainer{"_buttonsContainer"};
  Template<Button> _bankGalleryButtonTemplate{"_bankGalleryButtonTemplate"};
  Authored<float> _demoModeDelay{"_demoModeDelay", 5};
  std::vector<Page> _pages;
  int _currentSelectedIndex = 0;
  TweenContainer _tweenContainer;
};
