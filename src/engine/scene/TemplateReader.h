#pragma once

#include <vector>

#include "engine/scene/TemplateFile.h"
#include "engine/scene/Templates.h"

/// Makes the original of one template: objects with their components, fields set and bound. What is wrong is
/// left out and added to the mistakes. None if nothing can be made of the file.
Ref<SceneObject> ReadTemplate(const TemplateFile& file, TemplateFiles& files,
                              std::vector<TemplateMistake>& mistakes);
