#pragma once

#include "clans/chat/ChatStates.h"
#include "data/tables/Row.h"
#include "engine/ui/Text.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "framework/TweenContainer.h"
#include "ui/states/ComponentWithStates.h"

namespace protocol::dic {
class ChatSmileDic;
}

namespace chat {

/// How a smile's picture is called within texts.
std::string SmileSpriteName(const protocol::dic::ChatSmileDic& smile);

class SmileItemView final : public Component {
 public:
  const protocol::dic::ChatSmileDic& SmileDic() const { return *_smileDic; }
  /// The row lasts longer than the view.
  void SetSmileDic(const protocol::dic::ChatSmileDic& smile);
  ComponentPointerClickHandler& ClickHandler() const { return *_clickHandler; }

 private:
  Authored<Text> _textField{"_textField"};
  Authored<ComponentPointerClickHandler> _clickHandler{"_clickHandler"};
  const protocol::dic::ChatSmileDic* _smileDic = nullptr;
};

/// The smiles to choose from, which slide in above what the player types.
class SmilesView final : public ComponentWithStates<SmilesViewStates> {
 public:
  /// One whose picture is missing is left out.
  void SetSmiles(Dicts dicts);

  Event<const protocol::dic::ChatSmileDic&> ItemSelectedEvent;

 private:
  void HandleCurrentStateChanged(SmilesViewStates fromState, SmilesViewStates toState) override;
  /// Only while it moves: at rest its shadow is seen.
  void SetClips(bool clips);
  void HandleRolledUp() { GetObject().SetActive(false); }
  void HandleClicked(PointerData& data);

  /// The smiles, which slide inside of this view.
  Authored<SceneObject> _movingContent{"_movingContent"};
  Authored<float> _rolleupToExpandDuration{"_rolleupToExpandDuration", 0.2f};
  Template<SmileItemView> _smileTemplate{"_smileTemplate"};
  TweenContainer _tweenContainer;
  Dicts _dicts;
};

}  // namespace chat
