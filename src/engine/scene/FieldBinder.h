#pragma once

#include <functional>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/AuthoredField.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TemplateFile.h"
#include "engine/scene/Templates.h"

/// The objects that a file names, for attributes like `target="#map"`, which may stand before them.
struct TemplateNames {
  std::map<std::string, SceneObject*, std::less<>> objects;
  std::vector<std::function<void()>> waiting;

  void Resolve();
};

/// Where something stands in a file.
struct TemplatePlace {
  const TemplateFile* file = nullptr;
  pugi::xml_node node;
  TemplateNames* names = nullptr;
};

/// An attribute as it counts for an object, whether the element has it, its style or the place of use.
struct TemplateAttribute {
  std::string name;
  std::string value;
  /// Where the value was written.
  TemplatePlace place;
  /// The element that has the attribute.
  pugi::xml_node owner;
  /// The style that it comes from.
  std::string style;
};

/// What the elements inside bind their fields to: an object, or a record.
struct TemplateScope {
  const TemplateScope* above = nullptr;
  SceneObject* object = nullptr;
  detail::AuthoredBase* record = nullptr;
  bool isOnCanvas = true;
};

/// Sets and binds the fields of components while a template is read.
class FieldBinder {
 public:
  explicit FieldBinder(std::vector<TemplateMistake>& mistakes) : _mistakes(mistakes) {}

  void Tell(const TemplatePlace& place, const std::string& text);
  /// Whether another program has a component class that this one lacks: the tests of a folder don't know
  /// those of the folders above. Programs that have all leave it empty.
  static inline bool (*isElsewhere)(std::string_view className) = nullptr;
  /// Such a one is missing: what doesn't fit from here on may follow from that, and isn't told.
  void LeaveOut() { _isIncomplete = true; }
  /// The template's own root. If nothing can bind to it, the template is a part of others, and only they
  /// tell what its elements bind to.
  void SetRoot(const SceneObject& root);

  /// An attribute of an object: its place, or a field of one of its components.
  void Set(const TemplateAttribute& attribute, SceneObject& object, bool isOnCanvas);
  /// An attribute of a record.
  void Set(const TemplateAttribute& attribute, detail::AuthoredBase* record);
  /// `field="_x"`: binds the object to the nearest component above that declares `_x`.
  void Bind(const TemplateAttribute& attribute, detail::FieldKind kind, SceneObject& object,
            const TemplateScope& scope);
  void BindStates(const TemplateAttribute& attribute, SceneObject& object, const TemplateScope& scope);
  /// The first field of a new record of the list that `<Record field="_x">` names.
  detail::AuthoredBase* AddRecord(const TemplateAttribute& attribute, const TemplateScope& scope);
  /// Tells what is required and not there.
  void Check(const TemplatePlace& place, const SceneObject& object);
  void Check(const TemplatePlace& place, std::string_view owner, const detail::AuthoredBase* fields);

 private:
  detail::AuthoredBase* FindAbove(const TemplateAttribute& attribute, std::string_view name,
                                  detail::FieldKind kind, const TemplateScope& scope);
  void SetField(const TemplateAttribute& attribute, detail::AuthoredBase& field, SceneObject* object);
  void Refer(const TemplateAttribute& attribute, detail::AuthoredBase& field);
  void Wire(const TemplateAttribute& attribute, detail::AuthoredBase& field, SceneObject* object,
            std::string_view call);
  void TellUnfit(const TemplateAttribute& attribute, const std::string& wanted);

  std::vector<TemplateMistake>& _mistakes;
  bool _isPart = false;
  bool _isIncomplete = false;
};
