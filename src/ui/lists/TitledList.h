#pragma once

#include <map>

#include "engine/scene/Authored.h"
#include "ui/lists/BaseTitledListElement.h"

class Text;

/// Rows of different kinds below each other: what both lists below have in common.
class TitledRows : public Component {
 public:
  /// The new row; none if no template shows these arguments.
  Ref<BaseTitledListElement<>> AddElement(const Ref<BaseTitledListElementArgs>& args);
  const std::vector<Ref<BaseTitledListElement<>>>& Elements() const { return _instancedElements; }

  void OnDestroy() override;

 protected:
  /// Finds out which template shows which arguments.
  void IndexTemplates();
  void RemoveRows();

 private:
  Authored<SceneObject> _listContainer{"_listContainer"};
  Template<SceneObject> _spacerTemplate{"_spacerTemplate", Field::MAY_MISS};
  TemplateList<BaseTitledListElement<>> _elementsTemplates{"_elementsTemplates"};
  std::map<std::type_index, Ref<BaseTitledListElement<>>> _elementsTemplatesDict;
  std::vector<Ref<BaseTitledListElement<>>> _instancedElements;
  std::vector<Ref<SceneObject>> _instancedSpacers;
};

/// A title above rows that a feature adds one by one:
///
///     _info->Init();
///     _info->SetTitle(building->Name());
///     _info->AddElement(Make<TextRowArgs>(building->Description()));
class TitledList final : public TitledRows {
 public:
  /// Before the first row; once is enough.
  void Init();
  bool IsInit() const { return _isInit; }

  const std::string& Title() const;
  void SetTitle(std::string_view title);

 private:
  Authored<Text> _title{"_title"};
  bool _isInit = false;
};

/// The base of titles that are more than a text.
class CustomTitle : public Component {};

/// The same with a title of the feature's own, to be cleared and filled again.
template <class TTitle>
class TitledListWithCustomTitle : public TitledRows {
 public:
  void Init() { IndexTemplates(); }
  TTitle& Title() const { return *_title; }
  void Clear() { RemoveRows(); }

  using TitledRows::AddElement;
  /// The new row as a `T`; none if no template shows these arguments, or if it is another row.
  template <class T>
  Ref<T> AddElement(const Ref<BaseTitledListElementArgs>& args) {
    return As<T>(TitledRows::AddElement(args));
  }

 private:
  Authored<TTitle> _title{"_title"};
};
