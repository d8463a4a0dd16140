/*
 * Turns the XML tree of one template into detached scene objects. ReadElement decides whether an
 * element stands for another template file, which is then read in its place, or for an object,
 * which ReadObject fills with components, fields and children. A chain of Use records, one for
 * each file at work, lets placeholders, slots and the test for recursion look outwards to the
 * place of use. Attribute lists run from the inside out, so the last one of a name wins. Names are
 * resolved file by file once a file's elements are read, and the made objects are checked at the
 * very end.
 */
#include "engine/scene/TemplateReader.h"

#include <algorithm>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/FieldBinder.h"
#include "engine/scene/FromText.h"
#include "engine/scene/StyleFile.h"
#include "engine/ui/RectTransform.h"

namespace {

using Attributes = std::vector<TemplateAttribute>;

/// Elements that are plain objects.
constexpr std::pair<std::string_view, LayoutKind> BOXES[] = {
    {"Row", LayoutKind::ROW},
    {"Column", LayoutKind::COLUMN},
    {"Grid", LayoutKind::GRID},
    {"Stack", LayoutKind::STACK},
};

/// Attributes that say something about the object itself and are no fields.
constexpr std::string_view OWN_ATTRIBUTES[] = {"name", "field", "with",  "style",  "states",
                                               "slot", "tag",   "layer", "active", "if"};

// Null means no box. ReadElement asks here before it looks for files, so a template file called
// Row could never take the place of `<Row>`.
const LayoutKind* FindBox(std::string_view element) {
  auto found =
      std::find_if(std::begin(BOXES), std::end(BOXES), [&](const auto& box) { return box.first == element; });
  return found == std::end(BOXES) ? nullptr : &found->second;
}

// Searches from the back, where the attributes of the places of use stand: a root with name="a",
// used with name="b", yields "b". The pointer holds only as long as the list is unchanged.
const TemplateAttribute* Last(const Attributes& attributes, std::string_view name) {
  auto found = std::find_if(attributes.rbegin(), attributes.rend(),
                            [&](const auto& attribute) { return attribute.name == name; });
  return found == attributes.rend() ? nullptr : &*found;
}

/// Calls `visit` with each word of a text.
template <class F>
void ForWords(std::string_view text, F visit) {
  // Only blanks part words, and several in a row count as one: "a  b" visits "a", then cuts an
  // empty word without a visit, then visits "b". Both `min` calls serve the last word, behind
  // which no blank is found.
  while (!text.empty()) {
    const size_t end = std::min(text.find(' '), text.size());
    if (end > 0) {
      visit(text.substr(0, end));
    }
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

// Keeps the slash at the end. A name without any slash gives an empty folder, since `npos + 1` is
// 0.
std::string_view FolderOf(const TemplateFile& file) {
  return std::string_view(file.Name()).substr(0, file.Name().rfind('/') + 1);
}

/// A file at work: as the template itself, or within another one.
struct Use {
  const TemplateFile& file;
  /// The element that uses it, with its attributes; none for the template itself.
  pugi::xml_node place;
  // Placeholders in these are already filled in, and those of places further out stand behind the
  // element's own.
  Attributes given;
  Use* outer = nullptr;
  TemplateNames names;
};

class Reader {
 public:
  Reader(TemplateFiles& files, std::vector<TemplateMistake>& mistakes) : _files(files), _binder(mistakes) {}

  Ref<SceneObject> Run(const TemplateFile& file) {
    // Nobody uses the outermost file: its placeholders get their defaults, children with an `if`
    // are left out and its slots stay empty.
    Use use{file, {}, {}, nullptr, {}};
    Ref<SceneObject> root = ReadElement(file.Root(), use, {}, nullptr, {});
    // Has to wait for the whole tree, since an element may refer to a name that stands further
    // down.
    use.names.Resolve();
    // What a slot will hold may bind the rest.
    if (!file.HasSlots()) {
      for (const auto& [object, place] : _made) {
        _binder.Check(place, *object);
      }
    }
    return root;
  }

 private:
  // `outer` holds what the places of use give to the root of a used file; for other elements it is
  // empty. The result is empty if the named template is already at work further out or has no
  // root. The mistake is told then, and the siblings are still read.
  Ref<SceneObject> ReadElement(pugi::xml_node node, Use& use, const TemplateScope& scope, SceneObject* parent,
                               const Attributes& outer) {
    const std::string_view element = node.name();
    Attributes given = AttributesOf(node, use);
    given.insert(given.end(), outer.begin(), outer.end());
    const TemplateFile* file = FindBox(element) ? nullptr : _files.Find(element, use.file);
    // Without this a BankWindow.xml with the root `<BankWindow>` would find itself and be told off
    // as used within itself. Only the root is exempt: the same element further down does run into
    // that test.
    if (file == &use.file && node == file->Root()) {
      // In its own file the name means the component class.
      file = nullptr;
    }
    if (!file) {
      return ReadObject(node, use, scope, parent, given);
    }
    // A template in the user's own folder is a clear choice, so only one found elsewhere is worth
    // telling. It is used all the same.
    if (_files.IsDouble(element) && FolderOf(*file) != FolderOf(use.file)) {
      _binder.Tell({&use.file, node}, "is the name of several templates");
    }
    // Goes through all files at work, so that A using B using A ends at the second A too instead
    // of recursing forever.
    for (const Use* at = &use; at; at = at->outer) {
      if (&at->file == file) {
        _binder.Tell({&use.file, node}, "is used within itself");
        return {};
      }
    }
    if (!file->Root()) {
      _binder.Tell({&use.file, node}, "can't be read: " + file->Fault());
      return {};
    }
    // Only tells of children that no slot will fetch. The others are not read here but when
    // ReadChildren meets the `<Slot>` in the used file. A child without the attribute asks for the
    // plain slot, whose name is empty.
    for (pugi::xml_node child : node.children()) {
      if (child.type() == pugi::node_element && !file->HasSlot(child.attribute("slot").value())) {
        _binder.Tell({&use.file, child}, "finds no slot for it in " + file->Name());
      }
    }
    // Takes all attributes before the next line thins them out. If the file contains {title}, then
    // title="A" width="5" leaves both to be seen by its placeholders, while its root gets only the
    // width as an attribute.
    Use inner{*file, node, given, &use, {}};
    std::erase_if(given, [&](const auto& attribute) { return file->Asks(attribute.name); });
    auto object = ReadElement(file->Root(), inner, scope, parent, given);
    // Each use has its own names, so one file used twice in a window doesn't mix them up.
    inner.names.Resolve();
    return object;
  }

  // The order counts: components are added before fields are set on them, and children are read
  // last, when the object they may bind to through `own` is complete.
  Ref<SceneObject> ReadObject(pugi::xml_node node, Use& use, const TemplateScope& scope, SceneObject* parent,
                              const Attributes& given) {
    const std::string_view element = node.name();
    const TemplatePlace place{&use.file, node, &use.names};
    auto object = SceneObject::NewDetached(NameOf(element, given));
    if (parent) {
      parent->Adopt(object);
    }
    _made.emplace_back(object, place);

    const LayoutKind* box = FindBox(element);
    // Being on a canvas is handed down: boxes and Canvas switch it on, Object switches it off, and
    // other elements keep what surrounds them.
    TemplateScope own{&scope, object.Get(), nullptr, scope.isOnCanvas};
    if (box || element == "Canvas") {
      own.isOnCanvas = true;
    } else if (element == "Object") {
      own.isOnCanvas = false;
    }
    // `<Row>` gets ROW, `<Canvas>` gets NONE, and a component element such as `<Text>` on a canvas
    // gets STACK. Off the canvas no layout is set.
    if (own.isOnCanvas) {
      const LayoutKind usual = element == "Canvas" ? LayoutKind::NONE : LayoutKind::STACK;
      object->GetRect().Style().layout = box ? *box : usual;
    }
    // What has been added by now, so that a component named by both the style and `with` is added
    // once.
    std::vector<std::string_view> companions;
    const auto addCompanions = [&](const TemplatePlace& at, std::string_view names) {
      ForWords(names, [&](std::string_view name) {
        if (std::find(companions.begin(), companions.end(), name) == companions.end()) {
          companions.push_back(name);
          AddComponent(at, *object, name);
        }
      });
    };
    // Those of its style come first: a sound is heard also if the click turns its button off. The style
    // serves all programs, also such as lack the component.
    if (const auto* style = StyleFile::Get().Find(element)) {
      for (const auto& [name, value] : *style) {
        if (name == "with" && ComponentClass::Find(value)) {
          addCompanions(place, value);
        }
      }
    }
    // Any other element is itself the name of a component class, and that goes for Canvas too.
    if (!box && element != "Object") {
      AddComponent(place, *object, element);
    }
    for (const auto& attribute : given) {
      if (attribute.name == "with") {
        addCompanions(attribute.place, attribute.value);
      }
    }
    // True only for the first object made, as children are read further below. If the root element
    // is another template, this is the root of that one.
    if (_made.size() == 1) {
      _binder.SetRoot(*object);
    }
    // The list runs from weak to strong, so a later value replaces an earlier one for the same
    // field.
    for (const auto& attribute : WithStyles(place, given)) {
      _binder.Set(attribute, *object, own.isOnCanvas);
    }
    // Gets the scope around the object, since `field` ties the object to a field of its
    // surroundings; the children get `own`.
    SetOwnAttributes(given, *object, scope);
    ReadChildren(node, use, own, *object, {});
    return object;
  }

  // Reads those children of `node` whose `slot` equals the wanted one, in the order of the file.
  // `use` must belong to the file in which `node` stands, which for slot content is not the file
  // of `parent`.
  void ReadChildren(pugi::xml_node node, Use& use, const TemplateScope& scope, SceneObject& parent,
                    std::string_view slot) {
    for (pugi::xml_node child : node.children()) {
      const std::string_view element = child.name();
      if (child.type() != pugi::node_element || child.attribute("slot").value() != slot) {
        continue;
      }
      // Only asks whether the place of use gives the attribute, not what it says: if="icon" also
      // holds for icon="false".
      if (auto wanted = child.attribute("if"); wanted && !Last(use.given, wanted.value())) {
        continue;
      }
      if (element == "Slot") {
        // The content stands in the outer file, so it is read with that file's names, placeholders
        // and folder, but with the scope and parent of the slot. If a `<Slot>` is among that
        // content, the same step leads one file further out.
        if (use.outer) {
          ReadChildren(use.place, *use.outer, scope, parent, child.attribute("name").value());
        }
      } else if (element == "Template") {
        ReadTemplateField(child, use, scope);
      } else if (element == "Record") {
        ReadRecord(child, use, scope, parent);
      } else {
        ReadElement(child, use, scope, &parent, {});
      }
    }
  }

  /// `<Template field="_row">` keeps its one child for code to copy.
  void ReadTemplateField(pugi::xml_node node, Use& use, const TemplateScope& scope) {
    const TemplatePlace place{&use.file, node, &use.names};
    const Attributes given = AttributesOf(node, use);
    const TemplateAttribute* field = Last(given, "field");
    const pugi::xml_node child = node.first_child();
    if (!field || !child || child.next_sibling()) {
      _binder.Tell(place, "wants a field and one element inside");
      return;
    }
    // Its fields bind to nothing outside: a copy has no part in that.
    const TemplateScope inside{nullptr, nullptr, nullptr, scope.isOnCanvas};
    // Without a parent the original stays outside the tree. The binding uses the outer scope, for
    // the field belongs to the surroundings.
    if (auto original = ReadElement(child, use, inside, nullptr, {})) {
      _binder.Bind(*field, detail::FieldKind::TEMPLATE, *original, scope);
    }
  }

  // A record makes no object of its own: its children hang below the same parent, while their
  // fields find the record in the scope.
  void ReadRecord(pugi::xml_node node, Use& use, const TemplateScope& scope, SceneObject& parent) {
    const TemplatePlace place{&use.file, node, &use.names};
    const Attributes given = AttributesOf(node, use);
    const TemplateAttribute* field = Last(given, "field");
    if (!field) {
      _binder.Tell(place, "wants a field");
      return;
    }
    detail::AuthoredBase* record = _binder.AddRecord(*field, scope);
    // Without a record its attributes are passed over, but the children are still read and their
    // mistakes told.
    for (const auto& attribute : given) {
      if (record && attribute.name != "field") {
        _binder.Set(attribute, record);
      }
    }
    ReadChildren(node, use, {&scope, nullptr, record, scope.isOnCanvas}, parent, {});
    // Waits because names may still bind fields of the record. The text of `field` is copied,
    // since the list it points into ends with this call.
    use.names.waiting.push_back([=, this, list = field->value] { _binder.Check(place, list, record); });
  }

  // A class that is known to be elsewhere is left out without a mistake; any other unknown name is
  // told.
  void AddComponent(const TemplatePlace& place, SceneObject& object, std::string_view name) {
    if (const ComponentClass* componentClass = ComponentClass::Find(name)) {
      object.Add(*componentClass);
    } else if (FieldBinder::isElsewhere && FieldBinder::isElsewhere(name)) {
      _binder.LeaveOut();
    } else {
      _binder.Tell(place, "there is no template and no (single) component class " + std::string(name));
    }
  }

  // `<Text field="_title"/>` is called "_title", and with name="Head" as well it is "Head".
  static std::string NameOf(std::string_view element, const Attributes& given) {
    const TemplateAttribute* name = Last(given, "name");
    const TemplateAttribute* field = Last(given, "field");
    return name ? name->value : field ? field->value : std::string(element);
  }

  void SetOwnAttributes(const Attributes& given, SceneObject& object, const TemplateScope& scope) {
    // Runs over all attributes, not just the last of each name: a root with name="a" that is used
    // with name="b" is found as "a" within its file and as "b" at the place of use.
    for (const auto& attribute : given) {
      if (attribute.name == "name") {
        attribute.place.names->objects[attribute.value] = &object;
      } else if (attribute.name == "field") {
        _binder.Bind(attribute, detail::FieldKind::OBJECT, object, scope);
      } else if (attribute.name == "states") {
        _binder.BindStates(attribute, object, scope);
      } else if (attribute.name == "tag") {
        object.SetTag(attribute.value);
      } else if (attribute.name == "layer") {
        // A text that is no number gives layer 0.
        object.SetLayer(detail::FromText<int>::Read(attribute.value).value_or(0));
      }
    }
    // The outermost `active` decides, and everything but "false" switches on.
    if (const TemplateAttribute* active = Last(given, "active")) {
      object.SetActive(active->value != "false");
    }
  }

  /// The attributes of an element, with the placeholders of its file filled in.
  static Attributes AttributesOf(pugi::xml_node node, Use& use) {
    Attributes attributes;
    for (pugi::xml_attribute attribute : node.attributes()) {
      TemplateAttribute own{attribute.name(), attribute.value(), {&use.file, node, &use.names}, node, {}};
      if (FillIn(own, use)) {
        attributes.push_back(std::move(own));
      }
    }
    return attributes;
  }

  /// False if it asks for nothing but an attribute that the place of use leaves out.
  static bool FillIn(TemplateAttribute& attribute, const Use& use) {
    // Moves behind each inserted text, so braces within a given value stay text.
    size_t from = 0;
    for (auto next = Placeholder::Next(attribute.value, from); !next.name.empty();
         next = Placeholder::Next(attribute.value, from)) {
      const TemplateAttribute* given = Last(use.given, next.name);
      const bool isWhole = next.begin == 0 && next.end == attribute.value.size();
      // A whole value is handed through as it is, along with its place, while the owner stays this
      // element.
      if (isWhole && given) {
        // Also its names are those of the place of use.
        attribute.value = given->value;
        attribute.place = given->place;
        return true;
      }
      // Dropping the attribute lets a style or the field's own default stand. Within a longer text
      // a missing value is just empty: "{a}-b" becomes "-b".
      if (isWhole && !next.hasFallback) {
        return false;
      }
      // Has to be a copy, since the fallback points into the text that is replaced next. "Hello
      // {who|you}!" without `who` has begin 6 and end 15, becomes "Hello you!" and goes on from 9.
      const std::string value = given ? given->value : std::string(next.fallback);
      attribute.value.replace(next.begin, next.end - next.begin, value);
      from = next.begin + value.size();
    }
    return true;
  }

  /// What sets fields, the weakest first: the style named like the element; then for the element and each
  /// place of use its styles and its attributes.
  Attributes WithStyles(const TemplatePlace& place, const Attributes& given) {
    Attributes all;
    const auto addStyle = [&](const TemplatePlace& at, std::string_view name) {
      const auto* style = StyleFile::Get().Find(name);
      // A missing style skips the loop. ReadObject has dealt with "with" already.
      for (size_t i = 0; style && i < style->size(); ++i) {
        if ((*style)[i].first != "with") {
          all.push_back({(*style)[i].first, (*style)[i].second, at, at.node, std::string(name)});
        }
      }
      return style != nullptr;
    };
    // Most elements need no style of their own name, so a missing one is not told.
    addStyle(place, place.node.name());
    for (size_t i = 0; i < given.size(); ++i) {
      // An element's own attributes stand above its styles, wherever it writes them.
      const bool isFirst = i == 0 || given[i].owner != given[i - 1].owner;
      // Attributes of one owner stand together, so its first one looks ahead for the styles of
      // all. With color="red" style="big" the values of "big" go in before the red, and red wins.
      for (size_t k = i; isFirst && k < given.size() && given[k].owner == given[i].owner; ++k) {
        if (given[k].name == "style") {
          ForWords(given[k].value, [&](std::string_view name) {
            if (!addStyle(given[k].place, name)) {
              _binder.Tell(given[k].place, "there is no style " + std::string(name));
            }
          });
        }
      }
      if (std::find(std::begin(OWN_ATTRIBUTES), std::end(OWN_ATTRIBUTES), given[i].name) ==
          std::end(OWN_ATTRIBUTES)) {
        all.push_back(given[i]);
      }
    }
    return all;
  }

  TemplateFiles& _files;
  FieldBinder _binder;
  // In the order of making, the root first; ReadObject relies on that to know the root.
  std::vector<std::pair<Ref<SceneObject>, TemplatePlace>> _made;
};

}  // namespace

Ref<SceneObject> ReadTemplate(const TemplateFile& file, TemplateFiles& files,
                              std::vector<TemplateMistake>& mistakes) {
  return Reader(files, mistakes).Run(file);
}
