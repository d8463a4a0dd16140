/*
 * Builds lists whose rows may be of different kinds, picking the template for each row by the
 * runtime type of its arguments. The index of templates has to be built first, as AddElement looks
 * only there and returns none when nothing matches. Rows and spacers are kept in two vectors, so
 * that both can be destroyed together.
 */
#include "ui/lists/TitledList.h"

#include "engine/scene/Templates.h"
#include "engine/ui/Text.h"
#include "ui/FillCopy.h"

void TitledRows::IndexTemplates() {
  _elementsTemplatesDict.clear();
  for (const auto& original : _elementsTemplates.Originals()) {
    // emplace keeps the entry that is there already, so the earlier template stays in use and the
    // second one is only logged.
    if (!_elementsTemplatesDict.emplace(original->GetArgsType(), original).second) {
      Debug::LogError("{0} has two templates for {1}", GetObject().Name(), original->GetArgsType().name());
    }
  }
}

Ref<BaseTitledListElement<>> TitledRows::AddElement(const Ref<BaseTitledListElementArgs>& args) {
  if (!_instancedElements.empty() && _spacerTemplate) {
    _instancedSpacers.push_back(_spacerTemplate.Make(&*_listContainer));
  }
  const BaseTitledListElementArgs& shown = *args;
  // The match is on the exact type: arguments derived from an indexed type find nothing.
  const auto found = _elementsTemplatesDict.find(typeid(shown));
  if (found == _elementsTemplatesDict.end()) {
    return {};
  }
  const Ref<BaseTitledListElement<>> element = CopyOf(found->second, &*_listContainer);
  FillCopy(element->GetObject(), [&] { element->Init(args); });
  _instancedElements.push_back(element);
  return element;
}

void TitledRows::RemoveRows() {
  // The member is emptied before the first Destroy, so a later call finds nothing to destroy
  // twice.
  for (const auto& element : std::exchange(_instancedElements, {})) {
    element->GetObject().Destroy();
  }
  for (const auto& spacer : std::exchange(_instancedSpacers, {})) {
    spacer->Destroy();
  }
}

void TitledRows::OnDestroy() { RemoveRows(); }

void TitledList::Init() {
  if (!_isInit) {
    IndexTemplates();
    _isInit = true;
  }
}

const std::string& TitledList::Title() const { return _title->GetText(); }
void TitledList::SetTitle(std::string_view title) { _title->SetText(title); }

COMPONENT_INTERFACE(BaseTitledListElement<>);
COMPONENT(TitledList);
