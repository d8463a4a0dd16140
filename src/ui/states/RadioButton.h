#pragma once

#include <any>

#include "engine/scene/Authored.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

/// A toggle with a title, and a value that its owner attaches.
class RadioButton final : public Component {
 public:
  ::Toggle& Toggle() const { return *_toggle; }
  const std::string& Title() const { return _titleField->GetText(); }
  void SetTitle(std::string_view title) { _titleField->SetText(title); }

  std::any Data;

 private:
  Authored<Text> _titleField{"_titleField"};
  Authored<::Toggle> _toggle{"_toggle"};
};

/// Marks an object with a member of an enum, which the view above it reads. Each enum has a component class
/// of its own.
template <class T>
class EnumValueInvoker : public Component {
 public:
  T Value() const { return _value; }

 private:
  Authored<T> _value{"Value"};
};
