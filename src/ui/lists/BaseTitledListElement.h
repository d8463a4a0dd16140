#pragma once

#include <typeindex>

#include "engine/scene/Component.h"
#include "framework/Debug.h"

/// What a row of an information panel shows. The exact class decides which row template is used.
class BaseTitledListElementArgs : public Object {};

/// A row of an information panel, for the arguments `T`; `BaseTitledListElement<>` is any of them.
template <class T = void>
class BaseTitledListElement;

template <>
class BaseTitledListElement<void> : public Component {
 public:
  virtual std::type_index GetArgsType() const = 0;
  void Init(const Ref<BaseTitledListElementArgs>& args) { OnInit(args); }

 protected:
  virtual void OnInit(const Ref<BaseTitledListElementArgs>& args) = 0;
};

template <class T>
class BaseTitledListElement : public BaseTitledListElement<> {
 public:
  std::type_index GetArgsType() const override { return typeid(T); }

 protected:
  /// Fills the row.
  virtual void OnInit(const Ref<T>& args) = 0;
  void OnInit(const Ref<BaseTitledListElementArgs>& args) final {
    const Ref<T> own = As<T>(args);
    if (args && !own) {
      Debug::LogError("{0} can't show a {1}", GetObject().Name(), typeid(*args).name());
      return;
    }
    OnInit(own);
  }
};
