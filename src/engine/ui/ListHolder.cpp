/*
 * Builds a row from its template. It floats before it joins the parent, so layout groups pass it
 * over, and `CollectViews` comes last, when the copy is complete.
 */
#include "engine/ui/ListHolder.h"

#include "engine/ui/RectTransform.h"

void ListHolder::Init(const SceneObject& original, SceneObject& parent, int itemIndex) {
  _itemIndex = itemIndex;
  _root = original.Copy(nullptr);
  _root->GetRect().Style().isFloating = true;
  _root->SetActive(true);
  _root->SetParent(&parent, SceneObject::Keep::LOCAL);
  CollectViews();
}
