/*
 * Gathers the templates the gallery can show and builds each one's object, filled with sample
 * content where a sample file exists. Sample::All merges the prefabs with the sample files by
 * name. Sample::Original parses a sample's text without its field elements, then has Filler walk
 * the full text and put the content of those elements into the fields of the parsed object.
 */
#include "tests/gallery/Samples.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/io/WholeFile.h"
#include "engine/scene/Component.h"
#include "engine/scene/FieldBinder.h"
#include "engine/scene/Templates.h"
#include "engine/text/CultureInfo.h"
#include "framework/locale/GameLocalization.h"

namespace {

constexpr const char* FOLDER = "tests/gallery/samples";

// Text nodes and empty nodes have an empty name in pugixml, so its first character is the
// terminator and they don't count as fields.
bool IsField(pugi::xml_node node) { return node.name()[0] == '_'; }

/// The template without what fills its fields.
std::string WithoutFields(const std::string& text) {
  // Looks just at the direct children of the root: <BankWindow><_tabs/></BankWindow> becomes an
  // empty BankWindow.
  pugi::xml_document document;
  document.load_string(text.c_str());
  pugi::xml_node root = document.first_child();
  for (pugi::xml_node child = root.first_child(); child;) {
    // Taken before the removal, after which the child can't be asked for its sibling.
    const pugi::xml_node next = child.next_sibling();
    if (IsField(child)) {
      root.remove_child(child);
    }
    child = next;
  }
  std::ostringstream stream;
  document.save(stream);
  return stream.str();
}

class Filler {
 public:
  explicit Filler(const TemplateFile& file) : _file(file), _binder(_mistakes) {}

  // Fill and Set call each other, so elements may be nested to any depth. The n-th element of a
  // name fills the n-th object of that field: with two objects in _tabs, a third <_tabs> has index
  // 2 and is passed over.
  void Fill(SceneObject& object, pugi::xml_node node) {
    std::map<std::string, size_t> counts;
    for (pugi::xml_node child : node.children()) {
      if (!IsField(child)) {
        continue;
      }
      const detail::AuthoredBase* field = Find(object, child.name());
      if (!field) {
        _binder.Tell({&_file, child}, "is no field of " + object.Name());
        continue;
      }
      const auto objects = field->Objects();
      const size_t index = counts[child.name()]++;
      // A template field isn't filled itself: each element makes a new copy of its first object.
      // The copy goes below the first object of the field named by `in`, which must have one, or
      // below `object` if `in` names no field.
      if (field->Kind() == detail::FieldKind::TEMPLATE && !objects.empty()) {
        const detail::AuthoredBase* parent = Find(object, child.attribute("in").value());
        const auto parents = parent ? parent->Objects() : std::vector{Ref<SceneObject>(&object)};
        auto part = objects[0]->Copy(nullptr);
        parents[0]->Adopt(part);
        Set(*part, child);
      } else if (index < objects.size()) {
        Set(*objects[index], child);
      }
    }
  }

 private:
  // Searches the components in order, and the first field of that name wins. Null if there is
  // none.
  static const detail::AuthoredBase* Find(const SceneObject& object, std::string_view name) {
    for (Component* component : object.Components()) {
      for (auto* field = component->AuthoredFields(); field; field = field->Next()) {
        if (field->IsNamed(name)) {
          return field;
        }
      }
    }
    return nullptr;
  }

  void Set(SceneObject& object, pugi::xml_node node) {
    for (pugi::xml_attribute attribute : node.attributes()) {
      const std::string_view name = attribute.name();
      if (name == "active") {
        object.SetActive(attribute.as_bool());
      } else if (name != "in") {
        _binder.Set({attribute.name(), attribute.value(), {&_file, node, &_names}, node, {}}, object, true);
      }
    }
    Fill(object, node);
  }

  const TemplateFile& _file;
  std::vector<TemplateMistake> _mistakes;
  // Must stay below _mistakes, which its constructor is given.
  FieldBinder _binder;
  TemplateNames _names;
};

}  // namespace

std::vector<Sample> Sample::All() {
  GameLocalization::SetLocalizationLanguage(CultureInfo("en-US"));
  std::map<std::string, Sample> samples;
  for (const std::string& path : Templates::Get().Paths()) {
    if (path.starts_with("Prefabs/")) {
      const std::string name = path.substr(path.rfind('/') + 1);
      // emplace keeps the first prefab if two folders have one of the same name.
      // "Prefabs/Bank/BankWindow" is listed as "BankWindow".
      samples.emplace(name, Sample(name, path, {}));
    }
  }
  for (const auto& entry : std::filesystem::directory_iterator(FOLDER)) {
    const std::string name = entry.path().stem();
    // Replaces a prefab of the same name, so the sample is shown in its place. A file that can't
    // be read leaves the text empty, and Original then looks its path up as a template.
    samples.insert_or_assign(name, Sample(name, entry.path(), WholeFile::Read(entry.path()).value_or("")));
  }
  std::vector<Sample> all;
  for (auto& [name, sample] : samples) {
    all.push_back(std::move(sample));
  }
  return all;
}

Ref<SceneObject> Sample::Original() const {
  if (_text.empty()) {
    return Templates::Get().FindObject(_path);
  }
  auto original = Templates::Get().Parse(WithoutFields(_text), _path);
  if (original) {
    // Filler keeps a reference to this file, so it has to live until Fill returns.
    const TemplateFile file(_path, _text);
    Filler(file).Fill(*original, file.Root());
  }
  return original;
}
