#include "combat/panels/SkillsInfoVisibilityHandler.h"

#include <stdexcept>

void SkillsInfoVisibilityHandler::OpenAll() {}
void SkillsInfoVisibilityHandler::CloseAll() {}
void SkillsInfoVisibilityHandler::SetVisible(bool) {}
