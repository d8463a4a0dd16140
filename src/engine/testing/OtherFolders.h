#pragma once

#include <string_view>

/// Whether the sources in src/ have one component class of this name, as a template's element has it. The
/// tests of a folder lack those of the folders above it.
bool IsInSources(std::string_view componentClass);
