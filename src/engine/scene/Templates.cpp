/*
 * Hands out the originals of templates and keeps them. FindObject looks among the defined ones,
 * then among the files, and has a file read when it is first asked for. Parse and Define bring in
 * a text, which takes the same path through Read. Whatever is wrong gathers in one list of
 * mistakes.
 */
#include "engine/scene/Templates.h"

#include "engine/Log.h"
#include "engine/scene/StyleFile.h"
#include "engine/scene/TemplateFile.h"
#include "engine/scene/TemplateReader.h"

std::string TemplateMistake::ToString() const { return file + ":" + std::to_string(line) + ": " + text; }

Templates::Templates(const std::filesystem::path& assets)
    : _style(std::make_unique<StyleFile>(assets / "style.xml")),
      _files(std::make_unique<TemplateFiles>(assets)) {
  if (!_style->Fault().empty()) {
    Log::Error("style.xml: " + _style->Fault());
  }
}

Templates::~Templates() = default;

Ref<SceneObject> Templates::FindObject(std::string_view path) {
  // Goes first, so a defined template hides a file of the same path.
  if (const auto defined = _defined.find(path); defined != _defined.end()) {
    return defined->second;
  }
  const TemplateFile* file = _files->Find(path);
  if (!file) {
    return {};
  }
  // A template that asks for itself while it is read finds none.
  const auto [place, isNew] = _originals.try_emplace(file);
  if (isNew) {
    auto original = Read(*file);
    // An empty result is kept too: a broken file is neither read nor reported again with each
    // search.
    _originals[file] = original;
    return original;
  }
  return place->second;
}

bool Templates::Has(std::string_view path) const { return _files->Has(path); }

void Templates::SetTranslator(Callback<std::string(const std::string&)> translator) {
  _translator = std::move(translator);
  // Originals from files hold texts in the old language and are made anew when next asked for.
  // Those from Define stay as they are.
  _originals.clear();
}

std::string Templates::Translate(std::string_view text) const {
  if (!text.starts_with('@')) {
    return std::string(text);
  }
  const std::string key(text.substr(1));
  return _translator ? _translator(key) : key;
}

void Templates::Rest() { _files->Rest(); }

std::vector<std::string> Templates::Paths() const { return _files->Paths(); }

Ref<SceneObject> Templates::Parse(std::string_view xml, std::string_view name) {
  return Read(TemplateFile(std::string(name), std::string(xml)));
}

Ref<SceneObject> Templates::Read(const TemplateFile& file) {
  if (!file.Root()) {
    _mistakes.push_back({file.Name(), file.FaultLine(), file.Fault()});
    Log::Error(_mistakes.back().ToString());
    return {};
  }
  return ReadTemplate(file, *_files, _mistakes);
}
