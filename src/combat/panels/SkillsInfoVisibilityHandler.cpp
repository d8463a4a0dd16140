/*
 * Switches a group of skill panels on and off as one and reports the change. The close button of
 * one panel closes them all, and listeners hear of it after the panels have switched.
 */
#include "combat/panels/SkillsInfoVisibilityHandler.h"

#include "combat/panels/SkillsInfo.h"

COMPONENT(SkillsInfoVisibilityHandler);
OPERATION(SkillsInfoVisibilityHandler, OpenAll);
OPERATION(SkillsInfoVisibilityHandler, CloseAll);

void SkillsInfoVisibilityHandler::Awake() {
  for (const auto& panel : _skillsInfo.All()) {
    Listen(panel->CloseButton(), &Button::ClickedEvent, {this, &SkillsInfoVisibilityHandler::CloseAll});
  }
}

void SkillsInfoVisibilityHandler::OpenAll() {
  // The event follows even if the panels were open already.
  SetVisible(true);
  SkillVisibleChangedEvent(true);
}

void SkillsInfoVisibilityHandler::CloseAll() {
  SetVisible(false);
  SkillVisibleChangedEvent(false);
}

void SkillsInfoVisibilityHandler::SetVisible(bool isVisible) {
  for (const auto& panel : _skillsInfo.All()) {
    panel->GetObject().SetActive(isVisible);
  }
}
