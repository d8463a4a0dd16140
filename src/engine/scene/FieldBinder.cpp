/*
 * Turns a template's attributes into values, references and calls in the authored fields of
 * components and records. Values are read at once; references to #names and event calls are queued
 * in the file's TemplateNames and happen when Resolve runs, so the binder, the fields and the
 * names must live until then. Elements that bind themselves to a field go the other way, searching
 * outward through the chain of scopes for one that declares it. Mistakes go through Tell into a
 * list that the caller owns, and SetRoot settles whether a binding that finds nothing above counts
 * as one.
 */
#include "engine/scene/FieldBinder.h"

#include "engine/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Operation.h"
#include "engine/scene/PlaceAttributes.h"

using detail::AuthoredBase;
using detail::FieldKind;

namespace {

/// Calls `visit` for the fields of all components, until it answers true.
template <class F>
bool AnyField(const SceneObject& object, F visit) {
  for (Component* component : object.Components()) {
    for (AuthoredBase* field = component->AuthoredFields(); field; field = field->Next()) {
      if (visit(*field)) {
        return true;
      }
    }
  }
  return false;
}

template <class F>
bool AnyField(const TemplateScope& scope, F visit) {
  // A record's own fields come before those of the object in the same scope.
  for (AuthoredBase* field = scope.record; field; field = field->Next()) {
    if (visit(*field)) {
      return true;
    }
  }
  return scope.object && AnyField(*scope.object, visit);
}

std::string_view Trim(std::string_view text) {
  const size_t begin = std::min(text.find_first_not_of(" \n\t"), text.size());
  // For a text of blanks only, begin is the size and the count wraps round to a huge number, which
  // substr cuts to nothing.
  return text.substr(begin, text.find_last_not_of(" \n\t") + 1 - begin);
}

/// Cuts the part before the separator off the text.
std::string_view TakeUntil(std::string_view& text, char separator) {
  // Without a separator the whole text is the part, and the clamps leave the rest empty, so loops
  // over it end. "A;B" gives "A" and leaves "B".
  const size_t end = std::min(text.find(separator), text.size());
  const std::string_view part = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  return Trim(part);
}

}  // namespace

void TemplateNames::Resolve() {
  // The list is emptied before the first call, so a call that queues another can't upset the loop;
  // the new one waits for the next Resolve.
  for (const auto& resolve : std::exchange(waiting, {})) {
    resolve();
  }
}

void FieldBinder::Tell(const TemplatePlace& place, const std::string& text) {
  if (_isIncomplete) {
    return;
  }
  TemplateMistake mistake{place.file->Name(), place.file->LineOf(place.node),
                          "<" + std::string(place.node.name()) + "> " + text};
  Log::Error(mistake.ToString());
  _mistakes.push_back(std::move(mistake));
}

void FieldBinder::SetRoot(const SceneObject& root) {
  // Value and event fields are filled from attributes, so a root with only these gives the
  // elements inside nothing to bind to.
  _isPart = !AnyField(root, [](AuthoredBase& field) {
    return field.Kind() != FieldKind::VALUE && field.Kind() != FieldKind::EVENT;
  });
}

void FieldBinder::TellUnfit(const TemplateAttribute& attribute, const std::string& wanted) {
  Tell(attribute.place, attribute.name + "=\"" + attribute.value + "\"" +
                            (attribute.style.empty() ? "" : " (of the style " + attribute.style + ")") +
                            ": " + wanted + " is wanted");
}

void FieldBinder::Set(const TemplateAttribute& attribute, SceneObject& object, bool isOnCanvas) {
  if (!attribute.name.starts_with('_')) {
    // None means that the place took the value, an empty text that it has no such attribute, and
    // another text what it wanted instead. Only the empty one goes on to the fields, as do names
    // with a leading underscore, which skip the place.
    const auto wanted = PlaceAttributes::Set(object, attribute.name, attribute.value, isOnCanvas);
    if (!wanted) {
      return;
    }
    if (!wanted->empty()) {
      TellUnfit(attribute, *wanted);
      return;
    }
  }
  const bool isFound = AnyField(object, [&](AuthoredBase& field) {
    if (field.IsNamed(attribute.name)) {
      SetField(attribute, field, &object);
      return true;
    }
    return false;
  });
  if (!isFound) {
    Tell(attribute.place,
         "has no \"" + attribute.name + "\"" +
             (attribute.style.empty() ? "" : ", which the style " + attribute.style + " sets"));
  }
}

// With no object to start from, an event in a record finds only operations of a #named element.
void FieldBinder::Set(const TemplateAttribute& attribute, AuthoredBase* record) {
  while (record && !record->IsNamed(attribute.name)) {
    record = record->Next();
  }
  if (record) {
    SetField(attribute, *record, nullptr);
  } else {
    Tell(attribute.place, "has no \"" + attribute.name + "\"");
  }
}

void FieldBinder::SetField(const TemplateAttribute& attribute, AuthoredBase& field, SceneObject* object) {
  if (field.Kind() == FieldKind::OBJECT) {
    Refer(attribute, field);
  } else if (field.Kind() == FieldKind::EVENT) {
    std::string_view calls = attribute.value;
    while (!calls.empty()) {
      Wire(attribute, field, object, TakeUntil(calls, ';'));
    }
  } else if (!field.SetText(Templates::Get().Translate(attribute.value))) {
    TellUnfit(attribute, field.Wanted());
  }
}

