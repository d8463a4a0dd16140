#include "engine/scene/Templates.h"

class Templates::Files {};

Templates::Templates(std::filesystem::path assets) : _assets(std::move(assets)) {}
Templates::~Templates() = default;

Ref<SceneObject> Templates::FindObject(std::string_view) { return {}; }
std::vector<std::string> Templates::Paths() const { return {}; }
Ref<SceneObject> Templates::Parse(std::string_view, std::string_view) { return {}; }
