#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.h"
#include "engine/scene/SceneObject.h"
#include "engine/Service.h"

class StyleFile;
class TemplateFile;
class TemplateFiles;

/// What is wrong in a template or in the style file, with the place to mend.
struct TemplateMistake {
  /// Below assets/.
  std::string file;
  int line = 0;
  std::string text;

  /// "Prefabs/UI/Windows/Bank/BankWindow.xml:12: <Text> has no "colour""
  std::string ToString() const;
};

/// The XML files under assets/ from which scenes, windows, rows and tooltips are made; how they are written
/// stands in README.md beside this file. One per engine.
///
/// Each file is read once, into an original that is never active; showing something means to copy it.
class Templates final : public Service<Templates> {
 public:
  explicit Templates(const std::filesystem::path& assets);
  ~Templates();

  /// The original of a component's template, by its path without ending:
  /// "Prefabs/UI/Windows/Bank/BankWindow". None if there is no such file, or no `T` on its root. `CopyOf`
  /// makes something to show of it.
  template <class T>
  Ref<T> Find(std::string_view path) {
    auto original = FindObject(path);
    return original ? original->template Get<T>() : Ref<T>();
  }
  Ref<SceneObject> FindObject(std::string_view path);
  /// Whether there is such a file, without reading it.
  bool Has(std::string_view path) const;

  /// Gives the text behind a key: `text="@CHAT/BAN/TITLE"`. To be set again when the language changes, since
  /// originals keep what they were given; a copy that is shown already keeps it too.
  void SetTranslator(Callback<std::string(const std::string&)> translator);
  /// A text as it stands, or what "@KEY" means; without a translator the key itself.
  std::string Translate(std::string_view text) const;

  /// Most have been asked for: gives back the memory of all that only making further originals needs. Not
  /// from within a template that is being read.
  void Rest();

  /// The paths of all templates, in order.
  std::vector<std::string> Paths() const;
  /// Everything found wrong so far; each mistake is logged too.
  const std::vector<TemplateMistake>& Mistakes() const { return _mistakes; }

  /// Reads a template from a text, as downloads and tests have it:
  /// `Templates::Get().Parse("<Row><Text field='_a'/></Row>")`.
  Ref<SceneObject> Parse(std::string_view xml, std::string_view name = "Text.xml");
  /// The same, found by this path from then on.
  void Define(std::string_view path, std::string_view xml) { _defined[std::string(path)] = Parse(xml, path); }

 private:
  Ref<SceneObject> Read(const TemplateFile& file);

  Callback<std::string(const std::string&)> _translator;
  std::unique_ptr<StyleFile> _style;
  std::unique_ptr<TemplateFiles> _files;
  std::map<const TemplateFile*, Ref<SceneObject>> _originals;
  std::map<std::string, Ref<SceneObject>, std::less<>> _defined;
  std::vector<TemplateMistake> _mistakes;
};

/// A copy of a template (or of a live object) as the last child of `parent`; awake on return if it is active.
template <class T>
Ref<T> CopyOf(const Ref<T>& original, SceneObject* parent) {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return original->Copy(parent);
  } else {
    return original->GetObject().Copy(parent)->template Get<T>();
  }
}
