/*
 * Holds the two buttons of the season's front page and the mediator that links them to the world
 * axis office. The view decides nothing, and neither class keeps a state of its own: ShowButtons
 * reads the model whenever it runs.
 */
#pragma once

#include "competition/season/WorldAxisOffice.h"
#include "engine/ui/Button.h"
#include "ui/tabs/TabPages.h"

/// The season at a glance, and the ways into it.
class FrontPageView final : public Component {
 public:
  Button& CreateClanButton() const { return *_createClanButton; }
  Button& ToWorldAxisButton() const { return *_toWorldAxisButton; }

 private:
  Authored<Button> _createClanButton{"_createClanButton"};
  Authored<Button> _toWorldAxisButton{"_toWorldAxisButton"};
};

class FrontPageViewMediator final : public TabMediator<WorldAxisOfficeModel, WorldAxisOfficeEvents,
                                                       WorldAxisOfficeController, FrontPageView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<FrontPageView>& view) override;
  void ShowButtons();
};