void FieldBinder::Refer(const TemplateAttribute& attribute, AuthoredBase& field) {
  // The attribute is copied, as the queued call outlives this one, but the field is held by
  // address and must not move before Resolve.
  attribute.place.names->waiting.push_back([this, attribute, &field] {
    std::string_view names = attribute.value;
    while (!names.empty()) {
      const std::string_view name = TakeUntil(names, ' ');
      const auto& objects = attribute.place.names->objects;
      auto found = name.starts_with('#') ? objects.find(name.substr(1)) : objects.end();
      if (found == objects.end()) {
        TellUnfit(attribute, "the #name of an element of this file");
      } else if (!field.SetObject(*found->second, {})) {
        TellUnfit(attribute, field.Wanted());
      }
    }
  });
}

// Splits a call and queues the search for its operation. "#panel.SetActive(false)" gives the
// target "panel", the name "SetActive" and the constant "false"; "Close" gives only a name, to be
// sought from the object upward.
void FieldBinder::Wire(const TemplateAttribute& attribute, AuthoredBase& field, SceneObject* object,
                       std::string_view call) {
  // "#panel.SetActive(false)", "Close"
  const size_t bracket = call.find('(');
  std::string_view path = call.substr(0, bracket);
  std::optional<std::string> constant;
  if (bracket != call.npos && call.ends_with(')')) {
    constant = call.substr(bracket + 1, call.size() - bracket - 2);
  }
  const size_t point = path.find('.');
  const std::string target(path.starts_with('#') ? path.substr(1, point - 1) : std::string_view());
  const std::string name(path.substr(path.starts_with('#') && point != path.npos ? point + 1 : 0));
  // The components above stand there already, but perhaps not those of the element that is named.
  attribute.place.names->waiting.push_back([=, this, &field] {
    SceneObject* at = object;
    const detail::Operation* operation = nullptr;
    if (target.empty()) {
      while (at && !(operation = detail::Operation::Find(*at, name))) {
        at = at->Parent();
      }
    } else {
      auto found = attribute.place.names->objects.find(target);
      at = found == attribute.place.names->objects.end() ? nullptr : found->second;
      operation = at ? detail::Operation::Find(*at, name) : nullptr;
    }
    if (!operation) {
      // In a part, an operation sought upward may belong to whatever uses the part, so only one
      // missing on a #target is told.
      if (!_isPart || !target.empty()) {
        TellUnfit(attribute, "an operation of a component here or above, or one like \"#name.Operation\",");
      }
    } else if (!field.Wire(*at, *operation, constant ? &*constant : nullptr)) {
      TellUnfit(attribute, "an operation that takes what the event gives, or a fitting constant,");
    }
  });
}

AuthoredBase* FieldBinder::FindAbove(const TemplateAttribute& attribute, std::string_view name,
                                     FieldKind kind, const TemplateScope& scope) {
  AuthoredBase* found = nullptr;
  AuthoredBase* other = nullptr;
  // Goes from the innermost scope outward. A field of the right name but the wrong kind doesn't
  // end the search; it is kept in `other` for a better message if no scope has a fitting one.
  for (const TemplateScope* at = &scope; at && !found; at = at->above) {
    AnyField(*at, [&](AuthoredBase& field) {
      if (field.IsNamed(name)) {
        (field.Kind() == kind ? found : other) = &field;
      }
      return found != nullptr;
    });
  }
  if (!found && other) {
    TellUnfit(attribute, "for " + std::string(other->Name()) + " " + other->Wanted());
  } else if (!found && !_isPart) {
    Tell(attribute.place, "no component above declares the field " + std::string(name));
  }
  return found;
}

void FieldBinder::Bind(const TemplateAttribute& attribute, FieldKind kind, SceneObject& object,
                       const TemplateScope& scope) {
  std::string_view key = attribute.value;
  // "_rows.first" gives the name "_rows" and the key "first"; without a point the key is empty.
  const std::string_view name = TakeUntil(key, '.');
  AuthoredBase* field = FindAbove(attribute, name, kind, scope);
  if (field && !field->SetObject(object, key)) {
    TellUnfit(attribute, "for " + std::string(field->Name()) + " " + field->Wanted());
  }
}

void FieldBinder::BindStates(const TemplateAttribute& attribute, SceneObject& object,
                             const TemplateScope& scope) {
  std::string wanted;
  for (const TemplateScope* at = &scope; at; at = at->above) {
    const bool isBound = AnyField(*at, [&](AuthoredBase& field) {
      if (field.Kind() != FieldKind::STATES) {
        return false;
      }
      // A field that refuses lets the search go on to the next, outward too, so in the end this
      // holds what the last one asked for.
      wanted = field.Wanted();
      return field.SetObject(object, attribute.value);
    });
    if (isBound) {
      return;
    }
  }
  if (!wanted.empty()) {
    TellUnfit(attribute, wanted);
  } else if (!_isPart) {
    Tell(attribute.place, "no component above has states");
  }
}

AuthoredBase* FieldBinder::AddRecord(const TemplateAttribute& attribute, const TemplateScope& scope) {
  AuthoredBase* field = FindAbove(attribute, attribute.value, FieldKind::RECORDS, scope);
  return field ? field->AddRecord() : nullptr;
}

void FieldBinder::Check(const TemplatePlace& place, const SceneObject& object) {
  for (Component* component : object.Components()) {
    Check(place, component->Class().name, component->AuthoredFields());
  }
}

void FieldBinder::Check(const TemplatePlace& place, std::string_view owner, const AuthoredBase* fields) {
  for (; fields; fields = fields->Next()) {
    if (fields->IsMissing()) {
      Tell(place, "the field " + std::string(fields->Name()) + " of " + std::string(owner) +
                      " is not bound: " + fields->Wanted() + " is wanted");
    }
  }
}
